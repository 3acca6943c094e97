// Which moves earn a little show before play goes on.

import type { MakerAction, MakerState } from './rules';

export function earnsShow(before: MakerState, after: MakerState, { type }: MakerAction): boolean {
  if (after.round !== before.round) return false;
  if (after.done) return !before.done;
  const from = before.phase;
  const to = after.phase;
  switch (after.kind) {
    case 'musicbox':
    case 'pottery':
    case 'mosaic':
    case 'robot':
      return from === 0 && to === 1;
    case 'print':
      return (from === 1 && type === 'turn') || (from === 2 && to === 3);
    case 'dye':
      return from !== to && type !== 'undo';
    case 'marble':
      return after.step > before.step;
    case 'kite':
      return (from === 3 && to === 4) || after.step > before.step;
    default:
      return false;
  }
}
