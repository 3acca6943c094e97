// Drops and bubbles: water that flies from the hose to a patch and off it again, foam around the soap, and the shower
// from the trunk over the back.

import { type Mesh, type Object3D, Vector3 } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const { PI, cos, sin, sqrt } = Math;
const DROPS = 16;
const SPLASHES = 12;
const BUBBLES = 10;
const GOLDEN_ANGLE = 2.4;
const SHOWER = { up: 1.7, back: 1.5, arch: 0.6 };
const SPRAY = { reach: 0.58, lift: 0.34 };
const UP = new Vector3(0, 1, 0);

/** A place on the elephant's skin, and the way it faces. */
export interface Facing {
  middle: Vector3;
  outwards: Vector3;
}

export class FlyingWater {
  private readonly drops: readonly Mesh[];
  private readonly splashes: readonly Mesh[];
  private readonly bubbles: readonly Mesh[];

  constructor({ c }: JungleKit, root: Object3D) {
    const drop = (colour: number, radius: number) => {
      const mesh = withoutShadows(ball(c, root, colour, [0, 0, 0], radius));
      mesh.visible = false;
      return mesh;
    };
    this.drops = Array.from({ length: DROPS }, (_, m) => drop(m % 3 ? 0x8fd8ea : 0xe8fbff, 0.045));
    this.splashes = Array.from({ length: SPLASHES }, (_, m) => {
      const mesh = drop(m % 2 ? 0xbfeaf5 : 0xf2fdff, 0.06);
      mesh.name = `rinse-impact-${m}`;
      return mesh;
    });
    this.bubbles = Array.from({ length: BUBBLES }, (_, m) => drop(m % 3 ? 0xffffff : 0xffdfe8, 0.06));
  }

  /** The drops that splash off the patch that is rinsed now. */
  get impacts(): readonly Mesh[] {
    return this.splashes.filter(({ visible }) => visible);
  }

  still(): void {
    for (const drop of [...this.drops, ...this.splashes, ...this.bubbles]) drop.visible = false;
  }

  /** Lets foam well up around the soap. */
  lather(age: number, { middle, outwards }: Facing): void {
    const across = new Vector3().crossVectors(UP, outwards).normalize();
    this.bubbles.forEach((bubble, m) => {
      const way = (0.9 * age + m / BUBBLES) % 1;
      const angle = GOLDEN_ANGLE * m;
      const out = 0.3 + 0.22 * way;
      bubble.visible = true;
      bubble.position
        .copy(middle)
        .addScaledVector(across, out * cos(angle))
        .addScaledVector(outwards, 0.12)
        .addScaledVector(UP, 0.8 * out * sin(angle) + 0.25 * way);
      bubble.scale.setScalar((0.05 + 0.03 * (m % 3)) * sin(PI * (0.12 + 0.88 * way)));
    });
  }

  /** Sprays water from the hose to a patch. `size` is the scale of the hose, which is smaller near the camera. */
  spray(age: number, outlet: Vector3, size: number, { middle, outwards }: Facing): void {
    this.stream(age, outlet, middle, 0, size);
    const across = new Vector3().crossVectors(UP, outwards).normalize();
    const along = new Vector3().crossVectors(outwards, across);
    this.splashes.forEach((drop, m) => {
      const way = (2.4 * age + m / SPLASHES) % 1;
      const out = SPRAY.reach * way * (0.5 + 0.5 * sqrt((m + 0.5) / SPLASHES));
      drop.visible = true;
      drop.position
        .copy(middle)
        .addScaledVector(across, out * cos(GOLDEN_ANGLE * m))
        .addScaledVector(along, out * sin(GOLDEN_ANGLE * m))
        .addScaledVector(outwards, 0.05 + SPRAY.lift * sin(PI * way));
      drop.scale.setScalar(0.06 * (1.5 - way));
    });
  }

  /** Lets water fly from the trunk over the back. `forwards` is where the elephant looks. */
  shower(age: number, trunkTip: Vector3, forwards: Vector3): void {
    const end = trunkTip.clone().addScaledVector(UP, SHOWER.up).addScaledVector(forwards, -SHOWER.back);
    this.stream(age, trunkTip, end, SHOWER.arch, 1);
  }

  private stream(age: number, from: Vector3, to: Vector3, arch: number, firstSize: number): void {
    this.drops.forEach((drop, m) => {
      const way = (2 * age + m / DROPS) % 1;
      drop.visible = true;
      drop.position.lerpVectors(from, to, way);
      drop.position.y += arch * sin(PI * way);
      drop.scale.setScalar(0.045 * (firstSize + (1 - firstSize) * way) * (1 + way));
    });
  }
}
