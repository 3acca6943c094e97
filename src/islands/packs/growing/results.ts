import { CIDER, MARKET, NURSERY, type OrchardState } from './rules';

/** Whether a move has earned a little show before play goes on. */
export function earnsResult(before: OrchardState, after: OrchardState): boolean {
  const { kind, phase, step } = before;
  if (after === before || after.round !== before.round) return false;
  // The cart drives off the wrong way, too.
  if (kind === 'market' && phase === MARKET.steer) return true;
  if (after.mistakes > before.mistakes) return false;
  if (after.done) return true;
  switch (kind) {
    case 'streams':
    case 'pollinate':
      return after.step > step;
    case 'nursery':
      return phase === NURSERY.water && after.phase === NURSERY.tie;
    case 'cider':
      return phase === CIDER.press && after.phase === CIDER.pour;
    default:
      return false;
  }
}
