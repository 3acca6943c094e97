// A ladybird that flies in to a perch and shuffles about; tapped, it loops the loop and flies off.

import { Group, MeshStandardMaterial, type Vector3Like } from 'three';
import { SIDES } from '../../world/kit/shapes';
import type { Animal } from '../guests/TimedGuest';
import type { VisitorTone } from '../guests/VisitorVoice';
import { type Critter, fly, HEADING_ORDER, type Spot, type Surroundings, towardsChild } from './critter';
import { partsOf, pivot } from './shapes';
import { headingTo } from './ways';

export interface Perch {
  perch: Vector3Like;
  from: Vector3Like;
  away: Vector3Like;
  /** How high its flights rise above their higher end. */
  lift?: number;
}

export interface LadybirdSpot extends Spot<'ladybird'>, Perch {
  /** It sits flat against a wall. */
  wall?: boolean;
}

export const ladybird: Critter<LadybirdSpot> = {
  build,
  seconds: () => ({
    arrive: 1.8,
    stay: [9, 13],
    react: LOOP.ends + 1.65,
    leave: 1.5,
    fleesAtOnce: true,
    calm: { react: 0.6 },
  }),
  restPoint: ({ perch }) => perch,
};

const [SHELL, BLACK] = [0xe2483d, 0x2d2729];
const PITCH = -0.3;
/** Its loop: when it begins and ends, in seconds after the tap; its radius and climb, for a ladybird of scale 1. */
const LOOP = { begins: 0.25, ends: 1.45, radius: 1.4, climb: 0.6 };

const { PI, sin, cos, min } = Math;

function build({ stage }: Surroundings): Animal<LadybirdSpot> {
  const { ball, dot, hair } = partsOf(stage);
  const root = new Group();
  const body = pivot(root);
  ball(body, BLACK, [0, 0.16, 0], [0.36, 0.15, 0.46]);
  const gauze = new MeshStandardMaterial({
    color: 0xe8f2ff,
    transparent: true,
    opacity: 0.55,
    roughness: 0.4,
  });
  const wings = SIDES.map(s => {
    const shell = pivot(body, 0.01 * s, 0.2, -0.02);
    ball(shell, SHELL, [0.2 * s, 0.04, 0], [0.22, 0.2, 0.46]);
    dot(shell, BLACK, [0.2 * s, 0.2, 0.18], [0.07, 0.05, 0.07]);
    dot(shell, BLACK, [0.27 * s, 0.2, -0.12], [0.08, 0.05, 0.08]);
    dot(shell, BLACK, [0.13 * s, 0.2, -0.3], [0.06, 0.05, 0.06]);
    const flutter = pivot(body, 0.1 * s, 0.24, -0.05);
    ball(flutter, SHELL, [0.32 * s, 0, -0.08], [0.36, 0.02, 0.22]).material = gauze;
    return { shell, flutter, side: -s };
  });

  const head = pivot(body, 0, 0.14, 0.42);
  ball(head, BLACK, [0, 0, 0], [0.2, 0.15, 0.16]);
  for (const s of SIDES) {
    dot(head, 0xfffbef, [0.1 * s, 0.06, 0.12], [0.05, 0.05, 0.04]);
    hair(head, BLACK, [0.07 * s, 0.18, 0.08], [0.012, 0.2, 0.012], [0.5, 0, -0.4 * s]);
    dot(head, BLACK, [0.12 * s, 0.27, 0.14], [0.03, 0.03, 0.03]);
  }

  let face = 0;
  let seed = 0;

  function openWings(open: number, clock: number): void {
    wings.forEach(({ shell, flutter, side }, k) => {
      shell.rotation.set(-0.35 * open, 0, side * 0.9 * open);
      flutter.visible = open > 0.3;
      flutter.rotation.z = side * (0.2 + 0.6 * sin(70 * clock + k));
    });
  }

  function sit({ perch, wall }: LadybirdSpot, turn = 0): void {
    root.position.copy(perch);
    if (wall) root.rotation.set(PI / 2, PI + turn, 0, 'ZXY');
    else root.rotation.set(0, face + turn, 0, HEADING_ORDER);
  }

  function shuffle(spot: LadybirdSpot, clock: number): void {
    sit(spot, 0.9 * sin(0.7 * clock + seed));
    root.position.x += 0.06 * spot.scale * sin(0.5 * clock + seed);
    if (!spot.wall) root.position.z += 0.06 * spot.scale * cos(0.4 * clock);
    head.rotation.y = 0.2 * sin(2.6 * clock);
  }

  /** Flies a loop that ends a little higher than it began. */
  function loop({ perch, away, scale }: LadybirdSpot, part: number): void {
    const turn = 2 * PI * part;
    const radius = LOOP.radius * scale;
    const heading = headingTo(perch, away);
    root.position.set(
      perch.x + sin(heading) * sin(turn) * radius,
      perch.y + (1 - cos(turn)) * radius + part * LOOP.climb * scale,
      perch.z + cos(heading) * sin(turn) * radius,
    );
    root.rotation.set(-turn, heading, 0, HEADING_ORDER);
  }

  return {
    root,
    center: pivot(root, 0, 0.18, 0),
    radius: 0.5,
    cues: [
      ...[0, 1, 2, 3, 4].map((k): VisitorTone => [0.07 * k, 300 + 20 * k, 0.07, 'sawtooth']),
      [0.4, 880, 0.08],
    ],
    place({ perch, scale }) {
      root.scale.setScalar(scale);
      face = towardsChild(stage, perch);
      seed = 10 * Math.random();
    },
    hears: ({ phase }) => phase === 'stay',
    pose({ phase, t, d, age, reduced }, spot) {
      const { perch, from, away, scale, lift = 2 * scale } = spot;
      const part = t / d;
      head.rotation.y = 0;
      // Its flights begin and end inside the picture, so it grows from a dot and shrinks to one, as if it were far
      // away.
      const grow = (way: number) => root.scale.setScalar(scale * Math.max(0.01, min(1, 4 * way)));
      grow(1);
      if (phase === 'arrive') {
        grow(part);
        fly(root, from, perch, lift, part, PITCH);
        openWings(min(1, 10 * (1 - part)), age);
      } else if (phase === 'leave') {
        grow(1 - part);
        fly(root, perch, away, lift, part, PITCH);
        openWings(1, age);
      } else if (phase === 'stay') {
        openWings(0, age);
        if (reduced) sit(spot);
        else shuffle(spot, age);
      } else {
        openWings(min(1, t / LOOP.begins), age);
        if (reduced || t < LOOP.begins) sit(spot);
        else if (t < LOOP.ends) loop(spot, (t - LOOP.begins) / (LOOP.ends - LOOP.begins));
        else {
          const above = { ...perch, y: perch.y + LOOP.climb * scale };
          const off = (t - LOOP.ends) / (d - LOOP.ends);
          grow(1 - off);
          fly(root, above, away, lift, off, PITCH);
        }
      }
    },
  };
}
