// The shell's keys: Escape leads one step back, and Tab stays inside an open dialog. Holding Escape or Enter down
// counts as one press.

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

export function startKeyboard(): void {
  document.addEventListener('keydown', onShellKey);
  document.addEventListener('click', giveUpFocus);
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

function onShellKey(event: KeyboardEvent): void {
  if (event.key === 'Escape' && !event.repeat) stepBack();
  if (event.key === 'Tab' && isDialogOpen()) keepFocusInDialog(event);
  if (event.key === 'Enter' && event.repeat) event.preventDefault();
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
