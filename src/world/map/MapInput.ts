// Fingers, mouse and keys on the map: dragging, swiping, pinching, wheeling, and the taps that choose a place.

import type { Vector3Like } from 'three';
import { pagePats } from '../../core/pagePats';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import { groundStep, snapTourIndex, tourLayout } from '../layout';
import { isAnimal } from '../wildlife/records';
import { react } from '../wildlife/taps';
import { type HitMap, hit } from './hits';
import { groundAt } from './look';
import type { Viewpoint } from './Viewpoint';

/** What the hands need of the map. */
export interface TouchedMap extends HitMap {
  readonly viewpoint: Viewpoint;
  /** A place or station was tapped. */
  select(id: string): void;
  /** The mouse points at this place or station, or at none. */
  hover(id: string | null): void;
}

/** How far, in pixels, a press may slide and still be a tap. Small fingers roll over what they choose. */
export const TAP_SLIDES = { steady: 7, rolling: 16 };
const LEAST_PINCH = 24;
/** How far the map moves, and how much nearer it comes, for each pixel of the wheel. */
const WHEEL = { pan: 0.025, zoom: 0.01 };
const KEY_PIXELS = 55;
const FLICK_MS = 120;
/** The tour stands at a stop if it is no farther from it than this, in stops. */
const ON_STOP = 0.01;
/**
 * A cheap tablet may lose a finger on its way. It comes down again within so many ms, and within so many pixels of where
 * its swipe would have brought it by then.
 */
const LOST = { ms: 130, reach: 60 };
/** A finger that has lain still for so long only holds the tablet: another finger may move the map meanwhile. */
const REST_MS = 600;
const HOVER_MS = 40;
const ARROWS = new Map([
  ['ArrowLeft', [-1, 0]],
  ['ArrowRight', [1, 0]],
  ['ArrowUp', [0, -1]],
  ['ArrowDown', [0, 1]],
]);

/** A finger on the map, or the mouse. */
interface Finger {
  at: ScreenPoint;
  /** Where the finger last came to rest, and when. */
  still: ScreenPoint;
  since: number;
  /** The animal, place or station that the finger came down on. */
  found: string | null;
  /** How far the finger may slide and still count as lying still. */
  slides: number;
  /**
   * Whether lifting the finger is a tap. It is none once the finger has moved, or another finger has done something.
   */
  taps: boolean;
}

/** A finger that moves the map. */
interface MapDrag {
  finger: Finger;
  from: ScreenPoint;
  /** The point of the sea that stays under the finger. */
  anchor: Vector3Like;
  /** The tour's progress when the drag began. */
  progress: number;
  /** By the time stamps of the touches, since a slow tablet hears them late. */
  last: { x: number; time: number };
  /** In stops a second, positive towards later stops. */
  velocity: number;
}

/** A swipe that has ended. */
interface Swipe {
  at: ScreenPoint;
  /** By the event's time stamp. */
  when: number;
  /** In pixels a ms, positive to the right. */
  speed: number;
  /** The `stopThen` of its finger. */
  stopThen: number;
}

/** Two fingers that zoom, with their distance, the point of the sea between them and the zoom when they began. */
interface MapPinch {
  fingers: readonly [Finger, Finger];
  distance: number;
  anchor: Vector3Like;
  zoom: number;
}

const halfway = (a: ScreenPoint, b: ScreenPoint) => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });
const isAwake = ({ since }: Finger) => performance.now() - since <= REST_MS;

export function isTouchDevice(): boolean {
  return matchMedia('(hover: none) and (pointer: coarse)').matches;
}

export class MapInput {
  private readonly fingers = new Map<number, Finger>();
  private pinch: MapPinch | null = null;
  private drag: MapDrag | null = null;
  /** The stop that the tour was last at, or on its way to, before a finger stopped it. */
  private stopThen = 0;
  /** The last swipe. */
  private swiped?: Swipe;
  /** The swipe that the finger may be going on with, since the tablet may have lost it for a moment. */
  private before?: Swipe;
  /** How many taps the page had felt when the child last went to another view. */
  private tapsThen = -1;
  private hovered: string | null = null;
  /** When the map last looked for what the mouse points at. */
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
    const pagePressed = ({ isTrusted, isPrimary }: PointerEvent) => {
      // No other finger is on the glass. If the map still knows one, its release was missed.
      if (isTrusted && isPrimary) this.forgetFingers();
    };
    addEventListener('pointerdown', pagePressed, { signal, capture: true });
  }

  /** Whether the child is still patting after a press that led to another view. Such pats choose nothing there. */
  get pats(): boolean {
    return pagePats.taps === this.tapsThen;
  }

  get drags(): boolean {
    return this.drag !== null;
  }

  /** Whether fingers move the map, or are about to. */
  get moves(): boolean {
    return this.drags || this.pinch !== null;
  }

  private forgetFingers(): void {
    this.fingers.clear();
    this.releaseDrag();
  }

  /** The child goes to another view. Pats that still follow belong to the way there. */
  leave(): void {
    this.tapsThen = pagePats.taps;
    this.letGo();
  }

  /** Ends whatever the hands are doing. A finger that is still down does nothing more until it lifts. */
  letGo(): void {
    this.forgetFingers();
    this.pointTo(null);
  }

  private releaseDrag(): void {
    this.pinch = this.drag = null;
    this.map.canvas.style.cursor = '';
  }

  /** One finger has done something. Lifting the others that are down is no longer a tap. */
  private keepFromTapping(): void {
    for (const finger of this.fingers.values()) finger.taps = false;
  }

  /** Goes one island of the tour on or back. Quick steps add up. */
  stepIsland(delta: number): void {
    const { viewpoint } = this.map;
    if (!this.idle || this.isHeld || viewpoint.look.view !== 'sea') return;
    this.releaseDrag();
    viewpoint.setTouchTour(true);
    this.glideTo(viewpoint.stop + delta);
  }

  private glideTo(stop: number): void {
    const { viewpoint } = this.map;
    viewpoint.settleIsland(stop);
    this.stopThen = viewpoint.stop;
  }

  private get idle(): boolean {
    return !this.map.busy && !this.map.paused;
  }

  private get tours(): boolean {
    const { touchTour, view } = this.map.look;
    return touchTour && view === 'sea';
  }

  /** Whether a finger is moving the map. One that has come to rest no longer counts. */
  private get isHeld(): boolean {
    return this.drag !== null && isAwake(this.drag.finger);
  }

  private panStart(event: PointerEvent): void {
    const { map, idle } = this;
    const { viewpoint, canvas } = map;
    const { pointerId, pointerType, button } = event;
    if (button !== 0) return;
    const isTouch = pointerType === 'touch';
    const at = this.pointOf(event);
    const found = idle ? hit(map, event) : null;
    const rolls = found && (isTouch || isAnimal(found));
    this.fingers.set(pointerId, {
      at,
      still: at,
      since: performance.now(),
      found,
      slides: rolls ? TAP_SLIDES.rolling : TAP_SLIDES.steady,
      taps: idle && !this.pats && !this.isHeld,
    });
    canvas.setPointerCapture(pointerId);
    if (!idle || (this.isHeld && viewpoint.look.view === 'sea')) return;
    this.drag = null;
    viewpoint.setTouchTour(isTouch || isTouchDevice());
    this.stopThen = viewpoint.stop;
    this.before =
      this.swiped && isBack(this.swiped, this.pointOf(event), event.timeStamp) ? this.swiped : undefined;
    viewpoint.halt();
    this.measurePinch();
  }

  /** Keeps a swipe that has ended. If it went on with the one before, it counts from where that began. */
  private noteSwipe({ velocity }: MapDrag, event: PointerEvent): void {
    const { width, height } = this.map.look.size;
    const speed = (-velocity * tourLayout(width, height).swipePixels) / 1000;
    if (this.before && this.before.speed * speed > 0) this.stopThen = this.before.stopThen;
    this.swiped = { at: this.pointOf(event), when: event.timeStamp, speed, stopThen: this.stopThen };
  }

  private panMove(event: PointerEvent): void {
    const finger = this.fingers.get(event.pointerId);
    if (!finger) return;
    // No button is down: the release was missed, for example behind a window of the system.
    if (!event.buttons) return this.panCancel(event);
    const { still: from, since } = finger;
    finger.at = this.pointOf(event);
    const moves = apart(finger.at, from) > finger.slides;
    if (moves) Object.assign(finger, { still: finger.at, since: performance.now(), taps: false });
    if (!this.idle) return;
    if (moves && !this.pinch && this.drag?.finger !== finger) this.takeOver(finger, from, since);
    if (this.pinch) this.spread(this.pinch);
    else if (this.drag?.finger === finger) this.follow(this.drag, event.timeStamp);
  }

  /** The first finger that really moves takes the map. Inside a view two fingers may move it together. */
  private takeOver(finger: Finger, from: ScreenPoint, since: number): void {
    const { look } = this.map;
    if (this.isHeld) return this.measurePinch();
    this.keepFromTapping();
    const last = { x: from.x, time: since };
    const progress = look.tourProgress;
    this.drag = { finger, from, anchor: groundAt(look, from), progress, last, velocity: 0 };
  }

  private follow(drag: MapDrag, time: number): void {
    const { viewpoint, canvas } = this.map;
    if (this.tours) this.swipe(drag, time);
    else viewpoint.hold(drag.anchor, drag.finger.at);
    canvas.style.cursor = 'grabbing';
    this.pointTo(null);
  }

  private swipe(drag: MapDrag, time: number): void {
    const { viewpoint, look } = this.map;
    const { swipePixels } = tourLayout(look.size.width, look.size.height);
    const { x } = drag.finger.at;
    const seconds = Math.max(16, time - drag.last.time) / 1000;
    drag.velocity = (drag.last.x - x) / swipePixels / seconds;
    drag.last = { x, time };
    viewpoint.swipeTo(drag.progress + (drag.from.x - x) / swipePixels);
  }

  private panEnd(event: PointerEvent): void {
    const { fingers, drag } = this;
    const finger = fingers.get(event.pointerId);
    const taps = finger?.taps && (fingers.size === 1 || isAwake(finger));
    this.liftFinger(event);
    if (taps) this.pick(finger.found);
    const swipes = drag !== null && drag.finger === finger;
    if (swipes) this.noteSwipe(drag, event);
    this.settle(swipes ? this.stopAhead(drag, event.timeStamp) : undefined);
  }

  /**
   * Where the tour comes to rest after a swipe. Quick swipes add up: one that catches the tour on its way to the next stop
   * counts from that stop. If the finger comes to rest before it lifts, an island that it has drawn to the middle stays.
   */
  private stopAhead({ progress, last, velocity }: MapDrag, lifted: number): number {
    const { stopThen, map } = this;
    const { tourProgress } = map.look;
    const flicks = lifted - last.time < FLICK_MS;
    if (!flicks && Math.abs(stopThen - progress) > ON_STOP) return snapTourIndex(tourProgress, 0);
    return snapTourIndex(stopThen + tourProgress - progress, flicks ? velocity : 0, stopThen);
  }

  private panCancel(event: PointerEvent): void {
    this.liftFinger(event);
    this.settle();
  }

  private liftFinger({ pointerId }: PointerEvent): void {
    const { fingers, drag, pinch } = this;
    if (drag && drag.finger === fingers.get(pointerId)) this.releaseDrag();
    fingers.delete(pointerId);
    if (!pinch) return;
    this.measurePinch();
    // After a zoom with two fingers, the one that is left does nothing until it lifts.
    if (!this.pinch) fingers.clear();
  }

  /** Lets the tour come to rest at an island, since any press may have stopped it between two. */
  private settle(stop?: number): void {
    const { viewpoint, busy } = this.map;
    if (this.tours && !busy && !this.isHeld) this.glideTo(stop ?? viewpoint.stop);
  }

  /**
   * Measures the two fingers that zoom. This happens anew with each finger that comes or goes, or a palm on the glass
   * would make the map jump.
   */
  private measurePinch(): void {
    const { look } = this.map;
    if (look.view === 'sea') return;
    const takesPart = (finger: Finger) => isAwake(finger) || this.pinch?.fingers.includes(finger);
    const [a, b] = [...this.fingers.values()].filter(takesPart).slice(-2);
    this.pinch = b
      ? {
          fingers: [a, b],
          distance: Math.max(LEAST_PINCH, apart(a.at, b.at)),
          anchor: groundAt(look, halfway(a.at, b.at)),
          zoom: look.detailZoom,
        }
      : null;
    if (b) this.drag = null;
  }

  /** Zooms and moves the map. What lay between the fingers stays there. */
  private spread({ fingers: [a, b], distance, anchor, zoom }: MapPinch): void {
    if (a.taps && b.taps) return;
    this.keepFromTapping();
    const { viewpoint } = this.map;
    const middle = halfway(a.at, b.at);
    viewpoint.setDetailZoom((zoom * apart(a.at, b.at)) / distance, middle);
    viewpoint.hold(anchor, middle);
  }

  private pick(id: string | null): void {
    if (!this.idle || !id) return;
    this.keepFromTapping();
    if (isAnimal(id)) react(this.map, id);
    else this.map.select(id);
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
    // With Alt or Command, an arrow is the browser's own Back or Forward.
    if (!direction || event.altKey || event.metaKey || !this.idle) return;
    event.preventDefault();
    const [x, y] = direction;
    if (this.tours) return this.stepIsland(x || y);
    const { viewpoint, look } = this.map;
    viewpoint.hold(groundAt(look, { x: x * KEY_PIXELS, y: y * KEY_PIXELS }), { x: 0, y: 0 });
  }

  /** Shows what a click would choose. */
  private pointerHover(event: PointerEvent): void {
    const now = performance.now();
    const waits = now - this.hoverFrame < HOVER_MS;
    if (event.pointerType !== 'mouse' || !this.idle || this.drags || waits) return;
    this.hoverFrame = now;
    const id = hit(this.map, event);
    this.map.canvas.style.cursor = id ? 'pointer' : 'grab';
    this.pointTo(id && isAnimal(id) ? null : id);
  }

  private pointTo(id: string | null): void {
    if (id === this.hovered) return;
    this.hovered = id;
    this.map.hover(id);
  }

  private pointOf({ clientX, clientY }: MouseEvent): ScreenPoint {
    const { left, top } = this.map.canvas.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }
}

/** Whether a finger that comes down here and now may be the one that swiped. */
function isBack({ at, when, speed }: Swipe, here: ScreenPoint, now: number): boolean {
  const away = now - when;
  const ahead = { x: at.x + speed * away, y: at.y };
  return away < LOST.ms && apart(ahead, here) < LOST.reach;
}
