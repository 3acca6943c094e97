import { placeholderScene } from '../Placeholder';

export const Pirate = placeholderScene('pirate');
