// Clouds with faces that watch the game.

import { settings } from '../../../../core/settings';
import { skyFace } from '../kit/puffs';
import { farCloud } from './air';
import type { Site } from './furniture';

/** x, y, z, size, and the angle by which the face is turned. */
const ONLOOKERS = [
  [3.9, 3.1, -14.4, 0.95, -0.1],
  [-11.8, 1.1, -4.6, 1.25, 0.6],
  [12, 0.9, -6.2, 1.1, -0.6],
] as const;

export function onlookers(site: Site): void {
  const { stage, kit } = site;
  const watching = ONLOOKERS.map(([x, y, z, size, turn]) => {
    const cloud = farCloud(site, [x, y, z], [size, size, size], 0xffffff);
    cloud.rotation.set(-0.25, turn, 0, 'YXZ');
    skyFace(kit, cloud);
    return { cloud, y };
  });
  site.moving.push(...watching.map(({ cloud }) => cloud));
  stage.animate(time => {
    if (settings.reducedMotion) return;
    for (const [k, { cloud, y }] of watching.entries())
      cloud.position.y = y + 0.12 * Math.sin(1.1 * time + 2 * k);
  });
}
