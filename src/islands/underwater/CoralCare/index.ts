import { placeholderScene } from '../../../activities/Placeholder';

export const CoralCare = placeholderScene('g-underwater-coral');
