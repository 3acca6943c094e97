// Bringing fireflies home: the child carries each to a lantern flower of its own shape, or taps one and then the
// other. When all six lanterns glow, they sing, and the sticker comes.

import { Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playNotYetTone } from '../../core/sound';
import { translations } from '../../i18n';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import type { Answer } from '../hand/answer';
import { Hand, type Thing } from '../hand/Hand';
import { type ObjectPose, worldPoseSnapshot } from '../kits/carry';
import { firefliesAmbience, firefliesCritterSpots } from './critters';
import { GroveArt } from './diorama';
import { groveCamera } from './layout';
import {
  deliverFirefly,
  type FireflyDelivery,
  firefliesHelpMove,
  LISTEN_NAME,
  lanternName,
  newLanternRound,
  nextLantern,
  REPLAY_NAME,
  sourceName,
} from './rules';
import { Song } from './song';
import { LanternVoices } from './voices';

export * from './layout';
export * from './rules';

const BACKGROUND = 0x172a46;
const SLOP = 7;
const WIN_DELAY_MS = 750;
/** How long a touched firefly sings the note of its lantern. */
const GREETING_SECONDS = 0.12;
const FLIGHT = { ms: 320, hop: 0.5 };

const STATUS = translations('activities.Fireflies.ebc6832d74cd');
const PLAY_AGAIN = translations('activities.Fireflies.b021fc6a0fa3');
const SING = translations('activities.Fireflies.302571b91b57');

/** What the child can touch: a firefly by its kind, a lantern by its place. */
type GroveThing =
  readonly [thing: 'source' | 'lantern', number: number] | readonly [control: 'listen' | 'replay'];

const friendName = (lantern: number) => `fireflies-friend-${lantern}`;

/** What `getState` calls each kind of thing. */
const TOLD_AS = {
  lantern: { type: 'flower' },
  source: { type: 'source' },
  listen: { type: 'control', index: 0 },
  replay: { type: 'control', index: 1 },
} as const;

const ANSWERS = {
  outside: undefined,
  order: 'wrong',
  kind: 'wrong',
  accepted: 'right',
} as const satisfies Record<FireflyDelivery['result'], Answer>;

export class Fireflies extends BaseActivity {
  private round = 0;
  private lanterns = newLanternRound(0);
  private mistakes = 0;
  private lastResult: FireflyDelivery['result'] | 'arrival' | 'selected' | 'replay' = 'arrival';
  /** When the last lantern was lit, in ms of play. */
  private wonAt = 0;

  private art!: GroveArt;
  private voices!: LanternVoices;
  private song!: Song;
  private hand!: Hand<GroveThing>;
  private status!: HTMLElement;
  private moveCritters!: (step: number) => void;

  constructor() {
    super('fireflies');
  }

  create(): void {
    this.setup(BACKGROUND);
    const { stage, W, H } = this;
    stage.setPerspective(groveCamera(W, H));
    this.art = new GroveArt(stage, this.lanterns.pattern, W, H);
    this.status = this.makeStatus();
    this.voices = new LanternVoices();
    this.showRound();
    this.onCleanup(() => this.song.stop());
    this.playTime.onPause(() => this.song.stop());
    this.hand = new Hand<GroveThing>(
      this,
      {
        things: () => this.things(),
        pressed: ({ means }) => this.explain(means),
        tapped: thing => this.tap(thing),
        brought: (thing, place, from) => this.bring(thing, place.means, from),
        refused: thing => this.refuse(thing),
      },
      SLOP,
    );
    this.moveCritters = inviteCritters(this, {
      spots: firefliesCritterSpots(stage, this.art),
      ambience: firefliesAmbience(stage),
      hand: this.hand,
      blocked: () => this.selected >= 0,
    });
    stage.animate((_time, step) => this.updateWorld(step));
  }

  private showRound(): void {
    const { art, lanterns, voices } = this;
    art.progress(lanterns.lit);
    this.say(this.completed ? 'done' : 'start');
    this.song = new Song(lanterns.pattern, voices, art, () => this.input.enabled && this.game.input.enabled);
  }

  protected override get won(): boolean {
    return nextLantern(this.lanterns.lit) < 0;
  }

  private updateWorld(step: number): void {
    this.art.select(this.selected);
    if (this.playTime.paused) return;
    this.finish();
    if (this.song.advance()) this.say('done');
    this.voices.sync();
    this.moveCritters(step);
  }

  private finish(): void {
    const waits = this.hand.flying || this.playTime.now < this.wonAt + WIN_DELAY_MS;
    if (!this.won || this.completed || waits) return;
    this.hand.cancel();
    this.win();
    this.sing(true);
  }

  // The child's hand

  private things(): Thing<GroveThing>[] {
    const { art, lanterns } = this;
    const sings = { works: () => this.completed };
    const [mushroom, leaf] = art.controls;
    return [
      ...art.sources.map(({ root }, kind): Thing<GroveThing> => {
        const waits = () => !this.won;
        return { name: sourceName(kind), object: root, means: ['source', kind], works: waits, loose: waits };
      }),
      ...art.flowers.flatMap(({ head, friend }, index): Thing<GroveThing>[] => [
        {
          name: lanternName(index),
          object: head,
          means: ['lantern', index],
          takes: ([, kind]) => ANSWERS[deliverFirefly(lanterns.pattern, lanterns.lit, index, kind!).result],
          seat: () => friend.base,
        },
        { name: friendName(index), object: friend.root, means: ['lantern', index] },
      ]),
      { name: LISTEN_NAME, object: mushroom, means: ['listen'], ...sings },
      { name: REPLAY_NAME, object: leaf, means: ['replay'], button: true, ...sings },
    ];
  }

  /** The kind of the firefly that is chosen or held, or -1. A thumb that only rests there holds nothing. */
  private get selected(): number {
    const { chosen, held, plays } = this.hand;
    const [thing, kind] = (plays ? held : chosen)?.means ?? [];
    return thing === 'source' ? kind! : -1;
  }

  private explain([thing, kind]: GroveThing): void {
    if (thing === 'source') {
      this.say('selected');
      this.voices.note(kind!, GREETING_SECONDS);
    }
    if (thing === 'replay') showActionCaption(PLAY_AGAIN, 'again');
    if (thing === 'listen') showActionCaption(SING, 'tap');
  }

  private tap(thing: Thing<GroveThing>): void {
    if (thing.means[0] === 'replay') this.replay();
    else if (thing.means[0] === 'listen') this.sing();
    else {
      this.hand.choose(thing);
      this.lastResult = 'selected';
    }
  }

  /**
   * Answers a press or a drop that has no effect. A firefly that was dropped beside all lanterns stays chosen, a lit
   * lantern sings, and a dark one points to the next lantern.
   */
  private refuse(thing: Thing<GroveThing>): void {
    const [kind, number] = thing.means;
    const { lit, pattern } = this.lanterns;
    if (kind === 'source') {
      this.lastResult = 'outside';
      this.hand.choose(thing);
    } else if (lit[number!]) this.voices.note(pattern[number!]);
    else {
      playNotYetTone();
      this.art.flash(nextLantern(lit));
    }
  }

  /** No firefly is chosen any more. */
  override pressBeside(): void {
    if (!this.hand.ignoresPat) this.hand.choose();
  }

  // Steps of the game

  private bring(firefly: Thing<GroveThing>, [, flower]: GroveThing, from?: ObjectPose): void {
    const { art, hand } = this;
    const { pattern } = this.lanterns;
    const kind = firefly.means[1]!;
    const { lit, result } = deliverFirefly(pattern, this.lanterns.lit, flower!, kind);
    this.lastResult = result;
    art.flash(flower!);
    if (result === 'kind' || result === 'order') {
      counters.retry();
      playNotYetTone();
      this.mistakes++;
      this.say(result);
      showActionCaption(this.words(STATUS)[result]);
      art.flash(nextLantern(lit));
      hand.choose(firefly);
      return;
    }
    counters.action('place');
    counters.progress();
    this.lanterns = { pattern, lit };
    this.wonAt = this.playTime.now;
    art.progress(lit);
    // This firefly moves to the lantern, and another one waits on the perch at once.
    const perch = worldPoseSnapshot(firefly.object);
    hand.fly(`fireflies-friend-${flower}`, { from: from ?? perch, ...FLIGHT });
    hand.fly(firefly.name, { from: perch, ms: 1 });
    this.voices.note(kind);
    this.say('start');
  }

  private sing(afterReward = false): void {
    if (this.song.start(afterReward)) this.say('listen');
  }

  private replay(): void {
    this.playAgain();
    this.song.stop();
    this.hand.cancel();
    this.round++;
    this.lanterns = newLanternRound(this.round);
    this.lastResult = 'replay';
    this.art.arrange(this.lanterns.pattern);
    this.showRound();
  }

  private say(text: 'start' | 'selected' | 'kind' | 'order' | 'listen' | 'done'): void {
    this.status.textContent = this.words(STATUS)[text];
  }

  // For the shell

  override helpMove(): HelpMove | null {
    return firefliesHelpMove(this.lanterns, this.selected, this.completed);
  }

  protected override instructionFor({ to }: HelpMove): string {
    const { start, selected, done } = this.words(STATUS);
    return this.completed ? done : to ? start : selected;
  }

  override report() {
    const { art, hand, selected } = this;
    const { current } = hand;
    const facts = this.facts();
    return {
      ...facts,
      unavailableContexts: facts.lostContexts,
      round: this.round,
      pattern: [...this.lanterns.pattern],
      lit: [...this.lanterns.lit],
      selected,
      drag: current && {
        pointer: current.id,
        native: facts.nativeOwner,
        kind: hand.carrying ? selected : -1,
        moved: current.moved,
      },
      singing: this.song.singing,
      songPosition: this.song.position,
      completed: this.completed,
      mistakes: this.mistakes,
      lastResult: this.lastResult,
      volume: settings.volume,
      reducedMotion: settings.reducedMotion,
      interactions: hand.state().flatMap(place => {
        // A firefly in its lantern is told as a part of the lantern.
        const isFriend = art.flowers.some((_, index) => place.name === friendName(index));
        const [thing, index] = hand.thing(place.name)!.means;
        return isFriend ? [] : [{ ...place, index, ...TOLD_AS[thing] }];
      }),
      world: {
        flowers: art.flowers.map(({ anchor }) => anchor.getWorldPosition(new Vector3()).toArray()),
        sources: art.sources.map(({ root }) => root.position.toArray()),
        wings: art.sources.map(({ wings }) => wings.map(({ rotation }) => rotation.y)),
        friends: art.flowers.map(({ friend: { root } }) => ({
          visible: root.visible,
          position: root.position.toArray(),
        })),
      },
    };
  }
}
