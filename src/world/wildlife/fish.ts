// The small fish around an island, which dip under when tapped, and the fish of the underwater kingdom, which
// dart away.

import type { Group, Object3D } from 'three';
import { settings } from '../../core/settings';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapSphere } from '../scenery/mapMeshes';
import { bringToLife, dives, type OffShore } from './life';
import { fishCycleOffset, fishPath, fishPeriod } from './motion';
import type { WildlifeMap } from './records';

const SEA_COLOURS = [0x61bac6, 0x95cbb4, 0xf1c895];
const KINGDOM_COLOURS = [0xf5c485, 0xecacb8, 0xd7c2ec];
const SHORE_MARGIN = 0.5;
const RETURN_TRIES = 12;
const RETURN_DISTANCE = 5;
/**
 * With reduced motion the fish rest at this second of their way. One that comes back has done this part of its cycle.
 */
const CALM_CLOCK = 5;
const CALM_SHARE = 0.45;

/** The fin's tip points to the body. It lies flat, so that it shows as a fan from above. */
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
  offShore: OffShore,
): void {
  const fish = mapGroup(habitat);
  mapSphere(fish, SEA_COLOURS[index % 3], 0, 0, 0, 0.3, 0.075, 0.13);
  tailFin(fish, 0x61bac6, 0.34, 0.15, 0.25);
  for (const side of [-0.1, 0.1]) mapSphere(fish, 0x385c67, -0.16, 0.045, side, 0.025);
  withoutShadows(fish);

  let path = pathIndex;
  let cycleOffset = 0;
  const clear = offShore(SHORE_MARGIN);
  const now = (time: number) => (settings.reducedMotion ? CALM_CLOCK : time + clockOffset);

  bringToLife(map, {
    kind: 'fish',
    model: fish,
    clock(time) {
      // With reduced motion a fish that happened to be under water would stay there for good.
      if (settings.reducedMotion && fishPath(now(time) + cycleOffset, path).presence < 1)
        cycleOffset = fishCycleOffset(now(time), path, CALM_SHARE);
      return now(time) + cycleOffset;
    },
    way: clock => fishPath(clock, path),
    ahead: 0.04,
    clear,
    comeBack(time, startled) {
      const share = settings.reducedMotion ? CALM_SHARE : 0;
      for (let attempt = 0; attempt < RETURN_TRIES; attempt++) {
        path = Math.floor(Math.random() * 997);
        cycleOffset = fishCycleOffset(now(time), path, share);
        const seen = clear(fishPath(now(time) + cycleOffset + (share ? 0 : 0.2 * fishPeriod(path)), path));
        if (Math.hypot(seen.x - startled.x, seen.z - startled.z) > RETURN_DISTANCE) break;
      }
    },
    ...dives('fish'),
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

  let loopOffset = 0;
  bringToLife(map, {
    kind: 'fish',
    model: fish,
    sea: false,
    /** The fish swims a loop round the kingdom. After a return it joins the loop from farther out. */
    way(clock, age) {
      const angle = 0.18 * clock + index + loopOffset;
      const x = 6 * Math.sin(angle);
      const z = 4 * Math.cos(angle);
      const out = 1 + (9 * (1 - Math.min(1, age / 2.6)) ** 2) / Math.hypot(x, z);
      const scale = Math.min(1, 0.35 + (0.65 * age) / 1.6);
      // Any lower, and the fish would pass before the octopus's face.
      return { x: x * out, y: 3.7 + 0.5 * (index % 4), z: z * out, scale };
    },
    ahead: 0.05,
    comeBack() {
      loopOffset += 1.3 + Math.random() * (TAU - 2.6);
    },
    ...dives('kingdom'),
  });
}
