// Moves the kite from its stand into the air, and through one ring after the other.

import { type Object3D, Vector3 } from 'three';
import { spanRod } from '../../../../../world/kit/drawn';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { TAU } from '../../../../../world/kit/shapes';

const { PI, sin } = Math;

export const KITE_RING_POSITIONS = [
  [-1.45, 0.65, -0.8],
  [1.45, 1.05, -6],
  [0, 1.35, -3.4],
] as const;
/** The order of the rings in flight, from the nearest to the farthest. */
export const KITE_RING_ORDER = [0, 2, 1] as const;

const SIZE = { stand: 0.9, air: 0.52 };
/** Where the line is tied to the kite, in the kite's own frame. */
export const KITE_BRIDLE = new Vector3(0, 0.3, 0.15);
const REEL_FRONT = new Vector3(-1.05, -1.5, 0.94);
const SAG = 0.14;
/** How far in front of a ring and behind it the kite steers straight. */
const CLEARANCE = 0.8;
/** The kite flies this much below a ring's middle, so that its line passes the middle. */
const DROP = KITE_BRIDLE.y * SIZE.air;
/** The part of a leg that leads up to the ring; the rest leads through it. */
const APPROACH = 0.6;

const nearRing = (leg: number, z: number): Vector3 => {
  const [x, y, depth] = KITE_RING_POSITIONS[KITE_RING_ORDER[leg - 1]];
  return new Vector3(x, y - DROP, depth + z);
};

/** Where the kite waits after a leg of its flight. Leg 0 is the launch; each further leg ends behind its ring. */
const kiteRestPoint = (leg: number): Vector3 =>
  leg === 0 ? new Vector3(0, 0.55, 0.2) : nearRing(leg, -CLEARANCE);

export function kiteFlightPoint(leg: number, progress: number): Vector3 {
  const part = clamp01(progress);
  if (leg === 0) return kiteRestPoint(0).multiplyScalar(ease(part));
  const front = nearRing(leg, CLEARANCE);
  return part < APPROACH
    ? kiteRestPoint(leg - 1).lerp(front, ease(part / APPROACH))
    : front.lerp(kiteRestPoint(leg), ease((part - APPROACH) / (1 - APPROACH)));
}

/** Poses the kite, its reel and its line during a leg of the flight. On leg -1 the kite is on its stand. */
export function poseKiteFlight(movers: Object3D[], leg: number, progress: number): void {
  const [kite, reel] = movers;
  const flies = leg >= 0;
  const small = flies ? (leg === 0 ? ease(progress) : 1) : 0;
  kite.scale.setScalar(SIZE.stand + (SIZE.air - SIZE.stand) * small);
  if (flies) kite.position.copy(kiteFlightPoint(leg, progress));
  else kite.position.set(0, 0, 0);
  kite.rotation.z = flies ? 0.025 * sin(2 * TAU * progress) : 0;
  reel.rotation.z = flies ? TAU * progress : 0;
  holdKite(movers);
}

/** Hangs the line from the reel to the kite, wherever the kite is. */
function holdKite([kite, , ...line]: Object3D[]): void {
  kite.updateMatrix();
  const bridle = KITE_BRIDLE.clone().applyMatrix4(kite.matrix);
  const point = (part: number) => {
    const place = REEL_FRONT.clone().lerp(bridle, part);
    place.y -= SAG * sin(PI * part);
    return place;
  };
  line.forEach((segment, s) => {
    spanRod(segment, point(s / line.length), point((s + 1) / line.length));
  });
}
