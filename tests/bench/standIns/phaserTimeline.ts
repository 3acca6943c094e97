// What the 2D library does later: delayed calls, and tweens that change a thing bit by bit.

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

const HOW = ['targets', 'duration', 'delay', 'yoyo', 'repeat', 'ease', 'onComplete'];

export class Timeline {
  private planned: Planned[] = [];

  delayedCall(ms: number, run: () => void): Planned {
    const call = { left: ms, run };
    this.planned.push(call);
    return call;
  }

  /** Only its end is lived through. */
  add(tween: Tween): void {
    const { targets, duration = 1000, delay = 0, yoyo, onComplete } = tween;
    this.delayedCall(delay + duration * (yoyo ? 2 : 1), () => {
      for (const [property, end] of Object.entries(tween)) {
        if (!HOW.includes(property) && !yoyo && typeof end === 'number') targets[property] = end;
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
