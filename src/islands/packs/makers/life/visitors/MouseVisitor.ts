// A mouse that comes out of its hole for a crumb. Tapped, it squeaks and eats the crumb; else it takes the crumb home.

import { CatmullRomCurve3, type Group, type Mesh, TubeGeometry, Vector3 } from 'three';
import { headingVector } from '../../../../../activities/ambient/motion';
import { fuse } from '../../../../../activities/ambient/shapeKit';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../../world/kit/shapes';
import { GROUND_Y } from '../../layout';
import { at, benchFront, type Ground, type VisitPlace } from '../ground';
import { MakerVisitor } from './MakerVisitor';

const { abs, atan2, max, PI, sin } = Math;

const FUR = 0xb9a595;
const BELLY = 0xf1e5d6;
const PINK = 0xeeb0a8;
const DARK = 0x3a3b40;
const CRUMB = [0.08, 0.055, 0.065] as const;
/** Distances from the hole, before scaling: inside, where the mouse peeps out, and at the crumb. */
const PLACES = { hole: -0.45, out: 0.4, crumb: 0.62 };

interface MouseSite {
  kind: 'mouse';
  hole: Vector3;
  /** The direction that leads out of the hole. */
  heading: number;
  scale?: number;
}

type MouseState = 'enter' | 'squeak' | 'toCrumb' | 'nibble' | 'grab' | 'turn' | 'run';

/** The places where a mouse may come out: under the bench, aslant towards the middle, and at holes. */
export function mousePlaces({ setting, world }: Ground): VisitPlace<MouseSite>[] {
  const floor = setting === 'yard' ? GROUND_Y : 0;
  const underBench = SIDES.map(side => ({
    hole: at(1.4 * side, floor, benchFront(world) - 0.5),
    heading: -PI / 2 - 0.8 * side,
  }));
  const holes = ['studio-mouse-hole', 'toy-yard-mouse-gap'].flatMap(name => objectsNamed(world, name));
  const gaps = holes.map(thing => {
    const out = at(1, 0, 0).transformDirection(thing.matrixWorld);
    return { hole: thing.getWorldPosition(new Vector3()), heading: atan2(-out.z, out.x) };
  });
  return [...underBench, ...gaps].map(({ hole, heading }) => ({
    site: { kind: 'mouse', hole, heading },
    checks: [hole.clone().addScaledVector(headingVector(heading), 0.6)],
  }));
}

export class MouseVisitor extends MakerVisitor<MouseSite, MouseState> {
  readonly kind = 'mouse';
  protected readonly size = 1.35;
  /** Includes the tail. */
  readonly radius = 0.32;
  readonly focus: Group;
  protected readonly tones = [
    [0, 1850, 0.07],
    [0.13, 2150, 0.08],
    [0.26, 1700, 0.06],
  ] as const;
  private readonly body = this.kit.group(this.root);
  private readonly head = this.kit.group(this.body, 0.15, 0.13, 0);
  private readonly tail = this.kit.group(this.body, -0.16, 0.08, 0);
  private readonly ears = SIDES.map(side => this.kit.group(this.head, -0.012, 0.065, -0.052 * side));
  private readonly feet: Mesh[];
  private readonly crumb: Mesh;
  private readonly way = new Vector3();
  private fed = false;

  constructor(...host: ConstructorParameters<typeof MakerVisitor>) {
    super(...host);
    this.focus = this.body;
    const { kit, root } = this;
    this.feet = [-0.08, 0.08].flatMap(x =>
      [-0.05, 0.05].map(z => kit.sphere(root, PINK, x, 0.012, z, 0.036, 0.014, 0.02)),
    );
    this.crumb = kit.box(this.world, 0xe9bf78, 0, 0, 0, ...CRUMB);
    this.crumb.visible = false;
    this.build();
  }

  protected readonly acts = {
    enter: (t: number) => {
      this.walk(PLACES.hole, PLACES.out, t / 0.9);
      this.head.rotation.z = 0.05 * sin(18 * t);
      if (t >= 0.9) this.go('idle');
    },
    idle: (t: number) => {
      this.stand(PLACES.out, 0.05 * max(0, sin(1.7 * t)) ** 24);
      const look = 0.55 * sin(0.9 * t) * ease(1.4 * abs(sin(0.45 * t)));
      this.head.rotation.set(0, look, 0.06 * sin(16 * t));
      this.tail.rotation.y = 0.35 * sin(2.2 * t);
    },
    squeak: (t: number) => {
      const part = sin(PI * clamp01(t / 0.5));
      this.stand(PLACES.out, 0.16 * part);
      for (const ear of this.ears) ear.scale.setScalar(1 + 0.35 * part);
      this.tail.rotation.y = 0.5 * sin(30 * t);
      if (t >= 0.5) this.go('toCrumb');
    },
    toCrumb: (t: number) => {
      this.walk(PLACES.out, PLACES.crumb, t / 0.35);
      if (t >= 0.35) this.go('nibble');
    },
    nibble: (t: number) => {
      this.stand(PLACES.crumb);
      this.body.rotation.z = 0.5 * ease(t / 0.25);
      this.head.rotation.z = -0.25 + 0.12 * sin(34 * t);
      this.holdCrumb(0.2, 0.2);
      this.crumb.scale.set(...CRUMB).multiplyScalar(1 - clamp01((t - 0.3) / 1.5));
      if (t < 1.9) return;
      this.crumb.visible = false;
      this.fed = true;
      this.go('turn');
    },
    grab: (t: number) => {
      this.walk(PLACES.out, PLACES.crumb, t / 0.35);
      if (t >= 0.35) this.go('turn');
    },
    turn: (t: number) => {
      this.stand(PLACES.crumb);
      this.root.rotation.y = this.site.heading + PI * ease(t / 0.25);
      if (!this.fed) this.holdCrumb(0, 0.05 / this.root.scale.x);
      if (t >= 0.25) this.go('run');
    },
    run: (t: number) => {
      this.walk(PLACES.crumb, -0.5, t / 0.55);
      this.root.rotation.y = this.site.heading + PI;
      if (!this.fed) this.holdCrumb(-0.18, 0.06);
      if (t >= 0.55) this.hide();
    },
  };

  private readonly sitUp = (t: number) => {
    this.stand(PLACES.out);
    this.body.rotation.z = 0.45;
    for (const ear of this.ears) ear.scale.setScalar(1.3);
    if (this.state === 'squeak') this.go('nibble');
    else if (t >= 1.3) this.hide();
  };

  protected readonly calmActs = {
    enter: () => {
      this.stand(PLACES.out);
      this.go('idle');
    },
    squeak: this.sitUp,
    nibble: this.sitUp,
  };

  protected arrive({ hole, heading }: MouseSite): void {
    headingVector(heading, this.way);
    this.root.rotation.y = heading;
    this.fed = false;
    this.stand(PLACES.hole);
    this.crumb.position.copy(hole).addScaledVector(this.way, 0.95 * this.root.scale.x);
    this.crumb.position.y += 0.028;
    this.crumb.rotation.y = 0.6;
    this.crumb.scale.set(...CRUMB);
    this.crumb.visible = true;
    this.go('enter');
  }

  protected answer(): void {
    this.go('squeak');
  }

  protected depart(): void {
    this.go('grab');
  }

  protected override hide(): void {
    this.crumb.visible = false;
    super.hide();
  }

  /** Resets the pose, and sets the mouse to a distance from its hole. */
  private stand(distance: number, lift = 0): void {
    const { root, body, head, ears, site } = this;
    root.position.copy(site.hole).addScaledVector(this.way, distance * root.scale.x);
    root.position.y += lift;
    body.rotation.set(0, 0, 0);
    head.rotation.set(0, 0, 0);
    for (const ear of ears) ear.scale.setScalar(1);
  }

  private walk(from: number, to: number, part: number): void {
    const u = clamp01(part);
    this.stand(from + (to - from) * ease(u), 0.025 * abs(sin(6 * PI * u)));
    this.feet.forEach((foot, k) => {
      foot.position.x = (k < 2 ? -0.08 : 0.08) + 0.02 * sin(40 * u + 1.6 * k);
    });
  }

  private holdCrumb(ahead: number, height: number): void {
    const { crumb, root, way } = this;
    const size = root.scale.x;
    crumb.position.copy(root.position).addScaledVector(way, ahead * size);
    crumb.position.y += height * size;
  }

  private build(): void {
    const { kit, body, head, tail, ears } = this;
    kit.sphere(body, FUR, 0, 0.095, 0, 0.17, 0.095, 0.095);
    kit.sphere(body, BELLY, 0.03, 0.075, 0, 0.13, 0.075, 0.08);
    kit.sphere(head, FUR, 0, 0, 0, 0.085, 0.075, 0.075);
    kit.sphere(head, BELLY, 0.065, -0.018, 0, 0.045, 0.032, 0.038);
    kit.sphere(head, PINK, 0.11, -0.01, 0, 0.013);
    for (const side of SIDES) {
      kit.sphere(head, DARK, 0.052, 0.02, 0.048 * side, 0.015);
      kit.sphere(head, 0xffffff, 0.062, 0.026, 0.054 * side, 0.005);
    }
    for (const ear of ears) {
      kit.sphere(ear, FUR, 0, 0.03, 0, 0.018, 0.05, 0.045);
      kit.sphere(ear, PINK, 0.013, 0.03, 0, 0.012, 0.035, 0.031);
      fuse(ear);
    }
    fuse(head, ears);
    const points = [
      [0, 0],
      [-0.12, -0.03],
      [-0.22, 0.01],
      [-0.27, 0.1],
    ].map(([x, y]) => new Vector3(x, y, 0));
    kit.mesh(tail, new TubeGeometry(new CatmullRomCurve3(points), 10, 0.01, 5), PINK, 0, 0, 0, 1, 1, 1);
    fuse(body, [head, tail]);
  }
}
