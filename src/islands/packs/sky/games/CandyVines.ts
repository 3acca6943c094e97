// Candy vines: a seed is planted, its tip led through three hoops in the order that the golden one shows, and after two
// drinks there are sweet flowers to pick.

import { type CatmullRomCurve3, Group, type Mesh } from 'three';
import { mergeScenery } from '../../../../activities/kits/mergeScenery';
import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import { clamp01, ease } from '../../../../world/kit/easing';
import { Errand } from '../errand';
import { FieldGame } from '../FieldGame';
import { createSkyKit, SKY_COLORS } from '../kit';
import { vineLeaves } from '../kit/vineLeaves';
import { DRINKS, vineRipe, vineStemPath } from '../rules';

/** The hoops in the order in which the vine goes through them, round by round: 0 is left, 1 high in the middle. */
const PATHS = [
  [0, 2, 1],
  [2, 0, 1],
] as const;
/** Parts of the stage. */
const HOOPS: readonly (readonly [x: number, z: number])[] = [
  [0.23, 0.34],
  [0.5, 0.16],
  [0.77, 0.34],
];
const AT_THE_POT = [0.5, 0.53] as const;
const HOOP_COLOURS = { passed: 0x8ccda1, next: 0xffd377, later: 0xd7b5d7 };
const STEM = 0x79b782;
const SIZE = { seed: 1.9, tip: 1.5, leaf: 1.1, can: 1.6, flower: 1.6 };
/** Of the cups that the seeds lie in, and of the grass. */
const HEIGHT = { cup: 0.3, grass: 0.07 };
/** So far before the leaves that it shows whole. */
const FLOWER_FRONT = 0.5;
const GROW_MS = 700;
/** The can comes over the pot and leans, and the drops fall. */
const POUR = { over: [1.5, 3.4, 1.2], ms: 1100, lean: 0.6, drops: 0x6fb9d6, after: 420 } as const;
const SPROUT = 1;
const FLOWER = 1;
const GARDENER = { at: [-3.8, 1.31, 1.2], size: 1.2 } as const;

const UNTWINE = text('islands.packs.sky.scenes.de26bf6c3388');
const NEW_VINE = text('islands.packs.sky.scenes.4660fd445192');
const PLANT_IT = text('islands.packs.sky.scenes.b76726673651');
const GUIDE_THE_TIP = text('islands.packs.sky.scenes.e3976b825b53');
const WATER_IT = text('islands.packs.sky.scenes.ca375f7eedab');
const INTO_THE_BASKET = text('islands.packs.sky.scenes.e8cc2b91b801');
const CHOOSE_A_SEED = text('islands.packs.sky.scenes.82e39aba19f1');
const THROUGH_THE_HOOP = text('islands.packs.sky.scenes.530f908299d8');
const TWO_DRINKS = text('islands.packs.sky.scenes.5371c0f4eb49');
const PICK_THREE = text('islands.packs.sky.scenes.2dd809ce2ee9');

interface Vine {
  curve: CatmullRomCurve3;
  /** Drawn from the pot towards the tip. */
  parts: Mesh[];
}

export class CandyVines extends FieldGame {
  protected readonly buttonWords = { undo: UNTWINE, replay: NEW_VINE };
  private planted = false;
  private seed = 0;
  /** How many the vine has passed. */
  private hoops = 0;
  private water = 0;
  private picked = [false, false, false];

  private readonly pouring = new Errand(POUR.ms, POUR.lean);
  /** The vine as it was drawn last: its curve, its stem and its leaves. */
  private vine?: Vine;
  /** Since when it grows, from which part of its new length, in ms of action time. */
  private growth = { start: Number.NEGATIVE_INFINITY, from: 0 };

  constructor() {
    super('g-cotton-vines');
  }

  override create(): void {
    super.create();
    this.stage.animate(() => {
      this.pouring.pose(this.node('water')!, this.now);
      this.grow();
    });
  }

  private get path(): readonly number[] {
    return PATHS[this.round % PATHS.length];
  }

  private get ripe(): boolean {
    return vineRipe(this.hoops, this.water);
  }

  protected takeBack(): void {
    this.hoops = this.water = 0;
    this.picked = [false, false, false];
  }

  protected begin(): void {
    this.takeBack();
    this.planted = false;
  }

  protected draw(): void {
    const drink = () => this.drink();
    const takes = { seed: (seed: number) => this.plant(seed), water: drink };
    this.piece('pot', 'pot', { takes });
    this.drawHoops();
    for (const seed of [0, 1, 2])
      if (!(this.planted && seed === this.seed))
        this.piece(`seed-${seed}`, 'seed', {
          spot: [0.12 + 0.2 * seed, 0.86],
          color: SKY_COLORS[seed],
          size: SIZE.seed,
          carry: PLANT_IT,
        }).object.position.y += HEIGHT.cup;
    if (this.planted) this.drawVine();
    const can = this.piece('water', 'water', { spot: [0.83, 0.84], size: SIZE.can, carry: WATER_IT });
    can.object.position.y += HEIGHT.grass;
    this.piece('basket', 'basket', { takes: { fruit: hoop => this.harvest(hoop) } });
    this.drawFlowers();
    this.piece('gardener', 'animal', {
      ...GARDENER,
      color: SKY_COLORS[5],
      variant: 2,
      tap: () => this.note(660, 0.15),
    });
    this.pointOut();
  }

  private drawHoops(): void {
    const { path, hoops, planted } = this;
    for (const i of HOOPS.keys()) {
      const when = path.indexOf(i) - hoops;
      const state = when < 0 ? 'passed' : when === 0 && planted ? 'next' : 'later';
      const twine = () => this.twine(i);
      const hoop = { color: HOOP_COLOURS[state], takes: { tip: twine }, tap: twine };
      this.piece(`hoop-${i}`, 'ring', hoop);
    }
  }

  private drawVine(): void {
    const { hoops, path, seed, water, stage } = this;
    const passed = path.slice(0, hoops);
    const spot = hoops > 0 ? HOOPS[path[hoops - 1]] : AT_THE_POT;
    const tip = { color: SKY_COLORS[seed], variant: SPROUT, size: SIZE.tip, carry: GUIDE_THE_TIP };
    this.piece('tip', 'leaf', { ...tip, spot });
    for (const [i, hoop] of passed.entries())
      this.piece(`leaf-${i}`, 'leaf', { spot: HOOPS[hoop], size: SIZE.leaf });
    this.link('growing-stem', vineStemPath(passed), STEM, (group, curve) => {
      const [stem] = group.children;
      const leaves = new Group();
      vineLeaves(createSkyKit(), leaves, curve, water);
      mergeScenery(stage, leaves);
      group.add(leaves);
      this.vine = { curve, parts: [stem, ...leaves.children] as Mesh[] };
    });
  }

  /** The stem reaches for its tip, and its leaves come out one after the other. */
  private grow(): void {
    const { start, from } = this.growth;
    const part = settings.reducedMotion ? 1 : ease(clamp01((this.now - start) / GROW_MS));
    for (const { geometry } of this.vine?.parts ?? []) {
      const points = (geometry.index ?? geometry.getAttribute('position')).count;
      geometry.setDrawRange(0, 3 * Math.round((points * (from + (1 - from) * part)) / 3));
    }
  }

  private drawFlowers(): void {
    for (const [i, picked] of this.picked.entries()) {
      const flower = { color: SKY_COLORS[(this.seed + i) % SKY_COLORS.length], variant: FLOWER };
      if (picked) {
        this.piece(`picked-${i}`, 'star', flower);
        this.mount(`picked-${i}`, 'basket', [(i - 1) * 0.27, 0.3, 0.03], 0.5);
      } else if (this.ripe)
        this.piece(`fruit-${i}`, 'star', {
          ...flower,
          size: SIZE.flower,
          carry: INTO_THE_BASKET,
        }).object.position.z += FLOWER_FRONT;
    }
  }

  private pointOut(): void {
    const { planted, hoops, path, water, picked } = this;
    const flower = picked.indexOf(false);
    if (flower < 0) this.guide('replay');
    else if (!planted) this.guide('seed-0', 'pot');
    else if (hoops < path.length) this.guide('tip', `hoop-${path[hoops]}`);
    else if (water < DRINKS) this.guide('water', 'pot');
    else this.guide(`fruit-${flower}`, 'basket');
    this.say(
      !planted ? CHOOSE_A_SEED : hoops < path.length ? THROUGH_THE_HOOP : this.ripe ? PICK_THREE : TWO_DRINKS,
    );
  }

  private plant(seed: number): void {
    if (this.planted) return this.notYet();
    this.seed = seed;
    this.planted = true;
    this.redraw();
    this.growth = { start: this.now, from: 0 };
    this.grow();
  }

  private twine(hoop: number): void {
    const { planted, hoops, path } = this;
    if (!planted || hoops === path.length) return this.notYet();
    if (hoop !== path[hoops]) return this.hint();
    const before = this.vine?.curve.getLength() ?? 0;
    this.hoops++;
    counters.progress();
    this.redraw();
    this.growth = { start: this.now, from: before / (this.vine?.curve.getLength() ?? 1) };
    this.grow();
    this.sparkle(`hoop-${hoop}`);
  }

  private drink(): void {
    if (this.hoops < this.path.length) return this.notYet();
    if (this.water < DRINKS) {
      this.water++;
      counters.progress();
    }
    this.redraw();
    this.sparkle('pot');
    this.pouring.go(POUR.over, this.now);
    this.later(POUR.after, () => this.popAt(this.node('pot')!.anchor, POUR.drops, 8));
  }

  private harvest(flower: number): void {
    const { ripe, picked } = this;
    if (!ripe || picked[flower]) return this.notYet();
    picked[flower] = true;
    counters.progress();
    this.redraw();
    this.sparkle('basket');
    if (picked.includes(false)) return;
    this.touch('gardener');
    this.rewardRound();
  }

  override getState() {
    const { planted, hoops, path, water, picked, seed } = this;
    return this.snapshot({ planted, hoops, path, water, picked, seed });
  }
}
