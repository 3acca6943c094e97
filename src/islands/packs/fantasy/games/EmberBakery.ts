import { placeholderScene } from '../../../../activities/Placeholder';

export const EmberBakery = placeholderScene('g-dragon-bakery');
