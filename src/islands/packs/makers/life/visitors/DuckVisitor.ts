// A duck that paddles in and preens itself. Tapped, it quacks and dips its head into the water. In the end it swims off
// and dives.

import type { Group, Mesh } from 'three';
import { fuse } from '../../../../../activities/ambient/shapeKit';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { pathLength } from '../../../../../world/kit/paths';
import { SIDES } from '../../../../../world/kit/shapes';
import { placeOf } from '../../place';
import { at, benchFront, type Ground, makerWaterLevel, type VisitPlace } from '../ground';
import type { Path } from '../paths';
import { RippleRings } from '../RippleRings';
import { MakerVisitor } from './MakerVisitor';

const { floor, max, min, PI, sign, sin } = Math;

const BODY = 0xe9dcc4;
const CHEST = 0xb0795a;
const WING = 0xbfae93;
const PATCH = 0x6d9fc0;
const HEAD = 0x5d9a7c;
const BILL = 0xf0b04e;
const DARK = 0x2f3a3d;
const BILL_HEIGHT = 0.025;
/** While the duck paddles, a ring spreads on the water this often. */
const RING_SECONDS = 0.9;

interface DuckSite {
  kind: 'duck';
  /** The way in, on the water. Its last point is where the duck rests. */
  path: Path;
  scale?: number;
}

type DuckState = 'paddle' | 'quack' | 'dabble' | 'away-paddle' | 'dive';

const PONDS = [
  [-1, -10.8],
  [1.2, -10.2],
  [0.2, -11.6],
  [2, -13.6],
  [-0.6, -15],
  [-2.1, -8.6],
  [2.1, -9.1],
] as const;
/** Places in the canal where no large boats sail. */
const NEAR_PONDS = [
  [-1.2, -6.3],
  [1.2, -6.7],
  [0, -7.6],
] as const;

/** The places where a duck may rest: on the canal, and in front of the bench. */
export function duckPlaces({ kind, world }: Ground): VisitPlace<DuckSite>[] {
  const front = benchFront(world);
  const afloat = (x: number, z: number) => at(x, makerWaterLevel(kind, z), z);
  const ends = placeOf(kind).sails ? PONDS : [...PONDS, ...NEAR_PONDS];
  const paths = [
    ...ends.map(([x, z]) => [afloat(0.3 * x - 0.2, z - 7), afloat(0.7 * x, z - 3.2), afloat(x, z)]),
    ...[-1.2, 1].map(x => [
      at(x, -0.03, front - 1.4),
      at(x + 0.15, -0.03, front + 0.8),
      at(x + 0.55 * sign(x), -0.03, front + 1.7),
    ]),
    // Near enough to the middle to be seen on a phone, too.
    [-1.4, 0.2, 1].map(z => at(1.1, -0.03, front + z)),
  ];
  return paths.map(path => ({ site: { kind: 'duck', path }, checks: [path[2]] }));
}

export class DuckVisitor extends MakerVisitor<DuckSite, DuckState> {
  readonly kind = 'duck';
  protected readonly size = 1.35;
  readonly radius = 0.38;
  readonly focus: Group;
  protected readonly tones = [
    [0, 330, 0.11, 'square'],
    [0.17, 300, 0.13, 'square'],
    [0.38, 320, 0.12, 'square'],
  ] as const;
  readonly rings = new RippleRings(this.world);
  private readonly body = this.kit.group(this.root);
  private readonly neck = this.kit.group(this.body, 0.24, 0.16, 0);
  private readonly feet: Mesh[];
  private readonly bill: Mesh;
  private length = 1;
  private heading = 0;
  private paddled = 0;

  constructor(...host: ConstructorParameters<typeof MakerVisitor>) {
    super(...host);
    this.focus = this.body;
    const { kit, neck } = this;
    this.feet = SIDES.map(side => kit.sphere(this.body, BILL, -0.12, -0.06, 0.08 * side, 0.07, 0.015, 0.045));
    this.buildBody();
    this.bill = kit.sphere(neck, BILL, 0.15, 0.19, 0, 0.085, BILL_HEIGHT, 0.05);
  }

  protected readonly acts = {
    paddle: (t: number, dt: number) => {
      const seconds = min(6, max(3, this.length / 1.6));
      this.paddle(ease(t / seconds), 0.02, t, dt);
      if (t >= seconds) this.rest();
    },
    idle: (t: number) => {
      const { root, neck } = this;
      this.float(t);
      root.rotation.set(0, this.heading + 0.7 * sin(0.35 * t), 0);
      const preen = max(0, sin(0.9 * t - 1)) ** 8;
      neck.rotation.set(0, 2.2 * preen, -0.5 * preen);
      neck.position.x = 0.24 - 0.05 * preen;
    },
    quack: (t: number) => {
      const part = clamp01(t / 0.6);
      this.float(t);
      this.neck.rotation.z = 0.25 * sin(3 * PI * part);
      this.bill.scale.y = BILL_HEIGHT + 0.02 * max(0, sin(6 * PI * part));
      if (part < 1) return;
      this.spreadRing(1.3);
      this.go('dabble');
    },
    dabble: (t: number) => {
      const part = clamp01(t / 2.4);
      const down = ease(part / 0.2) * (1 - ease((part - 0.82) / 0.18));
      this.upEnd(down);
      this.feet.forEach((foot, k) => {
        foot.rotation.z = 0.6 * down * sin(16 * t + k * PI);
      });
      if (part === 1) this.go('away-paddle');
    },
    'away-paddle': (t: number, dt: number) => {
      const seconds = min(5, max(2.6, this.length / 2));
      this.paddle(1 - ease(t / seconds), -0.02, t, dt);
      if (t < seconds) return;
      this.spreadRing(1.4);
      this.go('dive');
    },
    dive: (t: number) => {
      const part = clamp01(t / 0.6);
      this.float(0);
      this.body.rotation.z = -1.5 * ease(1.4 * part);
      this.body.position.y = -0.5 * part * part;
      if (part === 1) this.hide();
    },
  };

  private readonly tailUp = (t: number) => {
    this.upEnd(1);
    if (this.state === 'quack') this.go('dabble');
    else if (t >= 1.4) this.hide();
  };

  protected readonly calmActs = {
    paddle: () => {
      this.follow(this.site.path, 1, -0.02);
      this.root.rotation.y += PI;
      this.float(0);
      this.rest();
    },
    quack: this.tailUp,
    dabble: this.tailUp,
  };

  /** The rings on the water go on spreading when the duck is away. */
  override step(dt: number, calm: boolean): void {
    this.rings.update(dt);
    super.step(dt, calm);
  }

  protected arrive({ path }: DuckSite): void {
    this.length = pathLength(path);
    this.root.position.copy(path[0]);
    this.rings.clear();
    this.float(0);
    this.go('paddle');
  }

  protected answer(): void {
    this.go('quack');
  }

  protected depart(): void {
    this.go('away-paddle');
  }

  private rest(): void {
    this.heading = this.root.rotation.y;
    this.go('idle');
  }

  /** Resets the pose, and lets the duck bob. */
  private float(t: number): void {
    const { body, neck, bill } = this;
    body.rotation.set(0, 0, 0);
    body.position.y = 0.012 * sin(2.3 * t);
    neck.rotation.set(0, 0, 0);
    neck.position.x = 0.24;
    bill.scale.y = BILL_HEIGHT;
  }

  private upEnd(down: number): void {
    this.float(0);
    this.body.rotation.z = -1.25 * down;
    this.body.position.y = -0.04 * down;
  }

  private paddle(along: number, ahead: number, t: number, dt: number): void {
    const { path } = this.site;
    this.follow(path, along, ahead, 0.001);
    this.root.position.y = path[path.length - 1].y;
    this.float(t);
    this.neck.rotation.z = 0.06 * sin(5 * t);
    const before = this.paddled;
    this.paddled += dt;
    if (floor(this.paddled / RING_SECONDS) > floor(before / RING_SECONDS)) this.spreadRing(0.9);
  }

  private spreadRing(size: number): void {
    const { x, y, z } = this.root.position;
    this.rings.spawn(x, y, z, size * this.root.scale.x);
  }

  private buildBody(): void {
    const { kit, body, neck, feet } = this;
    kit.sphere(body, BODY, -0.02, 0.08, 0, 0.3, 0.15, 0.18);
    kit.sphere(body, CHEST, 0.16, 0.09, 0, 0.15, 0.135, 0.145);
    const tail = kit.cone(body, BODY, -0.32, 0.15, 0, 0.09, 0.2);
    tail.rotation.z = 1.05;
    kit.sphere(body, DARK, -0.39, 0.19, 0, 0.03);
    for (const side of SIDES) {
      kit.sphere(body, WING, -0.05, 0.13, 0.13 * side, 0.2, 0.095, 0.055);
      kit.sphere(body, PATCH, -0.13, 0.115, 0.168 * side, 0.065, 0.035, 0.022);
    }
    kit.sphere(neck, HEAD, 0, 0.05, 0, 0.07, 0.13, 0.07);
    kit.sphere(neck, 0xf7f2e4, 0, 0.01, 0, 0.076, 0.025, 0.076);
    kit.sphere(neck, HEAD, 0.04, 0.2, 0, 0.115, 0.1, 0.1);
    for (const side of SIDES) {
      kit.sphere(neck, DARK, 0.095, 0.225, 0.078 * side, 0.02);
      kit.sphere(neck, 0xffffff, 0.107, 0.233, 0.086 * side, 0.007);
    }
    fuse(neck);
    fuse(body, [neck, ...feet]);
  }
}
