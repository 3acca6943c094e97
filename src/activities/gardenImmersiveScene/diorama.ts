// The cottage garden in 3D: built once for each scene, redrawn from the record bed by bed, and moved every frame.
// It reads the record and never changes it.

import {
  Color,
  DirectionalLight,
  Fog,
  type Group,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring } from '../../world/kit/drawn';
import { clamp01 } from '../../world/kit/easing';
import { TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { blossom, FLOWER_COLORS, flower } from '../kits/flowers';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { BADGES, BASKET_FLOOR, basketModel } from './basket';
import { gardenBed, SOIL_TOP } from './bed';
import { beePath, makeBee } from './bee';
import { bench } from './bench';
import { bigLeaf, LEAF_SEATS } from './bigLeaf';
import { caterpillar } from './caterpillar';
import { type GardenLayout, gardenLayout } from './layout';
import { BLOOM_STEM, BLOSSOM_SIZE, type PlantLook, plantHeight, plantLook, plantModel } from './plants';
import { pondLife } from './pond';
import { type FlowerKind, type GardenBed, type GardenState, MOST_VISITORS } from './rules';
import { scenery } from './scenery';
import { seedPacket } from './seedPacket';
import { makeCloud, makeSun, skyClouds } from './sky';
import { wateringCan } from './wateringCan';

const { sin, cos, PI } = Math;
const DROPLETS = 13;
const SPARKS = 7;
const CREAM = 0xf2dbab;
const CLOUD_AWAY = 8;
/** The scale of caterpillars on the leaf; those on plants have 1. */
const VISITOR_SCALE = 0.75;
const STALK_SCALE = 0.74;
/** How long the stems in the basket are: the middle flower is the tallest. */
const STEMS = [0.68, 0.8, 0.68];
const PICKED_SIZE = 0.98;
/** How much larger a blossom is in the bed. */
const FULL_SIZE = BLOSSOM_SIZE / PICKED_SIZE;
const POP_SECONDS = 0.5;
/** Values of `grownAt` for a plant that starts to pop up in the next frame, and for one that stands still. */
const SOON = -2;
const STILL = -1;

type BedLook = PlantLook | 'empty';

export class GardenArt {
  readonly layout: GardenLayout;
  readonly beds: readonly Group[];
  readonly plants: (Group | null)[] = [null, null, null];
  readonly pests: (Group | null)[] = [null, null, null];
  readonly plantAppearance: BedLook[] = ['empty', 'empty', 'empty'];
  readonly seeds: readonly Group[];
  readonly can: Group;
  /** The can's turn on the bench, in radians. */
  readonly canYaw = 0.65;
  readonly spout: Object3D;
  readonly basket: Group;
  readonly leaf: Group;
  readonly cloud: Group;
  readonly bee: Group;
  readonly beeHead: Object3D;
  readonly droplets: readonly Mesh[];
  readonly selection: Mesh;
  private readonly beeWings: readonly Object3D[];
  private readonly bouquet: Group;
  private readonly goalPegs: readonly Group[];
  private readonly visitors: Group[] = [];
  private readonly shimmer: readonly Mesh[];
  private readonly skyClouds: ReturnType<typeof skyClouds>;
  private readonly water: ReturnType<typeof pondLife>;
  /** The stage time at which each plant last changed its look, or `SOON` or `STILL`. */
  private readonly grownAt = [STILL, STILL, STILL];
  /** The stage time at which a flower last landed in the basket. */
  private sparkledAt = Number.NEGATIVE_INFINITY;

  constructor(readonly stage: ActivityStage) {
    const layout = gardenLayout(stage.W, stage.H);
    this.layout = layout;
    stage.setPerspective(layout.camera);
    light(stage);
    scenery(stage, layout);
    this.water = pondLife(stage, layout.pond);

    this.beds = layout.beds.map(place => gardenBed(stage, place));

    const workbench = stage.worldGroup();
    bench(stage, workbench, layout);
    mergeStaticMeshes(stage, workbench);
    this.seeds = layout.seeds.map((place, kind) =>
      this.prop(place, body => seedPacket(stage, body, kind as FlowerKind)),
    );
    this.selection = ring(stage, stage.root, 0xffe18d, [0, 1.43, 0], 0.43, 0.045);
    this.selection.material = new MeshStandardMaterial({ color: 0xffe18d, emissive: 0xa8842c });
    this.selection.scale.setScalar(layout.props);
    this.selection.castShadow = false;

    this.can = this.prop(layout.can, body => wateringCan(stage, body));
    this.can.rotation.y = this.canYaw;
    this.spout = this.can.getObjectByName('spout-tip')!;

    this.basket = this.prop(layout.basket, body => basketModel(stage, body));
    this.bouquet = addGroup(this.basket, 0, BASKET_FLOOR, 0);
    this.goalPegs = BADGES.map(([x, y, z]) => {
      const peg = addGroup(this.basket, x, y, z);
      peg.rotation.y = Math.atan2(x, z);
      return peg;
    });

    this.leaf = stage.worldGroup(...layout.leaf);
    const blade = addGroup(this.leaf);
    bigLeaf(stage, blade);
    mergeStaticMeshes(stage, blade);
    makeSun(stage, layout.sun);
    this.cloud = makeCloud(stage, layout.cloud);
    this.skyClouds = skyClouds(stage, layout.landscape);
    const { bee, beeHead, beeWings } = makeBee(stage);
    [this.bee, this.beeHead, this.beeWings] = [bee, beeHead, beeWings];
    this.droplets = this.dots(DROPLETS, 0x8fd6ee, 0.055);
    this.shimmer = this.dots(SPARKS, 0xfff0a8, 1);
  }

  /** For `gardenCritterSpots`. */
  get landscape(): boolean {
    return this.layout.landscape;
  }
  get spread(): number {
    return this.layout.spread;
  }
  get pond() {
    return this.layout.pond;
  }

  /** Makes a thing on the bench. */
  private prop(place: Point, build: (group: Group) => void): Group {
    const group = this.stage.worldGroup(...place);
    group.scale.setScalar(this.layout.props);
    group.rotation.y = this.towardsChild(place);
    build(group);
    mergeStaticMeshes(this.stage, group);
    return group;
  }

  /** The turn, in radians, by which a thing at the side faces the child. */
  private towardsChild([x, , z]: Point): number {
    return -0.7 * Math.atan2(x, this.layout.camera.position[2] - z);
  }

  private dots(count: number, colour: number, radius: number): Mesh[] {
    return Array.from({ length: count }, () => {
      const dot = withoutShadows(ball(this.stage, this.stage.root, colour, [0, 0, 0], radius));
      dot.visible = false;
      return dot;
    });
  }

  // What is redrawn from the record

  /** Shows the record at once, without movement: in a sunny garden the cloud is already away. */
  sync(state: GardenState): void {
    this.redraw(state);
    this.grownAt.fill(STILL);
    if (state.sunny) this.cloud.position.x = this.layout.cloud[0] - CLOUD_AWAY;
  }

  redraw(state: GardenState): void {
    state.beds.forEach((bed, index) => {
      this.updatePlant(index, bed, state.sunny);
    });
    this.updateBasket(state);
  }

  updatePlant(index: number, bed: GardenBed | null, sunny: boolean): void {
    const { stage, beds } = this;
    for (const old of [this.plants[index], this.pests[index]]) if (old) stage.remove(old);
    this.plants[index] = this.pests[index] = null;
    const look = bed ? plantLook(bed, sunny) : 'empty';
    if (look !== this.plantAppearance[index]) this.grownAt[index] = SOON;
    this.plantAppearance[index] = look;
    if (!bed || look === 'empty') return;

    const height = plantHeight(look);
    this.plants[index] = plantModel(stage, beds[index], bed, look);
    this.plants[index].position.y = SOIL_TOP;
    if (!bed.pest) return;
    const pest = caterpillar(stage, beds[index]);
    pest.position.set(0.62, 0.3 + 0.48 * height, 0.18);
    this.pests[index] = pest;
  }

  updateBasket({ bouquet, visitors }: GardenState): void {
    const { stage } = this;
    const flowers = this.bouquet.children;
    if (flowers.length > bouquet.length) for (const old of [...flowers]) stage.remove(old);
    // The others stay, since the last one may still be flying.
    for (let index = flowers.length; index < bouquet.length; index++) {
      const place = placeInBouquet(this.bouquet, index);
      const stalk = addGroup(place, 0, BLOOM_STEM - FULL_SIZE * STEMS[index], 0);
      stalk.scale.setScalar(FULL_SIZE);
      flower(stage, stalk, bouquet[index], STEMS[index], PICKED_SIZE);
      mergeStaticMeshes(stage, place);
    }
    this.goalPegs.forEach((peg, index) => {
      for (const old of [...peg.children]) stage.remove(old);
      const kind = bouquet[index];
      const colour = kind === undefined ? CREAM : FLOWER_COLORS[kind];
      withoutShadows(blossom(stage, peg, kind ?? 0, 0.36, { colour, far: true }));
      mergeStaticMeshes(stage, peg);
    });
    while (this.visitors.length < visitors) {
      const visitor = caterpillar(stage, this.leaf);
      visitor.position.set(...LEAF_SEATS[this.visitors.length]);
      this.visitors.push(visitor);
    }
  }

  /** Where the next caterpillar will sit. */
  seatOnLeaf(visitors: number): ObjectPose {
    const { leaf } = this;
    const seat = new Vector3(...LEAF_SEATS[Math.min(visitors, MOST_VISITORS - 1)]);
    const scale = new Vector3().setScalar(VISITOR_SCALE);
    return {
      position: leaf.localToWorld(seat),
      scale,
      quaternion: leaf.getWorldQuaternion(new Quaternion()),
    };
  }

  /** Where the next flower goes. */
  placeInBasket(picked: number): ObjectPose {
    const place = placeInBouquet(this.bouquet, picked);
    const pose = worldPoseSnapshot(place);
    place.removeFromParent();
    return pose;
  }

  /** The last flower in the basket, or the last caterpillar on the leaf. */
  newest(thing: 'bed' | 'pest'): Object3D {
    const all = thing === 'bed' ? this.bouquet.children : this.visitors;
    return all[all.length - 1];
  }

  // Every frame

  animate(time: number, step: number, { sunny }: GardenState, calm: boolean): void {
    const sway = (value: number) => (calm ? 0 : value);
    this.poseBee(time, calm);
    this.driftClouds(time, step, sunny, calm);
    this.plants.forEach((plant, index) => {
      if (!plant) return;
      plant.rotation.z = sway(sin(1.7 * time + index) * 0.025);
      plant.scale.setScalar(this.growth(index, time, calm));
    });
    this.pests.forEach(pest => {
      if (pest) pest.rotation.z = sway(sin(3 * time) * 0.08);
    });
    this.visitors.forEach((visitor, index) => {
      visitor.rotation.z = sway(sin(2.6 * time + 1.3 * index) * 0.07);
      const stretch = 1 + sway(0.06 * Math.max(0, sin(5 * time + index)));
      visitor.scale.set(VISITOR_SCALE * stretch, VISITOR_SCALE, VISITOR_SCALE);
    });
    this.moveWater(time, calm);
    this.shine(time - this.sparkledAt);
  }

  private poseBee(time: number, calm: boolean): void {
    const { position, yaw, pitch } = beePath(time, calm);
    this.bee.position.set(...position);
    this.bee.rotation.set(0, yaw, pitch, 'YZX');
    this.beeWings.forEach((wing, side) => {
      wing.rotation.x = calm ? 0 : sin(28 * time) * 0.5 * (side ? -1 : 1);
    });
  }

  private driftClouds(time: number, step: number, sunny: boolean, calm: boolean): void {
    const { position } = this.cloud;
    const [home] = this.layout.cloud;
    const goal = sunny ? home - CLOUD_AWAY : home;
    position.x += (goal - position.x) * Math.min(1, step * 3 * (calm ? 5 : 1));
    this.cloud.visible = position.x > home - 7.8;
    for (const { cloud, homeX, phase } of this.skyClouds) {
      cloud.position.x = homeX + (calm ? 0 : 0.65 * sin(0.06 * time + phase));
    }
  }

  /** A plant's scale. The plant pops up when its look has changed. */
  private growth(index: number, time: number, calm: boolean): number {
    if (this.grownAt[index] === SOON) this.grownAt[index] = time;
    if (this.grownAt[index] === STILL) return 1;
    const part = calm ? 1 : clamp01((time - this.grownAt[index]) / POP_SECONDS);
    if (part === 1) this.grownAt[index] = STILL;
    return 0.55 + 0.45 * part + 0.12 * sin(part * PI);
  }

  private moveWater(time: number, calm: boolean): void {
    const { pond } = this.layout;
    this.water.lilies.forEach((lily, index) => {
      lily.rotation.y = calm ? 0 : 0.6 * sin(0.15 * time + 2 * index);
      lily.position.x = this.water.lilyHomes[index] + (calm ? 0 : 0.05 * sin(0.2 * time + index));
    });
    const cycles = 0.25 * time;
    const phase = cycles % 1;
    const { ripple } = this.water;
    ripple.visible = !calm && phase < 0.75;
    const size = 0.08 + 0.3 * phase;
    ripple.scale.set(size, size * (pond.rz / pond.rx), 1);
    ripple.position.x = pond.x + 0.12 * sin(2.3 * Math.floor(cycles));
  }

  /** Starts a burst of sparks over the basket. */
  sparkle(): void {
    this.sparkledAt = this.stage.elapsed;
  }

  private shine(seconds: number): void {
    const shown = seconds < 1;
    this.shimmer.forEach((dot, index) => {
      dot.visible = shown;
      if (!shown) return;
      const angle = (TAU * index) / SPARKS;
      const [x, z] = [1.1 * seconds * cos(angle), 0.7 * seconds * sin(angle)];
      dot.position.copy(this.basket.position).add(new Vector3(x, 0.5 + 1.1 * seconds, z));
      dot.scale.setScalar(0.055 * (1 - seconds));
    });
  }

  /** Lays the ring round the chosen tool. */
  select(tool: FlowerKind | 'can', shown: boolean): void {
    const [x, , z] = tool === 'can' ? this.layout.can : this.layout.seeds[tool];
    this.selection.position.set(x, 1.43, z);
    this.selection.visible = shown;
  }

  /** Puts the can back on the bench. */
  restCan(): void {
    this.can.position.set(...this.layout.can);
    this.can.rotation.set(0, this.canYaw, 0);
    for (const drop of this.droplets) drop.visible = false;
  }
}

function light(stage: ActivityStage): void {
  stage.renderer.toneMappingExposure = 1;
  stage.scene.background = new Color(0x83c6e3);
  stage.scene.fog = new Fog(0xb3d8dc, 40, 100);
  stage.skyLight.intensity = 1.3;
  stage.skyLight.color.set(0xd8efff);
  stage.skyLight.groundColor.set(0x526b40);
  const { sun } = stage;
  sun.intensity = 2.7;
  sun.shadow.intensity = 0.75;
  sun.position.set(-9, 18, 10);
  sun.shadow.normalBias = 0.008;
  sun.shadow.bias = -8e-5;
  // A light behind the child, so that what faces the child is bright, too.
  const fill = new DirectionalLight(0xfff4e0, 0.9);
  fill.position.set(2, 5, 14);
  stage.scene.add(fill);
}

/**
 * A flower's place in the basket: the pose in which a plant from a bed has its blossom there. The outer flowers lean out.
 */
function placeInBouquet(bouquet: Object3D, index: number): Group {
  const side = index - 1;
  const place = addGroup(bouquet, side * 0.19, 0, side ? 0.08 : -0.08);
  place.rotation.z = -side * 0.42;
  place.scale.setScalar(STALK_SCALE / FULL_SIZE);
  place.translateY(STALK_SCALE * (STEMS[index] - BLOOM_STEM / FULL_SIZE));
  return place;
}
