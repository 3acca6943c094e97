// Lets the camera, the sun and the colour of the water follow the child's look.

import { Color, type DirectionalLight, type Object3D, type OrthographicCamera, type Scene } from 'three';
import { CAMERA_OFFSET, SLANT } from '../layout';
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
/** Nothing nearer to the camera is drawn. In a very tall picture, what shows at its lower edge lies behind the camera. */
const NEAREST = 0.1;
/** How high above the sea gulls fly, and are still drawn at the lower edge. */
const SKY = 8;
/** How much nearer to the camera the sea comes for each unit down the screen. */
const STEEP = Math.hypot(CAMERA_OFFSET.x, CAMERA_OFFSET.z) / CAMERA_OFFSET.y;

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
  const lowerEdge = Math.hypot(CAMERA_OFFSET.x, CAMERA_OFFSET.y, CAMERA_OFFSET.z) - half * STEEP;
  const near = Math.min(NEAREST, lowerEdge - SKY * SLANT);
  Object.assign(camera, { left: -half * aspect, right: half * aspect, top: half, bottom: -half, near });
  camera.position.copy(target).add(CAMERA_OFFSET);
  camera.lookAt(target.x, target.y, target.z);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
}
