import { shell } from './state';

/** Hands the keyboard to the map: the arrow keys travel only there. */
export function focusMap(): void {
  shell.islandMap?.map.canvas.focus({ preventScroll: true });
}
