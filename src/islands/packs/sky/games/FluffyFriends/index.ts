// Care for a fluffy friend, as the child sees it: the friend with what lies on its fur, the tools on the counter, the
// bows, the treat, and the star of the cuddle.

import { MathUtils, Object3D, Vector3 } from 'three';
import { worldPoseSnapshot } from '../../../../../activities/kits/carry';
import { counters } from '../../../../../core/counters';
import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import { clamp01 } from '../../../../../world/kit/easing';
import type { Way } from '../../../../rounds/Props';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { BIG_FRIEND, FUR_SPOTS, type FurSpot } from '../../kit/bigFriend';
import { SkyActivity } from '../../SkyActivity';
import { SOAR } from '../../ways';
import { bowSpot, brushSpot, ON_FUR, place, SPOTS, spongeSpot, TREAT_SIZE, treatSpot } from './place';
import { allClean, type FriendRole, type FriendState, friendRules, NO_BOW } from './rules';

const EARS = 3;
const COLOURS = { foam: 0xffffff, brush: 0xbba4db, heart: 0xffd377 };
const bowColour = (bow: number) => SKY_COLORS[bow + 1];
const FORWARD = new Vector3(0, 0, 1);
/** What makes the fur dirty: its model, and the tool that cleans it. */
const DIRT = {
  tangle: { model: 'tangle', tool: 'brush' },
  stain: { model: 'mud', tool: 'sponge' },
} as const;
const PUFFS = 9;
/** How a tool flies home, and where from: a little in front of the spot that it has cleaned. */
const HOMEWARD = { ms: 380, hop: 0, from: new Vector3(0, 0.4, 0.6) };
/** The treat flies around the paws, and gets smaller, so that it does not cover the face. */
const INTO_THE_MOUTH: Way = {
  ...SOAR,
  pose(treat, from, to, part) {
    SOAR.pose(treat, from, to, part);
    treat.position.z += 1.6 * Math.sin(Math.PI * part);
    treat.scale.setScalar(MathUtils.lerp(TREAT_SIZE, SPOTS.eaten.size, part ** 2));
  },
};
const JOY = { seconds: 1.6, hops: 3, height: 0.16, sway: 0.1 };

const BOW_OFF = text('islands.packs.sky.scenes.b2cd91c11784');
const NEW_FRIEND = text('islands.packs.sky.scenes.f673d7b2c272');
const CUDDLE = text('islands.packs.sky.scenes.984c2ce5bbd2');
const BRUSH_IT = text('islands.packs.sky.scenes.dd7a50531d23');
const WASH_IT = text('islands.packs.sky.scenes.37c5185c82f1');
const SHARE_A_TREAT = text('islands.packs.sky.scenes.255974e5fd1a');
const HAPPY = text('islands.packs.sky.scenes.166ef8720129');
const READY_FOR_A_TREAT = text('islands.packs.sky.scenes.0a4867711b46');
const CHOOSE_A_BOW = text('islands.packs.sky.scenes.a5ae765e25c7');
const CLEAN_UP = text('islands.packs.sky.scenes.4af92d2e7d16');

type Dirt = keyof typeof DIRT;

const isDirt = (thing?: string): thing is Dirt => thing !== undefined && Object.hasOwn(DIRT, thing);

export class FluffyFriends extends SkyActivity<FriendState, FriendRole> {
  protected readonly buttonWords = { undo: BOW_OFF, replay: NEW_FRIEND };
  protected override readonly worksInPassing = ['brush', 'sponge'];
  /** When the friend was last cuddled, in ms of play. */
  private gladSince = Number.NEGATIVE_INFINITY;

  constructor() {
    super('g-cotton-groom', friendRules, place);
  }

  override create(): void {
    super.create();
    this.stage.animate(time => this.breathe(time));
  }

  /** The colour of the friend's fur. */
  private get fur(): number {
    return SKY_COLORS[this.roundState.round % SKY_COLORS.length];
  }

  protected draw(): void {
    const { roundState, screen, pieces, fur: color } = this;
    const { round, tangles, stains, fed, cuddled } = roundState;
    const variant = (cuddled ? BIG_FRIEND.happy : BIG_FRIEND.calm) + (round % EARS);
    const friend = { color, variant, role: 'friend', tap: true } as const;
    // Once the friend is happy, no caption covers its face.
    pieces.piece('friend', 'animal', { ...SPOTS.friend, ...friend, sign: cuddled });
    for (const [i, there] of tangles.entries()) if (there) this.drawDirt('tangle', i);
    for (const [i, there] of stains.entries()) if (there) this.drawDirt('stain', i);

    const brush = { color: COLOURS.brush, role: 'brush', carry: BRUSH_IT } as const;
    pieces.piece('brush', 'brush', { ...brushSpot(screen), ...brush });
    pieces.piece('sponge', 'sponge', { ...spongeSpot(screen), role: 'sponge', carry: WASH_IT });
    const eaten = { ...SPOTS.eaten, way: INTO_THE_MOUTH, endsWithRound: true } as const;
    const waiting = { ...treatSpot(screen), role: 'food', carry: SHARE_A_TREAT } as const;
    pieces.piece('food', 'star', { color, ...(fed ? eaten : waiting) });
    if (allClean(roundState)) this.drawBows();
    if (!fed) return;
    const cuddle = { role: 'heart', tap: true, words: CUDDLE } as const;
    pieces.piece('heart', 'star', { ...SPOTS.heart, color: COLOURS.heart, floats: true, ...cuddle });
  }

  private drawDirt(kind: Dirt, i: number): void {
    const name = `${kind}-${i}`;
    const dirt = { color: this.fur, floats: true, role: kind, number: i, tap: true } as const;
    this.pieces.piece(name, DIRT[kind].model, dirt);
    this.layOnFur(name, FUR_SPOTS[kind][i], ON_FUR[kind]);
  }

  private drawBows(): void {
    const { roundState, screen, pieces } = this;
    for (const i of [0, 1, 2]) {
      if (i === roundState.bow) continue;
      const bow = { color: bowColour(i), role: 'bow', number: i, carry: true, tap: true } as const;
      pieces.piece(`bow-${i}`, 'bow', { ...bowSpot(i, screen), ...bow });
    }
    if (roundState.bow === NO_BOW) return;
    pieces.piece('bow-done', 'bow', { color: bowColour(roundState.bow), identity: `bow-${roundState.bow}` });
    this.layOnFur('bow-done', FUR_SPOTS.bow, ON_FUR.bow);
  }

  private layOnFur(name: string, { at, normal }: FurSpot, size: number): void {
    this.pieces.mount(name, 'friend', at.toArray(), size);
    this.node(name)!.object.quaternion.setFromUnitVectors(FORWARD, normal);
  }

  protected story() {
    const { roundState } = this;
    if (roundState.fed) return HAPPY;
    if (roundState.bow !== NO_BOW) return READY_FOR_A_TREAT;
    return allClean(roundState) ? CHOOSE_A_BOW : CLEAN_UP;
  }

  /**
   * After a tap on a spot the right tool cleans it, whichever was chosen. A tool that is carried there must be right.
   */
  protected override drop(name: string, place: string, tapped: boolean): void {
    if (tapped && isDirt(this.node(place)?.options.role)) this.tap(place);
    else super.drop(name, place, tapped);
  }

  protected override right({ bring, to, at = 0 }: Move<FriendRole>, tapped: boolean): void {
    if (isDirt(to)) this.showCare(to, at, tapped);
    else if (bring === 'food') {
      counters.progress();
      this.later(INTO_THE_MOUTH.ms, () => this.sparkle('friend'));
    } else if (this.roundState.cuddled) this.gladSince = this.now;
  }

  /** Fluff or foam flies up. A tool that no finger has brought is seen flying home from the spot. */
  private showCare(kind: Dirt, i: number, alone: boolean): void {
    const { tool } = DIRT[kind];
    const spot = new Object3D();
    this.node('friend')!.body.localToWorld(spot.position.copy(FUR_SPOTS[kind][i].at));
    this.popAt(spot, kind === 'tangle' ? this.fur : COLOURS.foam, PUFFS);
    const from = {
      ...worldPoseSnapshot(this.node(tool)!.object),
      position: spot.position.add(HOMEWARD.from),
    };
    if (alone) this.hand.fly(this.nameOf(tool), { ...HOMEWARD, from });
    this.progress('friend');
  }

  protected override early({ bring, to }: Move<FriendRole>): void {
    if (to === 'friend' && !bring) this.sparkle('friend');
    else if (!this.roundState.cuddled) this.notYet();
  }

  /** Every frame: the friend breathes, and hops for joy after a cuddle. */
  private breathe(time: number): void {
    const body = this.node('friend')?.body;
    if (!body) return;
    // The next friend does not finish the hops of this one.
    const glad = this.roundState.cuddled ? clamp01((this.now - this.gladSince) / 1000 / JOY.seconds) : 1;
    const beat = Math.PI * JOY.hops * glad;
    const moving = settings.reducedMotion ? 0 : 1;
    body.position.y = moving * JOY.height * Math.abs(Math.sin(beat));
    body.rotation.set(0.02 * moving * Math.sin(1.3 * time), 0, JOY.sway * moving * Math.sin(beat));
  }
}
