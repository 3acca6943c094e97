import { placeholderScene } from '../../../../activities/Placeholder';

export const KiteMeadow = placeholderScene('g-cloud-kites');
