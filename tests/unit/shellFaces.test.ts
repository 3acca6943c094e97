// Every activity must have an icon, a name and a goal of its own, wherever the shell shows them.

import { beforeEach, expect, test, vi } from 'vitest';
import { ICON_PATHS } from '../../src/core/icons';
import { PACK_ISLANDS } from '../../src/islands';
import { ALL_ACTIVITY_IDS } from '../../src/shell/activityNames';
import { openDialog } from '../../src/shell/dialogs/dialog';
import { openRewardDialog } from '../../src/shell/dialogs/rewardDialog';
import { openStickerBook } from '../../src/shell/dialogs/stickerBook';
import { showFallbackGrid } from '../../src/shell/fallbackGrid';
import { helpGoalFor } from '../../src/shell/helpGoal';
import { shell } from '../../src/shell/state';

vi.mock('../../src/shell/activityHost', () => ({}));
vi.mock('../../src/shell/dialogs/dialog', () => ({
  openDialog: vi.fn(() => ({ querySelector: () => null })),
}));

const shown = () => vi.mocked(openDialog).mock.lastCall![0];

/** The drawing of the first icon in some HTML, without its size. */
const drawingIn = (html: string) => /<svg[^>]*>(.*?)<\/svg>/s.exec(html)?.[1];
const nameIn = (html: string) => /<(span|small)>(.*?)<\/\1>/s.exec(html)?.[2];
const faceIn = (html: string) => ({ drawing: drawingIn(html), name: nameIn(html) });

const buttons = ALL_ACTIVITY_IDS.map(id => ({ dataset: { game: id }, innerHTML: '', addEventListener() {} }));

beforeEach(() => {
  const page = { innerHTML: '', querySelector: () => ({}), querySelectorAll: () => buttons };
  vi.stubGlobal('document', { getElementById: () => page });
  return () => vi.unstubAllGlobals();
});

test('each game has its own picture, name and goal, the same in the book, the reward and the grid', () => {
  const inBook = Array.from({ length: 2 + PACK_ISLANDS.length }, (_, page) => {
    shell.stickerBookPage = page;
    openStickerBook();
    return shown().split('class="treasure').slice(2).map(faceIn);
  }).flat();
  const atReward = ALL_ACTIVITY_IDS.map(id => {
    openRewardDialog(id);
    return drawingIn(shown().split('reward-symbol')[1]);
  });
  showFallbackGrid();
  const inGrid = buttons.map(({ innerHTML }) => faceIn(innerHTML));
  const goals = ALL_ACTIVITY_IDS.map(id => helpGoalFor(id)?.en);

  const faces = ALL_ACTIVITY_IDS.map((id, index) => ({ id, ...inGrid[index], goal: goals[index] }));
  const twins = faces.filter(({ drawing, name, goal }) => {
    const same = faces.filter(
      other => other.drawing === drawing || other.name === name || other.goal === goal,
    );
    return !drawing || !name || !goal || same.length > 1;
  });
  expect(faces.length).toBeGreaterThanOrEqual(60);
  expect(twins).toEqual([]);
  expect(faces.filter(({ drawing }) => drawing === ICON_PATHS.spark).map(({ id }) => id)).toEqual([
    'fireflies',
  ]);
  expect(atReward).toEqual(inGrid.map(({ drawing }) => drawing));
  expect(new Set(inBook.map(face => JSON.stringify(face)))).toEqual(
    new Set(inGrid.map(face => JSON.stringify(face))),
  );
});
