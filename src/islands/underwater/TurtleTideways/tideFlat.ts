// Decorates the tideways: a bright beach where the turtles set out, and corals on the dunes behind their cove and on
// the sand, of which tall screens show a good deal.

import { BufferAttribute, Color, MathUtils, RingGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { markGround } from '../../../activities/kits/markGround';
import { easeBetween } from '../../../world/kit/easing';
import { seededRandom } from '../../../world/kit/random';
import { coralPatch } from '../reef/garden';
import { UNDER, WAVES, wavesAbove } from '../reef/seabed';
import { duneHeight } from './lagoon';

const { atan2, hypot, PI, sin } = Math;
const { lerp } = MathUtils;

/** [x, z, size] */
const ON_DUNES = [
  [-3.9, -9.3, 1],
  [-1.6, -10.2, 0.85],
  [0.9, -9.8, 0.95],
  [3.6, -9.6, 1.05],
] as const;
/** The outer ones fill the sides of a wide screen, the last ones the foot of a tall one. */
const ON_SAND = [
  [-5.5, 3, 0.62],
  [5.7, 3.1, 0.62],
  [-8, 7, 0.85],
  [8.1, 6.8, 0.8],
  [-5.5, 8, 0.5],
  [5.7, 7.9, 0.55],
  [-3.4, 11.3, 0.75],
  [2.6, 12.2, 0.62],
] as const;

/** The beach reaches from its middle `far` towards the lagoon, and `near` beyond the foot of the narrowest window. */
const BEACH = { x: 0, z: 9.4, rx: 11, far: 7.4, near: 13, rings: 12, spokes: 96 };
const BEACH_SAND = new Color(0xe3c48f);
const BEACH_RIM = new Color(0xf6e6c2);

export function tideFlat(stage: ActivityStage): void {
  const { root } = stage;
  beach(stage);
  const draw = seededRandom(21);
  for (const [x, z, size] of ON_DUNES) coralPatch(stage, root, [x, duneHeight(x, z) - 0.1, z], size, draw);
  for (const [x, z, size] of ON_SAND) coralPatch(stage, root, [x, -0.06, z], size, draw);
}

/** Bright sand before the board, with a pale scalloped rim where the lagoon begins. */
function beach(stage: ActivityStage): void {
  const { x, z, rx, far, near, rings, spokes } = BEACH;
  const geometry = new RingGeometry(0, 1, spokes, rings).rotateX(-PI / 2);
  const { position } = geometry.attributes;
  const colours = new Float32Array(position.count * 3);
  const colour = new Color();
  for (let i = 0; i < position.count; i++) {
    const [dx, dz] = [position.getX(i), position.getZ(i)];
    const out = hypot(dx, dz);
    const angle = atan2(dz, dx);
    const wide = 1 + out * (0.018 * sin(17 * angle) + 0.02 * sin(5 * angle + 1));
    position.setXYZ(
      i,
      x + rx * dx * wide,
      lerp(-0.035, UNDER, easeBetween(0.96, 1, out)),
      z + (dz < 0 ? far : near) * dz * wide,
    );
    colour.copy(BEACH_SAND).lerp(BEACH_RIM, easeBetween(0.78, 0.95, out));
    colour.multiplyScalar(1 + 0.03 * sin(5 * dx + 9 * dz)).toArray(colours, 3 * i);
  }
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  const sand = markGround(stage.mesh(stage.root, 0xffffff, geometry));
  const painted = Object.assign(stage.material(0xffffff).clone(), { vertexColors: true });
  sand.material = wavesAbove(stage).shineOn(painted, ...WAVES);
  sand.castShadow = false;
  sand.name = 'tide-beach';
}
