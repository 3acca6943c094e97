// Bathing an elephant: each patch of mud is rinsed with the hose, scrubbed with soap and dried with the towel. The
// child holds a tool on the patch, or taps the tool and then the patch.

import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import type { SoundName } from '../../../../../core/sound';
import { translations } from '../../../../../i18n';
import { type ControlWords, LONG_AGO } from '../../../../habitat/OldHabitatScene';
import { WildlifeActivity } from '../../OldWildlifeActivity';
import { BathDiorama } from './diorama';
import {
  advanceBath,
  BATH_STAGE_SECONDS,
  BATH_TOOLS,
  type BathTool,
  bathHint,
  CLEAN,
  newBathState,
  PATCHES,
  washPatch,
} from './rules';

const PATCH_NAMES = PATCHES.map(patch => `patch-${patch}`);
/** A diameter in layout pixels: so near to a patch the finger washes it. */
const REACH = 78;
/** After so long a wrong tool makes the elephant shake its head. */
const WONDER_SECONDS = 0.35;
const TOUCH_SOUNDS: Readonly<Record<BathTool, SoundName>> = {
  hose: 'garden-water',
  sponge: 'bubble-pop',
  towel: 'memory-flip',
};

const asTool = (id?: string) => BATH_TOOLS.find(tool => tool === id);

export class ElephantBath extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['again', [translations('islands.packs.wildlife.jungle.ElephantBath.5e8c655143e5'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.ElephantBath.e91a52e6ae77');
  private state = newBathState();
  private art!: BathDiorama;
  /** The tool that a tap has chosen, until the next one says which patch. */
  private selected?: BathTool;
  /** The patch under the finger that holds a tool, or -1, and the one that was judged last in this press. */
  private contact = -1;
  private attempted = -1;
  /** Seconds at that patch. */
  private lingered = 0;
  private pleased = LONG_AGO;
  private puzzled = LONG_AGO;

  constructor() {
    super('g-jungle-spa');
  }

  protected build(): void {
    const { stage } = this;
    const kit = this.enter('spa');
    this.art = new BathDiorama(stage.root, kit);
    const { mud, tools, again } = this.art;
    this.draw();
    const washing = () => !this.state.celebrating && !this.state.done;
    for (const [patch, { mesh }] of mud.entries())
      this.addControl(`patch-${patch}`, mesh, () => washing() && this.state.patches[patch] !== CLEAN, 56);
    for (const tool of BATH_TOOLS) this.addControl(tool, tools[tool], washing, 58);
    this.addControl('again', again, () => this.state.done);
    this.guide();
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    this.attempted = -1;
    const tool = asTool(id);
    if (tool) this.carry(this.art.tools[tool], point);
  }

  protected override holds(id: string): boolean {
    return asTool(id) !== undefined;
  }

  protected up(id: string, _point: ScreenPoint, moved: boolean): void {
    const tool = asTool(id);
    this.contact = -1;
    if (id === 'again') this.startAgain();
    else if (!tool) this.washByTap(PATCH_NAMES.indexOf(id));
    else if (!moved) this.selected = tool;
    this.draw();
    this.guide();
  }

  protected override cancelled(): void {
    this.contact = -1;
    this.draw();
    this.guide();
  }

  private washByTap(patch: number): void {
    const { selected, state } = this;
    if (!selected) return;
    const right = this.suits(selected, patch);
    if (!right) this.puzzled = this.age;
    this.wash(patch, selected, right ? BATH_STAGE_SECONDS[state.patches[patch]] : 0);
  }

  protected override get won(): boolean {
    return this.state.celebrating;
  }

  private startAgain(): void {
    this.state = newBathState(this.state.round + 1);
    this.selected = undefined;
    this.completed = false;
  }

  // The bath

  private get toolInHand(): BathTool | undefined {
    return this.carrying ? asTool(this.hand.current?.target.id) : undefined;
  }

  protected tick(dt: number): void {
    this.state = advanceBath(this.state, dt);
    this.washByHolding(dt);
    this.draw();
    this.guide();
    if (this.state.done) this.win();
  }

  /** The finger counts, not the tool; a tool that still lies on the bench touches nothing. */
  private washByHolding(dt: number): void {
    const tool = this.toolInHand;
    const press = this.hand?.current;
    const patch = tool && press?.moved ? this.nearest(PATCH_NAMES, press.last, REACH) : undefined;
    this.contact = PATCH_NAMES.indexOf(patch ?? '');
    if (!tool || this.contact < 0) return;
    if (this.attempted !== this.contact) {
      this.attempted = this.contact;
      this.lingered = 0;
      this.wash(this.contact, tool, 0);
      if (this.suits(tool, this.contact)) this.sounds.sample(TOUCH_SOUNDS[tool], undefined, { vary: true });
    }
    if (dt <= 0) return;
    // On its way to another patch a tool surprises nobody.
    const before = this.lingered;
    this.lingered += dt;
    if (before < WONDER_SECONDS && this.lingered >= WONDER_SECONDS && !this.suits(tool, this.contact))
      this.puzzled = this.age;
    this.wash(this.contact, tool, dt);
  }

  private suits(tool: BathTool, patch: number): boolean {
    return tool === BATH_TOOLS[this.state.patches[patch]];
  }

  private wash(patch: number, tool: BathTool, seconds: number): void {
    const { patches: before } = this.state;
    this.state = washPatch(this.state, patch, tool, seconds);
    const { patches } = this.state;
    if (patches === before) return;
    this.pleased = this.age;
    const stages = patches.reduce((sum, stage) => sum + stage);
    const tone = () => this.sounds.sound(523 + 30 * stages, 0.1, 'sine');
    this.sounds.sample('wildlife-elephant', tone, { vary: true, gap: 600 });
  }

  private guide(): void {
    const { done, celebrating } = this.state;
    const hint = bathHint(this.state);
    if (done) this.cueAt('again');
    else if (celebrating || !hint) this.cueAt('');
    else if (hint.tool === this.selected) this.cueAt(`patch-${hint.patch}`);
    else this.cueAt(hint.tool, `patch-${hint.patch}`, 'scrub');
  }

  private draw(): void {
    const { age, state, selected, contact, pleased, puzzled, stage } = this;
    this.art.draw(
      state,
      age,
      { tool: this.toolInHand, patch: contact, selected, pleased, puzzled },
      stage.camera,
    );
  }

  protected gameplaySample() {
    const { round, patches, mistakes, done } = this.state;
    return { round, steps: [...patches], mistakes, complete: done };
  }

  override getState() {
    const { state, selected, contact } = this;
    const { outlet, size } = this.art.nozzleEnds();
    const hose = { outlet: outlet.toArray(), size };
    return { ...structuredClone(state), selected, contact, hose, ...this.runtimeState() };
  }
}
