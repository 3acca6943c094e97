// Fluffy friends: three tangles to brush, two muddy patches to wash, a bow, a treat, and a cuddle.

import { Vector3 } from 'three';
import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import { clamp01 } from '../../../../world/kit/easing';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { BIG_FRIEND, FUR_SPOTS, type FurSpot } from '../kit/bigFriend';
import { allClean } from '../rules';
import { SOAR } from '../ways';

const TANGLES = [true, true, true];
const STAINS = [true, true];
const BOWS = [0, 1, 2] as const;
const NO_BOW = -1;
const EARS = 3;
const GOLD = 0xffd377;
const COLOURS = { tangle: 0xb48db8, brush: 0xbba4db };
/** Of what lies on the fur, as parts of the friend; and of what lies on the counter. */
const SIZES = { tangle: 0.34, stain: 0.4, worn: 0.62, tools: 1.75, food: 1.6, bow: 1.75, heart: 1.5 };
/** So high the bows lie over the counter. */
const BOW_STAND = 0.32;
/** Of the friend, where a treat goes. */
const MOUTH = [0, 2.2, 2.1] as const;
const FORWARD = new Vector3(0, 0, 1);
/** What flies up where a tool was at work: fluff, or foam. */
const PUFFS = { brush: COLOURS.tangle, sponge: 0xffffff };
/** So long a tool takes home, from before the spot that it has cleaned. */
const TOOL = { ms: 380, from: new Vector3(0, 0.4, 0.6) };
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

type Tool = 'brush' | 'sponge';

export class FluffyFriends extends FieldGame {
  protected readonly buttonWords = { undo: BOW_OFF, replay: NEW_FRIEND };
  private tangles = [...TANGLES];
  private stains = [...STAINS];
  private bow = NO_BOW;
  private fed = false;
  private cuddled = false;
  /** The treat is on its way to the mouth. */
  private eating = false;
  /** What was just used, and where: it flies home from there. */
  private used?: { tool: Tool; from: Vector3 };
  /** When the friend was last cuddled, in ms of action time. */
  private gladSince = Number.NEGATIVE_INFINITY;

  constructor() {
    super('g-cotton-groom');
  }

  override create(): void {
    super.create();
    this.stage.animate(time => this.move(time));
  }

  private get colour(): number {
    return SKY_COLORS[this.round % SKY_COLORS.length];
  }

  protected takeBack(): void {
    this.bow = NO_BOW;
  }

  protected begin(): void {
    this.tangles = [...TANGLES];
    this.stains = [...STAINS];
    this.bow = NO_BOW;
    this.fed = this.cuddled = this.eating = false;
  }

  protected draw(): void {
    const { colour, fed, cuddled, tangles, stains } = this;
    this.piece('friend', 'animal', {
      color: colour,
      variant: (cuddled ? BIG_FRIEND.happy : BIG_FRIEND.calm) + (this.round % EARS),
      takes: { bow: bow => this.dress(bow), food: (_number, tapped) => this.feed(tapped) },
      tap: () => (fed ? this.finish() : this.sparkle('friend')),
    });
    for (const [i, there] of tangles.entries()) if (there) this.drawTangle(i);
    for (const [i, there] of stains.entries()) if (there) this.drawStain(i);
    this.drawTools();
    this.drawTreat();
    if (allClean(tangles, stains)) this.drawBows();
    if (fed) {
      const cuddle = { words: CUDDLE, tap: () => this.finish() };
      this.piece('heart', 'star', { color: GOLD, size: SIZES.heart, floats: true, ...cuddle });
    }
    this.pointOut();
  }

  private drawTangle(i: number): void {
    const look = { color: COLOURS.tangle, variant: 1, floats: true };
    this.piece(`tangle-${i}`, 'ring', { ...look, ...this.cleanedBy('brush', i) });
    this.layOnFur(`tangle-${i}`, FUR_SPOTS.tangle[i], SIZES.tangle);
  }

  private drawStain(i: number): void {
    const look = { floats: true };
    this.piece(`stain-${i}`, 'mud', { ...look, ...this.cleanedBy('sponge', i) });
    this.layOnFur(`stain-${i}`, FUR_SPOTS.stain[i], SIZES.stain);
  }

  /** A tap takes the right tool by itself, whichever was chosen; a carried one must be right. */
  private cleanedBy(tool: Tool, i: number) {
    const clean = () => this.clean(tool, i);
    const tryIt = (_number: number, tapped: boolean) => (tapped ? clean() : this.hint());
    return { tap: clean, takes: { brush: tryIt, sponge: tryIt, [tool]: clean } };
  }

  private layOnFur(key: string, { at, normal }: FurSpot, size: number): void {
    this.mount(key, 'friend', at.toArray(), size);
    this.node(key)!.object.quaternion.setFromUnitVectors(FORWARD, normal);
  }

  private drawTools(): void {
    const tools = { brush: { color: COLOURS.brush, carry: BRUSH_IT }, sponge: { carry: WASH_IT } };
    this.piece('brush', 'brush', { spot: [0.17, 0.8], ...tools.brush, size: SIZES.tools });
    this.piece('sponge', 'sponge', { spot: [0.5, 0.8], ...tools.sponge, size: SIZES.tools });
    if (!this.used) return;
    const { tool, from } = this.used;
    this.moveResult(tool, this.node(tool)!.home.toArray(), { ms: TOOL.ms, from });
    this.used = undefined;
  }

  private drawTreat(): void {
    const { colour, fed, eating } = this;
    if (fed && !eating) return;
    const carry = fed ? undefined : SHARE_A_TREAT;
    this.piece('food', 'star', { spot: [0.83, 0.8], color: colour, size: SIZES.food, carry });
    if (eating) this.moveResult('food', MOUTH, { way: SOAR, done: () => this.swallow() });
  }

  private drawBows(): void {
    for (const i of BOWS) {
      if (i === this.bow) continue;
      const options = {
        spot: [0.18 + 0.32 * i, 0.64],
        color: SKY_COLORS[i + 1],
        size: SIZES.bow,
        carry: true,
        tap: () => this.dress(i),
      } as const;
      this.piece(`bow-${i}`, 'bow', options).object.position.y += BOW_STAND;
    }
    if (this.bow === NO_BOW) return;
    this.piece('bow-done', 'bow', { color: SKY_COLORS[this.bow + 1] });
    this.layOnFur('bow-done', FUR_SPOTS.bow, SIZES.worn);
  }

  private pointOut(): void {
    const { tangles, stains, bow, fed } = this;
    const clean = allClean(tangles, stains);
    if (this.cuddled) this.guide('replay');
    else if (tangles.includes(true)) this.guide(`tangle-${tangles.indexOf(true)}`);
    else if (!clean) this.guide(`stain-${stains.indexOf(true)}`);
    else if (bow === NO_BOW) this.guide('bow-0', 'friend');
    else if (fed) this.guide('heart');
    else this.guide('food', 'friend');
    this.say(fed ? HAPPY : bow !== NO_BOW ? READY_FOR_A_TREAT : clean ? CHOOSE_A_BOW : CLEAN_UP);
  }

  private clean(tool: Tool, i: number): void {
    const [spots, name] = tool === 'brush' ? [this.tangles, 'tangle'] : [this.stains, 'stain'];
    const spot = this.node(`${name}-${i}`);
    if (!spots[i] || !spot) return;
    this.used = { tool, from: spot.object.getWorldPosition(new Vector3()).add(TOOL.from) };
    spots[i] = false;
    counters.progress();
    this.popAt(spot.anchor, PUFFS[tool], 9);
    this.redraw();
    this.sparkle('friend');
  }

  private dress(bow: number): void {
    if (this.cuddled) return;
    if (!allClean(this.tangles, this.stains)) return this.notYet();
    this.bow = bow;
    this.redraw();
  }

  /** What a tap gives flies to the mouth; what a finger brings is there already. */
  private feed(tapped: boolean): void {
    if (this.cuddled || this.fed) return;
    if (this.bow === NO_BOW) return this.notYet();
    this.fed = true;
    this.eating = tapped;
    counters.progress();
    this.redraw();
    this.sparkle('friend');
  }

  private swallow(): void {
    if (!this.eating) return;
    this.eating = false;
    this.redraw();
    this.touch('friend');
  }

  private finish(): void {
    if (this.cuddled) return;
    if (!this.fed) return this.notYet();
    this.cuddled = true;
    this.gladSince = this.now;
    this.redraw();
    this.rewardRound();
  }

  /** The friend breathes, and hops for joy when it is cuddled. */
  private move(time: number): void {
    const body = this.node('friend')?.body;
    if (!body) return;
    const glad = clamp01((this.now - this.gladSince) / 1000 / JOY.seconds);
    const beat = Math.PI * JOY.hops * glad;
    const moving = settings.reducedMotion ? 0 : 1;
    body.position.y = moving * JOY.height * Math.abs(Math.sin(beat));
    body.rotation.set(0.02 * moving * Math.sin(1.3 * time), 0, JOY.sway * moving * Math.sin(beat));
  }

  override getState() {
    const { tangles, stains, bow, fed, cuddled } = this;
    return this.snapshot({ tangles, stains, bow, fed, cuddled });
  }
}
