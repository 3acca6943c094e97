// Biscuit builders: three biscuits with cream between them, a roof and sweets make a house, and a friend moves in.

import { counters } from '../../../../core/counters';
import { translations as text } from '../../../../i18n';
import { SIDES } from '../../../../world/kit/shapes';
import { Errand } from '../errand';
import type { FieldOptions } from '../FieldGame';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { type BiscuitStack, LAYERS, remainingSupply, stackBiscuit } from '../rules';
import { WALK } from '../ways';

const EMPTY: BiscuitStack = { layers: [], cream: false, roof: false };
const SWEETS = 3;
const STOCK = 3;
const COLOURS = { site: 0xf2d5ab, biscuit: 0xeecb95, sweet: 0xffd377, friend: 0xffedcb };
/** Of a star: in the pile it lies, on the house it stands. */
const SWEET = { size: 1.15, lying: 2, done: 0.6 };
const HOUSE_X = -0.7;
/** Before the walls, so that it touches them. */
const SWEETS_Z = 0.74;
const FRONT = { door: [HOUSE_X, 1.7, 0.78], windows: 0.48, windowY: 2.55 } as const;
const BEFORE_THE_DOOR = [-1.6, 1.47, 1.4] as const;
/** The piping bag goes over a new layer, and back to its place. */
const PIPING = { ms: 900, size: 1.5, lean: 0.5, height: 2.3, layer: 0.82 };

const UNSTACK = text('islands.packs.sky.scenes.75ff475d01bf');
const NEW_HOUSE = text('islands.packs.sky.scenes.634da76eec72');
const STACK_IT = text('islands.packs.sky.scenes.bc130d0951f7');
const ROOF_ON_THREE = text('islands.packs.sky.scenes.8d885af6bc73');
const THREE_SWEETS = text('islands.packs.sky.scenes.b01596580b8c');
const INVITE = text('islands.packs.sky.scenes.00eba07ac434');
const DECORATE = text('islands.packs.sky.scenes.96d5b4fef25b');
const PUT_THE_ROOF = text('islands.packs.sky.scenes.a5a2fb7419b0');
const STACK_THREE = text('islands.packs.sky.scenes.4af28a3bf5e8');

export class BiscuitBuilders extends FieldGame {
  protected readonly buttonWords = { undo: UNSTACK, replay: NEW_HOUSE };
  private stack = EMPTY;
  private decorations = 0;
  private invited = false;
  private readonly piping = new Errand(PIPING.ms);

  constructor() {
    super('g-cotton-build');
  }

  override create(): void {
    super.create();
    this.stage.animate(() => this.piping.pose(this.node('cream')!, this.now));
  }

  protected takeBack(): void {
    const { layers, roof } = this.stack;
    const left = roof ? layers : layers.slice(0, -1);
    this.stack = { layers: left, cream: left.length > 0, roof: false };
    this.decorations = 0;
  }

  protected begin(): void {
    this.stack = EMPTY;
    this.decorations = 0;
    this.invited = false;
  }

  protected draw(): void {
    const { layers, roof } = this.stack;
    this.drawHouse();
    for (const size of [0, 1, 2]) {
      const biscuit = { color: COLOURS.biscuit, variant: size, carry: STACK_IT, stacked: true };
      const left = remainingSupply(STOCK, layers, size);
      this.supply(`biscuit-${size}`, 'biscuit', left, biscuit);
    }
    const piping = this.piece('cream', 'piping', { size: PIPING.size });
    if (layers.length > 0 && !roof) piping.object.rotation.z = PIPING.lean;
    if (!roof) {
      const color = SKY_COLORS[this.round % SKY_COLORS.length];
      this.piece('roof', 'roof', { color, carry: ROOF_ON_THREE });
    }
    this.drawSweets();
    if (this.decorations === SWEETS) {
      const invite = { color: COLOURS.friend, tap: () => this.finish() };
      this.piece('friend', 'animal', invite);
      if (this.invited)
        this.moveResult('friend', BEFORE_THE_DOOR, { ms: 700, way: WALK, done: () => this.touch('friend') });
    }
    this.pointOut();
  }

  private drawHouse(): void {
    const { layers, cream, roof } = this.stack;
    const takes = {
      biscuit: (size: number) => this.addLayer(size),
      roof: () => this.addRoof(),
      sweet: () => this.addSweet(),
    };
    /** Every part of the house takes whatever belongs on it. */
    const part: FieldOptions = { takes, tap: () => this.refuse() };
    this.piece('site', 'biscuit', { ...part, color: COLOURS.site });
    for (const [i, size] of layers.entries()) {
      const biscuit = { ...part, color: COLOURS.biscuit, variant: size };
      this.piece(`layer-${i}`, 'biscuit', biscuit);
      if (cream || i < layers.length - 1) this.piece(`icing-${i}`, 'cream', part);
    }
    if (!roof) return;
    const color = SKY_COLORS[this.round % SKY_COLORS.length];
    this.piece('roof-done', 'roof', { ...part, color });
    this.piece('house-door', 'door', { at: FRONT.door, size: 1 });
    for (const side of SIDES) {
      const at = [HOUSE_X + FRONT.windows * side, FRONT.windowY, FRONT.door[2]] as const;
      this.piece(`house-window-${side}`, 'window', { at, size: 1 });
    }
  }

  private drawSweets(): void {
    const { decorations } = this;
    const { size, lying } = SWEET;
    const sweet = { color: COLOURS.sweet, variant: lying, size, carry: THREE_SWEETS, stacked: true };
    this.supply('sweet', 'star', SWEETS - decorations, sweet);
    for (let i = 0; i < decorations; i++) {
      const done = this.piece(`sweet-done-${i}`, 'star', {
        color: COLOURS.sweet,
        size: SWEET.done,
      });
      done.object.position.z = SWEETS_Z;
    }
  }

  private pointOut(): void {
    const { stack, decorations, invited } = this;
    const { layers, roof } = stack;
    const top = layers.length > 0 ? `layer-${layers.length - 1}` : 'site';
    if (invited) this.guide('replay');
    else if (decorations === SWEETS) this.guide('friend');
    else if (roof) this.guide('sweet', 'roof-done');
    else if (layers.length === LAYERS) this.guide('roof', top);
    else this.guide(`biscuit-${layers.length}`, top);
    const whole = layers.length === LAYERS;
    this.say(decorations === SWEETS ? INVITE : roof ? DECORATE : whole ? PUT_THE_ROOF : STACK_THREE);
  }

  /** Nothing was chosen that could go there, or it is too early for it. */
  private refuse(): void {
    if (!this.invited) this.notYet();
  }

  private addLayer(size: number): void {
    if (this.invited) return;
    const { layers } = this.stack;
    const stack = remainingSupply(STOCK, layers, size) > 0 && stackBiscuit(this.stack, size);
    if (!stack) return this.hint();
    this.stack = stack;
    counters.progress();
    this.grow();
    this.piping.go([HOUSE_X, PIPING.height + PIPING.layer * stack.layers.length, 0.5], this.now);
  }

  private addRoof(): void {
    const { layers, cream } = this.stack;
    if (this.invited || layers.length < LAYERS || !cream) return this.refuse();
    this.stack = { ...this.stack, roof: true };
    this.grow();
  }

  private addSweet(): void {
    if (this.invited || !this.stack.roof) return this.refuse();
    this.decorations = Math.min(SWEETS, this.decorations + 1);
    this.grow();
  }

  private grow(): void {
    this.redraw();
    this.sparkle('site');
  }

  private finish(): void {
    if (this.invited) return;
    this.invited = true;
    this.redraw();
    this.rewardRound();
  }

  override getState() {
    const { stack, decorations, invited } = this;
    return this.snapshot({ stack, decorations, invited });
  }
}
