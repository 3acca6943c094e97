// The parrot choir: the child listens to three tunes and answers them, then seats a choir of its own and lets it sing.
// The choir is kept.

import { Vector3 } from 'three';
import { settings } from '../../../../../core/settings';
import { quietForTune } from '../../../../../core/sound';
import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { forgetArrangement } from '../../creations';
import { WildlifeActivity } from '../../WildlifeActivity';
import { restoreChoir, saveChoir } from './creation';
import { ChoirDiorama, FLIGHT } from './diorama';
import { place } from './place';
import {
  type ChoirState,
  type ChoirThing,
  choirRules,
  choirTune,
  interruptChoir,
  isArranging,
  isSeating,
  isSettled,
  isSinging,
  PARROTS,
  singingNow,
  startPerformance,
} from './rules';

const LISTEN = translations('islands.packs.wildlife.jungle.ParrotChoir.cda3b321aa81');
const PERFORM = translations('islands.packs.wildlife.jungle.ParrotChoir.40ccd2e3533a');
const AGAIN = translations('islands.packs.wildlife.jungle.ParrotChoir.4019f0ed8377');
const ANSWER = translations('islands.packs.wildlife.jungle.ParrotChoir.a2300d79ebe8');

const TONES = [392, 493.88, 587.33, 783.99];
const TONE_SECONDS = 0.32;
/** A tune that was answered is cheered after its last note, in ms. */
const CHEER_AFTER = 1000 * TONE_SECONDS;
/** From the feet of a sitting parrot to its middle. */
const SITTING = new Vector3(0, 0.55, 0);
const NONE = -1;
const JOYFUL_DOTS = 5;

/** The age at which a parrot that has not sung yet is said to have sung. */
const UNHEARD = -100;

const longAgo = () => ({
  voiced: PARROTS.map(() => UNHEARD),
  puzzled: PARROTS.map(() => LONG_AGO),
  flown: PARROTS.map(() => LONG_AGO),
  seats: LONG_AGO,
  again: LONG_AGO,
  pleased: LONG_AGO,
});

export class ParrotChoir extends WildlifeActivity<ChoirState, ChoirThing> {
  protected override readonly goal = ANSWER;
  private times = longAgo();
  /** Tells whether the song may begin: it waits until nobody speaks. */
  private quiet = quietForTune();
  /** The note of the running song that sounded last. */
  private lastSound = NONE;
  /** The order of the choir that was last saved, or tried to be. */
  private savedOrder = '';
  private savedCreation = false;

  private art!: ChoirDiorama;

  constructor() {
    super('g-jungle-choir', choirRules, place);
    const choir = restoreChoir();
    if (!choir) return;
    this.state = choir;
    this.savedOrder = this.orderKey;
    this.savedCreation = true;
    // The child left while its choir sang: the song starts again, and earns the sticker.
    if (!settings.stickers.includes(this.id)) this.state = startPerformance(choir);
  }

  protected build(): void {
    this.art = new ChoirDiorama(this.stage.root, this.kit);
    const { birds, perches, listen, perform, again } = this.art;
    const arranging = () => isArranging(this.state);
    for (const [bird, object] of birds.entries()) {
      const works = () => !isSinging(this.state) && !arranging();
      this.addControl({ object, means: ['bird', bird], works, loose: arranging, toy: true });
    }
    for (const [perch, object] of perches.entries()) {
      this.addControl({
        object,
        means: ['perch', perch],
        enabled: arranging,
        // Once a tap has chosen a parrot, a tap on another one means that parrot, not its perch.
        seat: () =>
          this.hand.chosen && this.state.perches[perch] !== null
            ? undefined
            : SITTING.clone().add(object.position),
      });
    }
    this.addControl({ object: listen, means: ['listen'], words: [LISTEN] });
    this.addControl({ object: perform, means: ['perform'], enabled: arranging, words: [PERFORM] });
    this.addControl({ object: again, means: ['again'], words: [AGAIN, 'again'] });
  }

  // The child's moves

  /** "Listen to the parrots" makes many children tap a parrot. It sings, and what begins the song stirs. */
  protected override pressed([thing, parrot]: ChoirThing): void {
    if (thing !== 'bird') return;
    this.sing(parrot);
    const next = this.next?.to;
    if (next?.[0] === 'listen' || next?.[0] === 'perform') this.hand.touch(this.nameOf(next));
  }

  protected override tapped(thing: ChoirThing): void {
    const mistaken = this.after({ to: thing }).mistakes > this.state.mistakes;
    // A wrong note that comes from patting is heard, but is no mistake.
    if (mistaken && this.pats.follows) return;
    if (mistaken) this.times.puzzled[Number(thing[1])] = this.age;
    super.tapped(thing);
    // Each song of the whole choir is celebrated.
    if (thing[0] === 'perform') this.completed = false;
  }

  /** Who taps along while the parrots sing hears the song alone. */
  protected override refused(thing: ChoirThing): void {
    if (!isSinging(this.state)) super.refused(thing);
  }

  /** The ring never leads a chosen parrot to a taken perch, though a tap there lets the two change places. */
  protected override belongs(parrot: ChoirThing, perch: ChoirThing): boolean {
    return this.state.perches[Number(perch[1])] === null && super.belongs(parrot, perch);
  }

  protected override begun(last: ChoirState): void {
    forgetArrangement('choir');
    this.savedOrder = '';
    this.savedCreation = false;
    // Shows the choir flying home.
    this.changed(last);
  }

  protected override interrupt(): void {
    this.go(interruptChoir(this.state));
  }

  protected override changed(before: ChoirState): void {
    const { age, state, times } = this;
    if (state.phase !== before.phase) {
      this.lastSound = NONE;
      this.quiet = quietForTune();
    }
    const seats = isSeating(state);
    if (seats !== isSeating(before)) times.seats = age;
    if ((state.phase === 'free') !== (before.phase === 'free')) times.again = age;
    const learnt = state.lesson > before.lesson || (seats && !isSeating(before));
    const performed = state.phase === 'free' && before.phase === 'perform';
    if (learnt || performed) times.pleased = age;
    if (learnt) this.sounds.after(CHEER_AFTER, () => this.cheer());
    for (const parrot of PARROTS) {
      if (state.perches.indexOf(parrot) === before.perches.indexOf(parrot)) continue;
      times.flown[parrot] = age;
      this.flyFrom(['bird', parrot], FLIGHT);
    }
  }

  // The choir

  private sing(parrot: number): void {
    this.times.voiced[parrot] = this.age;
    this.sounds.sound(TONES[parrot], TONE_SECONDS, 'sine');
  }

  private cheer(): void {
    if (isSinging(this.state)) return;
    this.sounds.sample('growing-success', () => this.sounds.sound(TONES[3], TONE_SECONDS, 'sine'));
    for (const bird of this.art.birds) this.popAt(bird, undefined, JOYFUL_DOTS);
  }

  protected override advance(dt: number): void {
    if (!isSinging(this.state) || this.quiet()) super.advance(dt);
  }

  protected tick(): void {
    const now = singingNow(this.state);
    if (now && now.note !== this.lastSound && this.quiet()) {
      this.sing(now.parrot);
      this.lastSound = now.note;
    }
    const { held, chosen, carrying } = this.hand;
    this.art.draw(this.state, this.age, this.times, carrying ? held?.object : undefined, chosen?.object);
    this.saveSettled();
  }

  private get orderKey(): string {
    return `${this.state.round}:${this.state.perches}`;
  }

  private saveSettled(): void {
    if (!isSettled(this.state) || this.orderKey === this.savedOrder) return;
    this.savedOrder = this.orderKey;
    this.savedCreation = saveChoir(this.state);
  }

  override report() {
    const { state, savedCreation, times } = this;
    return {
      ...super.report(),
      tune: choirTune(state),
      selected: this.hand.chosen?.means[1] ?? NONE,
      savedCreation,
      voiced: times.voiced,
    };
  }
}
