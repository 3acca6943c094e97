// The two tongues of land on which the bridge rests: a grassy top that bends over the ravine, and the cliff below.

import { BufferAttribute, Color } from 'three';
import { markGround } from '../../../../../activities/kits/markGround';
import { addMesh } from '../../../../../world/kit/addParts';
import { indexedGeometry, TAU } from '../../../../../world/kit/shapes';
import { bankColour } from '../../environment/ground';
import { groundUnderLeaves } from '../../environment/leafLight';
import type { Glade } from '../../environment/place';

const { cos, exp, max, sin, sqrt } = Math;

/** Half the width and depth of each tongue, and how far its middle is from that of the ravine. */
const LAND = { across: 6, deep: 2.45, away: 6 };
const TOP = { across: 5.6, deep: 2.4, y: -0.03, rise: 0.3 };
const SUNNY = new Color(0x93ad55);
const EDGE = new Color(0x4f7a35);
const SIDES = 72;
/** How thick the grass is that hangs over the edge. */
const TURF = 0.3;
/** The rings of the surface, from the middle to the edge and down the cliff: how far out each is, and how deep. */
const RINGS: readonly (readonly [out: number, down?: number])[] = [
  [0],
  [0.3],
  [0.55],
  [0.75],
  [0.88],
  [0.96],
  [1, 0.07],
  [1.01, 0.18],
  [0.98, 0.3],
  [0.97, 0.32],
  [0.95, 1],
  [0.97, 1.9],
  [0.95, 2.8],
  [0.97, 4.9],
];
const BROOK = { halfWidth: 0.95, bed: -0.2 };

/** The z at which the far land ends, for each x. */
export const headlandEdge = (x: number) => -LAND.away + LAND.deep * sqrt(max(0, 1 - (x / LAND.across) ** 2));

/** The land on the near side (1) or the far side (-1) of the ravine. `brook` is the x of a brook that runs over it. */
export function headland({ root }: Glade, side: 1 | -1, brook?: number): void {
  const positions: number[] = [];
  const colours: number[] = [];
  const triangles: number[] = [];
  const middle = side * LAND.away;
  RINGS.forEach(([out, down], ring) => {
    for (let k = 0; k < SIDES; k++) {
      const angle = (k * TAU) / SIDES;
      const bulge = down && down > TURF ? 1 + 0.012 * sin(11 * angle + 2 * down) : 1;
      const [x, dz] = [LAND.across * out * bulge * cos(angle), LAND.deep * out * bulge * sin(angle)];
      const dome = sqrt(max(0, 1 - (x / TOP.across) ** 2 - (dz / TOP.deep) ** 2));
      let y = down ? TOP.y - down : TOP.y + TOP.rise * dome;
      if (brook !== undefined && !down) {
        const bed = exp(-(((x - brook) / BROOK.halfWidth) ** 4));
        y += (BROOK.bed - y) * bed;
      }
      positions.push(x, y, middle + dz);
      const colour = bankColour(x, middle + dz, down && down > TURF ? down : 0).clone();
      if (!down) colour.lerp(SUNNY, 0.35 * dome);
      else if (down <= TURF) colour.lerp(EDGE, 0.8);
      colours.push(...colour.toArray());
      const next = (k + 1) % SIDES;
      const [a, b] = [ring * SIDES + k, ring * SIDES + next];
      if (ring < RINGS.length - 1) triangles.push(a, b, a + SIDES, b, b + SIDES, a + SIDES);
    }
  });
  const geometry = indexedGeometry(positions, triangles);
  geometry.setAttribute('color', new BufferAttribute(new Float32Array(colours), 3));
  const land = addMesh(root, geometry, groundUnderLeaves());
  land.castShadow = false;
  markGround(land);
}
