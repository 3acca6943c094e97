// A place for one piece of fruit: in a bowl, or on the card that shows what a toucan wants.

import type { Group, Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import type { JungleKit } from '../../environment';
import { GUESTS } from './rules';

export class Helping {
  readonly root: Group;
  private readonly choice: readonly Group[];

  constructor(kit: JungleKit, parent: Object3D, at: Point, scale: number) {
    this.root = kit.c.group(parent, ...at);
    this.choice = GUESTS.map(fruit => {
      const piece = kit.fruit(fruit, true);
      piece.scale.setScalar(scale);
      this.root.add(piece);
      return piece;
    });
  }

  show(wanted?: number): void {
    this.choice.forEach((piece, fruit) => {
      piece.visible = fruit === wanted;
    });
  }
}
