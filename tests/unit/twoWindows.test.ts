// If the game is open in two windows of one device, neither may overwrite what was made or chosen in the other.

import { beforeEach, expect, test, vi } from 'vitest';
import { SavedRecord } from '../../src/core/savedRecord';
import {
  applyOrchardAction,
  fromOrchardReplay,
  joinReplays,
  newOrchardState,
  type OrchardAction,
  orchardHint,
  toOrchardReplay,
} from '../../src/islands/packs/growing/rules';
import { newChoirState } from '../../src/islands/packs/wildlife/jungle/ParrotChoir/rules';
import { deviceStorage } from './deviceStorage';

const store = deviceStorage();
const stored = (key: string) => JSON.parse(store.get(key) ?? 'null');

/** Loads the game's modules once more, as a second window does. */
async function openWindow() {
  vi.resetModules();
  const { Album } = await import('../../src/activities/drawingImmersive/album');
  const { pearlDesigns } = await import('../../src/islands/underwater/PearlWorkshop/designs');
  return {
    ...(await import('../../src/core/settings')),
    ...(await import('../../src/islands/packs/wildlife/creations')),
    ...(await import('../../src/islands/packs/wildlife/jungle/ParrotChoir/creation')),
    pearlDesigns,
    paint: () => new Album(),
  };
}

type Window = Awaited<ReturnType<typeof openWindow>>;
let old: Window;
let recent: Window;

beforeEach(async () => {
  vi.stubGlobal('window', { dispatchEvent() {} });
  old = await openWindow();
  recent = await openWindow();
});

const stroke = (x: number, points = 1) => ({
  color: 0x4c496e,
  width: 0.03,
  points: Array.from({ length: points }, (_, index) => ({ x, y: index / points })),
});
const painted = () =>
  stored('quillmere-art-gallery-v1').sheets.map(({ strokes }: { strokes: { points: { x: number }[] }[] }) =>
    strokes.map(({ points }) => points[0].x),
  );

test('an easel left open neither wipes what is painted elsewhere nor loses its own paint', () => {
  const first = recent.paint();
  first.add(stroke(0.1));
  first.persist();
  const easel = old.paint();
  for (const [sheet, x] of [0.2, 0.3, 0.4, 0.5].entries()) {
    first.select(sheet);
    first.add(stroke(x));
    first.hang();
  }
  const setItem = vi.spyOn(localStorage, 'setItem');
  easel.persist();
  expect(setItem).not.toHaveBeenCalled();

  easel.add(stroke(0.6));
  easel.persist();
  expect(painted()).toEqual([[0.1, 0.2, 0.6], [0.3], [0.4], [0.5]]);
  easel.undo();
  easel.clear();
  expect(painted()).toEqual([[0.2], [0.3], [0.4], [0.5]]);
  expect(stored('quillmere-art-gallery-v1').active).toBe(3);
  expect(recent.paint().hungPictures).toBe(4);
  easel.refresh();
  expect(easel.sheets).toEqual(recent.paint().sheets);
});

test('a sheet that two windows have filled lets its oldest paint go', () => {
  const [one, other] = [old.paint(), recent.paint()];
  for (let count = 0; count < 8; count++) {
    for (const [album, x] of [
      [one, 0.1],
      [other, 0.2],
    ] as const) {
      album.add(stroke(x + count / 100, 500));
      album.persist();
    }
  }
  const [sheet] = painted();
  expect(sheet).toHaveLength(12);
  expect(sheet.slice(-2)).toEqual([0.17, 0.27]);
  expect(old.paint().sheet.strokes).toHaveLength(12);
});

test('choices and stickers stay, whichever window saves', () => {
  Object.assign(recent.settings, { language: 'cs', languageChoice: 'cs', volume: 0.2, reducedMotion: true });
  recent.grantSticker('bubbles');
  expect([old.takeOverStickers(), old.takeOverStickers()]).toEqual([true, false]);
  expect(old.settings.stickers).toEqual(['bubbles']);
  old.settings.sound = false;
  old.saveSettings();
  old.grantSticker('garden');
  recent.grantSticker('garden');
  expect(recent.loadSettings()).toMatchObject({
    languageChoice: 'cs',
    volume: 0.2,
    reducedMotion: true,
    sound: false,
    stickers: ['bubbles', 'garden'],
  });
  expect(old.settings.stickers).toEqual(['bubbles', 'garden']);
});

test('a sticker whose last show still plays is stored, but its own window grants it only after the show', () => {
  old.secureSticker('garden');
  recent.grantSticker('bubbles');
  expect(old.takeOverStickers()).toBe(true);
  old.settings.sound = false;
  old.saveSettings();
  expect([old.settings.stickers, old.loadSettings().stickers]).toEqual([['bubbles'], ['garden', 'bubbles']]);
  old.grantSticker('garden');
  expect(old.settings.stickers).toEqual(['garden', 'bubbles']);
});

test('a language that only stands in for the wanted one is not stored', async () => {
  store.set('quillmere-v1', '{"language":"fr"}');
  const { settings, grantSticker, loadSettings } = await openWindow();
  settings.language = 'en';
  grantSticker('garden');
  expect(loadSettings()).toMatchObject({ language: 'fr', languageChoice: 'fr', stickers: ['garden'] });
});

test('the gallery of necklaces takes those of both windows, and keeps the newest six', () => {
  const design = (friend: number, shape: number) => ({
    pattern: 0,
    friend,
    beads: [0, 1, 2, 0].map(color => ({ color, shape })),
  });
  const six = [0, 1, 2].flatMap(friend => [design(friend, 0), design(friend, 1)]);
  recent.pearlDesigns.save(six);
  old.pearlDesigns.load();
  recent.pearlDesigns.save([...six.slice(1), { ...six[0], pattern: 1 }]);
  old.pearlDesigns.save([...six.slice(1), { ...six[0], pattern: 2 }]);
  expect(stored('quillmere-underwater-pearls-v1').map(({ pattern }: { pattern: number }) => pattern)).toEqual(
    [0, 0, 0, 0, 1, 2],
  );
});

test('what a newer release keeps beside the known stays, and what is broken is replaced', () => {
  const bird = { bird: 'wren', points: 'a newer kind of paint' };
  const gallery = { sheets: [{ strokes: [bird], frame: 'gold' }, {}, {}, {}], active: 0, room: 'attic' };
  store.set('quillmere-art-gallery-v1', JSON.stringify(gallery));
  store.set('quillmere-v1', '{"theme":"night","stickers":["aquarium"],"volume":"loud"}');
  const album = old.paint();
  album.persist();
  expect(stored('quillmere-art-gallery-v1')).toEqual(gallery);
  album.add(stroke(0.5));
  album.persist();
  const [sheet] = stored('quillmere-art-gallery-v1').sheets;
  expect(sheet).toEqual({ strokes: [bird, stroke(0.5)], frame: 'gold' });
  old.settings.sound = false;
  old.grantSticker('garden');
  expect(stored('quillmere-v1')).toEqual({
    theme: 'night',
    stickers: ['aquarium', 'garden'],
    volume: 'loud',
    sound: false,
  });

  for (const broken of ['{', 'null', '[]', '5']) {
    store.set('quillmere-v1', broken);
    old.settings.sound = !old.settings.sound;
    expect(old.saveSettings()).toBe(true);
    expect(old.loadSettings(), broken).toEqual(old.settings);
  }
});

test('what is damaged takes the place of no necklace and no paint', () => {
  const necklace = (pattern: number) => ({
    pattern,
    friend: 0,
    beads: Array.from({ length: 4 }, () => ({ color: 0, shape: 0 })),
  });
  const damaged = [{ ...necklace(0), beads: [] }, null, 'pearl', { friend: 2 }];
  store.set('quillmere-underwater-pearls-v1', JSON.stringify([necklace(0), ...damaged, necklace(1)]));
  old.pearlDesigns.save([...old.pearlDesigns.load(), necklace(2)]);
  expect(old.pearlDesigns.load()).toEqual([0, 1, 2].map(necklace));

  const endless = { ...stroke(0.2, 7000), width: 'broad' };
  const strokes = [stroke(0.1), endless, ...Array(99).fill({ points: 7 })];
  store.set('quillmere-art-gallery-v1', JSON.stringify({ sheets: [{ strokes }, {}, {}, {}] }));
  const album = old.paint();
  album.add(stroke(0.3));
  album.persist();
  expect(old.paint().sheet.strokes.map(({ points }) => points[0].x)).toEqual([0.1, 0.2, 0.3]);
});

test('an orchard goes on from where another window has brought it', () => {
  const open = () => {
    const record = new SavedRecord('quillmere-orchard-harvest-v1', { join: joinReplays });
    let state = fromOrchardReplay(record.load(), 'harvest') ?? newOrchardState('harvest');
    return (action: OrchardAction = { amount: 1, ...orchardHint(state)! }) => {
      state = applyOrchardAction(state, action);
      record.save(toOrchardReplay(state));
      return state;
    };
  };
  const play = open();
  play();
  const playOld = open();
  for (let moves = 0; moves < 4; moves++) play();
  const { step } = play();
  playOld();
  const found = () => fromOrchardReplay(stored('quillmere-orchard-harvest-v1'), 'harvest')!;
  expect(found().step).toBe(step);
  while (!play().done);
  playOld();
  expect(found().done).toBe(true);
  play();
  playOld();
  expect(found()).toMatchObject({ round: 1, history: [] });
});

test('a choir is sent home only from the window that shows it', () => {
  const choir = (perches: number[]) => ({ ...newChoirState(), phase: 'free' as const, perches });
  old.saveChoir(choir([0, 1, 2, 3]));
  recent.restoreChoir();
  recent.saveChoir(choir([3, 2, 1, 0]));
  old.forgetArrangement('choir');
  expect(old.restoreChoir()?.perches).toEqual([3, 2, 1, 0]);
  recent.forgetArrangement('choir');
  expect(recent.restoreChoir()).toBeNull();
});
