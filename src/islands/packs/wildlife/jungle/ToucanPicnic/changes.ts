// Remembers when each thing last changed. What is seen first counts as unchanged for ever, so that no movement plays
// again when the tablet is turned.

export class Changes {
  private readonly known = new Map<string, { value: unknown; at: number }>();

  /** For how many seconds the thing has had this value, at this age of the scene. */
  since(thing: string, value: unknown, age: number): number {
    let known = this.known.get(thing);
    if (known?.value !== value || !known) {
      known = { value, at: known ? age : Number.NEGATIVE_INFINITY };
      this.known.set(thing, known);
    }
    return age - known.at;
  }
}
