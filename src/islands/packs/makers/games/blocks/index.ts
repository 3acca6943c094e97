// Build three towers of blocks, put a roof on each, and raise the flags.

import { BoxGeometry, type Object3D, Shape } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { TAU, withoutShadows } from '../../../../../world/kit/shapes';
import { thin, YELLOW } from '../../pieces';
import { firstChanged, settle } from '../../workbench/settle';
import { WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';
import { CASTLE_HEIGHTS } from './round';
import { blockY, FURLED, roofY, towerX } from './workpiece';

const { PI, sin } = Math;

const Z = -0.9;
const [SKY, HILL, CLOUD, DOTS] = [0x9cc8dc, 0x9cc68a, 0xf3f5ec, 0xfffaf0];
const OUTLINE = { width: 0.7, height: 0.5, dashes: [6, 4] } as const;

/** A painted sky behind the castle. */
function backdrop({ kit, hero }: WorkBench): void {
  kit.box(hero, WORK_TRAY_COLOR, 0, -0.05, -0.63, 2.8, 2.15, 0.15, 0.06);
  const picture = kit.group(hero, 0, -0.05, -0.555);
  kit.box(picture, SKY, 0, 0, 0, 2.64, 1.99, 0.02, 0.01);
  const hill = new Shape()
    .moveTo(-1.3, -0.98)
    .lineTo(-1.3, -0.5)
    .bezierCurveTo(-0.6, -0.1, 0.2, -0.7, 1.3, -0.3)
    .lineTo(1.3, -0.98)
    .closePath();
  kit.mesh(picture, HILL, thin(hill, 0.01), 0, 0, 0);
  ball(kit, picture, YELLOW, [1, 0.68, 0.01], 0.17, 0.17, 0.02);
  for (const [x, y, size] of [
    [-1, 0.62, 1],
    [-0.72, 0.58, 0.7],
    [0.62, 0.85, 0.6],
  ])
    ball(kit, picture, CLOUD, [x, y, 0.01], 0.2 * size, 0.1 * size, 0.02);
  withoutShadows(picture);
}

/** A dashed outline where a block is still missing. */
function outline({ kit, hero }: WorkBench, tower: number, level: number): Object3D {
  const place = kit.group(hero, towerX(tower), blockY(level), 0.36);
  const { width, height, dashes } = OUTLINE;
  const line = (length: number, count: number, draw: (along: number, dash: number) => void) => {
    for (let k = 0; k < count; k++) draw(length * ((k + 0.5) / count - 0.5), (0.6 * length) / count);
  };
  const dash = (x: number, y: number, w: number, h: number) => {
    kit.mesh(place, DOTS, new BoxGeometry(w, h, 0.03), x, y, 0).castShadow = false;
  };
  for (const side of [-0.5, 0.5]) {
    line(width, dashes[0], (x, length) => dash(x, side * height, length, 0.035));
    line(height, dashes[1], (y, length) => dash(side * width, y, 0.035, length));
  }
  return place;
}

/** The blocks of a tower. What comes on top may be let go on any of them. */
const blocksOf = ({ hero, state }: WorkBench, tower: number): Object3D[] =>
  Array.from(
    { length: state.cells[tower] },
    (_, level) => hero.getObjectByName(`castle-block-${tower}-${level}`)!,
  );

function build(bench: WorkBench): void {
  const { cells } = bench.state;
  bench.addToolRack('block', 3, { scale: 1.05 });
  CASTLE_HEIGHTS.forEach((height, tower) => {
    const count = cells[tower];
    const also = blocksOf(bench, tower);
    for (let level = count; level < height; level++) also.push(outline(bench, tower, level));
    if (count === height) bench.addPlace(tower, also[count - 1]);
    else bench.addGhost(tower, 'block', tower, [towerX(tower), blockY(count), 0], also);
  });
  // At its usual place the loose blocks would cover it on tall screens.
  bench.addActionControl('play', bench.layout.portrait ? { z: 1.85 } : {});
}

function cover(bench: WorkBench): void {
  const { cells, aux } = bench.state;
  bench.addToolRack('castle-roof', 3, { used: roof => aux.includes(roof + 1), scale: 0.8 });
  cells.forEach((count, tower) => {
    if (aux[tower]) return;
    bench.addGhost(tower, 'castle-roof', tower, [towerX(tower), roofY(count), 0], blocksOf(bench, tower));
  });
}

export const work: WorkPlan = {
  phases: [
    build,
    cover,
    bench => {
      bench.addActionControl('play', { words: 'flags' });
    },
  ],
  motion(bench) {
    const { movers, state } = bench;
    backdrop(bench);
    if (!bench.layout.portrait) bench.bringNearer(Z);
    const wave = (time: number) => {
      movers.forEach((flag, i) => {
        flag.rotation.y = 0.12 * sin(time + i);
      });
    };
    return {
      perform(progress) {
        for (const flag of movers) flag.scale.x = FURLED + (1 - FURLED) * ease(progress);
        wave(2 * TAU * progress);
      },
      idle(elapsed, _, playing) {
        if (state.done && !playing) wave(PI * elapsed);
      },
    };
  },
  transition({ hero, state }, { phase, cells, aux }) {
    if (phase === 0) {
      const tower = state.cells.findIndex((count, i) => count > cells[i]);
      return settle(hero.getObjectByName(`castle-block-${tower}-${state.cells[tower] - 1}`));
    }
    return settle(hero.getObjectByName(`castle-roof-${firstChanged(state.aux, aux)}`));
  },
};
