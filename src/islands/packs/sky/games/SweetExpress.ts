import { placeholderScene } from '../../../../activities/Placeholder';

export const SweetExpress = placeholderScene('g-cotton-train');
