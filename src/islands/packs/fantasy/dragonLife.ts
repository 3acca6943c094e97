// What a dragon does by itself: it sways a little, blinks, and hops for joy. Times are in seconds.

import type { DragonProp } from './DragonProps';

const SWAY = { angle: 0.08, speed: 0.45 };
/** A blink of 0.15 s now and then, and how wide and high an eye's dark middle is. */
const BLINK = { every: 4.3, from: 4.15, shut: [0.14, 0.016], open: [0.085, 0.085] };
/** Three hops for a finished round, each a little lower. */
const JOY = { lasts: 1.5, hop: 0.5, height: 0.45 };

/** `life` is how long the valley has lived. */
export function liveOn({ name, object, model }: DragonProp, life: number): void {
  // The length of its name keeps two dragons from doing the same at once.
  object.rotation.y = SWAY.angle * Math.sin(SWAY.speed * life + name.length);
  const shut = (life + name.length) % BLINK.every > BLINK.from;
  for (const part of model.children) {
    if (part.name !== 'fantasy-eye') continue;
    [part.scale.x, part.scale.y] = shut ? BLINK.shut : BLINK.open;
    // A shut eye is a dark line. With a slit of white it would sneer.
    for (const white of part.children) white.visible = !shut;
  }
}

/** How high a dragon hops, this many seconds after the round was finished. */
export function joyAfter(seconds: number): number {
  const { lasts, hop, height } = JOY;
  return height * Math.max(0, 1 - seconds / lasts) * Math.abs(Math.sin((Math.PI * seconds) / hop));
}
