// Shafts of light behind the stage, which fall through the water of the reef and the leaves of the jungle.

import { Mesh, type Object3D, PlaneGeometry } from 'three';
import { shaftLight } from '../../activities/kits/shaftLight';
import type { Point } from '../../world/kit/drawn';
import type { Motion } from './motion';

const { sin } = Math;
const FADES = { across: [0.03, 0.48], along: [0, 0.2, 0.75, 1] } as const;

interface Shafts {
  colour: number;
  /** In the middle of a shaft, where it is the least transparent. */
  opacity: number;
  width: number;
  height: number;
  /** How far the shafts lean to the side, in radians; they take these values in turn. */
  leans: readonly number[];
  at: readonly Point[];
}

/** Returns a function that makes the shafts waver: call it each frame with the seconds played. */
export function lightShafts(root: Object3D, shafts: Shafts): Motion {
  const material = shaftLight(shafts.colour, shafts.opacity, FADES);
  const plane = new PlaneGeometry(shafts.width, shafts.height);
  shafts.at.forEach((at, index) => {
    const shaft = new Mesh(plane, material);
    shaft.position.set(...at);
    shaft.rotation.z = shafts.leans[index % shafts.leans.length];
    root.add(shaft);
  });
  return age => {
    material.uniforms.opacity.value = shafts.opacity * (0.82 + 0.18 * sin(0.45 * age));
  };
}
