// The ground of Orchard Village, and what is on it besides the games: beds, hay, a cottage, a windmill and two
// butterflies.

import { ConeGeometry, type Object3D } from 'three';
import { coastMesh, surfRing } from '../../../../world/kit/coastline';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { harmonicOutline } from '../../../../world/kit/outlines';
import { faceted, makeUnpickable, SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';

export const GROUND = 0.55;
export const orchardOutline = harmonicOutline(5.85, [0.2, 3, 0.9], [0.14, 5, 0.2]);
const BUTTERFLY_HOME = { x: -1.75, z: 4.8 };

export function orchardTerrain(kit: MeshKit, root: Object3D, animate: Animate): void {
  const earth = [
    [0.86, -0.6],
    [0.97, -0.2],
    [1, 0.36],
  ] as const;
  const grass = [
    [1, 0.3],
    [1.02, 0.42],
    [0.965, 0.53],
  ] as const;
  const top = [
    [0.975, 0.42],
    [0.975, 0.5],
    [0.95, GROUND],
  ] as const;
  coastMesh(kit, root, 0x8a6446, orchardOutline, earth, false);
  coastMesh(kit, root, 0x7fae5a, orchardOutline, grass, false);
  coastMesh(kit, root, 0xa9c98a, orchardOutline, top);
  surfRing(kit, root, orchardOutline, animate, 1, 1.08, 0xeef8ec, 2.6);

  vegetableBed(kit, root, BUTTERFLY_HOME.x, BUTTERFLY_HOME.z, 0x9fcf6c);
  vegetableBed(kit, root, 4.7, -1.7, 0xf0cf63).rotation.y = Math.PI / 2;
  for (const [x, z, turn] of [
    [3.9, -3.5, -0.3],
    [4.35, -2.95, -0.45],
  ]) {
    const hay = kit.group(root, x, GROUND + 0.3, z);
    hay.rotation.y = turn;
    kit.cylinder(hay, 0xe7c66c, 0, 0, 0, 0.3, 0.3, 0.55).rotation.x = Math.PI / 2;
    kit.torus(hay, 0xd3ac52, 0, 0, 0.27, 0.15, 0.02);
  }
  cottage(kit, root);
  windmill(kit, root, animate);
  for (const k of [0, 1]) butterfly(kit, root, k, animate);
}

function vegetableBed(kit: MeshKit, root: Object3D, x: number, z: number, colour: number): Object3D {
  const bed = kit.group(root, x, GROUND, z);
  kit.box(bed, 0x9b7756, 0, 0.05, 0, 1.5, 0.14, 0.52, 0.06);
  for (let i = 0; i < 12; i++)
    kit.sphere(bed, colour, -0.6 + 0.24 * (i % 6), 0.17, i < 6 ? -0.12 : 0.12, 0.09);
  return withoutShadows(bed);
}

function cottage(kit: MeshKit, root: Object3D): void {
  const trim = 0xfff6e3;
  const house = kit.group(root, 2.2, GROUND, -4.55);
  kit.box(house, 0xc9574a, 0, 0.5, 0, 1.2, 1, 0.9, 0.05);
  kit.mesh(house, 0x8f6a4d, faceted(new ConeGeometry(1.05, 0.75, 4)), 0, 1.36, 0).rotation.y = TAU / 8;
  kit.box(house, trim, -0.25, 0.34, 0.45, 0.3, 0.62, 0.06, 0.03);
  kit.box(house, trim, 0.27, 0.55, 0.45, 0.34, 0.34, 0.06, 0.03);
  kit.box(house, 0x8fc7d6, 0.27, 0.55, 0.47, 0.24, 0.24, 0.06, 0.03);
}

function windmill(kit: MeshKit, root: Object3D, animate: Animate): void {
  const mill = kit.group(root, -4.9, GROUND, -0.7);
  kit.sphere(mill, 0x93bf72, 0, 0, 0, 0.75, 0.28, 0.75);
  kit.cylinder(mill, 0xf6eedf, 0, 1.1, 0, 0.3, 0.48, 1.9);
  kit.cone(mill, 0xd8705d, 0, 2.32, 0, 0.42, 0.58);
  kit.box(mill, 0xa57547, 0, 0.48, 0.42, 0.26, 0.5, 0.1, 0.04);
  const head = kit.group(mill, 0, 1.85, 0);
  head.rotation.y = 0.56;
  const sails = kit.group(head, 0, 0, 0.45);
  kit.sphere(sails, 0xa57547, 0, 0, 0, 0.09);
  for (let i = 0; i < 4; i++) {
    const sail = kit.group(sails);
    sail.rotation.z = (i * TAU) / 4;
    kit.box(sail, 0xa57547, 0, 0.5, 0, 0.05, 1, 0.05, 0.02);
    kit.box(sail, 0xfff6e3, 0, 0.62, 0, 0.26, 0.7, 0.03, 0.01);
  }
  animate(sails, time => {
    sails.rotation.z = -0.6 * time;
  });
}

function butterfly(kit: MeshKit, root: Object3D, k: number, animate: Animate): void {
  const { x, z } = BUTTERFLY_HOME;
  const insect = kit.group(root);
  kit.sphere(insect, 0x5d5149, 0, 0, 0, 0.03, 0.03, 0.12);
  const wings = SIDES.map(side => {
    const wing = kit.group(insect);
    const colour = k ? 0xf5c46a : 0xf2a6c8;
    kit.sphere(wing, colour, 0.13 * side, 0, 0.05, 0.13, 0.015, 0.11);
    kit.sphere(wing, colour, 0.1 * side, 0, -0.09, 0.09, 0.015, 0.07);
    return wing;
  });
  makeUnpickable(withoutShadows(insect));
  const update = (time: number) => {
    const p = 0.7 * time + 3 * k;
    insect.position.set(
      x + 0.75 * Math.cos(p),
      1.05 + 0.15 * Math.sin(2.1 * time + k),
      z + 0.3 * Math.sin(p),
    );
    insect.rotation.y = -p;
    const lift = 0.3 + 0.45 * Math.sin(11 * time + k);
    wings[0].rotation.z = -lift;
    wings[1].rotation.z = lift;
  };
  animate(insect, update, ...wings);
}
