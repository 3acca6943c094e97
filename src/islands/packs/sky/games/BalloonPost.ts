import { placeholderScene } from '../../../../activities/Placeholder';

export const BalloonPost = placeholderScene('g-cloud-balloon');
