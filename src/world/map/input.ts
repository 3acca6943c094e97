// Fingers, mouse and keys on the map: dragging, swiping, pinching, wheeling, and the taps that choose a place.

import { Vector3 } from 'three';
import { MAP_STOPS, snapTourIndex, tourLayout } from '../layout';
import { react } from '../wildlife/taps';
import { updateCamera } from './camera';
import { animalAt, groundAt, hit } from './hits';
import { constrainToIsland, constrainToSea } from './panning';
import { isTouchDevice, setTouchTour, settleIsland, tourPoint } from './tour';
import type { WorldMap } from './WorldMap';

const DRAG_FROM = { sea: 7, animal: 16 };
const LEAST_PINCH = 24;
const MOST_DETAIL = 2;
const WHEEL = { pan: 0.025, zoom: 0.01 };
const KEY_PIXELS = 55;
const FLICK_MS = 120;
const AT_STOP = 0.01;
const HOVER_MS = 40;
const LAST_STOP = MAP_STOPS.length - 1;
const ARROWS = new Map([
  ['ArrowLeft', [-1, 0]],
  ['ArrowRight', [1, 0]],
  ['ArrowUp', [0, -1]],
  ['ArrowDown', [0, 1]],
]);

interface ClientPoint {
  x: number;
  y: number;
}

export interface MapDrag {
  id: number;
  x: number;
  y: number;
  /** The point of the sea under the press. */
  anchor: Vector3;
  moved: boolean;
  /** The drag swipes the touch tour. */
  touch: boolean;
  progress: number;
  lastX: number;
  lastTime: number;
  /** In stops a second, positive towards later stops. */
  velocity: number;
  /** How far the press caught the tour beside its row, on its way to an island. */
  astray: Vector3;
  animal: string | null;
  /** What the press hit, where it made the tour lay the islands out anew. */
  pressed?: string | null;
}

export interface MapPinch {
  distance: number;
  zoom: number;
}

/** Connects the canvas with the handlers below, until the signal ends them. */
export function listenToInput(map: WorldMap, signal: AbortSignal): void {
  const { canvas } = map;
  const listen = <K extends keyof HTMLElementEventMap>(
    type: K,
    handler: (map: WorldMap, event: HTMLElementEventMap[K]) => void,
  ) => canvas.addEventListener(type, event => handler(map, event), { signal, passive: false });
  listen('pointerdown', panStart);
  listen('pointermove', panMove);
  listen('pointermove', pointerHover);
  listen('pointerup', panEnd);
  listen('pointercancel', panCancel);
  listen('wheel', panWheel);
  listen('keydown', panKey);
  // The first finger on the glass: whatever the page has not seen lifted is no longer there. A press that a
  // caption hands on later says nothing of the kind.
  const firstFinger = (event: PointerEvent) => event.isPrimary && event.isTrusted && letGo(map);
  addEventListener('pointerdown', firstFinger, { signal, capture: true });
}

const idle = (map: WorldMap) => !map.busy && !map.paused;
const pointOf = (event: PointerEvent): ClientPoint => ({ x: event.clientX, y: event.clientY });

function panStart(map: WorldMap, event: PointerEvent): void {
  const { touches } = map;
  const press = pointOf(event);
  const touch = event.pointerType === 'touch';
  if (touch) touches.set(event.pointerId, press);
  if (map.view !== 'sea' && touches.size === 2 && idle(map)) {
    releaseDrag(map);
    map.pinch = { distance: Math.max(LEAST_PINCH, spread(map)), zoom: map.detailZoom };
    return;
  }
  if (!idle(map) || map.drag || event.button !== 0) return;
  const animal = animalAt(map, event);
  const tour = touch || isTouchDevice();
  const pressed = tour === map.touchTour ? undefined : hit(map, event);
  setTouchTour(map, tour);
  map.transition = null;
  const astray = map.target.clone().sub(tourPoint(map, map.tourProgress));
  map.drag = {
    id: event.pointerId,
    ...press,
    anchor: groundAt(map, press.x, press.y),
    moved: false,
    touch: map.touchTour,
    progress: map.tourProgress,
    lastX: press.x,
    lastTime: performance.now(),
    velocity: 0,
    astray,
    animal,
    pressed,
  };
  map.canvas.setPointerCapture(event.pointerId);
}

function panMove(map: WorldMap, event: PointerEvent): void {
  const { touches, pinch, drag } = map;
  const point = pointOf(event);
  if (touches.has(event.pointerId)) touches.set(event.pointerId, point);
  if (pinch) {
    if (touches.size === 2 && idle(map)) {
      const [a, b] = [...touches.values()];
      const middle = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
      setDetailZoom(map, (pinch.zoom * spread(map)) / pinch.distance, middle);
    }
    return;
  }
  if (drag?.id !== event.pointerId) return;
  // The release went unseen, for example behind a window of the system.
  if (!event.buttons) return panCancel(map, event);
  if (!idle(map)) return;
  const from = drag.animal ? DRAG_FROM.animal : DRAG_FROM.sea;
  drag.moved ||= Math.hypot(point.x - drag.x, point.y - drag.y) > from;
  if (!drag.moved) return;
  if (drag.touch && map.view === 'sea') swipe(map, drag, point);
  else map.target.add(drag.anchor).sub(groundAt(map, point.x, point.y));
  constrainPan(map);
  map.canvas.style.cursor = 'grabbing';
  map.hover(null);
}

function swipe(map: WorldMap, drag: MapDrag, { x }: ClientPoint): void {
  const { swipePixels } = tourLayout(map.width, map.height);
  const now = performance.now();
  drag.velocity = (drag.lastX - x) / swipePixels / (Math.max(16, now - drag.lastTime) / 1000);
  drag.lastX = x;
  drag.lastTime = now;
  map.tourProgress = Math.min(LAST_STOP, Math.max(0, drag.progress + (drag.x - x) / swipePixels));
  const caught = Math.max(0, 1 - Math.abs(drag.x - x) / swipePixels);
  map.target.copy(tourPoint(map, map.tourProgress)).addScaledVector(drag.astray, caught);
  map.focusedIsland = MAP_STOPS[Math.round(map.tourProgress)].id;
}

function panEnd(map: WorldMap, event: PointerEvent): void {
  liftFinger(map, event.pointerId);
  const { drag } = map;
  if (drag?.id !== event.pointerId) return;
  releaseDrag(map);
  const touring = drag.touch && map.view === 'sea';
  if (drag.moved && touring) {
    const velocity = performance.now() - drag.lastTime < FLICK_MS ? drag.velocity : 0;
    settleIsland(map, velocity, snapTourIndex(map.tourProgress, velocity, Math.round(drag.progress)));
  } else if (!drag.moved) {
    pick(map, event, drag);
    settleAgain(map, touring);
  }
}

function panCancel(map: WorldMap, event: PointerEvent): void {
  liftFinger(map, event.pointerId);
  const { drag } = map;
  if (drag?.id !== event.pointerId) return;
  releaseDrag(map);
  const touring = drag.touch && map.view === 'sea';
  if (touring && drag.moved) settleIsland(map, 0);
  else settleAgain(map, touring);
}

/** A press may have stopped the tour on its way; unless it led somewhere, the tour goes on to the nearest island. */
function settleAgain(map: WorldMap, touring: boolean): void {
  const stop = Math.round(map.tourProgress);
  const there = map.target.distanceTo(tourPoint(map, stop)) < AT_STOP;
  if (touring && !map.busy && !(there && map.focusedIsland === MAP_STOPS[stop].id)) settleIsland(map, 0);
}

function pick(map: WorldMap, event: PointerEvent, drag: MapDrag): void {
  if (!idle(map)) return;
  const id = drag.animal ?? (drag.pressed === undefined ? hit(map, event) : drag.pressed);
  if (id?.startsWith('wildlife:')) react(map, id);
  else if (id) map.select(id);
}

function letGo(map: WorldMap): void {
  map.touches.clear();
  map.pinch = null;
  releaseDrag(map);
}

export function releaseDrag(map: WorldMap): void {
  const { canvas, drag } = map;
  if (!drag) return;
  if (canvas.hasPointerCapture(drag.id)) canvas.releasePointerCapture(drag.id);
  map.drag = null;
  canvas.style.cursor = '';
}

function liftFinger(map: WorldMap, pointerId: number): void {
  map.touches.delete(pointerId);
  if (map.touches.size < 2) map.pinch = null;
}

function spread({ touches }: WorldMap): number {
  const [a, b] = [...touches.values()];
  return Math.hypot(a.x - b.x, a.y - b.y);
}

function constrainPan(map: WorldMap): void {
  const { target, view } = map;
  if (view !== 'sea') {
    const stop = MAP_STOPS.find(({ id }) => id === map.detailIsland);
    const centre = view === 'underwater' || !stop ? { x: 0, z: 0 } : stop;
    target.copy(constrainToIsland(target, centre, map.detailZoom));
  } else if (!map.touchTour) {
    target.copy(constrainToSea(target));
  }
  updateCamera(map);
  map.labelFrame = 0;
}

/** Zooms inside a view; what lies under the point stays there. */
function setDetailZoom(map: WorldMap, value: number, { x, y }: ClientPoint): void {
  const { target } = map;
  const before = groundAt(map, x, y, target.y);
  map.detailZoom = Math.min(MOST_DETAIL, Math.max(1, value));
  updateCamera(map);
  const shift = before.sub(groundAt(map, x, y, target.y));
  target.x += shift.x;
  target.z += shift.z;
  constrainPan(map);
}

function panWheel(map: WorldMap, event: WheelEvent): void {
  if (!idle(map)) return;
  if (event.ctrlKey) {
    if (map.view === 'sea') return;
    event.preventDefault();
    const point = { x: event.clientX, y: event.clientY };
    return setDetailZoom(map, map.detailZoom * Math.exp(-WHEEL.zoom * event.deltaY), point);
  }
  event.preventDefault();
  setTouchTour(map, false);
  map.transition = null;
  const right = new Vector3().setFromMatrixColumn(map.camera.matrixWorld, 0);
  const up = new Vector3().setFromMatrixColumn(map.camera.matrixWorld, 1).setY(0).normalize();
  const sideways = event.shiftKey && event.deltaX === 0;
  map.target.addScaledVector(right, (sideways ? event.deltaY : event.deltaX) * WHEEL.pan);
  if (!sideways) map.target.addScaledVector(up, -event.deltaY * WHEEL.pan);
  constrainPan(map);
}

function panKey(map: WorldMap, event: KeyboardEvent): void {
  const direction = ARROWS.get(event.key);
  if (!direction || !idle(map)) return;
  event.preventDefault();
  const [x, y] = direction;
  if (map.touchTour && map.view === 'sea') {
    map.tourProgress = Math.min(LAST_STOP, Math.max(0, map.tourProgress + (x || y)));
    return settleIsland(map, 0);
  }
  const { left, top, width, height } = map.canvas.getBoundingClientRect();
  const middle = { x: left + width / 2, y: top + height / 2 };
  map.target
    .add(groundAt(map, middle.x + x * KEY_PIXELS, middle.y + y * KEY_PIXELS))
    .sub(groundAt(map, middle.x, middle.y));
  constrainPan(map);
}

/** Shows a mouse what it can choose. */
function pointerHover(map: WorldMap, event: PointerEvent): void {
  const now = performance.now();
  const waits = now - map.hoverFrame < HOVER_MS;
  if (event.pointerType !== 'mouse' || !idle(map) || map.drag?.moved || waits) return;
  map.hoverFrame = now;
  const id = hit(map, event);
  map.canvas.style.cursor = id ? 'pointer' : 'grab';
  map.hover(id?.startsWith('wildlife:') ? null : id);
}
