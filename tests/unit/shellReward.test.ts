import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { counters } from '../../src/core/counters';
import { settings } from '../../src/core/settings';
import { openRewardDialog } from '../../src/shell/dialogs/rewardDialog';
import { startRewards } from '../../src/shell/reward';
import { shell } from '../../src/shell/state';

vi.mock('../../src/shell/dialogs/rewardDialog', () => ({ openRewardDialog: vi.fn() }));

const complete = vi.spyOn(counters, 'complete');

function win(id: ActivityId): void {
  window.dispatchEvent(new CustomEvent('island:reward', { detail: id }));
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', new EventTarget());
  vi.clearAllMocks();
  settings.stickers = ['garden'];
  startRewards();
  shell.currentActivity = 'bubbles';
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('the first win of a sticker is greeted once, every win is counted', () => {
  win('bubbles');
  expect(openRewardDialog).not.toHaveBeenCalled();
  vi.runAllTimers();
  win('bubbles');
  vi.runAllTimers();
  expect(openRewardDialog).toHaveBeenCalledExactlyOnceWith('bubbles');
  expect(complete).toHaveBeenCalledTimes(2);
});

test('a sticker of an earlier day is counted and not greeted', () => {
  shell.currentActivity = 'garden';
  win('garden');
  vi.runAllTimers();
  expect(complete).toHaveBeenCalledOnce();
  expect(openRewardDialog).not.toHaveBeenCalled();
});

test('a child who has left, or come again, is not greeted late', () => {
  win('bubbles');
  shell.openGeneration++;
  vi.runAllTimers();
  win('bubbles');
  vi.runAllTimers();
  expect(openRewardDialog).not.toHaveBeenCalled();
});

test('a child who went home during the last show is greeted on the map', () => {
  shell.currentActivity = null;
  win('bubbles');
  vi.runAllTimers();
  expect(openRewardDialog).toHaveBeenCalledExactlyOnceWith('bubbles');
});

test("a sticker of another game doesn't complete the open one", () => {
  win('memory');
  vi.runAllTimers();
  expect(complete).not.toHaveBeenCalled();
  expect(openRewardDialog).not.toHaveBeenCalled();
});
