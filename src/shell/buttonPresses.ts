// Lets a button feel every press of a small hand. A browser sends no click for a finger that stays a little
// long, slides about or shares the glass with another one, such as the thumb that holds the tablet.

const CLICK_WAIT_MS = 300;
/** A finger that stays longer rests. */
const LONGEST_PRESS_MS = 3000;

interface Press {
  pointerId: number;
  button: HTMLButtonElement;
  since: number;
}

export function watchButtonPresses(): void {
  /** Only the finger that came last presses; those before it hold the tablet. */
  let press: Press | null = null;
  const waiting = new WeakMap<HTMLButtonElement, number>();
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

function buttonAround(target: EventTarget | null): HTMLButtonElement | null {
  return target instanceof Element ? target.closest('button') : null;
}
