// The jungle's ground: vines over its shore, a waterfall at its back, and a river with leaf boats.

import { type CatmullRomCurve3, CylinderGeometry, type Object3D } from 'three';
import { coastMesh, surfRing } from '../../../../world/kit/coastline';
import { type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { harmonicOutline } from '../../../../world/kit/outlines';
import { TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';

/**
 * Builds the jungle island's ground and puts its plants and moving water in place. The coast
 * layers, surf, vines and bushes take their distance from jungleOutline, so a change there moves
 * them along, while the waterfall and the big tree stand at fixed coordinates. jungleTerrain is
 * the entry and hands the same kit and root to the helpers. Moving parts register a callback with
 * animate that works out their state from the time alone, so no progress is stored between calls.
 */
const GROUND = 0.53;
const FOAM = 0xf4fdff;
const WATERFALL = 0xb2ecf8;
/** The length of a streak of foam on the fall, as an angle of the bend. */
const STREAK = 0.35;

const waves = harmonicOutline(5.6, [0.3, 5, 0.8], [0.16, 9, 2.1]);

/** The island's outline. It bulges towards -z, where the waterfall stands. */
export function jungleOutline(angle: number): number {
  const turn = angle + 1.57;
  // Wraps the difference to at most half a turn either way, so equal directions get the same
  // bulge: at 4.71, turn is 6.28, ceil gives 1 and away is about 0, just as at -1.57.
  const away = turn - TAU * Math.ceil(turn / TAU - 0.5);
  // The bulge adds 0.68 at its middle and about 0.25 at 0.4 radians to the side; the cap holds the
  // sum at 6.22.
  return Math.min(6.22, waves(angle) + 0.68 * Math.exp(-((away / 0.4) ** 2)));
}

export function jungleTerrain(kit: MeshKit, root: Object3D, animate: Animate, river: CatmullRomCurve3): void {
  // Each pair is a share of the outline and a height. The layers overlap, earth ending at 0.3
  // where grass has begun at 0.24, so that no gap shows between them.
  const earth = [
    [0.84, -0.6],
    [0.96, -0.25],
    [1, 0.1],
    [1.01, 0.3],
  ] as const;
  const grass = [
    [1, 0.24],
    [1.025, 0.36],
    [1.01, 0.46],
    [0.97, 0.52],
  ] as const;
  const top = [
    [0.96, 0.4],
    [0.96, 0.5],
    [0.93, 0.55],
  ] as const;
  coastMesh(kit, root, 0x7a6047, jungleOutline, earth, false);
  coastMesh(kit, root, 0x4f8a4a, jungleOutline, grass);
  coastMesh(kit, root, 0x7db45d, jungleOutline, top);
  surfRing(kit, root, jungleOutline, animate, 1, 1.08, 0xdff6ec, 2);
  hangingVines(kit, root);
  waterfall(kit, root, animate);
  bigTree(kit, root);
  for (const [angle, turn] of [
    [2.65, 0.3],
    [3.95, 1.2],
    [5.75, 2.2],
    [0.95, 0],
  ])
    leafBush(kit, root, angle, turn);
  for (const h of [0, 1]) leafBoat(kit, root, h, river, animate);
}

function hangingVines(kit: MeshKit, root: Object3D): void {
  const flowers = [0xf2694f, 0xf6a63a, 0xe9549b];
  for (let g = 0; g < 22; g++) {
    const angle = (g / 22) * TAU + 0.07;
    const rim = (out: number, y: number): Point => {
      const distance = out * jungleOutline(angle);
      return [Math.cos(angle) * distance, y, Math.sin(angle) * distance];
    };
    // Three lengths take turns: the tips hang at 0.15, -0.02 and -0.19.
    const end = rim(1.012, 0.15 - 0.17 * (g % 3));
    tubeAlong(kit, root, 0x4d8f4b, [rim(0.98, 0.42), rim(1.03, 0.39), end], 0.05, 8, 5);
    kit.sphere(root, 0x4f8a4a, ...end, 0.11, 0.14, 0.11);
    // The test also keeps the index whole, since g / 3 is an integer just for these vines.
    if (g % 3 === 0) kit.sphere(root, flowers[(g / 3) % 3], ...rim(1.012, 0.6), 0.13, 0.09, 0.13);
  }
}

/** A strip of water that bends over the cliff's edge: part of the skin of a lying roller. */
const bend = (radius: number, width: number, angle: number) =>
  new CylinderGeometry(radius, radius, width, 14, 1, true, 0, angle);

function waterfall(kit: MeshKit, root: Object3D, animate: Animate): void {
  const cliff = kit.group(root, 0.1, 0.5, -5.95);
  cliff.name = 'jungle-waterfall-cliff';
  cliff.scale.set(1.22, 1.22, 0.85);
  [
    [-0.75, 0.65, 0.05, 0.62, 0.95, 0.6],
    [0.78, 0.6, 0.05, 0.62, 0.9, 0.58],
    [0, 0.85, -0.05, 0.72, 1.1, 0.62],
    [-1.25, 0.3, 0.15, 0.5, 0.55, 0.5],
    [1.28, 0.28, 0.15, 0.48, 0.5, 0.48],
  ].forEach(([x, y, z, rx, ry, rz], i) => {
    kit.sphere(cliff, i % 2 ? 0x76846a : 0x6f7d61, x, y, z, rx, ry, rz);
  });
  for (const [x, y, z, size] of [
    [-0.75, 1.6, -0.05, 0.5],
    [0.8, 1.52, -0.05, 0.48],
    [0.1, 1.86, 0.1, 0.42],
    [-1.25, 0.88, 0.05, 0.38],
    [1.3, 0.82, 0.05, 0.36],
  ])
    kit.sphere(cliff, 0x3f8648, x, y, z, size, 0.55 * size, 0.85 * size);

  const fall = kit.mesh(cliff, WATERFALL, bend(1, 1, TAU / 4 + STREAK), 0, 0, 0.15);
  // Lays the roller's axis along x. The scale applies before this turn, so 1.95 becomes the
  // height, 1.3 the width and 0.85 the reach to the front.
  fall.rotation.z = TAU / 4;
  fall.scale.set(1.95, 1.3, 0.85);
  fall.castShadow = false;
  const pool = kit.cylinder(root, 0x63b9cf, 0.1, 0.545, -4.95, 0.95, 0.95, 0.06);
  pool.scale.z = 0.45;
  pool.castShadow = false;

  for (let h = 0; h < 4; h++) {
    // The radius of 1.01 lifts the streak just off the water, so the two surfaces do not flicker
    // through each other.
    const streak = withoutShadows(kit.mesh(fall, FOAM, bend(1.01, 0.035, STREAK), 0, 0.23 * (h - 1.5), 0));
    animate(streak, time => {
      const along = (0.45 * time + 0.6 * h) % 1;
      // The streak starts behind the crest and ends just past the foot of the sheet, below the
      // pool's surface, which hides its jump back to the start.
      streak.rotation.y = TAU / 4 - along * (TAU / 4 + STREAK);
    });
  }
  for (let i = 0; i < 5; i++) {
    const foam = withoutShadows(kit.sphere(root, FOAM, 0.1 + 0.34 * (i - 2), 0.58, -5.02, 0.13));
    animate(foam, time => {
      const size = 0.26 + 0.07 * Math.abs(Math.sin(2.2 * time + 1.3 * i));
      foam.scale.set(size, 0.04, 0.6 * size);
    });
  }
  const ripple = withoutShadows(kit.torus(root, 0xe8fbff, 0.1, 0.585, -4.98, 0.4, 0.025));
  // A torus stands upright in x and y; once it lies flat, the y scale below is its depth, which
  // stays within the narrow pool.
  ripple.rotation.x = Math.PI / 2;
  animate(ripple, time => {
    const grown = (0.5 * time) % 1;
    ripple.scale.set(0.5 + 1.1 * grown, 0.35 + 0.55 * grown, 1);
  });
}

function bigTree(kit: MeshKit, root: Object3D): void {
  const tree = kit.group(root, 3.75, GROUND, -4.15);
  kit.cylinder(tree, 0x7c5f45, 0, 1.55, 0, 0.17, 0.3, 3.1);
  for (const [x, y, z, size] of [
    [-0.6, 2.9, 0.1, 0.75],
    [0.62, 3, 0, 0.72],
    [0.05, 2.95, 0.5, 0.7],
  ])
    kit.sphere(tree, 0x4f9a52, x, y, z, size, 0.75 * size, size);
  kit.sphere(tree, 0x3f8a4d, 0, 3.45, -0.05, 0.78, 0.6, 0.75);
}

function leafBush(kit: MeshKit, root: Object3D, angle: number, turn: number): void {
  const distance = 0.9 * jungleOutline(angle);
  const bush = kit.group(root, Math.cos(angle) * distance, GROUND, Math.sin(angle) * distance);
  bush.rotation.y = turn;
  for (let i = 0; i < 5; i++) {
    const leaf = kit.group(bush);
    // Each leaf has its own group at the bush's middle, so this turn spreads the five evenly
    // around it.
    leaf.rotation.y = (i * TAU) / 5;
    kit.sphere(leaf, i % 2 ? 0x58a35a : 0x3e8a4f, 0.32, 0.24, 0, 0.36, 0.05, 0.15).rotation.z = 0.6;
  }
}

/** A leaf that drifts down the upper river: it grows at the start of its way and shrinks at the end. */
function leafBoat(kit: MeshKit, root: Object3D, h: number, river: CatmullRomCurve3, animate: Animate): void {
  const boat = kit.group(root);
  kit.sphere(boat, h ? 0x9bcf5e : 0x7fbf4f, 0, 0, 0, 0.24, 0.035, 0.12);
  kit.cylinder(boat, 0x6c8f3d, 0, 0.13, 0, 0.012, 0.015, 0.26);
  withoutShadows(boat);
  animate(boat, time => {
    // A trip takes 20 units of time, and the second boat is half a trip ahead.
    const trip = (0.05 * time + 0.5 * h) % 1;
    const { x, z } = river.getPointAt(0.03 + 0.57 * trip);
    boat.position.set(x, 0.575, z);
    boat.rotation.y = 0.4 * time + 2 * h;
    // Full size holds between a tenth and nine tenths of the trip; at 0.05 it is about half. The
    // jump back upstream happens while the boat is tiny, and 0.001 keeps the scale from reaching
    // zero.
    boat.scale.setScalar(Math.min(1, 10 * trip, 10 * (1 - trip)) + 0.001);
  });
}
