// The door through which presses reach the running game: of a mouse only its first button plays, new presses can be
// kept out, and those that are down lifted, as when the system takes a touch away.

import type Phaser from 'phaser';
import { element, shell } from './state';

const FIRST_BUTTON = 1;

/** The presses that are down on the game, by their id. */
const pressed = new Map<number, string>();

export function watchGamePresses(): void {
  const down = ({ pointerId, pointerType }: PointerEvent) => {
    pressed.set(pointerId, pointerType);
    // WebKit on a tablet gives a page the focus for a tap that is left to the browser, and the game keeps every touch
    // for itself: once lost, the focus would never come back. Who touches the game is there.
    if (!document.hasFocus()) window.dispatchEvent(new Event('focus'));
  };
  const up = ({ pointerId }: PointerEvent) => pressed.delete(pointerId);
  element('game').addEventListener('pointerdown', down, { capture: true });
  window.addEventListener('pointerup', up, { capture: true });
  window.addEventListener('pointercancel', up, { capture: true });
  // The library also tries to prevent what follows a cancelled touch: nothing does, and browsers complain.
  const settle = (event: Event) => Object.assign(event, { preventDefault: () => {} });
  element('game').addEventListener('touchcancel', settle, { capture: true });
  for (const type of ['mousedown', 'touchstart']) {
    element('game').addEventListener(type, keepOut, { capture: true, passive: false });
  }
  for (const type of ['mousedown', 'mousemove', 'mouseup'] as const) {
    window.addEventListener(type, letFirstButtonIn, { capture: true });
  }
  element('activity-shell').addEventListener('contextmenu', event => event.preventDefault());
}

let isClosed = false;

/** No new press comes in until the door is opened again; those that are down play on. */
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

/** The library takes every button for a finger, and one that was released behind a menu for one that is still down. */
function letFirstButtonIn(event: MouseEvent): void {
  if (event.button > 0) return event.stopPropagation();
  const buttons = event.buttons & FIRST_BUTTON;
  Object.defineProperty(event, 'buttons', { value: buttons });
  const game = shell.activityGame;
  if (event.type === 'mousemove' && !buttons && game?.input.mousePointer?.isDown) releasePresses(game);
}

/** What the library reads of a release. */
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
 * Lifts every finger. While its input is switched off the library forgets that a finger was lifted, and the activity
 * would wait for it for ever.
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
