// The ids of the core and reef activities, for sound, counters, settings and the shell, which use them without loading
// the islands. The ids of all other activities come from the registry in `islands/`.

export const CORE_ACTIVITY_IDS = [
  'bubbles',
  'memory',
  'drawing',
  'icecream',
  'music',
  'garden',
  'pirate',
  'fireflies',
] as const;

/** One of the eight core ids, or "g-" and lower-case words joined by "-". The activity's sticker has the same id. */
export type ActivityId = (typeof CORE_ACTIVITY_IDS)[number] | `g-${string}`;

const UNDERWATER_ACTIVITY_IDS = [
  'g-underwater-orchestra',
  'g-underwater-pearls',
  'g-underwater-tides',
  'g-underwater-coral',
] as const satisfies readonly ActivityId[];

export const MAIN_ISLAND_ACTIVITY_IDS: readonly ActivityId[] = [
  'drawing',
  'icecream',
  'music',
  'garden',
  'pirate',
  'fireflies',
];

export const UNDERWATER_KINGDOM_ACTIVITY_IDS: readonly ActivityId[] = [
  'memory',
  'bubbles',
  ...UNDERWATER_ACTIVITY_IDS,
];

const PACK_ACTIVITY_ID = /^g(-[a-z0-9]+)+$/;

export function isActivityId(value: unknown): value is ActivityId {
  return (
    typeof value === 'string' &&
    ((CORE_ACTIVITY_IDS as readonly string[]).includes(value) || PACK_ACTIVITY_ID.test(value))
  );
}
