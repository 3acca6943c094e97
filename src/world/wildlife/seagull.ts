// A seagull that circles its island, flies off when tapped and comes back from afar.

import type { Group } from 'three';
import { settings } from '../../core/settings';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapSphere } from '../scenery/mapMeshes';
import {
  type BirdOrbit,
  birdEntry,
  newBirdOrbit,
  orbitEntryPoint,
  orbitPoint,
  type Random,
} from './birdOrbit';
import { birdFlight, smoothstep, turnBetween } from './motion';
import { clearSkyline } from './skyline';
import {
  addWildlife,
  arrived,
  escaped,
  fadeAway,
  fadeIn,
  mayReturn,
  roamed,
  type WildlifeMap,
  type WildlifeRecord,
} from './wildlife';

const FEATHERS = 0xfffbea;
const SHOULDER = 0.06;
const BIRD_ESCAPE_SECONDS = 6;
const FLAP = { rate: 4.2, amplitude: 0.34, startled: 0.6, rest: -0.12 };
/** How far behind its orbit a gull starts its return; the nearest that is off the screen. */
const ENTRY_DISTANCES = [40, 60, 85, 120];

/** The habitat's own generator shapes the gull, so that a place has the same gulls on every device. */
export function seagull(map: WildlifeMap, habitat: Group, baseAltitude: number, draw: Random): void {
  const gull = mapGroup(habitat);
  gull.rotation.order = 'YXZ';
  mapSphere(gull, FEATHERS, 0, 0, 0, 0.15, 0.1, 0.2);
  mapCone(gull, 0xe8b56e, 0, 0, 0.25, 0.07, 0.16).rotation.x = Math.PI / 2;
  const wings = [-1, 1].map(side => {
    const shoulder = mapGroup(gull, side * SHOULDER);
    mapSphere(shoulder, FEATHERS, side * (0.26 - SHOULDER), 0, 0, 0.3, 0.045, 0.12);
    return { side, shoulder };
  });
  withoutShadows(gull);
  const record = addWildlife(map, gull, 'bird');

  const size = 1.35 + 0.3 * draw();
  let orbit = newBirdOrbit(draw, baseAltitude);
  /** The gulls of a place neither beat their wings nor glide all at once. */
  const firstPhase = draw() * TAU;
  let wingPhase = firstPhase;
  let lastTime = 0;

  const update = (time: number) => {
    const step = Math.min(0.1, Math.max(0, time - lastTime));
    lastTime = time;
    if (!habitat.visible) return;
    if (mayReturn(record, time)) orbit = birdReturns(map, record, baseAltitude, habitat, time);
    if (record.state === 'away') return;

    const calm = settings.reducedMotion;
    const over = (point: { x: number; y: number; z: number }) =>
      clearSkyline(habitat.position.x + point.x, habitat.position.z + point.z, point.y, map.skyline);
    let fade = 1;
    let rate = calm ? 0 : FLAP.rate;
    let amplitude = FLAP.amplitude;

    if (record.state === 'escape') {
      if (calm) fade = fadeAway(record, time);
      else {
        const seconds = time - record.at;
        const flight = birdFlight(seconds, record.speed);
        const point = {
          x: record.x + record.hx * flight.distance,
          y: record.y + flight.climb,
          z: record.z + record.hz * flight.distance,
        };
        gull.position.set(point.x, over(point), point.z);
        gull.rotation.set(-flight.pitch, Math.atan2(record.hx, record.hz), 0);
        rate = flight.flap;
        amplitude = FLAP.startled;
        if (seconds > BIRD_ESCAPE_SECONDS || (seconds > 0.6 && offscreen(map, gull))) escaped(record, time);
      }
    } else {
      // At rest it stands on its orbit itself: a flight in that began later would hold it far away for good.
      const way = (later: number) => (calm ? orbitPoint(orbit, later) : orbitEntryPoint(orbit, time + later));
      const [here, next, then] = [way(0), way(0.1), way(0.2)];
      here.y = over(here);
      next.y = over(next);
      const vx = next.x - here.x;
      const vz = next.z - here.z;
      const length = Math.hypot(vx, vz) || 1e-6;
      const yaw = Math.atan2(vx, vz);
      const turn = turnBetween(yaw, Math.atan2(then.x - next.x, then.z - next.z));
      const pitch = clamp(Math.atan2(next.y - here.y, length), 0.4);
      gull.position.set(here.x, here.y, here.z);
      gull.rotation.set(-pitch, yaw, clamp(-16 * turn, 0.6));
      const glide = calm ? 0 : smoothstep(0.4, 0.85, Math.sin(0.29 * time + firstPhase));
      amplitude *= 1 - 0.85 * glide;
      rate *= 1 - 0.5 * glide;
      if (calm) fade = fadeIn(record, time);
      roamed(record, here, { x: vx / length, z: vz / length }, length / 0.1);
    }

    gull.scale.setScalar(size * fade);
    wingPhase += rate * step;
    const lift = Math.sin(wingPhase) * amplitude + FLAP.rest;
    for (const { side, shoulder } of wings) shoulder.rotation.z = -side * lift;
  };
  map.wildlifeActor(gull, update, ...wings.map(wing => wing.shoulder));
}

const clamp = (value: number, limit: number) => Math.min(limit, Math.max(-limit, value));

/** On a new orbit, from the nearest distance at which the child sees the gull fly in, not pop up. */
function birdReturns(
  map: WildlifeMap,
  record: WildlifeRecord,
  baseAltitude: number,
  habitat: Group,
  now: number,
): BirdOrbit {
  const orbit = newBirdOrbit(Math.random, baseAltitude);
  arrived(record, now);
  if (settings.reducedMotion) {
    birdEntry(orbit, 0, 0, Math.random, record);
    return orbit;
  }
  for (const distance of ENTRY_DISTANCES) {
    birdEntry(orbit, now, distance, Math.random, record);
    const start = orbitEntryPoint(orbit, now);
    const { x, z } = habitat.position;
    if (outside(map, start.x + x, start.y, start.z + z, 1.1)) break;
  }
  return orbit;
}

const offscreen = (map: WildlifeMap, gull: Group) => {
  const { x, y, z } = gull.position;
  const { x: placeX, z: placeZ } = gull.parent!.position;
  return outside(map, placeX + x, y, placeZ + z, 1.12);
};

/** Whether a point shows beyond the screen's edge; 1 is the edge itself. */
function outside(map: WildlifeMap, x: number, y: number, z: number, limit: number): boolean {
  const point = map.projectPoint(x, y, z);
  return Math.abs((2 * point.x) / map.width - 1) > limit || Math.abs((2 * point.y) / map.height - 1) > limit;
}
