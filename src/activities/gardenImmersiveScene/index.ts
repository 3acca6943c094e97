// Growing a bouquet: the child's touches become steps of the rules, and the cottage garden is redrawn from the
// record. The first full basket brings the sticker.

import { type Object3D, Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTapSound, playTone } from '../../core/sound';
import { translations } from '../../i18n';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { type Gesture, Hand, type Thing } from '../hand/Hand';
import { type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { FLOWER_COLORS } from '../kits/flowers';
import { PlayTime } from '../kits/PlayTime';
import { beePath } from './bee';
import type { GardenHint } from './careCue';
import { gardenAmbience, gardenCritterSpots } from './critters';
import { GardenArt } from './diorama';
import { GardenHints } from './hints';
import { canOver, GardenPour } from './pour';
import {
  bedReady,
  bouquetFull,
  DRINKS,
  type FlowerKind,
  type GardenThing,
  gardenAnswer,
  gardenHelpMove,
  gardenState,
  harvestBed,
  movePestToLeaf,
  nextHint,
  plantSeed,
  waterBed,
} from './rules';

const BACKGROUND = 0xcce8df;
const SLOP = 8;
const FLIGHT = { pest: 800, flower: 700, calm: 180, hop: 1.1, smallHop: 0.15 };
const CAPTION_MS = 2200;

const MOVE_CLOUD = translations('activities.gardenImmersiveScene.4d7032183738');

export class Garden extends BaseActivity {
  override readonly playTime = new PlayTime({ needsFocus: false });
  protected override readonly jingleDelay = 600;
  private art!: GardenArt;
  private hand!: Hand<GardenThing>;
  private hints!: GardenHints;
  private selected: FlowerKind = 0;
  /** What a tap on a place brings there: a seed, the can or a flower in bloom. */
  private tool: GardenThing = ['seed', 0];
  private pouring?: GardenPour;
  private moveCritters!: (step: number) => void;

  constructor() {
    super('garden');
    this.completed = gardenState.rewarded;
  }

  create(): void {
    this.setup(BACKGROUND);
    this.art = new GardenArt(this.stage);
    this.art.sync(gardenState);
    this.hints = new GardenHints(this);
    this.hints.say(this.next);
    this.hand = new Hand<GardenThing>(
      this,
      {
        things: () => this.things(),
        // A full basket is rewarded before a quick child can begin the next one.
        ready: () => !this.pouring && (this.completed || !this.won),
        pressed: thing => this.press(thing),
        gesture: ({ means }) => (means[0] === 'cloud' ? this.push : undefined),
        tapped: ({ means }) => this.tap(means),
        // What a tap does here is always right, unless it only chooses.
        leadsOn: ({ loose }) => !loose,
        brought: (thing, place, from) => this.bring(thing.means, place.means, from),
        refused: ({ means }) => this.refuse(means),
      },
      SLOP,
    );
    this.onCleanup(() => this.endPour());
    this.moveCritters = inviteCritters(this, {
      spots: gardenCritterSpots(this.stage, this.art),
      ambience: gardenAmbience(this.stage, this.art),
      hand: this.hand,
      blocked: () => this.busy,
    });
    this.stage.animate((time, step) => this.updateWorld(time, step));
  }

  private get busy(): boolean {
    return this.pouring !== undefined || this.hand.delivering;
  }

  /** Another bouquet, or else what the help would show. */
  private get next(): GardenHint {
    return bouquetFull(gardenState) ? 'again' : this.hints.of(gardenHelpMove(gardenState)!);
  }

  private updateWorld(time: number, step: number): void {
    const { art, tool } = this;
    art.animate(time, step, gardenState, settings.reducedMotion);
    art.select(tool[0] === 'can' ? 'can' : this.selected, !this.busy && tool[0] !== 'bed');
    this.moveCritters(step);
    this.hints.advance(step);
    if (this.pouring?.advance()) this.endPour();
    if (this.won && !this.completed) {
      this.win();
      gardenState.rewarded = true;
    }
  }

  // The child's hand

  private things(): Thing<GardenThing>[] {
    const { art } = this;
    const { beds, sunny } = gardenState;
    const answer = (thing: GardenThing, place: GardenThing) => gardenAnswer(gardenState, thing, place);
    const thing = (object: Object3D, means: GardenThing, more?: Partial<Thing<GardenThing>>) => ({
      name: `garden-${means.join('-')}`,
      object,
      means,
      works: () => answer(this.tool, means) === 'right',
      takes: (brought: GardenThing) => answer(brought, means),
      ...more,
    });
    const inHand = { works: () => true, loose: () => true };
    return [
      ...art.seeds.map((packet, kind) => thing(packet, ['seed', kind as FlowerKind], inHand)),
      thing(art.can, ['can'], inHand),
      ...art.beds.map((bed, index) => {
        const flower = bedReady(beds[index], sunny) && art.plants[index];
        if (flower) return thing(flower, ['bed', index], inHand);
        const seat = ([tool]: GardenThing) => (tool === 'can' ? canOver(bed.position) : undefined);
        return thing(bed, ['bed', index], { seat });
      }),
      ...art.pests.flatMap((pest, bed) => (pest ? [thing(pest, ['pest', bed], inHand)] : [])),
      thing(art.cloud, ['cloud'], { works: () => !sunny }),
      thing(art.basket, ['basket']),
      thing(art.leaf, ['leaf']),
      thing(art.bee, ['bee']),
    ];
  }

  private press({ means, loose }: Thing<GardenThing>): void {
    playTapSound();
    if (means[0] === 'cloud') showActionCaption(MOVE_CLOUD, 'tap', CAPTION_MS);
    if (!loose?.() || means[0] === 'pest') return;
    this.tool = means;
    if (means[0] === 'seed') this.selected = means[1];
    this.hint(means[0] === 'seed' ? 'seed' : means[0] === 'can' ? 'water' : 'selected');
  }

  /** The cloud moves away as soon as the finger moves, or after a tap. */
  private readonly push: Gesture = { move: () => false, lift: () => this.clearCloud() };

  /** The press has already chosen a tool or a flower. */
  private tap(thing: GardenThing): void {
    if (thing[0] === 'pest') this.bring(thing, ['leaf']);
    else if (gardenAnswer(gardenState, this.tool, thing)) this.bring(this.tool, thing);
  }

  private bring(thing: GardenThing, place: GardenThing, from?: ObjectPose): void {
    if (gardenAnswer(gardenState, thing, place) !== 'right') return this.object(thing, place);
    const [kind, number] = thing;
    if (kind === 'seed') this.plant(place[1]!, number);
    else if (kind === 'can') this.startPour(place[1]!, from);
    else if (kind === 'pest') this.relocate(number, from);
    else if (kind === 'bed') this.harvest(number, from);
  }

  /** Tells why a place does not take a thing yet. A plant that has drunk enough says what it wants instead. */
  private object([thing]: GardenThing, [place, number]: GardenThing): void {
    if (place !== 'bed') return this.explain('again');
    const bed = gardenState.beds[number];
    if (!bed) return this.explain('empty');
    const next = nextHint(bed, gardenState.sunny);
    this.explain(thing === 'can' && bed.water >= DRINKS ? 'full' : next, next);
  }

  /** Answers a press or a drop that has no effect. */
  private refuse(thing: GardenThing): void {
    const [kind, number] = thing;
    if (kind === 'bee') playSound('garden-bee', () => playTone(680, 0.1), { vary: true, gap: 800 });
    else if (kind === 'bed' && !bedReady(gardenState.beds[number], gardenState.sunny))
      this.object(this.tool, thing);
    else if (kind === 'bed') this.explain('selected');
    else if (kind === 'basket') this.explain(this.next);
    else this.explain(kind === 'pest' || kind === 'leaf' ? kind : 'wrong');
  }

  // Steps of the game

  private plant(bed: number, kind: FlowerKind): void {
    const again = bouquetFull(gardenState);
    plantSeed(gardenState, bed, kind);
    if (again) counters.replay();
    this.art.redraw(gardenState);
    this.progress('plant', 'water');
    playSound('garden-grow', () => playTone(360, 0.12), { vary: true });
  }

  private startPour(bed: number, from?: ObjectPose): void {
    playSound('garden-water', () => playTone(590, 0.15), { vary: true });
    this.pouring = new GardenPour(this.art, bed, settings.reducedMotion, from !== undefined);
  }

  private endPour(): void {
    if (!this.pouring) return;
    const { bed } = this.pouring;
    this.pouring = undefined;
    this.art.restCan();
    waterBed(gardenState, bed);
    this.settle('water', bed);
  }

  private relocate(bed: number, from?: ObjectPose): void {
    this.hint('leaf');
    playSound('garden-caterpillar', () => playTone(460, 0.12));
    this.send(['pest', bed], this.art.seatOnLeaf(gardenState.visitors), FLIGHT.pest, from, () => {
      movePestToLeaf(gardenState, bed);
      this.settle('move', bed);
    });
  }

  private harvest(bed: number, from?: ObjectPose): void {
    this.send(['bed', bed], this.art.placeInBasket(gardenState.bouquet.length), FLIGHT.flower, from, () => {
      harvestBed(gardenState, bed);
      this.tool = ['seed', this.selected];
      this.settle('harvest', bed);
      this.art.sparkle();
      playSound('garden-basket', () => playTone(840, 0.18), { vary: true });
      this.hint(this.won ? 'again' : 'seed');
      if (this.won) counters.complete();
    });
  }

  /** Lets a thing fly to its goal. Its move is made on arrival. */
  private send(
    thing: readonly ['pest' | 'bed', number],
    to: ObjectPose,
    ms: number,
    from: ObjectPose | undefined,
    then: () => void,
  ): void {
    const { name, object } = this.hand.things.find(({ means }) => means.join() === thing.join())!;
    const calm = settings.reducedMotion;
    this.hand.fly(name, {
      from: from ?? worldPoseSnapshot(object),
      to,
      hop: calm || from ? FLIGHT.smallHop : FLIGHT.hop,
      ms: calm ? FLIGHT.calm : ms,
      then,
      becomes: () => this.art.newest(thing[0]),
    });
  }

  private settle(action: 'water' | 'move' | 'harvest', bed: number): void {
    this.art.redraw(gardenState);
    this.progress(action, nextHint(gardenState.beds[bed], gardenState.sunny));
  }

  private clearCloud(): void {
    gardenState.sunny = true;
    this.art.redraw(gardenState);
    const { beds } = gardenState;
    const grown = beds.some(bed => bedReady(bed, true));
    const thirsty = beds.some(bed => bed && bed.water < DRINKS);
    this.progress('move', grown ? 'harvest' : thirsty ? 'water' : this.next, CAPTION_MS);
    playSound('garden-ready', () => playTone(750, 0.2));
  }

  protected override get won(): boolean {
    return bouquetFull(gardenState);
  }

  /** A finished bouquet is rewarded now: the garden is kept only until the app reloads. */
  override leave(): void {
    super.leave();
    gardenState.rewarded ||= this.won;
  }

  // Answers

  private progress(action: string, next: GardenHint, captionMs?: number): void {
    counters.action(action);
    counters.progress();
    this.hint(next, captionMs);
  }

  /** Shows a hint, and squashes the thing that it asks for. */
  private hint(hint: GardenHint, captionMs = 0): void {
    const { tool, selected } = this;
    const picked = tool[0] === 'bed' ? gardenState.beds[tool[1]] : null;
    this.hints.show(hint, FLOWER_COLORS[picked?.kind ?? selected], this.toolName, captionMs);
    const packet = `seed-${selected}`;
    const needed: Partial<Record<GardenHint, string>> = {
      seed: packet,
      empty: packet,
      again: packet,
      water: 'can',
      sun: 'cloud',
      pest: 'leaf',
      harvest: 'basket',
      selected: 'basket',
    };
    if (needed[hint]) this.hand.touch(`garden-${needed[hint]}`);
  }

  /** Answers a move that has no effect with a hint, also in spoken words, and its sound. */
  private explain(hint: GardenHint, spoken = hint): void {
    this.hint(hint, CAPTION_MS);
    showActionCaption(this.hints.inWords(spoken), 'tap', CAPTION_MS);
    playSound('ui-hint', () => playTone(300, 0.08), { gap: 600 });
  }

  private get toolName() {
    const [kind] = this.tool;
    return kind === 'bed' ? 'flower' : kind === 'can' ? 'can' : 'seed';
  }

  // For the shell

  override helpMove(): HelpMove | null {
    const [kind, bed] = this.tool;
    return this.busy ? null : gardenHelpMove(gardenState, kind === 'bed' ? bed : -1);
  }

  protected override instructionFor(move: HelpMove): string {
    return this.hints.inWords(this.hints.of(move));
  }

  override report() {
    const { art, stage, hand, pouring } = this;
    const { beds, sunny, harvested, bouquet, round, visitors, rewarded } = gardenState;
    const held = hand.current?.moved && hand.held?.means[0];
    const holding = held ? (`dragging-${held === 'bed' ? 'flower' : held}` as const) : 'ready';
    const { velocity, yaw } = beePath(stage.elapsed, settings.reducedMotion);
    return {
      ...this.facts(),
      beds: beds.map(bed => bed && { ...bed, ready: bedReady(bed, sunny) }),
      sunny,
      harvested,
      bouquet: [...bouquet],
      round,
      visitors,
      completed: rewarded,
      busy: this.busy,
      phase: pouring ? 'pouring' : hand.delivering ? 'carrying' : holding,
      selected: this.selected,
      tool: this.toolName,
      pourFraction: pouring?.fraction ?? 0,
      visualStages: [...art.plantAppearance],
      bee: {
        body: art.bee.getWorldPosition(new Vector3()).toArray(),
        head: art.beeHead.getWorldPosition(new Vector3()).toArray(),
        velocity,
        yaw,
        projectedBody: stage.project(art.bee),
        projectedHead: stage.project(art.beeHead),
      },
      targets: hand.state().filter(({ visible }) => visible),
      reducedMotion: settings.reducedMotion,
    };
  }
}
