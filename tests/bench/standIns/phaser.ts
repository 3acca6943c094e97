// Stands in for the 2D library: the parts that the scenes use, which behave as in version 4. Its things are never
// drawn, but feel presses.

import { Listeners } from './Listeners';
import { drawing, FlatThing } from './phaserThings';
import { Timeline } from './phaserTimeline';

interface Point {
  x: number;
  y: number;
}

class Pointer {
  x = 0;
  y = 0;
  isDown = false;
  active = false;
  wasTouch = true;
  wasCanceled = false;
  identifier = 0;
  downTime = 0;
  moveTime = 0;
  upTime = 0;

  constructor(readonly id: number) {}
}

/** The number of fingers. The library's first pointer is the mouse, so there is one pointer more. */
const FINGERS = 10;

export class Scene {
  declare game: Game;
  declare events: Listeners;
  declare input: SceneInput;
  declare registry: Map<string, unknown>;
  declare tweens: Timeline;
  declare time: Timeline;
  declare children: { list: FlatThing[] };
  declare add: ReturnType<typeof adder>;
  declare cameras: unknown;
  declare textures: unknown;
  declare load: unknown;
  declare scene: { restart(): void };
  readonly sys: unknown;

  constructor(key: string) {
    this.sys = { settings: { key } };
  }

  preload?(): void;
  create?(data: unknown): void;
  update?(time: number, step: number): void;
}

class SceneInput extends Listeners {
  enabled = true;

  constructor(readonly manager: Game['input']) {
    super();
  }

  addPointer(): void {}
}

/** A game that runs a single scene. */
export class Game {
  readonly events = new Listeners();
  readonly registry = new Map<string, unknown>([['pixelDensity', 1]]);
  readonly renderer = {};
  readonly input = {
    enabled: true,
    pointers: Array.from({ length: FINGERS + 1 }, (_, id) => new Pointer(id)),
  };
  private restarts = false;

  constructor(
    readonly canvas: { width: number; height: number },
    readonly scene: Scene,
  ) {
    const { input, registry } = this;
    const camera = {
      getWorldPoint: (x: number, y: number) => ({ x, y }),
      setZoom: () => camera,
      centerOn: () => camera,
      setBackgroundColor: () => camera,
    };
    const children = { list: [] as FlatThing[] };
    const timeline = new Timeline();
    Object.assign(scene, {
      game: this,
      registry,
      children,
      tweens: timeline,
      time: timeline,
      events: new Listeners(),
      input: new SceneInput(input),
      add: adder(scene, children),
      cameras: { main: camera },
      textures: { exists: () => true },
      load: { image() {} },
      scene: {
        restart: () => {
          this.restarts = true;
        },
      },
    });
    this.create();
  }

  private create(): void {
    this.scene.preload?.();
    this.scene.create?.({});
  }

  /** Runs a frame. Like the library, it carries out a restart at the beginning of the next frame. */
  frame(time: number, step: number): void {
    const { scene } = this;
    if (this.restarts) {
      this.restarts = false;
      this.clear();
      this.create();
    }
    scene.events.emit('preupdate', time, step);
    scene.events.emit('update', time, step);
    scene.tweens.pass(step);
    scene.update?.(time, step);
    scene.events.emit('postupdate', time, step);
  }

  private clear(): void {
    const { scene } = this;
    scene.events.emit('shutdown');
    scene.tweens.clear();
    scene.input.removeAllListeners();
    for (const thing of [...scene.children.list]) thing.destroy();
  }

  // Fingers

  press(finger: number, at: Point): void {
    const pointer = this.input.pointers.find(({ id, active }) => id > 0 && !active);
    if (!pointer) return;
    const downTime = performance.now();
    Object.assign(pointer, at, {
      active: true,
      isDown: true,
      wasCanceled: false,
      identifier: finger,
      downTime,
    });
    this.tell('pointerdown', pointer);
  }

  move(finger: number, at: Point): void {
    const pointer = this.finger(finger);
    const moveTime = performance.now();
    if (pointer) this.tell('pointermove', Object.assign(pointer, at, { moveTime }));
  }

  lift(finger: number, wasCanceled = false): void {
    const pointer = this.finger(finger);
    const upTime = performance.now();
    if (pointer)
      this.tell('pointerup', Object.assign(pointer, { active: false, isDown: false, wasCanceled, upTime }));
  }

  /** A finger that is down. */
  finger(identifier: number): Pointer | undefined {
    return this.input.pointers.find(pointer => pointer.active && pointer.identifier === identifier);
  }

  /** Sends an event first to the topmost thing under the finger, then to the scene, unless the thing stops it. */
  private tell(event: string, pointer: Pointer): void {
    const { scene, input } = this;
    if (!input.enabled || !scene.input.enabled) return;
    const over = scene.children.list
      .flatMap(thing => [thing, ...thing.inside])
      .filter(thing => thing.covers(pointer))
      .sort((a, b) => b.depth - a.depth)
      .slice(0, 1);
    let goesOn = true;
    const data = {
      stopPropagation: () => {
        goesOn = false;
      },
    };
    for (const thing of over) thing.emit(event, pointer, 0, 0, data);
    if (goesOn) scene.input.emit(event, pointer, over);
  }
}

function adder(scene: Scene, children: { list: FlatThing[] }) {
  const add = (type: string, x = 0, y = 0, width = 0, height = 0) => {
    const thing = new FlatThing(scene, type, { x, y, width, height });
    children.list.unshift(thing);
    thing.onDestroy = () => {
      children.list = children.list.filter(other => other !== thing);
    };
    return thing;
  };
  return {
    rectangle: (x: number, y: number, width: number, height: number) => add('Rectangle', x, y, width, height),
    circle: (x: number, y: number, radius: number) => add('Arc', x, y, 2 * radius, 2 * radius),
    ellipse: (x: number, y: number, width: number, height: number) => add('Ellipse', x, y, width, height),
    image: (x: number, y: number) => add('Image', x, y),
    graphics: ({ x, y }: Point = { x: 0, y: 0 }) => drawing(add('Graphics', x, y)),
    text: (x: number, y: number, text: string) => add('Text', x, y, 10 * text.length, 20),
    container: (x: number, y: number, things: FlatThing[] = []) => add('Container', x, y).hold(things),
  };
}

export default { Game, Scene };
