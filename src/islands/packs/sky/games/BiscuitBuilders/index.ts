// The biscuit builders, as the child sees it: the house with all that is on it, what it is built of, the bag that puts
// cream on each new layer, and the friend who moves in.

import { counters } from '../../../../../core/counters';
import { translations as text } from '../../../../../i18n';
import { SIDES } from '../../../../../world/kit/shapes';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { ToolTrip } from '../../ToolTrip';
import { WALK } from '../../ways';
import {
  creamSpot,
  friendSpot,
  layerSpot,
  onLayers,
  overTheHouse,
  pileSpot,
  place,
  SPOTS,
  windowSpot,
  wornSweetSpot,
} from './place';
import {
  BISCUITS,
  type HouseRole,
  type HouseState,
  houseRules,
  isStacked,
  SWEETS,
  sweetsLeft,
} from './rules';

const COLOURS = { site: 0xf2d5ab, biscuit: 0xeecb95, sweet: 0xffd377, friend: 0xffedcb };
/** The variant of a star that lies flat. */
const LYING = 2;
/** How long the piping bag is away to put cream on a layer, and how far it leans until the roof is on. */
const PIPING = { ms: 900, lean: 0.5 };
const MOVING_IN = { ...WALK, ms: 700 };

const UNSTACK = text('islands.packs.sky.scenes.75ff475d01bf');
const NEW_HOUSE = text('islands.packs.sky.scenes.634da76eec72');
const STACK_IT = text('islands.packs.sky.scenes.bc130d0951f7');
const ROOF_ON_THREE = text('islands.packs.sky.scenes.8d885af6bc73');
const THREE_SWEETS = text('islands.packs.sky.scenes.b01596580b8c');
const INVITE = text('islands.packs.sky.scenes.00eba07ac434');
const DECORATE = text('islands.packs.sky.scenes.96d5b4fef25b');
const PUT_THE_ROOF = text('islands.packs.sky.scenes.a5a2fb7419b0');
const STACK_THREE = text('islands.packs.sky.scenes.4af28a3bf5e8');

/** Every part of the house takes whatever is to be built next. */
const PART = { role: 'house', tap: true } as const;

export class BiscuitBuilders extends SkyActivity<HouseState, HouseRole> {
  protected readonly buttonWords = { undo: UNSTACK, replay: NEW_HOUSE };
  private readonly piping = new ToolTrip(PIPING.ms);

  constructor() {
    super('g-cotton-build', houseRules, place);
  }

  override create(): void {
    super.create();
    this.stage.animate(() => this.piping.pose(this.node('cream')!, this.now));
  }

  protected draw(): void {
    const { roundState, pieces } = this;
    const { layers, roof } = roundState.stack;
    this.drawHouse();
    for (const size of [0, 1, 2]) {
      const look = { color: COLOURS.biscuit, variant: size, stacked: true };
      const biscuit = { ...look, role: 'biscuit', number: size, carry: STACK_IT } as const;
      const left = BISCUITS.left(layers, size);
      pieces.supply(`biscuit-${size}`, 'biscuit', left, { ...pileSpot(size), ...biscuit });
    }
    const piping = pieces.piece('cream', 'piping', SPOTS.piping);
    if (layers.length > 0 && !roof) piping.object.rotation.z = PIPING.lean;
    if (!roof) {
      const top = { color: this.roofColour, role: 'roof', carry: ROOF_ON_THREE } as const;
      pieces.piece('roof', 'roof', { ...SPOTS.waitingRoof, ...top });
    }
    this.drawSweets();
    if (sweetsLeft(roundState) > 0) return;
    const friend = { color: COLOURS.friend, role: 'friend', tap: true, way: MOVING_IN } as const;
    pieces.piece('friend', 'animal', { ...friendSpot(roundState), ...friend });
  }

  private get roofColour(): number {
    return SKY_COLORS[this.roundState.round % SKY_COLORS.length];
  }

  /** Names the parts from the top down, since the help points at the first one. */
  private drawHouse(): void {
    const { pieces } = this;
    const { layers, roof } = this.roundState.stack;
    if (roof) {
      const color = this.roofColour;
      pieces.piece('roof-done', 'roof', { ...layerSpot(layers.length), color, ...PART, identity: 'roof' });
      pieces.piece('house-door', 'door', SPOTS.door);
      for (const side of SIDES) pieces.piece(`house-window-${side}`, 'window', windowSpot(side));
    }
    for (let i = layers.length - 1; i >= 0; i--) {
      const biscuit = { color: COLOURS.biscuit, variant: layers[i], identity: BISCUITS.used(layers, i) };
      pieces.piece(`layer-${i}`, 'biscuit', { ...layerSpot(i), ...biscuit, seat: onLayers(i + 1), ...PART });
      pieces.piece(`icing-${i}`, 'cream', { ...creamSpot(i), ...PART });
    }
    pieces.piece('site', 'biscuit', { ...SPOTS.site, color: COLOURS.site, ...PART });
  }

  private drawSweets(): void {
    const { roundState, pieces } = this;
    const { sweet: color } = COLOURS;
    const pile = { color, variant: LYING, stacked: true, role: 'sweet', carry: THREE_SWEETS } as const;
    pieces.supply('sweet', 'star', SWEETS.slice(roundState.decorations), { ...SPOTS.sweets, ...pile });
    for (let i = 0; i < roundState.decorations; i++)
      pieces.piece(`sweet-done-${i}`, 'star', { ...wornSweetSpot(i), color, identity: SWEETS[i] });
  }

  protected story() {
    const { roundState } = this;
    if (sweetsLeft(roundState) === 0) return INVITE;
    if (roundState.stack.roof) return DECORATE;
    return isStacked(roundState) ? PUT_THE_ROOF : STACK_THREE;
  }

  protected override right({ bring }: Move<HouseRole>): void {
    if (!bring) return this.later(MOVING_IN.ms, () => this.pieces.touch('friend'));
    if (bring === 'biscuit') {
      counters.progress();
      this.piping.go(overTheHouse(this.roundState.stack.layers.length), this.now);
    }
    this.sparkle('site');
  }

  protected override early(): void {
    if (!this.roundState.invited) this.notYet();
  }
}
