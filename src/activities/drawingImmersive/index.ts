import { placeholderScene } from '../Placeholder';

export const Drawing = placeholderScene('drawing');
