// Fingers, mouse and keys on the map: dragging, swiping, pinching, wheeling, and the taps that choose a place.

import type { Vector3Like } from 'three';
import { groundStep, snapTourIndex, tourLayout } from '../layout';
import { react } from '../wildlife/taps';
import { type HitMap, hit } from './hits';
import { groundAt, type ScreenPoint } from './look';
import type { Viewpoint } from './Viewpoint';

/** What the child's hands move, and what they ask of it. */
export interface TouchedMap extends HitMap {
  readonly viewpoint: Viewpoint;
  /** A place or station was tapped. */
  select(id: string): void;
  /** What the mouse points at. */
  hover(id: string | null): void;
}

const DRAG_FROM = { sea: 7, animal: 16 };
const LEAST_PINCH = 24;
/** For each pixel of the wheel: how far the map moves, and how much nearer it comes. */
const WHEEL = { pan: 0.025, zoom: 0.01 };
const KEY_PIXELS = 55;
const FLICK_MS = 120;
/** A finger that has lain still for so long rests: it holds the tablet, and keeps no other one out. */
const REST_MS = 600;
const HOVER_MS = 40;
const ARROWS = new Map([
  ['ArrowLeft', [-1, 0]],
  ['ArrowRight', [1, 0]],
  ['ArrowUp', [0, -1]],
  ['ArrowDown', [0, 1]],
]);

interface MapDrag {
  id: number;
  from: ScreenPoint;
  /** The point of the sea under the press. */
  anchor: Vector3Like;
  moved: boolean;
  /** Where the touch tour was. */
  progress: number;
  last: { x: number; time: number };
  /** In stops a second, positive towards later stops. */
  velocity: number;
  animal: string | null;
  /** What the press hit, if the islands have moved from under the finger since: the tour lays them out anew. */
  pressed?: string | null;
}

/** How far apart the fingers were and how near the view was when the pinch began. */
interface MapPinch {
  distance: number;
  zoom: number;
}

export function isTouchDevice(): boolean {
  return matchMedia('(hover: none) and (pointer: coarse)').matches;
}

export class MapInput {
  private readonly touches = new Map<number, ScreenPoint>();
  private pinch: MapPinch | null = null;
  private drag: MapDrag | null = null;
  /** The finger that began the pinch, as long as it may be a tap beside one that rests. */
  private beside: number | null = null;
  private hovered: string | null = null;
  /** When it was last asked what the mouse points at. */
  private hoverFrame = 0;

  constructor(
    private readonly map: TouchedMap,
    signal: AbortSignal,
  ) {
    const listen = <K extends keyof HTMLElementEventMap>(
      type: K,
      listener: (event: HTMLElementEventMap[K]) => void,
    ) => map.canvas.addEventListener(type, event => listener.call(this, event), { signal, passive: false });
    listen('pointerdown', this.panStart);
    listen('pointermove', this.panMove);
    listen('pointermove', this.pointerHover);
    listen('pointerup', this.panEnd);
    listen('pointercancel', this.panCancel);
    listen('wheel', this.panWheel);
    listen('keydown', this.panKey);
    // The first finger on the glass: whatever the page has not seen lifted is no longer there. A press that a
    // caption hands on later says nothing of the kind.
    const firstFinger = (event: PointerEvent) => {
      if (!event.isPrimary || !event.isTrusted) return;
      this.touches.clear();
      this.releaseDrag();
    };
    addEventListener('pointerdown', firstFinger, { signal, capture: true });
  }

  get drags(): boolean {
    return this.drag?.moved ?? false;
  }

  /** Ends whatever the hands are doing. */
  letGo(): void {
    this.releaseDrag();
    this.pointTo(null);
  }

  private releaseDrag(): void {
    const { drag } = this;
    const { canvas } = this.map;
    this.pinch = this.drag = this.beside = null;
    if (!drag) return;
    if (canvas.hasPointerCapture(drag.id)) canvas.releasePointerCapture(drag.id);
    canvas.style.cursor = '';
  }

  /** One island of the tour on or back; quick steps add up. */
  stepIsland(delta: number): void {
    const { viewpoint } = this.map;
    if (!this.idle || this.drags || viewpoint.look.view !== 'sea') return;
    this.releaseDrag();
    viewpoint.setTouchTour(true);
    viewpoint.settleIsland(viewpoint.stop + delta);
  }

  private get idle(): boolean {
    return !this.map.busy && !this.map.paused;
  }

  private get tours(): boolean {
    const { touchTour, view } = this.map.look;
    return touchTour && view === 'sea';
  }

  private panStart(event: PointerEvent): void {
    const { map, touches } = this;
    const { viewpoint, canvas } = map;
    const { pointerId, pointerType, button } = event;
    const from = this.pointOf(event);
    const touch = pointerType === 'touch';
    if (touch) touches.set(pointerId, from);
    if (!this.idle) return;
    if (viewpoint.look.view !== 'sea' && touches.size > 1) {
      this.releaseDrag();
      this.measurePinch();
      this.beside = pointerId;
      return;
    }
    if (button !== 0 || (this.drag && !this.rests(this.drag))) return;
    this.releaseDrag();
    const found = hit(map, event);
    const animal = found?.startsWith('wildlife:') ? found : null;
    const touring = touch || isTouchDevice();
    const pressed = touring === viewpoint.look.touchTour ? undefined : found;
    viewpoint.setTouchTour(touring);
    viewpoint.halt();
    this.drag = {
      id: pointerId,
      from,
      anchor: groundAt(viewpoint.look, from),
      moved: false,
      progress: viewpoint.look.tourProgress,
      last: { x: from.x, time: performance.now() },
      velocity: 0,
      animal,
      pressed,
    };
    canvas.setPointerCapture(pointerId);
  }

  private panMove(event: PointerEvent): void {
    const { touches, pinch, drag } = this;
    const { viewpoint, canvas } = this.map;
    const point = this.pointOf(event);
    if (touches.has(event.pointerId)) touches.set(event.pointerId, point);
    if (pinch) {
      const { spread, middle } = this.fingers;
      if (this.beside !== null && Math.abs(spread - pinch.distance) <= DRAG_FROM.sea) return;
      this.beside = null;
      if (this.idle) viewpoint.setDetailZoom((pinch.zoom * spread) / pinch.distance, middle);
      return;
    }
    if (drag?.id !== event.pointerId) return;
    // The release went unseen, for example behind a window of the system.
    if (!event.buttons) return this.panCancel(event);
    if (!this.idle) return;
    const from = drag.animal ? DRAG_FROM.animal : DRAG_FROM.sea;
    drag.moved ||= Math.hypot(point.x - drag.from.x, point.y - drag.from.y) > from;
    if (!drag.moved) return;
    if (this.tours) this.swipe(drag, point);
    else viewpoint.hold(drag.anchor, point);
    canvas.style.cursor = 'grabbing';
    this.pointTo(null);
  }

  private swipe(drag: MapDrag, { x }: ScreenPoint): void {
    const { viewpoint, look } = this.map;
    const { swipePixels } = tourLayout(look.size.width, look.size.height);
    const time = performance.now();
    const seconds = Math.max(16, time - drag.last.time) / 1000;
    drag.velocity = (drag.last.x - x) / swipePixels / seconds;
    drag.last = { x, time };
    viewpoint.swipeTo(drag.progress + (drag.from.x - x) / swipePixels);
  }

  private rests({ moved, last }: MapDrag): boolean {
    return !moved && performance.now() - last.time > REST_MS;
  }

  private panEnd(event: PointerEvent): void {
    const { beside } = this;
    this.liftFinger(event);
    if (beside === event.pointerId) {
      this.beside = null;
      this.pick(event, { animal: null });
    }
    const { drag, map } = this;
    if (drag?.id !== event.pointerId) return;
    this.releaseDrag();
    if (!drag.moved) this.pick(event, drag);
    // Also a press that led nowhere may have stopped the tour between two islands.
    if (this.tours && !map.busy)
      map.viewpoint.settleIsland(drag.moved ? this.stopAhead(drag) : map.viewpoint.stop);
  }

  private stopAhead({ progress, last, velocity }: MapDrag): number {
    const flicks = performance.now() - last.time < FLICK_MS;
    return snapTourIndex(this.map.look.tourProgress, flicks ? velocity : 0, Math.round(progress));
  }

  private panCancel(event: PointerEvent): void {
    this.liftFinger(event);
    if (this.drag?.id !== event.pointerId) return;
    this.releaseDrag();
    const { viewpoint, busy } = this.map;
    if (this.tours && !busy) viewpoint.settleIsland(viewpoint.stop);
  }

  private liftFinger({ pointerId }: PointerEvent): void {
    this.touches.delete(pointerId);
    if (this.pinch) this.measurePinch();
  }

  /** Anew with each finger that comes or goes: a palm on the glass would make the map jump. */
  private measurePinch(): void {
    const zoom = this.map.viewpoint.look.detailZoom;
    this.pinch =
      this.touches.size > 1 ? { distance: Math.max(LEAST_PINCH, this.fingers.spread), zoom } : null;
  }

  private pick(event: PointerEvent, { animal, pressed }: Pick<MapDrag, 'animal' | 'pressed'>): void {
    const { map } = this;
    if (!this.idle) return;
    const id = animal ?? (pressed === undefined ? hit(map, event) : pressed);
    if (id?.startsWith('wildlife:')) react(map, id);
    else if (id) map.select(id);
  }

  private panWheel(event: WheelEvent): void {
    const { viewpoint } = this.map;
    const { deltaX, deltaY, shiftKey, ctrlKey } = event;
    const { view, detailZoom } = viewpoint.look;
    if (!this.idle || (ctrlKey && view === 'sea')) return;
    event.preventDefault();
    if (ctrlKey)
      return viewpoint.setDetailZoom(detailZoom * Math.exp(-WHEEL.zoom * deltaY), this.pointOf(event));
    viewpoint.setTouchTour(false);
    viewpoint.halt();
    const sideways = shiftKey && deltaX === 0;
    const [right, down] = sideways ? [deltaY, 0] : [deltaX, deltaY];
    viewpoint.pan(groundStep(right * WHEEL.pan, -down * WHEEL.pan));
  }

  private panKey(event: KeyboardEvent): void {
    const direction = ARROWS.get(event.key);
    if (!direction || !this.idle) return;
    event.preventDefault();
    const [x, y] = direction;
    if (this.tours) return this.stepIsland(x || y);
    const { viewpoint, look } = this.map;
    viewpoint.hold(groundAt(look, { x: x * KEY_PIXELS, y: y * KEY_PIXELS }), { x: 0, y: 0 });
  }

  /** Shows a mouse what it can choose. */
  private pointerHover(event: PointerEvent): void {
    const now = performance.now();
    const waits = now - this.hoverFrame < HOVER_MS;
    if (event.pointerType !== 'mouse' || !this.idle || this.drags || waits) return;
    this.hoverFrame = now;
    const id = hit(this.map, event);
    this.map.canvas.style.cursor = id ? 'pointer' : 'grab';
    this.pointTo(id?.startsWith('wildlife:') ? null : id);
  }

  private pointTo(id: string | null): void {
    if (id === this.hovered) return;
    this.hovered = id;
    this.map.hover(id);
  }

  /** How far apart the two latest fingers are, and the point between them. */
  private get fingers(): { spread: number; middle: ScreenPoint } {
    const [a, b] = [...this.touches.values()].slice(-2);
    return { spread: Math.hypot(a.x - b.x, a.y - b.y), middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 } };
  }

  private pointOf({ clientX, clientY }: MouseEvent): ScreenPoint {
    const { left, top } = this.map.canvas.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }
}
