// The bubble nursery: the child blows a bubble around each sea friend and brings it to the shelter of its kind. Six
// friends at home bring the sticker.

import type { Object3D } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTapSound, playTone, type StopSound } from '../../core/sound';
import { translations } from '../../i18n';
import type { ScreenPoint } from '../ActivityStage';
import { showActionCaption } from '../actionCaption';
import { deliverFriend, newFriendWave, type SeaFriend, wrapFriend } from '../adventureRules';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { Bounces } from '../kits/bounce';
import { applyCarryPose, beginCarry, type CarryGrip, carryPoseAt, restoreCarry } from '../kits/carry';
import type { ControlZones } from '../kits/controlZones';
import { AvailabilityTracker, watchInterruptions } from '../kits/interruptions';
import { OnePress, type Press } from '../kits/onePress';
import { ActionClock } from '../kits/playClock';
import { FRIEND_NAMES, friendReach, REPLAY_NAME, reefControls, SHELTER_NAMES, WAND_NAME } from './controls';
import { bubblesAmbience, bubblesCritterSpots } from './critters';
import { HandCue } from './cue';
import { ReefArt } from './diorama';
import { type ReefLayout, reefLayout } from './layout';
import { distanceToStroke, nearestDrop } from './reach';
import { type Moment, Swimmer } from './Swimmer';
import { homeSeat } from './swimming';
import { WATER } from './water';

const { max, min } = Math;
/** How far a press may travel and still be a tap, in layout pixels. */
const TAP = { friend: 12, other: 14 };
/** From here on a finger brushes with the wand. */
const BRUSHES = 6;
/** A carried thing stays this far inside the screen. */
const INSIDE = { side: 22, top: 66, bottom: 28 };
/** How near a finger must come, in layout pixels and as a part of the zone's width. */
const NEAR = { brush: [32, 0.53], drop: [38, 0.55] } as const;
const DROPS = { colour: 0xd9fbff, count: 8 };

const WORDS = translations('activities.bubblesImmersiveScene.77fe1b5662f0');
const CAPTIONS = {
  again: translations('activities.bubblesImmersiveScene.b021fc6a0fa3'),
  wand: translations('activities.bubblesImmersiveScene.abe95ec8dd60'),
};

type Outcome =
  | 'arrival'
  | 'wand-selected'
  | 'needs-wand'
  | 'wrapped'
  | 'bubble-selected'
  | 'rescued'
  | 'wrong-home'
  | 'returned'
  | 'cancelled'
  | 'complete'
  | 'replay';

export class Bubbles extends BaseActivity {
  private wave = 0;
  private friends: SeaFriend[] = newFriendWave(0);
  private outcome: Outcome = 'arrival';
  private mistakes = 0;
  private readonly interruptions = new AvailabilityTracker();

  private layout!: ReefLayout;
  private art!: ReefArt;
  private swimmers!: Swimmer[];
  private zones!: ControlZones;
  private hand!: OnePress<string>;
  private clock!: ActionClock;
  private cue!: HandCue;
  private moveCritters!: (step: number) => void;
  private bounces!: Bounces;
  private elapsed = 0;
  /** The child has pressed something and needs no showing. */
  private cueDone = false;
  private armed = false;
  private selected: number | null = null;
  /** What hangs under the finger. */
  private held: { thing: Object3D; grip: CarryGrip } | null = null;
  /** Where the wand was when it was last seen to move. */
  private brushedAt: ScreenPoint = { x: 0, y: 0 };
  /** The shelter that refused a friend last, and when. */
  private refusal: { kind: number; at: number } | null = null;
  private stopNote?: StopSound;

  constructor() {
    super('bubbles');
  }

  create(): void {
    this.setup(WATER);
    this.elapsed = 0;
    this.cueDone = this.armed = false;
    this.selected = this.held = this.refusal = null;
    this.clock = new ActionClock();
    this.bounces = new Bounces();
    this.layout = reefLayout(this.W / this.H, this.wave);
    this.stage.setPerspective({ ...this.layout.camera, near: 0.1, far: 180, shadowSpan: 24 });
    this.art = new ReefArt(this.stage, this.layout);
    this.swimmers = this.friends.map(
      ({ kind }, index) => new Swimmer(this.art.creature(kind), this.layout.friends[index], index),
    );
    this.addControls();
    this.cue = new HandCue(this);
    this.listen();
    this.say(this.completed ? 'done' : 'help');
    this.advance(0);
    this.stage.animate((_, step) => this.available && this.advance(step));
  }

  private addControls(): void {
    const playing = () => this.available && !this.completed;
    this.zones = reefControls(
      this,
      this.art,
      this.swimmers.map(({ art }) => art.root),
      {
        friend: index => playing() && !this.friends[index].home && !this.swimmers[index].travelling,
        shelters: playing,
        wand: playing,
        replay: () => this.available && this.completed,
      },
    );
  }

  private listen(): void {
    this.hand = new OnePress<string>(this, {
      slop: TAP.other,
      find: point => this.zones.at(point)?.name,
      down: press => this.press(press),
      move: press => this.brush(press),
      up: press => this.release(press),
      cancel: () => this.cancel(),
    });
    this.moveCritters = inviteCritters(this, {
      spots: bubblesCritterSpots(this.stage, this.layout),
      ambience: bubblesAmbience(this.stage),
      blocked: () => !this.available || this.hand.current !== null || this.selected !== null,
    });
    watchInterruptions(this, available => this.interrupt(available), this.interruptions);
    this.onCleanup(() => this.stopNote?.());
  }

  private get available(): boolean {
    return !this.interruptions.unavailable;
  }

  private moment(step = 0): Moment {
    const { elapsed: time, stage } = this;
    const now = this.clock.now(performance.now());
    return { now, time, step, calm: settings.reducedMotion, camera: stage.camera };
  }

  private interrupt(available: boolean): void {
    const now = performance.now();
    if (available) return this.clock.resume(now);
    this.clock.pause(now);
    this.hand.cancel();
    this.cancel();
    this.stopNote?.();
    this.zones.follow();
    this.cue.hide();
  }

  private say(name: keyof (typeof WORDS)['en']): void {
    this.game.canvas.ariaLabel = this.words(WORDS)[name];
  }

  /** One tone at a time. */
  private note(frequency: number, seconds: number): void {
    this.stopNote?.();
    this.stopNote = playTone(frequency, seconds);
  }

  // Every frame

  private advance(step: number): void {
    this.elapsed += step;
    this.moveCritters(step);
    this.carry();
    this.moveFriends(this.moment(step));
    this.showTools();
    this.bounces.update(this.elapsed, settings.reducedMotion);
    this.zones.follow();
    this.showCue();
    const arrived = this.won && !this.swimmers.some(friend => friend.travelling);
    if (arrived && !this.completed) this.finishWave();
  }

  private carry(): void {
    const { held, hand, stage } = this;
    if (!held || !hand.current) return;
    const { x, y } = this.insideScreen(hand.current.last);
    applyCarryPose(held.thing, carryPoseAt(stage, x, y, held.grip), { facing: true });
  }

  private moveFriends(moment: Moment): void {
    const { friends, layout, swimmers } = this;
    friends.forEach((friend, index) => {
      const swimmer = swimmers[index];
      const { root } = swimmer.art;
      const seat = homeSeat(layout.homes[friend.kind], friends, index);
      const arrived = swimmer.swim(friend, seat, root === this.held?.thing, moment);
      swimmer.choose(index === this.selected);
      this.zones.get(FRIEND_NAMES[index])!.reach = friendReach(root.scale.x, friend.bubbled);
      if (!arrived || !friend.home) return;
      this.popAt(root, DROPS.colour, DROPS.count);
      this.bounces.start(this.art.homes[friend.kind].root, this.elapsed);
    });
  }

  private showTools(): void {
    const { art, refusal, selected, armed, completed, outcome, cueDone } = this;
    const now = this.clock.now(performance.now());
    art.homes.forEach((_, kind) => {
      const refusedFor = refusal?.kind === kind ? now - refusal.at : Number.POSITIVE_INFINITY;
      art.showShelter(kind, refusedFor, selected !== null);
    });
    art.showWand(completed, armed || outcome === 'needs-wand' || !cueDone, armed);
  }

  private showCue(): void {
    const next = this.friends.findIndex(({ home }) => !home);
    if (this.cueDone || next < 0) return this.cue.hide();
    const names = [WAND_NAME, FRIEND_NAMES[next], SHELTER_NAMES[this.friends[next].kind]];
    const way = names.map(name => this.zones.get(name)!.zone);
    this.cue.show(this.elapsed, way, settings.reducedMotion);
  }

  protected override get won(): boolean {
    return this.friends.every(({ home }) => home);
  }

  private finishWave(): void {
    this.win();
    this.outcome = 'complete';
    this.say('done');
  }

  // The child's hand

  private pickUp(thing: Object3D, { x, y }: ScreenPoint): void {
    this.held = { thing, grip: beginCarry(this.stage, thing, x, y) };
  }

  private putBack(): void {
    if (this.held) restoreCarry(this.held.thing, this.held.grip);
    this.held = null;
  }

  private insideScreen({ x, y }: ScreenPoint): ScreenPoint {
    return {
      x: min(this.W - INSIDE.side, max(INSIDE.side, x)),
      y: min(this.H - INSIDE.bottom, max(INSIDE.top, y)),
    };
  }

  private press({ target, start }: Press<string>): void {
    this.cueDone = true;
    this.answer(target);
    const friend = FRIEND_NAMES.indexOf(target);
    if (target === REPLAY_NAME) showActionCaption(CAPTIONS.again, 'again');
    else if (target === WAND_NAME) {
      showActionCaption(CAPTIONS.wand);
      this.pickUp(this.art.wand.root, start);
      this.brushedAt = start;
      this.selected = null;
      this.armed = true;
      this.say('selected');
    } else if (this.friends[friend]?.bubbled) {
      this.pickUp(this.swimmers[friend].art.root, start);
      this.selected = friend;
      this.say('carry');
    } else if (friend >= 0) this.selected = null;
  }

  /** What the finger touches gives way a little; the wand follows it at once. */
  private answer(target: string): void {
    playTapSound();
    const thing =
      this.swimmers[FRIEND_NAMES.indexOf(target)]?.art.body ??
      this.art.homes[SHELTER_NAMES.indexOf(target)]?.root ??
      (target === REPLAY_NAME ? this.art.replay : undefined);
    if (thing) this.bounces.start(thing, this.elapsed);
  }

  /** One stroke of the wand can wrap several friends. */
  private brush({ target, travel, last }: Press<string>): void {
    if (target !== WAND_NAME || travel < BRUSHES) return;
    const [from, to] = [this.brushedAt, this.insideScreen(last)];
    this.brushedAt = to;
    FRIEND_NAMES.forEach((name, index) => {
      const { zone } = this.zones.get(name)!;
      const [least, part] = NEAR.brush;
      const near = distanceToStroke(zone, from, to) <= max(least, part * zone.width);
      if (near && zone.input!.enabled) this.wrap(index);
    });
  }

  private release(press: Press<string>): void {
    const { target, travel } = press;
    const tapped = travel < TAP.other;
    const friend = FRIEND_NAMES.indexOf(target);
    if (target === REPLAY_NAME) return tapped ? this.startNextWave() : undefined;
    if (target === WAND_NAME) return this.putWandDown();
    if (friend < 0) {
      if (tapped && this.selected !== null) this.deliver(this.selected, SHELTER_NAMES.indexOf(target));
    } else if (this.held) this.releaseBubble(friend, press);
    else this.touchBare(friend, tapped);
  }

  private putWandDown(): void {
    this.putBack();
    this.armed = true;
    this.outcome = 'wand-selected';
    this.say('selected');
  }

  private touchBare(friend: number, tapped: boolean): void {
    if (this.armed && tapped) {
      this.wrap(friend);
      this.armed = this.friends.some(({ bubbled, home }) => !bubbled && !home);
      return;
    }
    this.outcome = 'needs-wand';
    this.say('wand');
  }

  /** A tap chooses the bubble, a drop brings it to where it was dropped. */
  private releaseBubble(friend: number, { travel, last }: Press<string>): void {
    if (travel < TAP.friend) {
      this.putBack();
      this.outcome = 'bubble-selected';
      this.say('carry');
      return;
    }
    this.held = null;
    const { x, y } = this.insideScreen(last);
    const [least, part] = NEAR.drop;
    const shelters = SHELTER_NAMES.map(name => {
      const { zone } = this.zones.get(name)!;
      return { x: zone.x, y: zone.y, radius: max(least, part * zone.width), enabled: zone.input!.enabled };
    });
    this.deliver(friend, nearestDrop(x, y, shelters));
  }

  /** Whatever the child was about is undone: nothing is lost. */
  private cancel(): void {
    this.putBack();
    this.selected = null;
    this.armed = false;
    this.outcome = 'cancelled';
    this.say(this.completed ? 'done' : 'cancelled');
  }

  // What the moves do

  private wrap(index: number): void {
    const friends = wrapFriend(this.friends, index);
    if (friends === this.friends) return;
    this.friends = friends;
    counters.action('place');
    counters.progress();
    this.outcome = 'wrapped';
    this.say('carry');
    this.note(530 + 90 * friends[index].kind, 0.12);
    playSound('underwater-bubbles', undefined, { vary: true, gap: 120 });
  }

  private deliver(index: number, shelter: number): void {
    const friends = deliverFriend(this.friends, index, shelter);
    this.selected = null;
    if (friends === this.friends) return this.sendBack(index, shelter);
    this.friends = friends;
    counters.action('place');
    counters.progress();
    this.outcome = 'rescued';
    this.say('home');
    const { now, calm } = this.moment();
    this.swimmers[index].travel(homeSeat(this.layout.homes[shelter], friends, index), true, now, calm);
    this.note(660 + 50 * friends.filter(({ home }) => home).length, 0.16);
    playSound('bubble-pop', undefined, { vary: true, gap: 80 });
  }

  private sendBack(index: number, shelter: number): void {
    const moment = this.moment();
    counters.retry();
    this.mistakes++;
    this.outcome = shelter < 0 ? 'returned' : 'wrong-home';
    this.say(shelter < 0 ? 'cancelled' : 'wrong');
    if (shelter >= 0) this.refusal = { kind: shelter, at: moment.now };
    this.swimmers[index].travelBack(moment);
    this.note(340, 0.09);
  }

  private startNextWave(): void {
    counters.replay();
    this.wave++;
    this.friends = newFriendWave(this.wave);
    this.completed = false;
    this.outcome = 'replay';
    this.mistakes = 0;
    this.restart();
  }

  // For the shell

  override helpMove(): HelpMove | null {
    if (this.completed) return { from: REPLAY_NAME };
    const { friends, selected } = this;
    if (selected !== null && !friends[selected].home) return { from: SHELTER_NAMES[friends[selected].kind] };
    const next = FRIEND_NAMES.findIndex(name => this.zones.get(name)!.zone.input!.enabled);
    if (next < 0) return null;
    const { bubbled, kind } = friends[next];
    if (bubbled) return { from: FRIEND_NAMES[next], to: SHELTER_NAMES[kind] };
    return this.armed ? { from: FRIEND_NAMES[next] } : { from: WAND_NAME, to: FRIEND_NAMES[next] };
  }

  private get phase(): string {
    if (this.completed) return 'won';
    const target = this.hand.current?.target;
    if (target) return `holding-${this.kindOf(target)}`;
    if (this.swimmers.some(({ travelling }) => travelling)) return 'swimming-home';
    return this.selected === null ? 'ready' : 'selected';
  }

  private kindOf(target: string): string {
    if (target === WAND_NAME) return 'wand';
    if (target === REPLAY_NAME) return 'replay';
    if (SHELTER_NAMES.includes(target)) return 'home';
    return this.held ? 'friend' : 'bare';
  }

  override getState() {
    const { art, friends, layout, stage, swimmers } = this;
    const zoneState = (name: string) => {
      const { x, y, width, height, input } = this.zones.get(name)!.zone;
      return { x, y, width, height, visible: input!.enabled, interactive: input!.enabled };
    };
    const { geometries, textures } = stage.renderer.info.memory;
    return {
      key: 'bubbles',
      ready: art !== undefined,
      W: this.W,
      H: this.H,
      wave: this.wave,
      completed: this.completed,
      unavailable: !this.available,
      lostContexts: this.interruptions.lostContexts,
      phase: this.phase,
      outcome: this.outcome,
      mistakes: this.mistakes,
      homeCount: friends.filter(({ home }) => home).length,
      armed: this.armed,
      selected: this.selected,
      dragOwner: this.hand.current?.pointer ?? null,
      camera: { type: stage.camera.type, ...layout.camera, rotation: stage.camera.quaternion.toArray() },
      friends: friends.map((friend, index) => {
        const { root, body, bubble } = swimmers[index].art;
        const { width: size, ...zone } = zoneState(FRIEND_NAMES[index]);
        return {
          ...friend,
          ...zone,
          index,
          size,
          world: root.position.toArray(),
          scale: root.scale.x,
          heading: body.rotation.y,
          bubbledVisible: bubble.visible,
        };
      }),
      homes: SHELTER_NAMES.map((name, kind) => ({
        kind,
        ...zoneState(name),
        residents: friends.filter(friend => friend.home && friend.kind === kind).length,
      })),
      wand: {
        ...zoneState(WAND_NAME),
        root: stage.project(art.wand.root),
        scale: art.wand.root.scale.x,
      },
      replay: zoneState(REPLAY_NAME),
      memory: { geometries, textures },
    };
  }
}
