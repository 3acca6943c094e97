// Toys that lie on the bench in the toy yard: crayons, a duck on wheels and a wooden elephant. They are clear of all
// controls.

import { ConeGeometry, type Group, type Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { BENCH_Y } from '../layout';
import { makerColor } from '../pieces';

const { PI } = Math;

type Toy = (kit: MeshKit, toy: Group) => void;
type Place = readonly [toy: Toy, x: number, z: number, turn: number, scale?: number];

/** Parts smaller than this, such as eyes, cast no shadow: it would not be seen. */
const SPECK = 0.3;
const EYE = 0x3b3f4a;

/** Painted eyes without a glint: the toys must not look like animals that answer a tap. */
function eyes(kit: MeshKit, toy: Object3D, x: number, y: number, z: number, size: number): void {
  for (const side of SIDES) ball(kit, toy, EYE, [side * x, y, z], size, 1.2 * size, 0.5 * size);
}

const crayons: Toy = (kit, toy) => {
  for (let k = 0; k < 5; k++) {
    const crayon = kit.group(toy, 0.24 * (k - 2), 0.075, 0.05 * ((3 * k) % 4));
    crayon.rotation.set(PI / 2, 0, 0.09 * (k - 2) + 0.05 * (k % 2));
    const colour = makerColor(k);
    kit.cylinder(crayon, colour, 0, 0, 0, 0.075, 0.075, 0.7);
    kit.cylinder(crayon, 0xfff0cf, 0, 0, 0, 0.079, 0.079, 0.36);
    kit.mesh(crayon, colour, new ConeGeometry(0.06, 0.15, 12).rotateX(PI), 0, -0.42, 0);
  }
};

/** A duck on wheels. */
const duck: Toy = (kit, toy) => {
  const yellow = 0xf6c945;
  const orange = 0xee8f3f;
  kit.box(toy, 0x63b3b4, 0, 0.17, 0, 0.44, 0.1, 0.74, 0.04);
  for (const side of SIDES)
    for (const end of SIDES) {
      kit.cylinder(toy, 0xe9776b, 0.24 * side, 0.13, 0.24 * end, 0.13, 0.13, 0.08).rotation.z = PI / 2;
      ball(kit, toy, 0xfff0cf, [0.285 * side, 0.13, 0.24 * end], 0.02, 0.05, 0.05);
    }
  ball(kit, toy, yellow, [0, 0.43, -0.03], 0.27, 0.24, 0.37, { far: true });
  ball(kit, toy, yellow, [0, 0.54, -0.36], 0.11, 0.1, 0.14).rotation.x = 0.7;
  ball(kit, toy, yellow, [0, 0.78, 0.2], 0.22);
  const beak = ball(kit, toy, orange, [0, 0.73, 0.43], 0.12, 0.045, 0.1);
  beak.rotation.x = 0.1;
  eyes(kit, toy, 0.1, 0.83, 0.385, 0.038);
  for (const side of SIDES) {
    ball(kit, toy, 0xffd968, [0.25 * side, 0.46, -0.06], 0.06, 0.14, 0.22).rotation.x = -0.25;
    ball(kit, toy, 0xf4a08c, [0.16 * side, 0.73, 0.36], 0.04, 0.03, 0.02);
  }
};

const elephant: Toy = (kit, toy) => {
  const blue = 0x8fb4dc;
  const light = 0xa9c8e8;
  ball(kit, toy, blue, [0, 0.46, -0.1], 0.33, 0.3, 0.4, { far: true });
  for (const side of SIDES) {
    for (const end of [-0.3, 0.12]) kit.cylinder(toy, blue, 0.19 * side, 0.15, end, 0.1, 0.12, 0.3);
    const ear = ball(kit, toy, light, [0.34 * side, 0.66, 0.22], 0.22, 0.24, 0.05);
    ear.rotation.y = -0.4 * side;
    ball(kit, toy, 0xf2b8c4, [0.35 * side, 0.65, 0.26], 0.14, 0.16, 0.03).rotation.y = -0.4 * side;
    ball(kit, toy, 0xf4a9a0, [0.17 * side, 0.56, 0.47], 0.05, 0.035, 0.02);
  }
  ball(kit, toy, blue, [0, 0.66, 0.27], 0.27, 0.26, 0.24);
  eyes(kit, toy, 0.12, 0.69, 0.485, 0.042);
  for (let k = 0; k < 5; k++)
    ball(kit, toy, k % 2 ? light : blue, [0, 0.56 - 0.09 * k, 0.5 + 0.035 * k], 0.085 - 0.007 * k);
  const blanket = turned(
    kit,
    toy,
    0xe9776b,
    [
      [0.345, 0],
      [0.345, 0.22],
    ],
    18,
  );
  blanket.rotation.x = PI / 2;
  blanket.position.set(0, 0.47, -0.25);
  blanket.scale.set(1, 1, 0.93);
};

const BESIDE: readonly Place[] = [
  [duck, -2.95, 2.2, 1.25, 1.1],
  [crayons, -3.8, 3.35, -0.5],
  [elephant, 3, 2.2, -1.2, 1.05],
];
/** In a game without tools the control stands beside the work, and the elephant farther out. */
const WITHOUT_TOOLS: readonly Place[] = [...BESIDE.slice(0, 2), [elephant, 4.55, 2.2, -1.2, 1.05]];
/** The places on tall screens, where there is more room in front of the work than beside it. */
const BEFORE: readonly Place[] = [
  [duck, -1.72, 5.22, 1.2, 0.64],
  [crayons, 0, 5.05, 0.3, 0.75],
  [elephant, 1.72, 5.22, -1.2, 0.64],
];

export function benchToys(kit: MeshKit, world: Object3D, portrait: boolean, withoutTools = false): void {
  const beside = withoutTools ? WITHOUT_TOOLS : BESIDE;
  for (const [toy, x, z, turn, scale = 1] of portrait ? BEFORE : beside) {
    const place = stands(kit.group(world, x, BENCH_Y, z));
    place.rotation.y = turn;
    place.scale.setScalar(scale);
    toy(kit, place);
    place.traverse(part => {
      if (part.scale.length() < SPECK) part.castShadow = false;
    });
  }
}
