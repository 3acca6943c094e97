// A lantern flower: it opens when a round begins, and glows when its friend has come home.

import { type Group, type Mesh, MeshBasicMaterial, MeshStandardMaterial, type Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring, tubeAlong } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { type FireflyArt, fly } from './firefly';
import { glow } from './glow';
import { bakePetals, FIREFLY_COLORS, PETAL_COUNTS, petal, petalMaterial } from './kinds';

const STEM = 0x46765b;
const FOOT = 0x304f3b;
const LEAF = 0x6c9265;
const BACK = 0x355e49;
/** The almost white light in the middle of a lantern, by kind. */
const HEART = [0xfff6cf, 0xffe3f4, 0xdcf4ff];
/** How far the ground lies below a lantern's head at least, in parts of the head's scale. */
const GROUND = 1.52;
/** How far a closed petal leans forwards. */
const FOLDED = 1.05;
/** A lantern at the start of a round. */
const CLOSED = { open: 0, flash: 0, nodded: Number.NEGATIVE_INFINITY };
/** How brightly the core and the petals shine, how much light the petals catch, and the light around them. */
const SHINE = {
  lit: { core: 0.85, petals: 0.35, caught: 2, heart: 0.8, air: 0.85, pool: 0.5 },
  next: { core: 0.6, petals: 0.16, caught: 0.9, heart: 0.25, air: 0.3, pool: 0.15 },
  dark: { core: 0.28, petals: 0.13, caught: 0.7, heart: 0, air: 0, pool: 0 },
};

export interface FlowerArt {
  root: Group;
  head: Group;
  /** The head's scale at rest. */
  size: number;
  /** The point that the child aims at. */
  anchor: Object3D;
  petals: readonly Group[];
  core: Mesh<Mesh['geometry'], MeshStandardMaterial>;
  halo: Mesh;
  /** Its own firefly, hidden until it is home. */
  friend: FireflyArt;
  /** How far the petals are open, from 0 to 1. */
  open: number;
  /** The stage time until which the halo shows. */
  flash: number;
  /** The stage time at which it last began to nod. */
  nodded: number;
  lit: boolean;
  kind: number;
  shine(how: keyof typeof SHINE): void;
}

/** Makes a lantern without its stem; `setOnStem` gives it its place. */
export function flower(stage: ActivityStage, kind: number): FlowerArt {
  const colour = FIREFLY_COLORS[kind];
  const root = stage.worldGroup();
  const head = addGroup(root);
  head.rotation.x = -0.3;

  const back = addGroup(head);
  ball(stage, back, BACK, [0, 0, -0.12], 0.5, 0.5, 0.1);
  mergeStaticMeshes(stage, back);
  const shining = petalMaterial(stage, kind);
  const count = PETAL_COUNTS[kind];
  // Three petals are turned a little, like a clover leaf in the wind.
  const first = count === 3 ? TAU / 12 : 0;
  const petals = Array.from({ length: count }, (_, index) => {
    const one = petal(stage, head, kind, first + (index * TAU) / count, 0.88);
    bakePetals(stage, one, shining);
    return withoutShadows(one);
  });
  const coreMaterial = new MeshStandardMaterial({ color: colour, emissive: colour, roughness: 0.6 });
  const core = ball(stage, head, colour, [0, 0, 0.12], 0.31, 0.31, 0.24) as FlowerArt['core'];
  core.material = coreMaterial;
  const halo = ring(stage, head, colour, [0, 0, -0.16], 1.14, 0.05);
  halo.rotation.x = 0;
  halo.material = new MeshBasicMaterial({ color: colour, transparent: true, opacity: 0.5 });
  withoutShadows(halo).visible = false;

  const air = glow(head, colour, 2.9, 1, GROUND);
  air.position.z = -0.35;
  const heart = glow(head, HEART[kind], 0.85, 1);
  heart.position.z = 0.4;
  const pool = glow(root, colour, 4, 1);
  pool.position.y = 0.1;
  pool.rotation.x = -TAU / 4;
  return {
    root,
    head,
    size: 1,
    anchor: addGroup(head, 0, 0, 0.23),
    petals,
    core,
    halo,
    friend: fly(stage, kind, 0.57, [0, 0, 0]),
    ...CLOSED,
    lit: false,
    kind,
    shine(how) {
      const shine = SHINE[how];
      coreMaterial.emissiveIntensity = shine.core;
      shining.emissiveIntensity = shine.petals;
      shining.color.setScalar(shine.caught);
      heart.material.opacity = shine.heart;
      air.material.opacity = shine.air;
      pool.material.opacity = shine.pool;
      heart.visible = air.visible = pool.visible = how !== 'dark';
    },
  };
}

/** Sets a lantern on the stem at this place, with closed petals. */
export function setOnStem(flower: FlowerArt, [x, stem, z]: Point, size: number): void {
  flower.root.position.set(x, 0, z);
  flower.head.position.y = stem;
  flower.head.scale.setScalar(size);
  flower.friend.base.set(x + 0.48, stem + 0.7, z + 0.18);
  Object.assign(flower, { size, ...CLOSED });
}

/** `open` is 0 for closed petals, 1 for open ones. */
export function openPetals(petals: readonly Group[], open: number): void {
  for (const petal of petals) petal.rotation.x = (1 - open) * FOLDED;
}

/** The stem and leaves of a lantern. They never move. */
export function stalk(stage: ActivityStage, scenery: Object3D, [x, stem, z]: Point): void {
  const group = addGroup(scenery, x, 0, z);
  const bow: Point[] = [
    [0, 0, 0],
    [0.05, stem / 2, -0.06],
    [0, stem, -0.05],
  ];
  tubeAlong(stage, group, STEM, bow, 0.075, 8, 8);
  for (let leaf = 0; leaf < 7; leaf++) {
    const angle = (leaf * TAU) / 7;
    const blade = ball(
      stage,
      group,
      FOOT,
      [0.34 * Math.cos(angle), 0.1, 0.34 * Math.sin(angle)],
      0.34,
      0.06,
      0.16,
      { far: true },
    );
    blade.rotation.set(0, -angle, 0.25);
    blade.castShadow = false;
  }
  for (const side of SIDES) {
    const leaf = ball(stage, group, LEAF, [0.32 * side, stem * 0.42, 0.02], 0.36, 0.05, 0.16, { far: true });
    leaf.rotation.set(0.2, 0, 0.5 * side);
  }
}
