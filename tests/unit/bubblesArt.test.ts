import { Vector3 } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { ActivityStage } from '../../src/activities/ActivityStage';
import { ReefArt } from '../../src/activities/bubblesImmersiveScene/diorama';
import { reefLayout } from '../../src/activities/bubblesImmersiveScene/layout';
import { ZoneVisibility } from '../../src/activities/bubblesImmersiveScene/ZoneVisibility';

const renderer = {
  domElement: { setAttribute() {}, remove() {} },
  setPixelRatio() {},
  setSize() {},
  render() {},
};
vi.mock('../../src/world/kit/renderer', () => ({ createRenderer: () => renderer }));
beforeEach(() => {
  vi.stubGlobal('window', { devicePixelRatio: 1 });
});

it.each([
  [390, 844],
  [844, 390],
  [1024, 768],
])('hides nothing that the child needs on %i × %i, and what swims behind a coral', (W, H) => {
  const stage = new ActivityStage(W, H, { prepend() {} } as unknown as HTMLElement, 0xffffff, () => false);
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
