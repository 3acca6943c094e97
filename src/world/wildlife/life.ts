// The life that all animals of the sea share: they roam, flee from a tap, stay away for a while and come back
// elsewhere. With reduced motion they rest on their way, and fade. A new animal is a model and a way.

import type { Group, Object3D, Vector3Like } from 'three';
import { settings } from '../../core/settings';
import { CALM_FADE_SECONDS, calmFade, type Diver, diveCurve, diveSeconds } from './motion';
import {
  addWildlife,
  arrived,
  escaped,
  type WildlifeKind,
  type WildlifeMap,
  type WildlifeRecord,
} from './wildlife';

export interface Place extends Vector3Like {
  /** Where it looks while it stands still. */
  heading?: number;
  /** Nose down. */
  pitch?: number;
  scale?: number;
}

/** Puts places that lie on land, or nearer to it than the margin, off the coasts. */
export type OffShore = (margin: number) => (place: Place) => Place;

interface Flight {
  /** Along its heading. */
  distance: number;
  climb: number;
  pitch: number;
  scale?: number;
}

export interface Moment {
  /** The time on the animal's way. */
  clock: number;
  /** Seconds since it last came back, endless ones at rest. */
  age: number;
  /** Seconds since the last tap. */
  tapped: number;
  flees: boolean;
}

export interface Animal {
  kind: WildlifeKind;
  /** Built looking along -x. */
  model: Group;
  /** What else moves: parts of the model, and what follows it. */
  parts?: readonly Object3D[];
  /** Lives at the sea's surface. */
  sea?: boolean;
  /** The time on its way. At rest it stands still, at a moment when the animal is seen. */
  clock?(time: number): number;
  way(clock: number, age: number): Place;
  /** Its heading is that to the place where it will be so many seconds later. */
  ahead: number;
  /** Keeps it off the coasts, or above the islands. */
  clear?(place: Place): Place;
  /** Takes the way on which it comes back, best far from where it was startled. */
  comeBack(time: number, startled: WildlifeRecord): void;
  flee(seconds: number, speed: number): Flight;
  fled(seconds: number): boolean;
  /** Moves the parts. */
  follow?(moment: Moment): void;
}

/** What moves less has no heading. */
const STILL = 1e-4;
/** A model without any size cannot be lit. */
const LEAST_SCALE = 0.001;

/** How swimmers flee. */
export const dives = (diver: Diver): Pick<Animal, 'flee' | 'fled'> => ({
  flee(seconds, speed) {
    const { depth, ...curve } = diveCurve(diver, seconds, speed);
    return { ...curve, climb: -depth };
  },
  fled: seconds => seconds >= diveSeconds(diver),
});

/** Nearly all ways begin where their animal is seen. */
const restAtStart = (time: number) => (settings.reducedMotion ? 0 : time);

export function bringToLife(map: WildlifeMap, animal: Animal): WildlifeRecord {
  const { kind, model, parts = [], sea, clock = restAtStart, ahead, clear = place => place } = animal;
  const record = addWildlife(map, model, kind, sea);

  const pose = ({ x, y, z, pitch = 0, scale = 1 }: Place, fade = 1) => {
    model.position.set(x, y, z);
    model.rotation.set(0, Math.atan2(record.hz, -record.hx), pitch);
    model.scale.setScalar(Math.max(LEAST_SCALE, scale * fade));
  };

  const roam = ({ clock, age }: Moment, fade: number) => {
    const here = clear(animal.way(clock, age));
    const next = clear(animal.way(clock + ahead, age + ahead));
    const vx = next.x - here.x;
    const vz = next.z - here.z;
    const length = Math.hypot(vx, vz);
    const heading = length > STILL ? Math.atan2(vz, -vx) : (here.heading ?? 0);
    const { x, y, z } = here;
    Object.assign(record, { x, y, z, hx: -Math.cos(heading), hz: Math.sin(heading), speed: length / ahead });
    pose(here, fade);
  };

  const flee = (seconds: number) => {
    const { x, y, z, hx, hz, speed } = record;
    const { distance, climb, ...flight } = animal.flee(seconds, speed);
    pose({ ...clear({ x: x + hx * distance, y: y + climb, z: z + hz * distance }), ...flight });
  };

  const update = (time: number) => {
    if (!model.parent?.visible) return;
    if (record.state === 'away') {
      if (time < record.returnAt) return;
      animal.comeBack(time, record);
      arrived(record, time);
    }
    const calm = settings.reducedMotion;
    const tapped = time - record.at;
    const since = time - record.since;
    const flees = record.state === 'escape' && !calm;
    const moment = { clock: clock(time), age: calm ? Number.POSITIVE_INFINITY : since, tapped, flees };
    if (record.state === 'roam') roam(moment, calm ? Math.min(1, since / CALM_FADE_SECONDS) : 1);
    else {
      if (flees) flee(tapped);
      else model.scale.setScalar(Math.max(LEAST_SCALE, calmFade(tapped)));
      if (flees ? animal.fled(tapped) : tapped >= CALM_FADE_SECONDS) escaped(record, time);
    }
    animal.follow?.(moment);
  };
  map.wildlifeActor(model, update, ...parts);
  return record;
}
