// A hen with her chicks, or a duck with her ducklings, that stroll about near the child and peck at the grass.

import type { Group, Object3D } from 'three';
import type { IdleMotion } from '../../../../activities/ambient/idleMotions';
import { fuse, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import { ease } from '../../../../world/kit/easing';
import { modulo } from '../../../../world/kit/modulo';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';

const { sin, cos, floor, max, min, PI } = Math;

/** Where the birds walk: the middle, and how far it reaches to the sides and to the back. */
type Round = readonly [x: number, z: number, rx: number, rz: number];
export interface FowlWalk {
  kind: keyof typeof LOOKS;
  wide: Round;
  tall: Round;
}
/** On tall screens the hen walks beside the sign that starts another round, which stands in the middle. */
const USUAL_WALK: FowlWalk = { kind: 'hen', wide: [-3.4, 2.43, 0.65, 0.33], tall: [-1.25, 4.25, 0.6, 0.3] };

/** The birds walk half their round, then stop and peck. They never stop at its ends, where they turn. */
const STROLL = { seconds: 8, walking: 4.6, part: 0.5, start: 1.3 };
const PECK = { angle: 1.15, beat: 4.2 };
/** The depth of the mother's round. She walks to and fro behind her chicks, so that none is ever before her beak. */
const TURN = 0.08;
/** Each chick toddles round a spot of its own: `across` to the side, and `apart` seconds ahead of the next chick. */
const CHICKS = { across: [-0.38, 0.06, 0.5], round: 0.04, apart: 11 };
const BILL = 0xf59a32;

const LOOKS = {
  hen: { feathers: 0xfff4e2, wing: 0xf3d9b4, comb: 0xe5533f },
  duck: { feathers: 0xffffff, wing: 0xe9eef2, comb: undefined },
} as const;

export function strolling(kit: ShapeKit, ambient: Object3D, aspect: number, walk = USUAL_WALK): IdleMotion {
  const [x, z, rx, rz] = walk[aspect < 1 ? 'tall' : 'wide'];
  const mother = bigBird(kit, ambient, LOOKS[walk.kind]);
  const chicks = CHICKS.across.map(() => chick(kit, ambient));
  const pose = (time: number) => {
    place(mother.bird, [x, z - rz, rx, TURN], time);
    mother.head.rotation.z = -PECK.angle * pecking(time);
    chicks.forEach((small, i) => {
      const own = time + CHICKS.apart * i;
      place(small, [x + CHICKS.across[i], z + rz, CHICKS.round, CHICKS.round], own);
      small.rotation.z = -0.6 * pecking(own);
    });
  };
  pose(STROLL.walking);
  return { update: pose };
}

function place(bird: Group, [x, z, rx, rz]: Round, time: number): void {
  const stage = floor(time / STROLL.seconds);
  const within = (time - stage * STROLL.seconds) / STROLL.walking;
  const angle = STROLL.start + TAU * STROLL.part * (stage + ease(min(1, within)));
  bird.position.set(
    x + rx * cos(angle),
    within < 1 ? 0.02 * Math.abs(sin(9 * time)) : 0,
    z + rz * sin(angle),
  );
  bird.rotation.y = Math.atan2(-rz * cos(angle), -rx * sin(angle));
}

/** How far a bird's head is down: 0 is upright, 1 is at the grass. */
function pecking(time: number): number {
  const within = modulo(time, STROLL.seconds);
  const part = (within - STROLL.walking) / (STROLL.seconds - STROLL.walking);
  return part <= 0 ? 0 : min(1, 3 * sin(PI * part)) * max(0, 0.7 + 0.3 * sin(PECK.beat * PI * part * 2));
}

function bigBird(kit: ShapeKit, ambient: Object3D, look: (typeof LOOKS)[keyof typeof LOOKS]) {
  const { feathers, wing, comb } = look;
  const bird = kit.group(ambient);
  bird.name = 'orchard-fowl';
  const head = kit.group(bird, 0.2, 0.5, 0);
  kit.sphere(bird, feathers, 0, 0.4, 0, 0.32, 0.25, 0.24);
  kit.sphere(bird, feathers, 0.14, 0.46, 0, 0.19, 0.22, 0.19);
  for (const lean of [-0.5, 0, 0.5]) {
    kit.sphere(bird, wing, -0.32, 0.56, 0.08 * lean, 0.09, 0.19, 0.05).rotation.set(lean, 0, 0.6);
  }
  for (const side of SIDES) {
    kit.sphere(bird, wing, -0.05, 0.43, 0.21 * side, 0.2, 0.13, 0.06);
    kit.cylinder(bird, BILL, 0.02, 0.09, 0.1 * side, 0.022, 0.18);
    kit.sphere(bird, BILL, 0.07, 0.015, 0.1 * side, 0.1, 0.018, 0.05);
    kit.sphere(head, 0x3a2f33, 0.17, 0.25, 0.1 * side, 0.026, 0.034, 0.02);
  }
  kit.sphere(head, feathers, 0.04, 0.08, 0, 0.12, 0.2, 0.12);
  kit.sphere(head, feathers, 0.09, 0.22, 0, 0.145, 0.135, 0.13);
  if (comb) {
    kit.cone(head, BILL, 0.27, 0.2, 0, 0.045, 0.12).rotation.z = -PI / 2;
    kit.sphere(head, comb, 0.22, 0.1, 0, 0.035, 0.06, 0.03);
    for (const [x, y] of [
      [0.15, 0.36],
      [0.08, 0.38],
      [0.01, 0.35],
    ]) {
      kit.sphere(head, comb, x, y, 0, 0.045, 0.065, 0.03);
    }
  } else kit.sphere(head, BILL, 0.27, 0.18, 0, 0.1, 0.028, 0.07);
  fuse(head);
  fuse(bird, [head]);
  return { bird, head };
}

function chick(kit: ShapeKit, ambient: Object3D): Group {
  const chick = kit.group(ambient);
  chick.name = 'orchard-fowl';
  const down = 0xffdb4d;
  kit.sphere(chick, down, 0, 0.15, 0, 0.14, 0.12, 0.115);
  kit.sphere(chick, down, 0.09, 0.29, 0, 0.1, 0.095, 0.095);
  kit.cone(chick, BILL, 0.2, 0.28, 0, 0.028, 0.06).rotation.z = -PI / 2;
  for (const side of SIDES) {
    kit.sphere(chick, 0x3a2f33, 0.155, 0.31, 0.06 * side, 0.017, 0.022, 0.014);
    kit.sphere(chick, 0xf6c93a, -0.02, 0.17, 0.105 * side, 0.08, 0.05, 0.025);
    kit.cylinder(chick, BILL, 0, 0.03, 0.04 * side, 0.012, 0.06);
  }
  return withoutShadows(fuse(chick));
}
