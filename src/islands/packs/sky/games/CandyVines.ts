import { placeholderScene } from '../../../../activities/Placeholder';

export const CandyVines = placeholderScene('g-cotton-vines');
