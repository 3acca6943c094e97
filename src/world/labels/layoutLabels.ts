// Finds a place for every label: near what it names, clear of the models and of the other labels, and with leader
// lines that do not cross.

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

interface Spot {
  x: number;
  y: number;
  distance: number;
}
type Rect = Omit<LabelBox, 'id'>;
type Segment = readonly [number, number, number, number];

const GAP = 7;
const GRID = { reach: 3, column: 45, row: 9 };
const SCAN = { column: 18, row: 12 };
const INSET = { x: 6, y: 9 };
/** Where there is no clear place, so much of a model may be hidden before the label moves on. */
const LITTLE = { part: 0.15, cost: 500_000 };
/** So often the label that had to go farthest may choose first instead. */
const SECOND_THOUGHTS = 3;
const OVERLAP_COST = 1e9;
const CROSSING_COST = 40_000;
/** So far a label goes, in pixels, to keep its line from running behind another. */
const LINE_DETOUR = 260;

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

/** The line from the label's nearest edge to the foot of its model. */
export function leaderOf({ x, y, w, h }: Rect, { gx, gy }: Pick<LandmarkFootprint, 'gx' | 'gy'>): Segment {
  return [clamp(gx, x + INSET.x, x + w - INSET.x), clamp(gy, y + INSET.y, y + h - INSET.y), gx, gy];
}

/** Where one label may go, nearest first, without ever sorting the whole screen. */
class LabelSpots {
  private readonly anchor: { x: number; y: number };
  private readonly last: { x: number; y: number };
  private readonly near: Spot[];

  constructor(
    readonly box: LabelBox,
    private readonly bounds: LabelBounds,
    readonly footprint: LandmarkFootprint | undefined,
  ) {
    const { x, y, w, h } = box;
    this.anchor = footprint
      ? { x: footprint.x + footprint.w / 2, y: footprint.y + footprint.h / 2 - h / 2 }
      : { x, y };
    this.last = { x: Math.max(bounds.left, bounds.right - w), y: Math.max(bounds.top, bounds.bottom - h) };
    const left = this.anchor.x - w / 2;
    this.near = [this.spot(left, this.anchor.y)];
    for (let row = -GRID.reach; row <= GRID.reach; row++) {
      for (let column = -GRID.reach; column <= GRID.reach; column++) {
        this.near.push(this.spot(left + GRID.column * column, this.anchor.y + row * (h + GRID.row)));
      }
    }
  }

  private spot(x: number, y: number): Spot {
    const { bounds, last, anchor, box } = this;
    const spot = { x: clamp(x, bounds.left, last.x), y: clamp(y, bounds.top, last.y), distance: 0 };
    spot.distance = (spot.x + box.w / 2 - anchor.x) ** 2 + (spot.y - anchor.y) ** 2;
    return spot;
  }

  /** The nearest spot that is accepted; the screen is scanned only where it could beat the spots close by. */
  nearest(accepts: (spot: Rect) => boolean, farthest = Number.POSITIVE_INFINITY): Spot | undefined {
    const { box, bounds, last, anchor } = this;
    let best: Spot | undefined;
    const offer = (spot: Spot) => {
      if (spot.distance > farthest || (best && spot.distance >= best.distance)) return;
      if (accepts({ x: spot.x, y: spot.y, w: box.w, h: box.h })) best = spot;
    };
    for (const spot of this.near) offer(spot);
    const beats = (offset: number) => offset ** 2 <= farthest && (!best || offset ** 2 < best.distance);
    for (let y = bounds.top; y <= last.y + 1; y += Math.max(SCAN.row, box.h / 2)) {
      if (!beats(Math.min(y, last.y) - anchor.y)) continue;
      for (let x = bounds.left; x <= last.x + 1; x += SCAN.column) {
        if (beats(Math.min(x, last.x) + box.w / 2 - anchor.x)) offer(this.spot(x, y));
      }
    }
    offer(this.spot(last.x, last.y));
    offer(this.spot(bounds.left, last.y));
    return best;
  }
}

/** Whether a line runs behind a label. */
function runsBehind(line: Segment, { x, y, w, h }: Rect): boolean {
  const inside = line[0] > x && line[0] < x + w && line[1] > y && line[1] < y + h;
  return inside || segmentsCross(line, [x, y, x + w, y + h]) || segmentsCross(line, [x, y + h, x + w, y]);
}

interface Layout {
  order: readonly LabelSpots[];
  boxes: LabelBox[];
  cost: number;
  /** The label that had to go farthest, and how far. */
  farthest?: { label: LabelSpots; distance: number };
}

function placeInOrder(
  order: readonly LabelSpots[],
  footprints: readonly LandmarkFootprint[],
  maxDistance: number,
): Layout {
  let farthest: Layout['farthest'];
  const boxes: LabelBox[] = [];
  const leaders: Segment[] = [];
  let cost = 0;
  for (const spots of order) {
    const { box, footprint } = spots;
    const free = (spot: Rect) => !boxes.some(other => overlaps(spot, other));
    const clear = (spot: Rect) => free(spot) && !footprints.some(model => overlaps(spot, model));
    const nearlyClear = (spot: Rect) =>
      free(spot) && !footprints.some(model => hiddenPart(spot, model) > LITTLE.part);
    const tangled = (place: Rect) =>
      leaders.filter(line => runsBehind(line, place)).length +
      (footprint ? boxes.filter(other => runsBehind(leaderOf(place, footprint), other)).length : 0);
    const spot =
      spots.nearest(place => clear(place) && tangled(place) === 0, Math.min(maxDistance, LINE_DETOUR ** 2)) ??
      spots.nearest(clear, maxDistance) ??
      spots.nearest(nearlyClear, maxDistance) ??
      spots.nearest(free) ??
      spots.nearest(() => true)!;
    const placed = { ...box, x: spot.x, y: spot.y };
    if (spot.distance > (farthest?.distance ?? 0)) farthest = { label: spots, distance: spot.distance };
    const covered = boxes.filter(other => overlaps(placed, other)).length;
    cost += spot.distance + OVERLAP_COST * covered + CROSSING_COST * tangled(placed);
    for (const model of footprints) {
      const hidden = hiddenPart(placed, model);
      cost += hidden * (hidden > LITTLE.part ? OVERLAP_COST : LITTLE.cost);
    }
    if (footprint) {
      const leader = leaderOf(placed, footprint);
      cost += CROSSING_COST * leaders.filter(other => segmentsCross(leader, other)).length;
      leaders.push(leader);
    }
    boxes.push(placed);
  }
  return { order, boxes, cost, farthest };
}

export function layoutLabels(
  boxes: readonly LabelBox[],
  bounds: LabelBounds,
  footprints: readonly LandmarkFootprint[] = [],
  maxDistance = Number.POSITIVE_INFINITY,
): LabelBox[] {
  if (boxes.length === 0) return [];
  const labels = boxes.map(
    box =>
      new LabelSpots(
        box,
        bounds,
        footprints.find(({ id }) => id === box.id),
      ),
  );
  const sorted = (compare: (a: LabelBox, b: LabelBox) => number) =>
    [...labels].sort((a, b) => compare(a.box, b.box));
  const first = sorted((a, b) => a.y - b.y || a.x - b.x);
  const orders = [first];
  if (footprints.length > 0) {
    orders.push(
      [...first].reverse(),
      sorted((a, b) => a.w - b.w),
      sorted((a, b) => b.w - a.w),
      sorted((a, b) => a.x - b.x),
      sorted((a, b) => b.x - a.x),
    );
  }
  const place = (order: readonly LabelSpots[]) => placeInOrder(order, footprints, maxDistance ** 2);
  let best = orders.map(place).reduce((one, other) => (other.cost < one.cost ? other : one));
  for (let turn = 0; turn < SECOND_THOUGHTS && best.farthest; turn++) {
    const { label } = best.farthest;
    const next = place([label, ...best.order.filter(other => other !== label)]);
    if (next.cost >= best.cost) break;
    best = next;
  }
  return best.boxes;
}
