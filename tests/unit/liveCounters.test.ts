import { expect, it, vi } from 'vitest';
import { replaceCounters } from '../../src/core/counters';
import { settings } from '../../src/core/settings';
import { PACK_ISLANDS } from '../../src/islands';
import { COUNTED_ACTIVITIES, liveCounters, setAnalyticsConsent } from '../../src/shell/liveCounters';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { deviceStorage } from './deviceStorage';

const stored = deviceStorage();

it('this build neither counts nor sends, whatever was agreed to before', async () => {
  stored.set('quillmere-analytics-last-day-v1', '2026-01-01');
  const fetch = vi.fn();
  vi.stubGlobal('fetch', fetch);
  replaceCounters(liveCounters);
  settings.analytics = true;
  setAnalyticsConsent(true);
  expect(settings.analytics).toBe(false);
  expect(stored.has('quillmere-analytics-last-day-v1')).toBe(false);
  liveCounters.area('sea');
  await liveCounters.flush();
  expect(liveCounters.collecting).toBe(false);
  expect(fetch).not.toHaveBeenCalled();
});

it('counts every activity, island and view', () => {
  const views = ['app', 'sea', 'island', 'underwater', ...PACK_ISLANDS.map(({ id }) => id)];
  const missing = [...SCENE_LOADERS.keys(), ...views].filter(id => !COUNTED_ACTIVITIES.has(id));
  expect(missing).toEqual([]);
});
