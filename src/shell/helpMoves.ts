// Reads an activity's controls and its next move from its scene, and works out how the help shows them: the hand's path
// and the holes in the dimmed picture.

import type { ControlRect } from '../activities/ActivityStage';
import type { HelpGesture, HelpMove, HelpReference, HelpTarget } from '../core/gameHelp';
import { apart, type ScreenPoint } from '../core/screenPoint';
import { ease } from '../world/kit/easing';

/** The parts of a running scene that the help uses. */
export interface HelpScene {
  game: { canvas: { width: number; height: number } };
  registry: { get(key: string): unknown };
  children: { list: unknown[] };
  helpMove?(): HelpMove | null | undefined;
  helpSays?(move: HelpMove): string | undefined;
  helpTargets?(): HelpTarget[] | undefined;
  helpWobble?(names: readonly string[], nextNames?: readonly string[]): void;
  /** The places that no text may cover now. */
  mustBeSeen?(): readonly ControlRect[];
}

interface SceneObject {
  name: string;
  type: string;
  x: number;
  y: number;
  width?: number;
  height?: number;
  scaleX?: number;
  scaleY?: number;
  active: boolean;
  visible?: boolean;
  input?: { enabled: boolean } | null;
}

export interface ResolvedHelpMove {
  from: HelpTarget;
  to: HelpTarget | null;
  gesture: HelpGesture;
  /** The words that invite a waiting child to this move. Without them, the status line is read out. */
  says?: string;
}

/** The place of the fingertip, and how the hand shows. */
export interface HandPose extends ScreenPoint {
  pressed: boolean;
  opacity: number;
}

export interface HelpHole extends ScreenPoint {
  rx: number;
  ry: number;
}

/** No control counts as smaller than this, in pixels. */
const LEAST_SIZE = 44;
/** Controls nearer to each other than this, in pixels, count as one. */
const SAME_PLACE = 6;

export function sceneLayoutSize(scene: HelpScene): { W: number; H: number } {
  const density = Number(scene.registry.get('pixelDensity')) || 1;
  const { width, height } = scene.game.canvas;
  return { W: width / density, H: height / density };
}

function measured({ name, x, y, width = 0, height = 0, scaleX = 1, scaleY = 1 }: SceneObject): HelpTarget {
  const size = (length: number, scale: number) => Math.max(LEAST_SIZE, Math.abs(length * scale));
  return { name, x, y, w: size(width, scaleX), h: size(height, scaleY) };
}

/**
 * The controls that the child can use now. Of several in the same place, only the first is listed. Every game names its
 * own; the search among 2D objects is for outside tools.
 */
export function gatherHelpTargets(scene: HelpScene): HelpTarget[] {
  const usable = (child: SceneObject) =>
    child.active &&
    child.visible !== false &&
    (child.type === 'Zone' || child.input) &&
    child.input?.enabled !== false;
  const targets =
    scene.helpTargets?.() ?? (scene.children.list as SceneObject[]).filter(usable).map(measured);
  const { W, H } = sceneLayoutSize(scene);
  const kept: HelpTarget[] = [];
  for (const target of targets) {
    const { x, y } = target;
    const inside = x >= 0 && x <= W && y >= 0 && y <= H;
    if (inside && !kept.some(other => apart(other, target) < SAME_PLACE)) kept.push(target);
  }
  return kept;
}

export function resolveHelpMove(
  scene: HelpScene,
  targets: readonly HelpTarget[],
  move: HelpMove | null | undefined,
): ResolvedHelpMove | null {
  if (!move) return null;
  const resolve = (reference: HelpReference): HelpTarget | null => {
    if (typeof reference !== 'string') return { name: '', ...reference, w: LEAST_SIZE, h: LEAST_SIZE };
    const named = ({ name }: HelpTarget) => name === reference;
    // `targets` lists only one control for each place, and the move may mean another one there.
    const target = targets.find(named) ?? scene.helpTargets?.()?.find(named);
    if (target) return target;
    const object = (scene.children.list as SceneObject[]).find(({ name }) => name === reference);
    return object?.active ? measured(object) : null;
  };
  const from = resolve(move.from);
  const to = move.to === undefined ? null : resolve(move.to);
  if (!from || (move.to !== undefined && !to)) return null;
  return { from, to, gesture: move.gesture ?? (to ? 'drag' : 'tap'), says: scene.helpSays?.(move) };
}

/** The scene's next move. An error in the scene counts as no move. */
export function nextMove(scene: HelpScene, targets: readonly HelpTarget[]): ResolvedHelpMove | null {
  try {
    return resolveHelpMove(scene, targets, scene.helpMove?.());
  } catch {
    return null;
  }
}

/** The names of the controls that a move touches. */
export function namesOf(move: ResolvedHelpMove | null): string[] {
  return [move?.from, move?.to].flatMap(target => (target?.name ? [target.name] : []));
}

type WobbleFilter = (
  scene: HelpScene | null | undefined,
  names: readonly string[],
  nextNames: readonly string[],
) => void;

/** Returns a function that calls the scene's `helpWobble`, but only when the names have changed. */
export function helpWobbleFilter(): WobbleFilter {
  let last = '';
  return (scene, names, nextNames) => {
    const key = `${names.join('|')}>${nextNames.join('|')}`;
    if (!scene || key === last) return;
    last = key;
    try {
      scene.helpWobble?.(names, nextNames);
    } catch {}
  };
}

/** The hand's pose while it shows a move over and over, `time` ms after it began. */
export function handPose({ from, to, gesture }: ResolvedHelpMove, time: number, reduced: boolean): HandPose {
  const between = (part: number) =>
    to
      ? { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part }
      : { x: from.x, y: from.y };
  if (reduced) return { ...between(0.5), pressed: true, opacity: 1 };
  const phase = (cycle: number) => (time % cycle) / cycle;
  const { PI, sin, cos } = Math;

  if (gesture === 'drag' && to) {
    const p = phase(2600);
    return {
      ...between(ease((p - 0.25) / 0.5)),
      pressed: p > 0.15 && p < 0.8,
      opacity: p < 0.9 ? 1 : 1 - (p - 0.9) * 10,
    };
  }
  if (gesture === 'turn') {
    const angle = 2 * PI * phase(2400) - PI / 2;
    return { x: from.x + 16 * cos(angle), y: from.y + 16 * sin(angle), pressed: true, opacity: 1 };
  }
  if (gesture === 'scrub' && to) {
    const p = phase(3000);
    const { x, y } = between(ease(p / 0.35));
    return {
      x: x + (p > 0.35 ? 22 * sin((p - 0.35) * 10 * PI) : 0),
      y,
      pressed: p > 0.05 && p < 0.92,
      opacity: p < 0.94 ? 1 : 1 - (p - 0.94) * 16,
    };
  }
  if (gesture === 'scrub') {
    const p = phase(1800);
    return {
      x: from.x + 26 * sin(6 * PI * p),
      y: from.y + 6 * sin(2 * PI * p),
      pressed: p < 0.9,
      opacity: 1,
    };
  }
  if (gesture === 'hold') {
    const p = phase(3200);
    return { ...between(0), pressed: p > 0.1 && p < 0.85, opacity: 1 };
  }
  const p = phase(1500);
  return { ...between(0), pressed: (p > 0.2 && p < 0.35) || (p > 0.55 && p < 0.7), opacity: 1 };
}

const HOLE = {
  /** How far a hole reaches beyond its control, in pixels. */
  around: 10,
  /** Two controls are of like size if neither is larger than the other by more than this factor. */
  alike: 1.6,
  /** The part of the distance to the nearest control of like size that a hole may fill. */
  room: 0.52,
  /** The least room and the least radius of a hole, in pixels. */
  leastRoom: 16,
  least: 14,
};

/** An oval hole in the dimmed picture for each control. Close controls of like size share the room between them. */
export function helpHoles(
  targets: readonly HelpTarget[],
  width: number,
  height: number,
  margin = 8,
): HelpHole[] {
  const radius = ({ w, h }: HelpTarget) => Math.max(w, h) / 2 + HOLE.around;
  return targets.map(target => {
    const { x, y, w, h } = target;
    const own = radius(target);
    const distances = targets
      .filter(
        other => other !== target && radius(other) < HOLE.alike * own && own < HOLE.alike * radius(other),
      )
      .map(other => apart(other, target));
    const room = distances.length ? Math.max(HOLE.leastRoom, HOLE.room * Math.min(...distances)) : own;
    const shrink = Math.min(1, room / own);
    const radiusOf = (size: number, at: number, length: number) =>
      Math.max(HOLE.least, Math.min((size / 2 + HOLE.around) * shrink, at - margin, length - margin - at));
    return { x, y, rx: radiusOf(w, x, width), ry: radiusOf(h, y, height) };
  });
}
