// Stones to walk on: those of the path to a workplace, the pebbles beside it, and the slabs of a yard.

import { CircleGeometry, CylinderGeometry } from 'three';
import { ball } from '../../../../world/kit/drawn';
import { seededRandom } from '../../../../world/kit/random';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Site } from './site';

/** Where the path begins: in front of the picture, however narrow and tall that is. */
export const PATH_Z = 15;

/** Up the approach path, towards the workplace. */
export function steppingStones({ kit, group }: Site, colour: number): void {
  const stones = kit.group(group);
  const draw = seededRandom(5);
  const stone = new CylinderGeometry(1, 1.05, 0.05, 8);
  // The path ends in a round, or a wide picture would show it cut off.
  const end = kit.mesh(stones, colour, new CircleGeometry(1, 24).rotateX(-TAU / 4), 0, 0.013, 5);
  end.scale.set(1.3, 1, 0.7);
  for (let i = 0; i < 12; i++) {
    const x = (i % 2 ? 0.42 : -0.42) + 0.3 * (draw() - 0.5);
    const slab = kit.mesh(
      stones,
      i % 3 ? colour + 0x0c0c0c : colour + 0x171614,
      stone,
      x,
      0.03,
      5.1 + 0.8 * i,
    );
    slab.scale.set(0.46 + 0.12 * draw(), 1, 0.34 + 0.08 * draw());
    slab.rotation.y = 0.5 * (draw() - 0.5);
  }
  for (let z = 5; z < PATH_Z; z += 0.55)
    for (const side of SIDES) {
      const edge = 1.3 - 0.055 * (z - 5) + 0.14 * draw();
      const size = 0.1 + 0.09 * draw();
      const place = [side * edge + 0.12 * Math.sin(0.9 * (z - 5)), 0.3 * size, z + 0.3 * draw()] as const;
      ball(kit, stones, draw() < 0.5 ? 0xb9b5a4 : 0xa39f8d, place, size * 1.3, 0.8 * size, size, {
        far: true,
      });
    }
  withoutShadows(stones);
}

/** Rows of worn slabs between two corners. */
export function slabs(
  { kit, group }: Site,
  colour: number,
  [fromX, toX]: readonly [number, number],
  [fromZ, toZ]: readonly [number, number],
): void {
  const draw = seededRandom(17);
  const slab = new CircleGeometry(1, 6).rotateX(-TAU / 4);
  let row = 0;
  for (let z = fromZ + 0.5; z < toZ - 0.2; z += 0.95, row++)
    for (let x = fromX + (row % 2 ? 0.55 : 1); x < toX - 0.3; x += 1.12) {
      const shade = [colour + 0x0a0a09, colour - 0x080807, colour + 0x040404][Math.floor(3 * draw())];
      const piece = kit.mesh(group, shade, slab, x, 0.017, z);
      piece.scale.set(0.54 + 0.05 * draw(), 1, 0.45 + 0.05 * draw());
      piece.rotation.y = 0.4 * (draw() - 0.5);
      piece.castShadow = false;
    }
}
