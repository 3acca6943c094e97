// The cloud sculptures, as the child sees them: the puffs and their rings, the cloud that comes of them and its bow,
// and the example behind.

import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { shrinksAway } from '../../ways';
import { inTheSky, JOINED, place, puffSize, puffSpot, SPOTS, slotSpot, TIED_BOW } from './place';
import { isUsed, isWhole, PUFFS, type SculptureRole, type SculptureState, sculptureRules } from './rules';

const COLOURS = { puff: 0xffffff, ring: 0xb4c7df, example: 0xd2def4 };
/** What each bow makes of the cloud: its own colour, but paler, so that it still shows. Amber and orange give lemon. */
const TINTS = [0xf2a0c0, 0x84d2e2, 0xfbe05c, 0xb9a4e6, 0x9bd6ae, 0xfbe05c];
const RING_LEAN = 0.15;
const SHAPES = 3;
const RISE_MS = 1000;

const UNSHAPE = text('islands.packs.sky.scenes.b9a9b9ed5f00');
const NEW_CLOUD = text('islands.packs.sky.scenes.6b929cacf93f');
const FIND_A_RING = text('islands.packs.sky.scenes.f9db1aad1571');
const SEND_IT_UP = text('islands.packs.sky.scenes.508386894140');
const GIVE_IT_A_BOW = text('islands.packs.sky.scenes.93f0c4cf0ecf');
const FIT_THE_PUFFS = text('islands.packs.sky.scenes.87c8a41c66ec');

export class CloudSculptures extends SkyActivity<SculptureState, SculptureRole> {
  protected readonly buttonWords = { undo: UNSHAPE, replay: NEW_CLOUD };

  constructor() {
    super('g-cloud-sculpt', sculptureRules, place);
  }

  private get shape(): number {
    return this.roundState.round % SHAPES;
  }

  protected draw(): void {
    const { roundState, shape, screen, pieces } = this;
    const example = { ...SPOTS.example, color: COLOURS.example, variant: shape };
    // Once the sculpture rises, nobody needs the example any more.
    const shown = roundState.displayed ? shrinksAway(example.size) : { sign: true };
    pieces.piece('example', 'cloud', { ...example, ...shown });
    if (isWhole(roundState)) this.drawSculpture();
    else this.drawRings();
    for (const size of PUFFS) {
      if (isUsed(roundState, size)) continue;
      const puff = { color: COLOURS.puff, role: 'puff', number: size, carry: FIND_A_RING } as const;
      pieces.piece(`puff-${size}`, 'cloud', { ...puffSpot(size, screen), ...puff });
    }
  }

  private drawRings(): void {
    const { sizes, filled } = this.roundState;
    // From the last ring the puff goes on into the cloud, so it may also be brought right there.
    const seat = filled.filter(full => !full).length === 1 ? JOINED : undefined;
    for (const [i, size] of sizes.entries()) {
      const slot = { ...slotSpot(i, size, filled[i]), role: 'slot', number: i, tap: true } as const;
      const puff = { color: COLOURS.puff, identity: `puff-${size}` };
      if (filled[i]) this.pieces.piece(`slot-${i}`, 'cloud', { ...slot, ...puff });
      else {
        const ring = this.pieces.piece(`slot-${i}`, 'ring', { ...slot, color: COLOURS.ring, seat });
        ring.object.rotation.z = RING_LEAN;
      }
    }
  }

  private drawSculpture(): void {
    const { roundState, shape, screen, pieces } = this;
    const { round, decorated, displayed } = roundState;
    const bow = SKY_COLORS[round % SKY_COLORS.length];
    const color = decorated ? TINTS[round % TINTS.length] : COLOURS.puff;
    const cloud = { color, variant: shape, role: 'sculpture', tap: true } as const;
    pieces.piece('sculpture', 'cloud', { ...SPOTS.sculpture, ...cloud });
    if (decorated) {
      pieces.piece('sculpture-bow', 'bow', { color: bow, identity: 'decorate' });
      pieces.mount('sculpture-bow', 'sculpture', ...TIED_BOW);
    } else {
      pieces.piece('decorate', 'bow', { ...SPOTS.bow, color: bow, role: 'bow', carry: true, tap: true });
      // The puffs fly together, and the cloud pops up around them.
      for (const puff of PUFFS) {
        const inside = { at: JOINED, size: puffSize(puff), identity: `puff-${puff}` };
        pieces.piece(`joined-${puff}`, 'cloud', { ...inside, color: COLOURS.puff });
      }
    }
    if (displayed) pieces.moveResult('sculpture', inTheSky(screen), { ms: RISE_MS });
  }

  protected story() {
    const { roundState } = this;
    if (roundState.decorated) return SEND_IT_UP;
    return isWhole(roundState) ? GIVE_IT_A_BOW : FIT_THE_PUFFS;
  }

  protected override right({ bring, at }: Move<SculptureRole>): void {
    if (bring === 'puff') this.progress(isWhole(this.roundState) ? 'sculpture' : `slot-${at}`);
  }

  protected override early(): void {
    if (!this.roundState.displayed) this.notYet();
  }
}
