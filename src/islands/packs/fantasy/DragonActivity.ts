// A dragon game: it turns the child's moves into steps of the rules, remembers them for undo, and shows the state that
// comes of it. Each game arranges its own props.

import type { Mesh, Object3D } from 'three';
import type { CaptionIcon } from '../../../activities/actionCaption';
import type { Answer } from '../../../activities/hand/answer';
import { counters } from '../../../core/counters';
import { type TextMap, translations } from '../../../i18n';
import { DragonBaseActivity } from './DragonBaseActivity';
import type { DragonKind } from './dragonGames';
import type { DragonProp } from './PropScene';
import { applyDragonMove, copyDragonState, type DragonState, newDragonState } from './rules';
import { addDragonEnvironment } from './scenery/environment';
import { DRAGON_VISITOR_KINDS, dragonAmbientLife, dragonVisitorSpots } from './scenery/life';
import { blowRing, smokeRing } from './smokeRing';
import { controlSize, controlSpot } from './views';

const AIR = { forge: 0xabc1ce, others: 0xb4d7d8 };
const MOST_REMEMBERED = 20;
const UNDO_COLOUR = 0xa56a90;
const REPLAY_COLOUR = 0x6a9998;
const BUTTON = { lean: 0.45, lift: 0.26 };
/** A blink of 0.15 s now and then. */
const BLINK = { every: 4.3, from: 4.15, shut: 0.012, open: 0.085 };

/** Three hops for a finished round, each a little lower; in seconds and world units. */
const JOY = { lasts: 1.5, hop: 0.5, height: 0.45 };

const UNDO = translations('islands.packs.fantasy.dragons.675036bd3758');
const PLAY_AGAIN = translations('islands.packs.fantasy.dragons.b021fc6a0fa3');
const TRY_MATCHING = translations('islands.packs.fantasy.dragons.8f91106008a6');
const MADE_IT = translations('islands.packs.fantasy.dragons.3394b6069d61');

export abstract class DragonActivity extends DragonBaseActivity {
  protected state: DragonState;
  private history: DragonState[] = [];
  private petReactions = 0;
  /** When the round was finished, by the clock of the valley's life. */
  private happySince?: number;

  constructor(readonly gameKind: DragonKind) {
    super(`g-dragon-${gameKind}`);
    this.state = newDragonState(gameKind);
  }

  get round(): number {
    return this.state.round;
  }

  /** Names the props of the present state, and the next move. */
  protected abstract arrange(): void;
  /** What a press on one of the game's own props says. */
  protected abstract caption(name: string): TextMap | undefined;

  create(): void {
    const { gameKind } = this;
    this.start(gameKind, gameKind === 'forge' ? AIR.forge : AIR.others);
    const environment = addDragonEnvironment(this.stage, gameKind);
    this.scenery = dragonAmbientLife(environment, gameKind, this.stage, () => this.calm);
    this.redraw();
    this.invite(DRAGON_VISITOR_KINDS[gameKind], () => dragonVisitorSpots(gameKind));
  }

  override accept(from: string, to: string): void {
    if (this.unavailable) return;
    if (to === 'replay') this.replay();
    else if (to === 'undo') this.undo();
    else if (from === to && this.nodes.get(to)?.pet) {
      this.petReactions++;
      this.pet(to);
    } else this.move(from, to);
  }

  protected override answer(from: string, to: string): Answer {
    const { mistakes, done } = this.state;
    if (done) return;
    return applyDragonMove(this.state, from, to).mistakes > mistakes ? 'wrong' : 'right';
  }

  private replay(): void {
    counters.replay();
    this.say();
    this.state = newDragonState(this.gameKind, this.state.round + 1);
    this.history = [];
    this.layOutAnew();
  }

  private undo(): void {
    const before = this.state.done ? undefined : this.history.pop();
    if (!before) return;
    this.say();
    this.state = before;
    this.redraw();
  }

  private move(from: string, to: string): void {
    const before = this.state;
    const next = applyDragonMove(before, from, to);
    const helped = next.mistakes === before.mistakes;
    if (helped) {
      this.history = [...this.history, copyDragonState(before)].slice(-MOST_REMEMBERED);
      this.feedbackTone();
      this.say();
      this.sparkle(to);
    } else {
      this.feedbackTone(240, 'growing-oops');
      this.say(TRY_MATCHING);
    }
    if (!before.done) helped ? counters.progress() : counters.retry();
    this.state = next;
    this.redraw();
    if (next.done) this.rewardRound();
  }

  protected override redraw(): void {
    const { W, H, gameKind, state } = this;
    this.begin();
    const scale = controlSize(W, H, gameKind);
    const undo = { color: UNDO_COLOUR, scale, active: !state.done };
    const buttons = [
      this.prop('undo', 'undo', controlSpot(W, H, -1, gameKind), undo),
      this.prop('replay', 'replay', controlSpot(W, H, 1, gameKind), { color: REPLAY_COLOUR, scale }),
    ];
    // They lean back, so that their signs face the child.
    for (const { object, body } of buttons) {
      object.rotation.x = BUTTON.lean;
      body.position.y = BUTTON.lift;
    }
    this.arrange();
    if (state.done) {
      this.guide('replay');
      this.say(MADE_IT);
    }
    this.finish();
    this.faceChild();
  }

  private faceChild(): void {
    const { x, z } = this.stage.camera.position;
    for (const { model, home } of this.dragons()) model.rotation.y = Math.atan2(x - home.x, z - home.z);
  }

  private dragons(): DragonProp[] {
    return [...this.nodes.values()].filter(({ kind }) => kind === 'dragon');
  }

  protected override controlWords(name: string): [TextMap, CaptionIcon?] | undefined {
    if (name === 'undo') return [UNDO, 'undo'];
    if (name === 'replay') return [PLAY_AGAIN, 'again'];
    const words = this.caption(name);
    return words && [words];
  }

  /** Dragons sway a little, blink, puff rings of smoke, and hop for joy. */
  protected override idle(seconds: number): void {
    this.happySince = this.state.done ? (this.happySince ?? seconds) : undefined;
    const hop = this.happySince === undefined ? 0 : joyAfter(seconds - this.happySince);
    for (const node of this.dragons()) {
      const { name, object, model, home, pettedAt } = node;
      if (object.parent === this.stage.root) object.position.y = home.y + hop;
      const time = seconds + name.length;
      object.rotation.y = 0.08 * Math.sin(0.45 * seconds + name.length);
      const shut = time % BLINK.every > BLINK.from;
      for (const eye of eyesOf(model)) eye.scale.y = shut ? BLINK.shut : BLINK.open;
      node.smoke ??= smokeRing(model);
      blowRing(node.smoke, time, (this.now - pettedAt) / 1000);
    }
  }

  getState() {
    return { ...this.snapshot(), ...copyDragonState(this.state), petReactions: this.petReactions };
  }
}

function joyAfter(seconds: number): number {
  const { lasts, hop, height } = JOY;
  return height * Math.max(0, 1 - seconds / lasts) * Math.abs(Math.sin((Math.PI * seconds) / hop));
}

const eyesOf = (model: Object3D): readonly Mesh[] =>
  model.children.filter(part => part.name === 'fantasy-eye') as Mesh[];
