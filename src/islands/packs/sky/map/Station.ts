// The parts of which each sky game builds its station on the map, in the file `station` of its folder.

import { ConeGeometry, type Group } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import { faceted, SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS, type SkyKit, type SkyModel } from '../kit';

export const CREAM = 0xffe7be;
export const WALL = 0xb7d6df;
/** The height of the plinth's top, in the station's own space. */
export const FLOOR = -0.06;
export const [PINK, BLUE, AMBER] = SKY_COLORS;

/** Adds parts to the station of one game. `colour` is that of its place in the row of stations. */
export class Station {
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

  /** A building that stands on the plinth. */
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

/** Builds a station, and returns its hero: the model that the map keeps gently moving. */
export type BuildStation = (station: Station) => Group;
