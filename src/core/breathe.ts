// Lets the page live while something big is made: it paints and hears presses wherever long work stops to breathe.

/** A pause costs a few milliseconds, so short steps run on. */
const SPELL_MS = 40;

let since = 0;

export async function breathe(): Promise<void> {
  if (performance.now() - since < SPELL_MS) return;
  await new Promise(resolve => setTimeout(resolve));
  since = performance.now();
}
