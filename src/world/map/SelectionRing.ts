// A ring that blinks round the place that the child has chosen, before the camera goes there.

import type { Group } from 'three';
import { settings } from '../../core/settings';
import { mapRing } from '../scenery/mapMeshes';
import type { MapView } from '../types';
import { type Look, stopIn } from './look';

const BLINK = { ms: 750, calmMs: 100, phaseMs: 150 };
const HEIGHT = 0.22;
const REEF_SCALE = 0.82;

interface Destination {
  view: MapView;
  stop: number;
  since: number;
}

export class SelectionRing {
  readonly object;
  private destination: Destination | null = null;

  constructor(root: Group) {
    this.object = mapRing(root, 0xfffcdd, 0, HEIGHT, 0, 6.3, 0.11);
    this.object.visible = false;
  }

  get blinks(): boolean {
    return this.destination !== null;
  }

  mark(view: MapView, stop: number): void {
    this.destination = { view, stop, since: performance.now() };
    this.object.scale.setScalar(view === 'underwater' ? REEF_SCALE : 1);
  }

  /** Lets the ring blink. Once it has done so long enough, returns the view to go to. */
  advance(now: number, look: Look): MapView | null {
    const { destination, object } = this;
    if (!destination) return null;
    const elapsed = now - destination.since;
    const calm = settings.reducedMotion;
    const over = elapsed >= (calm ? BLINK.calmMs : BLINK.ms);
    if (over) this.destination = null;
    const { x, y, z } = stopIn(look, destination.stop);
    object.position.set(x, y + HEIGHT, z);
    object.visible = !over && (calm || Math.floor(elapsed / BLINK.phaseMs) % 2 === 0);
    return over ? destination.view : null;
  }
}
