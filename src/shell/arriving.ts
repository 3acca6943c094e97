// Small children tap twice, or drum on. So whatever has just appeared under their fingers ignores the pats that still
// belong to what was there before. That goes by the touches' own time stamps: a slow tablet hears them late.

import { pagePats } from '../core/pagePats';

/** How long a new dialog ignores all presses, and the map after a game. */
const ARRIVING_MS = 600;
/** Who still pats so long after that means what is there now. */
const LONGEST_PATTING_MS = 1500;
/** No page is busy for so long. A press that seems to have waited longer has a wrong time stamp. */
const LONGEST_BUSY_MS = 10_000;

/** The newest view: the tap that led to it, from when on it hears presses, and until when not the pats after that tap. */
const newest = { tap: 0, from: 0, until: 0 };

/** Whether a press was meant for what was there before the newest view. */
function isLate({ timeStamp }: Event): boolean {
  if (performance.now() - timeStamp > LONGEST_BUSY_MS) return false;
  return timeStamp < newest.from || (timeStamp < newest.until && pagePats.goesOn(newest.tap, timeStamp));
}

/** Hides late presses from the page. Must listen right after `watchPagePats`, before all that can be pressed. */
export function watchLatePresses(): void {
  let late = false;
  const hear = (event: Event) => {
    // A click by the keyboard has the detail 0.
    if (event.type === 'click' && (event as MouseEvent).detail === 0) return;
    if (event.type === 'pointerdown') late = false;
    // The view may also change between a touch and its click.
    late ||= isLate(event);
    if (!late) return;
    event.stopImmediatePropagation();
    if (event.type !== 'click') return;
    // The browser itself would still follow a link or turn a switch.
    event.preventDefault();
    // The press ends here. A screen reader may begin the next one without a "pointerdown".
    late = false;
  };
  for (const type of ['pointerdown', 'touchstart', 'mousedown', 'click'])
    window.addEventListener(type, hear, { capture: true });
}

/**
 * Call this when another view appears. It hears no presses until it has been seen for `ms`. `seen` is called when its
 * first frame is drawn, which may take a slow tablet long.
 */
export function showNewView(ms = 0, seen?: () => void): void {
  Object.assign(newest, { tap: pagePats.taps, from: Infinity });
  const drawn = (now: number) => {
    Object.assign(newest, { from: now + ms, until: now + ms + LONGEST_PATTING_MS });
    seen?.();
  };
  requestAnimationFrame(() => requestAnimationFrame(drawn));
}

/**
 * For a button that switches something on and off, or leads one step back. Of a child's pats only the first counts,
 * since the next one would switch it back, or lead too far.
 */
export function firstOfPats(press: () => void): (click: Event) => void {
  /** The tap that has pressed the button. Beside another finger the click comes late, after some of the pats. */
  let heard = 0;
  return ({ timeStamp }) => {
    // The keyboard may press long after the last pat.
    if (heard === pagePats.taps && pagePats.expected(timeStamp)) return;
    heard = pagePats.taps;
    press();
  };
}

/** Keeps all presses away while a surface appears, and marks it by the class "arriving". The keyboard works at once. */
export function arrive(surface: HTMLElement, ms = ARRIVING_MS): void {
  surface.classList.add('arriving');
  showNewView(ms, () => setTimeout(() => surface.classList.remove('arriving'), ms));
}
