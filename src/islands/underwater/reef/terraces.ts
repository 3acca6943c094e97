// Terraces on both sides of a place: they rise towards the back, and small corals of all kinds grow on them.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ball, type Point } from '../../../world/kit/drawn';
import { seededRandom } from '../../../world/kit/random';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { reefGroup } from '../models/shapes';
import { type Overgrowth, overgrownRock } from './garden';
import { plateCorals, seaFan } from './growths';
import { BANK } from './place';

interface Terrace extends Overgrowth {
  at: Point;
  radii: Point;
  colour: number;
}

/** The colours that differ from place to place. The first fan stands on the left. */
interface Colours {
  front: number;
  fans: readonly [number, number];
  ledges: number;
}

/** The terraces on the right. Those on the left mirror them. */
const terraces = (front: number): readonly Terrace[] => [
  { at: [7.5, 0.45, -1.8], radii: [2.7, 0.7, 3.4], colour: front, moss: 0x93d6a0, corals: 11, size: 0.55 },
  { at: [9, 1.25, -8], radii: [4.5, 1.7, 4.4], colour: 0x476e75, moss: 0x74c4b0, corals: 13, size: 0.8 },
  { at: [9, 2.3, -17], radii: [6.5, 3.2, 4], colour: 0x426979, moss: 0x8d8fd0, corals: 10, size: 1.15 },
  { at: [3.9, 1, -19], radii: [3.8, 1.6, 2.8], colour: 0x537c82, moss: 0xc48fb8, corals: 0, size: 0 },
];

export function layeredReef(stage: ActivityStage, name: string, { front, fans, ledges }: Colours): void {
  const reef = reefGroup(stage.root);
  reef.name = `${name}-layered-reef`;
  const draw = seededRandom(5);
  for (const side of SIDES) {
    for (const terrace of terraces(front)) {
      const { at, radii, colour } = terrace;
      overgrownRock(stage, reef, colour, [side * at[0], at[1], at[2]], radii, terrace, draw);
    }
    const fan = seaFan(stage, reef, fans[side < 0 ? 0 : 1], 2.8, side);
    fan.position.set(7.1 * side, 0.7, -2.5);
    fan.rotation.z = 0.2 * side;
    const back = withoutShadows(seaFan(stage, reef, 0x6d9e9c, 4.7, side));
    back.position.set(9 * side, 2.6, -17);
    back.scale.x = 1.8;
    for (let ledge = 0; ledge < 3; ledge++) {
      const at: Point = [side * (7.1 + 0.52 * ledge), 0.7 + 0.28 * ledge, -4 - 0.65 * ledge];
      ball(stage, reef, ledges, at, 1.25, 0.12, 0.85, { far: true }).rotation.z = 0.12 * side;
    }
  }
}

const OVERGROWN = { rock: 0x417f82, moss: 0x6cc4a4, corals: 9, size: 0.5 };

/** A bank in front that goes with the terraces: small corals, a fan and plates grow on it. */
export const overgrownBank =
  ({ height, fans, plates }: { height: number; fans: readonly [number, number]; plates: number }) =>
  (stage: ActivityStage, bank: Object3D, side: -1 | 1): void => {
    overgrownRock(stage, bank, OVERGROWN.rock, ...BANK, OVERGROWN, seededRandom(3 + side));
    seaFan(stage, bank, fans[side < 0 ? 0 : 1], height, side).position.set(0.2 * side, 0.8, -0.3);
    plateCorals(stage, bank, plates, [-0.7 * side, 0.92, 0.8], -side);
  };
