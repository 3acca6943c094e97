// The sentence over the help that tells an activity's goal. Like every caption it looks for a place where it hides
// nothing that the child must see. If it has to cover other controls, it fades after a while.

import { captionPlace } from '../activities/captionPlace';
import { HELP_GOALS } from '../core/helpGuides';
import type { ScreenPoint } from '../core/screenPoint';
import { type TextMap, translations } from '../i18n';
import { type HelpHole, type HelpScene, sceneLayoutSize } from './helpMoves';

/** In which frames the sentence looks for its place: the first in which the controls are measured, then every 20th. */
const PLACED = { first: 2, every: 20 };
const FADE_MS = 4000;
/** Where the top has no room, the sentence may stand right at the bottom: nobody plays while it is read. */
const LOWEST = 1;

export function helpGoalFor(id: string): TextMap | null {
  const key = HELP_GOALS.get(id);
  return key ? (translations(key) as TextMap) : null;
}

export class HelpGoal {
  private readonly sentence = document.createElement('p');
  private frames = 0;
  private sceneWidth = 0;
  private fade = 0;
  private at?: ScreenPoint;

  constructor(layer: HTMLElement, text: string) {
    this.sentence.className = 'help-goal';
    this.sentence.textContent = text;
    // Before the hand, so that the hand is drawn over it.
    layer.querySelector('.help-hand')!.before(this.sentence);
  }

  /** Call it in every frame, with the holes that show the controls in the dimmed picture. */
  keepClear(holes: readonly HelpHole[], scene: HelpScene): void {
    const { W } = sceneLayoutSize(scene);
    this.frames++;
    if (W !== this.sceneWidth) {
      // The device was turned, which has moved the controls: start again.
      this.sceneWidth = W;
      this.frames = 1;
      this.at = undefined;
      this.stop();
      this.sentence.classList.remove('faded');
    }
    if (this.frames % PLACED.every !== PLACED.first) return;
    this.place(holes, scene);
    if (!this.covers(holes)) return;
    this.fade ||= window.setTimeout(() => this.sentence.classList.add('faded'), FADE_MS);
  }

  stop(): void {
    clearTimeout(this.fade);
    this.fade = 0;
  }

  private place(holes: readonly HelpHole[], scene: HelpScene): void {
    const { W, H } = sceneLayoutSize(scene);
    const { offsetLeft, offsetTop, offsetWidth: width, offsetHeight: height } = this.sentence;
    const usual = { x: offsetLeft, y: offsetTop + height / 2, width, height };
    const controls = holes.map(({ x, y, rx, ry }) => ({ x, y, width: 2 * rx, height: 2 * ry }));
    const first = scene.mustBeSeen?.() ?? [];
    // Listed twice, what must be seen weighs more than the other controls.
    const seen = [...first, ...first, ...controls];
    this.at = captionPlace(usual, { width: W, height: H }, seen, this.at, LOWEST);
    this.sentence.style.translate = `calc(${this.at.x - usual.x}px - 50%) ${this.at.y - usual.y}px`;
  }

  private covers(holes: readonly HelpHole[]): boolean {
    const origin = this.sentence.parentElement!.getBoundingClientRect();
    const box = this.sentence.getBoundingClientRect();
    const [left, top] = [box.left - origin.left, box.top - origin.top];
    return holes.some(
      ({ x, y, rx, ry }) =>
        x + rx > left && x - rx < left + box.width && y + ry > top && y - ry < top + box.height,
    );
  }
}
