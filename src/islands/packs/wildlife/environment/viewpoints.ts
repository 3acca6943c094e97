// Where the camera of a jungle game stands, and where its visitors may come.

import { CatmullRomCurve3, type Object3D, Vector3, type Vector3Like } from 'three';
import type { PerspectiveView } from '../../../../activities/ActivityStage';
import { steps } from '../../../../activities/guests/steps';
import { nearView } from '../../../../activities/kits/nearView';
import type { VisitorKind, VisitorSpot } from '../../../../activities/visitors/VisitorController';
import type { Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import type { JunglePlace } from './place';

export function jungleCameraView({ views }: JunglePlace, W: number, H: number): Required<JungleView> {
  const { wide, tall, target } = views;
  return { position: W < H ? tall : wide, target, fov: 48, shadowSpan: 25 };
}

/** The same camera, but as near as the sides allow. */
export function playView(place: JunglePlace, W: number, H: number): JungleView {
  return nearView(jungleCameraView(place, W, H), W / H, ...place.near);
}

type JungleView = Pick<PerspectiveView, 'position' | 'target' | 'fov' | 'shadowSpan'>;

/** The shape of a tree's trunk, in the tree's own space. The tree keeps it in its `userData`. */
export interface Trunk {
  curve: CatmullRomCurve3;
  radius: number;
}

export const UP = new Vector3(0, 1, 0);
/** A chameleon clings to the side of a branch that rises more steeply than this, and walks on top of a flatter one. */
const STEEP = 0.6;
const HANGING = 0.3;

const curveThrough = (points: readonly Point[]) =>
  new CatmullRomCurve3(points.map(point => new Vector3(...point)));

/** Collects the spots for visitors. A place names its trunks, branches and stretches of ground. */
export class SpotFinder {
  readonly spots: VisitorSpot[] = [];

  constructor(private readonly eye: Vector3Like) {}

  /** The level direction from a point to the child. */
  private toViewer({ x, z }: Vector3): Vector3 {
    return new Vector3(this.eye.x - x, 0, this.eye.z - z).normalize();
  }

  cling(point: Vector3, along: Vector3, offset: number, scale: number): void {
    const normal = this.toViewer(point);
    const at = point.clone().addScaledVector(normal, offset);
    this.spots.push({ kind: 'chameleon', at, along: along.clone().normalize(), normal, scale });
  }

  column(x: number, z: number, from: number, to: number, offset: number, scale: number): void {
    for (const y of steps(from, to, 0.45)) this.cling(new Vector3(x, y, z), UP, offset, scale);
  }

  trunks(root: Object3D): void {
    for (const tree of root.getObjectByName('grounded-forest')?.children ?? []) {
      const { curve, radius } = (tree.userData.trunk ?? {}) as Partial<Trunk>;
      if (!curve || !radius) continue;
      for (const t of [0.14, 0.22, 0.3]) {
        const along = curve.getTangent(t).transformDirection(tree.matrixWorld);
        this.cling(tree.localToWorld(curve.getPoint(t)), along, radius, 1.25);
      }
    }
  }

  branch(
    points: readonly Point[],
    offset: number,
    parameters: readonly number[],
    kind: 'chameleon' | 'sloth',
    scale: number,
  ): void {
    const curve = curveThrough(points);
    for (const t of parameters) {
      const point = curve.getPoint(t);
      const along = curve.getTangent(t);
      if (kind === 'chameleon') this.onBranch(point, along, offset, scale);
      else if (Math.abs(along.y) < HANGING) this.underBranch(point, along, offset, scale);
    }
  }

  private onBranch(point: Vector3, along: Vector3, offset: number, scale: number): void {
    const steep = Math.abs(along.y) > STEEP;
    const normal = steep ? this.toViewer(point) : UP.clone();
    normal.addScaledVector(along, -normal.dot(along)).normalize();
    const at = point.clone().addScaledVector(normal, offset);
    const ways = steep ? [Math.sign(along.y)] : [1, -1];
    for (const way of ways)
      this.spots.push({ kind: 'chameleon', at, along: along.clone().multiplyScalar(way), normal, scale });
  }

  private underBranch(point: Vector3, along: Vector3, offset: number, scale: number): void {
    const { x, z } = this.toViewer(point);
    const level = new Vector3(along.x, 0, along.z).normalize();
    if (level.dot(new Vector3(z, 0, -x)) < 0) level.negate();
    const at = point.clone().setY(point.y + 0.6 * offset);
    this.spots.push({ kind: 'sloth', at, along: level, scale });
  }

  add(kind: VisitorKind, places: Iterable<Point>, along: Point, scale: number): void {
    for (const place of places)
      this.spots.push({ kind, at: new Vector3(...place), along: new Vector3(...along), scale });
  }

  crabs(xs: readonly number[], zs: readonly number[], along: Point, scale: number, y = 0): void {
    const places = xs.flatMap(x => zs.map((z): Point => [x, y, z]));
    this.add('crab', places, along, scale);
  }
}

/** Points that are given for the right side, mirrored for a `side` of -1. */
export const onSide = (side: number, points: readonly Point[]) =>
  points.map(([x, y, z]): Point => [side * x, y, z]);

export const bothSides = (xs: readonly number[]) => SIDES.flatMap(side => xs.map(x => side * x));

/** The name of a branch that frames the picture, with room for a sloth below its origin. */
export const SLOTH_BRANCH = 'sloth-branch';

export function jungleVisitorSpots(root: Object3D, place: JunglePlace, eye: Vector3Like): VisitorSpot[] {
  root.updateWorldMatrix(true, true);
  const find = new SpotFinder(eye);
  find.trunks(root);
  place.spots(find);
  const branch = root.getObjectByName(SLOTH_BRANCH);
  if (branch) find.add('sloth', [branch.position.toArray()], [1, 0, 0], branch.scale.x);
  return find.spots;
}
