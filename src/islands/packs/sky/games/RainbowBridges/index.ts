// The rainbow bridges, as the child sees them: the islets and the gaps between them, the bridges that wait, and the
// friend who wants to cross.

import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import { clamp01 } from '../../../../../world/kit/easing';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { WALK } from '../../ways';
import {
  arrowSpot,
  bridgeLayout,
  bridgeSpot,
  friendSpot,
  gapSpot,
  isletSpot,
  PIN,
  place,
  stretched,
} from './place';
import { BRIDGES, type BridgesRole, type BridgesState, bridgesRules, isUsed } from './rules';

const COLOURS = { pin: SKY_COLORS[4], friend: 0xffebbf, arrow: 0x93cdb8 };
const ALONG_THE_PATH = Math.PI / 2;
/** How far the friend turns to look at the child, in radians. In between it still shows both ears. */
const GLANCE = 1.2;
/** Once across, the friend hops for joy. */
const JOY = { seconds: 1.6, hops: 4, height: 0.3 };

const REBUILD = text('islands.packs.sky.scenes.de81ab8273a0');
const NEW_PATH = text('islands.packs.sky.scenes.92e91e34d7c4');
const WALK_ACROSS = text('islands.packs.sky.scenes.26d88890e13d');
const SAME_LENGTH = text('islands.packs.sky.scenes.af013ea0d1f6');
const MADE_A_PATH = text('islands.packs.sky.scenes.ff4bc69d852c');
const FIT_AND_WALK = text('islands.packs.sky.scenes.c6060f824042');

export class RainbowBridges extends SkyActivity<BridgesState, BridgesRole> {
  protected readonly buttonWords = { undo: REBUILD, replay: NEW_PATH };
  protected override readonly afterwards = MADE_A_PATH;
  /** Seconds since the friend has got across. */
  private across = 0;

  constructor() {
    super('g-cloud-bridges', bridgesRules, place);
  }

  override create(): void {
    super.create();
    this.across = JOY.seconds;
    this.stage.animate((time, step) => this.moveFriend(time, step));
  }

  private moveFriend(time: number, step: number): void {
    const { body } = this.node('walker')!;
    const calm = settings.reducedMotion;
    const isAcross = bridgesRules.finished(this.roundState);
    if (!isAcross) this.across = 0;
    else if (!this.pieces.moving) this.across += calm ? JOY.seconds : step;
    const looking = calm ? 1 : 0.8 + 0.2 * Math.sin(time);
    body.rotation.y = this.roundState.crossed > 0 && !isAcross ? -GLANCE * looking : 0;
    const joy = clamp01(this.across / JOY.seconds);
    body.position.y = JOY.height * (1 - joy) * Math.abs(Math.sin(Math.PI * JOY.hops * joy));
  }

  protected draw(): void {
    const { roundState, screen, pieces } = this;
    const { centres } = bridgeLayout(roundState.gaps);
    for (const [i, centre] of centres.entries()) pieces.piece(`islet-${i}`, 'islet', isletSpot(centre));
    this.drawGaps();
    for (const kind of BRIDGES) {
      if (isUsed(roundState, kind)) continue;
      const bridge = { color: SKY_COLORS[kind], variant: kind, role: 'bridge', number: kind } as const;
      pieces.piece(`plank-${kind}`, 'bridge', { ...bridgeSpot(kind, screen), ...bridge, carry: SAME_LENGTH });
    }
    const friend = { color: COLOURS.friend, way: WALK, role: 'friend', tap: true } as const;
    const { object } = pieces.piece('walker', 'animal', {
      ...friendSpot(centres[roundState.crossed]),
      ...friend,
    });
    if (roundState.crossed > 0 && !bridgesRules.finished(roundState)) object.rotation.y = ALONG_THE_PATH;
    const also = [`gap-${roundState.crossed}`, `islet-${roundState.crossed + 1}`];
    const arrow = { color: COLOURS.arrow, role: 'arrow', tap: true, also, words: WALK_ACROSS } as const;
    pieces.piece('go', 'arrow', { ...arrowSpot(screen), ...arrow });
  }

  /** An open gap shows as a ring that has the length and the colour of the bridge that fits. */
  private drawGaps(): void {
    const { roundState, pieces } = this;
    const { lengths, joins } = bridgeLayout(roundState.gaps);
    for (const [i, kind] of roundState.gaps.entries()) {
      const gap = {
        ...gapSpot(joins[i]),
        color: SKY_COLORS[kind],
        role: 'gap',
        number: i,
        tap: true,
      } as const;
      if (roundState.built[i]) {
        pieces.piece(`gap-${i}`, 'bridge', { ...gap, variant: kind, identity: `plank-${kind}` });
        pieces.piece(`pin-${i}`, 'star', { color: COLOURS.pin });
        pieces.mount(`pin-${i}`, `gap-${i}`, ...PIN);
      } else pieces.piece(`gap-${i}`, 'ring', gap).object.scale.x = stretched(lengths[i]);
    }
  }

  protected story() {
    return FIT_AND_WALK;
  }

  protected override right({ bring, at }: Move<BridgesRole>): void {
    if (!bring) return this.progress('walker');
    this.progress(`gap-${at}`);
    this.shine(`pin-${at}`);
  }

  protected override wrong(): void {
    this.hint(SAME_LENGTH);
  }

  protected override early(): void {
    if (!bridgesRules.finished(this.roundState)) this.notYet(FIT_AND_WALK);
  }

  override report() {
    return this.snapshot({ ...this.roundState, pinned: this.roundState.built });
  }
}
