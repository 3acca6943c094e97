import { placeholderScene } from '../../../activities/Placeholder';

export const TurtleTideways = placeholderScene('g-underwater-tides');
