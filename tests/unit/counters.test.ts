import { beforeEach, describe, expect, it, vi } from 'vitest';
import {
  CONTROL_NAMES,
  type CounterPayload,
  type CounterRow,
  GameplayCounters,
} from '../../src/core/counters';

let now = 0;
let lastDay: string | null = null;
let sent: CounterPayload[] = [];
let counters: GameplayCounters;

beforeEach(() => {
  now = 0;
  lastDay = null;
  sent = [];
  counters = new GameplayCounters({
    platform: 'web',
    activities: new Set(['app', 'sea', 'garden']),
    progressActivities: new Set(['garden']),
    now: () => now,
    day: () => '2026-03-10',
    history: {
      read: () => lastDay,
      write: day => {
        lastDay = day;
      },
      clear: () => {
        lastDay = null;
      },
    },
    send: async payload => {
      sent.push(payload);
    },
  });
});

async function rows(): Promise<string[]> {
  await counters.flush();
  const all: CounterRow[] = sent.flatMap(payload => payload.rows);
  sent = [];
  return all.map(({ activity, measure, stage, control, value }) =>
    [activity, measure, stage, control, value].join(' '),
  );
}

it('counts and sends nothing without consent, and forgets all when it ends', async () => {
  counters.open('garden');
  counters.start();
  counters.action('water');
  expect(await rows()).toEqual([]);
  counters.setConsent(true);
  counters.area('sea');
  counters.setConsent(false);
  expect(lastDay).toBeNull();
  expect(await rows()).toEqual([]);
});

it.each([
  ['2026-03-10', 'return_same_day'],
  ['2026-03-09', 'return_next_day'],
  ['2026-03-03', 'return_within_week'],
  ['2026-03-02', 'return_later'],
  ['2026-03-11', undefined],
  ['yesterday', undefined],
  [null, undefined],
])('after a last day of %s counts %s', async (day, measure) => {
  lastDay = day;
  counters.setConsent(true);
  expect(await rows()).toEqual([
    'app app_open none none 1',
    ...(measure ? [`app ${measure} none none 1`] : []),
  ]);
  expect(lastDay).toBe('2026-03-10');
});

describe('an activity', () => {
  beforeEach(async () => {
    counters.setConsent(true);
    counters.open('garden');
    counters.start();
    await rows();
  });

  it('passes its stages once, and completes only after progress', async () => {
    counters.complete();
    counters.action('water');
    counters.action('juggle');
    counters.complete();
    counters.progress();
    counters.progress();
    counters.complete();
    counters.complete();
    counters.retry();
    counters.leave();
    expect(await rows()).toEqual([
      'garden first_action acted none 1',
      'garden control_use acted water 1',
      'garden progress progressed none 1',
      'garden activity_complete completed none 1',
      'garden activity_leave completed none 1',
    ]);
  });

  it('is active for 15 seconds after a touch, and not while anything pauses it', async () => {
    counters.input();
    now = 20_000;
    counters.tick();
    expect(await rows()).toContain('garden active_seconds acted none 15');
    counters.input();
    counters.pause('dialog', true);
    now = 25_000;
    counters.input();
    counters.action('water');
    counters.pause('dialog', false);
    now = 30_000;
    counters.tick();
    expect(await rows()).toEqual([]);
  });

  it('is flagged once when many gestures bring no progress', async () => {
    const play = () => {
      for (let second = 0; second < 50; second++) {
        now += 1000;
        counters.input();
      }
    };
    play();
    play();
    expect(await rows()).toContain('garden inputs_without_progress acted none 1');
    counters.progress();
    play();
    expect(await rows()).toContain('garden inputs_without_progress progressed none 1');
  });

  it('starts over with a replay', async () => {
    counters.input();
    counters.replay();
    expect(await rows()).toEqual([
      'garden first_action acted none 1',
      'garden replay acted none 1',
      'garden activity_leave acted none 1',
      'garden activity_open opened none 1',
      'garden activity_start started none 1',
    ]);
  });
});

it('keeps a hundred rows for ten minutes, each within its cap', async () => {
  counters.setConsent(true);
  await rows();
  for (const stage of ['started', 'acted'] as const) {
    for (const control of CONTROL_NAMES) counters.count('sea', 'control_use', stage, control);
  }
  for (let index = 0; index < 3; index++) counters.count('sea', 'control_use', 'started', 'none', 900);
  const kept = await rows();
  expect(kept).toHaveLength(100);
  expect(kept[0]).toBe('sea control_use started none 1000');
  counters.area('sea');
  now = 600_001;
  expect(await rows()).toEqual([]);
});

it('sends one upload at a time and gives up after a while', async () => {
  vi.useFakeTimers();
  let uploads = 0;
  const stuck = new GameplayCounters({
    platform: 'web',
    activities: new Set(['sea']),
    progressActivities: new Set(),
    now: () => now,
    day: () => '',
    history: { read: () => null, write() {}, clear() {} },
    send: (_, signal) =>
      new Promise((_, reject) => {
        uploads++;
        signal.addEventListener('abort', () => reject(new Error('aborted')));
      }),
  });
  stuck.setConsent(true);
  stuck.area('sea');
  const first = stuck.flush();
  stuck.area('sea');
  stuck.flush();
  expect(uploads).toBe(1);
  vi.advanceTimersByTime(8000);
  await first;
  stuck.flush();
  expect(uploads).toBe(2);
  vi.useRealTimers();
});
