// A hand with real input, by the browser's driver: a mouse, or touches with several fingers.

import { setTimeout } from 'node:timers/promises';
import type { CDPSession, Page } from 'playwright-core';

export interface Point {
  x: number;
  y: number;
}

/** The time between a patting finger's touch and its lift, and from there to the next touch. */
const PAT_SECONDS = 0.08;
/** How far beside the middle a patting finger comes down, in pixels, each time on another side. */
const PAT_SLIPS = 20;

export class Hand {
  private fingers = new Map<number, Point>();
  private session: Promise<CDPSession> | undefined;

  constructor(
    private page: Page,
    private touch: boolean,
  ) {}

  async down({ x, y }: Point, finger = 0): Promise<void> {
    if (!this.touch) {
      await this.page.mouse.move(x, y);
      return this.page.mouse.down();
    }
    this.fingers.set(finger, { x, y });
    await this.send('touchStart');
  }

  async move({ x, y }: Point, finger = 0): Promise<void> {
    if (!this.touch) return this.page.mouse.move(x, y);
    this.fingers.set(finger, { x, y });
    await this.send('touchMove');
  }

  /** Lifts a finger and waits for the next frames, in which the game puts its controls in their new places. */
  async up(finger = 0): Promise<void> {
    await this.lift(finger);
    await this.frames(1);
  }

  /** Cancels all touches, as the system does when a call comes in. */
  async cancel(): Promise<void> {
    this.fingers.clear();
    await this.send('touchCancel');
  }

  async tap(point: Point, finger = 0): Promise<void> {
    await this.down(point, finger);
    await this.frames(1);
    await this.up(finger);
  }

  /** Taps quickly, again and again. A real hand doesn't wait for the page, however slowly that handles the touches. */
  async pat(at: Point, times: number): Promise<void> {
    const start = Date.now() / 1000;
    const sent: Promise<void>[] = [];
    const touch = async (type: 'touchStart' | 'touchEnd', place: Point, timestamp: number) => {
      await setTimeout(timestamp * 1000 - Date.now());
      sent.push(this.send(type, new Map([[0, place]]), timestamp));
    };
    for (let pat = 0; pat < times; pat++) {
      const side = (pat * 2 * Math.PI) / 3;
      const place = { x: at.x + PAT_SLIPS * Math.cos(side), y: at.y + PAT_SLIPS * Math.sin(side) };
      const timestamp = start + 2 * pat * PAT_SECONDS;
      await touch('touchStart', place, timestamp);
      await touch('touchEnd', place, timestamp + PAT_SECONDS);
    }
    await Promise.all(sent);
    await this.frames(1);
  }

  /** Presses at the first point, moves through the others in small steps, and lifts at the last. */
  async drag(points: readonly Point[], { steps = 8, finger = 0, lift = true } = {}): Promise<void> {
    let from = points[0];
    await this.down(from, finger);
    await this.frames(1);
    for (const to of points.slice(1)) {
      for (let step = 1; step <= steps; step++) {
        const part = step / steps;
        // Each move waits until the page has seen it.
        await this.move({ x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part }, finger);
      }
      from = to;
    }
    await this.frames(1);
    if (lift) await this.up(finger);
  }

  /** Waits for this many frames of the page. */
  frames(count: number): Promise<void> {
    return this.page.evaluate(async frames => {
      for (let frame = 0; frame < frames; frame++) await new Promise(requestAnimationFrame);
    }, count);
  }

  private async lift(finger: number): Promise<void> {
    if (!this.touch) return this.page.mouse.up();
    const lifted = this.fingers.get(finger);
    if (!lifted) return;
    this.fingers.delete(finger);
    // "touchEnd" lists the fingers that leave the glass, all other events list those that are down.
    await this.send('touchEnd', new Map([[finger, lifted]]));
  }

  private async send(
    type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel',
    fingers = this.fingers,
    timestamp?: number,
  ): Promise<void> {
    this.session ??= this.page.context().newCDPSession(this.page);
    const touchPoints = [...fingers].map(([id, point]) => ({ id, ...point }));
    await (await this.session).send('Input.dispatchTouchEvent', { type, touchPoints, timestamp });
  }
}
