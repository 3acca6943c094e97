// A page can load itself anew and go on where the child was about to go. The browser keeps that with the page's place in
// its history, so it outlives the load and nothing else.

import { type ActivityId, isActivityId } from '../core/activityIds';
import { fieldsOf } from '../core/savedRecord';
import type { MapView } from '../world/types';
import { shell } from './state';

interface Errand {
  game: ActivityId;
  /** Where the child comes home to. */
  view: MapView;
}

export function loadAnewFor(game: ActivityId): void {
  const errand: Errand = { game, view: shell.currentView };
  history.replaceState(errand, '');
  location.reload();
}

/** What the page was loaded anew for, told once. */
export function takeErrand(): Errand | undefined {
  const errand = fieldsOf<Errand>(history.state);
  history.replaceState(null, '');
  return isActivityId(errand.game) ? (errand as Errand) : undefined;
}
