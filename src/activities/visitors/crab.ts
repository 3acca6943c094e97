// A crab that rises out of the sand, scuttles along its +x facing the child, and raises its claws when tapped.

import { Group, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import type { PoseRequest } from '../guests/TimedGuest';
import {
  type Placed,
  progress,
  standing,
  type Visitor,
  type VisitorRig,
  type VisitorRigKit,
  type VisitorSpot,
  visitorRig,
} from './rigKit';
import type { Terrain } from './Terrain';

const SHELL = 0xdc6e52;
const CLAW = 0xe57d5d;
const BELLY = 0xf3d6b8;
/** How deep it sinks into the sand. */
const DEPTH = 0.62;
const RADIUS = 0.5;
/** How far behind its spot it comes out of the sand, and how far beyond it goes in again. */
const PATH = { behind: 1.1, beyond: 2.05 };
/** The ground that it needs along its way, and how much the way may rise. */
const ROOM = { spread: 0.3, step: 0.25, height: 0.25, radius: 0.18 };

const { sin, cos, abs, max } = Math;

export const crab: Visitor = {
  seconds: { arrive: 2.1, react: 1.5, leave: 1.9 },
  build: buildCrab,
  walks: true,
  way: sideways,
};

function buildCrab(kit: VisitorRigKit): VisitorRig {
  const root = new Group();
  const body = kit.group(root);
  kit.sphere(body, SHELL, 0, 0.2, 0, 0.4, 0.17, 0.3);
  kit.sphere(body, 0xe98b6c, 0, 0.29, -0.02, 0.28, 0.07, 0.2);
  kit.sphere(body, BELLY, 0, 0.14, 0.12, 0.3, 0.08, 0.18);
  kit.sphere(body, 0x5b2d27, 0, 0.17, 0.29, 0.07, 0.025, 0.02);

  const stalks = SIDES.map(side => {
    const stalk = kit.group(body, side * 0.1, 0.3, 0.18);
    kit.limb(stalk, 0xbd543e, [0, 0, 0], [side * 0.02, 0.16, 0.02], 0.022);
    kit.sphere(stalk, 0xfdf3df, side * 0.02, 0.18, 0.03, 0.055);
    kit.sphere(stalk, 0x283840, side * 0.02, 0.19, 0.075, 0.028);
    return stalk;
  });
  const fingers: Group[] = [];
  const arms = SIDES.map(side => {
    const arm = kit.group(body, side * 0.3, 0.2, 0.16);
    kit.limb(arm, SHELL, [0, 0, 0], [side * 0.16, 0.08, 0.12], 0.042);
    const claw = kit.group(arm, side * 0.17, 0.1, 0.15);
    kit.sphere(claw, CLAW, 0, 0, 0, 0.11, 0.085, 0.14);
    const finger = kit.group(claw, 0, 0.05, 0.05);
    kit.sphere(finger, CLAW, 0, 0.02, 0.07, 0.045, 0.04, 0.1);
    kit.sphere(claw, BELLY, 0, -0.015, 0.12, 0.032);
    fingers.push(finger);
    return arm;
  });
  const legs = SIDES.flatMap(side =>
    [0, 1, 2].map(i => {
      const leg = kit.group(body, side * 0.3, 0.17, 0.06 - 0.13 * i);
      const knee = [side * 0.17, 0.06, 0] as const;
      kit.limb(leg, SHELL, [0, 0, 0], knee, 0.03);
      kit.limb(leg, SHELL, knee, [side * 0.3, -0.17, 0], 0.024);
      return leg;
    }),
  );
  kit.join(root);

  /** How far along its line it stands, now and when the phase began. */
  let walked = 0;
  let walkedBefore = 0;

  function standStill(): void {
    for (const arm of arms) arm.rotation.set(0, 0, 0);
    for (const finger of fingers) finger.rotation.x = -0.2;
    for (const stalk of stalks) stalk.rotation.set(0, 0, 0);
    body.position.y = 0;
  }

  function lookAbout(clock: number): void {
    fingers.forEach((finger, i) => {
      finger.rotation.x = -0.2 - 0.25 * max(0, sin(2.3 * clock + i));
    });
    stalks.forEach((stalk, i) => {
      stalk.rotation.z = sin(3.1 * clock + 2 * i) * 0.12 * max(0, sin(0.7 * clock));
    });
  }

  /** It hops, and snaps its claws over its head. */
  function raiseClaws(t: number): void {
    const raised = ease(t / 0.25) * (1 - ease((t - 1.15) / 0.3));
    arms.forEach((arm, i) => {
      arm.rotation.z = SIDES[i] * 1.05 * raised;
      arm.rotation.x = -sin(13 * t + i) * 0.4 * raised;
    });
    for (const finger of fingers) finger.rotation.x = -0.15 - 0.5 * abs(sin(11 * t)) * raised;
    for (const stalk of stalks) stalk.rotation.x = -0.25 * raised;
    body.position.y = abs(sin(9 * t)) * 0.07 * raised;
  }

  /** What `raiseClaws` shows, in one still pose. */
  function holdClawsUp(): void {
    arms.forEach((arm, i) => {
      arm.rotation.z = SIDES[i] * 1.05;
    });
    for (const finger of fingers) finger.rotation.x = -0.65;
    for (const stalk of stalks) stalk.rotation.x = -0.25;
  }

  function scuttle(clock: number, swing: number): void {
    legs.forEach((leg, i) => {
      const step = 24 * clock + 2.1 * i;
      leg.rotation.set(sin(step) * 0.32 * swing, 0, cos(step) * 0.12 * swing);
    });
  }

  return visitorRig({
    root,
    center: kit.group(root, 0, 0.22, 0),
    radius: RADIUS,
    cues: [
      [0.12, 1480, 0.05, 'triangle'],
      [0.28, 1180, 0.05, 'triangle'],
      [0.46, 1480, 0.05, 'triangle'],
      [0.62, 1180, 0.05, 'triangle'],
      [1.05, 520, 0.08, 'sine'],
    ],
    begin() {
      walkedBefore = walked;
    },
    pose(request, spot) {
      const { phase, t, age, reduced } = request;
      const way = wander(request, walkedBefore, spot.from !== undefined && spot.from === spot.to);
      walked = way.walked;
      standStill();
      if (phase === 'stay') lookAbout(reduced ? 0 : t);
      if (phase !== 'react') scuttle(age, reduced ? 0 : way.swing);
      else if (reduced) holdClawsUp();
      else raiseClaws(t);

      // Whichever way it walks, its face is turned to the child.
      body.rotation.y = Math.atan2(spot.along.z, spot.along.x);
      const k = root.scale.x;
      root.position.copy(spot.at).addScaledVector(spot.along, walked * k);
      root.position.y = groundAt(spot, walked) - DEPTH * way.sunk * k;
    },
  });
}

/**
 * Finds a line of level ground for it, in either direction. If the way on is blocked, it goes back where it came from.
 */
function sideways(spot: Placed, terrain: Terrain): Placed | undefined {
  const here = standing(spot, terrain, 0.4);
  if (!here) return;
  const { at, along, scale } = here;
  const raised = ({ x, y, z }: Vector3) => new Vector3(x, y + ROOM.height * scale, z);
  const end = (way: Vector3, steps: number) => {
    const point = at.clone().addScaledVector(way, steps * scale);
    const height = terrain.surface(point, ROOM.spread * scale);
    if (height === undefined || abs(height - at.y) > ROOM.step) return;
    point.setY(height);
    const body = { middle: raised(point), radius: RADIUS * scale };
    return terrain.room.canPass(body) ? point : undefined;
  };
  const isFree = (from: Vector3, to: Vector3) =>
    !terrain.blocks(raised(from), raised(to), ROOM.radius * scale);
  const ways = [along, along.clone().negate()].flatMap(way => {
    const from = end(way, -PATH.behind);
    if (!from || !isFree(from, at)) return [];
    const to = end(way, PATH.beyond);
    return [{ ...here, along: way, from, to: to && isFree(at, to) ? to : from }];
  });
  return ways.find(({ from, to }) => from !== to) ?? ways[0];
}

/** How far along its line it stands, how deep it is in the sand, and how much its legs swing. */
function wander(request: PoseRequest, before: number, returns: boolean) {
  const p = progress(request);
  const clock = request.reduced ? 0 : request.t;
  switch (request.phase) {
    case 'arrive': {
      const walked = -PATH.behind * (1 - ease((p - 0.25) / 0.75));
      return { walked, sunk: 1 - ease(p / 0.3), swing: p > 0.25 ? 1 : 0.4 };
    }
    case 'stay': {
      const walked = 0.18 * sin(0.6 * clock) + 0.05 * sin(1.9 * clock);
      return { walked, sunk: 0, swing: 0.5 * abs(cos(0.6 * clock)) };
    }
    case 'leave': {
      const steps = returns ? -PATH.behind - before : request.startled ? 1.9 : 1.5;
      const walked = before + steps * ease(p / 0.72);
      return { walked, sunk: ease((p - 0.62) / 0.38), swing: 1.4 };
    }
    default:
      return { walked: before, sunk: 0, swing: 0 };
  }
}

/** The height of the sand under its feet, between the heights that were found at both ends of its way. */
function groundAt({ at, from, to }: VisitorSpot, walked: number): number {
  const [end, whole] = walked < 0 ? [from, PATH.behind] : [to, PATH.beyond];
  return at.y + ((end ?? at).y - at.y) * clamp01(Math.abs(walked) / whole);
}
