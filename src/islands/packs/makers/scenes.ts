import { placeholderScene } from '../../../activities/Placeholder';
import type { MakerKind } from './content';

export const makerScene = (kind: MakerKind) => placeholderScene(`g-${kind}`);
