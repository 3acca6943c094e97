// The browser's Back, or a swipe from the edge of a phone, leads one step back as Escape does. For that an entry of its
// own lies over the page's in the browser's history: Back takes it off, and it is laid anew. Only from the sea does Back
// leave the page.

import { stepBack } from './navigation';
import { shell } from './state';

const OVER_THE_PAGE = 'over the page';

export function followBrowserBack(): void {
  // Browsers pass over entries that come without a press.
  document.addEventListener('click', layOver, { capture: true });
  window.addEventListener('popstate', () => {
    if (history.state !== OVER_THE_PAGE && stepBack()) layOver();
  });
}

/** The page's own entry may also hold an errand for a fresh page: then that is about to load. */
function layOver(): void {
  if (shell.titleStarted && history.state === null) history.pushState(OVER_THE_PAGE, '');
}
