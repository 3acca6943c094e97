// The things that the jungle's scenery and its games share. Each is merged to a few meshes, except for the parts that a
// game moves or recolours.

import {
  type BufferGeometry,
  CatmullRomCurve3,
  ExtrudeGeometry,
  Group,
  type Mesh,
  type Object3D,
  Shape,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeParts } from '../../../../activities/kits/mergeScenery';
import { ball, type Point, plank, ring, tubeAlong, turned, wreath } from '../../../../world/kit/drawn';
import { TAU, withoutShadows } from '../../../../world/kit/shapes';
import { taperedTube } from '../../../../world/kit/taperedTube';
import type { Species } from '../config';
import { type AnimalRig, WildlifeKit } from '../kit';
import { CHARMS, EYE_COLOUR } from './faces';
import { type HoseShaper, hangingHose } from './hose';
import { paintUnderLeaves } from './leafLight';
import { TOKENS, type Token } from './tokens';

const { PI, cos, sin } = Math;

/** The colours of the fruits, by kind: bananas, an orange, berries. */
export const FRUIT_COLORS = [0xe0b440, 0xd8714e, 0x9360a3] as const;
const PETAL_COLORS = [0xc878a4, 0xc4a84f, 0x976ab1, 0xfff0d2, 0xf2937a] as const;
const FAR = { far: true };
/** Where the berries of a piece (`SPRIG`) and of a whole bunch hang. The first is on top. */
const SPRIG: readonly Point[] = [
  [0, 0.3, 0],
  [-0.11, 0.12, 0.03],
  [0.11, 0.12, 0.03],
];
const BUNCH: readonly Point[] = [
  [0, 0.5, 0],
  [-0.13, 0.33, 0.06],
  [0.13, 0.33, 0.06],
  [0, 0.33, -0.12],
  [-0.2, 0.13, 0.04],
  [0, 0.12, 0.13],
  [0.2, 0.13, 0.04],
];

export interface FlowerParts {
  root: Group;
  /** The flower's head, which a game may turn or scale. */
  bloom: Group;
}

export class JungleKit extends WildlifeKit {
  readonly paint = paintUnderLeaves();
  /** The paint for what only surrounds the game. */
  readonly quietPaint = paintUnderLeaves(true);
  private readonly blade = leafBlade();

  /** Merges all that stands still in the group into few meshes. The things in `apart` stay as they are. */
  merge<T extends Object3D>(group: T, apart: readonly Object3D[] = []): T {
    mergeParts([group], apart, () => this.paint);
    return group;
  }

  /** Merges a thing except for these parts, and merges each of the parts by itself. */
  mergeAround<T extends Object3D>(thing: T, parts: readonly Object3D[], paint = this.paint): T {
    mergeParts([thing, ...parts], parts, () => paint);
    return thing;
  }

  private prop(build: (group: Group) => void): Group {
    const group = new Group();
    build(group);
    return this.merge(group);
  }

  private placed(parent: Object3D, x: number, y: number, z: number, group: Group): Group {
    group.position.set(x, y, z);
    parent.add(group);
    return group;
  }

  /** The moving parts of the animal's rig and its eyes are not merged, so that games can move and close them. */
  override animal(species: Species, colour?: number): Group {
    const animal = super.animal(species, colour);
    const rig: AnimalRig = animal.userData.rig;
    const { wings, ...parts } = rig;
    const moving = [...wings, ...Object.values(parts)];
    const eyes: Object3D[] = [];
    animal.traverse(part => {
      if ((part as Mesh).material === this.c.material(EYE_COLOUR)) eyes.push(part);
    });
    for (const eye of eyes) {
      // The eye is scaled down, so the numbers for this glint are large.
      ball(this.c, eye, 0xffffff, [0.32, 0.42, 0.8], 0.1).scale.setScalar(0.36);
      withoutShadows(eye);
    }
    (CHARMS[species] ?? CHARMS.monkey)(this.c, animal, rig);
    return this.mergeAround(animal, [...moving, ...eyes]);
  }

  token(kind: Token, index = 0): Group {
    return this.prop(token => TOKENS[kind](this.c, token, index));
  }

  /** A bench of four legs and four planks. Its top is 0.14 above `height`. */
  bench(parent: Object3D, x: number, z: number, length = 5, depth = 1.5, height = 1.55): Group {
    const { c } = this;
    const bench = this.prop(group => {
      for (const side of [-1, 1])
        for (const front of [-1, 1]) {
          const [legX, legZ] = [side * (length / 2 - 0.2), front * (depth / 2 - 0.17)];
          c.cylinder(group, 0x785338, legX, height / 2, legZ, 0.09, 0.12, height);
        }
      for (let k = 0; k < 4; k++) {
        const colour = k % 2 ? 0xb98d57 : 0xc79b64;
        const width = depth / 4 - 0.015;
        const at: Point = [0, height + 0.07, ((k - 1.5) * depth) / 4];
        this.plank(group, colour, at, [length, 0.14, width], 0.025);
      }
    });
    bench.name = 'supported-bench';
    return this.placed(parent, x, 0, z, bench);
  }

  /** A pale, blue-green cloth, on which things of warm colours stand out. */
  cloth(parent: Object3D, [x, y, z]: Point, length: number, depth: number): Group {
    const cloth = this.prop(group => {
      this.plank(group, 0xf4ead0, [0, 0.004, 0], [length, 0.012, depth], 0.005);
      this.plank(group, 0x5fa79c, [0, 0.008, 0], [length - 0.18, 0.014, depth - 0.16], 0.006);
    });
    return this.placed(parent, x, y, z, withoutShadows(cloth));
  }

  /** A stump on the ground, whose top is at this point. */
  stump(parent: Object3D, [x, top, z]: Point, radius: number): Group {
    const stump = this.prop(group => {
      this.c.cylinder(group, 0x7b5d40, 0, top / 2 - 0.02, 0, radius, radius + 0.05, top);
      this.c.cylinder(group, 0xd0ae78, 0, top - 0.02, 0, radius - 0.05, radius - 0.05, 0.04);
    });
    return this.placed(parent, x, 0, z, stump);
  }

  /** A bowl. Its inside begins 0.1 above its foot, times `heightScale`. */
  bowl(colour: number, radius = 0.38, heightScale = 1): Group {
    return this.prop(bowl => {
      const profile = [
        [0, 0],
        [0.65 * radius, 0],
        [radius, 0.18],
        [radius, 0.32],
        [0.9 * radius, 0.34],
        [0.74 * radius, 0.1],
        [0, 0.1],
      ].map(([r, y]) => [r, y * heightScale] as const);
      turned(this.c, bowl, colour, profile);
      this.ring(bowl, 0xd9bb82, [0, 0.325 * heightScale, 0], 0.95 * radius, 0.025);
    });
  }

  basket(parent: Object3D, x: number, y: number, z: number): Group {
    const basket = this.prop(group => {
      group.add(this.bowl(0x9e7744, 0.58));
      for (let slat = 0; slat < 16; slat++) {
        const angle = (slat * TAU) / 16;
        const wall = [
          [0.39, 0.015],
          [0.585, 0.18],
          [0.585, 0.31],
        ].map(([radius, y]): Point => [radius * cos(angle), y, radius * sin(angle)]);
        tubeAlong(this.c, group, 0xc4a471, wall, 0.022, 4, 5);
      }
      const handle: Point[] = [
        [-0.5, 0.24, 0],
        [-0.45, 0.85, 0],
        [0.45, 0.85, 0],
        [0.5, 0.24, 0],
      ];
      tubeAlong(this.c, group, 0xaf8858, handle, 0.035, 22);
    });
    return this.placed(parent, x, y, z, basket);
  }

  fruit(kind: number, piece = false): Group {
    const { c } = this;
    const colour = FRUIT_COLORS[kind];
    return this.prop(fruit => {
      if (kind === 0) {
        const fingers = piece ? [0] : [-1, 0, 1];
        for (const finger of fingers) this.banana(fruit, colour, finger);
        this.limb(fruit, 0x7d5b38, [0.24, 0.2, 0], [0.36, 0.27, 0], 0.045);
      } else if (kind === 1) {
        if (piece) this.halfOrange(fruit, colour);
        else {
          ball(c, fruit, colour, [0, 0.29, 0], 0.3, 0.29, 0.29);
          this.limb(fruit, 0x68803c, [0, 0.56, 0], [0.05, 0.66, 0], 0.03);
          this.leaf(fruit, 0.16, 0.62, 0.03, 0x6fa84c, 0.26).rotation.set(0.2, 1.2, 0);
        }
      } else {
        const berries: readonly Point[] = piece ? SPRIG : BUNCH;
        for (const at of berries) ball(c, fruit, colour, at, 0.12);
        for (const [x, y, z] of berries)
          ball(c, fruit, 0xc39bd0, [x - 0.03, y + 0.06, z + 0.09], 0.025, 0.025, 0.025, FAR);
        const [, top] = berries[0];
        this.limb(fruit, 0x68803c, [0, top, 0], [0.03, top + 0.2, 0], 0.025);
        this.leaf(fruit, 0.14, top + 0.15, 0.02, 0x6fa84c, 0.24).rotation.set(0.2, 1.2, 0);
      }
    });
  }

  /** A bent banana with a dark tip. `beside` is its place in the bunch, from -1 to 1. */
  private banana(bunch: Group, colour: number, beside: number): void {
    const way = [
      [0.28, 0.21, 0.02 * beside],
      [0.12, 0.1, 0.11 * beside],
      [-0.12, 0.09, 0.15 * beside],
      [-0.33, 0.2, 0.14 * beside],
    ].map(point => new Vector3(...point));
    const body = taperedTube(new CatmullRomCurve3(way), t => 0.035 + 0.07 * sin(PI * t) ** 0.6, 12, 8);
    this.c.mesh(bunch, colour, body, 0, 0, 0);
    ball(this.c, bunch, 0x7d5b38, [-0.33, 0.2, 0.14 * beside], 0.04);
  }

  /** Half an orange, which shows its cut face to the child. */
  private halfOrange(fruit: Group, colour: number): void {
    const { c } = this;
    const half = c.group(fruit, 0, 0.17, 0);
    half.rotation.x = -0.6;
    ball(c, half, colour, [0, 0, 0], 0.23, 0.23, 0.14);
    c.cylinder(half, colour, 0, 0, 0.08, 0.23, 0.23, 0.12).rotation.x = PI / 2;
    c.cylinder(half, 0xf0c96a, 0, 0, 0.14, 0.19, 0.19, 0.02).rotation.x = PI / 2;
    wreath(6, 0.1, (x, y) => ball(c, half, 0xf28a3c, [x, y, 0.15], 0.05, 0.075, 0.015, FAR));
  }

  /** A blunt knife for small hands. */
  knife(): Group {
    const { c } = this;
    return this.prop(knife => {
      c.box(knife, 0x8c6240, 0, 0, 0, 0.17, 0.48, 0.15, 0.07);
      for (const y of [-0.1, 0.08]) ball(c, knife, 0xfff1cf, [0, y, 0.07], 0.03);
      const blade = new Shape();
      blade.moveTo(-0.11, 0.2);
      blade.lineTo(-0.11, 0.58);
      blade.quadraticCurveTo(-0.1, 0.74, 0.04, 0.7);
      blade.quadraticCurveTo(0.2, 0.62, 0.16, 0.36);
      blade.quadraticCurveTo(0.14, 0.22, 0.08, 0.2);
      const bevel = { bevelThickness: 0.02, bevelSize: 0.02, bevelSegments: 1, curveSegments: 6 };
      c.mesh(knife, 0xd8c393, new ExtrudeGeometry(blade, { depth: 0.02, ...bevel }), 0, 0, -0.01);
    });
  }

  mallet(): Group {
    return this.prop(mallet => {
      this.c.cylinder(mallet, 0x9b7447, 0, 0, 0, 0.055, 0.065, 0.6);
      this.c.box(mallet, 0xc4a174, 0, 0.32, 0, 0.65, 0.23, 0.25, 0.07);
    });
  }

  /** The token that starts another round: an arrow that runs in a circle, on a wooden disc that leans to the child. */
  replay(): Group {
    const { c } = this;
    return this.prop(token => {
      const disc = c.group(token, 0, 0.36, 0);
      disc.rotation.x = 0.85;
      c.cylinder(disc, 0x8d7952, 0, -0.02, 0, 0.42, 0.43, 0.12);
      const arc = Array.from({ length: 13 }, (_, step): Point => {
        const angle = 0.95 + (step / 12) * (1.72 * PI - 0.95);
        return [0.24 * cos(angle), 0.08, 0.24 * sin(angle)];
      });
      tubeAlong(c, disc, 0xf0d892, arc, 0.048, 32);
      const head = c.cone(disc, 0xf0d892, 0.215, 0.08, -0.06, 0.13, 0.22);
      head.rotation.set(PI / 2, 0, -0.3);
      this.limb(token, 0x785f3f, [0, 0.03, -0.36], [0, 0.5, -0.2], 0.05);
      this.limb(token, 0x785f3f, [-0.2, 0.04, 0.27], [0.2, 0.04, 0.27], 0.04);
    });
  }

  leaf(parent: Object3D, x: number, y: number, z: number, colour = 0x4a8350, size = 1): Group {
    const leaf = new Group();
    const blade = this.c.mesh(leaf, colour, this.blade, 0, 0, 0);
    blade.scale.set(0.3 * size, 0.08 * size, 0.65 * size);
    blade.rotation.z = 0.12;
    const rib = [-0.85, 0, 0.85].map((z): Point => [0, 0.08 * size * (1.05 - 1.35 * z * z), 0.65 * size * z]);
    tubeAlong(this.c, leaf, 0x8b9a55, rib, 0.018 * size, 4, 4);
    return this.placed(parent, x, y, z, leaf);
  }

  /** A board with slightly rounded edges. */
  plank(parent: Object3D, colour: number, at: Point, size: Point, radius?: number): Mesh {
    return plank(this.c, parent, colour, at, size, radius);
  }

  /** A ring that lies flat. */
  ring(parent: Object3D, colour: number, at: Point, radius: number, thickness: number): Mesh {
    return ring(this.c, parent, colour, at, radius, thickness);
  }

  /** A thin stick for leaves and petals. */
  stalk(parent: Object3D, colour: number, to: Point, radius = 0.025): Mesh {
    return tubeAlong(this.c, parent, colour, [[0, 0, 0], to], radius, 1, 5);
  }

  branch(parent: Object3D, points: readonly Point[], radius = 0.1, colour = 0x806047): Mesh {
    return tubeAlong(this.c, parent, colour, points, radius, Math.max(16, 6 * points.length), 10);
  }

  cord(parent: Object3D, colour = 0x4b6960, radius = 0.035): HoseShaper {
    return hangingHose(this.c, parent, colour, radius);
  }

  flower(colourIndex: number): FlowerParts {
    const { c } = this;
    const root = new Group();
    const stem: Point[] = [
      [0, 0, 0],
      [0.07, 0.5, 0],
      [-0.08, 0.85, 0],
    ];
    tubeAlong(c, root, 0x57834d, stem, 0.035, 8, 6);
    this.leaf(root, -0.13, 0.15, 0, 0x548c51, 0.55);
    this.leaf(root, 0.15, 0.28, 0.03, 0x56834d, 0.5).rotation.y = 1.5;
    const bloom = c.group(root, -0.08, 0.87, 0);
    const petals = PETAL_COLORS[colourIndex];
    wreath(5, 0.18, (x, y) => ball(c, bloom, petals, [x, y, 0], 0.16, 0.18, 0.065, { far: true }));
    ball(c, bloom, 0xe8c76d, [0, 0, 0.06], 0.09, 0.1, 0.07);
    this.merge(bloom);
    this.merge(root, [bloom]);
    return { root, bloom };
  }
}

/** A ball of radius 1 pressed into a leaf: pointed at both ends, its tip bent down. */
function leafBlade(): BufferGeometry {
  const blade = new SphereGeometry(1, 8, 6).rotateX(PI / 2);
  const { position } = blade.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    const taper = Math.sqrt(Math.max(0, 1 - z * z));
    position.setX(i, x * (0.55 + 0.45 * taper));
    position.setY(i, y + 0.9 * Math.abs(x) - 1.1 * z * z);
  }
  blade.computeVertexNormals();
  return blade;
}
