// As much of a page as a game asks for: the place where it lies, the buttons over it, and what the device tells.

import type { Clock } from './clock';
import { Listeners } from './Listeners';

export interface Size {
  width: number;
  height: number;
}

interface Box extends Size {
  left: number;
  top: number;
}

export class PageElement extends Listeners {
  id = '';
  className = '';
  textContent = '';
  innerHTML = '';
  hidden = false;
  width = 0;
  height = 0;
  parentElement: PageElement | null = null;
  children: PageElement[] = [];
  readonly style: Record<string, unknown> = { setProperty() {} };
  readonly dataset: Record<string, string> = {};
  readonly classList = { add() {}, remove() {}, toggle: () => false, contains: () => false };

  constructor(private readonly boxOf: () => Box = () => ({ left: 0, top: 0, width: 0, height: 0 })) {
    super();
  }

  get isConnected(): boolean {
    return this.parentElement !== null;
  }

  setAttribute(): void {}
  removeAttribute(): void {}
  focus(): void {}
  setPointerCapture(): void {}
  releasePointerCapture(): void {}
  hasPointerCapture(): boolean {
    return true;
  }

  append(...children: PageElement[]): void {
    for (const child of children) {
      child.remove();
      child.parentElement = this;
      this.children.push(child);
    }
  }

  prepend(...children: PageElement[]): void {
    this.append(...children);
  }

  remove(): void {
    const { parentElement: parent } = this;
    if (parent) parent.children = parent.children.filter(child => child !== this);
    this.parentElement = null;
  }

  closest(selector: string): PageElement | null {
    return `#${this.id}` === selector ? this : (this.parentElement?.closest(selector) ?? null);
  }

  querySelector(): null {
    return null;
  }

  getBoundingClientRect() {
    const { left, top, width, height } = this.boxOf();
    return { left, top, width, height, x: left, y: top, right: left + width, bottom: top + height };
  }

  getContext(kind: string): unknown {
    return kind === '2d' ? drawsNothing(this) : null;
  }

  toDataURL(): string {
    return 'data:,';
  }
}

/** A canvas' ink that leaves no trace. */
function drawsNothing(canvas: PageElement): unknown {
  const picture = (width: number, height: number) => ({
    width,
    height,
    data: new Uint8ClampedArray(4 * width * height),
  });
  const ink: Record<string | symbol, unknown> = {
    canvas,
    createImageData: picture,
    getImageData: (_x: number, _y: number, width: number, height: number) => picture(width, height),
    measureText: (text: string) => ({ width: 10 * text.length }),
  };
  return new Proxy(ink, { get: (known, name) => (name in known ? known[name] : () => known) });
}

/** Where the buttons over a game lie, as the style sheets have them: home, look, sound, help. */
export function buttonsOver({ width, height }: Size): Box[] {
  const low = height <= 520;
  const round = low || width < 360 ? 50 : 56;
  const [edge, gap] = [12, 10];
  const [help, corner] = low ? [52, 8] : [round, 12];
  const button = (left: number, top: number, size: number) => ({ left, top, width: size, height: size });
  return [
    button(edge, edge, round),
    button(width - edge - 2 * round - gap, edge, round),
    button(width - edge - round, edge, round),
    button(width - corner - help, height - corner - help, help),
  ];
}

export class Page {
  readonly shell = new PageElement();
  readonly game = new PageElement(() => this.whole);
  readonly canvas = new PageElement(() => this.whole);
  readonly window: Listeners;
  readonly document: Listeners & { hidden: boolean; hasFocus(): boolean };
  constructor(
    public size: Size,
    clock: Clock,
    /** What the device keeps, by key. */
    private readonly kept: Map<string, string>,
  ) {
    this.shell.id = 'activity-shell';
    this.game.id = 'game';
    this.shell.append(this.game);
    this.game.append(this.canvas);
    const root = new PageElement();
    this.document = Object.assign(new Listeners(), {
      hidden: false,
      visibilityState: 'visible',
      documentElement: root,
      body: root,
      fonts: { check: () => true, load: async () => [], ready: Promise.resolve() },
      hasFocus: () => true,
      createElement: () => new PageElement(),
      getElementById: (id: string) => (id === 'game' ? this.game : null),
      querySelector: () => null,
      querySelectorAll: () => buttonsOver(this.size).map(box => new PageElement(() => box)),
      elementFromPoint: () => this.canvas,
    });
    this.window = Object.assign(new Listeners(), clock.globals, {
      devicePixelRatio: 1,
      document: this.document,
      matchMedia: () => ({ matches: false, addEventListener() {} }),
    });
  }

  /** What the game finds beside the language itself. */
  get globals(): Record<string, unknown> {
    const { window, document, kept } = this;
    return {
      window,
      document,
      location: { search: '', href: '' },
      addEventListener: window.addEventListener.bind(window),
      removeEventListener: window.removeEventListener.bind(window),
      dispatchEvent: window.dispatchEvent.bind(window),
      getComputedStyle: () => ({ getPropertyValue: () => '', paddingBottom: '0px' }),
      localStorage: {
        getItem: (key: string) => kept.get(key) ?? null,
        setItem: (key: string, value: string) => kept.set(key, value),
        removeItem: (key: string) => kept.delete(key),
      },
    };
  }

  hide(hidden: boolean): void {
    Object.assign(this.document, { hidden, visibilityState: hidden ? 'hidden' : 'visible' });
    this.document.dispatchEvent({ type: 'visibilitychange' });
  }

  private get whole(): Box {
    return { left: 0, top: 0, ...this.size };
  }
}
