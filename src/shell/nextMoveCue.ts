// Invites a child back who has stopped playing: an arrow bounces over the next move, or goes round what must be turned,
// with a word for the gesture.

import { GESTURE_WORDS } from '../core/gameHelp';
import { speak } from '../core/sound';
import { pickText, translations } from '../i18n';
import { activeScene } from './activityGame';
import { gatherHelpTargets, type HelpScene, helpWobbleFilter, namesOf, nextMove } from './helpMoves';
import { element, shell } from './state';

const IDLE_SECONDS = 6;
const NEAR_TOP = 120;
const EDGE = 8;
/** A finger that moves less only rests. */
const TREMBLE = 12;
/** How far arrow and word reach from their control. */
const REACH = 96;
/** A shorter status is no instruction. */
const LEAST_INSTRUCTION = 16;

const CUE_ARROW_DRAWING = `<svg viewBox="0 0 40 52" width="34" height="44">
  <path d="M13 4.500h14V24h9.500L20 49 3.500 24H13z" fill="#ffd56b" stroke="#36574f" stroke-width="3.500" stroke-linejoin="round"/>
  <path d="M17 9v16" stroke="#fff3cd" stroke-width="3.500" stroke-linecap="round"/>
</svg>`;

/** Goes round what must be turned, the way the clock does. */
const TURN_DRAWING = `<svg viewBox="0 0 100 100" fill="none" stroke-linecap="round" stroke-linejoin="round">
  <path d="M22 78A40 40 0 1 1 78 78" stroke="#36574f" stroke-width="13"/>
  <path d="M92 64 75 92 62 62z" fill="#ffd56b" stroke="#36574f" stroke-width="5"/>
  <path d="M22 78A40 40 0 1 1 80 76" stroke="#ffd56b" stroke-width="7"/>
</svg>`;
/** In pixels: how far it goes round its control, and how small and large it can be. */
const TURN = { around: 12, least: 68, most: 150 };

export interface NextMoveCue {
  /** The child is there: the idle time begins anew. */
  reset(): void;
  dispose(): void;
}

/** What to say of a move without words: the status line if it is an instruction, else the gesture. */
export function cueSpeech(status: string | null | undefined, word: string): string {
  const instruction = status?.trim() ?? '';
  return instruction.length >= LEAST_INSTRUCTION ? instruction : word.replace(/!$/, '');
}

/** The nearest centre at which something of this width stays in the room. */
function insideRoom(x: number, width: number, roomWidth: number): number {
  const least = width / 2 + EDGE;
  return Math.max(least, Math.min(x, roomWidth - least));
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
  cue.innerHTML = `<p class="next-cue-word"></p><div class="next-cue-arrow">${CUE_ARROW_DRAWING}</div><div class="next-cue-turn">${TURN_DRAWING}</div><div class="next-cue-spot"></div>`;
  room.append(cue);
  const [word, , turn, spot] = [...cue.children] as HTMLElement[];

  const wobble = helpWobbleFilter();
  let lastPress = performance.now();
  let spoken = false;
  let lastScene: HelpScene | null | undefined;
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
      if (!helping) wobble(scene ?? lastScene, [], []);
      return;
    }
    const move = nextMove(scene, gatherHelpTargets(scene));
    lastScene = scene;
    wobble(scene, [], namesOf(move));
    cue.hidden = !move;
    if (!move) return;
    const { from, to, gesture, says } = move;
    const below = from.y < NEAR_TOP;
    // A large control may reach to the edge of the screen: the cue then points into it.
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
    const text = pickText(translations(GESTURE_WORDS[gesture]));
    if (word.textContent !== text) word.textContent = text;
    word.style.left = `${insideRoom(anchor.x, word.offsetWidth, room.clientWidth) - anchor.x}px`;
    spot.hidden = !to;
    if (to) spot.style.transform = `translate(${to.x - anchor.x}px, ${to.y - anchor.y}px)`;
    if (spoken) return;
    spoken = true;
    const status = document.querySelector('#game [role="status"]:not(.action-caption)');
    speak(says ?? cueSpeech(status?.textContent, text));
  };

  const listening = new AbortController();
  const { signal } = listening;
  for (const touch of ['pointerdown', 'pointerup'] as const)
    room.addEventListener(touch, reset, { capture: true, signal });
  // Who paints a long stroke is not waiting; a thumb that only rests may be, though it trembles.
  let lastSeen = { x: 0, y: 0 };
  const onMove = ({ buttons, clientX: x, clientY: y }: PointerEvent) => {
    if (buttons === 0 || Math.hypot(x - lastSeen.x, y - lastSeen.y) < TREMBLE) return;
    lastSeen = { x, y };
    reset();
  };
  room.addEventListener('pointermove', onMove, { capture: true, signal });
  // The piano is also played with letters.
  window.addEventListener('keydown', reset, { signal });
  draw();
  return {
    reset,
    dispose() {
      cancelAnimationFrame(request);
      wobble(lastScene, [], []);
      listening.abort();
      cue.remove();
    },
  };
}

/** The shell's one cue; it begins with start-up. */
export let nextMoveCue: NextMoveCue = { reset() {}, dispose() {} };

export function startNextMoveCue(): void {
  nextMoveCue = createNextMoveCue(element('activity-shell'), () =>
    shell.currentActivity ? (activeScene() as HelpScene | undefined) : null,
  );
}
