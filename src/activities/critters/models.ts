// The five visiting animals, built of balls, cones and rods, each facing +z. The visits pose them.

import { Group, type Mesh, MeshStandardMaterial, type Object3D } from 'three';
import type { Point } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { critterEye, mergedShapePart, type Placement, partsOf, pivot, shapePart } from './shapes';

export const CRITTER_KINDS = ['frog', 'hedgehog', 'ladybird', 'dolphin', 'owl'] as const;
export type CritterKind = (typeof CRITTER_KINDS)[number];

export interface CritterModel {
  kind: CritterKind;
  root: Group;
  /** Holds the main parts; poses squash, roll and raise it. */
  body: Group;
  /** Where a tap aims at. */
  centre: Group;
  /** The tap radius in model units. */
  radius: number;
  head?: Group;
  eyes: Group[];
  wings: Group[];
  legs: Group[];
  /** Parts that only one kind has. */
  extra: Record<string, Object3D>;
}

function emptyModel(kind: CritterKind, bodyHeight: number, centre: Point, radius: number): CritterModel {
  const root = new Group();
  return {
    kind,
    root,
    body: pivot(root, 0, bodyHeight, 0),
    centre: pivot(root, ...centre),
    radius,
    eyes: [],
    wings: [],
    legs: [],
    extra: {},
  };
}

function buildFrog(stage: ActivityStage): CritterModel {
  const [skin, belly, toes] = [0x76c06a, 0xcfe8a6, 0x68b05e];
  const { ball, dot } = partsOf(stage);
  const model = emptyModel('frog', 0, [0, 0.35, 0.05], 0.55);
  const { body } = model;
  ball(body, skin, [0, 0.32, 0], [0.5, 0.3, 0.46]);
  ball(body, belly, [0, 0.25, 0.16], [0.38, 0.2, 0.32]);

  const head = pivot(body, 0, 0.46, 0.2);
  model.head = head;
  ball(head, skin, [0, 0, 0], [0.42, 0.26, 0.36]);
  model.extra.throat = ball(head, 0xf2efb8, [0, -0.13, 0.2], FROG_THROAT);
  dot(head, 0x5a8c4c, [0, -0.03, 0.355], [0.2, 0.02, 0.03]);
  for (const s of SIDES) {
    ball(head, skin, [0.2 * s, 0.2, 0.08], [0.15, 0.15, 0.14]);
    model.eyes.push(critterEye(stage, head, 0.2 * s, 0.25, 0.15, 0.1));
    dot(head, 0xf3a79f, [0.3 * s, 0.02, 0.24], [0.07, 0.045, 0.03]);
  }
  // Hind and front leg of one side, then of the other.
  for (const s of SIDES) {
    const hind = pivot(body, 0.36 * s, 0.18, -0.12);
    ball(hind, skin, [0, 0, 0], [0.2, 0.15, 0.32]);
    ball(hind, toes, [0.06 * s, -0.13, 0.22], [0.13, 0.04, 0.2]);
    const front = pivot(body, 0.25 * s, 0.13, 0.34);
    ball(front, skin, [0, 0, 0], [0.07, 0.13, 0.07]);
    ball(front, toes, [0.03 * s, -0.11, 0.05], [0.09, 0.035, 0.1]);
    model.legs.push(hind, front);
  }
  return model;
}

function buildHedgehog(stage: ActivityStage): CritterModel {
  const [coatColor, tips, skin] = [0x7a5a45, 0xb08d6a, 0xe6c49c];
  const { ball, dot } = partsOf(stage);
  const model = emptyModel('hedgehog', HEDGEHOG_HEIGHT, [0, 0.4, 0], 0.62);
  const { body, root } = model;

  const coat = pivot(body);
  ball(coat, coatColor, [0, 0, -0.05], [0.5, 0.4, 0.62]);
  const spines = (rows: number[]): Placement[] =>
    rows.flatMap(d =>
      [0, 1, 2, 3, 4].map(c => {
        const m = (c - 2) * 0.52;
        return {
          position: [Math.sin(m) * 0.42, 0.28 + Math.cos(m) * 0.1 - 0.01 * d, 0.25 - 0.2 * d],
          rotation: [-1.15 - 0.12 * d, 0, -0.9 * m],
          scale: [0.075, 0.32, 0.075],
        };
      }),
    );
  mergedShapePart(stage, coat, 'cone', coatColor, spines([0, 2]));
  mergedShapePart(stage, coat, 'cone', tips, spines([1, 3]));

  const face = pivot(body, 0, -0.07, 0.42);
  ball(face, skin, [0, 0, 0], [0.3, 0.26, 0.3]);
  ball(face, skin, [0, -0.04, 0.24], [0.16, 0.13, 0.22]);
  const nose = ball(face, 0x3b302e, [0, -0.01, 0.46], HEDGEHOG_NOSE);
  for (const s of SIDES) {
    const eye = pivot(face, 0.14 * s, 0.09, 0.2);
    dot(eye, 0x2f2a2c, [0, 0, 0], [0.045, 0.055, 0.035]);
    model.eyes.push(eye);
    ball(face, skin, [0.2 * s, 0.2, 0], [0.08, 0.08, 0.05]);
    dot(face, 0xf2a8a0, [0.17 * s, -0.06, 0.22], [0.05, 0.03, 0.02]);
  }
  for (const z of [0.28, -0.3]) {
    for (const s of SIDES) {
      const leg = pivot(root, 0.25 * s, 0.08, z);
      ball(leg, 0x5e4637, [0, 0, 0], [0.09, 0.08, 0.12]);
      model.legs.push(leg);
    }
  }
  model.extra = { face, coat, nose };
  return model;
}

function buildLadybird(stage: ActivityStage): CritterModel {
  const [shell, black] = [0xe2483d, 0x2d2729];
  const { ball, dot, hair } = partsOf(stage);
  const model = emptyModel('ladybird', 0, [0, 0.18, 0], 0.5);
  const { body } = model;
  ball(body, black, [0, 0.16, 0], [0.36, 0.15, 0.46]);
  const gauze = new MeshStandardMaterial({
    color: 0xe8f2ff,
    transparent: true,
    opacity: 0.55,
    roughness: 0.4,
  });
  const flutters = SIDES.map(s => {
    const wingCase = pivot(body, 0.01 * s, 0.2, -0.02);
    ball(wingCase, shell, [0.2 * s, 0.04, 0], [0.22, 0.2, 0.46]);
    dot(wingCase, black, [0.2 * s, 0.2, 0.18], [0.07, 0.05, 0.07]);
    dot(wingCase, black, [0.27 * s, 0.2, -0.12], [0.08, 0.05, 0.08]);
    dot(wingCase, black, [0.13 * s, 0.2, -0.3], [0.06, 0.05, 0.06]);
    model.wings.push(wingCase);
    const flutter = pivot(body, 0.1 * s, 0.24, -0.05);
    flutter.visible = false;
    ball(flutter, shell, [0.32 * s, 0, -0.08], [0.36, 0.02, 0.22]).material = gauze;
    return flutter;
  });
  model.extra = { flutterA: flutters[0], flutterB: flutters[1] };

  const head = pivot(body, 0, 0.14, 0.42);
  model.head = head;
  ball(head, black, [0, 0, 0], [0.2, 0.15, 0.16]);
  for (const s of SIDES) {
    const eye = pivot(head, 0.1 * s, 0.06, 0.12);
    dot(eye, 0xfffbef, [0, 0, 0], [0.05, 0.05, 0.04]);
    model.eyes.push(eye);
    hair(head, black, [0.07 * s, 0.18, 0.08], [0.012, 0.2, 0.012], [0.5, 0, -0.4 * s]);
    dot(head, black, [0.12 * s, 0.27, 0.14], [0.03, 0.03, 0.03]);
  }
  return model;
}

function buildDolphin(stage: ActivityStage): CritterModel {
  const [skin, belly, fins] = [0x78a3c6, 0xe8eff1, 0x6890b3];
  const { ball, cone, dot } = partsOf(stage);
  const model = emptyModel('dolphin', 0, [0, 0, 0.1], 0.9);
  const { body } = model;
  ball(body, skin, [0, 0, 0], [0.36, 0.36, 1.05]);
  // Low enough to show from the side: further up, the torso would swallow it.
  ball(body, belly, [0, -0.17, 0.15], [0.28, 0.24, 0.8]);
  ball(body, skin, [0, 0.08, 0.78], [0.3, 0.27, 0.36]);
  ball(body, 0x6d97b9, [0, -0.05, 1.12], [0.12, 0.1, 0.26]);
  dot(body, belly, [0, -0.1, 1.08], [0.1, 0.06, 0.2]);
  cone(body, fins, [0, 0.38, -0.12], [0.14, 0.42, 0.3], [-0.55, 0, 0]);
  const tail = pivot(body, 0, 0, -0.92);
  ball(tail, skin, [0, 0, 0], [0.2, 0.2, 0.4]);
  const flukes = pivot(tail, 0, 0, -0.38);
  for (const s of SIDES) {
    // Out at the cheeks and looking sideways: further in, the head would swallow them.
    const eye = critterEye(stage, body, 0.27 * s, 0.12, 0.86, 0.065, 0xffffff, 0x253041);
    eye.rotation.y = 1.1 * s;
    model.eyes.push(eye);
    ball(body, fins, [0.34 * s, -0.2, 0.38], [0.24, 0.05, 0.14], [0.3, 0, 0.5 * s]);
    ball(flukes, fins, [0.22 * s, 0, -0.05], [0.26, 0.04, 0.13], [0, 0.45 * s, 0]);
  }
  model.extra = { tail, flukes };
  return model;
}

function buildOwl(stage: ActivityStage): CritterModel {
  const [feathers, pale, wingColor, horn] = [0x9c7656, 0xf1e2c2, 0x86634a, 0xe5a24b];
  const { ball, cone, dot, thorn } = partsOf(stage);
  const model = emptyModel('owl', 0, [0, 0.85, 0.1], 0.8);
  const { body, root } = model;
  ball(body, feathers, [0, 0.62, 0], [0.48, 0.6, 0.44]);
  ball(body, pale, [0, 0.56, 0.22], [0.36, 0.44, 0.25]);
  for (let l = 0; l < 5; l++) {
    dot(body, 0xc9a77f, [(l % 2 ? 0.1 : -0.1) + (l - 2) * 0.03, 0.42 + 0.08 * l, 0.45], [0.05, 0.03, 0.02]);
  }
  ball(body, wingColor, [0, 0.18, -0.32], [0.2, 0.1, 0.18], [-0.5, 0, 0]);

  const head = pivot(body, 0, 1.25, 0);
  model.head = head;
  ball(head, feathers, [0, 0, 0], [0.44, 0.38, 0.4]);
  thorn(head, horn, [0, -0.1, 0.42], [0.06, 0.14, 0.05], [Math.PI, 0, 0]);
  for (const s of SIDES) {
    dot(head, pale, [0.17 * s, 0.02, 0.3], [0.19, 0.2, 0.08]);
    model.eyes.push(critterEye(stage, head, 0.17 * s, 0.03, 0.36, 0.12, 0xffd86a, 0x2b2523));
    cone(head, feathers, [0.27 * s, 0.36, 0], [0.09, 0.24, 0.07], [0, 0, -0.35 * s]);
    const wing = pivot(body, 0.42 * s, 0.88, -0.02);
    ball(wing, wingColor, [0, -0.26, 0], [0.12, 0.36, 0.3], [0, 0, 0.12 * s]);
    // The wing on the +x side comes first: the poses turn the first one by a positive angle.
    model.wings.unshift(wing);
    const foot = pivot(root, 0.17 * s, 0.04, 0.2);
    ball(foot, horn, [0, 0, 0], [0.09, 0.05, 0.1]);
    model.legs.push(foot);
  }
  return model;
}

/** Rest sizes and heights to which the poses return. */
export const FROG_THROAT: Point = [0.2, 0.13, 0.14];
export const HEDGEHOG_NOSE: Point = [0.07, 0.06, 0.05];
export const HEDGEHOG_HEIGHT = 0.42;

const BUILDERS: Record<CritterKind, (stage: ActivityStage) => CritterModel> = {
  frog: buildFrog,
  hedgehog: buildHedgehog,
  ladybird: buildLadybird,
  dolphin: buildDolphin,
  owl: buildOwl,
};

export function buildCritter(stage: ActivityStage, kind: CritterKind): CritterModel {
  return (BUILDERS[kind] ?? buildOwl)(stage);
}

const SPLASH_SECONDS = 0.8;

/** Marks where an animal enters or leaves the water. */
export interface SplashRing {
  root: Group;
  ring: Mesh;
  drops: Mesh[];
  /** Seconds since the splash began; -1 while idle. */
  age: number;
  size: number;
}

export function buildSplashRing(stage: ActivityStage, color = 0xe7f7f3): SplashRing {
  const root = new Group();
  root.visible = false;
  const ring = shapePart(stage, root, 'ring', color, 0, 0, 0, 1, 1, 1, false);
  ring.rotation.x = Math.PI / 2;
  const drops = Array.from({ length: 6 }, () =>
    shapePart(stage, root, 'ball', 0xcdebf0, 0, 0, 0, 0.08, 0.13, 0.08, false),
  );
  return { root, ring, drops, age: -1, size: 1 };
}

export function advanceSplash(splash: SplashRing, dt: number): void {
  if (splash.age < 0) return;
  splash.age += dt;
  const s = splash.age / SPLASH_SECONDS;
  splash.root.visible = s < 1;
  if (s >= 1) {
    splash.age = -1;
    return;
  }
  const { size } = splash;
  splash.ring.scale.setScalar(size * (0.3 + 0.9 * s));
  splash.drops.forEach((drop, index) => {
    const angle = (index * Math.PI) / 3;
    const reach = size * 0.45 * s;
    drop.position.set(Math.cos(angle) * reach, size * (1.6 * s - 1.9 * s * s), Math.sin(angle) * reach);
    drop.scale.setScalar(size * 0.09 * (1 - 0.7 * s));
    drop.visible = drop.position.y > -0.02;
  });
}
