// The props of a dragon game. On every redraw a game names all that it wants: what was there before glides to its new
// place, what looks different is built anew, what is not named goes.

import { Group, type Mesh, Object3D, TorusGeometry, Vector3 } from 'three';
import { scaleLively } from '../../../activities/kits/bounce';
import { groundThings } from '../../../activities/kits/contactShadows';
import { travelProgress } from '../../../activities/kits/playClock';
import { settings } from '../../../core/settings';
import type { Point } from '../../../world/kit/drawn';
import { clamp01 } from '../../../world/kit/easing';
import { makeUnpickable } from '../../../world/kit/shapes';
import { ModelCopies, type ModelCopy } from '../../rounds/ModelCopies';
import { RoundScene } from '../../rounds/RoundScene';
import {
  createFantasyKit,
  FANTASY_COLORS,
  type FantasyKit,
  type FantasyModel,
  GLIDER_HEAD,
  type Mark,
} from './kit';
import { liftPath, mountedPose, mountUnder } from './propWays';
import type { smokeRing } from './smokeRing';

export interface PropOptions {
  color?: number;
  variant?: number;
  mark?: Mark;
  /** The prop that it rides on. */
  parent?: string;
  scale?: number;
  /** It can be pressed. */
  active?: boolean;
  /** It is dragged rather than tapped. */
  carry?: boolean;
  /** A tap pets it. */
  pet?: boolean;
  /** About the up axis, in radians. */
  rotation?: number;
  /** Of its way to a new place, in ms. */
  duration?: number;
  /** How high it is lifted on that way. */
  lift?: number;
}

export interface DragonProp {
  name: string;
  /** Posed by the game. */
  object: Object3D;
  /** Hangs in the object, with the model. */
  body: Object3D;
  kind: FantasyModel;
  look: string;
  /** What answers touches. */
  model: Object3D;
  /** The middle of the model. */
  anchor: Object3D;
  /** The place last asked for, in the world. */
  home: Vector3;
  active: boolean;
  carry: boolean;
  pet: boolean;
  visited: boolean;
  /** In ms of action time. */
  cameAt: number;
  pettedAt: number;
  halo?: Mesh;
  smoke?: ReturnType<typeof smokeRing>;
}

interface PropGlide {
  node: DragonProp;
  from: Vector3;
  to: Vector3;
  start: number;
  duration: number;
  lift: number;
}

const SAME_PLACE = 0.01;
const GLIDE_MS = 450;
const NEVER = Number.NEGATIVE_INFINITY;
const HALO = { colour: 0xf2c052, radius: 0.28, tube: 0.035, height: 3.1, ms: 650 };
const NOD = { ms: 320, angle: 0.12 };
/** Chosen by a tap, a prop hovers until it is brought somewhere. */
const HOVER = { height: 0.22, sway: 0.05 };

export abstract class PropScene extends RoundScene {
  protected art!: FantasyKit;
  /** By name, in the order built. */
  protected nodes = new Map<string, DragonProp>();
  protected movement: PropGlide[] = [];
  /** Props are placed at once instead of gliding. */
  private preparingRound = false;
  private models!: ModelCopies;

  /** Names every prop of the present state, between `begin` and `finish`. */
  protected abstract redraw(): void;
  /** Whether the hand shows a prop on its way, so that the scene need not. */
  protected abstract shownByHand(name: string): boolean;

  protected prepareProps(): void {
    this.art = createFantasyKit();
    this.nodes = new Map();
    this.movement = [];
    this.models = new ModelCopies(this.stage, 'fantasy-eye', [GLIDER_HEAD]);
  }

  node(name: string): DragonProp | undefined {
    return this.nodes.get(name);
  }

  protected get moving(): boolean {
    return this.movement.length > 0;
  }

  protected begin(): void {
    for (const node of this.nodes.values()) node.visited = false;
  }

  protected finish(): void {
    for (const node of [...this.nodes.values()]) if (!node.visited) this.discard(node);
  }

  protected placeAtOnce(): void {
    this.movement = [];
    this.preparingRound = true;
    try {
      this.redraw();
    } finally {
      this.preparingRound = false;
    }
  }

  protected prop(name: string, kind: FantasyModel, place: Point, options: PropOptions = {}): DragonProp {
    const { color = FANTASY_COLORS[0], variant = 0, mark, scale = 1, rotation = 0 } = options;
    const { active = true, carry = false, pet = false } = options;
    const look = [kind, color, variant, mark].join();
    let node = this.nodes.get(name);
    if (node && node.look !== look) {
      this.discard(node);
      node = undefined;
    }
    const home = new Vector3(...place);
    if (!node) {
      const copy = this.models.take(look, () => this.art.model(kind, color, variant, mark));
      node = this.build({ name, kind, look, home }, copy);
    }

    const parent = this.nodes.get(options.parent ?? '');
    mountUnder(parent?.object ?? this.stage.root, node.object);
    const pose = mountedPose(home, scale, parent);
    Object.assign(node, { active, carry, pet, home, visited: true });
    node.object.scale.copy(pose.scale);
    node.object.rotation.set(0, rotation, 0);
    this.send(node, pose.position, options);
    return node;
  }

  private send(node: DragonProp, to: Vector3, { duration = GLIDE_MS, lift = 0 }: PropOptions): void {
    const { position } = node.object;
    const arrives = this.movement.some(glide => glide.node === node && glide.to.distanceTo(to) <= SAME_PLACE);
    if (arrives || position.distanceTo(to) <= SAME_PLACE) return;
    this.movement = this.movement.filter(glide => glide.node !== node);
    const atOnce = settings.reducedMotion || this.preparingRound || this.shownByHand(node.name);
    if (atOnce) position.copy(to);
    else this.movement.push({ node, from: position.clone(), to, start: this.now, duration, lift });
  }

  private build(
    known: Pick<DragonProp, 'name' | 'kind' | 'look' | 'home'>,
    { model, box }: ModelCopy,
  ): DragonProp {
    const { name, home } = known;
    const object = this.stage.worldGroup(...home.toArray());
    const [body, anchor] = [new Group(), new Object3D()];
    box.getCenter(anchor.position);
    object.add(body.add(model), anchor);
    groundThings(this.stage, model);
    const cameAt = this.nodes.size > 0 && !this.preparingRound ? this.now : NEVER;
    const flags = { active: true, carry: false, pet: false, visited: true };
    const node: DragonProp = { ...known, object, body, model, anchor, ...flags, pettedAt: NEVER, cameAt };
    this.nodes.set(name, node);
    return node;
  }

  /** What rides on it comes off first. */
  private discard(node: DragonProp): void {
    for (const { object } of this.nodes.values())
      if (object.parent === node.object) this.stage.root.attach(object);
    this.stage.remove(node.object);
    this.movement = this.movement.filter(glide => glide.node !== node);
    this.nodes.delete(node.name);
  }

  // Moving

  protected glide(): void {
    const { now } = this;
    this.movement = this.movement.filter(({ node, from, to, start, duration, lift }) => {
      const part = travelProgress(start, now, duration);
      node.object.position.copy(liftPath(from, to, part, lift));
      return part < 1;
    });
  }

  protected arriveAtOnce(): void {
    for (const { node, to } of this.movement) node.object.position.copy(to);
    this.movement = [];
  }

  protected petProp(node: DragonProp): void {
    node.pettedAt = this.now;
    if (node.halo) return;
    const { colour, radius, tube, height } = HALO;
    const ring = new TorusGeometry(radius, tube, 8, 28);
    node.halo = makeUnpickable(this.stage.mesh(node.object, colour, ring, 0, height, 0));
  }

  /** Props pop up when they come, and nod when they are petted. */
  protected enliven(): void {
    const { now, selected } = this;
    const calm = settings.reducedMotion;
    for (const { name, model, halo, cameAt, pettedAt } of this.nodes.values()) {
      scaleLively(model, NEVER, (now - cameAt) / 1000, calm);
      model.rotation.z = calm ? 0 : NOD.angle * Math.sin(Math.PI * clamp01((now - pettedAt) / NOD.ms));
      model.position.y = name === selected ? HOVER.height + (calm ? 0 : HOVER.sway * Math.sin(now / 220)) : 0;
      if (halo) halo.visible = now - pettedAt < HALO.ms;
    }
  }
}
