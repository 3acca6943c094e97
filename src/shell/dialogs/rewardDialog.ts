// The dialog for a new sticker, made for children who can't read: it shows the sticker, a little book that keeps it,
// and two pictures to choose from, play on or leave.

import type { ActivityId } from '../../core/activityIds';
import { escapeHtml } from '../../core/escapeHtml';
import { controlPicture, inlineIcon } from '../../core/icons';
import { mainText } from '../../i18n';
import { closeActivity, openActivity } from '../activityHost';
import { activityIcon } from '../activityNames';
import { shell } from '../state';
import { closeDialog, openDialog } from './dialog';

interface RewardTexts {
  title: string;
  description: string;
  keep: string;
  back: string;
}

export function rewardDialogContent(icon: string, { title, description, keep, back }: RewardTexts): string {
  const choice = (className: string, label: string, picture: string) =>
    `<button class="reward-choice ${className}" type="button" aria-label="${escapeHtml(label)}">${controlPicture(picture)}</button>`;
  return `<h2 id="modal-title" class="visually-hidden">${escapeHtml(title)}</h2>
    <p id="reward-description" class="visually-hidden">${escapeHtml(description)}</p>
    <div class="reward-medallion" aria-hidden="true">
      <div class="reward-symbol">${icon}</div>
      <div class="reward-saved">${inlineIcon('book', 27)}${inlineIcon('check', 14)}</div>
    </div>
    <div class="reward-choices">${choice('return', back, 'island')}${choice('keep', keep, 'play')}</div>`;
}

export function openRewardDialog(id: ActivityId): void {
  const modal = openDialog(
    rewardDialogContent(activityIcon(id, 76), {
      title: mainText('treasureTitle'),
      description: mainText('treasureText'),
      keep: mainText('keepPlaying'),
      back: mainText(shell.currentView === 'underwater' ? 'kingdomBack' : 'home'),
    }),
    'reward-modal',
  );
  const playing = shell.currentActivity === id;
  modal.querySelector('.keep')?.addEventListener('click', playing ? closeDialog : () => openActivity(id));
  modal.querySelector('.return')?.addEventListener('click', playing ? closeActivity : closeDialog);
}
