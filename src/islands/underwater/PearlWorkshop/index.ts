import { placeholderScene } from '../../../activities/Placeholder';

export const PearlWorkshop = placeholderScene('g-underwater-pearls');
