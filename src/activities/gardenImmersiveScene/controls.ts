// What in the garden answers a press.

import type { Object3D } from 'three';
import type { BaseActivity } from '../BaseActivity';
import { type ControlOptions, ControlZones } from '../kits/controlZones';
import type { GardenArt } from './diorama';
import { gardenState } from './rules';

const SMALLEST = [48, 48] as const;

export function gardenControls(scene: BaseActivity, art: GardenArt): ControlZones {
  const zones = new ControlZones(scene);
  const add = (name: string, thing: Object3D, radius: number, options?: ControlOptions) => {
    zones.add(`garden-${name}`, thing, { width: 2 * radius, height: 2 * radius, least: SMALLEST }, options);
  };
  art.seedAnchors.forEach((anchor, kind) => {
    add(`seed-${kind}`, anchor, 0.3);
  });
  add('can', art.canAnchor, 0.48);
  add('basket', art.basketAnchor, 0.68);
  add('cloud', art.cloud, 1.4, { there: () => !gardenState.sunny });
  add('leaf', art.leafAnchor, 0.65);
  // It hums over the beds and must not take their presses.
  add('bee', art.bee, 0.38, { behind: true });
  art.bedAnchors.forEach((anchor, bed) => {
    add(`bed-${bed}`, anchor, 0.9);
    add(`pest-${bed}`, art.pestAnchors[bed], 0.36, { there: () => Boolean(gardenState.beds[bed]?.pest) });
  });
  return zones;
}
