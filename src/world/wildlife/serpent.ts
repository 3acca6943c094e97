// The friendly sea serpent, which surfaces somewhere on the open sea and dives when tapped.

import { settings } from '../../core/settings';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapSphere } from '../scenery/mapMeshes';
import { avoidCoasts, type Coast } from './coasts';
import { smoothstep } from './motion';
import {
  addWildlife,
  arrived,
  diveAway,
  fadeAway,
  fadeIn,
  mayReturn,
  roamed,
  type WildlifeMap,
} from './wildlife';

const SKIN = 0x82bca4;
const DARK = 0x355e55;
const SHORE_MARGIN = 3.4;
const CIRCLE = { radius: 0.9, speed: 0.07 };
/** From this try on it may also surface off the screen. */
const SEEN_TRIES = 36;
const TRIES = 48;
const LEAST_MOVE = 8;

export function seaSerpent(map: WildlifeMap): void {
  const serpent = mapGroup(map.root, 5, -0.25, -10);
  for (const x of [0, -0.9, -1.8]) mapSphere(serpent, SKIN, x, 0, 0, 0.6, 0.35, 0.43);
  const neck = mapGroup(serpent, 0.4, 0.1, 0);
  mapSphere(neck, SKIN, 0, 0.55, 0, 0.27, 0.8, 0.28);
  const head = mapGroup(neck);
  mapSphere(head, SKIN, 0.2, 1.25, 0.06, 0.48, 0.3, 0.32);
  mapSphere(head, 0xc3dfb5, 0.33, 1.11, 0.22, 0.33, 0.12, 0.18);
  mapSphere(head, DARK, 0.18, 1.35, 0.34, 0.045);
  mapSphere(head, DARK, 0.42, 1.35, 0.3, 0.045);
  mapCone(head, 0xa8c9a1, -0.12, 1.55, -0.03, 0.12, 0.25, 3);
  mapCone(head, 0xa8c9a1, 0.26, 1.57, -0.12, 0.12, 0.23, 3);
  withoutShadows(serpent);
  const record = addWildlife(map, serpent, 'nessie');

  let spot = { x: 5, z: -9.1 };
  let startAngle = -Math.PI / 2;
  let clearedOf: readonly Coast[] | undefined;

  const update = (time: number) => {
    const calm = settings.reducedMotion;
    const swimming = calm ? 0 : time;
    if (mayReturn(record, time)) {
      spot = nessieSpot(map, record);
      startAngle = Math.random() * TAU - CIRCLE.speed * swimming;
      arrived(record, time);
    }
    if (record.state === 'away') return;
    if (clearedOf !== map.coasts) {
      clearedOf = map.coasts;
      spot = avoidCoasts(spot.x, spot.z, map.coasts, SHORE_MARGIN);
    }

    if (record.state === 'escape') {
      if (calm) {
        serpent.scale.setScalar(fadeAway(record, time));
        return;
      }
      const dive = diveAway(record, time, 'nessie');
      serpent.position.set(dive.x, record.y - dive.depth, dive.z);
      serpent.rotation.z = -dive.pitch;
      neck.rotation.z = -1.3 * dive.pitch;
      head.rotation.y = 0;
      return;
    }

    const angle = startAngle + CIRCLE.speed * swimming;
    const risen =
      calm || record.since === Number.NEGATIVE_INFINITY ? 1 : smoothstep(0, 2.4, time - record.since);
    serpent.position.set(
      spot.x + CIRCLE.radius * Math.cos(angle),
      -0.25 + 0.055 * Math.sin(0.7 * swimming) - 2.3 * (1 - risen),
      spot.z + CIRCLE.radius * Math.sin(angle),
    );
    serpent.rotation.set(0, Math.atan2(-Math.cos(angle), -Math.sin(angle)), 0.3 * (1 - risen));
    serpent.scale.setScalar(calm ? fadeIn(record, time) : 1);
    neck.rotation.z = 0.08 * Math.sin(0.45 * swimming) - 0.5 * (1 - risen);
    head.rotation.y = 0.12 * Math.sin(0.3 * swimming);
    roamed(
      record,
      serpent.position,
      { x: -Math.sin(angle), z: Math.cos(angle) },
      CIRCLE.radius * CIRCLE.speed,
    );
  };
  map.wildlifeActor(serpent, update, neck, head);
}

/** Somewhere off the coasts and away from where it was, at first only where the child will see it. */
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
