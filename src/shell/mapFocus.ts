import { shell } from './state';

/** Gives the map the keyboard focus, without which the arrow keys don't move it. */
export function focusMap(): void {
  shell.islandMap?.map.canvas.focus({ preventScroll: true });
}
