// The scenery that moves by itself: trees and cloths sway, clouds drift, boats bob, chimneys smoke.

import type { Mesh, Object3D } from 'three';
import { Vector3 } from 'three';
import type { IdleMotion } from '../../../../activities/ambient/idleMotions';
import type { ShapeKit } from '../../../../activities/ambient/shapeKit';
import { modulo } from '../../../../world/kit/modulo';
import { objectsNamed } from '../../../../world/kit/objectsNamed';

const { PI, sin } = Math;

/** How far and how fast things sway, by their names. */
export const SWAYING: Readonly<Record<string, readonly [angle: number, speed: number]>> = {
  'studio-chime': [0.05, 1.1],
  'studio-hanging-cloth': [0.035, 1.1],
  'toy-yard-pennant': [0.16, 3.4],
  'studio-plant-leaf': [0.06, 1.1],
  'harbour-tree': [0.014, 0.8],
  'toy-yard-tree': [0.014, 0.8],
  'maker-garden-tree': [0.014, 0.8],
};

export function movingScenery(kit: ShapeKit, world: Object3D, alive: Object3D): IdleMotion[] {
  const all = (name: string, piece: (thing: Object3D, i: number) => IdleMotion) =>
    objectsNamed(world, name).map(piece);
  return [
    ...Object.entries(SWAYING).flatMap(([name, [angle, speed]]) =>
      all(name, (thing, i) => sway(thing, i, angle, speed)),
    ),
    ...all('maker-cloud', drift),
    ...all('sleeping-cat', breathe),
    ...all('harbour-glint', slide),
    ...all('harbour-moored-boat', (boat, i) => bob(boat.parent!, i)),
    ...all('harbour-beacon', turn),
    ...all('harbour-chimney', (chimney, i) => smoke(kit, alive, chimney, i)),
  ];
}

function sway({ rotation }: Object3D, i: number, angle: number, speed: number): IdleMotion {
  const { x, z } = rotation;
  return {
    update(time) {
      rotation.z = z + angle * sin(speed * time + 1.3 * i);
      rotation.x = x + 0.5 * angle * sin(0.7 * speed * time + i);
    },
    rest() {
      Object.assign(rotation, { x, z });
    },
  };
}

function breathe({ scale }: Object3D): IdleMotion {
  const { y } = scale;
  return {
    update(time) {
      scale.y = y * (1 + 0.035 * sin(1.7 * time));
    },
    rest() {
      scale.y = y;
    },
  };
}

function drift({ position }: Object3D, i: number): IdleMotion {
  const { x } = position;
  return {
    update(time) {
      position.x = modulo(x + 30 + time * (0.16 + 0.05 * (i % 3)), 60) - 30;
    },
    rest() {
      position.x = x;
    },
  };
}

function slide({ position, scale }: Object3D, i: number): IdleMotion {
  const { z } = position;
  const width = scale.x;
  return {
    update(time) {
      position.z = modulo(z + 31 + 0.22 * time, 26) - 31;
      scale.x = width * (0.65 + 0.35 * sin(1.6 * time + i));
    },
    rest() {
      position.z = z;
      scale.x = width;
    },
  };
}

function bob({ position, rotation }: Object3D, i: number): IdleMotion {
  const { y } = position;
  return {
    update(time) {
      position.y = y + 0.025 * sin(1.1 * time + 2 * i);
      rotation.z = 0.035 * sin(0.9 * time + i);
    },
    rest() {
      position.y = y;
      rotation.z = 0;
    },
  };
}

const turn = (beacon: Object3D): IdleMotion => ({
  update(time) {
    beacon.rotation.y = 0.7 * time;
  },
  rest() {},
});

/** Only chimneys between these places smoke: those in the middle distance. */
const SMOKING = { from: -14, to: -10 };
const PUFFS = 3;

function smoke(kit: ShapeKit, alive: Object3D, chimney: Object3D, i: number): IdleMotion {
  const { x, y, z } = chimney.getWorldPosition(new Vector3());
  const puffs: Mesh[] = [];
  if (z > SMOKING.from && z < SMOKING.to)
    for (let k = 0; k < PUFFS; k++) {
      const puff = kit.sphere(alive, 0xf4f1e9, x, y, z, 0.1);
      puff.castShadow = false;
      puffs.push(puff);
    }
  return {
    update(time) {
      puffs.forEach((puff, k) => {
        const part = (0.22 * time + k / PUFFS + 0.17 * i) % 1;
        puff.visible = true;
        puff.position.set(x + 0.45 * part, y + 0.42 + 1.1 * part, z - 0.15 * part);
        puff.scale.setScalar(0.03 + 0.11 * sin(PI * part) ** 0.8);
      });
    },
    rest() {
      for (const puff of puffs) puff.visible = false;
    },
  };
}
