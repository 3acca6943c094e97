// The fairies' piano: the child plays with all fingers, repeats the fairies' tunes, and records one. Three tunes
// earn the sticker.

import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playTapSound, quietForTune } from '../../core/sound';
import { formatNumber, translations } from '../../i18n';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { type Thing, Touchables } from '../hand/Touchables';
import { PlaybackTracker } from '../kits/PlaybackTracker';
import { musicAmbience, musicCritterSpots } from './critters';
import { MusicClearingArt } from './diorama';
import { musicCameraView } from './layout';
import { PianoHands } from './PianoHands';
import { MOST_NOTES, type RecordedNote } from './recording';
import {
  FAIRY_NOTES,
  FAIRY_VOICE,
  fairyOfNote,
  heldNotes,
  type MusicThing,
  melodyFor,
  melodyStep,
  pianoFrequency,
  TUNES_TO_WIN,
  VOICES,
} from './rules';
import { SongRecorder } from './SongRecorder';

const BACKGROUND = 0xaacabb;
const GOLD = 0xffdf8c;
const IDLE_SECONDS = 6;
/** How long a lesson that starts by itself lets the voice finish. That is long, since no child waits for the lesson. */
const INVITATION_MS = 5000;
/**
 * In ms: the pause before the fairies' first note, the time from note to note, how long a key stays down, and the pause
 * before the child's turn.
 */
const LESSON = { first: 350, apart: 650, held: 340, turn: 400 };
const REPLAY = { first: 120, held: 400, end: 850 };

const MUSIC_COPY = translations('activities.Music.4ad0c8663673');
const CAPTIONS = {
  lesson: translations('activities.Music.599884ab810f'),
  free: translations('activities.Music.d9edc5ac30a7'),
  record: translations('activities.Music.065da37a6418'),
  stop: translations('activities.Music.7b21d5ed3498'),
  play: translations('activities.Music.c01bed082ad2'),
  voice: translations('activities.Music.96d75baa1418'),
};
type Saying = Exclude<keyof (typeof MUSIC_COPY)['en'], 'voices'>;

/** Whether a finger or letter of the child holds a key down. Others are called "lesson-0" or "playback-3". */
const isChild = (source: string) => source.startsWith('touch-') || source.startsWith('key-');

function kindOf({ means: [kind] }: Thing<MusicThing>): 'key' | 'fairy' | 'control' {
  return kind === 'key' || kind === 'fairy' ? kind : 'control';
}

export class Music extends BaseActivity {
  protected override readonly jingleDelay = 600;
  /** `asked`: a lesson waits until the voice has ended; meanwhile the child can play on. */
  private mode: 'free' | 'asked' | 'listen' | 'repeat' | 'won' = 'free';
  private sequence: number[] = [];
  private position = 0;
  private round = 0;
  private mistakes = 0;
  private instrument: 'piano' | 'fairies' = 'piano';
  private voice = 0;
  private lastNote = -1;
  /** The control that was pressed last. Pats on it count as one tap. */
  private lastControl?: string;
  private playedCount = 0;
  private autoLesson = false;
  /** The recorded tune plays as soon as the voice has ended, or now. */
  private playingRecording: false | 'soon' | 'now' = false;
  /** Tells when the first lesson may begin by itself. */
  private quiet?: () => boolean;
  private readonly playback = new PlaybackTracker();
  private readonly recorder = new SongRecorder(this.playback, () => this.finishRecording());

  private art!: MusicClearingArt;
  private things!: Touchables<MusicThing>;
  private status!: HTMLElement;
  private moveCritters!: (step: number) => void;
  private idleFor!: number;
  private readonly pianoSources = new Map<string, number>();
  private fingers!: PianoHands;

  constructor() {
    super('music');
  }

  create(): void {
    const { lessonGoesOn, playingRecording } = this;
    if (lessonGoesOn) this.mode = 'free';
    this.setup(BACKGROUND);
    this.stage.setPerspective(musicCameraView(this.W / this.H));
    this.playingRecording = false;
    this.idleFor = 0;
    this.art = new MusicClearingArt(this.stage);
    this.status = this.makeStatus();
    this.showLesson();
    this.art.setVoice(this.voice);
    this.things = new Touchables(this, () => this.art.things);
    this.moveCritters = inviteCritters(this, {
      spots: musicCritterSpots(),
      ambience: musicAmbience(this.stage),
      hand: this.things,
      blocked: () => this.fingers.playing,
    });
    this.stage.animate((_, step) => this.updateWorld(step));
    this.listen();
    // A tune that a restart has cut short begins anew. A recording goes on.
    if (lessonGoesOn) this.startMelody();
    if (playingRecording) this.playRecording();
    this.recorder.limit();
  }

  /** Shows how far the lesson or the recording is, also after a restart. */
  private showLesson(): void {
    const { art, mode, sequence, position, recorder } = this;
    art.setProgress(mode === 'free' ? [] : sequence, position);
    art.setRecording(recorder.on, false);
    if (recorder.on) return this.say('record');
    this.say('hint');
    if (mode === 'repeat') {
      art.hintFairy(sequence[position]);
      this.say('turn');
    } else if (mode === 'won') {
      this.say(this.round >= TUNES_TO_WIN ? 'won' : 'next');
      art.hintLesson();
    } else if (this.round === 0) art.hintLesson();
  }

  private listen(): void {
    this.input.on('pointerdown', () => {
      this.idleFor = 0;
    });
    this.fingers = new PianoHands(this, this.things, this.art.keys.meshes, {
      touch: (thing, source) => this.touch(thing, source),
      press: (note, source) => this.pressPiano(note, source),
      release: source => this.releasePiano(source),
    });
    this.playTime.onPause(() => this.interrupt());
    this.onCleanup(() => {
      this.playback.stop();
      this.pianoSources.clear();
    });
  }

  private updateWorld(step: number): void {
    this.moveCritters(step);
    // A dialog or another window may have the child's attention.
    if (this.input.enabled && !this.playTime.paused) this.idleFor += step;
    const untouched = this.mode === 'free' && this.round === 0 && this.playedCount === 0;
    const resting = untouched && !this.recorder.on && !this.playingRecording && this.idleFor > IDLE_SECONDS;
    this.quiet = resting && !this.autoLesson ? (this.quiet ?? quietForTune(INVITATION_MS)) : undefined;
    if (!this.quiet?.()) return;
    this.autoLesson = true;
    this.startMelody();
  }

  private get lessonGoesOn(): boolean {
    return this.mode === 'asked' || this.mode === 'listen';
  }

  private say(name: Saying): void {
    this.status.textContent = this.words(MUSIC_COPY)[name];
  }

  // The piano

  private pressPiano(note: number, source: string, voice = this.voice, answers = true): void {
    const { art, recorder, pianoSources } = this;
    if (this.mode === 'listen' && !source.startsWith('lesson-')) return;
    if (pianoSources.get(source) === note) return;
    this.releasePiano(source);
    pianoSources.set(source, note);
    art.key(note, true);
    this.soundPiano(note, voice);
    this.lastNote = note;
    this.playedCount++;
    const fairy = fairyOfNote(note);
    if (fairy >= 0) art.flashFairy(fairy);
    if (isChild(source)) {
      counters.action('note');
      if (this.mode !== 'repeat') counters.progress();
      if (recorder.on) this.record(note, voice);
    }
    if (answers && this.mode === 'repeat') this.answer(fairy);
  }

  private releasePiano(source: string): void {
    const note = this.pianoSources.get(source);
    if (note === undefined) return;
    this.pianoSources.delete(source);
    if (!heldNotes(this.pianoSources).includes(note)) this.art.key(note, false);
  }

  private releaseAllPiano(): void {
    this.fingers.letGo();
    for (const source of [...this.pianoSources.keys()]) this.releasePiano(source);
  }

  private soundPiano(note: number, voice: number): void {
    for (const { times, seconds, wave } of VOICES[voice]) {
      this.playback.sound(times * pianoFrequency(note), seconds, wave);
    }
  }

  // The things on the piano

  private touch({ name, means: [kind, number] }: Thing<MusicThing>, source: string): void {
    // While the fairies play, a press has no effect: the thing only gives way.
    if (this.mode === 'listen') this.things.touch(name);
    if (kind === 'fairy') {
      this.instrument = 'fairies';
      this.pressPiano(FAIRY_NOTES[number], source, FAIRY_VOICE);
    } else if (kind === 'key') {
      this.instrument = 'piano';
      this.pressPiano(number, source);
    } else this.useControl(kind);
  }

  private useControl(name: Exclude<MusicThing[0], 'key' | 'fairy'>): void {
    const { recorder } = this;
    this.things.touch(`music-${name}`);
    const patted = this.pats.follows && name === this.lastControl;
    this.lastControl = name;
    if (patted) return;
    playTapSound();
    const operate = (caption: keyof typeof CAPTIONS, action: string, run: () => void) => {
      showActionCaption(CAPTIONS[caption], 'tap');
      counters.action(action);
      run();
    };
    switch (name) {
      case 'lesson':
        return operate('lesson', 'listen', () => this.startMelody());
      case 'free':
        return operate('free', 'select', () => this.freePlay());
      case 'record':
        return operate(recorder.on ? 'stop' : 'record', 'record', () => this.toggleRecord());
      case 'play-recording':
        return operate('play', 'play', () => this.playRecording());
      default:
        return operate('voice', 'select', () => this.changeVoice());
    }
  }

  private changeVoice(): void {
    this.voice = (this.voice + 1) % VOICES.length;
    this.art.setVoice(this.voice);
    this.status.textContent = this.words(MUSIC_COPY).voices[this.voice];
    this.soundPiano(0, this.voice);
  }

  private freePlay(): void {
    this.finishRecording();
    this.stopPlayback();
    this.mode = 'free';
    this.instrument = 'piano';
    this.position = 0;
    this.say('free');
    this.art.clearFairies();
    this.art.setProgress([], 0);
  }

  // The lesson

  private startMelody(): void {
    if (this.lessonGoesOn) return;
    const { art, playback } = this;
    this.finishRecording();
    this.stopPlayback();
    this.instrument = 'fairies';
    this.sequence = melodyFor(this.round);
    this.position = 0;
    this.mode = 'asked';
    this.say('listen');
    art.clearFairies();
    art.setProgress(this.sequence, 0, true);
    playback.afterSpeech(() => this.playMelody());
  }

  private playMelody(): void {
    const { art, playback } = this;
    this.mode = 'listen';
    this.sequence.forEach((fairy, index) => {
      const at = LESSON.first + LESSON.apart * index;
      const source = `lesson-${index}`;
      playback.after(at, () => {
        this.pressPiano(FAIRY_NOTES[fairy], source, FAIRY_VOICE, false);
        art.setProgress(this.sequence, index + 1, true);
      });
      playback.after(at + LESSON.held, () => this.releasePiano(source));
    });
    playback.after(LESSON.turn + LESSON.apart * this.sequence.length, () => {
      this.mode = 'repeat';
      this.say('turn');
      art.setProgress(this.sequence, 0);
      art.hintFairy(this.sequence[0]);
    });
  }

  private answer(fairy: number): void {
    const { art, sequence } = this;
    const { correct, next, complete } = melodyStep(sequence, this.position, fairy);
    if (!correct) {
      // A pat plays one more note, but is no mistake.
      if (this.pats.follows) return;
      counters.retry();
      this.mistakes++;
      this.say('gentle');
      art.hintFairy(sequence[this.position]);
      return;
    }
    counters.progress();
    this.position = next;
    art.setProgress(sequence, next);
    if (complete) return this.finishTune();
    this.say('turn');
    art.hintFairy(sequence[next]);
  }

  private finishTune(): void {
    const { art, stage } = this;
    this.round++;
    this.mode = 'won';
    art.clearFairies();
    art.hintLesson();
    this.say(this.round >= TUNES_TO_WIN ? 'won' : 'next');
    this.releaseAllPiano();
    if (this.round === TUNES_TO_WIN) this.win();
    else this.pop(stage.project(art.tree).x, 0.42 * this.H, GOLD, 8);
  }

  // The child's own tune

  private toggleRecord(): void {
    if (this.recorder.on) return this.finishRecording();
    this.freePlay();
    this.recorder.start();
    this.art.setRecording(true, false);
    this.say('record');
  }

  private record(note: number, voice: number): void {
    const { recorder } = this;
    recorder.add(note, voice);
    const [count, most] = [recorder.notes.length, MOST_NOTES].map(number => formatNumber(number));
    this.status.textContent = `${this.words(MUSIC_COPY).record} ${count}/${most}`;
    if (recorder.full) this.finishRecording();
  }

  private finishRecording(): void {
    const { recorder, art } = this;
    if (!recorder.on) return;
    recorder.stop();
    const made = recorder.notes.length > 0;
    art.setRecording(false, false);
    art.hintRecorder(made ? 'play' : 'record');
    this.say(made ? 'saved' : 'empty');
  }

  private playRecording(): void {
    const { art, playback, recorder } = this;
    this.finishRecording();
    if (this.playingRecording === 'now') return this.endReplay();
    const { notes } = recorder;
    if (notes.length === 0) {
      art.hintRecorder('record');
      return this.say('empty');
    }
    this.freePlay();
    art.setRecording(false, true);
    // A second press does not stop the tune while it still waits for the voice.
    this.playingRecording = 'soon';
    playback.afterSpeech(() => this.playNotes(notes));
  }

  private playNotes(notes: readonly RecordedNote[]): void {
    const { art, playback } = this;
    this.playingRecording = 'now';
    this.say('playing');
    const began = notes[0].at;
    notes.forEach(({ note, at, voice }, index) => {
      const source = `playback-${index}`;
      const start = REPLAY.first + at - began;
      playback.after(start, () => this.pressPiano(note, source, voice, false));
      playback.after(start + REPLAY.held, () => this.releasePiano(source));
    });
    playback.after(notes[notes.length - 1].at - began + REPLAY.end, () => {
      this.playingRecording = false;
      art.setRecording(false, false);
      this.say('saved');
    });
  }

  private endReplay(): void {
    this.stopPlayback();
    this.say('saved');
  }

  /** Ends a lesson or a replay, with all its sounds, timers and pressed keys. */
  private stopPlayback(): void {
    this.playback.stop();
    this.playingRecording = false;
    this.releaseAllPiano();
    this.art.setRecording(this.recorder.on, false);
  }

  private interrupt(): void {
    this.lastControl = undefined;
    if (this.playingRecording === 'now') this.endReplay();
    else this.stopPlayback();
    this.finishRecording();
    if (!this.lessonGoesOn) return;
    this.mode = 'free';
    this.art.clearFairies();
    this.art.setProgress([], 0);
    this.art.hintLesson();
    this.say('hint');
  }

  // For the shell

  override helpMove(): HelpMove | null {
    // The help's voice would disturb the tune.
    if (this.lessonGoesOn || this.playingRecording === 'now') return null;
    const fairy = this.mode === 'repeat' ? this.sequence[this.position] : undefined;
    return { from: fairy === undefined ? 'music-lesson' : `music-fairy-${fairy}`, gesture: 'tap' };
  }

  protected override instructionFor(): string {
    const { hint, next, turn } = this.words(MUSIC_COPY);
    return this.mode === 'repeat' ? turn : this.mode === 'won' ? next : hint;
  }

  override report() {
    const { art, things, stage, recorder } = this;
    return {
      ...this.facts(),
      mode: this.mode === 'asked' ? 'listen' : this.mode,
      sequence: [...this.sequence],
      position: this.position,
      round: this.round,
      mistakes: this.mistakes,
      completed: this.completed,
      instrument: this.instrument,
      voice: this.voice,
      held: heldNotes(this.pianoSources),
      sources: [...this.pianoSources],
      recording: recorder.on,
      recorded: recorder.notes.map(note => ({ ...note })),
      playing: this.playingRecording === 'now',
      lastNote: this.lastNote,
      playedCount: this.playedCount,
      keyAngles: art.keys.pivots.map(({ rotation }) => rotation.x),
      motion: art.motionState(),
      interactions: things.state().map(place => ({ ...place, kind: kindOf(things.thing(place.name)!) })),
      camera: stage.camera.position.toArray(),
      world: { piano: art.piano.position.toArray(), tree: art.tree.position.toArray() },
      volume: settings.volume,
    };
  }
}
