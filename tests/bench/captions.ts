// Finds captions that cover what the child needs next.

import { mustBeSeen } from '../../src/activities/mustBeSeen';
import type { OpenGame } from './openGame';

/** A caption may cover this much of a thing's corner, in layout pixels. */
const CORNER = 4;

export function hiddenByCaption({ scene }: OpenGame): string[] {
  const caption = document.getElementById('game')?.querySelector<HTMLElement>('.action-caption');
  if (!caption?.classList.contains('show')) return [];
  const { offsetLeft, offsetTop, offsetWidth: width, offsetHeight: height } = caption;
  const moved = caption.style as unknown as Record<string, string>;
  const x = offsetLeft + Number.parseFloat(moved['--aside']);
  const y = offsetTop + height / 2 + Number.parseFloat(moved['--lower']);
  const text = caption.lastElementChild?.textContent;
  return mustBeSeen(scene)
    .filter(
      one =>
        (width + one.width) / 2 - Math.abs(one.x - x) > CORNER &&
        (height + one.height) / 2 - Math.abs(one.y - y) > CORNER,
    )
    .map(one => `"${text}" lies on what is at ${Math.round(one.x)}, ${Math.round(one.y)}`);
}
