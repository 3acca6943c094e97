// The pieces of a sky game: props that stand on the deck, with a press zone where something can be done with them. A
// game builds them all anew from its state after every move; what changed its place travels there.

import {
  Box3,
  CatmullRomCurve3,
  CylinderGeometry,
  type Euler,
  Group,
  type Mesh,
  Object3D,
  TubeGeometry,
  Vector3,
} from 'three';
import type { CaptionIcon } from '../../../activities/actionCaption';
import { scaleLively } from '../../../activities/kits/bounce';
import type { Reach } from '../../../activities/kits/controlZones';
import { travelProgress } from '../../../activities/kits/playClock';
import { settings } from '../../../core/settings';
import type { TextMap } from '../../../i18n';
import { type Point, spanRod } from '../../../world/kit/drawn';
import { withoutShadows } from '../../../world/kit/shapes';
import { RoundScene, type RoundThing } from '../../rounds/RoundScene';
import { Halos } from './halos';
import { SKY_COLORS, type SkyModel } from './kit';
import { PieceModels } from './models';
import { skyPiecePlacement } from './places';
import { STRAIGHT, type Way } from './ways';

/** What happens when a piece is given to another: by its name, the part of its key before the number. */
type Takes = Readonly<Record<string, (number: number, tapped: boolean) => void>>;

export interface PieceOptions {
  /** Parts of the stage, from the left and from the back, for what `places` leaves open. */
  spot?: readonly [x: number, z: number];
  /** Several colours make stripes. */
  color?: number | readonly number[];
  variant?: number;
  /** Counts together with that of the piece's place. */
  scale?: number;
  /** The final scale, whatever the place says. */
  size?: number;
  /** How large the stock behind it is against itself. */
  stockSize?: number;
  /** The stock lies under it, not behind. */
  stacked?: boolean;
  /** Where the model's origin stands, whatever the place says. */
  at?: Point;
  /** Runs when it is tapped, and nothing that it takes was chosen before. */
  tap?(): void;
  /** It can be carried; without `tap`, a tap chooses it, and this is what the child is told then. */
  carry?: TextMap | true;
  /** What may be dropped on it, or chosen and then brought by a tap. */
  takes?: Takes;
  /** A wheel: its tap runs once in a press, or with each half turn. */
  spin?: 'once' | 'each';
  /** What the wheel turns about; z unless given. */
  axis?: 'x' | 'y' | 'z';
  /** It hangs in the air: its glow stands behind it. */
  floats?: boolean;
  /** The caption that a press shows. */
  words?: TextMap;
  /** How it gets to a place that has changed; without a way it stands there at once. */
  way?: Way;
}

export interface SkyNode extends RoundThing {
  key: string;
  options: PieceOptions;
  /** What the finger turns of a wheel. */
  wheel?: Object3D;
  /** The middle of the model. */
  anchor: Object3D;
  /** Where the object rests, in its parent's space. */
  home: Vector3;
  /** Something can be done with it. */
  enabled: boolean;
  reach: Reach;
  halo?: Mesh;
  icon: CaptionIcon;
  /** Keeps a line between others. */
  update?(): void;
}

interface Travel {
  node: SkyNode;
  from: Vector3;
  to: Vector3;
  start: number;
  ms: number;
  way: Way;
  /** How it was turned before it left, and will be again. */
  turn: Euler;
  done?(): void;
}

interface ResultMove {
  ms?: number;
  /** Runs when it has arrived, also with calm motion. Every redraw starts the move again: ask the state first. */
  done?(): void;
  from?: Vector3;
  way?: Way;
}

/** Layout pixels. */
const ZONE = { least: [60, 60], most: [126, 126] } as const;
const RADIUS = { part: 0.45, least: 0.42, most: 1.2 };
const HALO = { least: 0.62, part: 1.25, lift: 0.1 };
const ANYWHERE = [0, 0] as const;
const STRING = 0xe4cd99;
const NEVER = Number.NEGATIVE_INFINITY;
const SAME_PLACE = 0.001;

export abstract class PieceScene extends RoundScene {
  /** By key, in the order in which they were made. */
  protected nodes = new Map<string, SkyNode>();
  protected travels: Travel[] = [];
  /** Where each piece stood before the last redraw. */
  private oldPlaces = new Map<string, Vector3>();
  private models!: PieceModels;
  private halos!: Halos;
  /** When each was touched, and when it came, in ms of action time. */
  private readonly touched = new Map<string, number>();
  private readonly appeared = new Map<string, number>();
  /** How far each wheel has been turned. */
  readonly wheelAngles = new Map<string, number>();

  /** Whether this piece takes a press now. */
  protected abstract takesPress(key: string): boolean;
  /** Builds every piece from the game's state. */
  protected abstract draw(): void;

  protected preparePieces(): void {
    this.prepareScene();
    this.nodes = new Map();
    this.travels = [];
    this.oldPlaces.clear();
    this.models = new PieceModels(this.stage);
    this.halos = new Halos();
  }

  /** What `draw` leaves out is gone. */
  protected clearPieces(keep: readonly string[]): Object3D {
    const gone = new Group();
    const before = this.nodes;
    this.oldPlaces = new Map([...before.values()].map(({ key, home }) => [key, home.clone()]));
    this.nodes = new Map();
    this.travels = [];
    for (const [key, node] of before) {
      if (keep.includes(key)) this.nodes.set(key, node);
      else {
        this.zones.remove(this.nameOf(key));
        gone.add(node.object);
      }
    }
    return gone;
  }

  node(key: string): SkyNode | undefined {
    return this.nodes.get(key);
  }

  protected get moving(): boolean {
    return this.travels.length > 0;
  }

  protected override get helped() {
    return [...this.nodes.values()].map(({ key, object }) => [key, object] as const);
  }

  // Building

  piece(key: string, kind: SkyModel, options: PieceOptions = {}): SkyNode {
    const { id, W, H, stage } = this;
    const { spot = ANYWHERE, color = SKY_COLORS[0], variant = 0, scale = 1 } = options;
    const { tap, carry, takes, at } = options;
    const { model, box } = this.models.take(kind, [color].flat(), variant);
    const place = skyPiecePlacement(id, key, ...spot, scale, W, H);
    const size = options.size ?? place.scale;
    const object = stage.worldGroup(...(at ?? [place.x, place.y - box.min.y * size, place.z]));
    object.scale.setScalar(size);
    const body = new Group().add(model);
    const anchor = new Object3D();
    box.getCenter(anchor.position);
    object.add(body, anchor);

    const width = 2 * Math.min(RADIUS.most, Math.max(RADIUS.least, RADIUS.part * (box.max.x - box.min.x)));
    const node: SkyNode = {
      key,
      options,
      object,
      body,
      anchor,
      home: object.position.clone(),
      enabled: Boolean(tap || carry || takes),
      reach: { width: width * size, height: width * size, ...ZONE },
      icon: options.spin ? 'turn' : 'tap',
    };
    if (options.spin) {
      node.wheel = model;
      model.rotation[options.axis ?? 'z'] = this.wheelAngles.get(key) ?? 0;
    }
    if (node.enabled) this.makeTouchable(node, box);
    this.nodes.set(key, node);

    const old = this.oldPlaces.get(key);
    if (!old && this.oldPlaces.size > 0) this.appeared.set(key, this.now);
    if (old && options.way && !settings.reducedMotion && old.distanceTo(node.home) > 0.3)
      this.moveResult(key, node.home.toArray(), { from: old, way: options.way });
    return node;
  }

  private makeTouchable(node: SkyNode, box: Box3): void {
    const { key, options, object, anchor, reach } = node;
    const there = () => this.takesPress(key);
    this.zones.add(this.nameOf(key), anchor, reach, { there });
    const halo = this.halos.make(Math.max(HALO.least, HALO.part * box.max.x));
    if (options.floats) {
      halo.rotation.x = 0;
      halo.position.z = box.min.z;
    }
    // Above the table that the piece stands on.
    else halo.position.y = box.min.y + HALO.lift / object.scale.x;
    object.add(halo);
    node.halo = halo;
  }

  /** A piece with the rest of its stock behind it, or in a pile under it. */
  supply(key: string, kind: SkyModel, count: number, options: PieceOptions): void {
    if (count <= 0) return;
    const { object, home, body } = this.piece(key, kind, options);
    const size = object.scale.x;
    const { color, variant, stockSize = 1, stacked } = options;
    const room = new Box3().setFromObject(body).getSize(new Vector3());
    if (stacked) object.position.y += room.y * (count - 1);
    home.copy(object.position);
    const sunk = (1 - stockSize) * (home.y - new Box3().setFromObject(body).min.y);
    for (let i = 1; i < count; i++) {
      const down = stacked ? room.y * i : sunk;
      // So far behind that it shows over the one in front.
      const back = stacked ? 0 : Math.max(0.55, room.z + 0.12, 0.85 * room.y) * stockSize * i;
      const at = [home.x, home.y - down, home.z - back] as const;
      const stock = { color, variant, size: size * stockSize, at };
      // What stands in front throws a shadow for all.
      withoutShadows(this.piece(`stock-${key}-${i}`, kind, stock).body);
    }
  }

  /** The child rides on the parent; on a wheel, on what turns. */
  mount(childKey: string, parentKey: string, [x, y, z]: Point, scale: number): void {
    const [child, parent] = [this.nodes.get(childKey), this.nodes.get(parentKey)];
    if (!child || !parent) return;
    child.object.position.set(x, y, z);
    child.object.scale.setScalar(scale);
    child.home.set(x, y, z);
    (parent.wheel ?? parent.body).add(child.object);
  }

  /** A thin line between the middles of two pieces. */
  tether(key: string, fromKey: string, toKey: string): void {
    const [from, to] = [this.nodes.get(fromKey), this.nodes.get(toKey)];
    if (!from || !to) return;
    const object = this.stage.worldGroup();
    const line = this.stage.mesh(object, STRING, new CylinderGeometry(0.025, 0.025, 1, 8));
    const [a, b] = [new Vector3(), new Vector3()];
    const update = () => {
      from.anchor.getWorldPosition(a);
      to.anchor.getWorldPosition(b);
      spanRod(line, a, b);
    };
    this.addLine(key, object, update);
    update();
  }

  /** A tube along a smooth curve; `decorate` may dress it. */
  link(
    key: string,
    points: readonly Point[],
    colour = 0x87b88c,
    decorate?: (group: Group, curve: CatmullRomCurve3) => void,
  ): void {
    if (points.length < 2) return;
    const curve = new CatmullRomCurve3(points.map(point => new Vector3(...point)));
    const object = this.stage.worldGroup();
    this.stage.mesh(object, colour, new TubeGeometry(curve, 32, 0.08, 8));
    decorate?.(object, curve);
    this.addLine(key, object);
  }

  private addLine(key: string, object: Group, update?: () => void): void {
    const anchor = new Object3D();
    object.add(anchor);
    const reach = { width: 0, height: 0, least: [0, 0] as const };
    const home = new Vector3();
    const node = { key, options: {}, object, body: object, anchor, home, enabled: false, reach, update };
    this.nodes.set(key, { ...node, icon: 'tap' });
  }

  // Moving

  moveResult(key: string, [x, y, z]: Point, { ms, done, from, way = STRAIGHT }: ResultMove = {}): void {
    const node = this.nodes.get(key);
    if (!node) return;
    const { object, home } = node;
    home.set(x, y, z);
    this.travels = this.travels.filter(travel => travel.node !== node);
    const start = (from ?? this.oldPlaces.get(key) ?? object.position).clone();
    const still = settings.reducedMotion || start.distanceTo(home) < SAME_PLACE;
    object.position.copy(still ? home : start);
    if (still && !done) return;
    const to = home.clone();
    const turn = object.rotation.clone();
    const duration = still ? 1 : (ms ?? way.ms);
    this.travels.push({ node, from: still ? to : start, to, start: this.now, ms: duration, way, turn, done });
  }

  placeX(key: string, x: number): void {
    const node = this.nodes.get(key);
    if (!node) return;
    node.home.x = x;
    const travel = this.travels.find(one => one.node === node);
    if (!travel) node.object.position.x = x;
    else {
      travel.to.x = x;
      if (travel.from.distanceTo(travel.to) >= SAME_PLACE) return;
      node.object.position.copy(travel.to);
      this.travels = this.travels.filter(one => one !== travel);
    }
  }

  /** Moves everything that travels on; then tells those that arrived. */
  protected travel(): void {
    const { now } = this;
    const arrived = this.travels.filter(({ node: { object }, from, to, start, ms, way, turn }) => {
      const part = travelProgress(start, now, ms);
      if (part < 1) {
        way.pose(object, from, to, part);
        return false;
      }
      object.position.copy(to);
      object.rotation.copy(turn);
      return true;
    });
    this.travels = this.travels.filter(travel => !arrived.includes(travel));
    for (const { done } of arrived) done?.();
  }

  // Answers to touches

  touch(key: string): void {
    this.touched.set(key, this.now);
  }

  /** Pieces squash when they are touched, and pop up when they come. */
  protected enliven(): void {
    const { now } = this;
    for (const { key, body, update } of this.nodes.values()) {
      update?.();
      if (update) continue;
      const since = (times: ReadonlyMap<string, number>) => (now - (times.get(key) ?? NEVER)) / 1000;
      scaleLively(body, since(this.touched), since(this.appeared), settings.reducedMotion);
    }
  }
}
