// A grassy slope that tilts a board towards the child: flat on the ground, little of it could be seen over the bench.

import { ExtrudeGeometry, Shape } from 'three';
import type { WorkBench } from './WorkBench';

const { cos, sin } = Math;

const GRASS = 0x8fb073;
/** How much of it shows around the board, and how far the board has sunk in. */
const RIM = 0.22;
const SUNK = 0.05;
const BACK = 0.7;

/** The tilt is in radians. */
export function hillside({ kit, hero }: WorkBench, width: number, depth: number, tilt: number): void {
  hero.rotation.x = tilt;
  const hill = kit.group(hero, 0, SUNK, 0);
  // Upright again, so that it stands on the ground.
  hill.rotation.x = -tilt;
  const [y, z] = [sin(tilt), cos(tilt)].map(part => part * (depth / 2 + RIM));
  const side = new Shape()
    .moveTo(z, -y)
    .lineTo(-z, y)
    .quadraticCurveTo(-z - BACK / 2, y, -z - BACK, -y)
    .closePath();
  const length = width + 2 * RIM;
  const bank = new ExtrudeGeometry(side, {
    depth: length,
    bevelSize: 0.1,
    bevelThickness: 0.1,
    bevelSegments: 3,
  });
  bank.translate(0, 0, -length / 2).rotateY(-Math.PI / 2);
  kit.mesh(hill, GRASS, bank, 0, 0, 0);
}
