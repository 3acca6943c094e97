// Movements that several jungle games share. Times are in seconds.

/** How high a chosen thing hovers at this age. */
export const hover = (age: number, height: number): number => height + 0.05 * Math.sin(4 * age);

/** How far an animal's head is turned while it shakes it twice. `since` counts from the start. */
export function headShake(since: number, { seconds, turn }: { seconds: number; turn: number }): number {
  return since < seconds ? turn * Math.sin((4 * Math.PI * since) / seconds) : 0;
}
