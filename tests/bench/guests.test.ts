// Whoever a game invites comes, on phones and laptops, and is seen: wholly on the screen, beside the buttons and what
// the child touches. Measured on the picture, not by the rules that find the place.

import { InstancedMesh, type Object3D } from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import type { Guest } from '../../src/activities/guests/Guest';
import { Visits } from '../../src/activities/guests/Visits';
import { gapTo, type Outline, outlineOf } from '../../src/activities/hand/outline';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { type OpenGame, openGame } from './openGame';
import { buttonsOver } from './standIns/page';

const SCREENS = [
  { width: 390, height: 844 },
  { width: 844, height: 390 },
  { width: 1280, height: 800 },
];
/** The hens of the orchard walk about, and boats sail: a place may be hidden for a while. */
const TRIES = 6;
const LOOK_MS = 2000;
/** By then every guest has come to its place, and none has left it. */
const SETTLED_MS = 7000;
/** They only pass, from one side to the other. */
const PASSERS = ['dolphin', 'plane', 'hedgehog'];

/** The lighthouse stands before the whole canal. */
const NO_ROOM = ['duck: g-lighthouse'];

const watched = vi.spyOn(Visits.prototype, 'update');
afterEach(() => watched.mockClear());

const visitsOf = () => watched.mock.contexts.at(-1) as Visits<unknown, Guest<unknown>>;

function comes(game: OpenGame, kind: string): boolean {
  const visits = visitsOf();
  for (let look = 0; look < TRIES; look++) {
    if (visits.current?.kind === kind || visits.invite(kind)) return true;
    game.run(LOOK_MS);
  }
  return false;
}

/** What is wrong with how it is seen. */
function faults(game: OpenGame, kind: string): string[] {
  const { stage, touchables } = game.scene;
  stage.root.updateMatrixWorld(true);
  const guest = stage.root.getObjectByName(`visitor-${kind}`)!;
  // A pufferfish's spikes are drawn from one, which lies elsewhere.
  const spikes = new Set<Object3D>();
  guest.traverse(part => part instanceof InstancedMesh && spikes.add(part));
  const outline = outlineOf(stage, guest, spikes);
  if (!outline) return ['unseen'];
  const { middle, width, height } = outline;
  const [aside, above] = [width / 2, height / 2];
  const found: string[] = [];
  if (middle.x < aside || middle.x > game.size.width - aside) found.push('beside the screen');
  if (middle.y < above || middle.y > game.size.height - above) found.push('above or below the screen');
  for (const { left, top, width: size } of buttonsOver(game.size))
    if (gapTo(outline, { x: left + size / 2, y: top + size / 2 }) < size / 2) found.push('under a button');
  const covers = (thing: Outline) => gapTo(thing, middle) === 0 || gapTo(outline, thing.middle) === 0;
  for (const thing of touchables?.seen() ?? []) if (covers(thing.outline)) found.push(`at ${thing.name}`);
  return found;
}

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  const invited = new Set<string>();
  const came = new Set<string>();
  for (const size of SCREENS) {
    const screen = `${size.width}x${size.height}`;
    const here = new Set<string>();
    let kinds: string[] = [];
    for (let i = 0; i === 0 || i < kinds.length; i++) {
      const game = await openGame(id, size);
      game.run(LOOK_MS);
      kinds = [...new Set(visitsOf().guests.map(({ kind }) => kind))];
      const kind = kinds[i];
      if (comes(game, kind)) {
        here.add(kind);
        game.run(SETTLED_MS);
        if (!PASSERS.includes(kind)) expect(faults(game, kind), `${kind} on ${screen}`).toEqual([]);
      }
      game.close();
    }
    expect(here.size, `guests on ${screen}`).toBeGreaterThan(0);
    for (const kind of kinds) invited.add(kind);
    for (const kind of here) came.add(kind);
  }
  const missing = [...invited].filter(kind => !came.has(kind)).map(kind => `${kind}: ${id}`);
  expect(missing).toEqual(NO_ROOM.filter(guest => guest.endsWith(id)));
});
