import { placeholderScene } from '../Placeholder';

export const IceCream = placeholderScene('icecream');
