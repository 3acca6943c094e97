// The floor of the sea round the kingdom: bright near the kingdom, dark blue far away.

import { Color, Float32BufferAttribute, LatheGeometry, Mesh, MeshStandardMaterial, Vector2 } from 'three';
import { WaveLight } from '../kit/WaveLight';
import type { Animate } from '../types';

/** From the outside in: the other way round, the floor would only show from below. */
const RINGS: readonly [radius: number, colour: number][] = [
  [200, 0x225f86],
  [32, 0x276a92],
  [20, 0x337fa4],
  [13, 0x4899b3],
  [8, 0x62b2bf],
  [0, 0x6cbac3],
];
const SIDES = 48;

export function seaFloor(animate: Animate): Mesh {
  const rings = RINGS.map(([radius]) => new Vector2(radius, 0));
  const shape = new LatheGeometry(rings, SIDES);
  const colours = RINGS.map(([, colour]) => new Color(colour).toArray());
  const painted = Array.from({ length: SIDES + 1 }, () => colours.flat()).flat();
  shape.setAttribute('color', new Float32BufferAttribute(painted, 3));

  const light = new WaveLight();
  const floor = new Mesh(shape, light.shineOn(new MeshStandardMaterial({ vertexColors: true }), 0.75, 0.05));
  floor.receiveShadow = true;
  floor.position.y = -0.1;
  animate(floor, time => light.wander(time));
  return floor;
}
