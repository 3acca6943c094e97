// The shell's keys: Escape leads one step back, and Tab stays inside an open dialog. Holding Escape or Enter down
// counts as one press. A child's flat hand, which presses several keys at once, counts as none.

import { isDialogOpen } from './dialogs/dialog';
import { stepBack } from './navigation';
import { element } from './state';

const FOCUSABLE = [
  'button:enabled',
  'select:enabled',
  'input:enabled',
  'a[href]:not([tabindex="-1"])',
  '[tabindex="0"]',
].join();
/** These are pressed together with another key on purpose. */
const MODIFIERS = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock'];
/** A flat hand brings its keys down within this time. */
const HAND_MS = 80;
/** After a flat hand no key counts for so long, since the next hand may follow. */
const BANGING_MS = 1500;

export function startKeyboard(): void {
  window.addEventListener('keydown', keepHandsOut, { capture: true });
  window.addEventListener('keyup', keepHandsOut, { capture: true });
  document.addEventListener('keydown', onShellKey);
  document.addEventListener('keyup', onEscape);
  document.addEventListener('click', giveUpFocus);
}

/** The latest key, while it is down. */
let latest: KeyboardEvent | null = null;
/** When a flat hand last came down. */
let banged = Number.NEGATIVE_INFINITY;

/**
 * Keeps a banging child from pressing buttons, changing the language and leaving the game. Piano and map still hear the
 * keys.
 */
function keepHandsOut(event: KeyboardEvent): void {
  const { type, key, code, repeat, timeStamp } = event;
  if (MODIFIERS.includes(key)) return;
  if (type === 'keyup') {
    if (latest?.code === code) latest = null;
  } else if (!repeat) {
    if (latest && latest.code !== code && timeStamp - latest.timeStamp < HAND_MS) banged = timeStamp;
    latest = event;
  }
  if (timeStamp - banged < BANGING_MS) event.preventDefault();
}

/**
 * A button that a finger or the mouse has pressed gives up the focus. Otherwise a child's next Space or Enter would press
 * it again. The button that has opened a dialog keeps it, to get it back.
 */
function giveUpFocus(event: MouseEvent): void {
  const { activeElement: focused } = document;
  const byKeyboard = event.detail === 0;
  if (byKeyboard || isDialogOpen() || !(focused instanceof HTMLButtonElement)) return;
  if (event.composedPath().includes(focused)) focused.blur();
}

/** Whether Escape is down, and was the last key to come down. */
let escapes = false;

function onShellKey(event: KeyboardEvent): void {
  if (!event.repeat) escapes = event.key === 'Escape' && !event.defaultPrevented;
  if (event.defaultPrevented) return;
  if (event.key === 'Tab' && isDialogOpen()) keepFocusInDialog(event);
  if (event.key === 'Enter' && event.repeat) event.preventDefault();
}

/** Escape counts when it lifts. By then a flat hand has pressed other keys as well. */
function onEscape({ key }: KeyboardEvent): void {
  if (key !== 'Escape' || !escapes) return;
  escapes = false;
  stepBack();
}

function keepFocusInDialog(event: KeyboardEvent): void {
  const dialog = element('modal-root');
  const controls = [...dialog.querySelectorAll<HTMLElement>(FOCUSABLE)];
  const [edge, opposite] = event.shiftKey ? [controls[0], controls.at(-1)] : [controls.at(-1), controls[0]];
  // Between the controls the browser moves the focus itself. A press beside them has taken it out of the dialog.
  if (document.activeElement !== edge && dialog.contains(document.activeElement)) return;
  event.preventDefault();
  opposite?.focus();
}
