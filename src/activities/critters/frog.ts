// A frog that climbs out of a pond and sits on its edge; tapped, it puffs up its throat and leaps back into the water.

import { Group, type Vector3Like } from 'three';
import type { Point } from '../../world/kit/drawn';
import { ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import type { Animal } from '../guests/TimedGuest';
import { blink, type Critter, openEyes, type Spot, type Surroundings, towardsChild } from './critter';
import { critterEye, partsOf, pivot } from './shapes';
import { arcPoint, headingTo } from './ways';

export interface FrogSpot extends Spot<'frog'> {
  /** Where it comes up and dives back. */
  water: Vector3Like;
  /** Where it sits. */
  edge: Vector3Like;
}

export const frog: Critter<FrogSpot> = {
  build,
  seconds: () => ({
    arrive: CLIMB.up + CLIMB.hop,
    stay: [8, 12],
    react: 1.55,
    leave: 0.8,
    fleesAtOnce: true,
    calm: { react: 0.7 },
  }),
  restPoint: ({ edge }) => edge,
};

const [SKIN, BELLY, TOES] = [0x76c06a, 0xcfe8a6, 0x68b05e];
const THROAT: Point = [0.2, 0.13, 0.14];
/** Seconds until it has come up, and of its hop onto the edge. */
const CLIMB = { up: 0.5, hop: 0.9 };
const LEAP_AT = 0.75;
const CROAK = { every: 3.6, from: 1.2, seconds: 0.5 };

const { PI, sin, min, max } = Math;

function build({ stage, say, splash }: Surroundings): Animal<FrogSpot> {
  const { ball, dot } = partsOf(stage);
  const root = new Group();
  const body = pivot(root);
  ball(body, SKIN, [0, 0.32, 0], [0.5, 0.3, 0.46]);
  ball(body, BELLY, [0, 0.25, 0.16], [0.38, 0.2, 0.32]);

  const head = pivot(body, 0, 0.46, 0.2);
  ball(head, SKIN, [0, 0, 0], [0.42, 0.26, 0.36]);
  const throat = ball(head, 0xf2efb8, [0, -0.13, 0.2], THROAT);
  dot(head, 0x5a8c4c, [0, -0.03, 0.355], [0.2, 0.02, 0.03]);
  const eyes = SIDES.map(s => {
    ball(head, SKIN, [0.2 * s, 0.2, 0.08], [0.15, 0.15, 0.14]);
    dot(head, 0xf3a79f, [0.3 * s, 0.02, 0.24], [0.07, 0.045, 0.03]);
    return critterEye(stage, head, 0.2 * s, 0.25, 0.15, 0.1);
  });
  const hind = SIDES.map(s => {
    const leg = pivot(body, 0.36 * s, 0.18, -0.12);
    ball(leg, SKIN, [0, 0, 0], [0.2, 0.15, 0.32]);
    ball(leg, TOES, [0.06 * s, -0.13, 0.22], [0.13, 0.04, 0.2]);
    return leg;
  });
  const front = SIDES.map(s => {
    const leg = pivot(body, 0.25 * s, 0.13, 0.34);
    ball(leg, SKIN, [0, 0, 0], [0.07, 0.13, 0.07]);
    ball(leg, TOES, [0.03 * s, -0.11, 0.05], [0.09, 0.035, 0.1]);
    return leg;
  });

  let face = 0;
  let seed = 0;

  function stretchLegs(part: number): void {
    for (const leg of hind) leg.rotation.x = 1.1 * part;
    for (const leg of front) leg.rotation.x = -0.3 * Math.sign(part);
  }

  /** Hops from one point to another. In the last part `sinks` it goes under water. */
  function hop(from: Vector3Like, to: Vector3Like, part: number, height: number, sinks = 0): void {
    const { x } = root.scale;
    arcPoint(from, to, height * x, part, root.position);
    if (part > 1 - sinks) root.position.y -= ((part - 1 + sinks) / sinks) * 0.55 * x;
    root.rotation.set(-0.35 * sin(PI * part), headingTo(from, to), 0);
    stretchLegs(sin(PI * part));
  }

  function comeUp({ water, edge }: FrogSpot, part: number): void {
    root.position.copy(water);
    root.position.y -= (1 - ease(part)) * 0.5 * root.scale.x;
    root.rotation.y = headingTo(water, edge);
  }

  function puff(part: number): void {
    throat.scale.multiplyScalar(1 + 1.4 * part);
    body.scale.set(1 + 0.06 * part, 1 - 0.08 * part, 1);
  }

  function lookAbout(t: number, age: number): void {
    root.rotation.y = face + 0.3 * sin(0.6 * age + seed);
    body.scale.y = 1 + 0.03 * sin(3.2 * age);
    const croak = ((t % CROAK.every) - CROAK.from) / CROAK.seconds;
    if (croak > 0 && croak < 1) throat.scale.multiplyScalar(1 + 0.5 * sin(PI * croak));
    blink(eyes, age + seed, 3.7);
  }

  return {
    root,
    center: pivot(root, 0, 0.35, 0.05),
    radius: 0.55,
    cues: [
      [0, 220, 0.09, 'square'],
      [0.13, 170, 0.13, 'square'],
      [0.42, 240, 0.08, 'square'],
    ],
    place({ edge, scale }) {
      root.scale.setScalar(scale);
      face = towardsChild(stage, edge);
      seed = 10 * Math.random();
    },
    begin({ water, scale }, { phase, reduced, startled }) {
      if (phase === 'arrive') splash(water, 0.6 * scale);
      if (phase === 'stay' && !reduced) say([[1.3, 196, 0.12, 'triangle']]);
      if (phase === 'away') splash(water, (startled ? 1 : 0.7) * scale);
    },
    hears: ({ phase, t }) => phase === 'stay' || t > 0.6,
    pose({ phase, t, d, age, reduced }, spot) {
      const { water, edge } = spot;
      stretchLegs(0);
      openEyes(eyes);
      throat.scale.set(...THROAT);
      body.scale.setScalar(1);
      if (phase === 'arrive' && t < CLIMB.up) return comeUp(spot, t / CLIMB.up);
      if (phase === 'arrive') return hop(water, edge, ease((t - CLIMB.up) / CLIMB.hop), 0.45);
      if (phase === 'leave') return hop(edge, water, ease(t / d), 0.5, 0.2);
      if (phase === 'react' && !reduced && t >= LEAP_AT)
        return hop(edge, water, min(1, (t - LEAP_AT) / 0.75), 0.95, 0.18);
      root.position.copy(edge);
      root.rotation.set(0, face, 0);
      if (phase === 'react') puff(reduced ? 1 : max(0, sin((t / LEAP_AT) * 2 * PI)));
      else if (!reduced) lookAbout(t, age);
    },
  };
}
