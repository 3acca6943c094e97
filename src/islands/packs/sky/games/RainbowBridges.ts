import { placeholderScene } from '../../../../activities/Placeholder';

export const RainbowBridges = placeholderScene('g-cloud-bridges');
