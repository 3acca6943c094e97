// Stands in for the things of a 2D scene, such as zones and texts. They have a place and a size, but no look.

import { Listeners } from './Listeners';

interface Place {
  x: number;
  y: number;
  width: number;
  height: number;
}

export class FlatThing extends Listeners {
  x: number;
  y: number;
  width: number;
  height: number;
  name = '';
  active = true;
  visible = true;
  rotation = 0;
  scaleX = 1;
  scaleY = 1;
  alpha = 1;
  depth = 0;
  input: { enabled: boolean } | null = null;
  parentContainer: FlatThing | null = null;
  inside: FlatThing[] = [];
  /** The style of a text, which only has to exist. */
  readonly style = {};
  onDestroy?: () => void;

  constructor(
    public scene: unknown,
    readonly type: string,
    place: Place,
  ) {
    super();
    this.x = place.x;
    this.y = place.y;
    this.width = place.width;
    this.height = place.height;
  }

  set scale(scale: number) {
    this.scaleX = this.scaleY = scale;
  }

  /** Whether a press at this point hits the thing. */
  covers({ x, y }: { x: number; y: number }): boolean {
    let [left, top, seen] = [this.x, this.y, this.visible];
    for (let around = this.parentContainer; around; around = around.parentContainer) {
      left += around.x;
      top += around.y;
      seen &&= around.visible;
    }
    const { width, height, input } = this;
    return Boolean(
      input?.enabled && seen && 2 * Math.abs(x - left) <= width && 2 * Math.abs(y - top) <= height,
    );
  }

  hold(things: FlatThing[]): this {
    for (const thing of things) {
      thing.onDestroy?.();
      thing.parentContainer = this;
    }
    this.inside.push(...things);
    return this;
  }

  destroy(): void {
    for (const thing of this.inside) thing.destroy();
    this.onDestroy?.();
    this.active = false;
    this.scene = undefined;
    this.removeAllListeners();
  }

  getBounds() {
    const { width, height } = this;
    const [left, top] = [this.x - width / 2, this.y - height / 2];
    return {
      contains: (x: number, y: number) => x >= left && x <= left + width && y >= top && y <= top + height,
    };
  }

  getWorldTransformMatrix() {
    return { tx: this.x, ty: this.y, scaleX: this.scaleX, scaleY: this.scaleY };
  }

  setInteractive(): this {
    this.input = { enabled: true };
    return this;
  }

  setPosition(x: number, y = x): this {
    return Object.assign(this, { x, y });
  }

  setSize(width: number, height: number): this {
    return Object.assign(this, { width, height });
  }

  setDisplaySize(width: number, height: number): this {
    return this.setSize(width, height);
  }

  setScale(scale: number): this {
    return Object.assign(this, { scaleX: scale, scaleY: scale });
  }

  setName(name: string): this {
    return Object.assign(this, { name });
  }

  setVisible(visible: boolean): this {
    return Object.assign(this, { visible });
  }

  setActive(active: boolean): this {
    return Object.assign(this, { active });
  }

  setDepth(depth: number): this {
    return Object.assign(this, { depth });
  }
}

/** The methods that only change a thing's look: they do nothing. */
const LOOKS = [
  ...['setAlpha', 'setOrigin', 'setRounded', 'setStrokeStyle', 'setFillStyle', 'setRotation', 'setAngle'],
  ...['setText', 'updateText', 'setData'],
];

for (const look of LOOKS) {
  Object.defineProperty(FlatThing.prototype, look, {
    value(this: FlatThing) {
      return this;
    },
  });
}

/** Makes the thing accept all drawing methods, which do nothing. */
export function drawing(thing: FlatThing): FlatThing {
  return new Proxy(thing, {
    get: (known, name, pen) => (name in known ? Reflect.get(known, name) : () => pen),
  });
}
