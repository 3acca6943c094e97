// Finds out where the game shows a thing after the child has brought it to its goal. All places are told from the
// middle of the goal, since the goal itself may move.

import { type BufferGeometry, type Mesh, type Object3D, Vector3 } from 'three';
import type { Move } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import { namedThings } from '../things';

/** Nearer than this to where it was before the move, in layout pixels, a thing is still at home. */
const HOME = 30;
/** Nearer than this to the middle of the goal, in layout pixels, it lies just where it was let go. */
const DROPPED = 8;
/**
 * A thing that is still in the scene this many frames after it was let go moves to its place. Others are built anew.
 */
const FLIES = 2;

export class Whereabouts {
  private readonly thing?: Object3D;
  /** The thing's largest part, by which it is recognised after the game has built it anew. */
  private readonly mark?: Mesh;
  private readonly markAt?: Point;
  /** Where parts that look like the mark were before the move. */
  private readonly alike: Point[];
  /** Where the thing was last seen. */
  private last?: Point;
  /** For how many frames the thing has been in the scene without a finger down. */
  private alone = 0;

  constructor(
    private readonly game: OpenGame,
    private readonly move: Move,
  ) {
    const thing = this.named(move.from);
    this.thing = thing?.middle;
    this.mark = thing && largestPart(thing.object);
    this.markAt = this.mark && this.middleOf(this.mark);
    this.alike = this.allAlike();
  }

  /** Call it in every frame of the move. */
  look(): void {
    const { thing, game } = this;
    if (!thing || !isIn(thing, game.scene.stage.scene)) return;
    this.last = this.fromGoal(game.scene.stage.project(thing));
    if (!game.touched) this.alone++;
  }

  /** The thing's place after the move. Undefined if it has vanished, is still at home or lies where it was let go. */
  rest(): Point | undefined {
    const places = this.alone > FLIES ? [this.last] : [this.anewByName(), this.anewByLook()];
    return places.find(place => place && this.isElsewhere(place));
  }

  private named(name: string) {
    return namedThings(this.game).find(thing => thing.name === name);
  }

  /** A place as told from the goal: where the goal is now, or where it was if it has gone on without the thing. */
  private fromGoal({ x, y }: Point): Point {
    const goal = this.named(this.move.to)?.middle;
    const places = [this.move.end!, ...(goal ? [this.game.scene.stage.project(goal)] : [])];
    return places.map(place => ({ x: x - place.x, y: y - place.y })).sort(byLength)[0];
  }

  /** Whether the thing has left home for the goal, and doesn't lie just where it was let go. */
  private isElsewhere({ x, y }: Point): boolean {
    const { start, end } = this.move;
    const [home, goal] = [Math.hypot(end!.x + x - start.x, end!.y + y - start.y), Math.hypot(x, y)];
    return home > HOME && goal > DROPPED && goal < home;
  }

  private anewByName(): Point | undefined {
    const thing = this.named(this.move.from);
    // Another thing may have the name by now.
    const isSame = thing && cornersOf(largestPart(thing.object)) === cornersOf(this.mark);
    const place = isSame ? this.game.scene.stage.project(thing.middle) : undefined;
    return place?.visible ? this.fromGoal(place) : undefined;
  }

  /** Of the parts that look like the mark and are new, the one nearest to the goal. */
  private anewByLook(): Point | undefined {
    const { markAt, move, alike } = this;
    if (!markAt) return;
    const isNew = ({ x, y }: Point) => alike.every(old => Math.hypot(old.x - x, old.y - y) > HOME);
    const places = this.allAlike()
      .filter(isNew)
      .map(({ x, y }) => this.fromGoal({ x: x + move.start.x - markAt.x, y: y + move.start.y - markAt.y }));
    return places.sort(byLength)[0];
  }

  private allAlike(): Point[] {
    const found: Point[] = [];
    this.game.scene.stage.root.traverseVisible(node => {
      if (this.mark && (node as Mesh).geometry === this.mark.geometry)
        found.push(this.middleOf(node as Mesh));
    });
    return found;
  }

  private middleOf(part: Mesh): Point {
    const { camera, W, H } = this.game.scene.stage;
    const { x, y } = sphere(part.geometry).center.clone().applyMatrix4(part.matrixWorld).project(camera);
    return { x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2 };
  }
}

const byLength = (a: Point, b: Point) => Math.hypot(a.x, a.y) - Math.hypot(b.x, b.y);

function sphere(geometry: BufferGeometry) {
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  return geometry.boundingSphere!;
}

const cornersOf = (part?: Mesh) => part?.geometry.attributes.position.count;

function largestPart(object: Object3D): Mesh | undefined {
  const parts: { part: Mesh; size: number }[] = [];
  object.traverseVisible(part => {
    // Transparent parts may be a ring that only points at the thing.
    if (!(part as Mesh).isMesh || [(part as Mesh).material].flat()[0].transparent) return;
    const size = sphere((part as Mesh).geometry).radius * part.getWorldScale(new Vector3()).x;
    parts.push({ part: part as Mesh, size });
  });
  return parts.sort((a, b) => b.size - a.size)[0]?.part;
}

function isIn(thing: Object3D, scene: Object3D): boolean {
  for (let node: Object3D | null = thing; node; node = node.parent) if (node === scene) return true;
  return false;
}
