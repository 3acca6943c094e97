// The scenery of Dinosaur Valley's stations. The dinosaur waits in front of it, on the left.

import type { Group, Object3D } from 'three';
import { shaded } from '../../../../world/kit/colours';
import { ball, type Point, rodBetween, tubeAlong, turned } from '../../../../world/kit/drawn';
import { glowMaterial } from '../../../../world/kit/materials';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import type { ValleyMotif } from './config';
import type { ValleyAndBayKit } from './kit';
import { slab } from './slab';

const WOOD = 0xa87d52;
const ROPE = 0xe6d2a8;
const TRACK = 0x896f52;
const LAVA = 0xefb07d;

export const VALLEY_MOTIFS: Readonly<Record<ValleyMotif, (kit: ValleyAndBayKit, station: Group) => void>> = {
  egg({ c }, station) {
    const nest = c.group(station, 0.3, 0, -0.22);
    const bowl = [
      [0, 0],
      [0.62, 0],
      [0.84, 0.2],
      [0.82, 0.36],
      [0.68, 0.36],
      [0.5, 0.2],
      [0, 0.16],
    ] as const;
    turned(c, nest, 0xba9778, bowl);
    [0.86, 0.85, 0.77].forEach((radius, i) => {
      const twigs = c.torus(nest, shaded(0xba9778, i % 2 ? 1.25 : 0.75), 0, 0.13 + 0.12 * i, 0, radius, 0.05);
      twigs.rotation.set(TAU / 4 + 0.04 * (i - 1), 0.05, 0);
    });
    speckledEgg(c, nest, 0xf5d7a7, [-0.29, 0.43, 0.14], 0.14);
    speckledEgg(c, nest, 0xc9ddaf, [0.29, 0.43, 0.12], -0.16);
    speckledEgg(c, nest, 0xddbfdb, [0, 0.45, -0.24], 0);
  },
  bones(kit, station) {
    const dig = kit.c.group(station, 0.22, 0, -0.24);
    kit.c.box(dig, 0xc3a383, 0, 0.08, 0, 1.9, 0.16, 1.1, 0.07);
    kit.c.box(dig, 0xd6ba97, 0, 0.15, 0, 1.7, 0.06, 0.9, 0.03);
    for (const [index, x, z, turn] of [
      [0, 0.56, -0.12, 0],
      [1, -0.55, -0.25, 0.3],
      [2, -0.02, -0.2, 0],
      [3, -0.3, 0.22, 0],
      [4, 0.25, 0.24, 0.8],
    ]) {
      const bone = kit.token('bone', index);
      bone.position.set(x, 0.175, z);
      bone.rotation.y = turn;
      bone.scale.setScalar(0.7);
      dig.add(bone);
    }
  },
  /** Footprints that lead to the dinosaur. */
  tracks({ c }, station) {
    slab(c, station, 0xcdab80, [0.25, 0, -0.12], [1, 0.05, 0.68], 1);
    for (let step = 0; step < 4; step++) {
      const print = c.group(station, 0.95 - 0.37 * step, 0.05, -0.36 + 0.12 * step);
      print.rotation.y = 0.3 - TAU / 4;
      const pad = c.group(print, step % 2 ? 0.17 : -0.17);
      ball(c, pad, TRACK, [0, 0, 0], 0.14, 0.025, 0.15);
      for (const toe of [-1, 0, 1])
        ball(c, pad, TRACK, [0.11 * toe, 0, 0.2 - 0.05 * Math.abs(toe)], 0.05, 0.025, 0.075);
    }
    boulder(c, station, 0.78, -0.7, 1);
    boulder(c, station, 0.42, -0.76, 0.55);
  },
  volcano(kit, station) {
    const { c } = kit;
    const mountain = c.group(station, 0.2, 0, -0.35);
    const slope = [
      [0.88, 0],
      [0.62, 0.28],
      [0.42, 0.68],
      [0.3, 1.08],
      [0.2, 1.1],
      [0.16, 0.98],
      [0, 0.98],
    ] as const;
    turned(c, mountain, 0xa9978b, slope);
    glowMaterial(c, LAVA, 0xff7a3c, 0.5);
    c.torus(mountain, LAVA, 0, 1.1, 0, 0.25, 0.08).rotation.x = TAU / 4;
    for (const [angle, low] of [
      [0.1, 0.62],
      [1.1, 0.42],
      [2.3, 0.7],
    ]) {
      const flow = [1.12, 0.9, low].map((y): Point => {
        const radius = 0.3 + 0.27 * (1.1 - y);
        return [Math.cos(angle) * radius, y, Math.sin(angle) * radius];
      });
      tubeAlong(c, mountain, LAVA, flow, 0.06, 8, 8);
      ball(c, mountain, LAVA, flow[2], 0.08);
    }
    for (const [x, y, size] of [
      [0, 1.15, 0.13],
      [0.03, 1.31, 0.16],
      [0.14, 1.5, 0.2],
      [0.35, 1.68, 0.15],
    ])
      ball(c, mountain, 0xfff1dc, [x, y, 0], size);
    for (let i = 0; i < 3; i++) {
      const drum = kit.token('note', i);
      drum.position.set(0.02 + 0.42 * i, 0, 0.62 - 0.08 * i);
      drum.scale.setScalar(0.55);
      station.add(drum);
    }
  },
  /** A crane that lifts two logs. */
  crane({ c }, station) {
    slab(c, station, WOOD, [-0.1, 0, -0.4], [0.48, 0.2, 0.4], 0);
    rodBetween(c, station, 0xf0b94d, [-0.1, 0.1, -0.4], [-0.1, 1.5, -0.4], 0.1);
    rodBetween(c, station, 0xe8874f, [-0.55, 1.3, -0.48], [0.75, 1.82, -0.25], 0.07);
    c.box(station, 0x5f9e9a, -0.55, 1.26, -0.48, 0.28, 0.3, 0.3, 0.07);
    const [x, z] = [0.7, -0.25];
    rodBetween(c, station, ROPE, [x, 1.8, z], [x, 1.16, z], 0.022);
    c.torus(station, 0xd9634f, x, 1.08, z, 0.09, 0.035);
    for (const side of SIDES) {
      rodBetween(c, station, ROPE, [x, 1, z], [x + 0.27 * side, 0.7, z], 0.02);
      log(c, station, [x, 0.6, z + 0.11 * side]);
    }
  },
};

function boulder(c: MeshKit, parent: Object3D, x: number, z: number, size: number): void {
  const side = [
    [0.27, 0],
    [0.32, 0.1],
    [0.28, 0.28],
    [0.14, 0.4],
    [0, 0.42],
  ] as const;
  const rock = turned(c, parent, 0xb59a86, side, 11);
  rock.position.set(x, 0, z);
  rock.scale.set(1.1 * size, size, 0.9 * size);
}

function log(c: MeshKit, parent: Object3D, [x, y, z]: Point): void {
  rodBetween(c, parent, WOOD, [x - 0.4, y, z], [x + 0.4, y, z], 0.11);
  for (const end of SIDES)
    rodBetween(c, parent, 0xe0bd8a, [x + 0.39 * end, y, z], [x + 0.41 * end, y, z], 0.085);
}

function speckledEgg(c: MeshKit, nest: Object3D, colour: number, [x, y, z]: Point, lean: number): void {
  const egg = c.group(nest, x, y, z);
  egg.scale.set(0.22, 0.29, 0.22);
  egg.rotation.z = lean;
  ball(c, egg, colour, [0, 0, 0], 1);
  for (let spot = 0; spot < 14; spot++) {
    const height = 0.92 - 0.12 * spot;
    const out = 0.91 * Math.sqrt(1 - height * height);
    const at: Point = [out * Math.cos(2.4 * spot), 0.91 * height, out * Math.sin(2.4 * spot)];
    ball(c, egg, shaded(colour, 0.6), at, 0.13);
  }
}
