// A pot on the wheel, as far as it is shaped, glazed and stamped. In its game a kiln stands behind it.

import {
  CatmullRomCurve3,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  type Group,
  LatheGeometry,
  type Material,
  MeshStandardMaterial,
  type Object3D,
  Vector2,
  Vector3,
} from 'three';
import { addMesh } from '../../../../../world/kit/addParts';
import { wreath } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_COLORS, MAKER_PALETTE, namedGroup, type WorkBuilder, YELLOW } from '../../pieces';

const { cos, PI, sin } = Math;
const { darkWood, linen } = MAKER_PALETTE;

const CLAY: number = 0xd7a27e;
const RIM_Y = 0.68;
const BRICK = 0xf3dcb4;
/** Where the lowest of the three rings of clay begins, and how tall each is. */
const RING = { foot: -0.7, height: 0.46 };
/** All pots of the game share it: a slow tablet takes long to load another. */
const GLAZED = new MeshStandardMaterial({ vertexColors: true, roughness: 0.55, side: DoubleSide });
const GROOVE = { colour: 0x96603f, radius: 0.024 };

/** Where drops of clay lie on the plate: their angle, how far they are from the middle, and their size. */
const DROPS = [
  [0.5, 0.82, 0.1],
  [0.8, 0.88, 0.05],
  [1.9, 0.83, 0.08],
  [3.3, 0.82, 0.11],
  [3.7, 0.86, 0.06],
  [5.1, 0.84, 0.07],
] as const;

/** The radius of the pot at a band, whose setting goes from 0 to 3. */
export const potRadius = (setting: number): number => 0.46 + 0.13 * setting;

export const workpiece: WorkBuilder = (kit, root, state) => {
  const wheel = namedGroup(kit, root, 'pottery-wheel', 0, -0.85);
  kit.cylinder(wheel, darkWood, 0, -0.15, 0, 1.1, 1.2, 0.2);
  kit.cylinder(wheel, BLUE, 0, 0, 0, 0.9, 0.9, 0.18);
  const vessel = kit.group(root);
  vessel.name = 'pottery-vessel';
  const plate = kit.cylinder(vessel, 0xc6b49a, 0, -0.72, 0, 0.95, 0.95, 0.08);
  plate.name = 'pottery-plate';
  if (state) drops(kit, plate);
  const bands = (state?.cells ?? [1, 2, 1]).map(potRadius);
  const glazes = bands.map((_, band) => MAKER_COLORS[state?.aux[band] ?? -1] ?? CLAY);
  const wall = wallOf(bands);
  // The pot on the map has its own, since the game's goes when the child leaves.
  hollowPot(vessel, wall, glazes, state ? GLAZED : GLAZED.clone());
  // Until they are painted, grooves part the rings.
  for (const ring of [1, 2])
    if (glazes[ring - 1] === CLAY && glazes[ring] === CLAY)
      groove(kit, vessel, wall, RING.foot + RING.height * ring);
  kit.torus(vessel, glazes[2], 0, RIM_Y, 0, bands[2] - 0.04, 0.045).rotation.x = PI / 2;
  if (!state || state.phase >= 3)
    stamped(kit, vessel, state?.step ?? 0).position.set(0, 0.05, bands[1] + 0.025);
  const [door, glow] = [kit.group(root, -1.12, 0.25, -1.14), kit.group(root, 0, 0.2, -3.17)];
  if (state) kiln(kit, root, door, glow);
  return [vessel, door, glow];
};

/** Drops of wet clay. Without them nobody would see the round pot spin. */
function drops(kit: MeshKit, plate: Object3D): void {
  for (const [angle, way, size] of DROPS)
    kit.sphere(plate, 0xc27a54, way * cos(angle), 0.04, way * sin(angle), size, 0.02, size);
}

/** The outside of the wall from the foot to the rim, as radius and height. */
function wallOf([foot, belly, neck]: readonly number[]): Vector2[] {
  const curve = new CatmullRomCurve3(
    [
      [0.36, -0.68],
      [foot, -0.48],
      [belly, -0.02],
      [neck, 0.44],
      [neck, RIM_Y],
    ].map(([radius, height]) => new Vector3(radius, height, 0)),
  );
  return curve.getPoints(32).map(({ x, y }) => new Vector2(x, y));
}

function groove(kit: MeshKit, vessel: Object3D, wall: readonly Vector2[], height: number): void {
  const above = wall.findIndex(({ y }) => y > height);
  const [low, high] = [wall[above - 1], wall[above]];
  const { x: radius } = low.clone().lerp(high, (height - low.y) / (high.y - low.y));
  kit.torus(vessel, GROOVE.colour, 0, height, 0, radius, GROOVE.radius).rotation.x = PI / 2;
}

/** A pot with a floor and one continuous wall, outside and inside. */
function hollowPot(
  vessel: Object3D,
  wall: readonly Vector2[],
  glazes: readonly number[],
  material: Material,
): void {
  const section = [
    new Vector2(0, -0.68),
    ...wall,
    ...wall.map(({ x, y }) => new Vector2(Math.max(0.25, x - 0.08), Math.max(-0.6, y))).reverse(),
    new Vector2(0, -0.6),
  ];
  const geometry = new LatheGeometry(section, 48);
  const { position } = geometry.attributes;
  const colours = glazes.map(glaze => new Color(glaze).toArray());
  const bandAt = (y: number) => Math.min(2, Math.max(0, Math.floor((y - RING.foot) / RING.height)));
  const painted = Array.from({ length: position.count }, (_, i) => colours[bandAt(position.getY(i))]);
  geometry.setAttribute('color', new Float32BufferAttribute(painted.flat(), 3));
  addMesh(vessel, geometry, material, 0, 0, 0).name = 'continuous-hollow-pot';
}

/** The print of a stamp: a flower, an oval or a triangle. */
function stamped(kit: MeshKit, vessel: Object3D, motif: number): Group {
  const print = kit.group(vessel);
  if (motif === 0) {
    wreath(5, 0.16, (x, y) => kit.sphere(print, linen, x, y, 0, 0.11, 0.14, 0.03));
    kit.sphere(print, 0xe8be63, 0, 0, 0.03, 0.07, 0.07, 0.03);
  } else if (motif === 1) kit.sphere(print, linen, 0, 0, 0, 0.22, 0.15, 0.04);
  else kit.cone(print, linen, 0, 0, 0, 0.23, 0.4).scale.z = 0.15;
  return print;
}

/** The kiln: its door stands open towards the child, and rails lead into it from the wheel. */
function kiln(kit: MeshKit, root: Object3D, door: Group, glow: Group): void {
  const [middle, depth] = [-2.27, 2.26];
  kit.box(root, 0xe3bf93, 0, -0.94, middle, 2.7, 0.32, depth + 0.1, 0.05);
  kit.box(root, 0xffe6b0, 0, 0.27, -3.4, 2.3, 2.26, 0.14, 0.03);
  for (const side of SIDES) {
    kit.box(root, 0xd0b184, 0.65 * side, -0.775, -1.5, 0.08, 0.05, 1.7, 0.02).name = 'kiln-loading-rail';
    kit.box(root, BRICK, 1.17 * side, 0.35, middle, 0.2, 2.1, depth, 0.04);
    for (let row = 0; row < 5; row++)
      kit.box(root, 0xe0b68c, 1.17 * side, -0.4 + 0.37 * row, middle, 0.21, 0.03, depth + 0.01, 0.01);
  }
  kit.box(root, CORAL, 0, 1.4, middle, 2.7, 0.2, depth + 0.16, 0.07);
  kit.cylinder(root, BLUE, 0.6, 1.85, -2.7, 0.2, 0.25, 0.8);
  kit.cylinder(root, YELLOW, 0.6, 2.25, -2.7, 0.26, 0.26, 0.12);

  door.name = 'kiln-door';
  door.rotation.y = -PI / 2;
  kit.box(door, YELLOW, 1.12, 0, 0, 2.24, 1.8, 0.12, 0.06);
  kit.box(door, 0xfff1d2, 1.12, 0.2, 0, 0.9, 0.6, 0.14, 0.05);
  kit.box(door, 0xf0b26a, 1.12, 0.2, 0, 0.72, 0.42, 0.16, 0.05);
  kit.sphere(door, CORAL, 2.02, -0.1, 0.08, 0.09);

  glow.name = 'kiln-warmth';
  glow.visible = false;
  const ember = 0xe9b178;
  kit.solid(ember).emissive.set(0xd96d35);
  kit.box(glow, ember, 0, 0, 0, 1.8, 1.7, 0.1, 0.05);
}
