// Two small things that every habitat game has: an observer that counts its progress, and the golden ring in front
// of the thing on which the next step begins.

import {
  Box3,
  type Camera,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  Sphere,
  TorusGeometry,
  Vector3,
} from 'three';
import type { counters } from '../core/counters';

export interface GameplaySample {
  /** Grows by one with each "again". */
  round: number;
  /** One number for each thing that the round asks for; each only rises while the round lasts. */
  steps: readonly number[];
  mistakes: number;
  complete: boolean;
}

type Sink = Pick<typeof counters, 'collecting' | 'replay' | 'retry' | 'progress' | 'complete'>;

/** Compares each sample with the one before, so that no game counts its progress itself. */
export class GameplayObserver {
  private previous?: GameplaySample;

  constructor(private readonly sink: Sink) {}

  observe(sample: GameplaySample): void {
    const { sink, previous } = this;
    this.previous = sink.collecting ? { ...sample, steps: [...sample.steps] } : undefined;
    if (!this.previous || !previous) return;
    if (sample.round !== previous.round) return sink.replay();
    if (sample.mistakes > previous.mistakes) sink.retry();
    if (previous.steps.some((step, index) => sample.steps[index] > step)) sink.progress();
    if (sample.complete && !previous.complete) sink.complete();
  }
}

export function makeCueRing(): Mesh {
  const material = new MeshBasicMaterial({
    color: 0xffd56b,
    opacity: 0.95,
    transparent: true,
    depthTest: false,
  });
  const ring = new Mesh(new TorusGeometry(1, 0.09, 10, 48), material);
  ring.name = 'next-step-cue';
  ring.renderOrder = 100;
  ring.visible = false;
  return ring;
}

/** In layout pixels: the least ring, and what it leaves free around the thing. */
const RING = { least: 56, margin: 16 };
/** The thing may grow or move; it is measured again after so many frames. */
const MEASURED_FOR = 20;
const PLAIN_FIELD_OF_VIEW = 48;

/** Gives the ring its size: clear of the thing it surrounds, and gently breathing. */
export class CueSizer {
  private id = '';
  private radius = 0;
  private frames = 0;

  place(
    ring: Object3D,
    object: Object3D,
    id: string,
    camera: Camera,
    H: number,
    age: number,
    reduced: boolean,
  ) {
    this.frames++;
    if (id !== this.id || this.frames > MEASURED_FOR) {
      this.id = id;
      this.frames = 0;
      const box = new Box3().setFromObject(object);
      this.radius = box.isEmpty() ? 0 : box.getBoundingSphere(new Sphere()).radius;
    }
    const distance = Math.max(0.01, ring.position.distanceTo(camera.getWorldPosition(new Vector3())));
    const view = camera instanceof PerspectiveCamera ? camera.fov : PLAIN_FIELD_OF_VIEW;
    const perPixel = (distance * Math.tan(MathUtils.degToRad(view / 2))) / H;
    const diameter = Math.max(RING.least, this.radius / perPixel + RING.margin);
    const pulse = reduced ? 1 : 1.05 + 0.05 * Math.sin(4 * age);
    ring.scale.setScalar(perPixel * diameter * pulse);
  }
}
