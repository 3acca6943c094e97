// What turns the grotto into a concert hall: a shell for a floor, lamps along the great shell's rim that shine with
// the music, and a warm light behind the octopus.

import { BufferAttribute, Color, MeshBasicMaterial } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { markGround } from '../../../activities/kits/markGround';
import { mergeStaticMeshes, paintedMaterial } from '../../../activities/kits/mergeScenery';
import { softGlow } from '../../../activities/kits/softGlow';
import { ball, type Point, tubeAlong } from '../../../world/kit/drawn';
import { indexedGeometry, withoutShadows } from '../../../world/kit/shapes';
import { scallopPoint } from '../reef/growths';
import { wavesAbove } from '../reef/seabed';
import { GROTTO } from './grotto';

const { PI, cos, sin } = Math;

export const FLOOR_HEIGHT = 0.1;
/** How far the floor reaches towards the child. A tall screen shows more of it. */
const DEPTH = { wide: 7.3, tall: 9.6 };
const FLOOR = { z: -1.6, width: 5.5, lobes: 14, spread: 0.58 * PI, rings: 5, spokes: 98 };
/** Where the floor's growth lines run, from 0 at the hinge to 1 at the rim. */
const GROWTH = [0.52, 0.72, 0.87];
const ROSE = new Color(0xb98592);
const PEACH = new Color(0xd8ab9d);
const LIP = 0xe3bfa9;
const LAMP = { size: 0.2, dim: new Color(0xe8b86a), bright: new Color(0xfff3c4) };
const GLOW = { colour: 0xffb59a, strength: 0.42, radius: 4.6, at: [0, 2.4, -6.9] } as const;

export interface Theatre {
  /** Sets how bright the lamps are: from 0 when all is silent to 1 when an instrument is struck. */
  shine(strength: number): void;
}

export function makeTheatre(stage: ActivityStage): Theatre {
  makeFloor(stage);
  softGlow(stage.root, GLOW);
  const light = new MeshBasicMaterial({ fog: false, toneMapped: false });
  const lamps = stage.worldGroup(0, 0, GROTTO.z);
  for (let lamp = 0; lamp <= 12; lamp++) {
    const at = scallopPoint(GROTTO.width, GROTTO.height, 1, (lamp * PI) / 12, 0.1);
    withoutShadows(ball(stage, lamps, 0xffffff, at, LAMP.size)).material = light;
  }
  mergeStaticMeshes(stage, lamps);
  return {
    shine(strength) {
      light.color.lerpColors(LAMP.dim, LAMP.bright, strength);
    },
  };
}

function makeFloor(stage: ActivityStage): void {
  const { rings, spokes, spread, lobes } = FLOOR;
  const depth = stage.W / stage.H < 1 ? DEPTH.tall : DEPTH.wide;
  const angleOf = (spoke: number) => (spoke / spokes - 0.5) * 2 * spread;
  /** `along` goes from 0 at the hinge to 1 at the rim; at an `angle` of 0 the floor reaches towards the child. */
  const floorPoint = (along: number, angle: number, height: number): Point => {
    const out = along * (1 + 0.03 * cos(lobes * angle) * along);
    return [FLOOR.width * out * sin(angle), height, FLOOR.z + depth * out * cos(angle)];
  };
  const points: number[] = [];
  const colours: number[] = [];
  const triangles: number[] = [];
  for (let ring = 0; ring <= rings; ring++) {
    for (let spoke = 0; spoke <= spokes; spoke++) {
      const angle = angleOf(spoke);
      points.push(...floorPoint(ring / rings, angle, FLOOR_HEIGHT));
      colours.push(...new Color().lerpColors(ROSE, PEACH, ring / rings).toArray());
      if (ring === rings || spoke === spokes) continue;
      const a = ring * (spokes + 1) + spoke;
      const b = a + spokes + 1;
      triangles.push(a, b, a + 1, b, b + 1, a + 1);
    }
  }
  const geometry = indexedGeometry(points, triangles);
  geometry.setAttribute('color', new BufferAttribute(new Float32Array(colours), 3));
  const floor = markGround(stage.mesh(stage.root, 0xffffff, geometry));
  floor.name = 'shell-floor';
  floor.material = wavesAbove(stage).shineOn(paintedMaterial(stage).clone(), 0.3);
  floor.castShadow = false;
  const line = (along: number, height: number) =>
    Array.from({ length: spokes + 1 }, (_, spoke) => floorPoint(along, angleOf(spoke), height));
  const lines = stage.worldGroup();
  tubeAlong(stage, lines, LIP, line(1, FLOOR_HEIGHT - 0.09), 0.13, 2 * spokes, 6);
  for (const along of GROWTH) {
    withoutShadows(tubeAlong(stage, lines, LIP, line(along, FLOOR_HEIGHT - 0.012), 0.028, spokes, 4));
  }
  for (const part of lines.children) markGround(part);
  mergeStaticMeshes(stage, lines);
}
