// Small things that move in the air and the water: a flock of birds, butterflies, specks of dust, and a jumping fish.

import type { Object3D } from 'three';
import { Vector3 } from 'three';
import { buildBird, buildButterfly } from '../../../../activities/ambient/flyers';
import type { IdleMotion } from '../../../../activities/ambient/idleMotions';
import { groundHeading, HEADING_ORDER } from '../../../../activities/ambient/motion';
import { fuse, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import type { Point } from '../../../../world/kit/drawn';
import { withoutShadows } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { makerColor } from '../pieces';
import { type MakerSetting, placeOf } from '../place';
import { makerWaterLevel } from './ground';
import { RippleRings } from './RippleRings';

const { abs, atan2, cos, PI, random, sin } = Math;

const PASS_SECONDS = 16;

/** Three birds fly past now and then, from the left and from the right in turn. */
export function flock(kit: ShapeKit, world: Object3D): IdleMotion {
  const birds = [
    [0, 0, 0],
    [-1.1, 0.5, 0.45],
    [-2.2, 0, 1.35],
  ].map(offset => {
    const { group, wings } = buildBird(kit, world, 0.95);
    withoutShadows(group).visible = false;
    group.userData.bird = 'flock';
    return { group, wings, offset };
  });
  let next = 6 + 10 * random();
  let way = 1;
  return {
    update(time) {
      const part = (time - next) / PASS_SECONDS;
      const flies = part >= 0 && part <= 1;
      birds.forEach(({ group, wings, offset: [x, y, z] }, k) => {
        group.visible = flies;
        group.position.set(way * (52 * part - 26 + x), 9.6 + y + 0.2 * sin(1.3 * time + k), z - 27);
        group.rotation.y = way > 0 ? 0 : PI;
        wings[0].rotation.x = 0.8 * sin(13 * time + 1.7 * k);
        wings[1].rotation.x = -wings[0].rotation.x;
      });
      if (part <= 1) return;
      next = time + 22 + 18 * random();
      way = -way;
    },
    rest() {
      for (const { group } of birds) group.visible = false;
    },
  };
}

const BUTTERFLY_SPOTS: Readonly<Record<MakerSetting, readonly Point[]>> = {
  water: [],
  studio: [
    [-4.5, 3.4, -9.5],
    [4.2, 3.1, -10],
  ],
  garden: [
    [-6.6, 1, -1.5],
    [6.8, 1.1, -4],
  ],
  yard: [
    [-3.6, 0.8, -4.6],
    [4, 0.8, -4.9],
  ],
};

export const butterflies = (kit: ShapeKit, world: Object3D, setting: MakerSetting): IdleMotion[] =>
  BUTTERFLY_SPOTS[setting].map(([x, y, z], k) => {
    const { group, wings } = buildButterfly(kit, world, makerColor(k ? 5 : 3), 1.5);
    withoutShadows(group);
    return {
      update(time) {
        const s = 0.55 * time + 2.4 * k;
        group.visible = true;
        group.position.set(
          x + 1.1 * sin(s) + 0.3 * sin(2.3 * s),
          y + 0.25 * sin(3.1 * s) + 0.08 * abs(sin(6 * time + k)),
          z + 0.7 * cos(1.3 * s),
        );
        group.rotation.y = atan2(-0.9 * cos(1.3 * s), 1.1 * cos(s));
        wings[0].rotation.x = 0.9 * sin(22 * time + k);
        wings[1].rotation.x = -wings[0].rotation.x;
      },
      rest() {
        group.visible = false;
      },
    };
  });

/** Specks of dust in the light of the studio's windows. */
export const motes = (kit: ShapeKit, world: Object3D): IdleMotion[] =>
  Array.from({ length: 10 }, (_, k) => {
    const x = 2.6 * ((k % 5) - 2) + (k > 4 ? 1.3 : 0);
    const [y, z] = [3 + 0.9 * (k % 3), -5.6 + 0.6 * (k % 4)];
    const mote = kit.sphere(world, 0xfff6df, x, y, z, 0.028);
    mote.castShadow = false;
    return {
      update(time) {
        mote.visible = true;
        mote.position.set(
          x + 0.6 * sin(0.13 * time + k),
          y + 0.5 * sin(0.09 * time + 2 * k),
          z + 0.3 * cos(0.11 * time + k),
        );
      },
      rest() {
        mote.visible = false;
      },
    };
  });

const LEAP_SECONDS = 0.85;

/** A fish that jumps now and then, behind the work. */
export function jumpingFish(kit: ShapeKit, world: Object3D, kind: MakerKind): IdleMotion {
  const fish = kit.group(world);
  fish.rotation.order = HEADING_ORDER;
  kit.sphere(fish, 0xf0a96b, 0, 0, 0, 0.2, 0.09, 0.06);
  kit.sphere(fish, 0xfdf0da, 0.03, -0.03, 0, 0.15, 0.06, 0.05);
  kit.sphere(fish, 0xe58d57, -0.22, 0.01, 0, 0.07, 0.09, 0.015);
  kit.eyes(fish, 0.12, 0.025, 0.045, 0.018);
  fuse(fish).visible = false;
  const rings = new RippleRings(world);
  const nearest = placeOf(kind).sails ? -11 : -6.5;
  const [start, end] = [new Vector3(), new Vector3()];
  let next = 4 + 5 * random();
  return {
    update(time, dt) {
      rings.update(dt);
      const part = (time - next) / LEAP_SECONDS;
      if (part < 0) return;
      if (part >= 1) {
        fish.visible = false;
        rings.spawn(end.x, end.y, end.z, 0.9);
        next = time + 7 + 8 * random();
        return;
      }
      if (!fish.visible) {
        const z = nearest - 7 * random();
        start.set(2.2 * (random() - 0.5), makerWaterLevel(kind, z), z);
        end.copy(start).add(new Vector3(0.9, 0, -0.3));
        fish.visible = true;
        rings.spawn(start.x, start.y, start.z, 0.8);
      }
      fish.position.lerpVectors(start, end, part);
      fish.position.y += 0.75 * sin(PI * part);
      fish.rotation.set(0, groundHeading(start, end), 1.1 * cos(PI * part));
    },
    rest() {
      fish.visible = false;
      rings.clear();
    },
  };
}
