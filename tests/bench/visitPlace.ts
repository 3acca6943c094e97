// Whoever a game invites comes, on phones and laptops, and is seen: wholly on the screen, beside the buttons and what
// the child touches. Nobody taps, and it goes as it came. Measured on the picture, not by the rules that find the place.
// Each place has its file in guests/.

import { InstancedMesh, Matrix4, type Mesh, type Object3D, type Vector3 } from 'three';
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
/** The hens of the orchard walk about, and boats sail: a place may be hidden for a while. */
const TRIES = 6;
const LOOK_MS = 2000;
/** By then every guest has come to its place, and none has left it. */
const SETTLED_SECONDS = 7;
/** From one frame to the next, in seconds. */
const STEP = 1 / 30;
/** In world units a second: the fastest animals fly off at less. */
const FLIGHT = 30;
/** They only pass, from one side to the other. */
const PASSERS = ['dolphin', 'plane', 'hedgehog'];

/** In layout pixels, from one looked-at point to the next. */
const GRAIN = 2;
/** So much of a guest must show at least. */
const OPEN = 0.5;
/** From the middle to the edge of the picture, in parts of its size: wings may beat over it. */
const SHOWN = 0.4;

/** For these guests there truly is no room. */
const NO_ROOM: Readonly<Record<string, readonly string[]>> = {
  // What is being made stands before the trees and the crates.
  'g-blocks': ['mouse on 844x390', 'mouse on 1280x800'],
  // The lighthouse stands before the canal.
  'g-lighthouse': ['duck on 844x390', 'duck on 1280x800'],
  'g-marble': ['squirrel on 390x844'],
  'g-robot': ['squirrel on 390x844'],
};

const watched = vi.spyOn(Visits.prototype, 'update');
afterEach(() => watched.mockClear());

type AnyVisits = Visits<unknown, Guest<unknown>>;

/** Lets time pass for the guests alone. */
function live(visits: AnyVisits, seconds: number, until = () => false): void {
  for (let time = 0; time < seconds && !until(); time += STEP) visits.update(STEP);
}

/** Nobody taps it, and it goes by itself. Returns how fast it moved at most, in world units a second. */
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

function comes(game: OpenGame, visits: AnyVisits, kind: string): boolean {
  for (let look = 0; look < TRIES; look++) {
    if (visits.invite(kind)) return true;
    game.run(LOOK_MS);
    live(visits, 60, () => !visits.current);
  }
  return false;
}

/** The part of the guest that nothing stands before. */
function openPart({ scene, size }: OpenGame, guest: Object3D): number {
  const { root, camera } = scene.stage;
  const view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
  const pointsOf = (drawn: Object3D) => {
    const raster = new Raster(size.width / GRAIN, size.height / GRAIN, view);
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
