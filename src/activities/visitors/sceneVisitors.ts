import { type Object3D, Vector3 } from 'three';
import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import { VisitorController, type VisitorOptions } from './controller';

type Guests = Pick<VisitorOptions, 'kinds' | 'spots' | 'sound'> & Partial<Pick<VisitorOptions, 'material'>>;

/** What the child can press, and how far it reaches on the screen, in layout pixels. */
interface Pressed {
  thing: Object3D;
  radius: number;
}

/** The visitors of a diorama: they keep clear of its controls, and walk on what is marked as ground. */
export function sceneVisitors(
  scene: BaseActivity,
  { material = colour => scene.stage.material(colour), ...guests }: Guests,
  controls: () => readonly Pressed[],
): VisitorController {
  const { stage } = scene;
  return new VisitorController({
    parent: stage.root,
    material,
    camera: () => stage.camera,
    view: () => scene,
    avoid: () =>
      controls().map(({ thing, radius }) => {
        const { x, y } = stage.project(thing);
        const depth = thing.getWorldPosition(new Vector3()).distanceTo(stage.camera.position);
        return { x, y, r: radius, depth };
      }),
    scenery: () => stage.root,
    ground: mesh => Boolean(mesh.userData.ground),
    reduced: () => settings.reducedMotion,
    ...guests,
  });
}
