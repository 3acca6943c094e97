import { placeholderScene } from '../../../../activities/Placeholder';

export const BiscuitBuilders = placeholderScene('g-cotton-build');
