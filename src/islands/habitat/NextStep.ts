/** The next move, by the ids of its controls: where it begins, and where it ends if a thing is carried there. */
export interface NextStep {
  from: string;
  to?: string;
}
