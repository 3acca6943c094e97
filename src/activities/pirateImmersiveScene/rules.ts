// The rules of a voyage: fourteen balls, five boats, a treasure for each boat's first hit. No picture, no page.

import type { HelpMove } from '../../core/gameHelp';

export const AMMO_TOTAL = 14;
export const BALL_RADIUS = 0.18;
/** Height of the tray that the balls lie on, in the rack's own space. */
export const RACK_TOP = 0.48;
export const BOATS = 5;

const PYRAMID_LAYERS = 3;

export interface AmmoSlot {
  /** Also the order in which the balls are fired. */
  id: number;
  /** 0 at the bottom. */
  layer: number;
  x: number;
  y: number;
  z: number;
  radius: number;
}

export interface Voyage {
  number: number;
  fired: number;
  /** All hits, also those on boats that were hit before. */
  hits: number;
  /** The boats whose treasure is aboard. */
  treasures: readonly boolean[];
  /** For each boat the crossing on which it was last hit, or -1. It is down until that crossing ends. */
  downPasses: readonly number[];
  over: boolean;
}

export function newVoyage(number = 0): Voyage {
  return {
    number,
    fired: 0,
    hits: 0,
    treasures: Array(BOATS).fill(false),
    downPasses: Array(BOATS).fill(-1),
    over: false,
  };
}

export function hitBoat(voyage: Voyage, boat: number, pass: number): Voyage {
  return {
    ...voyage,
    hits: voyage.hits + 1,
    treasures: voyage.treasures.map((taken, index) => taken || index === boat),
    downPasses: voyage.downPasses.map((last, index) => (index === boat ? pass : last)),
  };
}

export const treasureCount = ({ treasures }: Voyage) => treasures.filter(Boolean).length;

export const allTreasures = ({ treasures }: Voyage) => treasures.every(Boolean);

export const ammoLeft = (fired: number) => Math.max(0, AMMO_TOTAL - Math.max(0, Math.floor(fired)));

export function isRoundOver(
  fired: number,
  shotFlying: boolean,
  coinFlying: boolean,
  allHit = false,
): boolean {
  return (allHit || ammoLeft(fired) === 0) && !shotFlying && !coinFlying;
}

/** From the top down, each layer from the front row to the back, each row from left to right. */
export function ammoPyramid(radius = BALL_RADIUS, base = RACK_TOP): AmmoSlot[] {
  const slots: AmmoSlot[] = [];
  for (let layer = PYRAMID_LAYERS - 1; layer >= 0; layer--) {
    const side = PYRAMID_LAYERS - layer;
    const place = (index: number) => (index - (side - 1) / 2) * 2 * radius;
    const y = base + radius + layer * Math.SQRT2 * radius;
    for (let row = side - 1; row >= 0; row--) {
      for (let column = 0; column < side; column++) {
        slots.push({ id: slots.length, layer, x: place(column), y, z: place(row), radius });
      }
    }
  }
  return slots;
}

export const boatName = (index: number) => `pirate-target-${index}`;
export const gullName = (index: number) => (index === 0 ? 'pirate-seagull' : `pirate-seagull-${index}`);

/** The first boat in sight that still has its treasure. */
export function pirateHelpMove({ over, treasures }: Voyage, inSight: readonly boolean[]): HelpMove | null {
  if (over) return { from: 'pirate-replay' };
  const boat = treasures.findIndex((taken, index) => !taken && inSight[index]);
  return boat < 0 ? null : { from: boatName(boat) };
}
