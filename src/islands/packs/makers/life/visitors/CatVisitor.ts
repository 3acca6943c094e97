// A cat that leaps in, stretches and sits down. Tapped, it arches its back, curls up and dreams.

import { CatmullRomCurve3, type Group, type Mesh, TubeGeometry, Vector3 } from 'three';
import { groundHeading, headingVector, turnToward } from '../../../../../activities/ambient/motion';
import { fuse } from '../../../../../activities/ambient/shapeKit';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { pathLength } from '../../../../../world/kit/paths';
import { SIDES } from '../../../../../world/kit/shapes';
import { GROUND_Y } from '../../layout';
import { at, benchFront, type Ground, type VisitPlace } from '../ground';
import type { Path } from '../paths';
import { MakerVisitor } from './MakerVisitor';

const { max, min, PI, sin } = Math;

const FUR = 0xe8a765;
const STRIPE = 0xcf8446;
const CREAM = 0xfdf0d8;
const PINK = 0xe79a94;
const DARK = 0x39434a;
const EYE = 0.028;
const BUBBLES = 3;

interface CatSite {
  kind: 'cat';
  /** The direction that it faces once it sits. */
  heading: number;
  /** The way in. Its last point is where the cat sits. */
  enter: Path;
  scale?: number;
}

type CatState = 'enter' | 'turn' | 'stretch' | 'arch' | 'curl' | 'sleep' | 'rise' | 'exit';

interface CatPose {
  sit?: number;
  stretch?: number;
  arch?: number;
  curl?: number;
  /** The phase of its steps, in radians. */
  walk?: number;
}

const WINDOWS = [-6, -2, 2, 6];
const RUG_Y = 0.05;

/** The places where a cat may sit: window sills, shelves, and the ground in front of the bench. */
export function catPlaces(ground: Ground): VisitPlace<CatSite>[] {
  const { setting } = ground;
  if (setting === 'studio')
    return WINDOWS.flatMap(window =>
      SIDES.map(side => {
        const seat = at(window + 0.62 * side, 2.94, -6.42);
        const x = window + 0.64 * side;
        const enter = [
          at(x, 1.7, -8.3),
          at(x, 2.9, -7.7),
          at(x, 3.62, -7.05),
          at((x + seat.x) / 2, 3.35, -6.6),
          seat,
        ];
        return catPlace(enter, seat.x > 0 ? PI : 0);
      }),
    ).concat(beforeBench(ground, RUG_Y));
  if (setting !== 'garden') return [];
  return SIDES.map(side => {
    const seat = at(6.05 * side, 3.18, -3.3);
    const enter = [
      at(13 * side, GROUND_Y, -3.6),
      at(10.4 * side, GROUND_Y, -3.4),
      at(8.6 * side, 1.6, -3.3),
      at(7.4 * side, 3.45, -3.3),
      seat,
    ];
    return catPlace(enter, side > 0 ? PI : 0);
  }).concat(beforeBench(ground, GROUND_Y));
}

/** A place in front of the bench. The cat comes in great bounds from the side, and looks up at the child. */
function beforeBench({ world }: Ground, floor: number): VisitPlace<CatSite> {
  const z = benchFront(world) + 0.5;
  const enter = [
    at(5.2, floor, z),
    at(3.9, floor + 0.5, z),
    at(2.7, floor, z),
    at(1.6, floor + 0.45, z),
    at(0.6, floor, z),
  ];
  return catPlace(enter, -PI / 2 - 0.5);
}

/** Both the seat and the face must be in view. */
function catPlace(enter: Vector3[], heading: number): VisitPlace<CatSite> {
  const seat = enter[enter.length - 1];
  const face = seat.clone().addScaledVector(headingVector(heading), 0.45);
  return { site: { kind: 'cat', enter, heading }, checks: [seat, face] };
}

export class CatVisitor extends MakerVisitor<CatSite, CatState> {
  readonly kind = 'cat';
  protected readonly size = 1.15;
  readonly radius = 0.42;
  readonly focus: Group;
  protected readonly tones = [
    [0.15, 720, 0.16, 'triangle'],
    [0.3, 560, 0.26, 'triangle'],
    [0.9, 95, 0.5, 'sawtooth'],
    [1.35, 90, 0.5, 'sawtooth'],
  ] as const;
  private readonly legs = this.buildLegs();
  private readonly body = this.kit.group(this.root, 0, 0.36, 0);
  private readonly head = this.kit.group(this.body, 0.36, 0.14, 0);
  private readonly tail = this.kit.group(this.body, -0.33, 0.05, 0);
  /** The front paws that show under its chest while it sits or lies. */
  private readonly paws = this.kit.group(this.body);
  private readonly eyes: Mesh[];
  private readonly bubbles = this.buildBubbles();
  private seconds = 1;

  constructor(...host: ConstructorParameters<typeof MakerVisitor>) {
    super(...host);
    this.focus = this.body;
    this.eyes = this.buildHead();
    this.buildTail();
    this.buildBody();
  }

  protected readonly acts = {
    enter: (t: number) => {
      const part = t / this.seconds;
      this.leap(ease(part), 0.02, part);
      if (part >= 1) this.go('turn');
    },
    turn: (t: number, dt: number) => {
      this.turnTo(this.site.heading, dt);
      this.pose({ walk: 14 * t });
      if (t < 0.45) return;
      this.root.rotation.y = this.site.heading;
      this.go('stretch');
    },
    stretch: (t: number) => {
      const part = t / 1.6;
      this.pose({ sit: ease((part - 0.6) / 0.4), stretch: sin(PI * clamp01(part)) });
      if (part >= 1) this.go('idle');
    },
    idle: (t: number) => {
      this.pose({ sit: 1 });
      this.tail.rotation.y = 0.5 * sin(1.1 * t);
      this.head.rotation.y = 0.45 * sin(0.4 * t);
      this.openEyes(1 - 0.85 * max(0, sin(1.3 * t)) ** 60);
    },
    arch: (t: number) => {
      const part = t / 0.85;
      const arch = sin(PI * clamp01(part));
      this.pose({ sit: 1 - ease(3 * part), arch });
      this.root.rotation.x = 0.02 * arch * sin(40 * t);
      if (part < 1) return;
      this.root.rotation.x = 0;
      this.go('curl');
    },
    curl: (t: number) => {
      this.pose({ curl: ease(t / 0.8) });
      if (t >= 0.8) this.go('sleep');
    },
    sleep: (t: number) => {
      this.pose({ curl: 1 });
      this.body.scale.y *= 1 + 0.035 * sin(2.4 * t);
      this.openEyes(0.15);
      if (t > 0.4) this.dream(t);
      if (t >= 6.5) this.depart();
    },
    rise: (t: number, dt: number) => {
      const [before, seat] = this.site.enter.slice(-2);
      this.turnTo(groundHeading(seat, before), dt);
      this.pose({ curl: 1 - ease(t / 0.7) });
      if (t >= 0.7) this.go('exit');
    },
    exit: (t: number) => {
      const part = t / this.seconds;
      this.leap(1 - ease(part), -0.02, part);
      if (part >= 1) this.hide();
    },
  };

  protected readonly calmActs = {
    enter: () => {
      this.put(this.site.enter[this.site.enter.length - 1], this.site.heading);
      this.pose({ sit: 1 });
      this.go('idle');
    },
    arch: (t: number) => {
      this.pose({ arch: 1 });
      if (t >= 0.8) this.go('sleep');
    },
    sleep: (t: number) => {
      this.pose({ curl: 1 });
      this.openEyes(0.15);
      if (t >= 2.5) this.hide();
    },
  };

  protected arrive({ enter }: CatSite): void {
    this.seconds = max(1.1, pathLength(enter) / 2.4);
    this.root.position.copy(enter[0]);
    this.pose({});
    this.go('enter');
  }

  protected answer(): void {
    this.go('arch');
  }

  protected depart(): void {
    this.wake();
    this.go('rise');
  }

  protected override hide(): void {
    this.wake();
    super.hide();
  }

  private wake(): void {
    for (const bubble of this.bubbles) bubble.visible = false;
  }

  private turnTo(heading: number, dt: number): void {
    const { rotation } = this.root;
    const whole = turnToward(rotation.y, heading, 1);
    rotation.y += (whole - rotation.y) * min(1, dt / 0.12);
  }

  private leap(along: number, ahead: number, part: number): void {
    this.follow(this.site.enter, along, ahead);
    this.pose({});
    const reach = 0.9 * sin(PI * min(1, 1.1 * part));
    this.legs.forEach((leg, k) => {
      leg.rotation.z = k < 2 ? reach : -reach;
    });
  }

  private pose({ sit = 0, stretch = 0, arch = 0, curl = 0, walk = 0 }: CatPose): void {
    const { body, head, tail } = this;
    const length = 1 - 0.78 * max(sit, curl) + 0.4 * arch;
    this.paws.visible = length < 0.5;
    this.legs.forEach((leg, k) => {
      leg.scale.y = max(0.06, length);
      leg.visible = length > 0.08;
      const step = walk === 0 ? 0 : 0.38 * sin(walk + (k === 0 || k === 3 ? 0 : PI));
      leg.rotation.z = (k < 2 ? 1.15 * stretch : 0) + step;
    });
    body.position.y = 0.36 - 0.17 * sit - 0.06 * stretch + 0.12 * arch - 0.18 * curl;
    body.rotation.set(0, 0.25 * curl, -0.24 * stretch);
    body.scale.set(1 - 0.08 * arch - 0.26 * curl, 1 + 0.32 * arch - 0.05 * curl, 1 + 0.22 * curl);
    head.position.set(0.36 - 0.08 * curl, 0.14 - 0.12 * curl + 0.06 * stretch, 0.12 * curl);
    head.rotation.set(0, curl, -0.15 * arch - 0.2 * curl + 0.25 * stretch);
    tail.rotation.set(0, 1.3 * curl, -0.15 + 1.35 * sit + 0.9 * curl - 0.45 * arch - 0.5 * stretch);
    this.openEyes(1);
  }

  private openEyes(part: number): void {
    for (const eye of this.eyes) eye.scale.y = EYE * part;
  }

  private dream(t: number): void {
    const from = this.head.getWorldPosition(new Vector3());
    this.bubbles.forEach((bubble, k) => {
      const part = (0.45 * t + k / BUBBLES) % 1;
      bubble.visible = true;
      bubble.position.set(from.x + 0.1 + 0.25 * part, from.y + 0.18 + 0.55 * part, from.z);
      bubble.scale.setScalar((0.03 + 0.06 * part) * sin(PI * part) * this.root.scale.x);
    });
  }

  private buildLegs(): Group[] {
    return [0.24, -0.22].flatMap(x =>
      [0.09, -0.09].map(z => {
        const leg = this.kit.group(this.root, x, 0.3, z);
        this.kit.cylinder(leg, FUR, 0, -0.15, 0, 0.05, 0.3);
        this.kit.sphere(leg, CREAM, 0.02, -0.28, 0, 0.07, 0.035, 0.055);
        return fuse(leg);
      }),
    );
  }

  private buildBody(): void {
    const { kit, body, head, tail, paws } = this;
    kit.sphere(body, FUR, 0, 0, 0, 0.36, 0.17, 0.165);
    kit.sphere(body, CREAM, 0.05, -0.05, 0, 0.27, 0.13, 0.14);
    for (const x of [-0.17, -0.02, 0.13]) {
      const round = Math.sqrt(1 - (x / 0.36) ** 2);
      kit.sphere(body, STRIPE, x, 0.008, 0, 0.028, 0.172 * round, 0.162 * round);
    }
    for (const side of SIDES) kit.sphere(paws, CREAM, 0.3, -0.135, 0.075 * side, 0.085, 0.042, 0.05);
    fuse(paws);
    fuse(body, [head, tail, paws]);
  }

  private buildHead(): Mesh[] {
    const { kit, head } = this;
    kit.sphere(head, FUR, 0, 0.02, 0, 0.16, 0.145, 0.165);
    kit.sphere(head, CREAM, 0.115, -0.03, 0, 0.065, 0.05, 0.08);
    kit.sphere(head, PINK, 0.176, -0.005, 0, 0.018, 0.014, 0.022);
    for (const side of SIDES) {
      kit.cone(head, FUR, -0.01, 0.17, 0.09 * side, 0.058, 0.13).rotation.x = 0.25 * side;
      kit.cone(head, PINK, 0.02, 0.16, 0.088 * side, 0.034, 0.09).rotation.x = 0.25 * side;
    }
    fuse(head);
    return SIDES.map(side => kit.sphere(head, DARK, 0.138, 0.045, 0.07 * side, 0.6 * EYE, EYE, 0.85 * EYE));
  }

  private buildTail(): void {
    const { kit, tail } = this;
    const points = [
      [0, 0],
      [-0.13, 0.02],
      [-0.24, 0.11],
      [-0.29, 0.26],
      [-0.25, 0.4],
    ].map(([x, y]) => new Vector3(x, y, 0));
    const curve = new TubeGeometry(new CatmullRomCurve3(points), 10, 0.042, 6);
    kit.mesh(tail, curve, FUR, 0, 0, 0, 1, 1, 1);
    kit.sphere(tail, CREAM, -0.25, 0.4, 0, 0.047);
    fuse(tail);
  }

  private buildBubbles(): Mesh[] {
    return Array.from({ length: BUBBLES }, () => {
      const bubble = this.kit.sphere(this.world, 0xf2f7fa, 0, 0, 0, 0.05);
      bubble.visible = bubble.castShadow = false;
      return bubble;
    });
  }
}
