import { placeholderScene } from '../../../../activities/Placeholder';

export const ScaleSpa = placeholderScene('g-dragon-spa');
