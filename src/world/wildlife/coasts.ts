// Keeps animals that swim off the land.

export interface Coast {
  x: number;
  z: number;
  radius: number;
}

interface Spot {
  x: number;
  z: number;
}

const TOLERANCE = 1e-8;
const PASSES = 8;
/** The direction in which a point is pushed out of a coast from its very centre. */
const WAY_OUT = 0.37 * Math.PI;

/** Moves a point out of all coasts, and as far off them as the margin. */
export function avoidCoasts(x: number, z: number, coasts: readonly Coast[], margin: number): Spot {
  const clear = (spot: Spot) =>
    coasts.every(
      coast => Math.hypot(spot.x - coast.x, spot.z - coast.z) >= coast.radius + margin - TOLERANCE,
    );

  const spot = { x, z };
  for (let pass = 0; pass < PASSES; pass++) {
    if (clear(spot)) return spot;
    for (const coast of coasts) {
      const reach = coast.radius + margin;
      const dx = spot.x - coast.x;
      const dz = spot.z - coast.z;
      const distance = Math.hypot(dx, dz);
      if (distance >= reach) continue;
      const central = distance < TOLERANCE;
      spot.x = coast.x + (central ? Math.cos(WAY_OUT) : dx / distance) * reach;
      spot.z = coast.z + (central ? Math.sin(WAY_OUT) : dz / distance) * reach;
    }
  }
  if (clear(spot)) return spot;

  // Coasts that overlap push the point to and fro. Then it goes to the nearest free point where the edges of two coasts
  // cross.
  const corners = coasts.flatMap((coast, i) =>
    coasts.slice(i + 1).flatMap(other => meetings(coast, other, margin)),
  );
  const free = corners.filter(clear);
  if (free.length > 0) {
    const away = (corner: Spot) => Math.hypot(corner.x - x, corner.z - z);
    return free.reduce((best, corner) => (away(corner) < away(best) ? corner : best));
  }
  return { x: Math.max(...coasts.map(coast => coast.x + coast.radius + margin)) + 1e-6, z };
}

function meetings(a: Coast, b: Coast, margin: number): Spot[] {
  const ra = a.radius + margin;
  const rb = b.radius + margin;
  const dx = b.x - a.x;
  const dz = b.z - a.z;
  const distance = Math.hypot(dx, dz);
  if (distance < TOLERANCE || distance > ra + rb || distance < Math.abs(ra - rb)) return [];
  const along = (ra * ra - rb * rb + distance * distance) / (2 * distance);
  const aside = Math.sqrt(Math.max(0, ra * ra - along * along));
  return [-1, 1].map(side => ({
    x: a.x + (dx * along - side * dz * aside) / distance,
    z: a.z + (dz * along + side * dx * aside) / distance,
  }));
}
