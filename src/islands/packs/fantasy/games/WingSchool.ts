import { placeholderScene } from '../../../../activities/Placeholder';

export const WingSchool = placeholderScene('g-dragon-wings');
