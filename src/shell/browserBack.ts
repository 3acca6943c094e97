// Lets the browser's Back, or a swipe from the edge of a phone, lead one step back inside the game, as Escape does. For
// that the game adds an entry to the browser's history. Back removes it, and the game adds it again. Only on the sea,
// where there is no step back, does the next Back leave the page.

import { stepBack } from './navigation';
import { shell } from './state';

const GAME_ENTRY = 'over the page';

export function followBrowserBack(): void {
  // Added at a click, since Back skips entries that a page has added without a press.
  document.addEventListener('click', addEntry, { capture: true });
  window.addEventListener('popstate', () => {
    if (history.state !== GAME_ENTRY && stepBack()) addEntry();
  });
}

/** Adds the game's entry, unless the page's own one holds an errand (see `freshPage`): then the page is reloading. */
function addEntry(): void {
  if (shell.titleStarted && history.state === null) history.pushState(GAME_ENTRY, '');
}
