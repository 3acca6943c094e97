import { placeholderScene } from '../../../activities/Placeholder';

export const WeatherKitchen = placeholderScene('g-cloud-weather');
export const CloudSculptures = placeholderScene('g-cloud-sculpt');
export const BalloonPost = placeholderScene('g-cloud-balloon');
export const RainbowBridges = placeholderScene('g-cloud-bridges');
export const KiteMeadow = placeholderScene('g-cloud-kites');
export const WindOrchestra = placeholderScene('g-cloud-orchestra');
export const SugarSpinner = placeholderScene('g-cotton-spinner');
export const CandyVines = placeholderScene('g-cotton-vines');
export const BiscuitBuilders = placeholderScene('g-cotton-build');
export const FluffyFriends = placeholderScene('g-cotton-groom');
export const CarouselSongs = placeholderScene('g-cotton-carousel');
export const SweetExpress = placeholderScene('g-cotton-train');
