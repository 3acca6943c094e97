import { placeholderScene } from '../../../../activities/Placeholder';

export const WindOrchestra = placeholderScene('g-cloud-orchestra');
