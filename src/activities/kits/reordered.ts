// Lets a new round use what the last one had, only in other places: building it anew would hold a slow tablet up.

/** Picks a thing of each wanted kind, each thing once. There must be as many of a kind as are wanted. */
export function reordered<Thing>(
  things: readonly Thing[],
  wanted: readonly number[],
  kindOf: (thing: Thing) => number,
): Thing[] {
  const left = [...things];
  return wanted.map(kind => left.splice(left.map(kindOf).indexOf(kind), 1)[0]);
}
