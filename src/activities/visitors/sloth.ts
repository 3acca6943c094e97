// A sloth that climbs in along a branch, hangs there, and when tapped waves and yawns. Its root is on the branch; it
// hangs below and looks along its +z.

import { Group, type Mesh } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { SIDES } from '../../world/kit/shapes';
import {
  fadeablePaints,
  passing,
  progress,
  type Visitor,
  type VisitorRig,
  type VisitorRigKit,
  visitorRig,
} from './rigKit';

const STRIDE = 0.5;
const SHOULDER = { x: 0.16, y: -0.36 };
const LID = { open: 0.001, shut: 0.022 };
/** Its arms, which must be seen, or it would seem to hang by its head. */
const ARMS = { down: 0.14, radius: 0.3 };

const { PI, sin } = Math;

export const sloth: Visitor = {
  seconds: { arrive: 3.6, react: 3.8, leave: 3.6 },
  build: buildSloth,
  way(spot, { room }) {
    const middle = spot.at.clone();
    middle.y -= ARMS.down * spot.scale;
    return room.hides({ middle, radius: ARMS.radius * spot.scale }) ? undefined : spot;
  },
};

function buildSloth(kit: VisitorRigKit): VisitorRig {
  const { paint, cover, fade } = fadeablePaints();
  const fur = paint(0x9b7d5c);
  const pale = paint(0xd8c2a0);
  const ivory = paint(0xefe3c8);
  const patch = paint(0x5d4636);
  const black = paint(0x1d1816);
  const red = paint(0x6b3a35);

  const root = new Group();
  const body = kit.group(root);
  kit.sphere(body, fur, 0, -0.66, 0, 0.27, 0.34, 0.22);
  kit.sphere(body, pale, 0, -0.72, 0.06, 0.2, 0.25, 0.18);

  const arms = SIDES.map(side => {
    const arm = kit.group(body, side * SHOULDER.x, SHOULDER.y, 0);
    kit.sphere(arm, fur, 0, -0.04, 0, 0.085);
    kit.limb(arm, fur, [0, -0.03, 0], [side * 0.12, 0.3, 0], 0.07);
    kit.sphere(arm, fur, side * 0.12, 0.31, 0, 0.075);
    for (const finger of [-1, 0, 1]) {
      const claw = kit.part(
        arm,
        kit.cone,
        ivory,
        side * 0.12 + finger * 0.045,
        0.36,
        0.08,
        0.019,
        0.13,
        0.019,
      );
      claw.rotation.x = -0.25;
    }
    return arm;
  });
  for (const side of SIDES) {
    kit.limb(body, fur, [side * 0.13, -0.88, 0.02], [side * 0.2, -1.02, 0.12], 0.075);
    kit.sphere(body, fur, side * 0.2, -1.03, 0.14, 0.08, 0.075, 0.1);
    for (const toe of [-1, 0, 1]) {
      const claw = kit.part(body, kit.cone, ivory, side * 0.2 + toe * 0.035, -1.04, 0.25, 0.016, 0.08, 0.016);
      claw.rotation.x = PI / 2;
    }
  }

  const head = kit.group(body, 0, -0.4, 0.1);
  kit.sphere(head, fur, 0, 0, 0.02, 0.22, 0.2, 0.18);
  kit.sphere(head, pale, 0, -0.02, 0.08, 0.19, 0.165, 0.145);
  const eyes: Group[] = [];
  const lashes: Group[] = [];
  const lids: Mesh[] = [];
  for (const side of SIDES) {
    const mask = kit.sphere(head, patch, side * 0.088, -0.005, 0.185, 0.07, 0.045, 0.03);
    mask.rotation.set(0, side * 0.45, side * -0.45);
    const eye = kit.group(head, side * 0.08, 0.002, 0.208);
    kit.sphere(eye, black, 0, 0, 0, 0.03, 0.032, 0.02);
    kit.sphere(eye, ivory, 0.008, 0.012, 0.018, 0.009);
    eyes.push(eye);
    lids.push(kit.sphere(head, patch, side * 0.08, 0, 0.206, 0.034, LID.open, 0.02));
    const lash = kit.group(head, side * 0.08, 0.012, 0.2);
    kit.smile(lash, black, [0, 0, 0], [0.04, 0.04, 0.034], {
      width: 0.9,
      height: -0.6,
      lift: 0.5,
      thickness: 0.006,
    });
    lashes.push(lash);
  }
  kit.sphere(head, black, 0, -0.035, 0.226, 0.034, 0.024, 0.02);
  const mouth = kit.sphere(head, red, 0, -0.085, 0.21, 0.04, 0.012, 0.015);
  kit.smile(head, red, [0, -0.02, 0.08], [0.191, 0.166, 0.146], { width: 0.5, height: -0.42, lift: 0.16 });
  kit.join(root, [mouth, ...lids]);
  cover(root);

  function blink(shut: boolean): void {
    for (const lid of lids) lid.scale.y = shut ? LID.shut : LID.open;
    for (const eye of eyes) eye.visible = !shut;
    for (const lash of lashes) lash.visible = shut;
  }

  function yawn(wide: number): void {
    mouth.scale.set(0.04 + 0.035 * wide, 0.012 + 0.075 * wide, 0.015);
    mouth.position.y = -0.085 - 0.04 * wide;
  }

  return visitorRig({
    root,
    center: kit.group(root, 0, -0.6, 0),
    radius: 0.55,
    cues: [
      [0.3, 392, 0.18, 'sine'],
      [0.7, 349, 0.18, 'sine'],
      [1.9, 247, 0.5, 'triangle'],
      [2.35, 220, 0.55, 'triangle'],
      [2.85, 185, 0.6, 'triangle'],
    ],
    pose(request, spot) {
      const { phase, t, age, reduced } = request;
      const clock = reduced ? 0 : age;
      const reacting = phase === 'react';
      const q = reduced ? 2.4 : t;
      const wave = reacting ? ease(q / 0.5) * (1 - ease((q - 1.5) / 0.4)) : 0;
      const tired = reacting ? sin(clamp01((q - 1.8) / 1.7) * PI) : 0;
      const { walked, opacity } = passing(request, 0.45, 0.4);
      const climbing = phase === 'arrive' || phase === 'leave';
      const swing = climbing && !reduced ? sin(3 * PI * progress(request)) : 0;
      root.position.copy(spot.at).addScaledVector(spot.along, walked * STRIDE * root.scale.x);

      body.rotation.z = sin(0.8 * clock) * 0.07 * (reacting ? 0.4 : 1);
      const look = reacting ? (reduced ? 0 : sin(0.6 * q) * 0.2) : sin(0.35 * clock) * 0.35;
      head.rotation.set(-0.45 * tired, look, 0);
      const [holding, waving] = arms;
      holding.rotation.z = 0.18 * swing;
      waving.rotation.set(wave * (1.6 + (reduced ? 0 : sin(2.2 * t) * 0.35)), 0, -0.18 * swing);

      blink(reacting ? tired > 0.3 : phase === 'stay' && clock % 5.2 > 4.75);
      yawn(tired);
      fade(root, opacity);
    },
  });
}
