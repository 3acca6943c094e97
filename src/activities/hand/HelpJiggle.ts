// Things wriggle while the help shows them, the next one more than the others.

const STRENGTH = { next: 1, shown: 0.45 };
const SQUASH = 0.07;
const TWIST = 0.14;
/** Radians for each second, and from one thing to the next. */
const BEAT = { second: 7, thing: 1.7 };

export class HelpJiggle {
  private names: readonly string[] = [];
  private next: readonly string[] = [];

  /** Makes these things wriggle, and the `next` ones the most. */
  want(names: readonly string[], next: readonly string[] = []): void {
    this.names = names;
    this.next = next;
  }

  /** The names of all things that wriggle. */
  get wanted(): readonly string[] {
    return [...this.names, ...this.next];
  }

  get active(): boolean {
    return this.wanted.length > 0;
  }

  /** How much a thing is squashed and twisted now; the time is in seconds. */
  poseOf(name: string, time: number): { squash: number; twist: number } {
    const { names, next } = this;
    const strength = next.includes(name) ? STRENGTH.next : names.includes(name) ? STRENGTH.shown : 0;
    const beat = BEAT.second * time + BEAT.thing * this.wanted.indexOf(name);
    return { squash: SQUASH * strength * Math.sin(beat), twist: TWIST * strength * Math.sin(beat / 2) };
  }
}
