// The small animals and movements of a jungle game's scenery, which never answer a touch. Where each is depends on the
// seconds played alone.

import { Group, type Object3D } from 'three';
import type { Motion } from '../../../../habitat/motion';
import type { JungleKit } from '../JungleKit';
import { type JunglePlace, landLevel } from '../place';
import { butterflies, canopyBirds, dragonfly } from './flyers';
import { driftingClouds, noddingPlants, peepingChicks, spreadingRipples, swingingLanterns } from './swaying';

/** Call it when all scenery stands: it finds by their names the things that it moves. */
export function jungleAmbientLife(root: Object3D, place: JunglePlace, kit: JungleKit): Motion {
  const life = new Group();
  life.name = 'jungle-ambient-life';
  root.add(life);
  const motions = [
    canopyBirds(kit, life),
    butterflies(kit, life, place, landLevel(place)),
    noddingPlants(root, kit),
    driftingClouds(root),
    swingingLanterns(root),
    peepingChicks(root),
    dragonfly(kit, life, place),
    spreadingRipples(root),
    ...(place.life?.(kit, life) ?? []),
  ].filter(motion => motion !== undefined);
  return age => {
    for (const move of motions) move(age);
  };
}
