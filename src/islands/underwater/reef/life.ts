// What moves on the reef by itself: rings of light on the sand, fish far behind, bubbles and sea fans.

import {
  CatmullRomCurve3,
  InstancedMesh,
  Matrix4,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { markGround } from '../../../activities/kits/markGround';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { objectsNamed } from '../../../world/kit/objectsNamed';
import { withoutShadows } from '../../../world/kit/shapes';
import type { Motion } from '../../habitat/motion';
import { fishModel, wagTail } from '../models/creatures';
import type { ReefPlace } from './place';

const { PI, cos, sin } = Math;

const BUBBLES_A_VENT = 5;
const SWIMMER_COLOURS = [0xe5b771, 0x8fc7b3, 0xd8a5c7, 0xe1a899];

/** Rings of light on the sand, which slowly breathe and turn. */
export function causticRings(stage: ActivityStage): Motion {
  const rings = Array.from({ length: 9 }, (_, index) => {
    const points = Array.from({ length: 18 }, (_, step) => {
      const angle = (step * PI) / 9;
      const radius = 0.5 + 0.14 * sin(3 * angle + index);
      return new Vector3(radius * cos(angle), 0, 0.7 * radius * sin(angle));
    });
    const loop = new TubeGeometry(new CatmullRomCurve3(points, true), 36, 0.012, 6, true);
    const ring = stage.mesh(stage.root, 0xadd2c1, loop, 5.5 * sin(2.4 * index), -0.025, -3 - 1.5 * index);
    ring.name = 'seabed-caustic';
    ring.receiveShadow = false;
    return withoutShadows(markGround(ring));
  });
  return age => {
    rings.forEach((ring, index) => {
      ring.scale.setScalar(1 + 0.08 * sin(0.4 * age + 1.7 * index));
      ring.rotation.y = 0.2 * sin(0.15 * age + 1.7 * index);
    });
  };
}

/** Where a fish is at this age, as it swims to and fro far behind the stage. */
function swimmerPath(reach: number, age: number, index: number): Point {
  const y = 4 + 1.2 * (index % 2) + 0.08 * sin(0.7 * age + index);
  return [reach * sin(0.13 * age + 1.5 * index), y, -12 - 2 * index];
}

export function distantSwimmers(stage: ActivityStage, reach: number): Motion {
  const swimmers = SWIMMER_COLOURS.map(colour => {
    const fish = withoutShadows(fishModel(stage, stage.root, colour, { far: true }));
    fish.scale.setScalar(0.5);
    fish.name = 'distant-swimmer';
    return fish;
  });
  return age => {
    swimmers.forEach((fish, index) => {
      fish.position.set(...swimmerPath(reach, age, index));
      const forwards = ease((cos(0.13 * age + 1.5 * index) + 0.22) / 0.44);
      fish.rotation.y = (1 - forwards) * PI;
      wagTail(fish, 0.35 * sin(6 * age + index));
    });
  };
}

/** All bubbles are one mesh, since they are many and small. */
export function risingBubbles(stage: ActivityStage, vents: ReefPlace['vents']): Motion {
  const film = new MeshStandardMaterial({
    color: 0xe6fbf6,
    roughness: 0.15,
    opacity: 0.55,
    transparent: true,
    depthWrite: false,
  });
  const bubbles = vents.flatMap(([x, z]) =>
    Array.from({ length: BUBBLES_A_VENT }, (_, index) => {
      const phase = index / BUBBLES_A_VENT + 0.13 * x;
      return { x, z, phase, size: 0.05 + 0.018 * (index % 3) };
    }),
  );
  const mesh = new InstancedMesh(new SphereGeometry(1, 10, 8), film, bubbles.length);
  mesh.name = 'rising-bubble';
  mesh.frustumCulled = false;
  stage.root.add(mesh);
  const place = new Matrix4();
  return age => {
    bubbles.forEach(({ x, z, phase, size }, index) => {
      // Some ways begin below zero: their bubbles still wait under the sand.
      const way = (0.11 * age + phase) % 1;
      const grown = size * (0.7 + 0.6 * way);
      place
        .makeScale(grown, grown, grown)
        .setPosition(
          x + 0.08 * way * sin(2.1 * age + 9 * phase),
          -0.1 + 7.5 * way,
          z + 0.06 * way * cos(1.7 * age + 7 * phase),
        );
      mesh.setMatrixAt(index, place);
    });
    mesh.instanceMatrix.needsUpdate = true;
  };
}

/** Call it when the scenery stands: it sways the sea fans that it finds under the root. */
export function swayingFans(root: Object3D): Motion {
  const fans = objectsNamed(root, 'swaying-sea-fan').map(fan => ({ fan, lean: fan.rotation.z }));
  return age => {
    fans.forEach(({ fan, lean }, index) => {
      fan.rotation.z = lean + 0.035 * sin(0.55 * age + 1.3 * index);
    });
  };
}
