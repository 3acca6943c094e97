import { placeholderScene } from '../../../../../activities/Placeholder';

export const RiverFerry = placeholderScene('g-jungle-ferry');
