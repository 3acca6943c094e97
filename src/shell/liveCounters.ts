// The counters that the game really uses, and `metricsEndpoint`, the address that they are sent to. It is empty, so
// nothing is counted, nothing is sent, and parents aren't asked for their consent.

import { CORE_ACTIVITY_IDS } from '../core/activityIds';
import { type CounterPayload, counters, GameplayCounters, replaceCounters } from '../core/counters';
import { nativeShell } from '../core/nativeShell';
import { saveSettings, settings } from '../core/settings';
import { PACK_ACTIVITIES, PACK_ISLANDS } from '../islands';

const METRICS_HOST = 'https://metrics.quillmere.example';
const METRICS_ENDPOINTS: readonly string[] = [
  `${METRICS_HOST}/_metrics/v1/collect/quillmere`,
  `${METRICS_HOST}/_metrics-qa/v1/collect/quillmere`,
];
export const metricsEndpoint: string = '';
export const countersAllowed = METRICS_ENDPOINTS.includes(metricsEndpoint);

const LAST_DAY_KEY = 'quillmere-analytics-last-day-v1';
const TICK_MS = 1000;
const FLUSH_MS = 30_000;

const PROGRESS_ACTIVITIES = new Set<string>([...CORE_ACTIVITY_IDS, ...PACK_ACTIVITIES.map(({ id }) => id)]);
export const COUNTED_ACTIVITIES = new Set<string>([
  'app',
  'sea',
  'island',
  'underwater',
  ...PROGRESS_ACTIVITIES,
  ...PACK_ISLANDS.map(({ id }) => id),
]);

export const liveCounters = new GameplayCounters({
  platform:
    nativeShell.platform === 'android' || nativeShell.platform === 'ios' ? nativeShell.platform : 'web',
  activities: COUNTED_ACTIVITIES,
  progressActivities: PROGRESS_ACTIVITIES,
  now: () => performance.now(),
  day: () => new Date().toISOString().slice(0, 10),
  history: {
    read: () => localStorage.getItem(LAST_DAY_KEY),
    write: day => localStorage.setItem(LAST_DAY_KEY, day),
    clear: () => localStorage.removeItem(LAST_DAY_KEY),
  },
  send: upload,
});

async function upload(payload: CounterPayload, signal: AbortSignal): Promise<void> {
  if (!countersAllowed || !settings.analytics) return;
  const answer = await fetch(metricsEndpoint, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(payload),
    credentials: 'omit',
    referrerPolicy: 'no-referrer',
    redirect: 'error',
    keepalive: true,
    signal,
  });
  if (!answer.ok) throw new Error('Gameplay counters unavailable');
}

let counterTickTimer: ReturnType<typeof setInterval> | undefined;
let counterFlushTimer: ReturnType<typeof setInterval> | undefined;

export function setAnalyticsConsent(on: boolean): void {
  const consent = on && countersAllowed;
  if (countersAllowed || settings.analytics) {
    settings.analytics = consent;
    saveSettings();
  }
  counters.setConsent(consent);
  clearInterval(counterTickTimer);
  clearInterval(counterFlushTimer);
  if (consent) {
    counterTickTimer = setInterval(() => counters.tick(), TICK_MS);
    counterFlushTimer = setInterval(() => navigator.onLine && counters.flush(), FLUSH_MS);
    return;
  }
  try {
    localStorage.removeItem(LAST_DAY_KEY);
  } catch {}
}

export function startCounters(): void {
  replaceCounters(liveCounters);
  setAnalyticsConsent(settings.analytics);
  counters.pause('visibility', document.hidden);
  document.addEventListener('visibilitychange', () => {
    counters.pause('visibility', document.hidden);
    if (document.hidden) counters.flush();
  });
  window.addEventListener('blur', () => counters.pause('focus', true));
  window.addEventListener('focus', () => counters.pause('focus', false));
  window.addEventListener('pagehide', event => {
    if (!event.persisted) counters.leave(true);
    counters.flush();
  });
}
