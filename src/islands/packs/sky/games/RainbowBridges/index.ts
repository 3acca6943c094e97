// The rainbow bridges, as the child sees them: the islets and the gaps between them, the bridges that wait, and the friend
// who wants to cross.

import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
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
  pinSpot,
  place,
  stretched,
} from './place';
import { BRIDGES, type BridgesState, type BridgesThing, bridgesRules, isUsed } from './rules';

const COLOURS = { pin: SKY_COLORS[4], friend: 0xffebbf, arrow: 0x93cdb8 };
const ALONG_THE_PATH = Math.PI / 2;
/** So far the friend turns round to the child from time to time. */
const GLANCE = 0.9;

const REBUILD = text('islands.packs.sky.scenes.de81ab8273a0');
const NEW_PATH = text('islands.packs.sky.scenes.92e91e34d7c4');
const WALK_ACROSS = text('islands.packs.sky.scenes.26d88890e13d');
const SAME_LENGTH = text('islands.packs.sky.scenes.af013ea0d1f6');
const MADE_A_PATH = text('islands.packs.sky.scenes.ff4bc69d852c');
const FIT_AND_WALK = text('islands.packs.sky.scenes.c6060f824042');

export class RainbowBridges extends SkyActivity<BridgesState, BridgesThing> {
  protected readonly buttonWords = { undo: REBUILD, replay: NEW_PATH };
  protected override readonly afterwards = MADE_A_PATH;

  constructor() {
    super('g-cloud-bridges', bridgesRules, place);
  }

  override create(): void {
    super.create();
    this.stage.animate(time => {
      const part = settings.reducedMotion ? 1 : 0.5 + 0.5 * Math.sin(time);
      this.node('walker')!.body.rotation.y = this.state.crossed > 0 ? -GLANCE * part : 0;
    });
  }

  protected draw(): void {
    const { state, screen, pieces } = this;
    const { centres } = bridgeLayout(state.gaps);
    for (const [i, centre] of centres.entries()) pieces.piece(`islet-${i}`, 'islet', isletSpot(centre));
    this.drawGaps();
    for (const kind of BRIDGES) {
      if (isUsed(state, kind)) continue;
      const bridge = { color: SKY_COLORS[kind], variant: kind, means: 'bridge', number: kind } as const;
      pieces.piece(`plank-${kind}`, 'bridge', { ...bridgeSpot(kind, screen), ...bridge, carry: SAME_LENGTH });
    }
    const friend = { color: COLOURS.friend, way: WALK, means: 'friend', tap: true } as const;
    const { object } = pieces.piece('walker', 'animal', { ...friendSpot(centres[state.crossed]), ...friend });
    if (state.crossed > 0) object.rotation.y = ALONG_THE_PATH;
    const arrow = { color: COLOURS.arrow, means: 'arrow', tap: true, words: WALK_ACROSS } as const;
    pieces.piece('go', 'arrow', { ...arrowSpot(screen), ...arrow });
  }

  /** An open gap is a ring as long as the bridge that it wants, and of its colour. */
  private drawGaps(): void {
    const { state, pieces } = this;
    const { lengths, joins } = bridgeLayout(state.gaps);
    for (const [i, kind] of state.gaps.entries()) {
      const gap = {
        ...gapSpot(joins[i]),
        color: SKY_COLORS[kind],
        means: 'gap',
        number: i,
        tap: true,
      } as const;
      if (state.built[i]) {
        pieces.piece(`gap-${i}`, 'bridge', { ...gap, variant: kind, identity: `plank-${kind}` });
        pieces.piece(`pin-${i}`, 'star', { ...pinSpot(joins[i]), color: COLOURS.pin });
      } else pieces.piece(`gap-${i}`, 'ring', gap).object.scale.x = stretched(lengths[i]);
    }
  }

  protected story() {
    return FIT_AND_WALK;
  }

  protected override right({ bring, at }: Move<BridgesThing>): void {
    if (!bring) return this.progress('walker');
    this.progress(`gap-${at}`);
    this.shine(`pin-${at}`);
  }

  protected override early(): void {
    if (!bridgesRules.finished(this.state)) this.notYet();
  }

  override report() {
    return this.snapshot({ ...this.state, pinned: this.state.built });
  }
}
