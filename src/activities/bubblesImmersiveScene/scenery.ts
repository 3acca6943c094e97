// The reef around the play: sand, pebbles, corals, kelp, and rocks and a castle far out.

import { Color, type Group, MeshStandardMaterial, PlaneGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { WaveLight } from '../../world/kit/WaveLight';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround, paintedMaterial } from '../kits/mergeScenery';
import { makeCastle } from './castle';
import type { ReefLayout } from './layout';
import { coral, kelpPlant, rockMound } from './plants';

const { cos, PI, sin } = Math;
const SAND = 0xc8c399;
/** How much more red, green and blue the sand and the reef get, since the light under water is dim and green. */
const TRUE_COLOURS = { sand: [1.6, 1.33, 1.54], reef: [1.36, 1.13, 1.3] } as const;
const PEBBLES = { count: 20, colours: [0xa3bca6, 0x809f99, 0xd8c7a2] };
/** Each pair of numbers is for the left and for the right side. */
const CORALS = [
  { x: [5.5, 6.7], z: -5.8, scale: [0.8, 1.15], colour: 0xde9d96 },
  { x: [10, 11.8], z: -10, scale: [1.6, 1.2], colour: 0xa579b6 },
  { x: [4, 5.3], z: -16, scale: [1.3, 1.3], colour: 0xa9c4a4 },
] as const;
const KELP = [
  { x: [8.7, 10], z: -4.5, height: [5.2, 6.4] },
  { x: [12, 14], z: -12, height: [7.8, 6.2] },
  { x: [7, 9], z: -23, height: [11, 9.2] },
] as const;

/** Things behind this z throw no shadow, since nobody would see it. */
const FAR = -9;

/** Returns the kelp, which sways. */
export function makeReef(stage: ActivityStage, { narrow, homes }: ReefLayout, light: WaveLight): Group[] {
  seabed(stage, light);
  const scenery = stage.worldGroup();
  pebbles(stage, scenery);
  const near = narrow ? 5 : 1.4 * homes[2].x;
  const still: Group[] = [];
  const kelp: Group[] = [];
  SIDES.forEach((side, of) => {
    const front = {
      x: [near, near],
      z: 2.5,
      scale: narrow ? [0.72, 0.72] : [1.05, 1.05],
      colour: [0xbb8abd, 0xdf899f][of],
    };
    for (const { x, z, scale, colour } of [front, ...CORALS]) {
      still.push(coral(stage, scenery, [side * x[of], 0, z], scale[of], colour));
    }
    const frontKelp = { x: [near + 0.55, near + 0.55], z: 2.9, height: [4.5, 3.7] };
    [frontKelp, ...KELP].forEach(({ x, z, height }, index) => {
      const lean = index % 2 === 0 ? side : -side;
      kelp.push(kelpPlant(stage, scenery, [side * x[of], 0, z], height[of], lean));
    });
    still.push(rockMound(stage, scenery, [side * [14, 16][of], -0.3, [-18, -22][of]], side));
  });
  still.push(makeCastle(stage, scenery));
  for (const thing of [...still, ...kelp]) if (thing.position.z < FAR) withoutShadows(thing);
  const quiet = paintedMaterial(stage).clone();
  quiet.color.setRGB(...TRUE_COLOURS.reef);
  mergeAround(stage, scenery, kelp, light.shineOn(quiet, 0.45));
  return kelp;
}

function seabed(stage: ActivityStage, light: WaveLight): void {
  const plane = new PlaneGeometry(240, 260, 64, 64).rotateX(-PI / 2).translate(0, 0, -35);
  const { position } = plane.attributes;
  for (let point = 0; point < position.count; point++) {
    const [x, z] = [position.getX(point), position.getZ(point)];
    position.setY(point, -0.17 + 0.09 * sin(0.22 * x + 0.15 * z) + 0.06 * cos(0.28 * z));
  }
  plane.computeVertexNormals();
  const sand = withoutShadows(stage.mesh(stage.root, SAND, plane));
  sand.name = 'bubble-nursery-seabed';
  const sunlit = new MeshStandardMaterial({ color: SAND, roughness: 0.85 });
  sunlit.color.multiply(new Color(...TRUE_COLOURS.sand));
  sand.material = light.shineOn(sunlit, 0.5, 0.04);
}

function pebbles(stage: ActivityStage, parent: Group): void {
  const ground = addGroup(parent);
  for (let index = 0; index < PEBBLES.count; index++) {
    const size = 0.16 + 0.08 * (index % 3);
    const at = [sin(2.31 * index) * (6 + 0.4 * index), 0.04, 8 - 1.2 * index] as const;
    const pebble = ball(stage, ground, PEBBLES.colours[index % 3], at, 1.25 * size, 0.6 * size, size, {
      far: true,
    });
    pebble.rotation.y = 1.7 * index;
  }
}
