import { placeholderScene } from '../Placeholder';

export const Memory = placeholderScene('memory');
