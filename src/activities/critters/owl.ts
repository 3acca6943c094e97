// An owl that flies in to a branch and looks about; tapped, it turns its head all the way round and flies off.

import { Group, type Vector3Like } from 'three';
import { ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import type { Animal } from '../guests/TimedGuest';
import {
  blink,
  type Critter,
  fly,
  HEADING_ORDER,
  openEyes,
  type Spot,
  type Surroundings,
  shutEyes,
  towardsChild,
} from './critter';
import type { Perch } from './ladybird';
import { critterEye, partsOf, pivot } from './shapes';

export interface OwlSpot extends Spot<'owl'>, Perch {}

export const owl: Critter<OwlSpot> = {
  build,
  seconds: () => ({
    arrive: 2.2,
    stay: [10, 14],
    react: OFF_AT + 1.9,
    leave: 2,
    fleesAtOnce: true,
    calm: { react: 0.9 },
  }),
  restPoint: ({ perch }) => perch,
};

const [FEATHERS, PALE, WING, HORN] = [0x9c7656, 0xf1e2c2, 0x86634a, 0xe5a24b];
/** When it flies off, in seconds after the tap. */
const OFF_AT = 1.5;
const PITCH = 0.25;

const { PI, sin } = Math;

function build({ stage }: Surroundings): Animal<OwlSpot> {
  const { ball, cone, dot, thorn } = partsOf(stage);
  const root = new Group();
  const body = pivot(root);
  ball(body, FEATHERS, [0, 0.62, 0], [0.48, 0.6, 0.44]);
  ball(body, PALE, [0, 0.56, 0.22], [0.36, 0.44, 0.25]);
  for (let i = 0; i < 5; i++)
    dot(body, 0xc9a77f, [(i % 2 ? 0.1 : -0.1) + (i - 2) * 0.03, 0.42 + 0.08 * i, 0.45], [0.05, 0.03, 0.02]);
  ball(body, WING, [0, 0.18, -0.32], [0.2, 0.1, 0.18], [-0.5, 0, 0]);

  const head = pivot(body, 0, 1.25, 0);
  ball(head, FEATHERS, [0, 0, 0], [0.44, 0.38, 0.4]);
  thorn(head, HORN, [0, -0.1, 0.42], [0.06, 0.14, 0.05], [PI, 0, 0]);
  const eyes = SIDES.map(s => {
    dot(head, PALE, [0.17 * s, 0.02, 0.3], [0.19, 0.2, 0.08]);
    cone(head, FEATHERS, [0.27 * s, 0.36, 0], [0.09, 0.24, 0.07], [0, 0, -0.35 * s]);
    return critterEye(stage, head, 0.17 * s, 0.03, 0.36, 0.12, 0xffd86a, 0x2b2523);
  });
  const wings = SIDES.map(s => {
    const wing = pivot(body, 0.42 * s, 0.88, -0.02);
    ball(wing, WING, [0, -0.26, 0], [0.12, 0.36, 0.3], [0, 0, 0.12 * s]);
    return wing;
  });
  const feet = pivot(root);
  for (const s of SIDES) ball(feet, HORN, [0.17 * s, 0.04, 0.2], [0.09, 0.05, 0.1]);

  let face = 0;
  let seed = 0;

  function spread(angle: number): void {
    wings.forEach((wing, i) => {
      wing.rotation.z = SIDES[i] * angle;
    });
  }

  function flap(from: Vector3Like, to: Vector3Like, lift: number, part: number, clock: number): void {
    fly(root, from, to, lift, part, PITCH);
    spread(1.1 + 0.55 * sin(11 * clock));
    feet.visible = false;
  }

  /** Folds its wings and puts down its feet. */
  function alight(part: number): void {
    root.rotation.x = 0;
    feet.visible = true;
    spread(12 * (1 - part));
  }

  function lookAbout(clock: number): void {
    head.rotation.set(0, 0.7 * sin(0.45 * clock + seed), 0.12 * sin(0.9 * clock));
    body.scale.y = 1 + 0.02 * sin(2 * clock);
    blink(eyes, clock + seed, 4.1);
  }

  return {
    root,
    center: pivot(root, 0, 0.85, 0.1),
    radius: 0.8,
    cues: [
      [0.25, 392, 0.32],
      [0.75, 330, 0.5],
    ],
    place({ perch, scale }) {
      root.scale.setScalar(scale);
      face = towardsChild(stage, perch);
      seed = 10 * Math.random();
    },
    hears: ({ phase }) => phase === 'stay',
    pose({ phase, t, d, age, reduced }, { perch, from, away, scale, lift = 1.5 * scale }) {
      feet.visible = true;
      spread(0);
      head.rotation.set(0, 0, 0);
      body.scale.y = 1;
      openEyes(eyes);
      if (phase === 'arrive') {
        flap(from, perch, lift, t / d, age);
        if (t / d > 0.92) alight(t / d);
        return;
      }
      if (phase === 'leave') return flap(perch, away, lift, t / d, age);
      if (phase === 'react' && !reduced && t >= OFF_AT)
        return flap(perch, away, lift, (t - OFF_AT) / (d - OFF_AT), age);
      root.position.copy(perch);
      root.rotation.set(0, face, 0, HEADING_ORDER);
      if (phase === 'stay') return reduced ? undefined : lookAbout(age);
      if (!reduced) {
        head.rotation.y = 2 * PI * ease(t / 1.4);
        openEyes(eyes, 1.15);
      } else if (t < 0.4) shutEyes(eyes);
    },
  };
}
