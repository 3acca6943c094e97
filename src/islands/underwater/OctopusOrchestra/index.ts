// The octopus plays a tune on shells and drums, and the child plays it after. Every tune learnt brings a fish into
// the band.

import { translations } from '../../../i18n';
import { LONG_AGO } from '../../habitat/HabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { BOW_SECONDS, OrchestraDiorama } from './diorama';
import { place } from './place';
import {
  afterBow,
  INSTRUMENTS,
  newOrchestraState,
  octopusPlays,
  orchestraHint,
  orchestraStrike,
  orchestraTune,
  PLAYERS,
} from './rules';

const LISTEN = translations('islands.underwater.OctopusOrchestra.458928455141');
const PLAY_FREELY = translations('islands.underwater.OctopusOrchestra.d9edc5ac30a7');
const NEW_CONCERT = translations('islands.underwater.OctopusOrchestra.4f14a3fb73d6');
/** Without a press for so long, the first tune begins by itself. */
const PATIENCE_SECONDS = 3.5;
const TUNE_MS = { start: 350, note: 650 };
const INSTRUMENT_NOTES = [261.63, 329.63, 392, 523.25];
const PLAYER_NOTES = [196, 220, 293.66];

type OrchestraThing = readonly ['instrument' | 'player', number] | readonly ['listen' | 'free' | 'again'];

export class OctopusOrchestra extends UnderwaterScene<OrchestraThing> {
  private state = newOrchestraState();
  private art!: OrchestraDiorama;
  /** The age at which each instrument was last struck. */
  private strokes: number[] = [];
  /** What the ring shows. */
  private pointed = '';
  /** Seconds without a press before the first tune. */
  private quiet = 0;
  private autoplayed = false;
  /** Cancels what is still to come of the octopus's tune. */
  private tune: (() => void)[] = [];

  constructor() {
    super('g-underwater-orchestra', place);
  }

  protected build(): void {
    this.strokes = INSTRUMENTS.map(() => LONG_AGO);
    this.art = new OrchestraDiorama(this.stage);
    const { instruments, listen, free, again, players } = this.art;
    const works = () => !octopusPlays(this.state);
    for (const [index, { body }] of instruments.entries())
      this.addThing({ object: body, means: ['instrument', index], works });
    this.addThing({ object: listen, means: ['listen'], works, words: [LISTEN] });
    this.addThing({ object: free, means: ['free'], works, words: [PLAY_FREELY] });
    const done = () => this.completed;
    this.addThing({ object: again, means: ['again'], works: done, words: [NEW_CONCERT, 'again'] });
    for (const [index, object] of players.entries()) {
      const joins = () => index < this.state.ensemble && ['free', 'ready'].includes(this.state.mode);
      this.addThing({ object, means: ['player', index], works: joins });
    }
    this.interrupt();
    this.pointed = orchestraHint(this.state);
  }

  // The child's moves

  /** What makes music answers the press itself. */
  protected override gesture([thing, index]: OrchestraThing) {
    this.quiet = 0;
    if (thing === 'player') this.callPlayer(index);
    else if (thing === 'instrument') {
      const judged = this.state.mode === 'repeat';
      this.strike(index);
      this.state = orchestraStrike(this.state, index);
      if (judged) this.pointed = orchestraHint(this.state);
    } else return undefined;
    return { lift() {} };
  }

  protected tapped([thing]: OrchestraThing): void {
    if (thing === 'listen') this.beginListening();
    else if (thing === 'free') {
      this.state = { ...this.state, mode: 'free' };
      this.pointed = 'listen';
    } else this.startAgain();
  }

  protected brought(): void {}

  protected override get won(): boolean {
    return this.state.ensemble === PLAYERS.length;
  }

  private startAgain(): void {
    this.silenceTune();
    this.state = newOrchestraState(this.state.round + 1);
    this.completed = false;
    this.autoplayed = false;
    this.pointed = 'listen';
  }

  // The octopus's tune

  private beginListening(): void {
    this.silenceTune();
    this.state = { ...this.state, mode: 'listen', step: 0, elapsed: 0 };
    this.pointed = '';
    this.announce(this.words(translations('islands.underwater.OctopusOrchestra.a838b760df1f')));
    const notes = orchestraTune(this.state);
    const at = (index: number, act: () => void) =>
      this.sounds.after(TUNE_MS.start + TUNE_MS.note * index, act);
    this.tune = notes.map((note, index) =>
      at(index, () => {
        this.strike(note);
        this.pointed = `instrument-${note}`;
      }),
    );
    this.tune.push(at(notes.length, () => this.handOver()));
  }

  private handOver(): void {
    this.state = { ...this.state, mode: 'repeat', step: 0 };
    this.pointed = orchestraHint(this.state);
    this.announce(this.words(translations('islands.underwater.OctopusOrchestra.d37a8cf67a55')));
  }

  private silenceTune(): void {
    for (const cancel of this.tune) cancel();
    this.tune = [];
  }

  /** A tune that was cut short waits to be asked for. */
  protected override interrupt(): void {
    if (this.state.mode !== 'listen') return;
    this.state = { ...this.state, mode: 'ready', elapsed: 0 };
    this.pointed = 'listen';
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
    this.state = { ...this.state, elapsed: this.state.elapsed + dt };
    const { mode, lesson, elapsed } = this.state;
    if (mode === 'ready' && lesson === 0 && !this.autoplayed && !this.hand.current) {
      this.quiet += dt;
      if (this.quiet >= PATIENCE_SECONDS) {
        this.autoplayed = true;
        this.beginListening();
      }
    }
    if (mode === 'bow' && elapsed >= BOW_SECONDS) {
      this.state = afterBow(this.state);
      this.pointed = this.state.mode === 'free' ? 'again' : 'listen';
    }
    this.art.draw(this.state, this.age, this.strokes, this.completed);
    this.showStep({ from: this.pointed });
  }

  protected gameplaySample() {
    const { round, lesson, step, ensemble, mistakes, mode } = this.state;
    return { round, steps: [lesson, step, ensemble], mistakes, complete: mode === 'free' && ensemble === 3 };
  }

  override report() {
    return { ...this.state, tune: orchestraTune(this.state), ...this.runtimeState() };
  }
}
