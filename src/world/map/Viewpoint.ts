// Where the child looks. Only this class changes it; the camera, the islands and the labels follow it in each frame.

import { Vector3, type Vector3Like } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { clamp } from '../kit/easing';
import { clampStop, MAP_STOPS, type Size, stopIndex, tourPosition } from '../layout';
import type { MapView } from '../types';
import { DETAIL_ZOOM, groundAt, type Look, SEA_ZOOM } from './look';
import { constrainPan, nearestStop } from './panning';

const TRAVEL = { ms: 1200, calmMs: 50 };
const GLIDE = { ms: 600, calmMs: 50 };
/** How long the picture fades before the worlds above and below the water change places. */
const FADE_MS = 220;
const MOST_DETAIL = 2;
/** How far in front of an island's middle the camera looks. */
const NEARER = 1.3;
/**
 * The islands in the sky have tall towers, which a wide picture would cut off. There the camera looks so much higher.
 */
const HIGHER = 1.4;
/** Nearer to a stop than this, the camera counts as being there. */
const THERE = 0.01;

type Pose = Pick<Look, 'target' | 'zoom' | 'detailZoom' | 'tourProgress'>;

/** A movement of the camera from one pose to another. */
interface CameraTransition {
  started: number;
  duration: number;
  from: Pose;
  to: Pose;
  /**
   * Only on the way to another view, which nothing interrupts. After the fade the look takes over what `arrival` says.
   */
  travel?: { fadeMs: number; arrival: Pick<Look, 'detailIsland' | 'below'> };
}

/** The id of the place that a view shows. */
export function placeOf(view: MapView): string {
  return { island: 'main', underwater: 'reef' }[view as string] ?? view;
}

/** What the camera looks at in a detail view. The kingdom lies below the main island. */
function middleOf(view: MapView): Vector3Like {
  if (view === 'underwater') return MAP_STOPS[0];
  const { x, y, z } = MAP_STOPS[stopIndex(placeOf(view))];
  return { x, y: y > 0 ? y + HIGHER : y, z: z + NEARER };
}

export class Viewpoint {
  private current: Look;
  private transition: CameraTransition | null = null;
  /** What the camera looked at when it left the sea, for the way back. The touch tour goes back to its stop instead. */
  private seaTarget: Vector3Like = MAP_STOPS[0];

  constructor(touchTour: boolean) {
    this.current = {
      view: 'sea',
      detailIsland: 'main',
      below: false,
      target: MAP_STOPS[0],
      zoom: SEA_ZOOM,
      detailZoom: 1,
      touchTour,
      tourProgress: 0,
      size: { width: 1, height: 1 },
    };
  }

  /** A new object whenever anything has changed. */
  get look(): Look {
    return this.current;
  }

  get moves(): boolean {
    return this.transition !== null;
  }

  /** Whether the camera is on the way to another view. */
  get travels(): boolean {
    return this.transition?.travel !== undefined;
  }

  /** The tour's stop, or the one that it glides to. */
  get stop(): number {
    return Math.round(this.transition?.to.tourProgress ?? this.current.tourProgress);
  }

  get focusedIsland(): string {
    return MAP_STOPS[this.stop].id;
  }

  /** What the camera looks at when the tour has come so far. */
  private tourPoint(progress: number): Vector3Like {
    return tourPosition(progress, this.current.size);
  }

  travelTo(view: MapView): void {
    const { current, stop } = this;
    const onSea = view === 'sea';
    const below = view === 'underwater';
    if (current.view === 'sea') this.seaTarget = current.target;
    this.change({ view });
    const to = {
      target: onSea ? this.wayBack : middleOf(view),
      zoom: onSea ? SEA_ZOOM : DETAIL_ZOOM,
      detailZoom: 1,
      tourProgress: stop,
    };
    this.move(TRAVEL, to, {
      fadeMs: below === current.below || settings.reducedMotion ? 0 : FADE_MS,
      arrival: { detailIsland: onSea ? current.detailIsland : placeOf(view), below },
    });
  }

  /** Glides along the row of islands to one of them. */
  settleIsland(index: number): void {
    const tourProgress = clampStop(index);
    const target = this.tourPoint(tourProgress);
    if (new Vector3().copy(target).distanceTo(this.current.target) < THERE) {
      this.transition = null;
      this.change({ target, tourProgress });
    } else {
      this.move(GLIDE, { target, zoom: SEA_ZOOM, detailZoom: 1, tourProgress });
    }
  }

  /**
   * Follows a finger along the row of islands. If the finger stopped the camera beside the row, the camera comes back
   * into it little by little.
   */
  swipeTo(progress: number): void {
    const { target, tourProgress: before } = this.current;
    const tourProgress = clampStop(progress);
    const inRow = this.tourPoint(tourProgress);
    const astray = new Vector3().subVectors(target, this.tourPoint(before));
    const left = Math.max(0, 1 - Math.abs(tourProgress - before));
    this.change({ tourProgress, target: astray.multiplyScalar(left).add(inRow) });
  }

  /** Moves what the camera looks at, as far as the view allows. */
  pan(step: Vector3Like): void {
    const target = new Vector3().addVectors(this.current.target, step);
    this.change({ target: constrainPan(this.current, target) });
  }

  /** Moves the map so that a point of the sea lies under a point of the picture. */
  hold(anchor: Vector3Like, at: ScreenPoint): void {
    this.pan(new Vector3().subVectors(anchor, groundAt(this.current, at)));
  }

  /** Zooms inside a view. What lies under the point stays there. */
  setDetailZoom(detailZoom: number, at: ScreenPoint): void {
    const anchor = groundAt(this.current, at);
    this.change({ detailZoom: clamp(detailZoom, 1, MOST_DETAIL) });
    this.hold(anchor, at);
  }

  /**
   * Stops a glide where it is by now, even if a slow tablet has not drawn that yet. The look becomes a new object, so that
   * the labels look again which stop is the nearest.
   */
  halt(): void {
    this.advance(performance.now());
    this.transition = null;
    this.change({});
  }

  /** Begins or ends the touch tour, with the same island in view. */
  setTouchTour(touchTour: boolean): void {
    const { view, detailIsland, target } = this.current;
    if (touchTour === this.current.touchTour) return;
    const onSea = view === 'sea';
    const stop = !touchTour ? this.stop : onSea ? nearestStop(target) : stopIndex(detailIsland);
    this.transition = null;
    this.seaTarget = MAP_STOPS[stop];
    this.change({ touchTour, tourProgress: stop });
    if (onSea) this.change({ target: this.wayBack });
  }

  /**
   * On another screen the row of islands has other distances. The camera moves along, whether it stands in the row or
   * is on its way from or to it.
   */
  resize(size: Size): void {
    const { transition, stop } = this;
    this.change({ size });
    if (!this.current.touchTour) return;
    const target = this.wayBack;
    if (this.current.view === 'sea' && !this.travels) {
      this.transition = null;
      this.change({ target, tourProgress: stop });
    } else if (transition) {
      const moved = (end: Pose) => (end.zoom === SEA_ZOOM ? { ...end, target } : end);
      this.transition = { ...transition, from: moved(transition.from), to: moved(transition.to) };
      this.advance(performance.now());
    }
  }

  /** Moves the camera on; called once a frame. */
  advance(now: number): void {
    const { transition } = this;
    if (!transition) return;
    const { started, duration, from, to, travel } = transition;
    // A travel that begins in this very frame is a little younger than the frame's time.
    const elapsed = Math.max(0, now - started);
    const part = Math.min(1, elapsed / duration);
    const eased = part < 0.5 ? 4 * part ** 3 : 1 - (2 - 2 * part) ** 3 / 2;
    const mixed = (member: 'zoom' | 'detailZoom' | 'tourProgress') =>
      from[member] + (to[member] - from[member]) * eased;
    if (part === 1) this.transition = null;
    this.change({
      target: new Vector3().lerpVectors(from.target, to.target, eased),
      zoom: mixed('zoom'),
      detailZoom: mixed('detailZoom'),
      tourProgress: mixed('tourProgress'),
      ...(travel && elapsed >= travel.fadeMs && travel.arrival),
    });
  }

  private get wayBack(): Vector3Like {
    return this.current.touchTour ? this.tourPoint(this.stop) : this.seaTarget;
  }

  private move({ ms, calmMs }: typeof TRAVEL, to: Pose, travel?: CameraTransition['travel']): void {
    const duration = settings.reducedMotion ? calmMs : ms;
    this.transition = { started: performance.now(), duration, from: this.current, to, travel };
  }

  private change(change: Partial<Look>): void {
    this.current = { ...this.current, ...change };
  }
}
