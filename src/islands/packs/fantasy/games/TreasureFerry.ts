import { placeholderScene } from '../../../../activities/Placeholder';

export const TreasureFerry = placeholderScene('g-dragon-ferry');
