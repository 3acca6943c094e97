// The view from a studio's windows: a bay with sails under a rainbow, hills with a red-roofed house, and a balloon. It
// is a painted picture far behind the garden, which the haze does not cover.

import {
  BufferAttribute,
  type BufferGeometry,
  CircleGeometry,
  Color,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  RingGeometry,
} from 'three';
import { type MeshKit, paintVertexColors } from '../../../../world/kit/meshKit';

const { PI } = Math;

const AT = { z: -30, horizon: 2.7 };
const RAINBOW = [0xf08a7c, 0xf7b267, 0xf6dc82, 0x93cf95, 0x7fb9e6, 0xb39ddb];

export function windowView(kit: MeshKit, world: Object3D): void {
  const paint = new MeshBasicMaterial({ vertexColors: true, fog: false, toneMapped: false });
  const picture = kit.group(world, 0, 0, AT.z);
  let layer = 0;
  const add = (geometry: BufferGeometry, colour: number, x: number, y: number) => {
    layer += 0.02;
    const part = kit.mesh(picture, colour, paintVertexColors(geometry, colour), x, y, layer);
    part.material = paint;
    return part;
  };
  const dot = (colour: number, x: number, y: number, rx: number, ry = rx) =>
    add(new CircleGeometry(1, 28), colour, x, y).scale.set(rx, ry, 1);
  const board = (colour: number, x: number, y: number, width: number, height: number) =>
    add(new PlaneGeometry(width, height), colour, x, y);
  const triangle = (colour: number, x: number, y: number, width: number, height: number) => {
    const part = add(new CircleGeometry(1, 3, PI / 2), colour, x, y);
    part.scale.set(width / 1.73, height / 1.5, 1);
  };

  sky(board(0xffffff, 0, 6, 44, 14).geometry);
  RAINBOW.forEach((colour, k) => {
    const radius = 9.6 - 0.42 * k;
    add(new RingGeometry(radius - 0.43, radius, 48, 1, 0, PI), colour, 1.5, -2.9);
  });
  for (const [x, y, size] of CLOUDS) {
    dot(0xffffff, x, y, 1.1 * size, 0.42 * size);
    dot(0xffffff, x - 0.5 * size, y + 0.25 * size, 0.55 * size, 0.45 * size);
    dot(0xffffff, x + 0.3 * size, y + 0.38 * size, 0.65 * size, 0.55 * size);
  }
  board(0x4fb3cf, 0, AT.horizon - 2.5, 44, 5);
  board(0x86d3e0, 0, AT.horizon - 0.5, 44, 0.12);
  dot(0x7fb6a0, -12, AT.horizon - 0.1, 4.5, 1);
  dot(0x8fc4a2, 13.5, AT.horizon - 0.1, 5, 1.3);
  board(0x4fb3cf, 0, AT.horizon - 1.05, 44, 1.9);
  for (const [x, y, sail] of SAILS) {
    triangle(0xfffaf0, x - 0.25, y + 0.6, 0.7, 1.2);
    triangle(sail, x + 0.34, y + 0.5, 0.5, 0.9);
    dot(0xb5654a, x, y, 0.75, 0.16);
  }
  dot(0x8fc86a, -10, -1.6, 9, 3.5);
  dot(0x7dba5e, 9, -2, 10, 3.9);
  dot(0x9ad274, -1, -2.6, 8, 3.2);
  for (let k = 0; k < 26; k++) {
    const x = -12.5 + k;
    dot([0xf08a7c, 0xfff2c8, 0xf6c95f, 0xc39be0][k % 4], x, 0.1 + 0.5 * Math.sin(2.3 * k), 0.13);
  }
  board(0xfff3d9, 6.3, 2.2, 1.5, 1.1);
  triangle(0xe0685c, 6.3, 3.05, 2.1, 0.95);
  board(0x4f8fa8, 6.3, 2, 0.35, 0.65);
  for (const [x, y, colour] of BALLOONS) {
    dot(colour, x, y, 0.72, 0.8);
    dot(0xfff2c8, x, y, 0.28, 0.8);
    triangle(colour, x, y - 0.74, -0.66, -0.5);
    board(0xb07a4c, x, y - 1.15, 0.3, 0.22);
  }
  for (const part of picture.children) Object.assign(part, { castShadow: false, receiveShadow: false });
}

const CLOUDS = [
  [-13, 5.9, 1.1],
  [-3.6, 6.1, 1],
  [10.6, 5.8, 1.2],
] as const;
const SAILS = [
  [-5.2, 1.9, 0xf08a7c],
  [2.6, 2.2, 0xf6c95f],
  [12, 1.8, 0x7fb9e6],
] as const;
const BALLOONS = [
  [-9.2, 5.2, 0xf08a7c],
  [4.2, 5.7, 0xf2a94f],
] as const;

/** Colours the sky: the higher, the deeper blue. */
function sky(geometry: BufferGeometry): void {
  const { position } = geometry.attributes;
  const colours = new Float32Array(3 * position.count);
  const [low, high] = [new Color(0xe3f4f7), new Color(0x6dbbe8)];
  for (let i = 0; i < position.count; i++) (position.getY(i) > 0 ? high : low).toArray(colours, 3 * i);
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
}
