// What the pages of this folder show: pictures of 3D stages side by side, and what each cost in the page's title.

import type { ActivityStage } from '../../src/activities/ActivityStage';

/** Draws the stage as it is now. */
export function keepPicture(stage: ActivityStage, name: string): void {
  stage.render(0);
  const { calls, triangles } = stage.renderer.info.render;
  document.title += ` · ${name}: ${calls} draw calls, ${triangles} triangles`;
  const picture = new Image(stage.W, stage.H);
  picture.src = stage.renderer.domElement.toDataURL();
  document.body.append(picture);
}
