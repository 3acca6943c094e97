// Reloads the page and then opens the activity that the child has chosen. That errand is kept in the page's entry in
// the browser's history, which survives the reload, but not the closing of the page.

import { type ActivityId, isActivityId } from '../core/activityIds';
import { fieldsOf } from '../core/savedRecord';
import type { MapView } from '../world/types';
import { shell } from './state';

interface Errand {
  game: ActivityId;
  /** The map's view to return to after the activity. */
  view: MapView;
}

export function reloadFor(game: ActivityId): void {
  const errand: Errand = { game, view: shell.currentView };
  history.replaceState(errand, '');
  location.reload();
}

/** Returns the errand for which the page was reloaded, and forgets it. */
export function takeErrand(): Errand | undefined {
  const errand = fieldsOf<Errand>(history.state);
  history.replaceState(null, '');
  return isActivityId(errand.game) ? (errand as Errand) : undefined;
}
