// The small life of a clearing, which never asks for a touch. Everything is posed by the scene's age alone.

import { Group, type Object3D } from 'three';
import type { JungleKit } from '../JungleKit';
import { type JunglePlace, landLevel, type Motion } from '../place';
import { butterflies, canopyBirds, dragonfly } from './flyers';
import { driftingClouds, noddingPlants, peepingChicks, spreadingRipples, swingingLanterns } from './swaying';

/** Call it when all scenery stands: it looks for what it moves. */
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
