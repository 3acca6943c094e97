// The hand that shows at the start how a friend comes home: with the wand to a friend, then on to its shelter.

import type { GameObjects } from 'phaser';
import type { ScreenPoint } from '../../core/screenPoint';
import { ease } from '../../world/kit/easing';
import type { BaseActivity } from '../BaseActivity';

/** In seconds since the scene was made. */
const SHOWN = { from: 0.8, to: 7 };
const CARRY_FROM = 3.3;
const GLIDES = [
  { from: 1.1, to: 2.8 },
  { from: 3.8, to: 6.2 },
] as const;
/** The hand's distance from the point that it shows, in layout pixels. */
const BESIDE = { x: 10, y: 18 };

export class HomewardCue {
  private readonly hand: GameObjects.Container;

  constructor(scene: BaseActivity) {
    const part = (x: number, y: number, width: number, height: number, corner: number) =>
      scene.add.rectangle(x + width / 2, y + height / 2, width, height, 0xffe3bd, 0.9).setRounded(corner);
    const thumb = part(7, 7, 7, 13, 4);
    const fingerAndPalm = [part(-6, -16, 7, 25, 4), part(-7, 0, 17, 22, 7)];
    for (const outlined of fingerAndPalm) outlined.setStrokeStyle(1.5, 0x6b7d70);
    this.hand = scene.add
      .container(0, 0, [thumb, ...fingerAndPalm])
      .setDepth(50)
      .setVisible(false);
  }

  /** The hand goes from the wand to the friend, and on to its shelter. */
  show(time: number, [wand, friend, shelter]: readonly ScreenPoint[], calm: boolean): void {
    const shown = time > SHOWN.from && time < SHOWN.to;
    this.hand.setVisible(shown);
    if (!shown) return;
    const carrying = time >= CARRY_FROM;
    const [from, to] = carrying ? [friend, shelter] : [wand, friend];
    const glide = GLIDES[Number(carrying)];
    const part = calm ? 1 : ease((time - glide.from) / (glide.to - glide.from));
    this.hand.setPosition(
      from.x + (to.x - from.x) * part + BESIDE.x,
      from.y + (to.y - from.y) * part + BESIDE.y,
    );
  }

  hide(): void {
    this.hand.setVisible(false);
  }
}
