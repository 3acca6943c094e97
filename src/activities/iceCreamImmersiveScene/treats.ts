// Scoops, cone, cup, bowl, spoon and toppings: the things that are made, held and given.

import {
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  Group,
  Mesh,
  type Object3D,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Point } from '../../world/kit/drawn';
import { paintedMaterial } from '../kits/mergeScenery';
import type { IceCreamFlavor } from '../playGameRules';
import { FLAVOR_COLORS, makeCherry, SPRINKLE_COLORS } from './ingredients';
import type { IceCreamTopping, IceCreamVessel } from './rules';
import { type ParlourShapes, type Profile, paintVertices } from './shapes';

const { PI, sin, cos, max } = Math;

const BOWL: Profile = [
  [0, 0],
  [0.65, 0],
  [0.9, 0.15],
  [1.12, 0.63],
  [1.13, 0.84],
  [1.02, 0.88],
  [0.98, 0.69],
  [0.8, 0.3],
  [0.58, 0.17],
  [0, 0.17],
];
const CONE: Profile = [
  [0.035, 0],
  [0.58, 1.6],
  [0.5, 1.6],
  [0.025, 0.18],
  [0.035, 0],
];
const CUP: Profile = [
  [0, 0],
  [0.45, 0],
  [0.64, 0.86],
  [0.55, 0.89],
  [0.37, 0.14],
  [0, 0.14],
];
const SCOOP_SIZES = [0.65, 0.7, 0.76];
const DRIPS = 7;
const SCOOP = { around: 28, down: 18 };

/** The size of a scoop by its number of flavours. */
export function marbleSize(flavors: number): number {
  return SCOOP_SIZES[Math.min(SCOOP_SIZES.length, max(1, flavors)) - 1];
}

export class Treats {
  private readonly scoopGeometry = makeScoopGeometry();
  private readonly geometries: BufferGeometry[] = [this.scoopGeometry];

  constructor(private readonly shapes: ParlourShapes) {}

  dispose(): void {
    for (const geometry of this.geometries) geometry.dispose();
  }

  bowl(parent: Object3D): void {
    this.shapes.mesh(parent, this.lathe(BOWL), 0x4fafa9);
    this.shapes.ring(parent, 0xbce4d3, 0, 0.9, 0, 1.075, 0.045);
  }

  buildSpoon(parent: Object3D): void {
    const lean = new Group();
    lean.position.set(0.1, 0.42, 0);
    lean.rotation.z = -0.3;
    parent.add(lean);
    this.shapes.ball(lean, 0xe4c293, [0, 0.02, 0], 0.24, 0.32, 0.1);
    this.shapes.rod(lean, 0xd7ab77, [0, 0.88, 0], 0.055, 1.3);
    this.shapes.ball(lean, 0xf1d2a4, [0, 1.54, 0], 0.1);
  }

  vessel(parent: Object3D, vessel: IceCreamVessel): void {
    const { shapes } = this;
    if (vessel === 'cone') {
      shapes.mesh(parent, this.lathe(CONE), 0xdca762);
      shapes.interior(parent, CONE.slice(2, 4), 0xad7c43, 0x3d2a1d);
      shapes.mesh(parent, this.makeWaffle(), 0xb68045);
      shapes.ring(parent, 0xf0c88b, 0, 1.6, 0, 0.55, 0.05);
    } else {
      shapes.mesh(parent, this.lathe(CUP), 0xd595a9);
      shapes.interior(parent, CUP.slice(3), 0xb77c94, 0x57384b);
      shapes.ring(parent, 0xfff2d5, 0, 0.88, 0, 0.6, 0.045);
      const stripes = new Group();
      parent.add(stripes);
      for (let stripe = 0; stripe < 7; stripe++) {
        const angle = (2 * PI * stripe) / 7;
        const along = [0.06, 0.3, 0.58, 0.82].map((y): Point => {
          const radius = 0.455 + (y / 0.86) * 0.19;
          return [radius * cos(angle), y, radius * sin(angle)];
        });
        shapes.tube(stripes, 0xfff2d5, along, 0.028);
      }
      shapes.bake(stripes);
    }
  }

  scoop(parent: Object3D, flavor: IceCreamFlavor, position: Point, size = 0.63): Group {
    return this.marbleScoop(parent, [flavor], position, size);
  }

  /** A scoop round which all flavours of a mixture wind, with drips round its foot. */
  marbleScoop(parent: Object3D, flavors: readonly IceCreamFlavor[], position: Point, size = 0.7): Group {
    const group = new Group();
    group.position.set(...position);
    group.scale.setScalar(size);
    parent.add(group);
    const scoop = new Mesh(marbled(this.scoopGeometry.clone(), flavors), paintedMaterial(this.shapes.stage));
    scoop.castShadow = scoop.receiveShadow = true;
    group.add(scoop);
    for (let drip = 0; drip < DRIPS; drip++) {
      const angle = (2 * PI * drip) / DRIPS + 0.3;
      const at: Point = [0.88 * cos(angle), -0.42 - 0.05 * (drip % 2), 0.88 * sin(angle)];
      const radius = 0.19 + 0.03 * (drip % 3);
      this.shapes.ball(
        group,
        FLAVOR_COLORS[flavors[drip % flavors.length]],
        at,
        radius,
        radius * 0.8,
        radius,
      );
    }
    return group;
  }

  /** Makes a topping, as it lies on the top of a scoop. */
  decorate(parent: Object3D, topping: IceCreamTopping): void {
    const { shapes } = this;
    if (topping === 'cherry') {
      const cherry = new Group();
      cherry.position.y = 0.1;
      cherry.scale.setScalar(1.1);
      parent.add(cherry);
      makeCherry(shapes, cherry, 0.2);
      return;
    }
    for (let stick = 0; stick < 15; stick++) {
      const angle = 2.4 * stick;
      const radius = 0.1 + 0.12 * (stick % 4);
      const at: Point = [radius * cos(angle), -radius * radius * 0.5, radius * sin(angle)];
      shapes.box(parent, SPRINKLE_COLORS[stick % 3], at, [0.06, 0.06, 0.18]).rotation.y = angle;
    }
  }

  /** A waffle with ten ridges that wind each way. */
  private makeWaffle(): BufferGeometry {
    const ridges = [1, -1].flatMap(way =>
      Array.from({ length: 10 }, (_, ridge) => {
        const points = Array.from({ length: 12 }, (_, index) => {
          const part = index / 11;
          const height = 0.1 + 1.46 * part;
          const radius = 0.04 + (height / 1.6) * 0.545;
          const angle = (2 * PI * ridge) / 10 + way * part * 1.5;
          return new Vector3(radius * cos(angle), height, radius * sin(angle));
        });
        return new TubeGeometry(new CatmullRomCurve3(points), 14, 0.014, 5);
      }),
    );
    const waffle = mergeGeometries(ridges);
    for (const ridge of ridges) ridge.dispose();
    this.geometries.push(waffle);
    return waffle;
  }

  private lathe(profile: Profile): BufferGeometry {
    const geometry = this.shapes.lathe(profile);
    this.geometries.push(geometry);
    return geometry;
  }
}

/** A scoop as the spoon leaves it: ribbed, with a flat foot. */
function makeScoopGeometry(): BufferGeometry {
  const geometry = new SphereGeometry(1, SCOOP.around, SCOOP.down);
  const { position } = geometry.attributes;
  for (let index = 0; index < position.count; index++) {
    const [x, y, z] = [position.getX(index), position.getY(index), position.getZ(index)];
    const angle = Math.atan2(z, x);
    const ribbed = 1 + 0.033 * sin(9 * angle + 5 * y) + 0.02 * cos(17 * y + 6 * x);
    position.setXYZ(index, x * ribbed, max(-0.55, y) * 0.87, z * ribbed);
  }
  geometry.computeVertexNormals();
  smoothSeam(geometry);
  return geometry;
}

/** The sphere's first and last meridian are the same line; their normals must agree or a crease shows. */
function smoothSeam(geometry: BufferGeometry): void {
  const { normal } = geometry.attributes;
  const { around, down } = SCOOP;
  for (let row = 0; row <= down; row++) {
    const [first, last] = [row * (around + 1), row * (around + 1) + around];
    const mean = new Vector3()
      .fromBufferAttribute(normal, first)
      .add(new Vector3().fromBufferAttribute(normal, last));
    mean.normalize();
    for (const index of [first, last]) normal.setXYZ(index, mean.x, mean.y, mean.z);
  }
}

function marbled(geometry: BufferGeometry, flavors: readonly IceCreamFlavor[]): BufferGeometry {
  const colors = flavors.map(flavor => new Color(FLAVOR_COLORS[flavor]));
  paintVertices(geometry, ({ x, y, z }) => {
    const angle = Math.atan2(z, x);
    const band = angle + 4.2 * y + 0.9 * sin(3 * angle + 2.5 * y);
    const mixed = new Color(0);
    let total = 0;
    colors.forEach((color, k) => {
      const weight = max(0, cos(band - (2 * PI * k) / colors.length)) ** 3 + 0.04;
      mixed.r += color.r * weight;
      mixed.g += color.g * weight;
      mixed.b += color.b * weight;
      total += weight;
    });
    return mixed.multiplyScalar(1 / total);
  });
  splitAlongBands(geometry);
  return geometry;
}

/** Splits each square of the scoop between its two corners that are most alike, or the bands would have teeth. */
function splitAlongBands({ index, attributes }: BufferGeometry): void {
  if (!index) return;
  const color = (corner: number) => new Vector3().fromBufferAttribute(attributes.color, corner);
  const corners = index.array;
  // The rows at both poles are triangles.
  const row = 3 * SCOOP.around;
  for (let first = row; first < index.count - row; first += 6) {
    const [a, b, d, , c] = corners.slice(first, first + 6);
    if (color(a).distanceTo(color(c)) < color(b).distanceTo(color(d))) corners.set([a, b, c, a, c, d], first);
  }
}
