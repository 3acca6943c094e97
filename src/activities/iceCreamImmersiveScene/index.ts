// Serving ice cream by the sea: the child's touches become steps of the game, the parlour is redrawn from the
// resulting state, and the third friend served brings the sticker.

import type Phaser from 'phaser';
import { Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { type TextMap, translations } from '../../i18n';
import { type CaptionIcon, showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import type { AmbientSet } from '../critters/ambience';
import { iceCreamAmbience, iceCreamCritterSpots } from '../critters/spots';
import { bindCritterTaps, CritterVisits, controlRects } from '../critters/visits';
import { fingerWay } from '../kits/underFinger';
import type { IceCreamFlavor } from '../playGameRules';
import { type GrabFrame, grabPose } from './carry';
import { hintScale, ParlourArt, VESSELS } from './diorama';
import {
  applyIceCreamAction,
  copyRecipe,
  FULL_STIRS,
  handoffFrame,
  hasWrongFlavor,
  type IceCreamAction,
  type IceCreamVessel,
  iceCreamHelpTarget,
  MOST_FLAVORS,
  newIceCreamState,
  nextIceCreamStep,
  orderFor,
} from './rules';

const BACKGROUND = 0x91cdeb;
const EXPOSURE = 0.93;
const MOVED = 8;
const STIR = { nearest: 12, farthest: 110, longestStep: 1.4, arc: 1.35 * Math.PI, turn: 1.5 * Math.PI };
const DROP = { bowl: 80, vessel: 58, customer: 85, serve: 65, tap: 24 };
const FLIGHT_MS = { calm: 120, dragged: 320, tapped: 680 };
const HINT_SECONDS = 1.8;
const ARRIVAL = { seconds: 0.55, distance: 4 };
const DEPARTURE_DISTANCE = 5;
const CEILING = { landscape: 7.97, portrait: 9.17 };
const ZONES: Record<string, [width: number, height: number]> = {
  bowl: [72, 66],
  dessert: [72, 76],
  customer: [70, 90],
};
const ZONE = [48, 48] as const;

const STATUS = translations('activities.iceCreamImmersiveScene.8cd09383f935');
const CAPTIONS = {
  undo: translations('activities.iceCreamImmersiveScene.675036bd3758'),
  wash: translations('activities.iceCreamImmersiveScene.3c6a58504b73'),
  followOrder: translations('activities.iceCreamImmersiveScene.8f01b54656ab'),
  makeUp: translations('activities.iceCreamImmersiveScene.d882977a3f67'),
};

interface ScreenPoint {
  x: number;
  y: number;
}

/** The one gesture in progress; it belongs to the pointer that began it. */
interface ParlourGesture {
  owner: number;
  kind: 'tap' | 'scoop' | 'stir' | 'transfer' | 'serve';
  target: string;
  flavor?: IceCreamFlavor;
  start: ScreenPoint;
  last: ScreenPoint;
  moved: boolean;
  /** The last angle of the pointer round the bowl, the way it went round, and the whole stirs that makes. */
  angle: number;
  arc: number;
  stirs: number;
  grab?: GrabFrame;
}

interface ScoopFlight {
  from: Vector3;
  to: Vector3;
  started: number;
  duration: number;
}

const now = () => performance.now();
const zoneName = (anchor: string) => `icecream-${anchor === 'dessert' ? 'cone' : anchor}`;

export class IceCream extends BaseActivity {
  private model = newIceCreamState();
  private vesselPicked = false;
  private handoffStartedAt = 0;
  private handoffCompletedAt: number | null = null;
  private handoffProgress = 0;
  private handoffStart = new Vector3();
  private handoffStartScale = 1;

  private art!: ParlourArt;
  private proxies = new Map<string, Phaser.GameObjects.Zone>();
  private gesture: ParlourGesture | null = null;
  private timeNow = 0;
  private hintUntil = 0;
  private spoonTurn = 0;
  private arrivalTime = 0;
  private lastHint: string | null = null;
  private announcement!: HTMLElement;
  private cancellations: { pointer: number; owner: number | null; holding: boolean }[] = [];
  private flight: ScoopFlight | null = null;
  private landedAt = -1;
  private critters!: CritterVisits;
  private ambience!: AmbientSet;

  constructor() {
    super('icecream');
  }

  create(): void {
    this.setup(BACKGROUND);
    this.stage.renderer.toneMappingExposure = EXPOSURE;
    this.completed = this.model.rewarded;
    this.art = new ParlourArt(this.stage);
    this.gesture = this.flight = this.lastHint = null;
    this.timeNow = this.hintUntil = this.spoonTurn = this.arrivalTime = 0;
    this.landedAt = -1;
    this.cancellations = [];
    this.announcement = this.makeStatus();
    this.listen();
    this.sync();
    if (this.model.accepted) {
      this.handoffStart.copy(this.art.handoffPosition(this.model.recipe.vessel));
      this.handoffStartScale = 1;
    }
    this.project();
    this.inviteCritters();
    this.stage.animate((time, step) => this.advance(time, step));
  }

  private makeStatus(): HTMLElement {
    const status = document.createElement('div');
    status.className = 'visually-hidden';
    status.setAttribute('role', 'status');
    status.setAttribute('aria-live', 'polite');
    this.game.canvas.parentElement?.append(status);
    return status;
  }

  private listen(): void {
    this.proxies.clear();
    for (const anchor of this.art.anchors.keys()) {
      const [width, height] = ZONES[anchor] ?? ZONE;
      const zone = this.add.zone(0, 0, width, height).setName(zoneName(anchor));
      zone.setInteractive({ useHandCursor: true });
      zone.on('pointerdown', (pointer: Phaser.Input.Pointer) => this.begin(anchor, pointer));
      this.proxies.set(anchor, zone);
    }
    this.input.on('pointermove', this.move, this);
    this.input.on('pointerup', (pointer: Phaser.Input.Pointer) => this.end(pointer, false));
    this.input.on('pointerupoutside', (pointer: Phaser.Input.Pointer) => this.end(pointer, true));
    const cancel = () => this.cancel();
    const cancelWhenHidden = () => document.hidden && this.cancel();
    this.game.events.on('blur', cancel);
    document.addEventListener('visibilitychange', cancelWhenHidden);
    this.onCleanup(() => {
      this.cancel();
      this.game.events.off('blur', cancel);
      document.removeEventListener('visibilitychange', cancelWhenHidden);
      this.announcement.remove();
      this.art.dispose();
    });
  }

  private inviteCritters(): void {
    this.critters = new CritterVisits(
      {
        stage: this.stage,
        W: this.W,
        H: this.H,
        controls: () => controlRects(this),
        blocked: () => this.gesture !== null || this.model.accepted || this.flight !== null,
        reducedMotion: () => settings.reducedMotion,
      },
      iceCreamCritterSpots(this.stage),
    );
    this.ambience = iceCreamAmbience(this.stage);
    bindCritterTaps(this, this.critters);
    this.onCleanup(() => this.critters.dispose());
  }

  // Every frame

  private advance(time: number, step: number): void {
    const calm = settings.reducedMotion;
    this.timeNow = time;
    this.arrivalTime += step;
    this.critters.update(step);
    this.ambience.update(step, calm);
    if (this.model.accepted) this.handOver(time, calm);
    else this.receiveFriend(time, calm);
    this.advanceFlight();
    this.poseTreat(time, step, calm);
    this.positionOwnedGrip();
    this.art.updateContacts();
    this.project();
  }

  private receiveFriend(time: number, calm: boolean): void {
    const { customer, recipe, places, heart } = this.art;
    const away = calm ? 0 : Math.max(0, 1 - this.arrivalTime / ARRIVAL.seconds) * ARRIVAL.distance;
    recipe.visible = true;
    heart.visible = false;
    customer.position.x = places.customer[0] + away;
    this.art.poseCustomer(time, this.arrivalTime < ARRIVAL.seconds, calm);
  }

  private handOver(time: number, calm: boolean): void {
    const { art } = this;
    const { vessel } = this.model.recipe;
    const frame = handoffFrame(this.model, this.handoffStartedAt, now(), calm);
    this.handoffProgress = frame.progress;
    art.recipe.visible = false;
    art.customer.position.x = art.places.customer[0] - frame.departure * DEPARTURE_DISTANCE;
    art.poseCustomer(time, frame.departure > 0, calm);

    const eased = 1 - (1 - frame.travel) ** 3;
    art.dessert.position.lerpVectors(this.handoffStart, art.handoffPosition(vessel), eased);
    art.dessert.scale.setScalar(this.handoffStartScale + (1 - this.handoffStartScale) * eased);
    art.cones[vessel].position.copy(art.dessert.position);
    art.cones[vessel].scale.copy(art.dessert.scale);
    art.heart.visible = frame.reaction;
    art.heart.position.x = art.customer.position.x;
    art.heart.scale.setScalar(calm ? 1 : 0.7 + 0.3 * Math.sin(Math.min(1, frame.progress) * Math.PI));
    if (!frame.finished) return;

    this.model = frame.state;
    this.vesselPicked = false;
    this.handoffCompletedAt = now();
    this.arrivalTime = 0;
    art.heart.visible = false;
    this.restoreVessels();
    this.sync();
    this.receiveFriend(time, calm);
    if (frame.reward) this.win('icecream');
  }

  private advanceFlight(): void {
    const { flight, art } = this;
    if (!flight) return;
    flight.to.copy(art.scoopLanding());
    const part = (now() - flight.started) / flight.duration;
    art.poseFlight(flight.from, flight.to, part);
    if (part < 1) return;
    this.flight = null;
    this.landedAt = this.timeNow;
    playTone(640, 0.08);
  }

  private poseTreat(time: number, step: number, calm: boolean): void {
    const { art, model } = this;
    const { vessel, transferred, stirred } = model.recipe;
    if (art.dessertTop && !this.flight) {
      const sinceLanding = Math.min(1, (time - this.landedAt) / 0.3);
      const bounce = calm || this.landedAt < 0 ? 0 : Math.max(0, Math.sin(sinceLanding * Math.PI));
      art.dessertTop.scale.setScalar(1 + 0.12 * bounce);
    }
    const offered =
      !model.accepted && !transferred && stirred === FULL_STIRS && nextIceCreamStep(model) === 'transfer';
    art.showChoice(vessel, offered, transferred || this.vesselPicked, transferred, time, calm);
    if (this.gesture?.kind !== 'stir') {
      art.spoon.rotation.y += (this.spoonTurn - art.spoon.rotation.y) * Math.min(1, 10 * step);
    }
    art.hint.visible = this.hintUntil > time;
    if (art.hint.visible && !calm && this.lastHint) {
      art.hint.scale.setScalar(hintScale(this.lastHint) * (1 + 0.06 * Math.sin(5 * time)));
    }
  }

  // Gestures

  private point(pointer: Phaser.Input.Pointer): ScreenPoint {
    const { x, y } = this.cameras.main.getWorldPoint(pointer.x, pointer.y);
    return { x, y };
  }

  private anchorOnScreen(anchor: string) {
    return this.stage.project(this.art.anchors.get(anchor)!);
  }

  private begin(anchor: string, pointer: Phaser.Input.Pointer): void {
    if (this.model.accepted || this.gesture || !this.anchorOnScreen(anchor).visible) return;
    this.caption(anchor);
    const start = this.point(pointer);
    const bowl = this.anchorOnScreen('bowl');
    const gesture: ParlourGesture = {
      owner: pointer.id,
      kind: 'tap',
      target: anchor,
      start,
      last: start,
      moved: false,
      angle: Math.atan2(start.y - bowl.y, start.x - bowl.x),
      arc: 0,
      stirs: 0,
    };
    if (!this.chooseKind(gesture)) return;
    this.gesture = gesture;
    if (gesture.kind === 'scoop' || gesture.kind === 'transfer') {
      // The handle points to the middle of the picture.
      this.art.held.rotation.y = start.x > this.W / 2 ? Math.PI : 0;
    }
    if (['scoop', 'transfer', 'serve'].includes(gesture.kind)) {
      gesture.grab = this.grab(anchor, gesture.kind === 'serve');
      this.positionOwnedGrip();
    }
  }

  /** What the press begins; false when it only shows the way. */
  private chooseKind(gesture: ParlourGesture): boolean {
    const { flavors, stirred, transferred, vessel } = this.model.recipe;
    const { target } = gesture;
    if (target.startsWith('flavor-')) {
      if (transferred || flavors.length === MOST_FLAVORS) {
        this.guide();
        return false;
      }
      gesture.kind = 'scoop';
      gesture.flavor = target.slice('flavor-'.length) as IceCreamFlavor;
      this.art.setHeld(gesture.flavor);
    } else if (target === 'bowl' || target === 'stir') {
      if (flavors.length === 0) this.hint(`flavor-${orderFor(this.model.round)[0]}`);
      if (flavors.length === 0 || transferred) return false;
      gesture.kind = stirred < FULL_STIRS ? 'stir' : 'transfer';
      if (gesture.kind === 'transfer') this.art.setHeldMixture(flavors);
    } else if (target === 'dessert' || target === `vessel-${vessel}`) {
      if (transferred) gesture.kind = 'serve';
      else gesture.target = `vessel-${vessel}`;
    }
    return true;
  }

  private caption(anchor: string): void {
    const say = (text: TextMap, icon?: CaptionIcon) => showActionCaption(text, icon);
    if (anchor === 'undo') say(CAPTIONS.undo, 'undo');
    if (anchor === 'wash') say(CAPTIONS.wash, 'again');
    if (anchor === 'order') say(this.model.free ? CAPTIONS.followOrder : CAPTIONS.makeUp);
  }

  private grab(anchor: string, treat: boolean): GrabFrame {
    const { art, stage } = this;
    const { camera } = stage;
    const carried = treat ? art.dessert : art.held;
    const scale = carried.scale.x;
    const pressed = art.anchors.get(anchor)!.getWorldPosition(new Vector3());
    const depth = pressed.sub(camera.position).dot(camera.getWorldDirection(new Vector3()));
    const things = treat ? [art.dessert, art.cones[this.model.recipe.vessel]] : [art.held];
    art.lift(things);
    return {
      referenceDepth: Math.max(4, depth),
      baseScale: scale,
      gripHeight: treat ? art.anchors.get('dessert')!.position.y : 0,
      ...art.reach(things, carried.getWorldPosition(new Vector3()), scale),
    };
  }

  private positionOwnedGrip(): void {
    const { gesture, art, stage } = this;
    if (!gesture?.grab || (gesture.kind === 'serve' && !gesture.moved)) return;
    const way = fingerWay(stage, gesture.last.x, gesture.last.y);
    const ceiling = art.places.landscape ? CEILING.landscape : CEILING.portrait;
    const { position, scale } = grabPose(stage.camera.position, way, gesture.grab, ceiling);
    const carried =
      gesture.kind === 'serve' ? [art.dessert, art.cones[this.model.recipe.vessel]] : [art.held];
    for (const thing of carried) {
      thing.position.copy(position);
      thing.scale.setScalar(scale);
    }
  }

  private move(pointer: Phaser.Input.Pointer): void {
    const { gesture } = this;
    if (!gesture || pointer.id !== gesture.owner) return;
    const { x, y } = this.point(pointer);
    gesture.last = { x, y };
    gesture.moved ||= Math.hypot(x - gesture.start.x, y - gesture.start.y) > MOVED;
    this.positionOwnedGrip();
    if (gesture.kind === 'stir' && gesture.moved) this.stir(gesture);
  }

  private stir(gesture: ParlourGesture): void {
    const bowl = this.anchorOnScreen('bowl');
    const [x, y] = [gesture.last.x - bowl.x, gesture.last.y - bowl.y];
    const distance = Math.hypot(x, y);
    if (distance < STIR.nearest || distance > STIR.farthest) return;
    const angle = Math.atan2(y, x);
    const turn = Math.atan2(Math.sin(angle - gesture.angle), Math.cos(angle - gesture.angle));
    gesture.angle = angle;
    if (Math.abs(turn) >= STIR.longestStep) return;
    gesture.arc += Math.abs(turn);
    gesture.stirs = Math.min(FULL_STIRS, Math.floor(gesture.arc / STIR.arc));
    // The screen's y runs down, so a turn on the screen is the opposite turn about the upright axis.
    this.art.spoon.rotation.y -= turn;
  }

  private end(pointer: Phaser.Input.Pointer, outside: boolean): void {
    const { gesture } = this;
    if (pointer.wasCanceled) {
      const owner = gesture?.owner ?? null;
      if (owner === pointer.id) this.cancel();
      const entry = { pointer: pointer.id, owner, holding: this.gesture !== null };
      this.cancellations = [...this.cancellations.slice(-7), entry];
      return;
    }
    if (!gesture || pointer.id !== gesture.owner) return;
    if (outside) return this.cancel();
    gesture.last = this.point(pointer);
    this.positionOwnedGrip();
    this.letGo();
    this.finish(gesture);
  }

  private finish({ kind, target, flavor, start, last, moved, stirs }: ParlourGesture): void {
    switch (kind) {
      case 'scoop':
        if (!moved || this.near('bowl', last, DROP.bowl)) this.act({ type: 'add', flavor: flavor! });
        return;
      case 'stir': {
        const count = moved ? stirs : 1;
        for (let stir = 0; stir < count; stir++) this.act({ type: 'stir' });
        if (count > 0) this.spoonTurn = this.art.spoon.rotation.y + STIR.turn;
        else this.hint('bowl');
        return;
      }
      case 'transfer':
        return this.dropMixture(last, moved);
      case 'serve':
        if (moved && (this.near('customer', last, DROP.customer) || this.near('serve', last, DROP.serve))) {
          return this.serve();
        }
        this.restoreVessels();
        if (!moved) this.guide();
        return;
      case 'tap':
        if (!moved || Math.hypot(last.x - start.x, last.y - start.y) <= DROP.tap) this.tap(target);
    }
  }

  private dropMixture(last: ScreenPoint, moved: boolean): void {
    const vessel = VESSELS.find(name => this.near(`vessel-${name}`, last, DROP.vessel));
    if (moved && !vessel) return this.hint(`vessel-${this.model.recipe.vessel}`);
    if (vessel) this.chooseVessel(vessel);
    this.transfer(moved ? this.art.held.position.clone() : undefined);
  }

  private chooseVessel(vessel: IceCreamVessel): void {
    this.vesselPicked = true;
    this.act({ type: 'vessel', vessel });
  }

  private near(anchor: string, point: ScreenPoint, radius: number): boolean {
    const { x, y, visible } = this.anchorOnScreen(anchor);
    return visible && Math.hypot(x - point.x, y - point.y) <= radius;
  }

  private tap(anchor: string): void {
    const { transferred, stirred } = this.model.recipe;
    if (anchor === 'customer' || anchor === 'serve') return this.serve();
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

  private transfer(from?: Vector3): void {
    const before = this.model;
    this.act({ type: 'transfer' });
    if (before === this.model) return;
    this.art.startFlight(this.model.recipe.flavors);
    const bowl = this.art.anchors.get('bowl')!.getWorldPosition(new Vector3());
    bowl.y += 0.35;
    const duration = settings.reducedMotion ? FLIGHT_MS.calm : from ? FLIGHT_MS.dragged : FLIGHT_MS.tapped;
    this.flight = { from: from ?? bowl, to: this.art.scoopLanding(), started: now(), duration };
    this.art.poseFlight(this.flight.from, this.flight.to, 0);
  }

  private act(action: IceCreamAction): void {
    const next = applyIceCreamAction(this.model, action);
    if (next === this.model) return;
    const { type } = action;
    counters.action({ undo: 'undo', wash: 'reset', serve: 'serve' }[type as string] ?? 'place');
    if (!['undo', 'wash', 'mode'].includes(type)) counters.progress();
    if (type === 'wash') this.vesselPicked = false;
    if ((type === 'undo' || type === 'wash') && this.flight) {
      this.flight = null;
      this.art.flyer.visible = false;
    }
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
      return this.guide();
    }
    this.handoffStart.copy(this.art.dessert.position);
    this.handoffStartScale = this.art.dessert.scale.x;
    this.handoffStartedAt = now();
    this.handoffCompletedAt = null;
    this.handoffProgress = 0;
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
    const { art } = this;
    const { vessel, transferred } = this.model.recipe;
    for (const name of VESSELS) {
      art.cones[name].position.set(...art.places.vessels[name]);
      art.cones[name].scale.setScalar(name === vessel || !transferred ? 1 : 0.92);
    }
    art.dessert.position.set(...art.places.vessels[vessel]);
    art.dessert.scale.setScalar(1);
  }

  private letGo(): void {
    this.gesture = null;
    this.art.held.visible = false;
    this.art.putDown();
  }

  private cancel(): void {
    this.letGo();
    if (!this.model.accepted) this.restoreVessels();
  }

  private sync(): void {
    this.art.sync(this.model);
    const { recipe, round, free } = this.model;
    const { flavors, stirred, topping, vessel } = recipe;
    this.proxies.get('dessert')?.setData({ scoops: flavors.length, stirred, topping, vessel });
    this.proxies.get('order')?.setData({ order: orderFor(round), free });
  }

  private project(): void {
    for (const [anchor, zone] of this.proxies) {
      const { x, y, visible } = this.anchorOnScreen(anchor);
      zone.setPosition(x, y);
      zone.input!.enabled = visible;
    }
  }

  // For the shell

  override helpMove(): HelpMove | null {
    const { recipe, round, free, accepted } = this.model;
    const { flavors, stirred, vessel, transferred, topping } = recipe;
    if (accepted) return null;
    const order = orderFor(round);
    if (!free && hasWrongFlavor(flavors, order)) return { from: 'icecream-wash' };
    const missing = free ? flavors.length === 0 && order[0] : order.find(flavor => !flavors.includes(flavor));
    if (missing && !transferred) return { from: `icecream-flavor-${missing}`, to: 'icecream-bowl' };
    if (stirred < FULL_STIRS) return { from: 'icecream-bowl', gesture: 'turn' };
    if (!transferred) return { from: 'icecream-bowl', to: `icecream-vessel-${vessel}` };
    if (!topping) return { from: 'icecream-topping-cherry' };
    return { from: 'icecream-cone', to: 'icecream-customer' };
  }

  override getState() {
    const { model, gesture, art, handoffStart } = this;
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
        pointer: gesture.owner,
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
      handoffStart: handoffStart.toArray(),
      handoff: {
        startedAt: this.handoffStartedAt,
        completedAt: this.handoffCompletedAt,
        progress: this.handoffProgress,
      },
      feet: art.footContacts(),
      historyLength: model.history.length,
      hint: this.lastHint,
      cancellations: this.cancellations.map(entry => ({ ...entry })),
      objects: [...this.proxies.values()].map(({ name, x, y, width, height, input }) => ({
        name,
        x,
        y,
        width,
        height,
        visible: input!.enabled,
      })),
    };
  }
}
