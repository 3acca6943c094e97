// The ways of a finger for the gestures that the help shows. The players in Node and in the browser both use them.

interface Point {
  x: number;
  y: number;
}

/** How long a finger stays on a thing that must be held. */
export const HOLD_MS = 2600;

const TURN_RADIUS = 34;
const RUB_WIDTH = 26;

/** Twice round a wheel's middle and a little further, from its top, clockwise. */
export function turning({ x, y }: Point): Point[] {
  return Array.from({ length: 19 }, (_, index) => {
    const angle = (index / 8) * 2 * Math.PI - Math.PI / 2;
    return { x: x + TURN_RADIUS * Math.cos(angle), y: y + TURN_RADIUS * Math.sin(angle) };
  });
}

/** To and fro over a thing. */
export function rubbing({ x, y }: Point, times: number): Point[] {
  return Array.from({ length: times }, (_, index) => ({ x: x + (index % 2 ? RUB_WIDTH : -RUB_WIDTH), y }));
}
