// Growing a bouquet: the child's touches become steps of the rules, and the cottage garden is redrawn from the
// record. The first full basket brings the sticker.

import { type Object3D, Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTapSound, playTone } from '../../core/sound';
import { translations } from '../../i18n';
import type { ScreenPoint } from '../ActivityStage';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { FLOWER_COLORS } from '../kits/flowers';
import { watchInterruptions } from '../kits/interruptions';
import { OnePress, type Press } from '../kits/onePress';
import { beePath } from './bee';
import type { GardenHint, GardenTool } from './careCue';
import { Carried, type HandPose, WayHome } from './carried';
import { gardenControls } from './controls';
import { gardenAmbience, gardenCritterSpots } from './critters';
import { BOUQUET_SCALE, GardenArt, VISITOR_SCALE } from './diorama';
import { Flight } from './flight';
import { GardenHints } from './hints';
import { Pour } from './pour';
import {
  bedNeeds,
  bedReady,
  bouquetFull,
  DRINKS,
  type FlowerKind,
  gardenHelpMove,
  gardenState,
  harvestBed,
  movePestToLeaf,
  plantSeed,
  waterBed,
} from './rules';

const BACKGROUND = 0xcce8df;
const SLOP = 8;
const FLIGHT_SECONDS = { pest: 0.8, flower: 0.7 };
const CAPTION_MS = 2200;
const LATE_WIN_MS = 400;
/** How near to a control a thing must be dropped, in pixels and as a part of its width. */
const NEAR = { least: 38, part: 0.65 };

const MOVE_CLOUD = translations('activities.gardenImmersiveScene.4d7032183738');

type DragKind = 'seed' | 'can' | 'flower' | 'pest';

interface GardenDrag {
  kind: DragKind;
  /** The bed of a flower or a caterpillar. */
  index: number;
  carried: Carried;
}

/** Something that takes a moment to happen. The record changes at its end, or at once when the child leaves. */
interface Deed {
  motion: Pour | Flight;
  apply(): void;
  done(): void;
}

export class Garden extends BaseActivity {
  private art!: GardenArt;
  private controls!: ReturnType<typeof gardenControls>;
  private hand!: OnePress<string>;
  private selected: FlowerKind = 0;
  private tool: GardenTool = 'seed';
  /** The bed whose ripe flower the child has chosen, or -1. */
  private picked = -1;
  private drag: GardenDrag | null = null;
  private deed: Deed | null = null;
  /** What the child let go of, on its way back. */
  private wayHome: WayHome | null = null;
  private hints!: GardenHints;
  private elapsed = 0;
  private sparkleTime = 2;
  private moveCritters!: (step: number) => void;

  constructor() {
    super('garden');
    this.completed = gardenState.rewarded;
  }

  create(): void {
    this.setup(BACKGROUND);
    this.art = new GardenArt(this.stage);
    this.art.sync(gardenState);
    this.drag = this.deed = this.wayHome = null;
    this.picked = -1;
    this.tool = 'seed';
    this.elapsed = 0;
    this.sparkleTime = 2;
    this.hints = new GardenHints(this);
    this.hints.say(bedNeeds(gardenState.beds.find(Boolean), gardenState.sunny));
    this.controls = gardenControls(this, this.art);
    this.listen();
    this.moveCritters = inviteCritters(this, {
      spots: gardenCritterSpots(this.stage, this.art),
      ambience: gardenAmbience(this.stage, this.art),
      blocked: () => this.drag !== null || this.busy,
    });
    this.stage.animate((time, step) => this.updateWorld(time, step));
    // The third flower may have landed while the tablet was turned.
    if (this.won && !this.completed) {
      this.time.delayedCall(LATE_WIN_MS, () => this.finish());
    }
  }

  get busy(): boolean {
    return this.deed !== null;
  }

  private listen(): void {
    this.onCleanup(() => {
      this.deed?.apply();
      this.deed = null;
    });
    this.hand = new OnePress(this, {
      slop: SLOP,
      find: point => (this.busy ? null : this.controls.at(point)?.name),
      down: press => this.begin(press),
      move: press => this.updateDrag(press),
      up: press => this.drop(press),
      cancel: () => this.cancelDrag(),
    });
    watchInterruptions(this, available => available || this.hand.cancel());
  }

  // Every frame

  private updateWorld(time: number, step: number): void {
    const { art, deed } = this;
    const calm = settings.reducedMotion;
    this.elapsed = time;
    if (this.wayHome?.advance(calm ? 1 : step)) this.wayHome = null;
    art.animate(time, step, gardenState, calm, this.underway);
    this.moveCritters(step);
    this.hints.advance(step);
    art.select(this.tool === 'can' ? 'can' : this.selected, !this.busy && this.tool !== 'flower');
    if (deed?.motion.advance(step)) {
      this.deed = null;
      deed.apply();
      deed.done();
    }
    this.sparkleTime += step;
    art.sparkle(art.basketAnchor.position, this.sparkleTime);
    if (this.hand.current) this.updateDrag(this.hand.current);
    this.controls.follow();
  }

  /** What is carried or flies, and is not the garden's to move. */
  private get underway(): Object3D | null {
    const { drag, deed, wayHome } = this;
    const flying = deed?.motion instanceof Flight ? deed.motion.model : null;
    return drag?.carried.model ?? flying ?? wayHome?.model ?? null;
  }

  // The child's finger

  /** False when the press was all, so that nothing is carried. */
  private begin(press: Press<string>): boolean {
    const { art } = this;
    // Whatever is on its way home may be what this press needs.
    this.wayHome?.advance(1);
    this.wayHome = null;
    const [, thing, number] = press.target.split('-');
    const index = Number(number ?? 0);
    switch (thing) {
      case 'seed':
        this.selected = index as FlowerKind;
        this.choose('seed', 'seed');
        return this.take(press, 'seed', art.seeds[index]);
      case 'can':
        this.choose('can', 'water');
        return this.take(press, 'can', art.can);
      case 'pest':
        return this.take(press, 'pest', art.pests[index], index);
      case 'bed':
        if (!bedReady(gardenState.beds[index], gardenState.sunny)) {
          this.tend(index);
          return false;
        }
        this.picked = index;
        this.choose('flower', 'selected');
        return this.take(press, 'flower', art.plants[index], index);
      case 'basket':
        art.press(art.basket, this.elapsed);
        playTapSound();
        this.harvest(this.picked);
        return false;
      case 'cloud':
        showActionCaption(MOVE_CLOUD, 'tap', CAPTION_MS);
        this.clearCloud();
        return false;
      case 'leaf':
        art.press(art.leaf, this.elapsed);
        playTapSound();
        this.hint('leaf');
        return false;
      default:
        art.press(art.bee, this.elapsed);
        playSound('garden-bee', () => playTone(680, 0.1), { vary: true, gap: 800 });
        return false;
    }
  }

  private choose(tool: GardenTool, hint: GardenHint): void {
    this.tool = tool;
    this.hint(hint);
  }

  private take({ start }: Press<string>, kind: DragKind, model: Object3D | null, index = 0): boolean {
    if (!model) return false;
    playTapSound();
    this.drag = { kind, index, carried: new Carried(this.stage, model, start) };
    return true;
  }

  private updateDrag({ moved, last }: Press<string>): void {
    if (moved) this.drag?.carried.moveTo(last);
  }

  private drop({ moved, last }: Press<string>): void {
    const { kind, index, carried } = this.drag!;
    const hand = this.letGo();
    if (kind === 'pest') {
      if (!moved || this.near('garden-leaf', last)) this.relocate(index, hand);
      else this.refuse('pest');
    } else if (!moved) {
      // The press has already chosen the tool or the flower.
    } else if (kind === 'flower') {
      if (this.near('garden-basket', last)) this.harvest(index, hand);
      else this.refuse('selected');
    } else {
      const bed = this.bedAt(last);
      if (bed === undefined) this.refuse('wrong');
      else this.tend(bed, hand);
    }
    if (hand && !this.busy) this.wayHome = new WayHome(carried.model, hand);
  }

  private cancelDrag(): void {
    if (this.drag?.kind === 'flower') this.tool = 'seed';
    this.letGo()?.setDown();
    this.picked = -1;
  }

  private letGo(): HandPose | null {
    const { carried } = this.drag!;
    this.drag = null;
    return carried.release();
  }

  private near(name: string, point: ScreenPoint): boolean {
    const width = this.controls.get(name)?.zone.width ?? 0;
    return this.controls.near(name, point, Math.max(NEAR.least, NEAR.part * width));
  }

  private bedAt(point: ScreenPoint): number | undefined {
    const distance = (bed: number) => {
      const { x, y } = this.controls.onScreen(`garden-bed-${bed}`);
      return Math.hypot(x - point.x, y - point.y);
    };
    return [0, 1, 2]
      .filter(bed => this.near(`garden-bed-${bed}`, point))
      .sort((a, b) => distance(a) - distance(b))[0];
  }

  // Steps of the game

  /** The chosen tool meets a bed. */
  private tend(index: number, hand: HandPose | null = null): void {
    const bed = gardenState.beds[index];
    if (!bed) {
      if (this.tool === 'seed') this.plant(index);
      else this.refuse('empty');
    } else if (this.tool !== 'can') {
      this.refuse(bedNeeds(bed, gardenState.sunny));
    } else if (bed.water >= DRINKS) {
      this.refuse('full');
    } else {
      this.pour(index, hand);
    }
  }

  private plant(index: number): void {
    const again = bouquetFull(gardenState);
    if (!plantSeed(gardenState, index, this.selected)) return;
    if (again) counters.replay();
    counters.action('plant');
    counters.progress();
    this.art.redraw(gardenState);
    this.hint('water');
    playSound('garden-grow', () => playTone(360, 0.12), { vary: true });
  }

  private pour(index: number, hand: HandPose | null): void {
    playSound('garden-water', () => playTone(590, 0.15), { vary: true });
    this.deed = {
      motion: new Pour(this.art, index, settings.reducedMotion, hand),
      apply: () => waterBed(gardenState, index),
      done: () => {
        counters.action('water');
        this.settle(index);
      },
    };
  }

  private relocate(index: number, hand: HandPose | null): void {
    const { art, stage } = this;
    const pest = art.pests[index];
    if (!pest || !gardenState.beds[index]?.pest) return;
    this.hint('leaf');
    playSound('garden-caterpillar', () => playTone(460, 0.12));
    const to = { position: art.leafAnchor.getWorldPosition(new Vector3()), scale: VISITOR_SCALE };
    this.deed = {
      motion: new Flight(stage, pest, to, FLIGHT_SECONDS.pest, settings.reducedMotion, hand),
      apply: () => movePestToLeaf(gardenState, index),
      done: () => {
        counters.action('move');
        this.settle(index);
      },
    };
  }

  private settle(index: number): void {
    counters.progress();
    this.art.updatePlant(index, gardenState.beds[index], gardenState.sunny);
    this.art.updateBasket(gardenState);
    this.hint(bedNeeds(gardenState.beds[index], gardenState.sunny));
  }

  private harvest(index: number, hand: HandPose | null = null): void {
    const { art, stage } = this;
    const plant = art.plants[index];
    if (this.busy || !plant || !bedReady(gardenState.beds[index], gardenState.sunny)) return;
    if (bouquetFull(gardenState)) return this.refuse('again');
    const position = art.basket.position.clone().add(new Vector3(0, 0.3, 0));
    const to = { position, scale: BOUQUET_SCALE * art.layout.props };
    this.deed = {
      motion: new Flight(stage, plant, to, FLIGHT_SECONDS.flower, settings.reducedMotion, hand),
      apply: () => harvestBed(gardenState, index),
      done: () => this.arrange(index),
    };
  }

  /** A flower has landed in the basket. */
  private arrange(index: number): void {
    counters.action('harvest');
    counters.progress();
    this.picked = -1;
    this.tool = 'seed';
    this.art.updatePlant(index, null, gardenState.sunny);
    this.art.updateBasket(gardenState);
    this.art.press(this.art.basket, this.elapsed);
    this.sparkleTime = 0;
    playSound('garden-basket', () => playTone(840, 0.18), { vary: true });
    if (!bouquetFull(gardenState)) return this.hint('seed');
    counters.complete();
    this.finish();
  }

  protected override get won(): boolean {
    return bouquetFull(gardenState);
  }

  /** The garden outlives the visit, but not the day: its sticker cannot wait for the next one. */
  override leave(): void {
    super.leave();
    gardenState.rewarded ||= this.won;
  }

  private finish(): void {
    this.hint('again');
    this.win();
    gardenState.rewarded = true;
  }

  private clearCloud(): void {
    if (gardenState.sunny) return;
    counters.action('move');
    counters.progress();
    gardenState.sunny = true;
    this.art.redraw(gardenState);
    const { beds } = gardenState;
    const grown = beds.some(bed => bedReady(bed, true));
    this.hint(grown ? 'harvest' : beds.some(Boolean) ? 'water' : 'seed', CAPTION_MS);
    playSound('garden-ready', () => playTone(750, 0.2));
  }

  // Answers

  /** Shows the way, and lets the thing that it needs hop. */
  private hint(hint: GardenHint, captionMs = 0): void {
    const { art } = this;
    const kind = gardenState.beds[this.picked]?.kind ?? this.selected;
    this.hints.show(hint, FLOWER_COLORS[kind], this.tool, captionMs);
    const packet = art.seeds[this.selected];
    const needed: Partial<Record<GardenHint, Object3D>> = {
      seed: packet,
      empty: packet,
      again: packet,
      water: art.can,
      sun: art.cloud,
      pest: art.leaf,
      harvest: art.basket,
      selected: art.basket,
    };
    if (needed[hint]) art.press(needed[hint], this.elapsed);
  }

  /** Nothing came of it, but the child hears and sees what would. */
  private refuse(hint: GardenHint): void {
    this.hint(hint);
    playSound('ui-hint', () => playTone(300, 0.08), { gap: 600 });
  }

  // For the shell

  override helpMove(): HelpMove | null {
    return gardenHelpMove(gardenState, this.tool === 'flower' ? this.picked : -1);
  }

  override getState() {
    const { art, stage, drag, deed } = this;
    const { beds, sunny, harvested, bouquet, round, visitors, rewarded } = gardenState;
    const dragging = drag && this.hand.current?.moved ? (`dragging-${drag.kind}` as const) : 'ready';
    const { velocity, yaw } = beePath(this.elapsed, settings.reducedMotion);
    return {
      beds: beds.map(bed => bed && { ...bed, ready: bedReady(bed, sunny) }),
      sunny,
      harvested,
      bouquet: [...bouquet],
      round,
      visitors,
      completed: rewarded,
      busy: this.busy,
      phase: deed ? (deed.motion instanceof Pour ? 'pouring' : 'carrying') : dragging,
      selected: this.selected,
      tool: this.tool,
      pourFraction: deed?.motion instanceof Pour ? deed.motion.fraction : 0,
      visualStages: [...art.plantAppearance],
      bee: {
        body: art.bee.getWorldPosition(new Vector3()).toArray(),
        head: art.beeHead.getWorldPosition(new Vector3()).toArray(),
        velocity,
        yaw,
        projectedBody: stage.project(art.bee),
        projectedHead: stage.project(art.beeHead),
      },
      targets: this.controls.state(),
      reducedMotion: settings.reducedMotion,
    };
  }
}
