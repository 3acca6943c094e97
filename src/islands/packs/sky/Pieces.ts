// The pieces of a sky game: things that stand on the deck or float over it. After a move, a piece that has a new
// place is seen going there, and new pieces pop up when it has arrived.

import { CatmullRomCurve3, CylinderGeometry, type Group, type Object3D, TubeGeometry, Vector3 } from 'three';
import type { CaptionIcon } from '../../../activities/actionCaption';
import { worldPoseSnapshot } from '../../../activities/kits/carry';
import { pointUnderFinger } from '../../../activities/kits/underFinger';
import type { TextMap } from '../../../i18n';
import { type Point, spanRod } from '../../../world/kit/drawn';
import { withoutShadows } from '../../../world/kit/shapes';
import { type Prop, Props, type Way } from '../../rounds/Props';
import { SKY_COLORS, type SkyModel } from './kit';
import { PieceModels } from './models';
import type { SkyActivity } from './SkyActivity';
import type { Spot } from './skyPlace';

/** A piece without a spot stands at the stage's origin, until it is mounted on another one. */
export interface PieceOptions<Role extends string = string> extends Partial<Spot> {
  /** The piece's first name, if its name changes with its place. */
  identity?: string;
  /** Several colours make stripes. */
  color?: number | readonly number[];
  variant?: number;
  /** What the rules call the piece in a move. */
  role?: Role;
  /** Tells pieces of the same role apart. */
  number?: number;
  /** It stands behind others of its kind, and throws no shadow. */
  waits?: true;
  /** True if a tap on it is a move. A function is for a tap that the rules know nothing of. */
  tap?: true | (() => void);
  /** It only makes a sound, so each of several quick taps works. */
  toy?: true;
  /** It can be carried. Without `tap`, a tap chooses it, and the status line shows this text. */
  carry?: TextMap | true;
  /** Where in the world a piece lies after it was brought here, if that is beside this one. */
  seat?: Point;
  /** It is a wheel. While a finger turns it, its tap runs only once, or with each half turn. */
  spin?: 'once' | 'each';
  /** What the wheel turns about; z unless given. */
  axis?: 'x' | 'y' | 'z';
  /** The names of other pieces that the words for its move mean as well. Not all of them need to be there. */
  also?: readonly string[];
  /** It hangs in the air, so its glow stands behind it. */
  floats?: boolean;
  /** It shows the child what is wanted, so no caption may hide it. */
  sign?: boolean;
  /** The caption that a press shows. */
  words?: TextMap;
  icon?: CaptionIcon;
  /** How it goes to a new place, if not with a hop. */
  way?: Way;
  /** The next round has another one, so this one is not seen coming back for it. */
  endsWithRound?: true;
}

interface StockOptions<Role extends string = string> extends PieceOptions<Role> {
  /** The size of the pieces behind the first one, as a multiple of its own. */
  stockSize?: number;
  /** The others lie under the first one, not behind it. */
  stacked?: boolean;
  /** Where the others stand, as told from the first one, if not in a row behind it. */
  beside?: readonly (readonly [right: number, back: number])[];
}

/** What a piece has besides the fields of a prop. Every redraw sets it anew. */
export interface OfPiece {
  options: PieceOptions;
  /** Whether the child can do something with it. */
  enabled: boolean;
  /** The part of a wheel that a finger turns. */
  wheel?: Object3D;
  /** Called before each frame is drawn: keeps a line between the pieces at its ends. */
  follow?(): void;
}

export type SkyNode = Prop & OfPiece;

const LINE: OfPiece = { options: {}, enabled: false };
/** How a piece flies to its place from the finger, and how by itself. Times are in ms. */
const LET_GO = { ms: 260, hop: 0 };
const SENT = { ms: 420, hop: 0.7 };
/** Over a shorter distance than this, in the world, a piece hops less high. */
const LONG_WAY = 3;
/** A piece that has moved less than this, in the world and in radians, counts as standing still. */
const STILL = { way: 0.02, turn: 0.1 };
const STRING = 0xe4cd99;
const STEM = 0x87b88c;

export class Pieces<Role extends string = string> extends Props<OfPiece> {
  declare protected readonly scene: SkyActivity;
  private readonly models: PieceModels;

  constructor(scene: SkyActivity) {
    super(scene);
    // After the hand, which has then moved the piece at the line's end under the finger.
    scene.stage.beforeDrawing(() => {
      for (const { follow } of this.all) follow?.();
    });
    this.models = new PieceModels(scene.stage);
  }

  piece(name: string, kind: SkyModel, options: PieceOptions<Role> = {}): SkyNode {
    const { color = SKY_COLORS[0], variant = 0, size = 1, stands, at = stands, role, tap, spin } = options;
    const colours = [color].flat();
    const look = [kind, variant, options.waits, ...colours].join();
    const enabled = role !== undefined || tap !== undefined;
    const own = { options, enabled, wheel: undefined };
    const make = () => {
      const copy = this.models.take(kind, colours, variant);
      if (options.waits) withoutShadows(copy.model);
      return copy;
    };
    const piece: SkyNode = this.show(name, look, make, own, options.identity);
    const { object, model, box } = piece;
    object.scale.setScalar(size);
    const place = new Vector3(...(at ?? [0, 0, 0]));
    if (stands) place.y -= box.min.y * size;
    this.put(piece, place, options.way);

    if (spin) {
      piece.wheel = model;
      model.rotation[options.axis ?? 'z'] = this.scene.wheelAngles.get(name) ?? 0;
    }
    return piece;
  }

  /** Shows a piece on the way to its new place, unless the game has sent it there. */
  protected override showWay(piece: SkyNode): number {
    const { name, object, before } = piece;
    const sent = super.showWay(piece);
    if (sent || !before) return sent;
    const { hand, stage } = this.scene;
    const letGo = hand.dropPose(this.scene.nameOf(before.name));
    // What hangs on the same piece as before comes with it, also if it turns there.
    const hasStayed = object.parent === before.parent;
    const [now, then] = hasStayed ? [object, before.pose] : [worldPoseSnapshot(object), before.seen];
    const way = now.position.distanceTo(then.position);
    const turn = object.parent === stage.root ? now.quaternion.angleTo(then.quaternion) : 0;
    // The next one of a stock has the name of the one that was brought, and does not come from the finger.
    const isNext = !letGo && hand.brings(this.scene.nameOf(name));
    if (!letGo && !isNext && way < STILL.way && turn < STILL.turn) return 0;
    const { ms, hop } = letGo ? LET_GO : SENT;
    const from = letGo ?? before.seen;
    hand.fly(this.scene.nameOf(name), { object, from, ms, hop: hop * Math.min(1, way / LONG_WAY) });
    return ms;
  }

  /** The first of these pieces, with the others behind it, or in a pile under it. */
  supply(name: string, kind: SkyModel, identities: readonly string[], options: StockOptions<Role>): void {
    const count = identities.length;
    if (count === 0) return;
    const piece = this.piece(name, kind, { ...options, identity: identities[0] });
    const { object, home, box } = piece;
    const size = object.scale.x;
    const { color, variant, stockSize = 1, stacked, beside } = options;
    const room = box.getSize(new Vector3()).multiplyScalar(size);
    if (stacked) this.put(piece, home.clone().setY(home.y + room.y * (count - 1)));
    const sunk = (stockSize - 1) * box.min.y * size;
    for (let i = 1; i < count; i++) {
      const down = stacked ? room.y * i : sunk;
      // So far behind that it can be seen over the one in front.
      const behind = stacked ? 0 : Math.max(0.55, room.z + 0.12, 0.85 * room.y) * stockSize * i;
      const [right, back] = beside?.[i - 1] ?? [0, behind];
      const at = [home.x + right, home.y - down, home.z - back] as const;
      const stock = { identity: identities[i], color, variant, at, size: size * stockSize };
      this.piece(`stock-${name}-${i}`, kind, { ...stock, waits: true });
    }
  }

  /** Puts a piece on another one, at a spot in that one's own space. On a wheel it turns along. */
  mount(childName: string, parentName: string, at: Point, size: number): void {
    const [child, parent] = [this.get(childName), this.get(parentName)];
    if (!child || !parent) return;
    child.object.scale.setScalar(size);
    (parent.wheel ?? parent.body).add(child.object);
    this.put(child, new Vector3(...at));
  }

  /** A thin line between the middles of two pieces. */
  tether(name: string, fromName: string, toName: string): void {
    const [from, to] = [this.get(fromName), this.get(toName)];
    if (!from || !to) return;
    const { stage } = this.scene;
    const object = stage.worldGroup();
    const line = stage.mesh(object, STRING, new CylinderGeometry(0.025, 0.025, 1, 8));
    const start = new Vector3();
    const follow = () => {
      const { camera } = stage;
      const depth = to.home.clone().sub(camera.position).dot(camera.getWorldDirection(new Vector3()));
      const { x, y } = stage.project(to.anchor);
      from.anchor.getWorldPosition(start);
      // A piece under the finger is drawn right before the camera, where a string would look as thick as a pole.
      spanRod(line, start, pointUnderFinger(stage, x, y, depth));
    };
    this.showLine(name, object, { ...LINE, follow });
    follow();
  }

  /** A tube along a smooth curve. `decorate` may hang things on it. */
  link(
    name: string,
    points: readonly Point[],
    colour = STEM,
    decorate?: (group: Group, curve: CatmullRomCurve3) => void,
  ): void {
    if (points.length < 2) return;
    const curve = new CatmullRomCurve3(points.map(point => new Vector3(...point)));
    const object = this.scene.stage.worldGroup();
    this.scene.stage.mesh(object, colour, new TubeGeometry(curve, 32, 0.08, 8));
    decorate?.(object, curve);
    this.showLine(name, object, LINE);
  }
}
