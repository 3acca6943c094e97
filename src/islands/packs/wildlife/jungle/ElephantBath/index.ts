// Bathing an elephant: each patch of mud is rinsed with the hose, scrubbed with soap and dried with the towel. The
// child holds a tool on the patch, or sends it there.

import type { Answer } from '../../../../../activities/hand/answer';
import type { ObjectPose } from '../../../../../activities/kits/carry';
import { errandTo, isAtWork } from '../../../../../activities/kits/errand';
import type { SoundName } from '../../../../../core/sound';
import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { WildlifeActivity } from '../../WildlifeActivity';
import { BathDiorama, type Moment } from './diorama';
import { place } from './place';
import {
  BATH_TOOLS,
  type BathState,
  type BathThing,
  type BathTool,
  bathRules,
  CLEAN,
  washPatch,
} from './rules';

const WASH = translations('islands.packs.wildlife.jungle.ElephantBath.e91a52e6ae77');
const AGAIN = translations('islands.packs.wildlife.jungle.ElephantBath.5e8c655143e5');

/** After so long on a patch a wrong tool counts as a mistake. One that only passes over does not. */
const WONDER_SECONDS = 0.35;
/** The sound of each tool on a patch that wants it, and after how many ms it may sound again. */
const TOUCH_SOUNDS: Readonly<Record<BathTool, readonly [SoundName, number]>> = {
  hose: ['garden-water', 600],
  sponge: ['bubble-pop', 60],
  towel: ['memory-flip', 60],
};

const asTool = (thing?: BathThing) => BATH_TOOLS.find(tool => tool === thing?.[0]);

export class ElephantBath extends WildlifeActivity<BathState, BathThing> {
  protected override readonly goal = WASH;
  private moment: Moment = { age: 0, pleased: LONG_AGO, puzzled: LONG_AGO };
  /** The tool that was sent to a patch last, and when. */
  private sent?: { tool: BathTool; patch: number; at: number };
  /** The patch under the tool in the hand, and for how long. */
  private contact = { patch: -1, seconds: 0 };
  /** The tool in the hand has washed something or was refused: until it is let go it makes no further mistake. */
  private judged = false;

  private art!: BathDiorama;

  constructor() {
    super('g-jungle-spa', bathRules, place);
  }

  protected build(): void {
    this.art = new BathDiorama(this.stage.root, this.kit);
    const { mud, tools, again } = this.art;
    for (const [patch, { mesh }] of mud.entries()) {
      const enabled = () => this.state.patches[patch] !== CLEAN;
      this.addControl({ object: mesh, means: ['patch', patch], enabled });
    }
    const washing = () => this.state.patches.some(stage => stage !== CLEAN);
    for (const tool of BATH_TOOLS)
      this.addControl({ object: tools[tool], means: [tool], loose: washing, tool: true });
    this.addControl({ object: again, means: ['again'], words: [AGAIN, 'again'] });
    // Called after the hand has posed the tools for this frame.
    this.stage.beforeDrawing(() => {
      this.art.pour(this.state, this.moment, this.stage.camera);
    });
  }

  // The child's moves

  protected override answer(tool: BathThing, patch: BathThing): Answer {
    const answer = super.answer(tool, patch);
    return answer === 'wrong' && this.judged ? undefined : answer;
  }

  protected override brought(thing: BathThing, place: BathThing, from?: ObjectPose): void {
    const { patches } = this.state;
    super.brought(thing, place);
    const tool = asTool(thing);
    if (!tool || this.state.patches === patches) return;
    const [, patch = 0] = place;
    this.sent = { tool, patch, at: this.age };
    this.flyFrom([tool], errandTo(this.art.workplace(tool, patch)), from);
  }

  /** What a tap has chosen stays so, whichever tool the hand lets go. */
  protected override missed(): void {}

  protected override changed({ mistakes, patches }: BathState): void {
    if (this.state.mistakes > mistakes) this.moment.puzzled = this.age;
    if (this.state.patches === patches) return;
    this.moment.pleased = this.age;
    const stages = this.state.patches.reduce((sum, stage) => sum + stage);
    const tone = () => this.sounds.sound(523 + 30 * stages, 0.1, 'sine');
    this.sounds.sample('wildlife-elephant', tone, { vary: true, gap: 600 });
  }

  // The bath

  protected tick(dt: number): void {
    const { carrying, chosen, held } = this.hand;
    const tool = carrying ? asTool(held?.means) : undefined;
    if (!tool) this.judged = false;
    const washed = tool && this.washByHolding(tool, dt);
    const { sent } = this;
    const work = washed ?? (sent && isAtWork(this.age - sent.at) ? sent : undefined);
    this.moment = { ...this.moment, age: this.age, held: tool, work, chosen: chosen?.object };
    this.art.draw(this.state, this.moment);
  }

  /** Washes the patch under the tool in the hand. A tool that has not moved yet touches nothing. */
  private washByHolding(tool: BathTool, dt: number): Moment['work'] {
    const { current, over } = this.hand;
    const [, patch = -1] = (current?.moved && over?.means) || [];
    const fits = tool === BATH_TOOLS[this.state.patches[patch]];
    if (patch !== this.contact.patch) {
      this.contact = { patch, seconds: 0 };
      const [sound, gap] = TOUCH_SOUNDS[tool];
      if (fits) this.sounds.sample(sound, undefined, { vary: true, gap });
    } else this.contact.seconds += dt;
    if (patch < 0 || (!fits && this.contact.seconds < WONDER_SECONDS)) return;
    this.judged = true;
    this.hand.worked();
    const wash = () => this.go(washPatch(this.state, patch, tool, fits ? dt : 0));
    if (!fits) {
      this.act(wash);
      // The words begin with the water again, so the right tool stirs in their place.
      this.hand.touch(this.nameOf([BATH_TOOLS[this.state.patches[patch]]]));
      return;
    }
    wash();
    return { tool, patch };
  }

  override report() {
    const { art, moment, stage } = this;
    const { outlet, forwards, size } = art.nozzleEnds();
    const contact = moment.work?.patch ?? -1;
    const { impacts } = art.water;
    const hose = {
      outlet: outlet.toArray(),
      direction: forwards.toArray(),
      rotation: art.tools.hose.rotation.toArray(),
      size,
      patch: moment.work?.tool === 'hose' ? contact : -1,
      jet: impacts.length > 0,
      drops: impacts.map(drop => ({ world: drop.position.toArray(), ...stage.project(drop) })),
    };
    return { ...super.report(), contact, hose };
  }
}
