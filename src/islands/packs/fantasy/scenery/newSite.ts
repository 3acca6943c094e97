// A free site in the valley, for a game's place to be built on.

import { Group } from 'three';
import type { DragonGameKind } from '../dragonGames';
import { USUAL_COLOURS } from '../dragonPlace';
import { createFantasyKit } from '../kit';
import { placeOf } from '../places';
import type { Site } from './site';

export function newSite(name: string, kind: DragonGameKind, W: number, H: number): Site {
  const group = new Group();
  group.name = name;
  const place = placeOf(kind);
  const colours = { ...USUAL_COLOURS, ...place.colours };
  return { kit: createFantasyKit(false, true), group, kind, place, colours, W, H };
}
