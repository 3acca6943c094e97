// Keeps small children out of the settings: three numbers, written as words, must be tapped in order.

import { escapeHtml } from '../../core/escapeHtml';
import { inlineIcon } from '../../core/icons';
import { playTone } from '../../core/sound';
import { formatNumber, mainText, pickText, translations } from '../../i18n';
import { openDialog } from './dialog';
import { openSettingsDialog } from './settingsDialog';

const CODE_LENGTH = 3;
const DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const DIGIT_WORDS = translations('main.f5e92f7f38aa');

function drawCode(): number[] {
  const code = new Set<number>();
  while (code.size < CODE_LENGTH) code.add(1 + Math.floor(Math.random() * DIGITS.length));
  return [...code];
}

export function openParentsGate(): void {
  const code = drawCode();
  const digitWords = pickText(DIGIT_WORDS);
  const words = code.map(digit => digitWords[digit - 1]).join(', ');
  const modal = openDialog(
    `<div class="modal-scroll">
      <div class="modal-symbol">${inlineIcon('leaf', 36)}</div>
      <h2 id="modal-title">${escapeHtml(mainText('grownup'))}</h2>
      <p class="gate-hint">${escapeHtml(mainText('gateHint'))}</p>
      <p class="gate-code">${escapeHtml(words)}</p>
      <div class="gate-dots" aria-hidden="true">${'<span></span>'.repeat(CODE_LENGTH)}</div>
      <div class="gate-keys" role="group" aria-label="${escapeHtml(mainText('gateKeys'))}">
        ${DIGITS.map(digit => `<button class="gate-key" type="button" data-digit="${digit}">${escapeHtml(formatNumber(digit))}</button>`).join('')}
      </div>
    </div>`,
    'gate-modal',
  );
  const dots = [...modal.querySelectorAll('.gate-dots span')];
  const keys = modal.querySelector<HTMLElement>('.gate-keys')!;
  let position = 0;
  keys.addEventListener('click', event => {
    const key = (event.target as Element).closest<HTMLElement>('.gate-key');
    if (!key) return;
    if (Number(key.dataset.digit) === code[position]) {
      dots[position].classList.add('on');
      position++;
      if (position === CODE_LENGTH) openSettingsDialog();
      return;
    }
    position = 0;
    for (const dot of dots) dot.classList.remove('on');
    keys.classList.remove('wrong');
    // Reading the layout restarts the animation with which the keys shake.
    void keys.offsetWidth;
    keys.classList.add('wrong');
    playTone(220, 0.15);
  });
}
