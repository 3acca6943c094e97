// Lists what the child must see now: the next move, what is in the hand and where it goes, the signs that tell what is
// wanted, and the buttons over the game. Captions keep clear of all that.

import type { HelpReference } from '../core/gameHelp';
import type { ControlRect } from './ActivityStage';
import type { BaseActivity } from './BaseActivity';
import { outlineOf } from './hand/outline';

/** The size of the area around a point that the help shows, in layout pixels. */
const FINGERTIP = 44;

export function mustBeSeen(scene: BaseActivity): ControlRect[] {
  const { stage, touchables } = scene;
  const { from, to } = scene.helpMove?.() ?? {};
  const next = [from, to].flatMap((one: HelpReference | undefined) =>
    typeof one === 'string' ? (touchables?.thing(one) ?? []) : [],
  );
  const points = [from, to].flatMap(one =>
    typeof one === 'object' ? { ...one, width: FINGERTIP, height: FINGERTIP } : [],
  );
  const things = touchables?.seen([...new Set([...next, ...touchables.inHand])]) ?? [];
  const signs = scene.signs.flatMap(sign => {
    const outline = outlineOf(stage, sign, new Set());
    return outline ? { ...outline.middle, width: outline.width, height: outline.height } : [];
  });
  return [...things, ...points, ...signs, ...scene.cornerButtons()];
}
