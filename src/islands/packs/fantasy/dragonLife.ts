// What a dragon does by itself: it sways a little, blinks, puffs a ring of smoke now and then and whenever it is
// petted, and hops for joy. Times are in seconds.

import { DoubleSide, Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';
import { makeUnpickable } from '../../../world/kit/shapes';
import type { DragonProp } from './DragonProps';

const SWAY = { angle: 0.08, speed: 0.45 };
/** A blink of 0.15 s now and then. */
const BLINK = { every: 4.3, from: 4.15, shut: 0.012, open: 0.085 };
/** The ring of smoke. Lengths are in the dragon's own space. */
const PUFF = { every: 8, lasts: 2.2, mouth: [0.35, 1.9, 1.2], rises: 1.5, aside: 1, from: 0.08, to: 0.42 };
/** Three hops for a finished round, each a little lower. */
const JOY = { lasts: 1.5, hop: 0.5, height: 0.45 };

export type SmokeRing = Mesh<TorusGeometry, MeshBasicMaterial>;

/** `life` is how long the valley has lived, `petted` how long ago the dragon was petted. */
export function liveOn(dragon: DragonProp, life: number, petted: number): void {
  const { name, object, model } = dragon;
  // So that no two dragons do the same at once.
  const own = life + name.length;
  object.rotation.y = SWAY.angle * Math.sin(SWAY.speed * life + name.length);
  const shut = own % BLINK.every > BLINK.from;
  for (const eye of eyesOf(model)) eye.scale.y = shut ? BLINK.shut : BLINK.open;
  dragon.smoke ??= smokeRing(model);
  blow(dragon.smoke, Math.min(own % PUFF.every, petted) / PUFF.lasts);
}

const eyesOf = (model: Object3D) => model.children.filter(part => part.name === 'fantasy-eye');

function smokeRing(dragon: Object3D): SmokeRing {
  const smoke = { color: 0xfffaf2, transparent: true, depthWrite: false, side: DoubleSide };
  const ring = makeUnpickable(new Mesh(new TorusGeometry(1, 0.24, 8, 20), new MeshBasicMaterial(smoke)));
  dragon.add(ring);
  return ring;
}

function blow(ring: SmokeRing, part: number): void {
  ring.visible = part < 1;
  if (!ring.visible) return;
  const [x, y, z] = PUFF.mouth;
  const way = 1 - (1 - part) ** 2;
  ring.position.set(x + PUFF.aside * way, y + PUFF.rises * part, z);
  ring.scale.setScalar(PUFF.from + (PUFF.to - PUFF.from) * way);
  ring.material.opacity = 0.9 * (1 - part);
}

/** How high a dragon hops, this many seconds after the round was finished. */
export function joyAfter(seconds: number): number {
  const { lasts, hop, height } = JOY;
  return height * Math.max(0, 1 - seconds / lasts) * Math.abs(Math.sin((Math.PI * seconds) / hop));
}
