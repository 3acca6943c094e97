// Small children tap twice and drum on: what has just come to lie under their fingers hears none of them for a moment,
// and then only a tap of its own.

import { Pats } from '../core/Pats';

/** For so long a new dialog hears no finger, nor does the map after a game, or a game after a dialog. */
export const ARRIVING_MS = 600;
const GLANCE_MS = 50;

const pats = new Pats();

export function watchPats(): void {
  const at = ({ clientX, clientY }: PointerEvent) => ({ x: clientX, y: clientY });
  window.addEventListener('pointerdown', event => pats.down(at(event)), { capture: true });
  window.addEventListener('pointerup', event => pats.up(at(event)), { capture: true });
}

/** Calls back once the child has seen for so long what is there now, and pats no more. */
export function afterArrival(settle: () => void, ms = ARRIVING_MS): void {
  const wait = () => (pats.expected ? setTimeout(wait, GLANCE_MS) : settle());
  // Counted from when it can be seen: a slow tablet may take its time.
  requestAnimationFrame(() => setTimeout(wait, ms));
}

/** For what one button opens and closes: tells whether it has only just opened, so that another tap leaves it open. */
export function justOpened(): () => boolean {
  let isNew = true;
  afterArrival(() => {
    isNew = false;
  });
  return () => isNew;
}

const latest = new WeakMap<HTMLElement, () => void>();

/** The style sheets keep fingers away from what arrives; the keyboard may have it at once. */
export function arrive(surface: HTMLElement, ms?: number): void {
  const settle = () => {
    if (latest.get(surface) === settle) surface.classList.remove('arriving');
  };
  latest.set(surface, settle);
  surface.classList.add('arriving');
  afterArrival(settle, ms);
}
