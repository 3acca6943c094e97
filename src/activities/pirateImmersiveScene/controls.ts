// What answers a press: the boats, the gulls, the cannon. Each can be pressed only while it can be aimed at.

import type { BaseActivity } from '../BaseActivity';
import { ControlZones } from '../kits/controlZones';
import type { Cannon } from './cannon';
import type { Fleet } from './fleet';
import type { Flock } from './gulls';

const { min } = Math;
/** A boat's zone grows with its target; the others have one size on the screen. */
const BOAT = { reach: 2.6 * 0.86, least: [84, 84] } as const;
const GULL = [58, 52] as const;
const CANNON = { width: 160, height: 150, ofWidth: 0.43, ofHeight: 0.25 };

export const boatName = (index: number) => `pirate-target-${index}`;
export const gullName = (index: number) => (index === 0 ? 'pirate-seagull' : `pirate-seagull-${index}`);
export const CANNON_NAME = 'pirate-cannon';

export function pirateControls(
  scene: BaseActivity,
  { fleet, flock, cannon }: { fleet: Fleet; flock: Flock; cannon: Cannon },
  ready: () => boolean,
): ControlZones {
  const zones = new ControlZones(scene);
  fleet.boats.forEach((boat, index) => {
    const reach = { width: BOAT.reach, height: BOAT.reach, least: BOAT.least };
    zones.add(boatName(index), boat.art.center, reach, {
      there: () => boat.inSight && !boat.down && ready(),
    });
  });
  const onScreen = (width: number, height: number) => ({
    width: 0,
    height: 0,
    least: [width, height] as const,
  });
  flock.gulls.forEach((gull, index) => {
    zones.add(gullName(index), gull.root, onScreen(...GULL), { there: () => gull.inSight && ready() });
  });
  const width = min(CANNON.width, CANNON.ofWidth * scene.W);
  const height = min(CANNON.height, CANNON.ofHeight * scene.H);
  zones.add(CANNON_NAME, cannon.anchor, onScreen(width, height), { there: ready });
  return zones;
}
