// Lets every guest come to every game of a place, on phones and a laptop. Each must find room and be seen: wholly on
// the screen, beside the buttons and whatever the child touches. And as nobody taps it, it must leave without fleeing.
// All this is measured on the picture, not by the rules that choose the place. Each place has its file in `guests/`.

import { InstancedMesh, type Mesh, type Object3D, type Vector3 } from 'three';
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { Guest } from '../../src/activities/guests/Guest';
import { Visits } from '../../src/activities/guests/Visits';
import { gapTo, type Outline, outlineOf } from '../../src/activities/hand/outline';
import type { ActivityId } from '../../src/core/activityIds';
import { isMesh } from '../../src/world/kit/shapes';
import { PLACES } from '../places';
import { type OpenGame, openGame } from './openGame';
import { Raster } from './Raster';
import { buttonsOver } from './standIns/page';

const SCREENS = [
  { width: 390, height: 844 },
  { width: 844, height: 390 },
  { width: 1280, height: 800 },
];
/** How often a guest is invited. A place may be hidden for a while, such as by a hen that walks about. */
const TRIES = 6;
/** The time from one invitation to the next. */
const LOOK_MS = 2000;
/** After this time every guest has come to its place, and none has left it. */
const SETTLED_SECONDS = 7;
/** The time from one frame to the next, in seconds. */
const STEP = 1 / 30;
/** No guest may move faster than this, in world units a second. The fastest animals fly off more slowly. */
const FLIGHT = 30;
/** These guests only pass, from one side to the other. */
const PASSERS = ['dolphin', 'plane', 'hedgehog'];

/** The distance between the points at which the picture is looked at, in layout pixels. */
const GRAIN = 2;
/** At least this part of a guest must be visible. */
const OPEN = 0.5;
/**
 * The least distance from a guest's middle to the edge of the picture, in parts of its size: wings may beat over it.
 */
const SHOWN = 0.4;

/** The guests that find no room in a game, by its id. */
const NO_ROOM: Readonly<Record<string, readonly string[]>> = {
  // The work stands before the trees and the crates.
  'g-blocks': ['mouse on 844x390', 'mouse on 1280x800'],
  // The lighthouse stands before the canal.
  'g-lighthouse': ['duck on 844x390', 'duck on 1280x800'],
  'g-kite': ['squirrel on 390x844'],
  'g-marble': ['squirrel on 390x844'],
  'g-robot': ['squirrel on 390x844'],
};

const watched = vi.spyOn(Visits.prototype, 'update');
afterEach(() => watched.mockClear());

type AnyVisits = Visits<unknown, Guest<unknown>>;

/** Lets time pass for the guests, but not for the game. */
function live(visits: AnyVisits, seconds: number, until = () => false): void {
  for (let time = 0; time < seconds && !until(); time += STEP) visits.update(STEP);
}

/** Waits until the guest has left by itself. Returns its highest speed, in world units a second. */
function goes(visits: AnyVisits): number {
  let fastest = 0;
  let before: Vector3 | undefined;
  live(visits, 60, () => {
    if (!visits.current || visits.current.away) return true;
    const now = visits.current.ball.middle.clone();
    if (before) fastest = Math.max(fastest, now.distanceTo(before) / STEP);
    before = now;
    return false;
  });
  return fastest;
}

/** Invites a guest until it comes. Returns whether it has. */
function comes(game: OpenGame, visits: AnyVisits, kind: string): boolean {
  for (let look = 0; look < TRIES; look++) {
    if (visits.invite(kind)) return true;
    game.run(LOOK_MS);
    live(visits, 60, () => !visits.current);
  }
  return false;
}

/** The part of the guest that nothing covers, from 0 to 1. */
function openPart({ scene, size }: OpenGame, guest: Object3D): number {
  const { root, camera } = scene.stage;
  const pointsOf = (drawn: Object3D) => {
    const raster = new Raster(size.width / GRAIN, size.height / GRAIN, camera);
    const draw = (node: Object3D, ink: number) => {
      if (!node.visible) return;
      const own = node === guest ? 1 : ink;
      const { material } = node as Mesh;
      const look = [material].flat()[0];
      // Guests that can fade are drawn see-through.
      if (isMesh(node) && (own === 1 || !look.transparent)) raster.draw(node, look, () => own);
      for (const child of node.children) draw(child, own);
    };
    draw(drawn, 0);
    return raster.inks.filter(ink => ink === 1).length;
  };
  return pointsOf(root) / pointsOf(guest);
}

/** Lists what is wrong with the guest's place in the picture. */
function faults(game: OpenGame, kind: string): string[] {
  const { stage, touchables } = game.scene;
  stage.root.updateMatrixWorld(true);
  const guest = stage.root.getObjectByName(`visitor-${kind}`)!;
  // A pufferfish's spikes are instances of one spike, whose own place means nothing.
  const spikes = new Set<Object3D>();
  guest.traverse(part => part instanceof InstancedMesh && spikes.add(part));
  const outline = outlineOf(stage, guest, spikes);
  if (!outline) return ['unseen'];
  const { middle, width, height } = outline;
  const [aside, above] = [SHOWN * width, SHOWN * height];
  const found: string[] = [];
  if (middle.x < aside || middle.x > game.size.width - aside) found.push('beside the screen');
  if (middle.y < above || middle.y > game.size.height - above) found.push('above or below the screen');
  for (const { left, top, width: size } of buttonsOver(game.size))
    if (gapTo(outline, { x: left + size / 2, y: top + size / 2 }) < size / 2) found.push('under a button');
  const covers = (thing: Outline) => gapTo(thing, middle) === 0 || gapTo(outline, thing.middle) === 0;
  for (const thing of touchables?.seen() ?? []) if (covers(thing.outline)) found.push(`at ${thing.name}`);
  const part = openPart(game, guest);
  if (!(part > OPEN)) found.push(`${Math.round(100 * (1 - part))} % hidden`);
  return found;
}

export function visitPlace(place: string): void {
  const games = PLACES.get(place);
  if (!games) throw new Error(`No place is called ${place}`);

  describe(place, () => {
    it.each(games)('%s', async id => {
      const missing: string[] = [];
      for (const size of SCREENS) {
        const screen = `${size.width}x${size.height}`;
        const game = await openGame(id as ActivityId, size);
        game.run(LOOK_MS);
        const visits = watched.mock.contexts.at(-1) as AnyVisits;
        for (const kind of new Set(visits.guests.map(guest => guest.kind))) {
          if (!comes(game, visits, kind)) {
            missing.push(`${kind} on ${screen}`);
            continue;
          }
          live(visits, SETTLED_SECONDS);
          if (!PASSERS.includes(kind)) expect(faults(game, kind), `${kind} on ${screen}`).toEqual([]);
          expect(goes(visits), `${kind} flees on ${screen}`).toBeLessThan(FLIGHT);
          live(visits, 1, () => !visits.current);
        }
        game.close();
      }
      expect(missing).toEqual(NO_ROOM[id] ?? []);
    });
  });
}
