import { placeholderScene } from '../../../../../activities/Placeholder';

export const ElephantBath = placeholderScene('g-jungle-spa');
