// Serving ice cream by the sea: the child's touches become steps of the game, the parlour is redrawn from the
// resulting state, and the third friend served brings the sticker.

import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playNotYetTone, playSound, playTapSound, playTone } from '../../core/sound';
import { type TextMap, translations } from '../../i18n';
import { type CaptionIcon, showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { type Gesture, Hand, type Thing } from '../hand/Hand';
import { meantAt } from '../hand/meant';
import type { Press } from '../hand/OnePress';
import type { Flight } from '../hand/ShownPoses';
import { type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { PlayTime } from '../kits/PlayTime';
import { Grip } from './carry';
import { iceCreamAmbience, iceCreamCritterSpots } from './critters';
import { ParlourArt } from './diorama';
import { type Bowl, type GestureKind, type ParlourGesture, stirAlong } from './gesture';
import {
  applyIceCreamAction,
  copyRecipe,
  FULL_STIRS,
  type IceCreamAction,
  type IceCreamVessel,
  iceCreamHelpMove,
  iceCreamHelpTarget,
  newIceCreamState,
  nextIceCreamStep,
  orderFor,
  type ParlourThing,
} from './rules';
import { parlourThings } from './things';
import { FriendVisit } from './visit';

const BACKGROUND = 0x91cdeb;
const EXPOSURE = 0.93;
const MOVED = 8;
const STIRRED_TURN = 1.5 * Math.PI;
const HINT_SECONDS = 1.8;
/** Where the child brings what it carries. */
const GOALS: Partial<Record<GestureKind, ParlourThing[0]>> = {
  scoop: 'bowl',
  transfer: 'vessel',
  serve: 'customer',
};
/** The least time between two sounds of a kind. It is short, so that quick stirs are all heard. */
const GAP_MS = 90;

/**
 * Names for the flights of what the child can't touch: the scooper on its way back, a scoop or a topping on its way to
 * its place, the mixture on its way to the vessel.
 */
const SCOOPER = 'icecream-scooper';
const PUT = 'icecream-put';
const MIXTURE = 'icecream-mixture';
/** How things fly; `ms` is the flight's time. */
const STRAIGHT = { ms: 260 };
const TOSSED = { ms: 320, hop: 0.5 };
const LEAPING = { ms: 680, hop: 1.1 };

const STATUS = translations('activities.iceCreamImmersiveScene.8cd09383f935');
const CAPTIONS = {
  undo: translations('activities.iceCreamImmersiveScene.675036bd3758'),
  wash: translations('activities.iceCreamImmersiveScene.3c6a58504b73'),
  followOrder: translations('activities.iceCreamImmersiveScene.8f01b54656ab'),
  makeUp: translations('activities.iceCreamImmersiveScene.d882977a3f67'),
};

export class IceCream extends BaseActivity {
  override readonly playTime = new PlayTime({ needsFocus: false });
  private model = newIceCreamState();
  /** The child chose a vessel before filling it. */
  private vesselPicked = false;
  /** The part of a stir that was begun, from 0 to 1. */
  private halfStir = 0;
  private readonly visit = new FriendVisit();

  private art!: ParlourArt;
  private hand!: Hand<ParlourThing>;
  private gesture!: ParlourGesture | null;
  private timeNow!: number;
  private hintUntil!: number;
  private spoonTurn!: number;
  private lastHint!: string | null;
  private announcement!: HTMLElement;
  /** The mixture is on its way into the vessel. */
  private leaping!: boolean;
  private moveCritters!: (step: number) => void;

  constructor() {
    super('icecream');
  }

  create(): void {
    this.setup(BACKGROUND);
    this.stage.renderer.toneMappingExposure = EXPOSURE;
    this.art = new ParlourArt(this.stage);
    this.gesture = this.lastHint = null;
    this.leaping = false;
    this.timeNow = this.hintUntil = this.spoonTurn = 0;
    this.announcement = this.makeStatus();
    this.listen();
    this.sync();
    this.visit.arrive();
    if (this.model.accepted) this.visit.resumeHandoff(this.art, this.model.recipe.vessel);
    this.inviteCritters();
    this.stage.animate((time, step) => this.updateWorld(time, step));
  }

  private listen(): void {
    this.onCleanup(() => this.art.dispose());
    this.hand = new Hand<ParlourThing>(
      this,
      {
        things: () => this.things(),
        ready: () => !this.model.accepted,
        pressed: ({ means }) => this.caption(means),
        gesture: ({ means }, press) => this.begin(means, press),
        tapped: ({ means }) => this.tap(means),
        refused: ({ means }) => this.refuse(means),
      },
      MOVED,
    );
  }

  private inviteCritters(): void {
    this.moveCritters = inviteCritters(this, {
      spots: iceCreamCritterSpots(this.stage),
      ambience: iceCreamAmbience(this.stage),
      hand: this.hand,
      blocked: () => this.model.accepted || this.leaping,
    });
  }

  // Every frame

  private updateWorld(time: number, step: number): void {
    const calm = settings.reducedMotion;
    this.timeNow = time;
    this.moveCritters(step);
    if (this.model.accepted) this.handOver(time, calm);
    else this.visit.wait(this.art, time, step, calm);
    this.land();
    this.poseCounter(time, step, calm);
  }

  private handOver(time: number, calm: boolean): void {
    const frame = this.visit.handOver(this.art, this.model, time, performance.now(), calm);
    if (!frame.finished) return;
    if (!calm) this.art.sendOff(this.model.recipe.vessel);
    this.model = frame.state;
    this.vesselPicked = false;
    this.restoreVessels();
    this.sync();
    this.visit.arrive();
    this.visit.wait(this.art, time, 0, calm);
    if (frame.reward) this.win();
  }

  protected override get won(): boolean {
    return applyIceCreamAction(this.model, { type: 'next' }).rewarded;
  }

  /** Hides the scooper once it is back, and answers when the mixture has reached its vessel. */
  private land(): void {
    const { art, hand, leaping } = this;
    if (!this.gesture && !hand.flies(SCOOPER)) art.held.visible = false;
    this.leaping = hand.flies(MIXTURE);
    if (!leaping || this.leaping) return;
    for (const { name } of this.treat) hand.touch(name);
    playTone(640, 0.08);
  }

  /** The vessel, and the ice cream in it. */
  private get treat(): Thing<ParlourThing>[] {
    const names = ['icecream-cone', `icecream-vessel-${this.model.recipe.vessel}`];
    return names.flatMap(name => this.hand.thing(name) ?? []);
  }

  private poseCounter(time: number, step: number, calm: boolean): void {
    const { art, model } = this;
    const { vessel, transferred, stirred } = model.recipe;
    const full = stirred === FULL_STIRS && nextIceCreamStep(model) === 'transfer';
    const offered = full && !model.accepted && !transferred;
    art.showChoice(vessel, offered, transferred || this.vesselPicked, transferred, time, calm);
    if (this.gesture?.kind !== 'stir') {
      art.spoon.rotation.y += (this.spoonTurn - art.spoon.rotation.y) * Math.min(1, 10 * step);
    }
    art.poseHint(this.hintUntil > time, time, calm);
  }

  // The child's hand

  private things(): Thing<ParlourThing>[] {
    return parlourThings(this.art, this.model);
  }

  /** The place of this kind at which something is let go. */
  private placeAt(point: ScreenPoint, kind: ParlourThing[0]): ParlourThing | undefined {
    const places = this.things().filter(({ means }) => means[0] === kind);
    return meantAt(this.stage, [point], places)?.means;
  }

  private caption([kind]: ParlourThing): void {
    const say = (text: TextMap, icon?: CaptionIcon) => showActionCaption(text, icon);
    if (kind === 'undo') say(CAPTIONS.undo, 'undo');
    if (kind === 'wash') say(CAPTIONS.wash, 'again');
    if (kind !== 'order') return;
    // Before the reward, a press on the board changes nothing. Its caption then tells what the board shows.
    const { free } = applyIceCreamAction(this.model, { type: 'mode' });
    say(free ? CAPTIONS.makeUp : CAPTIONS.followOrder);
  }

  private begin(thing: ParlourThing, press: Press): Gesture | undefined {
    const kind = this.gestureOn(thing);
    if (!kind) return;
    const gesture: ParlourGesture = { kind, last: press.start, stirs: this.halfStir };
    if (thing[0] === 'flavor') gesture.flavor = thing[1];
    if (thing[0] === 'topping') gesture.topping = thing[1];
    gesture.grip = this.pickUp(gesture, press);
    this.gesture = gesture;
    return {
      move: () => this.stir(press),
      go: () => this.positionOwnedGrip(press),
      lift: () => this.end(press),
      lose: () => this.cancel(),
      goesOn: () => {
        const goal = GOALS[kind];
        return goal !== undefined && !this.placeAt(press.last, goal);
      },
    };
  }

  private gestureOn([thing]: ParlourThing): GestureKind | undefined {
    const { flavors, stirred } = this.model.recipe;
    if (thing === 'flavor') return 'scoop';
    if (thing === 'topping') return 'top';
    if (thing === 'treat') return 'serve';
    if (thing === 'bowl' && flavors.length > 0) return stirred < FULL_STIRS ? 'stir' : 'transfer';
  }

  private get bowlOnScreen(): Bowl | undefined {
    const { x, y } = this.stage.project(this.art.anchors.get('bowl')!);
    const [bowl] = this.hand.seen(this.hand.things.filter(({ name }) => name === 'icecream-bowl'));
    return bowl && { x, y, radius: bowl.width / 2 };
  }

  private pickUp({ kind, flavor, topping }: ParlourGesture, { target, start }: Press): Grip | undefined {
    const { art, stage } = this;
    const { flavors, vessel } = this.model.recipe;
    const pressed = this.hand.thing(target)!.object;
    for (const name of [SCOOPER, ...this.treat.map(({ name }) => name)]) this.hand.land(name);
    if (kind === 'serve') {
      const top = art.anchors.get('dessert')!.position.y;
      return new Grip(stage, [art.dessert, art.cones[vessel]], pressed, top, art.layout.ceiling);
    }
    if (kind === 'scoop') art.setHeld(flavor!);
    else if (kind === 'top') art.setHeldTopping(topping!);
    else if (kind === 'transfer') art.setHeldMixture(flavors);
    else return;
    // The handle points to the middle of the picture.
    art.held.rotation.y = start.x > this.W / 2 ? Math.PI : 0;
    return new Grip(stage, [art.held], pressed, 0, art.layout.ceiling);
  }

  /** A treat stays on the counter until the finger has moved. */
  private positionOwnedGrip({ last, moved }: Press): void {
    const { grip, kind } = this.gesture!;
    if (kind !== 'serve' || moved) grip?.moveTo(last.x, last.y);
  }

  private stir(press: Press): void {
    const gesture = this.gesture!;
    const bowl = gesture.kind === 'stir' && this.bowlOnScreen;
    if (!bowl) return;
    const before = Math.floor(gesture.stirs);
    // The screen's y runs down, so a turn on the screen is the opposite turn about the upright axis.
    this.art.spoon.rotation.y -= stirAlong(gesture, press, bowl);
    for (let stir = before; stir < Math.floor(gesture.stirs); stir++) this.act({ type: 'stir' });
  }

  private end(press: Press): void {
    const { last, moved } = press;
    this.positionOwnedGrip(press);
    const { kind, flavor, topping, stirs, grip } = this.letGo();
    // "Wash the bowl" is said, and a child may carry it to the basin.
    const hasBowl = kind === 'stir' || kind === 'transfer';
    if (moved && hasBowl && this.washes && this.placeAt(last, 'wash')) return this.act({ type: 'wash' });
    switch (kind) {
      case 'scoop':
        if (!moved || this.placeAt(last, 'bowl'))
          this.put({ type: 'add', flavor: flavor! }, this.art.heldScoop(), moved ? STRAIGHT : TOSSED);
        else {
          this.hint('bowl');
          this.returnScooper(grip!, press);
        }
        return;
      case 'stir':
        this.spoonTurn = this.art.spoon.rotation.y;
        if (moved) {
          this.halfStir = stirs % 1;
          if (stirs < 1) this.hint(this.washes ? 'wash' : 'bowl');
        } else {
          this.act({ type: 'stir' });
          this.spoonTurn += STIRRED_TURN;
        }
        return;
      case 'top':
        if (topping !== this.model.recipe.topping) {
          return this.put({ type: 'top', topping: topping! }, worldPoseSnapshot(this.art.held), STRAIGHT);
        }
        playTapSound();
        return this.returnScooper(grip!, press);
      case 'transfer':
        if (this.dropMixture(last, moved)) return;
        return this.returnScooper(grip!, press);
      case 'serve':
        if (moved && this.placeAt(last, 'customer')) return this.serve();
        this.returnTreat();
        this.guide();
    }
  }

  /** Whether the bowl has to be washed next, since a flavour is wrong. */
  private get washes(): boolean {
    return this.helpMove()?.from === 'icecream-wash';
  }

  /** Returns false if the mixture was dropped beside the vessels. */
  private dropMixture(last: ScreenPoint, moved: boolean): boolean {
    const place = moved ? this.placeAt(last, 'vessel') : undefined;
    if (place?.[0] === 'vessel') this.chooseVessel(place[1]);
    else if (moved) {
      this.hint(`vessel-${this.model.recipe.vessel}`);
      return false;
    }
    this.transfer(moved ? this.art.heldMixture(this.model.recipe.flavors.length) : undefined);
    return true;
  }

  /** Lets the scooper or a topping fly back to where it was picked up. */
  private returnScooper(grip: Grip, { start }: Press): void {
    const { held } = this.art;
    const from = worldPoseSnapshot(held);
    grip.moveTo(start.x, start.y);
    held.visible = true;
    this.hand.fly(SCOOPER, { object: held, from, ...STRAIGHT });
  }

  private returnTreat(): void {
    const { hand, treat } = this;
    const from = treat.map(({ object }) => worldPoseSnapshot(object));
    this.restoreVessels();
    for (const [i, { name }] of treat.entries()) hand.fly(name, { from: from[i], ...STRAIGHT });
  }

  private chooseVessel(vessel: IceCreamVessel): void {
    this.vesselPicked = true;
    this.act({ type: 'vessel', vessel });
  }

  private tap([kind, what]: ParlourThing): void {
    const { transferred, stirred, vessel } = this.model.recipe;
    if (kind === 'customer') this.serve();
    else if (kind === 'undo' || kind === 'wash') this.act({ type: kind });
    else if (kind === 'bowl') this.hint(`flavor-${orderFor(this.model.round)[0]}`);
    else if (kind === 'vessel' && transferred) this.act({ type: 'vessel', vessel: what });
    else if (kind === 'vessel') {
      this.chooseVessel(what);
      if (stirred === FULL_STIRS) this.transfer();
      else if (what === vessel) playTapSound();
    } else if (kind === 'order') {
      const { free } = this.model;
      this.act({ type: 'mode' });
      if (this.model.free === free) this.guide();
    }
  }

  /** Answers a press on a thing that can't be used now. */
  private refuse(thing: ParlourThing): void {
    this.caption(thing);
    if (thing[0] === 'customer') this.serve();
    else if (thing[0] === 'undo' || thing[0] === 'wash') playNotYetTone();
    else this.guide();
  }

  // Steps of the game

  /** Puts a scoop or a topping in its place, and shows it on its way from the hand. */
  private put(action: IceCreamAction, from: ObjectPose, way: Pick<Flight, 'ms' | 'hop'>): void {
    this.act(action);
    this.hand.fly(PUT, { object: this.art.newest, from, calm: true, ...way });
  }

  private transfer(from?: ObjectPose): void {
    const { art } = this;
    const before = this.model;
    this.act({ type: 'transfer' });
    if (before === this.model) return;
    const way = from ? { from, ...TOSSED } : { from: art.mixtureInBowl(), ...LEAPING };
    this.hand.fly(MIXTURE, { object: art.dessertTop, ...way });
    this.leaping = true;
  }

  private act(action: IceCreamAction): void {
    const next = applyIceCreamAction(this.model, action);
    if (next === this.model) return;
    const { type } = action;
    counters.action({ undo: 'undo', wash: 'reset', serve: 'serve' }[type as string] ?? 'place');
    if (!['undo', 'wash', 'mode'].includes(type)) counters.progress();
    if (type === 'wash') this.vesselPicked = false;
    if (type !== 'stir') this.halfStir = 0;
    if (type === 'undo' || type === 'wash') this.hand.land(MIXTURE);
    this.model = next;
    this.hintUntil = 0;
    this.lastHint = null;
    this.sync();
    this.announce();
    this.playFor(type);
  }

  private playFor(type: IceCreamAction['type']): void {
    const options = { vary: true, gap: GAP_MS };
    const tone = (frequency: number) => () => playTone(frequency, 0.08);
    if (type === 'stir') playSound('icecream-stir', tone(520 + 60 * this.model.recipe.stirred), options);
    else if (type === 'top') playSound('icecream-topping', tone(750), options);
    else if (type === 'serve') tone(460)();
    else playSound('icecream-scoop', tone(460), options);
  }

  private serve(): void {
    if (nextIceCreamStep(this.model)) {
      counters.retry();
      this.returnTreat();
      this.art.refuseTreat(this.timeNow);
      this.guide();
      return this.tellNext();
    }
    this.visit.giveTreat(this.art, performance.now());
    this.act({ type: 'serve' });
    playSound('icecream-serve', () => playTone(820, 0.22));
  }

  private guide(): void {
    this.announce();
    this.hint(this.washes ? 'wash' : iceCreamHelpTarget(this.model));
  }

  private announce(): void {
    const step = this.model.accepted ? 'thanks' : (nextIceCreamStep(this.model) ?? 'ready');
    this.announcement.textContent = this.words(STATUS)[step];
  }

  protected override instructionFor({ from }: HelpMove): string {
    // The help leads to the wash as soon as a flavour is wrong, also where the next step would be another one.
    const step = from === 'icecream-wash' ? 'order' : nextIceCreamStep(this.model);
    return this.words(STATUS)[step ?? 'ready'];
  }

  private hint(anchor: string): void {
    this.lastHint = anchor;
    this.art.showHint(anchor);
    this.hintUntil = this.timeNow + HINT_SECONDS;
    playSound('ui-hint', () => playTone(300, 0.08), { gap: 600 });
  }

  private restoreVessels(): void {
    this.art.restoreVessels(this.model.recipe);
  }

  private letGo(): ParlourGesture {
    const gesture = this.gesture!;
    gesture.grip?.release();
    this.gesture = null;
    this.art.held.visible = false;
    return gesture;
  }

  private cancel(): void {
    this.letGo();
    if (!this.model.accepted) this.restoreVessels();
  }

  private sync(): void {
    this.art.sync(this.model);
  }

  /** The order, and the friend who waits for it. */
  override get signs() {
    return [this.art.recipe, this.art.customer];
  }

  // For the shell

  override helpMove(): HelpMove | null {
    return iceCreamHelpMove(this.model);
  }

  override report() {
    const { model, gesture, art, visit } = this;
    const { round, ordersServed, free, accepted } = model;
    return {
      ...this.facts(),
      recipe: copyRecipe(model.recipe),
      order: orderFor(round),
      round,
      ordersServed,
      free,
      accepted,
      completed: this.completed,
      reactionVisible: art.heart.visible,
      phase: accepted ? 'serving' : (nextIceCreamStep(model) ?? 'ready'),
      owner: gesture && {
        pointer: this.hand.current?.id,
        kind: gesture.kind,
        flavor: gesture.flavor ?? null,
        stirs: Math.min(FULL_STIRS, Math.floor(gesture.stirs)),
      },
      held: {
        visible: art.held.visible,
        position: art.held.position.toArray(),
        scale: art.held.scale.x,
        projected: this.stage.project(art.held),
      },
      dessertPosition: art.dessert.position.toArray(),
      dessertScale: art.dessert.scale.x,
      handoffStart: visit.handoffStart.toArray(),
      handoff: {
        startedAt: visit.handoffStartedAt,
        completedAt: visit.handoffCompletedAt,
        progress: visit.handoffProgress,
      },
      feet: art.footContacts(),
      historyLength: model.history.length,
      hint: this.lastHint,
      objects: this.hand.state(),
    };
  }
}
