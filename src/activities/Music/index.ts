import { placeholderScene } from '../Placeholder';

export const Music = placeholderScene('music');
