// Serving ice cream by the sea: the child's touches become steps of the game, the parlour is redrawn from the
// resulting state, and the third friend served brings the sticker.

import type { Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { type TextMap, translations } from '../../i18n';
import type { ScreenPoint } from '../ActivityStage';
import { type CaptionIcon, showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { watchInterruptions } from '../kits/interruptions';
import { OnePress, type Press } from '../kits/onePress';
import type { IceCreamFlavor } from '../playGameRules';
import { Grip } from './carry';
import { ParlourControls } from './controls';
import { iceCreamAmbience, iceCreamCritterSpots } from './critters';
import { ParlourArt, VESSELS } from './diorama';
import { ScoopFlight } from './flight';
import { type GestureKind, type ParlourGesture, startGesture, stirAlong } from './gesture';
import {
  applyIceCreamAction,
  copyRecipe,
  FULL_STIRS,
  type IceCreamAction,
  type IceCreamVessel,
  iceCreamHelpMove,
  iceCreamHelpTarget,
  MOST_FLAVORS,
  newIceCreamState,
  nextIceCreamStep,
  orderFor,
} from './rules';
import { FriendVisit } from './visit';

const BACKGROUND = 0x91cdeb;
const EXPOSURE = 0.93;
const MOVED = 8;
const DROP = { bowl: 80, vessel: 58, customer: 85, serve: 65, tap: 24 };
const STIRRED_TURN = 1.5 * Math.PI;
const HINT_SECONDS = 1.8;

const STATUS = translations('activities.iceCreamImmersiveScene.8cd09383f935');
const CAPTIONS = {
  undo: translations('activities.iceCreamImmersiveScene.675036bd3758'),
  wash: translations('activities.iceCreamImmersiveScene.3c6a58504b73'),
  followOrder: translations('activities.iceCreamImmersiveScene.8f01b54656ab'),
  makeUp: translations('activities.iceCreamImmersiveScene.d882977a3f67'),
};

const now = () => performance.now();

export class IceCream extends BaseActivity {
  private model = newIceCreamState();
  /** The child chose a vessel before filling it. */
  private vesselPicked = false;
  private readonly visit = new FriendVisit();

  private art!: ParlourArt;
  private controls!: ParlourControls;
  private hand!: OnePress<string>;
  private gesture: ParlourGesture | null = null;
  private timeNow = 0;
  private hintUntil = 0;
  private spoonTurn = 0;
  private lastHint: string | null = null;
  private announcement!: HTMLElement;
  private flight!: ScoopFlight;
  private moveCritters!: (step: number) => void;

  constructor() {
    super('icecream');
  }

  create(): void {
    this.setup(BACKGROUND);
    this.stage.renderer.toneMappingExposure = EXPOSURE;
    this.art = new ParlourArt(this.stage);
    this.flight = new ScoopFlight(this.art);
    this.gesture = this.lastHint = null;
    this.timeNow = this.hintUntil = this.spoonTurn = 0;
    this.announcement = this.makeStatus();
    this.controls = new ParlourControls(this, this.art);
    this.listen();
    this.sync();
    this.visit.arrive();
    if (this.model.accepted) this.visit.resumeHandoff(this.art, this.model.recipe.vessel);
    this.inviteCritters();
    this.stage.animate((time, step) => this.advance(time, step));
  }

  private listen(): void {
    this.onCleanup(() => this.art.dispose());
    this.hand = new OnePress(this, {
      slop: MOVED,
      find: point => (this.model.accepted ? null : this.controls.at(point)),
      down: press => this.begin(press),
      move: press => this.follow(press),
      up: press => this.end(press),
      cancel: () => this.cancel(),
    });
    watchInterruptions(this, available => available || this.hand.cancel());
  }

  private inviteCritters(): void {
    this.moveCritters = inviteCritters(this, {
      spots: iceCreamCritterSpots(this.stage),
      ambience: iceCreamAmbience(this.stage),
      blocked: () => this.gesture !== null || this.model.accepted || this.flight.flying,
    });
  }

  // Every frame

  private advance(time: number, step: number): void {
    const calm = settings.reducedMotion;
    this.timeNow = time;
    this.moveCritters(step);
    if (this.model.accepted) this.handOver(time, calm);
    else this.visit.wait(this.art, time, step, calm);
    this.flight.advance(time, now(), calm);
    this.poseCounter(time, step, calm);
    this.positionOwnedGrip();
    this.art.updateContacts();
    this.controls.zones.follow();
  }

  private handOver(time: number, calm: boolean): void {
    const frame = this.visit.handOver(this.art, this.model, time, now(), calm);
    if (!frame.finished) return;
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

  // Gestures

  /** False when the press only shows the way. */
  private begin(press: Press<string>): boolean {
    const { target, start } = press;
    this.caption(target);
    const kind = this.gestureAt(target);
    if (!kind) return false;
    const gesture = startGesture(kind, start, this.controls.onScreen('bowl'));
    if (kind === 'scoop') gesture.flavor = target.slice('flavor-'.length) as IceCreamFlavor;
    gesture.grip = this.pickUp(gesture, press);
    this.gesture = gesture;
    this.positionOwnedGrip();
    return true;
  }

  /** What a press begins; null when it only shows the way. */
  private gestureAt(anchor: string): GestureKind | null {
    const { flavors, stirred, transferred, vessel } = this.model.recipe;
    if (anchor.startsWith('flavor-')) {
      if (!transferred && flavors.length < MOST_FLAVORS) return 'scoop';
      this.guide();
      return null;
    }
    if (anchor === 'bowl' || anchor === 'stir') {
      if (flavors.length === 0) this.hint(`flavor-${orderFor(this.model.round)[0]}`);
      if (flavors.length === 0 || transferred) return null;
      return stirred < FULL_STIRS ? 'stir' : 'transfer';
    }
    const isTreat = anchor === 'dessert' || anchor === `vessel-${vessel}`;
    return isTreat && transferred ? 'serve' : 'tap';
  }

  private pickUp({ kind, flavor }: ParlourGesture, { target, start }: Press<string>): Grip | undefined {
    const { art, stage } = this;
    const { flavors, vessel } = this.model.recipe;
    const pressed = art.anchors.get(target)!;
    if (kind === 'serve') {
      const top = art.anchors.get('dessert')!.position.y;
      return new Grip(stage, [art.dessert, art.cones[vessel]], pressed, top, art.layout.ceiling);
    }
    if (kind === 'scoop') art.setHeld(flavor!);
    else if (kind === 'transfer') art.setHeldMixture(flavors);
    else return;
    // The handle points to the middle of the picture.
    art.held.rotation.y = start.x > this.W / 2 ? Math.PI : 0;
    return new Grip(stage, [art.held], pressed, 0, art.layout.ceiling);
  }

  private caption(anchor: string): void {
    const say = (text: TextMap, icon?: CaptionIcon) => showActionCaption(text, icon);
    if (anchor === 'undo') say(CAPTIONS.undo, 'undo');
    if (anchor === 'wash') say(CAPTIONS.wash, 'again');
    if (anchor === 'order') say(this.model.free ? CAPTIONS.followOrder : CAPTIONS.makeUp);
  }

  /** A treat stays on the counter until the finger has moved. */
  private positionOwnedGrip(): void {
    const press = this.hand.current;
    if (!this.gesture?.grip || !press) return;
    const { grip, kind } = this.gesture;
    if (kind !== 'serve' || press.moved) grip.moveTo(press.last.x, press.last.y);
  }

  private follow(press: Press<string>): void {
    const turn = stirAlong(this.gesture!, press, this.controls.onScreen('bowl'));
    // The screen's y runs down, so a turn on the screen is the opposite turn about the upright axis.
    this.art.spoon.rotation.y -= turn;
    this.positionOwnedGrip();
  }

  private end({ target, start, last, moved }: Press<string>): void {
    const { controls } = this;
    const { kind, flavor, stirs } = this.letGo();
    switch (kind) {
      case 'scoop':
        if (!moved || controls.near('bowl', last, DROP.bowl)) this.act({ type: 'add', flavor: flavor! });
        return;
      case 'stir': {
        const count = moved ? stirs : 1;
        for (let stir = 0; stir < count; stir++) this.act({ type: 'stir' });
        if (count > 0) this.spoonTurn = this.art.spoon.rotation.y + STIRRED_TURN;
        else this.hint('bowl');
        return;
      }
      case 'transfer':
        return this.dropMixture(last, moved);
      case 'serve': {
        const given =
          controls.near('customer', last, DROP.customer) || controls.near('serve', last, DROP.serve);
        if (moved && given) return this.serve();
        this.restoreVessels();
        if (!moved) this.guide();
        return;
      }
      case 'tap':
        if (!moved || Math.hypot(last.x - start.x, last.y - start.y) <= DROP.tap) this.tap(target);
    }
  }

  private dropMixture(last: ScreenPoint, moved: boolean): void {
    const distance = (vessel: IceCreamVessel) => this.controls.distance(`vessel-${vessel}`, last);
    const [vessel] = VESSELS.filter(name => distance(name) <= DROP.vessel).sort(
      (a, b) => distance(a) - distance(b),
    );
    if (moved && !vessel) return this.hint(`vessel-${this.model.recipe.vessel}`);
    if (vessel) this.chooseVessel(vessel);
    this.transfer(moved ? this.art.held.position.clone() : null);
  }

  private chooseVessel(vessel: IceCreamVessel): void {
    this.vesselPicked = true;
    this.act({ type: 'vessel', vessel });
  }

  private tap(anchor: string): void {
    const { transferred, stirred } = this.model.recipe;
    if (anchor === 'customer' || anchor === 'serve') return this.serve();
    // Before it is filled, the treat's place is its vessel.
    if (anchor === 'dessert') return this.tap(`vessel-${this.model.recipe.vessel}`);
    if (anchor.startsWith('vessel-')) {
      const vessel = anchor.slice('vessel-'.length) as IceCreamVessel;
      if (transferred) return this.act({ type: 'vessel', vessel });
      this.chooseVessel(vessel);
      if (stirred === FULL_STIRS) this.transfer();
    } else if (anchor.startsWith('topping-')) {
      if (!transferred) return this.guide();
      this.act({ type: 'top', topping: anchor === 'topping-cherry' ? 'cherry' : 'sprinkles' });
    } else if (anchor === 'undo' || anchor === 'wash') {
      this.act({ type: anchor });
    } else if (anchor === 'order') {
      const { free } = this.model;
      this.act({ type: 'mode' });
      if (this.model.free === free) this.guide();
    }
  }

  // Steps of the game

  private transfer(hand: Vector3 | null = null): void {
    const before = this.model;
    this.act({ type: 'transfer' });
    if (before === this.model) return;
    this.flight.start(this.model.recipe.flavors, hand, now(), settings.reducedMotion);
  }

  private act(action: IceCreamAction): void {
    const next = applyIceCreamAction(this.model, action);
    if (next === this.model) return;
    const { type } = action;
    counters.action({ undo: 'undo', wash: 'reset', serve: 'serve' }[type as string] ?? 'place');
    if (!['undo', 'wash', 'mode'].includes(type)) counters.progress();
    if (type === 'wash') this.vesselPicked = false;
    if (type === 'undo' || type === 'wash') this.flight.stop();
    this.model = next;
    this.hintUntil = 0;
    this.lastHint = null;
    this.sync();
    this.announce();
    this.playFor(type);
  }

  private playFor(type: IceCreamAction['type']): void {
    const options = { vary: true, gap: 90 };
    const tone = (frequency: number) => () => playTone(frequency, 0.08);
    if (type === 'stir') playSound('icecream-stir', tone(520 + 60 * this.model.recipe.stirred), options);
    else if (type === 'top') playSound('icecream-topping', tone(750), options);
    else if (type === 'serve') tone(460)();
    else playSound('icecream-scoop', tone(460), options);
  }

  private serve(): void {
    if (nextIceCreamStep(this.model)) {
      counters.retry();
      this.restoreVessels();
      this.art.refuseTreat(this.timeNow);
      return this.guide();
    }
    this.visit.giveTreat(this.art, now());
    this.act({ type: 'serve' });
    playSound('icecream-serve', () => playTone(820, 0.22));
  }

  private guide(): void {
    this.announce();
    this.hint(iceCreamHelpTarget(this.model));
  }

  private announce(): void {
    const phase = this.model.accepted ? 'thanks' : (nextIceCreamStep(this.model) ?? 'ready');
    this.announcement.textContent = this.words(STATUS)[phase];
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

  // For the shell

  override helpMove(): HelpMove | null {
    return iceCreamHelpMove(this.model);
  }

  override getState() {
    const { model, gesture, art, visit } = this;
    const { round, ordersServed, free, accepted } = model;
    return {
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
        pointer: this.hand.current?.pointer,
        kind: gesture.kind,
        flavor: gesture.flavor ?? null,
        stirs: gesture.stirs,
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
      objects: this.controls.zones.state(),
    };
  }
}
