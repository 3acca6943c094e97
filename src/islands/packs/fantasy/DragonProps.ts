// The props of a dragon game: models of the valley's kit, which may ride on one another. A dragon among them can be
// petted.

import { type Mesh, Quaternion, TorusGeometry, Vector3 } from 'three';
import type { CaptionIcon } from '../../../activities/actionCaption';
import { settings } from '../../../core/settings';
import type { TextMap } from '../../../i18n';
import type { Point } from '../../../world/kit/drawn';
import { clamp01, ease } from '../../../world/kit/easing';
import { makeUnpickable } from '../../../world/kit/shapes';
import { ModelCopies } from '../../rounds/ModelCopies';
import { type Prop, Props, type Way } from '../../rounds/Props';
import type { DragonActivity } from './DragonActivity';
import { createFantasyKit, FANTASY_COLORS, type FantasyModel, GLIDER_HEAD, type Mark } from './kit';

export interface PropOptions {
  color?: number;
  variant?: number;
  mark?: Mark;
  /** The prop that it rides on. */
  parent?: string;
  scale?: number;
  /** It can be pressed. */
  active?: boolean;
  /** False if an idle prop lies under another one, so that a press on it means that one. */
  apart?: boolean;
  /** It is dragged rather than tapped. */
  carry?: boolean;
  /** It does its work where it is brought, and doesn't stay there: a brush, or a fruit that is eaten. */
  tool?: boolean;
  /** A tap pets it. */
  pet?: boolean;
  /** What a tap does that the rules know nothing of. */
  tap?: () => void;
  /** The name of another prop that the words for its move mean as well. */
  also?: string;
  /** The radius of a place that is larger than its shape. */
  room?: number;
  /** About the up axis, in radians. */
  rotation?: number;
  /** How long the prop takes to a new place, in ms. */
  duration?: number;
  /** How high it is lifted on the way there. */
  lift?: number;
  /** The caption that a press shows, and its sign. */
  words?: TextMap;
  icon?: CaptionIcon;
}

export interface OfDragonProp {
  kind: FantasyModel;
  /** Where it was placed, in the world. */
  place: Vector3;
  active: boolean;
  apart: boolean;
  carry: boolean;
  tool: boolean;
  pet: boolean;
  tap?: () => void;
  also?: string;
  room?: number;
  words?: TextMap;
  icon?: CaptionIcon;
  /** In ms of play. */
  pettedAt?: number;
  halo?: Mesh;
}

export type DragonProp = Prop & OfDragonProp;

/** How long a prop takes to its place from the finger, and how long by itself. */
export const ARRIVAL_MS = 260;
const GLIDE_MS = 450;
const HALO = { colour: 0xf2c052, radius: 0.28, tube: 0.035, height: 3.1, ms: 650 };
const NOD = { ms: 320, angle: 0.12 };
/** Chosen by a tap, a prop hovers with all that rides on it, until it is brought somewhere. */
const HOVER = { height: 0.22, sway: 0.05 };

export class DragonProps extends Props<OfDragonProp> {
  declare protected readonly scene: DragonActivity;
  readonly art = createFantasyKit();
  private readonly models: ModelCopies;

  constructor(scene: DragonActivity) {
    super(scene);
    this.models = new ModelCopies(scene.stage, 'fantasy-eye', [GLIDER_HEAD]);
  }

  /**
   * The place and the scale are those in the world. On a parent, they are told as if it stood at its own place and
   * upright.
   */
  prop(name: string, kind: FantasyModel, at: Point, options: PropOptions = {}): DragonProp {
    const { color = FANTASY_COLORS[0], variant = 0, mark, scale = 1, rotation = 0 } = options;
    const { active = true, apart = true, carry = false, tool = false, pet = false } = options;
    const { tap, also, room, words, icon } = options;
    const { duration = GLIDE_MS, lift = 0 } = options;
    const look = [kind, color, variant, mark].join();
    const make = () => this.models.take(look, () => this.art.model(kind, color, variant, mark));
    const place = new Vector3(...at);
    const prop = this.show(name, look, make, {
      kind,
      place,
      active,
      apart,
      carry,
      tool,
      pet,
      tap,
      also,
      room,
      words,
      icon,
    });
    const { object } = prop;
    object.rotation.y = rotation;
    object.scale.setScalar(scale);
    const home = place.clone();
    const parent = this.get(options.parent ?? '');
    if (parent) {
      const size = parent.object.getWorldScale(new Vector3());
      parent.object.add(object);
      object.scale.divide(size);
      home.sub(parent.place).divide(size);
    }
    this.put(prop, home, liftPath(duration, lift, turnBefore(prop)));
    return prop;
  }

  protected override showWay(prop: DragonProp): number {
    return this.isBrought(prop) ? ARRIVAL_MS : super.showWay(prop);
  }

  pet(prop: DragonProp): void {
    prop.pettedAt = this.scene.now;
    if (prop.halo) return;
    const { colour, radius, tube, height } = HALO;
    const ring = new TorusGeometry(radius, tube, 8, 28);
    prop.halo = makeUnpickable(this.scene.stage.mesh(prop.object, colour, ring, 0, height, 0));
  }

  override enliven(): void {
    super.enliven();
    const { now, selected } = this.scene;
    const calm = settings.reducedMotion;
    const chosen = this.get(selected)?.object;
    for (const { object, model, halo, pettedAt = Number.NEGATIVE_INFINITY } of this.all) {
      const petted = now - pettedAt;
      const hovers = chosen && (object === chosen || object.parent === chosen);
      model.rotation.z = calm ? 0 : NOD.angle * Math.sin(Math.PI * clamp01(petted / NOD.ms));
      model.position.y = hovers ? HOVER.height + (calm ? 0 : HOVER.sway * Math.sin(now / 220)) : 0;
      if (halo) halo.visible = petted < HALO.ms;
    }
  }
}

/** How a prop was turned when it was last seen, in the space of its present parent. */
const turnBefore = ({ object, before }: Prop): Quaternion | undefined =>
  before && object.parent!.getWorldQuaternion(new Quaternion()).invert().multiply(before.seen.quaternion);

/** With a lift a prop rises first, crosses, and comes down over its place. It turns all the way. */
function liftPath(ms: number, lift: number, turnedFrom?: Quaternion): Way {
  let turnedTo: Quaternion | undefined;
  return {
    ms,
    pose({ position, quaternion }, from, to, part) {
      turnedTo ??= quaternion.clone();
      quaternion.slerpQuaternions(turnedFrom ?? turnedTo, turnedTo, ease(part));
      position.lerpVectors(from, to, ease(lift ? clamp01(2 * (part - 0.25)) : part));
      if (!lift) return;
      const top = Math.max(from.y, to.y) + lift;
      const end = part < 0.5 ? from.y : to.y;
      position.y = end + (top - end) * ease(clamp01(4 * Math.min(part, 1 - part)));
    },
  };
}
