// Finds a place for every label: near what it names, clear of the models and of the other labels, and with a leader
// line that seems to lead to nothing else.

import { segmentsCross } from '../layout';
import type { LandmarkFootprint } from '../scenery/footprints';

/** A label by its top left corner, in layout pixels. */
export interface LabelBox {
  id: string;
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface LabelBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

type Rect = Omit<LabelBox, 'id'>;
type Segment = readonly [x1: number, y1: number, x2: number, y2: number];

/** A place where a label may go. */
interface Spot extends Rect {
  leader?: Segment;
  /** What speaks against it, whatever the other labels do. */
  cost: number;
}

const GAP = 7;
const GRID = { reach: 3, column: 45, row: 9 };
const SCAN = { column: 30, row: 20 };
const INSET = { x: 6, y: 9 };
/** All costs are squared pixels: a label that lies 100 pixels from what it names costs 10,000, and so does its line. */
const COST = {
  overlap: 1e9,
  /** Farther away than it may go. */
  far: 1e8,
  /** Most of a model hidden, and for each hidden part of it. */
  hidden: 1e7,
  hiddenPart: 500_000,
  /** Nearer to a model than the gap. */
  touching: 10_000,
  /** A line that crosses another one, or runs behind another label. */
  tangled: 400_000,
  /** For each pixel of a line over the model of another label. */
  astray: 400,
};
/** So much of a model may be hidden where there is no clear place. */
const LITTLE = 0.15;
/** How much of a model's screen box, on each side, is mostly air. */
const AIR = 0.2;
/** How often each two labels may choose again together. */
const ROUNDS = 2;

const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

function overlaps(a: Rect, b: Rect): boolean {
  return a.x < b.x + b.w + GAP && a.x + a.w + GAP > b.x && a.y < b.y + b.h + GAP && a.y + a.h + GAP > b.y;
}

/** Which part of a model lies under a label. */
function hiddenPart(label: Rect, model: Rect): number {
  const wide = Math.min(label.x + label.w, model.x + model.w) - Math.max(label.x, model.x);
  const high = Math.min(label.y + label.h, model.y + model.h) - Math.max(label.y, model.y);
  return (Math.max(0, wide) * Math.max(0, high)) / (model.w * model.h);
}

/** How much of a line lies inside a box. */
function lengthInside([x1, y1, x2, y2]: Segment, { x, y, w, h }: Rect): number {
  if (
    Math.max(x1, x2) <= x ||
    Math.min(x1, x2) >= x + w ||
    Math.max(y1, y2) <= y ||
    Math.min(y1, y2) >= y + h
  )
    return 0;
  const [width, height] = [x2 - x1 || 1e-9, y2 - y1 || 1e-9];
  const [left, right, top, bottom] = [
    (x - x1) / width,
    (x + w - x1) / width,
    (y - y1) / height,
    (y + h - y1) / height,
  ];
  const enters = Math.max(0, Math.min(left, right), Math.min(top, bottom));
  const leaves = Math.min(1, Math.max(left, right), Math.max(top, bottom));
  return Math.max(0, leaves - enters) * Math.hypot(width, height);
}

/** The line from the label's nearest edge to the foot of its model. */
export function leaderOf({ x, y, w, h }: Rect, { gx, gy }: Pick<LandmarkFootprint, 'gx' | 'gy'>): Segment {
  return [clamp(gx, x + INSET.x, x + w - INSET.x), clamp(gy, y + INSET.y, y + h - INSET.y), gx, gy];
}

/** All places where a label may go, the best first. */
function spotsFor(
  { id, x, y, w, h }: LabelBox,
  bounds: LabelBounds,
  footprints: readonly LandmarkFootprint[],
  maxDistance: number,
): Spot[] {
  const footprint = footprints.find(model => model.id === id);
  const anchor = footprint
    ? { x: footprint.x + footprint.w / 2, y: footprint.y + footprint.h / 2 - h / 2 }
    : { x, y };
  const last = { x: Math.max(bounds.left, bounds.right - w), y: Math.max(bounds.top, bounds.bottom - h) };
  const others = footprints
    .filter(model => model !== footprint)
    .map(model => ({
      x: model.x + AIR * model.w,
      y: model.y + AIR * model.h,
      w: (1 - 2 * AIR) * model.w,
      h: (1 - 2 * AIR) * model.h,
    }));

  const spots: Spot[] = [];
  const offer = (left: number, top: number) => {
    const spot: Spot = {
      x: clamp(left, bounds.left, last.x),
      y: clamp(top, bounds.top, last.y),
      w,
      h,
      cost: 0,
    };
    const distance = (spot.x + w / 2 - anchor.x) ** 2 + (spot.y - anchor.y) ** 2;
    spot.cost = distance + (distance > maxDistance ** 2 ? COST.far : 0);
    for (const model of footprints) {
      if (!overlaps(spot, model)) continue;
      const hidden = hiddenPart(spot, model);
      spot.cost += hidden > LITTLE ? COST.hidden : COST.touching + COST.hiddenPart * hidden;
    }
    if (footprint) {
      const leader = leaderOf(spot, footprint);
      spot.leader = leader;
      spot.cost += (leader[0] - leader[2]) ** 2 + (leader[1] - leader[3]) ** 2;
      for (const model of others) spot.cost += COST.astray * lengthInside(leader, model);
    }
    spots.push(spot);
  };
  offer(anchor.x - w / 2, anchor.y);
  for (let row = -GRID.reach; row <= GRID.reach; row++)
    for (let column = -GRID.reach; column <= GRID.reach; column++)
      offer(anchor.x - w / 2 + GRID.column * column, anchor.y + row * (h + GRID.row));
  for (let top = bounds.top; top <= last.y + 1; top += Math.max(SCAN.row, h / 2))
    for (let left = bounds.left; left <= last.x + 1; left += SCAN.column) offer(left, top);
  offer(last.x, last.y);
  offer(bounds.left, last.y);
  return spots.sort((a, b) => a.cost - b.cost);
}

/** What speaks against two labels' places together. */
function clash(a: Spot, b: Spot): number {
  let cost = overlaps(a, b) ? COST.overlap : 0;
  if (a.leader && lengthInside(a.leader, b) > 0) cost += COST.tangled;
  if (b.leader && lengthInside(b.leader, a) > 0) cost += COST.tangled;
  if (a.leader && b.leader && segmentsCross(a.leader, b.leader)) cost += COST.tangled;
  return cost;
}

function cheapest(spots: readonly Spot[], others: readonly Spot[]): Spot {
  let best = spots[0];
  let least = Number.POSITIVE_INFINITY;
  for (const spot of spots) {
    if (spot.cost >= least) break;
    let { cost } = spot;
    for (let i = 0; i < others.length && cost < least; i++) cost += clash(spot, others[i]);
    if (cost < least) [best, least] = [spot, cost];
  }
  return best;
}

interface Layout {
  spots: readonly Spot[];
  cost: number;
}

function costOf(spots: readonly Spot[]): number {
  let cost = 0;
  for (const [label, spot] of spots.entries()) {
    cost += spot.cost;
    for (let other = 0; other < label; other++) cost += clash(spot, spots[other]);
  }
  return cost;
}

const cheaper = (one: Layout, other: Layout) => (other.cost < one.cost ? other : one);

export function layoutLabels(
  boxes: readonly LabelBox[],
  bounds: LabelBounds,
  footprints: readonly LandmarkFootprint[] = [],
  maxDistance = Number.POSITIVE_INFINITY,
): LabelBox[] {
  const choices = boxes.map(box => spotsFor(box, bounds, footprints, maxDistance));
  const labels = boxes.map((_, label) => label);

  /** Some labels choose a place, one after another; all others keep theirs. */
  const place = (chosen: readonly number[], before: readonly Spot[] = []): Layout => {
    const spots = [...before];
    const others = before.filter((_, label) => !chosen.includes(label));
    for (const label of chosen) {
      spots[label] = cheapest(choices[label], others);
      others.push(spots[label]);
    }
    return { spots, cost: costOf(spots) };
  };
  const pairs = labels.flatMap(a => labels.filter(b => b !== a).map(b => [a, b]));
  const makeWay = (layout: Layout) => {
    let best = layout;
    for (let round = 0; round < ROUNDS; round++)
      for (const pair of pairs) best = cheaper(best, place(pair, best.spots));
    return best;
  };

  const sorted = (compare: (a: LabelBox, b: LabelBox) => number) =>
    [...labels].sort((a, b) => compare(boxes[a], boxes[b]));
  const first = sorted((a, b) => a.y - b.y || a.x - b.x);
  const orders = [
    first,
    [...first].reverse(),
    sorted((a, b) => a.w - b.w),
    sorted((a, b) => b.w - a.w),
    sorted((a, b) => a.x - b.x),
    sorted((a, b) => b.x - a.x),
  ];
  // Only lines and models make the order matter.
  const { spots } =
    footprints.length > 0 ? orders.map(order => makeWay(place(order))).reduce(cheaper) : place(first);
  return boxes.map(({ id }, label) => {
    const { x, y, w, h } = spots[label];
    return { id, x, y, w, h };
  });
}
