// Keeps the page alive during long work: at each `await breathe()` it can paint and answer presses.

/** Work runs at least this long between two pauses, since each pause costs a few milliseconds. */
const SPELL_MS = 40;

/** When the last pause ended. */
let since = 0;

export async function breathe(): Promise<void> {
  if (performance.now() - since < SPELL_MS) return;
  await new Promise(resolve => setTimeout(resolve));
  since = performance.now();
}
