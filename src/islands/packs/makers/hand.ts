// The child's finger in the workshop. It picks a control, turns, pulls and pushes it, carries loose pieces and drops
// them, or puts them down by two taps. What a finished gesture does is the scene's business.

import type { ActivityStage, ScreenPoint } from '../../../activities/ActivityStage';
import { holdCaption } from '../../../activities/actionCaption';
import type { BaseActivity } from '../../../activities/BaseActivity';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  type CarryPose,
  carryPoseAt,
  glidePose,
  restoreCarry,
  worldPose,
} from '../../../activities/kits/carry';
import type { ControlZones } from '../../../activities/kits/controlZones';
import { OnePress, type Press } from '../../../activities/kits/onePress';
import { SpinCounter } from '../../../activities/kits/spinCounter';
import { clamp01 } from '../../../world/kit/easing';
import { LooseFlight, MISTAKEN_HOMEWARD } from '../../workshop/LooseFlight';
import { isRightMove, isStillWanted, type MakerAction, type MakerState } from './rules';
import type { MakerInput, MakerWork } from './workbench';
import { ControlSprings } from './workbench/ControlSprings';
import type { ControlFeel, SpinFeel } from './workbench/controls';

const { abs } = Math;

/** In layout pixels: how far a press may wander and still be a tap. */
const TAP = { tool: 10, control: 18 };
/** In layout pixels: pulled down so far, a lever acts, and is all the way down. */
const LEVER = { acts: 24, whole: 70 };
/** In radians: a turn beyond this is no tap. */
const TAP_TURN = 0.5;
const LANDING_MS = 300;
const HOMEWARD = { ms: 240, hop: 0 };

/** Where the hand works. */
export interface Workshop {
  readonly state: MakerState;
  readonly work: MakerWork;
  readonly controls: ControlZones;
  /** Whether a press may begin now. */
  readonly ready: boolean;
  /** Where each free wheel was left, in radians. */
  readonly wheelAngles: Map<string, number>;
  begin(input: MakerInput): void;
  /** Whether the action was right and has changed the game. */
  apply(action: MakerAction): boolean;
  /** A control was pressed and let go. */
  use(input: MakerInput): void;
  /** A gesture came to nothing. */
  refuse(): void;
  /** Another piece may be in hand: the work is drawn again. A tap has chosen it where it is named. */
  renew(chosen?: MakerInput): void;
  /** Where a piece flies that fits a place. */
  landing(place: number): CarryPose | undefined;
}

interface Carried {
  grip: CarryGrip;
  /** What was in hand before. */
  selected: number;
}

interface Turning {
  counter: SpinCounter;
  /** Where the wheel stood. */
  start: number;
}

export class MakerHand {
  private readonly stage: ActivityStage;
  private readonly press: OnePress<string>;
  private carried?: Carried;
  private turning?: Turning;
  private readonly flight = new LooseFlight<MakerAction>();
  private chosen?: string;
  private readonly springs = new ControlSprings();

  constructor(
    scene: BaseActivity,
    private readonly shop: Workshop,
  ) {
    this.stage = scene.stage;
    this.press = new OnePress<string>(scene, {
      slop: TAP.tool,
      find: point => (shop.ready ? shop.controls.at(point)?.name : undefined),
      down: press => this.take(press),
      move: press => this.follow(press),
      up: press => this.release(press),
      cancel: press => this.cancelled(press),
    });
  }

  /** What the finger is on. */
  get held(): MakerInput | undefined {
    return this.press.current ? this.input(this.press.current.target) : undefined;
  }

  /** What a tap took in hand, and now waits for a tap on its place. */
  get waiting(): MakerInput | undefined {
    return this.input(this.chosen);
  }

  get isTurning(): boolean {
    return this.turning !== undefined;
  }

  /** A piece is on its way to its place. */
  get placing(): boolean {
    return this.flight.placing;
  }

  /** Ends whatever goes on; what was held or flew is back where it was. */
  cancel(): void {
    this.press.cancel();
    this.flight.land();
  }

  /** Forgets what flew over a work that is gone. */
  changeWork(): void {
    this.flight.forget();
  }

  /** Once a frame, with the time in ms and the step in seconds. */
  update(now: number, step: number): void {
    const { carried } = this;
    const { current } = this.press;
    if (carried && current) {
      const pose = carryPoseAt(this.stage, current.last.x, current.last.y, carried.grip);
      applyCarryPose(this.input(current.target)!.object, pose, { facing: true });
    }
    this.poseControls(step);
    const arrived = this.flight.update(now);
    if (!arrived) return;
    this.flight.land();
    if (arrived.move) this.shop.apply(arrived.move);
  }

  private input(name: string | undefined): MakerInput | undefined {
    return name === undefined ? undefined : this.shop.work.inputs.find(input => input.name === name);
  }

  // The press

  private take({ target, start }: Press<string>): void {
    this.flight.land();
    this.chosen = undefined;
    const input = this.input(target)!;
    const { object, tool, feel } = input;
    const { selected } = this.shop.state;
    this.shop.begin(input);
    if (tool) {
      this.carried = { grip: beginCarry(this.stage, object, start.x, start.y), selected };
    } else if (isSpin(feel)) {
      const { x, y } = this.stage.project(feel.hub);
      const counter = new SpinCounter(x, y, feel.step);
      counter.sample(start.x, start.y);
      this.turning = { counter, start: this.shop.wheelAngles.get(target) ?? 0 };
    }
  }

  private follow({ target, last }: Press<string>): void {
    if (!this.turning) return;
    holdCaption();
    const steps = this.turning.counter.sample(last.x, last.y);
    if (steps !== 0 && !this.wind(target, steps)) this.press.cancel();
  }

  private release(press: Press<string>): void {
    const { carried, turning } = this;
    const input = this.input(press.target)!;
    const dropped = worldPose(input.object);
    this.letGo(press);
    const { start, last, travel } = press;
    if (turning) this.endTurn(input, turning.counter, travel);
    else if (carried && travel > TAP.tool) this.drop(input, last, dropped);
    else if (carried) this.choose(input);
    else {
      const pulled = input.feel && 'arm' in input.feel && last.y - start.y > LEVER.acts;
      if (travel < TAP.control || pulled || input.stroked) this.use(input);
    }
  }

  /** What was held is back where the work has it; a wheel stays where it was left. */
  private letGo({ target }: Press<string>): void {
    const { carried, turning } = this;
    this.carried = this.turning = undefined;
    const input = this.input(target);
    if (!input) return;
    if (carried) restoreCarry(input.object, carried.grip);
    if (turning && isSpin(input.feel) && input.feel.free) {
      this.shop.wheelAngles.set(target, turning.start - turning.counter.angle);
    }
  }

  /** Taken away while it was held: another piece may be in hand now. */
  private cancelled(press: Press<string>): void {
    const changed = this.carried && this.carried.selected !== this.shop.state.selected;
    this.letGo(press);
    if (changed) this.shop.renew();
  }

  // Wheels

  /** Sends the wheel's action for every step; false once that leads no further. Each time the work is built anew. */
  private wind(name: string, steps: number): boolean {
    const feel = this.input(name)?.feel;
    const [forwards, backwards] = (isSpin(feel) && feel.turns) || [1, 1];
    for (let left = abs(steps); left > 0; left--) {
      const wasWanted = this.isWanted(name);
      for (let count = steps > 0 ? forwards : backwards; count > 0; count--) {
        const input = this.input(name);
        if (!input || !isSpin(input.feel) || !this.shop.ready || !this.shop.apply(input.action)) return false;
        this.springs.forget(name);
      }
      // It catches where it is right: the help's hand, and a child's, goes on round and would lose the place again.
      if (wasWanted && !this.isWanted(name)) return false;
    }
    return true;
  }

  private isWanted(name: string): boolean {
    const input = this.input(name);
    return input !== undefined && isStillWanted(this.shop.state, input.action);
  }

  private endTurn({ name, action }: MakerInput, counter: SpinCounter, travel: number): void {
    const half = counter.finish();
    if (half !== 0) this.wind(name, half);
    else if (counter.fired > 0) return;
    else if (abs(counter.angle) <= TAP_TURN && travel < TAP.control) this.shop.apply(action);
    else this.shop.refuse();
  }

  // Loose pieces

  /** A tap puts a piece in hand; the next one tells where it goes. */
  private choose(tool: MakerInput): void {
    this.chosen = tool.name;
    this.shop.renew(tool);
  }

  private use(input: MakerInput): void {
    const { selected } = this.shop.state;
    const tool = this.shop.work.inputs.find(({ tool, action }) => tool && action.i === selected);
    if (input.action.type === 'place' && tool && this.deliver(tool, input, worldPose(tool.object))) return;
    this.shop.use(input);
  }

  private drop(tool: MakerInput, at: ScreenPoint, from: CarryPose): void {
    const { shop } = this;
    const place = this.placeAt(at, tool);
    if (place && this.deliver(tool, place, from)) return;
    const { mistakes } = shop.state;
    if (place) shop.apply(place.action);
    else {
      shop.renew();
      shop.refuse();
    }
    this.flyHome(tool.name, from, shop.state.mistakes > mistakes);
  }

  /** The nearest place that a piece dropped here may mean, or the tray that it came from. */
  private placeAt(point: ScreenPoint, { action: { i } }: MakerInput): MakerInput | undefined {
    const { work, controls } = this.shop;
    const places = work.inputs.filter(
      ({ name, tool, action }) => (!tool && action.type === 'place') || name.endsWith(`-return-${i}`),
    );
    const names = places.map(({ name }) => name);
    return this.input(controls.placeAt(point, names));
  }

  /** Flies a piece that fits to where it belongs; false where there is no such flight. */
  private deliver({ object }: MakerInput, { action }: MakerInput, from: CarryPose): boolean {
    const { shop } = this;
    const seat = isRightMove(shop.state, action) && shop.landing(action.i ?? 0);
    if (!seat) return false;
    this.flight.start({
      object,
      pose: part => glidePose(from, seat, part),
      ms: LANDING_MS,
      move: action,
    });
    return true;
  }

  private flyHome(name: string, from: CarryPose, mistaken: boolean): void {
    const object = this.input(name)?.object;
    if (!object) return;
    const home = worldPose(object);
    const { ms, hop } = mistaken ? MISTAKEN_HOMEWARD : HOMEWARD;
    this.flight.start({ object, pose: part => glidePose(from, home, part, hop), ms });
  }

  // Every frame

  private poseControls(step: number): void {
    const { turning, shop, springs } = this;
    for (const { name, feel } of shop.work.inputs) {
      if (!feel) continue;
      const press = this.press.current?.target === name ? this.press.current : undefined;
      if (!isSpin(feel) || !feel.free) springs.pose(name, feel, press && this.bend(press, feel), step);
      else if (press && turning) feel.wind(turning.start - turning.counter.angle);
      else feel.wind(shop.wheelAngles.get(name) ?? 0);
    }
  }

  /** How far the finger has a control from its rest. */
  private bend({ start, last }: Press<string>, feel: ControlFeel): number | undefined {
    if (isSpin(feel)) return this.turning && -this.turning.counter.residual;
    return 'arm' in feel ? clamp01((last.y - start.y) / LEVER.whole) : 1;
  }
}

const isSpin = (feel: ControlFeel | undefined): feel is SpinFeel => feel !== undefined && 'hub' in feel;
