import { placeholderScene } from '../../../activities/Placeholder';

export const OctopusOrchestra = placeholderScene('g-underwater-orchestra');
