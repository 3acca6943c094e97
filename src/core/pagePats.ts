// The pats on the page, whatever lies under them. What has just appeared asks whether the child still pats.

import { Pats } from './Pats';

export const pagePats = new Pats();

/** Must listen before the map does, which asks about the very press that it hears. */
export function watchPagePats(): void {
  pagePats.forget();
  const at = ({ clientX, clientY }: PointerEvent) => ({ x: clientX, y: clientY });
  const onDown = (event: PointerEvent) => {
    // A press that a caption passes on to the map (`passThrough`) was counted when it began.
    if (event.isTrusted) pagePats.down(event.pointerId, at(event), event.timeStamp);
  };
  const onUp = (event: PointerEvent) => pagePats.up(event.pointerId, at(event), event.timeStamp);
  window.addEventListener('pointerdown', onDown, { capture: true });
  window.addEventListener('pointerup', onUp, { capture: true });
}
