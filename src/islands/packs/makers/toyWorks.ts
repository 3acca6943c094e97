// The finished works of Toybox Town, each with the parts that move.

import { Shape, Vector3 } from 'three';
import { type Point, rodBetween, turned } from '../../../world/kit/drawn';
import { SIDES } from '../../../world/kit/shapes';
import {
  BLUE,
  CORAL,
  castleBlock,
  castleRoof,
  kiteRibbon,
  kiteSpar,
  MAKER_COLORS,
  MAKER_PALETTE,
  PURPLE,
  PUZZLE_PIECE_LAYOUT,
  puzzlePiece,
  robotButton,
  thin,
  type WorkBuilder,
} from './pieces';

const { cream, wood, darkWood, linen, slate, brass } = MAKER_PALETTE;

export const train: WorkBuilder = (kit, root) => {
  for (let i = -2; i <= 2; i++) kit.box(root, wood, 0.7 * i, -0.65, 0, 0.2, 0.1, 1.1, 0.03);
  for (const z of [-0.35, 0.35]) kit.box(root, slate, 0, -0.53, z, 3.5, 0.08, 0.07, 0.02);
  kit.box(root, CORAL, -0.35, -0.07, 0, 1.65, 0.6, 0.85, 0.1);
  kit.cylinder(root, BLUE, -0.75, 0.37, 0, 0.38, 0.38, 0.95).rotation.z = Math.PI / 2;
  kit.box(root, CORAL, 0.38, 0.38, 0, 0.58, 0.95, 0.85, 0.08);
  kit.box(root, cream, 0.38, 0.93, 0, 0.76, 0.16, 1, 0.05);
  kit.box(root, 0x8ec9d8, 0.38, 0.55, 0.42, 0.32, 0.32, 0.05, 0.02);
  kit.cylinder(root, brass, -1, 0.84, 0, 0.17, 0.1, 0.38);
  kit.box(root, PURPLE, 1.2, -0.07, 0, 0.75, 0.55, 0.8, 0.08);
  kit.box(root, slate, 0.65, -0.24, 0, 0.5, 0.08, 0.14);
  for (const x of [1, 1.4]) kit.cylinder(root, slate, x, -0.35, 0, 0.14, 0.14, 0.9).rotation.x = Math.PI / 2;
  return [-0.9, -0.35, 0.4].flatMap(x =>
    [-0.46, 0.46].map(z => {
      const wheel = kit.cylinder(root, brass, x, -0.37, z, 0.24, 0.24, 0.13);
      wheel.rotation.x = Math.PI / 2;
      return wheel;
    }),
  );
};

export const blocks: WorkBuilder = (kit, root) => {
  kit.box(root, 0xa2c88a, 0, -1.1, 0, 3.3, 0.22, 1.55, 0.08);
  return [2, 3, 2].map((count, tower) => {
    const x = 0.84 * (tower - 1);
    for (let row = 0; row < count; row++) {
      const block = castleBlock(kit, root, MAKER_COLORS[(tower + row) % 3]);
      block.name = `castle-block-${tower}-${row}`;
      block.position.set(x, -0.7 + 0.57 * row, 0);
    }
    const top = -0.395 + 0.57 * count;
    const roof = castleRoof(kit, root);
    roof.name = `castle-roof-${tower}`;
    roof.position.set(x, top - 0.3, 0);
    kit.cylinder(root, wood, x, top + 0.25, 0, 0.02, 0.025, 0.5);
    const flag = kit.group(root, x, top + 0.38);
    flag.name = `castle-flag-${tower}`;
    kit.box(flag, MAKER_COLORS[tower], 0.19, 0, 0, 0.38, 0.22, 0.03, 0.01);
    flag.scale.x = 0.04;
    return flag;
  });
};

export const puzzle: WorkBuilder = (kit, root) => {
  kit.box(root, wood, 0, 0, -0.2, 2.9, 2.4, 0.3, 0.1);
  kit.box(root, cream, 0, 0, 0, 2.65, 2.15, 0.1, 0.04);
  const holders = PUZZLE_PIECE_LAYOUT.map(([x, y], piece) => {
    const holder = kit.group(root, x, y, 0.12);
    holder.name = `hinged-puzzle-piece-${piece}`;
    holder.rotation.z = ((piece % 4) * Math.PI) / 2;
    puzzlePiece(kit, holder, piece, MAKER_COLORS[piece]);
    return holder;
  });
  kit.eyes(root, 0.97, 0.87, 0.33, 0.09, 0.035);
  kit.cone(root, CORAL, 1.15, 0.65, 0.34, 0.12, 0.3).rotation.z = -Math.PI / 2;
  kit.sphere(root, cream, -0.25, 0.15, 0.48, 0.52, 0.29, 0.1);
  return holders;
};

export const robot: WorkBuilder = (kit, root) => {
  kit.box(root, BLUE, 0, -0.35, 0, 1.25, 1.15, 0.65, 0.14);
  kit.box(root, cream, 0, 0.7, 0, 1.45, 0.9, 0.75, 0.16);
  kit.cylinder(root, slate, 0, 0.24, 0, 0.25, 0.25, 0.1);
  kit.box(root, slate, 0, 0.72, 0.36, 1.15, 0.6, 0.08, 0.04);
  for (const x of [-0.3, 0.3]) kit.sphere(root, BLUE, x, 0.77, 0.47, 0.12, 0.12, 0.08);
  kit.box(root, brass, 0, 0.54, 0.42, 0.34, 0.07, 0.05, 0.02);
  kit.cylinder(root, brass, 0, 1.32, 0, 0.03, 0.04, 0.4);
  kit.sphere(root, CORAL, 0, 1.57, 0, 0.12);
  for (const x of [-0.45, 0.45]) {
    kit.box(root, slate, x, -1.08, 0, 0.26, 0.4, 0.3, 0.05);
    kit.box(root, PURPLE, x, -1.32, 0.08, 0.4, 0.18, 0.55, 0.07);
  }
  kit.box(root, wood, 0, -0.65, 0.645, 0.9, 0.06, 0.66, 0.02);
  for (let i = 0; i < 3; i++) {
    const socket = kit.group(root, 0.3 * (i - 1), -0.2, 0.35);
    socket.name = `robot-button-${i}`;
    kit.torus(socket, brass, 0, 0, 0, 0.12, 0.025);
    robotButton(kit, socket, MAKER_COLORS[i]).position.z = 0.03;
  }
  return SIDES.map(side => {
    kit.cylinder(root, slate, 0.68 * side, -0.15, 0, 0.1, 0.1, 0.16).rotation.z = Math.PI / 2;
    const arm = kit.group(root, 0.45 * 1.85 * side, -0.15);
    kit.box(arm, brass, 0, 0, 0, 0.22, 0.7, 0.3, 0.07);
    kit.sphere(arm, CORAL, 0, -0.4, 0, 0.2);
    return arm;
  });
};

export const marble: WorkBuilder = (kit, root) => {
  for (const x of [-1.1, 1.1]) {
    kit.box(root, darkWood, x, -0.44, -0.8, 0.13, 3.58, 0.13, 0.04).name = 'marble-support-post';
    kit.box(root, darkWood, x, -2.2, -0.6, 0.24, 0.12, 0.9, 0.04).name = 'marble-support-foot';
  }
  const ramps = [0.8, -0.3, -1.4].map((y, i) => {
    kit.box(root, darkWood, 0, y, -0.8, 2.2, 0.1, 0.1, 0.03).name = 'marble-support-crossbar';
    kit.cylinder(root, darkWood, 0, y, -0.4, 0.08, 0.08, 0.8).rotation.x = Math.PI / 2;
    const ramp = kit.group(root, 0, y);
    ramp.name = `marble-ramp-${i}`;
    ramp.rotation.z = i === 1 ? 0.18 : -0.18;
    kit.box(ramp, MAKER_COLORS[i], 0, 0, 0, 2.45, 0.15, 0.6, 0.05);
    for (const z of [-0.32, 0.32]) kit.box(ramp, linen, 0, 0.08, z, 2.45, 0.2, 0.05, 0.02);
    return ramp;
  });
  const cup = kit.group(root, 1.25, -0.8);
  cup.name = 'marble-catch-cup';
  turned(kit, cup, PURPLE, [
    [0, -1.42],
    [0.4, -1.42],
    [0.47, -1.075],
    [0.42, -1.075],
    [0.35, -1.37],
    [0, -1.37],
  ]);
  const [along, above] = [-1.12, 0.275];
  const tilt = -0.18;
  const ball = kit.sphere(
    root,
    brass,
    Math.cos(tilt) * along - Math.sin(tilt) * above,
    0.8 + Math.sin(tilt) * along + Math.cos(tilt) * above,
    0,
    0.2,
  );
  ball.name = 'rolling-marble';
  return [...ramps, ball];
};

const KITE_SCALE = 0.9;
const LINE_SEGMENTS = 16;

export const kite: WorkBuilder = (kit, root) => {
  const stand = kit.group(root, 0, -1.8, -0.25);
  kit.box(stand, darkWood, 0, 0, 0, 1.5, 0.16, 0.9, 0.05);
  kit.cylinder(stand, darkWood, 0, 1.65, 0, 0.05, 0.07, 3.3);
  kit.box(stand, brass, 0, 3.14, 0.1, 0.14, 0.12, 0.26, 0.03);

  const flyer = kit.group(root);
  flyer.name = 'tethered-kite';
  flyer.scale.setScalar(KITE_SCALE);
  const sail = kit.group(flyer, 0, 0.3);
  const corners = [
    [0, 1.2],
    [0.85, 0],
    [0, -1.2],
    [-0.85, 0],
  ];
  corners.forEach(([x, y], panel) => {
    const [nextX, nextY] = corners[(panel + 1) % 4];
    const outline = new Shape().moveTo(0, 0).lineTo(x, y).lineTo(nextX, nextY).closePath();
    kit.mesh(sail, MAKER_COLORS[panel], thin(outline, 0.055), 0, 0, 0);
  });
  for (const crosswise of [0, 1]) kiteSpar(kit, sail, crosswise).position.z = 0.1;
  kit.cylinder(flyer, linen, 0, -1.23, 0, 0.014, 0.014, 1.13);
  for (let r = 0; r < 3; r++)
    kiteRibbon(kit, flyer, MAKER_COLORS[r]).position.set(0.1 * Math.sin(r), -0.86 - 0.3 * r, 0.05);
  kit.torus(flyer, darkWood, 0, 0.3, 0.15, 0.05, 0.015);

  const reel = kit.group(root, -1.05, -1.5, 0.75);
  kit.box(root, darkWood, -1.05, -1.76, 0.75, 0.5, 0.14, 0.6, 0.04);
  kit.cylinder(reel, linen, 0, 0, 0, 0.22, 0.22, 0.3).rotation.x = Math.PI / 2;
  for (const z of [-0.18, 0.18])
    kit.cylinder(reel, darkWood, 0, 0, z, 0.27, 0.27, 0.05).rotation.x = Math.PI / 2;

  const from = new Vector3(-1.05, -1.5, 0.94);
  const to = new Vector3(0, 0.3, 0.15).multiplyScalar(KITE_SCALE);
  const linePoint = (k: number): Point => {
    const { x, y, z } = from.clone().lerp(to, k);
    return [x, y - 0.14 * Math.sin(Math.PI * k), z];
  };
  const line = Array.from({ length: LINE_SEGMENTS }, (_, s) => {
    const segment = rodBetween(
      kit,
      root,
      linen,
      linePoint(s / LINE_SEGMENTS),
      linePoint((s + 1) / LINE_SEGMENTS),
      0.013,
    );
    segment.name = 'kite-tether';
    return segment;
  });
  return [flyer, reel, ...line];
};
