// The bubble nursery: the child blows a bubble around each sea friend and brings it to the shelter of its kind. Six
// friends at home bring the sticker.

import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playNotYetTone, playSound, playTapSound, playTone, type StopSound } from '../../core/sound';
import { translations } from '../../i18n';
import { showActionCaption } from '../actionCaption';
import { deliverFriend, newFriendWave, type SeaFriend, wrapFriend } from '../adventureRules';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { Hand, type Thing } from '../hand/Hand';
import { type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { reordered } from '../kits/reordered';
import { bubblesAmbience, bubblesCritterSpots } from './critters';
import { HomewardCue } from './cue';
import { ReefArt } from './diorama';
import type { FriendArt } from './friends';
import { type ReefLayout, reefLayout } from './layout';
import { distanceToStroke } from './reach';
import { Swimmer } from './Swimmer';
import { homeSeat } from './swimming';
import { WATER } from './water';

/** How near the wand must come to a friend, in layout pixels and as a part of the friend's size. */
const BRUSH = { least: 32, part: 0.53 };
const TRIP = { ms: 460, hop: 0.2 };
const DROPS = { colour: 0xd9fbff, count: 8 };

const WORDS = translations('activities.bubblesImmersiveScene.77fe1b5662f0');
const CAPTIONS = {
  again: translations('activities.bubblesImmersiveScene.b021fc6a0fa3'),
  wand: translations('activities.bubblesImmersiveScene.abe95ec8dd60'),
};

/** What the child can touch: a friend by its place in the wave, a shelter by the kind that lives there. */
type ReefThing = readonly [thing: 'friend' | 'home', number: number] | readonly [thing: 'wand' | 'replay'];

const friendName = (index: number) => `bubble-${index}`;
const homeName = (kind: number) => `bubble-home-${kind}`;
const WAND_NAME = 'bubble-wand';
const REPLAY_NAME = 'bubbles-replay';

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

  private layout!: ReefLayout;
  private art!: ReefArt;
  private swimmers!: Swimmer[];
  private hand!: Hand<ReefThing>;
  private cue!: HomewardCue;
  private moveCritters!: (step: number) => void;
  private elapsed!: number;
  /** The child has pressed something: the hand that shows how to play is not needed any more. */
  private cueDone!: boolean;
  /** A tap on a friend blows a bubble around it. */
  private armed!: boolean;
  /** Where the finger with the wand was at its last movement in this stroke. */
  private brushedAt?: ScreenPoint;
  /** The shelter that refused a friend last, and when. */
  private refusal?: { kind: number; at: number };
  private stopNote?: StopSound;

  constructor() {
    super('bubbles');
  }

  create(): void {
    this.setup(WATER);
    this.layout = reefLayout(this.W / this.H, this.wave);
    this.stage.setPerspective({ ...this.layout.camera, near: 0.1, far: 180, shadowSpan: 24 });
    this.art = new ReefArt(this.stage, this.layout);
    this.cue = new HomewardCue(this);
    this.listen();
    this.showWave(this.friends.map(({ kind }) => this.art.creature(kind)));
    this.stage.animate((_, step) => this.playTime.paused || this.updateWorld(step));
  }

  /** Every wave has the same creatures at other spots. */
  private showWave(creatures: readonly FriendArt[]): void {
    this.elapsed = 0;
    this.cueDone = this.armed = false;
    this.refusal = undefined;
    const kinds = this.friends.map(({ kind }) => kind);
    this.swimmers = reordered(creatures, kinds, ({ kind }) => kind).map(
      (art, index) => new Swimmer(art, this.layout.friends[index], index),
    );
    this.say(this.completed ? 'done' : 'help');
    this.updateWorld(0);
  }

  private listen(): void {
    this.hand = new Hand<ReefThing>(this, {
      things: () => this.things(),
      pressed: ({ means }) => this.press(means),
      tapped: thing => this.tap(thing),
      brought: (thing, place, from) => this.bring(thing.means, place.means, from),
      refused: ({ means }) => this.refuse(means),
    });
    this.input.on('pointermove', this.brush, this);
    this.moveCritters = inviteCritters(this, {
      spots: bubblesCritterSpots(this.stage, this.layout),
      ambience: bubblesAmbience(this.stage),
      hand: this.hand,
      blocked: () => this.hand.chosen !== undefined,
    });
    this.playTime.onPause(() => this.interrupt());
    this.onCleanup(() => this.stopNote?.());
  }

  /** Breaks off what the child was doing. All friends stay as they are. */
  private interrupt(): void {
    this.armed = false;
    this.outcome = 'cancelled';
    this.say(this.completed ? 'done' : 'cancelled');
    this.stopNote?.();
    this.cue.hide();
  }

  private say(name: keyof (typeof WORDS)['en']): void {
    this.game.canvas.ariaLabel = this.words(WORDS)[name];
  }

  /** Tells the child aloud what was wrong. */
  private correct(name: 'wand' | 'wrong'): void {
    this.say(name);
    showActionCaption(this.words(WORDS)[name]);
  }

  /** One tone at a time. */
  private note(frequency: number, seconds: number): void {
    this.stopNote?.();
    this.stopNote = playTone(frequency, seconds);
  }

  // Every frame

  private updateWorld(step: number): void {
    this.elapsed += step;
    this.moveCritters(step);
    this.moveFriends(step);
    this.showTools();
    this.showCue();
    if (!this.won || this.completed || this.hand.flying) return;
    this.win();
    this.outcome = 'complete';
    this.say('done');
  }

  private moveFriends(step: number): void {
    const { elapsed: time, friends, hand, layout, stage, swimmers } = this;
    const chosen = hand.held ?? hand.chosen;
    const moment = { time, step, calm: settings.reducedMotion, camera: stage.camera };
    friends.forEach((friend, index) => {
      const swimmer = swimmers[index];
      const seat = friend.home ? homeSeat(layout.homes[friend.kind], friends, index) : undefined;
      const underway = hand.flies(friendName(index));
      swimmer.choose(friend.bubbled && chosen?.name === friendName(index));
      if (!swimmer.swim(friend, seat, underway, moment)) return;
      this.popAt(swimmer.art.root, DROPS.colour, DROPS.count);
      hand.touch(homeName(friend.kind));
    });
  }

  private showTools(): void {
    const { art, hand, refusal, armed, completed, outcome, cueDone } = this;
    const { now } = this.playTime;
    const [thing, index] = (hand.held ?? hand.chosen)?.means ?? [];
    const seeksHome = thing === 'friend' && this.friends[index!].bubbled;
    art.homes.forEach((_, kind) => {
      const refusedFor = refusal?.kind === kind ? now - refusal.at : Number.POSITIVE_INFINITY;
      art.showShelter(kind, refusedFor, seeksHome);
    });
    const glows = this.needsWand && (armed || outcome === 'needs-wand' || !cueDone);
    art.showWand(completed, glows, armed);
  }

  private showCue(): void {
    const { art, friends, stage, swimmers } = this;
    const next = friends.findIndex(({ home }) => !home);
    if (this.cueDone || next < 0) return this.cue.hide();
    const way = [art.wand.glow, swimmers[next].art.root, art.homes[friends[next].kind].glow];
    this.cue.show(
      this.elapsed,
      way.map(thing => stage.project(thing)),
      settings.reducedMotion,
    );
  }

  /** Whether a friend still waits for its bubble. */
  private get needsWand(): boolean {
    return this.friends.some(({ bubbled }) => !bubbled);
  }

  protected override get won(): boolean {
    return this.friends.every(({ home }) => home);
  }

  // The child's hand

  private things(): Thing<ReefThing>[] {
    const { art, completed } = this;
    const playing = () => !completed;
    return [
      ...this.friends.map(({ bubbled, home }, index): Thing<ReefThing> => {
        const loose = () => bubbled && !home;
        return {
          name: friendName(index),
          object: this.swimmers[index].art.root,
          means: ['friend', index],
          loose,
          works: () => loose() || (this.armed && !home),
          takes: ([thing]) => (thing === 'wand' && !bubbled ? 'right' : undefined),
        };
      }),
      ...art.homes.map(({ root }, kind): Thing<ReefThing> => {
        const takes = ([thing, index]: ReefThing) =>
          thing === 'friend' ? (this.friends[index].kind === kind ? 'right' : 'wrong') : undefined;
        return { name: homeName(kind), object: root, means: ['home', kind], takes };
      }),
      { name: WAND_NAME, object: art.wand.root, means: ['wand'], works: playing, loose: playing },
      { name: REPLAY_NAME, object: art.replay, means: ['replay'], button: true, works: () => completed },
    ];
  }

  private press([thing, index]: ReefThing): void {
    this.cueDone = true;
    playTapSound();
    if (thing === 'replay') showActionCaption(CAPTIONS.again, 'again');
    else if (thing === 'wand') {
      showActionCaption(this.needsWand ? CAPTIONS.wand : this.words(WORDS).carry);
      this.brushedAt = undefined;
      this.hand.choose();
      this.armed = true;
      this.sayOfWand();
    } else if (thing === 'friend' && this.friends[index].bubbled) this.say('carry');
  }

  private tap(thing: Thing<ReefThing>): void {
    const [kind, index] = thing.means;
    if (kind === 'replay') this.startNextWave();
    else if (kind === 'wand') this.putWandDown();
    else if (kind === 'friend' && this.friends[index].bubbled) {
      this.hand.choose(thing);
      this.outcome = 'bubble-selected';
    } else if (kind === 'friend') {
      this.wrap(index);
      this.armed = this.needsWand;
    }
  }

  private bring(thing: ReefThing, place: ReefThing, from?: ObjectPose): void {
    if (place[0] === 'friend') {
      this.wrap(place[1]);
      this.putWandDown();
    } else if (thing[0] === 'friend') this.deliver(thing[1], place[1]!, from);
  }

  /**
   * Answers a press or a drop that has no effect: a stroke that ends in open water, a friend that was let go there, or
   * one that waits for its bubble.
   */
  private refuse([thing, index]: ReefThing): void {
    this.cueDone = true;
    // "Tap the shell for a new reef": one of the homes is a shell, too. The right one stirs then.
    if (this.completed) this.hand.touch(REPLAY_NAME);
    if (thing === 'wand') this.putWandDown();
    else if (thing !== 'friend' || this.friends[index].home) playTapSound();
    else if (this.friends[index].bubbled) this.sendBack('returned');
    else {
      this.outcome = 'needs-wand';
      this.correct('wand');
      playNotYetTone();
      this.hand.touch(WAND_NAME);
    }
  }

  private putWandDown(): void {
    this.outcome = 'wand-selected';
    this.sayOfWand();
  }

  private sayOfWand(): void {
    this.say(this.needsWand ? 'selected' : 'carry');
  }

  /** One stroke of the wand can wrap several friends. */
  private brush(): void {
    const { hand } = this;
    const { current } = hand;
    if (!current || hand.held?.means[0] !== 'wand') return;
    const { start, last: to, moved } = current;
    const from = this.brushedAt ?? start;
    this.brushedAt = to;
    if (!moved) return;
    const bare = hand.things.filter(({ takes }) => takes?.(['wand']));
    for (const friend of hand.seen(bare)) {
      const near = Math.max(BRUSH.least, BRUSH.part * friend.width);
      if (distanceToStroke(friend, from, to) <= near) this.wrap(hand.thing(friend.name)!.means[1]!);
    }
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

  private deliver(index: number, shelter: number, from?: ObjectPose): void {
    const friends = deliverFriend(this.friends, index, shelter);
    if (friends === this.friends) {
      this.refusal = { kind: shelter, at: this.playTime.now };
      return this.sendBack('wrong-home');
    }
    this.friends = friends;
    counters.action('place');
    counters.progress();
    this.outcome = 'rescued';
    this.say('home');
    const pose = from ?? worldPoseSnapshot(this.swimmers[index].art.root);
    this.hand.fly(friendName(index), { from: pose, ...TRIP });
    this.swimmers[index].lookTo(pose.position, this.layout.homes[shelter]);
    this.note(660 + 50 * friends.filter(({ home }) => home).length, 0.16);
    playSound('bubble-pop', undefined, { vary: true, gap: 80 });
  }

  private sendBack(outcome: 'returned' | 'wrong-home'): void {
    counters.retry();
    this.mistakes++;
    this.outcome = outcome;
    if (outcome === 'returned') this.say('cancelled');
    else this.correct('wrong');
    this.note(340, 0.09);
  }

  private startNextWave(): void {
    this.playAgain();
    this.stopNote?.();
    this.hand.cancel();
    this.wave++;
    this.layout = reefLayout(this.W / this.H, this.wave);
    this.friends = newFriendWave(this.wave);
    this.outcome = 'replay';
    this.mistakes = 0;
    this.showWave(this.swimmers.map(({ art }) => art));
  }

  // For the shell

  override helpMove(): HelpMove | null {
    if (this.completed) return { from: REPLAY_NAME };
    const { friends } = this;
    const [, chosen] = this.hand.chosen?.means ?? [];
    if (chosen !== undefined) return { from: homeName(friends[chosen].kind) };
    const next = friends.findIndex(({ home }) => !home);
    if (next < 0) return null;
    const { bubbled, kind } = friends[next];
    if (bubbled) return { from: friendName(next), to: homeName(kind) };
    return this.armed ? { from: friendName(next) } : { from: WAND_NAME, to: friendName(next) };
  }

  protected override instructionFor({ from, to }: HelpMove): string {
    const { help, selected, carry, done } = this.words(WORDS);
    if (this.completed) return done;
    if (from === WAND_NAME) return help;
    return to || this.hand.chosen?.means[0] === 'friend' ? carry : selected;
  }

  private get phase(): string {
    if (this.completed) return 'won';
    const { held, carrying, chosen, flying } = this.hand;
    if (held) return `holding-${held.means[0] === 'friend' && !carrying ? 'bare' : held.means[0]}`;
    if (flying) return 'swimming-home';
    return chosen ? 'selected' : 'ready';
  }

  override report() {
    const { art, friends, hand, layout, stage, swimmers } = this;
    const zones = hand.state();
    const zoneState = (name: string) => {
      const { name: _, ...zone } = zones.find(zone => zone.name === name)!;
      return zone;
    };
    return {
      ...this.facts(),
      key: 'bubbles',
      ready: art !== undefined,
      wave: this.wave,
      completed: this.completed,
      phase: this.phase,
      outcome: this.outcome,
      mistakes: this.mistakes,
      homeCount: friends.filter(({ home }) => home).length,
      armed: this.armed,
      selected: hand.chosen?.means[1] ?? null,
      camera: { type: stage.camera.type, ...layout.camera, rotation: stage.camera.quaternion.toArray() },
      friends: friends.map((friend, index) => {
        const { root, body, bubble } = swimmers[index].art;
        const { width: size, ...zone } = zoneState(friendName(index));
        return {
          ...friend,
          ...zone,
          interactive: zone.interactive && !friend.home,
          index,
          size,
          world: root.position.toArray(),
          scale: root.scale.x,
          heading: body.rotation.y,
          bubbledVisible: bubble.visible,
        };
      }),
      homes: art.homes.map((_, kind) => ({
        kind,
        ...zoneState(homeName(kind)),
        residents: friends.filter(friend => friend.home && friend.kind === kind).length,
      })),
      wand: {
        ...zoneState(WAND_NAME),
        root: stage.project(art.wand.root),
        scale: art.wand.root.scale.x,
      },
      replay: zoneState(REPLAY_NAME),
    };
  }
}
