// The trees around the game: pale and bluish far behind, dark and warm at the sides.

import { CatmullRomCurve3, Color, type Group, type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import { ease } from '../../../../world/kit/easing';
import { isMesh, SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import { taperedTube } from '../../../../world/kit/taperedTube';
import { type Nodding, nodAsOne } from './breeze';
import { palms } from './palms';
import type { Glade } from './place';
import type { Trunk } from './viewpoints';

/**
 * Grows the trees, moves them off water, and readies them for wind and merging. The forest
 * function returns the group of trees and a list of crowns, each with its tree's seed as phase.
 * While trunk and crown still share a group, clearWater can shift a whole tree by its position.
 * Settling must come last: it hangs the trunks on the root and lets nodAsOne take the meshes out
 * of the crowns, after which moving a tree's group moves nothing visible. Seeds and sines decide
 * the shapes, so a tree grows the same way again.
 */
const { abs, cos, round, sin } = Math;

interface TreeColours {
  bark: number;
  leaves: readonly [even: number, odd: number];
}

const FAR: TreeColours = { bark: 0x59715b, leaves: [0x50816a, 0x477760] };
/**
 * Also serves as a mark: growTree compares with this very object to decide on lianas, so a copy
 * with equal colours would get none.
 */
const NEAR: TreeColours = { bark: 0x735438, leaves: [0x497e40, 0x367249] };

interface Tree {
  x: number;
  z: number;
  height: number;
  crown: number;
  colours: TreeColours;
  seed: number;
}

function trees(): Tree[] {
  const back = Array.from({ length: 9 }, (_, t): Tree => {
    const [x, z] = [4.3 * (t - 4) + 1.7 * sin(1.8 * t), -24 - 4.7 * (t % 3)];
    return { x, z, height: 5.2 + 1.15 * (t % 4), crown: 1.75 + 0.24 * (t % 3), colours: FAR, seed: t };
  });
  const sides = SIDES.flatMap(side =>
    Array.from({ length: 4 }, (_, s): Tree => {
      const [x, z] = [side * (6.8 + 1.7 * (s % 2)) + 0.7 * sin(s + side), -6 - 5.1 * s + 1.7 * side];
      // Adding 3 keeps the remainder from going negative: with s = 0 and side -1 it is 2, a height
      // of 8.9.
      const height = 6.2 + 1.35 * ((s + 3 + side) % 3);
      return { x, z, height, crown: 1.65 + 0.16 * s, colours: NEAR, seed: s + 8 * side };
    }),
  );
  const front: Tree[] = [
    { x: -7.4, z: 4.8, height: 10.2, crown: 2, colours: NEAR, seed: -3 },
    { x: 8.2, z: -0.5, height: 8.3, crown: 2, colours: NEAR, seed: 3 },
  ];
  return [...back, ...sides, ...front];
}

export function forest(glade: Glade): { trees: Group; crowns: Nodding[] } {
  const { root, kit, level } = glade;
  const all = kit.c.group(root);
  all.name = 'grounded-forest';
  palms(glade, all);
  const crowns = trees().map(tree => {
    const group = kit.c.group(all, tree.x, level, tree.z);
    group.name = 'rooted-jungle-tree';
    return { thing: growTree(kit, group, tree), phase: tree.seed };
  });
  return { trees: all, crowns };
}

/** Builds a tree and returns its crown, which sways. */
function growTree(kit: Glade['kit'], tree: Group, { height, crown: size, colours, seed }: Tree): Group {
  const { bark, leaves } = colours;
  // Of the trees listed above, only the two front ones pass, at z 4.8 and -0.5. The nearest side
  // tree stands at -4.3.
  const besideStage = tree.position.z > -2;
  const lean = 0.45 * sin(1.4 * seed);
  const curve = new CatmullRomCurve3([
    new Vector3(0, 0, 0),
    new Vector3(0.3 * lean, 0.44 * height, 0),
    new Vector3(lean, 0.78 * height, -0.15),
  ]);
  const trunk: Trunk = { curve, radius: 0.25 + 0.024 * height };
  // The curve is in the tree's own coordinates, so a reader must add the tree's position. The note
  // stays on the group when the trunk's mesh moves to the root.
  tree.userData.trunk = trunk;
  kit.c.mesh(tree, bark, taperedTrunk(trunk), 0, 0, 0);
  for (let k = 0; k < 3; k++) {
    const angle = (k * TAU) / 3 + seed;
    const [x, z] = [cos(angle), sin(angle)];
    const root: Point[] = [
      [0.95 * x, 0.025, 0.95 * z],
      [0.32 * x, 0.18, 0.32 * z],
      [0, 0.7, 0],
    ];
    tubeAlong(kit.c, tree, bark, root, 0.12, 6, 7);
  }
  // The crown starts at 0.74 of the height and the trunk ends at 0.78, so the trunk's tip stays
  // hidden among the leaves as they sway.
  const crown = kit.c.group(tree, lean, 0.74 * height, -0.15);
  for (let k = 0; k < 4; k++) {
    const angle = 2.4 * k + seed;
    // Gives three levels for the boughs: seed 5 yields 2, 0, 1, 2. Seeds may be negative, and
    // without abs the remainder would be too, pulling boughs below the crown's foot.
    const d = (k + abs(round(seed))) % 3;
    const end: Point = [0.42 * size * cos(angle), 0.15 + 0.47 * d, 0.42 * size * sin(angle)];
    // The bough belongs to the crown but starts below its foot, inside the trunk. The wind tilts
    // the crown about that foot, so this end moves the other way, by only about 0.017 at a height
    // of 10.
    tubeAlong(kit.c, crown, bark, [[0, -0.14 * height, 0], end], 0.13, 1, 7);
    const [x, y, z] = end;
    const [wide, high] = [size * (0.58 + 0.06 * d), 1.02 + 0.17 * size + 0.12 * d];
    const deep = size * (0.56 + 0.1 * (k % 2));
    ball(kit.c, crown, leaves[k % 2], [x, y + 0.3, z], wide, high, deep, { far: !besideStage });
  }
  // Lianas must join the crown before the merge to become part of its meshes and sway along.
  if (colours === NEAR && !besideStage)
    for (const k of [0, 1]) liana(kit, crown, size, seed + 2.6 * k, 0.34 * height);
  kit.merge(crown);
  // Crowns beside the stage throw no shadow, so that the stage lies in the sun.
  if (besideStage) withoutShadows(crown);
  // The tint is multiplied into the colours stored in each shape, so it runs once, on the meshes
  // that the merge leaves.
  for (const part of crown.children) if (isMesh(part)) sunOnLeaves(part);
  return crown;
}

/** A liana that hangs from the edge of a crown. */
function liana(kit: Glade['kit'], crown: Group, size: number, angle: number, length: number): void {
  const [x, z] = [0.8 * size * cos(angle), 0.8 * size * sin(angle)];
  // The tip hangs below the crown's foot: a tree 8.9 high has a liana of 3.03, which ends at
  // -2.73.
  const end = 0.3 - length;
  const way: Point[] = [
    [x, 0.6, z],
    [x + 0.12, 0.5 * end, z],
    [x - 0.05, end, z],
  ];
  tubeAlong(kit.c, crown, 0x41693a, way, 0.03, 6, 4);
  for (let k = 0; k < 7; k++) {
    const side = k % 2 ? 1 : -1;
    // Leaves alternate sides from just above the tip up to three quarters of the length, leaving
    // the top bare inside the crown.
    const at: Point = [x + 0.03 + 0.09 * side, end + 0.1 + (k * length) / 8, z + 0.05];
    const leaf = ball(kit.c, crown, k % 2 ? 0x4b8040 : 0x5c9446, at, 0.065, 0.13, 0.03, { far: true });
    leaf.rotation.z = 0.7 * side;
  }
}

/** The trunk keeps its full radius where visitors climb, and grows thinner above. */
const taperedTrunk = ({ curve, radius }: Trunk) =>
  taperedTube(curve, t => radius * (1 - 0.45 * ease((t - 0.35) / 0.65)), 14, 10);

/**
 * Values above 1 are meant: they multiply the leaf's own colour and so brighten it.
 */
const SUNLIT = new Color(1.28, 1.22, 0.86);
const SHADED = new Color(0.72, 0.84, 0.92);

/** Tints the leaves: yellower on top, where the sun falls on them, and bluer below. */
function sunOnLeaves({ geometry }: Mesh): void {
  const { color, normal } = geometry.attributes;
  if (!color) return;
  const tint = new Color();
  for (let i = 0; i < color.count; i++) {
    // A normal pointing sideways gives 0.5, halfway between the tints. The sum passes 0 and 1
    // before a normal points straight down or up, which relies on ease holding its end values.
    tint.copy(SHADED).lerp(SUNLIT, ease(0.5 + 0.6 * normal.getY(i)));
    color.setXYZ(i, color.getX(i) * tint.r, color.getY(i) * tint.g, color.getZ(i) * tint.b);
  }
}

/** Call it when all trees are in their places: it lets the crowns sway, and frees the trunks for the merge. */
export function settleForest({ root, kit, motions }: Glade, trees: Group, crowns: readonly Nodding[]): void {
  const swaying = new Set(crowns.map(({ thing }) => thing));
  // The list of children is copied because attach takes parts out of it during the loop. Attach
  // also keeps each part's place in the world, which a plain add would lose.
  for (const tree of trees.children)
    for (const part of [...tree.children]) if (!swaying.has(part)) root.attach(part);
  // Without a front value the crowns swing only sideways, once in about 15 seconds (2π / 0.42).
  motions.push(nodAsOne(root, crowns, { side: [0.012, 0.42] }, kit.quietPaint));
}

const CLEARANCE = { step: 0.35, most: 40, radius: 1.1, rays: 16 };
const DOWN = new Vector3(0, -1, 0);

/** Moves every tree that stands over water sideways to its bank. */
export function clearWater(forest: Group, waters: readonly Object3D[]): void {
  // Rays are tested against world matrices, which may still be out of date before the first
  // picture is drawn.
  forest.parent?.updateWorldMatrix(true, true);
  // Rays fall from y = 1, so higher water is missed. Tree positions are used as world coordinates,
  // so the forest's group must not be shifted or turned. Each water must itself be a mesh, since
  // its children are not searched.
  const wet = (x: number, z: number) =>
    new Raycaster(new Vector3(x, 1, z), DOWN).intersectObjects([...waters], false).length > 0;
  // The trunk's middle and 16 points around it, about 0.43 apart, so the roots stay dry as well.
  const around: readonly (readonly [x: number, z: number])[] = [
    [0, 0],
    ...Array.from({ length: CLEARANCE.rays }, (_, k) => {
      const angle = (k * TAU) / CLEARANCE.rays;
      return [CLEARANCE.radius * cos(angle), CLEARANCE.radius * sin(angle)] as const;
    }),
  ];
  forest.children.forEach(({ position }, index) => {
    // A tree moves away from the middle. At x = 0 the sign is 0, and the index picks a side so
    // that the tree still moves.
    const way = Math.sign(position.x) || (index % 2 ? 1 : -1);
    for (let step = 0; step < CLEARANCE.most; step++) {
      // This return ends the search for one tree only. After 40 wet steps, 14 units in all, a tree
      // stays where it has got to.
      if (!around.some(([x, z]) => wet(position.x + x, position.z + z))) return;
      position.x += way * CLEARANCE.step;
    }
  });
}
