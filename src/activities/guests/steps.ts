/** The numbers from one up to another, both included: where visitors may look for a place. */
export function steps(from: number, to: number, step: number): number[] {
  return Array.from({ length: Math.floor((to - from) / step + 1e-6) + 1 }, (_, k) => from + step * k);
}
