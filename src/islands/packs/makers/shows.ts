// Which moves earn a little show before play goes on.

import { KITE, type MakerAction, type MakerState, PRINT } from './rules';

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
      return (from === PRINT.ink && type === 'turn') || (from === PRINT.press && to === PRINT.frame);
    case 'dye':
      return from !== to && type !== 'undo';
    case 'marble':
      return after.step > before.step;
    case 'kite':
      return (from === KITE.launch && to === KITE.steer) || after.step > before.step;
    default:
      return false;
  }
}
