// The carousel's songs, as the child sees and hears them: the carousel with its seats, the friends who sing, the pipe
// and the song that it plays, and the star that lets the child make up another.

import { counters } from '../../../../../core/counters';
import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import { shortWay } from '../../../../../world/kit/modulo';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { songPlace } from './fairground';
import { BEHIND, friendSpot, onCarousel, place, REST, SPOTS } from './place';
import { FRIENDS, isFull, SEATS, SINGERS, type SongRole, type SongState, songRules } from './rules';

/** The note that each friend sings, in Hz. */
const NOTES = [392, 494, 587];
/** How long a note sounds in seconds, and when the next one follows in ms. */
const PIPE_SONG = { note: 0.3, step: 450 };
const OWN_SONG = { note: 0.25, step: 220 };
/** How fast the carousel rides, in radians a second, and how quickly it turns back to rest afterwards. */
const TURNING = { ride: 1, rest: 5 };
/** How long a friend's note sounds, in seconds, when it sits down and when its seat is wrong. */
const SEATED = 0.22;
const REFUSED = 0.18;
const COLOURS = { emptySeat: SKY_COLORS[3], pipe: 0xb5a4e8, free: 0xffd377, song: 0xd7c8df };
/** The scale of the friends who wait behind the first of their kind. */
const STOCK_SIZE = 0.72;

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

const look = (friend: number) => ({ color: SKY_COLORS[friend], variant: friend });

export class CarouselSongs extends SkyActivity<SongState, SongRole> {
  protected readonly buttonWords = { undo: UNDO_NOTE, replay: NEW_SONG };
  protected override readonly afterwards = DANCING;
  /** Whether the pipe's song is being played. */
  private listening = false;

  constructor() {
    super('g-cotton-carousel', songRules, place);
    this.wheelAngles.set('carousel', REST);
  }

  override create(): void {
    super.create();
    this.stage.animate((_time, step) => {
      if (!this.unavailable) this.goRound(step);
    });
  }

  /** Turns the carousel during its song, and back to rest afterwards. */
  private goRound(step: number): void {
    const calm = settings.reducedMotion;
    const angle = this.wheelAngles.get('carousel')!;
    const home = shortWay(REST - angle);
    if (this.roundState.spinning) this.turnWheel('carousel', angle + (calm ? 0 : TURNING.ride * step));
    else if (this.hand.held?.means !== 'carousel')
      this.turnWheel('carousel', angle + home * (calm ? 1 : Math.min(1, TURNING.rest * step)));
    this.faceTheChild();
  }

  private faceTheChild(): void {
    const turn = -this.wheelAngles.get('carousel')!;
    for (const i of SEATS) this.node(`seat-${i}`)!.object.rotation.set(0, turn, 0);
  }

  protected override interrupted(): void {
    this.listening = false;
  }

  protected draw(): void {
    const { roundState, pieces } = this;
    const { target, notes, free, round } = roundState;
    const carousel = { role: 'carousel', tap: true, spin: 'once', axis: 'y' } as const;
    const color = SKY_COLORS[round % SKY_COLORS.length];
    pieces.piece('carousel', 'carousel', { ...SPOTS.carousel, color, ...carousel });
    for (const i of free ? [] : SEATS) {
      const sung = { ...songPlace(i), ...look(target[i]), sign: true } as const;
      const singer = pieces.piece(`target-${i}`, 'animal', sung);
      withoutShadows(singer.object);
    }
    // The seats are filled in their order, wherever the right friend is let go.
    const also = SEATS.slice(notes.length + 1).map(i => `seat-${i}`);
    for (const i of SEATS) {
      if (i < notes.length) {
        const identity = SINGERS.used(notes, i);
        pieces.piece(`seat-${i}`, 'animal', { ...look(notes[i]), identity });
      } else {
        // With a tap of its own, a press into its ring does not mean the carousel behind it.
        const tap = () => this.refused();
        const seat = { color: COLOURS.emptySeat, role: 'seat', number: i, tap } as const;
        pieces.piece(`seat-${i}`, 'ring', i === notes.length ? { ...seat, also } : seat);
      }
      pieces.mount(`seat-${i}`, 'carousel', ...onCarousel(i));
    }
    this.faceTheChild();
    for (const i of FRIENDS) {
      const friend = { role: 'note', number: i, carry: INTO_A_SEAT, tap: () => this.choose(i) } as const;
      const waiting = { ...friendSpot(i), ...look(i), stockSize: STOCK_SIZE, beside: BEHIND };
      pieces.supply(`note-${i}`, 'animal', SINGERS.left(notes, i), { ...waiting, ...friend });
    }
    this.drawSigns();
  }

  private drawSigns(): void {
    const { free } = this.roundState;
    const pipe = { color: COLOURS.pipe, words: LISTEN, tap: () => this.listen() };
    this.pieces.piece('listen', 'pipe', { ...SPOTS.listen, ...pipe });
    const [color, words] = free ? [COLOURS.free, BACK_TO_THE_SONG] : [COLOURS.song, MAKE_YOUR_OWN];
    this.pieces.piece('mode', 'star', { ...SPOTS.mode, color, words, role: 'mode', tap: true });
  }

  protected story() {
    return this.roundState.free ? ANY_SONG : SAME_ORDER;
  }

  /** The carousel has no caption of its own, since a press starts the song. So the hint for it is told here. */
  protected override instructionFor(): string {
    return isFull(this.roundState) ? this.words(TURN_TO_PLAY) : super.instructionFor();
  }

  /** A tap on a friend chooses it and lets it sing, even if it was chosen already. */
  private choose(friend: number): void {
    this.hand.choose(this.hand.thing(this.nameOf(`note-${friend}`)));
    this.note(NOTES[friend], SEATED);
  }

  protected override right({ number = 0, to, at }: Move<SongRole>): void {
    if (to === 'carousel') this.sing(this.roundState.notes, OWN_SONG);
    if (to !== 'seat') return;
    counters.progress();
    this.pieces.touch(`seat-${at}`);
    this.note(NOTES[number], SEATED);
  }

  protected override wrong({ number = 0 }: Move<SongRole>): void {
    this.hint();
    this.note(NOTES[number], REFUSED);
  }

  protected override early({ bring, to }: Move<SongRole>): void {
    if (!bring && to === 'carousel' && this.roundState.spinning)
      return this.sing(this.roundState.notes, OWN_SONG);
    this.notYet();
    if (to === 'carousel') this.say(LISTEN_AGAIN);
  }

  private listen(): void {
    if (this.listening) return;
    this.sing(this.roundState.target, PIPE_SONG, i => {
      this.shine(`target-${i}`);
      if (i === SEATS.length - 1) this.listening = false;
    });
    this.listening = true;
  }

  private sing(song: readonly number[], { note, step }: typeof PIPE_SONG, each?: (i: number) => void): void {
    this.playSong(song.length, step, i => {
      this.note(NOTES[song[i]], note);
      each?.(i);
    });
  }

  override report() {
    return this.snapshot({ ...this.roundState, listening: this.listening });
  }
}
