// Fill eight pegs with notes of any colour, turn the crank to hear the tune, and keep the box.

import type { Object3D } from 'three';
import { clamp01 } from '../../../../../world/kit/easing';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { firstChanged, settle } from '../../workbench/settle';
import type { WorkPlan } from '../../workbench/work';
import { PEG_Z } from './workpiece';

/** The pitch of each kind of note, in Hz: C, E, G and the high C. */
const NOTES = [262, 330, 392, 523];
const { PI, sin } = Math;

const PEGS = 8;
const BIRD = PEGS;
const CRANK = PEGS + 1;
/** Where the loose notes lie on tall screens: up the scale, and the last one in a row of its own before the crank. */
const ZIGZAG = [-1.42, -0.47, 0.47, 1.42];
/** How far a peg gives way when it is struck, and by how much it swells: from the front the push is hardly seen. */
const STRUCK = { push: 0.08, swell: 0.25 };

/** Strikes each peg once, in order. Meanwhile the bird turns round once and the crank twice. */
function poseMusicBox(movers: readonly Object3D[], progress: number): void {
  const t = clamp01(progress);
  const struck = Math.floor(PEGS * t);
  movers.slice(0, PEGS).forEach((peg, i) => {
    const strike = i === struck ? sin((PEGS * t - struck) * PI) ** 2 : 0;
    peg.rotation.set(0, 0, 0);
    peg.position.z = PEG_Z - STRUCK.push * strike;
    peg.scale.setScalar(1 + STRUCK.swell * strike);
  });
  movers[BIRD].rotation.y = TAU * t;
  movers[CRANK].rotation.x = 2 * TAU * t;
}

export const work: WorkPlan = {
  forward: 0.7,
  phases: [
    bench => {
      bench.addToolRack('music-token', 4, bench.layout.portrait ? { x: note => ZIGZAG[note] } : {});
      for (let peg = 0; peg < PEGS; peg++) bench.addPlace(peg, bench.movers[peg]);
      bench.addActionControl('crank', { words: 'tune' });
    },
    bench => {
      bench.addActionControl('frame', { words: 'save' });
    },
  ],
  motion({ movers, state }) {
    const bird = movers[BIRD];
    const perch = bird.parent!.rotation;
    const ahead = perch.y;
    const wings = SIDES.map(side => bird.getObjectByName(`maker-bird-wing-${side}`)!);
    return {
      notes: state.cells.map(token => NOTES[token % NOTES.length]),
      perform: progress => poseMusicBox(movers, progress),
      idle(elapsed, _, playing) {
        // The perch sways, so that the bird does not jerk when the tune begins to turn it.
        perch.y = ahead + 0.4 * sin(0.55 * elapsed);
        if (playing) return;
        // The bird flutters for a moment every seven seconds.
        const flutter = 0.25 * sin(28 * elapsed) * Math.max(0, sin(0.9 * elapsed)) ** 30;
        wings.forEach((wing, i) => {
          wing.rotation.x = SIDES[i] * flutter;
        });
      },
    };
  },
  transition({ movers, state }, { cells }) {
    const peg = movers[firstChanged(state.cells, cells)];
    return settle(peg?.getObjectByName('music-token'), 'z', 0.45);
  },
};
