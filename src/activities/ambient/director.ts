// Brings one small visitor at a time to a free place of the diorama, and takes taps to it. Visitors never touch the
// game: they keep away from its controls, and all they give is motion and a few tones.

import { InstancedMesh, Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { withQuickRays } from '../../world/kit/quickRays';
import type { ActivityStage, ProjectedPoint } from '../ActivityStage';
import type { PlayTone, VisitorVoice } from '../guests/voice';
import type { AmbientSpot, AmbientVisitor, VisitorPhase } from './AmbientVisitor';
import { AmbientClock } from './clock';

/** Layout pixels. */
const EDGE = { side: 12, bottom: 16 };
const DISC_GAP = 10;
const LEAST_RADIUS = 24;
const TAP = { least: 40, margin: 8 };
/** What the header's buttons and the help button cover. */
const HEADER_LEFT = { width: 104, height: 104 };
const HEADER_RIGHT = { width: 170, height: 104 };
const HELP = { width: 104, height: 104 };
/** From here on a mesh gets a search tree before a ray meets it. */
const LARGE_MESH_VERTICES = 2000;

/** An area of the screen to keep clear, in layout pixels. */
export interface BlockedDisc {
  x: number;
  y: number;
  r: number;
  /** Only visitors that stand still keep away from it. */
  soft?: boolean;
}

export interface AmbientOptions {
  blocked(): readonly BlockedDisc[];
  /** While true nothing advances. */
  paused(): boolean;
  /** Reduced motion. */
  calm(): boolean;
  play: PlayTone;
  random?: () => number;
}

export interface AmbientState {
  kind?: string;
  phase: VisitorPhase;
  wait?: number;
  x?: number;
  y?: number;
  visible?: boolean;
  radius?: number;
}

export interface SpotDiagnosis {
  at: [x: number, y: number, z: number];
  x: number;
  y: number;
  r: number;
  inView: boolean;
  clear: boolean;
  usable: boolean;
  route: boolean;
  hidden: boolean;
}

export class AmbientDirector {
  current?: AmbientVisitor;
  readonly clock: AmbientClock;
  readonly group: Object3D;
  private readonly random: () => number;
  private readonly ray = new Raycaster();

  constructor(
    private readonly stage: ActivityStage,
    readonly visitors: readonly AmbientVisitor[],
    private readonly options: AmbientOptions,
    private readonly voice: VisitorVoice,
  ) {
    this.random = options.random ?? Math.random;
    this.clock = new AmbientClock(this.random);
    this.group = stage.worldGroup();
    this.group.name = 'visitors';
    for (const { object } of visitors) this.group.add(object);
    stage.animate((_elapsed, step) => this.update(step));
  }

  update(dt: number): void {
    if (this.options.paused()) return this.voice.hush();
    const calm = this.options.calm();
    this.voice.step(dt);
    this.current?.step(dt, calm);
    if (this.current?.phase === 'away') {
      this.current = undefined;
      this.clock.gone();
    }
    const signal = this.clock.step(dt);
    if (signal === 'leave') this.current?.leave(calm);
    else if (signal === 'arrive') this.arrive();
  }

  /** Starts a visit now if anybody, or anybody of this kind, has a free place. */
  arrive(kind?: string): boolean {
    const blocked = this.options.blocked();
    const calm = this.options.calm();
    const invited = this.visitors.filter(visitor => kind === undefined || visitor.kind === kind);
    for (const visitor of this.shuffle(invited)) {
      const spot = this.shuffle(visitor.spots).find(place => this.clear(visitor, place, blocked));
      if (!spot) continue;
      visitor.begin(spot, calm);
      this.current = visitor;
      this.clock.arrived();
      return true;
    }
    this.clock.retry();
    return false;
  }

  /** A press in layout pixels that started no control; true when it reached the visitor. */
  tap(x: number, y: number): boolean {
    const visitor = this.current;
    if (!visitor?.settled || this.options.paused()) return false;
    const focus = this.screen(visitor.focus);
    const reach = Math.max(TAP.least, this.pixels(visitor.focus, visitor.reach) + TAP.margin);
    if (Math.hypot(x - focus.x, y - focus.y) > reach) return false;
    visitor.tap(this.options.calm());
    this.clock.engaged();
    return true;
  }

  /** Whether the spot can take the visitor now. */
  clear(visitor: AmbientVisitor, spot: AmbientSpot, blocked = this.options.blocked()): boolean {
    const { W, H } = this.stage;
    const { probe, point, r, discs } = this.look(visitor, spot, blocked);
    return (
      fitsOnScreen(point, r, W, H, discs) &&
      this.routeIsFree(visitor.samples(spot), r, discs) &&
      !this.hidden(probe, visitor.reach)
    );
  }

  screen(point: Vector3): ProjectedPoint {
    const { camera, W, H } = this.stage;
    camera.updateMatrixWorld();
    const { x, y, z } = point.clone().project(camera);
    return {
      x: ((x + 1) * W) / 2,
      y: ((1 - y) * H) / 2,
      visible: Math.abs(x) <= 1 && Math.abs(y) <= 1 && Math.abs(z) < 1,
    };
  }

  /** How long a world length at this point is on the screen. */
  pixels(point: Vector3, radius: number): number {
    const from = this.screen(point);
    const right = new Vector3().setFromMatrixColumn(this.stage.camera.matrixWorld, 0);
    const to = this.screen(right.multiplyScalar(radius).add(point));
    return Math.hypot(to.x - from.x, to.y - from.y);
  }

  /** Whether scenery stands between the camera and this point. */
  hidden(point: Vector3, reach: number): boolean {
    const { camera, root } = this.stage;
    const { ray } = this;
    const eye = camera.getWorldPosition(new Vector3());
    const towards = point.clone().sub(eye);
    ray.set(eye, towards.clone().normalize());
    ray.camera = camera;
    ray.far = towards.length() - reach;
    root.updateMatrixWorld();
    const meets = (object: Object3D): boolean => {
      if (!object.visible || this.inside(object)) return false;
      if (object instanceof Mesh && ray.intersectObject(quick(object), false).length > 0) return true;
      return object.children.some(meets);
    };
    return meets(root);
  }

  inside(object: Object3D): boolean {
    for (let node: Object3D | null = object; node; node = node.parent) if (node === this.group) return true;
    return false;
  }

  shuffle<T>(list: readonly T[]): T[] {
    const shuffled = [...list];
    for (let i = shuffled.length - 1; i > 0; i--) {
      const j = Math.floor(this.random() * (i + 1));
      [shuffled[i], shuffled[j]] = [shuffled[j], shuffled[i]];
    }
    return shuffled;
  }

  /** For outside inspection, like `summon` and `state`: how every spot of a kind fares now. */
  diagnose(kind: string): SpotDiagnosis[] {
    const { W, H } = this.stage;
    const blocked = this.options.blocked();
    return this.visitors
      .filter(visitor => visitor.kind === kind)
      .flatMap(visitor =>
        visitor.spots.map(spot => {
          const { probe, point, r, discs } = this.look(visitor, spot, blocked);
          const [x, y, z] = probe.toArray().map(part => Math.round(part * 10) / 10);
          return {
            at: [x, y, z],
            x: Math.round(point.x),
            y: Math.round(point.y),
            r: Math.round(r),
            inView: fitsOnScreen(point, r, W, H, []),
            clear: fitsOnScreen(point, r, W, H, discs),
            usable: this.clear(visitor, spot, blocked),
            route: this.routeIsFree(visitor.samples(spot), r, discs),
            hidden: this.hidden(probe, visitor.reach),
          };
        }),
      );
  }

  summon(kind: string): boolean {
    return !this.current && this.arrive(kind);
  }

  get state(): AmbientState {
    if (!this.current) return { phase: 'away', wait: this.clock.wait };
    const { kind, phase, focus, reach } = this.current;
    return { kind, phase, ...this.screen(focus), radius: this.pixels(focus, reach) };
  }

  /** The visitor's disc on the screen if it came here, and the discs that count for it. */
  private look(visitor: AmbientVisitor, spot: AmbientSpot, blocked: readonly BlockedDisc[]) {
    const probe = visitor.probe(spot);
    const travels = visitor.samples(spot).length > 0;
    return {
      probe,
      point: this.screen(probe),
      r: Math.max(LEAST_RADIUS, this.pixels(probe, visitor.reach)),
      discs: travels ? blocked.filter(disc => !disc.soft) : blocked,
    };
  }

  private routeIsFree(samples: readonly Vector3[], r: number, discs: readonly BlockedDisc[]): boolean {
    return samples.every(sample => {
      const { x, y, visible } = this.screen(sample);
      return !visible || discs.every(disc => Math.hypot(x - disc.x, y - disc.y) >= disc.r + r / 2);
    });
  }
}

/** Whether a disc of this radius shows whole, clear of the page's buttons and of every given disc. */
export function fitsOnScreen(
  { x, y, visible }: ProjectedPoint,
  r: number,
  W: number,
  H: number,
  discs: readonly BlockedDisc[],
): boolean {
  if (!visible) return false;
  if (x < r + EDGE.side || x > W - r - EDGE.side || y < r + EDGE.side || y > H - r - EDGE.bottom)
    return false;
  const left = x - r;
  const right = x + r;
  const top = y - r;
  const bottom = y + r;
  if (left < HEADER_LEFT.width && top < HEADER_LEFT.height) return false;
  if (right > W - HEADER_RIGHT.width && top < HEADER_RIGHT.height) return false;
  if (right > W - HELP.width && bottom > H - HELP.height) return false;
  return discs.every(disc => Math.hypot(x - disc.x, y - disc.y) > disc.r + r + DISC_GAP);
}

function quick(mesh: Mesh): Mesh {
  const large = mesh.geometry.getAttribute('position').count > LARGE_MESH_VERTICES;
  const plain = mesh.raycast === Mesh.prototype.raycast && !(mesh instanceof InstancedMesh);
  return large && plain ? withQuickRays(mesh) : mesh;
}
