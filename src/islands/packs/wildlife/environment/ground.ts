// The ground of the jungle: a clearing with a sandy path that rises into hills far behind, and the banks of the
// ravine.

import { BufferAttribute, Color, type Mesh, type Object3D, PlaneGeometry } from 'three';
import { markGround } from '../../../../activities/kits/markGround';
import { addMesh } from '../../../../world/kit/addParts';
import { easeBetween } from '../../../../world/kit/easing';
import { groundUnderLeaves } from './leafLight';
import { groundLevel, type JunglePlace } from './place';

const { abs, cos, exp, sin } = Math;

const SIZE = 240;
/** The ground's cells along each side: small ones at the stage, wide ones behind the hills. */
const CELLS = 64;
const WIDENING = 1.8;
const GRASS = 0x628449;
/** The grass far below a game in the treetops. */
const SHADY_GRASS = 0x49633d;
const SAND = new Color(0xa39561);
const MOSS = new Color(0x416b49);
const BANK_GRASS = new Color(0x566d45);
/** The layers of earth, from the grass down. */
const EARTH = [0x8a7350, 0x7b6748, 0x937c58, 0x6f5e43, 0x7f6c4c].map(colour => new Color(colour));

function hill(place: JunglePlace, x: number, z: number): number {
  const rise = easeBetween(36, 65, -z) * (4 + 2 * sin(0.12 * x + 0.5) + 1.2 * sin(0.29 * x - 0.09 * z));
  return place.valley ? rise * easeBetween(8, 16, abs(x)) : rise;
}

export const groundHeight = (place: JunglePlace, x: number, z: number) =>
  groundLevel(place) + hill(place, x, z);

function grassColour(x: number, z: number, { aloft, river }: Partial<JunglePlace> = {}): Color {
  const colour = new Color(aloft ? SHADY_GRASS : GRASS);
  const patch = (sin(0.42 * x + 0.25 * z) + cos(0.33 * z - 0.15 * x)) / 2;
  colour.lerp(patch > 0 ? SAND : MOSS, 0.16 * abs(patch));
  if (river) return colour;
  const fromPath = (x - 1.1 * sin(0.19 * z)) / 2.25;
  return colour.lerp(SAND, 0.42 * exp(-(fromPath ** 2)));
}

/** The colour of the ravine's banks: grass on top, and below it the layer of earth at this depth. */
export function bankColour(x: number, z: number, depth = 0): Color {
  if (depth <= 0) return grassColour(x, z).lerp(BANK_GRASS, 0.3);
  return EARTH[Math.min(EARTH.length - 1, Math.floor(depth))];
}

const spread = (v: number) => Math.sign(v) * (SIZE / 2) * abs((2 * v) / SIZE) ** WIDENING;

export function jungleGround(root: Object3D, place: JunglePlace): Mesh {
  const geometry = new PlaneGeometry(SIZE, SIZE, CELLS, CELLS).rotateX(-Math.PI / 2);
  const { position } = geometry.attributes;
  const colours = new Float32Array(position.count * 3);
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)].map(spread);
    position.setXYZ(i, x, groundHeight(place, x, z), z);
    grassColour(x, z, place).toArray(colours, 3 * i);
  }
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  const ground = addMesh(root, geometry, groundUnderLeaves());
  ground.name = 'continuous-ground';
  ground.castShadow = false;
  return markGround(ground);
}
