import { placeholderScene } from '../Placeholder';

export const Bubbles = placeholderScene('bubbles');
