// A pigeon that lands on a ledge and strolls along it. Tapped or not, it flies off in the end.

import { Box3, type Group, type Object3D, Vector3 } from 'three';
import { groundHeading } from '../../../../../activities/ambient/motion';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';
import { pathLength } from '../../../../../world/kit/paths';
import { SIDES } from '../../../../../world/kit/shapes';
import { GROUND_Y } from '../../layout';
import { buildBirdRig, HEAD_X, poseBirdRig } from '../birds';
import { at, benchFront, type Ground, type VisitPlace } from '../ground';
import { type Path, perchFlightPath } from '../paths';
import { MakerVisitor } from './MakerVisitor';

const { abs, max, min, PI, sign, sin } = Math;

const COLOURS = {
  body: 0x8fa0ad,
  belly: 0xb9c4cb,
  wing: 0x74879a,
  head: 0x7d8fa1,
  beak: 0xe2b18c,
  leg: 0xe08a7c,
  neck: 0x7fa593,
  tail: 0x5f7186,
  eye: 0xd97b45,
};
/** The pigeon walks for the first part of each period, then stands and pecks. */
const STROLL = { period: 4.2, walk: 2.9, speed: 0.32 };

interface PigeonSite {
  kind: 'pigeon';
  /** The ends of its ledge. The pigeon lands at `from`. */
  from: Vector3;
  to: Vector3;
  arrive: Path;
  scale?: number;
}

/** The last points of the way in, as many as this, lead from above the ledge down to it. */
const LANDING_POINTS = 6;
const QUAY_LEDGES = [
  [-4.55, -1.2, -3.4],
  [4.6, -0.8, -3.2],
  [-4.4, -8.4, -10.2],
  [4.45, -9, -11],
  [-4.35, -12.4, -14.4],
  [4.4, -13, -15],
] as const;

/** The places where a pigeon may land, if it can fly there. */
export function pigeonPlaces(ground: Ground): VisitPlace<PigeonSite>[] {
  const front = benchFront(ground.world);
  return ledges(ground, front).map(([from, to]) => {
    const near = from.z > front;
    const site: PigeonSite = { kind: 'pigeon', from, to, arrive: [], scale: near ? 1.15 : undefined };
    const plan = () => {
      const approach = near
        ? at(from.x + 3.5 * sign(from.x), from.y + 2.6, from.z + 0.6)
        : at(0.55 * from.x, from.y + 3.4, from.z - 4.5);
      const landing = perchFlightPath(approach, from, { boxes: ground.solids, radius: 0.3 }) ?? [];
      // A near ledge is only seen on tall screens, where the last points of the way begin outside the picture already.
      const outside = at(18 * sign(from.x), from.y + 6, from.z - 8);
      site.arrive = near ? landing : [outside, outside.clone().lerp(approach, 0.5), ...landing];
      return landing.length > 0;
    };
    return { site, checks: [from, to], plan };
  });
}

type Ledge = readonly [from: Vector3, to: Vector3];

/** All ledges, each with its two ends. A pigeon lands at the first end. */
function ledges({ setting, world }: Ground, front: number): readonly Ledge[] {
  if (setting === 'water') return QUAY_LEDGES.map(([x, from, to]) => [at(x, 0.81, from), at(x, 0.81, to)]);
  if (setting === 'studio') return [];
  const lawn = SIDES.map(
    (side): Ledge => [at(0.4 * side, GROUND_Y, front + 0.3), at(1.2 * side, GROUND_Y, front + 0.42)],
  );
  return [...lawn, ...(setting === 'garden' ? besideWork(-4.55, 2.6, 3.6) : yardLedges(world))];
}

/** Ledges on the ground on both sides of the work. `places` tells how far out they are. */
const besideWork = (z: number, ...places: readonly number[]) =>
  SIDES.flatMap(side =>
    places.map((x): Ledge => [at(x * side, GROUND_Y, z), at((x + 1.1) * side, GROUND_Y, z)]),
  );

/** Ledges in the toy yard: on the grass beside the work, on the backs of the benches, and along the fence. */
function yardLedges(world: Object3D): Ledge[] {
  const along = (x: number, y: number, z: number, half: number): Ledge => [
    at(x - half, y, z),
    at(x + half, y, z),
  ];
  return [
    ...besideWork(-2.4, 4.1, 4.7),
    ...objectsNamed(world, 'toy-yard-bench').map(({ position: { x, z } }) => along(x, 1.4, z - 0.25, 0.62)),
    ...objectsNamed(world, 'toy-yard-fence-top')
      .map(rail => new Box3().setFromObject(rail))
      .map(box => ({ top: box.max.y, middle: box.getCenter(new Vector3()) }))
      .filter(({ middle }) => Math.abs(middle.x) < 7)
      .map(({ top, middle: { x, z } }) => along(x, top, z, 0.55)),
  ];
}

export class PigeonVisitor extends MakerVisitor<PigeonSite, 'arrive' | 'fly' | 'fade'> {
  readonly kind = 'pigeon';
  protected readonly size = 1.5;
  readonly radius = 0.3;
  readonly focus: Group;
  /** Finds the way out of the picture. Without one the pigeon shrinks away where it stands. */
  planExit?: (from: Vector3, heading: number) => Path | undefined;
  protected readonly tones = [
    [0, 420, 0.12],
    [0.16, 360, 0.18],
  ] as const;
  private readonly rig = buildBirdRig(this.kit, this.root, COLOURS, 1.45);
  private route: Path = [];
  private seconds = 1;
  private walked = 0;

  constructor(...host: ConstructorParameters<typeof MakerVisitor>) {
    super(...host);
    this.focus = this.rig.body;
  }

  protected readonly acts = {
    arrive: (t: number) => {
      const part = clamp01(t / this.seconds);
      this.follow(this.route, ease(part), 0.01, 0.0005);
      const flap = part < 0.6 ? 0.8 * sin(26 * t) : 0.25 * (1 - part) * sin(12 * t);
      poseBirdRig(this.rig, 1 - ease((part - 0.85) / 0.15), flap);
      if (part === 1) this.land();
    },
    idle: (t: number, dt: number) => this.stroll(t, dt),
    fly: (t: number) => {
      const part = clamp01(t / this.seconds);
      this.follow(this.route, part * part * (1.6 - 0.6 * part), 0.01, 0.0005);
      poseBirdRig(this.rig, 1, 0.85 * sin(24 * t));
      if (part === 1) this.hide();
    },
    fade: (t: number, dt: number) => {
      this.root.scale.multiplyScalar(1 - min(0.3, 4 * dt));
      if (t >= 0.5) this.hide();
    },
  };

  private readonly holdStill = (t: number) => {
    if (t >= 0.6) this.hide();
  };

  protected readonly calmActs = {
    arrive: () => {
      poseBirdRig(this.rig, 0, 0);
      this.land();
    },
    fly: this.holdStill,
    fade: this.holdStill,
  };

  protected arrive({ arrive }: PigeonSite): void {
    this.route = arrive;
    // The time for the landing sets the time for the whole way: the pigeon comes fast and slows down.
    const landing = arrive.slice(-LANDING_POINTS);
    const stretches = (arrive.length - 1) / (landing.length - 1);
    this.seconds = max(1.4, pathLength(landing) / 3) * stretches;
    this.go('arrive');
  }

  protected answer(): void {
    this.depart();
  }

  protected depart(): void {
    this.rig.root.rotation.x = 0;
    this.rig.legs.rotation.z = 0;
    const route = this.planExit?.(this.root.position.clone(), this.root.rotation.y);
    if (!route) return this.go('fade');
    this.route = route;
    this.seconds = max(2.2, pathLength(route) / 3.6);
    this.go('fly');
  }

  private land(): void {
    const { from, to } = this.site;
    this.walked = 0;
    this.put(from, groundHeading(from, to));
    this.go('idle');
  }

  private stroll(t: number, dt: number): void {
    const { from, to } = this.site;
    const { root, rig } = this;
    const r = t % STROLL.period;
    const back = Math.floor(t / STROLL.period) % 2;
    if (r >= STROLL.walk) {
      poseBirdRig(rig, 0, 0, 0.9 * max(0, sin(7 * (r - STROLL.walk))));
      rig.root.rotation.x = rig.legs.rotation.z = 0;
      return;
    }
    const length = from.distanceTo(to);
    const way = STROLL.speed * root.scale.x * dt;
    this.walked = max(0, min(length, this.walked + (back ? -way : way)));
    const heading = back ? groundHeading(to, from) : groundHeading(from, to);
    this.put(from.clone().lerp(to, this.walked / length), heading);
    poseBirdRig(rig, 0, 0);
    const step = (6.5 * t) % 1;
    rig.head.position.x = HEAD_X + 0.06 * (1 - abs(2 * step - 1));
    rig.root.rotation.x = 0.04 * sin(6.5 * PI * t);
    rig.legs.rotation.z = 0.18 * sin(6.5 * PI * t);
  }
}
