// One call redraws everything of the shell that depends on the settings or the view. Each module adds its
// own redraw once, in start-up order, so none needs to know the others.

const redraws: (() => void)[] = [];

export function onRefresh(redraw: () => void): void {
  redraws.push(redraw);
}

export function refreshShell(): void {
  for (const redraw of redraws) redraw();
}
