// Replaces `Math` in all files of the game that use random numbers, so that the open game has its own. The 3D library,
// which makes random names for its objects, keeps the usual ones: otherwise one more pebble would bring other animals.

const { random } = Math;

interface Page {
  chance?(): number;
}

export default Object.create(Math, {
  random: { value: () => ((globalThis as Page).chance ?? random)() },
}) as Math;
