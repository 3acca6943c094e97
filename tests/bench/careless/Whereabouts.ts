// Where the game shows a thing after the child has brought it somewhere: told from the goal, which may move itself.

import { type BufferGeometry, type Mesh, type Object3D, Vector3 } from 'three';
import type { Move } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import { namedThings } from '../things';

/** In layout pixels: a thing that has come no farther is still at home, or where it was let go. */
const HOME = 30;
const DROPPED = 8;
/** In frames: a thing that stays so long went to its place by itself; any other was built anew there. */
const FLIES = 2;

export class Whereabouts {
  private readonly thing?: Object3D;
  /** A part of the thing, by which it is known again where the game has built it anew. */
  private readonly mark?: Mesh;
  private readonly markAt?: Point;
  private readonly alike: Point[];
  private last?: Point;
  /** Frames in which it was there without a finger on it. */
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

  /** Once a frame. */
  look(): void {
    const { thing, game } = this;
    if (!thing || !isIn(thing, game.scene.stage.scene)) return;
    this.last = this.fromGoal(game.scene.stage.project(thing));
    if (!game.touched) this.alone++;
  }

  /** As seen from the middle of the goal; nothing where the thing is seen no more, or just where it was let go. */
  rest(): Point | undefined {
    const places = this.alone > FLIES ? [this.last] : [this.anewByName(), this.anewByLook()];
    return places.find(place => place && this.isElsewhere(place));
  }

  private named(name: string) {
    return namedThings(this.game).find(thing => thing.name === name);
  }

  /** The goal may have taken the thing along, or may have gone on alone: then its old place counts. */
  private fromGoal({ x, y }: Point): Point {
    const goal = this.named(this.move.to)?.middle;
    const places = [this.move.end!, ...(goal ? [this.game.scene.stage.project(goal)] : [])];
    return places.map(place => ({ x: x - place.x, y: y - place.y })).sort(byLength)[0];
  }

  /** It has left home for the goal, and is not just where it was let go. */
  private isElsewhere({ x, y }: Point): boolean {
    const { start, end } = this.move;
    const [home, goal] = [Math.hypot(end!.x + x - start.x, end!.y + y - start.y), Math.hypot(x, y)];
    return home > HOME && goal > DROPPED && goal < home;
  }

  private anewByName(): Point | undefined {
    const thing = this.named(this.move.from);
    // Another thing may have its name by now.
    const isSame = thing && cornersOf(largestPart(thing.object)) === cornersOf(this.mark);
    const place = isSame ? this.game.scene.stage.project(thing.middle) : undefined;
    return place?.visible ? this.fromGoal(place) : undefined;
  }

  /** The nearest to the goal that looks alike and was not there before. */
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
    // A ring may point at it for the moment.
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
