// One pot of the nursery: soil that darkens, a plant, its bloom, and a fan of leaves that is lowered over it for shade.

import { Group, type Mesh, type Object3D } from 'three';
import { ball, type Point, tubeAlong, turned } from '../../../../../world/kit/drawn';
import { TAU, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import { MISTED, type OrchidState } from './rules';

const SOIL = { dry: 0x796446, wet: 0x4a5140 };
const BANDS = [0x5fa79c, 0xe9a04f, 0xd9798c];
/** How high the bloom is above the foot of the plant. */
const HEAD = 0.87;
/** The size of a young plant's bloom. A grown one has 1. */
const BUD = 0.45;
const POLE = { x: -0.7, z: -0.4, height: 2.3 };
/** The fan's steepness when raised and when lowered, its lean towards the child, and how quickly it turns. */
const FAN = { raised: 1.3, lowered: 0.32, lean: 0.55, seconds: 0.12 };

export class OrchidPot {
  readonly body: Group;
  /** The hinge of the fan. */
  readonly shade: Group;
  /** The bloom, on its stem or off it. */
  readonly bloom: Group;
  private readonly plant: Group;
  private readonly soil: Mesh;
  private readonly dew: Group;
  /** The next bud, which shows where the bloom was picked. */
  private readonly bud: Mesh;
  private steepness = FAN.raised;

  constructor(
    private readonly kit: JungleKit,
    root: Object3D,
    private readonly index: number,
    [x, y, z]: Point,
    stem: Group,
  ) {
    const { c } = kit;
    this.body = c.group(root, x, 0, z);
    const pot = c.group(this.body);
    pot.add(kit.bowl(0xa77754, 0.58, 1.7), paintedBand(kit, BANDS[index]));
    this.soil = c.cylinder(pot, SOIL.dry, 0, 0.49, 0, 0.44, 0.44, 0.08);
    this.dew = dewDrops(kit, pot);
    this.plant = c.group(root, x, y, z);
    this.plant.add(stem);
    this.bud = ball(c, this.plant, 0x8fbb5c, [0, HEAD, 0], 0.08, 0.13, 0.08);
    this.bloom = c.group(this.plant, 0, HEAD);
    this.shade = fanOnPole(kit, root, x + POLE.x, z + POLE.z);
  }

  /**
   * `seconds` is the time since the last picture, in which the fan turns. With infinity it is there at once. The plant may
   * still be `coming` as a seedling.
   */
  draw({ plants, shade, moisture, harvested }: OrchidState, seconds: number, coming: boolean): void {
    const { index, kit } = this;
    this.plant.visible = plants[index] !== null && !coming;
    this.bud.visible = harvested[index];
    const wet = moisture[index] >= MISTED;
    this.soil.material = kit.c.material(wet ? SOIL.wet : SOIL.dry);
    this.dew.visible = wet;
    const goal = shade[index] ? FAN.lowered : FAN.raised;
    this.steepness += (goal - this.steepness) * (1 - Math.exp(-seconds / FAN.seconds));
    this.shade.rotation.set(0, 0, this.steepness);
  }

  /** Puts the bloom on its stem, in the size of its growth from 0 to 1. */
  putBloomOnStem(growth: number): void {
    this.bloom.position.set(0, HEAD, 0);
    this.bloom.quaternion.identity();
    this.bloom.scale.setScalar(BUD + (1 - BUD) * growth);
  }
}

/** A painted band with light dots around the pot. */
function paintedBand(kit: JungleKit, colour: number): Group {
  const band = new Group();
  const outline = [
    [0.575, 0.32],
    [0.592, 0.34],
    [0.592, 0.47],
    [0.575, 0.49],
  ] as const;
  turned(kit.c, band, colour, outline);
  for (let k = 0; k < 14; k++) {
    const angle = (k * TAU) / 14;
    ball(kit.c, band, 0xfff0cf, [0.59 * Math.cos(angle), 0.405, 0.59 * Math.sin(angle)], 0.035);
  }
  return withoutShadows(kit.merge(band));
}

function dewDrops({ c }: JungleKit, pot: Group): Group {
  const dew = c.group(pot, 0, 0.54, 0);
  for (let k = 0; k < 6; k++) {
    const angle = (k * TAU) / 6 + 0.4;
    ball(c, dew, 0xc9eef4, [0.33 * Math.cos(angle), 0, 0.33 * Math.sin(angle)], 0.045);
  }
  return withoutShadows(dew);
}

function fanOnPole(kit: JungleKit, root: Object3D, x: number, z: number): Group {
  const { c } = kit;
  const pole = c.group(root, x, 0, z);
  const { height } = POLE;
  const way: Point[] = [
    [0, 0, 0],
    [0.04, height / 2, 0],
    [0, height, 0],
  ];
  tubeAlong(c, pole, 0x8b6a48, way, 0.05, 8, 7);
  ball(c, pole, 0xa9835a, [0, height, 0], 0.09);
  kit.merge(pole);

  const hinge = c.group(root, x, height, z);
  const fan = c.group(c.group(hinge));
  fan.rotation.x = FAN.lean;
  for (const [turn, size, colour] of [
    [0.5, 0.95, 0x5f9f45],
    [-0.5, 0.95, 0x6dab4a],
    [0, 1.3, 0x86c154],
  ]) {
    const spoke = c.group(fan);
    spoke.rotation.y = Math.PI / 2 + turn;
    kit.leaf(spoke, 0, 0.04 * size, 0.6 * size, colour, size);
  }
  kit.merge(fan);
  return hinge;
}
