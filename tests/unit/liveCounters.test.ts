import { expect, it, vi } from 'vitest';
import { replaceCounters } from '../../src/core/counters';
import { settings } from '../../src/core/settings';
import { COUNTED_ACTIVITIES, liveCounters, setAnalyticsConsent } from '../../src/shell/liveCounters';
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

it('knows every activity, island and view by its id', () => {
  expect(COUNTED_ACTIVITIES.size).toBeGreaterThanOrEqual(72);
});
