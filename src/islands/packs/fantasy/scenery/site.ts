// What every place in the dragons' valley is built with: the site that it stands on, and small builders for paths, walls
// and sheds.

import {
  CatmullRomCurve3,
  CircleGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  type Group,
  type Mesh,
  type Object3D,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { hangingCord, type Point, tubeAlong } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import type { DragonGameKind } from '../dragonGames';
import type { DragonPlace, USUAL_COLOURS } from '../dragonPlace';
import type { FantasyKit } from '../kit';

export interface Site {
  kit: FantasyKit;
  group: Group;
  kind: DragonGameKind;
  place: DragonPlace;
  colours: typeof USUAL_COLOURS;
  W: number;
  H: number;
}

export type Spot = readonly [x: number, z: number];

export function named(
  { kit, group }: Site,
  name: string,
  x = 0,
  y = 0,
  z = 0,
  parent: Object3D = group,
): Group {
  const place = kit.group(parent, x, y, z);
  place.name = name;
  return place;
}

/** A thin stalk, which needs few triangles. */
export function stalk(
  { kit }: Site,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius: number,
): Mesh {
  return tubeAlong(kit, parent, colour, points, radius, 6, 5);
}

export function flatShape(outline: readonly Spot[]): Shape {
  const shape = new Shape();
  outline.forEach(([x, z], i) => {
    if (i === 0) shape.moveTo(x, -z);
    else shape.lineTo(x, -z);
  });
  return shape;
}

/** A flat sheet on the ground. */
export function flatPatch(site: Site, name: string, outline: readonly Spot[], colour: number, y = 0): Mesh {
  const sheet = new ShapeGeometry(flatShape(outline)).rotateX(-Math.PI / 2);
  const patch = site.kit.mesh(site.group, colour, sheet, 0, y + 0.012, 0);
  patch.name = name;
  patch.castShadow = false;
  return patch;
}

/** A path through these points. With two widths, it changes from the first to the last. */
export function pathRibbon(
  site: Site,
  name: string,
  points: readonly Spot[],
  width: number | readonly [first: number, last: number],
  colour: number,
  y = 0,
): Mesh {
  const curve = new CatmullRomCurve3(points.map(([x, z]) => new Vector3(x, 0, z)));
  const [first, last] = typeof width === 'number' ? [width, width] : width;
  const sides: [Spot[], Spot[]] = [[], []];
  for (let i = 0; i <= 32; i++) {
    const { x, z } = curve.getPoint(i / 32);
    const along = curve.getTangent(i / 32);
    const half = (first + ((last - first) * i) / 32) / 2;
    sides[0].push([x + along.z * half, z - along.x * half]);
    sides[1].unshift([x - along.z * half, z + along.x * half]);
  }
  return flatPatch(site, name, sides.flat(), colour, y);
}

/** A gable roof on four posts. */
export function valleyShelter(
  site: Site,
  name: string,
  [x, z]: Spot,
  [width, depth]: readonly [number, number],
  height: number,
  rise: number,
  roofColour: number,
): Group {
  const { kit } = site;
  const shelter = named(site, name, x, 0, z);
  const gable = new Shape()
    .moveTo(-width / 2, height)
    .lineTo(0, height + rise)
    .lineTo(width / 2, height)
    .closePath();
  const roof = new ExtrudeGeometry(gable, { depth, bevelEnabled: false });
  kit.mesh(shelter, roofColour, roof, 0, 0, -depth / 2).name = 'roof-surface';
  for (const side of SIDES) {
    for (const end of SIDES) {
      const [px, pz] = [side * (width / 2 - 0.22), end * (depth / 2 - 0.22)];
      kit.box(shelter, 0x73583e, px, height / 2, pz, 0.22, height, 0.22, 0.03).name = 'shelter-post';
    }
    const end = side * (depth / 2 - 0.2);
    kit.box(shelter, 0x89694a, 0, height - 0.12, end, width - 0.3, 0.24, 0.24, 0.04);
    for (const way of SIDES)
      kit.line(
        shelter,
        0x89694a,
        [
          [way * (width / 2 - 0.15), height, side * (depth / 2)],
          [0, height + rise, side * (depth / 2)],
        ],
        0.09,
      );
  }
  for (let k = 1; k <= 5; k++) {
    const at = -depth / 2 + (k * depth) / 6;
    for (const way of SIDES)
      stalk(
        site,
        shelter,
        roofColour - 0x100b08,
        [
          [(way * width) / 2, height + 0.015, at],
          [0, height + rise + 0.015, at],
        ],
        0.035,
      );
  }
  return shelter;
}

export function lowWall(
  site: Site,
  name: string,
  points: readonly Spot[],
  height: number,
  colour: number,
  baseY = 0,
): void {
  const { kit } = site;
  const wall = named(site, name);
  points.slice(1).forEach(([x, z], i) => {
    const [fromX, fromZ] = points[i];
    const length = Math.hypot(x - fromX, z - fromZ);
    const [mx, mz] = [(x + fromX) / 2, (z + fromZ) / 2];
    const turn = -Math.atan2(z - fromZ, x - fromX);
    kit.box(wall, colour, mx, baseY + height / 2, mz, length + 0.18, height, 0.5, 0.08).rotation.y = turn;
    const coping = kit.box(
      wall,
      colour + 0x0c0b08,
      mx,
      baseY + height + 0.06,
      mz,
      length + 0.2,
      0.12,
      0.62,
      0.05,
    );
    coping.rotation.y = turn;
  });
}

export function workTable(
  site: Site,
  name: string,
  [x, z]: Spot,
  [width, depth]: readonly [number, number],
  height: number,
): void {
  const { kit, group } = site;
  kit.box(group, 0xd6b687, x, height - 0.09, z, width, 0.18, depth, 0.06).name = name;
  // Three boards, and a rail below them.
  for (const seam of SIDES)
    kit.box(group, 0xa98860, x, height + 0.001, z + (seam * depth) / 6, width - 0.1, 0.006, 0.028, 0);
  kit.box(group, 0xb08f65, x, height - 0.26, z + depth / 2 - 0.2, width - 0.4, 0.16, 0.08, 0.02);
  const leg = height - 0.18;
  for (const side of SIDES)
    for (const end of SIDES)
      kit.box(
        group,
        0x917455,
        x + side * (width / 2 - 0.2),
        leg / 2,
        z + end * (depth / 2 - 0.2),
        0.16,
        leg,
        0.16,
        0.03,
      );
}

/** A cloth over the front of a table, where its things lie. Its scalloped hem hangs down. */
export function tableCloth(
  { kit, group }: Site,
  [x, z]: Spot,
  [width, depth]: readonly [number, number],
  height: number,
  colour: number,
): void {
  const white = 0xfff4e0;
  kit.box(group, white, x, height + 0.006, z, width, 0.012, depth, 0);
  kit.box(group, colour, x, height + 0.009, z - depth / 2 + 0.07, width, 0.012, 0.07, 0);
  const count = Math.round(width / 0.5);
  const radius = width / count / 2;
  const scallop = new CircleGeometry(radius, 10, Math.PI, Math.PI);
  for (let i = 0; i < count; i++) {
    const at = x - width / 2 + radius * (2 * i + 1);
    kit.mesh(group, i % 2 ? white : colour, scallop, at, height + 0.012, z + depth / 2 + 0.012);
  }
}

const PENNANTS = [0xde7d57, 0xfff3d2, 0x71a7bb, 0xe7b64c, 0xdc8ca1, 0x7fa776];

/** Small flags, each in another colour than its neighbours. */
function pennants({ kit, group }: Site, places: readonly Point[]): Mesh[] {
  const flag = new CylinderGeometry(0.24, 0.24, 0.03, 3).rotateX(Math.PI / 2);
  return places.map((place, i) => {
    const pennant = kit.mesh(group, PENNANTS[i % PENNANTS.length], flag, ...place);
    pennant.scale.y = 1.25;
    pennant.castShadow = false;
    return pennant;
  });
}

/** Small flags around something round. */
export function garland(site: Site, [x, y, z]: Point, radius: number, count: number): void {
  const angle = (i: number) => (2 * Math.PI * i) / count;
  const around = Array.from({ length: count }, (_, i): Point => {
    return [x + radius * Math.sin(angle(i)), y, z + radius * Math.cos(angle(i))];
  });
  pennants(site, around).forEach((pennant, i) => {
    pennant.rotation.y = angle(i);
  });
}

/** Small flags on a cord that sags a little. */
export function bunting(site: Site, from: Point, to: Point, count: number): void {
  const { group } = site;
  const at = hangingCord(from, to, 0.3);
  stalk(site, group, 0xa98860, [at(0), at(0.25), at(0.5), at(0.75), at(1)], 0.025).castShadow = false;
  const hanging = Array.from({ length: count }, (_, i): Point => {
    const [x, y, z] = at((i + 0.5) / count);
    return [x, y - 0.16, z + 0.03];
  });
  pennants(site, hanging);
}

export function floorMat({ kit, group }: Site, x: number, z: number, colour = 0xc1ae8a): void {
  kit.box(group, colour, x, 0.025, z, 1.1, 0.05, 0.8, 0.02);
}

export function storeShed(
  site: Site,
  name: string,
  x: number,
  z: number,
  contents: 'wood' | 'flour' | 'coal',
): void {
  const { kit } = site;
  const shed = named(site, name, x, 0, z);
  kit.box(shed, 0x8c765a, 0, 0.12, 0, 2.2, 0.24, 1.3, 0.04);
  for (const side of SIDES) kit.box(shed, 0x886748, 0.95 * side, 1.2, 0, 0.14, 2.4, 1.15, 0.04);
  kit.box(shed, 0xa18a65, 0, 2.45, 0, 2.4, 0.18, 1.5, 0.05);
  if (contents === 'wood') {
    for (const row of [0, 1, 2])
      for (let k = 0; k < 3 - row; k++) {
        const log = kit.cylinder(
          shed,
          0x94704c,
          0.5 * (k - (2 - row) / 2),
          0.49 + 0.43 * row,
          0,
          0.25,
          0.25,
          1.05,
        );
        log.rotation.x = Math.PI / 2;
      }
  } else if (contents === 'flour') {
    for (const side of SIDES) {
      kit.sphere(shed, 0xcfbd91, 0.48 * side, 0.67, 0, 0.4, 0.43, 0.4);
      kit.cylinder(shed, 0xaa956d, 0.48 * side, 1.12, 0, 0.1, 0.17, 0.1);
    }
  } else {
    kit.box(shed, 0x766957, 0, 0.48, 0, 1.75, 0.5, 0.95, 0.05);
    for (let k = 0; k < 7; k++) {
      const [lx, ly, lz] = [0.65 * Math.sin(2 * k), 0.72 + 0.1 * (k % 2), 0.3 * Math.cos(2 * k)];
      kit.sphere(shed, 0x4c5659, lx, ly, lz, 0.2, 0.18, 0.17);
    }
  }
}
