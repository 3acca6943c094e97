// Adds a picture of a 3D stage to the page, and what drawing it costs to the page's title.

import type { ActivityStage } from '../../src/activities/ActivityStage';

export function keepPicture(stage: ActivityStage, name: string): void {
  stage.render(0);
  const { calls, triangles } = stage.renderer.info.render;
  document.title += ` · ${name}: ${calls} draw calls, ${triangles} triangles`;
  const picture = new Image(stage.W, stage.H);
  picture.src = stage.renderer.domElement.toDataURL();
  document.body.append(picture);
}
