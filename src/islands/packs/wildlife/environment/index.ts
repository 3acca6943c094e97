// All that the jungle games need to build and show their places.

export { brookWay } from './brook';
export type { HoseShaper } from './hose';
export { type FlowerParts, FRUIT_COLORS, JungleKit } from './JungleKit';
export { framePicture } from './pictureFrame';
export type { JunglePlace } from './place';
export { polylinePose, type RoutePose } from './route';
export { buildJungleScenery, type JungleScenery } from './scenery';
export { jungleCameraView, jungleVisitorSpots, playView } from './viewpoints';
