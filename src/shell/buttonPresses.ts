// Lets a button feel every press of a small hand. A browser sends no click for a finger that stays long, slides
// about or shares the glass with another one, such as the thumb that holds the tablet.

const CLICK_WAIT_MS = 300;

export function watchButtonPresses(): void {
  const pressed = new Map<number, HTMLButtonElement>();
  const waiting = new WeakMap<HTMLButtonElement, number>();
  const answered = new WeakSet<HTMLButtonElement>();
  const listen = <K extends keyof WindowEventMap>(type: K, listener: (event: WindowEventMap[K]) => void) =>
    window.addEventListener(type, listener, { capture: true });

  listen('pointerdown', ({ pointerId, pointerType, target }) => {
    const button = buttonAround(target);
    if (!button) return;
    answered.delete(button);
    if (pointerType !== 'mouse') pressed.set(pointerId, button);
  });
  listen('pointercancel', ({ pointerId }) => pressed.delete(pointerId));
  listen('pointerup', ({ pointerId, clientX, clientY }) => {
    const button = pressed.get(pointerId);
    pressed.delete(pointerId);
    if (!button) return;
    const answer = () => {
      if (buttonAround(document.elementFromPoint(clientX, clientY)) !== button) return;
      button.click();
      answered.add(button);
    };
    clearTimeout(waiting.get(button));
    waiting.set(button, window.setTimeout(answer, CLICK_WAIT_MS));
  });
  listen('click', event => {
    const button = buttonAround(event.target);
    if (!button) return;
    clearTimeout(waiting.get(button));
    // On a busy device the browser's own click may come after all. One from the keyboard has no detail.
    if (event.detail > 0 && answered.delete(button)) event.stopImmediatePropagation();
  });
}

/** The names on the map are left out: they move with the fingers that drag and zoom it. */
function buttonAround(target: EventTarget | null): HTMLButtonElement | null {
  return target instanceof Element ? target.closest<HTMLButtonElement>('button:not(.landmark)') : null;
}
