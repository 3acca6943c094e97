// Finds a visitor's place: on the screen, clear of the controls, in plain sight and, if the animal walks, on level
// ground. VisitorController, which stands on this class, runs the visit there.

import { type Camera, type Material, type Mesh, type Object3D, Vector3, type Vector3Like } from 'three';
import { CRAB_PATH } from './crab';
import { UP, type VisitorRig, VisitorRigKit, type VisitorSpot } from './rigKit';
import { VISITOR_RIGS } from './rigs';
import type { VisitorKind } from './schedule';
import { castAt, type SolidSet, solidsUnder } from './solids';

export const GROUND_VISITOR_KINDS: readonly VisitorKind[] = ['crab', 'mole'];

/** A control on the screen, in layout pixels. */
export interface AvoidDisc {
  x: number;
  y: number;
  r: number;
  /** Its distance from the camera: a fish may swim past behind it. */
  depth?: number;
}

export interface VisitorOptions {
  parent: Object3D;
  material(colour: number): Material;
  /** In the order of their turns. */
  kinds: readonly VisitorKind[];
  spots(): readonly VisitorSpot[];
  camera(): Camera;
  /** The scene's size in layout pixels. */
  view(): { W: number; H: number };
  avoid(): readonly AvoidDisc[];
  /** What blocks sight and ways. */
  scenery?(): Object3D;
  ground?(mesh: Mesh): boolean;
  sound?(frequency: number, seconds: number, wave: OscillatorType): void;
  reduced?(): boolean;
  random?(): number;
  /** Layout pixels: the least size of a visitor, and what the header and the lower edge take. */
  minRadius?: number;
  top?: number;
  bottom?: number;
}

export interface VisitorDisc {
  x: number;
  y: number;
  r: number;
  visible: boolean;
}

const MIN_RADIUS = 17;
const TOP = 96;
const BOTTOM = 36;
const SIDE_MARGIN = 8;
const CONTROL_MARGIN = 12;
/** A spot too far away for its animal to be seen well is refused beyond this enlargement. */
const MOST_ENLARGED = 1.8;
/** Two visits in a row stay further apart than this if they can. */
const SAME_PLACE = 1;
const MOST_TRIES = 40;
const PROBE = { height: 60, length: 200, level: 0.18 };
const CRAB = { spread: 0.3, step: 0.25, height: 0.25, radius: 0.18 };
const SWIM = { radius: 0.5, room: 1.8, samples: 13, behind: 0.3 };
const OFFSCREEN = { first: 2, last: 16, step: 0.5, radius: 0.6 };

/** In layout pixels. */
export const apart = (a: { x: number; y: number }, b: { x: number; y: number }) =>
  Math.hypot(a.x - b.x, a.y - b.y);

export abstract class VisitorPlaces {
  protected readonly rigs = new Map<VisitorKind, VisitorRig>();
  /** Where the last visit was. */
  protected previous?: VisitorSpot;
  protected readonly random: () => number;

  constructor(protected readonly options: VisitorOptions) {
    this.random = options.random ?? Math.random;
    const kit = new VisitorRigKit(colour => options.material(colour));
    for (const kind of new Set(options.kinds)) {
      const rig = VISITOR_RIGS[kind](kit);
      rig.root.name = `visitor-${kind}`;
      rig.root.visible = false;
      options.parent.add(rig.root);
      this.rigs.set(kind, rig);
    }
  }

  /** A ball in the world as it shows on the screen. */
  disc(point: Vector3, worldRadius: number): VisitorDisc {
    const camera = this.options.camera();
    const { W, H } = this.options.view();
    camera.updateMatrixWorld();
    const toScreen = ({ x, y }: Vector3) => ({ x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2 });
    const middle = point.clone().project(camera);
    const right = new Vector3().setFromMatrixColumn(camera.matrixWorld, 0).normalize();
    const edge = point.clone().addScaledVector(right, worldRadius).project(camera);
    const centre = toScreen(middle);
    return {
      ...centre,
      r: apart(toScreen(edge), centre),
      visible: Math.abs(middle.x) <= 1 && Math.abs(middle.y) <= 1 && middle.z < 1,
    };
  }

  /** Away from the edges, the header and every control. */
  clear(disc: VisitorDisc): boolean {
    const { x, y, r } = disc;
    const { W, H } = this.options.view();
    const { top = TOP, bottom = BOTTOM } = this.options;
    if (x < r + SIDE_MARGIN || x > W - r - SIDE_MARGIN) return false;
    if (y < top + 0.6 * r || y > H - bottom - 0.6 * r) return false;
    return !this.touchesControl(disc, r + CONTROL_MARGIN);
  }

  solids(): SolidSet {
    const scenery = this.options.scenery?.();
    if (!scenery) return { meshes: [], boxes: [] };
    return solidsUnder(scenery, new Set([...this.rigs.values()].map(rig => rig.root)));
  }

  /** What a ray of this length hits, nearest first. */
  cast(origin: Vector3, direction: Vector3, length: number, solids: SolidSet) {
    return castAt(solids, origin, direction, length, this.options.camera());
  }

  /** Scenery stands between the camera and the ball. */
  hidden(point: Vector3, radius: number, solids: SolidSet): boolean {
    const eye = new Vector3().setFromMatrixPosition(this.options.camera().matrixWorld);
    const sight = point.clone().sub(eye);
    const length = Math.max(0, sight.length() - 0.7 * radius);
    return this.cast(eye, sight.normalize(), length, solids).length > 0;
  }

  /** The height of the ground, if it is bare and level here. */
  surface(x: number, z: number, spread: number, solids: SolidSet): number | undefined {
    const { ground } = this.options;
    if (!ground) return;
    const down = new Vector3(0, -1, 0);
    let height: number | undefined;
    for (const [dx, dz] of [
      [0, 0],
      [spread, 0],
      [-spread, 0],
      [0, spread],
      [0, -spread],
    ]) {
      const [hit] = this.cast(new Vector3(x + dx, PROBE.height, z + dz), down, PROBE.length, solids);
      if (!hit || !ground(hit.object)) return;
      height ??= hit.point.y;
      if (Math.abs(hit.point.y - height) > PROBE.level) return;
    }
    return height;
  }

  /** Whether a body of this radius would bump into scenery on its way. */
  blocked(from: Vector3, to: Vector3, radius: number, solids: SolidSet): boolean {
    const way = to.clone().sub(from);
    const length = way.length();
    if (length < 1e-4) return false;
    way.normalize();
    const side = way.clone().cross(UP).normalize();
    const starts = [
      from,
      from.clone().addScaledVector(UP, radius),
      from.clone().addScaledVector(UP, -0.6 * radius),
      from.clone().addScaledVector(side, radius),
      from.clone().addScaledVector(side, -radius),
    ];
    return starts.some(start => this.cast(start, way, length, solids).length > 0);
  }

  /** The spot as the visitor will use it, if everything there suits it. */
  resolve(spot: VisitorSpot, solids: SolidSet): VisitorSpot | undefined {
    const { kind } = spot;
    const { radius } = this.rigs.get(kind)!;
    const placed = { ...spot, at: spot.at.clone(), along: spot.along.clone().normalize() };
    let scale = spot.scale ?? 1;
    const discHere = () => this.disc(this.lifted(placed, placed.at, scale), radius * scale);

    const { minRadius = MIN_RADIUS } = this.options;
    const seenRadius = discHere().r;
    if (seenRadius < minRadius) {
      const factor = minRadius / Math.max(seenRadius, 0.01);
      if (factor > MOST_ENLARGED) return;
      scale *= factor;
    }
    placed.scale = scale;
    if (!this.isOpen(discHere())) return;

    if (GROUND_VISITOR_KINDS.includes(kind)) {
      const height = this.surface(placed.at.x, placed.at.z, radius * scale * 0.8, solids);
      if (height === undefined) return;
      placed.at.y = height;
    }
    if (kind === 'crab') {
      const way = this.crabWay(placed, scale, solids);
      if (!way) return;
      Object.assign(placed, way);
      const start = this.disc(this.lifted(placed, way.from, scale), radius * scale);
      if (this.touchesControl(start, start.r)) return;
    }
    if (!this.isOpen(discHere())) return;
    if (this.hidden(this.lifted(placed, placed.at, scale), radius * scale, solids)) return;
    if (kind === 'puffer') {
      const way = this.pufferWay(placed, scale, solids);
      if (!way || !this.swimsClear([way.from, placed.at, way.to], radius * scale * SWIM.room)) return;
      Object.assign(placed, way);
    }
    return placed;
  }

  choose(kind: VisitorKind, limit = MOST_TRIES): VisitorSpot | undefined {
    const rig = this.rigs.get(kind);
    if (!rig) return;
    let tries = 0;
    let solids: SolidSet | undefined;
    for (const spot of this.candidates(kind)) {
      const { scale = 1 } = spot;
      if (!this.isOpen(this.disc(this.lifted(spot, spot.at, scale), rig.radius * scale))) continue;
      if (++tries > limit) return;
      solids ??= this.solids();
      const placed = this.resolve(spot, solids);
      if (placed) return placed;
    }
  }

  /** The nearest point on this line from which a swimmer comes into the picture. */
  offscreen(point: Vector3, direction: Vector3): Vector3 {
    const way = direction.clone().normalize();
    const { W } = this.options.view();
    for (let far = OFFSCREEN.first; far <= OFFSCREEN.last; far += OFFSCREEN.step) {
      const place = point.clone().addScaledVector(way, far);
      const { x, r, visible } = this.disc(place, OFFSCREEN.radius);
      if (!visible || x + r < 0 || x - r > W) return place.addScaledVector(way, 1);
    }
    return point.clone().addScaledVector(way, OFFSCREEN.last);
  }

  /** The spots of a kind in a random order, the last visit's place at the end. */
  private candidates(kind: VisitorKind): VisitorSpot[] {
    const spots = this.options.spots().filter(spot => spot.kind === kind);
    for (let i = spots.length - 1; i > 0; i--) {
      const j = Math.floor(this.random() * (i + 1)) % (i + 1);
      [spots[i], spots[j]] = [spots[j], spots[i]];
    }
    const last = this.previous?.at;
    if (!last) return spots;
    const again = (spot: VisitorSpot) => Number(spot.at.distanceTo(last) <= SAME_PLACE);
    return spots.sort((a, b) => again(a) - again(b));
  }

  /** The middle of the body of an animal that stands at this point. */
  private lifted({ kind, normal = UP }: VisitorSpot, point: Vector3, scale: number): Vector3 {
    return point.clone().addScaledVector(normal, this.rigs.get(kind)!.center.position.y * scale);
  }

  private isOpen(disc: VisitorDisc): boolean {
    return disc.visible && this.clear(disc);
  }

  protected touchesControl(disc: VisitorDisc, reach: number): boolean {
    return this.options.avoid().some(control => apart(control, disc) <= control.r + reach);
  }

  /** A crab comes along a line of level ground, whichever way round it is free. */
  private crabWay({ at, along }: VisitorSpot, scale: number, solids: SolidSet) {
    const end = (way: Vector3, steps: number) => {
      const point = at.clone().addScaledVector(way, steps * scale);
      const height = this.surface(point.x, point.z, CRAB.spread * scale, solids);
      if (height === undefined || Math.abs(height - at.y) > CRAB.step) return;
      return point.setY(height);
    };
    const raised = ({ x, y, z }: Vector3Like) => new Vector3(x, y + CRAB.height * scale, z);
    for (const way of [along, along.clone().negate()]) {
      const from = end(way, -CRAB_PATH.behind);
      const to = from && end(way, CRAB_PATH.beyond);
      if (from && to && !this.blocked(raised(from), raised(to), CRAB.radius * scale, solids)) {
        return { along: way, from, to };
      }
    }
  }

  /** A pufferfish comes from outside the picture and goes on, or back where it came from. */
  private pufferWay({ at, along, from: start, to: end }: VisitorSpot, scale: number, solids: SolidSet) {
    const bumps = (a: Vector3, b: Vector3) => this.blocked(a, b, SWIM.radius * scale, solids);
    const from = start?.clone() ?? this.offscreen(at, along.clone().negate());
    if (bumps(from, at)) return;
    if (end) return bumps(at, end) ? undefined : { from, to: end.clone() };
    const exit = this.offscreen(at, along);
    return { from, to: bumps(at, exit) ? from.clone() : exit };
  }

  /** No part of the way crosses a control, unless the fish passes behind it. */
  private swimsClear([from, at, to]: Vector3[], radius: number): boolean {
    const eye = new Vector3().setFromMatrixPosition(this.options.camera().matrixWorld);
    const controls = this.options.avoid();
    for (const [start, end] of [
      [from, at],
      [at, to],
    ]) {
      for (let i = 0; i < SWIM.samples; i++) {
        const point = start.clone().lerp(end, i / (SWIM.samples - 1));
        const disc = this.disc(point, radius);
        if (!disc.visible) continue;
        const depth = point.distanceTo(eye) - radius;
        const crossed = controls.some(
          control =>
            apart(control, disc) <= control.r + disc.r &&
            !(control.depth !== undefined && depth > control.depth + SWIM.behind),
        );
        if (crossed) return false;
      }
    }
    return true;
  }
}
