import { placeholderScene } from '../../../../../activities/Placeholder';

export const OrchidNursery = placeholderScene('g-jungle-nursery');
