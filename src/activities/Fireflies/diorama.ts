// The grove at night in 3D. The scene tells it how the game stands; it reads no rules.

import { Fog, type Group, MeshBasicMaterial, PointLight, Vector3 } from 'three';
import { settings } from '../../core/settings';
import { ball, type Point } from '../../world/kit/drawn';
import { clamp01 } from '../../world/kit/easing';
import type { ActivityStage } from '../ActivityStage';
import type { Pond } from '../critters/makeSpots';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { reordered } from '../kits/reordered';
import { type FireflyArt, fly } from './firefly';
import { ground, hills, lightPebbles, path, trail } from './ground';
import { FIREFLY_COLORS } from './kinds';
import { type FlowerArt, flower, openPetals, setOnStem, stalk } from './lantern';
import { groveLayout } from './layout';
import { Motes } from './motes';
import { pond } from './pond';
import { nightSky, SKY } from './sky';
import { makeControls, perchPlant, stump } from './stump';
import { grass, mushrooms } from './undergrowth';
import { perchBranches, woods } from './woods';

const { sin, PI } = Math;
const FLASH_SECONDS = 0.65;
/** A lantern that is hinted at, or that sings, swells for a moment. */
const NOD = { seconds: 0.32, growth: 0.16 };
const OPENING = 7;
const LIGHT_HEIGHT = 3.5;
/** Every `every` seconds a spark flies to the next lantern, between the seconds `from` and `to`. */
const GUIDE = { every: 8, from: 3, to: 5, hop: 0.6 };

export class GroveArt {
  /** In trail order. */
  flowers: readonly FlowerArt[];
  /** Each kind of firefly on its perch. */
  readonly sources: readonly FireflyArt[];
  /** The musical mushroom, then the curled leaf. */
  readonly controls: readonly Group[];
  /** Where owls land. */
  readonly perches: readonly Vector3[];
  readonly pond: Pond = { x: -5.9, z: -10.3, rx: 0.7, rz: 0.45 };
  private readonly stems: readonly Point[];
  private readonly sourcePlants: readonly Group[];
  private readonly trail: readonly Group[];
  private readonly light = new PointLight(0xffdb87, 6, 8, 2);
  private readonly guide;
  private readonly motes: Motes;
  /** The kind of the chosen firefly, or -1. */
  private selected = -1;
  /** The next lantern along the trail, or -1. */
  private next = -1;
  private song = -1;
  private completed = false;
  private clock = 0;

  constructor(
    private readonly stage: ActivityStage,
    pattern: readonly number[],
    W: number,
    H: number,
  ) {
    const layout = groveLayout(W, H);
    night(stage);
    nightSky(stage);
    ground(stage, layout.lanterns);
    const scenery = stage.worldGroup();
    scenery.name = 'fireflies-static-grove';
    hills(stage, scenery);
    path(stage, scenery, layout.lanterns);
    woods(stage, scenery);
    this.perches = perchBranches(stage, scenery);
    pond(stage, scenery, this.pond);
    stump(stage, scenery);
    mushrooms(stage, scenery);
    grass(stage, scenery);
    this.trail = trail(stage, layout.lanterns);
    this.stems = layout.lanterns;
    for (const stem of this.stems) stalk(stage, scenery, stem);
    mergeStaticMeshes(stage, scenery);
    this.flowers = pattern.map(kind => flower(stage, kind));
    this.arrange(pattern);

    this.sourcePlants = layout.sources.map((place, kind) => perchPlant(stage, place, kind));
    this.sources = layout.sources.map((place, kind) => fly(stage, kind, 1, place));
    this.controls = makeControls(stage, layout.controls);
    stage.root.add(this.light);
    this.guide = ball(stage, stage.root, 0xfff1b0, [0, 0, 0], 0.065);
    this.guide.material = new MeshBasicMaterial({ color: 0xfff1b0, transparent: true, opacity: 0.65 });
    this.guide.castShadow = this.guide.visible = false;
    this.motes = new Motes(stage);
    stage.animate((time, step) => this.animate(time, step));
  }

  // How the game stands

  /** Sets the lanterns in this order of their kinds, each closed. Every round has the same ones. */
  arrange(pattern: readonly number[]): void {
    this.flowers = reordered(this.flowers, pattern, ({ kind }) => kind);
    this.flowers.forEach((flower, index) => {
      setOnStem(flower, this.stems[index], 1 + 0.09 * index);
    });
  }

  progress(lit: readonly boolean[]): void {
    this.next = lit.indexOf(false);
    this.completed = this.next < 0;
    this.flowers.forEach((flower, index) => {
      flower.lit = flower.friend.root.visible = lit[index];
      flower.shine(lit[index] ? 'lit' : index === this.next ? 'next' : 'dark');
    });
    for (const { root } of this.sources) root.visible = !this.completed;
    for (const plant of this.sourcePlants) plant.visible = !this.completed;
    for (const control of this.controls) control.visible = this.completed;
    this.trail.forEach((pebbles, index) => {
      lightPebbles(pebbles, lit[index]);
    });
  }

  /** Shows which firefly is chosen, or with -1 that none is. */
  select(kind: number): void {
    this.selected = kind;
    for (const source of this.sources) source.ring.visible = source.kind === kind;
  }

  flash(flower: number): void {
    const flashing = this.flowers[flower];
    if (!flashing) return;
    flashing.flash = this.clock + FLASH_SECONDS;
    flashing.nodded = this.clock;
  }

  songNote(flower: number): void {
    this.song = flower;
    if (this.flowers[flower]) this.flowers[flower].nodded = this.clock;
  }

  // Every frame

  private animate(time: number, step: number): void {
    const calm = settings.reducedMotion;
    this.clock = time;
    this.flowers.forEach((flower, index) => {
      this.poseFlower(flower, index, step, calm);
    });
    this.poseFireflies(time, calm);
    this.poseLight();
    this.motes.drift(time, calm);
    this.poseGuide(time, calm);
  }

  private poseFlower(flower: FlowerArt, index: number, step: number, calm: boolean): void {
    const wanted = !flower.lit && flower.kind === this.selected;
    const highlighted = index === this.next || index === this.song || wanted;
    flower.open = calm ? 1 : flower.open + (1 - flower.open) * (1 - Math.exp(-OPENING * step));
    openPetals(flower.petals, flower.open);
    const nod = calm ? 0 : sin(PI * clamp01((this.clock - flower.nodded) / NOD.seconds));
    flower.head.scale.setScalar(flower.size * (1 + NOD.growth * nod));
    flower.halo.visible = highlighted || this.clock < flower.flash;
    flower.halo.scale.setScalar(calm ? 1 : 1 + 0.035 * sin(3 * this.clock));
  }

  private poseFireflies(time: number, calm: boolean): void {
    const bob = (actor: FireflyArt, height: number) => {
      actor.root.position.copy(actor.base);
      if (!calm) actor.root.position.y += height;
      this.stage.faceCamera(actor.root);
    };
    this.flowers.forEach(({ friend }, index) => {
      bob(friend, 0.06 * sin(2 * time + index));
    });
    for (const source of this.sources) bob(source, 0.055 * sin(1.8 * time + source.kind));
    for (const { wings, kind } of [...this.sources, ...this.flowers.map(({ friend }) => friend)]) {
      wings.forEach((wing, side) => {
        wing.rotation.y = calm ? 0 : 0.18 * sin(7 * time + kind) * (side ? -1 : 1);
      });
    }
  }

  /** A light hangs over the next lantern. */
  private poseLight(): void {
    const next = this.flowers[this.next];
    this.light.visible = next !== undefined;
    if (!next) return;
    this.light.position.copy(next.root.position).setY(LIGHT_HEIGHT);
    this.light.color.set(FIREFLY_COLORS[next.kind]);
  }

  private poseGuide(time: number, calm: boolean): void {
    const since = (time % GUIDE.every) - GUIDE.from;
    const part = since / (GUIDE.to - GUIDE.from);
    const next = this.flowers[this.next];
    this.guide.visible = !calm && next !== undefined && this.selected < 0 && part > 0 && part < 1;
    if (!this.guide.visible) return;
    const goal = next.anchor.getWorldPosition(new Vector3());
    this.guide.position.lerpVectors(this.sources[next.kind].base, goal, part);
    this.guide.position.y += GUIDE.hop * sin(part * PI);
  }
}

function night(stage: ActivityStage): void {
  const { scene, renderer, skyLight, sun } = stage;
  scene.fog = new Fog(SKY.horizon, 42, 108);
  renderer.toneMappingExposure = 1.05;
  skyLight.intensity = 1.65;
  skyLight.color.set(0xb9cff8);
  skyLight.groundColor.set(0x617c72);
  sun.intensity = 1.55;
  sun.color.set(0xc5d7ff);
  sun.position.set(-15, 30, 10);
  sun.shadow.intensity = 0.45;
  sun.shadow.radius = 3;
  // A warm light behind the child, which shines over the stump.
  const warm = new PointLight(0xffc99a, 10, 17, 2);
  const place: Point = [0, 5, 9];
  warm.position.set(...place);
  scene.add(warm);
}
