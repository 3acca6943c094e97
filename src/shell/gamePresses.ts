// Lifts every finger from the running game, as when the system takes a touch away. While its input is switched
// off the game's library forgets that a finger was lifted, and the activity would wait for it for ever.

import type Phaser from 'phaser';
import { element } from './state';

/** The presses that are down on the game, by their id. */
const pressed = new Map<number, string>();

export function watchGamePresses(): void {
  const down = ({ pointerId, pointerType }: PointerEvent) => pressed.set(pointerId, pointerType);
  const up = ({ pointerId }: PointerEvent) => pressed.delete(pointerId);
  element('game').addEventListener('pointerdown', down, { capture: true });
  window.addEventListener('pointerup', up, { capture: true });
  window.addEventListener('pointercancel', up, { capture: true });
  // The library also tries to prevent what follows a cancelled touch: nothing does, and browsers complain.
  const settle = (event: Event) => Object.assign(event, { preventDefault: () => {} });
  element('game').addEventListener('touchcancel', settle, { capture: true });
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
