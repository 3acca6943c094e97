// The animals of the map as records: who they are, what they do just now, and how they leave and come back.

import { type Group, type Mesh, type OrthographicCamera, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { clamp01 } from '../kit/easing';
import type { Random } from '../kit/random';
import { isMesh } from '../kit/shapes';
import type { SceneryMap } from '../scenery/SceneryMap';
import type { Animate } from '../types';
import type { Coast } from './coasts';
import type { SkylinePlace } from './skyline';

export type WildlifeKind = 'bird' | 'fish' | 'whale' | 'nessie';

/** The living things around one place, which follow it over the sea. */
export interface Habitat {
  id: string;
  object: Group;
  island: Group;
  clouds: number;
}

export interface WildlifeRecord {
  id: string;
  kind: WildlifeKind;
  object: Group;
  /** Time of the last tap. */
  at: number;
  taps: number;
  /** "escape" answers a tap; "away" is hidden until it returns. */
  state: 'roam' | 'escape' | 'away';
  returnAt: number;
  /** Time of the last arrival. */
  since: number;
  /** The last roaming position, in the parent's frame. */
  x: number;
  y: number;
  z: number;
  /** The direction of the last movement, of length 1. */
  hx: number;
  hz: number;
  speed: number;
  /** Middle, half diagonal and top of the model, in its own units. */
  center: Vector3;
  size: number;
  top: number;
  /** Whether the animal lives at the sea's surface. */
  sea: boolean;
}

/** What the animals need of the map. */
export interface WildlifeMap extends SceneryMap {
  readonly camera: OrthographicCamera;
  /** What the camera looks at. */
  readonly target: { x: number; z: number };
  readonly width: number;
  readonly height: number;
  /** A new list whenever the islands have moved. */
  readonly coasts: readonly Coast[];
  readonly habitats: Habitat[];
  readonly skyline: readonly SkylinePlace[];
  readonly wildlife: WildlifeRecord[];
  readonly pickables: Mesh[];
  /** Like actor, for what also runs with reduced motion. */
  wildlifeActor: Animate;
  projectPoint(x: number, y: number, z: number): ScreenPoint;
}

/** Seconds for which an animal stays away, least and most. */
const RESPAWN_SECONDS = {
  bird: [5, 10],
  fish: [4, 8],
  whale: [9, 15],
  nessie: [8, 13],
} as const;

function respawnDelay(kind: WildlifeKind, random: Random): number {
  const [least, most] = RESPAWN_SECONDS[kind];
  return least + (most - least) * clamp01(random());
}

const ANIMAL = 'wildlife:';

/** Whether an id is that of an animal, not of a place or a station. */
export const isAnimal = (id: string) => id.startsWith(ANIMAL);

export function addWildlife(
  map: Pick<WildlifeMap, 'wildlife' | 'pickables'>,
  object: Group,
  kind: WildlifeKind,
  sea = kind !== 'bird',
): WildlifeRecord {
  const record: WildlifeRecord = {
    id: `${ANIMAL}${kind}-${map.wildlife.length}`,
    kind,
    object,
    at: Number.NEGATIVE_INFINITY,
    taps: 0,
    state: 'roam',
    returnAt: 0,
    since: Number.NEGATIVE_INFINITY,
    x: 0,
    y: 0,
    z: 0,
    hx: 0,
    hz: 1,
    speed: 0,
    center: new Vector3(0, 0.5, 0),
    size: 0.5,
    top: 0.5,
    sea,
  };
  object.traverse(part => {
    if (!isMesh(part)) return;
    part.userData.wildlife = record.id;
    map.pickables.push(part);
  });
  map.wildlife.push(record);
  return record;
}

export function escaped(record: WildlifeRecord, now: number): void {
  record.state = 'away';
  record.object.visible = false;
  record.returnAt = now + respawnDelay(record.kind, Math.random);
}

export function arrived(record: WildlifeRecord, now: number): void {
  record.state = 'roam';
  record.since = now;
  record.object.visible = true;
}
