// Stands in for the 3D renderer. It draws nothing, but updates the places of all objects, as drawing a frame does.

import type { Camera, Scene } from 'three';
import { PageElement } from './page';

export function createRenderer() {
  return {
    domElement: new PageElement(),
    info: { memory: { geometries: 0, textures: 0 }, render: { calls: 0, triangles: 0 } },
    extensions: { has: () => false },
    capabilities: { getMaxAnisotropy: () => 1 },
    toneMappingExposure: 1,
    getContext: () => ({ isContextLost: () => false }),
    setPixelRatio() {},
    setSize() {},
    render(scene: Scene, camera: Camera) {
      if (scene.matrixWorldAutoUpdate) scene.updateMatrixWorld();
      if (!camera.parent) camera.updateMatrixWorld();
    },
    dispose() {},
    forceContextLoss() {},
  };
}
