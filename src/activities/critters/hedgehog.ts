// A hedgehog that trots along a path and stops once to sniff; tapped, it curls up and rolls on to the path's end.

import { Group, type Vector3Like } from 'three';
import { pathLength } from '../../world/kit/paths';
import { SIDES } from '../../world/kit/shapes';
import type { Animal } from '../guests/TimedGuest';
import type { Critter, Spot, Surroundings } from './critter';
import { mergedShapePart, type Placement, partsOf, pivot } from './shapes';
import { headingTo, pointAlongPath } from './ways';

export interface HedgehogSpot extends Spot<'hedgehog'> {
  path: Vector3Like[];
  /** Seconds for the whole walk. */
  walk?: number;
  /** The fraction of the path where it stops for a moment. */
  pause?: number;
}

export const HALF_WAY = 0.5;

export const hedgehog: Critter<HedgehogSpot> = {
  build,
  seconds: ({ walk = 15 }) => ({
    stay: walk,
    react: ROLL.seconds,
    fleesAtOnce: true,
    calm: { stay: 9, react: 0.9 },
  }),
  restPoint: ({ path, pause = HALF_WAY }) => pointAlongPath(path, pause),
};

const [COAT, TIPS, SKIN] = [0x7a5a45, 0xb08d6a, 0xe6c49c];
const HEIGHT = 0.42;
const LEG = 0.08;
const NOSE = [0.07, 0.06, 0.05] as const;
/** How long it stops: these seconds, but no longer than this part of its walk. */
const REST = { seconds: 2.6, part: 0.18 };
const ROLL = { begins: 0.45, seconds: 2.6 };
/** How far along its path it looks to find its direction, in world units. */
const AHEAD = 0.35;

const { PI, sin, min, max, abs } = Math;

function build({ stage }: Surroundings): Animal<HedgehogSpot> {
  const { ball, dot } = partsOf(stage);
  const root = new Group();
  const body = pivot(root, 0, HEIGHT, 0);

  const coat = pivot(body);
  ball(coat, COAT, [0, 0, -0.05], [0.5, 0.4, 0.62]);
  const spines = (rows: number[]): Placement[] =>
    rows.flatMap(row =>
      [-2, -1, 0, 1, 2].map(column => {
        const aside = 0.52 * column;
        return {
          position: [0.42 * sin(aside), 0.28 + 0.1 * Math.cos(aside) - 0.01 * row, 0.25 - 0.2 * row],
          rotation: [-1.15 - 0.12 * row, 0, -0.9 * aside],
          scale: [0.075, 0.32, 0.075],
        };
      }),
    );
  mergedShapePart(stage, coat, 'cone', COAT, spines([0, 2]));
  mergedShapePart(stage, coat, 'cone', TIPS, spines([1, 3]));

  const face = pivot(body, 0, -0.07, 0.42);
  ball(face, SKIN, [0, 0, 0], [0.3, 0.26, 0.3]);
  ball(face, SKIN, [0, -0.04, 0.24], [0.16, 0.13, 0.22]);
  const nose = ball(face, 0x3b302e, [0, -0.01, 0.46], NOSE);
  for (const s of SIDES) {
    dot(face, 0x2f2a2c, [0.14 * s, 0.09, 0.2], [0.045, 0.055, 0.035]);
    ball(face, SKIN, [0.2 * s, 0.2, 0], [0.08, 0.08, 0.05]);
    dot(face, 0xf2a8a0, [0.17 * s, -0.06, 0.22], [0.05, 0.03, 0.02]);
  }
  const legs = [0.28, -0.3].flatMap(z =>
    SIDES.map(s => {
      const leg = pivot(root, 0.25 * s, LEG, z);
      ball(leg, 0x5e4637, [0, 0, 0], [0.09, 0.08, 0.12]);
      return leg;
    }),
  );

  /** The fraction of the path where it is, and where it was when it curled up. */
  let reached = 0;
  let curledAt = 0;

  /** Puts it at a part of its path. Its body turns smoothly where the path has a corner. */
  function goTo(path: readonly Vector3Like[], part: number): void {
    const look = AHEAD / max(0.1, pathLength(path));
    const here = pointAlongPath(path, part);
    const [before, after] = [pointAlongPath(path, part - look), pointAlongPath(path, part + look)];
    const still = before.x === after.x && before.z === after.z;
    root.position.copy(here);
    root.rotation.set(0, still ? here.heading : headingTo(before, after), 0);
    reached = part;
  }

  function trot(clock: number): void {
    const step = 9 * clock;
    legs.forEach((leg, i) => {
      leg.position.y = LEG + 0.07 * max(0, sin(step + (i === 0 || i === 3 ? 0 : PI)));
    });
    body.rotation.z = 0.05 * sin(step);
    body.position.y = HEIGHT + 0.025 * abs(sin(step));
  }

  function sniff(t: number, clock: number): void {
    root.rotation.y += 0.35 * sin(2.4 * t);
    nose.scale.multiplyScalar(1 + 0.3 * max(0, sin(14 * clock)));
  }

  /** Curls it up, from 0 for standing to 1 for a ball. */
  function curl(part: number): void {
    face.scale.setScalar(1 - 0.85 * part);
    coat.scale.set(1 + 0.1 * part, 1 + 0.32 * part, 1 - 0.22 * part);
    for (const leg of legs) {
      leg.position.y = LEG;
      leg.visible = part < 0.6;
    }
    body.position.y = HEIGHT + 0.12 * part;
    body.rotation.set(0, 0, 0);
  }

  function rollOn(path: readonly Vector3Like[], t: number, seconds: number): void {
    const rolled = min(1, t / seconds);
    goTo(path, curledAt + (1 - curledAt) * rolled ** 2 * (1.4 - 0.4 * rolled));
    root.position.y += abs(sin(3 * PI * rolled)) * 0.12 * root.scale.x * (1 - rolled);
    // It rolls faster and faster.
    body.rotation.x = t * (4 + 6 * rolled);
  }

  return {
    root,
    center: pivot(root, 0, 0.4, 0),
    radius: 0.62,
    cues: [
      [0, 520, 0.08, 'triangle'],
      [0.09, 780, 0.12, 'triangle'],
    ],
    place({ scale }) {
      root.scale.setScalar(scale);
    },
    begin() {
      curledAt = reached;
    },
    pose({ phase, t, d, age, reduced }, { path, pause = HALF_WAY }) {
      nose.scale.set(...NOSE);
      curl(phase === 'react' ? min(1, t / 0.35) : 0);
      if (phase === 'react') {
        if (t > ROLL.begins && !reduced) rollOn(path, t - ROLL.begins, d - ROLL.begins);
        return;
      }
      const rest = min(REST.seconds, REST.part * d);
      const there = (d - rest) * pause;
      const since = t - there;
      if (reduced) return goTo(path, pause);
      if (since >= 0 && since <= rest) {
        goTo(path, pause);
        return sniff(since, age);
      }
      const onwards = (since - rest) / (d - rest - there);
      goTo(path, since < 0 ? (t / there) * pause : pause + onwards * (1 - pause));
      trot(age);
    },
  };
}
