// What in the grove answers a press. The fireflies wait in front of the lanterns and take their presses first.

import type { BaseActivity } from '../BaseActivity';
import { ControlZones, type Reach } from '../kits/controlZones';
import type { GroveArt } from './diorama';
import { LISTEN_NAME, lanternName, REPLAY_NAME, sourceName } from './rules';

const LANTERN: Reach = { width: 2.4, height: 2.4, least: [48, 48], most: [94, 94] };

/** In layout pixels. */
const square = (size: number): Reach => ({ width: 0, height: 0, least: [size, size] });

export function groveControls(
  scene: BaseActivity,
  art: GroveArt,
  { available, won }: { available(): boolean; won(): boolean },
): ControlZones {
  const zones = new ControlZones(scene);
  art.flowers.forEach(({ anchor }, index) => {
    zones.add(lanternName(index), anchor, LANTERN, { behind: true, there: available });
  });
  art.sources.forEach(({ base }, kind) => {
    // It stays at the perch while the firefly is away.
    zones.add(sourceName(kind), scene.stage.worldGroup(...base.toArray()), square(58), {
      there: () => available() && !won(),
    });
  });
  art.controls.forEach(({ anchor }, index) => {
    const name = [LISTEN_NAME, REPLAY_NAME][index];
    zones.add(name, anchor, square(56), { there: () => available() && won() });
  });
  return zones;
}
