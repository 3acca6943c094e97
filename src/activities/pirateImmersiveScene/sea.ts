// The sea with its glittering waves, and all that lies far out: islands, clouds, the sun, the lighthouse.

import {
  AdditiveBlending,
  BufferAttribute,
  ConeGeometry,
  DoubleSide,
  type Group,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
} from 'three';
import { ball, type Point, taperedRod } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';
import { WATER_LEVEL } from '../pirateSailing';
import { SHIP } from './colors';

const { PI, abs, cos, hypot, sin } = Math;
const WAVES = 56;
/** Where the lighthouse's lamp is. */
const LAMP = { x: 14, y: 6.7, z: -67 };
const BEAM = { length: 18, radius: 2.8, opacity: 0.42 };
const TO_VIEWER = { x: -14, z: 79 };

export function makeSea(stage: ActivityStage): Group {
  const water = stage.box(stage.root, 0x3f9db3, 0, WATER_LEVEL - 0.25, -60, 240, 0.5, 240, 0);
  water.castShadow = false;
  const waves = stage.worldGroup();
  for (let wave = 0; wave < WAVES; wave++) {
    const streak = stage.worldGroup(
      ((7.19 * wave) % 70) - 35,
      WATER_LEVEL + 0.015,
      -5 - ((5.37 * wave) % 100),
    );
    streak.rotation.y = (wave % 3) * 0.13;
    waves.add(streak);
    const size = 0.5 + 0.27 * (wave % 5);
    const light = wave % 3 === 0 ? 0xc9ebe5 : 0xa4dce0;
    glint(stage, streak, light, [0, 0, 0], [1.5 * size, 0.018, 0.09 * size]);
    glint(stage, streak, 0x8ccfd7, [0.8 * size, 0, 0.16 * size], [size, 0.016, 0.08 * size]);
  }
  mergeStaticMeshes(stage, waves);
  return withoutShadows(waves);
}

/** A ball so flat that it needs few corners. */
function glint(stage: ActivityStage, parent: Group, colour: number, [x, y, z]: Point, size: Point): void {
  stage.mesh(parent, colour, new SphereGeometry(1, 10, 2), x, y, z).scale.set(...size);
}

export function makeHorizon(stage: ActivityStage): void {
  const far = stage.worldGroup();
  island(stage, far, -30, -69, 12);
  island(stage, far, 31, -82, 16);
  island(stage, far, -8, -115, 12);
  lighthouse(stage, far);
  mergeStaticMeshes(stage, far);
  withoutShadows(far);
  makeSky(stage);
}

/** Clouds and sun shine by themselves, and no haze dims them, so that no side of them is grey. */
function makeSky(stage: ActivityStage): void {
  const sky = stage.worldGroup();
  for (let cloud = 0; cloud < 7; cloud++) {
    const [x, y, z] = [-54 + 18 * cloud, 18 + 3 * (cloud % 3), -82 - 23 * (cloud % 2)];
    for (const [dx, dy, size] of [
      [-3.2, -0.4, 2],
      [-0.6, 0.5, 2.9],
      [2.3, 0.1, 2.4],
      [4.6, -0.5, 1.5],
    ]) {
      ball(stage, sky, 0xf4f0d9, [x + dx, y + dy, z], 1.35 * size, 0.62 * size, size, { far: true });
    }
  }
  mergeStaticMeshes(stage, sky, [], Object.assign(paintedGlow(stage, 0x93949a), { fog: false }));
  const sun = new Mesh(new SphereGeometry(7, 32, 20), new MeshBasicMaterial({ color: 0xffedbc, fog: false }));
  sun.position.set(-34, 29, -110);
  sky.add(sun);
  withoutShadows(sky);
}

function island(stage: ActivityStage, parent: Group, x: number, z: number, size: number): void {
  ball(stage, parent, 0xf0d19a, [x, WATER_LEVEL - 0.1, z], 1.12 * size, 0.55, 0.5 * size);
  ball(stage, parent, 0x8ebfa7, [x - 0.25 * size, WATER_LEVEL, z], 0.62 * size, 0.3 * size, 0.36 * size);
  ball(stage, parent, 0x74aa9a, [x + 0.38 * size, WATER_LEVEL, z - 0.5], 0.46 * size, 0.2 * size, 0.3 * size);
  for (const palm of [-1, 0, 1]) {
    const foot = { x: x + 0.4 * size * palm, y: 0.17 * size - 1.3 * abs(palm), z: z + 0.25 * size };
    const top = { x: foot.x + 0.7, y: foot.y + 3.6, z: foot.z };
    taperedRod(stage, parent, 0xa98560, [foot.x, foot.y - 1.6, foot.z], [top.x, top.y, top.z], 0.17);
    for (let leaf = 0; leaf < 4; leaf++) {
      const side = leaf < 2 ? -1 : 1;
      const reach = leaf % 2 ? 0.7 : 1.25;
      const colour = leaf % 2 ? 0x5d9986 : 0x6fa58a;
      const at = [top.x + side * reach, top.y + (leaf % 2 ? 0.42 : -0.1), top.z] as const;
      ball(stage, parent, colour, at, 1.05, 0.24, 0.5, { far: true }).rotation.z =
        -side * (leaf % 2 ? -0.3 : 0.45);
    }
  }
}

function lighthouse(stage: ActivityStage, parent: Group): void {
  const { x, z } = LAMP;
  ball(stage, parent, 0xb4bfb2, [x, WATER_LEVEL, z], 3.1, 1.1, 2.2);
  ball(stage, parent, 0xa3b1a6, [x + 1.9, WATER_LEVEL, z + 0.8], 1.5, 0.7, 1.1);
  const radiusAt = (height: number) => 1.05 - 0.055 * height;
  const section = (colour: number, from: number, height: number, wider = 0) =>
    stage.cylinder(
      parent,
      colour,
      x,
      from + height / 2,
      z,
      radiusAt(from + height) + wider,
      radiusAt(from) + wider,
      height,
    );
  section(SHIP.cream, 0, 6);
  for (const height of [0.9, 2.6, 4.3]) section(0xd9917b, height, 0.8, 0.03);
  stage.cylinder(parent, SHIP.brass, x, 6.05, z, 1.05, 0.95, 0.22);
  stage.cylinder(parent, 0xffe4a6, x, LAMP.y, z, 0.5, 0.5, 1.1);
  stage.cone(parent, SHIP.iron, x, 7.75, z, 0.95, 1);
}

export interface Beacon {
  root: Group;
  glow: Mesh;
}

/** Two beams that sweep the horizon. */
export function makeBeacon(stage: ActivityStage): Beacon {
  const root = stage.worldGroup(LAMP.x, LAMP.y, LAMP.z);
  const light = new MeshBasicMaterial({
    color: 0xffeab0,
    vertexColors: true,
    transparent: true,
    opacity: BEAM.opacity,
    blending: AdditiveBlending,
    side: DoubleSide,
    depthWrite: false,
    fog: false,
  });
  for (const side of SIDES) {
    const geometry = new ConeGeometry(BEAM.radius, BEAM.length, 24, 12, true);
    geometry.translate(0, -BEAM.length / 2, 0).rotateZ((side * PI) / 2);
    fadeOut(geometry);
    root.add(new Mesh(geometry, light));
  }
  const glow = new Mesh(new SphereGeometry(0.67, 16, 12), new MeshBasicMaterial({ color: 0xfff0bf }));
  root.add(glow);
  return { root, glow };
}

/** Bright at the lamp, nothing at the open end. */
function fadeOut(geometry: ConeGeometry): void {
  const { position } = geometry.attributes;
  const colors = new Float32Array(position.count * 4).fill(1);
  for (let i = 0; i < position.count; i++) {
    colors[4 * i + 3] = (1 - abs(position.getX(i)) / BEAM.length) ** 2;
  }
  geometry.setAttribute('color', new BufferAttribute(colors, 4));
}

/** The glow swells as a beam sweeps past the child. */
export function turnBeacon({ root, glow }: Beacon, turn: number): void {
  root.rotation.y = turn;
  const { x, z } = TO_VIEWER;
  const facing = abs(cos(turn) * x - sin(turn) * z) / hypot(x, z);
  glow.scale.setScalar(1 + 0.6 * facing ** 12);
}
