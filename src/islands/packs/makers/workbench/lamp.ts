// A small lamp that is lit when the thing beside it is set right.

import type { Object3D } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';

const LIT = { colour: 0xffe27a, glow: 0x9a6f1c };
const DARK = 0x7d7263;

export function rightLamp(kit: MeshKit, parent: Object3D, isRight: boolean, at: Point, radius: number): void {
  if (isRight) kit.solid(LIT.colour).emissive.set(LIT.glow);
  kit.sphere(parent, isRight ? LIT.colour : DARK, ...at, radius);
}
