// The sea friends: a fish, an octopus and a turtle, each with fins that swing and a bubble around it. All are built
// looking to the right, the octopus to both sides.

import {
  type Group,
  type Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  TorusGeometry,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { critterEye } from '../critters/shapes';
import { mergeAround, mergeStaticMeshes } from '../kits/mergeScenery';
import { clearColours } from './glow';

const { cos, PI, sin } = Math;

/** By kind: fish, octopus, turtle. */
export const BUBBLE_FRIEND_COLORS = [0xffb944, 0xe99bc6, 0x8acb9b] as const;

const EYE = { white: 0xfffae5, pupil: 0x254d5c };
const OCTOPUS = 1;
const TENTACLES = 8;
const BUBBLE = { radius: 0.99, rim: 0.97 };

export interface FriendArt {
  kind: number;
  root: Group;
  /** Turned to where the friend looks. */
  body: Group;
  /** The part that keeps facing the child while the body turns. Only the octopus has it. */
  frontal?: Group;
  fins: Group[];
  /** `Swimmer` keeps it turned to the camera. */
  bubble: Group;
  rim: Mesh<Mesh['geometry'], MeshBasicMaterial>;
}

export function makeFriend(stage: ActivityStage, kind: number): FriendArt {
  const root = stage.worldGroup();
  const body = addGroup(root);
  const frontal = kind === OCTOPUS ? addGroup(body) : undefined;
  const fins = [fish, octopus, turtle][kind](stage, frontal ?? body);
  mergeAround(stage, root, [body, frontal ?? body, ...fins], clearColours(stage));
  // So many small shadows would cost more than they show.
  for (const fin of fins) withoutShadows(fin);
  return { kind, root, body, frontal, fins, ...soapBubble(stage, root) };
}

function fish(stage: ActivityStage, body: Group): Group[] {
  ball(stage, body, BUBBLE_FRIEND_COLORS[0], [0.04, 0, 0], 0.58, 0.46, 0.34);
  ball(stage, body, 0xffdd86, [0.12, -0.21, 0], 0.4, 0.27, 0.33);
  for (const [x, y, length] of [
    [0.04, 0.42, 0.2],
    [-0.1, 0.44, 0.24],
    [-0.24, 0.39, 0.19],
  ]) {
    ball(stage, body, 0xffd681, [x, y, 0], 0.1, length, 0.05).rotation.z = 0.75;
  }
  for (const side of SIDES) {
    const smile: Point[] = [
      [0.61, -0.07, 0.05 * side],
      [0.555, -0.13, 0.165 * side],
      [0.47, -0.135, 0.245 * side],
      [0.39, -0.07, 0.285 * side],
    ];
    tubeAlong(stage, body, 0xe97747, smile, 0.024, 10, 6);
  }
  for (const side of SIDES) eye(stage, body, [0.32, 0.11, 0.25 * side], 0.135);

  const tail = addGroup(body, -0.52, 0, 0);
  for (const side of SIDES) {
    const lobe = ball(stage, tail, 0xf28f3f, [-0.2, 0.15 * side, 0], 0.27, 0.14, 0.06);
    lobe.rotation.z = -0.6 * side;
  }
  const sideFins = SIDES.map(side => {
    const fin = addGroup(body, -0.02, -0.1, 0.31 * side);
    const blade = ball(stage, fin, 0xfba24c, [-0.13, -0.06, 0.05 * side], 0.19, 0.11, 0.05);
    blade.rotation.set(0, 0.35 * side, 0.45);
    return fin;
  });
  return [tail, ...sideFins];
}

function octopus(stage: ActivityStage, body: Group): Group[] {
  ball(stage, body, BUBBLE_FRIEND_COLORS[1], [0, 0.2, 0], 0.54, 0.52, 0.48);
  ball(stage, body, 0xf4c4d8, [0, 0.64, 0], 0.25, 0.11, 0.23);
  for (const side of SIDES) {
    for (const x of [-0.2, 0.2]) {
      eye(stage, body, [x, 0.14, 0.41 * side], 0.12, 0);
      ball(stage, body, 0xf4c4d8, [1.75 * x, -0.02, 0.34 * side], 0.08, 0.06, 0.05);
    }
    const smile: Point[] = [-0.08, 0, 0.08].map(x => [x, -0.02 + 5 * x * x, 0.465 * side]);
    tubeAlong(stage, body, 0xa8587f, smile, 0.02, 8, 6);
  }
  return Array.from({ length: TENTACLES }, (_, index) => {
    const angle = ((index + 0.5) * TAU) / TENTACLES;
    const tentacle = addGroup(body, 0.27 * cos(angle), -0.14, 0.27 * sin(angle));
    const outwards = addGroup(tentacle);
    outwards.rotation.y = -angle;
    const curl: Point[] = [
      [-0.06, 0.06, 0],
      [0.06, -0.16, 0],
      [0.2, -0.29, 0],
      [0.38, -0.28, 0],
      [0.43, -0.14, 0],
    ];
    tubeAlong(stage, outwards, BUBBLE_FRIEND_COLORS[1], curl, 0.09, 12, 7);
    ball(stage, outwards, 0xfbd4e3, [0.43, -0.13, 0], 0.1);
    return tentacle;
  });
}

function turtle(stage: ActivityStage, body: Group): Group[] {
  const skin = BUBBLE_FRIEND_COLORS[2];
  ball(stage, body, 0xb8d48d, [-0.08, -0.07, 0], 0.55, 0.16, 0.45);
  ball(stage, body, 0x3c987c, [-0.08, 0.04, 0], 0.55, 0.42, 0.46);
  ball(stage, body, 0x77b78a, [-0.08, 0.32, 0], 0.31, 0.17, 0.29);
  for (const side of SIDES) ball(stage, body, 0xb8dba0, [-0.08, 0.14, 0.4 * side], 0.19, 0.14, 0.07);
  ball(stage, body, skin, [0.6, 0.12, 0], 0.27, 0.26, 0.25);
  ball(stage, body, skin, [-0.64, -0.07, 0], 0.13, 0.06, 0.07);
  for (const side of SIDES) eye(stage, body, [0.66, 0.17, 0.19 * side], 0.095);
  const smile: Point[] = [-1, -0.5, 0, 0.5, 1].map(turn => [
    0.6 + 0.265 * cos(turn),
    0.04 + 0.045 * turn * turn,
    0.245 * sin(turn),
  ]);
  tubeAlong(stage, body, 0x4b8a63, smile, 0.018, 10, 6);
  return [0.26, -0.42].flatMap(x =>
    SIDES.map(side => {
      const flipper = addGroup(body, x, -0.1, 0.3 * side);
      const front = x > 0;
      const blade = ball(
        stage,
        flipper,
        skin,
        [front ? 0 : -0.08, -0.13, 0.14 * side],
        front ? 0.17 : 0.14,
        front ? 0.3 : 0.2,
        0.08,
      );
      blade.rotation.set(-0.7 * side, 0, front ? -0.45 : -0.7);
      return flipper;
    }),
  );
}

/** An eye that looks to its own side of the head, and a little forwards. */
function eye(stage: ActivityStage, parent: Object3D, at: Point, size: number, forwards = 0.35): void {
  const white = critterEye(stage, parent, ...at, size, EYE.white, EYE.pupil);
  white.rotation.y = at[2] > 0 ? forwards : PI - forwards;
}

/** A soap bubble with a bright rim, a clear middle and two highlights, hidden until the child blows it. */
function soapBubble(stage: ActivityStage, parent: Group): Pick<FriendArt, 'bubble' | 'rim'> {
  const bubble = addGroup(parent);
  const film = stage.sphere(bubble, 0xc4f9f4, 0, 0, 0, BUBBLE.radius);
  film.material = soapFilm();
  const rim = stage.mesh(bubble, 0xc4fafa, new TorusGeometry(BUBBLE.rim, 0.018, 6, 48)) as FriendArt['rim'];
  rim.material = new MeshBasicMaterial({
    color: 0xc4fafa,
    transparent: true,
    opacity: 0.7,
    depthWrite: false,
  });
  const large = ball(stage, bubble, 0xf2ffff, [-0.47, 0.55, 0.55], 0.19, 0.075, 0.03);
  large.rotation.z = 0.7;
  ball(stage, bubble, 0xe8fdf8, [-0.67, 0.27, 0.55], 0.05, 0.05, 0.03);
  mergeStaticMeshes(stage, bubble, [film, rim], new MeshBasicMaterial({ vertexColors: true }));
  withoutShadows(bubble);
  bubble.visible = false;
  return { bubble, rim };
}

/** Clear in the middle, with a shimmer of colours towards the edge. */
function soapFilm(): MeshStandardMaterial {
  const material = new MeshStandardMaterial({
    color: 0xc4f9f4,
    transparent: true,
    opacity: 0.105,
    roughness: 0.15,
    depthWrite: false,
  });
  material.onBeforeCompile = shader => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <opaque_fragment>',
      /* glsl */ `#include <opaque_fragment>
      float edge = pow(1.0 - abs(dot(normal, normalize(vViewPosition))), 2.5);
      vec3 shimmer = 0.75 + 0.25 * cos(5.0 * normal.y + 3.0 * normal.x + vec3(0.0, 2.1, 4.2));
      gl_FragColor = vec4(mix(gl_FragColor.rgb, shimmer, edge), diffuseColor.a + 0.45 * edge);`,
    );
  };
  return material;
}
