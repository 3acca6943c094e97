import { placeholderScene } from '../../../../../activities/Placeholder';

export const ParrotChoir = placeholderScene('g-jungle-choir');
