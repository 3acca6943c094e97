// A mole that throws up a mound and pops out of it, looks about, and sneezes when tapped. It looks along its +z.

import { Group } from 'three';
import { ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import type { Phase } from '../guests/Guest';
import type { PoseRequest } from '../guests/TimedGuest';
import {
  pop,
  progress,
  standing,
  type Visitor,
  type VisitorRig,
  type VisitorRigKit,
  visitorRig,
} from './rigKit';

const FUR = 0x4d4044;
const PINK = 0xe8a0a4;
const NOSTRIL = 0x9c5a60;
const CRUMB = 0xc8b49a;
const IVORY = 0xf6efe2;
const CRUMBS = 6;
const DEPTH = 0.62;
const EYE = { open: 0.016, shut: 0.002 };
/** When it sneezes and when it ducks, in seconds after the tap. */
const SNEEZE = 0.95;
const DUCK = 1.35;

const { PI, sin, cos, abs, max } = Math;

export const mole: Visitor = {
  seconds: { arrive: 1.1, react: 2, leave: 0.7 },
  build: buildMole,
  walks: true,
  way: (spot, terrain) => standing(spot, terrain),
};

function buildMole(kit: VisitorRigKit): VisitorRig {
  const root = new Group();
  const mound = kit.group(root);
  kit.sphere(mound, 0x7b5a3d, 0, 0, 0, 0.42, 0.16, 0.42);
  kit.sphere(mound, 0x2f241d, 0, 0.135, 0.02, 0.23, 0.03, 0.21);
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 2 * PI + 0.5;
    const size = 0.07 + 0.02 * (i % 3);
    kit.sphere(mound, 0x8d6a48, 0.33 * cos(angle), 0.075, 0.33 * sin(angle), size, 0.7 * size, size);
  }

  const mole = kit.group(root);
  kit.sphere(mole, FUR, 0, 0.12, 0.05, 0.17, 0.22, 0.14);
  kit.sphere(mole, CRUMB, 0, 0.1, 0.09, 0.12, 0.17, 0.115);
  const head = kit.group(mole, 0, 0.28, 0.06);
  kit.sphere(head, FUR, 0, 0.02, 0, 0.165, 0.15, 0.145);
  const snout = kit.group(head, 0, -0.02, 0.13);
  kit.sphere(snout, PINK, 0, 0, 0.03, 0.062, 0.05, 0.07);
  for (const side of SIDES) kit.sphere(snout, NOSTRIL, side * 0.022, 0.008, 0.092, 0.011, 0.013, 0.01);
  kit.smile(head, PINK, [0, 0.02, 0], [0.166, 0.151, 0.146], { width: 0.75, height: -0.6, lift: 0.4 });
  const eyes = SIDES.map(side => {
    kit.sphere(head, IVORY, side * 0.078, 0.045, 0.112, 0.034, 0.036, 0.022);
    return kit.sphere(head, 0x15110f, side * 0.076, 0.045, 0.13, 0.018, EYE.open, 0.012);
  });
  const paws = SIDES.map(side => {
    const paw = kit.group(mole, side * 0.15, 0.12, 0.16);
    kit.sphere(paw, PINK, 0, 0.03, 0.02, 0.06, 0.03, 0.055);
    for (const finger of [-1, 0, 1]) {
      const claw = kit.part(paw, kit.cone, IVORY, finger * 0.032, 0.027, 0.085, 0.013, 0.06, 0.013);
      claw.rotation.set(PI / 2, 0, 0);
    }
    return paw;
  });
  const crumbs = Array.from({ length: CRUMBS }, () => kit.sphere(root, CRUMB, 0, 0, 0, 0.03));
  kit.join(root, [...eyes, ...crumbs]);

  function fling(part: number): void {
    crumbs.forEach((crumb, i) => {
      crumb.visible = part >= 0 && part < 1;
      const angle = (i / CRUMBS - 0.5) * 1.6;
      crumb.position.set(
        sin(angle) * 0.5 * part,
        0.3 + 0.15 * sin(PI * part) + 0.05 * (i % 2),
        0.25 + cos(angle) * 0.45 * part,
      );
      crumb.scale.setScalar(0.03 + 0.04 * part);
    });
  }

  function blink(shut: boolean): void {
    for (const eye of eyes) eye.scale.y = shut ? EYE.shut : EYE.open;
  }

  function lookAbout(clock: number, phase: Phase): void {
    head.rotation.set(0, sin(0.9 * clock) * 0.5 * (sin(0.31 * clock) <= 0 ? 0.3 : 1), 0);
    snout.scale.setScalar(1 + max(0, sin(7 * clock)) * 0.12);
    blink(phase === 'stay' && clock % 3.4 > 3.25);
  }

  function sneeze(q: number): void {
    head.rotation.set(nod(q), 0, 0);
    snout.scale.setScalar(1 + (q > 0.45 && q < SNEEZE ? abs(sin(20 * q)) * 0.25 : 0));
    blink(q < 0.12 || (q > 0.2 && q < 0.32));
  }

  return visitorRig({
    root,
    center: kit.group(root, 0, 0.22, 0.06),
    radius: 0.4,
    cues: [
      [0.05, 880, 0.05, 'sine'],
      [0.25, 880, 0.05, 'sine'],
      [0.55, 520, 0.1, 'sine'],
      [0.78, 620, 0.1, 'sine'],
      [1, 180, 0.14, 'square'],
      [1.06, 150, 0.12, 'triangle'],
      [1.5, 300, 0.08, 'sine'],
    ],
    pose(request) {
      const { phase, t, age, reduced } = request;
      const clock = reduced ? 0 : age;
      const reacting = phase === 'react';
      const q = reacting ? (reduced ? 1.05 : t) : 0;

      const { heap, out } = digging(request, q);
      mound.scale.setScalar(max(0.001, heap));
      mound.visible = heap >= 0.01;
      mole.visible = out > 0.02;
      mole.position.y = -DEPTH * (1 - out);

      if (reacting) sneeze(q);
      else lookAbout(clock, phase);
      paws.forEach((paw, i) => {
        paw.rotation.z = phase === 'stay' && !reduced ? SIDES[i] * sin(2 * clock + i) * 0.15 : 0;
      });
      fling(reacting && !reduced ? (q - SNEEZE) / 0.6 : -1);
    },
  });
}

/** How much of the mound is thrown up, and how far the mole is out of it. */
function digging(request: PoseRequest, q: number): { heap: number; out: number } {
  const p = progress(request);
  switch (request.phase) {
    case 'arrive':
      return { heap: ease(p / 0.4), out: pop((p - 0.3) / 0.7) };
    case 'react':
      return { heap: 1, out: 1 - ease((q - DUCK) / 0.35) };
    case 'leave':
      return { heap: 1 - ease((p - 0.45) / 0.55), out: request.startled ? 0 : 1 - ease(p / 0.6) };
    default:
      return { heap: 1, out: 1 };
  }
}

/** The head tips back to draw breath, and forward in the sneeze. */
function nod(q: number): number {
  return q < SNEEZE ? -0.35 * ease((q - 0.4) / 0.5) : 0.3 * (1 - ease((q - 1.05) / 0.3));
}
