// The life that all animals of the sea share: they roam, flee from a tap, stay away for a while and come back
// elsewhere. With reduced motion they rest, and fade out when tapped. A new animal only needs a model and its way.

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
} from './records';

export interface Place extends Vector3Like {
  /** Where the animal looks while it stands still. */
  heading?: number;
  /** How far the nose points down. */
  pitch?: number;
  scale?: number;
}

/** Moves a place off the coasts if it lies on land, or nearer to it than the margin. */
export type OffShore = (margin: number) => (place: Place) => Place;

/** Where a fleeing animal is, measured from where it was tapped. */
interface Escape {
  /** How far in the direction in which it was swimming or flying. */
  distance: number;
  climb: number;
  pitch: number;
  scale?: number;
}

export interface Moment {
  /** The time on the animal's way. */
  clock: number;
  /** Seconds since the animal last came back; infinite with reduced motion. */
  age: number;
  /** Seconds since the last tap. */
  tapped: number;
  flees: boolean;
}

export interface Animal {
  kind: WildlifeKind;
  /** The model is built looking along -x. */
  model: Group;
  /** Everything else that moves: parts of the model, and what follows the animal. */
  parts?: readonly Object3D[];
  /** Whether the animal lives at the sea's surface. */
  sea?: boolean;
  /** The time on the animal's way. With reduced motion it stands still, at a moment when the animal shows. */
  clock?(time: number): number;
  way(clock: number, age: number): Place;
  /** The animal looks to the place where it will be so many seconds later. */
  ahead: number;
  /** Moves a place off the coasts, or above the islands. */
  clear?(place: Place): Place;
  /** Chooses the way on which the animal comes back, if possible far from where it was startled. */
  comeBack(time: number, startled: WildlifeRecord): void;
  flee(seconds: number, speed: number): Escape;
  fled(seconds: number): boolean;
  /** Moves the `parts`. */
  follow?(moment: Moment): void;
}

/** An animal that moves less than this looks where its `Place` says. */
const STILL = 1e-4;
/** A model that is scaled to 0 cannot be lit. */
const LEAST_SCALE = 0.001;

/** How all animals that swim flee. */
export const dives = (diver: Diver): Pick<Animal, 'flee' | 'fled'> => ({
  flee(seconds, speed) {
    const { depth, ...curve } = diveCurve(diver, seconds, speed);
    return { ...curve, climb: -depth };
  },
  fled: seconds => seconds >= diveSeconds(diver),
});

/** With reduced motion an animal rests at the start of its way, where nearly all of them show. */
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
    const { distance, climb, ...posture } = animal.flee(seconds, speed);
    pose({ ...clear({ x: x + hx * distance, y: y + climb, z: z + hz * distance }), ...posture });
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
