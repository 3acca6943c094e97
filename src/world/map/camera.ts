// Lets the camera, the sun and the colour of the water follow the child's look.

import { Color, type DirectionalLight, type Object3D, type OrthographicCamera, type Scene } from 'three';
import { CAMERA_OFFSET } from '../layout';
import { MAP_PALETTE } from '../scenery/mapMeshes';
import { type Look, shownHeight } from './look';
import { followSun } from './sun';

interface SeenMap {
  readonly camera: OrthographicCamera;
  readonly scene: Scene;
  readonly sun: DirectionalLight;
  readonly root: Object3D;
  readonly under: Object3D;
}

const UNDERWATER_COLOR = 0x5ea7bd;

export function updateCamera({ camera, scene, sun, under, root }: SeenMap, look: Look): void {
  const { target, size, below } = look;
  under.visible = below;
  root.visible = !below;
  const water = below ? UNDERWATER_COLOR : MAP_PALETTE.sea;
  scene.background = new Color(water);
  scene.fog?.color.set(water);

  followSun(sun, target);
  const half = shownHeight(look) / 2;
  const aspect = size.width / size.height;
  Object.assign(camera, { left: -half * aspect, right: half * aspect, top: half, bottom: -half });
  camera.position.copy(target).add(CAMERA_OFFSET);
  camera.lookAt(target.x, target.y, target.z);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
}
