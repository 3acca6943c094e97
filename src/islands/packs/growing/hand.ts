// The child's finger on the orchard's work: it picks a control, measures the gesture, carries things, and drops them
// or places them by two taps. What a finished gesture does is the scene's business.

import { Euler, Quaternion, Vector3 } from 'three';
import type { ActivityStage, ScreenPoint } from '../../../activities/ActivityStage';
import { holdCaption } from '../../../activities/actionCaption';
import type { BaseActivity } from '../../../activities/BaseActivity';
import { flightPose } from '../../../activities/hand/flightPose';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  type CarryPose,
  carryPoseAt,
  restoreCarry,
  worldPose,
} from '../../../activities/kits/carry';
import type { ControlZones } from '../../../activities/kits/controlZones';
import { OnePress, type Press } from '../../../activities/kits/onePress';
import { LooseFlight, MISTAKEN_HOMEWARD } from '../../workshop/LooseFlight';
import { HeldGesture } from './gesture';
import { isGoodMove, type OrchardAction, type OrchardState } from './rules';
import type { OrchardInput, OrchardWork } from './work/orchardWork';

const { abs, atan2, hypot, max, PI } = Math;

/** In layout pixels: how far a press may wander and still be a tap. */
const TAP = { drag: 10, press: 18 };
/** Less than this of a gesture is no move. */
const LEAST_AMOUNT = 0.03;
/** A gesture that completes its part has come so many steps. */
const STEPS = 8;
const DELIVERY_MS = { straight: 350, around: 700 };
const REFUSED_HOMEWARD = { ms: 160, hop: 0 };

/** Where a thing arrives. */
const SPARK = { colour: 0xfff0a8, count: 7 };

/** What the hand works at. */
export interface Workbench {
  readonly state: OrchardState;
  readonly work: OrchardWork;
  readonly controls: ControlZones;
  /** Whether a press may begin now. */
  readonly ready: boolean;
  begin(input: OrchardInput): void;
  apply(action: OrchardAction): void;
  /** A held gesture has come a little further. */
  goOn(input: OrchardInput): void;
  /** A gesture came to nothing. */
  refuse(input: OrchardInput): void;
  /** A tap chose a thing, or gave it up again. */
  choose(input: OrchardInput | undefined): void;
  /** The work shows more than the state holds, and must be drawn again. */
  spoil(): void;
}

interface Held {
  input: OrchardInput;
  gesture: HeldGesture;
  /** How many steps the gesture has come. */
  steps: number;
  home: CarryGrip;
  wheelRest: number;
}

export class OrchardHand {
  private readonly stage: ActivityStage;
  private readonly press: OnePress<OrchardInput>;
  private held?: Held;
  private readonly flight = new LooseFlight<OrchardAction>();
  /** The name of what a tap chose. */
  private chosenName?: string;

  constructor(
    private readonly scene: BaseActivity,
    private readonly bench: Workbench,
  ) {
    this.stage = scene.stage;
    this.press = new OnePress<OrchardInput>(scene, {
      slop: TAP.drag,
      find: point => this.inputAt(point),
      down: press => this.take(press),
      move: press => this.follow(press),
      up: press => this.release(press),
      cancel: () => this.letGo(),
      holds: ({ target }) => target.gesture === 'hold',
    });
  }

  get holding(): boolean {
    return this.held !== undefined;
  }

  /** An accepted thing is on its way to its place. */
  get placing(): boolean {
    return this.flight.placing;
  }

  /** Something flies, to its place or home. */
  get flying(): boolean {
    return this.flight.active;
  }

  /** What a tap chose, and now waits for a tap on its place. */
  get chosen(): OrchardInput | undefined {
    const chosen = this.bench.work.inputs.find(({ object }) => object.name === this.chosenName);
    return chosen?.gesture === 'drag' ? chosen : undefined;
  }

  /** Ends whatever goes on; what was held or flew is back where it was. */
  cancel(): void {
    this.press.cancel();
    this.flight.land();
  }

  /** Once a frame, with the time in ms. */
  update(now: number): void {
    this.show(now);
    const arrived = this.flight.update(now);
    if (!arrived) return;
    const { object, move } = arrived;
    if (move) this.scene.popAt(object, SPARK.colour, SPARK.count);
    this.flight.land();
    if (move) this.bench.apply(move);
  }

  private inputAt(point: ScreenPoint): OrchardInput | undefined {
    const { ready, work, controls } = this.bench;
    if (!ready) return;
    const inputs = new Map(work.inputs.map(input => [input.object.name, input]));
    const control = controls.at(point, ({ name }) => {
      const { gesture, action } = inputs.get(name)!;
      return gesture !== 'target' || (action.type === 'drop' && this.chosen !== undefined);
    });
    return control && inputs.get(control.name);
  }

  private take({ target: input, start }: Press<OrchardInput>): void {
    const { stage } = this;
    const { object, wheel } = input;
    this.flight.land();
    this.bench.begin(input);
    const now = performance.now();
    this.held = {
      input,
      gesture: new HeldGesture(input, start, stage.project(object), now, wheel && stage.project(wheel)),
      steps: -1,
      home: beginCarry(stage, object, start.x, start.y),
      wheelRest: wheel?.rotation.z ?? 0,
    };
    this.show(now);
  }

  private follow({ last }: Press<OrchardInput>): void {
    const { input, gesture, home, wheelRest } = this.held!;
    const { x, y } = gesture.at;
    gesture.move(last);
    if (input.flies) home.turn = noseFirst(last.x - x, last.y - y) ?? home.turn;
    if (input.gesture !== 'drag') holdCaption();
    if (input.gesture === 'tap' && input.wheel) input.wheel.rotation.z = wheelRest - gesture.spin!.angle;
    this.show(performance.now());
  }

  private show(now: number): void {
    if (!this.held) return;
    const { input, gesture, home } = this.held;
    const { x, y } = gesture.at;
    if (input.gesture === 'drag') {
      applyCarryPose(input.object, carryPoseAt(this.stage, x, y, home), { facing: true });
      return;
    }
    const amount = gesture.amount(now);
    this.bench.work.preview?.(input, amount);
    // The work turns a wheel by how far it has come; the finger tells which way round.
    if (input.gesture === 'hold' && input.wheel && gesture.turnsClockwise) input.wheel.rotation.z *= -1;
    const steps = Math.floor(STEPS * amount);
    if (steps > this.held.steps && steps <= STEPS) this.bench.goOn(input);
    this.held.steps = max(steps, this.held.steps);
  }

  private release({ target: input, travel, last }: Press<OrchardInput>): void {
    const { gesture } = this.held!;
    const amount = gesture.amount(performance.now());
    const dropped = worldPose(input.object);
    this.letGo();
    if (input.gesture === 'drag') {
      if (travel > TAP.drag) this.drop(input, last, dropped);
      else this.choose(input);
    } else if (input.gesture === 'target') {
      const { chosen } = this;
      if (chosen && travel < TAP.press) this.deliver(chosen, input, worldPose(chosen.object));
    } else {
      const counted = max(0, amount - input.preparation);
      const tapped = travel < TAP.press || gesture.turnedWheel;
      const counts = input.gesture === 'tap' ? tapped : counted > 0 && amount > LEAST_AMOUNT;
      if (counts) this.bench.apply({ ...input.action, amount: counted });
      else this.bench.refuse(input);
    }
  }

  private choose({ object }: OrchardInput): void {
    this.chosenName = this.chosenName === object.name ? undefined : object.name;
    this.bench.choose(this.chosen);
  }

  private drop(input: OrchardInput, at: ScreenPoint, from: CarryPose): void {
    const place = this.placeAt(at);
    const { mistakes } = this.bench.state;
    if (!place) this.bench.refuse(input);
    else if (this.deliver(input, place, from)) return;
    this.flyHome(input.object.name, from, this.bench.state.mistakes > mistakes);
  }

  /** The nearest place that a thing dropped here may mean. */
  private placeAt(point: ScreenPoint): OrchardInput | undefined {
    const { work, controls } = this.bench;
    const places = work.inputs.filter(
      ({ gesture, action }) => gesture === 'target' && action.type === 'drop',
    );
    const names = places.map(({ object }) => object.name);
    return places[names.indexOf(controls.placeAt(point, names) ?? '')];
  }

  /** False when the rules don't take it there; they have been told. */
  private deliver(source: OrchardInput, place: OrchardInput, from: CarryPose): boolean {
    const { state, work } = this.bench;
    const action: OrchardAction = { type: 'drop', i: source.action.i, target: place.action.target };
    if (!isGoodMove(state, action)) {
      this.bench.apply(action);
      return false;
    }
    const { object, flies } = source;
    const { position, scale, via } = work.landing?.(source, place) ?? {
      ...worldPose(object),
      position: place.object.getWorldPosition(new Vector3()),
    };
    const to = { position, scale, quaternion: new Quaternion() };
    const ms = via ? DELIVERY_MS.around : DELIVERY_MS.straight;
    const flight = { from, to, via, flies };
    this.flight.start({ object, pose: part => flightPose(flight, part), ms, move: action });
    this.chosenName = undefined;
    return true;
  }

  private flyHome(name: string, from: CarryPose, mistaken: boolean): void {
    const object = this.bench.work.inputs.find(input => input.object.name === name)?.object;
    if (!object) return;
    const { ms, hop } = mistaken ? MISTAKEN_HOMEWARD : REFUSED_HOMEWARD;
    const flight = { from, to: worldPose(object), hop };
    this.flight.start({ object, pose: part => flightPose(flight, part), ms });
  }

  /** What is held stands as the work was built. */
  private letGo(): void {
    if (!this.held) return;
    const { input, home } = this.held;
    this.held = undefined;
    restoreCarry(input.object, home);
    if (input.gesture !== 'drag' && input.gesture !== 'target') this.bench.spoil();
  }
}

/** As the camera sees it: looks where it is moved, and lifts or lowers its nose. */
function noseFirst(dx: number, dy: number): Quaternion | undefined {
  if (hypot(dx, dy) <= 1) return;
  const left = dx < 0;
  const tilt = atan2(dy, abs(dx));
  return new Quaternion().setFromEuler(new Euler(0, left ? PI : 0, left ? tilt : -tilt));
}
