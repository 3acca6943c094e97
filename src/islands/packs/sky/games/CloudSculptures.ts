import { placeholderScene } from '../../../../activities/Placeholder';

export const CloudSculptures = placeholderScene('g-cloud-sculpt');
