// Small children tap twice, or drum on. So whatever has just appeared under their fingers ignores presses for a moment,
// and then until the child has stopped patting.

import { PAT } from '../core/Pats';
import { pagePats } from '../core/pagePats';

/** How long a new dialog ignores presses, and the map after a game. */
const ARRIVING_MS = 600;
/**
 * So soon after they see a new view nobody can press what is there. A busy page needs the time to hear what the hand did
 * meanwhile.
 */
const UNAIMED_MS = 200;
/** The longest wait for a patting hand. */
const LONGEST_PATTING_MS = 1500;
/** After a pat, the hand must be quiet for this long: a page that is busy with the new view hears the next one late. */
const PATTED_MS = 600;
/** How often to check whether the child still pats. */
const GLANCE_MS = 50;

/**
 * Calls `settle` once the new view has been visible for `ms` and the child has stopped patting. A child who taps
 * elsewhere has stopped, too, and wants to play.
 */
export function afterArrival(settle: () => void, ms = ARRIVING_MS): void {
  const tap = pagePats.taps;
  const wait = (patience: number) => {
    const patted = pagePats.follows && pagePats.taps === tap;
    const isQuiet = pagePats.silence(tap) >= (patted ? PATTED_MS : PAT.ms);
    if (!isQuiet && patience > 0) setTimeout(wait, GLANCE_MS, patience - GLANCE_MS);
    else settle();
  };
  // The time counts from the next frame, since a slow tablet may take long to draw it.
  requestAnimationFrame(() => setTimeout(wait, Math.max(ms, UNAIMED_MS), LONGEST_PATTING_MS));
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

/** For each surface the end of its latest arrival; those of earlier ones do nothing. */
const latest = new WeakMap<HTMLElement, () => void>();

/** Keeps presses away from a surface that has just appeared, by the class "arriving". The keyboard works at once. */
export function arrive(surface: HTMLElement, ms?: number): void {
  const settle = () => {
    if (latest.get(surface) === settle) surface.classList.remove('arriving');
  };
  latest.set(surface, settle);
  surface.classList.add('arriving');
  afterArrival(settle, ms);
}
