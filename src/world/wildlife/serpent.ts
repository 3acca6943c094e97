// The friendly sea serpent, which surfaces somewhere on the open sea and dives when tapped.

import { easeBetween } from '../kit/easing';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapRing, mapSphere } from '../scenery/mapMeshes';
import { avoidCoasts, type Coast } from './coasts';
import { bringToLife, dives } from './life';
import type { WildlifeMap } from './records';

const SKIN = 0x82bca4;
const DARK = 0x355e55;
/**
 * The body dips in and out of the water, ever thinner towards the tail. It bends aside, so that no tail sticks up behind
 * the head: x, z, turn, radius and thickness.
 */
const COILS = [
  [0, 0, 0, 0.4, 0.24],
  [-1.05, 0.35, 0.7, 0.36, 0.18],
  [-1.5, 1.1, 1.4, 0.27, 0.11],
];
const SHORE_MARGIN = 3.4;
const CIRCLE = { radius: 0.9, speed: 0.07 };
/** The head's turn in the world: the face looks to the child. */
const LOOK = Math.PI - 0.22;
/** From this try on the serpent may also surface off the screen. */
const SEEN_TRIES = 36;
const TRIES = 48;
const LEAST_MOVE = 8;

export function seaSerpent(map: WildlifeMap): void {
  const serpent = mapGroup(map.root, 5, -0.25, -10);
  /** The parts of the body are built looking along x. */
  const body = mapGroup(serpent);
  body.rotation.y = Math.PI;
  for (const [x, z, turn, radius, thickness] of COILS)
    mapRing(body, SKIN, x, 0, z, radius, thickness).rotation.set(0, turn, 0);
  const neck = mapGroup(body, 0.4, 0.1, 0);
  mapSphere(neck, SKIN, 0, 0.55, 0, 0.27, 0.8, 0.28);
  const head = mapGroup(neck);
  mapSphere(head, SKIN, 0.2, 1.25, 0.06, 0.48, 0.3, 0.32);
  mapSphere(head, 0xc3dfb5, 0.33, 1.11, 0.22, 0.33, 0.12, 0.18);
  mapSphere(head, DARK, 0.18, 1.35, 0.34, 0.045);
  mapSphere(head, DARK, 0.42, 1.35, 0.3, 0.045);
  mapCone(head, 0xa8c9a1, -0.12, 1.55, -0.03, 0.12, 0.25, 3);
  mapCone(head, 0xa8c9a1, 0.26, 1.57, -0.12, 0.12, 0.23, 3);
  withoutShadows(serpent);

  let spot = { x: 5, z: -9.1 };
  let startAngle = -Math.PI / 2;
  let clearedOf: readonly Coast[] | undefined;
  /** How much of its way up the serpent still has to go after a return, from 1 to 0. */
  const sunk = (age: number) => 1 - easeBetween(0, 2.4, age);

  bringToLife(map, {
    kind: 'nessie',
    model: serpent,
    parts: [neck, head],
    way(clock, age) {
      if (clearedOf !== map.coasts) {
        clearedOf = map.coasts;
        spot = avoidCoasts(spot.x, spot.z, map.coasts, SHORE_MARGIN);
      }
      const angle = startAngle + CIRCLE.speed * clock;
      return {
        x: spot.x + CIRCLE.radius * Math.cos(angle),
        y: -0.25 + 0.055 * Math.sin(0.7 * clock) - 2.3 * sunk(age),
        z: spot.z + CIRCLE.radius * Math.sin(angle),
        pitch: -0.3 * sunk(age),
      };
    },
    ahead: 0.04,
    comeBack(_, startled) {
      spot = nessieSpot(map, startled);
      startAngle = Math.random() * TAU;
    },
    ...dives('nessie'),
    follow({ clock, age, flees }) {
      neck.rotation.z = flees ? -1.3 * serpent.rotation.z : 0.08 * Math.sin(0.45 * clock) - 0.5 * sunk(age);
      head.rotation.y = LOOK - serpent.rotation.y + 0.12 * Math.sin(0.3 * clock);
    },
  });
}

/** A place off the coasts and away from the old one. The first tries take only places that the child sees. */
export function nessieSpot(
  map: Pick<WildlifeMap, 'target' | 'coasts' | 'width' | 'height' | 'projectPoint'>,
  from: { x: number; z: number },
  random = Math.random,
): { x: number; z: number } {
  for (let attempt = 0; attempt < TRIES; attempt++) {
    const angle = random() * TAU;
    const distance = 4 + random() * 12;
    const spot = avoidCoasts(
      map.target.x + Math.cos(angle) * distance,
      map.target.z + Math.sin(angle) * distance,
      map.coasts,
      SHORE_MARGIN,
    );
    if (Math.hypot(spot.x - from.x, spot.z - from.z) < LEAST_MOVE) continue;
    if (attempt >= SEEN_TRIES) return spot;
    const seen = map.projectPoint(spot.x, 0, spot.z);
    const across = seen.x / map.width;
    const down = seen.y / map.height;
    if (across >= 0.15 && across <= 0.85 && down >= 0.22 && down <= 0.8) return spot;
  }
  return avoidCoasts(from.x + 12, from.z - 4, map.coasts, SHORE_MARGIN);
}
