// A pot on the wheel.

import {
  CatmullRomCurve3,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  Vector2,
  Vector3,
} from 'three';
import { wreath } from '../../../../world/kit/drawn';
import { BLUE, MAKER_PALETTE, type WorkBuilder } from '../pieces';

const { darkWood, linen } = MAKER_PALETTE;

export const pottery: WorkBuilder = (kit, root) => {
  kit.cylinder(root, darkWood, 0, -1, 0, 1.1, 1.2, 0.2);
  kit.cylinder(root, BLUE, 0, -0.85, 0, 0.9, 0.9, 0.18);
  const vessel = kit.group(root);
  vessel.name = 'pottery-vessel';
  kit.cylinder(vessel, 0xc6b49a, 0, -0.72, 0, 0.95, 0.95, 0.08);
  const clay = 0xd7a27e;
  // Settings become radii in steps of 0.13 from 0.46, so 1, 2, 1 gives 0.59, 0.72 and 0.59.
  const [foot, belly, neck] = [1, 2, 1].map(setting => 0.46 + 0.13 * setting);
  vessel.add(hollowPot(clay, foot, belly, neck));
  // The wall is 0.08 thick, so 0.04 in from the neck is its middle. The tube is 0.09 across and
  // covers both edges of the rim.
  kit.torus(vessel, clay, 0, 0.68, 0, neck - 0.04, 0.045).rotation.x = Math.PI / 2;
  // The stamp lies just in front of the widest part of the pot and is a child of the vessel, so it
  // turns with the wheel.
  const stamp = kit.group(vessel, 0, 0.05, belly + 0.025);
  wreath(5, 0.16, (x, y) => kit.sphere(stamp, linen, x, y, 0, 0.11, 0.14, 0.03));
  kit.sphere(stamp, 0xe8be63, 0, 0, 0.03, 0.07, 0.07, 0.03);
  // The vessel carries the wheel plate, pot, rim and stamp. Two empty groups hold places 1 and 2.
  return [vessel, kit.group(root), kit.group(root)];
};

/** One continuous wall, outside and inside, with a floor. */
function hollowPot(colour: number, foot: number, belly: number, neck: number): Mesh {
  const profile = new CatmullRomCurve3(
    [
      [0.36, -0.68],
      [foot, -0.48],
      [belly, -0.02],
      [neck, 0.44],
      [neck, 0.68],
    ].map(([radius, height]) => new Vector3(radius, height, 0)),
  ).getPoints(32);
  // The inner wall is the outer one moved 0.08 towards the axis. Heights below -0.6 are lifted to
  // it, which leaves a floor 0.08 thick, and the radius never drops under 0.25. Reversing makes it
  // run from the rim down, so it carries on where the outer wall ends.
  const inside = profile
    .map(({ x, y }) => new Vector2(Math.max(0.25, x - 0.08), Math.max(-0.6, y)))
    .reverse();
  // Starts and ends on the axis, so the turned shape closes at the underside and at the inner
  // floor.
  const section = [
    new Vector2(0, -0.68),
    ...profile.map(({ x, y }) => new Vector2(x, y)),
    ...inside,
    new Vector2(0, -0.6),
  ];
  const geometry = new LatheGeometry(section, 48);
  const { r, g, b } = new Color(colour);
  // One colour per vertex, since the material takes its colour from this attribute. The count is
  // read from the geometry, so it stays right if the section or the number of turns changes.
  const colours = Array.from({ length: geometry.getAttribute('position').count }, () => [r, g, b]).flat();
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 3));
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.55, side: DoubleSide });
  const pot = new Mesh(geometry, material);
  pot.name = 'continuous-hollow-pot';
  pot.castShadow = true;
  pot.receiveShadow = true;
  return pot;
}
