// What stands at the twelve stations of the sky, each with one featured model, the hero, which the map lets idle.

import { ConeGeometry, type Group, type Object3D, TorusGeometry } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import { faceted, SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS, type SkyKit, type SkyModel } from '../kit';

const CREAM = 0xffe7be;
const WALL = 0xb7d6df;
/** The top of the plinth, in a station's own height. */
const FLOOR = -0.06;
const [PINK, BLUE, AMBER] = SKY_COLORS;

/** Builds one station; its colour is that of its place in the row. */
class Station {
  constructor(
    readonly kit: SkyKit,
    readonly group: Group,
    readonly colour: number,
  ) {}

  model(kind: SkyModel, at: Point, scale: number, colour = this.colour, variant = 0): Group {
    const model = this.kit.model(kind, colour, variant);
    model.position.set(...at);
    model.scale.setScalar(scale);
    this.group.add(model);
    return model;
  }

  box(colour: number, [x, y, z]: Point, w: number, h: number, d: number, radius = 0.06) {
    return this.kit.box(this.group, colour, x, y, z, w, h, d, radius);
  }

  drum(colour: number, [x, y, z]: Point, radius: number, height: number) {
    return this.kit.cylinder(this.group, colour, x, y, z, radius, 1.05 * radius, height);
  }

  /** A building with its floor on the plinth. */
  house(colour: number, x: number, z: number, w: number, h: number, d: number) {
    return this.box(colour, [x, FLOOR + h / 2, z], w, h, d, 0.1);
  }

  pyramid(colour: number, [x, y, z]: Point, radius: number, height: number): void {
    const roof = this.kit.mesh(this.group, colour, faceted(new ConeGeometry(radius, height, 4)), x, y, z);
    roof.rotation.y = TAU / 8;
  }

  column(x: number, z: number, height: number): void {
    this.kit.cylinder(this.group, CREAM, x, FLOOR + height / 2, z, 0.11, 0.16, height);
    this.kit.cylinder(this.group, 0xc1a1b2, x, FLOOR + 0.06, z, 0.2, 0.23, 0.12);
  }

  awning(height: number, colour: number): void {
    for (const side of SIDES) this.column(0.95 * side, -0.3, height - FLOOR);
    for (let i = 0; i < 6; i++)
      this.box(i % 2 ? colour : CREAM, [-0.925 + 0.37 * i, height, 0], 0.37, 0.18, 1.65, 0.07);
  }

  window(x: number, y: number, z: number): void {
    this.box(CREAM, [x, y, z], 0.42, 0.55, 0.08, 0.03);
    this.box(0x69b9d1, [x, y, z + 0.03], 0.31, 0.44, 0.06, 0.02);
    this.box(CREAM, [x, y, z + 0.06], 0.035, 0.44, 0.04, 0.01);
  }

  roundTower(colour: number, roof: number, x: number, z: number, height: number): void {
    this.kit.cylinder(this.group, colour, x, FLOOR + height / 2, z, 0.3, 0.36, height);
    this.kit.cone(this.group, roof, x, FLOOR + height + 0.25, z, 0.42, 0.55);
  }
}

type Build = (station: Station) => Group;

function weatherKitchen(s: Station): Group {
  s.house(WALL, 0, -0.35, 1.7, 1.25, 1);
  for (const side of SIDES) s.roundTower(0x89b4ca, PINK, 0.88 * side, -0.35, 1.45);
  s.box(0x7a8fa5, [0, 0.75, 0.14], 0.95, 0.5, 0.08, 0.05);
  s.box(CREAM, [0, 0.28, 0.5], 1.3, 0.7, 0.4, 0.08);
  s.model('bowl', [0, 0.72, 0.5], 0.28);
  s.kit.cloud(s.kit.group(s.group, -0.35, 1.65, -0.35), 0xf3f5ea);
  return s.model('sun', [0.5, 2.2, -0.2], 0.44);
}

function cloudSculptures(s: Station): Group {
  s.house(0xa7c7d7, 0, -0.7, 1.9, 1.4, 0.15);
  s.awning(1.6, 0x8ab5ca);
  [0, 1, 2].forEach(variant => {
    const x = 0.66 * (variant - 1);
    s.drum(CREAM, [x, 0.2, 0.45], 0.23, 0.5);
    s.model('cloud', [x, 0.62, 0.45], 0.36, 0xf7f3ed, variant);
  });
  return s.model('cloud', [0, 2.3, -0.1], 0.6, BLUE, 1);
}

function balloonPost(s: Station): Group {
  s.house(WALL, -0.4, -0.35, 1.2, 1.15, 0.95);
  s.pyramid(0xd6ad75, [-0.4, 1.4, -0.35], 1, 0.65);
  s.window(-0.4, 0.62, 0.15);
  s.box(0xc4a07c, [0.2, 0.02, 0.55], 1.6, 0.14, 0.65);
  [PINK, BLUE, AMBER].forEach((colour, i) => {
    s.model('parcel', [-0.3 + 0.42 * i, 0.22, 0.6], 0.38, colour);
  });
  for (const x of [0.3, 0.7]) s.kit.cylinder(s.group, CREAM, x, 0.45, 0.1, 0.02, 0.02, 0.95);
  return s.model('balloon', [0.5, 1.55, 0.05], 0.85, 0xf6c44d);
}

function rainbowBridges(s: Station): Group {
  s.roundTower(0x93b9ce, PINK, -0.78, -0.4, 1.15);
  s.roundTower(0x93b9ce, AMBER, 0.78, -0.4, 1.15);
  for (const side of SIDES) s.window(0.78 * side, 0.7, -0.08);
  [PINK, BLUE, AMBER].forEach((colour, i) => {
    const arch = new TorusGeometry(0.65 + 0.12 * i, 0.06, 8, 24, Math.PI);
    s.kit.mesh(s.group, colour, arch, 0, 1.2, -0.4);
  });
  for (const side of SIDES) s.box(0x93b9ce, [0.6 * side, 0.12, 0.45], 0.3, 0.36, 0.88);
  return s.model('bridge', [0, 0.38, 0.45], 1.05, 0x8abfa2, 2);
}

function kiteMeadow(s: Station): Group {
  s.drum(0x91b286, [0, 0, 0.2], 0.92, 0.12);
  s.awning(1.4, 0x7eb997);
  s.box(CREAM, [-0.3, 0.3, 0.35], 0.8, 0.12, 0.32);
  for (const x of [-0.58, -0.02]) s.box(CREAM, [x, 0.15, 0.35], 0.1, 0.28, 0.28, 0.03);
  s.model('wheel', [0.55, 0.28, 0.6], 0.38, 0xd4ae77);
  s.kit.cylinder(s.group, CREAM, 0.28, 1.1, 0.35, 0.015, 0.015, 1.7).rotation.set(-0.35, 0, 0.33);
  return s.model('kite', [0, 2.35, -0.05], 0.74, 0xe585a5);
}

function windOrchestra(s: Station): Group {
  s.box(0xb0b7d4, [0, 0.05, -0.1], 2.05, 0.22, 1.3);
  s.box(CREAM, [0, -0.02, 0.68], 1.3, 0.1, 0.32);
  for (const side of SIDES) s.column(0.92 * side, -0.45, 2.6);
  s.box(s.colour, [0, 2.6, -0.45], 2.15, 0.2, 0.3);
  for (let i = 0; i < 5; i++) {
    const height = 1.1 + 0.19 * Math.abs(i - 2);
    const x = 0.3 * (i - 2);
    s.kit.cylinder(s.group, SKY_COLORS[i + 1], x, 0.16 + height / 2, -0.15, 0.11, 0.12, height);
    s.kit.torus(s.group, CREAM, x, 0.16 + height, -0.15, 0.11, 0.03).rotation.x = Math.PI / 2;
  }
  return s.model('bell', [0, 2.12, -0.4], 0.48, 0xe5be5f);
}

function sugarSpinner(s: Station): Group {
  s.box(0xe0b69b, [0, 0.25, 0.2], 1.7, 0.6, 0.8, 0.1);
  s.awning(1.75, 0xdf80ac);
  s.model('spinner', [-0.2, 0.95, 0.2], 0.6, 0xdd8bb0);
  s.model('seed', [0.5, 0.66, 0.35], 0.4, BLUE);
  s.model('seed', [0.7, 0.66, 0.1], 0.4, AMBER);
  return s.model('sugar', [0.68, 2.2, -0.1], 0.65, 0xe980b1);
}

function candyVines(s: Station): Group {
  const wood = 0xb69b7c;
  for (const side of SIDES) s.column(0.9 * side, -0.4, 1.85);
  for (let i = 0; i < 3; i++) {
    s.box(wood, [0, 0.6 + 0.5 * i, -0.4], 1.75, 0.07, 0.07, 0.03);
    s.box(wood, [0.45 * (i - 1), 1, -0.36], 0.07, 1.55, 0.07, 0.03);
  }
  s.box(0xc7987e, [0, 0.1, 0.2], 1.8, 0.32, 0.6, 0.08);
  for (const side of SIDES) s.model('vine', [0.45 * side, 0.72, 0.2], 0.85, s.colour, side < 0 ? 0 : 1);
  return s.model('leaf', [0, 2, -0.3], 0.7, 0x8bbf85);
}

function biscuitBuilders(s: Station): Group {
  s.box(CREAM, [0, 0, 0], 2.2, 0.14, 1.6);
  for (let i = 0; i < 3; i++) {
    const y = 0.3 + 0.42 * i;
    s.model('biscuit', [0, y, 0], 1.6, 0xe7ba7c, i).scale.z = 2;
    s.model('cream', [0, y + 0.2, 0], 1.2);
  }
  s.model('roof', [0, 1.72, 0], 1.35, 0xd78ba7);
  s.model('door', [0, 0.28, 0.72], 0.9);
  for (const side of SIDES) s.model('window', [0.62 * side, 0.34, 0.72], 0.8);
  return s.model('star', [0, 2.3, 0], 0.42, 0xf1c14a);
}

function fluffyFriends(s: Station): Group {
  s.drum(0xdfa2ba, [0, 0, 0.2], 0.85, 0.1);
  s.awning(1.7, 0xb79bd0);
  for (const side of SIDES) {
    s.drum(CREAM, [0.85 * side, 0.15, 0.6], 0.16, 0.42);
    s.model('brush', [0.85 * side, 0.5, 0.6], 0.42, 0x9d82c1);
  }
  s.drum(CREAM, [0, 0.23, 0.25], 0.5, 0.36);
  return s.model('animal', [0, 0.75, 0.25], 0.8, 0xe19bc0, 1);
}

function carouselSongs(s: Station): Group {
  s.drum(0xe1acc9, [0, 0.02, 0], 1.15, 0.18);
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * TAU;
    s.kit.sphere(s.group, 0xffd777, 1.1 * Math.cos(angle), 0.14, 1.1 * Math.sin(angle), 0.07);
  }
  const carousel = s.model('carousel', [0, 0.9, 0], 1.2, 0xd77ea6);
  [0, 1, 2, 0].forEach((variant, k) => {
    const rider = s.kit.model('animal', SKY_COLORS[k], variant);
    const angle = (k * TAU) / 4;
    rider.position.set(0.65 * Math.cos(angle), -0.12, 0.65 * Math.sin(angle));
    rider.rotation.y = TAU / 4 - angle;
    rider.scale.setScalar(0.25);
    carousel.add(rider);
  });
  return carousel;
}

function sweetExpress(s: Station): Group {
  s.house(0xe7bf9b, 0, -0.45, 1.5, 1.15, 0.7);
  s.pyramid(0xb89dc7, [0, 1.42, -0.45], 1.15, 0.7);
  for (const side of SIDES) s.window(0.5 * side, 0.65, -0.08);
  s.box(0x957f9d, [0, 0.35, -0.08], 0.36, 0.8, 0.08);
  s.box(0xd1a2c2, [0, 0.96, 0.2], 1.7, 0.1, 0.5, 0.04).rotation.x = 0.2;
  for (let i = 0; i < 8; i++) s.box(0xb18b77, [-0.98 + 0.28 * i, FLOOR + 0.08, 0.55], 0.11, 0.16, 0.6, 0.02);
  for (const z of [0.4, 0.7]) s.box(0xaaa0b8, [0, FLOOR + 0.18, z], 2.2, 0.06, 0.05, 0.02);
  return s.model('train', [0.42, 0.44, 0.55], 0.52, 0xd391bc);
}

const CLOUD_CITY: readonly Build[] = [
  weatherKitchen,
  cloudSculptures,
  balloonPost,
  rainbowBridges,
  kiteMeadow,
  windOrchestra,
];
const COTTON_SKY: readonly Build[] = [
  sugarSpinner,
  candyVines,
  biscuitBuilders,
  fluffyFriends,
  carouselSongs,
  sweetExpress,
];

/** Builds a station into the group and returns its hero. */
export function skyStation(kit: SkyKit, group: Group, index: number, cotton: boolean): Object3D {
  kit.box(group, cotton ? 0xe1bdac : 0xc1cfd4, 0, -0.17, 0, 2.3, 0.22, 1.9, 0.25);
  return (cotton ? COTTON_SKY : CLOUD_CITY)[index](new Station(kit, group, SKY_COLORS[index]));
}
