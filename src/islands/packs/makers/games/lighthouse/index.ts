// Turn three mirrors as the signs above them show, until the light is bright; then send three colours in order.

import { type Color, type Group, type Mesh, type ShaderMaterial, Shape, TorusGeometry, Vector2 } from 'three';
import { ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  CORAL,
  cogWheel,
  MAKER_COLORS,
  MAKER_PALETTE,
  makerPiece,
  shapeMark,
  thin,
  YELLOW,
} from '../../pieces';
import { type MakerState, SIGNAL_ORDER } from '../../rules';
import { spinFeel } from '../../workbench/controls';
import { rightLamp } from '../../workbench/lamp';
import { WORK_CREAM, WORK_DONE_GREY, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';
import { lighthouseMirrorTurns } from './round';
import { BEAM_COLOR } from './workpiece';

const { PI } = Math;
const { brass, darkWood } = MAKER_PALETTE;

const NIGHT = 0x54748a;
const WAVES = 0x9ccbd0;
const GLASS = 0x5f9ab8;
const GLEAM = 0xc2e4ef;
/**
 * The light on a mirror, which does not turn with it: how far each streak is from the middle, and how wide. It keeps clear
 * of the glass, which a touch squashes.
 */
const GLEAMS = [
  [0.125, 0.05],
  [0.165, 0.02],
];
const WANTED_ARROW = 0x725e48;
/** How bright the beam is with no mirror right, and what all three mirrors add. */
const BRIGHTNESS = { least: 0.15, mirrors: 0.85 };
const BRIGHTEN_MS = 500;
/** In radians a second. */
const BEAM_PACE = 0.75;
/** How long the show stays on one colour, in seconds. */
const FLASH = 0.6;

const isRight = ({ round, cells }: MakerState, mirror: number) =>
  cells[mirror] === lighthouseMirrorTurns(round)[mirror];
const rightMirrors = (state: MakerState) => state.cells.filter((_, i) => isRight(state, i)).length;

/** The board in front of the tower. The ship painted on it waits for the light. */
function dialBoard({ kit, hero }: WorkBench): void {
  kit.box(hero, WORK_TRAY_COLOR, 0, -0.1, 0.94, 2.85, 2, 0.18, 0.08);
  kit.box(hero, NIGHT, 0, -0.1, 1, 2.6, 1.76, 0.1, 0.05);
  for (const side of SIDES) {
    kit.box(hero, darkWood, 1.15 * side, -0.75, 0.94, 0.16, 0.7, 0.5, 0.05);
    for (const end of SIDES) kit.sphere(hero, brass, 1.35 * side, 0.82 * end - 0.1, 1.03, 0.05, 0.05, 0.025);
  }
  const picture = kit.group(hero, 0, -0.72, 1.05);
  const paint = (colour: number, outline: readonly (readonly [x: number, y: number])[]) =>
    kit.mesh(picture, colour, thin(new Shape(outline.map(([x, y]) => new Vector2(x, y))), 0.01), 0, 0, 0);
  paint(CORAL, [
    [-0.26, 0.08],
    [0.26, 0.08],
    [0.17, -0.08],
    [-0.17, -0.08],
  ]);
  paint(WORK_CREAM, [
    [0.02, 0.13],
    [0.02, 0.46],
    [0.24, 0.13],
  ]);
  paint(YELLOW, [
    [-0.03, 0.13],
    [-0.03, 0.38],
    [-0.2, 0.13],
  ]);
  for (let i = 0; i < 9; i++) {
    const wave = new TorusGeometry(0.12, 0.022, 5, 10, PI);
    kit.mesh(picture, WAVES, wave, 0.25 * (i - 4), -0.12 - 0.03 * (i % 2), 0.01);
  }
}

function mirrors(bench: WorkBench): void {
  dialBoard(bench);
  const { kit, hero, state } = bench;
  const wanted = lighthouseMirrorTurns(state.round);
  wanted.forEach((turns, i) => {
    const dial = kit.group(hero, 0.95 * (i - 1), 0.25, 1.1);
    const cog = cogWheel(kit, dial, 0.36, MAKER_COLORS[i]);
    cog.name = 'mirror-cog';
    kit.cylinder(cog, GLASS, 0, 0, 0.15, 0.27, 0.28, 0.06).rotation.x = PI / 2;
    for (const [x, wide] of GLEAMS)
      kit.box(dial, GLEAM, x, x, 0.23, wide, 0.3, 0.01, 0.005).rotation.z = PI / 4;
    const present = makerPiece(kit, cog, 'arrow', 0, WORK_CREAM);
    present.scale.setScalar(0.35);
    present.position.z = 0.4;
    sign(kit, dial, turns, isRight(state, i)).name = `lighthouse-dial-sign-${i}`;
    cog.rotation.z = (-PI / 2) * state.cells[i];
    bench.addInput(
      `target-${i}`,
      cog,
      { type: 'turn', i },
      {
        words: 'mirror',
        gesture: 'turn',
        // A turn back sends the action three times: the rules only turn mirrors forwards.
        feel: { ...spinFeel(cog), step: PI / 2, free: false, turns: [1, 3] },
      },
    );
  });
  bench.addActionControl('play');
}

/** A sign with an arrow that shows where the mirror must point, and a lamp that is lit when it does. */
function sign(kit: MeshKit, dial: Group, turns: number, right: boolean): Group {
  const post = kit.group(dial);
  kit.box(post, WORK_TRAY_COLOR, 0, 0.5, -0.12, 0.57, 1.2, 0.13, 0.06);
  kit.box(post, WORK_CREAM, 0, 0.73, -0.05, 0.46, 0.5, 0.03, 0.01);
  const arrow = makerPiece(kit, post, 'arrow', turns, WANTED_ARROW);
  arrow.scale.setScalar(0.28);
  arrow.position.y = 0.73;
  kit.cylinder(post, brass, 0, 1.12, 0, 0.08, 0.1, 0.08);
  rightLamp(kit, post, right, [0, 1.2, 0], 0.11);
  return post;
}

function signals(bench: WorkBench): void {
  dialBoard(bench);
  const { kit, state } = bench;
  const isSent = (i: number) => i < state.step;
  bench.addPatternCard(
    SIGNAL_ORDER.map((colour, i) => (isSent(i) ? WORK_DONE_GREY : MAKER_COLORS[colour])),
    [-0.6, 1.4, 0.7],
    SIGNAL_ORDER.map((colour, i) => (isSent(i) ? -1 : colour)),
  );
  for (const i of [0, 1, 2]) {
    const button = bench.addTarget(i, [0.8 * (i - 1), 0.15, 1.1], { words: 'signal' });
    kit.torus(button, brass, 0, 0, 0, 0.3, 0.05);
    kit.sphere(button, MAKER_COLORS[i], 0, 0, 0, 0.28);
    shapeMark(kit, button, i, undefined, 0.22).position.z = 0.27;
  }
}

/** Adds a second beam in the opposite direction, and a lens between them. Returns the colour that both share. */
function twoBeams({ kit, movers: [holder] }: WorkBench): Color {
  const beam = holder.children[0] as Mesh<never, ShaderMaterial>;
  const other = beam.clone();
  other.rotation.y = PI;
  other.position.x *= -1;
  holder.add(other);
  for (const side of SIDES)
    kit.box(holder, 0xc9973f, 0.41 * side, 0, 0, 0.04, 0.4, 0.13, 0.01).name = 'lighthouse-lens-bar';
  return beam.material.uniforms.color.value;
}

const glow = (colour: Color, right: number): Color =>
  colour.set(BEAM_COLOR).multiplyScalar(BRIGHTNESS.least + (BRIGHTNESS.mirrors * right) / 3);

/** Sets the colour of the beams: as bright as the mirrors make them, and later the colour that was sent last. */
function shine(colour: Color, state: MakerState): void {
  if (state.phase === 0) glow(colour, rightMirrors(state));
  else colour.set(state.step > 0 ? MAKER_COLORS[SIGNAL_ORDER[state.step - 1]] : BEAM_COLOR);
}

export const work: WorkPlan = {
  phases: [mirrors, signals],
  motion(bench) {
    const { hero, signs, state } = bench;
    // Its light tells how many mirrors are right, and which colour was sent.
    signs.push(hero);
    const colour = twoBeams(bench);
    shine(colour, state);
    const [holder] = bench.movers;
    return {
      idle(elapsed, _, playing) {
        holder.rotation.y = BEAM_PACE * elapsed;
        if (playing) colour.set(MAKER_COLORS[SIGNAL_ORDER[Math.floor(elapsed / FLASH) % 3]]);
        else if (state.done) shine(colour, state);
      },
    };
  },
  transition({ state, movers: [holder] }, previous) {
    const [from, to] = [previous, state].map(rightMirrors);
    if (previous.phase > 0 || from === to) return;
    const beam = holder.children[0] as Mesh<never, ShaderMaterial>;
    const colour = beam.material.uniforms.color.value;
    return {
      duration: BRIGHTEN_MS,
      play: progress => glow(colour, from + (to - from) * ease(progress)),
    };
  },
};
