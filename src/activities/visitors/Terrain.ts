// Examines the scenery for visitors that walk or swim: where the ground is level, what they would bump into, and where
// the picture ends.

import { type Mesh, Ray, Raycaster, Vector2, Vector3 } from 'three';
import type { Room } from '../guests/Room';
import { firstSolid } from '../kits/solids';
import { UP } from './rigKit';

/** `over`: the free height that an animal needs. `level`: by how much the ground under it may rise or fall. */
const PROBE = { over: 1.6, length: 200, level: 0.18 };
const OUTSIDE = { first: 2, last: 16, step: 0.5, radius: 0.6 };
const DOWN = new Vector3(0, -1, 0);

export class Terrain {
  constructor(
    readonly room: Room,
    private readonly isGround: (mesh: Mesh) => boolean,
  ) {}

  /** The ground that is seen at a point of the screen, if it is bare. */
  groundAt(x: number, y: number): Vector3 | undefined {
    const { camera, W, H } = this.room.picture;
    const sight = new Raycaster();
    sight.setFromCamera(new Vector2((2 * x) / W - 1, 1 - (2 * y) / H), camera);
    const hit = this.cast(sight.ray.origin, sight.ray.direction, PROBE.length);
    return hit && this.isGround(hit.mesh) ? hit.point : undefined;
  }

  /** The height of the ground, if it is bare and level here. */
  surface({ x, y, z }: Vector3, spread: number): number | undefined {
    let height: number | undefined;
    for (const [dx, dz] of [
      [0, 0],
      [spread, 0],
      [-spread, 0],
      [0, spread],
      [0, -spread],
    ]) {
      const hit = this.cast(new Vector3(x + dx, y + PROBE.over, z + dz), DOWN, PROBE.length);
      if (!hit || !this.isGround(hit.mesh)) return;
      height ??= hit.point.y;
      if (Math.abs(hit.point.y - height) > PROBE.level) return;
    }
    return height;
  }

  /** Whether a body of this radius would bump into scenery on its way. */
  blocks(from: Vector3, to: Vector3, radius: number): boolean {
    const way = to.clone().sub(from);
    const length = way.length();
    if (length < 1e-4) return false;
    way.normalize();
    const side = way.clone().cross(UP).normalize();
    const starts = [
      from,
      from.clone().addScaledVector(UP, radius),
      from.clone().addScaledVector(UP, -0.6 * radius),
      from.clone().addScaledVector(side, radius),
      from.clone().addScaledVector(side, -radius),
    ];
    return starts.some(start => this.cast(start, way, length) !== undefined);
  }

  /** The nearest point on this line from which a swimmer comes into the picture. */
  outside(point: Vector3, direction: Vector3): Vector3 {
    const way = direction.clone().normalize();
    const { W } = this.room.picture;
    for (let far = OUTSIDE.first; far <= OUTSIDE.last; far += OUTSIDE.step) {
      const place = point.clone().addScaledVector(way, far);
      const { x, r, visible } = this.room.disc({ middle: place, radius: OUTSIDE.radius });
      if (!visible || x + r < 0 || x - r > W) return place.addScaledVector(way, 1);
    }
    return point.clone().addScaledVector(way, OUTSIDE.last);
  }

  private cast(origin: Vector3, direction: Vector3, length: number) {
    return firstSolid(this.room.solids, new Ray(origin, direction), length, this.room.picture.camera);
  }
}
