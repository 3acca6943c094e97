// Marks where an animal enters or leaves the water, with a ring that spreads and a few drops. With reduced motion it
// shows nothing.

import type { Mesh, Object3D, Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { alive } from '../kits/solids';
import { pivot, shapePart } from './shapes';

const SECONDS = 0.8;
const DROPS = 6;

export class SplashRing {
  readonly root: Object3D;
  private readonly ring: Mesh;
  private readonly drops: readonly Mesh[];
  private age = SECONDS;
  private size = 1;

  constructor(
    stage: ActivityStage,
    private readonly calm: () => boolean,
  ) {
    this.root = alive(pivot(stage.root));
    this.root.visible = false;
    this.ring = shapePart(stage, this.root, 'ring', 0xe7f7f3, 0, 0, 0, 1, 1, 1, false);
    this.ring.rotation.x = Math.PI / 2;
    this.drops = Array.from({ length: DROPS }, () =>
      shapePart(stage, this.root, 'ball', 0xcdebf0, 0, 0, 0, 0.08, 0.13, 0.08, false),
    );
  }

  /** Starts a splash, and ends the one before. */
  begin(at: Vector3Like, size: number): void {
    if (this.calm()) return;
    this.root.position.copy(at);
    this.size = size;
    this.age = 0;
    this.update(0);
  }

  update(dt: number): void {
    if (this.age >= SECONDS) return;
    this.age += dt;
    const { size, ring, drops } = this;
    const part = this.age / SECONDS;
    this.root.visible = part < 1;
    ring.scale.setScalar(size * (0.3 + 0.9 * part));
    drops.forEach((drop, i) => {
      const angle = (2 * Math.PI * i) / DROPS;
      const reach = size * 0.45 * part;
      const height = size * (1.6 * part - 1.9 * part * part);
      drop.position.set(Math.cos(angle) * reach, height, Math.sin(angle) * reach);
      drop.scale.setScalar(size * 0.09 * (1 - 0.7 * part));
      drop.visible = height > -0.02;
    });
  }
}
