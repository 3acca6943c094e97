// Finds a place for every label: near what it names, clear of the models and of the other labels, and with a leader
// line that seems to lead to nothing else. Whatever speaks against a place has a price, and the cheapest layout wins.

import type { ScreenPoint } from '../../core/screenPoint';
import { clamp } from '../kit/easing';
import type { LandmarkFootprint } from '../scenery/footprints';
import { hiddenPart, lengthInside, overlaps, type Rect, type Segment, segmentsCross } from './screenShapes';

export interface LabelBox extends Rect {
  id: string;
}

export interface LabelBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** A place where a label may go. */
interface Spot extends Rect {
  /** The line from the label to what it names. */
  leader?: Segment;
  /** What speaks against the spot, whatever the other labels do. */
  cost: number;
}

/** One spot for each label, in the labels' order, and what they cost together. */
interface Layout {
  spots: readonly Spot[];
  cost: number;
}

/**
 * All costs are squared pixels: a label that lies 100 pixels from what it names costs 10,000, and its leader as much
 * again.
 */
const COST = {
  /** Two labels overlap. */
  overlap: 1e9,
  /** The label lies farther away than `maxDistance`. */
  far: 1e8,
  /** The label hides more of a model than `LITTLE`. */
  hidden: 1e7,
  /** The label hides less than that: so much for the whole model, and a share of it for the hidden part. */
  hiddenPart: 500_000,
  /** The label touches a model, or nearly. */
  touching: 10_000,
  /** A leader crosses another one, or runs behind another label. */
  tangled: 400_000,
  /** For each pixel of a leader that runs over another label's model. */
  astray: 400,
};
const LITTLE = 0.15;
/** Labels keep this distance from one another and from the models. */
const GAP = 7;
/** The share of a model's screen box, on each side, that is mostly air: a leader may cross it. */
const AIR = 0.2;
/** How far inside the label's edges its leader ends. */
const INSET = { x: 6, y: 9 };
/** The spots around the anchor: so many to each side, and the distances between them. */
const GRID = { reach: 3, column: 45, row: 9 };
/** The distances between the spots all over the screen. */
const SCAN = { column: 30, row: 20 };
/** How often every pair of labels may choose again. */
const ROUNDS = 2;

/**
 * The labels choose their spots one after another, in several orders. In each layout every pair of labels may then
 * choose again. The cheapest layout of all is taken. Footprints are the models on the screen; a label names the model
 * of its own id.
 */
export function layoutLabels(
  boxes: readonly LabelBox[],
  bounds: LabelBounds,
  footprints: readonly LandmarkFootprint[] = [],
  maxDistance = Number.POSITIVE_INFINITY,
): LabelBox[] {
  const choices = boxes.map(box => spotsFor(box, bounds, footprints, maxDistance));
  const [fromTop, ...otherOrders] = choosingOrders(boxes);
  let best = chooseSpots(choices, fromTop);
  // Without models there are no leaders either, and one order is as good as another.
  if (footprints.length > 0) {
    best = improve(choices, best);
    for (const order of otherOrders) best = cheaper(best, improve(choices, chooseSpots(choices, order)));
  }
  return boxes.map(({ id }, label) => {
    const { x, y, w, h } = best.spots[label];
    return { id, x, y, w, h };
  });
}

/** The labels' numbers: from the top, from the bottom, narrow ones first, wide ones first, from the left and right. */
function choosingOrders(boxes: readonly LabelBox[]): number[][] {
  const sorted = (compare: (a: LabelBox, b: LabelBox) => number) =>
    [...boxes.keys()].sort((a, b) => compare(boxes[a], boxes[b]));
  const fromTop = sorted((a, b) => a.y - b.y || a.x - b.x);
  return [
    fromTop,
    [...fromTop].reverse(),
    sorted((a, b) => a.w - b.w),
    sorted((a, b) => b.w - a.w),
    sorted((a, b) => a.x - b.x),
    sorted((a, b) => b.x - a.x),
  ];
}

/** Lets some labels choose, one after another. The others keep the spots that they have. */
function chooseSpots(
  choices: readonly (readonly Spot[])[],
  choosing: readonly number[],
  before: readonly Spot[] = [],
): Layout {
  const spots = [...before];
  const taken = before.filter((_, label) => !choosing.includes(label));
  for (const label of choosing) {
    spots[label] = cheapestSpot(choices[label], taken);
    taken.push(spots[label]);
  }
  return { spots, cost: costOf(spots) };
}

/** Lets every pair of labels choose again: the first may make room for the second. */
function improve(choices: readonly (readonly Spot[])[], layout: Layout): Layout {
  let best = layout;
  for (let round = 0; round < ROUNDS; round++)
    for (const first of choices.keys())
      for (const second of choices.keys())
        if (first !== second) best = cheaper(best, chooseSpots(choices, [first, second], best.spots));
  return best;
}

const cheaper = (one: Layout, other: Layout) => (other.cost < one.cost ? other : one);

function costOf(spots: readonly Spot[]): number {
  let cost = 0;
  for (const [label, spot] of spots.entries()) {
    cost += spot.cost;
    for (let other = 0; other < label; other++) cost += clash(spot, spots[other]);
  }
  return cost;
}

/** The spot that costs least beside the taken ones. The spots come sorted by their own cost. */
function cheapestSpot(spots: readonly Spot[], taken: readonly Spot[]): Spot {
  let best = spots[0];
  let least = Number.POSITIVE_INFINITY;
  for (const spot of spots) {
    if (spot.cost >= least) break;
    let { cost } = spot;
    for (let i = 0; i < taken.length && cost < least; i++) cost += clash(spot, taken[i]);
    if (cost < least) [best, least] = [spot, cost];
  }
  return best;
}

/** What two labels' spots cost because they get in each other's way. */
function clash(a: Spot, b: Spot): number {
  let cost = overlaps(a, b, GAP) ? COST.overlap : 0;
  if (a.leader && lengthInside(a.leader, b) > 0) cost += COST.tangled;
  if (b.leader && lengthInside(b.leader, a) > 0) cost += COST.tangled;
  if (a.leader && b.leader && segmentsCross(a.leader, b.leader)) cost += COST.tangled;
  return cost;
}

/** All spots of a label, the cheapest first. */
function spotsFor(
  label: LabelBox,
  bounds: LabelBounds,
  footprints: readonly LandmarkFootprint[],
  maxDistance: number,
): Spot[] {
  const { id, w, h } = label;
  const named = footprints.find(model => model.id === id);
  /** Where the middle of the label's top edge lies best: then the label covers the middle of its model. */
  const anchor = named
    ? { x: named.x + named.w / 2, y: named.y + named.h / 2 - h / 2 }
    : { x: label.x, y: label.y };
  const otherModels = footprints.filter(model => model !== named).map(withoutAir);

  const priced = (place: Rect): Spot => {
    const { x, y } = place;
    const distance = (x + w / 2 - anchor.x) ** 2 + (y - anchor.y) ** 2;
    let cost = distance + (distance > maxDistance ** 2 ? COST.far : 0);
    for (const model of footprints) cost += coverCost(place, model);
    const leader = named && leaderOf(place, named);
    if (leader) {
      const [x1, y1, x2, y2] = leader;
      cost += (x1 - x2) ** 2 + (y1 - y2) ** 2;
      for (const model of otherModels) cost += COST.astray * lengthInside(leader, model);
    }
    return { x, y, w, h, leader, cost };
  };
  return placesFor(label, anchor, bounds)
    .map(priced)
    .sort((a, b) => a.cost - b.cost);
}

/** Where a label may go: on its anchor, in a grid around it, or anywhere on the screen. */
function placesFor({ w, h }: Rect, anchor: ScreenPoint, bounds: LabelBounds): Rect[] {
  const { left, top } = bounds;
  // A label that is larger than the bounds begins at their top left corner.
  const right = Math.max(left, bounds.right - w);
  const bottom = Math.max(top, bounds.bottom - h);
  const places: Rect[] = [];
  const add = (x: number, y: number) =>
    places.push({ x: clamp(x, left, right), y: clamp(y, top, bottom), w, h });

  add(anchor.x - w / 2, anchor.y);
  for (let row = -GRID.reach; row <= GRID.reach; row++)
    for (let column = -GRID.reach; column <= GRID.reach; column++)
      add(anchor.x - w / 2 + GRID.column * column, anchor.y + row * (h + GRID.row));
  for (let y = top; y <= bottom + 1; y += Math.max(SCAN.row, h / 2))
    for (let x = left; x <= right + 1; x += SCAN.column) add(x, y);
  add(right, bottom);
  add(left, bottom);
  return places;
}

/** What it costs that a label covers a part of a model. */
function coverCost(label: Rect, model: Rect): number {
  if (!overlaps(label, model, GAP)) return 0;
  const hidden = hiddenPart(model, label);
  return hidden > LITTLE ? COST.hidden : COST.touching + COST.hiddenPart * hidden;
}

const withoutAir = ({ x, y, w, h }: Rect): Rect => ({
  x: x + AIR * w,
  y: y + AIR * h,
  w: (1 - 2 * AIR) * w,
  h: (1 - 2 * AIR) * h,
});

/** The line from the label's nearest edge to the foot of its model. */
export function leaderOf({ x, y, w, h }: Rect, { gx, gy }: Pick<LandmarkFootprint, 'gx' | 'gy'>): Segment {
  return [clamp(gx, x + INSET.x, x + w - INSET.x), clamp(gy, y + INSET.y, y + h - INSET.y), gx, gy];
}
