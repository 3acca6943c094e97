// The octopus plays a tune on shells and drums, and the child plays it after. Every tune learnt brings a fish into
// the band.

import { AT_ONCE } from '../../../activities/hand/Hand';
import { translations } from '../../../i18n';
import { LONG_AGO } from '../../habitat/HabitatScene';
import type { ThingMove } from '../../habitat/rules';
import { UnderwaterScene } from '../UnderwaterScene';
import { OrchestraDiorama } from './diorama';
import { place } from './place';
import {
  INSTRUMENTS,
  type OrchestraState,
  type OrchestraThing,
  octopusPlays,
  orchestraRules,
  orchestraTune,
} from './rules';

const LISTEN = translations('islands.underwater.OctopusOrchestra.458928455141');
const PLAY_FREELY = translations('islands.underwater.OctopusOrchestra.d9edc5ac30a7');
const NEW_CONCERT = translations('islands.underwater.OctopusOrchestra.4f14a3fb73d6');
const YOUR_TURN = translations('islands.underwater.OctopusOrchestra.d37a8cf67a55');
/** If the child presses nothing for so long, the first tune begins by itself. */
const PATIENCE_SECONDS = 3.5;
const TUNE_MS = { start: 350, note: 650 };
const INSTRUMENT_NOTES = [261.63, 329.63, 392, 523.25];
const PLAYER_NOTES = [196, 220, 293.66];

export class OctopusOrchestra extends UnderwaterScene<OrchestraState, OrchestraThing> {
  /** The instrument that the octopus plays now. */
  private playing?: number;
  /** Seconds without a press before the first tune. */
  private quiet = 0;
  private autoplayed = false;
  /** The age at which the last fish joined the band. */
  private joined = LONG_AGO;
  /** Each of these cancels one of the notes that the octopus has still to play. */
  private tune: (() => void)[] = [];

  private art!: OrchestraDiorama;
  /** The age at which each instrument was last struck. */
  private strokes: number[] = [];

  constructor() {
    super('g-underwater-orchestra', orchestraRules, place);
  }

  protected build(): void {
    this.strokes = INSTRUMENTS.map(() => LONG_AGO);
    this.art = new OrchestraDiorama(this.stage);
    const { instruments, listen, conductor, free, again, players } = this.art;
    for (const [index, { body }] of instruments.entries())
      this.addControl({ object: body, means: ['instrument', index], toy: true });
    this.addControl({ object: listen, means: ['listen'], also: [conductor.root], words: [LISTEN] });
    this.addControl({ object: free, means: ['free'], words: [PLAY_FREELY] });
    const done = () => this.completed;
    this.addControl({ object: again, means: ['again'], works: done, words: [NEW_CONCERT, 'again'] });
    for (const [index, object] of players.entries()) {
      const joins = () => index < this.state.ensemble && ['free', 'ready'].includes(this.state.mode);
      this.addControl({ object, means: ['player', index], works: joins, toy: true });
    }
    this.interrupt();
  }

  // The child's moves

  /** Instruments and players sound as soon as they are pressed. */
  protected override gesture([thing, index]: OrchestraThing) {
    this.quiet = 0;
    if (thing === 'player') this.callPlayer(index);
    else if (thing === 'instrument') {
      this.strike(index);
      const struck = this.after({ to: ['instrument', index] });
      // A wrong note that comes from patting is heard, but is no mistake.
      if (!this.pats.follows || struck.mistakes === this.state.mistakes) this.go(struck);
    } else return undefined;
    return AT_ONCE;
  }

  protected override tapped(thing: OrchestraThing): void {
    super.tapped(thing);
    if (thing[0] === 'listen') this.beginListening();
  }

  /** Who drums along while the octopus plays or bows hears nothing besides. */
  protected override refused(thing: OrchestraThing): void {
    if (!octopusPlays(this.state)) super.refused(thing);
  }

  /** A tune that is played once more brings nobody new. */
  protected override changed({ ensemble }: OrchestraState): void {
    if (this.state.ensemble > ensemble) this.joined = this.age;
  }

  protected override begun(): void {
    this.silenceTune();
    this.autoplayed = false;
  }

  // The octopus's tune

  private beginListening(): void {
    this.silenceTune();
    this.playing = undefined;
    this.announce(this.words(translations('islands.underwater.OctopusOrchestra.a838b760df1f')));
    this.tune.push(this.sounds.afterSpeech(() => this.playTune()));
  }

  private playTune(): void {
    const notes = orchestraTune(this.state);
    const at = (index: number, act: () => void) =>
      this.sounds.after(TUNE_MS.start + TUNE_MS.note * index, act);
    const played = notes.map((note, index) =>
      at(index, () => {
        this.strike(note);
        this.playing = note;
      }),
    );
    this.tune.push(
      ...played,
      at(notes.length, () => this.handOver()),
    );
  }

  private handOver(): void {
    this.go({ ...this.state, mode: 'repeat', step: 0 });
    this.announce(this.instructionFor());
  }

  private silenceTune(): void {
    for (const cancel of this.tune) cancel();
    this.tune = [];
  }

  /** A tune that was cut short does not go on by itself: the child asks for it again. */
  protected override interrupt(): void {
    if (this.state.mode === 'listen') this.go({ ...this.state, mode: 'ready', elapsed: 0 });
  }

  // Sounds

  private strike(instrument: number): void {
    this.strokes[instrument] = this.age;
    const note = INSTRUMENT_NOTES[instrument];
    this.sounds.sound(note, 0.38, instrument % 2 ? 'triangle' : 'sine');
    this.sounds.sound(2 * note, 0.09, 'sine');
  }

  private callPlayer(player: number): void {
    const note = PLAYER_NOTES[player];
    this.sounds.sound(note, 0.5, 'sine');
    this.sounds.after(180, () => this.sounds.sound(1.5 * note, 0.4, 'triangle'));
  }

  protected tick(dt: number): void {
    const { mode, lesson } = this.state;
    if (mode === 'ready' && lesson === 0 && !this.autoplayed && !this.hand.current) {
      this.quiet += dt;
      if (this.quiet >= PATIENCE_SECONDS) {
        this.autoplayed = true;
        this.tapped(['listen']);
      }
    }
    this.art.draw(this.state, this.age, this.strokes, this.joined, this.completed);
  }

  /** While the octopus plays, the ring shows the instrument that sounds. */
  protected override get next(): ThingMove<OrchestraThing> | undefined {
    if (this.state.mode !== 'listen') return super.next;
    return this.playing === undefined ? undefined : { to: ['instrument', this.playing] };
  }

  protected override instructionFor(): string {
    return this.state.mode === 'repeat' ? this.words(YOUR_TURN) : super.instructionFor();
  }

  override report() {
    return { ...super.report(), tune: orchestraTune(this.state) };
  }
}
