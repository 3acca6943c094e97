// A pufferfish that swims past, and blows itself up into a spiky ball when tapped. It looks along its +x.

import { Group, InstancedMesh, type Material, type Mesh, type Object3D, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { shortWay } from '../../world/kit/modulo';
import { SIDES } from '../../world/kit/shapes';
import type { PoseRequest } from '../guests/TimedGuest';
import {
  type Placed,
  pop,
  progress,
  type Visitor,
  type VisitorRig,
  type VisitorRigKit,
  type VisitorSpot,
  visitorRig,
} from './rigKit';
import type { Terrain } from './Terrain';

const BODY = 0xefc35a;
const SPOT = 0xc69040;
const SPIKE = 0xe9d08a;
const DIRECTIONS = 22;
const GOLDEN_ANGLE = 2.39996;
/** Spikes that would stand in its face are left out. */
const FACE = 0.82;
const TAIL_X = -0.3;
const FIN_Z = 0.28;
const RADIUS = 0.42;
/**
 * `radius`: the free room that it needs in the water. `seen`: the room that it needs on the screen, in parts of its own
 * radius, checked at so many points of its way.
 */
const ROOM = { radius: 0.5, seen: 1.8, samples: 13 };

const { PI, sin, cos, min } = Math;

const headingOf = ({ x, z }: Vector3) => Math.atan2(-z, x);

export const puffer: Visitor = {
  seconds: { arrive: 3.4, react: 2.2, leave: 2.6 },
  build: buildPuffer,
  way: swimming,
};

function buildPuffer(kit: VisitorRigKit): VisitorRig {
  const root = new Group();
  const body = kit.group(root);
  kit.sphere(body, BODY, 0, 0, 0, 0.34, 0.3, 0.3);
  kit.sphere(body, 0xf8e7b5, 0.02, -0.125, 0, 0.3, 0.185, 0.265);
  for (const [x, z] of [
    [0.1, 0.08],
    [-0.05, -0.1],
    [-0.14, 0.07],
  ]) {
    kit.sphere(body, SPOT, x, 0.24, z, 0.06, 0.04, 0.06);
  }
  const spikes: Object3D[] = [];
  const places = new Group();
  for (let i = 0; i < DIRECTIONS; i++) {
    const y = 1 - (2 * (i + 0.5)) / DIRECTIONS;
    const out = Math.sqrt(1 - y * y);
    const direction = new Vector3(out * cos(GOLDEN_ANGLE * i), y, out * sin(GOLDEN_ANGLE * i));
    if (direction.x <= FACE) spikes.push(kit.spike(places, SPIKE, direction, 0.29, 0.028, 0.12));
  }
  const coat = coatOf(spikes, kit.material(SPIKE));
  body.add(coat);
  for (const side of SIDES) kit.sphere(body, 0xfffaf0, 0.2, 0.1, side * 0.17, 0.09);
  const pupils = SIDES.map(side => {
    const pupil = kit.group(body, 0.27, 0.11, side * 0.2);
    kit.sphere(pupil, 0x2a3540, 0, 0, 0, 0.046);
    kit.sphere(pupil, 0xfffaf0, 0.034, 0.022, side * 0.012, 0.014);
    return pupil;
  });
  const mouth = kit.sphere(body, 0x9b4d3c, 0.33, -0.05, 0, 0.035, 0.04, 0.05);

  const tail = kit.group(root, TAIL_X, 0, 0);
  const fan = kit.part(tail, kit.cone, 0xf2d27c, -0.1, 0, 0, 0.14, 0.26, 0.03);
  fan.rotation.z = -PI / 2;
  const fins = SIDES.map(side => {
    const fin = kit.group(root, 0.02, -0.03, side * FIN_Z);
    kit.sphere(fin, 0xf2d27c, -0.05, 0, side * 0.07, 0.1, 0.022, 0.1);
    return fin;
  });
  kit.join(root, [mouth]);

  /** Where it was, and how far it looked aside, when the phase began. */
  const anchor = new Vector3();
  let glance = 0;

  function swim(request: PoseRequest, spot: VisitorSpot, clock: number): void {
    const { at, along, from = at, to = at } = spot;
    const { phase, t, reduced, startled } = request;
    const p = progress(request);
    const k = root.scale.x;
    const ahead = headingOf(along);
    let heading = ahead;
    if (phase === 'arrive') {
      root.position.lerpVectors(from, at, ease(p));
      root.position.y += sin(2 * PI * p) * 0.12 * (1 - p) * k;
    } else if (phase === 'stay') {
      root.position.copy(at).addScaledVector(along, 0.22 * sin(0.45 * clock) * k);
      root.position.y += sin(1.3 * clock) * 0.08 * k;
      heading += sin(0.35 * clock) * 0.35;
    } else if (phase === 'react') {
      root.position.copy(anchor);
      if (!reduced) {
        root.position.y += sin(min(t, 1.6) * 3) * 0.06 * k;
        heading += glance * (1 - ease(t / 0.22));
        if (t > 1.2 && t < 1.7) heading += sin(5 * t) * 0.25;
      }
    } else {
      const passed = clamp01((p - 0.15) / 0.85);
      root.position.lerpVectors(anchor, to, startled ? 1 - (1 - passed) ** 2 : ease(passed));
      const way = to.clone().sub(anchor);
      const turn = way.lengthSq() > 1e-8 ? shortWay(headingOf(way) - ahead) : 0;
      heading += glance + (turn - glance) * ease(p / 0.25);
    }
    root.rotation.set(0, heading, 0);
  }

  return visitorRig({
    root,
    center: kit.group(root),
    radius: RADIUS,
    cues: [
      [0.02, 330, 0.12, 'sine'],
      [0.12, 262, 0.1, 'sine'],
      [1.22, 880, 0.07, 'sine'],
      [1.29, 1175, 0.07, 'sine'],
      [1.36, 1568, 0.1, 'sine'],
    ],
    begin({ along }) {
      anchor.copy(root.position);
      glance = shortWay(root.rotation.y - headingOf(along));
    },
    pose(request, spot) {
      const { phase, age, reduced } = request;
      const clock = reduced ? 0 : age;
      swim(request, spot, clock);

      const puffed = phase === 'react' ? puffAt(reduced ? 0.6 : request.t, reduced) : 0;
      const girth = 1 + 0.85 * puffed;
      body.scale.setScalar(girth);
      for (const spike of spikes) spike.scale.y = 0.35 + 0.9 * puffed;
      places.updateMatrixWorld();
      dress(coat, spikes);
      for (const pupil of pupils) pupil.scale.setScalar(1 + 0.25 * puffed);
      mouth.scale.set(0.035 * (1 - 0.4 * puffed), 0.04 * (1 + 0.6 * puffed), 0.05);
      tail.position.x = TAIL_X * girth;
      tail.rotation.y = sin((phase === 'leave' ? 14 : 6) * clock) * 0.35;
      fins.forEach((fin, i) => {
        fin.position.z = SIDES[i] * FIN_Z * girth;
        fin.rotation.x = SIDES[i] * sin(14 * clock) * 0.5;
      });
    },
  });
}

/** Finds its way from outside the picture to its spot and on, or back where it came from. It may pass behind things. */
function swimming(spot: Placed, terrain: Terrain): Placed | undefined {
  const { at, along, scale, from: start, to: end } = spot;
  const bumps = (a: Vector3, b: Vector3) => terrain.blocks(a, b, ROOM.radius * scale);
  const from = start ?? terrain.outside(at, along.clone().negate());
  if (bumps(from, at)) return;
  let to = end ?? terrain.outside(at, along);
  if (bumps(at, to)) {
    if (end) return;
    to = from;
  }
  const radius = RADIUS * scale * ROOM.seen;
  for (const beyond of [from, to])
    for (let i = 0; i < ROOM.samples; i++) {
      const middle = at.clone().lerp(beyond, i / (ROOM.samples - 1));
      if (!terrain.room.canPass({ middle, radius })) return;
    }
  return { ...spot, from, to };
}

/** Draws all spikes at once; the groups themselves only say where each one is. */
function coatOf(spikes: readonly Object3D[], material: Material): InstancedMesh {
  const [cone] = spikes[0].children as Mesh[];
  const coat = new InstancedMesh(cone.geometry, material, spikes.length);
  coat.castShadow = true;
  coat.receiveShadow = true;
  coat.frustumCulled = false;
  return coat;
}

function dress(coat: InstancedMesh, spikes: readonly Object3D[]): void {
  spikes.forEach((spike, i) => {
    coat.setMatrixAt(i, spike.children[0].matrixWorld);
  });
  coat.instanceMatrix.needsUpdate = true;
}

/** How far it has blown itself up, q seconds after the tap. */
function puffAt(q: number, reduced: boolean): number {
  if (q < 0.22) return pop(q / 0.22);
  if (q < 1.2) return reduced ? 1 : 1 + sin(17 * q) * 0.04;
  return 1 - ease((q - 1.2) / 0.35);
}
