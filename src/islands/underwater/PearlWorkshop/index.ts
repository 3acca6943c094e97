// The pearl workshop: the child threads a necklace like the picture and gives it to a turtle. The necklaces stay in a
// gallery shell.

import type { ScreenPoint } from '../../../activities/ActivityStage';
import { Bounces } from '../../../activities/kits/bounce';
import type { CarryPose } from '../../../activities/kits/carry';
import { settings } from '../../../core/settings';
import { fillTemplate, formatNumber, pickText, translations } from '../../../i18n';
import type { ControlWords } from '../../habitat/OldHabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { type PearlDesign, readDesigns, validatePearlDesigns, writeDesigns } from './designs';
import { type Homecoming, PearlDiorama } from './diorama';
import type { Mood } from './friend';
import { GIFT_SECONDS } from './necklace';
import {
  applyPearlAction,
  friendOf,
  newPearlState,
  type PearlAction,
  type PearlState,
  pearlHint,
} from './rules';

/** Diameters in layout pixels. */
const DROP = { slot: 78, friend: 90 };
const TONES = { right: 660, wrong: 220, seconds: 0.14 };

const BUBBLING: ReadonlySet<PearlAction['type']> = new Set(['pattern', 'open', 'undo']);
const SPRINGY = /^(pattern|clam|undo|again|gallery)/;

const numbers = (id: string) => id.split('-').slice(1).map(Number);

export class PearlWorkshop extends UnderwaterScene {
  protected readonly controlWords: ControlWords = new Map([
    ['clam', [translations('islands.underwater.PearlWorkshop.cd88e8c66674')]],
    ['pattern', [translations('islands.underwater.PearlWorkshop.48efeb8b679e')]],
    ['undo', [translations('islands.underwater.PearlWorkshop.5453731a6c4c'), 'undo']],
    ['again', [translations('islands.underwater.PearlWorkshop.5a3ff8f9f429'), 'again']],
    ['gallery', [translations('islands.underwater.PearlWorkshop.24a3f7e7a486')]],
  ]);
  private state = newPearlState();
  private art!: PearlDiorama;
  private designs: PearlDesign[] = [];
  /** How often the child has looked into the gallery. */
  private looks = 0;
  /** Who wears the saved necklace on show. */
  private viewedFriend?: number;
  private giftStart?: CarryPose;
  /** The pearl or the necklace that a tap has chosen, until the next one says where it goes. */
  private selected = '';
  private homecoming?: Homecoming;
  private mood?: Mood;
  private bounces = new Bounces();

  constructor() {
    super('g-underwater-pearls');
  }

  protected build(): void {
    this.enter('pearls');
    this.selected = '';
    this.homecoming = undefined;
    this.bounces = new Bounces();
    this.designs = readDesigns();
    this.art = new PearlDiorama(this.stage);
    this.addControls();
    this.guide();
    this.draw();
  }

  private addControls(): void {
    const { cards, clams, pearls, necklace, friend, undo, again, gallery } = this.art;
    const during =
      (...phases: PearlState['phase'][]) =>
      () =>
        phases.includes(this.state.phase);
    const threading = during('thread');
    const isOpen = (color: number) => threading() && this.state.opened[color];
    for (const [index, card] of cards.entries())
      this.addControl(`pattern-${index}`, card, during('choose'), 72);
    for (const [color, { place }] of clams.entries())
      this.addControl(`clam-${color}`, place, () => threading() && !isOpen(color), 60);
    for (const [id, pearl] of pearls) this.addControl(id, pearl, () => isOpen(numbers(id)[0]));
    for (const [index, slot] of necklace.slots.entries())
      this.addControl(`slot-${index}`, slot, () => threading() && this.state.beads.length === index, 50);
    this.addControl('wearable', necklace.root, during('present'), 70);
    this.addControl('friend', friend.root, during('present'), 78);
    this.addControl('undo', undo, () => this.state.beads.length > 0 && during('thread', 'present')());
    this.addControl('again', again, during('done'));
    this.addControl('gallery', gallery, during('choose', 'done'));
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    const thing = id === 'wearable' ? this.art.necklace.root : this.art.pearls.get(id);
    if (!thing) return this.squash(id);
    this.selected = id;
    this.carry(thing, point);
  }

  /** A control keeps its own pose; the shape in it gives way to the finger. */
  private squash(id: string): void {
    const control = this.controls.find(one => one.id === id);
    if (control && SPRINGY.test(id)) this.bounces.start(control.object.children[0], this.age);
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    if (pose && !moved) this.cueAt(this.goalOf(id));
    else if (pose) this.drop(id, point, pose);
    else this.tap(id);
    if (!this.selected) this.guide();
    this.draw();
  }

  private goalOf(id: string): string {
    return id === 'wearable' ? 'friend' : `slot-${this.state.beads.length}`;
  }

  private drop(id: string, point: ScreenPoint, pose: CarryPose): void {
    this.selected = '';
    const necklace = id === 'wearable';
    const arrived = this.near(this.goalOf(id), point, necklace ? DROP.friend : DROP.slot);
    if (necklace && arrived) this.present(pose);
    else if (arrived) this.thread(id, pose);
    else if (!necklace) this.homecoming = { pearl: id, from: pose, at: this.age, wrong: false };
  }

  private tap(id: string): void {
    const [kind] = id.split('-');
    const [index] = numbers(id);
    const chosen = this.selected;
    if (kind === 'clam') return this.act({ type: 'open', index });
    this.selected = '';
    if (kind === 'pattern') this.act({ type: 'pattern', index });
    else if (kind === 'undo') this.act({ type: 'undo' });
    else if (kind === 'slot' && chosen) this.thread(chosen);
    else if (kind === 'friend' && chosen) this.present();
    else if (kind === 'again') this.startAgain();
    else if (kind === 'gallery') this.showDesign();
  }

  protected override cancelled(): void {
    this.selected = '';
    this.guide();
  }

  // Steps of the game

  private act(action: PearlAction): void {
    const before = this.state;
    this.state = applyPearlAction(before, action);
    if (this.state !== before && BUBBLING.has(action.type))
      this.sounds.sample('underwater-bubbles', undefined, { vary: true });
  }

  private thread(pearl: string, pose?: CarryPose): void {
    const { length } = this.state.beads;
    const [color, shape] = numbers(pearl);
    this.act({ type: 'thread', bead: { color, shape } });
    const right = this.state.beads.length > length;
    this.sounds.sound(right ? TONES.right : TONES.wrong, TONES.seconds, 'sine');
    this.mood = { glad: right, at: this.age };
    if (!right) this.homecoming = { pearl, from: pose, at: this.age, wrong: true };
  }

  private present(pose?: CarryPose): void {
    const before = this.state;
    this.act({ type: 'present' });
    this.giftStart = pose;
    if (this.state === before) return;
    const { pattern, beads } = this.state;
    this.designs = validatePearlDesigns([...this.designs, { pattern, friend: friendOf(this.state), beads }]);
    writeDesigns(this.designs);
  }

  protected override get won(): boolean {
    return this.state.phase === 'swim';
  }

  private startAgain(): void {
    this.state = newPearlState(this.state.round + 1);
    this.giftStart = undefined;
    this.viewedFriend = undefined;
    this.completed = false;
  }

  private showDesign(): void {
    if (this.designs.length === 0) return;
    const index = this.looks % this.designs.length;
    this.looks++;
    const { pattern, beads, friend } = this.designs[index];
    const text = pickText(translations('pearls.savedDesign'));
    this.announce(fillTemplate(text, { number: formatNumber(index + 1) }));
    this.viewedFriend = friend;
    this.state = { ...this.state, pattern, beads, phase: 'done' };
  }

  protected tick(dt: number): void {
    if (this.state.phase === 'swim') {
      const elapsed = this.state.elapsed + dt;
      this.state = { ...this.state, elapsed };
      if (elapsed >= GIFT_SECONDS) this.finish();
    }
    this.bounces.update(this.age, settings.reducedMotion);
    this.draw();
  }

  private finish(): void {
    this.state = { ...this.state, phase: 'done' };
    this.mood = { glad: true, at: this.age };
    this.win();
    this.guide();
  }

  private guide(): void {
    this.showStep(pearlHint(this.state));
  }

  private draw(): void {
    const { state, age, selected, homecoming, giftStart, mood, designs } = this;
    this.art.draw({
      state,
      age,
      carried: this.held?.object,
      selected,
      homecoming,
      giftStart,
      mood,
      friend: this.viewedFriend ?? friendOf(state),
      hasDesigns: designs.length > 0,
    });
  }

  /** Looking at a saved necklace counts nothing. */
  protected gameplaySample() {
    const { round, pattern, opened, beads, mistakes, phase } = this.state;
    if (this.viewedFriend !== undefined) return { round, steps: [], mistakes, complete: false };
    const steps = [pattern !== null, ...opened, beads.length, phase === 'swim'].map(Number);
    return { round, steps, mistakes, complete: phase === 'done' };
  }

  override getState() {
    const { position, rotation, scale } = this.art.necklace.root;
    return {
      ...structuredClone(this.state),
      shape: 0,
      selected: this.selected,
      designs: structuredClone(this.designs),
      necklace: {
        position: position.toArray(),
        rotation: rotation.toArray(),
        scale: scale.toArray(),
        ...this.stage.project(this.art.necklace.root),
      },
      ...this.runtimeState(),
    };
  }
}
