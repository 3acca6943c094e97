// Wash the apples, carry them into the press, turn it, and fill two bottles up to their marks.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { clamp01 } from '../../../../../world/kit/easing';
import { TAU } from '../../../../../world/kit/shapes';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import { orchardFruit, valveWheel } from '../../props';
import type { OrchardState } from '../../rules';
import {
  appleFoam,
  appleMud,
  appleShine,
  bottleShelf,
  ciderBottle,
  ciderColumn,
  ciderShed,
  ciderSpout,
  ciderStream,
  cork,
  markRing,
  PRESS_FLOOR,
  pressCage,
  pressFrame,
  pressHopper,
  pressJuice,
  pressPlaten,
  pressPulp,
  pressScrew,
  SCREW_LENGTH,
  washTub,
} from './parts';
import { CIDER, ciderBottleMarks, DONE } from './rules';

const { max, min, sin } = Math;

const PRESS_Z = -1.5;
const WHEEL = { y: 3.65, radius: 0.52, turns: 2 };
/** An apple on its way into the press passes this point, over the hopper's rim. */
const OVER_THE_RIM = { y: 2.75, z: -0.35 };

const APPLE = { scale: 0.8, pressed: 0.3, below: 0.29, height: 0.29 + 0.528, front: 0.32 };
/** The size of the mud just before it is gone. */
const LAST_MUD = 0.45;
const IN_TUB = { apart: 1.2, y: 0.83, z: 2 };
const IN_CAGE = [
  [-0.32, -0.18],
  [0.32, -0.18],
  [0, 0.37],
] as const;

/** The heights of the platen's middle, and half its thickness. The platen is the plate that squashes the apples. */
const PLATEN = { up: 3.15, down: PRESS_FLOOR + APPLE.height * APPLE.pressed + 0.08, half: 0.08 };
const SCREW_TOP = 4.25;
/** Juice runs from this part of the platen's way on, and how far in the end. */
const SQUASHING = 0.55;
const JUICE = 0.36;

const TAP = { y: 1.7, z: 1.05, radius: 0.38, seconds: 2.5 };
const SPOUT_HEIGHT = 1.5;
const BOTTLES = { y: 0.33, z: -0.45, filled: -1.4, waiting: 0.8, apart: 0.65, floor: 0.045, neck: 0.22 };
/** How high one measure of cider stands in a bottle. */
const COLUMN = 0.43;
/** How much a bottle's mark grows once the cider has reached it. */
const REACHED = 1.15;
/** How much more than its mark a bottle holds. */
const SPARE = 0.3;

/** Mud that is rubbed off shrinks towards the middle of the apple's front. It is seen until all of it is gone. */
function rubOff(mud: Object3D, left: number): void {
  const size = left > 0 ? LAST_MUD + (1 - LAST_MUD) * left : 0;
  mud.scale.setScalar(size);
  mud.position.z = APPLE.front * (1 - size);
}

/** The heights of the platen and the screw after a part (0 to 1) of the way down. */
export function platenAt(part: number) {
  const platenY = PLATEN.up + (PLATEN.down - PLATEN.up) * clamp01(part);
  return { platenY, screwTop: SCREW_TOP, screwBottom: platenY };
}

/** Where an apple lies in the cage, and how flat it is. It stays round until the platen touches it. */
export function pressApplePose(apple: number, part = 0): { position: Vector3; scale: Vector3 } {
  const room = platenAt(part).platenY - PLATEN.half - PRESS_FLOOR;
  const height = min(APPLE.scale, room / APPLE.height);
  const [x, z] = IN_CAGE[apple];
  return {
    position: new Vector3(x, PRESS_FLOOR + APPLE.below * height, z),
    scale: new Vector3(APPLE.scale, height, APPLE.scale),
  };
}

export function bottleSpec(round: number, n: number) {
  const dose = ciderBottleMarks(round)[n];
  const capacity = dose + SPARE;
  return {
    dose,
    capacity,
    height: 0.084 + COLUMN * capacity,
    mark: BOTTLES.floor + COLUMN * dose,
  };
}

export default function ciderWork(stage: ActivityStage, state: OrchardState): OrchardWork {
  const { phase, slots, values } = state;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;

  prop(root, ciderShed);
  prop(root, washTub);
  const press = kit.group(root, 0, 0, PRESS_Z);
  const frame = prop(press, pressFrame);
  frame.name = 'orchard-press-support';
  const cage = prop(press, pressCage);
  const hopper = prop(press, pressHopper);
  const platen = prop(press, pressPlaten);
  platen.name = 'orchard-press-platen';
  const screw = prop(press, pressScrew);
  screw.name = 'orchard-press-screw';
  const juice = prop(press, pressJuice);
  const wheel = prop(press, valveWheel, WHEEL.radius);
  wheel.position.y = WHEEL.y;
  wheel.rotation.x = TAU / 4;
  const gesture = phase === CIDER.press ? 'turn' : 'target';
  add('press-wheel', wheel, gesture, { type: 'press' }, WHEEL.radius);

  const pressed = new Map<number, Object3D>();
  const turnPress = (part: number) => {
    const { platenY, screwTop, screwBottom } = platenAt(part);
    platen.position.y = platenY;
    screw.position.y = (screwTop + screwBottom) / 2;
    screw.scale.y = (screwTop - screwBottom) / SCREW_LENGTH;
    wheel.rotation.z = part * WHEEL.turns * TAU;
    juice.visible = part > SQUASHING;
    juice.scale.y = JUICE * (part - SQUASHING);
    for (const [apple, object] of pressed) {
      const { position, scale } = pressApplePose(apple, part);
      object.position.copy(position);
      object.scale.copy(scale);
    }
  };

  if (phase >= CIDER.pour) {
    turnPress(1);
    return { ...work, preview: pouring(work, press, state) };
  }

  const washed = new Map<number, { mud: Object3D; foam: Object3D }>();
  slots.forEach((slot, i) => {
    const apple = prop(slot < 0 ? root : press, orchardFruit, 0);
    if (slot >= 0) {
      apple.name = `orchard-press-apple-${i}`;
      pressed.set(i, apple);
      return;
    }
    apple.position.set((i - 1) * IN_TUB.apart, IN_TUB.y, IN_TUB.z);
    apple.scale.setScalar(APPLE.scale);
    const mud = prop(apple, appleMud);
    rubOff(mud, 1 - values[i]);
    if (values[i] >= 1) prop(apple, appleShine);
    const foam = prop(root, appleFoam);
    foam.position.copy(apple.position);
    foam.visible = false;
    washed.set(i, { mud, foam });
    if (phase === CIDER.wash) add(`apple-${i}`, apple, 'scrub', { type: 'scrub', i }, 0.4);
    else add(`apple-${i}`, apple, 'drag', { type: 'drop', i }, 0.4);
  });
  turnPress(values[DONE.pressed]);
  if (phase === CIDER.load) {
    add('hopper', hopper, 'target', { type: 'drop', target: 0 }, 0.7).also = [cage, frame];
  }

  return {
    ...work,
    landing({ means }) {
      const { position, scale } = pressApplePose(means.i!);
      const { x, z } = position.add(press.position);
      const { y, z: rim } = OVER_THE_RIM;
      return {
        position,
        scale: scale.setScalar(APPLE.scale),
        via: [new Vector3(x, y, rim), new Vector3(x, y, z)],
      };
    },
    preview({ gesture, object, means }, amount) {
      if (means.type === 'press') turnPress(min(1, values[DONE.pressed] + amount));
      if (gesture !== 'scrub') return;
      const { mud, foam } = washed.get(means.i!)!;
      rubOff(mud, max(0, 1 - values[means.i!] - amount));
      object.rotation.z = 0.3 * sin(12 * amount);
      foam.visible = amount > 0;
      foam.rotation.y = 2 * amount;
      foam.scale.setScalar(0.95 + 0.12 * sin(19 * amount));
    },
  };
}

/** Adds the tap and the bottles. Returns the preview that lets cider run into the bottle under the spout. */
function pouring(
  { kit, root, prop, add }: OrchardWork,
  press: Object3D,
  { round, step, values }: OrchardState,
): OrchardWork['preview'] {
  prop(press, pressPulp).name = 'orchard-press-pulp';
  prop(press, ciderSpout);
  prop(root, bottleShelf);
  const tap = prop(press, valveWheel, 0.25);
  tap.position.set(0, TAP.y, TAP.z);
  add('tap', tap, 'hold', { type: 'tap' }, TAP.radius, TAP.seconds);

  const marks = ciderBottleMarks(round);
  const fills = marks.map((_, n) => {
    const { dose, capacity, height, mark } = bottleSpec(round, n);
    const bottle = kit.group(root, bottleX(n, step), BOTTLES.y, BOTTLES.z);
    bottle.name = `orchard-bottle-${n}`;
    prop(bottle, ciderBottle, height, BOTTLES.neck);
    const ring = prop(bottle, markRing);
    ring.name = `orchard-bottle-mark-${n}`;
    ring.position.y = mark;
    if (n < step) prop(bottle, cork).position.y = height + BOTTLES.neck;
    const column = prop(bottle, ciderColumn);
    column.name = `orchard-bottle-liquid-${n}`;
    const fill = (level: number) => {
      const tall = COLUMN * min(capacity, level);
      column.visible = tall > 0;
      column.scale.y = tall;
      column.position.y = BOTTLES.floor + tall / 2;
      ring.scale.setScalar(level < dose ? 1 : REACHED);
    };
    fill(values[DONE.bottles + n]);
    return fill;
  });

  const current = min(step, marks.length - 1);
  const top = BOTTLES.y + bottleSpec(round, current).height + BOTTLES.neck;
  const stream = prop(root, ciderStream);
  stream.name = 'orchard-tap-stream';
  stream.position.set(0, (SPOUT_HEIGHT + top) / 2, BOTTLES.z);
  stream.scale.y = SPOUT_HEIGHT - top;
  stream.visible = false;
  return ({ means }, amount) => {
    if (means.type !== 'tap' || step >= marks.length) return;
    stream.visible = amount > 0;
    fills[step](values[DONE.bottles + step] + amount);
  };
}

/** The bottle to fill stands under the spout, the full ones to its left and the empty ones to its right. */
function bottleX(n: number, step: number): number {
  if (n < step) return BOTTLES.filled + BOTTLES.apart * n;
  return n === step ? 0 : BOTTLES.waiting + BOTTLES.apart * (n - step - 1);
}
