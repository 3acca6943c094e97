// The balloon post, as the child sees it: the houses and the sign over one of them, the parcels, the balloon that
// swells with every pump and flies, and the neighbour who comes out for the parcel.

import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import { clamp01, ease } from '../../../../../world/kit/easing';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { swingSign } from '../../stage/swingSign';
import {
  delivery,
  gaugeSpot,
  houseSpot,
  IN_THE_BASKET,
  NEIGHBOUR_SIZE,
  neighbourSpot,
  parcelSpot,
  place,
  plateSpot,
  SPOTS,
  signSpot,
} from './place';
import { balloonReady, HOUSES, NONE, type PostRole, type PostState, PUMPS, postRules } from './rules';

const COLOURS = {
  emptyBalloon: SKY_COLORS[3],
  pump: 0x88c8d4,
  full: 0xffd377,
  waiting: 0xb8c7db,
  plate: 0xf0908a,
};
/** The balloon grows with each pump. */
const envelopeScale = (air: number) => 0.76 + 0.08 * air;
/** How the neighbour comes out and hops. */
const JOY = { seconds: 2.4, hops: 6, height: 0.4, grows: 0.15 };
const FLIGHT = { rise: 3, riseMs: 700, crossMs: 1100, dropMs: 600 };

const UNLOAD = text('islands.packs.sky.scenes.17942d05bd06');
const NEXT_POST = text('islands.packs.sky.scenes.16477fa07258');
const PUMP = text('islands.packs.sky.scenes.4f33d8a5a973');
const INTO_THE_BASKET = text('islands.packs.sky.scenes.a6ba4335a5e5');
const FIND_THE_PARCEL = text('islands.packs.sky.scenes.cae2a49606ee');
const PARCEL_FIRST = text('islands.packs.sky.scenes.9d443f99ca17');
const FILL_THE_RINGS = text('islands.packs.sky.scenes.2ce9a5629c1b');
const UP_AND_AWAY = text('islands.packs.sky.scenes.92b3cad15bc2');
const FULL = text('islands.packs.sky.scenes.934da3090169');
const CHOOSE_AND_PUMP = text('islands.packs.sky.scenes.a3ba13ee6813');

export class BalloonPost extends SkyActivity<PostState, PostRole> {
  protected readonly buttonWords = { undo: UNLOAD, replay: NEXT_POST };
  /** Seconds since the neighbour got the parcel. */
  private received = 0;

  constructor() {
    super('g-cloud-balloon', postRules, place);
  }

  override create(): void {
    super.create();
    this.received = JOY.seconds;
    swingSign(this, 'address');
    this.stage.animate((_time, step) => this.greetPost(step));
  }

  private greetPost(step: number): void {
    const neighbour = this.node('neighbour');
    if (!neighbour) {
      this.received = 0;
      return;
    }
    if (!this.pieces.moving) this.received += step;
    const joy = settings.reducedMotion ? 1 : clamp01(this.received / JOY.seconds);
    const out = ease(clamp01(joy / JOY.grows));
    const { object, home } = neighbour;
    object.scale.setScalar(NEIGHBOUR_SIZE * out);
    const house = this.node(`roof-${this.roundState.destination}`)!.home;
    object.position.lerpVectors(house, home, out).setY(home.y);
    neighbour.body.position.y = JOY.height * Math.abs(Math.sin(Math.PI * JOY.hops * joy));
  }

  protected draw(): void {
    const { roundState, screen, pieces } = this;
    const { destination, parcel, air } = roundState;
    for (const i of HOUSES) {
      const house = { color: SKY_COLORS[i], role: 'house', number: i, tap: true } as const;
      pieces.piece(`roof-${i}`, 'house', { ...houseSpot(i, screen), ...house });
    }
    const plate = { color: COLOURS.plate, sign: true } as const;
    pieces.piece('address-plate', 'plate', { ...plateSpot(destination, screen), ...plate });
    pieces.piece('address', 'parcel', { ...signSpot(destination, screen), color: SKY_COLORS[destination] });
    for (const i of HOUSES) {
      if (i === parcel) continue;
      const waiting = { color: SKY_COLORS[i], role: 'parcel', number: i, carry: INTO_THE_BASKET } as const;
      pieces.piece(`parcel-${i}`, 'parcel', { ...parcelSpot(i, screen), ...waiting });
    }
    this.drawBalloon();
    const pump = { color: COLOURS.pump, role: 'pump', tap: true, words: PUMP } as const;
    pieces.piece('pump', 'pump', { ...SPOTS.pump, ...pump });
    for (let i = 0; i < PUMPS; i++)
      pieces.piece(`air-${i}`, 'ring', { ...gaugeSpot(i), color: COLOURS[i < air ? 'full' : 'waiting'] });
  }

  private drawBalloon(): void {
    const { roundState, pieces } = this;
    const { parcel, air, flying, landed, delivered } = roundState;
    const color = parcel === NONE ? COLOURS.emptyBalloon : SKY_COLORS[parcel];
    const look = { ...SPOTS.balloon, color, role: 'balloon', carry: true, tap: true } as const;
    const { object, home } = pieces.piece('balloon', 'balloon', look);
    object.getObjectByName('envelope')?.scale.setScalar(envelopeScale(air));
    if (parcel !== NONE && !delivered) {
      pieces.piece('cargo', 'parcel', { color, identity: `parcel-${parcel}` });
      pieces.mount('cargo', 'balloon', ...IN_THE_BASKET);
    }
    const done = () => this.arrive();
    if (landed) this.crossOver(done);
    else if (flying)
      pieces.moveResult('balloon', [home.x, home.y + FLIGHT.rise, home.z], { ms: FLIGHT.riseMs, done });
  }

  /** The balloon flies to the house, and lets the parcel down beside it. */
  private crossOver(done: () => void): void {
    const { roundState, screen, pieces } = this;
    const { above, basket, ground } = delivery(roundState.destination, screen);
    pieces.moveResult('balloon', above, { ms: FLIGHT.crossMs, done });
    if (!roundState.delivered) return;
    const parcel = { color: SKY_COLORS[roundState.destination], identity: `parcel-${roundState.parcel}` };
    pieces.piece('delivered', 'parcel', { ...basket, ...parcel, endsWithRound: true });
    pieces.moveResult('delivered', ground, { ms: FLIGHT.dropMs });
    const neighbour = { color: SKY_COLORS[roundState.destination], variant: roundState.destination } as const;
    pieces.piece('neighbour', 'animal', { ...neighbourSpot(roundState.destination, screen), ...neighbour });
  }

  protected story() {
    if (this.roundState.flying) return UP_AND_AWAY;
    return balloonReady(this.roundState) ? FULL : CHOOSE_AND_PUMP;
  }

  protected override right({ to }: Move<PostRole>): void {
    if (to === 'pump') this.progress('pump');
  }

  protected override wrong({ bring }: Move<PostRole>): void {
    this.hint(bring && FIND_THE_PARCEL);
  }

  protected override early({ bring, to }: Move<PostRole>): void {
    const { parcel, flying } = this.roundState;
    if (flying) return;
    // A full balloon takes no more air, but the pump stays a toy.
    if (to === 'pump' && !bring) this.sparkle('pump');
    else if (to === 'balloon') this.notYet(parcel === NONE ? PARCEL_FIRST : FILL_THE_RINGS);
    else this.notYet();
  }
}
