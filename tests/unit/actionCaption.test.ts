import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { TextMap } from '../../src/i18n';

const page = vi.hoisted(() => ({
  speak: vi.fn(() => true),
  settings: { language: 'de', reducedMotion: false },
}));
vi.mock('../../src/core/sound', () => ({ speak: page.speak }));
vi.mock('../../src/core/settings', () => ({ settings: page.settings }));
vi.mock('../../src/i18n', () => ({
  pickText: (texts: TextMap) => texts[page.settings.language] ?? texts.en,
}));

/** The parts of an element that a caption uses. */
class FakeElement {
  className = '';
  textContent = '';
  drawn = 0;
  children: FakeElement[] = [];
  set innerHTML(_: string) {
    this.drawn++;
    this.children = [];
  }
  classList = {
    contains: (name: string) => this.className.split(' ').includes(name),
    add: (name: string) => {
      this.className += ` ${name}`;
    },
    remove: (name: string) => {
      this.className = this.className.replace(` ${name}`, '');
    },
  };
  append(child: FakeElement) {
    this.children.push(child);
  }
  querySelector() {
    return this.children[0] ?? null;
  }
  setAttribute() {}
  getBoundingClientRect() {}
  readonly moved: Record<string, string> = {};
  style = {
    setProperty: (name: string, value: string) => {
      this.moved[name] = value;
    },
  };
  offsetLeft = 195;
  offsetTop = 74;
  offsetWidth = 200;
  offsetHeight = 44;
  clientWidth = 390;
  clientHeight = 844;
}

const FRAME_MS = 16;

let game: FakeElement;
let helpIsOpen: boolean;
let showActionCaption: typeof import('../../src/activities/actionCaption').showActionCaption;
let keepCaptionClear: typeof import('../../src/activities/actionCaption').keepCaptionClear;
let holdCaption: typeof import('../../src/activities/actionCaption').holdCaption;
let say: typeof import('../../src/activities/actionCaption').say;

beforeEach(async () => {
  vi.useFakeTimers();
  vi.resetModules();
  vi.clearAllMocks();
  game = new FakeElement();
  helpIsOpen = false;
  vi.stubGlobal('document', {
    getElementById: () => game,
    createElement: () => new FakeElement(),
    querySelector: () => (helpIsOpen ? {} : null),
  });
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, FRAME_MS));
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
  ({ showActionCaption, holdCaption, keepCaptionClear, say } = await import(
    '../../src/activities/actionCaption'
  ));
});

const turn: TextMap = { en: 'Turn the wheel', de: 'Dreh das Rad' };
const caption = () => game.children[0];
const isShown = () => caption().classList.contains('show');

describe('the caption', () => {
  it('draws and says the same words once while they are up, and goes after the last call', () => {
    showActionCaption(turn, 'turn');
    vi.advanceTimersByTime(1000);
    showActionCaption(turn, 'turn');
    expect([caption().drawn, page.speak.mock.calls]).toEqual([1, [['Dreh das Rad']]]);
    vi.advanceTimersByTime(2199);
    expect(isShown()).toBe(true);
    vi.advanceTimersByTime(1);
    expect(isShown()).toBe(false);
  });

  it.each([
    [5000, 1],
    [7000, 2],
  ])('shown again after %d ms it has been said %d times', (pause, times) => {
    showActionCaption(turn);
    vi.advanceTimersByTime(pause);
    showActionCaption(turn);
    expect([caption().drawn, page.speak.mock.calls.length]).toEqual([2, times]);
  });

  it('does not ask again for what a waiting child has heard and done', () => {
    say('Dreh das Rad');
    vi.advanceTimersByTime(3000);
    showActionCaption(turn);
    expect([caption().drawn, page.speak.mock.calls.length]).toEqual([1, 1]);
  });

  it('says other words at once, in English where the language has none', () => {
    showActionCaption(turn, 'turn');
    showActionCaption({ en: 'Tap' }, 'tap');
    expect(page.speak.mock.calls).toEqual([['Dreh das Rad'], ['Tap']]);
    vi.advanceTimersByTime(FRAME_MS);
    expect(caption().className).toBe('action-caption tap show');
  });

  it('lets a sentence end although its button and the answer to a press take turns', () => {
    const early: TextMap = { en: 'Open the wheels first' };
    for (let press = 0; press < 20; press++) {
      showActionCaption(turn, 'turn');
      showActionCaption(early);
      vi.advanceTimersByTime(250);
    }
    expect(page.speak.mock.calls).toEqual([['Dreh das Rad'], ['Open the wheels first']]);
  });

  it('is silent under the help and tries again where no voice spoke', () => {
    helpIsOpen = true;
    showActionCaption(turn);
    expect(page.speak).not.toHaveBeenCalled();
    helpIsOpen = false;
    page.speak.mockReturnValueOnce(false);
    vi.advanceTimersByTime(2300);
    showActionCaption(turn);
    vi.advanceTimersByTime(2300);
    showActionCaption(turn);
    expect(page.speak).toHaveBeenCalledTimes(2);
  });

  it('lets no press wait until its place is found', () => {
    const look = vi.fn(() => []);
    const end = keepCaptionClear(look);
    showActionCaption(turn);
    showActionCaption(turn);
    expect([look.mock.calls.length, caption().drawn, isShown()]).toEqual([0, 1, false]);
    vi.advanceTimersByTime(FRAME_MS);
    expect([look.mock.calls.length, isShown()]).toEqual([1, true]);
    end();
  });

  it('makes room for what comes to be next under it, and stays there', () => {
    const seen = [{ x: 195, y: 400, width: 80, height: 80 }];
    const end = keepCaptionClear(() => seen);
    showActionCaption(turn);
    vi.advanceTimersByTime(FRAME_MS);
    expect(caption().moved).toEqual({ '--aside': '0px', '--lower': '0px' });
    seen.push({ x: 195, y: 120, width: 60, height: 60 });
    vi.advanceTimersByTime(300);
    const { moved } = caption();
    const top = 74 + Number.parseFloat(moved['--lower']);
    expect(top + 44 <= 90 || top >= 150).toBe(true);
    const before = { ...moved };
    seen.pop();
    vi.advanceTimersByTime(300);
    expect(caption().moved).toEqual(before);
    end();
  });

  it('finds its place anew in a window that has changed', () => {
    const end = keepCaptionClear(() => [{ x: 195, y: 96, width: 80, height: 80 }]);
    showActionCaption(turn);
    vi.advanceTimersByTime(FRAME_MS);
    expect(Number.parseFloat(caption().moved['--lower'])).not.toBe(0);
    end();
    Object.assign(game, { clientWidth: 844, clientHeight: 390 });
    Object.assign(caption(), { offsetLeft: 422 });
    keepCaptionClear(() => []);
    vi.advanceTimersByTime(FRAME_MS);
    expect([isShown(), caption().moved]).toEqual([true, { '--aside': '0px', '--lower': '0px' }]);
  });

  it('stays up during a gesture but does not come back by it', () => {
    showActionCaption(turn);
    vi.advanceTimersByTime(2100);
    holdCaption();
    vi.advanceTimersByTime(1799);
    expect(isShown()).toBe(true);
    vi.advanceTimersByTime(1);
    expect(isShown()).toBe(false);
    holdCaption();
    expect(isShown()).toBe(false);
  });
});
