import { placeholderScene } from '../Placeholder';

export const Fireflies = placeholderScene('fireflies');
