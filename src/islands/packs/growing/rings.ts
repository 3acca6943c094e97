// The rings that point at things: at the next move, at what was chosen by a tap, and at what was meant after a mistake.

import { type Material, Mesh, MeshBasicMaterial, MeshStandardMaterial, TorusGeometry, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import type { OrchardInput } from './work/orchardWork';

const ON_TOP = 100;
const AROUND = 1.3;
const NEXT = { around: 1.25, least: 0.3 };

export interface Pointed {
  next?: OrchardInput;
  chosen?: OrchardInput;
  meant?: OrchardInput;
}

export class MoveRings {
  private readonly next: Mesh;
  private readonly chosen: Mesh;
  private readonly meant: Mesh;

  constructor(private readonly stage: ActivityStage) {
    const glow = { color: 0xffd36c, emissive: 0xffc455, emissiveIntensity: 0.6, opacity: 0.85 };
    const flat = { transparent: true, opacity: 0.9, depthTest: false };
    this.next = this.ring(0.045, new MeshStandardMaterial({ ...flat, ...glow }));
    this.next.name = 'orchard-next-cue';
    this.chosen = this.ring(0.08, new MeshBasicMaterial({ ...flat, color: 0xf1ce78 }));
    this.meant = this.ring(0.07, new MeshBasicMaterial({ ...flat, color: 0xffd56b }));
    for (const ring of [this.next, this.chosen, this.meant]) ring.renderOrder = ON_TOP;
  }

  /** The time in ms. */
  show({ next, chosen, meant }: Pointed, now: number, calm: boolean): void {
    const beat = (depth: number, ms: number) => (calm ? 1 : 1 + depth * Math.sin(now / ms));
    const size = ({ object, radius }: OrchardInput) =>
      object.getWorldScale(new Vector3()).x * radius * AROUND;
    this.place(this.next, next, ({ radius }) => Math.max(NEXT.least, NEXT.around * radius) * beat(0.08, 240));
    this.place(this.chosen, chosen, size);
    this.place(this.meant, meant, input => size(input) * beat(0.12, 120));
  }

  private ring(tube: number, material: Material): Mesh {
    const ring = new Mesh(new TorusGeometry(1, tube, 8, 40), material);
    ring.visible = false;
    this.stage.root.add(ring);
    return ring;
  }

  private place(ring: Mesh, input: OrchardInput | undefined, size: (input: OrchardInput) => number): void {
    ring.visible = input !== undefined;
    if (!input) return;
    input.object.getWorldPosition(ring.position);
    this.stage.faceCamera(ring).scale.setScalar(size(input));
  }
}
