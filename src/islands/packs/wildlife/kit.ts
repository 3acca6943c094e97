// Builds the jungle's animals and plants, and the stations on the map. Every model is a group that stands on y 0 and
// looks along +z.

import { Group, type Mesh, type Object3D } from 'three';
import { ball, type Point, rodBetween, tubeAlong, turned } from '../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../world/kit/shapes';
import { BIOME_PALETTES, type Biome, type Motif, type Species, type WildlifeConfig } from './config';

/** The parts of an animal that a game or the map moves. A part that the species lacks is left out. */
export interface AnimalRig {
  wings: Group[];
  head?: Group;
  beak?: Group;
  tail?: Object3D;
  trunk?: Group;
}

interface Plumage {
  body: number;
  belly: number;
  wings: number;
  longBeak?: boolean;
}

/** Colours and food by which a station's scenery differs from land to land. */
interface Surroundings {
  water: number;
  basin: number;
  planks: number;
  food(index: number): Group;
}

const DARK = 0x2e404c;

export const EARTH = { basin: 0xcfb78f, planks: 0xc49c71 };

/** Where a station's animal waits, for those that do not wait on the ground beside the scenery. */
export const ANIMAL_PLACES: Partial<Record<Motif, Point>> = { pool: [0, 0.35, 0.55], raft: [-0.45, 0.46, 0] };
const BESIDE: Point = [-0.65, 0, 0.55];
/** Turns an animal about to the map's camera. In radians. */
export const TO_CHILD = 0.5;
/** Turns a toucan so that its long beak is seen from the side. From the front one would take it for a penguin. */
const BEAK_SEEN = -0.3;

export class WildlifeKit {
  readonly c: MeshKit;

  constructor(batch = false) {
    this.c = createMeshKit({ batch });
  }

  animal(species: Species, colour = 0xeabf72): Group {
    return this.rigged(species, animal => this.buildAnimal(species, animal, colour));
  }

  protected rigged(species: string, build: (animal: Group) => AnimalRig): Group {
    const animal = new Group();
    animal.name = `animal-${species}`;
    animal.userData.rig = build(animal);
    return animal;
  }

  private buildAnimal(species: Species, animal: Group, colour: number): AnimalRig {
    switch (species) {
      case 'toucan':
        return this.bird(animal, { body: 0x354448, belly: 0xffefd4, wings: colour, longBeak: true });
      case 'parrot':
        return this.bird(animal, { body: colour, belly: 0xebbb60, wings: colour });
      case 'elephant':
        return this.elephant(animal);
      case 'butterfly':
        return this.butterfly(animal, colour);
      // A species without a model of its own looks like a monkey, too.
      default:
        return this.monkey(animal, colour);
    }
  }

  /** A straight, round limb between two points. */
  limb(parent: Object3D, colour: number, from: Point, to: Point, radius: number): Mesh {
    return rodBetween(this.c, parent, colour, from, to, radius);
  }

  private tube(parent: Object3D, colour: number, points: readonly Point[], radius: number): Mesh {
    const tube = tubeAlong(this.c, parent, colour, points, radius);
    this.c.sphere(parent, colour, ...points[points.length - 1], radius);
    return tube;
  }

  protected bird(bird: Group, { body, belly, wings: plumes, longBeak }: Plumage): AnimalRig {
    const { c } = this;
    ball(c, bird, body, [0, 0.55, 0], 0.33, 0.45, 0.31);
    ball(c, bird, belly, [0, 0.55, 0.15], 0.24, 0.34, 0.19);
    const head = c.group(bird, 0, 1, 0.02);
    ball(c, head, body, [0, 0, 0], 0.26);
    for (const side of SIDES) {
      ball(c, head, 0xffffff, [0.12 * side, 0.06, 0.2], 0.075);
      ball(c, head, DARK, [0.13 * side, 0.065, 0.26], 0.036);
    }
    const beak = c.group(head, 0, -0.075, 0.22);
    if (longBeak) {
      ball(c, beak, 0xe9ad38, [0, 0, 0.22], 0.1, 0.12, 0.3);
      ball(c, beak, 0x424d49, [0, -0.02, 0.46], 0.065, 0.08, 0.1);
    } else {
      ball(c, beak, 0xe0a33a, [0, 0, 0.06], 0.08, 0.1, 0.12);
    }
    const wings = SIDES.map(side => {
      const wing = c.group(bird, 0.31 * side, 0.76, -0.02);
      ball(c, wing, plumes, [0.02 * side, -0.22, 0], 0.07, 0.3, 0.18).rotation.z = 0.15 * side;
      ball(c, bird, 0xdba34e, [0.13 * side, 0.05, 0.08], 0.09, 0.05, 0.14);
      return wing;
    });
    const tail = ball(c, bird, plumes, [0, 0.28, -0.4], 0.12, 0.3, 0.05);
    tail.rotation.x = 0.65;
    return { wings, head, beak, tail };
  }

  private elephant(elephant: Group): AnimalRig {
    const { c } = this;
    const skin = 0x8f9fae;
    c.sphere(elephant, skin, 0, 0.95, -0.1, 0.68, 0.58, 0.8);
    const leg = [
      [0, 0],
      [0.19, 0],
      [0.22, 0.06],
      [0.18, 0.3],
      [0.21, 0.6],
      [0.2, 0.78],
      [0.13, 0.92],
      [0, 0.97],
    ] as const;
    for (const x of [-0.43, 0.43])
      for (const z of [-0.61, 0.39]) {
        const limb = turned(c, elephant, skin, leg, 16);
        limb.name = 'rounded-elephant-leg';
        limb.position.set(x, 0, z);
        for (const toe of [-0.1, 0, 0.1]) {
          const front = z + 0.2 - Math.abs(toe) / 3;
          c.sphere(elephant, 0xb6c1c5, x + toe, 0.05, front, 0.045, 0.045, 0.03).name = 'elephant-toe';
        }
      }
    const head = c.group(elephant, 0, 1.15, 0.54);
    c.sphere(head, skin, 0, 0.1, 0.05, 0.45, 0.43, 0.4);
    for (const side of SIDES) {
      c.sphere(head, 0x9aabbb, 0.5 * side, 0.12, -0.05, 0.32, 0.38, 0.07).rotation.y = 0.4 * side;
      c.sphere(head, DARK, 0.18 * side, 0.2, 0.4, 0.05);
    }
    const trunk = c.group(head, 0, -0.11, 0.32);
    const way: Point[] = [
      [0, 0, 0],
      [0, -0.33, 0.12],
      [0.04, -0.61, 0.24],
      [0.22, -0.64, 0.31],
    ];
    this.tube(trunk, skin, way, 0.12).name = 'connected-trunk';
    this.limb(elephant, skin, [0, 1.05, -0.85], [0, 0.6, -1], 0.035);
    return { wings: [], head, trunk };
  }

  private butterfly(butterfly: Group, colour: number): AnimalRig {
    const { c } = this;
    c.sphere(butterfly, 0x574650, 0, 0.4, 0, 0.07, 0.4, 0.07);
    c.eyes(butterfly, 0, 0.72, 0.06, 0.04, 0.03);
    const wings = SIDES.map(side => {
      const wing = c.group(butterfly, 0.05 * side, 0.42);
      c.sphere(wing, colour, 0.36 * side, 0.24, 0, 0.38, 0.3, 0.035).rotation.z = 0.4 * side;
      c.sphere(wing, 0xf0cb59, 0.27 * side, -0.2, 0, 0.26, 0.22, 0.03).rotation.z = -0.4 * side;
      return wing;
    });
    return { wings };
  }

  private monkey(monkey: Group, colour: number): AnimalRig {
    const { c } = this;
    c.sphere(monkey, colour, 0, 0.5, 0, 0.34, 0.42, 0.3);
    c.sphere(monkey, 0xe8cfab, 0, 0.48, 0.14, 0.23, 0.3, 0.19);
    const head = c.group(monkey, 0, 1, 0.025);
    c.sphere(head, colour, 0, 0.04, 0, 0.34, 0.32, 0.3);
    c.sphere(head, 0xead3ad, 0, -0.06, 0.2, 0.21, 0.16, 0.15);
    c.eyes(head, 0, 0.1, 0.28, 0.11, 0.04);
    c.sphere(head, 0x594c45, 0, 0, 0.35, 0.04, 0.03, 0.03);
    for (const side of SIDES) {
      c.sphere(head, 0xead3ad, 0.1 * side, 0.1, 0.19, 0.12, 0.13, 0.11);
      c.sphere(head, colour, 0.34 * side, 0.06, 0, 0.13, 0.14, 0.07);
      c.sphere(head, 0xdcc3a0, 0.35 * side, 0.06, 0.045, 0.08, 0.09, 0.04);
      this.limb(monkey, colour, [0.27 * side, 0.72, 0.02], [0.42 * side, 0.32, 0.16], 0.075);
      c.sphere(monkey, 0xead3ad, 0.43 * side, 0.28, 0.18, 0.09);
      c.sphere(monkey, colour, 0.19 * side, 0.1, 0.14, 0.13, 0.1, 0.21);
    }
    const tail = c.group(monkey, 0, 0.38, -0.2);
    const curl: Point[] = [
      [0, 0, 0],
      [0.2, -0.12, -0.3],
      [0.48, 0.1, -0.35],
      [0.5, 0.4, -0.3],
      [0.32, 0.42, -0.28],
    ];
    this.tube(tail, colour, curl, 0.05);
    return { wings: [], head, tail };
  }

  /** Food 0 is a bun, 1 are berries, any other is a leaf. */
  food(index: number): Group {
    const { c } = this;
    const food = new Group();
    if (index === 0) {
      c.sphere(food, 0xf0c558, 0, 0.16, 0, 0.32, 0.18, 0.26);
      c.sphere(food, 0xf6d774, 0, 0.23, 0, 0.24, 0.14, 0.19);
    } else if (index === 1) {
      for (let i = 0; i < 4; i++)
        c.sphere(food, 0xba7aa7, 0.14 * Math.cos((i * TAU) / 4), 0.13, 0.14 * Math.sin((i * TAU) / 4), 0.14);
      c.sphere(food, 0xba7aa7, 0, 0.32, 0, 0.14);
    } else {
      const leaf = c.group(food, 0, 0.13);
      leaf.rotation.z = 0.35;
      c.sphere(leaf, 0x80b873, 0, 0, 0, 0.36, 0.05, 0.2);
      c.box(leaf, 0x5d9362, 0, 0.05, 0, 0.6, 0.03, 0.04, 0.01);
    }
    return food;
  }

  plant(biome: Biome): Group {
    return this.tree(BIOME_PALETTES[biome].plant);
  }

  /** A tree with seven balls of leaves. */
  protected tree(leaves: number): Group {
    const { c } = this;
    const tree = new Group();
    const bark = 0x85674b;
    c.cylinder(tree, bark, 0, 0.7, 0, 0.1, 0.17, 1.4);
    this.limb(tree, bark, [0, 0.9, 0], [0.4, 1.45, 0.1], 0.06);
    this.limb(tree, bark, [0, 1, 0], [-0.38, 1.5, -0.1], 0.06);
    for (let k = 0; k < 7; k++) {
      const out = k === 0 ? 0 : 0.48;
      const x = out * Math.cos(2.4 * k);
      const z = out * Math.sin(2.4 * k);
      const colour = k % 2 ? leaves : 0x438760;
      c.sphere(tree, colour, x, 1.55 + 0.13 * (k % 3), z, 0.42, 0.34, 0.42);
    }
    return tree;
  }

  motif({ motif, biome }: WildlifeConfig): Group {
    const { water } = BIOME_PALETTES[biome];
    return this.scenery(motif, { ...EARTH, water, food: index => this.food(index) });
  }

  protected scenery(motif: Motif, surroundings: Surroundings): Group {
    const group = new Group();
    this.motifs[motif](group, surroundings);
    return group;
  }

  /** A whole station: its scenery, and the animal that waits there and that the map moves. */
  landmark(config: WildlifeConfig): Group {
    const animal = this.animal(config.animal, config.colors[1]);
    const turn = config.animal === 'toucan' ? BEAK_SEEN : TO_CHILD;
    return this.visited(this.motif(config), animal, ANIMAL_PLACES[config.motif], turn);
  }

  protected visited(landmark: Group, animal: Group, place = BESIDE, turn = TO_CHILD): Group {
    animal.position.set(...place);
    animal.rotation.y = turn;
    animal.scale.setScalar(0.55);
    landmark.add(animal);
    landmark.userData.animated = animal;
    landmark.userData.animalRestY = animal.position.y;
    return landmark;
  }

  private readonly motifs: Readonly<Record<Motif, (group: Group, surroundings: Surroundings) => void>> = {
    table: (group, { food: serve }) => {
      const { c } = this;
      c.box(group, 0xe2b47f, 0, 0.72, 0, 1.9, 0.14, 0.95, 0.06);
      for (const side of SIDES) c.box(group, 0xb78e66, 0.65 * side, 0.34, 0, 0.14, 0.68, 0.7, 0.05);
      for (let i = 0; i < 3; i++) {
        const food = serve(i);
        food.position.set(0.55 * (i - 1), 0.79, 0);
        food.scale.setScalar(0.5);
        group.add(food);
      }
    },
    pool: (group, { water, basin }) => {
      const { c } = this;
      c.cylinder(group, basin, 0, 0.22, 0, 1.1, 1.16, 0.44);
      c.cylinder(group, water, 0, 0.435, 0, 0.95, 0.95, 0.04);
      for (let i = 0; i < 6; i++) {
        const angle = (i * TAU) / 6;
        c.sphere(group, 0xe9dfc9, 1.04 * Math.cos(angle), 0.47, 1.04 * Math.sin(angle), 0.13, 0.08, 0.1);
      }
    },
    bridge: (group, { planks }) => {
      const { c } = this;
      const arch = (x: number) => 0.2 + 0.35 * Math.cos(x * 1.4);
      for (let i = 0; i < 6; i++) {
        const x = -0.85 + 0.34 * i;
        c.box(group, planks, x, arch(x), 0, 0.3, 0.09, 0.85, 0.03).rotation.z = -0.45 * Math.sin(x * 1.4);
      }
      for (const z of [-0.42, 0.42]) {
        for (const x of [-1.05, 1.05]) c.cylinder(group, 0x8f6d4c, x, 0.5, z, 0.06, 0.08, 1.05);
        const rail = (height: number, sag: number): Point[] => [
          [-1.05, height, z],
          [0, height + sag, z],
          [1.05, height, z],
        ];
        this.tube(group, 0xb78e66, rail(0.2, 0.42), 0.03);
        this.tube(group, 0xe6d2a8, rail(0.98, -0.14), 0.025);
      }
    },
    flower: group => {
      const { c } = this;
      c.cylinder(group, 0xc28f77, 0, 0.25, 0, 0.62, 0.45, 0.5);
      c.cylinder(group, 0x7a5a47, 0, 0.49, 0, 0.54, 0.54, 0.04);
      [0xec9fa8, 0xddb0d8, 0xf1c97a].forEach((petals, i) => {
        const x = 0.42 * (i - 1);
        const height = i === 1 ? 1.4 : 1.1;
        this.limb(group, 0x5d9362, [0.5 * x, 0.5, 0], [x, height, 0], 0.035);
        for (let k = 0; k < 5; k++) {
          const angle = (k * TAU) / 5 + TAU / 4;
          const petalX = x + 0.19 * Math.cos(angle);
          const petal = c.sphere(
            group,
            petals,
            petalX,
            height + 0.19 * Math.sin(angle),
            0.06,
            0.16,
            0.11,
            0.05,
          );
          petal.rotation.z = angle;
        }
        c.sphere(group, 0xf3d35c, x, height, 0.11, 0.09, 0.09, 0.06);
      });
    },
    perches: group => {
      const { c } = this;
      for (const x of [-0.95, 0.95]) c.cylinder(group, 0x8f6d4c, x, 0.65, 0, 0.07, 0.1, 1.3);
      this.limb(group, 0xa57d57, [-1.15, 1.25, 0], [1.15, 1.25, 0], 0.06);
      [0xc66c59, 0x69a15a, 0xc0a24c].forEach((colour, i) => {
        const parrot = this.animal('parrot', colour);
        parrot.position.set(0.6 * (i - 1), 1.28, 0);
        parrot.scale.setScalar(0.35);
        group.add(parrot);
      });
    },
    raft: group => {
      const { c } = this;
      for (let i = 0; i < 5; i++)
        this.limb(group, 0xa4774c, [-1.05, 0.14, 0.26 * (i - 2)], [1.05, 0.14, 0.26 * (i - 2)], 0.14);
      for (const x of [-0.82, 0.82]) c.box(group, 0x85603d, x, 0.31, 0, 0.13, 0.09, 1.4, 0.03);
      for (const x of [-0.45, 0, 0.45]) c.box(group, 0xd3a566, x, 0.36, 0, 0.38, 0.2, 0.44, 0.04);
      this.limb(group, 0xd9b98a, [-0.95, 0.39, 0.5], [0.95, 0.39, 0.54], 0.035);
      c.sphere(group, 0xd9b98a, -1.05, 0.39, 0.5, 0.2, 0.03, 0.1);
    },
  };
}
