// The little lamb with the scarf that keeps the child company on a deck: it watches, and hops for joy.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { groundThings } from '../../../../activities/kits/contactShadows';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { settings } from '../../../../core/settings';
import { ball, type Point, rodBetween, tubeAlong } from '../../../../world/kit/drawn';
import { clamp01 } from '../../../../world/kit/easing';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';

const FLEECE = 0xfff6e6;
const SKIN = 0xf3cfb3;
const HOOF = 0x8a6a5c;
const DARK = 0x3a3036;
const JOY = { seconds: 1.1, hops: 2, height: 0.42 };
/** How far the head turns towards the thing that the lamb watches, in radians, and how fast. */
const LOOK = { aside: 0.6, up: 0.34, speed: 4 };

/** x, y, z and radius. */
const BODY = [
  [0, 0.72, 0, 0.58],
  [-0.34, 0.6, 0.16, 0.36],
  [0.34, 0.6, 0.16, 0.36],
  [-0.3, 0.92, 0.1, 0.32],
  [0.3, 0.92, 0.1, 0.32],
  [0, 0.5, 0.34, 0.34],
] as const;
const CURLS = [
  [0, 0.42, 0.1, 0.3],
  [-0.27, 0.34, 0.06, 0.25],
  [0.27, 0.34, 0.06, 0.25],
  [-0.14, 0.36, 0.26, 0.19],
  [0.15, 0.36, 0.26, 0.19],
  [0, 0.16, -0.22, 0.42],
] as const;

export interface LambPlace {
  at: Point;
  size: number;
  /** The scarf's colour. */
  scarf: number;
}

export class Lamb {
  private readonly lamb: Object3D;
  private readonly head: Object3D;
  private gladSince = Number.NEGATIVE_INFINITY;

  /** `watched` is asked in every frame what to look at. */
  constructor(
    private readonly stage: ActivityStage,
    { at, size, scarf }: LambPlace,
    watched: () => Object3D | undefined,
  ) {
    const place = stage.worldGroup(...at);
    place.scale.setScalar(size);
    const kit = createMeshKit();
    this.lamb = kit.group(place);
    makeBody(kit, this.lamb, scarf);
    this.head = makeHead(kit, this.lamb);
    mergeAround(stage, this.lamb, [this.head, ...objectsNamed(this.lamb, 'sky-eye')]);
    groundThings(stage, this.lamb);
    const [there, here] = [new Vector3(), new Vector3()];
    stage.animate((time, step) => {
      const glad = clamp01((time - this.gladSince) / JOY.seconds);
      const calm = settings.reducedMotion;
      const hop = calm ? 0 : Math.abs(Math.sin(Math.PI * JOY.hops * glad)) * (1 - 0.4 * glad);
      this.lamb.position.y = JOY.height * hop;
      this.lamb.scale.y = calm ? 1 : 1 + 0.012 * Math.sin(2 * time) + 0.06 * hop;
      const thing = watched();
      if (!thing) return;
      thing.getWorldPosition(there).sub(this.head.getWorldPosition(here));
      const part = calm ? 1 : Math.min(1, LOOK.speed * step);
      const aside = LOOK.aside * Math.max(-1, Math.min(1, there.x / 5));
      const up = LOOK.up * clamp01(there.y / 4);
      this.head.rotation.y += (aside - this.head.rotation.y) * part;
      this.head.rotation.x += (-up - this.head.rotation.x) * part;
    });
  }

  cheer(): void {
    this.gladSince = this.stage.elapsed;
  }
}

function makeBody(kit: MeshKit, lamb: Object3D, scarf: number): void {
  for (const [x, y, z, r] of BODY) ball(kit, lamb, FLEECE, [x, y, z], r, r, r, { far: r < 0.5 });
  for (const side of SIDES) {
    ball(kit, lamb, HOOF, [0.27 * side, 0.12, 0.52], 0.17, 0.13, 0.22);
    const [shoulder, hoof] = [[0.44 * side, 1, 0.2] as const, [0.5 * side, 0.72, 0.56] as const];
    rodBetween(kit, lamb, SKIN, shoulder, hoof, 0.1);
    ball(kit, lamb, HOOF, hoof, 0.13);
  }
  const neck = kit.torus(lamb, scarf, 0, 1.16, 0.06, 0.34, 0.13);
  neck.rotation.x = Math.PI / 2 - 0.12;
  const end = [
    [0.26, 1.14, 0.34],
    [0.42, 0.94, 0.52],
    [0.5, 0.7, 0.56],
  ] as const;
  tubeAlong(kit, lamb, scarf, end, 0.1, 8);
}

function makeHead(kit: MeshKit, lamb: Object3D): Object3D {
  const head = kit.group(lamb, 0, 1.5, 0.08);
  ball(kit, head, SKIN, [0, 0, 0], 0.5, 0.45, 0.44);
  ball(kit, head, 0xfbe3cf, [0, -0.14, 0.28], 0.25, 0.18, 0.2);
  ball(kit, head, 0xd98a8f, [0, -0.05, 0.475], 0.07, 0.05, 0.04);
  for (const [x, y, z, r] of CURLS) ball(kit, head, FLEECE, [x, y, z], r, r, r, { far: r > 0.4 });
  const smile = [-1, -0.5, 0, 0.5, 1].map(
    (part): Point => [0.1 * part, -0.2 + 0.05 * part ** 2, 0.47 - 0.03 * part ** 2],
  );
  tubeAlong(kit, head, 0x8a5a52, smile, 0.016, 8, 5);
  const eyes = kit.group(head, 0, 0.04, 0);
  eyes.name = 'sky-eye';
  for (const side of SIDES) {
    ball(kit, head, 0xf4a9a9, [0.33 * side, -0.13, 0.31], 0.09, 0.06, 0.05);
    ball(kit, eyes, DARK, [0.22 * side, 0, 0.385], 0.075, 0.1, 0.05);
    ball(kit, eyes, 0xffffff, [0.22 * side + 0.025, 0.04, 0.43], 0.028);
    ball(kit, head, SKIN, [0.58 * side, 0.04, -0.02], 0.24, 0.1, 0.13).rotation.z = -0.45 * side;
    ball(kit, head, 0xf0b3ae, [0.6 * side, 0.02, 0.06], 0.17, 0.06, 0.08).rotation.z = -0.45 * side;
  }
  withoutShadows(eyes);
  return head;
}
