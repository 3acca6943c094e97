// Opens and closes dialogs, of which only one is open at a time. The open dialog has the keyboard focus, and the input
// of a running game beneath it is switched off.

import type Phaser from 'phaser';
import { counters } from '../../core/counters';
import { escapeHtml } from '../../core/escapeHtml';
import { controlPicture } from '../../core/icons';
import { mainText } from '../../i18n';
import { arrive, showNewView } from '../arriving';
import { releasePresses } from '../gamePresses';
import { element, shell } from '../state';

type DialogKind = 'book-modal' | 'gate-modal' | 'settings-modal' | 'language-modal' | 'reward-modal';

/** Which inputs of the running game were on before a dialog switched them off. */
interface SuspendedInput {
  game: Phaser.Game;
  enabled: boolean;
  scenes: { scene: Phaser.Scene; enabled: boolean }[];
}

/** A reward opens while the child may still be drumming: it ignores presses until its sticker is in the book. */
const REWARD_ARRIVING_MS = 1700;

let dialogReturnFocus: HTMLElement | null = null;
let suspended: SuspendedInput | null = null;

export function isDialogOpen(): boolean {
  return element('modal-root').childElementCount > 0;
}

/** Closes the dialog for Escape and the browser's Back, but not a reward that has only just opened. */
export function leaveDialog(): void {
  if (!element('modal-root').querySelector('.arriving .reward-modal')) closeDialog();
}

/** Opens a dialog in place of the present one. Its markup must have an element with the id "modal-title". */
export function openDialog(markup: string, kind: DialogKind): HTMLElement {
  const root = element('modal-root');
  const reward = kind === 'reward-modal';
  const replaces = isDialogOpen();
  const turnsPage = root.querySelector(`.${kind}`) !== null;
  counters.pause('dialog', true);
  suspendGameInput();
  if (!replaces) dialogReturnFocus = document.activeElement as HTMLElement | null;
  const closeButton = `<button class="round modal-close" type="button" aria-label="${escapeHtml(mainText('close'))}">${controlPicture('close')}</button>`;
  root.innerHTML = `
    <div class="scrim ${replaces ? 'replaced' : ''}">
      <section class="modal ${kind}" role="dialog" aria-modal="true" aria-labelledby="modal-title"
        ${reward ? 'aria-describedby="reward-description"' : ''}>${reward ? '' : closeButton}${markup}</section>
    </div>`;
  const scrim = root.firstElementChild as HTMLElement;
  if (!turnsPage) arrive(scrim, reward ? REWARD_ARRIVING_MS : undefined);
  watchPresses(scrim, reward);
  scrim.querySelector('.modal-close')?.addEventListener('click', closeDialog);
  scrim.querySelector<HTMLElement>(reward ? '.keep' : 'button')?.focus();
  return scrim.firstElementChild as HTMLElement;
}

/**
 * Closes the dialog at a press beside its card, but not if the press began on the card. This waits for the click, which
 * comes after the release, so that nothing beneath the dialog feels the press. The keyboard, which grown-ups use, works
 * at once, except in a reward.
 */
function watchPresses(scrim: HTMLElement, reward: boolean): void {
  const arriving = () => scrim.classList.contains('arriving');
  let beganBeside = false;
  const onDown = ({ target }: PointerEvent) => {
    // While the dialog arrives, the scrim also catches what is meant for the card.
    beganBeside = target === scrim && !arriving();
  };
  const onClick = (event: MouseEvent) => {
    const byKeyboard = event.detail === 0;
    if (byKeyboard && reward && arriving()) event.stopPropagation();
    else if (beganBeside && event.target === scrim) closeDialog();
  };
  scrim.addEventListener('pointerdown', onDown, { capture: true });
  scrim.addEventListener('click', onClick, { capture: true });
}

/** Closes the open dialog, if there is one. Either way the child sees a new view now. */
export function closeDialog(): void {
  counters.pause('dialog', false);
  element('modal-root').replaceChildren();
  const focus = dialogReturnFocus;
  dialogReturnFocus = null;
  if (focus?.isConnected) focus.focus();
  else if (focus) shell.islandMap?.map.canvas.focus({ preventScroll: true });
  restoreGameInput();
  showNewView();
}

function suspendGameInput(): void {
  const game = shell.activityGame;
  if (!game || suspended?.game === game) return;
  releasePresses(game);
  const scenes = game.scene.getScenes(true);
  suspended = {
    game,
    enabled: game.input.enabled,
    scenes: scenes.map(scene => ({ scene, enabled: scene.input.enabled })),
  };
  game.input.enabled = false;
  for (const { input } of scenes) input.enabled = false;
}

function restoreGameInput(): void {
  const record = suspended;
  suspended = null;
  if (!record || record.game !== shell.activityGame) return;
  record.game.input.enabled = record.enabled;
  for (const { scene, enabled } of record.scenes) if (scene.input) scene.input.enabled = enabled;
}
