// What a thing does in passing while the child carries it: a brush cleans all that it is rubbed over, and a vine grows
// through its hoop, wherever the finger lifts then.

import type { RoundScene } from './RoundScene';

/** How long the thing must be over a place, in ms of play. */
const LEAST_MS = 80;

export class Passing {
  private over?: { place: string; since: number };

  constructor(
    private readonly scene: Pick<RoundScene, 'hand' | 'now'>,
    private readonly bring: (thing: string, place: string) => void,
  ) {}

  /** Call it in every frame, with the names of the things that work like this. */
  advance(things: readonly string[]): void {
    const { hand, now } = this.scene;
    const thing = things.find(name => hand.carrying && hand.held?.means === name);
    const place = thing && hand.over?.takes?.(thing) === 'right' ? hand.over.means : undefined;
    if (place !== this.over?.place) this.over = place ? { place, since: now } : undefined;
    if (!thing || !place || now - this.over!.since < LEAST_MS) return;
    this.bring(thing, place);
    hand.worked();
  }
}
