// The buttons that name the map's places. They float over the picture, each with a thin line, its leader, to the foot
// of what it names.

import type { ScreenPoint } from '../../core/screenPoint';
import type { WorldMap } from '../map/WorldMap';
import type { LandmarkFootprint } from '../scenery/footprints';
import type { MapShell } from '../types';
import { type LabelBounds, type LabelBox, layoutLabels, leaderOf } from './layoutLabels';

const SVG = 'http://www.w3.org/2000/svg';
/** How much the page's bars cover at the edges of the screen. */
const MARGIN = { side: 9, top: 86, bottom: 76 };
const ABOVE_ANCHOR = 5;
/** From this zoom on, a label stays within so many pixels of what it names. */
const ZOOMED = { from: 1.05, reach: 120 };
const SHORTEST_LEADER = 9;
/** A press this near to a caption's edge may mean an animal beside the caption. */
const CAPTION_EDGE = 6;

interface Anchor extends ScreenPoint {
  visible: boolean;
}

interface PlaceLabel {
  button: HTMLButtonElement;
  leader: SVGPathElement;
  width: number;
  height: number;
  /** How far the label lies from its anchor; undefined while it is hidden. */
  offset?: ScreenPoint;
}

export class MapLabels {
  private readonly labelAnchors = new Map<string, Anchor>();
  private readonly labels = new Map<string, PlaceLabel>();
  /** Everything that the last layout depended on. While it stays the same, the labels stay where they are. */
  private labelSignature = '';
  private measuredFor = '';
  private insets = { left: 0, right: 0, top: 0, bottom: 0 };
  private map: WorldMap | null = null;

  constructor(private readonly shell: MapShell) {}

  /** Makes a button and a leader for every landmark. */
  attach(map: WorldMap): void {
    this.map = map;
    const drawing = document.createElementNS(SVG, 'svg');
    drawing.setAttribute('class', 'landmark-leaders');
    drawing.setAttribute('aria-hidden', 'true');
    this.shell.landmarkLayer.append(drawing);
    for (const { id } of map.landmarks) {
      const button = document.createElement('button');
      button.type = 'button';
      button.id = `place-${id}`;
      button.dataset.id = id;
      button.className = id === 'main' ? 'landmark main-island' : 'landmark';
      button.hidden = true;
      button.addEventListener('click', event => this.press(id, button, event));
      this.shell.landmarkLayer.append(button);
      const leader = document.createElementNS(SVG, 'path');
      leader.id = `leader-${id}`;
      drawing.append(leader);
      this.labels.set(id, { button, leader, width: 0, height: 0 });
    }
    // A font or the browser's translation may come long after the texts, and makes them wider or narrower.
    const invalidate = () => this.invalidate();
    document.fonts.addEventListener('loadingdone', invalidate);
    const texts = { childList: true, characterData: true, subtree: true };
    new MutationObserver(invalidate).observe(this.shell.landmarkLayer, texts);
  }

  anchorMoved(id: string, x: number, y: number, visible: boolean): void {
    this.labelAnchors.set(id, { x, y, visible });
  }

  /** The captions have changed: measure and lay out anew. */
  invalidate(): void {
    this.labelSignature = this.measuredFor = '';
  }

  /** Lays the labels out again if anything has changed that they depend on. */
  place(): void {
    const { map } = this;
    if (!map || !this.hasNews(map)) return;
    this.measure(map);
    const boxes = this.showLabels(map);
    const { insets } = this;
    const bounds = {
      left: MARGIN.side + insets.left,
      right: map.width - MARGIN.side - insets.right,
      top: MARGIN.top + insets.top,
      bottom: map.height - MARGIN.bottom - insets.bottom,
    };
    const footprints = map.landmarkFootprints;
    const reach = map.look.detailZoom > ZOOMED.from ? ZOOMED.reach : undefined;
    // While the map moves, the labels keep their places beside their anchors. New ones in every frame would make them
    // hop about, and take long to find.
    const carried = map.isMoving ? this.carry(boxes, bounds) : null;
    const placed = carried ?? layoutLabels(boxes, bounds, footprints, reach);
    for (const [index, box] of placed.entries()) {
      const label = this.labels.get(box.id)!;
      if (!carried) label.offset = { x: box.x - boxes[index].x, y: box.y - boxes[index].y };
      label.button.style.transform = `translate(${box.x}px, ${box.y}px)`;
      const footprint = footprints.find(({ id }) => id === box.id);
      if (footprint) label.leader.setAttribute('d', leaderPath(box, footprint));
    }
  }

  /** Whether anything has changed since the last call that the layout depends on. */
  private hasNews({ width, height, look, isMoving }: WorldMap): boolean {
    const places = [...this.labelAnchors].map(
      ([id, { x, y, visible }]) => `${id},${x.toFixed(1)},${y.toFixed(1)},${visible}`,
    );
    const signature = `${width}x${height},${look.detailZoom.toFixed(2)}${isMoving}${places.join('|')}`;
    if (signature === this.labelSignature) return false;
    this.labelSignature = signature;
    return true;
  }

  /** Shows and hides the labels as their anchors say. Returns the boxes of those that show, each at its anchor. */
  private showLabels({ canvas, view }: WorldMap): LabelBox[] {
    const boxes: LabelBox[] = [];
    for (const [id, { x, y, visible }] of this.labelAnchors) {
      const label = this.labels.get(id);
      if (!label) continue;
      // If the label that disappears has the keyboard's focus, the map takes it.
      if (!visible && label.button === document.activeElement) canvas.focus({ preventScroll: true });
      label.button.hidden = !visible;
      label.leader.setAttribute('visibility', visible ? 'visible' : 'hidden');
      if (!visible) {
        label.offset = undefined;
        continue;
      }
      const top = view === 'sea' ? y : y - label.height - ABOVE_ANCHOR;
      boxes.push({ id, x, y: top, w: label.width, h: label.height });
    }
    return boxes;
  }

  /** The labels as far from their anchors as before, or null if one of them is new. */
  private carry(boxes: readonly LabelBox[], { left, right, top, bottom }: LabelBounds): LabelBox[] | null {
    const carried: LabelBox[] = [];
    for (const box of boxes) {
      const offset = this.labels.get(box.id)?.offset;
      if (!offset) return null;
      const x = Math.max(left, Math.min(box.x + offset.x, right - box.w));
      const y = Math.max(top, Math.min(box.y + offset.y, bottom - box.h));
      carried.push({ ...box, x, y });
    }
    return carried;
  }

  /**
   * Measures all labels, once for each size of the map. They are read in one go, since each reading alone would make
   * the page lay itself out again.
   */
  private measure({ width, height }: WorldMap): void {
    const size = `${width}x${height}`;
    if (size === this.measuredFor) return;
    this.measuredFor = size;
    this.insets = insetsOf(this.shell.landmarkLayer);
    const labels = [...this.labels.values()];
    const hidden = labels.map(({ button }) => button.hidden);
    for (const { button } of labels) button.hidden = false;
    for (const label of labels) {
      label.width = label.button.offsetWidth;
      label.height = label.button.offsetHeight;
      label.offset = undefined;
    }
    labels.forEach(({ button }, index) => {
      button.hidden = hidden[index];
    });
  }

  private press(id: string, button: HTMLElement, { clientX, clientY, detail }: MouseEvent): void {
    const caption = (button.querySelector('.landmark-caption') ?? button).getBoundingClientRect();
    const inside = Math.min(
      clientX - caption.left,
      caption.right - clientX,
      clientY - caption.top,
      caption.bottom - clientY,
    );
    // A press by keyboard has no place on the screen and always means the label.
    const isFinger = detail !== 0;
    if (isFinger && this.map?.pats) return;
    const mayMeanAnimal = isFinger && inside < CAPTION_EDGE;
    if (mayMeanAnimal && this.map?.tapWildlife(clientX, clientY, caption)) return;
    this.shell.selectPlace(id);
  }
}

/** The leader's line, or none where it would be too short to see. */
function leaderPath(label: LabelBox, footprint: LandmarkFootprint): string {
  const [x1, y1, x2, y2] = leaderOf(label, footprint);
  return Math.hypot(x2 - x1, y2 - y1) > SHORTEST_LEADER ? `M${x1} ${y1}L${x2} ${y2}` : '';
}

function insetsOf(element: HTMLElement): Record<'left' | 'right' | 'top' | 'bottom', number> {
  const style = getComputedStyle(element);
  const inset = (side: string) => Number.parseFloat(style.getPropertyValue(`--safe-${side}`)) || 0;
  return { left: inset('left'), right: inset('right'), top: inset('top'), bottom: inset('bottom') };
}
