// Plays an open game move by move, for tests that name each move. Things go by their short names, such as "bed-2", and
// after each move the game comes to rest.

import type { ActivityId } from '../../src/core/activityIds';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { awaitMove, perform, REST_MS } from './helpPlayer';
import { type OpenGame, type OpenGameOptions, openGame, type Point } from './openGame';
import type { PageElement } from './standIns/page';

export class ChildsHand {
  constructor(
    readonly game: OpenGame,
    private readonly prefix: string,
  ) {}

  static async open(
    id: ActivityId,
    options: OpenGameOptions = { width: 640, height: 400 },
    prefix: string = id,
  ) {
    return new ChildsHand(await openGame(id, options), prefix);
  }

  at(name: string): Point {
    const { scene } = this.game;
    // `gatherHelpTargets` leaves out things that lie behind others.
    const targets = [...gatherHelpTargets(scene), ...(scene.helpTargets?.() ?? [])];
    const place = targets.find(target => target.name === `${this.prefix}-${name}`);
    if (!place) throw new Error(`Nothing can be done with "${name}"`);
    return place;
  }

  /** Where a thing is seen, or what else the words for it name, such as "listen-also-0". */
  sees(name: string): Point {
    const touchables = this.game.scene.touchables!;
    const [place] = touchables.seen([touchables.thing(`${this.prefix}-${name}`)!]);
    return place;
  }

  get state() {
    return this.game.scene.getState();
  }

  /** The status line, which screen readers read out. */
  get says(): string {
    const { parentElement } = this.game.scene.game.canvas as unknown as PageElement;
    return parentElement!.children.map(({ textContent }) => textContent).join('');
  }

  tap(...names: string[]): void {
    for (const name of names) {
      this.game.tap(this.at(name));
      this.game.run(REST_MS);
    }
  }

  hold(name: string, to: Point, finger = 1): void {
    this.game.press(finger, this.at(name));
    this.game.run(100);
    this.game.move(finger, to);
    this.game.run(100);
  }

  carry(name: string, to: string | Point): void {
    this.hold(name, typeof to === 'string' ? this.at(to) : to);
    this.game.lift(1);
    this.game.run(REST_MS);
  }

  /** Does what the help shows, until the sticker is won and its dialog has closed. */
  playOn(): void {
    for (const { game } = this; !game.hasSticker || !game.listens; game.run(REST_MS)) {
      if (!game.hasSticker) perform(game, awaitMove(game));
    }
  }
}
