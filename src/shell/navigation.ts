// Takes the child from one view of the map to another, into an activity, and back.

import { findIsland } from '../islands';
import type { MapView } from '../world/types';
import { closeActivity, openActivity } from './activityHost';
import { ALL_ACTIVITY_IDS } from './activityNames';
import { isDialogOpen, leaveDialog } from './dialogs/dialog';
import { refreshShell } from './refresh';
import { shell } from './state';

export function goToView(view: MapView): void {
  const map = shell.islandMap?.map;
  if (map) {
    if (!map.busy) map.go(view);
    return;
  }
  shell.currentView = view;
  refreshShell();
}

/** The view that Back leads to from the present one. */
export function viewBehind(): MapView {
  return shell.currentView === 'underwater' ? shell.underwaterReturnView : 'sea';
}

/** Closes the open dialog or activity, or goes one view back. Returns false on the sea, where there is no step back. */
export function stepBack(): boolean {
  if (isDialogOpen()) leaveDialog();
  else if (shell.currentActivity) closeActivity();
  else if (shell.currentView !== 'sea') goToView(viewBehind());
  else return false;
  return true;
}

/** Goes to a place that was chosen on the map: an island, the reef, the portal or an activity. */
export function selectPlace(id: string): void {
  const map = shell.islandMap?.map;
  if (map?.busy) return;
  if (id === 'main') {
    if (map) map.enterIsland();
    else goToView('island');
  } else if (id === 'reef' || id === 'portal') {
    shell.underwaterReturnView = id === 'reef' ? 'sea' : 'island';
    if (map && id === 'reef') map.enterKingdom();
    else goToView('underwater');
  } else if (findIsland(id)) {
    map?.enterExtra(id);
  } else {
    const activity = ALL_ACTIVITY_IDS.find(known => known === id);
    if (activity) openActivity(activity);
  }
}
