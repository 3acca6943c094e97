// The 2D pictures over the sea: the counts, the hand that shows how to play, the arrow past the bow, a gull's cry, and
// the panel that ends a voyage.

import type { GameObjects } from 'phaser';
import type { ScreenPoint } from '../../core/screenPoint';
import { formatNumber } from '../../i18n';
import { ease } from '../../world/kit/easing';
import type { BaseActivity } from '../BaseActivity';
import { AMMO_TOTAL, BOATS } from './rules';

const { max, min, sin } = Math;

/** The counts stand in the middle, or as near to it as the buttons beside them allow. */
const COUNTS = { y: 31, apart: 44, room: 76, size: 16 };
/** When the hand shows, in seconds of the voyage; `below` is its distance from the target, in layout pixels. */
const HAND = { every: 14, first: 0.5, glide: 2.7, fade: 3.3, shown: 4, alpha: 0.85, below: 16 };
const PANEL = { width: 200, height: 50, corner: 18, bottom: 130, dots: 34 };
/** The disc makes the button stand out from the ship's wood. */
const REPLAY = { bottom: 76, size: 68, disc: 40 };

/** The balls and treasures of the voyage, as numbers. */
export class Counts {
  private readonly ammo: GameObjects.Text;
  private readonly treasures: GameObjects.Text;

  constructor(scene: BaseActivity) {
    const buttons = scene.cornerButtons().map(({ x, width }) => x - width / 2);
    const right = buttons.filter(left => left > scene.W / 2);
    const middle = min(scene.W / 2, ...right.map(left => left - COUNTS.room));
    const count = (x: number, text: string, colour: string) =>
      scene.label(x, COUNTS.y, text, COUNTS.size, colour);
    this.ammo = count(middle - COUNTS.apart, ammoText(AMMO_TOTAL), '#294b58').setName('pirate-ammo-count');
    this.treasures = count(middle + COUNTS.apart, treasureText(0), '#375e64').setName('pirate-progress');
  }

  show(ammo: number, treasures: number): void {
    this.ammo.setText(ammoText(ammo));
    this.treasures.setText(treasureText(treasures));
  }
}

const ammoText = (count: number) => `● ${formatNumber(count)}`;
const treasureText = (count: number) => `${formatNumber(count)} / ${formatNumber(BOATS)}`;

/** The hand that shows now and then how to fire, until the child has fired. */
export class FireCue {
  private readonly hand: GameObjects.Container;
  /** The second of the voyage from which the times in `HAND` count. */
  private since = 0;

  constructor(scene: BaseActivity) {
    const part = (left: number, top: number, width: number, height: number, corner: number) =>
      scene.add
        .rectangle(left + width / 2, top + height / 2, width, height, 0xffe4bb)
        .setRounded(corner)
        .setStrokeStyle(2, 0x92775b);
    const parts = [part(7, 8, 8, 15, 4), part(-7, -20, 8, 30, 4), part(-8, 0, 18, 26, 8)];
    this.hand = scene.add.container(0, 0, parts).setDepth(20).setVisible(false);
  }

  /** A new voyage begins, and with it the time. */
  startOver(): void {
    this.since = 0;
  }

  /** Shows the hand at once. If it shows already, it goes on, so that a child who pats does not hold it up. */
  again(time: number): void {
    if ((time - this.since) % HAND.every > HAND.first + HAND.shown) this.since = time - HAND.first;
  }

  /** Lets the hand glide from the cannon to just below its target. */
  show(time: number, from: ScreenPoint, to: ScreenPoint | null, calm: boolean): void {
    const age = ((time - this.since) % HAND.every) - HAND.first;
    const shown = to !== null && age >= 0 && age < HAND.shown;
    this.hand.setVisible(shown);
    if (!shown) return;
    const part = calm ? 1 : ease(age / HAND.glide);
    const y = to.y + HAND.below;
    this.hand.setPosition(from.x + (to.x - from.x) * part, from.y + (y - from.y) * part);
    this.hand.setAlpha(age < HAND.fade ? HAND.alpha : (HAND.shown - age) / (HAND.shown - HAND.fade));
  }

  get visible(): boolean {
    return this.hand.visible;
  }
}

/** An arrow that points past the bow when the ship itself is in the way of a shot. */
export class ClearanceCue {
  private readonly arrow: GameObjects.Container;

  constructor(scene: BaseActivity) {
    const disc = scene.add.circle(0, 0, 24, 0xffe4aa).setStrokeStyle(2, 0x315c67);
    this.arrow = scene.add.container(0, 0, [disc, scene.label(0, 0, '↑', 34, '#315c67')]);
    this.arrow.setDepth(25).setVisible(false);
  }

  show(visible: boolean, cannon: ScreenPoint, time: number): void {
    this.arrow.setVisible(visible).setPosition(cannon.x, max(88, cannon.y - 80));
    this.arrow.setScale(1 + 0.06 * sin(8 * time));
  }

  get visible(): boolean {
    return this.arrow.visible;
  }
}

/** The cry of a gull that a ball has frightened. */
export class Cry {
  private readonly text: GameObjects.Text;

  constructor(
    private readonly scene: BaseActivity,
    words: string,
  ) {
    this.text = scene.label(0, 0, words, 18, '#536b70').setName('pirate-quack').setVisible(false);
  }

  at({ x, y }: ScreenPoint): void {
    this.text.setPosition(min(this.scene.W - 45, max(45, x)), max(77, y - 35));
  }

  show(visible: boolean): void {
    this.text.setVisible(visible);
  }
}

/**
 * Shows a dot for each boat, golden if its treasure is aboard, and the button that starts the next voyage. Returns all
 * that it shows.
 */
export function showReplay(
  scene: BaseActivity,
  treasures: readonly boolean[],
  sailAgain: () => void,
): GameObjects.GameObject[] {
  const { W, H } = scene;
  const board = scene.add.rectangle(0, 0, PANEL.width, PANEL.height, 0xfff0ce, 0.96).setRounded(PANEL.corner);
  const dots = treasures.flatMap((taken, boat) => {
    const x = (boat - 2) * PANEL.dots;
    return [
      scene.add.circle(x, 0, 12, taken ? 0xe6b84d : 0xe0d8c7),
      scene.add.circle(x, 0, 8).setStrokeStyle(2, taken ? 0xfff5c9 : 0xbfb6a3),
    ];
  });
  const outcome = scene.add.container(W / 2, H - PANEL.bottom, [board, ...dots]);
  const disc = scene.add.circle(W / 2, H - REPLAY.bottom, REPLAY.disc, 0xfffaeb);
  const button = scene
    .pictureButton(W / 2, H - REPLAY.bottom, 'control-replay', sailAgain, REPLAY.size)
    .setName('pirate-replay')
    .setSize(REPLAY.size, REPLAY.size);
  return [outcome.setName('pirate-round-outcome'), disc.setStrokeStyle(3, 0xe6cf9f), button];
}
