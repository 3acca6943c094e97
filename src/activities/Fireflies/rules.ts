// The rules of the grove: six lantern flowers stand along a path, and each takes one firefly whose wings look like
// its petals. A refused delivery returns the very list of lights it was given.

import type { HelpMove } from '../../core/gameHelp';
import { lanternPattern } from '../adventureRules';

export interface LanternRound {
  /** The kind of each lantern, in trail order. */
  pattern: readonly number[];
  lit: readonly boolean[];
}

export interface FireflyDelivery {
  lit: readonly boolean[];
  /**
   * In this order: let go beside every flower; at a flower that has its friend already; at one of another shape; home.
   */
  result: 'outside' | 'order' | 'kind' | 'accepted';
}

const LANTERNS = 6;

export const lanternName = (index: number) => `fireflies-lantern-${index}`;
export const sourceName = (kind: number) => `fireflies-source-${kind}`;
export const LISTEN_NAME = 'fireflies-listen';
export const REPLAY_NAME = 'fireflies-replay';

export function newLanternRound(round: number): LanternRound {
  return { pattern: lanternPattern(round), lit: Array.from({ length: LANTERNS }, () => false) };
}

/** The first dark lantern along the trail, or -1. The child may light any other first. */
export const nextLantern = (lit: readonly boolean[]) => lit.indexOf(false);

export function deliverFirefly(
  pattern: readonly number[],
  lit: readonly boolean[],
  flower: number,
  kind: number,
): FireflyDelivery {
  if (lit[flower] === undefined || nextLantern(lit) < 0) return { lit, result: 'outside' };
  if (lit[flower]) return { lit, result: 'order' };
  if (pattern[flower] !== kind) return { lit, result: 'kind' };
  return { lit: lit.map((on, index) => on || index === flower), result: 'accepted' };
}

export function firefliesHelpMove(
  { pattern, lit }: LanternRound,
  selected: number,
  won: boolean,
): HelpMove | null {
  const match = pattern.findIndex((kind, index) => kind === selected && !lit[index]);
  if (match >= 0) return { from: lanternName(match) };
  const next = nextLantern(lit);
  if (next >= 0) return { from: sourceName(pattern[next]), to: lanternName(next) };
  return won ? { from: REPLAY_NAME } : null;
}

// For outside tools: the game needs neither of these

/** Picks one of n fireflies, but never the current one. `random` is a number from 0 up to 1. */
export function nextFirefly(current: number, random: number, n = LANTERNS): number {
  if (n < 2) return 0;
  const skipped = Math.min(n - 2, Math.max(0, Math.floor(random * (n - 1))));
  return (current + 1 + skipped) % n;
}

export function advanceLantern(count: number, total = 8): { lights: number; complete: boolean } {
  return { lights: Math.min(total, count + 1), complete: count + 1 >= total };
}
