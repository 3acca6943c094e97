// The clearing in 3D, with the keys, fairies, beads and lamps that show how the game stands. The scene tells it what
// has happened.

import { Color, type Group, type Mesh, type Object3D } from 'three';
import { settings } from '../../core/settings';
import { addGroup } from '../../world/kit/addParts';
import type { ActivityStage } from '../ActivityStage';
import type { Thing } from '../hand/Touchables';
import { mergeStaticMeshes, paintedGlow, paintedMaterial } from '../kits/mergeScenery';
import { makeClearing } from './clearing';
import { type FairyRig, makeFairy, moveFairy } from './fairy';
import { glowing } from './glow';
import { WORKSHOP_PALETTE } from './palette';
import { PianoKeys, pianoBody } from './piano';
import {
  type Book,
  LAMPS,
  makeBeads,
  makeBook,
  makeFreeLeaf,
  makePlayButton,
  makeRecorder,
  makeVoiceBox,
  type PlayButton,
  type Recorder,
  type VoiceBox,
} from './props';
import { FAIRY_NOTES, type MusicThing } from './rules';
import { hangLanterns, makeTree } from './singingTree';
import { clouds, lightClearing } from './sky';

const QUIET = 0xeff0ea;
/** A faint glow of the wood: without it the piano would look grey under its lid. */
const WARM_WOOD = 0x34221a;
const FLASH_SECONDS = 0.46;
const REEL_SPEED = 1.1;
const PULSE = { size: 1.12, swing: 0.1, speed: 4 };
const GLOW_HEIGHT = 0.6;

export class MusicClearingArt {
  readonly things: readonly Thing<MusicThing>[];
  readonly ground: Group;
  readonly tree: Group;
  readonly piano: Group;
  readonly keys: PianoKeys;
  readonly fairies: FairyRig[];
  private readonly book: Book;
  private readonly beads: Mesh[];
  private readonly recorder: Recorder;
  private readonly playButton: PlayButton;
  private readonly voiceBox: VoiceBox;
  private readonly lanterns: Group[];
  private lessonHint = false;
  private recorderHint: 'record' | 'play' | null = null;
  private turning = false;
  private clock = 0;

  constructor(private readonly stage: ActivityStage) {
    lightClearing(stage);
    for (const { active } of [LAMPS.voice, LAMPS.record, LAMPS.play]) glowing(stage, active);
    const scenery = stage.worldGroup();
    scenery.name = 'music-static-scenery';
    this.ground = addGroup(scenery);
    this.tree = addGroup(scenery, 0, 0, -7.5);
    this.piano = addGroup(scenery, 0, 0, 5.1);

    clouds(stage, stage.root);
    makeClearing(stage, this.ground);
    makeTree(stage, this.tree);
    pianoBody(stage, this.piano);
    this.keys = new PianoKeys(stage, this.piano);
    this.book = makeBook(stage, this.piano);
    this.beads = makeBeads(stage, this.piano);
    const leaf = makeFreeLeaf(stage, this.piano);
    this.recorder = makeRecorder(stage, this.piano);
    this.playButton = makePlayButton(stage, this.piano);
    this.voiceBox = makeVoiceBox(stage, this.piano);
    this.lanterns = hangLanterns(stage, stage.worldGroup(0, 0, -7.5));
    this.fairies = FAIRY_NOTES.map((_, index) => makeFairy(stage, stage.root, index));

    const controls = {
      lesson: this.book.root,
      free: leaf,
      record: this.recorder.root,
      'play-recording': this.playButton.root,
      voice: this.voiceBox.root,
    };
    const thing = (name: string, object: Object3D, means: MusicThing) => ({
      name,
      object,
      means,
      works: () => true,
    });
    this.things = [
      ...this.keys.pivots.map((key, note) => thing(`piano-key-${note}`, key, ['key', note])),
      ...this.fairies.map(({ root }, fairy) => thing(`music-fairy-${fairy}`, root, ['fairy', fairy])),
      ...Object.entries(controls).map(([name, control]) =>
        thing(`music-${name}`, control, [name as keyof typeof controls]),
      ),
    ];
    this.batchScenery(scenery, Object.values(controls));
    stage.animate((time, step) => this.animate(time, step));
  }

  /** Merges all that neither moves nor changes its colour into a few meshes. The scenery gets quieter colours. */
  private batchScenery(scenery: Group, controls: readonly Object3D[]): void {
    const { keys, book, beads, recorder, playButton, voiceBox, stage } = this;
    const alive = [
      ...keys.pivots,
      book.glow,
      ...beads,
      recorder.reel,
      recorder.lamp,
      playButton.lamp,
      ...voiceBox.lamps,
    ];
    const quiet = paintedMaterial(stage).clone();
    quiet.color = new Color(QUIET);
    for (const part of [this.ground, this.tree]) mergeStaticMeshes(stage, part, [], quiet);
    // A control has meshes of its own, so that it can give way under a finger.
    const apart = [...alive, ...controls, this.ground, this.tree];
    const warm = paintedGlow(stage, WARM_WOOD);
    for (const part of [scenery, ...controls]) mergeStaticMeshes(stage, part, apart, warm);
  }

  // How the game stands

  key(note: number, down: boolean): void {
    this.keys.press(note, down);
  }

  flashFairy(fairy: number, seconds = FLASH_SECONDS): void {
    const rig = this.fairies[fairy];
    rig.flash = Math.max(rig.flash, this.clock + seconds);
    rig.sang = this.clock;
  }

  /** Marks the fairy who is next, and her key. */
  hintFairy(fairy: number): void {
    this.keys.hint(FAIRY_NOTES[fairy]);
    this.fairies.forEach((rig, index) => {
      rig.flash = index === fairy ? Number.POSITIVE_INFINITY : 0;
    });
  }

  clearFairies(): void {
    this.keys.hint(null);
    for (const rig of this.fairies) rig.flash = 0;
  }

  /** A bead for each note of the melody; the first `count` have their fairies' colours. */
  setProgress(melody: readonly number[], count: number, glow = false): void {
    this.beads.forEach((bead, index) => {
      bead.visible = index < melody.length;
      const colour = index < count ? WORKSHOP_PALETTE[melody[index]] : LAMPS.bead;
      bead.material = this.stage.material(colour);
    });
    this.lessonHint = false;
    this.book.glow.visible = glow;
  }

  hintLesson(): void {
    this.lessonHint = this.book.glow.visible = true;
  }

  setVoice(voice: number): void {
    for (const [index, lamp] of this.voiceBox.lamps.entries()) {
      this.light(lamp, LAMPS.voice, index === voice);
    }
  }

  setRecording(recording: boolean, playing: boolean): void {
    this.turning = recording || playing;
    this.recorderHint = null;
    this.light(this.recorder.lamp, LAMPS.record, recording);
    this.light(this.playButton.lamp, LAMPS.play, playing);
  }

  hintRecorder(hint: 'record' | 'play'): void {
    this.recorderHint = hint;
    this.light(this.recorder.lamp, LAMPS.record, hint === 'record');
    this.light(this.playButton.lamp, LAMPS.play, hint === 'play');
  }

  private light(lamp: Mesh, { rest, active }: { rest: number; active: number }, on: boolean): void {
    lamp.material = this.stage.material(on ? active : rest);
  }

  private animate(time: number, step: number): void {
    const calm = settings.reducedMotion;
    this.clock = time;
    this.keys.animate(step, calm);
    for (const fairy of this.fairies) moveFairy(fairy, time, calm);
    const pulse = PULSE.size + (calm ? 0 : PULSE.swing * Math.sin(PULSE.speed * time));
    const glow = this.lessonHint ? pulse : 1;
    this.book.glow.scale.set(glow, GLOW_HEIGHT * glow, 1);
    this.recorder.lamp.scale.setScalar(this.recorderHint === 'record' ? pulse : 1);
    const arrow = this.recorderHint === 'play' ? pulse : 1;
    this.playButton.lamp.scale.set(arrow, arrow, 0.35);
    if (calm) return;
    this.lanterns.forEach((lantern, index) => {
      lantern.rotation.z = 0.025 * Math.sin(0.6 * time + index);
    });
    if (this.turning) this.recorder.reel.rotation.y += REEL_SPEED * step;
  }

  /** For outside inspection. */
  motionState() {
    return {
      fairies: this.fairies.map(({ root }) => root.position.toArray()),
      wings: this.fairies.map(({ wings }) => wings.map(wing => wing.rotation.y)),
      lanterns: this.lanterns.map(lantern => lantern.rotation.z),
      reel: this.recorder.reel.rotation.y,
      lessonHint: this.lessonHint,
    };
  }
}
