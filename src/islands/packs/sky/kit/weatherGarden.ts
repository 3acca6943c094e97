// The garden beside the weather kitchen. It shows which weathers have come: sun opens the flowers, rain makes them
// grow, and wind turns the pinwheel.

import { Group, type Object3D } from 'three';
import { rodBetween, wreath } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

/** The numbers of the weathers, as in the game's rules. */
const [SUN, RAIN, WIND] = [0, 1, 2];
/**
 * One colour for each of the three flowers, picked by the flower's index, so a fourth flower would
 * need a fourth colour.
 */
const PETALS = [0xeab56e, 0xe990b2, 0xcaa5de];
const VANES = [0xe7a8c2, 0x91c3d2, 0xf2d68d, 0xb8d29e];

interface WeatherEffects {
  sun: boolean;
  rain: boolean;
  wind: boolean;
}

/**
 * With `on` false each effect is false, whatever `kinds` holds. Order and duplicates don't matter:
 * [2, 0, 2] with `on` true gives sun and wind without rain.
 */
const weatherEffects = (kinds: readonly number[], on: boolean): WeatherEffects => ({
  sun: on && kinds.includes(SUN),
  rain: on && kinds.includes(RAIN),
  wind: on && kinds.includes(WIND),
});

/**
 * Builds a new garden with its own kit on each call, so a change of weather means calling it
 * again. The parts that depend on weather are named groups, and the effects lie in `userData`, so
 * code that holds the garden can find both.
 */
export function weatherGarden(kinds: readonly number[], on: boolean): Group {
  const kit = createMeshKit();
  const garden = new Group();
  const effects = weatherEffects(kinds, on);
  garden.userData.effects = effects;
  kit.box(garden, 0xc38c74, 0, 0.14, 0, 3.5, 0.28, 1.7, 0.12);
  kit.box(garden, effects.rain ? 0x735c4a : 0xa48363, 0, 0.3, 0, 3.2, 0.08, 1.4, 0.04);
  for (const i of [0, 1, 2]) flower(kit, garden, i, effects);
  if (effects.rain) addRain(kit, garden);
  if (effects.sun) addSun(kit, garden);
  addPinwheel(kit, garden, effects.wind);
  if (effects.wind) addWind(kit, garden);
  return garden;
}

function flower(kit: MeshKit, garden: Object3D, i: number, { sun, rain }: WeatherEffects): void {
  // Leaves and head are placed from this length, so rain lifts the whole plant: the leaves go from
  // 0.216 to 0.405 above the soil.
  const stem = rain ? 0.9 : 0.48;
  // The group's origin is the top of the soil, 0.3 + 0.08 / 2 = 0.34. The x values are -0.86, 0
  // and 0.86.
  const plant = kit.group(garden, 0.86 * (i - 1), 0.34, 0);
  kit.cylinder(plant, 0x699167, 0, stem / 2, 0, 0.04, 0.055, stem);
  for (const side of SIDES)
    kit.sphere(plant, 0x8bb873, 0.17 * side, 0.45 * stem, 0, 0.18, 0.06, 0.1).rotation.z = 0.45 * side;
  // The head has its origin at the stem's tip, so petals or bud can be placed around zero at
  // either stem length.
  const head = kit.group(plant, 0, stem, 0);
  head.name = `garden-flower-${i}`;
  if (sun) {
    wreath(6, 0.21, (x, y) => kit.sphere(head, PETALS[i], x, y, 0, 0.11, 0.16, 0.06));
    kit.sphere(head, 0xffdd7a, 0, 0, 0.05, 0.13, 0.13, 0.08);
  } else {
    kit.sphere(head, 0xc1ce83, 0, 0.08, 0, 0.13, 0.19, 0.13);
  }
}

function addRain(kit: MeshKit, garden: Object3D): void {
  const drops = kit.group(garden);
  drops.name = 'garden-rain';
  for (const x of [-0.8, 0, 0.8])
    for (const y of [1.5, 1.97, 2.44]) kit.sphere(drops, 0x74b8db, x, y, 0, 0.06, 0.13, 0.06);
}

function addSun(kit: MeshKit, garden: Object3D): void {
  const sun = kit.group(garden, -1.35, 2.4, -0.25);
  sun.name = 'garden-sun';
  kit.sphere(sun, 0xffdf83, 0, 0, 0, 0.4);
  wreath(8, 0.62, (x, y) => kit.box(sun, 0xffeab1, x, y, 0, 0.1, 0.24, 0.1, 0.04));
}

/**
 * The wheel stands there in all weathers. Wind changes only its pose, by an eighth of a turn,
 * which puts the four vanes midway between their resting places.
 */
function addPinwheel(kit: MeshKit, garden: Object3D, turned: boolean): void {
  kit.cylinder(garden, 0xc3a172, 1.45, 1.1, -0.3, 0.045, 0.055, 1.7);
  const wheel = kit.group(garden, 1.45, 1.95, -0.25);
  wheel.name = 'garden-pinwheel';
  wheel.rotation.z = turned ? Math.PI / 4 : 0;
  VANES.forEach((colour, i) => {
    const vane = kit.group(wheel);
    // The turn is on the vane's group, whose origin is the hub. It carries the off-centre sail
    // round with it, whereas turning the sail itself would only spin it in place.
    vane.rotation.z = (i * Math.PI) / 2;
    const sail = kit.sphere(vane, colour, 0.13, 0.27, 0, 0.15, 0.27, 0.04);
    sail.rotation.z = -0.35;
  });
  kit.sphere(wheel, 0xffe8b7, 0, 0, 0.04, 0.09);
}

function addWind(kit: MeshKit, garden: Object3D): void {
  const streaks = kit.group(garden, 1.5, 1.15, 0.2);
  streaks.name = 'garden-wind';
  for (const side of SIDES)
    rodBetween(kit, streaks, 0xf3e4c1, [-0.4, 0.17 * side, 0], [0.4, 0.17 * side + 0.2, 0], 0.035);
}
