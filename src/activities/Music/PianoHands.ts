// The child's fingers, and the letters of a keyboard, on the piano. A finger that came down on the keys plays each key
// that it glides to. Every finger and letter has a name of its own, so that one never ends another's note.

import type { Input } from 'phaser';
import { type Mesh, Raycaster } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import type { BaseActivity } from '../BaseActivity';
import type { Thing, Touchables } from '../hand/Touchables';
import { type MusicThing, PIANO_LETTERS } from './rules';

const MOUSE = 0;

interface PianoHandsHooks {
  /** A finger comes down on something. */
  touch(thing: Thing<MusicThing>, source: string): void;
  /** A finger glides on to a key, or a letter is pressed. */
  press(note: number, source: string): void;
  release(source: string): void;
}

export class PianoHands {
  /** For each finger that plays, the key under it, or -1. A finger that trembles on its key does not press it again. */
  private readonly pianoPointers = new Map<number, number>();

  /** Listens until the scene's cleanup. */
  constructor(
    private readonly scene: BaseActivity,
    private readonly things: Touchables<MusicThing>,
    private readonly keys: readonly Mesh[],
    private readonly hooks: PianoHandsHooks,
  ) {
    const { input } = scene;
    input.on('pointerdown', this.pointerDown, this);
    input.on('pointermove', this.pointerMove, this);
    input.on('pointerup', this.pointerUp, this);
    input.on('pointerupoutside', this.pointerUp, this);
    input.on('gameout', this.pointerOut, this);
    const listeners = new AbortController();
    const { signal } = listeners;
    window.addEventListener('keydown', event => this.keyDown(event), { signal });
    window.addEventListener('keyup', event => this.keyUp(event), { signal });
    // The 2D library treats a pen as a mouse, and misses it when the system cancels the pen.
    const onCancel = ({ pointerType }: PointerEvent) => pointerType === 'touch' || this.lift(MOUSE);
    window.addEventListener('pointercancel', onCancel, { signal });
    scene.onCleanup(() => listeners.abort());
  }

  get playing(): boolean {
    return this.pianoPointers.size > 0;
  }

  /** Fingers that are still down play no more notes. */
  letGo(): void {
    this.pianoPointers.clear();
  }

  private pointerDown(pointer: Input.Pointer): void {
    const thing = this.things.at(this.scene.scenePoint(pointer));
    if (!thing) return;
    const [kind, note] = thing.means;
    if (kind === 'key') this.pianoPointers.set(pointer.id, note);
    this.hooks.touch(thing, `touch-${pointer.id}`);
  }

  private pointerMove(pointer: Input.Pointer): void {
    if (!pointer.isDown || !this.pianoPointers.has(pointer.id)) return;
    const note = this.keyAt(this.scene.scenePoint(pointer));
    if (note === this.pianoPointers.get(pointer.id)) return;
    this.pianoPointers.set(pointer.id, note);
    const source = `touch-${pointer.id}`;
    if (note < 0) this.hooks.release(source);
    else this.hooks.press(note, source);
  }

  /** The key that the finger touches, or -1: a gliding finger never plays a key beside it. */
  private keyAt({ x, y }: ScreenPoint): number {
    const { origin, direction } = this.scene.stage.screenRay(x, y);
    const [hit] = new Raycaster(origin, direction).intersectObjects([...this.keys], false);
    return hit ? this.keys.indexOf(hit.object as Mesh) : -1;
  }

  private pointerUp({ id }: Input.Pointer): void {
    this.lift(id);
  }

  private pointerOut(_time: number, event: MouseEvent | TouchEvent): void {
    if (!('changedTouches' in event)) return this.lift(MOUSE);
    const gone = new Set([...event.changedTouches].map(({ identifier }) => identifier));
    for (const { id, active, identifier } of this.scene.input.manager.pointers) {
      if (id !== MOUSE && active && gone.has(identifier)) this.lift(id);
    }
  }

  private lift(pointer: number): void {
    this.pianoPointers.delete(pointer);
    this.hooks.release(`touch-${pointer}`);
  }

  private keyDown(event: KeyboardEvent): void {
    const note = letterNote(event);
    const shortcut = event.ctrlKey || event.metaKey || event.altKey;
    if (note < 0 || event.repeat || shortcut || !this.scene.input.enabled) return;
    event.preventDefault();
    this.hooks.press(note, `key-${note}`);
  }

  private keyUp(event: KeyboardEvent): void {
    const note = letterNote(event);
    if (note >= 0) this.hooks.release(`key-${note}`);
  }
}

/** -1 for a letter that plays nothing. */
function letterNote({ key }: KeyboardEvent): number {
  return (PIANO_LETTERS as readonly string[]).indexOf(key.toUpperCase());
}
