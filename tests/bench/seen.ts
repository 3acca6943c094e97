// A coarse picture of an open game that tells which thing the child sees at each point. It is drawn independently of
// how the game itself finds the thing under a finger.

import type { Material, Mesh, Object3D, Vector3 } from 'three';
import { isUnpickable } from '../../src/world/kit/shapes';
import type { OpenGame, Point } from './openGame';
import { BARE, Raster } from './Raster';
import { namedThings } from './things';

/** The distance between the points of the picture, in layout pixels. */
const STEP = 4;
/** A transparent surface with less opacity than this hides nothing. */
const VEIL = 0.6;

export class Seen {
  /** Its inks are indices into `names`. */
  private readonly raster: Raster;
  private readonly names: string[] = [];
  constructor(game: OpenGame) {
    const { width, height } = game.size;
    const owners = new Map<Object3D, number>();
    for (const { name, object } of namedThings(game)) {
      owners.set(object, this.names.length);
      this.names.push(name);
    }
    const { scene, camera } = game.scene.stage;
    scene.updateMatrixWorld();
    this.raster = new Raster(Math.floor(width / STEP), Math.floor(height / STEP), camera);
    this.look(scene, owners, BARE);
  }

  /** The number of points in the picture. */
  get points(): number {
    return this.raster.inks.length;
  }

  /** Whether nothing covers this point of the world. */
  isOpen(point: Vector3): boolean {
    const { view, columns, rows, depths } = this.raster;
    const { x, y, z } = point.clone().applyMatrix4(view);
    const column = Math.round(((x + 1) / 2) * columns - 0.5);
    const row = Math.round(((1 - y) / 2) * rows - 0.5);
    const isInside = column >= 0 && row >= 0 && column < columns && row < rows;
    return isInside && z <= depths[row * columns + column];
  }

  /** All points at which the thing is visible. */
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

  /**
   * The points that aren't on the thing's edge, whose place is uncertain by a few pixels. Of a thin thing all points.
   */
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
    // Transparent parts that can't be picked are a glow around the thing.
    if (isMesh && hides(look, owner) && !(look.transparent && isUnpickable(node)))
      this.raster.draw(node as Mesh, look, () => owner);
    for (const child of node.children) this.look(child, owners, owner);
  }
}

/**
 * Whether a surface hides what is behind it. A faint one does so only on a thing that can be pressed, such as a bubble.
 */
function hides({ visible, transparent, opacity }: Material, owner: number): boolean {
  return visible && (!transparent || opacity >= VEIL || (owner >= 0 && opacity > 0.05));
}
