// How each place is looked at, and where a visitor may turn up in it.

import { CatmullRomCurve3, type Object3D, Vector3, type Vector3Like } from 'three';
import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { VisitorKind, VisitorSpot } from '../../../../activities/visitors/controller';
import { steps } from '../../../../activities/visitors/steps';
import type { Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import { groundLevel, type JunglePlace } from './place';

interface Camera {
  wide: Point;
  tall: Point;
  target: Point;
}

const CAMERAS: Readonly<Record<JunglePlace, Camera>> = {
  picnic: { wide: [0, 5.5, 11.2], tall: [0, 7.6, 17], target: [0, 1.5, 0] },
  spa: { wide: [1.1, 4.7, 11.1], tall: [0.7, 7, 17.8], target: [0, 1.15, -0.7] },
  bridges: { wide: [0.7, 6.2, 14], tall: [0.7, 9, 21], target: [0, 0, -1] },
  nursery: { wide: [0, 5.1, 11.7], tall: [0, 7.5, 17.5], target: [0, 1, -0.2] },
  choir: { wide: [0, 4.2, 12.1], tall: [0, 6.8, 18], target: [0, 2, -0.2] },
  ferry: { wide: [0, 7.6, 15], tall: [0, 10, 22], target: [0, 0.2, -2.3] },
};

export function jungleCameraView(place: JunglePlace, W: number, H: number): Required<JungleView> {
  const { wide, tall, target } = CAMERAS[place];
  return { position: W < H ? tall : wide, target, fov: 48, shadowSpan: 25 };
}

type JungleView = Pick<PerspectiveView, 'position' | 'target' | 'fov' | 'shadowSpan'>;

/** What a tree tells of its trunk, in its own space. */
export interface Trunk {
  curve: CatmullRomCurve3;
  radius: number;
}

const UP = new Vector3(0, 1, 0);
/** A branch that rises more than this is climbed, a flatter one is walked on. */
const STEEP = 0.6;
const HANGING = 0.3;

const curveThrough = (points: readonly Point[]) =>
  new CatmullRomCurve3(points.map(point => new Vector3(...point)));

class SpotFinder {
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
    if (level.dot(new Vector3(-z, 0, x)) < 0) level.negate();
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

/** Points for the side of positive x, put on either side. */
export const onSide = (side: number, points: readonly Point[]) =>
  points.map(([x, y, z]): Point => [side * x, y, z]);

const bothSides = (xs: readonly number[]) => SIDES.flatMap(side => xs.map(x => side * x));

const PLACE_SPOTS: Readonly<Record<JunglePlace, (find: SpotFinder) => void>> = {
  picnic(find) {
    for (const side of SIDES) {
      find.branch(onSide(side, PICNIC_BRANCH), 0.13, [0.62, 0.72, 0.82, 0.9], 'chameleon', 1.05);
      find.branch(onSide(side, PICNIC_RAIL), 0.06, [0.3, 0.5, 0.7], 'chameleon', 1);
    }
    // Far below the table: beside it, and on phones beside its stairs.
    const level = groundLevel('picnic');
    find.crabs(bothSides([6.6, 7, 7.8, 8.6]), steps(-6, -2, 0.8), [0, 0, 1], 0.9, level);
    find.crabs(steps(1.8, 3.8, 0.4), [4.4, 4.8], [1, 0, 0], 0.6, level);
  },
  spa(find) {
    find.crabs(bothSides([3.7, 4.2, 4.7, 5.2]), steps(-7, 1.25, 0.75), [0, 0, 1], 0.9);
    find.crabs(steps(-3, 3, 0.75), steps(3.9, 7.5, 0.6), [1, 0, 0], 0.9);
  },
  bridges(find) {
    for (const x of [-0.94, 0.94]) find.column(x, -4, 0.5, 1.4, 0.12, 0.8);
    find.crabs(steps(-4, 4, 0.8), [-8.2, -7.4, -6.6, 4, 4.8, 5.6, 6.4, 7.2], [1, 0, 0], 0.8);
  },
  nursery(find) {
    const places = bothSides([0.58, 1.74, 2.9]).map((x): Point => [x, 3.72, -4.8]);
    find.add('sloth', places, [1, 0, 0], 1.25);
    for (const x of [-3.7, 3.7]) find.column(x, -4.8, 0.9, 2.6, 0.11, 1.05);
  },
  choir(find) {
    for (const side of SIDES) {
      const bough = onSide(side, CHOIR_BOUGH);
      find.branch(bough, 0.24, [0.68, 0.76, 0.84, 0.92], 'sloth', 1.1);
      find.branch(bough, 0.24, [0.12, 0.2, 0.28], 'chameleon', 1.15);
    }
    for (const y of [1.1, 1.5]) find.cling(new Vector3(0, y, -1.85 - (0.49 * y) / 5.6), UP, 0.02, 1.1);
  },
  ferry(find) {
    for (const x of [5.8, 8.2]) for (const z of [-14, -12]) find.column(x, z, 0.9, 1.8, 0.1, 1.1);
    const rail = [6.4, 7, 7.6].map((x): Point => [x, 2.39, -12]);
    find.add('sloth', rail, [1, 0, 0], 0.9);
    for (const side of SIDES) {
      const shore = [4.3, 4.9, 5.5, 6.1].map(x => side * x);
      find.crabs(shore, steps(-11, 10, 1), [0, 0, side], 0.9);
    }
  },
};

/** The curves on which climbers sit, on the side of positive x. The scenery builds its branches along them. */
export const PICNIC_BRANCH: readonly Point[] = [
  [4.4, 0.3, -2.7],
  [3.7, 2.9, -3.4],
  [2.4, 3.2, -3],
];
export const PICNIC_RAIL: readonly Point[] = [
  [4.3, 1.4, 2.7],
  [4.3, 1.35, 0],
  [4.3, 1.4, -2.7],
];
export const CHOIR_BOUGH: readonly Point[] = [
  [4.2, 0, -3.8],
  [4, 3.4, -3.8],
  [2.5, 5, -4.2],
  [0.8, 5.3, -4.4],
];

/** The name of a branch that frames the picture, with room for a sloth below its origin. */
export const SLOTH_BRANCH = 'sloth-branch';

export function jungleVisitorSpots(root: Object3D, place: JunglePlace, eye: Vector3Like): VisitorSpot[] {
  root.updateWorldMatrix(true, true);
  const find = new SpotFinder(eye);
  find.trunks(root);
  PLACE_SPOTS[place](find);
  const branch = root.getObjectByName(SLOTH_BRANCH);
  if (branch) find.add('sloth', [branch.position.toArray()], [1, 0, 0], branch.scale.x);
  return find.spots;
}
