// Fit the sticks, paint the panels, tie ribbons to the tail, and fly the kite through three rings.

import type { Object3D } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { hasMoved } from '../../rules';
import { firstChanged, partInSlot, settle } from '../../workbench/settle';
import { WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerMotion, MakerTransition, WorkPlan } from '../../workbench/work';
import { KITE_BRIDLE, KITE_RING_ORDER, poseKiteFlight } from './pose';
import { KITE } from './round';
import { kiteTailPoint, thick } from './workpiece';

const { cos, PI, sin } = Math;

/** While it is made, the kite is large. In flight it is smaller, so that its rings show below the captions, too. */
const MADE = { z: -0.4, tall: 1.85, wide: 1.65 };
const FLOWN = { z: 0.4, size: 1.12 };

/** The kite's scale on its stand. */
const SCALE = 0.9;
/** The width and height of each stick's outline on the sail. */
const SPARS = [
  [0.07, 2.16],
  [1.53, 0.07],
] as const;
/** How far from its middle the sail takes a stick. */
const SAIL = 0.9;
/** During the launch the rings rise out of the lawn, between these parts of it. */
const RISE = { from: 0.35, to: 0.9, depth: 4.5 };
const ROCK = { ms: 500, angle: 0.06 };
const SWAY = { kite: 0.05, tail: 0.16, pace: 1.7 };

function frame(bench: WorkBench): void {
  const { kit, state } = bench;
  bench.addToolRack('kite-spar', SPARS.length, {
    used: spar => state.aux[spar] > 0,
    scale: 0.9,
    decorate: thick,
  });
  SPARS.forEach(([width, height], spar) => {
    if (state.aux[spar]) return;
    const place = bench.addTarget(spar, [0, 0.27, 0.08], { room: SAIL });
    kit.box(place, WORK_TRAY_COLOR, 0, 0, 0, width + 0.05, height + 0.05, 0.025, 0.01);
    kit.box(place, 0xfff3d2, 0, 0, 0.02, width, height, 0.025, 0.01);
  });
}

function paint(bench: WorkBench): void {
  bench.addPaintRack(1);
  bench.state.cells.forEach((colour, panel) => {
    if (colour < 0)
      bench.addPlace(panel, bench.hero.getObjectByName(`kite-panel-${panel}`)!, { radius: 0.6 });
  });
}

function tie(bench: WorkBench): void {
  const { aux } = bench.state;
  bench.addToolRack('kite-ribbon', 3, { used: ribbon => aux.includes(ribbon + 1), scale: 2.2 });
  aux.forEach((ribbon, slot) => {
    const [x, y] = kiteTailPoint(slot);
    if (!ribbon) bench.addGhost(slot, 'kite-ribbon', slot, [SCALE * x, SCALE * y, 0.1]);
  });
}

const ringsOf = (hero: Object3D) => [0, 1, 2].map(i => hero.getObjectByName(`kite-flight-ring-${i}`)!);

/**
 * A tap on a ring sends the kite there, and a finger can carry it. The rings overlap in the picture: where a wrong one crosses
 * the next one, the next one is meant.
 */
function steer(bench: WorkBench): void {
  const { hero, movers, state } = bench;
  const ring = { radius: 0.65, words: 'ring', works: () => true } as const;
  const next = KITE_RING_ORDER[state.step];
  for (const i of [0, 1, 2])
    bench.addPlace(i, hero.getObjectByName(`kite-hoop-${i}`)!, { ...ring, wrong: i !== next });
  bench.addInput('kite', movers[0], { type: 'pick', i: state.selected }, { installed: true, arrives: true });
}

/** The kite leaves its stand and shrinks, as if the child stepped back to see the whole lawn. */
function launch({ hero, movers }: WorkBench, made: number): MakerMotion['perform'] {
  const { position, scale } = hero.parent!;
  const flown = scale.x;
  const rings = ringsOf(hero);
  const heights = rings.map(ring => ring.position.y);
  return progress => {
    const back = ease(progress);
    position.z = MADE.z + (FLOWN.z - MADE.z) * back;
    scale.setScalar(made + (flown - made) * back);
    const up = ease((progress - RISE.from) / (RISE.to - RISE.from));
    rings.forEach((ring, i) => {
      ring.position.y = heights[i] - RISE.depth * (1 - up);
    });
    poseKiteFlight(movers, 0, progress);
  };
}

/** The kite sways in the breeze around the point where its line holds it. */
function sway([kite]: readonly Object3D[]): MakerMotion['idle'] {
  const rest = kite.position.clone();
  const tail = kite.getObjectByName('kite-tail')!;
  return (elapsed, _, playing) => {
    tail.rotation.z = SWAY.tail * sin(SWAY.pace * elapsed - 1);
    if (playing) return;
    const angle = SWAY.kite * sin(SWAY.pace * elapsed);
    const arm = KITE_BRIDLE.y * kite.scale.x;
    kite.rotation.z = angle;
    kite.position.set(rest.x + arm * sin(angle), rest.y + arm * (1 - cos(angle)), rest.z);
  };
}

/** The kite rocks on its stand when it is painted or gets a ribbon, which has `arrived` then. */
const rock = ({ rotation }: Object3D, arrived?: Object3D): MakerTransition => ({
  duration: ROCK.ms,
  arrived,
  play(progress) {
    rotation.z = ROCK.angle * (1 - progress) * sin(3 * PI * progress);
  },
});

export const work: WorkPlan = {
  phases: [
    frame,
    paint,
    tie,
    bench => {
      bench.addActionControl('play', { words: 'fly' });
    },
    steer,
  ],
  motion(bench) {
    const { movers, layout, state } = bench;
    const { phase, step } = state;
    const made = layout.heroScale * (layout.portrait ? MADE.tall : MADE.wide);
    if (phase < KITE.steer) {
      bench.bringNearer(MADE.z, made);
      return {};
    }
    bench.bringNearer(FLOWN.z, layout.heroScale * FLOWN.size);
    const idle = sway(movers);
    const [, , ...line] = movers;
    // In the child's hand the kite needs no line.
    const carried = (isCarried: boolean) => {
      for (const segment of line) segment.visible = !isCarried;
    };
    if (step === 0) return { idle, carried, perform: launch(bench, made) };
    let isThere = false;
    return {
      idle,
      carried,
      perform: progress => poseKiteFlight(movers, step, isThere ? 1 : progress),
      carriedThere() {
        isThere = true;
        return movers[0];
      },
    };
  },
  transition({ hero, movers: [kite], state }, previous) {
    if (previous.phase === KITE.frame) {
      return settle(partInSlot(hero, state.selected), 'z', 0.5);
    }
    if (state.phase === KITE.steer || !hasMoved(previous, state)) return;
    const tail = kite.getObjectByName('kite-tail')!;
    return rock(kite, partInSlot(tail, firstChanged(state.aux, previous.aux)));
  },
};
