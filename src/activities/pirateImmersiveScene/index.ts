// The pirate's cannon: the child taps a boat or drags an aim from the gun, and each boat's first hit brings a
// treasure aboard. Five treasures bring the sticker.

import type { GameObjects } from 'phaser';
import { Vector3, type Vector3Like } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playNotYetTone, playSound, playTapSound, playTone } from '../../core/sound';
import { formatNumber, translations } from '../../i18n';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { AT_ONCE, type Gesture, Hand, type Thing } from '../hand/Hand';
import { meantAt } from '../hand/meant';
import type { Press } from '../hand/OnePress';
import { PlayTime } from '../kits/PlayTime';
import {
  type BoatLane,
  boatAimPoint,
  boatLanes,
  gullPass,
  nearestTarget,
  pirateCameraPose,
} from '../pirateSailing';
import { type AimLock, type PirateAim, type Traffic, targetAt } from './aim';
import { recoilCannon } from './cannon';
import { shotClear } from './clearance';
import { pirateAmbience, pirateCritterSpots } from './critters';
import { ClearanceCue, Counts, Cry, FireCue, showReplay } from './cues';
import { PirateDeckArt } from './diorama';
import { Fleet } from './fleet';
import { Flock } from './gulls';
import { Gunner } from './gunner';
import { reportVoyage, ShipLog } from './report';
import {
  allTreasures,
  ammoLeft,
  hitBoat,
  isRoundOver,
  newVoyage,
  pirateHelpMove,
  treasureCount,
} from './rules';
import { turnBeacon } from './sea';
import { Blast, Cannonball, FlyingCoin, Splash } from './shot';
import { type Means, pirateThings } from './things';

const { max, min } = Math;
const BACKGROUND = 0xb5e1e8;
/** A frame moves the voyage on by at most this many seconds. */
const LONGEST_FRAME = 0.25;
const LONGEST_CRITTER_STEP = 0.05;

/** How far the finger must pull until the cannon aims, and until it fires on release, in layout pixels. */
const PULL = { aims: 10, fires: 12 };

const HIT_RADIUS = 1.25;
const GULL_RADIUS = 1.8;
const COIN = { seconds: 0.95, arc: 2.6 };
const SECONDS = { recoil: 1 / 3.4, clearance: 1.2, cry: 1.15 };
/** If the shell hasn't shown its dialog for the first sticker by then, the game goes on without it. */
const GREETING_SECONDS = 2;
const BEACON_SPEED = { lively: 0.55, calm: 0.22 };

const WORDS = translations('activities.pirateImmersiveScene.7eec8c85bc6f');
type PirateText = 'help' | 'aim' | 'miss' | 'hit' | 'done' | 'round' | 'clear';

/** Where the cannon points when a voyage begins. */
const AHEAD = { x: 0, y: 2.7, z: -40 };
/** How far a grabbed cannon recoils, as a part of the recoil of a shot. */
const GRAB_NUDGE = 0.35;

const pull = ({ start, last }: Press) => apart(start, last);

interface ShotFlight extends PirateAim {
  from: Vector3Like;
  /** In seconds of the voyage, like all times here. */
  start: number;
}

/** A coin on its way to the chest. Its goal isn't kept, since a turned tablet moves the chest. */
interface CoinFlight {
  from: Vector3Like;
  start: number;
}

export class Pirate extends BaseActivity {
  override readonly playTime = new PlayTime({ needsFocus: false });
  private voyage = newVoyage();
  private elapsed = 0;
  private shot: ShotFlight | null = null;
  private coin: CoinFlight | null = null;
  /**
   * While the game waits for the shell's dialog about the first sticker: since when, and whether the dialog has been
   * seen.
   */
  private greeting: { since: number; seen: boolean } | null = null;

  private lanes!: readonly BoatLane[];
  private art!: PirateDeckArt;
  private fleet!: Fleet;
  private flock!: Flock;
  private ball!: Cannonball;
  private blast!: Blast;
  private splash!: Splash;
  private flyingCoin!: FlyingCoin;
  private gunner!: Gunner;
  private hand!: Hand<Means>;
  private handCue!: FireCue;
  private clearanceCue!: ClearanceCue;
  private cry!: Cry;
  private counts!: Counts;
  private status!: HTMLElement;
  /** What is shown at the end of a voyage. */
  private ending!: GameObjects.GameObject[];
  private moveCritters!: (step: number) => void;
  private lastFrame!: number;
  private recoil!: number;
  private clearanceUntil!: number;
  private cryUntil!: number;
  /** The child has tapped the cannon, and not fired since. */
  private seeksWay = false;
  private readonly log = new ShipLog();

  constructor() {
    super('pirate');
  }

  preload(): void {
    if (!this.textures.exists('control-replay')) this.load.image('control-replay', './ui/replay.png');
  }

  create(): void {
    this.setup(BACKGROUND);
    const { stage, W, H } = this;
    stage.setPerspective({ ...pirateCameraPose(W / H), near: 0.15, far: 180, shadowSpan: 28 });
    this.art = new PirateDeckArt(stage);
    this.layLanes();
    this.fleet = new Fleet(stage, this.lanes);
    this.flock = new Flock(stage);
    this.ball = new Cannonball(stage);
    this.blast = new Blast(stage);
    this.splash = new Splash(stage);
    this.flyingCoin = new FlyingCoin(stage);
    this.recoil = this.clearanceUntil = this.cryUntil = 0;
    this.status = this.makeStatus();
    this.counts = new Counts(this);
    this.handCue = new FireCue(this);
    this.clearanceCue = new ClearanceCue(this);
    this.cry = new Cry(this, this.words(WORDS).quack);
    this.say('help');
    this.gunner = new Gunner(stage, this.art);
    this.listen();
    this.sync();
    if (this.shot) this.followTarget(this.shot);
    this.lastFrame = this.playTime.now;
    this.art.advance(1);
    this.updateWorld(0);
    if (this.voyage.over) this.endVoyage();
    this.log.built();
    this.onCleanup(() => this.log.tornDown());
    stage.animate(() => {
      const { now } = this.playTime;
      this.log.frame(now - this.lastFrame);
      const step = min(LONGEST_FRAME, (now - this.lastFrame) / 1000);
      this.lastFrame = now;
      this.updateWorld(step);
    });
  }

  private listen(): void {
    this.hand = new Hand<Means>(
      this,
      {
        things: () => this.things(),
        ready: () => !this.voyage.over,
        gesture: ({ means }, press) => this.touch(means, press),
        // Every press is a gesture; see `touch`.
        tapped() {},
        refused: ({ means }) => (means === 'nothing' ? playTapSound() : playNotYetTone()),
      },
      PULL.aims,
    );
    this.moveCritters = inviteCritters(this, {
      spots: pirateCritterSpots(this.stage),
      ambience: pirateAmbience(this.stage),
      hand: this.hand,
      blocked: () => this.busy,
    });
  }

  /** A ball or a coin is on its way. */
  private get busy(): boolean {
    return this.shot !== null || this.coin !== null;
  }

  private get ready(): boolean {
    return !this.busy && !this.voyage.over && ammoLeft(this.voyage.fired) > 0;
  }

  private get traffic(): Traffic {
    const { lanes, elapsed: time, W, H } = this;
    return { lanes, time, aspect: W / H, calm: settings.reducedMotion };
  }

  // Every frame

  private updateWorld(step: number): void {
    const { art, fleet, flock } = this;
    const calm = settings.reducedMotion;
    this.elapsed += step;
    const time = this.elapsed;
    fleet.sail(this.traffic, this.voyage, step);
    fleet.look(this.traffic, art.occluders);
    flock.fly(this.traffic);
    flock.look(art.occluders);
    art.advance(step);
    this.moveCritters(min(LONGEST_CRITTER_STEP, step));
    turnBeacon(art.beacon, time * (calm ? BEACON_SPEED.calm : BEACON_SPEED.lively));
    art.waves.position.y = calm ? 0 : 0.014 * Math.sin(0.7 * time);
    this.recoil = max(0, this.recoil - step / SECONDS.recoil);
    recoilCannon(art.cannon, this.recoil);
    this.blast.advance(step);
    this.splash.advance(step);
    this.flyBall();
    this.flyCoin();
    this.showCues();
    if (this.greeting) this.refreshReward(this.greeting);
    const { fired, over } = this.voyage;
    if (!over && isRoundOver(fired, this.shot !== null, this.coin !== null, allTreasures(this.voyage))) {
      this.finishRound();
    }
  }

  private layLanes(): void {
    this.lanes = boatLanes(this.voyage.number, this.W / this.H);
  }

  /** A turned tablet has moved the boats and gulls. A ball that is on its way to one comes down there. */
  private followTarget(shot: ShotFlight): void {
    const { lock, start, duration, arc } = shot;
    if (lock) shot.point = targetAt(lock, start + duration, this.traffic);
    this.art.orientCannon(shot.point, arc);
  }

  private flyBall(): void {
    const { shot } = this;
    if (!shot) return;
    const age = this.elapsed - shot.start;
    const part = min(1, age / shot.duration);
    this.ball.pose({ from: shot.from, to: shot.point, arc: shot.arc }, part, age);
    if (part === 1) this.land(shot);
  }

  private flyCoin(): void {
    const { coin } = this;
    if (!coin) return;
    const age = this.elapsed - coin.start;
    const slot = this.art.chest.coins[treasureCount(this.voyage) - 1];
    const to = slot.getWorldPosition(new Vector3());
    const part = min(1, age / COIN.seconds);
    this.flyingCoin.pose({ from: coin.from, to, arc: COIN.arc }, part, age);
    if (part < 1) return;
    this.coin = null;
    this.flyingCoin.hide();
    this.sync();
  }

  private showCues(): void {
    const { art, stage, elapsed } = this;
    const cannon = stage.project(art.cannon.anchor);
    this.clearanceCue.show(this.clearanceUntil > elapsed, cannon, elapsed);
    this.cry.show(this.cryUntil > elapsed);
    const { fired, treasures } = this.voyage;
    const target = this.fleet.boats.findIndex(
      ({ inSight, down }, index) => inSight && !down && !treasures[index],
    );
    const learns = fired === 0 || this.seeksWay;
    const wanted = learns && this.ready && !this.hand.plays && target >= 0;
    const at = wanted ? stage.project(this.fleet.boats[target].art.center) : null;
    this.handCue.show(elapsed, cannon, at, settings.reducedMotion);
  }

  // The child's finger

  private things(): Thing<Means>[] {
    return pirateThings(this.art, this.fleet, this.flock, this.ready);
  }

  /** A press on a target fires at once. A pull on the cannon aims, and fires when the finger lifts. */
  private touch(target: Means, press: Press): Gesture {
    if (typeof target === 'object') {
      this.fire(target, press.start);
      return AT_ONCE;
    }
    this.recoil = max(this.recoil, GRAB_NUDGE);
    playTapSound();
    this.say('aim');
    return {
      // Who aims may wait for a boat.
      get holds() {
        return pull(press) > PULL.aims;
      },
      go: () => this.followAim(press),
      lift: () => this.release(press),
      lose: () => this.cancelAim(),
    };
  }

  /** The boat or gull that a finger means, or null for the water. */
  private lockAt(point: ScreenPoint): AimLock | null {
    const targets = this.things().filter(({ means, works }) => typeof means === 'object' && works?.());
    return (meantAt(this.stage, [point], targets)?.means as AimLock | undefined) ?? null;
  }

  private followAim(press: Press): void {
    const { last } = press;
    if (pull(press) > PULL.aims) this.gunner.drawAim(this.lockAt(last), last, this.traffic);
    else this.gunner.hideAim();
  }

  /** A tap on the cannon fires nothing: the child sees and hears what to tap instead. */
  private release(press: Press): void {
    if (pull(press) < PULL.fires) {
      this.seeksWay = true;
      this.handCue.again(this.elapsed);
      showActionCaption(this.words(WORDS).help);
      return this.cancelAim();
    }
    this.gunner.hideAim();
    this.fire(this.lockAt(press.last), press.last);
  }

  private cancelAim(): void {
    this.gunner.hideAim();
    if (!this.busy && !this.voyage.over) this.say('help');
  }

  // Shots

  private fire(lock: AimLock | null, point: ScreenPoint): void {
    if (!this.ready) return;
    const { art, voyage, elapsed } = this;
    counters.action('shoot');
    recoilCannon(art.cannon, 0);
    const aim = this.gunner.resolveAim(lock, point, this.traffic);
    if (!shotClear(art.cannon, aim.point, aim.arc, art.obstacles)) {
      this.log.blockedShots++;
      this.clearanceUntil = elapsed + SECONDS.clearance;
      this.say('clear');
      return;
    }
    const from = this.gunner.muzzle;
    this.shot = { ...aim, from, start: elapsed };
    this.log.fired(from, aim, voyage.fired);
    this.voyage = { ...voyage, fired: voyage.fired + 1 };
    this.seeksWay = false;
    this.recoil = 1;
    this.blast.start(art.cannon.muzzle);
    this.say('aim');
    this.sync();
    playSound('pirate-cannon', () => playTone(135, 0.16, 'triangle'), { vary: true });
  }

  private land({ point, lock, start, duration }: ShotFlight): void {
    this.shot = null;
    this.ball.hide();
    this.log.landed(1000 * (this.elapsed - start));
    // The ball may have landed a little before this frame, and the boats have sailed on.
    const traffic = { ...this.traffic, time: start + duration };
    const targets = this.lanes.map((lane, index) => ({
      point: boatAimPoint(lane, traffic.time, traffic.calm),
      hit: this.fleet.boats[index].down,
    }));
    const boat = nearestTarget(point, targets, HIT_RADIUS);
    if (boat >= 0) return this.hit(boat, point);
    if (lock?.kind === 'gull' && this.gullNear(lock.index, point, traffic)) return this.quack(lock.index);
    counters.retry();
    this.log.misses++;
    this.splash.start(point);
    this.say('miss');
    playSound('pirate-splash', () => playTone(300, 0.18, 'sine'), { vary: true });
  }

  private hit(boat: number, point: Vector3Like): void {
    const known = this.voyage.treasures[boat];
    this.voyage = hitBoat(this.voyage, boat, this.fleet.boats[boat].at.pass);
    if (known) {
      playTone(610, 0.14);
      return;
    }
    counters.progress();
    this.coin = { from: point, start: this.elapsed };
    this.sync();
    this.say('hit');
    const treasures = treasureCount(this.voyage);
    playSound('pirate-hit', () => playTone(510 + 65 * treasures, 0.2), { vary: true });
  }

  private gullNear(index: number, ball: Vector3Like, { time, aspect, calm }: Traffic): boolean {
    const { visible, point } = gullPass(time, index, aspect, calm);
    return visible && Math.hypot(point.x - ball.x, point.y - ball.y, point.z - ball.z) < GULL_RADIUS;
  }

  private quack(index: number): void {
    this.flock.startle(index, this.elapsed);
    this.log.quacks[index]++;
    this.cryUntil = this.elapsed + SECONDS.cry;
    this.cry.at(this.stage.project(this.flock.gulls[index].root));
    this.say('help');
    const squawk = () => {
      const stop = playTone(480, 0.1, 'sawtooth');
      this.time.delayedCall(100, () => playTone(370, 0.12, 'sawtooth'));
      return stop;
    };
    playSound('map-seagull', squawk, { gap: 700 });
  }

  // The voyage

  /** Shows the balls that are left and the treasures that are aboard. */
  private sync(): void {
    const { art, voyage, counts } = this;
    const treasures = treasureCount(voyage);
    art.syncAmmo(voyage.fired);
    art.syncTreasure(treasures - Number(this.coin !== null), treasures > 0);
    counts.show(ammoLeft(voyage.fired), treasures);
    this.tellAmmo();
  }

  protected override get won(): boolean {
    return allTreasures(this.voyage);
  }

  private finishRound(): void {
    this.voyage = { ...this.voyage, over: true };
    if (this.won) {
      if (!settings.stickers.includes('pirate')) this.greeting = { since: this.elapsed, seen: false };
      this.win();
    }
    this.endVoyage();
  }

  private endVoyage(): void {
    this.say(this.completed ? 'done' : 'round');
    if (this.greeting) return;
    const { taps } = this.pats;
    this.ending = showReplay(this, this.voyage.treasures, () => this.sailAgain(taps));
  }

  /** Waits until the shell's dialog about the first sticker is closed. Meanwhile nothing else asks for a press. */
  private refreshReward(greeting: { since: number; seen: boolean }): void {
    if (document.querySelector('.reward-modal')) greeting.seen = true;
    else if (greeting.seen || this.elapsed - greeting.since > GREETING_SECONDS) {
      this.greeting = null;
      this.endVoyage();
    }
  }

  /**
   * A hand that still pats on the cannon, where the button has appeared, does nothing: it has made no new tap since
   * `taps`.
   */
  private sailAgain(taps: number): void {
    const { pats, voyage } = this;
    if (pats.taps === taps && pats.expected()) return;
    for (const thing of this.ending) thing.destroy();
    this.playAgain();
    this.hand.cancel();
    this.voyage = newVoyage(voyage.number + 1);
    this.layLanes();
    this.elapsed = this.clearanceUntil = this.cryUntil = 0;
    this.art.orientCannon(AHEAD, 0);
    this.flock.startOver();
    this.handCue.startOver();
    this.say('help');
    this.sync();
  }

  /** "Sail again": who taps a boat sees the button for it stir. */
  override pressBeside(): void {
    if (!this.voyage.over || this.greeting) return;
    const [, , button] = this.ending;
    this.tweens.add({ targets: button, scale: { from: 1, to: 1.15 }, duration: 150, yoyo: true });
  }

  private say(name: PirateText): void {
    const words = this.words(WORDS);
    const text = name === 'done' && !this.greeting ? `${words.done} ${words.next}` : words[name];
    this.status.textContent = text;
    this.tellAmmo();
  }

  private tellAmmo(): void {
    const left = formatNumber(ammoLeft(this.voyage.fired));
    this.describe(`${this.status.textContent} ${this.words(WORDS).ammo}: ${left}`);
  }

  // For the shell

  override helpMove(): HelpMove | null {
    if (this.busy) return null;
    return pirateHelpMove(
      this.voyage,
      this.fleet.boats.map(({ inSight, down }) => inSight && !down),
    );
  }

  protected override instructionFor(): string {
    return this.words(WORDS)[this.voyage.over ? 'round' : 'help'];
  }

  override report() {
    const { log, art, fleet, flock, traffic, voyage, coin, elapsed, gunner, ball } = this;
    const coinProgress = coin && min(1, (elapsed - coin.start) / COIN.seconds);
    const controls = this.hand.state();
    return {
      ...this.facts(),
      ...reportVoyage({ scene: this, log, art, fleet, flock, traffic, voyage, coinProgress, controls }),
      phase: this.phase,
      completed: this.completed,
      busy: this.busy,
      rewardPending: this.greeting !== null,
      cueVisible: this.handCue.visible,
      clearanceCueVisible: this.clearanceCue.visible,
      aim: gunner.aim ?? this.shot,
      ball: ball.place,
    };
  }

  private get phase(): 'ready' | 'aiming' | 'flying' | 'collecting' | 'round-over' | 'won' {
    if (this.shot) return 'flying';
    if (this.coin) return 'collecting';
    if (this.voyage.over) return this.completed ? 'won' : 'round-over';
    return this.hand.current ? 'aiming' : 'ready';
  }
}
