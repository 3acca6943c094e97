/** The numbers from `from` up to `to`, both included. Visitors try them in turn when they look for a place. */
export function steps(from: number, to: number, step: number): number[] {
  return Array.from({ length: Math.floor((to - from) / step + 1e-6) + 1 }, (_, k) => from + step * k);
}
