// The pipes of the wind organ: a bent pipe that can be turned, and the two fixed ones that it joins when it is turned
// the right way.

import {
  type BufferGeometry,
  type Curve,
  CurvePath,
  Group,
  LineCurve3,
  type Mesh,
  type Object3D,
  QuadraticBezierCurve3,
  RingGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { type Point, rodBetween } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';

/** How many quarter turns put each of the three pipes right, round by round. */
export const ORGAN_PIPE_PATTERNS = [
  [1, 2, 3],
  [3, 1, 2],
  [2, 3, 1],
] as const;
/** The turning pipe is shown this much larger than its model. The fixed ones are modelled at that size already. */
export const ORGAN_PIPE_SCALE = 1.6;

const ELBOW = { radius: 0.18, wall: 0.05 };
const ROUTE = { radius: ELBOW.radius * ORGAN_PIPE_SCALE, wall: ELBOW.wall * ORGAN_PIPE_SCALE };
const INSIDE = 0x66889c;
const RIM = 0xffe5ad;
const BRASS = 0xe8d4ac;
const STEM = 0xf3d89f;
/** How far a fixed pipe runs straight on from an end of the turning one. */
const STRAIGHT = 0.38;
/** There it turns away, but also runs on this far into an open horn, or its bend would look like a round end. */
const HORN = 0.85;
const BEND = { most: 0.22, part: 0.3 };
const INLET = new Vector3(0, -1.3, 1.1);
const OUTLET = new Vector3(0.9, 2.6, -1.4);
const FEED_DEPTH = -0.8;
const VOICE_DEPTH = -1.4;

const FORWARDS = new Vector3(0, 0, 1);

interface Mouth {
  position: Vector3;
  /** Points out of the pipe. */
  outward: Vector3;
}

/** A hollow pipe along the curve, open at both ends. */
function organPipe(curve: Curve<Vector3>, colour: number, radius = 0.19, wall = 0.055): Group {
  const kit = createMeshKit();
  const pipe = new Group();
  const steps = curve instanceof LineCurve3 ? 1 : 36;
  kit.mesh(pipe, colour, new TubeGeometry(curve, steps, radius, 16), 0, 0, 0).name = 'outer-wall';
  const inside = new TubeGeometry(curve, steps, radius - wall, 16);
  turnInsideOut(inside);
  const lining = kit.mesh(pipe, INSIDE, inside, 0, 0, 0);
  lining.name = 'inner-wall';
  lining.castShadow = false;
  for (const end of [0, 1]) {
    const { x, y, z } = curve.getPoint(end);
    const outward = outwardAt(curve, end);
    const rim = kit.mesh(pipe, RIM, new RingGeometry(radius - wall, radius, 24), x, y, z);
    rim.quaternion.setFromUnitVectors(FORWARDS, outward);
    rim.userData.outward = outward;
    rim.name = end === 0 ? 'mouth-start' : 'mouth-end';
  }
  return pipe;
}

function turnInsideOut(geometry: BufferGeometry): void {
  const index = geometry.index!;
  for (let i = 0; i < index.count; i += 3) {
    const first = index.getX(i);
    index.setX(i, index.getX(i + 2));
    index.setX(i + 2, first);
  }
  geometry.computeVertexNormals();
}

function outwardAt(curve: Curve<Vector3>, end: number): Vector3 {
  return curve.getTangent(end).multiplyScalar(end === 0 ? -1 : 1);
}

/** A path that runs straight from point to point, with rounded corners. */
function roundedPolyline(points: readonly Vector3[]): CurvePath<Vector3> {
  const path = new CurvePath<Vector3>();
  let from = points[0];
  for (let i = 1; i < points.length - 1; i++) {
    const corner = points[i];
    const incoming = corner.clone().sub(points[i - 1]);
    const outgoing = points[i + 1].clone().sub(corner);
    const cut = Math.min(BEND.most, BEND.part * incoming.length(), BEND.part * outgoing.length());
    const before = corner.clone().addScaledVector(incoming.normalize(), -cut);
    const after = corner.clone().addScaledVector(outgoing.normalize(), cut);
    path.add(new LineCurve3(from, before));
    path.add(new QuadraticBezierCurve3(before, corner, after));
    from = after;
  }
  path.add(new LineCurve3(from, points[points.length - 1]));
  return path;
}

const organElbowCurve = () =>
  new QuadraticBezierCurve3(
    new Vector3(-0.65, -0.35, 0),
    new Vector3(0.35, -0.35, 0),
    new Vector3(0.35, 0.65, 0),
  );

/** Where the ends of the turning pipe are after this many quarter turns, at the size at which it is shown. */
export function organMouths(quarterTurns: number): [start: Mouth, end: Mouth] {
  const curve = organElbowCurve();
  const mouth = (end: number): Mouth => {
    const turn = (v: Vector3) => v.applyAxisAngle(FORWARDS, (quarterTurns * Math.PI) / 2);
    return {
      position: turn(curve.getPoint(end).multiplyScalar(ORGAN_PIPE_SCALE)),
      outward: turn(outwardAt(curve, end)),
    };
  };
  return [mouth(0), mouth(1)];
}

export function organElbow(colour: number): Group {
  const elbow = organPipe(organElbowCurve(), colour, ELBOW.radius, ELBOW.wall);
  const carrier = rodBetween(createMeshKit(), elbow, BRASS, [0, 0, -0.3], [0.1, -0.1, -0.2], 0.03);
  carrier.name = 'rear-carrier';
  return elbow;
}

/** The two fixed pipes, from the wind chest to the turning pipe and on to the outlet. */
export function organRoute(pattern: number, colour: number, sounding: boolean, extended: boolean): Group {
  const kit = createMeshKit();
  const route = new Group();
  const [start, end] = organMouths(pattern).map(({ position, outward }) => ({
    mouth: position,
    straight: position.clone().addScaledVector(outward, STRAIGHT),
    horn: position.clone().addScaledVector(outward, HORN),
  }));
  const at = (x: number, y: number, z: number) => new Vector3(x, y, z);
  const feed = [
    INLET,
    at(0, INLET.y, FEED_DEPTH),
    at(start.straight.x, start.straight.y, FEED_DEPTH),
    start.straight,
    start.mouth,
  ];
  const voice = [
    end.mouth,
    end.straight,
    at(end.straight.x, end.straight.y, VOICE_DEPTH),
    at(OUTLET.x, end.straight.y, VOICE_DEPTH),
    OUTLET,
  ];
  for (const [name, points] of [
    ['feed-route', feed],
    ['voice-route', voice],
  ] as const) {
    const pipe = organPipe(roundedPolyline(points), colour, ROUTE.radius, ROUTE.wall);
    pipe.name = name;
    route.add(pipe);
  }
  for (const { mouth, horn } of [start, end])
    route.add(organPipe(new LineCurve3(mouth, horn), colour, ROUTE.radius, ROUTE.wall));

  kit.box(route, 0x8d9fb8, 0, -1.475, 0.15, 2.5, 0.65, 2.1, 0.15);
  kit.cylinder(route, 0x8d9fb8, 0, -0.575, -0.65, 0.09, 0.12, 1.15);
  alongZ(kit, route, BRASS, [0, 0, -0.65], 0.075, 0.34).name = 'rear-spindle';
  alongZ(kit, route, STEM, [0, INLET.y, 1.18], 0.12, 0.25);
  if (extended) alongZ(kit, route, STEM, [0, INLET.y, 1.79], 0.1, 1.22).name = 'extended-valve-stem';
  if (sounding) route.add(outletResponse(kit));
  return route;
}

function alongZ(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  radius: number,
  length: number,
): Mesh {
  const rod = kit.cylinder(parent, colour, x, y, z, radius, radius, length);
  rod.rotation.x = Math.PI / 2;
  return rod;
}

/** What shows over the outlet while the pipe sounds: rings of sound and a little flag. */
function outletResponse(kit: MeshKit): Group {
  const response = new Group();
  response.name = 'outlet-response';
  response.position.copy(OUTLET);
  for (const i of [0, 1, 2])
    kit.torus(response, 0xc9eeee, 0, 0.28 + 0.27 * i, 0, 0.18 + 0.045 * i, 0.035).rotation.x = Math.PI / 2;
  kit.cylinder(response, BRASS, 0.42, 0.4, 0, 0.025, 0.025, 0.9);
  kit.box(response, 0xffdd81, 0.57, 0.72, 0, 0.3, 0.2, 0.03, 0.01);
  return response;
}
