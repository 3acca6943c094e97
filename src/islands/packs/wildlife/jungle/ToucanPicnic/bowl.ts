// A flat bowl with room for two pieces of fruit. It wears the colour and the sign of its toucan.

import { Group } from 'three';
import type { JungleKit } from '../../environment';
import { Helping } from './helping';
import { PIECES } from './rules';
import { guestColour, sign } from './signs';

const { max, min } = Math;

const SIZE = { radius: 0.54, height: 0.24, floor: 0.08 };
/** How high the kit makes a bowl that isn't scaled. */
const KIT_HEIGHT = 0.34;
const COLOURS = [0x537d65, 0xa3755a, 0x667eaa];
const PIECE = { apart: 0.35, scale: 0.82 };
/** How a piece falls into the bowl. */
const FALL = { seconds: 0.25, height: 0.5 };

export class Bowl {
  readonly root = new Group();
  private readonly helpings: readonly Helping[];

  constructor(kit: JungleKit, guest: number) {
    const { radius, height, floor } = SIZE;
    const bowl = kit.c.group(this.root);
    bowl.add(kit.bowl(COLOURS[guest], radius, height / KIT_HEIGHT));
    kit.ring(bowl, guestColour(guest), [0, height - 0.02, 0], 0.95 * radius, 0.06);
    sign(kit, bowl, guest, [0, 0.21, radius + 0.08], 0.19).rotation.x = -0.5;
    kit.merge(bowl);
    this.helpings = PIECES.map(
      piece => new Helping(kit, this.root, [(piece - 0.5) * PIECE.apart, floor, 0], PIECE.scale),
    );
  }

  /** `since` tells how many seconds ago each piece came; `left` goes from 1 to 0 while the toucan eats. */
  draw(fruits: readonly number[], since: (place: number) => number, left: number): void {
    this.helpings.forEach((helping, place) => {
      helping.show(fruits[place]);
      const fallen = min(1, since(place) / FALL.seconds);
      helping.root.position.y = SIZE.floor + FALL.height * (1 - fallen * fallen);
      helping.root.scale.setScalar(max(0.01, left));
    });
  }
}
