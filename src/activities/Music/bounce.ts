export const BOUNCE = { seconds: 0.35, depth: 0.12 };

/** How much a thing is squashed so many seconds after it was touched. */
export function bounce(since: number): number {
  const part = since / BOUNCE.seconds;
  if (part < 0 || part >= 1) return 0;
  return BOUNCE.depth * Math.sin(2 * Math.PI * part) * (1 - part);
}
