export type TextMap<T = string> = Readonly<Record<string, T>>;
