// The small fish around an island, which dip under when tapped, and the fish of the underwater kingdom, which
// dart away.

import type { Group, Object3D } from 'three';
import { settings } from '../../core/settings';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapSphere } from '../scenery/mapMeshes';
import { fishCycleOffset, fishPath, fishPeriod } from './motion';
import type { KeepOffShore } from './whale';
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

const SEA_COLOURS = [0x61bac6, 0x95cbb4, 0xf1c895];
const KINGDOM_COLOURS = [0xf5c485, 0xecacb8, 0xd7c2ec];
const SHORE_MARGIN = 0.5;
const RETURN_TRIES = 12;
const RETURN_DISTANCE = 5;
/** The clock of fish at rest, and how far into a cycle they return there. */
const CALM_CLOCK = 5;
const CALM_SHARE = 0.45;

/** The tail fin's tip points to the body, and its flat side lies on top: from above it is a fan. */
function tailFin(fish: Object3D, colour: number, x: number, radius: number, length: number): void {
  const fin = mapCone(fish, colour, x, 0, 0, radius, length, 3);
  fin.rotation.set(Math.PI / 2, 0, Math.PI / 2);
}

export function seaFish(
  map: WildlifeMap,
  habitat: Group,
  index: number,
  pathIndex: number,
  clockOffset: number,
  keepOff: KeepOffShore,
): void {
  const fish = mapGroup(habitat);
  mapSphere(fish, SEA_COLOURS[index % 3], 0, 0, 0, 0.3, 0.075, 0.13);
  tailFin(fish, 0x61bac6, 0.34, 0.15, 0.25);
  for (const side of [-0.1, 0.1]) mapSphere(fish, 0x385c67, -0.16, 0.045, side, 0.025);
  withoutShadows(fish);
  const record = addWildlife(map, fish, 'fish');

  let path = pathIndex;
  let cycleOffset = 0;

  const shorePoint = (clock: number) => {
    const point = fishPath(clock, path);
    return { ...point, ...keepOff(point.x, point.z, SHORE_MARGIN) };
  };

  /** Prefers a place away from where the fish was startled. */
  const comeBack = (clock: number, calm: boolean) => {
    for (let attempt = 0; attempt < RETURN_TRIES; attempt++) {
      path = Math.floor(Math.random() * 997);
      cycleOffset = fishCycleOffset(clock, path, calm ? CALM_SHARE : 0);
      const point = shorePoint(clock + cycleOffset + (calm ? 0 : 0.2 * fishPeriod(path)));
      if (Math.hypot(point.x - record.x, point.z - record.z) > RETURN_DISTANCE) break;
    }
    fish.rotation.z = 0;
  };

  map.wildlifeActor(fish, time => {
    if (!habitat.visible) return;
    const calm = settings.reducedMotion;
    const clock = calm ? CALM_CLOCK : time + clockOffset;
    // At rest a fish that happens to be under water would stay there for good.
    if (calm && fishPath(clock + cycleOffset, path).presence < 1)
      cycleOffset = fishCycleOffset(clock, path, CALM_SHARE);
    if (mayReturn(record, time)) {
      comeBack(clock, calm);
      arrived(record, time);
    }
    if (record.state === 'away') return;

    if (record.state === 'escape') {
      if (calm) {
        fish.scale.setScalar(fadeAway(record, time));
        return;
      }
      const dive = diveAway(record, time, 'fish');
      const { x, z } = keepOff(dive.x, dive.z, SHORE_MARGIN);
      fish.position.set(x, record.y - dive.depth, z);
      fish.rotation.z = dive.pitch;
      return;
    }

    const here = shorePoint(clock + cycleOffset);
    const next = shorePoint(clock + cycleOffset + 0.04);
    const vx = next.x - here.x;
    const vz = next.z - here.z;
    const length = Math.hypot(vx, vz);
    const yaw = length > 1e-4 ? Math.atan2(vz, -vx) : here.heading;
    fish.position.set(here.x, here.y, here.z);
    fish.rotation.y = yaw;
    fish.scale.setScalar(calm ? fadeIn(record, time) : 1);
    roamed(record, here, { x: -Math.cos(yaw), z: Math.sin(yaw) }, length / 0.04);
  });
}

/** One of the ten fish that circle in the underwater kingdom. */
export function kingdomFish(map: WildlifeMap, index: number): void {
  const fish = mapGroup(map.under);
  const colour = KINGDOM_COLOURS[index % 3];
  mapSphere(fish, colour, 0, 0, 0, 0.35, 0.22, 0.14);
  tailFin(fish, colour, 0.42, 0.23, 0.35);
  for (const side of [-0.13, 0.13]) mapSphere(fish, 0x4a6973, -0.19, 0.04, side, 0.035);
  withoutShadows(fish);
  const record = addWildlife(map, fish, 'fish', false);
  let loopOffset = 0;

  /** The loop round the kingdom, joined from farther out after a return. */
  const loopPoint = (time: number, calm: boolean) => {
    const angle = 0.18 * time + index + loopOffset;
    const x = 6 * Math.sin(angle);
    const z = 4 * Math.cos(angle);
    const joined = calm ? 1 : Math.min(1, (time - record.since) / 2.6);
    const outward = (9 * (1 - joined) ** 2) / Math.hypot(x, z);
    return { x: x + x * outward, y: 1.5 + 0.7 * (index % 4), z: z + z * outward };
  };

  map.wildlifeActor(fish, time => {
    const calm = settings.reducedMotion;
    if (mayReturn(record, time)) {
      loopOffset += 1.3 + Math.random() * (TAU - 2.6);
      arrived(record, time);
    }
    if (record.state === 'away') return;

    if (record.state === 'escape') {
      if (calm) {
        fish.scale.setScalar(fadeAway(record, time));
        return;
      }
      const dart = diveAway(record, time, 'kingdom');
      fish.position.set(dart.x, record.y, dart.z);
      fish.scale.setScalar(Math.max(0.001, dart.scale));
      return;
    }

    const swimming = calm ? 0 : time;
    const here = loopPoint(swimming, calm);
    const next = loopPoint(swimming + 0.05, calm);
    const vx = next.x - here.x;
    const vz = next.z - here.z;
    const length = Math.hypot(vx, vz) || 1e-6;
    fish.position.set(here.x, here.y, here.z);
    fish.rotation.y = Math.atan2(vz, -vx);
    fish.scale.setScalar(
      calm ? fadeIn(record, time) : Math.min(1, 0.35 + (0.65 * (time - record.since)) / 1.6),
    );
    roamed(record, here, { x: vx / length, z: vz / length }, length / 0.05);
  });
}
