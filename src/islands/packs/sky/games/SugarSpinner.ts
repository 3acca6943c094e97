import { placeholderScene } from '../../../../activities/Placeholder';

export const SugarSpinner = placeholderScene('g-cotton-spinner');
