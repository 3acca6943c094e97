// The parrot choir: the child listens to three tunes and answers them, then seats a choir of its own and lets it sing.
// The choir is kept.

import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import type { CarryPose } from '../../../../../activities/kits/carry';
import { settings } from '../../../../../core/settings';
import { translations } from '../../../../../i18n';
import type { ControlWords } from '../../../../habitat/OldHabitatScene';
import { forgetArrangement, restoreChoir, saveChoir } from '../../creations';
import { WildlifeActivity } from '../../OldWildlifeActivity';
import { ChoirDiorama } from './diorama';
import {
  advanceChoir,
  answerChoir,
  type ChoirState,
  choirTune,
  interruptChoir,
  isArranging,
  isSettled,
  isSinging,
  newChoirState,
  PARROTS,
  seatParrot,
  singingNow,
  startListening,
  startPerformance,
} from './rules';

const TONES = [392, 493.88, 587.33, 783.99];
const TONE_SECONDS = 0.32;
/** A diameter in layout pixels: so near to a perch a parrot must be let go. */
const REACH = 74;
const BIRDS = PARROTS.map(parrot => `bird-${parrot}`);
const PERCHES = PARROTS.map(perch => `perch-${perch}`);
const NONE = -1;

/** By the first word of its name: how large a control is, in layout pixels, and when it can be pressed. */
const CONTROLS: Readonly<Record<string, [size: number, enabled: (state: ChoirState) => boolean]>> = {
  bird: [58, state => !isSinging(state)],
  perch: [56, isArranging],
  listen: [52, ({ phase }) => phase === 'ready' || phase === 'answer'],
  perform: [52, isArranging],
  again: [52, ({ phase }) => phase === 'free'],
};

export class ParrotChoir extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['listen', [translations('islands.packs.wildlife.jungle.ParrotChoir.cda3b321aa81'), 'tap']],
    ['perform', [translations('islands.packs.wildlife.jungle.ParrotChoir.40ccd2e3533a'), 'tap']],
    ['again', [translations('islands.packs.wildlife.jungle.ParrotChoir.4019f0ed8377'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.ParrotChoir.a2300d79ebe8');
  private state = newChoirState();
  private art!: ChoirDiorama;
  /** The parrot that a tap has chosen, until the next one says where it sits. */
  private selected = NONE;
  /** When each parrot sang last, in seconds of play. */
  private voiced = PARROTS.map(() => -100);
  /** The note of the running song that sounded last. */
  private lastSound = NONE;
  /** The choir that was saved last, or at least offered. */
  private savedOrder = '';
  private savedCreation = false;

  constructor() {
    super('g-jungle-choir');
    const choir = restoreChoir();
    if (!choir) return;
    this.state = choir;
    this.savedOrder = this.orderKey;
    this.savedCreation = true;
    // The child left while it sang.
    if (!settings.stickers.includes(this.id)) this.state = startPerformance(choir);
  }

  protected build(): void {
    const { stage } = this;
    const kit = this.enter('choir');
    this.art = new ChoirDiorama(stage.root, kit);
    for (const [id, thing] of this.art.things) {
      const [size, enabled] = CONTROLS[id.split('-')[0]];
      this.addControl(id, thing, () => enabled(this.state), size);
    }
    this.draw();
    this.guide();
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    const parrot = BIRDS.indexOf(id);
    if (parrot === NONE) return this.art.things.touch(id, this.age);
    this.sing(parrot);
    if (isArranging(this.state)) this.carry(this.art.things.get(id), point);
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    const parrot = BIRDS.indexOf(id);
    if (id === 'listen') this.begin(startListening(this.state));
    else if (id === 'perform') this.perform();
    else if (id === 'again') this.startAgain();
    else if (parrot === NONE) this.seatChosen(id);
    else if (!isArranging(this.state)) this.answer(parrot);
    else {
      this.selected = parrot;
      if (pose && moved) {
        this.art.things.fly(id, pose, this.age);
        this.seatChosen(this.nearest(PERCHES, point, REACH));
      }
    }
    this.saveSettled();
    this.draw();
    this.guide();
  }

  protected override cancelled(): void {
    this.selected = NONE;
    this.sounds.stop();
    this.draw();
    this.guide();
  }

  protected override interrupt(): void {
    this.begin(interruptChoir(this.state));
    this.selected = NONE;
    this.guide();
  }

  // Steps of the game

  private begin(song: ChoirState): void {
    this.state = song;
    this.lastSound = NONE;
  }

  private perform(): void {
    this.begin(startPerformance(this.state));
    // Each song of the whole choir is celebrated.
    this.completed = false;
  }

  private answer(parrot: number): void {
    const { mistakes } = this.state;
    this.state = answerChoir(this.state, parrot);
    if (this.state.mistakes > mistakes) this.art.wonder(parrot, this.age);
  }

  private seatChosen(perch?: string): void {
    if (!perch || this.selected === NONE) return;
    this.state = seatParrot(this.state, this.selected, PERCHES.indexOf(perch));
    this.selected = NONE;
  }

  private startAgain(): void {
    forgetArrangement('choir');
    this.savedOrder = '';
    this.savedCreation = false;
    this.selected = NONE;
    this.begin(newChoirState(this.state.round + 1));
  }

  private get orderKey(): string {
    return `${this.state.round}:${this.state.perches}`;
  }

  private saveSettled(): void {
    if (!isSettled(this.state) || this.orderKey === this.savedOrder) return;
    this.savedOrder = this.orderKey;
    this.savedCreation = saveChoir(this.state);
  }

  // The choir

  private sing(parrot: number): void {
    this.voiced[parrot] = this.age;
    this.sounds.sound(TONES[parrot], TONE_SECONDS, 'sine');
  }

  protected tick(dt: number): void {
    const { phase } = this.state;
    this.state = advanceChoir(this.state, dt);
    const now = singingNow(this.state);
    if (now && now.note !== this.lastSound) {
      this.sing(now.parrot);
      this.lastSound = now.note;
    }
    if (this.state.phase !== phase) this.lastSound = NONE;
    this.draw();
    this.guide();
    if (this.state.phase !== 'free') return;
    this.saveSettled();
    this.win();
  }

  private guide(): void {
    const { phase, step, perches } = this.state;
    const [empty, parrot] = [perches.indexOf(null), PARROTS.findIndex(known => !perches.includes(known))];
    if (phase === 'ready') this.cueAt('listen');
    else if (phase === 'listen') this.cueAt(BIRDS[singingNow(this.state)!.parrot]);
    else if (phase === 'answer') this.cueAt(BIRDS[choirTune(this.state)[step]]);
    else if (phase === 'perform') this.cueAt('');
    else if (phase === 'free' || empty === NONE) this.cueAt('perform');
    else if (this.selected !== NONE) this.cueAt(PERCHES[empty]);
    else this.cueAt(BIRDS[parrot], PERCHES[empty], 'drag');
  }

  private draw(): void {
    const { age, state, selected, voiced } = this;
    this.art.draw(state, { age, carried: this.held?.object, selected, voiced });
  }

  protected gameplaySample() {
    const { round, lesson, step, perches, mistakes, phase } = this.state;
    const seated = perches.map(parrot => Number(parrot !== null));
    return { round, steps: [lesson, step, ...seated], mistakes, complete: phase === 'free' };
  }

  override getState() {
    const { state, selected, savedCreation, voiced } = this;
    return {
      ...structuredClone(state),
      ...this.runtimeState(),
      tune: choirTune(state),
      selected,
      savedCreation,
      voiced: [...voiced],
    };
  }
}
