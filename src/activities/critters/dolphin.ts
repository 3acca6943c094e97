// A dolphin that swims past, or leaps across the water; tapped, it turns a somersault.

import { Group, Vector3, type Vector3Like } from 'three';
import { SIDES } from '../../world/kit/shapes';
import type { Animal } from '../guests/TimedGuest';
import { type Critter, HEADING_ORDER, type Spot, type Surroundings } from './critter';
import { critterEye, partsOf, pivot } from './shapes';
import { headingTo, lerpPoint } from './ways';

export interface DolphinSpot extends Spot<'dolphin'> {
  mode: 'swim' | 'leap';
  from: Vector3Like;
  to: Vector3Like;
  /** Seconds of a swimming crossing. */
  swim?: number;
  leaps?: number;
}

export const dolphin: Critter<DolphinSpot> = {
  build,
  seconds: ({ mode, swim = 14, leaps = LEAPS }) => ({
    stay: mode === 'leap' ? leaps * LEAP.seconds : swim,
    react: mode === 'leap' ? 1.7 : 2.6,
    fleesAtOnce: true,
    calm: { stay: 7, react: 0.7 },
  }),
  passes: ({ from, to, mode, scale }) =>
    Array.from({ length: SAMPLES }, (_, i) => {
      const point = lerpPoint(from, to, (i + 0.5) / SAMPLES, { x: 0, y: 0, z: 0 });
      return mode === 'leap' ? { ...point, y: point.y + 0.9 * scale } : point;
    }),
};

const [SKIN, BELLY, FINS] = [0x78a3c6, 0xe8eff1, 0x6890b3];
const SAMPLES = 9;
const LEAPS = 3;
/** `out` is the part of each leap that it spends above the water. */
const LEAP = { seconds: 2.4, out: 0.62, height: 1.25, depth: 0.35 };
const SOMERSAULT = 1.1;

const { PI, sin, cos, min, max } = Math;

function build({ stage, say, splash }: Surroundings): Animal<DolphinSpot> {
  const { ball, cone, dot } = partsOf(stage);
  const root = new Group();
  const body = pivot(root);
  ball(body, SKIN, [0, 0, 0], [0.36, 0.36, 1.05]);
  // Low enough to show from the side: further up, the torso would swallow it.
  ball(body, BELLY, [0, -0.17, 0.15], [0.28, 0.24, 0.8]);
  ball(body, SKIN, [0, 0.08, 0.78], [0.3, 0.27, 0.36]);
  ball(body, 0x6d97b9, [0, -0.05, 1.12], [0.12, 0.1, 0.26]);
  dot(body, BELLY, [0, -0.1, 1.08], [0.1, 0.06, 0.2]);
  cone(body, FINS, [0, 0.38, -0.12], [0.14, 0.42, 0.3], [-0.55, 0, 0]);
  const tail = pivot(body, 0, 0, -0.92);
  ball(tail, SKIN, [0, 0, 0], [0.2, 0.2, 0.4]);
  const flukes = pivot(tail, 0, 0, -0.38);
  for (const s of SIDES) {
    // Out at the cheeks and looking sideways: further in, the head would swallow them.
    critterEye(stage, body, 0.27 * s, 0.12, 0.86, 0.065, 0xffffff, 0x253041).rotation.y = 1.1 * s;
    ball(body, FINS, [0.34 * s, -0.2, 0.38], [0.24, 0.05, 0.14], [0.3, 0, 0.5 * s]);
    ball(flukes, FINS, [0.22 * s, 0, -0.05], [0.26, 0.04, 0.13], [0, 0.45 * s, 0]);
  }

  /** Where it was when it was tapped. */
  const start = new Vector3();
  const way = new Vector3();
  let wasOut = false;

  function swim({ from, to, scale }: DolphinSpot, part: number, clock: number): void {
    lerpPoint(from, to, part, root.position);
    root.position.y += 0.25 * scale * sin(4 * PI * part);
    root.rotation.x = -0.18 * cos(4 * PI * part);
    tail.rotation.x = 0.3 * sin(5 * clock);
    flukes.rotation.x = 0.35 * sin(5 * clock - 0.6);
  }

  function leap({ from, to, scale, leaps = LEAPS }: DolphinSpot, part: number, clock: number): void {
    const leapt = part * leaps;
    const rise = (leapt % 1) / LEAP.out;
    const out = rise < 1;
    lerpPoint(from, to, part, root.position);
    root.position.y += scale * (LEAP.height * sin(PI * min(1, rise)) - LEAP.depth);
    root.rotation.x = -0.85 * cos(PI * min(1, rise));
    tail.rotation.x = 0.25 * sin(6 * clock);
    root.visible = out;
    if (out === wasOut) return;
    wasOut = out;
    splash({ ...root.position, y: from.y }, 0.7 * scale);
    if (out && leapt < 1) say([[0, 1180, 0.06]]);
  }

  /** It turns head over tail, then darts away. */
  function somersault({ scale }: DolphinSpot, t: number, clock: number): void {
    const turned = min(1, t / SOMERSAULT);
    const dash = max(0, t - SOMERSAULT);
    root.position.copy(start).addScaledVector(way, scale * (0.8 * turned + 6 * dash));
    root.position.y += 0.9 * scale * sin(PI * turned);
    root.rotation.x = -2 * PI * turned;
    tail.rotation.x = 0.4 * sin(9 * clock);
  }

  /** It leaps high out of the water and rolls. */
  function spin({ from, scale }: DolphinSpot, part: number): void {
    root.position.copy(start).addScaledVector(way, 3 * scale * part);
    root.position.y = from.y + 2.1 * scale * sin(PI * part) + (start.y - from.y) * (1 - part);
    root.rotation.x = -0.9 * cos(PI * part);
    root.rotation.z = 2 * PI * part;
  }

  return {
    root,
    center: pivot(root, 0, 0, 0.1),
    radius: 0.9,
    cues: [
      [0, 1320, 0.07],
      [0.09, 1660, 0.07],
      [0.18, 1980, 0.09],
      [0.34, 1760, 0.06],
    ],
    place({ from, to, scale }) {
      root.scale.setScalar(scale);
      way.subVectors(to as Vector3, from as Vector3).normalize();
      wasOut = false;
    },
    begin({ mode, from, scale }, { phase, startled }) {
      start.copy(root.position);
      if (phase === 'away' && startled && mode === 'leap') splash({ ...start, y: from.y }, 1.1 * scale);
    },
    pose({ phase, t, d, age, reduced }, spot) {
      const { from, to, mode, scale } = spot;
      root.visible = true;
      root.rotation.set(0, headingTo(from, to), 0, HEADING_ORDER);
      if (reduced) {
        lerpPoint(from, to, 0.5, root.position);
        if (mode === 'leap') root.position.y = from.y + 0.05 * scale;
        if (phase === 'react') root.rotation.z = 0.4;
      } else if (phase === 'react') {
        if (mode === 'swim') somersault(spot, t, age);
        else spin(spot, t / d);
      } else if (mode === 'swim') swim(spot, t / d, age);
      else leap(spot, t / d, age);
    },
  };
}
