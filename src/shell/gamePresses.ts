// All presses reach the running game through here. Of a mouse, only the first button counts. New presses can be kept
// out (`closeGameDoor`), and fingers that are down can be lifted (`releasePresses`).

import type Phaser from 'phaser';
import { element, shell } from './state';

const FIRST_BUTTON = 1;

/** The type of each pointer that is down on the game ("mouse", "touch" or "pen"), by its id. */
const pressed = new Map<number, string>();

export function watchGamePresses(): void {
  const down = ({ pointerId, pointerType }: PointerEvent) => {
    pressed.set(pointerId, pointerType);
    // On a tablet, WebKit gives the page the focus only for a tap that the page leaves to the browser, and the game
    // keeps all touches for itself. A focus once lost would never come back, and the game would stay paused. So a touch
    // of the game counts as focus.
    if (!document.hasFocus()) window.dispatchEvent(new Event('focus'));
  };
  const up = ({ pointerId }: PointerEvent) => pressed.delete(pointerId);
  element('game').addEventListener('pointerdown', down, { capture: true });
  window.addEventListener('pointerup', up, { capture: true });
  window.addEventListener('pointercancel', up, { capture: true });
  // The library calls `preventDefault` for a cancelled touch, too, which browsers answer with a warning.
  const settle = (event: Event) => Object.assign(event, { preventDefault: () => {} });
  element('game').addEventListener('touchcancel', settle, { capture: true });
  for (const type of ['mousedown', 'touchstart']) {
    element('game').addEventListener(type, keepOut, { capture: true, passive: false });
  }
  for (const type of ['mousedown', 'mousemove', 'mouseup'] as const) {
    window.addEventListener(type, letFirstButtonIn, { capture: true });
  }
  // A long press or a second button opens no menu of the browser, neither in a game nor elsewhere on the page.
  element('app').addEventListener('contextmenu', event => event.preventDefault());
}

let isClosed = false;

/** Keeps new presses out until `openGameDoor`. Fingers that are already down play on. */
export function closeGameDoor(): void {
  isClosed = true;
}

export function openGameDoor(): void {
  isClosed = false;
}

function keepOut(event: Event): void {
  if (!isClosed) return;
  event.stopPropagation();
  event.preventDefault();
}

/**
 * Hides all mouse buttons but the first from the library, which takes each for a finger. If the first was released
 * where the page couldn't see it, such as over a menu, it is released now.
 */
function letFirstButtonIn(event: MouseEvent): void {
  if (event.button > 0) return event.stopPropagation();
  const buttons = event.buttons & FIRST_BUTTON;
  Object.defineProperty(event, 'buttons', { value: buttons });
  const game = shell.activityGame;
  if (event.type === 'mousemove' && !buttons && game?.input.mousePointer?.isDown) releasePresses(game);
}

/** The fields that the library reads from the event of a release. */
interface Release {
  pageX: number;
  pageY: number;
  target: HTMLElement;
  timeStamp: number;
}
interface LibraryInput {
  onTouchCancel(event: { changedTouches: (Release & { identifier: number })[]; timeStamp: number }): void;
  onMouseUp(event: Release & { button: number; buttons: number }): void;
}

/**
 * Lifts every finger from the game as a cancelled press. Call it before the library's input is switched off: after that
 * it misses the release, and the activity would wait for it for ever.
 */
export function releasePresses(game: Phaser.Game): void {
  const { canvas, input } = game;
  for (const [pointerId, pointerType] of [...pressed]) {
    canvas.dispatchEvent(new PointerEvent('pointercancel', { pointerId, pointerType, bubbles: true }));
  }
  pressed.clear();

  const library = input as unknown as LibraryInput;
  const timeStamp = performance.now();
  const release = ({ event, identifier }: Phaser.Input.Pointer): Release => {
    const touches = [...((event as TouchEvent | undefined)?.changedTouches ?? [])];
    const last = touches.find(touch => touch.identifier === identifier) ?? (event as MouseEvent | undefined);
    return { pageX: last?.pageX ?? 0, pageY: last?.pageY ?? 0, target: canvas, timeStamp };
  };
  const { mousePointer, pointers } = input;
  const changedTouches = pointers
    .filter(pointer => pointer !== mousePointer && pointer.active)
    .map(pointer => ({ ...release(pointer), identifier: pointer.identifier }));
  if (changedTouches.length > 0) library.onTouchCancel({ changedTouches, timeStamp });
  if (mousePointer?.isDown) {
    mousePointer.wasCanceled = true;
    library.onMouseUp({ ...release(mousePointer), button: 0, buttons: 0 });
    mousePointer.wasCanceled = false;
  }
}
