// What the twelve sky games have in common: the deck with its life, rounds with their stars and the sticker, what a
// right, a wrong and an early move feel like, and the help. A game keeps its state in fields of its own and builds its
// pieces from them.

import type { Input } from 'phaser';
import type { Vector3 } from 'three';
import { showActionCaption } from '../../../activities/actionCaption';
import type { AmbientDirector, BlockedDisc } from '../../../activities/ambient/director';
import { visitorTapAllowed } from '../../../activities/ambient/director';
import { reachOnScreen } from '../../../activities/kits/controlZones';
import type { ActivityId } from '../../../core/activityIds';
import { counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { settings } from '../../../core/settings';
import { playNotYetTone, playOopsTone, playTapSound, playTone, type SoundName } from '../../../core/sound';
import { type TextMap, translations } from '../../../i18n';
import type { Point } from '../../../world/kit/drawn';
import { SkyHand } from './hand';
import { type PieceOptions, PieceScene, type SkyNode } from './PieceScene';
import { pieceNumber } from './places';
import { buildSkyStage } from './stage';
import { StarRow } from './stars';
import { isCottonGame, skyView } from './views';
import { skyVisitors } from './visitors';

const BACKGROUND = { cotton: 0x9dc9df, cloud: 0x81b8d4 };
const FAR = 160;
/** How many rounds the sticker takes; three unless named. */
const GOALS: Partial<Record<ActivityId, number>> = {
  'g-cloud-kites': 1,
  'g-cloud-bridges': 2,
  'g-cloud-orchestra': 2,
  'g-cotton-vines': 2,
  'g-cotton-build': 2,
  'g-cotton-carousel': 2,
};
const HINT_MS = 1200;
const BUTTONS = ['undo', 'replay'];

const TRY_ANOTHER = translations('islands.packs.sky.base.9c2603522c76');
const FOLLOW_THE_RING = translations('islands.packs.sky.base.423f4d7624d9');

export abstract class SkyActivity extends PieceScene {
  round = 0;
  mistakes = 0;
  private readonly goal: number;
  private hand!: SkyHand;
  private stars!: StarRow;
  private visitors!: AmbientDirector;
  /** The next move: the piece to act on, and perhaps where it goes. */
  private guided: string[] = [];
  /** In ms of the page's clock. */
  private hintUntil = 0;

  constructor(id: ActivityId) {
    super(id);
    this.goal = GOALS[id] ?? 3;
  }

  /** What the two round buttons say. */
  protected abstract readonly buttonWords: { undo: TextMap; replay: TextMap };
  /** One step back, or all of them: changes the game's fields. */
  protected abstract undo(): void;
  /** Sets the game's fields for a new round; `round` has been raised. */
  protected abstract begin(): void;
  /** The round is won as soon as something has arrived by itself. */
  protected get arriving(): boolean {
    return false;
  }
  /** Play stops: whatever passes by itself ends here. */
  protected interrupted(): void {}

  create(): void {
    const { id } = this;
    this.setup(isCottonGame(id) ? BACKGROUND.cotton : BACKGROUND.cloud);
    const { stage, W, H } = this;
    const { camera, stars, again } = skyView(W, H, id);
    stage.setPerspective({ ...camera, far: FAR });
    const { flowers } = buildSkyStage(stage, id).userData;
    this.preparePieces();
    this.stars = new StarRow(stage, stars, this.goal);
    this.stars.show(this.earned);
    this.hand = new SkyHand(this);
    this.makeButton('undo', again && [-again[0], again[1], again[2]], () => this.undo());
    this.makeButton('replay', again, () => {
      this.round++;
      this.begin();
    });
    this.redraw();
    this.inviteVisitors(flowers);
    this.startPlay();
  }

  private inviteVisitors(flowers: readonly Vector3[]): void {
    this.visitors = skyVisitors(this.stage, this.id, flowers, {
      blocked: () => this.blockedDiscs(),
      paused: () => this.unavailable,
      calm: () => settings.reducedMotion,
      play: playTone,
    });
    // After the hand, which has taken the press if it was for a piece.
    this.input.on('pointerdown', (pointer: Input.Pointer) => {
      const { x, y } = this.scenePoint(pointer);
      const { holding, carrying } = this.hand;
      if (visitorTapAllowed({ available: !this.unavailable, control: Boolean(holding), carrying }))
        this.visitors.tap(x, y);
    });
  }

  private makeButton(key: 'undo' | 'replay', at: Point | undefined, change: () => void): void {
    const tap = () => {
      if (key === 'undo' && this.finished) return;
      this.interrupt();
      this.selected = '';
      if (key === 'replay') counters.replay();
      change();
      this.redraw();
    };
    this.piece(key, key, { words: this.buttonWords[key], at, tap }).icon = key === 'undo' ? 'undo' : 'again';
  }

  /** Nothing travels and no reward is due, so that the child can go on. */
  get ready(): boolean {
    return !this.unavailable && !this.moving && this.pendingAwards === 0;
  }

  protected override interrupt(): void {
    this.hand.cancel();
    super.interrupt();
    this.interrupted();
  }

  protected advance(): void {
    this.travel();
    this.hand.update();
  }

  protected override enliven(): void {
    super.enliven();
    this.showHalos();
  }

  // Pieces

  /** Builds all pieces anew from the game's state. */
  protected redraw(): void {
    const gone = this.clearPieces(BUTTONS);
    this.selected = '';
    this.draw();
    // Now that the new pieces hold on to the models that they share with the old ones.
    this.stage.remove(gone);
    this.zones.follow();
    this.showHalos();
  }

  protected takesPress(key: string): boolean {
    return this.ready && !(key === 'undo' && this.finished);
  }

  answerPress({ key, object, options, icon }: SkyNode): void {
    counters.action(options.carry ? 'drag' : key === 'undo' ? 'undo' : 'select');
    playTapSound();
    this.helpJiggle.settle(object);
    this.touch(key);
    if (options.words) showActionCaption(options.words, icon);
  }

  /** A tap brings what was chosen before, if the piece takes it; else it does what the piece is for. */
  tapPiece(key: string): void {
    const options = this.node(key)?.options;
    if (!options) return;
    const { tap, carry, takes } = options;
    if (this.selected !== key && this.bring(this.selected, takes, true)) return;
    if (tap) tap();
    else if (carry) {
      this.selected = key;
      if (carry !== true) this.say(carry);
    }
  }

  /** A carried piece is dropped on another. */
  give(key: string, target: string): void {
    if (!this.bring(key, this.node(target)?.options.takes, false)) this.notYet();
  }

  private bring(key: string, takes: PieceOptions['takes'], tapped: boolean): boolean {
    const name = key.replace(/-\d+$/, '');
    if (!takes || !Object.hasOwn(takes, name)) return false;
    takes[name](pieceNumber(key), tapped);
    return true;
  }

  // What a move feels like

  /** A wrong move. */
  protected hint(text: TextMap = TRY_ANOTHER): void {
    counters.retry();
    this.mistakes++;
    this.hintUntil = performance.now() + HINT_MS;
    this.playback.sample('ui-hint', playOopsTone);
    this.say(text);
  }

  /** A move that is right, but too early. */
  protected notYet(text: TextMap = FOLLOW_THE_RING): void {
    this.hintUntil = performance.now() + HINT_MS;
    this.boing();
    showActionCaption(text);
    this.say(text);
  }

  boing(): void {
    if (!this.unavailable) playNotYetTone();
  }

  protected sparkle(key: string): void {
    const node = this.node(key);
    if (node) this.glitter(node.anchor);
    this.touch(key);
    this.note(560 + 60 * Math.min(6, this.earned), 0.12, 'sky-chime');
  }

  protected note(frequency: number, seconds: number, effect?: SoundName): void {
    if (this.unavailable) return;
    if (effect) this.playback.sample(effect, () => playTone(frequency, seconds));
    else this.playback.sound(frequency, seconds);
  }

  /** Dropped when play stops before. */
  protected later(ms: number, callback: () => void): void {
    this.playback.after(ms, callback);
  }

  // Rewards

  protected override get won(): boolean {
    return this.earned + this.pendingAwards + Number(this.arriving) >= this.goal;
  }

  protected reward(): void {
    counters.progress();
    counters.complete();
    this.stars.show(this.earned);
    this.glitter(this.stars.newest(this.earned));
    if (this.earned >= this.goal) this.win();
    else this.note(880, 0.2, 'sky-chime');
  }

  // Help

  /** The next move: a piece to act on, and where it goes if it is carried. */
  protected guide(...keys: [first: string, second?: string]): void {
    this.guided = keys.filter(key => key !== undefined);
  }

  /** The piece to act on now: the second one as soon as the first is chosen. */
  private get cued(): string | undefined {
    if (!this.ready || this.hand.holding) return undefined;
    const [first, second] = this.guided;
    return second && this.selected === first ? second : first;
  }

  private showHalos(): void {
    const { cued, guided, selected } = this;
    const time = performance.now();
    const hinted = time < this.hintUntil ? guided : [];
    const beat = settings.reducedMotion ? 1 : 1 + 0.12 * Math.sin(time / 260);
    for (const { key, halo } of this.nodes.values()) {
      if (!halo) continue;
      halo.visible = key === selected || key === cued || hinted.includes(key);
      halo.scale.setScalar(halo.userData.size * (key === cued ? beat : 1));
    }
  }

  override helpMove(): HelpMove | null {
    const [first, second] = this.guided;
    if (!first || !this.ready) return null;
    const turns = !second && this.node(first)?.options.spin;
    return {
      from: this.nameOf(first),
      ...(second && { to: this.nameOf(second) }),
      ...(turns && { gesture: 'turn' as const }),
    };
  }

  /** What visitors keep away from. */
  private blockedDiscs(): BlockedDisc[] {
    const { stage } = this;
    const discs = [...this.nodes.values()].map(({ anchor, reach, enabled }) => ({
      ...stage.project(anchor),
      r: Math.max(30, reachOnScreen(stage, anchor, reach).width / 2),
      soft: !enabled,
    }));
    return [...discs, { ...stage.project(this.stars.row), r: 20 + 18 * this.goal, soft: true }];
  }

  // For outside inspection

  /** What every game's state has; a game adds its own fields. */
  protected state<Extra extends object>(extra: Extra) {
    const { W, H, round, mistakes, pendingAwards, guided, stage } = this;
    const { holding } = this.hand;
    return {
      ...this.sceneState(),
      W,
      H,
      round,
      mistakes,
      pendingAwards,
      guide: [...guided],
      dragging: holding && { id: holding.target, pointer: holding.pointer, moved: holding.moved },
      objects: [...this.nodes.values()].map(({ key, anchor, enabled }) => {
        const { x, y, visible } = stage.project(anchor);
        return {
          id: key,
          name: this.nameOf(key),
          x,
          y,
          visible,
          interactive: enabled && this.takesPress(key),
        };
      }),
      ...structuredClone(extra),
    };
  }
}
