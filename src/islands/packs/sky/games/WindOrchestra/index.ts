// The wind orchestra, as the child sees and hears it: the pipes with their signs and valves, the bells that sing, and a
// lamb that listens.

import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { Lamb } from '../../stage/Lamb';
import { SIGN_TILT } from './concert';
import { BREEZE, bellSpot, lambPlace, pipeSpot, place, routeSpot, signSpot, valveSpot } from './place';
import { isJoined, type OrchestraRole, type OrchestraState, orchestraRules, PIPES } from './rules';

const COLOURS = {
  sign: 0xd1e1ec,
  open: 0x99d5ac,
  closed: 0xddbcc8,
  breeze: 0x327f96,
  whistle: 0xd8f2f6,
};
/** The note of each pipe and of its bell, in Hz. */
const NOTES = [392, 494, 587];
const QUARTER = Math.PI / 2;
/** The variant of the fixed tubes is the pipe's right direction, plus these. */
const TUBES = { singing: 4, longStem: 8 };
const WHISTLE = { open: { seconds: 0.3, dots: 7 }, closed: { seconds: 0.14, dots: 4 } };
const SONG = { step: 180, seconds: 0.3 };

const RESET = text('islands.packs.sky.scenes.5f89caa52708');
const NEW_SONG = text('islands.packs.sky.scenes.6497511e6bec');
const TURN_PIPE = text('islands.packs.sky.scenes.faba9778a878');
const TURN_VALVE = text('islands.packs.sky.scenes.112e4545439f');
const BLOW = text('islands.packs.sky.scenes.164b6fa011ef');
const JOIN_AND_OPEN_FIRST = text('islands.packs.sky.scenes.1ce143add22a');
const SINGING_SKY = text('islands.packs.sky.scenes.b59fd6dccb94');
const MATCH_AND_BLOW = text('islands.packs.sky.scenes.2df983f234a1');

export class WindOrchestra extends SkyActivity<OrchestraState, OrchestraRole> {
  protected readonly buttonWords = { undo: RESET, replay: NEW_SONG };
  protected override readonly afterwards = SINGING_SKY;
  private lamb!: Lamb;

  constructor() {
    super('g-cloud-orchestra', orchestraRules, place);
  }

  override create(): void {
    super.create();
    // The lamb looks at the next thing to do.
    this.lamb = new Lamb(this.stage, lambPlace(this.screen), () => this.node(this.next[0])?.object);
  }

  protected draw(): void {
    for (const i of PIPES) {
      this.drawPipe(i);
      const bell = { color: SKY_COLORS[i], tap: () => this.ring(i), toy: true } as const;
      this.pieces.piece(`bell-${i}`, 'bell', { ...bellSpot(i), ...bell });
    }
    const breeze = { color: COLOURS.breeze, variant: 1, role: 'breeze', tap: true, words: BLOW } as const;
    this.pieces.piece('blow', 'wind', { ...BREEZE, ...breeze });
  }

  private drawPipe(i: number): void {
    const { roundState, screen, pieces } = this;
    const { pattern, turns, valves, played } = roundState;
    const color = SKY_COLORS[i + 1];
    const picture = { color: COLOURS.sign, sign: true } as const;
    const sign = pieces.piece(`pattern-${i}`, 'organ-elbow', { ...signSpot(i), ...picture });
    sign.object.rotation.set(SIGN_TILT, 0, pattern[i] * QUARTER);

    const bent = { color, floats: true, role: 'pipe', number: i, tap: true, words: TURN_PIPE } as const;
    const pipe = pieces.piece(`pipe-${i}`, 'organ-elbow', { ...pipeSpot(i), ...bent });
    pipe.object.rotation.z = turns[i] * QUARTER;
    const sings = played || (isJoined(roundState, i) && valves[i]);
    const variant = pattern[i] + (sings ? TUBES.singing : 0) + (screen.compact ? TUBES.longStem : 0);
    pieces.piece(`route-${i}`, 'organ-route', { ...routeSpot(i), color, variant });

    const valve = { role: 'valve', number: i, tap: true, spin: 'once', words: TURN_VALVE } as const;
    const open = { color: COLOURS[valves[i] ? 'open' : 'closed'], floats: true };
    pieces.piece(`valve-${i}`, 'wheel', { ...valveSpot(i, screen), ...valve, ...open });
  }

  protected story() {
    return MATCH_AND_BLOW;
  }

  protected override right({ to, at = 0 }: Move<OrchestraRole>): void {
    if (to === 'breeze') this.sing();
    else if (to === 'pipe' || this.roundState.valves[at]) this.whistle(at);
  }

  protected override early(): void {
    if (this.roundState.played) this.sing();
    else this.notYet(JOIN_AND_OPEN_FIRST);
  }

  /** A pipe that is turned the right way whistles: softly, or loudly if its valve is open. */
  private whistle(i: number): void {
    if (!isJoined(this.roundState, i)) return;
    const { seconds, dots } = WHISTLE[this.roundState.valves[i] ? 'open' : 'closed'];
    this.note(NOTES[i], seconds);
    this.popAt(this.node(`pipe-${i}`)!.anchor, COLOURS.whistle, dots);
  }

  private ring(i: number): void {
    this.note(NOTES[i], SONG.seconds);
    this.shine(`bell-${i}`);
  }

  private sing(): void {
    this.lamb.cheer();
    this.playSong(PIPES.length, SONG.step, i => this.ring(i));
  }
}
