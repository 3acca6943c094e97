// The sea floor around the board: tiles, corals, seaweed, far rocks, shafts of light and rising bubbles.

import {
  ConeGeometry,
  DoubleSide,
  type Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { settings } from '../../core/settings';
import { addGroup } from '../../world/kit/addParts';
import { mixColours } from '../../world/kit/colours';
import { ball, type Point, plank, taperedRod, tubeAlong, twigAlong } from '../../world/kit/drawn';
import { seededRandom } from '../../world/kit/random';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import { WaveLight } from '../../world/kit/WaveLight';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedMaterial } from '../kits/mergeScenery';
import { PALACE_COLORS, paler } from './colors';

const { sand, tile, ivory, rose, violet, gold } = PALACE_COLORS;
const DARK_TILE = 0xc6d0b9;
const ROCK = 0x4f9aa6;
const FAR_ROCK = 0x3f9fb4;
const WEED = [0x2fa070, 0x62c46a] as const;
const TILE = { apart: 3, size: 2.94, top: 0.1 };
const CORALS = [
  [9.8, -5.5, rose, 1.5],
  [9, 8, violet, 1.3],
  [14, -11, 0xffb04a, 1.8],
] as const;
/** Tube sponges in the sand beyond the kerb and beside the palace. */
const SPONGES = [
  [16.2, 1.2, 0xff9a3d, 1.3],
  [15.6, -5.4, 0xffc93f, 1.5],
  [11.6, -8.6, 0xff6f61, 1.2],
  [18.6, -9.5, 0xf0569a, 2],
  [12.2, 5.6, 0xff7a59, 0.9],
  [14.5, -19, 0x9b6be0, 2.1],
  [20.5, -18, 0xff8a3d, 1.9],
  [25.5, -15, 0xf0569a, 2.2],
] as const;
const SEAWEED = [
  [11.5, 2, 5.5],
  [8.4, -15, 6],
] as const;
const ROCKS = [
  [12.6, -2.4, 1.1],
  [15.8, 4.5, 1.6],
] as const;
const PEBBLES = [
  [14.6, -1.2, 0.2],
  [15.1, -0.5, 0.28],
  [14.9, 7.1, 0.24],
  [15.7, 8.2, 0.18],
] as const;
const HOLLOW = 0x5a1f4a;
const TUBES = [
  [0, 0, 1.7],
  [0.42, 0.1, 1.2],
  [-0.36, 0.2, 0.95],
  [0.1, 0.45, 0.65],
] as const;
/** Low meadows of sea grass in the sand. */
const MEADOW = [0x5cc9a0, 0x8fdc9a] as const;
const MEADOWS = [
  [-19, -3, 4],
  [-22, -11, 5],
  [-17, -17, 4.5],
  [-6, -21, 6],
  [8, -23, 5],
  [19, -16, 5],
  [23, -8, 4.5],
  [19, 0, 3.5],
] as const;
/** How bright the light of the waves on the floor is, and how much the floor's own colour varies. */
const WAVES = [0.32, 0.05] as const;
const SHAFTS = { x: [-12, 0, 12], lean: 0.18, colour: 0xb3e5cf, opacity: 0.045 };
const BUBBLES = { count: 14, speed: 0.27, height: 24 };

export function courtyard(stage: ActivityStage): void {
  const still = stage.worldGroup();
  floor(stage, still);
  for (const side of SIDES) {
    for (const [x, z, colour, scale] of CORALS) coralTree(stage, still, side * x, z, colour, scale);
    for (const [x, z, colour, scale] of SPONGES) sponge(stage, still, side * x, z, colour, scale);
    for (const [x, z, size] of ROCKS) rock(stage, still, side * x, z, size, ROCK);
    for (const [x, z, size] of PEBBLES) ball(stage, still, gold, [side * x, size / 3, z], size, size * 0.6);
  }
  farRocks(stage, still);
  const waves = new WaveLight();
  mergeStaticMeshes(stage, still, [], waves.shineOn(paintedMaterial(stage).clone(), ...WAVES));
  for (const side of SIDES) {
    for (const [x, z, height] of SEAWEED) seaweed(stage, stage.root, side * x, z, height);
  }
  lightShafts(stage);
  bubbles(stage);
  stage.animate(time => waves.wander(settings.reducedMotion ? 0 : time));
}

function floor(stage: ActivityStage, parent: Object3D): void {
  const ground = addGroup(parent);
  stage.mesh(ground, sand, new PlaneGeometry(100, 110), 0, -0.12, -20).rotation.x = -Math.PI / 2;
  plank(stage, ground, paler(sand, 0.15), [0, -0.1, 1.5], [27, 0.26, 30]);
  for (let column = -4; column <= 4; column++) {
    for (let row = -3; row <= 4; row++) {
      const colour = (column + row) % 2 === 0 ? tile : DARK_TILE;
      const { apart, size, top } = TILE;
      plank(stage, ground, colour, [column * apart, top - 0.06, row * apart], [size, 0.12, size]);
    }
  }
  for (const [i, [x, z, size]] of MEADOWS.entries()) {
    ball(stage, ground, MEADOW[i % 2], [x, -0.2, z], size, 0.3, size * 0.42, { far: true });
  }
  withoutShadows(ground);
  for (const side of SIDES) {
    plank(stage, parent, tile, [side * 13.8, 0.2, 1.5], [0.6, 0.5, 30], 0.1);
    for (let z = -12; z <= 15; z += 3)
      ball(stage, parent, ivory, [side * 13.8, 0.66, z], 0.29, 0.29, 0.29, { far: true });
  }
}

/** A few open tubes that lean apart. */
function sponge(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  z: number,
  colour: number,
  scale: number,
): void {
  const group = addGroup(parent, x, 0, z);
  group.scale.setScalar(scale);
  group.rotation.y = x;
  for (const [dx, dz, height] of TUBES) {
    const top: Point = [dx * 1.7, height, dz * 1.7];
    taperedRod(stage, group, colour, [dx, -0.1, dz], top, 0.2, 0.29);
    ball(stage, group, mixColours(colour, HOLLOW, 0.6), top, 0.22, 0.05, 0.22, { far: true });
  }
}

function rock(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  z: number,
  size: number,
  colour: number,
): void {
  ball(stage, parent, colour, [x, size * 0.2, z], size, size * 0.62, size * 0.8).rotation.y = x;
  ball(
    stage,
    parent,
    paler(colour, 0.12),
    [x + size * 0.8, size * 0.1, z + size * 0.4],
    size * 0.5,
    size * 0.36,
  );
}

function farRocks(stage: ActivityStage, parent: Object3D): void {
  const far = addGroup(parent);
  for (let i = 0; i < 7; i++) {
    const height = 3.5 + ((i * 5) % 4) * 1.5;
    const z = i % 2 === 0 ? -33 : -38;
    ball(stage, far, FAR_ROCK, [(i - 3) * 10, 0, z], 5 + ((i * 3) % 4), height, 4);
    ball(stage, far, paler(FAR_ROCK, 0.08), [(i - 3) * 10 + 4.5, 0, z + 2], 3.4, height * 0.55, 3);
  }
  withoutShadows(far);
}

/** A rock with three arms that branch like antlers. */
export function coralTree(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  z: number,
  colour: number,
  scale = 1,
): Group {
  const coral = addGroup(parent, x, 0, z);
  coral.scale.setScalar(scale);
  coral.rotation.y = x;
  ball(stage, coral, ROCK, [0, 0.1, 0], 0.62, 0.32, 0.55);
  for (const lean of [-1, 0, 1]) {
    const height = 1.7 - 0.35 * Math.abs(lean);
    const tip: Point = [lean * 0.85, height, 0.1 * lean];
    const fork: Point = [lean * 0.5, height * 0.55, 0];
    twigAlong(stage, coral, colour, [[lean * 0.12, 0.2, 0], fork, tip], 0.2);
    for (const side of SIDES) {
      const twig: Point = [fork[0] + side * 0.3, fork[1] + 0.42, side * 0.3];
      const bend: Point = [fork[0] + side * 0.2, fork[1] + 0.15, side * 0.2];
      twigAlong(stage, coral, colour, [fork, bend, twig], 0.12);
    }
  }
  return coral;
}

/** Three strands with leaves on either side in turn, swaying. */
export function seaweed(stage: ActivityStage, parent: Object3D, x: number, z: number, height: number): Group {
  const clump = addGroup(parent, x, 0, z);
  for (const [strand, dx] of [-0.5, 0, 0.45].entries()) {
    const tall = height * [0.75, 1, 0.62][strand];
    const bend = (y: number) => dx * (1 + y / tall) + 0.22 * Math.sin(y * 1.3 + strand);
    const stem = [0, 0.33, 0.66, 1].map((part): Point => [bend(part * tall), part * tall, 0.2 * strand]);
    tubeThrough(stage, clump, WEED[0], stem, 0.07);
    for (let y = 0.5, leaf = 0; y < tall; y += 0.42, leaf++) {
      const side = leaf % 2 === 0 ? 1 : -1;
      const blade = ball(
        stage,
        clump,
        WEED[leaf % 2],
        [bend(y) + side * 0.24, y, 0.2 * strand],
        0.3,
        0.11,
        0.06,
        { far: true },
      );
      blade.rotation.z = side * 0.6;
    }
  }
  mergeStaticMeshes(stage, clump);
  stage.animate(time => {
    clump.rotation.z = settings.reducedMotion ? 0 : 0.025 * Math.sin(0.6 * time + x);
  });
  return clump;
}

export function tubeThrough(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius: number,
): Mesh {
  return tubeAlong(stage, parent, colour, points, radius, 7, 6);
}

function lightShafts(stage: ActivityStage): void {
  const { lean, colour, opacity } = SHAFTS;
  const look = { color: colour, opacity, transparent: true, side: DoubleSide, depthWrite: false };
  const material = new MeshBasicMaterial(look);
  const shape = new ConeGeometry(5, 34, 24, 1, true);
  for (const x of SHAFTS.x) {
    const shaft = new Mesh(shape, material);
    shaft.position.set(x, 13, -14);
    shaft.rotation.z = lean;
    stage.root.add(shaft);
  }
}

/** Rising bubbles, which start again from the floor once they are out of sight. */
function bubbles(stage: ActivityStage): void {
  const { count, speed, height } = BUBBLES;
  const draw = seededRandom(5);
  const places = Array.from({ length: count }, () => ({
    x: 28 * draw() - 14,
    y: height * draw(),
    z: 4 - 16 * draw(),
    size: 0.07 + 0.11 * draw(),
  }));
  const look = { color: 0xdff6f2, transparent: true, opacity: 0.55, roughness: 0.2, depthWrite: false };
  const mesh = new InstancedMesh(new SphereGeometry(1, 10, 7), new MeshStandardMaterial(look), count);
  mesh.frustumCulled = false;
  stage.root.add(mesh);
  const matrix = new Matrix4();
  const rise = (risen: number) => {
    places.forEach(({ x, y, z, size }, index) => {
      matrix.makeScale(size, size, size).setPosition(x, (y + risen) % height, z);
      mesh.setMatrixAt(index, matrix);
    });
    mesh.instanceMatrix.needsUpdate = true;
  };
  let risen = 0;
  rise(risen);
  stage.animate((_, step) => {
    if (settings.reducedMotion) return;
    risen += speed * step;
    rise(risen);
  });
}
