// What things and animals tell by a movement, alike in all jungle games. Times are in seconds.

/** How high a thing hovers that a tap has chosen. */
export const hover = (age: number, height: number): number => height + 0.05 * Math.sin(4 * age);

/** An animal shakes its head twice: how far it is turned so long after it began to wonder. */
export function headShake(since: number, { seconds, turn }: { seconds: number; turn: number }): number {
  return since < seconds ? turn * Math.sin((4 * Math.PI * since) / seconds) : 0;
}
