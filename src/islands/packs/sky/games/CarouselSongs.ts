// Carousel songs: each friend sings one note. Seated in the order of the little pipe's song, or in any order at all,
// they ride round and sing it.

import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import { withoutShadows } from '../../../../world/kit/shapes';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { remainingSupply, sameSequence } from '../rules';
import { songPlace } from '../stage/fairground';
import { isCompactLandscape } from '../views';

const SEATS = [0, 1, 2, 3];
const FRIENDS = [0, 1, 2];
/** In Hz, by friend. */
const NOTES = [392, 494, 587];
/** The friends in their seats, round by round. */
const SONGS = [
  [0, 1, 2, 1],
  [2, 0, 1, 2],
  [1, 2, 0, 1],
] as const;
const EMPTY_SEAT = SKY_COLORS[3];
/** On the carousel, in its own measure. */
const SEAT = { out: 0.65, height: -0.15, size: 0.42 };
/** How long a note sounds in seconds, and when the next one follows in ms. */
const PIPE_SONG = { note: 0.3, step: 450 };
const OWN_SONG = { note: 0.25, step: 220 };
const SEATED = 0.22;
const REFUSED = 0.18;
/** Of the pipe and the star: as large as a phone needs them. */
const SIGN_SIZE = 1.75;
const STAR = { free: 0xffd377, song: 0xd7c8df };

const UNDO_NOTE = text('islands.packs.sky.scenes.7a7ebb06fe94');
const NEW_SONG = text('islands.packs.sky.scenes.6497511e6bec');
const TURN_TO_PLAY = text('islands.packs.sky.scenes.a297748e359a');
const LISTEN = text('islands.packs.sky.scenes.dd010767f5ff');
const BACK_TO_THE_SONG = text('islands.packs.sky.scenes.67cfdc16e5f0');
const MAKE_YOUR_OWN = text('islands.packs.sky.scenes.664d563a90bf');
const INTO_A_SEAT = text('islands.packs.sky.scenes.3811c2e7f6be');
const LISTEN_AGAIN = text('islands.packs.sky.scenes.2a831858433a');
const DANCING = text('islands.packs.sky.scenes.e6bdd378bc9b');
const ANY_SONG = text('islands.packs.sky.scenes.ed0d9446d439');
const SAME_ORDER = text('islands.packs.sky.scenes.383a5ea983b4');

export class CarouselSongs extends FieldGame {
  protected readonly buttonWords = { undo: UNDO_NOTE, replay: NEW_SONG };
  /** The friends on their seats, the first seat first. */
  private notes: number[] = [];
  /** The pipe plays its song. */
  private listening = false;
  /** The carousel goes round to the child's song. */
  private spinning = false;
  /** Any song will do. */
  private free = false;

  constructor() {
    super('g-cotton-carousel');
  }

  override create(): void {
    super.create();
    this.stage.animate((_time, step) => {
      const wheel = this.node('carousel')?.wheel;
      if (!wheel || !this.spinning || this.unavailable || settings.reducedMotion) return;
      wheel.rotation.y += step;
      this.wheelAngles.set('carousel', wheel.rotation.y);
    });
  }

  private get target(): readonly number[] {
    return SONGS[this.round % SONGS.length];
  }

  protected takeBack(): void {
    this.notes.pop();
    this.spinning = false;
  }

  protected begin(): void {
    this.notes = [];
    this.spinning = false;
  }

  protected override interrupted(): void {
    this.listening = false;
  }

  protected draw(): void {
    const { notes, target, free, round } = this;
    const friend = (kind: number) => ({ color: SKY_COLORS[kind], variant: kind });
    this.piece('carousel', 'carousel', {
      color: SKY_COLORS[round % SKY_COLORS.length],
      spin: 'once',
      axis: 'y',
      words: TURN_TO_PLAY,
      tap: () => this.ride(),
    });
    const compact = isCompactLandscape(this.W, this.H);
    for (const i of free ? [] : SEATS) {
      const place = songPlace(i, compact);
      withoutShadows(this.piece(`target-${i}`, 'animal', { ...friend(target[i]), ...place }).object);
    }
    for (const i of SEATS) {
      const taken = i < notes.length;
      this.piece(`seat-${i}`, taken ? 'animal' : 'ring', {
        ...(taken ? friend(notes[i]) : { color: EMPTY_SEAT }),
        takes: { note: kind => this.acceptPiece(kind, i) },
      });
      const angle = (i * Math.PI) / 2;
      const place = [SEAT.out * Math.cos(angle), SEAT.height, SEAT.out * Math.sin(angle)] as const;
      this.mount(`seat-${i}`, 'carousel', place, SEAT.size);
    }
    for (const kind of FRIENDS) {
      const left = remainingSupply(SEATS.length, notes, kind);
      const options = { ...friend(kind), stockSize: 0.72, carry: INTO_A_SEAT, tap: () => this.choose(kind) };
      this.supply(`note-${kind}`, 'animal', left, options);
    }
    this.piece('listen', 'pipe', {
      color: 0xb5a4e8,
      size: SIGN_SIZE,
      words: LISTEN,
      tap: () => this.listen(),
    });
    this.piece('mode', 'star', {
      color: free ? STAR.free : STAR.song,
      size: SIGN_SIZE,
      words: free ? BACK_TO_THE_SONG : MAKE_YOUR_OWN,
      tap: () => this.changeMode(),
    });
    this.pointOut();
  }

  private pointOut(): void {
    const { notes, target, free, spinning } = this;
    const seat = notes.length;
    const next = free ? seat % FRIENDS.length : target[seat];
    if (seat < SEATS.length) this.guide(`note-${next}`, `seat-${seat}`);
    else this.guide(spinning ? 'replay' : 'carousel');
    this.say(spinning ? DANCING : free ? ANY_SONG : SAME_ORDER);
  }

  private choose(kind: number): void {
    this.hand.choose(this.hand.thing(this.nameOf(`note-${kind}`)));
    this.note(NOTES[kind], SEATED);
    this.say(INTO_A_SEAT);
  }

  private acceptPiece(kind: number, seat: number): void {
    const { notes, target, free } = this;
    const next = seat === notes.length && remainingSupply(SEATS.length, notes, kind) > 0;
    if (!next || (!free && kind !== target[seat])) {
      this.hint();
      return this.note(NOTES[kind], REFUSED);
    }
    notes.push(kind);
    counters.progress();
    this.spinning = false;
    this.redraw();
    this.note(NOTES[kind], SEATED);
  }

  private listen(): void {
    if (this.listening) return;
    this.listening = true;
    this.sing(this.target, PIPE_SONG, i => {
      this.sparkle(`target-${i}`);
      if (i === SEATS.length - 1) this.listening = false;
    });
  }

  private ride(): void {
    const { notes, target, free } = this;
    const complete = free ? notes.length === SEATS.length : sameSequence(notes, target);
    if (!complete) return this.notYet(LISTEN_AGAIN);
    if (!this.spinning) this.rewardRound();
    this.spinning = true;
    this.redraw();
    this.sing(notes, OWN_SONG);
  }

  private sing(song: readonly number[], { note, step }: typeof PIPE_SONG, each?: (i: number) => void): void {
    for (const [i, kind] of song.entries())
      this.later(i * step, () => {
        this.note(NOTES[kind], note);
        each?.(i);
      });
  }

  private changeMode(): void {
    this.free = !this.free;
    this.begin();
    this.redraw();
  }

  override getState() {
    const { notes, target, listening, spinning, free } = this;
    return this.snapshot({ notes, target, listening, spinning, free });
  }
}
