// Shows the next move to a child who has stopped playing: an arrow bounces over the control, or goes round one that
// must be turned, with a word for the gesture.

import type { ControlRect } from '../activities/ActivityStage';
import { say } from '../activities/actionCaption';
import { GESTURE_WORDS } from '../core/gameHelp';
import { apart, type ScreenPoint } from '../core/screenPoint';
import { pickText, translations } from '../i18n';
import type { Rect } from '../world/labels/screenShapes';
import { activeScene } from './activityGame';
import {
  gatherHelpTargets,
  type HelpScene,
  helpWobbleFilter,
  namesOf,
  nextMove,
  type ResolvedHelpMove,
} from './helpMoves';
import { element, shell } from './state';

const IDLE_SECONDS = 6;
/** The arrow stands below a control that is nearer to the top than this, in pixels. */
const NEAR_TOP = 120;
/** The room between the word and the screen's edge, in pixels. */
const EDGE = 8;
/** How far the ring round the move's goal reaches from its middle while it pulses, in pixels. */
const GOAL_RING = 34;
/** A finger that moves less than this, in pixels, is resting. */
const TREMBLE = 12;
/** How far arrow and word reach from their control, in pixels. */
const REACH = 96;
/** Things that overlap by less than this, in pixels, only touch. */
const TOUCHING = 2;
/** A status line with fewer letters than this is no instruction. */
const LEAST_INSTRUCTION = 16;

const CUE_ARROW_DRAWING = `<svg viewBox="0 0 40 52" width="34" height="44">
  <path d="M13 4.500h14V24h9.500L20 49 3.500 24H13z" fill="#ffd56b" stroke="#36574f" stroke-width="3.500" stroke-linejoin="round"/>
  <path d="M17 9v16" stroke="#fff3cd" stroke-width="3.500" stroke-linecap="round"/>
</svg>`;

/** An arrow that goes round a control, clockwise. */
const TURN_DRAWING = `<svg viewBox="0 0 100 100" fill="none" stroke-linecap="round" stroke-linejoin="round">
  <path d="M22 78A40 40 0 1 1 78 78" stroke="#36574f" stroke-width="13"/>
  <path d="M92 64 75 92 62 62z" fill="#ffd56b" stroke="#36574f" stroke-width="5"/>
  <path d="M22 78A40 40 0 1 1 80 76" stroke="#ffd56b" stroke-width="7"/>
</svg>`;
/** The round arrow's distance from its control, and its smallest and largest size, in pixels. */
const TURN = { around: 12, least: 68, most: 150 };

export interface NextMoveCue {
  /** Hides the cue, and starts the waiting time again. */
  reset(): void;
  dispose(): void;
}

/** What to say for a move that has no words of its own: the status line if it is an instruction, else the gesture. */
export function cueSpeech(status: string | null | undefined, word: string): string {
  const instruction = status?.trim() ?? '';
  return instruction.length >= LEAST_INSTRUCTION ? instruction : word.replace(/!$/, '');
}

/** The place nearest to `x` at which the middle of a box can be without the box leaving the room. */
function insideRoom(x: number, width: number, roomWidth: number): number {
  const least = width / 2 + EDGE;
  return Math.max(least, Math.min(x, roomWidth - least));
}

/**
 * How far the word must move on, away from its control, so that it doesn't hide the move's goal. All values are in
 * pixels from the arrow's tip, those above it negative.
 */
function pastGoal(word: Rect, goal: ScreenPoint): number {
  const { x, y, w, h } = word;
  const inReach = (at: number, from: number, length: number) =>
    at > from - GOAL_RING && at < from + length + GOAL_RING;
  if (!inReach(goal.x, x, w) || !inReach(goal.y, y, h)) return 0;
  return y < 0 ? goal.y - GOAL_RING - (y + h) : goal.y + GOAL_RING - y;
}

/**
 * Whether a cue of this width would hide something that must be seen, such as a friend's face, if it stood above its
 * control, but nothing if it stood below. The move's goal doesn't count above, since the word moves past it.
 */
export function isClearerBelow(
  { from, to }: Pick<ResolvedHelpMove, 'from' | 'to'>,
  width: number,
  seen: readonly ControlRect[],
): boolean {
  const hides = (side: -1 | 1) => (one: ControlRect) =>
    Math.abs(one.x - from.x) < (one.width + width) / 2 - TOUCHING &&
    Math.abs(one.y - from.y - (side * (from.h + REACH)) / 2) < (one.height + REACH) / 2 - TOUCHING;
  const others = seen.filter(one => !to || apart(one, to) > TOUCHING);
  return others.some(hides(-1)) && !seen.some(hides(1));
}

export function createNextMoveCue(
  room: HTMLElement,
  currentScene: () => HelpScene | null | undefined,
  idleSeconds = IDLE_SECONDS,
): NextMoveCue {
  const cue = document.createElement('div');
  cue.className = 'next-cue';
  cue.ariaHidden = 'true';
  cue.hidden = true;
  // The ring around the goal comes first, so that the arrow is drawn over it.
  cue.innerHTML = `<div class="next-cue-spot"></div><p class="next-cue-word"></p><div class="next-cue-arrow">${CUE_ARROW_DRAWING}</div><div class="next-cue-turn">${TURN_DRAWING}</div>`;
  room.append(cue);
  const [spot, word, , turn] = [...cue.children] as HTMLElement[];

  const wobble = helpWobbleFilter();
  let lastPress = performance.now();
  let spoken = false;
  let clearerBelow = false;
  let request = 0;
  const reset = () => {
    lastPress = performance.now();
    spoken = false;
    cue.hidden = true;
  };

  const draw = () => {
    request = requestAnimationFrame(draw);
    const scene = currentScene();
    const helping = room.querySelector('.game-help-layer') !== null;
    const idle = performance.now() - lastPress >= idleSeconds * 1000;
    if (!scene || !idle || helping || document.querySelector('#modal-root .modal')) {
      cue.hidden = true;
      if (!helping) wobble(scene, [], []);
      return;
    }
    const move = nextMove(scene, gatherHelpTargets(scene));
    wobble(scene, [], namesOf(move));
    cue.hidden = !move;
    if (!move) return;
    const { from, to, gesture, says } = move;
    const text = pickText(translations(GESTURE_WORDS[gesture]));
    if (word.textContent !== text) word.textContent = text;
    // Asked only once, or the cue would jump up and down while a friend hops behind it.
    if (!spoken) clearerBelow = isClearerBelow(move, word.offsetWidth, scene.mustBeSeen?.() ?? []);
    const hasRoomBelow = from.y + from.h / 2 + REACH <= room.clientHeight;
    const below = from.y < NEAR_TOP || (clearerBelow && hasRoomBelow);
    // If the control reaches to the edge of the screen, the arrow points at a place inside it.
    const y = below
      ? Math.min(from.y + from.h / 2, room.clientHeight - REACH)
      : Math.max(from.y - from.h / 2, REACH);
    const anchor = { x: from.x, y };
    cue.classList.toggle('below', below);
    cue.style.transform = `translate(${anchor.x}px, ${anchor.y}px)`;
    cue.classList.toggle('turns', gesture === 'turn');
    const size = Math.min(TURN.most, Math.max(TURN.least, from.w, from.h) + 2 * TURN.around);
    turn.style.width = `${size}px`;
    turn.style.transform = `translate(${from.x - anchor.x - size / 2}px, ${from.y - anchor.y - size / 2}px)`;
    const { offsetTop: top, offsetWidth: w, offsetHeight: h } = word;
    const middle = insideRoom(anchor.x, w, room.clientWidth) - anchor.x;
    const goal = to && { x: to.x - anchor.x, y: to.y - anchor.y };
    const aside = goal ? pastGoal({ x: middle - w / 2, y: top, w, h }, goal) : 0;
    const isInside = anchor.y + top + aside >= EDGE && anchor.y + top + h + aside <= room.clientHeight - EDGE;
    word.style.left = `${middle}px`;
    word.style.translate = `-50% ${isInside ? aside : 0}px`;
    spot.hidden = !goal;
    if (goal) spot.style.transform = `translate(${goal.x}px, ${goal.y}px)`;
    if (spoken) return;
    spoken = true;
    const status = document.querySelector('#game [role="status"]:not(.action-caption)');
    say(says ?? cueSpeech(status?.textContent, text));
  };

  const listening = new AbortController();
  const { signal } = listening;
  for (const touch of ['pointerdown', 'pointerup'] as const)
    room.addEventListener(touch, reset, { capture: true, signal });
  // A long stroke of paint counts as playing. The trembling of a resting thumb doesn't.
  let lastSeen = { x: 0, y: 0 };
  const onMove = ({ buttons, clientX: x, clientY: y }: PointerEvent) => {
    if (buttons === 0 || Math.hypot(x - lastSeen.x, y - lastSeen.y) < TREMBLE) return;
    lastSeen = { x, y };
    reset();
  };
  room.addEventListener('pointermove', onMove, { capture: true, signal });
  // The piano can also be played on the keyboard.
  window.addEventListener('keydown', reset, { signal });
  draw();
  return {
    reset,
    dispose() {
      cancelAnimationFrame(request);
      wobble(currentScene(), [], []);
      listening.abort();
      cue.remove();
    },
  };
}

/** The shell's one cue. Until `startNextMoveCue` it does nothing. */
export let nextMoveCue: NextMoveCue = { reset() {}, dispose() {} };

export function startNextMoveCue(): void {
  nextMoveCue = createNextMoveCue(element('activity-shell'), () =>
    shell.currentActivity ? activeScene() : null,
  );
}
