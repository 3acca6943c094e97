// The names and icons of all that a child can choose: activities, islands and the other places on the map.

import { type ActivityId, CORE_ACTIVITY_IDS } from '../core/activityIds';
import { inlineIcon } from '../core/icons';
import { mainText, pickText } from '../i18n';
import { findActivity, findIsland, PACK_ACTIVITIES } from '../islands';

export const ALL_ACTIVITY_IDS: readonly ActivityId[] = [
  ...CORE_ACTIVITY_IDS,
  ...PACK_ACTIVITIES.map(activity => activity.id),
];

export function activityName(id: string): string {
  const entry = findActivity(id) ?? findIsland(id);
  return entry ? pickText(entry.name) : mainText(id);
}

export function activityIcon(id: string, size = 24): string {
  if (id === 'fireflies') return inlineIcon('spark', size);
  if (findIsland(id)) return inlineIcon('globe', size);
  return inlineIcon(findActivity(id)?.icon ?? id, size);
}
