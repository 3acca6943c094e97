// A house of the harbour town: walls, a tiled roof of one of three shapes, and a front with a door and shutters.

import { BoxGeometry, CylinderGeometry, type Group, type Object3D } from 'three';
import { shaded } from '../../../../world/kit/colours';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { MAKER_COLORS } from '../pieces';

const { atan2, hypot, max, PI, round } = Math;

export interface HouseLook {
  size: readonly [width: number, height: number, depth: number];
  wall: number;
  roof: number;
  /** The shape of the roof: its ridge runs across the picture or away from the child, or it is a cone. */
  top: 'across' | 'away' | 'cone';
  /** The colour of the door and the shutters. */
  paint: number;
  /** The colour of a striped awning; only shops have one. */
  awning?: number;
  /** The house is too far away for tiles to be seen. */
  far?: boolean;
}

const CREAM = 0xfaf0d8;
const GLASS = 0x8fcbe0;
const WARM_GLASS = 0xffdf8a;
const EAVES = 0.16;

export function townHouse(kit: MeshKit, parent: Object3D, look: HouseLook): void {
  const { size, wall, roof, top, awning } = look;
  const [width, height, depth] = size;
  const house = kit.group(parent);
  const trim = withoutShadows(front(kit, house, look));
  trim.position.z = depth / 2;
  const walls = new BoxGeometry(width, height + 0.5, depth);
  kit.mesh(house, wall, walls, 0, height / 2 - 0.25, 0);
  if (top === 'cone') kit.cone(house, roof, 0, height + 0.4, 0, 0.8 * width, 0.85).scale.z = 0.8;
  else tiledRoof(kit, house, look);
  if (awning !== undefined) stripedAwning(kit, house, awning, width, depth / 2);
  else flowerBoxes(kit, trim, width);
}

/** A roof. Only the side that the child can see has tiles. */
function tiledRoof(kit: MeshKit, house: Object3D, { size, wall, roof, top, far }: HouseLook): void {
  const [width, height, depth] = size;
  const across = top === 'across';
  const [span, length] = across ? [depth, width] : [width, depth];
  const rise = 0.42 * span + 0.12;
  const frame = kit.group(house, 0, height, 0);
  if (across) frame.rotation.y = PI / 2;
  const gable = kit.mesh(frame, wall, new CylinderGeometry(1, 1, 1, 3), 0, rise / 3, 0);
  gable.rotation.x = -PI / 2;
  gable.scale.set(span / 2 / 0.866, length, rise / 1.5);
  const pitch = atan2(rise, span / 2);
  const slope = hypot(rise, span / 2) + EAVES;
  for (const side of SIDES) {
    const pane = kit.group(frame, 0, rise + 0.03, 0);
    pane.rotation.set(pitch, (side * PI) / 2, 0, 'YXZ');
    kit.box(pane, roof, 0, 0, slope / 2, length + 2 * EAVES, 0.07, slope, 0.02);
    if (!far && (!across || side < 0)) tiles(kit, pane, roof, length + 2 * EAVES, slope);
  }
}

function tiles(kit: MeshKit, pane: Object3D, roof: number, width: number, slope: number): void {
  const columns = max(3, round(width / 0.5));
  const rows = max(3, round(slope / 0.4));
  const [w, d] = [width / columns, slope / rows];
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      const shade = shaded(roof, [1, 0.9, 1.08, 0.96][(3 * column + 5 * row) % 4]);
      const [x, z] = [w * (column + 0.5) - width / 2, d * (row + 0.52)];
      const tile = kit.box(pane, shade, x, 0.055, z, 0.94 * w, 0.05, 1.06 * d, 0.01);
      tile.rotation.x = -0.1;
      tile.castShadow = false;
    }
}

/** The door and the windows of the front. */
function front(kit: MeshKit, house: Object3D, { size, paint, awning, top }: HouseLook): Group {
  const [width, height] = size;
  const trim = kit.group(house);
  kit.box(trim, CREAM, 0, 0.5, 0.01, 0.56, 1.04, 0.05, 0.02);
  kit.box(trim, paint, 0, 0.48, 0.03, 0.43, 0.95, 0.06, 0.02);
  const x = 0.31 * width;
  for (const side of SIDES) window(kit, trim, x * side, 0.83, awning === undefined ? paint : undefined);
  if (height > 2) for (const dx of [-x, 0, x]) window(kit, trim, dx, height - 0.45, paint);
  if (top === 'away') ball(kit, trim, WARM_GLASS, [0, height + 0.32, 0], 0.16, 0.16, 0.04);
  return trim;
}

function window(kit: MeshKit, trim: Object3D, x: number, y: number, shutters?: number): void {
  kit.box(trim, CREAM, x, y, 0.01, 0.38, 0.48, 0.05, 0.01);
  kit.box(trim, shutters === undefined ? WARM_GLASS : GLASS, x, y, 0.03, 0.3, 0.4, 0.04, 0.01);
  kit.box(trim, CREAM, x, y, 0.045, 0.035, 0.4, 0.03, 0.01);
  if (shutters === undefined) return;
  for (const side of SIDES) kit.box(trim, shutters, x + 0.25 * side, y, 0.02, 0.11, 0.48, 0.06, 0.01);
}

function flowerBoxes(kit: MeshKit, trim: Object3D, width: number): void {
  for (const side of SIDES) {
    const x = 0.31 * width * side;
    kit.box(trim, 0x8a5f3f, x, 0.53, 0.09, 0.42, 0.08, 0.12, 0.02);
    for (let k = 0; k < 3; k++) {
      ball(kit, trim, MAKER_COLORS[[0, 2, 5][k]], [x + 0.13 * (k - 1), 0.62, 0.11], 0.075, 0.075, 0.075, {
        far: true,
      });
    }
  }
}

/** A striped awning as wide as the front. */
function stripedAwning(kit: MeshKit, house: Object3D, colour: number, width: number, z: number): void {
  const awning = kit.group(house, 0, 1.42, z);
  awning.rotation.x = 0.5;
  const stripes = 2 * round(width / 0.5) + 1;
  const w = (width + 0.1) / stripes;
  for (let k = 0; k < stripes; k++) {
    const shade = k % 2 ? CREAM : colour;
    const x = w * (k - (stripes - 1) / 2);
    kit.box(awning, shade, x, 0, 0.38, w, 0.05, 0.8, 0.01).castShadow = k % 2 > 0;
    const edge = ball(kit, awning, shade, [x, -0.04, 0.77], w / 2, 0.12, 0.03, { far: true });
    edge.rotation.x = -0.5;
    edge.castShadow = false;
  }
}
