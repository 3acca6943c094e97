// The village around an orchard game: the camera, sky, ground and light, and the place where the game stands.

import { Color, DirectionalLight, Fog, type Group, HemisphereLight, type Mesh, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { mergeScenery, paintedMaterial } from '../../../../activities/kits/mergeScenery';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';
import { orchardAmbience } from '../ambience';
import { copyProp } from '../models';
import { orchardTree } from '../props';
import type { OrchardKind } from '../rules';
import { LANE_TREES, orchardLane } from './lane';
import { orchardCameraView } from './view';

export { orchardAgainSign } from './againSign';
export { orchardCameraView } from './view';

const SKY = 0xc5e3df;
const GRASS = 0xa9c48a;
const FOG = { from: 28, to: 90 };
/** Scenery is a little quieter than what can be touched. */
const QUIET = 0xe4e8e0;

/** Its user data hold the life in it, for the visitors. */
export function orchardScenery(stage: ActivityStage, kind: OrchardKind, calm = () => false): Group {
  const kit = createMeshKit();
  const root = stage.worldGroup();
  stage.setPerspective(orchardCameraView(stage.W / stage.H, kind));
  stage.scene.background = new Color(SKY);
  stage.scene.fog = new Fog(SKY, FOG.from, FOG.to);
  kit.box(root, GRASS, 0, -0.25, -10, 160, 0.5, 160, 0.01);
  orchardLane(kit, root, kind);
  for (let tuft = 0; tuft < 18; tuft++) grassTuft(kit, root, tuft);
  for (let cloud = 0; cloud < 4; cloud++) skyCloud(kit, root, cloud);

  const quiet = paintedMaterial(stage).clone();
  quiet.color.set(QUIET);
  mergeScenery(stage, root, [], quiet);
  for (const [x, z, scale] of LANE_TREES) {
    const tree = copyProp(stage, root, orchardTree, 1, true);
    tree.position.set(x, 0, z);
    tree.scale.setScalar(scale);
    tree.traverse(part => {
      if ((part as Mesh).material) (part as Mesh).material = quiet;
    });
  }
  root.userData.life = orchardAmbience(stage, kind, root, false, calm);
  lightUp(stage);
  return root;
}

function grassTuft(kit: MeshKit, root: Object3D, index: number): void {
  const side = index % 2 ? 1 : -1;
  const tuft = kit.group(root, side * (3.6 + 0.7 * (index % 3)), 0, 5 - 1.3 * Math.floor(index / 2));
  tuft.name = 'orchard-grass-tuft';
  for (const lean of [-0.25, 0, 0.25]) {
    const blade = kit.cone(tuft, 0x83a866, -0.28 * lean, 0.2, 0, 0.05, 0.42);
    blade.rotation.z = -lean;
  }
  if (index % 3 === 0) kit.sphere(tuft, 0xe6b75e, 0, 0.44, 0.02, 0.08, 0.05, 0.08);
  withoutShadows(tuft);
}

function skyCloud(kit: MeshKit, root: Object3D, index: number): void {
  const cloud = kit.group(root, -22 + 15 * index, 10.5 + (index % 2), -50);
  cloud.name = 'orchard-sky-cloud';
  for (const [x, y, size] of [
    [-1.9, 0, 1.2],
    [0, 0.35, 1.8],
    [2, 0.05, 1.3],
  ]) {
    kit.sphere(cloud, 0xf5f5df, x, y, 0, 1.5 * size, 0.7 * size, size);
  }
  withoutShadows(cloud);
}

function lightUp({ scene }: ActivityStage): void {
  scene.traverse(light => {
    if (light instanceof HemisphereLight) light.intensity = 2.1;
    if (!(light instanceof DirectionalLight)) return;
    light.intensity = 3;
    light.position.set(-8, 16, 10);
    light.target.position.set(0, 1, -1);
  });
}
