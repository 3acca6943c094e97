// The wind orchestra: three bent pipes are turned until they join their tubes, the valves are opened, and the breeze
// plays a song on the bells.

import { translations as text } from '../../../../i18n';
import { FieldGame } from '../FieldGame';
import { ORGAN_PIPE_PATTERNS, ORGAN_PIPE_SCALE, SKY_COLORS } from '../kit';
import { pipesMatch } from '../rules';
import { SIGN_TILT, signPlace } from '../stage/concert';
import { Lamb } from '../stage/Lamb';
import { isCompactLandscape, isLandscape } from '../views';

const PIPES = [0, 1, 2];
/** Of the pipes and of their bells, in Hz. */
const NOTES = [392, 494, 587];
const APART = 3.2;
const VALVE = { open: 0x99d5ac, closed: 0xddbcc8 };
const GOAL_SIZE = 0.98;
/** As large as a phone needs them. */
const VALVE_SIZE = { usual: 1.2, compact: 1.7 };
const BELL_SIZE = 1.65;
const QUARTER = Math.PI / 2;
/** What the variant of a pipe's tubes adds to the direction that they want. */
const SINGING = 4;
const LONG_STEM = 8;
const WHISTLE = { colour: 0xd8f2f6, open: { seconds: 0.3, dots: 7 }, closed: { seconds: 0.14, dots: 4 } };
/** Where the lamb stands and its size: beside the bells, or between them where there is no room. */
const LAMB = { wide: [[5.5, 0.18, 2.4], 1.35], tall: [[1.6, 0.18, 2.5], 1] } as const;
const SCARF = 0xe58aa6;
const SONG = { step: 180, seconds: 0.3 };

const RESET = text('islands.packs.sky.scenes.5f89caa52708');
const NEW_SONG = text('islands.packs.sky.scenes.6497511e6bec');
const TURN_PIPE = text('islands.packs.sky.scenes.faba9778a878');
const TURN_VALVE = text('islands.packs.sky.scenes.112e4545439f');
const BLOW = text('islands.packs.sky.scenes.164b6fa011ef');
const JOIN_AND_OPEN_FIRST = text('islands.packs.sky.scenes.1ce143add22a');
const SINGING_SKY = text('islands.packs.sky.scenes.b59fd6dccb94');
const MATCH_AND_BLOW = text('islands.packs.sky.scenes.2df983f234a1');

export class WindOrchestra extends FieldGame {
  protected readonly buttonWords = { undo: RESET, replay: NEW_SONG };
  /** Quarter turns of each pipe. */
  private turns = [0, 0, 0];
  /** Open or not. */
  private valves = [false, false, false];
  /** The song of this round has been blown. */
  private played = false;

  private lamb!: Lamb;

  constructor() {
    super('g-cloud-orchestra');
  }

  override create(): void {
    super.create();
    const [place, size] = isLandscape(this.W, this.H) ? LAMB.wide : LAMB.tall;
    this.lamb = new Lamb(this.stage, place, size, SCARF, () => this.node(this.next)?.object);
  }

  private get pattern(): readonly number[] {
    return ORGAN_PIPE_PATTERNS[this.round % ORGAN_PIPE_PATTERNS.length];
  }

  protected takeBack(): void {
    this.turns = [0, 0, 0];
    this.valves = [false, false, false];
    this.played = false;
  }

  protected begin(): void {
    this.takeBack();
  }

  protected draw(): void {
    for (const i of PIPES) {
      this.drawPipe(i);
      const ring = { color: SKY_COLORS[i], size: BELL_SIZE, tap: () => this.ring(i) };
      this.piece(`bell-${i}`, 'bell', ring);
    }
    const breeze = { color: 0x327f96, variant: 1, words: BLOW, tap: () => this.blow() };
    this.piece('blow', 'wind', breeze);
    this.pointOut();
  }

  private drawPipe(i: number): void {
    const { pattern, turns, valves, played, W, H } = this;
    const compact = isCompactLandscape(W, H);
    const x = (i - 1) * APART;
    const at = [x, 2.5, -1] as const;
    const color = SKY_COLORS[i + 1];
    const goal = { color: 0xd1e1ec, at: signPlace(i, compact), size: GOAL_SIZE };
    const { object } = this.piece(`pattern-${i}`, 'organ-elbow', goal);
    object.rotation.set(SIGN_TILT, 0, pattern[i] * QUARTER);

    const turn = {
      color,
      at,
      size: ORGAN_PIPE_SCALE,
      floats: true,
      words: TURN_PIPE,
      tap: () => this.turn(i),
    };
    this.piece(`pipe-${i}`, 'organ-elbow', turn).object.rotation.z = turns[i] * QUARTER;
    const sings = played || (this.joined(i) && valves[i]);
    const variant = pattern[i] + (sings ? SINGING : 0) + (compact ? LONG_STEM : 0);
    this.piece(`route-${i}`, 'organ-route', { color, variant, at, size: 1 });

    this.piece(`valve-${i}`, 'wheel', {
      color: valves[i] ? VALVE.open : VALVE.closed,
      at: [x, 1.2, compact ? 1.4 : 0.34],
      size: compact ? VALVE_SIZE.compact : VALVE_SIZE.usual,
      floats: true,
      spin: 'once',
      words: TURN_VALVE,
      tap: () => this.open(i),
    });
  }

  private pointOut(): void {
    this.guide(this.next);
    this.say(this.played ? SINGING_SKY : MATCH_AND_BLOW);
  }

  /** What there is to do; the lamb looks at it, too. */
  private get next(): string {
    const loose = PIPES.find(i => !this.joined(i));
    if (loose !== undefined) return `pipe-${loose}`;
    const closed = this.valves.indexOf(false);
    if (closed >= 0) return `valve-${closed}`;
    return this.played ? 'replay' : 'blow';
  }

  private joined(i: number): boolean {
    return this.turns[i] === this.pattern[i];
  }

  private turn(i: number): void {
    this.turns[i] = (this.turns[i] + 1) % 4;
    this.played = false;
    this.redraw();
    this.whistle(i);
  }

  private open(i: number): void {
    this.valves[i] = !this.valves[i];
    this.played = false;
    this.redraw();
    this.whistle(i, this.valves[i]);
  }

  /** A pipe that is set right tells so: softly, and loudly once the wind can pass. */
  private whistle(i: number, sound = true): void {
    const pipe = this.node(`pipe-${i}`);
    if (!pipe || !sound || !this.joined(i)) return;
    const { seconds, dots } = this.valves[i] ? WHISTLE.open : WHISTLE.closed;
    this.note(NOTES[i], seconds);
    this.popAt(pipe.anchor, WHISTLE.colour, dots);
  }

  private ring(i: number): void {
    this.note(NOTES[i], SONG.seconds);
    this.sparkle(`bell-${i}`);
  }

  private blow(): void {
    const { turns, pattern, valves } = this;
    if (!pipesMatch(turns, pattern) || valves.includes(false)) return this.notYet(JOIN_AND_OPEN_FIRST);
    if (!this.played) this.rewardRound();
    this.played = true;
    this.redraw();
    this.lamb.cheer();
    for (const i of PIPES) this.later(i * SONG.step, () => this.ring(i));
  }

  override getState() {
    const { turns, pattern, valves, played } = this;
    return this.snapshot({ turns, pattern, valves, played });
  }
}
