// Invites a surprise visitor and an orchard visitor into the open activity. A test bundles this file and sends it to
// the page, since most activities don't tell of their visitors.

import { AmbientDirector } from '../../src/activities/ambient/AmbientDirector';
import { HummingbirdVisitor } from '../../src/activities/ambient/hummingbird';
import { ambientShapeKit } from '../../src/activities/ambient/shapeKit';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { pointUnderFinger } from '../../src/activities/kits/underFinger';
import { VisitorController, type VisitorSpot } from '../../src/activities/visitors/VisitorController';

const DEPTH = 8;

export function invite(scene: BaseActivity) {
  const { stage, W, H } = scene;
  const at = pointUnderFinger(stage, 0.5 * W, 0.5 * H, DEPTH);
  const puffer: VisitorSpot = { kind: 'puffer', at, along: at.clone().set(1, 0, 0) };
  const surprise = new VisitorController({
    picture: stage,
    material: colour => stage.material(colour),
    kinds: ['puffer'],
    spots: () => [puffer],
    taken: () => [],
  });
  stage.animate((_elapsed, step) => surprise.update(step));

  const voice = new VisitorVoice(() => undefined);
  const hummingbird = new HummingbirdVisitor(ambientShapeKit(stage), [{ at, heading: 0 }], voice);
  const orchard = new AmbientDirector(
    stage,
    [hummingbird],
    { taken: () => [], paused: () => false, calm: () => false, play: () => undefined },
    voice,
  );

  scene.input.on('pointerdown', ({ worldX, worldY }: { worldX: number; worldY: number }) => {
    if (!surprise.tap({ x: worldX, y: worldY })) orchard.tap(worldX, worldY);
  });
  return { surprise, orchard };
}
