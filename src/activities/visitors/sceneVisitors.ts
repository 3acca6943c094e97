import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import { takenIn } from '../guests/Room';
import { isGround } from '../kits/markGround';
import { VisitorController, type VisitorOptions } from './VisitorController';

type Guests = Pick<VisitorOptions, 'kinds' | 'spots' | 'sound'> & Partial<Pick<VisitorOptions, 'material'>>;

/** Sets up the visitors of a diorama. They keep clear of what the child needs, and walk on what is marked as ground. */
export function sceneVisitors(
  scene: BaseActivity,
  { material = colour => scene.stage.material(colour), ...guests }: Guests,
): VisitorController {
  return new VisitorController({
    picture: scene.stage,
    material,
    taken: () => takenIn(scene),
    ground: isGround,
    reduced: () => settings.reducedMotion,
    ...guests,
  });
}
