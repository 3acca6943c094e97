import { placeholderScene } from '../../../activities/Placeholder';
import type { OrchardKind } from './content';

export const orchardScene = (kind: OrchardKind) => placeholderScene(`g-orchard-${kind}`);
