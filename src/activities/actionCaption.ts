// Names the action that the child is doing, or should do next, at the top of the game area, and says it aloud.
// The page has one caption; it outlives the scenes.

import type { ScreenPoint } from '../core/screenPoint';
import { settings } from '../core/settings';
import { speak } from '../core/sound';
import { pickText, type TextMap } from '../i18n';
import type { ControlRect } from './ActivityStage';
import { captionPlace } from './captionPlace';

export type CaptionIcon = 'turn' | 'tap' | 'pull' | 'slide' | 'rub' | 'hold' | 'undo' | 'again';

const SHOWN_MS = 2200;
const HELD_MS = 1800;
/** How long the same words are not spoken again. */
const SPOKEN_PAUSE_MS = 6000;
/** How often a shown caption checks whether it hides something. */
const LOOK_MS = 250;

const FINGERTIP = '<circle cx="30" cy="30" r="9" fill="#ffd56b" stroke-width="4"/>';

/** Drawn in a box of 60 by 60. */
const PICTOGRAMS: Readonly<Record<CaptionIcon, string>> = {
  turn: '<path d="M40 12.7A20 20 0 1 1 20 12.7M11 10.4l9 2.3-2.4 8.8"/>',
  tap: `${FINGERTIP}<path d="M30 14V8M30 46v6M14 30H8M46 30h6M18.7 18.7l-4.3-4.3M41.3 18.7l4.3-4.3M18.7 41.3l-4.3 4.3M41.3 41.3l4.3 4.3"/>`,
  pull: '<path d="M30 8v31M18 28l12 12 12-12M19 52h22"/>',
  slide: '<path d="M9 30h42M18 20 8 30l10 10M42 20l10 10-10 10"/>',
  rub: '<path d="M7 39 16 21l9 18 9-18 9 18 9-18"/>',
  hold: `${FINGERTIP}<circle cx="30" cy="30" r="21" stroke-dasharray="6 7"/>`,
  undo: '<path d="M12 18h23a12 12 0 0 1 0 24H16M21 8 11 18l10 10"/>',
  again: '<path d="M45.5 25.9A16 16 0 1 1 35.5 15M28.5 18.6l7-3.6-4-6.8M30 26.5v9M25.5 31h9"/>',
};

let current: { text: string; until: number } | undefined;
/**
 * When each text was last spoken. All are remembered: otherwise two texts that alternate would keep cutting each other
 * off.
 */
const spoken = new Map<string, number>();
let hideTimer: ReturnType<typeof setTimeout> | undefined;
let mustBeSeen: () => readonly ControlRect[] = () => [];
/** The caption's usual place and size, and where it stands now. */
let spot: { usual: ControlRect; at: ScreenPoint } | undefined;
/** The frame in which a new caption will appear. It waits for it, so that finding its place doesn't delay the press. */
let coming: number | undefined;

/**
 * Makes captions avoid what `of` returns, which is what the child must see in the running game. Returns a function that
 * ends this.
 */
export function keepCaptionClear(of: () => readonly ControlRect[]): () => void {
  mustBeSeen = of;
  const game = document.getElementById('game');
  const caption = current && game && findCaption(game);
  if (caption) {
    // The window has changed its shape: a caption that is shown finds its place anew.
    caption.classList.remove('show');
    appearSoon(caption);
  }
  const timer = setInterval(() => current && makeRoom(), LOOK_MS);
  return () => {
    clearInterval(timer);
    mustBeSeen = () => [];
  };
}

export function showActionCaption(texts: TextMap | string, icon: CaptionIcon = 'tap', ms = SHOWN_MS): void {
  const game = globalThis.document?.getElementById('game');
  if (!game) return;
  const caption = findCaption(game) ?? addCaption(game);
  const text = typeof texts === 'string' ? texts : pickText(texts);
  const now = performance.now();
  const isShown = coming !== undefined || caption.classList.contains('show');
  if (text !== current?.text || now > current.until || !isShown) {
    draw(caption, text, icon);
    const isNew = now - (spoken.get(text) ?? Number.NEGATIVE_INFINITY) > SPOKEN_PAUSE_MS;
    // The press that closes the help reaches the game, too: its caption stays silent.
    const helping = document.querySelector('.game-help-layer:not(.leaving)');
    if (isNew && !helping) say(text);
  }
  keepUntil(text, now + ms, now);
}

/** Says a text aloud. A caption with the same words stays silent for a while, or who did it would hear it asked again. */
export function say(text: string): void {
  if (speak(text)) spoken.set(text, performance.now());
}

/** Keeps the caption up while its gesture goes on. */
export function holdCaption(ms = HELD_MS): void {
  const now = performance.now();
  if (current && now <= current.until) keepUntil(current.text, Math.max(current.until, now + ms), now);
}

function findCaption(game: HTMLElement): HTMLElement | null {
  return game.querySelector(':scope > .action-caption');
}

function addCaption(game: HTMLElement): HTMLElement {
  const caption = document.createElement('p');
  caption.className = 'action-caption';
  caption.setAttribute('role', 'status');
  caption.setAttribute('aria-live', 'polite');
  game.append(caption);
  return caption;
}

function draw(caption: HTMLElement, text: string, icon: CaptionIcon): void {
  caption.innerHTML = `<svg viewBox="0 0 60 60" fill="none" stroke="#36574f" stroke-width="5" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${PICTOGRAMS[icon] ?? ''}</svg>`;
  const words = document.createElement('span');
  words.textContent = text;
  caption.append(words);
  caption.className = `action-caption ${icon}`;
  appearSoon(caption);
}

function appearSoon(caption: HTMLElement): void {
  if (coming !== undefined) cancelAnimationFrame(coming);
  coming = requestAnimationFrame(() => appear(caption));
}

function appear(caption: HTMLElement): void {
  coming = undefined;
  if (settings.reducedMotion) caption.classList.add('show');
  moveTo(caption, 0, 0);
  const { offsetLeft: x, offsetTop: top, offsetWidth: width, offsetHeight: height } = caption;
  const usual = { x, y: top + height / 2, width, height };
  spot = { usual, at: usual };
  makeRoom();
  // Reading the layout makes the entry animation play again.
  if (!settings.reducedMotion) caption.getBoundingClientRect();
  caption.classList.add('show');
}

/** Called again and again while the caption is shown, since another move may be next by then. */
function makeRoom(): void {
  const game = document.getElementById('game');
  const caption = game && findCaption(game);
  if (!caption || !spot) return;
  const { usual, at } = spot;
  spot.at = captionPlace(usual, { width: game.clientWidth, height: game.clientHeight }, mustBeSeen(), at);
  moveTo(caption, spot.at.x - usual.x, spot.at.y - usual.y);
}

function moveTo({ style }: HTMLElement, aside: number, lower: number): void {
  style.setProperty('--aside', `${aside}px`);
  style.setProperty('--lower', `${lower}px`);
}

function keepUntil(text: string, until: number, now: number): void {
  current = { text, until };
  clearTimeout(hideTimer);
  hideTimer = setTimeout(hide, until - now);
}

function hide(): void {
  current = undefined;
  if (coming !== undefined) cancelAnimationFrame(coming);
  coming = undefined;
  const game = document.getElementById('game');
  if (game) findCaption(game)?.classList.remove('show');
}
