// The dragons' valley on the sea: a smoking volcano among rock spires, and six stations that show what their games are
// about.

import { ConeGeometry, type Object3D, Vector3 } from 'three';
import { settings } from '../../../core/settings';
import { coastMesh, surfRing } from '../../../world/kit/coastline';
import { type Point, tubeAlong, turned } from '../../../world/kit/drawn';
import { smokeWisps } from '../../../world/kit/mapDetails';
import { glowMaterial } from '../../../world/kit/materials';
import type { MeshKit } from '../../../world/kit/meshKit';
import { type Outline, seededOutline } from '../../../world/kit/outlines';
import { faceted, TAU, withoutShadows } from '../../../world/kit/shapes';
import type { Animate, IslandMapContext } from '../../../world/types';
import { DRAGON_GAMES } from './dragonGames';
import { createFantasyKit, FANTASY_COLORS, type FantasyKit, type FantasyModel } from './kit';

const GROUND = 0.55;
const STATION = { height: 0.65, label: 3.2, ring: 1.1 };
/** The plinths are high enough to touch the boat and the anvil, and too low to hide the nest's straw. */
const PLINTH_TOP = 0.05;
const LAVA = 0xff8a3c;
const VOLCANO = { y: 0.5, z: -0.2 };
/** The volcano's outline: radius and height, from the foot to the lip of the crater. */
const VOLCANO_PROFILE = [
  [1.55, 0],
  [1.42, 0.32],
  [1.08, 0.95],
  [0.74, 1.6],
  [0.56, 2.02],
  [0.62, 2.16],
  [0.5, 2.22],
  [0.36, 2.02],
] as const;
const SPIRES = [
  { angle: 3.2, heights: [2.4, 1.5, 1.1, 1.9] },
  { angle: 4.27, heights: [1.3, 0.9, 1.6] },
  { angle: 5.16, heights: [2.6, 1.7, 1.2, 1] },
  { angle: 0.05, heights: [1.4, 0.9, 1.7] },
];
/** Each tree's angle around the island, and its scale. */
const TREES = [
  [2.75, 0.9],
  [3.6, 0.75],
  [3.85, 1],
  [4.55, 0.8],
  [5.45, 0.95],
  [5.9, 0.75],
  [0.42, 0.7],
  [2.15, 0.6],
] as const;
/** Each mound's angle around the island, and its size. */
const MOUNDS = [
  [1.03, 0.42],
  [1.25, 0.3],
  [2.05, 0.36],
  [-0.35, 0.34],
] as const;
const BUTTERFLIES = [
  [-3.6, -0.2],
  [0, 4.3],
  [3.6, -0.2],
] as const;

interface StationProp {
  model: FantasyModel;
  colour?: number;
  variant?: number;
  at?: Point;
  scale?: number;
  lean?: number;
  /** About the up axis, in radians. */
  turn?: number;
}

/** The models that show on the map what a game is about. Each game has them in its `station.ts`. */
export interface DragonStation {
  x: number;
  z: number;
  props: readonly StationProp[];
  /** Builds what the props lie on. */
  furnish?(kit: FantasyKit, station: Object3D): void;
}

const ORIGIN: Point = [0, 0, 0];
const STATIONS = import.meta.glob<DragonStation>('./games/*/station.ts', { eager: true, import: 'station' });

const still = () => settings.reducedMotion;

export function dragonMap({ root, game, animate }: IslandMapContext): void {
  const kit = createFantasyKit(true);
  const outline = seededOutline(5.75, 15, 0.42, 7);
  ground(kit, root, outline, animate);
  steamingPond(kit, root, animate);
  for (const [kind] of DRAGON_GAMES) {
    const { x, z, props, furnish } = STATIONS[`./games/${kind}/station.ts`];
    const station = kit.group(root, x, STATION.height, z);
    furnish?.(kit, station);
    kit.cylinder(station, 0xcab18b, 0, PLINTH_TOP - 0.13, 0, 0.95, 1.05, 0.26);
    for (const { model, colour, variant, at = ORIGIN, scale = 1, lean = 0, turn = 0 } of props) {
      const prop = kit.model(model, colour, variant);
      prop.position.set(...at);
      prop.scale.setScalar(scale);
      prop.rotation.set(0, turn, lean);
      station.add(prop);
    }
    game(`g-dragon-${kind}`, station, new Vector3(x, STATION.label, z), STATION.ring);
    for (let stone = 1; stone <= 5; stone++)
      kit.cylinder(root, 0xd7c3a1, (x * stone) / 6, 0.59, (z * stone) / 6, 0.18, 0.18, 0.08).castShadow =
        false;
  }
  for (const cluster of SPIRES) rockSpires(kit, root, cluster.angle, cluster.heights);
  for (const [angle, scale] of TREES)
    flatTree(kit, root, angle, Math.min(5.05, 0.91 * outline(angle)), scale);
  for (const [angle, size] of MOUNDS) {
    const distance = 0.93 * outline(angle);
    const x = Math.cos(angle) * distance;
    kit.sphere(root, 0x7a5a52, x, GROUND, Math.sin(angle) * distance, 1.3 * size, size, size);
  }
  BUTTERFLIES.forEach(([x, z], index) => {
    butterfly(kit, root, x, z, index, animate);
  });
  volcano(kit, root, animate);
}

function ground(kit: MeshKit, root: Object3D, outline: Outline, animate: Animate): void {
  coastMesh(kit, root, 0x8a5a4c, outline, [
    [0.84, -0.6],
    [0.97, -0.25],
    [1.01, 0.12],
    [0.99, 0.4],
    [0.96, 0.48],
  ]);
  coastMesh(kit, root, 0xbf9b67, outline, [
    [0.95, 0.36],
    [0.95, 0.5],
    [0.92, GROUND],
  ]);
  surfRing(kit, root, outline, animate, 1, 1.08, 0xf3efe6, 0.4);
}

function steamingPond(kit: MeshKit, root: Object3D, animate: Animate): void {
  const [x, z] = [1.6, 1.8];
  kit.cylinder(root, 0x5fb9c4, x, 0.59, z, 1.3, 1.3, 0.06);
  kit.torus(root, 0xe9d9bf, x, 0.62, z, 1.3, 0.09).rotation.x = Math.PI / 2;
  const steam = { count: 3, rise: 1.1, size: 0.24, drift: 0.25, color: 0xf6f8f8, speed: 0.22, still };
  smokeWisps(kit, root, x, 0.75, z, animate, steam);
}

function rockSpires(kit: MeshKit, root: Object3D, angle: number, heights: readonly number[]): void {
  heights.forEach((height, m) => {
    const at = angle + (m - heights.length / 2) * 0.11;
    const distance = 5 + 0.3 * (m % 2);
    const width = 0.46 - 0.07 * (m % 3);
    const spire = kit.mesh(
      root,
      m % 2 ? 0x5e4643 : 0x725550,
      faceted(new ConeGeometry(1, 1, 5)),
      Math.cos(at) * distance,
      0.42 + height / 2,
      Math.sin(at) * distance,
    );
    spire.scale.set(width, height, 0.85 * width);
    spire.rotation.set(m % 2 ? 0.07 : -0.05, 1.3 * m, 0.06 * ((m % 3) - 1));
  });
}

function flatTree(kit: MeshKit, root: Object3D, angle: number, distance: number, scale: number): void {
  const bark = 0x8b6b58;
  const tree = kit.group(root, Math.cos(angle) * distance, 0.53, Math.sin(angle) * distance);
  tree.scale.setScalar(scale);
  kit.cylinder(tree, bark, 0, 0.6, 0, 0.1, 0.16, 1.2);
  for (let i = 0; i < 5; i++) {
    const branch = kit.group(tree, 0, 1.15, 0);
    branch.rotation.y = (i * TAU) / 5;
    const rod = kit.cylinder(branch, bark, 0.18, 0.2, 0, 0.04, 0.06, 0.55);
    rod.rotation.z = -0.7;
  }
  kit.sphere(tree, 0x4f7a49, 0, 1.62, 0, 0.95, 0.32, 0.95);
  kit.sphere(tree, 0x6a9554, 0, 1.78, 0, 0.75, 0.22, 0.75);
}

function butterfly(
  kit: MeshKit,
  root: Object3D,
  x: number,
  z: number,
  index: number,
  animate: Animate,
): void {
  const height = 1.65;
  const insect = kit.group(root, x, height, z);
  insect.name = 'dragon-map-butterfly';
  kit.sphere(insect, 0x655d73, 0, 0, 0, 0.045, 0.045, 0.17);
  const wings = [-1, 1].map(side => {
    const wing = kit.group(insect, 0.035 * side);
    const colour = FANTASY_COLORS[index + 2];
    kit.sphere(wing, colour, 0.15 * side, 0, 0.09, 0.16, 0.025, 0.19);
    kit.sphere(wing, colour, 0.11 * side, 0, -0.12, 0.12, 0.025, 0.1);
    return wing;
  });
  withoutShadows(insect);
  const update = (time: number) => {
    const calm = still();
    insect.position.x = calm ? x : x + 0.25 * Math.sin(0.6 * time + index);
    insect.position.y = calm ? height : height + 0.1 * Math.sin(1.2 * time + index);
    const lift = calm ? 0.35 : 0.35 + 0.3 * Math.sin(8 * time + index);
    wings[0].rotation.z = -lift;
    wings[1].rotation.z = lift;
  };
  animate(insect, update, ...wings);
}

function volcano(kit: FantasyKit, root: Object3D, animate: Animate): void {
  const { y, z } = VOLCANO;
  const cone = turned(kit, root, 0x8a6052, VOLCANO_PROFILE, 28);
  cone.name = 'dragon-map-volcano';
  cone.position.set(0, y, z);
  for (const [ashX, ashZ, size] of [
    [-1.3, 0.7, 0.5],
    [1.1, -1.3, 0.45],
    [-0.9, -1.4, 0.4],
  ])
    kit.sphere(root, 0x6d5d5a, ashX, 0.56, ashZ, size, 0.04, 0.8 * size);

  const lava = glowMaterial(kit, LAVA, 0xff6a1c, 0.8);
  const crater = kit.cylinder(root, LAVA, 0, 2.56, z, 0.42, 0.4, 0.08);
  for (const start of [0.75, 1.15, 1.55]) {
    const stream = [2.1, 1.7, 1.25, 0.8, 0.42].map((height, i): Point => {
      const angle = start + 0.1 * Math.sin(1.7 * i + start);
      const distance = volcanoRadius(height) + 0.02;
      return [Math.cos(angle) * distance, y + height, z + Math.sin(angle) * distance];
    });
    tubeAlong(kit, root, LAVA, stream, 0.075, 20, 6);
  }
  animate(crater, time => {
    if (!still()) lava.emissiveIntensity = 0.7 + 0.25 * Math.sin(1.7 * time);
  });
  const smoke = { count: 5, rise: 2.4, size: 0.48, drift: 0.6, color: 0xd9d0ca, speed: 0.16, still };
  smokeWisps(kit, root, 0, 2.7, z, animate, smoke);
}

function volcanoRadius(height: number): number {
  const above = VOLCANO_PROFILE.findIndex(([, y]) => y >= height);
  if (above < 1) return 0.56;
  const [lowRadius, low] = VOLCANO_PROFILE[above - 1];
  const [highRadius, high] = VOLCANO_PROFILE[above];
  return lowRadius + ((highRadius - lowRadius) * (height - low)) / (high - low);
}
