// The octopus plays a tune on shells and drums, and the child plays it after. Every tune learnt brings a fish into
// the band.

import { translations } from '../../../i18n';
import { type ControlWords, LONG_AGO, numberIn } from '../../habitat/OldHabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { BOW_SECONDS, OrchestraDiorama } from './diorama';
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

/** Without a press for so long, the first tune begins by itself. */
const PATIENCE_SECONDS = 3.5;
const TUNE_MS = { start: 350, note: 650 };
const INSTRUMENT_NOTES = [261.63, 329.63, 392, 523.25];
const PLAYER_NOTES = [196, 220, 293.66];

export class OctopusOrchestra extends UnderwaterScene {
  protected readonly controlWords: ControlWords = new Map([
    ['listen', [translations('islands.underwater.OctopusOrchestra.458928455141'), 'tap']],
    ['free', [translations('islands.underwater.OctopusOrchestra.d9edc5ac30a7'), 'tap']],
    ['again', [translations('islands.underwater.OctopusOrchestra.4f14a3fb73d6'), 'again']],
  ]);
  private state = newOrchestraState();
  private art!: OrchestraDiorama;
  /** The age at which each instrument was last struck. */
  private strokes: number[] = [];
  /** Seconds without a press before the first tune. */
  private quiet = 0;
  private autoplayed = false;
  /** Cancels what is still to come of the octopus's tune. */
  private tune: (() => void)[] = [];

  constructor() {
    super('g-underwater-orchestra');
  }

  protected build(): void {
    this.enter('orchestra');
    this.strokes = INSTRUMENTS.map(() => LONG_AGO);
    this.art = new OrchestraDiorama(this.stage);
    const { instruments, listen, free, again, players } = this.art;
    const open = () => !octopusPlays(this.state);
    instruments.forEach(({ top }, index) => {
      this.addControl(`instrument-${index}`, top, open, 64);
    });
    this.addControl('listen', listen, open, 64);
    this.addControl('free', free, open);
    this.addControl('again', again, () => this.completed);
    players.forEach((player, index) => {
      const joins = () => index < this.state.ensemble && ['free', 'ready'].includes(this.state.mode);
      this.addControl(`player-${index}`, player, joins, 54);
    });
    this.interrupt();
    this.cueAt(orchestraHint(this.state));
    this.draw();
  }

  // The finger

  protected down(id: string): void {
    this.quiet = 0;
    const { listen, free, again, players, bounces } = this.art;
    const player = id.startsWith('player') ? players[numberIn(id)] : undefined;
    if (player) this.callPlayer(numberIn(id));
    const pressed = player ?? { listen, free, again }[id];
    if (pressed) return bounces.start(pressed, this.age);
    const judged = this.state.mode === 'repeat';
    this.strike(numberIn(id));
    this.state = orchestraStrike(this.state, numberIn(id));
    if (judged) this.cueAt(orchestraHint(this.state));
  }

  protected up(id: string): void {
    this.quiet = 0;
    if (id === 'listen') this.beginListening();
    else if (id === 'free') {
      this.state = { ...this.state, mode: 'free' };
      this.cueAt('listen');
    } else if (id === 'again') this.startAgain();
  }

  protected override get won(): boolean {
    return this.state.ensemble === PLAYERS.length;
  }

  private startAgain(): void {
    this.silenceTune();
    this.state = newOrchestraState(this.state.round + 1);
    this.completed = false;
    this.autoplayed = false;
    this.cueAt('listen');
  }

  // The octopus's tune

  private beginListening(): void {
    this.silenceTune();
    this.state = { ...this.state, mode: 'listen', step: 0, elapsed: 0 };
    this.cueAt('');
    this.announce(this.words(translations('islands.underwater.OctopusOrchestra.a838b760df1f')));
    const notes = orchestraTune(this.state);
    const at = (index: number, act: () => void) =>
      this.sounds.after(TUNE_MS.start + TUNE_MS.note * index, act);
    this.tune = notes.map((note, index) =>
      at(index, () => {
        this.strike(note);
        this.cueAt(`instrument-${note}`);
      }),
    );
    this.tune.push(at(notes.length, () => this.handOver()));
  }

  private handOver(): void {
    this.state = { ...this.state, mode: 'repeat', step: 0 };
    this.cueAt(orchestraHint(this.state));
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
    this.cueAt('listen');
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
    if (mode === 'ready' && lesson === 0 && !this.autoplayed && !this.hand?.current) {
      this.quiet += dt;
      if (this.quiet >= PATIENCE_SECONDS) {
        this.autoplayed = true;
        this.beginListening();
      }
    }
    if (mode === 'bow' && elapsed >= BOW_SECONDS) {
      this.state = afterBow(this.state);
      const finished = this.state.mode === 'free';
      if (finished) this.win();
      this.cueAt(finished ? 'again' : 'listen');
    }
    this.draw();
  }

  private draw(): void {
    this.art.draw(this.state, this.age, this.strokes, this.completed);
  }

  protected gameplaySample() {
    const { round, lesson, step, ensemble, mistakes, mode } = this.state;
    return { round, steps: [lesson, step, ensemble], mistakes, complete: mode === 'free' && ensemble === 3 };
  }

  override getState() {
    return { ...this.state, tune: orchestraTune(this.state), ...this.runtimeState() };
  }
}
