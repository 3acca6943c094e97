// Pairs under the sea: the child opens two shells at a time, and friends that are the same swim up to the palace.
// Every board that is finished is a win.

import { Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playNotYetTone, playSound, playTone, type StopSound } from '../../core/sound';
import { type TextMap, translations } from '../../i18n';
import { ease } from '../../world/kit/easing';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { AT_ONCE, type Gesture, Hand, type Thing } from '../hand/Hand';
import { liftAbove, SIZES } from './controls';
import { memoryAmbience, memoryCritterSpots } from './critters';
import { PalaceArt } from './diorama';
import { type BoardLayout, boardLayout } from './layout';
import {
  advancePalace,
  countFlip,
  helpShell,
  newPalace,
  openShell,
  type PalacePhase,
  phaseFraction,
  settlePalace,
  shellOpenness,
} from './rules';

const BACKGROUND = 0x397e92;
const SHADOW_SPAN = 25;
/** A friend is visible once its shell is open this far. */
const REVEALED = 0.35;
/** Each friend has a note of its own. */
const NOTE = { lowest: 420, step: 55, seconds: 0.1 };
/**
 * How the first shell of a new board lifts its lid now and then: `from` and `to` are seconds after the start, `lift` is
 * in radians.
 */
const PEEK = { from: 1.2, to: 5, speed: 4, lift: 0.065 };
/**
 * For so many ms a new board can't be exchanged for another: the choices appear under the hand that still drums on
 * "again".
 */
const DEALT_MS = 600;
/** How the friends on the balconies look around. */
const GREETING = { turn: 0.25, speed: 0.8, apart: 1.9 };

const WORDS = translations('activities.Memory.e997b5932baa');
const PLAY_AGAIN = translations('activities.Memory.b021fc6a0fa3');

/** What the child can touch: a shell by its place on the board, a board by its pairs. */
type PalaceThing = readonly [thing: 'card' | 'size', number: number] | readonly [thing: 'replay'];

export class Memory extends BaseActivity {
  private palace = newPalace(SIZES[0], 0, settings.reducedMotion);
  /** The cards of `seenDeck` that the child has seen open. */
  private readonly seen = new Set<number>();
  private seenDeck = this.palace.round.deck;
  /** The shell that lifts its lid to invite the child, or -1. */
  private hintShell = 0;

  private art!: PalaceArt;
  private hand!: Hand<PalaceThing>;
  private status!: HTMLElement;
  private interrupted!: boolean;
  private lastPhase!: PalacePhase;
  private startedAt!: number;
  private stopNote?: StopSound;

  constructor() {
    super('memory');
  }

  private get busy(): boolean {
    return this.palace.phase !== 'ready' && this.palace.phase !== 'complete';
  }

  create(): void {
    this.setup(BACKGROUND);
    const { stage, W, H } = this;
    stage.setPerspective({ ...this.layout.camera, shadowSpan: SHADOW_SPAN, narrowest: 0 });
    const padding = Number.parseFloat(getComputedStyle(this.game.canvas.parentElement!).paddingBottom) || 0;
    const inset = Math.max(padding, liftAbove(this.cornerButtons(), W, H));
    this.art = new PalaceArt(stage, inset);
    this.status = this.makeStatus();
    this.hand = new Hand<PalaceThing>(this, {
      things: () => this.things(),
      ready: () => !this.busy,
      // A shell opens as soon as it is touched.
      gesture: ({ means: [thing, number] }) => (thing === 'card' ? this.open(number) : undefined),
      tapped: ({ means }) => this.use(means),
      refused: ({ means }) => this.answer(means),
    });
    const moveCritters = inviteCritters(this, {
      spots: memoryCritterSpots(stage),
      ambience: memoryAmbience(stage),
      hand: this.hand,
    });
    this.playTime.onPause(() => this.interrupt());
    this.onCleanup(() => this.stopNote?.());
    this.showBoard();
    stage.animate((_, step) => {
      this.tick();
      if (!this.playTime.paused) moveCritters(step);
    });
  }

  /** It is seen from the same place, however many shells it has. */
  private get layout(): BoardLayout {
    return boardLayout(this.W, this.H, this.palace.pairs);
  }

  private showBoard(): void {
    const { art, layout, palace, playTime } = this;
    art.deal(layout, palace.round.deck);
    this.say(this.completed ? 'done' : this.question());
    this.startedAt = playTime.now;
    this.lastPhase = palace.phase;
    this.interrupted = false;
    this.tick();
  }

  private interrupt(): void {
    this.interrupted = true;
    this.stopNote?.();
    this.palace = settlePalace(this.palace);
    this.paint();
  }

  // The child's hand

  private things(): Thing<PalaceThing>[] {
    const { art, palace } = this;
    const { faceUp, matched } = palace.round;
    const finished = palace.phase === 'complete';
    const closed = (card: number) => !finished && !faceUp.includes(card) && !matched.includes(card);
    return [
      ...art.shells.map(({ root }, card): Thing<PalaceThing> => {
        return {
          name: `memory-card-${card}`,
          object: root,
          means: ['card', card],
          works: () => closed(card),
        };
      }),
      ...art.controls.map(({ root, count }): Thing<PalaceThing> => {
        const other = () => !finished && matched.length === 0 && count !== palace.pairs;
        const name = `memory-size-${count}`;
        return { name, object: root, means: ['size', count], button: true, works: other };
      }),
      {
        name: 'memory-replay',
        object: art.replay.root,
        means: ['replay'],
        button: true,
        works: () => finished,
      },
    ];
  }

  private use([thing, number]: PalaceThing): void {
    if (thing === 'size') this.chooseSize(number);
    else if (thing === 'replay') {
      counters.action('replay');
      showActionCaption(PLAY_AGAIN, 'again');
      this.newRound(this.palace.pairs);
    }
  }

  /** Answers a press that has no effect: an open shell plays its friend's note. */
  private answer([thing, number]: PalaceThing): void {
    if (thing === 'card') return this.sing(number);
    if (thing === 'size') counters.action('difficulty');
    playNotYetTone();
  }

  private chooseSize(pairs: number): void {
    if (this.playTime.now - this.startedAt < DEALT_MS) return;
    counters.action('difficulty');
    showActionCaption(this.sizeCaption(pairs));
    this.newRound(pairs);
  }

  private sizeCaption(pairs: number): TextMap {
    const { language } = settings;
    const english = `Play with ${pairs} pairs of shells`;
    if (language.startsWith('en')) return { en: english, [language]: english };
    const translated = this.words(WORDS).choices[SIZES.indexOf(pairs)];
    return { en: english, [language]: translated, cs: `Hraj s ${pairs} páry mušlí` };
  }

  private open(card: number): Gesture {
    const before = this.palace;
    this.palace = openShell(before, card, this.playTime.now);
    countFlip(before, this.palace, counters);
    this.hintShell = -1;
    playSound('memory-flip', undefined, { vary: true, gap: 60 });
    this.sing(card);
    this.paint();
    return AT_ONCE;
  }

  private sing(card: number): void {
    this.playNote(NOTE.lowest + NOTE.step * this.palace.round.deck[card], NOTE.seconds);
  }

  private newRound(pairs: number): void {
    this.playAgain();
    this.stopNote?.();
    this.hand.cancel();
    const { dive, round } = this.palace;
    this.palace = newPalace(pairs, dive + 1, settings.reducedMotion, Math.random, round.deck);
    this.hintShell = 0;
    this.showBoard();
  }

  /** One tone at a time. */
  private playNote(frequency: number, seconds: number): void {
    this.stopNote?.();
    this.stopNote = playTone(frequency, seconds);
  }

  // Every frame

  private tick(): void {
    this.palace = advancePalace(this.palace, this.playTime.now);
    const { round, phase } = this.palace;
    if (round.deck !== this.seenDeck) {
      this.seenDeck = round.deck;
      this.seen.clear();
    }
    for (const card of [...round.faceUp, ...round.matched]) this.seen.add(card);
    if (phase !== this.lastPhase) this.enter(phase);
    this.paint();
    if (phase !== 'complete' || this.completed || this.playTime.paused) return;
    this.win();
    this.say('done');
  }

  protected override get won(): boolean {
    return settlePalace(this.palace).phase === 'complete';
  }

  private enter(phase: PalacePhase): void {
    this.lastPhase = phase;
    if (phase === 'swimming') {
      playSound('shell-collected', () => this.playNote(740, 0.18));
      this.say('pair');
    } else if (phase === 'mismatch') this.say('retry');
    else if (phase === 'ready') this.say(this.question());
  }

  private question(): 'first' | 'help' {
    return this.palace.round.faceUp.length > 0 ? 'first' : 'help';
  }

  private say(name: 'help' | 'first' | 'pair' | 'retry' | 'done'): void {
    this.status.textContent = this.words(WORDS)[name];
  }

  private paint(): void {
    const { art, palace } = this;
    const time = this.playTime.now;
    const part = ease(phaseFraction(palace, time));
    palace.round.deck.forEach((kind, card) => {
      const openness = shellOpenness(palace, card, part);
      const revealed = openness > REVEALED;
      const moving = palace.moving.includes(card);
      const home = palace.round.matched.includes(card) && !moving;
      art.poseShell(card, openness, this.peek(card, time), revealed && !home);
      this.showHome(card, home, time);
      if (moving && palace.phase === 'swimming') {
        art.swimFriend(card, art.homePosition(card, palace.round.matched), part, kind);
      }
    });
    const complete = palace.phase === 'complete';
    for (const { root } of art.controls) root.visible = !complete;
    art.replay.root.visible = complete;
  }

  private showHome(card: number, visible: boolean, time: number): void {
    const { art, palace } = this;
    const friend = art.homeFriends[card];
    friend.visible = visible;
    if (!visible) return;
    const { turn, speed, apart } = GREETING;
    friend.position.copy(art.homePosition(card, palace.round.matched));
    friend.rotation.y = settings.reducedMotion ? 0 : turn * Math.sin((speed * time) / 1000 + apart * card);
  }

  /** Radians that the lid lifts to invite the child. */
  private peek(card: number, time: number): number {
    const { phase, round } = this.palace;
    const waiting = card === this.hintShell && phase === 'ready' && round.faceUp.length === 0;
    const seconds = (time - this.startedAt) / 1000;
    if (!waiting || settings.reducedMotion || seconds < PEEK.from || seconds > PEEK.to) return 0;
    return PEEK.lift * Math.max(0, Math.sin(PEEK.speed * (seconds - PEEK.from)));
  }

  // For the shell

  override helpMove(): HelpMove | null {
    const { phase, round } = this.palace;
    if (this.busy) return null;
    if (phase === 'complete') return { from: 'memory-replay', gesture: 'tap' };
    const card = helpShell(round.deck, round.faceUp, round.matched, this.seen);
    return card === undefined ? null : { from: `memory-card-${card}`, gesture: 'tap' };
  }

  protected override instructionFor(): string {
    return this.words(WORDS)[this.palace.phase === 'complete' ? 'done' : this.question()];
  }

  override report() {
    const { art, palace, playTime, stage } = this;
    const { round, phase, pairs, dive, moving, started, until } = palace;
    const part = ease(phaseFraction(palace, playTime.now));
    const zones = this.hand.state();
    const zone = (name: string) => zones.find(zone => zone.name === name)!;
    return {
      ...this.facts(),
      key: 'memory',
      ready: true,
      phase,
      busy: this.busy,
      completed: this.completed,
      pairs,
      dive,
      interrupted: this.interrupted,
      suspended: playTime.paused,
      deck: [...round.deck],
      faceUp: [...round.faceUp],
      matched: [...round.matched],
      moving: [...moving],
      started,
      until,
      camera: { type: stage.camera.type, position: stage.camera.position.toArray() },
      shells: art.shells.map(({ root }, index) => {
        const place = zone(`memory-card-${index}`);
        return {
          index,
          kind: 'shell',
          ...place,
          interactive: place.interactive && !round.matched.includes(index),
          open: shellOpenness(palace, index, part),
          world: root.getWorldPosition(new Vector3()).toArray(),
        };
      }),
      controls: [...art.controls, art.replay].map(({ count }) => ({
        ...zone(count === 0 ? 'memory-replay' : `memory-size-${count}`),
        count,
      })),
      friends: art.homeFriends.map((friend, index) => ({
        index,
        visible: friend.visible,
        world: friend.getWorldPosition(new Vector3()).toArray(),
      })),
    };
  }
}
