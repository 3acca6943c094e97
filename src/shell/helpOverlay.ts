// The help over a running activity: everything but the controls is dimmed, a hand shows the next move, and the goal is
// spoken. The child's next press closes it and already plays.

import type { ActivityId } from '../core/activityIds';
import type { HelpTarget } from '../core/gameHelp';
import { apart } from '../core/screenPoint';
import { settings } from '../core/settings';
import { cancelSpeech, speak } from '../core/sound';
import { pickText } from '../i18n';
import { HelpGoal, helpGoalFor } from './helpGoal';
import {
  gatherHelpTargets,
  type HelpHole,
  type HelpScene,
  handPose,
  helpHoles,
  helpWobbleFilter,
  namesOf,
  nextMove,
  type ResolvedHelpMove,
} from './helpMoves';

const OPEN_MS = 9000;
const LEAVING_MS = 220;
/** The pace at which the goal is spoken. */
const GOAL_RATE = 0.92;
/** The fingertip's place in the drawing of the hand, in pixels. */
const FINGERTIP = { x: 20, y: 4 };
/** A ring this near to the next move, in pixels, belongs to it. */
const NEXT_WITHIN = 6;

/** A pointing hand in a box of 64 × 80. */
const HELP_HAND_DRAWING = `<svg viewBox="0 0 64 80" width="56" height="70" fill="#fffdf6" stroke="#36574f"
  stroke-width="3.4" stroke-linecap="round" stroke-linejoin="round">
  <path d="M17 42V10.500a5.900 5.900 0 0 1 11.800 0V33c0-3.200 2.500-5.200 5.300-5.200s5.200 2 5.200 5v1.700c.4-2.600 2.600-4.100
  4.900-4.100 2.800 0 4.900 2 4.900 4.900v2.500c.6-1.900 2.300-3 4.200-3 2.600 0 4.500 2 4.500 4.700V53c0 14-8.200 23.500-21.300 23.500-9.700
  0-15.300-4.400-19.700-12.300L6.700 49.500c-1.500-2.900-.6-5.900 2-7.300 2.900-1.500 6-.4 8.300 3.200z"/>
  <path d="M39.300 38v6M49.100 39.500V45M28.800 37v7" stroke-width="2.600"/>
</svg>`;

/** Shows the help over the game. Returns a function that closes it. */
export function openHelpOverlay(
  game: HTMLElement,
  scene: HelpScene,
  id: ActivityId,
  onClose: () => void,
): () => void {
  const calm = settings.reducedMotion;
  const opened = performance.now();
  const wobble = helpWobbleFilter();
  const layer = buildLayer(`help-mask-${Math.round(opened)}`);
  const find = <T extends Element = HTMLElement>(selector: string) => layer.querySelector<T>(selector)!;
  const [holes, rings, hand] = [find('.holes'), find('.help-rings'), find('.help-hand')];
  const texts = helpGoalFor(id);
  const goal = texts && new HelpGoal(layer, pickText(texts));
  game.append(layer);

  let request = 0;
  let lastCut = '';
  const draw = () => {
    request = requestAnimationFrame(draw);
    const gathered = gatherHelpTargets(scene);
    const move = nextMove(scene, gathered);
    wobble(
      scene,
      gathered.map(({ name }) => name),
      namesOf(move),
    );
    const shown = [...gathered, ...endsOf(move).filter(target => !gathered.includes(target))];
    const ovals = helpHoles(shown, game.clientWidth, game.clientHeight);
    // Written only after a change, since the browser repaints the whole mask at every write.
    const cut = holesIn(ovals);
    if (cut !== lastCut) holes.innerHTML = lastCut = cut;
    drawRings(rings, ovals, move);
    drawHand(hand, move, performance.now() - opened, calm);
    layer.classList.toggle('has-move', move !== null);
    goal?.keepClear(ovals, scene);
  };

  let closed = false;
  const close = () => {
    if (closed) return;
    closed = true;
    cancelAnimationFrame(request);
    wobble(scene, [], []);
    clearTimeout(limit);
    goal?.stop();
    game.removeEventListener('pointerdown', close, { capture: true });
    cancelSpeech();
    layer.classList.add('leaving');
    if (calm) layer.remove();
    else setTimeout(() => layer.remove(), LEAVING_MS);
    onClose();
  };
  const limit = window.setTimeout(close, OPEN_MS);
  game.addEventListener('pointerdown', close, { capture: true });
  draw();
  if (texts) speak(pickText(texts), GOAL_RATE);
  return close;
}

function buildLayer(mask: string): HTMLElement {
  const layer = document.createElement('div');
  layer.className = 'game-help-layer';
  layer.ariaHidden = 'true';
  layer.innerHTML = `
    <svg class="help-dim" width="100%" height="100%">
      <defs>
        <radialGradient id="${mask}-edge">
          <stop offset="0.8" stop-color="#000"/>
          <stop offset="1" stop-color="#000" stop-opacity="0"/>
        </radialGradient>
        <mask id="${mask}">
          <rect width="100%" height="100%" fill="#fff"/>
          <g class="holes" fill="url(#${mask}-edge)"></g>
        </mask>
      </defs>
      <rect width="100%" height="100%" fill="#173c37" fill-opacity="0.42" mask="url(#${mask})"/>
    </svg>
    <div class="help-rings"></div>
    <div class="help-hand">${HELP_HAND_DRAWING}</div>`;
  return layer;
}

const endsOf = (move: ResolvedHelpMove | null): HelpTarget[] =>
  [move?.from, move?.to].filter(target => target !== null && target !== undefined);

function holesIn(ovals: readonly HelpHole[]): string {
  return ovals
    .map(({ x, y, rx, ry }) => `<ellipse cx="${x}" cy="${y}" rx="${rx * 1.12}" ry="${ry * 1.12}"/>`)
    .join('');
}

function drawRings(rings: HTMLElement, ovals: readonly HelpHole[], move: ResolvedHelpMove | null): void {
  while (rings.children.length > ovals.length) rings.lastElementChild?.remove();
  while (rings.children.length < ovals.length) {
    const ring = document.createElement('div');
    ring.className = 'help-ring';
    ring.style.animationDelay = `${(rings.children.length % 6) * 0.12}s`;
    rings.append(ring);
  }
  ovals.forEach((oval, index) => {
    const { x, y, rx, ry } = oval;
    const ring = rings.children[index] as HTMLElement;
    Object.assign(ring.style, {
      left: `${x - rx}px`,
      top: `${y - ry}px`,
      width: `${2 * rx}px`,
      height: `${2 * ry}px`,
    });
    const isNext = endsOf(move).some(target => apart(target, oval) < NEXT_WITHIN);
    ring.classList.toggle('next', isNext);
  });
}

function drawHand(hand: HTMLElement, move: ResolvedHelpMove | null, time: number, calm: boolean): void {
  hand.hidden = !move;
  if (!move) return;
  const { x, y, pressed, opacity } = handPose(move, time, calm);
  hand.style.transform = `translate(${x - FINGERTIP.x}px, ${y - FINGERTIP.y}px) scale(${pressed ? 0.86 : 1})`;
  hand.style.opacity = String(opacity);
  hand.classList.toggle('pressed', pressed);
  hand.classList.toggle('holding', pressed && move.gesture === 'hold');
}
