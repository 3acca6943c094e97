// The base of the twelve sky games: the deck with its life and its visitors, the stars, how right, wrong and early
// moves feel, and the rings around what the child may use next. Each game draws its own pieces.

import { type Object3D, Vector3 } from 'three';
import type { AmbientDirector } from '../../../activities/ambient/AmbientDirector';
import { takenIn } from '../../../activities/guests/Room';
import type { Answer } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import { DRUMMED } from '../../../activities/kits/PlaybackTracker';
import type { ActivityId } from '../../../core/activityIds';
import { counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import type { ScreenPoint } from '../../../core/screenPoint';
import { settings } from '../../../core/settings';
import { playOopsTone, playTone } from '../../../core/sound';
import { type TextMap, translations } from '../../../i18n';
import { isRoundButton, RoundScene } from '../../rounds/RoundScene';
import type { Move, RoundRules, RoundState } from '../../rounds/rules';
import { Halos } from './halos';
import { type OfPiece, Pieces, type SkyNode } from './Pieces';
import type { SkyPlace } from './skyPlace';
import { buildSkyStage } from './stage';
import { StarRow } from './stars';
import { type Screen, type SkyView, screenOf, skyView } from './views';
import { skyVisitors } from './visitors';
import { WheelTurn } from './WheelTurn';

const BACKGROUND = { cotton: 0x9dc9df, others: 0x81b8d4 };
const BUTTON_SIZE = 0.9;
const HINT_MS = 1200;
/** The chime sounds after every right move. Only a new star gets its full volume. */
const SMALL_STEP_GAIN = 0.6;

const TRY_ANOTHER = translations('islands.packs.sky.base.9c2603522c76');
const FOLLOW_THE_RING = translations('islands.packs.sky.base.423f4d7624d9');

export abstract class SkyActivity<
  State extends RoundState = RoundState,
  Role extends string = string,
> extends RoundScene<OfPiece, State, Role> {
  protected pieces!: Pieces<Role>;
  protected screen!: Screen;
  /** The angle of each wheel in radians, by the wheel's name. */
  readonly wheelAngles = new Map<string, number>();
  private view!: SkyView;
  private halos!: Halos;
  private stars!: StarRow;
  private visitors!: AmbientDirector;
  /** Until when the answer to a wrong or early move glows, in ms of the page's clock. */
  private hintUntil = 0;
  /** What a wrong move was answered with, if the game has a text for it. */
  private advice?: TextMap;
  private singing = false;

  constructor(
    id: ActivityId,
    rules: RoundRules<State, Role>,
    private readonly place: SkyPlace,
  ) {
    super(id, rules);
  }

  /** What the two round buttons say. */
  protected abstract readonly buttonWords: { undo: TextMap; replay: TextMap };
  /** What the status line says when only a new round is left. Most games say nothing then. */
  protected readonly afterwards?: TextMap;
  /** Names every piece of the present state. */
  protected abstract draw(): void;
  /** What the child is told about the present state. */
  protected abstract story(): TextMap;

  protected right(_move: Move<Role>, _tapped: boolean): void {}

  protected wrong(_move: Move<Role>): void {
    this.hint();
  }

  protected early(_move: Move<Role>): void {
    this.notYet();
  }

  /** Called when play stops: ends what the game does by itself. */
  protected interrupted(): void {}

  create(): void {
    this.setupSky();
    this.redraw();
    // In a finished round everything has arrived: a turned tablet does not send it off again.
    if (this.rules.finished(this.roundState)) this.pieces.travel(true);
    this.startPlay();
  }

  /** The deck with its life, the child's hand on it, and the stars. */
  private setupSky(): void {
    const { place, rules } = this;
    this.setup(BACKGROUND[place.setting === 'cotton' ? 'cotton' : 'others']);
    const { stage, W, H } = this;
    this.screen = screenOf(W, H);
    this.view = skyView(this.screen, place.views);
    stage.setPerspective(this.view.camera);
    const { flowers } = buildSkyStage(stage, place).userData;
    this.prepareScene({
      things: () => this.things(),
      ready: () => this.ready,
      pressed: ({ means }) => this.pressPiece(this.node(means)!),
      gesture: ({ means }) => (this.node(means)?.options.spin ? new WheelTurn(this, means) : undefined),
      tapped: ({ means }) => this.tap(means),
      leadsOn: ({ means }, again) => this.leadsOn(means, again),
      brought: ({ means }, place, from) => this.drop(means, place.means, !from),
      chose: thing => thing && this.explainChoice(thing.means),
      refused: thing => this.refused(thing),
    });
    this.pieces = new Pieces<Role>(this);
    this.halos = new Halos(stage);
    this.stars = new StarRow(stage, this.view.stars, rules.goal);
    this.stars.paintProgress(this.earned);
    this.inviteVisitors(flowers);
  }

  private inviteVisitors(flowers: readonly Vector3[]): void {
    this.visitors = skyVisitors(this.stage, this.place.setting, flowers, {
      taken: () => takenIn(this, this.stars.row),
      paused: () => this.unavailable,
      calm: () => settings.reducedMotion,
      play: playTone,
    });
  }

  override pressBeside({ x, y }: ScreenPoint): void {
    this.visitors.tap(x, y);
  }

  override get ready(): boolean {
    return super.ready && !this.pieces.moving;
  }

  protected override interrupt(): void {
    super.interrupt();
    this.singing = false;
    this.interrupted();
  }

  // Pieces

  override get signs(): readonly Object3D[] {
    return this.pieces.all.filter(({ options }) => options.sign).map(({ object }) => object);
  }

  protected get props(): Pieces<Role> {
    return this.pieces;
  }

  protected redraw(isNewRound = false): void {
    this.pieces.draw(
      () => {
        this.draw();
        this.drawButtons();
      },
      ({ options }) => !(isNewRound && options.endsWithRound),
    );
    this.showNext();
    this.point();
  }

  private drawButtons(): void {
    const { pieces, buttonWords } = this;
    const [x, y, z] = this.view.again;
    const undo = { icon: 'undo', words: buttonWords.undo } as const;
    const replay = { icon: 'again', words: buttonWords.replay } as const;
    pieces.piece('undo', 'undo', { ...undo, at: [-x, y, z], size: BUTTON_SIZE, tap: () => this.undo() });
    pieces.piece('replay', 'replay', {
      ...replay,
      at: [x, y, z],
      size: BUTTON_SIZE,
      tap: () => this.replay(),
    });
  }

  private things(): Thing<string>[] {
    return this.pieces.all
      .filter(({ name, enabled }) => enabled && !(name === 'undo' && this.rewarded))
      .map(piece => ({
        name: this.nameOf(piece.name),
        object: piece.object,
        means: piece.name,
        button: isRoundButton(piece.name),
        toy: piece.options.toy ?? piece.name === 'undo',
        works: () => this.works(piece),
        loose: () => Boolean(piece.options.carry),
        takes: brought => this.answer(brought, piece.name),
        also: piece.options.also?.flatMap(name => this.node(name)?.object ?? []),
        seat: () => piece.options.seat && new Vector3(...piece.options.seat),
      }));
  }

  protected pressPiece({ name, options }: SkyNode): void {
    const { carry, words, spin, tap, icon = spin ? 'turn' : 'tap' } = options;
    const move = tap === true && this.moveOf(name);
    // A move that is refused is answered when the finger lifts. Words at the press would be cut off by that.
    const refused = move && this.judge(move) !== 'right';
    this.answerPress(carry ? 'drag' : name === 'undo' ? 'undo' : 'select', refused ? undefined : words, icon);
  }

  // The child's moves

  /**
   * Whether a tap makes a move. A piece that can be carried is only chosen by a tap, unless the tap is a right move,
   * or the piece has nowhere to go yet.
   */
  private works(piece: SkyNode): boolean {
    const { tap, carry } = piece.options;
    if (!tap || !carry || typeof tap === 'function') return Boolean(tap);
    const move = this.moveOf(piece.name);
    return (
      move !== undefined && (this.judge(move) === 'right' || !this.hand.hasPlace(this.nameOf(piece.name)))
    );
  }

  /** What the rules would answer if the piece were brought to that place. */
  private answer(name: string, place: string): Answer {
    const move = this.moveOf(place, name);
    return move && (this.judge(move) ?? 'early');
  }

  /** Does what a tap on the piece does. */
  tap(name: string): void {
    const tap = this.node(name)?.options.tap;
    if (typeof tap === 'function') return tap();
    const move = tap && this.moveOf(name);
    if (move) this.apply(move, true);
  }

  /** A piece is brought to another, perhaps by two taps. */
  protected drop(name: string, place: string, tapped: boolean): void {
    const move = this.moveOf(place, name);
    if (move) this.apply(move, tapped);
  }

  /** Called when a tap has chosen a piece: tells where it goes, or why it is too early for it. */
  private explainChoice(name: string): void {
    const { tap, carry } = this.node(name)?.options ?? {};
    if (tap === true) this.tap(name);
    else if (carry && carry !== true) this.say(carry);
  }

  turnWheel(name: string, angle: number): void {
    const piece = this.node(name);
    this.wheelAngles.set(name, angle);
    if (piece?.wheel) piece.wheel.rotation[piece.options.axis ?? 'z'] = angle;
  }

  protected moveOf(place: string, brought = ''): Move<Role> | undefined {
    const to = this.node(place)?.options;
    if (to?.role === undefined) return undefined;
    const { role, number } = this.node(brought)?.options ?? {};
    return { bring: role as Role, number, to: to.role as Role, at: to.number };
  }

  // What a move feels like

  /** Answers a wrong move: the things of the next right one glow for a moment. */
  protected hint(text?: TextMap): void {
    counters.retry();
    this.advice = text;
    this.hintUntil = performance.now() + HINT_MS;
    this.playback.sample('ui-hint', playOopsTone, DRUMMED);
    this.say(text ?? TRY_ANOTHER);
  }

  /** Without a text of its own, a wrong move is answered by what the game asks for now. */
  protected override get correction(): string {
    return this.words(this.advice ?? this.story());
  }

  /** Answers a move that comes too early. Without a text, the words for the next move tell what is missing. */
  protected notYet(text?: TextMap): void {
    this.hintUntil = performance.now() + HINT_MS;
    this.boing();
    if (text) this.answerInWords(this.words(text));
    else this.tellNext();
    this.say(text ?? FOLLOW_THE_RING);
  }

  /** Nobody speaks while a song plays. */
  protected override answerInWords(words: string): void {
    if (!this.singing) super.answerInWords(words);
  }

  /** Lets a piece glitter without a sound, such as one that sings. */
  protected shine(name: string): void {
    const piece = this.node(name);
    if (piece) this.glitter(piece.anchor);
    this.pieces.touch(name);
  }

  protected sparkle(name: string): void {
    this.shine(name);
    this.note(560 + 60 * Math.min(6, this.earned), 0.12, 'sky-chime', SMALL_STEP_GAIN);
  }

  /** Answers a move that brings the round on. */
  protected progress(name: string): void {
    counters.progress();
    this.sparkle(name);
  }

  /** Runs the callback after this time, unless play stops before. */
  protected later(ms: number, callback: () => void): void {
    this.playback.after(ms, callback);
  }

  /** Plays a song and ends the one before. It begins once nobody speaks, and the round's reward waits for its end. */
  protected playSong(notes: number, step: number, play: (i: number) => void): void {
    this.playback.stop();
    this.interrupted();
    this.singing = true;
    this.playback.afterSpeech(() => {
      for (let i = 0; i < notes; i++) this.later(i * step, () => play(i));
      this.later(notes * step, () => {
        this.singing = false;
      });
    });
  }

  protected override get moving(): boolean {
    return this.singing || super.moving;
  }

  // Rewards

  protected reward(goal: number): void {
    counters.progress();
    counters.complete();
    this.stars.paintProgress(this.earned);
    this.glitter(this.stars.newest(this.earned));
    if (this.earned === goal) this.win();
    else this.note(880, 0.2, 'sky-chime');
  }

  // Help

  /** Finds the next move, and sets the text of the status line. */
  private showNext(): void {
    const { rules, roundState } = this;
    this.next = this.findNext();
    const isOver = rules.finished(roundState) && !rules.next(roundState);
    this.say(isOver ? this.afterwards : this.story());
  }

  /** The first piece of each kind that the move names. */
  protected thingsOf({ bring, number = 0, to, at = 0 }: Move<Role>): string[] {
    const find = (role: Role, which: number) =>
      this.pieces.all.find(({ options }) => options.role === role && (options.number ?? 0) === which);
    const found = [bring && find(bring, number), find(to, at)];
    return found.flatMap(piece => (piece ? [piece.name] : []));
  }

  /** Rings glow around the piece to act on now, and around the chosen one. */
  protected point(): void {
    const { next, selected, pieces } = this;
    const [now] = this.ready && !this.hand.plays ? this.nextNow : [];
    const time = performance.now();
    const hinted = time < this.hintUntil ? next : [];
    const beat = settings.reducedMotion ? 1 : 1 + 0.12 * Math.sin(time / 260);
    const shown = pieces.all.filter(
      ({ name, enabled, body }) =>
        enabled && body.visible && (name === selected || name === now || hinted.includes(name)),
    );
    this.halos.show(shown.map(piece => [piece, piece.name === now ? beat : 1]));
  }

  override helpMove(): HelpMove | null {
    const move = super.helpMove();
    const [first, second] = this.next;
    const turns = !second && this.node(first)?.options.spin;
    return move && turns ? { ...move, gesture: 'turn' } : move;
  }

  /** A piece that can be carried tells where it goes. */
  protected override captionOf(thing: string): string | undefined {
    const { words, carry } = this.node(this.hand.thing(thing)?.means ?? '')?.options ?? {};
    const told = words ?? carry;
    return told && told !== true ? this.words(told) : undefined;
  }

  protected override instructionFor(): string {
    return this.words(this.story());
  }

  // For outside inspection: the game itself calls none of these

  override report(): object {
    return this.snapshot(this.roundState);
  }

  /** What every sky game tells about itself, together with the given fields. */
  state(extra: object = {}): object {
    return this.stage.asDrawn(() => structuredClone(this.snapshot(extra)));
  }

  protected snapshot<Extra extends object>(extra: Extra) {
    const { roundState, pendingAwards, next, stage, pieces, hand } = this;
    const { current, held } = hand;
    const all = pieces.all.map(({ name, object }) => ({ name: this.nameOf(name), object, means: name }));
    const seen = new Map(hand.seen(all).map(place => [place.name, place]));
    return {
      ...this.sceneState(),
      round: roundState.round,
      mistakes: roundState.mistakes,
      pendingAwards,
      guide: [...next],
      dragging: current && { id: held?.means, pointer: current.id, moved: current.moved },
      objects: pieces.all.map(({ name: id, object, anchor, enabled }) => {
        const name = this.nameOf(id);
        const projected = stage.project(anchor);
        const { x, y, width, height } = seen.get(name) ?? { ...projected, width: 0, height: 0 };
        return {
          id,
          name,
          x,
          y,
          width,
          height,
          visible: projected.visible,
          interactive: enabled && this.ready && !(id === 'undo' && this.rewarded),
          world: object.getWorldPosition(new Vector3()).toArray(),
          projected,
        };
      }),
      ...structuredClone(extra),
    };
  }
}
