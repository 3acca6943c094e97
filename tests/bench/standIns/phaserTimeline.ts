// Stands in for the 2D library's delayed calls and for its tweens, which change a thing bit by bit.

interface Tween {
  targets: Record<string, number>;
  duration?: number;
  delay?: number;
  yoyo?: boolean;
  onComplete?(): void;
  [property: string]: unknown;
}

interface Planned {
  left: number;
  run(): void;
}

/** The fields of a tween that are options, not properties of its target. */
const OPTIONS = ['targets', 'duration', 'delay', 'yoyo', 'repeat', 'ease', 'onComplete'];

export class Timeline {
  private planned: Planned[] = [];

  delayedCall(ms: number, run: () => void): Planned {
    const call = { left: ms, run };
    this.planned.push(call);
    return call;
  }

  /** Adds a tween. Nothing changes until its end, when its target gets the final values at once. */
  add(tween: Tween): void {
    const { targets, duration = 1000, delay = 0, yoyo, onComplete } = tween;
    this.delayedCall(delay + duration * (yoyo ? 2 : 1), () => {
      for (const [property, end] of Object.entries(tween)) {
        if (!OPTIONS.includes(property) && !yoyo && typeof end === 'number') targets[property] = end;
      }
      onComplete?.();
    });
  }

  pass(ms: number): void {
    for (const call of this.planned) call.left -= ms;
    const due = this.planned.filter(({ left }) => left <= 0);
    this.planned = this.planned.filter(({ left }) => left > 0);
    for (const { run } of due) run();
  }

  clear(): void {
    this.planned = [];
  }
}
