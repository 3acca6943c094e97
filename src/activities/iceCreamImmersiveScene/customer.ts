// The friend behind the counter, in three looks, on feet that step by themselves.

import { Group, type Mesh, type Object3D } from 'three';
import type { Point } from '../../world/kit/drawn';
import { clamp01 } from '../../world/kit/easing';
import { makeUnpickable, SIDES } from '../../world/kit/shapes';
import { customerGround } from './layout';
import type { ParlourShapes, Profile } from './shapes';

const { PI, sin, cos, abs, max } = Math;
const DARK = 0x3a2f33;
const BODY_SINK = -0.24;
const EYE_HEIGHT = 3.82;
const BLINK = { first: 2.5, every: 4.3, seconds: 0.15 };
const SHAKE = { seconds: 0.9, turns: 2, angle: 0.34 };
const FOOT = { spread: 0.79 * 0.65, height: 0.22 };

const POINTED_EAR: Profile = [
  [0, -0.3],
  [0.36, -0.2],
  [0.34, 0.05],
  [0.2, 0.38],
  [0.07, 0.62],
  [0, 0.67],
];

type Ears = (shapes: ParlourShapes, head: Object3D, fur: number) => void;
interface Look {
  fur: number;
  bib: number;
  ears: Ears;
}

const LOOKS: readonly Look[] = [
  {
    fur: 0xdfb38e,
    bib: 0x79b7b0,
    ears(shapes, head, fur) {
      for (const side of SIDES) {
        const ear = new Group();
        ear.position.set(0.42 * side, 4.42, 0);
        ear.rotation.z = -0.16 * side;
        head.add(ear);
        shapes.ball(ear, fur, [0, 0.42, 0], 0.23, 0.66, 0.15);
        shapes.ball(ear, 0xf2b6b0, [0, 0.42, 0.1], 0.13, 0.5, 0.08);
      }
    },
  },
  {
    fur: 0xc5b5d9,
    bib: 0xe3a2ac,
    ears(shapes, head, fur) {
      for (const side of SIDES) {
        const ear = new Group();
        ear.position.set(0.62 * side, 4.44, 0);
        ear.rotation.z = -0.42 * side;
        head.add(ear);
        const pointed = shapes.lathe(POINTED_EAR);
        shapes.mesh(ear, pointed, fur, [0, 0, 0], [1, 1, 0.45]);
        shapes.mesh(ear, pointed, 0xf0c3d2, [0, 0.02, 0.1], [0.62, 0.72, 0.25]);
      }
    },
  },
  {
    fur: 0xc5ad8b,
    bib: 0xa4b87c,
    ears(shapes, head, fur) {
      for (const side of SIDES) {
        shapes.ball(head, fur, [0.76 * side, 4.46, 0], 0.38, 0.38, 0.18);
        shapes.ball(head, 0xf0dcc0, [0.76 * side, 4.46, 0.12], 0.22, 0.22, 0.1);
      }
    },
  },
];

export class Customer {
  private readonly body = new Group();
  private readonly head = new Group();
  private readonly feet: readonly Mesh[];
  private readonly eyes: Group;
  private readonly lids: Group;
  private readonly laugh: Group;
  private refusedAt = Number.NEGATIVE_INFINITY;

  constructor(
    shapes: ParlourShapes,
    /** The friend's feet are at its origin. */
    private readonly root: Group,
    round: number,
  ) {
    const { fur, bib, ears } = LOOKS[round % LOOKS.length];
    root.add(this.body);
    makeTrunk(shapes, this.body, fur, bib);
    this.body.add(this.head);
    makeFace(shapes, this.head, fur);
    ears(shapes, this.head, fur);
    this.eyes = makeEyes(shapes);
    this.lids = makeLids(shapes);
    this.laugh = makeLaugh(shapes);
    const moods = [this.eyes, this.lids, this.laugh];
    this.head.add(...moods);
    shapes.bake(this.head, moods);
    shapes.bake(this.body, [this.head]);
    this.feet = SIDES.map((side, index) => {
      const foot = shapes.ball(root, fur, [side * FOOT.spread, FOOT.height, 0.18], 0.36, FOOT.height, 0.52);
      foot.name = `customer-foot-${['left', 'right'][index]}`;
      return makeUnpickable(foot);
    });
  }

  /** A short, kind shake of the head: this treat is not the one that was ordered. */
  refuse(time: number): void {
    this.refusedAt = time;
  }

  pose(time: number, walking: boolean, reduced: boolean, glad: boolean): void {
    const refusing = clamp01((time - this.refusedAt) / SHAKE.seconds);
    const turns = reduced ? 0.5 : SHAKE.turns;
    this.head.rotation.y = SHAKE.angle * sin(2 * PI * turns * refusing) * sin(PI * refusing);
    const sinceBlink = (time + BLINK.every - BLINK.first) % BLINK.every;
    const closed = glad || (!reduced && sinceBlink < BLINK.seconds);
    this.eyes.visible = !closed;
    this.lids.visible = closed;
    // A smile closes the eyes upwards, a blink downwards.
    this.lids.scale.y = glad ? 1 : -1;
    this.laugh.visible = glad;
    const step = walking && !reduced ? sin(18 * time) : 0;
    const { x } = this.root.position;
    const bounce = reduced ? 0 : walking ? abs(step) * 0.025 : 0.018 * sin(2 * time);
    this.body.position.y = customerGround(x) + BODY_SINK + bounce;
    this.feet.forEach((foot, index) => {
      const side = SIDES[index];
      foot.position.x = side * FOOT.spread + step * side * 0.1;
      const ground = customerGround(x + foot.position.x);
      foot.position.y = ground + FOOT.height + max(0, step * side) * 0.12;
    });
  }

  /** Where each foot touches the ground, and the ground's height there. */
  footContacts(): { x: number; y: number; z: number; ground: number }[] {
    return this.feet.map(foot => {
      const { x, y, z } = foot.position;
      const { position } = this.root;
      const worldX = position.x + x;
      return {
        x: worldX,
        y: position.y + y - FOOT.height,
        z: position.z + z,
        ground: customerGround(worldX),
      };
    });
  }
}

function makeTrunk(shapes: ParlourShapes, body: Object3D, fur: number, bib: number): void {
  // The counter hides the belly, and the bowl stands before it: a finger there means the bowl.
  makeUnpickable(shapes.ball(body, fur, [0, 1.72, 0], 1.04, 1.42, 0.86));
  makeUnpickable(shapes.ball(body, 0xfff0d8, [0, 1.6, 0.22], 0.76, 1.08, 0.74));
  const collar = shapes.ball(body, bib, [0, 2.62, 0.22], 0.72, 0.46, 0.68);
  collar.rotation.x = 0.18;
  shapes.ball(body, bib, [0, 2.28, 0.66], 0.4, 0.3, 0.24);
  for (const side of SIDES) {
    const arm: Point[] = [
      [0.86 * side, 2.3, 0.12],
      [1.12 * side, 1.95, 0.46],
      [0.86 * side, 1.98, 0.98],
    ];
    shapes.tube(body, fur, arm, 0.23);
    shapes.ball(body, fur, [0.84 * side, 2.02, 1.02], 0.27);
    shapes.ball(body, fur, [0.84 * side, 2.32, 0.1], 0.25);
  }
}

function makeFace(shapes: ParlourShapes, head: Object3D, fur: number): void {
  shapes.ball(head, fur, [0, 3.72, 0], 1.1, 0.98, 0.92);
  shapes.ball(head, 0xfff3e0, [0, 3.42, 0.72], 0.42, 0.3, 0.3);
  shapes.ball(head, 0x8a5a48, [0, 3.56, 1], 0.12, 0.085, 0.07);
  const smile = Array.from({ length: 7 }, (_, index): Point => {
    const angle = PI + 0.35 + (index / 6) * (PI - 0.7);
    return [0.17 * cos(angle), 3.44 + 0.13 * sin(angle), 1.015 - 0.25 * abs(cos(angle)) * 0.17];
  });
  shapes.tube(head, 0x7a4f42, smile, 0.022);
  for (const side of SIDES) {
    shapes.ball(head, 0xf3a9a2, [0.7 * side, 3.5, 0.68], 0.17, 0.11, 0.07);
  }
}

function makeEyes(shapes: ParlourShapes): Group {
  const eyes = new Group();
  eyes.position.y = EYE_HEIGHT;
  for (const side of SIDES) {
    shapes.ball(eyes, DARK, [0.42 * side, 0, 0.8], 0.15, 0.19, 0.09);
    shapes.ball(eyes, 0xffffff, [0.42 * side + 0.05, 0.08, 0.88], 0.055, 0.065, 0.03);
    shapes.ball(eyes, 0xffffff, [0.42 * side - 0.05, -0.07, 0.885], 0.026, 0.03, 0.02);
  }
  shapes.bake(eyes);
  return eyes;
}

function makeLids(shapes: ParlourShapes): Group {
  const lids = new Group();
  lids.position.y = EYE_HEIGHT;
  for (const side of SIDES) {
    const lid = [-1, -0.55, 0, 0.55, 1].map(
      (part): Point => [side * 0.42 + 0.17 * part, 0.07 - 0.15 * part * part, 0.88 - 0.05 * side * part],
    );
    shapes.tube(lids, DARK, lid, 0.036);
  }
  shapes.bake(lids);
  return lids;
}

function makeLaugh(shapes: ParlourShapes): Group {
  const mouth = new Group();
  shapes.ball(mouth, 0x9a4b4b, [0, 3.33, 0.97], 0.15, 0.1, 0.07);
  shapes.ball(mouth, 0xf0959b, [0, 3.29, 1.01], 0.08, 0.05, 0.04);
  shapes.bake(mouth);
  return mouth;
}
