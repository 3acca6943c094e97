// The ship's gun on its carriage, and how it turns to an aim.

import {
  type Box3,
  ExtrudeGeometry,
  type Group,
  Matrix4,
  type Mesh,
  type Object3D,
  Path,
  Shape,
  Vector3,
  type Vector3Like,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { plank, ring, turned } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround } from '../kits/mergeScenery';
import { SHIP } from './colors';

const { PI, atan2, hypot } = Math;
const TILT = { least: -0.15, most: 0.65 };
const PIVOT = { height: 1.5, z: -0.15 };
const RECOIL_WAY = 0.22;
const REST_TILT = 0.02;

export interface Cannon {
  root: Group;
  pitch: Group;
  barrel: Group;
  /** The barrel's two ends. */
  muzzle: Object3D;
  breech: Object3D;
  /** Where the child grabs the gun. */
  anchor: Object3D;
  /** The carriage's parts, in the cannon's own space. */
  carriage: Box3[];
}

export function makeCannon(stage: ActivityStage, ship: Group): Cannon {
  const root = addGroup(ship, 0, 0.6, 4.4);
  root.scale.setScalar(0.8);
  const carriage = makeCarriage(stage, root);
  const boxes = carriage.map(({ geometry, matrix }) => {
    geometry.computeBoundingBox();
    return geometry.boundingBox!.clone().applyMatrix4(matrix);
  });
  const pitch = addGroup(root, 0, PIVOT.height, PIVOT.z);
  for (const side of SIDES) {
    stage.cylinder(pitch, SHIP.iron, side * 0.7, 0, 0, 0.1, 0.1, 0.36).rotation.z = PI / 2;
    stage.cylinder(pitch, SHIP.brass, side * 0.9, 0, 0, 0.14, 0.14, 0.05).rotation.z = PI / 2;
  }
  const barrel = addGroup(pitch);
  makeBarrel(stage, barrel);
  const muzzle = addGroup(barrel, 0, 0, -1.7);
  const breech = addGroup(barrel, 0, 0, 0.7);
  const anchor = addGroup(root, 0, 1.9, -0.3);
  pitch.rotation.x = REST_TILT;
  mergeAround(stage, root, [pitch, barrel]);
  root.updateWorldMatrix(true, true);
  return { root, pitch, barrel, muzzle, breech, anchor, carriage: boxes };
}

function makeCarriage(stage: ActivityStage, root: Group): Mesh[] {
  const parts = [plank(stage, root, SHIP.darkWood, [0, 0.14, 0.35], [1.8, 0.3, 2.1], 0.06)];
  for (const side of SIDES) {
    parts.push(stage.mesh(root, SHIP.wood, cheekGeometry(), side * 0.67, 0, 0));
    const bearing = ring(stage, root, SHIP.brass, [side * 0.83, PIVOT.height, PIVOT.z], 0.15, 0.045);
    bearing.rotation.set(0, PI / 2, 0);
    for (const z of [-0.4, 0.92]) {
      const wheel = stage.cylinder(root, SHIP.darkWood, side * 0.98, 0.23, z, 0.43, 0.43, 0.25);
      wheel.rotation.z = PI / 2;
      parts.push(wheel);
      stage.cylinder(root, SHIP.brass, side * 1.12, 0.23, z, 0.12, 0.14, 0.06).rotation.z = (-side * PI) / 2;
      const tyre = ring(stage, root, SHIP.wood, [side * 1.105, 0.23, z], 0.33, 0.03);
      tyre.rotation.set(0, PI / 2, 0);
    }
  }
  for (const part of parts) part.updateMatrix();
  return parts;
}

/** A side board that steps down to the back, with a round top for the barrel's pin. */
function cheekGeometry(): ExtrudeGeometry {
  const bevel = 0.04;
  const thickness = 0.3;
  const [px, py] = [-PIVOT.z, PIVOT.height];
  const profile = new Shape();
  profile.moveTo(-1.2, 0.07);
  profile.lineTo(0.6, 0.07);
  profile.lineTo(0.6, 0.85);
  profile.quadraticCurveTo(0.58, 1.1, px + 0.17, py);
  profile.absarc(px, py, 0.17, 0, PI, false);
  profile.quadraticCurveTo(-0.06, 1.16, -0.3, 1.12);
  profile.lineTo(-0.56, 1.12);
  profile.quadraticCurveTo(-0.6, 0.8, -0.72, 0.78);
  profile.lineTo(-0.9, 0.78);
  profile.quadraticCurveTo(-0.94, 0.46, -1.04, 0.44);
  profile.lineTo(-1.2, 0.44);
  profile.closePath();
  profile.holes.push(new Path().absarc(px, py, 0.11, 0, 2 * PI, true));
  const geometry = new ExtrudeGeometry(profile, {
    depth: thickness - 2 * bevel,
    bevelSize: bevel,
    bevelThickness: bevel,
    bevelSegments: 2,
    curveSegments: 8,
  });
  // The profile is drawn with the bow on its right.
  return geometry
    .translate(0, 0, -thickness / 2 + bevel)
    .applyMatrix4(new Matrix4().makeRotationY(PI / 2)) as ExtrudeGeometry;
}

function makeBarrel(stage: ActivityStage, barrel: Group): void {
  const tube = turned(
    stage,
    barrel,
    SHIP.iron,
    [
      [0.08, -1],
      [0.1, -0.8],
      [0.34, -0.79],
      [0.35, -0.71],
      [0.49, -0.7],
      [0.5, -0.62],
      [0.5, 0.46],
      [0.45, 0.5],
      [0.38, 1.5],
      [0.44, 1.58],
      [0.44, 1.66],
      [0.26, 1.67],
    ],
    32,
  );
  tube.rotation.x = -PI / 2;
  const band = (colour: number, z: number, radius: number, thickness: number) => {
    ring(stage, barrel, colour, [0, 0, z], radius, thickness).rotation.x = 0;
  };
  band(SHIP.brass, 0, 0.5, 0.05);
  band(SHIP.brass, -1.59, 0.42, 0.05);
  band(SHIP.ironBand, -0.9, 0.42, 0.035);
  band(SHIP.ironBand, 0.1, 0.5, 0.035);
  band(SHIP.brass, 0.6, 0.5, 0.04);
  stage.cylinder(barrel, SHIP.bore, 0, 0, -1.665, 0.27, 0.27, 0.02).rotation.x = PI / 2;
  stage.sphere(barrel, SHIP.brass, 0, 0.52, 0.45, 0.06);
  stage.sphere(barrel, SHIP.brass, 0, 0, 1.03, 0.15);
}

/** Turns the whole gun to the point, and tilts the barrel along the start of the flight. */
export function aimCannon({ root, pitch }: Cannon, { x, y, z }: Vector3Like, arc: number): void {
  const stand = root.getWorldPosition(new Vector3());
  root.rotation.y = atan2(stand.x - x, stand.z - z);
  root.updateWorldMatrix(true, true);
  const pivot = pitch.getWorldPosition(new Vector3());
  const tilt = atan2(y - pivot.y + 4 * arc, hypot(x - pivot.x, z - pivot.z));
  pitch.rotation.x = Math.min(TILT.most, Math.max(TILT.least, tilt));
  pitch.updateWorldMatrix(false, true);
}

/** From 0 at rest to 1 at the shot. */
export function recoilCannon({ barrel }: Cannon, recoil: number): void {
  barrel.position.z = RECOIL_WAY * recoil;
}
