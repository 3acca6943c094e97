import { Vector3 } from 'three';
import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import { VisitorController, type VisitorOptions } from './controller';

type Guests = Pick<VisitorOptions, 'kinds' | 'spots' | 'sound'> & Partial<Pick<VisitorOptions, 'material'>>;

/** The visitors of a diorama: they keep clear of its controls, and walk on what is marked as ground. */
export function sceneVisitors(
  scene: BaseActivity,
  { material = colour => scene.stage.material(colour), ...guests }: Guests,
): VisitorController {
  const { stage, touchables } = scene;
  return new VisitorController({
    parent: stage.root,
    material,
    camera: () => stage.camera,
    view: () => scene,
    avoid: () =>
      (touchables?.seen() ?? []).map(({ name, x, y, width, height }) => {
        const middle = touchables!.thing(name)!.object.getWorldPosition(new Vector3());
        return { x, y, r: (width + height) / 4, depth: middle.distanceTo(stage.camera.position) };
      }),
    scenery: () => stage.root,
    ground: mesh => Boolean(mesh.userData.ground),
    reduced: () => settings.reducedMotion,
    ...guests,
  });
}
