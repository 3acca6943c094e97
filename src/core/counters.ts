// Counts how children move through the game, without names, drawings or device ids. Nothing is counted without
// consent. Always call the exported `counters`, and keep no copy of it: start-up replaces its first, silent instance.

export const CONTROL_NAMES = [
  'none',
  'select',
  'tap',
  'drag',
  'move',
  'help',
  'back',
  'replay',
  'undo',
  'reset',
  'save',
  'confirm',
  'cancel',
  'sound',
  'camera',
  'map',
  'book',
  'difficulty',
  'draw',
  'erase',
  'fill',
  'colour',
  'brush',
  'stamp',
  'match',
  'place',
  'collect',
  'serve',
  'plant',
  'water',
  'harvest',
  'note',
  'listen',
  'record',
  'play',
  'aim',
  'shoot',
  'build',
  'remove',
  'rotate',
  'drive',
  'brake',
  'steer',
  'explore',
  'chat',
  'quest',
  'accept',
  'decline',
  'submit',
  'open',
  'create',
] as const;
export type ControlName = (typeof CONTROL_NAMES)[number];
export type CounterStage = 'none' | 'opened' | 'started' | 'acted' | 'progressed' | 'completed';
export type PauseReason = 'visibility' | 'focus' | 'dialog' | 'graphics';

type CounterMeasure =
  | 'app_open'
  | 'return_same_day'
  | 'return_next_day'
  | 'return_within_week'
  | 'return_later'
  | 'area_open'
  | 'control_use'
  | 'activity_open'
  | 'activity_start'
  | 'first_action'
  | 'progress'
  | 'retry'
  | 'activity_complete'
  | 'replay'
  | 'load_error'
  | 'activity_leave'
  | 'activity_interrupt'
  | 'active_seconds'
  | 'inputs_without_progress';

/** The order of the fields is the order in which they are sent. */
export interface CounterRow {
  activity: string;
  measure: CounterMeasure;
  stage: CounterStage;
  control: string;
  value: number;
}

export interface CounterPayload {
  schema: 1;
  platform: string;
  rows: CounterRow[];
}

export interface CounterOptions {
  platform: 'android' | 'ios' | 'web';
  /** The activities and areas that may be counted; all others are ignored. */
  activities: ReadonlySet<string>;
  /** The activities that report it when a child touches a lot without getting on. */
  progressActivities: ReadonlySet<string>;
  /** A monotonic clock in ms. */
  now(): number;
  /** Today as YYYY-MM-DD. */
  day(): string;
  history: { read(): string | null; write(day: string): void; clear(): void };
  send(payload: CounterPayload, signal: AbortSignal): Promise<void>;
}

interface ActivityTracking {
  activity: string;
  stage: CounterStage;
  firstAction: boolean;
  hadProgress: boolean;
  /** Active time since the last progress, in ms. */
  sinceProgress: number;
  /** Gestures since the last progress. */
  inputs: number;
  /** Whether "inputs_without_progress" has been counted since the last progress. */
  flagged: boolean;
  /** Active time that doesn't make a whole second yet, in ms. */
  remainder: number;
}

const MOST_ROWS = 100;
const MOST_VALUE = 1000;
const MOST_SECONDS = 3600;
const ROW_LIFE_MS = 600_000;
const ACTIVE_AFTER_INPUT_MS = 15_000;
const GESTURE_GAP_MS = 100;
const STUCK = { inputs: 5, ms: 45_000 };
const SEND_LIMIT_MS = 8000;
const DAY_MS = 86_400_000;
const DAY_FORM = /^\d{4}-\d{2}-\d{2}$/;

export class GameplayCounters {
  private enabled = false;
  private active: ActivityTracking | null = null;
  private rows = new Map<string, { row: CounterRow; at: number }>();
  private readonly pauses = new Set<PauseReason>();
  private lastTick: number;
  private lastInput = Number.NEGATIVE_INFINITY;
  private lastGesture = Number.NEGATIVE_INFINITY;
  private sending: AbortController | null = null;
  private appOpened = false;

  constructor(private readonly options: CounterOptions) {
    this.lastTick = options.now();
  }

  get collecting(): boolean {
    return this.enabled;
  }

  setConsent(on: boolean): void {
    if (on === this.enabled) return;
    this.enabled = on;
    this.rows.clear();
    this.active = null;
    this.sending?.abort();
    this.sending = null;
    this.lastTick = this.options.now();
    this.lastInput = this.lastGesture = Number.NEGATIVE_INFINITY;
    if (on) return this.openApp();
    this.appOpened = false;
    try {
      this.options.history.clear();
    } catch {}
  }

  count(
    activity: string,
    measure: CounterMeasure,
    stage: CounterStage = 'none',
    control = 'none',
    amount = 1,
  ): void {
    if (!this.enabled || !this.options.activities.has(activity)) return;
    const now = this.options.now();
    for (const [key, { at }] of this.rows) if (now - at > ROW_LIFE_MS) this.rows.delete(key);
    const key = [activity, measure, stage, control].join('|');
    const known = this.rows.get(key)?.row;
    if (known) {
      known.value = Math.min(known.value + amount, measure === 'active_seconds' ? MOST_SECONDS : MOST_VALUE);
    } else if (this.rows.size < MOST_ROWS) {
      this.rows.set(key, { row: { activity, measure, stage, control, value: amount }, at: now });
    }
  }

  openApp(): void {
    if (!this.enabled || this.appOpened) return;
    this.appOpened = true;
    this.count('app', 'app_open');
    const { day, history } = this.options;
    try {
      const last = history.read();
      const today = day();
      if (last && DAY_FORM.test(last)) {
        const days = (Date.parse(today) - Date.parse(last)) / DAY_MS;
        if (Number.isInteger(days) && days >= 0) this.count('app', returnMeasure(days));
      }
      history.write(today);
    } catch {}
  }

  area(id: string): void {
    this.count(id, 'area_open');
  }

  control(area: string, name: string): void {
    if (isControlName(name)) this.count(area, 'control_use', 'none', name);
  }

  open(id: string): void {
    if (!this.enabled || !this.options.activities.has(id)) return;
    this.leave();
    this.active = {
      activity: id,
      stage: 'opened',
      firstAction: false,
      hadProgress: false,
      sinceProgress: 0,
      inputs: 0,
      flagged: false,
      remainder: 0,
    };
    this.lastTick = this.options.now();
    this.lastInput = this.lastGesture = Number.NEGATIVE_INFINITY;
    this.countActive('activity_open');
  }

  start(): void {
    if (!this.enabled || this.active?.stage !== 'opened') return;
    this.active.stage = 'started';
    this.lastTick = this.options.now();
    this.countActive('activity_start');
  }

  action(name = 'tap'): void {
    if (!isControlName(name)) return;
    this.input();
    if (this.playing) this.countActive('control_use', name);
  }

  input(gesture = true): void {
    this.tick();
    const { playing } = this;
    if (!playing) return;
    const now = this.options.now();
    this.lastInput = now;
    if (playing.stage === 'completed') return;
    if (gesture && now - this.lastGesture >= GESTURE_GAP_MS) {
      playing.inputs++;
      this.lastGesture = now;
    }
    if (playing.firstAction) return;
    playing.firstAction = true;
    playing.stage = 'acted';
    this.countActive('first_action');
  }

  progress(): void {
    this.tick();
    const { playing } = this;
    if (!playing?.firstAction || playing.stage === 'completed') return;
    playing.sinceProgress = playing.inputs = 0;
    playing.flagged = false;
    if (playing.hadProgress) return;
    playing.hadProgress = true;
    playing.stage = 'progressed';
    this.countActive('progress');
  }

  retry(): void {
    if (this.playing && this.playing.stage !== 'completed') this.countActive('retry');
  }

  complete(): void {
    this.tick();
    const { playing } = this;
    if (!playing?.firstAction || !playing.hadProgress || playing.stage === 'completed') return;
    playing.stage = 'completed';
    this.countActive('activity_complete');
  }

  replay(): void {
    if (!this.enabled || !this.active || this.pauses.size > 0) return;
    this.countActive('replay');
    this.open(this.active.activity);
    this.start();
  }

  loadError(): void {
    this.countActive('load_error');
  }

  leave(interrupted = false): void {
    this.tick();
    if (this.enabled) this.countActive(interrupted ? 'activity_interrupt' : 'activity_leave');
    this.active = null;
    this.lastInput = Number.NEGATIVE_INFINITY;
  }

  pause(reason: PauseReason, on: boolean): void {
    this.tick();
    if (on) this.pauses.add(reason);
    else this.pauses.delete(reason);
    this.lastTick = this.options.now();
    if (on) this.lastInput = Number.NEGATIVE_INFINITY;
  }

  /** Counts the active time since the last call. Time is active for `ACTIVE_AFTER_INPUT_MS` after each touch. */
  tick(): void {
    const now = this.options.now();
    const before = this.lastTick;
    this.lastTick = now;
    const { playing } = this;
    if (!playing) return;
    const spent = Math.max(0, Math.min(now, this.lastInput + ACTIVE_AFTER_INPUT_MS) - before);
    playing.remainder += spent;
    const seconds = Math.floor(playing.remainder / 1000);
    if (seconds > 0) {
      playing.remainder -= seconds * 1000;
      this.countActive('active_seconds', 'none', seconds);
    }
    if (playing.stage === 'completed' || !this.options.progressActivities.has(playing.activity)) return;
    playing.sinceProgress += spent;
    if (playing.flagged || playing.inputs < STUCK.inputs || playing.sinceProgress < STUCK.ms) return;
    playing.flagged = true;
    this.countActive('inputs_without_progress');
  }

  async flush(): Promise<void> {
    this.tick();
    if (!this.enabled || this.sending || this.rows.size === 0) return;
    const now = this.options.now();
    const fresh = [...this.rows.values()].filter(({ at }) => now - at <= ROW_LIFE_MS);
    this.rows.clear();
    if (fresh.length === 0) return;
    const sending = new AbortController();
    this.sending = sending;
    const limit = setTimeout(() => sending.abort(), SEND_LIMIT_MS);
    const { platform, send } = this.options;
    try {
      await send({ schema: 1, platform, rows: fresh.map(({ row }) => ({ ...row })) }, sending.signal);
    } catch {
      // Rows that could not be sent are dropped.
    }
    clearTimeout(limit);
    if (this.sending === sending) this.sending = null;
  }

  /** The open activity, if it has started and nothing pauses it. */
  private get playing(): ActivityTracking | null {
    const live = this.enabled && this.pauses.size === 0 && this.active?.stage !== 'opened';
    return live ? this.active : null;
  }

  private countActive(measure: CounterMeasure, control = 'none', amount = 1): void {
    if (this.active) this.count(this.active.activity, measure, this.active.stage, control, amount);
  }
}

function returnMeasure(days: number): CounterMeasure {
  if (days === 0) return 'return_same_day';
  if (days === 1) return 'return_next_day';
  return days <= 7 ? 'return_within_week' : 'return_later';
}

function isControlName(name: string): name is ControlName {
  return (CONTROL_NAMES as readonly string[]).includes(name);
}

export let counters = new GameplayCounters({
  platform: 'web',
  activities: new Set(),
  progressActivities: new Set(),
  now: () => performance.now(),
  day: () => '',
  history: { read: () => null, write() {}, clear() {} },
  send: async () => {},
});

export function replaceCounters(instance: GameplayCounters): void {
  counters = instance;
}

/** Under which name an activity's control is counted, by the control's id. All others count as "select". */
const CONTROL_OF = new Map<string, ControlName>([
  ['again', 'replay'],
  ['free', 'play'],
  ['release', 'play'],
  ['perform', 'play'],
  ['gallery', 'book'],
  ...(
    ['replay', 'undo', 'reset', 'listen', 'save', 'water', 'plant', 'harvest', 'confirm', 'help'] as const
  ).map((name): [string, ControlName] => [name, name]),
]);

export function countControlPress(id: string): void {
  counters.action(CONTROL_OF.get(id) ?? 'select');
}
