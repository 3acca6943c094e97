// A picnic for three toucans: the child unwraps and cuts the fruit, fills each bowl as its toucan's card shows, and
// serves it. Things are carried to where they belong, or chosen by one tap and sent there by the next.

import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import { type CarryPose, localPose } from '../../../../../activities/kits/carry';
import { PoseTransfer } from '../../../../../activities/kits/poseTransfer';
import { translations } from '../../../../../i18n';
import { type ControlWords, numberIn } from '../../../../habitat/OldHabitatScene';
import { WildlifeActivity } from '../../OldWildlifeActivity';
import { FLIGHT_SECONDS, PicnicDiorama } from './diorama';
import {
  advancePicnic,
  applyPicnicAction,
  GUESTS,
  isFull,
  isLastMeal,
  isWaiting,
  newPicnicState,
  PIECES,
  type PicnicAction,
  picnicHint,
  picnicRequests,
  pieceId,
} from './rules';

/** Diameters in layout pixels: so near to its goal a thing has arrived. */
const REACH = { fruit: 70, bowl: 70, bird: 86 };
const DONE_WELL = { frequency: 523, seconds: 0.12, gap: 300 };
const REFUSED = { frequency: 196, seconds: 0.18 };

const names = (kind: keyof typeof REACH) => GUESTS.map(index => `${kind}-${index}`);

export class ToucanPicnic extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['fruit', [translations('islands.packs.wildlife.jungle.ToucanPicnic.63a24edcb820')]],
    ['divider', [translations('islands.packs.wildlife.jungle.ToucanPicnic.d9c9f5ccd672')]],
    ['again', [translations('islands.packs.wildlife.jungle.ToucanPicnic.c46cdec47fd5'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.ToucanPicnic.fe38abd6a1d1');
  private state = newPicnicState();
  private art!: PicnicDiorama;
  /** The knife, piece or bowl that a tap has chosen, until the next one says where it goes. */
  private selected = '';
  private serving?: PoseTransfer;
  private declined?: { bird: number; at: number };

  constructor() {
    super('g-jungle-picnic');
  }

  protected build(): void {
    const { stage } = this;
    const kit = this.enter('picnic');
    this.serving?.rebuild(stage.camera, this.state.elapsed);
    this.art = new PicnicDiorama(stage.root, kit, stage.camera);
    this.addControls();
    this.draw();
    this.guide();
  }

  private addControls(): void {
    const { art } = this;
    const playing = () => !this.state.done;
    const addMovable = (id: string, enabled: () => boolean, size?: number) =>
      this.addControl(id, art.movable(id)!, enabled, size);
    for (const index of GUESTS) {
      this.addControl(`fruit-${index}`, art.boards[index].fruit, () => playing() && !this.state.cut[index]);
      for (const piece of PIECES)
        addMovable(pieceId(index, piece), () => playing() && this.state.available[index][piece]);
      addMovable(`bowl-${index}`, () => playing() && isWaiting(this.state, index), 56);
      this.addControl(`bird-${index}`, art.guests[index].toucan, () => !this.state.served[index], 58);
    }
    addMovable('divider', playing);
    this.addControl('again', art.again, () => this.state.done);
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    this.art.touch(id, this.age);
    const thing = this.art.movable(id);
    if (thing && (!id.startsWith('bowl') || isFull(this.state, numberIn(id)))) this.carry(thing, point);
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    if (id === 'again') this.startAgain();
    else if (pose && moved) this.drop(id, point, pose);
    else this.tap(id);
    this.draw();
    this.guide();
  }

  /** What has missed its goal is chosen, as if by a tap: the next one may send it there. */
  private drop(id: string, point: ScreenPoint, pose: CarryPose): void {
    const [kind, fruit, piece] = id.split('-');
    const goal = { divider: 'fruit', portion: 'bowl', bowl: 'bird' }[kind] as keyof typeof REACH;
    const arrived = this.nearest(names(goal), point, REACH[goal]);
    this.selected = arrived || kind === 'bowl' ? '' : id;
    const index = numberIn(arrived ?? '');
    if (arrived && kind === 'bowl' && this.serve(numberIn(id), index, pose)) return;
    this.art.flyHome(id, pose, this.age);
    if (arrived && kind === 'divider') this.act({ type: 'cut', fruit: index });
    if (arrived && kind === 'portion')
      this.act({ type: 'portion', fruit: Number(fruit), piece: Number(piece), bowl: index });
  }

  private tap(id: string): void {
    const [kind] = id.split('-');
    const index = numberIn(id);
    const [chosen, fruit, piece] = this.selected.split('-');
    if (kind === 'fruit') {
      const cuts = chosen === 'divider' && this.state.opened[index];
      this.act({ type: cuts ? 'cut' : 'open', fruit: index });
    } else if (kind === 'bowl' && chosen === 'portion') {
      this.selected = '';
      this.act({ type: 'portion', fruit: Number(fruit), piece: Number(piece), bowl: index });
    } else if (kind === 'bird') {
      if (chosen !== 'bowl') return;
      this.selected = '';
      this.serve(Number(fruit), index);
    } else if (kind !== 'bowl' || isFull(this.state, index)) this.selected = id;
  }

  protected override cancelled(): void {
    this.selected = '';
    this.draw();
    this.guide();
  }

  // Steps of the game

  private act(action: PicnicAction): void {
    const before = this.state;
    this.state = applyPicnicAction(before, action);
    if (this.state === before) return;
    if (this.state.mistakes > before.mistakes && action.type === 'portion') return this.decline(action.bowl);
    if (action.type === 'cut') this.art.part(action.fruit, this.age);
    const tone = () => this.sounds.sound(DONE_WELL.frequency, DONE_WELL.seconds, 'sine');
    this.sounds.sample('wildlife-parrot', tone, { vary: true, gap: DONE_WELL.gap });
  }

  /** The toucan shakes its head. */
  private decline(bird: number): void {
    this.declined = { bird, at: this.age };
  }

  /** Whether a meal begins. Another's bowl is declined; while a toucan eats, no other is served. */
  private serve(bowl: number, bird: number, pose?: CarryPose): boolean {
    if (this.state.eating !== null) return false;
    if (bird !== bowl) {
      this.decline(bird);
      this.sounds.sound(REFUSED.frequency, REFUSED.seconds, 'triangle');
      return false;
    }
    this.state = applyPicnicAction(this.state, { type: 'serve', bowl, bird });
    if (this.state.eating !== bowl) return false;
    const from = pose ?? localPose(this.art.movable(`bowl-${bowl}`)!);
    this.serving = new PoseTransfer(from, this.stage.camera, FLIGHT_SECONDS);
    return true;
  }

  protected override get won(): boolean {
    return isLastMeal(this.state);
  }

  private startAgain(): void {
    this.state = newPicnicState(this.state.round + 1);
    this.selected = '';
    this.serving = undefined;
    this.completed = false;
  }

  protected tick(dt: number): void {
    this.state = advancePicnic(this.state, dt);
    this.draw();
    this.guide();
    if (this.state.done) this.win();
  }

  private guide(): void {
    this.showStep(picnicHint(this.state, this.selected));
  }

  private draw(): void {
    const { state, age, selected, serving, declined } = this;
    this.art.draw({ state, age, carried: this.held?.object, selected, serving, declined });
  }

  protected gameplaySample() {
    const { round, opened, cut, bowls, served, mistakes, done } = this.state;
    const steps = [...opened, ...cut, ...bowls.map(({ length }) => length), ...served].map(Number);
    return { round, steps, mistakes, complete: done };
  }

  override getState() {
    return {
      ...structuredClone(this.state),
      ...this.runtimeState(),
      selected: this.selected,
      requests: picnicRequests(this.state.round),
    };
  }
}
