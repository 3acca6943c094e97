// A kite on its line, with as much of its frame, sail and tail as is made. Once it flies, three rings wait for it.

import { type Object3D, Shape } from 'three';
import { rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import {
  BLUE,
  kiteRibbon,
  kiteSpar,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  shapeMark,
  thin,
  type WorkBuilder,
  YELLOW,
} from '../../pieces';
import type { MakerState } from '../../rules/state';
import { KITE_BRIDLE, KITE_RING_ORDER, KITE_RING_POSITIONS, poseKiteFlight } from './pose';
import { KITE } from './round';

const { PI, sin } = Math;
const { darkWood, linen, brass } = MAKER_PALETTE;

const HEM = 0xd9a873;
const GROUND_Y = -1.8;
const TAIL_Y = -0.66;
const LINE_SEGMENTS = 16;
/** How many times thicker the kite's sticks are than the plain piece. */
const STICK = 1.6;

export const workpiece: WorkBuilder = (kit, root, state) => {
  stand(kit, root);
  const flyer = namedGroup(kit, root, 'tethered-kite');
  sail(kit, flyer, state);
  tail(kit, flyer, state);
  kit.torus(flyer, darkWood, KITE_BRIDLE.x, KITE_BRIDLE.y, KITE_BRIDLE.z, 0.05, 0.015);
  const reel = spool(kit, root);
  const line = Array.from({ length: LINE_SEGMENTS }, () => {
    const segment = withoutShadows(kit.cylinder(root, linen, 0, 0, 0, 0.013, 0.013, 1));
    segment.name = 'kite-tether';
    return segment;
  });
  const movers = [flyer, reel, ...line];
  const flies = state?.phase === KITE.steer;
  if (flies) rings(kit, root, state.step);
  poseKiteFlight(movers, flies ? state.step : -1, 1);
  return movers;
};

/** An easel, whose legs stand well apart. */
function stand(kit: MeshKit, root: Object3D): void {
  const easel = kit.group(root, 0, GROUND_Y, -0.25);
  for (const side of SIDES)
    rodBetween(kit, easel, darkWood, [0.04 * side, 3.2, 0], [0.85 * side, 0, 0], 0.07);
  kit.box(easel, brass, 0, 3.14, 0.1, 0.14, 0.12, 0.26, 0.03);
}

/** The sail has four panels. Three have colours of their own; the fourth has the colour of the first. */
function sail(kit: MeshKit, flyer: Object3D, state?: MakerState): void {
  const frame = kit.group(flyer, 0, 0.3);
  const corners = [
    [0, 1.2],
    [0.85, 0],
    [0, -1.2],
    [-0.85, 0],
  ];
  const panels = [0, 1, 2].map(i => namedGroup(kit, frame, state ? `kite-panel-${i}` : ''));
  corners.forEach(([x, y], corner) => {
    const panel = panels[corner % 3];
    const [nextX, nextY] = corners[(corner + 1) % 4];
    const outline = new Shape().moveTo(0, 0).lineTo(x, y).lineTo(nextX, nextY).closePath();
    const paint = state ? state.cells[corner % 3] : corner;
    kit.mesh(panel, MAKER_COLORS[paint] ?? linen, thin(outline, 0.055), 0, 0, 0);
    rodBetween(kit, frame, HEM, [x, y, 0.03], [nextX, nextY, 0.03], 0.035);
    kit.sphere(frame, HEM, x, y, 0.03, 0.06);
    if (paint < 0) return;
    // Three marks along the hem.
    for (const part of [0.25, 0.5, 0.75]) {
      const mark = shapeMark(kit, panel, paint, linen, 0.16);
      mark.position.set(0.72 * (x + (nextX - x) * part), 0.72 * (y + (nextY - y) * part), 0.07);
      mark.name = '';
    }
  });
  for (const spar of [0, 1])
    if (!state || state.phase > KITE.frame || state.aux[spar])
      thick(kiteSpar(kit, frame, spar)).position.z = 0.1;
}

/** Thickens a stick, to be seen and grasped: on the sail too, or it would turn thin when it is let go. */
export function thick(spar: Object3D): Object3D {
  spar.children[0].scale.set(STICK, 1, STICK);
  return spar;
}

/** The tail hangs from the sail's lower corner and waves around it. */
function tail(kit: MeshKit, flyer: Object3D, state?: MakerState): void {
  const string = namedGroup(kit, flyer, 'kite-tail');
  string.position.y = TAIL_Y;
  kit.cylinder(string, linen, 0, -1.23 - TAIL_Y, 0, 0.02, 0.02, 1.13);
  const ribbons = state ? (state.phase > KITE.paint ? state.aux : []) : [1, 2, 3];
  ribbons.forEach((ribbon, slot) => {
    const [x, y, z] = kiteTailPoint(slot);
    if (!ribbon) return;
    const bow = kiteRibbon(kit, string, MAKER_COLORS[ribbon - 1]);
    bow.position.set(x, y - TAIL_Y, z);
    bow.scale.setScalar(1.3);
    bow.userData.slot = slot;
  });
}

/** Where a ribbon is tied to the tail, in the kite's own frame. */
export const kiteTailPoint = (slot: number) => [0.1 * sin(slot), -0.86 - 0.3 * slot, 0.05] as const;

function spool(kit: MeshKit, root: Object3D): Object3D {
  const reel = kit.group(root, -1.05, -1.5, 0.75);
  kit.box(root, darkWood, -1.05, -1.83, 0.75, 0.5, 0.1, 0.6, 0.04);
  kit.cylinder(reel, linen, 0, 0, 0, 0.22, 0.22, 0.3).rotation.x = PI / 2;
  for (const z of [-0.18, 0.18]) kit.cylinder(reel, darkWood, 0, 0, z, 0.27, 0.27, 0.05).rotation.x = PI / 2;
  return reel;
}

/** The three rings to fly through; the next one is yellow. */
function rings(kit: MeshKit, root: Object3D, flown: number): void {
  KITE_RING_POSITIONS.forEach(([x, y, z], i) => {
    const ring = namedGroup(kit, root, `kite-flight-ring-${i}`);
    ring.position.set(x, y, z);
    const colour = i === KITE_RING_ORDER[flown] ? YELLOW : BLUE;
    kit.torus(ring, colour, 0, 0, 0, 1.25, 0.055).name = `kite-hoop-${i}`;
    for (const side of SIDES) {
      const height = y - GROUND_Y;
      kit.cylinder(ring, darkWood, 1.25 * side, -height / 2, 0, 0.05, 0.06, height);
      kit.cylinder(ring, darkWood, 1.25 * side, 0.05 - height, 0, 0.14, 0.17, 0.1);
    }
  });
}
