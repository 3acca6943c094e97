import { placeholderScene } from '../../../../../activities/Placeholder';

export const MonkeyBridges = placeholderScene('g-jungle-bridges');
