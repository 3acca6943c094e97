// Opens the map in Node, without a browser, and moves it with fingers, a mouse and keys. Only one map can be open at a
// time, since it replaces the page, the clock and the random numbers for all code.

import { watchPagePats } from '../../src/core/pagePats';
import { settings } from '../../src/core/settings';
import { seededRandom } from '../../src/world/kit/random';
import { MAP_STOPS } from '../../src/world/layout';
import { hit } from '../../src/world/map/hits';
import { type MapCallbacks, WorldMap } from '../../src/world/map/WorldMap';
import type { Point } from './openGame';
import { Clock } from './standIns/clock';
import { Page, PageElement, type Size } from './standIns/page';
import { replaceGlobals } from './standIns/replaceGlobals';

const FRAME_MS = 1000 / 60;
/** The pointer id of the mouse. Those from 1 on are fingers. */
const MOUSE = 0;

interface OpenMapOptions extends Size {
  /** A phone or a tablet, where the child goes from island to island. */
  touch?: boolean;
  calm?: boolean;
}

export class OpenMap {
  map!: WorldMap;
  /** The places that were chosen, in order. */
  readonly selected: string[] = [];
  /** The places whose labels are visible. */
  readonly labelled = new Set<string>();
  /** How long a busy page takes to hear that a finger has lifted, in ms. */
  late = 0;
  private readonly clock = new Clock();
  private readonly page: Page;
  private readonly element = new PageElement(() => ({ left: 0, top: 0, ...this.page.size }));
  private resized = () => {};
  readonly places = MAP_STOPS.map(({ id }) => id);
  private readonly giveBack: () => void;

  static async open(options: OpenMapOptions): Promise<OpenMap> {
    const sea = new OpenMap(options);
    const callbacks: MapCallbacks = {
      select: id => sea.selected.push(id),
      onView() {},
      hover() {},
      position: (id, _x, _y, visible) => (visible ? sea.labelled.add(id) : sea.labelled.delete(id)),
    };
    sea.map = await WorldMap.create(sea.element as unknown as HTMLElement, callbacks);
    sea.canvas.getBoundingClientRect = () => sea.element.getBoundingClientRect();
    sea.run(300);
    return sea;
  }

  private constructor({ width, height, touch = false, calm = false }: OpenMapOptions) {
    this.page = new Page({ width, height }, this.clock, new Map());
    settings.reducedMotion = calm;
    this.element.boxOf = () => ({ left: 0, top: 0, ...this.page.size });
    const outer = this;
    class ResizeObserver {
      constructor(resized: () => void) {
        outer.resized = resized;
      }
      observe() {}
      disconnect() {}
    }
    this.giveBack = replaceGlobals({
      ...this.page.globals,
      ...this.clock.globals,
      requestAnimationFrame: (draw: (now: number) => void) =>
        this.clock.globals.setTimeout(() => draw(this.clock.now), FRAME_MS),
      ResizeObserver,
      matchMedia: () => ({ matches: touch }),
      chance: seededRandom(1),
    });
    watchPagePats();
  }

  private get canvas(): PageElement {
    return this.map.canvas as unknown as PageElement;
  }

  get state() {
    return this.map.navigationState;
  }

  enter(id: string): void {
    if (id === 'main') this.map.enterIsland();
    else if (id === 'reef') this.map.enterKingdom();
    else this.map.enterExtra(id);
  }

  visit(id: string): void {
    this.enter(id);
    this.rest();
  }

  leave(): void {
    this.map.go('sea');
    this.rest();
  }

  /** Where an island is on the screen. */
  shown(id: string): Point {
    const { position } = this.map.future.find(place => place.id === id)!.object;
    return this.map.projectPoint(position.x, position.y, position.z);
  }

  /** What a press at this point would choose. */
  under({ x, y }: Point, pointerType: 'mouse' | 'touch'): string | null {
    return hit(this.map, { clientX: x, clientY: y, pointerType } as PointerEvent);
  }

  /** Lets time pass, frame by frame. */
  run(ms: number): void {
    this.clock.pass(ms);
  }

  /** Lets time pass until the camera stands still. */
  rest(): void {
    do this.run(100);
    while (this.state.busy || this.state.settling);
  }

  // Fingers from 1 on, and the mouse

  press({ x, y }: Point, finger = 1): void {
    this.tell('pointerdown', x, y, finger, 1);
  }

  move({ x, y }: Point, finger = 1, buttons = 1): void {
    this.tell('pointermove', x, y, finger, buttons);
  }

  lift({ x, y }: Point, finger = 1): void {
    const lifted = performance.now();
    this.clock.pass(this.late);
    this.tell('pointerup', x, y, finger, 0, lifted);
  }

  cancel(finger = 1): void {
    this.tell('pointercancel', 0, 0, finger, 0);
  }

  tap(at: Point, finger = 1): void {
    this.press(at, finger);
    this.run(50);
    this.lift(at, finger);
  }

  drag(from: Point, to: Point, { finger = 1, ms = 300 } = {}): void {
    this.press(from, finger);
    const steps = Math.ceil(ms / FRAME_MS);
    for (let step = 1; step <= steps; step++) {
      this.run(FRAME_MS);
      const part = step / steps;
      this.move({ x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part }, finger);
    }
    this.lift(to, finger);
  }

  wheel(deltaX: number, deltaY: number, more: Partial<WheelEvent> = {}): void {
    const { width, height } = this.page.size;
    this.send('wheel', { deltaX, deltaY, clientX: width / 2, clientY: height / 2, ...more });
  }

  key(key: string, more: Partial<KeyboardEvent> = {}): void {
    this.send('keydown', { key, ...more });
  }

  turn(width: number, height: number): void {
    this.page.size = { width, height };
    this.resized();
  }

  private tell(
    type: string,
    clientX: number,
    clientY: number,
    finger: number,
    buttons: number,
    timeStamp = performance.now(),
  ): void {
    const pointerType = finger === MOUSE ? 'mouse' : 'touch';
    const event = { clientX, clientY, pointerId: finger, pointerType, button: 0, buttons, timeStamp };
    const isPrimary = finger <= 1;
    this.page.window.dispatchEvent({ type, ...event, isPrimary, isTrusted: true } as never);
    this.send(type, event);
  }

  private send(type: string, event: object): void {
    this.canvas.dispatchEvent({ type, preventDefault() {}, ...event } as never);
  }

  /** Closes the map, and restores all that it has replaced. */
  close(): void {
    this.map.dispose();
    this.giveBack();
  }
}
