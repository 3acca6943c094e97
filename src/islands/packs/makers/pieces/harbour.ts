// The loose pieces of Clockwork Harbour: parts of a boat, crates and a bridge's decks.

import { type Group, type Mesh, type Object3D, Shape } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { namedGroup } from './namedGroup';
import { MAKER_PALETTE } from './palette';
import { thin } from './thin';

const { cream, wood, slate, brass } = MAKER_PALETTE;

export const [MAST, SAIL, CABIN] = [0, 1, 2];

export function boatPart(kit: MeshKit, parent: Object3D, part: number, colour: number): Group {
  const group = namedGroup(kit, parent, `boat-part-${part}`);
  if (part === MAST) {
    kit.cylinder(group, wood, 0, 0.9, 0, 0.055, 0.075, 1.8);
    kit.sphere(group, brass, 0, 1.83, 0, 0.09);
    kit.cylinder(group, brass, 0, 0.05, 0, 0.12, 0.14, 0.1);
  } else if (part === SAIL) {
    boatSail(kit, group, colour);
  } else {
    kit.box(group, colour, 0, 0.31, 0, 0.62, 0.62, 0.54);
    kit.box(group, cream, 0, 0.68, 0, 0.78, 0.12, 0.68, 0.05);
    kit.box(group, slate, 0, 0.35, 0.27, 0.34, 0.3, 0.05, 0.02);
    kit.box(group, 0xa6d7de, 0, 0.35, 0.29, 0.25, 0.21, 0.05, 0.02);
  }
  return group;
}

/** A sail with its boom. It stands to the right of a mast at the parent's origin. */
function boatSail(kit: MeshKit, parent: Object3D, colour: number): Mesh {
  kit.cylinder(parent, wood, 0.53, 0.46, 0, 0.03, 0.03, 0.99).rotation.z = Math.PI / 2;
  const outline = new Shape()
    .moveTo(0.08, 0.49)
    .lineTo(0.08, 1.54)
    .quadraticCurveTo(0.61, 1.1, 1.01, 0.45)
    .closePath();
  return kit.mesh(parent, colour, thin(outline, 0.045), 0, 0, 0);
}

export function bridgeDeck(kit: MeshKit, parent: Object3D): Group {
  const deck = namedGroup(kit, parent, 'bridge-deck-piece');
  kit.box(deck, wood, 0, 0, 0, 0.84, 0.15, 1.2, 0.04).name = 'bridge-deck';
  // The deck is paved like the road on both banks, and level with it.
  kit.box(deck, 0xe8d6ac, 0, 0.09, 0, 0.83, 0.03, 0.94, 0.01);
  for (const side of SIDES) {
    kit.box(deck, cream, 0, 0.55, 0.54 * side, 0.84, 0.08, 0.07, 0.03);
    for (const x of [-0.27, 0, 0.27]) kit.box(deck, cream, x, 0.3, 0.54 * side, 0.06, 0.5, 0.06, 0.02);
  }
  return deck;
}

/** A crate. One, two or three dots tell its weight. */
export function crate(kit: MeshKit, parent: Object3D, index: number, colour: number): Group {
  const box = kit.group(parent);
  const weight = (index % 3) + 1;
  kit.box(box, colour, 0, 0, 0, 0.8, 0.7, 0.6, 0.05);
  for (const x of [-0.27, 0.27]) kit.box(box, wood, x, 0, 0, 0.09, 0.73, 0.63, 0.02);
  kit.box(box, wood, 0, -0.12, 0.3, 0.8, 0.09, 0.04, 0.02);
  for (let dot = 0; dot < weight; dot++)
    kit.sphere(box, cream, 0.15 * (dot - (weight - 1) / 2), 0.15, 0.31, 0.055);
  return box;
}
