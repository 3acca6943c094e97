import { placeholderScene } from '../../../../activities/Placeholder';

export const WeatherKitchen = placeholderScene('g-cloud-weather');
