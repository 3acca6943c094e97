// What stands still in the parlour: the summer shore behind it, the awning over it, and the counter with all that
// belongs on it.

import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  Group,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import type { Point } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import { stands } from '../kits/contactShadows';
import { ICE_CREAM_FLAVORS, type IceCreamFlavor } from '../playGameRules';
import { FLAVOR_COLORS, ingredient, makeCherry, SPRINKLE_COLORS } from './ingredients';
import { COUNTER_TOP, GROUND, type ParlourLayout } from './layout';
import type { ParlourShapes } from './shapes';

/**
 * Builds the fixed part of the scene in two calls: environment() for the surroundings and
 * worktop() for the counter and the things on it. Both add to the group they are given and take
 * sizes and places from the layout. Boxes and rods are placed by their centre, so an upper face
 * lies half a height above the given y. Scatter comes from sines and remainders of the loop index,
 * not from chance, so the scenery is the same each time. Touchable things stand in named groups
 * and get an anchor, through which the hit zones and the help hand find them.
 */
const { PI, sin, cos } = Math;

/**
 * Land, sea and flowers share a group so that one call can take their shadows away. Trees and
 * awning go straight into the parent and stay outside that call.
 */
export function environment(shapes: ParlourShapes, parent: Group, layout: ParlourLayout): void {
  const ground = new Group();
  parent.add(ground);
  makeLand(shapes, ground);
  makeSea(shapes, ground);
  makeFlowers(shapes, ground);
  // Without shadows, since nobody would miss that of a petal or an islet.
  withoutShadows(ground);
  makeTrees(shapes, parent);
  makeAwning(shapes, parent, layout);
}

function makeLand(shapes: ParlourShapes, parent: Object3D): void {
  // The lawn ends at z = -24 and the sand begins at -22.7, with its top at -0.04 against the
  // lawn's 0.01. The lawn therefore covers the overlap and no gap can open between them.
  shapes.box(parent, 0x6fac74, [0, GROUND.grass - 0.5, -3], [90, 1, 42]);
  shapes.box(parent, 0xe3c18c, [0, GROUND.grass - 0.55, -25.5], [130, 1, 5.6]);
  shapes.box(parent, 0xe9cb92, [0, GROUND.path - 0.1, -13], [2 * GROUND.pathHalfWidth, 0.2, 23]);
  for (let tuft = 0; tuft < 9; tuft++) {
    const x = (tuft - 4) * 4.3 + 1.2 * sin(5 * tuft);
    for (const lean of [-0.35, 0, 0.35]) {
      const at: Point = [x + lean * 0.5, 0.26, -23.4];
      const blade = shapes.farBall(parent, 0x86b978, at, 0.09, 0.42, 0.07);
      // Each blade is shifted to the side it leans to, so three of them open like a fan.
      blade.rotation.z = -lean;
    }
  }
  // The centre is 2.2 below zero and the half height 6.2, so a hill shows 4 units above the
  // ground.
  for (const side of [-1, 1]) shapes.ball(parent, 0x83ba7c, [side * 25, -2.2, -21], 15, 6.2, 7);
  for (let pebble = 0; pebble < 11; pebble++) {
    const side = pebble % 2 ? 1 : -1;
    const z = -6.4 - pebble * 1.65;
    const size = 0.16 + 0.05 * (pebble % 3);
    shapes.farBall(
      parent,
      0xcdb694,
      [side * (3 + 0.22 * sin(3 * pebble)), GROUND.path, z],
      size,
      size * 0.6,
      size * 0.8,
    );
  }
}

function makeSea(shapes: ParlourShapes, parent: Object3D): void {
  // The water reaches in to z = -26, under the sand that ends at -28.3. Its top, -0.07, is lower
  // than the sand's, so the sand's edge makes the waterline.
  shapes.box(parent, 0x3497bb, [0, GROUND.sea - 0.5, -110], [420, 1, 168]);
  const islets: Point[] = [
    [-34, 0, -86],
    [-15, 0, -104],
    [6, 0, -92],
    [25, 0, -110],
    [44, 0, -84],
  ];
  islets.forEach(([x, y, z], index) => {
    const size = 3.4 + 0.8 * (index % 3);
    shapes.farBall(parent, 0xdcc293, [x, y, z], size * 1.15, 0.5, size * 0.6);
    shapes.farBall(parent, 0x7fb48b, [x, y + 0.2, z], size, size * 0.42, size * 0.5);
    shapes.farBall(
      parent,
      0x8fc096,
      [x + size * 0.45, y + 0.2, z + 0.4],
      size * 0.5,
      size * 0.27,
      size * 0.4,
    );
  });
  for (let cloud = 0; cloud < 5; cloud++) {
    // The clouds stand at z = -118, behind the islets, and are flattened in depth.
    const [x, y] = [(cloud - 2) * 19 + 4 * sin(4 * cloud), 5.7 + 1.8 * (cloud % 3)];
    for (const [dx, size] of [
      [-3, 1.7],
      [0, 2.5],
      [3.2, 1.9],
    ]) {
      shapes.farBall(parent, 0xffffff, [x + dx, y + size * 0.25, -118], size * 1.35, size * 0.6, 1);
    }
  }
  for (let wave = 0; wave < 8; wave++) {
    // The remainder spreads the waves over 44 units: the first four lie at -22, -10.3, 1.4 and
    // 13.1, and the fifth starts again from the left at -19.2.
    const x = ((wave * 11.7) % 44) - 22;
    shapes.farBall(parent, 0x8fd0df, [x, GROUND.sea + 0.01, -31 - 3.6 * wave], 2.1, 0.035, 0.13);
  }
}

const CROWNS = [0x6fae78, 0x86bd7e, 0x9cca84, 0x79b58d, 0x5f9f74];

function makeTrees(shapes: ParlourShapes, parent: Object3D): void {
  const places = [
    [7.2, -9.5, 1],
    [10.8, -12.4, 1.15],
    [7.6, -15.2, 0.95],
    [12.6, -17.6, 1.2],
    [9.2, -20.4, 1],
  ];
  for (const side of [-1, 1]) {
    places.forEach(([x, z, size], index) => {
      const tree = new Group();
      // The right-hand row stands 0.5 further out, so the two sides are not exact mirror images.
      tree.position.set(side * (x + (side > 0 ? 0.5 : 0)), 0, z);
      // The parts below are measured in the tree's own group, so this one factor sizes trunk,
      // crowns and fruit together.
      tree.scale.setScalar(size);
      parent.add(tree);
      const trunk = 0x9a6f52;
      shapes.rod(tree, trunk, [0, 1.15, 0], 0.24, 2.3);
      shapes.tube(
        tree,
        trunk,
        [
          [0, 1.5, 0],
          [0.5, 2.1, 0.1],
          [0.95, 2.7, 0.1],
        ],
        0.1,
      );
      shapes.tube(
        tree,
        trunk,
        [
          [0, 1.7, 0],
          [-0.5, 2.2, 0],
          [-0.85, 2.8, 0],
        ],
        0.09,
      );
      const crowns: [number, number, number, number][] = [
        [0, 3.6, 0, 1.25],
        [1, 3, 0.2, 0.92],
        [-1, 3.05, 0.1, 0.95],
        [0.45, 4.35, -0.1, 0.85],
        [-0.5, 4.25, 0.15, 0.8],
      ];
      crowns.forEach(([cx, cy, cz, radius], part) => {
        shapes.farBall(
          tree,
          CROWNS[(part + index) % CROWNS.length],
          [cx, cy, cz],
          radius,
          radius * 0.92,
          radius,
        );
      });
      // Leaves this tree only, not the loop. The two nearest trees on each side bear fruit, the
      // first orange, the second red.
      if (index > 1) return;
      const fruits: Point[] = [
        [-0.7, 2.85, 0.95],
        [0.25, 3.3, 1.2],
        [1.15, 2.9, 1],
        [-0.2, 4.15, 0.95],
      ];
      for (const fruit of fruits) {
        shapes.farBall(tree, index ? 0xe4705f : 0xf2a04f, fruit, 0.17);
      }
    });
  }
}

function makeFlowers(shapes: ParlourShapes, parent: Object3D): void {
  const petals = [0xf2a7bd, 0xf6cf6b, 0xc3a9e2];
  for (let flower = 0; flower < 22; flower++) {
    const side = flower % 2 ? 1 : -1;
    // Keeps the stems between 3.95 and 5.45 from the middle, clear of the path's edge at 3.4.
    // Flower 3, for example, has a remainder of 0.69 and stands at x = 4.64.
    const x = side * (3.95 + ((flower * 0.73) % 1.5));
    const z = -5.6 - 0.78 * flower;
    shapes.farBall(parent, 0x6da06a, [x, 0.17, z], 0.03, 0.2, 0.03);
    for (let petal = 0; petal < 5; petal++) {
      const angle = (2 * PI * petal) / 5;
      const at: Point = [x + 0.1 * cos(angle), 0.36 + 0.05 * sin(angle), z + 0.1 * sin(angle)];
      // Colours repeat every three flowers and sides every two, so each side gets all three
      // colours.
      shapes.farBall(parent, petals[flower % 3], at, 0.085, 0.04, 0.085);
    }
    shapes.farBall(parent, 0xfff0b8, [x, 0.39, z], 0.06);
  }
}

const AWNING = { stripes: 12, depth: 18 };

function makeAwning(shapes: ParlourShapes, parent: Object3D, { awning }: ParlourLayout): void {
  const { x, height, z } = awning;
  // The cloth gives off some of its own colour, so it does not go dark where little light falls on
  // it.
  const glowing = (color: number, emissive: number, emissiveIntensity: number) =>
    new MeshStandardMaterial({ color, roughness: 0.85, emissive, emissiveIntensity });
  const pink = glowing(0xf0a7a6, 0xf0a7a6, 0.55);
  const cream = glowing(0xfff2d5, 0xfff2d5, 0.4);
  const cloth = sunlitCloth();
  for (const side of [-1, 1]) {
    shapes.rod(parent, 0xfff2d5, [side * x, height / 2, z], 0.17, height);
    shapes.rod(parent, 0xe8a78f, [side * x, 0.22, z], 0.36, 0.44);
  }
  shapes.box(parent, 0x80bdb5, [0, height - 0.02, z], [2 * x + 0.9, 0.26, 0.26]);
  // The cloth reaches 0.6 past the post centres on both sides. With x = 8, a stripe is 17.2 / 12,
  // about 1.43 wide.
  const width = (2 * x + 1.2) / AWNING.stripes;
  for (let stripe = 0; stripe < AWNING.stripes; stripe++) {
    // Despite its name this is the middle of the stripe: 5.5 widths left of centre for the first,
    // 5.5 right for the last.
    const left = (stripe - (AWNING.stripes - 1) / 2) * width;
    // The cloth starts 0.3 behind the posts and runs from there towards the viewer, overhead.
    const middle: Point = [left, height + 0.16, z - 0.3 + AWNING.depth / 2];
    const top = shapes.mesh(parent, cloth, 0, middle, [width, 0.1, AWNING.depth]);
    const scallop = shapes.rod(parent, 0, [left, height + 0.12, z - 0.32], width / 2, 0.1);
    // Stands the disc upright, so that its lower half hangs below the cloth as a scallop.
    scallop.rotation.x = PI / 2;
    // Replaces the materials made with the placeholder colour 0. Two materials serve all the
    // stripes, so a change to one shows on every second stripe.
    top.material = scallop.material = stripe % 2 ? cream : pink;
    // Their shadow would lie over the whole counter.
    top.castShadow = scallop.castShadow = false;
  }
}

/** The sun shines through the cloth, so its underside is as bright as the edge that faces the child. */
function sunlitCloth(): BufferGeometry {
  const cloth = new BoxGeometry();
  const { normal } = cloth.attributes;
  // A box keeps separate corners for each face, so every face can be given the same normal, +z.
  // This holds as long as the stripes are not rotated; they share this one geometry and differ in
  // size and place.
  for (let corner = 0; corner < normal.count; corner++) normal.setXYZ(corner, 0, 0, 1);
  return cloth;
}

export function worktop(shapes: ParlourShapes, parent: Group, layout: ParlourLayout): void {
  makeCounter(shapes, parent, layout);
  const { tubs, jars, wash, undo, serve } = layout;
  // Pairs flavours with places by index, so a new flavour also needs another x in both
  // arrangements.
  ICE_CREAM_FLAVORS.forEach((flavor, index) => {
    makeTub(shapes, parent, flavor, tubs.x[index], tubs.z, tubs.size);
  });
  makeJar(shapes, parent, 'cherry', jars.x[0], jars.z);
  makeJar(shapes, parent, 'sprinkles', jars.x[1], jars.z);

  const basin = place(parent, 'wash', wash.x, wash.z);
  // Half a cross-section as radius and height: out along the bottom, up the outer wall, over the
  // rim and down the inside to the axis. The gap between 0 and 0.14 in the middle is the thickness
  // of the floor.
  const bowl = [
    [0, 0],
    [0.44, 0],
    [0.6, 0.16],
    [0.68, 0.42],
    [0.6, 0.44],
    [0.5, 0.2],
    [0, 0.14],
  ] as const;
  shapes.mesh(basin, shapes.lathe(bowl), 0xabcac5);
  // At this height the inner wall has a radius of about 0.554, so water of 0.56 just meets it
  // without a gap.
  shapes.rod(basin, 0x9bd9dd, [0, 0.33, 0], 0.56, 0.04);
  const tap: Point[] = [
    [0.52, 0, -0.42],
    [0.52, 0.75, -0.42],
    [0.3, 0.98, -0.24],
    [0.08, 0.8, -0.06],
  ];
  shapes.tube(basin, 0x8fb5b0, tap, 0.07);
  // The anchor names must match those that iceCreamHelpTarget returns and the keys in proxies.ts.
  shapes.anchor('wash', basin, [0, 0.45, 0]);

  const plate = place(parent, 'undo', undo.x, undo.z);
  shapes.rod(plate, 0xe3be8f, [0, 0.035, 0], 0.72, 0.07);
  // The mat is as brown as the counter.
  shapes.ring(plate, 0xfffaee, 0, 0.07, 0, 0.69, 0.045);
  // Its top is at 0.08 against the mat's 0.07; at equal height the two faces would flicker.
  shapes.rod(plate, 0x3f9d9b, [0, 0.045, 0], 0.62, 0.07);
  // A group of its own lets the arrow turn while the plate stays put. In landscape the camera is
  // seen at atan2(5.65, 7.5), about 0.65 radians, and the arrow turns four fifths of that, about
  // 0.52.
  const arrow = new Group();
  arrow.position.y = 0.09;
  // At the side of the picture it would lean away from the child.
  arrow.rotation.y = -0.8 * Math.atan2(undo.x, layout.camera.position[2] - undo.z);
  plate.add(arrow);
  makeBackArrow(shapes, arrow);
  shapes.anchor('undo', plate, [0, 0.15, 0]);

  const mat = place(parent, 'serve', serve.x, serve.z);
  shapes.rod(mat, 0xf6d8a9, [0, 0.03, 0], 0.74, 0.06);
  shapes.ring(mat, 0xeec48c, 0, 0.06, 0, 0.62, 0.025);
  shapes.anchor('serve', mat, [0, 0.25, 0]);
}

function makeCounter(shapes: ParlourShapes, parent: Object3D, { counter }: ParlourLayout): void {
  const { width, depth, z } = counter;
  const front = z + depth / 2;
  shapes.box(parent, 0xe6a795, [0, 1, z], [width - 0.3, 2, depth - 0.3]);
  // The slab sticks out 0.15 beyond the body on every side and dips 0.05 into it, so no seam
  // shows.
  shapes.box(parent, 0xe4bd83, [0, COUNTER_TOP - 0.15, z], [width, 0.3, depth]);
  const grain = 0xd3a86d;
  for (let line = 0; line < 7; line++) {
    const at = z - depth / 2 + ((line + 0.5) * depth) / 7;
    const bend = 0.14 * sin(2.3 * line);
    // The ends stop at 0.46 of the width, short of the edge. With its centre 0.008 below the
    // surface and a radius of 0.016, the grain stands out by 0.008.
    const points = [-0.46, -0.2, 0.08, 0.3, 0.46].map(
      (part, index): Point => [part * width, COUNTER_TOP - 0.008, at + bend * sin(1.9 * index)],
    );
    shapes.tube(parent, grain, points, 0.016).castShadow = false;
  }
  for (let panel = 0; panel < 9; panel++) {
    const pitch = (width - 0.5) / 9;
    const x = (panel - 4) * pitch;
    // The panels stand 0.1 in front of the body but 0.05 behind the slab's edge, and end at 1.9,
    // just under the slab.
    shapes.box(parent, panel % 2 ? 0xf0b8a4 : 0xe39f8d, [x, 0.98, front - 0.12], [pitch * 0.92, 1.84, 0.14]);
  }
}

/** Makes a thing on the counter that the child can touch. It keeps a mesh of its own. */
function place(parent: Object3D, name: string, x: number, z: number): Group {
  const group = stands(new Group());
  // makeTub and makeJar reuse this name for the anchor, so renaming a group also renames its hit
  // zone.
  group.name = name;
  // The origin lies on the counter's surface, so the parts' heights count from there.
  group.position.set(x, COUNTER_TOP, z);
  parent.add(group);
  return group;
}

function makeTub(
  shapes: ParlourShapes,
  parent: Object3D,
  flavor: IceCreamFlavor,
  x: number,
  z: number,
  size: number,
) {
  const tub = place(parent, `flavor-${flavor}`, x, z);
  // Scales the picture along with the tub, as it is a child of it.
  tub.scale.setScalar(size);
  const color = FLAVOR_COLORS[flavor];
  shapes.box(tub, 0xc5ded4, [0, 0.24, 0], [1.62, 0.48, 1.42]);
  shapes.box(tub, 0x4f9a96, [0, 0.46, 0], [1.7, 0.1, 1.5]);
  // The filling rises to 0.54, above the rim's 0.51, so the rim does not hide it.
  shapes.box(tub, color, [0, 0.47, 0], [1.46, 0.14, 1.26]);
  shapes.ball(tub, color, [-0.34, 0.5, -0.12], 0.36, 0.2, 0.34);
  shapes.ball(tub, color, [0.32, 0.5, -0.2], 0.38, 0.24, 0.34);
  shapes.ball(tub, color, [0.04, 0.5, 0.16], 0.42, 0.17, 0.32);
  const picture = new Group();
  picture.position.set(0, 0.25, 0.86);
  // Tips the picture's face up, towards the camera above the counter.
  picture.rotation.x = -0.25;
  picture.scale.setScalar(0.67);
  tub.add(picture);
  ingredient(shapes, picture, flavor);
  shapes.anchor(tub.name, tub, [0, 0.55, 0]);
}

function makeJar(
  shapes: ParlourShapes,
  parent: Object3D,
  topping: 'cherry' | 'sprinkles',
  x: number,
  z: number,
) {
  const jar = place(parent, `topping-${topping}`, x, z);
  const cherries = topping === 'cherry';
  const body = cherries ? 0xc5e0d5 : 0xf0cc8c;
  shapes.rod(jar, body, [0, 0.24, 0], 0.6, 0.48);
  shapes.ring(jar, 0xfff2d5, 0, 0.48, 0, 0.58, 0.06);
  if (cherries) {
    for (const [left, front] of [
      [-0.24, 0.1],
      [0.24, 0.12],
      [0, -0.2],
    ]) {
      const cherry = new Group();
      // With a radius of 0.23 the cherries reach down to 0.35 and so sit partly sunk in the jar,
      // whose top is at 0.48.
      cherry.position.set(left, 0.58, front);
      jar.add(cherry);
      makeCherry(shapes, cherry, 0.23);
    }
  } else {
    shapes.rod(jar, 0xfbe3b4, [0, 0.46, 0], 0.54, 0.06);
    for (let stick = 0; stick < 8; stick++) {
      const angle = 2.4 * stick;
      // Four distances from 0.1 to 0.46 repeat while the angle runs on. Sticks 0 and 4 share a
      // distance but lie almost opposite each other.
      const reach = 0.1 + 0.12 * (stick % 4);
      const at: Point = [reach * cos(angle), 0.52, reach * sin(angle)];
      shapes.box(jar, SPRINKLE_COLORS[stick % 3], at, [0.07, 0.07, 0.22]).rotation.y = angle;
    }
  }
  shapes.anchor(jar.name, jar, [0, 0.65, 0]);
}

/**
 * The arrow for undo: it bends over the top to the left, where its head points at the child. It is long, since it is
 * seen at a slant.
 */
function makeBackArrow(shapes: ParlourShapes, parent: Object3D): void {
  const cream = 0xfffaee;
  const arc = Array.from({ length: 10 }, (_, index): Point => {
    // Runs from the tail at the front right, over the far side, to the left end at x = -0.29. The
    // arrow lies flat, so up in the drawing is -z.
    const angle = -0.9 + (index / 9) * (PI + 0.9);
    return [0.08 + 0.37 * cos(angle), 0, -0.06 - 0.45 * sin(angle)];
  });
  shapes.tube(parent, cream, arc, 0.095);
  // Three sides make the cylinder a triangular prism. Three.js puts its first corner at +z, so the
  // tip points at the viewer, and its x must stay that of the arc's end.
  const head = new CylinderGeometry(0.27, 0.27, 0.15, 3);
  shapes.mesh(parent, head, cream, [-0.29, 0, 0.1]);
}
