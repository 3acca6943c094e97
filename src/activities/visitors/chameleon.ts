// A chameleon that walks out of its camouflage, and when tapped runs through the colours and catches a fly with its
// tongue. It looks along its +x and stands on its +y side.

import { CatmullRomCurve3, Color, Group, TubeGeometry, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import type { PoseRequest } from '../guests/TimedGuest';
import {
  fadeablePaints,
  passing,
  progress,
  type Visitor,
  type VisitorRig,
  type VisitorRigKit,
  visitorRig,
} from './rigKit';

const SKIN = new Color(0x6fae4f);
const CAMOUFLAGE = new Color(0x4f7c45);
const CREAM = 0xf2e3a6;
const STRIDE = 0.35;
const TONGUE = 0.62;
const TAIL = [
  [-0.26, 0.26],
  [-0.45, 0.22],
  [-0.58, 0.1],
  [-0.55, -0.02],
  [-0.45, 0],
  [-0.43, 0.08],
  [-0.5, 0.1],
] as const;

const { PI, sin, cos, min, max } = Math;

export const chameleon: Visitor = {
  seconds: { arrive: 2.4, react: 2.9, leave: 2.4 },
  build: buildChameleon,
};

function buildChameleon(kit: VisitorRigKit): VisitorRig {
  const { paint, cover, fade } = fadeablePaints();
  const skin = paint(SKIN.getHex());
  const dark = paint(0x1f2a22);
  const cream = paint(CREAM);
  const pink = paint(0xe0718d);

  const root = new Group();
  const body = kit.group(root);
  kit.sphere(body, skin, 0, 0.24, 0, 0.3, 0.17, 0.14);
  kit.sphere(body, cream, 0.02, 0.185, 0, 0.26, 0.14, 0.138);
  for (let i = 0; i < 6; i++) {
    const x = 0.2 - 0.08 * i;
    kit.sphere(body, skin, x, 0.24 + 0.17 * Math.sqrt(1 - (x / 0.3) ** 2), 0, 0.042, 0.036, 0.022);
  }

  const head = kit.group(body, 0.3, 0.27, 0);
  kit.sphere(head, skin, 0.03, 0, 0, 0.18, 0.13, 0.125);
  const casque = kit.part(head, kit.cone, skin, -0.06, 0.13, 0, 0.1, 0.2, 0.07);
  casque.rotation.z = 0.6;
  const smile = kit.smile(head, cream, [0.03, 0, 0], [0.126, 0.131, 0.181], {
    width: 1.25,
    height: -0.42,
    lift: 0.3,
    thickness: 0.011,
  });
  smile.rotation.y = PI / 2;
  const eyes = SIDES.map(side => {
    const eye = kit.group(head, 0.07, 0.045, side * 0.095);
    kit.sphere(eye, skin, 0, 0, 0, 0.075);
    kit.sphere(eye, cream, 0, 0, side * 0.036, 0.052, 0.052, 0.046);
    kit.sphere(eye, dark, 0, 0, side * 0.06, 0.034, 0.034, 0.028);
    kit.sphere(eye, cream, 0.012, 0.014, side * 0.083, 0.01);
    return eye;
  });

  const legs = [0.14, -0.14].flatMap(x =>
    SIDES.map(side => {
      const leg = kit.group(body, x, 0.18, side * 0.1);
      const knee = [x > 0 ? -0.04 : 0.04, -0.07, side * 0.07] as const;
      const foot = [0, -0.165, side * 0.05] as const;
      kit.limb(leg, skin, [0, 0, 0], knee, 0.036);
      kit.sphere(leg, skin, ...knee, 0.036);
      kit.limb(leg, skin, knee, foot, 0.028);
      kit.sphere(leg, skin, foot[0] + 0.015, foot[1], foot[2], 0.05, 0.025, 0.034);
      return leg;
    }),
  );

  const [[tailX, tailY]] = TAIL;
  const tail = kit.group(body, tailX, tailY, 0);
  const curl = new CatmullRomCurve3(TAIL.map(([x, y]) => new Vector3(x - tailX, y - tailY, 0)));
  kit.part(tail, new TubeGeometry(curl, 28, 0.035, 6), skin, 0, 0, 0, 1);
  const tip = curl.getPoint(1);
  kit.sphere(tail, skin, tip.x, tip.y, 0, 0.035);

  const tongue = kit.group(head, 0.2, -0.04, 0);
  const rod = kit.limb(tongue, pink, [0, 0, 0], [1, 0, 0], 0.018);
  const tongueTip = kit.sphere(tongue, pink, 1, 0, 0, 0.04);
  tongue.visible = false;

  const fly = kit.group(root);
  kit.sphere(fly, 0x3a3a40, 0, 0, 0, 0.042, 0.034, 0.034);
  const wings = SIDES.map(side => {
    const wing = kit.group(fly, 0, 0.025, side * 0.01);
    kit.sphere(wing, 0xe8f2f4, -0.01, 0.01, side * 0.045, 0.026, 0.006, 0.045);
    return wing;
  });
  fly.visible = false;
  kit.join(root, [rod, tongueTip]);
  cover(root);

  function catchFly(q: number, reduced: boolean): void {
    const reach = reduced ? 0.8 : q < 1.42 ? clamp01((q - 1.3) / 0.12) : clamp01((1.6 - q) / 0.18);
    tongue.visible = reach > 0;
    const length = max(0.01, TONGUE * reach);
    tongue.scale.x = length;
    tongueTip.scale.x = tongueTip.scale.y / length;

    fly.visible = !reduced && q > 0.55 && q < 1.6;
    if (!fly.visible) return;
    const loose = 1 - min(1, (q - 0.55) / 0.75);
    fly.position.set(
      1.12 + 0.4 * cos(9 * q) * loose - TONGUE * clamp01((q - 1.42) / 0.18),
      0.23 + 0.2 * sin(13 * q) * loose,
      0.18 * sin(7 * q) * loose,
    );
    wings.forEach((wing, i) => {
      wing.rotation.x = SIDES[i] * sin(90 * q) * 0.6;
    });
  }

  return visitorRig({
    root,
    center: kit.group(root, 0.05, 0.25, 0),
    radius: 0.42,
    cues: [
      [0.1, 523, 0.09, 'sine'],
      [0.3, 659, 0.09, 'sine'],
      [0.5, 784, 0.09, 'sine'],
      [0.7, 988, 0.09, 'sine'],
      [0.9, 1175, 0.1, 'sine'],
      [1.35, 660, 0.06, 'triangle'],
      [1.47, 330, 0.08, 'triangle'],
      [1.8, 196, 0.14, 'sine'],
    ],
    pose(request, spot) {
      const { phase, age, reduced } = request;
      const clock = reduced ? 0 : age;
      const q = phase === 'react' ? (reduced ? 1.45 : request.t) : 0;
      const { walked, opacity } = passing(request, 0.6, 0.35);
      root.position.copy(spot.at).addScaledVector(spot.along, walked * STRIDE * root.scale.x);

      const breath = phase === 'stay' ? sin(1.1 * clock) * 0.012 : 0;
      const gulp = q > 1.6 && q < 2 ? sin(((q - 1.6) / 0.4) * PI) * 0.08 : 0;
      body.scale.setScalar(1 + breath + gulp);
      catchFly(q, reduced && phase === 'react');

      const walking = !reduced && (phase === 'arrive' || phase === 'leave');
      legs.forEach((leg, i) => {
        leg.rotation.z = walking ? sin(5 * age + (i * PI) / 2) * 0.35 : 0;
      });
      eyes.forEach((eye, i) => {
        if (phase === 'react') eye.rotation.set(0, q < 1.3 ? SIDES[i] * 0.5 : 0, 0);
        else eye.rotation.set(sin(0.9 * clock + 2 * i) * 0.3, sin(0.7 * clock + 1.3 * i) * 0.6, 0);
      });
      tail.rotation.z = sin(0.8 * clock) * 0.08;
      colourAt(skin.color, request, clock, q);
      fade(root, opacity);
    },
  });
}

function colourAt(colour: Color, request: PoseRequest, clock: number, q: number): void {
  const p = progress(request);
  if (request.phase === 'arrive') {
    colour.lerpColors(CAMOUFLAGE, SKIN, ease((p - 0.3) / 0.7));
  } else if (request.phase === 'leave') {
    colour.lerpColors(SKIN, CAMOUFLAGE, ease(p / 0.6));
  } else if (request.phase === 'stay') {
    colour.copy(SKIN).offsetHSL(sin(0.4 * clock) * 0.02, 0, 0);
  } else {
    const hue = q < 1.25 ? (0.28 + 0.85 * q) % 1 : 0.28 + 0.7 * (1 - ease((q - 1.25) / 0.9));
    colour.setHSL(hue, 0.62, 0.55).lerp(SKIN, ease((q - 1.9) / 0.8));
  }
}
