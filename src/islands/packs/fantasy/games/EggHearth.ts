import { placeholderScene } from '../../../../activities/Placeholder';

export const EggHearth = placeholderScene('g-dragon-egg');
