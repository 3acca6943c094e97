// In place of `Math`, wherever a game draws from chance: the open game has a chance of its own. The 3D library draws
// names for its objects from the usual one. If that were the game's, one more pebble would bring other animals.

const { random } = Math;

interface Page {
  chance?(): number;
}

export default Object.create(Math, {
  random: { value: () => ((globalThis as Page).chance ?? random)() },
}) as Math;
