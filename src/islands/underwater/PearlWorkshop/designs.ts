// The necklaces that the child has given away, kept on the device: the newest six, the oldest first.

import { byEntry } from '../../../core/joins';
import { fieldsOf, isIndexBelow, SavedRecord } from '../../../core/savedRecord';
import { COLORS, NECKLACE_LENGTH, PEARL_PATTERNS, type PearlBead, SHAPES } from './rules';

export interface PearlDesign {
  pattern: number;
  /** Which of the friends wears it. */
  friend: number;
  beads: readonly PearlBead[];
}

const KEPT = 6;
const FRIENDS = 3;

export const pearlDesigns = new SavedRecord('quillmere-underwater-pearls-v1', {
  read: validatePearlDesigns,
  join: byEntry(validatePearlDesigns, newest),
});

/** The valid designs of a saved list; anything else in it is left out. */
export function validatePearlDesigns(value: unknown): PearlDesign[] {
  if (!Array.isArray(value)) return [];
  return newest(value.map(designFrom).filter(design => design !== null));
}

function newest(designs: PearlDesign[]): PearlDesign[] {
  return designs.slice(-KEPT);
}

function designFrom(value: unknown): PearlDesign | null {
  const { pattern, friend, beads } = fieldsOf<PearlDesign>(value);
  if (!isIndexBelow(pattern, PEARL_PATTERNS.length) || !isIndexBelow(friend, FRIENDS)) return null;
  if (!Array.isArray(beads) || beads.length !== NECKLACE_LENGTH) return null;
  const pearls = beads.map(beadFrom).filter(bead => bead !== null);
  return pearls.length === NECKLACE_LENGTH ? { pattern, friend, beads: pearls } : null;
}

function beadFrom(value: unknown): PearlBead | null {
  const { color, shape } = fieldsOf<PearlBead>(value);
  return isIndexBelow(color, COLORS.length) && isIndexBelow(shape, SHAPES.length) ? { color, shape } : null;
}
