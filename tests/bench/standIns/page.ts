// Stands in for the page: just as much of its elements, events and storage as a game uses.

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
  readonly style: Record<string, unknown> = {
    setProperty: (name: string, value: string) => {
      this.style[name] = value;
    },
  };
  readonly dataset: Record<string, string> = {};
  readonly classList = {
    contains: (name: string) => this.className.split(' ').includes(name),
    add: (name: string) => {
      this.classList.remove(name);
      this.className += ` ${name}`;
    },
    remove: (name: string) => {
      this.className = this.className
        .split(' ')
        .filter(one => one !== name)
        .join(' ');
    },
    toggle: () => false,
  };

  constructor(public boxOf: () => Box = () => ({ left: 0, top: 0, width: 0, height: 0 })) {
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

  /** Finds a child by the class at the end of the selector. */
  querySelector(selector: string): PageElement | null {
    const [, name] = selector.match(/\.([\w-]+)$/) ?? [];
    return this.children.find(({ classList }) => classList.contains(name)) ?? null;
  }

  get lastElementChild(): PageElement | null {
    return this.children.at(-1) ?? null;
  }

  get clientWidth(): number {
    return this.boxOf().width;
  }

  get clientHeight(): number {
    return this.boxOf().height;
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

/** A canvas context that draws nothing. */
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

/** The places of the buttons over a game, as in the style sheets: home, look-around, sound and help. */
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

/** The caption, with about the size and place that the style sheet gives it. Its own moves aside aren't included. */
class Caption extends PageElement {
  constructor(private readonly page: Page) {
    super();
  }

  private get low(): boolean {
    return this.page.size.height <= 520;
  }

  get offsetLeft(): number {
    return this.page.size.width / 2;
  }

  get offsetTop(): number {
    return this.low ? 64 : 74;
  }

  private get letters(): { size: number; width: number } {
    const size = this.low ? 17 : Math.min(23, Math.max(18, 0.026 * this.page.size.width));
    return { size, width: 0.56 * size * (this.children.at(-1)?.textContent.length ?? 0) };
  }

  private get most(): number {
    return Math.min(520, this.page.size.width - 32);
  }

  get offsetWidth(): number {
    return Math.min(this.most, this.letters.width + 78);
  }

  get offsetHeight(): number {
    const { size, width } = this.letters;
    return 14 + Math.max(this.low ? 28 : 34, 1.2 * size * Math.ceil(width / (this.most - 78)));
  }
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
    /** What is stored on the device, by key. */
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
      createElement: (kind: string) => (kind === 'p' ? new Caption(this) : new PageElement()),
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

  /** The globals that a browser has and Node lacks. */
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
