// Makes buttons answer every press of a small hand. Browsers send no click for a finger that stays a little too long,
// slides about, or comes while another finger is down, such as the thumb that holds the tablet. Such presses are
// clicked from here.

/** How long to wait for the browser's own click. */
const CLICK_WAIT_MS = 300;
/** A finger that stays longer than this is resting, not pressing. */
const LONGEST_PRESS_MS = 3000;

interface Press {
  pointerId: number;
  button: HTMLButtonElement;
  since: number;
}

export function watchButtonPresses(): void {
  /** The press of the latest finger. Fingers that were down before it only hold the tablet. */
  let press: Press | null = null;
  /** The timers that wait for the browser's own click. */
  const waiting = new WeakMap<HTMLButtonElement, number>();
  /** The buttons whose last press was clicked from here. */
  const answered = new WeakSet<HTMLButtonElement>();
  const listen = <K extends keyof WindowEventMap>(type: K, listener: (event: WindowEventMap[K]) => void) =>
    window.addEventListener(type, listener, { capture: true });

  listen('pointerdown', ({ pointerId, pointerType, target, timeStamp }) => {
    press = null;
    const button = buttonAround(target);
    if (!button) return;
    answered.delete(button);
    if (pointerType !== 'mouse') press = { pointerId, button, since: timeStamp };
  });
  listen('pointercancel', ({ pointerId }) => {
    if (press?.pointerId === pointerId) press = null;
  });
  listen('pointerup', ({ pointerId, clientX, clientY, timeStamp }) => {
    if (press?.pointerId !== pointerId) return;
    const { button, since } = press;
    press = null;
    if (timeStamp - since > LONGEST_PRESS_MS) return;
    // Whoever drums on would otherwise put off the click again and again.
    if (waiting.has(button)) return;
    const answer = () => {
      waiting.delete(button);
      if (buttonAround(document.elementFromPoint(clientX, clientY)) !== button) return;
      button.click();
      answered.add(button);
    };
    waiting.set(button, window.setTimeout(answer, CLICK_WAIT_MS));
  });
  listen('click', event => {
    const button = buttonAround(event.target);
    if (!button) return;
    clearTimeout(waiting.get(button));
    waiting.delete(button);
    // On a busy device the browser's own click may still come: drop it. A click by the keyboard has the detail 0.
    if (event.detail > 0 && answered.delete(button)) event.stopImmediatePropagation();
  });
}

function buttonAround(target: EventTarget | null): HTMLButtonElement | null {
  return target instanceof Element ? target.closest('button') : null;
}
