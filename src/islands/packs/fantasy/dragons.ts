import { placeholderScene } from '../../../activities/Placeholder';

export const EggHearth = placeholderScene('g-dragon-egg');
export const EmberBakery = placeholderScene('g-dragon-bakery');
export const WingSchool = placeholderScene('g-dragon-wings');
export const ScaleSpa = placeholderScene('g-dragon-spa');
export const GemForge = placeholderScene('g-dragon-forge');
export const TreasureFerry = placeholderScene('g-dragon-ferry');
