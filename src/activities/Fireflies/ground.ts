// What the grove stands on: the mossy ground, the hills behind, the winding path, and the pebbles between the
// lanterns that light up behind each friend who is home.

import {
  CatmullRomCurve3,
  Color,
  Float32BufferAttribute,
  type Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  RingGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { ball, type Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedMaterial } from '../kits/mergeScenery';

const { sin, cos } = Math;
const GROUND = { colour: 0x29483c, radius: 140, middle: [0, 0, -20], clearing: 1 } as const;
const HILLS = [
  [0x365646, -16, -42, 22, 4.4],
  [0x3b6050, 23, -52, 26, 6],
] as const;
const STEPS = 42;
const STONES = [0x73796b, 0x687063, 0x687063];
const PEBBLES = 5;
const PEBBLE = { dark: 0x98a694, lit: 0xe3c782, glow: 0.55 };

/** The way past all lanterns, from the child into the wood. */
function pathCurve(lanterns: readonly Point[]): CatmullRomCurve3 {
  return new CatmullRomCurve3([[0, 0, 12], ...lanterns, [0, 0, -35]].map(([x, , z]) => new Vector3(x, 0, z)));
}

/** Moss, lighter where the path runs. */
export function ground(stage: ActivityStage, lanterns: readonly Point[]): void {
  const way = pathCurve(lanterns).getPoints(2 * STEPS);
  const geometry = new RingGeometry(0, GROUND.radius, 64, 44);
  const { position } = geometry.attributes;
  const colour = new Color(GROUND.colour);
  const colours: number[] = [];
  for (let i = 0; i < position.count; i++) {
    // The rings lie close together where the child looks.
    const far = Math.hypot(position.getX(i), position.getY(i)) / GROUND.radius;
    const [x, y] = [position.getX(i) * far, position.getY(i) * far];
    position.setXY(i, x, y);
    let toPath = Number.POSITIVE_INFINITY;
    for (const point of way)
      toPath = Math.min(toPath, Math.hypot(point.x - x, GROUND.middle[2] - y - point.z));
    // Far away there are no patches: they would look like waves.
    const near = Math.max(0, 1 - toPath / 14);
    const patches = near * (0.13 * sin(0.9 * x + 1.7 * sin(0.5 * y)) + 0.11 * sin(0.7 * y - 0.8 * x));
    const clearing = Math.exp(-((toPath / 5) ** 2));
    const moss = 1 + patches + GROUND.clearing * clearing;
    // The trodden path has warmer colours.
    colours.push(
      colour.r * moss * (1 + 0.5 * clearing),
      colour.g * moss * (1 + 0.12 * clearing),
      colour.b * moss,
    );
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 3));
  const mesh = new Mesh(geometry, paintedMaterial(stage));
  mesh.position.set(...GROUND.middle);
  mesh.rotation.x = -Math.PI / 2;
  mesh.receiveShadow = true;
  stage.root.add(mesh);
}

export function hills(stage: ActivityStage, parent: Object3D): void {
  for (const [colour, x, z, width, height] of HILLS) {
    const hill = ball(stage, parent, colour, [x, -0.6, z], width, height, 0.5 * width);
    hill.castShadow = false;
  }
}

export function path(stage: ActivityStage, parent: Object3D, lanterns: readonly Point[]): void {
  const curve = pathCurve(lanterns);
  const dome = new SphereGeometry(1, 14, 4, 0, 2 * Math.PI, 0, Math.PI / 2);
  for (let step = 0; step < STEPS; step++) {
    const { x, z } = curve.getPoint(step / (STEPS - 1));
    const size = 0.72 + 0.1 * sin(5 * step);
    const at: Point = [x + 0.12 * sin(3 * step), 0, z];
    const stone = stage.mesh(parent, STONES[step % 3], dome, ...at);
    stone.scale.set(size, 0.085, 0.76 * size);
    stone.rotation.y = 1.7 * step;
    stone.castShadow = false;
  }
}

/** Five pebbles from each lantern to the next. */
export function trail(stage: ActivityStage, lanterns: readonly Point[]): Group[] {
  return lanterns.slice(1).map(([toX, , toZ], index) => {
    const [x, , z] = lanterns[index];
    const group = stage.worldGroup();
    for (let pebble = 1; pebble <= PEBBLES; pebble++) {
      const part = pebble / (PEBBLES + 1);
      const at: Point = [x + (toX - x) * part, 0.12, z + (toZ - z) * part];
      ball(stage, group, PEBBLE.dark, at, 0.19 + 0.02 * cos(4 * pebble), 0.08, 0.15, {
        far: true,
      }).castShadow = false;
    }
    mergeStaticMeshes(stage, group, [], new MeshStandardMaterial({ color: 0xffffff }));
    return group;
  });
}

export function lightPebbles(group: Group, lit: boolean): void {
  const { material } = group.children[0] as Mesh<Mesh['geometry'], MeshStandardMaterial>;
  const colour = lit ? PEBBLE.lit : PEBBLE.dark;
  material.color.set(colour);
  material.emissive.set(colour);
  material.emissiveIntensity = lit ? PEBBLE.glow : 0;
}
