// A squirrel that climbs down its tree head first and sits in the grass. Tapped, it twirls and carries an acorn up.

import { type Group, Matrix4, Quaternion, Vector3 } from 'three';
import { groundHeading } from '../../../../../activities/ambient/motion';
import { fuse } from '../../../../../activities/ambient/shapeKit';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../../world/kit/shapes';
import { GROUND_Y } from '../../layout';
import { at, type Ground, type VisitPlace } from '../ground';
import { MakerVisitor } from './MakerVisitor';

const { abs, max, PI, sin } = Math;

const FUR = 0xcf7f4d;
const LIGHT = 0xe5a06b;
const BELLY = 0xfbe9d2;
const DARK = 0x3b3a3c;

interface SquirrelSite {
  kind: 'squirrel';
  /** The middle of the trunk at the ground. */
  base: Vector3;
  /** The trunk's radius at the ground, and how much thinner it gets with each unit of height. */
  trunk: number;
  taper: number;
  /** How high the squirrel climbs. */
  top: number;
  sit: Vector3;
  scale?: number;
}

type SquirrelState = 'descend' | 'hop' | 'twirl' | 'grab' | 'dash' | 'climb';

/** The turn of a squirrel on a trunk: its nose points up (1) or down (-1), its back to the viewer. */
const clinging = (nose: number) => {
  const basis = new Matrix4().makeBasis(
    new Vector3(0, nose, 0),
    new Vector3(0, 0, 1),
    new Vector3(nose, 0, 0),
  );
  return new Quaternion().setFromRotationMatrix(basis);
};
const DOWN = clinging(-1);
const UP = clinging(1);

/** The places where a squirrel may sit: at each tree, if its climb is in view, too. */
export const squirrelPlaces = ({ world }: Ground): VisitPlace<SquirrelSite>[] =>
  objectsNamed(world, 'toy-yard-tree').map(({ position, scale: { x: size } }) => {
    const base = position.clone();
    const sit = at(base.x + 0.55 * size, GROUND_Y, base.z + 0.45 * size + 0.35);
    const site = { trunk: 0.24 * size, taper: 0.1 / 2.1, top: base.y + 1.5 * size, scale: 1.85 };
    const climb = at(base.x, base.y + 0.3 * size, base.z + 0.24 * size + 0.13);
    return { site: { kind: 'squirrel', base, sit, ...site }, checks: [sit, climb] };
  });

export class SquirrelVisitor extends MakerVisitor<SquirrelSite, SquirrelState> {
  readonly kind = 'squirrel';
  protected readonly size = 1.5;
  readonly radius = 0.3;
  readonly focus: Group;
  protected readonly tones = [
    [0, 1500, 0.05, 'square'],
    [0.09, 1700, 0.05, 'square'],
    [0.18, 1400, 0.05, 'square'],
    [0.27, 1800, 0.06, 'square'],
  ] as const;
  private readonly body = this.kit.group(this.root, 0, 0.1, 0);
  private readonly head = this.kit.group(this.body, 0.08, 0.27, 0);
  private readonly tail = this.kit.group(this.body, -0.1, -0.04, 0);
  private readonly acorn = this.buildAcorn();
  private carries = false;

  constructor(...host: ConstructorParameters<typeof MakerVisitor>) {
    super(...host);
    this.focus = this.body;
    this.build();
  }

  protected readonly acts = {
    descend: (t: number) => {
      const { top } = this.site;
      this.cling(top + (this.foot + 0.25 - top) * ease(t / 1.5), DOWN);
      this.tail.rotation.z = 0.15 * sin(9 * t);
      if (t >= 1.5) this.go('hop');
    },
    hop: (t: number) => {
      this.bound(this.trunkFoot, this.site.sit, t / 0.7);
      this.body.rotation.z = -0.55;
      this.tail.rotation.z = 0.6;
      if (t < 0.7) return;
      this.settle();
      this.go('idle');
    },
    idle: (t: number) => {
      this.relax();
      this.tail.rotation.z = 0.12 * sin(3 * t) + 0.4 * max(0, sin(1.3 * t)) ** 12;
      this.head.rotation.y = 0.6 * sin(0.8 * t);
      this.body.rotation.z = -0.3 * max(0, sin(0.7 * t)) ** 20;
    },
    twirl: (t: number) => {
      const part = clamp01(t / 0.9);
      this.relax();
      this.root.position.y = this.site.sit.y + 0.12 * this.root.scale.x * sin(PI * part);
      this.tail.rotation.y = 3 * PI * part;
      if (part < 1) return;
      this.offerAcorn();
      this.go('grab');
    },
    grab: (t: number) => {
      const part = clamp01(t / 0.55);
      this.relax();
      this.body.rotation.z = -0.7 * sin(PI * part);
      this.carries = part > 0.5;
      this.hold();
      if (part === 1) this.go('dash');
    },
    dash: (t: number) => {
      this.bound(this.site.sit, this.trunkFoot, t / 0.45);
      this.hold();
      if (t >= 0.45) this.go('climb');
    },
    climb: (t: number) => {
      const part = clamp01(t / 1.1);
      this.cling(this.foot + 0.2 + (this.site.top + 0.25 - this.foot) * part * part, UP);
      this.tail.rotation.z = 0.5;
      this.hold();
      if (part === 1) this.hide();
    },
  };

  protected readonly calmActs = {
    descend: () => {
      this.settle();
      this.root.rotation.y = -PI / 2;
      this.go('idle');
    },
    twirl: (t: number) => {
      this.tail.rotation.y = 1.2;
      if (t >= 1.2) this.hide();
    },
  };

  protected arrive({ top }: SquirrelSite): void {
    this.carries = this.acorn.visible = false;
    this.cling(top, DOWN);
    this.go('descend');
  }

  protected answer(): void {
    this.go('twirl');
  }

  protected depart(): void {
    this.go('dash');
  }

  protected override hide(): void {
    this.acorn.visible = false;
    super.hide();
  }

  private get foot(): number {
    return this.site.base.y + 0.05;
  }

  /** The point on the trunk's front at the height of the seat. */
  private get trunkFoot(): Vector3 {
    return this.onTrunk(this.foot).setY(this.site.sit.y);
  }

  private onTrunk(y: number): Vector3 {
    const { base, trunk, taper } = this.site;
    const out = trunk - taper * max(0, y - base.y) + 0.07 * this.root.scale.x;
    return new Vector3(base.x, y, base.z + out);
  }

  private cling(y: number, way: Quaternion): void {
    this.relax();
    this.root.position.copy(this.onTrunk(y));
    this.root.quaternion.copy(way);
  }

  private bound(from: Vector3, to: Vector3, time: number): void {
    const part = clamp01(time);
    this.relax();
    this.put(from.clone().lerp(to, ease(part)), groundHeading(from, to));
    this.root.position.y += 0.12 * this.root.scale.x * abs(sin(2 * PI * part));
  }

  /** Sets the squirrel upright on its seat, turned a little aside. */
  private settle(): void {
    const { sit, base } = this.site;
    this.relax();
    this.put(sit, -PI / 2 + 0.5 * (Math.sign(sit.x - base.x) || 1));
  }

  private relax(): void {
    for (const part of [this.body, this.head, this.tail]) part.rotation.set(0, 0, 0);
  }

  private offerAcorn(): void {
    const { acorn, root } = this;
    const size = root.scale.x;
    const ahead = new Vector3(0.3 * size, 0, 0).applyAxisAngle(root.up, root.rotation.y);
    acorn.position.copy(this.site.sit).add(ahead);
    acorn.scale.setScalar(1.2 * size);
    acorn.visible = true;
  }

  private hold(): void {
    if (!this.carries || !this.acorn.visible) return;
    this.head.getWorldPosition(this.acorn.position);
    this.acorn.position.y -= 0.12 * this.root.scale.x;
  }

  private build(): void {
    const { kit, body, head, tail } = this;
    kit.sphere(body, FUR, -0.01, 0.07, 0, 0.105, 0.15, 0.1).rotation.z = 0.2;
    kit.sphere(body, BELLY, 0.035, 0.06, 0, 0.08, 0.125, 0.078).rotation.z = 0.2;
    for (const side of SIDES) {
      kit.sphere(body, FUR, -0.02, -0.03, 0.075 * side, 0.09, 0.075, 0.045);
      kit.sphere(body, LIGHT, 0.06, -0.085, 0.07 * side, 0.065, 0.02, 0.03);
      kit.sphere(body, LIGHT, 0.1, 0.1, 0.045 * side, 0.05, 0.024, 0.024);
    }
    kit.sphere(head, FUR, 0, 0, 0, 0.095, 0.085, 0.085);
    kit.sphere(head, BELLY, 0.065, -0.025, 0, 0.045, 0.035, 0.05);
    kit.sphere(head, DARK, 0.112, -0.012, 0, 0.013);
    for (const side of SIDES) {
      kit.cone(head, FUR, -0.02, 0.1, 0.05 * side, 0.028, 0.09).rotation.x = 0.2 * side;
      kit.sphere(head, DARK, 0.062, 0.018, 0.058 * side, 0.018);
      kit.sphere(head, 0xffffff, 0.075, 0.026, 0.064 * side, 0.006);
    }
    fuse(head);
    [
      [-0.06, 0.04, 0.09],
      [-0.12, 0.16, 0.11],
      [-0.13, 0.31, 0.1],
      [-0.07, 0.42, 0.07],
    ].forEach(([x, y, radius], i) => {
      kit.sphere(tail, i % 2 ? LIGHT : FUR, x, y, 0, radius);
    });
    fuse(tail);
    fuse(body, [head, tail]);
  }

  private buildAcorn(): Group {
    const { kit } = this;
    const acorn = kit.group(this.world);
    kit.sphere(acorn, 0xd9a25c, 0, 0.045, 0, 0.04, 0.05, 0.04);
    kit.sphere(acorn, 0x8f6a45, 0, 0.075, 0, 0.046, 0.026, 0.046);
    kit.cylinder(acorn, 0x8f6a45, 0, 0.11, 0, 0.007, 0.03);
    acorn.visible = false;
    return fuse(acorn);
  }
}
