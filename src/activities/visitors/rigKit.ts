// Builds and animates the surprise visitors: from balls, rods and cones, with paints that can fade.

import {
  type BufferGeometry,
  CatmullRomCurve3,
  ConeGeometry,
  CylinderGeometry,
  Group,
  type Material,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { type AddPart, addGroup, addMesh, type Radii } from '../../world/kit/addParts';
import { type Point, spanRod } from '../../world/kit/drawn';
import { clamp01, ease } from '../../world/kit/easing';
import type { Animal, PoseRequest } from '../guests/TimedGuest';
import { mergeParts } from '../kits/mergeScenery';
import type { VisitorKind } from './kinds';
import type { Terrain } from './Terrain';

export interface VisitorSpot {
  kind: VisitorKind;
  /** The foot of the animal, in the world. */
  at: Vector3;
  /** The direction that it faces or moves in. */
  along: Vector3;
  /** Away from the surface that it clings to; up when absent. */
  normal?: Vector3;
  /** Where it comes in and goes out. */
  from?: Vector3;
  to?: Vector3;
  scale?: number;
}

export type VisitorRig = Animal<VisitorSpot>;

/** One kind of visitor, in a file of its own. */
export interface Visitor {
  /** How long it comes, answers a tap, and goes. */
  seconds: Record<'arrive' | 'react' | 'leave', number>;
  build(kit: VisitorRigKit): VisitorRig;
  /** It may visit any bare ground, not only the game's spots. */
  walks?: true;
  /**
   * Adapts the spot to the animal's way of moving, or returns nothing if it can't get there. Without this it may visit
   * any spot where it can be seen.
   */
  way?(spot: Placed, terrain: Terrain): Placed | undefined;
}

export type Placed = VisitorSpot & { scale: number };

export type Paint = number | Material;

export const UP = new Vector3(0, 1, 0);

/** Below this radius a ball does with fewer triangles: an animal has dozens. */
const SMALL = 0.08;

/** From 0 to 1, a little beyond, and back. */
export function pop(x: number): number {
  const u = clamp01(x) - 1;
  return 1 + 2.2 * u ** 3 + 1.2 * u ** 2;
}

export const progress = ({ t, d }: PoseRequest) => t / Math.max(d, 0.001);

/**
 * For an animal that fades in while it walks to its spot, and out while it walks on. `walked` goes from -1 over the
 * spot at 0 to 1. `appeared` is the part of its way in after which it is fully visible, `vanishing` the part of its way
 * out after which it begins to fade.
 */
export function passing(
  request: PoseRequest,
  appeared: number,
  vanishing: number,
): { walked: number; opacity: number } {
  const { phase, reduced } = request;
  const p = progress(request);
  if (phase === 'arrive') return { walked: ease(p) - 1, opacity: reduced ? 0 : ease(p / appeared) };
  if (phase === 'leave')
    return { walked: ease(p), opacity: reduced ? 0 : 1 - ease((p - vanishing) / (1 - vanishing)) };
  return { walked: 0, opacity: 1 };
}

export class VisitorRigKit {
  private readonly ball = new SphereGeometry(1, 20, 14);
  private readonly smallBall = new SphereGeometry(1, 12, 8);
  readonly rod = new CylinderGeometry(1, 1, 1, 10);
  readonly cone = new ConeGeometry(1, 1, 12);
  readonly group = addGroup;

  constructor(readonly material: (colour: number) => Material) {}

  part(
    parent: Object3D,
    geometry: BufferGeometry,
    paint: Paint,
    x: number,
    y: number,
    z: number,
    sx: number,
    sy = sx,
    sz = sx,
  ): Mesh {
    const material = typeof paint === 'number' ? this.material(paint) : paint;
    const mesh = addMesh(parent, geometry, material, x, y, z);
    mesh.scale.set(sx, sy, sz);
    return mesh;
  }

  readonly sphere: AddPart<Radii, Paint> = (parent, paint, x, y, z, rx, ry = rx, rz = rx) => {
    const geometry = Math.max(rx, ry, rz) < SMALL ? this.smallBall : this.ball;
    return this.part(parent, geometry, paint, x, y, z, rx, ry, rz);
  };

  limb(parent: Object3D, paint: Paint, from: Point, to: Point, radius: number): Mesh {
    const rod = this.part(parent, this.rod, paint, 0, 0, 0, radius);
    spanRod(rod, new Vector3(...from), new Vector3(...to));
    return rod;
  }

  /** A cone that stands on a ball round the parent's middle and points out. */
  spike(
    parent: Object3D,
    paint: Paint,
    direction: Vector3,
    distance: number,
    radius: number,
    length: number,
  ): Group {
    const { x, y, z } = direction.clone().multiplyScalar(distance);
    const group = this.group(parent, x, y, z);
    group.quaternion.setFromUnitVectors(UP, direction);
    this.part(group, this.cone, paint, 0, length / 2, 0, radius, length, radius);
    return group;
  }

  /** A smile drawn round the front (+z) of a ball of these radii: `width` to each side in radians, `height` and
   * `lift` of the corners as parts of the ball. */
  smile(
    parent: Object3D,
    paint: Paint,
    [x, y, z]: Point,
    [rx, ry, rz]: Point,
    { width = 0.6, height = -0.3, lift = 0.2, thickness = 0.008 },
  ): Mesh {
    const points = Array.from({ length: 9 }, (_, i) => {
      const side = i / 4 - 1;
      const up = height + lift * side * side;
      const out = Math.sqrt(1 - up * up);
      return new Vector3(rx * out * Math.sin(width * side), ry * up, rz * out * Math.cos(width * side));
    });
    const line = new TubeGeometry(new CatmullRomCurve3(points), 16, thickness, 6);
    return this.part(parent, line, paint, x, y, z, 1);
  }

  /** Merges the parts that stand still against each other. Call it once the animal is built. */
  join(root: Object3D, moving: readonly Object3D[] = []): void {
    const groups: Object3D[] = [];
    root.traverse(node => {
      if (node instanceof Group) groups.push(node);
    });
    mergeParts(groups, [...groups, ...moving]);
  }
}

/** Paints of an animal's own, so that it can fade in and out. */
export function fadeablePaints() {
  const materials: MeshStandardMaterial[] = [];
  /** Drawn before a half-faded animal, and only into the depth buffer: otherwise its inside would show through. */
  const veil = new MeshBasicMaterial({ transparent: true, colorWrite: false });
  return {
    paint(color: number): MeshStandardMaterial {
      const material = new MeshStandardMaterial({ color, roughness: 0.82, transparent: true, opacity: 1 });
      materials.push(material);
      return material;
    },
    /** Call it once the animal is built. */
    cover(root: Object3D): void {
      const meshes: Mesh[] = [];
      root.traverse(node => {
        if (node instanceof Mesh && materials.includes(node.material)) meshes.push(node);
      });
      for (const mesh of meshes) {
        const cover = new Mesh(mesh.geometry, veil);
        cover.renderOrder = -1;
        mesh.add(cover);
      }
    },
    fade(root: Object3D, opacity: number): void {
      for (const material of materials) material.opacity = opacity;
      veil.visible = opacity > 0 && opacity < 1;
      root.traverse(node => {
        if (node instanceof Mesh && node.material !== veil) node.castShadow = opacity > 0.6;
      });
    },
  };
}

export function visitorRig(body: Omit<VisitorRig, 'place'>): VisitorRig {
  const { root } = body;
  return {
    ...body,
    place({ at, along, normal, scale = 1 }) {
      root.scale.setScalar(scale);
      root.position.copy(at);
      orientAlong(root, along, normal);
    },
  };
}

/**
 * For animals that stand on the ground: puts the spot on it. Returns nothing if the ground is not level as far around
 * as `footing`.
 */
export function standing(spot: Placed, terrain: Terrain, footing = 0.32): Placed | undefined {
  const { at, scale } = spot;
  const height = terrain.surface(at, footing * scale);
  return height === undefined ? undefined : { ...spot, at: at.clone().setY(height) };
}

/** Turns an object so that its +x points along the direction, and its +y as near to up as it can. */
export function orientAlong(object: Object3D, direction: Vector3, up = UP): void {
  const x = direction.clone().normalize();
  const y = Math.abs(x.dot(up)) > 0.95 ? new Vector3(0, 0, 1) : up;
  const z = new Vector3().crossVectors(x, y).normalize();
  object.quaternion.setFromRotationMatrix(new Matrix4().makeBasis(x, z.clone().cross(x).normalize(), z));
}
