// Remembers since when things have been as they are. What was so when the picture was built has been so for ever: a
// turned tablet plays no movement twice.

export class Changes {
  private readonly known = new Map<string, { value: unknown; at: number }>();

  /** In seconds; the age is the scene's. */
  since(thing: string, value: unknown, age: number): number {
    let known = this.known.get(thing);
    if (known?.value !== value || !known) {
      known = { value, at: known ? age : Number.NEGATIVE_INFINITY };
      this.known.set(thing, known);
    }
    return age - known.at;
  }
}
