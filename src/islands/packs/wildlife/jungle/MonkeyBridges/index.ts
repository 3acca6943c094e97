// A rope bridge with three gaps: the child fits a plank into each, knocks in its pegs, and calls the monkey across with
// a banana.

import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import type { CarryPose } from '../../../../../activities/kits/carry';
import { translations } from '../../../../../i18n';
import { type ControlWords, LONG_AGO, numberIn } from '../../../../habitat/HabitatScene';
import { WildlifeActivity } from '../../WildlifeActivity';
import { BridgeDiorama } from './diorama';
import {
  advanceBridge,
  type BridgeState,
  bridgeGapSizes,
  bridgeHint,
  callMonkey,
  canBuild,
  crossesWhole,
  ENDS,
  fastenPlankEnd,
  GAPS,
  layPlank,
  newBridgeState,
} from './rules';

/** Diameters in layout pixels. */
const DROP = { gap: 84, peg: 68 };
const GAP_NAMES = GAPS.map(gap => `gap-${gap}`);
const PEG_NAMES = GAPS.flatMap(gap => ENDS.map(end => `fasten-${gap}-${end}`));

const longAgo = () => ({
  placed: GAPS.map(() => LONG_AGO),
  fastened: GAPS.map(() => LONG_AGO),
  called: LONG_AGO,
  puzzled: LONG_AGO,
});

export class MonkeyBridges extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['guide', [translations('islands.packs.wildlife.jungle.MonkeyBridges.55ea5f8c03ea')]],
    ['mallet', [translations('islands.packs.wildlife.jungle.MonkeyBridges.4dc84b7104e7')]],
    ['fasten', [translations('islands.packs.wildlife.jungle.MonkeyBridges.11f223dea4ae')]],
    ['again', [translations('islands.packs.wildlife.jungle.MonkeyBridges.97d8f1996c08'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.MonkeyBridges.ae3e899888f3');
  private state = newBridgeState();
  private times = longAgo();
  private art!: BridgeDiorama;
  /** The plank or the mallet that a tap has chosen, until the next one says where. */
  private selected = '';

  constructor() {
    super('g-jungle-bridges');
  }

  protected build(): void {
    const { stage } = this;
    const kit = this.enter('bridges');
    this.art = new BridgeDiorama(stage.root, kit);
    this.draw();
    this.addControls();
    this.guide();
  }

  private addControls(): void {
    const { gaps, pegs, planks, banana, mallet, again } = this.art;
    const building = () => canBuild(this.state);
    const laid = (gap: number) => this.state.planks[gap] !== null;
    for (const gap of GAPS) {
      this.addControl(`gap-${gap}`, gaps[gap], () => building() && !laid(gap), 60);
      for (const end of ENDS) {
        const loose = () => building() && laid(gap) && !this.state.fastened[gap][end];
        this.addControl(`fasten-${gap}-${end}`, pegs[gap][end], loose, 48);
      }
    }
    for (const [plank, board] of planks.entries())
      this.addControl(`plank-${plank}`, board, () => building() && !this.state.planks.includes(plank), 56);
    this.addControl('guide', banana, building);
    this.addControl('mallet', mallet, building);
    this.addControl('again', again, () => this.state.phase === 'done');
  }

  // The finger

  private thing(id: string) {
    return id === 'mallet'
      ? this.art.mallet
      : id.startsWith('plank')
        ? this.art.planks[numberIn(id)]
        : undefined;
  }

  protected down(id: string, point: ScreenPoint): void {
    const thing = this.thing(id);
    if (thing) this.carry(thing, point);
    else this.squash();
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    const thing = this.thing(id);
    if (thing && pose) this.art.land(thing, pose, this.age);
    if (id === 'again') this.startAgain();
    else if (id === 'guide') this.call();
    else if (id.startsWith('gap')) this.lay(numberIn(id), this.selected);
    else if (id.startsWith('fasten')) this.fasten(numberIn(id));
    else if (!moved || !this.drop(id, point)) this.selected = id;
    this.draw();
    this.guide();
  }

  /** Whether there was something under the finger to use it on. */
  private drop(id: string, point: ScreenPoint): boolean {
    const mallet = id === 'mallet';
    const goal = mallet ? this.nearest(PEG_NAMES, point, DROP.peg) : this.nearest(GAP_NAMES, point, DROP.gap);
    if (!goal) return false;
    if (mallet) this.fasten(numberIn(goal));
    else this.lay(numberIn(goal), id);
    return true;
  }

  protected override cancelled(): void {
    this.selected = '';
    this.guide();
  }

  // Steps of the game

  private lay(gap: number, chosen: string): void {
    if (!chosen.startsWith('plank')) return;
    this.selected = '';
    const { mistakes } = this.state;
    this.state = layPlank(this.state, gap, numberIn(chosen));
    if (this.state.planks[gap] !== null) this.times.placed[gap] = this.age;
    if (this.state.mistakes > mistakes) this.times.puzzled = this.age;
  }

  /** One knock is enough for both ends. */
  private fasten(gap: number): void {
    const before = this.state;
    this.state = ENDS.reduce((state, end) => fastenPlankEnd(state, gap, end), before);
    if (this.state === before) return;
    this.times.fastened[gap] = this.age;
    const knocks = () => {
      this.sounds.sound(260, 0.09, 'triangle');
      this.sounds.after(110, () => this.sounds.sound(300, 0.09, 'triangle'));
    };
    this.sounds.sample('wildlife-monkey', knocks, { vary: true, gap: 400 });
  }

  private call(): void {
    this.selected = '';
    this.state = callMonkey(this.state);
    this.times.called = this.age;
  }

  protected override get won(): boolean {
    return crossesWhole(this.state);
  }

  private startAgain(): void {
    this.selected = '';
    this.state = newBridgeState(this.state.round + 1);
    this.times = longAgo();
    this.completed = false;
  }

  protected tick(dt: number): void {
    const { phase } = this.state;
    this.state = advanceBridge(this.state, dt);
    if (phase === 'cross' && this.state.phase === 'wait') this.times.puzzled = this.age;
    this.draw();
    this.guide();
    if (this.state.phase === 'done') this.win();
  }

  private guide(): void {
    this.showStep(bridgeHint(this.state, this.selected));
  }

  private draw(): void {
    this.art.draw(this.state, this.age, this.times, this.selected, this.held?.object);
  }

  protected gameplaySample() {
    const { round, planks, fastened, mistakes, phase } = this.state;
    const steps = [...planks.map(plank => Number(plank !== null)), ...fastened.flat().map(Number)];
    return { round, steps, mistakes, complete: phase === 'done' };
  }

  override getState() {
    const state: BridgeState = structuredClone(this.state);
    const { selected } = this;
    return { ...state, gapSizes: bridgeGapSizes(state.round), selected, ...this.runtimeState() };
  }
}
