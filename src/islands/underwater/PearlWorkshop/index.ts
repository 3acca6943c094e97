// The pearl workshop: the child threads a necklace like the picture and gives it to a turtle. The necklaces stay in a
// gallery shell.

import { type ObjectPose, seenPose } from '../../../activities/kits/carry';
import { DRUMMED } from '../../../activities/kits/PlaybackTracker';
import { fillTemplate, formatNumber, pickText, translations } from '../../../i18n';
import { UnderwaterScene } from '../UnderwaterScene';
import { type PearlDesign, pearlDesigns, validatePearlDesigns } from './designs';
import { HOMEWARD, PearlDiorama, type Refusal } from './diorama';
import type { Mood } from './friend';
import { place } from './place';
import { friendOf, type PearlState, type PearlThing, pearlRules } from './rules';

const OPEN = translations('islands.underwater.PearlWorkshop.cd88e8c66674');
const CHOOSE = translations('islands.underwater.PearlWorkshop.48efeb8b679e');
const TAKE_OFF = translations('islands.underwater.PearlWorkshop.5453731a6c4c');
const NEW_NECKLACE = translations('islands.underwater.PearlWorkshop.5a3ff8f9f429');
const LOOK_BACK = translations('islands.underwater.PearlWorkshop.24a3f7e7a486');
/** The radius of a place on the cord, in the world. */
const SLOT_ROOM = 0.22;
const THREADING = { ms: 300, hop: 0.2 };
const TONES = { threaded: 660, refused: 220, seconds: 0.14 };

export class PearlWorkshop extends UnderwaterScene<PearlState, PearlThing> {
  /** How often the child has looked into the gallery. */
  private looks = 0;
  /** The friend who wears the saved necklace, while the gallery shows one. */
  private viewedFriend?: number;
  /** Where the child let go of the necklace when it was given. */
  private giftStart?: ObjectPose;
  private mood?: Mood;

  private art!: PearlDiorama;
  private designs: PearlDesign[] = [];
  private refusal?: Refusal;

  constructor() {
    super('g-underwater-pearls', pearlRules, place);
  }

  protected build(): void {
    this.refusal = undefined;
    // A finger lets the necklace go close to the camera, which stands elsewhere in a changed window.
    this.giftStart = undefined;
    this.designs = pearlDesigns.load();
    this.art = new PearlDiorama(this.stage);
    const { cards, clams, pearls, necklace, friend, undo, again, gallery } = this.art;
    const during =
      (...phases: PearlState['phase'][]) =>
      () =>
        phases.includes(this.state.phase);
    for (const [index, object] of cards.entries())
      this.addControl({ object, means: ['pattern', index], words: [CHOOSE] });
    for (const [color, { place: object }] of clams.entries())
      this.addControl({ object, means: ['clam', color], words: [OPEN] });
    for (const { bead, object } of pearls) {
      const { color, shape } = bead;
      const loose = () => this.state.phase === 'thread' && this.state.opened[color];
      this.addControl({ object, means: ['pearl', color, shape], loose });
    }
    for (const [index, object] of necklace.slots.entries()) {
      const isNext = () => this.state.phase === 'thread' && this.state.beads.length === index;
      this.addControl({ object, room: SLOT_ROOM, means: ['slot', index], enabled: isNext });
    }
    this.addControl({ object: necklace.root, means: ['wearable'], loose: during('present') });
    this.addControl({ object: friend.root, means: ['friend'], enabled: during('present') });
    this.addControl({ object: undo, means: ['undo'], button: true, toy: true, words: [TAKE_OFF, 'undo'] });
    this.addControl({ object: again, means: ['again'], words: [NEW_NECKLACE, 'again'] });
    const idle = during('choose', 'done');
    const works = () => this.designs.length > 0 && idle();
    this.addControl({ object: gallery, means: ['gallery'], works, enabled: idle, words: [LOOK_BACK] });
  }

  // The child's moves

  protected override tapped(thing: PearlThing): void {
    if (thing[0] === 'gallery') return this.showDesign();
    if (thing[0] === 'undo') this.takeOff();
    super.tapped(thing);
    this.sounds.sample('underwater-bubbles', undefined, { vary: true, ...DRUMMED });
  }

  /** The last pearl flies back to its clam. */
  private takeOff(): void {
    const last = this.state.beads.length - 1;
    const bead = this.state.beads[last];
    const from = seenPose(this.stage, this.art.necklace.bead(last, bead));
    this.flyFrom(['pearl', bead.color, bead.shape], HOMEWARD, from);
  }

  protected override brought(thing: PearlThing, place: PearlThing, from?: ObjectPose): void {
    const { mistakes } = this.state;
    super.brought(thing, place);
    if (thing[0] !== 'pearl') return this.keep(from);
    const [, color, shape] = thing;
    const bead = { color, shape };
    const glad = this.state.mistakes === mistakes;
    this.mood = { glad, at: this.age };
    if (!glad) {
      this.refusal = { bead, at: this.age };
      if (from) this.flyFrom(thing, HOMEWARD, from);
      return;
    }
    // The pearl's own object already shows the next one of its kind, in the clam.
    const object = this.art.necklace.bead(this.state.beads.length - 1, bead);
    this.flyFrom(thing, { object, ...THREADING }, from);
    this.sounds.sound(TONES.threaded, TONES.seconds, 'sine');
  }

  protected override feedback(): void {
    this.sounds.sound(TONES.refused, TONES.seconds, 'sine');
  }

  /** The necklace goes to the friend, and is saved for the gallery. */
  private keep(from?: ObjectPose): void {
    this.giftStart = from;
    const { pattern, beads } = this.state;
    this.designs = validatePearlDesigns([...this.designs, { pattern, friend: friendOf(this.state), beads }]);
    pearlDesigns.save(this.designs);
  }

  protected override begun(): void {
    this.giftStart = undefined;
    this.viewedFriend = undefined;
  }

  protected override changed({ phase }: PearlState): void {
    if (phase === 'swim' && this.state.phase === 'done') this.mood = { glad: true, at: this.age };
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

  override get signs() {
    const { friend, racks } = this.art;
    return [friend.root, ...racks.filter(({ visible }) => visible)];
  }

  protected tick(): void {
    const { state, age, refusal, giftStart, mood, designs, hand } = this;
    this.art.draw({
      state,
      age,
      chosen: hand.chosen?.object,
      refusal,
      giftStart,
      mood,
      friend: this.viewedFriend ?? friendOf(state),
      hasDesigns: designs.length > 0,
    });
  }

  /** Nothing counts while the gallery shows a saved necklace. */
  protected override gameplaySample() {
    const sample = super.gameplaySample();
    return this.viewedFriend === undefined ? sample : { ...sample, steps: [], complete: false };
  }

  override report() {
    const { position, rotation, scale } = this.art.necklace.root;
    return {
      ...super.report(),
      shape: 0,
      designs: this.designs,
      necklace: {
        position: position.toArray(),
        rotation: rotation.toArray(),
        scale: scale.toArray(),
        ...this.stage.project(this.art.necklace.root),
      },
    };
  }
}
