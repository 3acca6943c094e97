// The pats on the page, whatever lies under them. What has just appeared asks whether the child still pats.

import { Pats } from './Pats';

/** In pixels. The page's buttons are wide, and a hand that drums on one scatters. */
const REACH = 48;

export const pagePats = new Pats(REACH);

/** Must listen before the map does, which asks about the very press that it hears. */
export function watchPagePats(): void {
  pagePats.forget();
  const at = ({ clientX, clientY }: PointerEvent) => ({ x: clientX, y: clientY });
  const onDown = (event: PointerEvent) => {
    // A press that a caption passes on to the map (`passThrough`) was counted when it began.
    if (event.isTrusted) pagePats.down(event.pointerId, at(event), event.timeStamp, buttonAt(event));
  };
  const onUp = (event: PointerEvent) => pagePats.up(event.pointerId, at(event), event.timeStamp);
  window.addEventListener('pointerdown', onDown, { capture: true });
  window.addEventListener('pointerup', onUp, { capture: true });
}

/** The name of the round button there: two fingers that drum side by side on it press it once. */
function buttonAt({ target }: PointerEvent): string | undefined {
  const button = (target as Element | null)?.closest?.('.round');
  return button?.id || button?.className;
}
