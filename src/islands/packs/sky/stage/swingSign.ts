// Lets the sign over a roof swing in the wind.

import { settings } from '../../../../core/settings';
import type { SkyActivity } from '../SkyActivity';

const SWING = { angle: 0.14, pace: 2.2 };

export function swingSign(scene: Pick<SkyActivity, 'node' | 'stage'>, name: string): void {
  scene.stage.animate(time => {
    const angle = settings.reducedMotion ? 0 : SWING.angle * Math.sin(SWING.pace * time);
    scene.node(name)?.body.rotation.set(0, 0, angle);
  });
}
