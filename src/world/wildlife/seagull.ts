// A seagull that circles its island, flies off when tapped and comes back from afar.

import type { Group } from 'three';
import { settings } from '../../core/settings';
import { clamp, easeBetween } from '../kit/easing';
import { shortWay } from '../kit/modulo';
import type { Random } from '../kit/random';
import { TAU, withoutShadows } from '../kit/shapes';
import { mapCone, mapGroup, mapSphere } from '../scenery/mapMeshes';
import { type BirdOrbit, birdEntry, newBirdOrbit, orbitEntryPoint, orbitPoint } from './birdOrbit';
import { bringToLife, type Place } from './life';
import { birdFlight } from './motion';
import type { WildlifeMap, WildlifeRecord } from './records';
import { clearSkyline } from './skyline';

const FEATHERS = 0xfffbea;
const SHOULDER = 0.06;
const BIRD_ESCAPE_SECONDS = 6;
const FLAP = { rate: 4.2, amplitude: 0.34, startled: 0.6, rest: -0.12 };
/** With reduced motion the gulls rest at this second of their way: there none of them hides a station. */
const REST_SECOND = 4;
/** How far away a gull may start its return: the first of these that lies off the screen is taken. */
const ENTRY_DISTANCES = [40, 60, 85, 120];

/** `draw` is the place's own random generator, so that the place has the same gulls on every device. */
export function seagull(map: WildlifeMap, habitat: Group, baseAltitude: number, draw: Random): void {
  const gull = mapGroup(habitat);
  /** The parts of the body are built looking along z. */
  const body = mapGroup(gull);
  body.rotation.set(0, -Math.PI / 2, 0, 'YXZ');
  mapSphere(body, FEATHERS, 0, 0, 0, 0.15, 0.1, 0.2);
  mapCone(body, 0xe8b56e, 0, 0, 0.25, 0.07, 0.16).rotation.x = Math.PI / 2;
  const wings = [-1, 1].map(side => {
    const shoulder = mapGroup(body, side * SHOULDER);
    mapSphere(shoulder, FEATHERS, side * (0.26 - SHOULDER), 0, 0, 0.3, 0.045, 0.12);
    return { side, shoulder };
  });
  withoutShadows(gull);
  body.scale.setScalar(1.35 + 0.3 * draw());

  let orbit = newBirdOrbit(draw, baseAltitude);
  /** Differs from gull to gull, or those of a place would all beat their wings and glide at once. */
  const firstPhase = draw() * TAU;
  let wingPhase = firstPhase;
  let lastClock = 0;

  const clear = (place: Place) => {
    const { x, z } = habitat.position;
    return { ...place, y: clearSkyline(x + place.x, z + place.z, place.y, map.skyline) };
  };
  /** With reduced motion the gull rests on its orbit: its clock stands still, so a flight in would never end. */
  const way = (clock: number) => (settings.reducedMotion ? orbitPoint : orbitEntryPoint)(orbit, clock);

  const beat = (clock: number, rate: number, amplitude: number) => {
    wingPhase += rate * clamp(clock - lastClock, 0, 0.1);
    lastClock = clock;
    const lift = Math.sin(wingPhase) * amplitude + FLAP.rest;
    for (const { side, shoulder } of wings) shoulder.rotation.z = -side * lift;
  };

  const record = bringToLife(map, {
    kind: 'bird',
    model: gull,
    parts: [body, ...wings.map(wing => wing.shoulder)],
    clock: time => (settings.reducedMotion ? REST_SECOND : time),
    way,
    ahead: 0.1,
    clear,
    comeBack(time, startled) {
      orbit = birdReturns(map, startled, baseAltitude, habitat, time);
    },
    flee(seconds, speed) {
      const { pitch, ...flight } = birdFlight(seconds, speed);
      return { ...flight, pitch: -pitch };
    },
    fled: seconds => seconds > BIRD_ESCAPE_SECONDS || (seconds > 0.6 && offscreen(map, gull)),
    follow({ clock, tapped, flees }) {
      if (flees) {
        body.rotation.z = 0;
        return beat(clock, birdFlight(tapped, record.speed).flap, FLAP.startled);
      }
      const [here, next, then] = [0, 0.1, 0.2].map(later => clear(way(clock + later)));
      const turn = shortWay(course(next, then) - course(here, next));
      const slope = Math.atan2(next.y - here.y, Math.hypot(next.x - here.x, next.z - here.z));
      gull.rotation.z = -clamp(slope, -0.4, 0.4);
      body.rotation.z = clamp(-16 * turn, -0.6, 0.6);
      const glide = settings.reducedMotion ? 0 : easeBetween(0.4, 0.85, Math.sin(0.29 * clock + firstPhase));
      beat(clock, FLAP.rate * (1 - 0.5 * glide), FLAP.amplitude * (1 - 0.85 * glide));
    },
  });
}

const course = (from: Place, to: Place) => Math.atan2(to.x - from.x, to.z - from.z);

/**
 * The orbit on which a gull comes back. It starts just off the screen, so that the child sees it fly in, not pop up.
 */
function birdReturns(
  map: WildlifeMap,
  record: WildlifeRecord,
  baseAltitude: number,
  habitat: Group,
  now: number,
): BirdOrbit {
  const orbit = newBirdOrbit(Math.random, baseAltitude);
  if (settings.reducedMotion) {
    birdEntry(orbit, REST_SECOND, 0, Math.random, record);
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

/** Whether a point lies outside the picture. With a limit of 1 that begins at the picture's edge. */
function outside(map: WildlifeMap, x: number, y: number, z: number, limit: number): boolean {
  const point = map.projectPoint(x, y, z);
  return Math.abs((2 * point.x) / map.width - 1) > limit || Math.abs((2 * point.y) / map.height - 1) > limit;
}
