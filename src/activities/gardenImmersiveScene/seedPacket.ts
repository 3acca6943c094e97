import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { blossom, FLOWER_COLORS } from '../kits/flowers';
import type { FlowerKind } from './rules';

const PAPER = 0xfff5d9;
/** How far the packet leans back. */
const LEAN = 0.12;

/** A packet that stands on its lower edge. It shows the flower and three of its seeds. */
export function seedPacket(stage: ActivityStage, parent: Object3D, kind: FlowerKind): void {
  const packet = addGroup(parent, 0, -0.03, 0);
  packet.rotation.x = -LEAN;
  stage.box(packet, PAPER, 0, 0.45, 0, 0.68, 0.9, 0.14, 0.05);
  stage.box(packet, FLOWER_COLORS[kind], 0, 0.84, 0, 0.7, 0.14, 0.16, 0.04);
  const picture = addGroup(packet, 0, 0.5, 0.085);
  withoutShadows(blossom(stage, picture, kind, 0.72));
  for (const seed of [-1, 0, 1]) {
    const at = [seed * 0.14, seed ? 0.12 : 0.1, 0.075] as const;
    ball(stage, packet, 0xb98652, at, 0.035, 0.05, 0.02).rotation.z = -0.4 * seed;
  }
}
