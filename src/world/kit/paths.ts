// Measures paths that run straight from point to point. Pure.

/** On the ground the height may be left out. */
interface PathPoint {
  x: number;
  y?: number;
  z: number;
}

function distanceBetween(a: PathPoint, b: PathPoint): number {
  return Math.hypot(b.x - a.x, (b.y ?? 0) - (a.y ?? 0), b.z - a.z);
}

export const pathLength = (path: readonly PathPoint[]): number =>
  path.slice(1).reduce((sum, point, index) => sum + distanceBetween(path[index], point), 0);

/**
 * Where a path has got to after a distance: between which two of its points, and which part of the way between them.
 * The part is below 0 before the start and above 1 past the end.
 */
export function stretchAt<Point extends PathPoint>(
  path: readonly Point[],
  distance: number,
): { from: Point; to: Point; part: number } {
  let left = distance;
  for (let index = 1; ; index++) {
    const [from, to] = [path[index - 1], path[index]];
    const length = distanceBetween(from, to);
    if (left <= length || index === path.length - 1)
      return { from, to, part: length === 0 ? 0 : left / length };
    left -= length;
  }
}
