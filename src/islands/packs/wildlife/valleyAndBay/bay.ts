// The scenery of Polar Bay's stations. Most animals wait in front of it, on the left.

import { ExtrudeGeometry, type Group, Shape, SphereGeometry } from 'three';
import { ball, type Point, rodBetween } from '../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { type BayMotif, BIOME_PALETTES } from './config';
import type { ValleyAndBayKit } from './kit';
import { slab } from './slab';

/**
 * Holds a table from motif name to a function that fills an empty station group with its scenery.
 * ValleyAndBayKit looks the function up and passes itself, the group and a colour, which only the
 * boat uses, for its sail. The snowman and the chimes are put together from the kit's tokens, so a
 * change to the shape of those tokens also changes these stations; the rest is built from slabs
 * and plain shapes.
 */
const SNOW = 0xf5fbff;
const WOOD = 0xb98a62;

type Maker = (kit: ValleyAndBayKit, station: Group, sail: number) => void;

export const BAY_MOTIFS: Readonly<Record<BayMotif, Maker>> = {
  snowman(kit, station) {
    const snowman = kit.c.group(station, 0.25, 0, -0.15);
    const part = (index: number, scale: number, [x, y, z]: Point) => {
      const token = kit.token('snow', index);
      token.scale.setScalar(scale);
      token.position.set(x, y, z);
      snowman.add(token);
      return token;
    };
    // Tokens stand on y 0, so the heights are those of their feet. The lower ball reaches 0.32 *
    // 1.6 * 2 = 1.02 and the next starts at 0.86, sunk into it.
    part(0, 1.6, [0, 0, 0]);
    part(1, 1.3, [0, 0.86, 0]);
    part(4, 1, [0, 0.92, 0.02]).rotation.x = 0.28;
    part(3, 0.95, [0, 1.44, 0]);
    // The quarter turn points the cone forwards and also brings the eyes, which lie behind it in
    // the token, to 0.12 above the nose.
    part(5, 0.8, [0, 1.17, 0.3]).rotation.x = TAU / 4;
    for (const y of [0.42, 0.62]) ball(kit.c, snowman, 0x455564, [0, y, 0.5], 0.045);
    for (const side of SIDES)
      rodBetween(kit.c, snowman, 0x8f6d4c, [0.42 * side, 0.65, 0.05], [0.8 * side, 0.95, 0.12], 0.03);
  },
  ice({ c }, station) {
    slab(c, station, BIOME_PALETTES.polar.water, [0.05, 0, -0.2], [1.15, 0.05, 0.6], 1);
    [
      [-0.78, -0.2, 0.22],
      [-0.28, -0.36, 0.27],
      [0.28, -0.12, 0.28],
      [0.82, -0.24, 0.22],
    ].forEach(([x, z, size], i) => {
      // Ice and snow share the seed i, so their outlines match; the snow starts at 0.12, just
      // below the ice's top at 0.13.
      slab(c, station, 0xa9d6e8, [x, 0.04, z], [size, 0.09, 0.85 * size], i);
      slab(c, station, 0xd8eef3, [x, 0.12, z], [0.96 * size, 0.07, 0.8 * size], i);
    });
  },
  /** A lagoon with a rock for the seal. */
  lagoon({ c }, station) {
    slab(c, station, SNOW, [0, 0, 0], [1.15, 0.1, 1.1], 1);
    slab(c, station, 0x488cac, [0, 0.06, 0], [1, 0.06, 0.95], 1);
    slab(c, station, 0x8fa9c4, [-0.3, 0.05, 0.5], [0.45, 0.3, 0.42], 1);
    slab(c, station, 0x9fb8d0, [-0.3, 0.3, 0.5], [0.36, 0.2, 0.34], 2);
    // The top is at 0.46 + 0.1 = 0.56, the height at which NEW_PLACES in the kit seats the seal;
    // change both together.
    slab(c, station, SNOW, [-0.3, 0.46, 0.5], [0.33, 0.1, 0.31], 2);
    for (const [x, z] of [
      [0.5, 0.35],
      [0.4, -0.4],
      [-0.5, -0.45],
    ])
      c.torus(station, 0xe2bd6e, x, 0.14, z, 0.19, 0.06).rotation.x = TAU / 4;
  },
  chimes(kit, station) {
    const { c } = kit;
    for (const side of SIDES) {
      rodBetween(c, station, WOOD, [0.15 + 0.85 * side, 0, -0.2], [0.15 + 0.8 * side, 1.6, -0.2], 0.07);
      slab(c, station, SNOW, [0.15 + 0.85 * side, 0, -0.2], [0.2, 0.1, 0.18], side);
    }
    rodBetween(c, station, WOOD, [-0.85, 1.55, -0.2], [1.15, 1.55, -0.2], 0.065);
    for (let i = 0; i < 3; i++) {
      const x = 0.15 + 0.48 * (i - 1);
      const top = 1.15 - 0.14 * i;
      rodBetween(c, station, 0xf3e3c0, [x, 1.55, -0.2], [x, top, -0.2], 0.018);
      const chime = kit.token('note', i);
      chime.scale.set(0.6, 1 + 0.25 * i, 0.6);
      // Lowers the chime by a share of its own stretch, so that longer ones still meet their cord:
      // the feet come to 0.71, 0.46 and 0.21.
      chime.position.set(x, top - 0.44 * chime.scale.y, -0.2);
      station.add(chime);
    }
  },
  boat({ c }, station, sail) {
    slab(c, station, BIOME_PALETTES.polar.water, [0.2, 0, -0.25], [1, 0.05, 0.6], 3);
    const boat = c.group(station, 0.2, 0, -0.25);
    // Only the lower half of a sphere, open at the top; the deck below covers the opening.
    const hull = new SphereGeometry(1, 24, 6, 0, TAU, TAU / 4, TAU / 4);
    c.mesh(boat, 0xd9724f, hull, 0, 0.42, 0).scale.set(0.85, 0.42, 0.38);
    c.cylinder(boat, 0xd9b98a, 0, 0.39, 0, 1, 1, 0.05).scale.set(0.8, 1, 0.35);
    const rail = c.torus(boat, SNOW, 0, 0.42, 0, 1, 0.05);
    rail.scale.set(0.85, 0.38, 1);
    rail.rotation.x = TAU / 4;
    rodBetween(c, boat, WOOD, [-0.05, 0.4, 0], [-0.05, 1.75, 0], 0.045);
    const cloth = new Shape()
      .moveTo(0, 0)
      .lineTo(0.72, 0.06)
      .quadraticCurveTo(0.5, 0.75, 0, 1.05)
      .lineTo(0, 0);
    const bevel = { bevelThickness: 0.015, bevelSize: 0.015, bevelSegments: 1, curveSegments: 8 };
    c.mesh(boat, sail, new ExtrudeGeometry(cloth, { depth: 0.02, ...bevel }), 0.02, 0.62, 0);
  },
};
