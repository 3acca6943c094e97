// The shapes that the parlour is built of: a few shared unit geometries, turned profiles, tubes, and the merging
// of what never moves.

import {
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  CylinderGeometry,
  Float32BufferAttribute,
  type Group,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { addMesh } from '../../world/kit/addParts';
import { ball, type Point } from '../../world/kit/drawn';
import { roundedBoxGeometry } from '../../world/kit/roundedBox';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';

export type Profile = readonly (readonly [radius: number, height: number])[];

export class ParlourShapes {
  private readonly cube = roundedBoxGeometry(1, 1, 1, 0.08);
  private readonly cylinder = new CylinderGeometry(1, 1, 1, 24);
  private readonly shared: BufferGeometry[] = [this.cube, this.cylinder];
  /** Named points that the screen's hit zones follow, in the order they were made. */
  readonly anchors = new Map<string, Object3D>();

  constructor(readonly stage: ActivityStage) {}

  mesh(
    parent: Object3D,
    geometry: BufferGeometry,
    color: number,
    position: Point = [0, 0, 0],
    scale: Point = [1, 1, 1],
  ): Mesh {
    const mesh = addMesh(parent, geometry, this.stage.material(color), ...position);
    mesh.scale.set(...scale);
    return mesh;
  }

  ball(parent: Object3D, color: number, position: Point, rx: number, ry = rx, rz = rx): Mesh {
    return ball(this.stage, parent, color, position, rx, ry, rz);
  }

  /** A ball far out in the landscape, with fewer corners. */
  farBall(parent: Object3D, color: number, position: Point, rx: number, ry = rx, rz = rx): Mesh {
    return ball(this.stage, parent, color, position, rx, ry, rz, { far: true });
  }

  box(parent: Object3D, color: number, position: Point, size: Point): Mesh {
    return this.mesh(parent, this.cube, color, position, size);
  }

  /** A disc or a stick that stands upright. */
  rod(parent: Object3D, color: number, position: Point, radius: number, height: number): Mesh {
    return this.mesh(parent, this.cylinder, color, position, [radius, height, radius]);
  }

  tube(parent: Object3D, color: number, points: readonly Point[], radius: number): Mesh {
    const curve = new CatmullRomCurve3(points.map(point => new Vector3(...point)));
    const segments = Math.max(10, 3 * points.length);
    return this.mesh(parent, new TubeGeometry(curve, segments, radius, 6), color);
  }

  ring(parent: Object3D, color: number, x: number, y: number, z: number, radius: number, tube: number): Mesh {
    const ring = this.mesh(parent, new TorusGeometry(radius, tube, 8, 36), color, [x, y, z]);
    ring.rotation.x = Math.PI / 2;
    return ring;
  }

  lathe(profile: Profile): LatheGeometry {
    return new LatheGeometry(
      profile.map(([radius, height]) => new Vector2(radius, height)),
      40,
    );
  }

  /** The hollow of a vessel, darker towards its bottom. */
  interior(parent: Object3D, profile: Profile, topColor: number, bottomColor: number): Mesh {
    const geometry = this.lathe(profile);
    const heights = profile.map(([, height]) => height);
    const [low, high] = [Math.min(...heights), Math.max(...heights)];
    const [top, bottom] = [new Color(topColor), new Color(bottomColor)];
    paintVertices(geometry, ({ y }) => bottom.clone().lerp(top, ((y - low) / (high - low)) ** 1.6));
    const mesh = new Mesh(geometry, new MeshStandardMaterial({ vertexColors: true, roughness: 0.9 }));
    mesh.receiveShadow = true;
    parent.add(mesh);
    return mesh;
  }

  anchor(name: string, parent: Object3D, position: Point): Object3D {
    const point = new Object3D();
    point.position.set(...position);
    parent.add(point);
    this.anchors.set(name, point);
    return point;
  }

  sharedGeometry(geometry: BufferGeometry): boolean {
    return this.shared.includes(geometry);
  }

  /** Merges what stands still under the group. */
  bake(group: Group, keep: readonly Object3D[] = []): void {
    mergeStaticMeshes(this.stage, group, keep);
  }

  dispose(): void {
    for (const geometry of this.shared) geometry.dispose();
  }
}

export function paintVertices(geometry: BufferGeometry, colorAt: (point: Vector3) => Color): BufferGeometry {
  const { position } = geometry.attributes;
  const point = new Vector3();
  const colors: number[] = [];
  for (let index = 0; index < position.count; index++) {
    colors.push(...colorAt(point.fromBufferAttribute(position, index)).toArray());
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
  return geometry;
}
