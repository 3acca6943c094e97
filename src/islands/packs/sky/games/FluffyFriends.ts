import { placeholderScene } from '../../../../activities/Placeholder';

export const FluffyFriends = placeholderScene('g-cotton-groom');
