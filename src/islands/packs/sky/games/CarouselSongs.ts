import { placeholderScene } from '../../../../activities/Placeholder';

export const CarouselSongs = placeholderScene('g-cotton-carousel');
