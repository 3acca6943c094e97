import { placeholderScene } from '../../../../activities/Placeholder';

export const GemForge = placeholderScene('g-dragon-forge');
