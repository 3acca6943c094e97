// Finds the animal that a tap means, and lets it answer. Animals are small and moving: each has a tap circle on
// the screen, larger than its body.

import { Box3, type Object3D, type Raycaster, Vector2, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { visibleInTree } from '../kit/visibleInTree';
import type { WildlifeKind, WildlifeMap, WildlifeRecord } from './records';
import { type Splash, splashAt } from './splashes';

export interface TapMap extends WildlifeMap {
  readonly canvas: HTMLCanvasElement;
  readonly raycaster: Raycaster;
  readonly splashes: readonly Splash[];
  readonly busy: boolean;
  readonly paused: boolean;
  /** Seconds since the map started. */
  readonly now: number;
}

/** The rectangle of a caption on the page. */
export type PageRect = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

const TAP_RADIUS_MIN = { bird: 42, fish: 32, whale: 36, nessie: 36 };
const TAP_MARGIN = 18;
const MOUSE = { least: 16, margin: 12 };
const CAPTION_MARGIN = 22;
/** An animal whose top lies lower is under water. */
const SUNKEN = -0.2;

export const tapRadius = (kind: WildlifeKind, body: number) =>
  Math.max(TAP_RADIUS_MIN[kind], body + TAP_MARGIN);

interface ScreenAnimal extends ScreenPoint {
  body: number;
  radius: number;
}

/** The id of the candidate whose body lies nearest; inside several bodies the nearest centre wins. */
export function nearestAnimal(
  candidates: readonly (ScreenAnimal & { id: string })[],
  x: number,
  y: number,
): string | undefined {
  let best: { id: string; gap: number; distance: number } | undefined;
  for (const { id, x: cx, y: cy, body, radius } of candidates) {
    const distance = Math.hypot(x - cx, y - cy);
    if (distance > radius) continue;
    const gap = Math.max(0, distance - body);
    const nearer =
      !best || gap < best.gap - 1e-6 || (Math.abs(gap - best.gap) <= 1e-6 && distance < best.distance);
    if (nearer) best = { id, gap, distance };
  }
  return best?.id;
}

/** Measures every animal in the pose in which it was built. */
export function measureWildlife(map: Pick<WildlifeMap, 'wildlife' | 'root' | 'under'>): void {
  map.root.updateWorldMatrix(true, true);
  map.under.updateWorldMatrix(true, true);
  const position = new Vector3();
  const scale = new Vector3();
  for (const record of map.wildlife) {
    const { object } = record;
    const bounds = new Box3().setFromObject(object);
    const unit = object.getWorldScale(scale).x || 1;
    record.size = bounds.getSize(new Vector3()).length() / 2 / unit;
    record.center = object.worldToLocal(bounds.getCenter(new Vector3()));
    record.top = (bounds.max.y - object.getWorldPosition(position).y) / unit;
  }
}

const largestScale = (object: Object3D) => object.matrixWorld.getMaxScaleOnAxis();

const heightOf = (object: Object3D) => object.matrixWorld.elements[13];

/** Where an animal stands on the screen, unless it is away, hidden, off the screen or under water. */
export function screenAnimal(
  map: WildlifeMap,
  record: WildlifeRecord,
  width: number,
  height: number,
): ScreenAnimal | undefined {
  const { object, kind, sea } = record;
  if (record.state === 'away' || !visibleInTree(object)) return undefined;
  const scale = largestScale(object);
  if (sea && heightOf(object) + record.top * scale < SUNKEN) return undefined;
  const point = record.center.clone().applyMatrix4(object.matrixWorld).project(map.camera);
  if (Math.abs(point.x) > 1.08 || Math.abs(point.y) > 1.08 || Math.abs(point.z) > 1) return undefined;
  const { top, bottom, zoom } = map.camera;
  const body = (record.size * scale * height * zoom) / (top - bottom);
  return {
    x: ((point.x + 1) * width) / 2,
    y: ((1 - point.y) * height) / 2,
    body,
    radius: tapRadius(kind, body),
  };
}

/** Whether scenery that can be tapped hides the animal. */
export function occluded(map: TapMap, { center, object, size }: WildlifeRecord): boolean {
  const middle = center.clone().applyMatrix4(object.matrixWorld);
  const { x, y } = middle.clone().project(map.camera);
  const { raycaster } = map;
  raycaster.setFromCamera(new Vector2(x, y), map.camera);
  const limit = raycaster.ray.origin.distanceTo(middle) - size * largestScale(object) * 0.5;
  const scenery = map.pickables.filter(mesh => !mesh.userData.wildlife && visibleInTree(mesh));
  const [first] = raycaster.intersectObjects(scenery, false);
  return first !== undefined && first.distance < limit;
}

/**
 * The id of the animal that a press means. If a caption was pressed, only an animal right beside the finger counts, and
 * none under the caption.
 */
export function wildlifeTarget(
  map: TapMap,
  clientX: number,
  clientY: number,
  caption?: PageRect,
  mouse = false,
): string | undefined {
  const canvas = map.canvas.getBoundingClientRect();
  if (!canvas.width || !canvas.height) return undefined;
  const x = clientX - canvas.left;
  const y = clientY - canvas.top;
  const candidates = map.wildlife.flatMap(record => {
    const seen = screenAnimal(map, record, canvas.width, canvas.height);
    if (!seen) return [];
    const distance = Math.hypot(x - seen.x, y - seen.y);
    if (mouse) seen.radius = Math.max(MOUSE.least, seen.body + MOUSE.margin);
    if (caption) {
      const covered =
        seen.x + canvas.left > caption.left &&
        seen.x + canvas.left < caption.right &&
        seen.y + canvas.top > caption.top &&
        seen.y + canvas.top < caption.bottom;
      if (covered || distance > seen.body + CAPTION_MARGIN) return [];
    }
    return distance <= seen.radius && !occluded(map, record) ? [{ id: record.id, ...seen }] : [];
  });
  return nearestAnimal(candidates, x, y);
}

/** How far a point of the page lies beside the animal's body, in pixels. */
export function besideBody(map: TapMap, id: string, clientX: number, clientY: number): number {
  const canvas = map.canvas.getBoundingClientRect();
  const record = map.wildlife.find(animal => animal.id === id);
  const seen = record && screenAnimal(map, record, canvas.width, canvas.height);
  if (!seen) return Number.POSITIVE_INFINITY;
  return Math.max(0, Math.hypot(clientX - canvas.left - seen.x, clientY - canvas.top - seen.y) - seen.body);
}

/** Lets the animal at a point of the page answer; false when there is none. */
export function tapWildlife(map: TapMap, clientX: number, clientY: number, caption: PageRect): boolean {
  if (map.busy || map.paused) return false;
  const id = wildlifeTarget(map, clientX, clientY, caption);
  if (!id) return false;
  react(map, id);
  return true;
}

/** Two short tones, the second after a moment. */
const call =
  (first: [hz: number, seconds: number], delay: number, second: [hz: number, seconds: number]) => () => {
    playTone(...first);
    setTimeout(() => playTone(...second), delay);
  };

const gullCall = call([1260, 0.09], 90, [1780, 0.12]);
const whaleCall = call([300, 0.18], 110, [460, 0.16]);

const VOICES: Record<WildlifeKind, () => void> = {
  bird: () => playSound('map-seagull', gullCall, { gap: 700 }),
  fish: () => playSound('map-fish', () => playTone(620, 0.09), { vary: true, gap: 200 }),
  whale: () => playSound('map-whale', whaleCall, { gap: 1500 }),
  nessie: () => playSound('map-whale', whaleCall, { gap: 1500 }),
};

/** The splash of each kind: how far ahead of the animal, how large, and how long after the tap. */
const SPLASHES = {
  bird: undefined,
  fish: { ahead: 0.35, size: 0.55, delay: 0.1 },
  whale: { ahead: 1.2, size: 1.8, delay: 0.45 },
  nessie: { ahead: 0.3, size: 1.5, delay: 0.45 },
};

/** A roaming animal answers at once with its voice, and its own update plays the escape. */
export function react(map: TapMap, id: string): void {
  const record = map.wildlife.find(animal => animal.id === id);
  if (record?.state !== 'roam') return;
  record.at = map.now;
  record.taps += 1;
  record.state = 'escape';
  VOICES[record.kind]();

  const splash = SPLASHES[record.kind];
  if (!splash || !record.sea || settings.reducedMotion) return;
  const { x, y, z } = record.object.getWorldPosition(new Vector3());
  if (y + record.top <= -0.35) return;
  splashAt(
    map.splashes,
    x + record.hx * splash.ahead,
    z + record.hz * splash.ahead,
    splash.size,
    record.at + splash.delay,
  );
}
