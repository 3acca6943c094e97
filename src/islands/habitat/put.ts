/** The same list with another value in one place; a list without that place stays as it is. */
export const put = <T>(list: readonly T[], index: number, value: T): readonly T[] =>
  list.map((old, at) => (at === index ? value : old));
