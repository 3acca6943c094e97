// Meshes made from a few points: turned on a wheel, swept along a curve, set in a ring or stretched between two places.
// The caller passes what makes its meshes: a game's stage, or the kit of an island.

import {
  CatmullRomCurve3,
  CylinderGeometry,
  LatheGeometry,
  type Mesh,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import type { MeshKit } from './meshKit';
import type { Outline } from './outlines';
import { roundedBoxGeometry } from './roundedBox';
import { indexedGeometry, TAU } from './shapes';
import { sharedShape } from './sharedShape';
import { taperedTube } from './taperedTube';

/** A place; also used for sizes and turns. */
export type Point = readonly [x: number, y: number, z: number];

export type MeshMaker = Pick<MeshKit, 'mesh'>;

const UP = new Vector3(0, 1, 0);

/** A shape turned on a wheel. The profile lists radius and height: up the outside first, then down the inside. */
export function turned(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  profile: readonly (readonly [radius: number, height: number])[],
  sides = 24,
): Mesh {
  const points = profile.map(([radius, height]) => new Vector2(radius, height));
  return maker.mesh(parent, colour, new LatheGeometry(points, sides), 0, 0, 0);
}

/**
 * A curve is measured at so many points for each step, to space the steps evenly. More would slow the start of a game,
 * which has hundreds of tubes.
 */
const MEASURES_PER_STEP = 4;

function smoothWay(points: readonly Point[], steps: number): CatmullRomCurve3 {
  const curve = new CatmullRomCurve3(points.map(point => new Vector3(...point)));
  curve.arcLengthDivisions = MEASURES_PER_STEP * steps;
  return curve;
}

/** A tube with open ends along the smooth curve through the points. */
export function tubeAlong(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius: number,
  steps = 16,
  sides = 8,
): Mesh {
  const tube = new TubeGeometry(smoothWay(points, steps), steps, radius, sides);
  return maker.mesh(parent, colour, tube, 0, 0, 0);
}

/** A tube that grows thinner all along the curve and ends in a blunt point, like a twig or an antler. */
export function twigAlong(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius: number,
  steps = 6,
  sides = 6,
): Mesh {
  const radiusAt = (part: number) => (part < 1 ? radius * (1 - 0.8 * part) : 0);
  const twig = taperedTube(smoothWay(points, steps), radiusAt, steps, sides);
  return maker.mesh(parent, colour, twig, 0, 0, 0);
}

/** An island's flat top reaches to this part of its outline. */
const TOP = 0.95;

/**
 * How many corners a ball has around and from pole to pole: a large, a small and a tiny one. Seen from afar, each does
 * with the row below its own.
 */
const BALLS = [
  [20, 12],
  [14, 9],
  [9, 6],
  [6, 4],
] as const;
const SMALL = 0.3;
const TINY = 0.13;

export function ball(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  rx: number,
  ry = rx,
  rz = rx,
  { far = false } = {},
): Mesh {
  const size = Math.max(rx, ry, rz);
  const coarseness = (size > SMALL ? 0 : size > TINY ? 1 : 2) + Number(far);
  const mesh = maker.mesh(parent, colour, sharedShape(SphereGeometry, 1, ...BALLS[coarseness]), x, y, z);
  mesh.scale.set(rx, ry, rz);
  return mesh;
}

/**
 * A flat band on the ground along a curve. `width` is measured from the curve to either edge, and the band ends at the
 * shore.
 */
export function ribbonAlong(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  curve: CatmullRomCurve3,
  width: number,
  height: number,
  shore: Outline = () => Number.POSITIVE_INFINITY,
): Mesh {
  const steps = 64;
  const positions: number[] = [];
  const indices: number[] = [];
  const addPoint = (x: number, z: number) => {
    const inside = Math.min(1, (TOP * shore(Math.atan2(z, x))) / Math.hypot(x, z));
    positions.push(x * inside, 0, z * inside);
  };
  for (let i = 0; i <= steps; i++) {
    const { x, z } = curve.getPointAt(i / steps);
    const along = curve.getTangentAt(i / steps);
    const length = Math.hypot(along.x, along.z);
    const across = { x: (along.z / length) * width, z: (-along.x / length) * width };
    addPoint(x + across.x, z + across.z);
    addPoint(x - across.x, z - across.z);
    if (i < steps) indices.push(2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 1, 2 * i + 3, 2 * i + 2);
  }
  const ribbon = maker.mesh(parent, colour, indexedGeometry(positions, indices), 0, height, 0);
  ribbon.castShadow = false;
  return ribbon;
}

/** Parts in a ring that stands in the x-y plane, the first on top, each with its own top pointing outwards. */
export function wreath(count: number, radius: number, part: (x: number, y: number) => Object3D): void {
  for (let i = 0; i < count; i++) {
    const angle = (i * TAU) / count + TAU / 4;
    part(radius * Math.cos(angle), radius * Math.sin(angle)).rotation.z = angle - TAU / 4;
  }
}

/** Stretches a rod between two points of its parent. The rod must be built one unit long, along y. */
export function spanRod(rod: Object3D, from: Vector3, to: Vector3): void {
  const way = to.clone().sub(from);
  rod.position.lerpVectors(from, to, 0.5);
  rod.scale.y = way.length();
  rod.quaternion.setFromUnitVectors(UP, way.normalize());
}

/** Returns the point after each part (0 to 1) of a cord between two points, which hangs down by `sag` in the middle. */
export const hangingCord =
  (from: Point, to: Point, sag: number) =>
  (part: number): Point => {
    const [x, y, z] = from.map((start, i) => start + (to[i] - start) * part);
    return [x, y - 4 * sag * part * (1 - part), z];
  };

export function rodBetween(
  kit: Pick<MeshKit, 'cylinder'>,
  parent: Object3D,
  colour: number,
  from: Point,
  to: Point,
  radius = 0.08,
): Mesh {
  const rod = kit.cylinder(parent, colour, 0, 0, 0, radius, radius, 1);
  spanRod(rod, new Vector3(...from), new Vector3(...to));
  return rod;
}

// For what is small on the screen or stands in large numbers: these have few triangles

/** A straight stick with open ends, which may be thinner at the far end. */
export function taperedRod(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  from: Point,
  to: Point,
  thick: number,
  thin = thick,
): Mesh {
  const rod = maker.mesh(parent, colour, new CylinderGeometry(thin, thick, 1, 10, 1, true), 0, 0, 0);
  spanRod(rod, new Vector3(...from), new Vector3(...to));
  return rod;
}

/** A plank, a post, a tile: a box with softened edges. */
export function plank(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  [w, h, d]: Point,
  radius = 0.03,
): Mesh {
  return maker.mesh(parent, colour, roundedBoxGeometry(w, h, d, radius, 'coarse'), x, y, z);
}

/** A ring that lies flat. */
export function ring(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  radius: number,
  thickness: number,
): Mesh {
  const torus = maker.mesh(parent, colour, new TorusGeometry(radius, thickness, 6, 26), x, y, z);
  torus.rotation.x = Math.PI / 2;
  return torus;
}
