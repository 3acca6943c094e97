import { placeholderScene } from '../Placeholder';

export const Garden = placeholderScene('garden');
