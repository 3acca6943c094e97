// An activity's goal in a sentence, over its help. It lies where it covers fewer controls, and fades after a
// while where it has to cover some.

import { HELP_GOALS } from '../core/helpGuides';
import { type TextMap, translations } from '../i18n';
import type { HelpHole } from './helpMoves';

/** Once the first controls are measured, and again when the scene has come to rest. */
const PLACED_ON_FRAMES = [2, 90];
const FADE_MS = 4000;

export function helpGoalFor(id: string): TextMap | null {
  const key = HELP_GOALS.get(id);
  return key ? (translations(key) as TextMap) : null;
}

export class HelpGoal {
  private readonly sentence = document.createElement('p');
  private frames = 0;
  private sceneWidth = 0;
  private fade = 0;

  constructor(layer: HTMLElement, text: string) {
    this.sentence.className = 'help-goal';
    this.sentence.textContent = text;
    layer.append(this.sentence);
  }

  /** Called on every frame with the holes that the controls have in the dimming. */
  keepClear(holes: readonly HelpHole[], sceneWidth: number): void {
    this.frames++;
    if (sceneWidth !== this.sceneWidth) {
      // A turned device moves the controls: the goal looks for its place anew.
      this.sceneWidth = sceneWidth;
      this.frames = 1;
      this.stop();
      this.sentence.classList.remove('faded');
    }
    if (!PLACED_ON_FRAMES.includes(this.frames) || this.place(holes)) return;
    this.fade ||= window.setTimeout(() => this.sentence.classList.add('faded'), FADE_MS);
  }

  stop(): void {
    clearTimeout(this.fade);
    this.fade = 0;
  }

  /** False when it covers controls in either place. */
  private place(holes: readonly HelpHole[]): boolean {
    const above = this.covered(holes, false);
    if (above === 0) return true;
    const below = this.covered(holes, true);
    if (below >= above) this.sentence.classList.remove('low');
    return below === 0;
  }

  private covered(holes: readonly HelpHole[], low: boolean): number {
    this.sentence.classList.toggle('low', low);
    const origin = this.sentence.parentElement!.getBoundingClientRect();
    const box = this.sentence.getBoundingClientRect();
    const [left, top] = [box.left - origin.left, box.top - origin.top];
    return holes.filter(
      ({ x, y, rx, ry }) =>
        x + rx > left && x - rx < left + box.width && y + ry > top && y - ry < top + box.height,
    ).length;
  }
}
