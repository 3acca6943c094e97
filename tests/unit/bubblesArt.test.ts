import { Vector3 } from 'three';
import { expect, it } from 'vitest';
import { ReefArt } from '../../src/activities/bubblesImmersiveScene/diorama';
import { reefLayout } from '../../src/activities/bubblesImmersiveScene/layout';
import { ZoneVisibility } from '../../src/activities/bubblesImmersiveScene/ZoneVisibility';
import { testStage } from './testStage';

it.each([
  [390, 844],
  [844, 390],
  [1024, 768],
])('hides nothing that the child needs on %i × %i, and what swims behind a coral', (W, H) => {
  const stage = testStage(W, H);
  for (const wave of [0, 1]) {
    const layout = reefLayout(W / H, wave);
    stage.setPerspective(layout.camera);
    const art = new ReefArt(stage, layout);
    stage.scene.updateMatrixWorld(true);
    const reef = new ZoneVisibility(art.occluders);
    const occluded = (point: Vector3) => reef.occluded(stage.camera, point);
    const needed = [
      ...layout.friends.map(({ x, y, z }) => new Vector3(x, y, z)),
      ...art.homes.map(({ anchor }) => anchor.getWorldPosition(new Vector3())),
      art.wand.anchor.getWorldPosition(new Vector3()),
    ];
    expect(needed.map(occluded)).toEqual(needed.map(() => false));

    // Right behind the first branch of the coral in front.
    const [coral] = art.occluders;
    const branch = coral.localToWorld(new Vector3(-0.62, 0.8, 0.05));
    const eye = stage.camera.position;
    expect(occluded(branch.clone().sub(eye).multiplyScalar(1.05).add(eye))).toBe(true);
    expect(occluded(branch.clone().sub(eye).multiplyScalar(0.9).add(eye))).toBe(false);
  }
});
