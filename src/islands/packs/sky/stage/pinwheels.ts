// A box of pinwheels that counts successes for a child who cannot read: with each, one more pinwheel turns colourful.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { settings } from '../../../../core/settings';
import { mixColours } from '../../../../world/kit/colours';
import { ball, type Point } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';
import { SKY_COLORS } from '../kit';

const APART = 0.6;
const STICK = 0.72;
const PALE = 0xe9e0d0;

export function addPinwheels(stage: ActivityStage, at: Point, count: number, turning: () => number): void {
  const kit = createMeshKit();
  const box = stage.worldGroup(...at);
  kit.box(box, 0xc58f78, 0, 0.12, 0, APART * count, 0.24, 0.42, 0.08);
  kit.box(box, 0x94b585, 0, 0.24, 0, APART * count - 0.14, 0.06, 0.3, 0.03);
  const wheels = Array.from({ length: count }, (_, i) => {
    const x = APART * (i - (count - 1) / 2);
    kit.cylinder(box, 0xf6ead4, x, 0.2 + STICK / 2, 0, 0.03, 0.03, STICK);
    const colour = SKY_COLORS[i % SKY_COLORS.length];
    return { still: makeWheel(kit, box, PALE, x), bright: makeWheel(kit, box, colour, x) };
  });
  const moving = wheels.flatMap(({ still, bright }) => [still, bright]);
  mergeAround(stage, box, moving);
  stage.animate((_time, step) => {
    wheels.forEach(({ still, bright }, i) => {
      bright.visible = i < turning();
      still.visible = !bright.visible;
      if (bright.visible && !settings.reducedMotion) bright.rotation.z -= 3 * step;
    });
  });
}

function makeWheel(kit: MeshKit, box: Object3D, colour: number, x: number): Object3D {
  const wheel = kit.group(box, x, 0.2 + STICK, 0.06);
  const light = mixColours(colour, 0xffffff, 0.5);
  for (let k = 0; k < 4; k++) {
    const vane = kit.group(wheel);
    vane.rotation.z = (k * Math.PI) / 2;
    ball(kit, vane, k % 2 ? colour : light, [0.08, 0.17, 0], 0.12, 0.19, 0.03, { far: true }).rotation.z =
      -0.4;
  }
  ball(kit, wheel, 0xf6c95f, [0, 0, 0.03], 0.055);
  return withoutShadows(wheel);
}
