// What the child sees, and where: a coarse picture of the scene in which every point knows its thing. It asks nothing
// of how the game itself finds things.

import { type Material, Matrix4, type Mesh, type Object3D, type Vector3 } from 'three';
import { isUnpickable } from '../../src/world/kit/shapes';
import type { OpenGame, Point } from './openGame';
import { BARE, Raster } from './Raster';
import { namedThings } from './things';

/** In layout pixels, from one looked-at point to the next. */
const STEP = 4;
/** Fainter veils hide nothing. */
const VEIL = 0.6;

export class Seen {
  /** Its inks are the places of the things in `names`. */
  private readonly raster: Raster;
  private readonly names: string[] = [];
  private readonly view: Matrix4;

  constructor(game: OpenGame) {
    const { width, height } = game.size;
    const owners = new Map<Object3D, number>();
    for (const { name, object } of namedThings(game)) {
      owners.set(object, this.names.length);
      this.names.push(name);
    }
    const { scene, camera } = game.scene.stage;
    scene.updateMatrixWorld();
    this.view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    this.raster = new Raster(Math.floor(width / STEP), Math.floor(height / STEP), this.view);
    this.look(scene, owners, BARE);
  }

  /** How many points there are. */
  get points(): number {
    return this.raster.inks.length;
  }

  /** Whether nothing stands before this point of the world. */
  isOpen(point: Vector3): boolean {
    const { x, y, z } = point.clone().applyMatrix4(this.view);
    const { columns, rows, depths } = this.raster;
    const column = Math.round(((x + 1) / 2) * columns - 0.5);
    const row = Math.round(((1 - y) / 2) * rows - 0.5);
    const isInside = column >= 0 && row >= 0 && column < columns && row < rows;
    return isInside && z <= depths[row * columns + column];
  }

  /** Every looked-at point on which the thing is seen. */
  of(name: string): Point[] {
    const owner = this.names.indexOf(name);
    const points: Point[] = [];
    if (owner < 0) return points;
    const { columns, inks } = this.raster;
    for (let index = 0; index < inks.length; index++) {
      if (inks[index] !== owner) continue;
      const column = index % columns;
      points.push({ x: (column + 0.5) * STEP, y: ((index - column) / columns + 0.5) * STEP });
    }
    return points;
  }

  /** Those of them that do not lie on its edge, which is known to a few pixels only; of a thin thing all. */
  inside(name: string): Point[] {
    const points = this.of(name);
    const places = new Set(points.map(({ x, y }) => `${x},${y}`));
    const isInside = ({ x, y }: Point) =>
      [`${x - STEP},${y}`, `${x + STEP},${y}`, `${x},${y - STEP}`, `${x},${y + STEP}`].every(place =>
        places.has(place),
      );
    const inside = points.filter(isInside);
    return inside.length > 0 ? inside : points;
  }

  private look(node: Object3D, owners: Map<Object3D, number>, around: number): void {
    if (!node.visible) return;
    const owner = owners.get(node) ?? around;
    const { isMesh, material } = node as Mesh;
    const look = [material].flat()[0];
    // A glow around a thing is no part of it.
    if (isMesh && hides(look, owner) && !(look.transparent && isUnpickable(node)))
      this.raster.draw(node as Mesh, look, () => owner);
    for (const child of node.children) this.look(child, owners, owner);
  }
}

/** Veils and glimmers hide nothing, unless they belong to a thing that can be pressed, such as a bubble. */
function hides({ visible, transparent, opacity }: Material, owner: number): boolean {
  return visible && (!transparent || opacity >= VEIL || (owner >= 0 && opacity > 0.05));
}
