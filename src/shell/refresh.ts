// `refreshShell` redraws all parts of the shell that depend on the settings or the view. `main.ts` registers them, so
// the parts needn't know one another.

const redraws: (() => void)[] = [];

export function onRefresh(redraw: () => void): void {
  redraws.push(redraw);
}

export function refreshShell(): void {
  for (const redraw of redraws) redraw();
}
