// The sticker book, "My treasures": a page for each island, with a place for each of its stickers.

import { MAIN_ISLAND_ACTIVITY_IDS, UNDERWATER_KINGDOM_ACTIVITY_IDS } from '../../core/activityIds';
import { counters } from '../../core/counters';
import { escapeHtml } from '../../core/escapeHtml';
import { controlPicture, inlineIcon } from '../../core/icons';
import { settings } from '../../core/settings';
import { mainText, pickText, translations } from '../../i18n';
import { PACK_ISLANDS } from '../../islands';
import { activityIcon, activityName } from '../activityNames';
import { breakable } from '../longNames';
import { element, shell } from '../state';
import { openDialog } from './dialog';

const NEXT_ISLAND = translations('main.34c1ff75a76d');

interface BookPage {
  name: string;
  ids: readonly string[];
}

function bookPages(): BookPage[] {
  return [
    { name: mainText('name'), ids: MAIN_ISLAND_ACTIVITY_IDS },
    { name: mainText('underwater'), ids: UNDERWATER_KINGDOM_ACTIVITY_IDS },
    ...PACK_ISLANDS.map(({ name, activities }) => ({
      name: pickText(name),
      ids: activities.map(({ id }) => id),
    })),
  ];
}

export function openStickerBook(): void {
  counters.control(shell.currentView, 'book');
  const pages = bookPages();
  shell.stickerBookPage = Math.min(shell.stickerBookPage, pages.length - 1);
  const { name, ids } = pages[shell.stickerBookPage];
  const text = mainText(settings.stickers.length > 0 ? 'collected' : 'empty');
  const turn = (className: string, label: string, picture: string, edge: number) =>
    `<button class="round ${className}" type="button" aria-label="${escapeHtml(label)}"
      ${shell.stickerBookPage === edge ? 'disabled' : ''}>${controlPicture(picture)}</button>`;
  const modal = openDialog(
    `<div class="modal-scroll" tabindex="0" role="region" aria-labelledby="modal-title">
      <div class="modal-symbol">${inlineIcon('book', 36)}</div>
      <h2 id="modal-title">${escapeHtml(mainText('book'))}</h2>
      <p>${escapeHtml(text)}</p>
      <div class="book-paging">
        ${turn('book-prev', mainText('back'), 'back', 0)}
        <b>${escapeHtml(breakable(name))}</b>
        ${turn('book-next', pickText(NEXT_ISLAND), 'next', pages.length - 1)}
      </div>
      <div class="treasures">${ids.map(treasure).join('')}</div>
      <small class="device-note">${escapeHtml(mainText('saved'))}</small>
    </div>`,
    'book-modal',
  );
  const turnBy = (className: string, step: number) => {
    modal.querySelector(`.${className}`)?.addEventListener('click', () => {
      shell.stickerBookPage += step;
      openStickerBook();
      // On the last page the button is disabled: then the page gets the focus, not the button that closes the book.
      const book = element('modal-root');
      const again = book.querySelector<HTMLElement>(`.${className}:enabled`);
      (again ?? book.querySelector<HTMLElement>('.modal-scroll'))?.focus();
    });
  };
  turnBy('book-prev', -1);
  turnBy('book-next', 1);
}

function treasure(id: string): string {
  const found = (settings.stickers as readonly string[]).includes(id);
  return `<div class="treasure${found ? ' found' : ''}">${activityIcon(id, 42)}
    <small>${escapeHtml(breakable(activityName(id)))}</small>${found ? inlineIcon('check', 16) : ''}</div>`;
}
