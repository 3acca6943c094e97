import { placeholderScene } from '../../../../../activities/Placeholder';

export const ToucanPicnic = placeholderScene('g-jungle-picnic');
