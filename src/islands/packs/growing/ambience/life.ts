// What moves in the orchard by itself: leaves, clouds, neighbours, smoke, ripples, butterflies, birds and bees' wings.

import { type Material, type Mesh, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { buildBird, buildButterfly, flapWings } from '../../../../activities/ambient/flyers';
import { hide, type IdleMotion, IdleMotions, swinging } from '../../../../activities/ambient/idleMotions';
import type { ShapeKit } from '../../../../activities/ambient/shapeKit';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import type { OrchardPlace } from '../place';
import type { GroundPlace } from './plants';
import { strolling } from './poultry';

const { sin, cos, floor, min, PI } = Math;

const PUFF = { offsets: [0, 0.9, 1.8, 2.7, 3.6], seconds: 4.5, speed: 0.55, radius: 0.1 };
const RING = { offsets: [0, 1.1, 2.2], seconds: 3.3, shown: 2.4, edge: 0.13 };
const FLOCK = { every: 38, crossing: 17, count: 3 };
const BLINK = { every: 4.3, seconds: 0.13, closed: 0.12 };

/** Sets everything in motion. Butterflies circle the `gardens`. */
export function animateOrchard(
  stage: ActivityStage,
  kit: ShapeKit,
  { water, fowl, life }: OrchardPlace,
  root: Object3D,
  ambient: Object3D,
  gardens: readonly GroundPlace[],
  calm: () => boolean,
): void {
  const named = (name: string) => objectsNamed(root, name);
  const motions: IdleMotion[] = [
    swinging(
      named('orchard-grass-tuft'),
      'z',
      (t, i) => 0.08 * sin(1.5 * t + 0.9 * i) + 0.03 * sin(0.4 * t + i),
    ),
    swinging(named('orchard-branched-tree'), 'z', (t, i) => 0.008 * sin(0.55 * t + 1.3 * i)),
    { update: swinging(named('orchard-ambient-bush'), 'z', (t, i) => 0.012 * sin(0.8 * t + 2 * i)).update },
    drifting(named('orchard-sky-cloud')),
    lookingAbout(named('orchard-neighbour-head')),
    blinking(named('orchard-neighbour-eye')),
    smoking(kit, ambient, named('orchard-cottage-chimney')),
    rippling(kit, ambient, water),
    fluttering(kit, ambient, gardens),
    crossing(kit, ambient),
    strolling(kit, ambient, stage.W / stage.H, fowl),
  ];
  if (life) motions.push(life(stage.root));

  const idle = new IdleMotions(motions);
  stage.animate((time, dt) => idle.update(time, dt, calm()));
}

function drifting(clouds: readonly Object3D[]): IdleMotion {
  const starts = clouds.map(cloud => cloud.position.x);
  return {
    update: time =>
      clouds.forEach((cloud, i) => {
        cloud.position.x = starts[i] + 7 * sin(0.035 * time + 1.7 * i);
      }),
  };
}

function lookingAbout(heads: readonly Object3D[]): IdleMotion {
  return {
    update: time =>
      heads.forEach((head, i) => {
        head.rotation.y = 0.32 * sin(0.42 * time + 2 * i) + 0.07 * sin(1.27 * time + i);
        head.rotation.z = 0.05 * sin(0.6 * time + i);
      }),
    rest() {
      for (const head of heads) head.rotation.y = head.rotation.z = 0;
    },
  };
}

/** The eyes come in pairs. Each pair blinks at its own time. */
function blinking(eyes: readonly Object3D[]): IdleMotion {
  const open = eyes.map(eye => eye.scale.y);
  const set = (closed: (index: number) => boolean) =>
    eyes.forEach((eye, i) => {
      eye.scale.y = open[i] * (closed(i) ? BLINK.closed : 1);
    });
  return {
    update: time => set(i => (time + 1.7 * floor(i / 2)) % BLINK.every < BLINK.seconds),
    rest: () => set(() => false),
  };
}

function smoking(kit: ShapeKit, ambient: Object3D, chimneys: readonly Object3D[]): IdleMotion {
  const smoke = translucent(0xf2efe9, 1, 0.75);
  const puffs = chimneys.flatMap(chimney => {
    const source = ambient.worldToLocal(chimney.localToWorld(new Vector3(0, 0.6, 0)));
    return PUFF.offsets.map(offset => ({ offset, source, mesh: faint(kit, ambient, 'sphere', smoke) }));
  });
  return {
    update(time) {
      for (const { mesh, offset, source } of puffs) {
        const u = (PUFF.speed * time + offset) % PUFF.seconds;
        const f = u / PUFF.seconds;
        mesh.visible = true;
        mesh.position.set(0.15 * sin(1.4 * u + offset) + 0.6 * f, 0.55 * u, -0.2 * f).add(source);
        mesh.scale.setScalar((0.12 + 0.45 * f) * min(1, 1.5 * (PUFF.seconds - u)));
      }
    },
    rest: () => hide(puffs.map(({ mesh }) => mesh)),
  };
}

function rippling(kit: ShapeKit, ambient: Object3D, water: OrchardPlace['water']): IdleMotion {
  if (!water) return { update() {} };
  const { x, z, height } = water;
  const gleam = translucent(0xd7eef2, 0.3, 0.7);
  const rings = RING.offsets.map(offset => {
    const mesh = faint(kit, ambient, 'ring', gleam);
    mesh.rotation.x = PI / 2;
    return { offset, mesh };
  });
  return {
    update(time) {
      for (const { offset, mesh } of rings) {
        const u = (time + offset) % RING.seconds;
        const cycle = floor((time + offset) / RING.seconds);
        const scatter = 43758.5453 * sin(12.9898 * cycle + 78.233 * offset);
        const a = scatter - floor(scatter);
        const b = 7.13 * scatter - floor(7.13 * scatter);
        const size = 0.05 + 0.16 * u;
        const ashore = size > RING.edge + min(b, 1 - b) * (z[1] - z[0]);
        mesh.visible = u < RING.shown && !ashore;
        mesh.position.set(x[0] + (x[1] - x[0]) * a, height, z[0] + (z[1] - z[0]) * b);
        mesh.scale.set(size, size, 0.4 * size);
      }
    },
    rest: () => hide(rings.map(({ mesh }) => mesh)),
  };
}

function fluttering(kit: ShapeKit, ambient: Object3D, gardens: readonly GroundPlace[]): IdleMotion {
  if (gardens.length === 0) return { update() {} };
  const butterflies = [
    { colour: 0xb9d6f2, phase: 0 },
    { colour: 0xf6e08d, phase: 2.3 },
  ].map(({ colour, phase }, k) => {
    const [x, z] = gardens[k] ?? gardens[0];
    return {
      ...buildButterfly(kit, ambient, colour, 1.4),
      phase,
      centre: new Vector3(0.92 * x, 1.1, z + 0.4),
    };
  });
  return {
    update(time) {
      for (const { group, wings, phase, centre } of butterflies) {
        const v = 0.7 * time + phase;
        group.visible = true;
        group.position
          .set(0.7 * sin(v), 0.25 * sin(2.3 * v) + 0.03 * sin(9 * time), 0.45 * sin(1.6 * v))
          .add(centre);
        group.rotation.y = Math.atan2(-0.72 * cos(1.6 * v), 0.7 * cos(v));
        wings[0].rotation.x = 0.9 * sin(16 * time + phase);
        wings[1].rotation.x = -wings[0].rotation.x;
      }
    },
    rest: () => hide(butterflies.map(({ group }) => group)),
  };
}

/** Now and then a flock of birds passes in the distance. */
function crossing(kit: ShapeKit, ambient: Object3D): IdleMotion {
  const birds = Array.from({ length: FLOCK.count }, (_, k) => ({
    ...buildBird(kit, ambient, 2.2),
    phase: 1.7 * k,
    offset: new Vector3(-2.4 * k, 0.9 * (k % 2), 0.9 * k - 0.9),
  }));
  return {
    update(time) {
      const p = time % FLOCK.every;
      for (const bird of birds) {
        const { group, phase, offset } = bird;
        group.visible = p < FLOCK.crossing;
        if (!group.visible) continue;
        group.position.set(-30 + 3.9 * p, 8.6 + 0.3 * sin(0.8 * time + phase), -46).add(offset);
        group.rotation.x = 0.08 * sin(0.8 * time + phase);
        flapWings(bird, time, phase);
      }
    },
    rest: () => hide(birds.map(({ group }) => group)),
  };
}

const translucent = (color: number, roughness: number, opacity: number) =>
  new MeshStandardMaterial({ color, roughness, opacity, transparent: true, depthWrite: false });

const faint = (kit: ShapeKit, parent: Object3D, shape: 'sphere' | 'ring', material: Material): Mesh =>
  kit.mesh(parent, kit.geometry[shape], material, 0, 0, 0, PUFF.radius, PUFF.radius, PUFF.radius, false);
