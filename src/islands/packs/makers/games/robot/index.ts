// Show the robot the way to its friend's house with arrows, around the flower bed; then give it its buttons, and it
// waves.

import { SIDES } from '../../../../../world/kit/shapes';
import { BLUE, makerPiece, placeBottomAt } from '../../pieces';
import { isRightMove } from '../../rules';
import { firstChanged, settle } from '../../workbench/settle';
import { WORK_CREAM, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { robotBoard } from './board';
import { Courier } from './courier';
import { MOST_ARROWS, ROBOT, robotRoute } from './round';

const { floor } = Math;

/** How far the board leans towards the child. On wide screens it leans less: captions would hide its far side. */
const LEAN = { tall: 0.3, wide: 0.12 };
const STEP_MS = 650;
const BUTTONS = 3;
/** A button may be dropped anywhere on the robot: up to this distance from its sockets. */
const BODY = 0.72;
const ARROWS = [0, 1, 2, 3];
/** The arrows lean back, since the child looks down on them. */
const ARROW_LEAN = 0.5;
/** The strip with the program stands behind the arrows, just high enough to be seen over them. */
const STRIP = { bottom: 1.28, behind: 0.85, slot: 0.4 };

const courierOf = ({ hero }: WorkBench): Courier => hero.userData.courier;

function program(bench: WorkBench): void {
  const { kit, root, layout, state } = bench;
  for (const i of ARROWS) {
    const button = kit.group(root, (i - 1.5) * 1.05, 1.4, layout.toolZ);
    kit.box(button, WORK_TRAY_COLOR, 0, -0.3, 0, 0.8, 0.18, 0.65, 0.06);
    const arrow = makerPiece(kit, button, 'arrow', i);
    arrow.scale.setScalar(0.55);
    arrow.rotation.x = -ARROW_LEAN;
    placeBottomAt(arrow, 1.19);
    const means = { type: 'place', i } as const;
    // Quick taps count while the robot can go on, also on the way that the help does not show.
    bench.addInput(`target-${i}`, button, means, { words: 'arrow', toy: isRightMove(state, means) });
  }
  programStrip(bench);
  // At their usual place the arrows would cover them on tall screens.
  const z = layout.portrait ? 1.85 : undefined;
  bench.addActionControl('play', { words: 'go', z });
  bench.addActionControl('undo', { index: 1, means: { type: 'undo' }, z });
}

/** The strip that shows all steps of the program so far. */
function programStrip({ kit, root, layout, state }: WorkBench): void {
  const { bottom, behind, slot } = STRIP;
  const { portrait, toolZ } = layout;
  const perRow = portrait ? 4 : 8;
  const [width, height] = portrait ? [2, 0.95] : [3.6, 0.55];
  const strip = kit.group(root, 0, bottom + height / 2, toolZ - behind);
  kit.box(strip, WORK_TRAY_COLOR, 0, 0, 0, width, height, 0.16, 0.06);
  for (const side of SIDES)
    kit.box(strip, WORK_TRAY_COLOR, (width / 2 - 0.3) * side, -0.41, -0.08, 0.09, 0.78, 0.2, 0.03);
  for (let n = 0; n < MOST_ARROWS; n++) {
    const x = ((n % perRow) - (perRow - 1) / 2) * slot;
    const y = (portrait ? 0.2 : 0) - floor(n / perRow) * slot;
    kit.box(strip, WORK_CREAM, x, y, 0.08, 0.34, 0.34, 0.03, 0.012);
    if (n >= state.cells.length) continue;
    const command = makerPiece(kit, strip, 'arrow', state.cells[n], BLUE);
    command.scale.setScalar(0.35);
    command.position.set(x, y, 0.12);
  }
}

function fitButtons(bench: WorkBench): void {
  const { aux } = bench.state;
  bench.addToolRack('robot-button', BUTTONS, { used: i => aux[i] > 0 });
  for (let i = 0; i < BUTTONS; i++) {
    if (aux[i] > 0) continue;
    const socket = bench.hero.getObjectByName(`robot-button-${i}`)!;
    // After two taps, too, the robot itself means the right socket.
    const also = [courierOf(bench).figure];
    bench.addPlace(i, socket, { radius: 0.5, room: BODY * bench.layout.heroScale, also });
  }
}

/**
 * After a new arrow or "undo" the robot takes one step. If nothing has changed, it shows its whole way; without any
 * arrows it hops on the spot.
 */
function move(bench: WorkBench, before: readonly number[]): MakerTransition {
  const courier = courierOf(bench);
  const duration = courier.walkingTime;
  if (duration > 0 && bench.state.cells.length === before.length)
    return { duration, play: part => courier.walk(part) };
  const from = robotRoute(before).route.at(-1)!;
  return { duration: STEP_MS, play: part => courier.step(from, part) };
}

export const work: WorkPlan = {
  board(bench) {
    const { kit, hero, layout, state } = bench;
    const lean = layout.portrait ? LEAN.tall : LEAN.wide;
    robotBoard(bench, lean);
    const courier = new Courier(kit, hero, state, lean);
    hero.userData.courier = courier;
    bench.signs.push(courier.figure);
    const { phase, done, cells } = state;
    // Before its first step there is nothing to watch again.
    const words = cells.length === 0 ? 'go' : phase === ROBOT.wave && !done ? 'wave' : 'replay';
    bench.addCreation(courier.figure, 0.7, words);
    // It has come here arrow by arrow, so only the last step is left to show.
    const steps = phase === ROBOT.buttons ? 1 : undefined;
    return {
      perform: part => (done ? courier.wave(part) : courier.deliver(part, steps)),
      idle: elapsed => courier.blink(elapsed),
    };
  },
  phases: [program, fitButtons, bench => bench.addActionControl('play', { words: 'wave' })],
  transition(bench, { phase, cells, aux }) {
    const { state, hero } = bench;
    if (phase === ROBOT.program) return state.phase === ROBOT.program ? move(bench, cells) : undefined;
    const socket = hero.getObjectByName(`robot-button-${firstChanged(state.aux, aux)}`);
    return settle(socket?.getObjectByName('robot-button-piece'), 'z', 0.35);
  },
};
