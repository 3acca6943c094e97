// The page's clock and timers. Time stands still until `pass` is called, and then passes as fast as the machine can.

interface Timer {
  id: number;
  at: number;
  every?: number;
  run(): void;
}

export class Clock {
  private timers: Timer[] = [];
  private count = 0;

  constructor(public now = 0) {}

  /** The global functions that replace the page's own. */
  readonly globals = {
    performance: { now: () => this.now, mark() {}, measure() {} },
    setTimeout: (run: (...values: unknown[]) => void, ms = 0, ...values: unknown[]) =>
      this.plan(() => run(...values), ms),
    setInterval: (run: () => void, ms = 0) => this.plan(run, ms, ms),
    clearTimeout: (id?: number) => this.cancel(id),
    clearInterval: (id?: number) => this.cancel(id),
    requestAnimationFrame: (run: (now: number) => void) => this.plan(() => run(this.now), 1),
    cancelAnimationFrame: (id?: number) => this.cancel(id),
  };

  /** How many timers are still to run. */
  get planned(): number {
    return this.timers.length;
  }

  /** Lets time pass, and runs each timer at its moment. */
  pass(ms: number): void {
    const end = this.now + ms;
    for (;;) {
      const due = this.timers.filter(({ at }) => at <= end).sort((a, b) => a.at - b.at || a.id - b.id)[0];
      if (!due) break;
      this.now = Math.max(this.now, due.at);
      if (due.every === undefined) this.cancel(due.id);
      else due.at += Math.max(1, due.every);
      try {
        due.run();
      } catch (error) {
        console.error(error);
      }
    }
    this.now = end;
  }

  private plan(run: () => void, ms: number, every?: number): number {
    const id = ++this.count;
    this.timers.push({ id, at: this.now + Math.max(0, ms), every, run });
    return id;
  }

  private cancel(id?: number): void {
    this.timers = this.timers.filter(timer => timer.id !== id);
  }
}
