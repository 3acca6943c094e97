// Details for the animals of the games, which the child sees from near: a glint in the eyes, cheeks, a smile, and the
// small marks of their kind. The animals on the map do without.

import type { Group, Mesh, Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { Species } from '../config';
import type { AnimalRig } from '../kit';

/**
 * Adds small balls and tubes to animals that are already built, with one function for each
 * species. Most marks become children of the head, trunk, beak or wings, in that part's own
 * coordinates, so they follow when it turns. Where an entry checks for a part, it does so before
 * adding anything, so no animal is left half decorated. The butterfly's entry also moves the eyes
 * it finds, so these must exist before it runs.
 */
const { PI, cos, sin } = Math;

export const EYE_COLOUR = 0x3e505b;

type Charm = (c: MeshKit, animal: Group, rig: AnimalRig) => void;

function smile(c: MeshKit, head: Object3D, colour: number, [x, y, z]: Point, width: number): void {
  // A parabola through five points: the middle hangs 0.45 of the width below the corners, and the
  // corners bend back by a quarter of it to follow the round face. A width of 0.075 gives 0.034
  // and 0.019.
  const curve = [-1, -0.5, 0, 0.5, 1].map(
    (part): Point => [x + part * width, y - 0.45 * width * (1 - part * part), z - 0.25 * width * part * part],
  );
  tubeAlong(c, head, colour, curve, 0.013, 10, 5);
}

function bothSides(c: MeshKit, head: Object3D, colour: number, [x, y, z]: Point, size: Point): void {
  // The position is given for one side, and only x is mirrored.
  for (const side of SIDES) ball(c, head, colour, [x * side, y, z], ...size);
}

export const CHARMS: Readonly<Record<Species, Charm>> = {
  elephant(c, animal, { head, trunk }) {
    if (!head || !trunk) return;
    for (const side of SIDES) {
      const inner = ball(c, head, 0xe0b3b5, [0.51 * side, 0.11, -0.005], 0.235, 0.29, 0.05);
      inner.rotation.y = 0.4 * side;
      ball(c, head, 0x2e404c, [0.185 * side, 0.17, 0.395], 0.064, 0.078, 0.05);
      // The shift of 0.022 is not multiplied by the side, so both glints sit on the same side of
      // their eyes, as under one light.
      ball(c, head, 0xffffff, [0.185 * side + 0.022, 0.2, 0.437], 0.022);
      ball(c, head, 0xa9b6c2, [0.185 * side, 0.275, 0.375], 0.06, 0.018, 0.05);
      ball(c, head, 0xe5a3a5, [0.285 * side, 0.03, 0.355], 0.07, 0.045, 0.03).rotation.y = 0.65 * side;
    }
    // The same number sets the place and, negated, the turn, so the outer tufts spread away from
    // the middle one.
    for (const lean of [-0.5, 0, 0.5])
      ball(c, head, 0x6d7c8a, [0.06 * lean, 0.56, 0.02], 0.022, 0.085, 0.022).rotation.z = -lean;
    for (let fold = 0; fold < 4; fold++) {
      // Each ring lies 0.085 lower and 0.035 further forward than the last, along the trunk. The
      // 0.32 taken off the quarter turn tips the rings to suit that slope.
      const ring = c.torus(trunk, 0x7f909f, 0, -0.08 - 0.085 * fold, 0.02 + 0.035 * fold, 0.117, 0.011);
      ring.rotation.x = PI / 2 - 0.32;
    }
    ball(c, animal, 0x5d6b78, [0, 0.56, -1.01], 0.06, 0.11, 0.06);
  },
  monkey(c, animal, { head }) {
    if (!head) return;
    bothSides(c, head, 0xe9a08f, [0.2, -0.03, 0.235], [0.045, 0.03, 0.03]);
    smile(c, head, 0x7d5a48, [0, -0.08, 0.345], 0.075);
    for (const lean of [-0.6, 0, 0.6])
      ball(c, head, 0x9c7447, [0.07 * lean, 0.36, 0.02], 0.03, 0.08, 0.03).rotation.z = -lean;
    ball(c, animal, 0xf1dcb9, [0, 0.47, 0.3], 0.05, 0.05, 0.03);
  },
  parrot(c, _animal, { head, wings }) {
    if (!head) return;
    birdFace(c, head);
    for (const [k, lean] of [-0.45, 0, 0.45].entries())
      ball(
        c,
        head,
        [0xf2c14e, 0xf08f5f, 0xf2c14e][k],
        [0.09 * lean, 0.3, -0.02],
        0.035,
        0.11,
        0.03,
      ).rotation.z = -lean;
    feathers(c, wings, [0xf2c14e, 0x5aa7c4]);
  },
  toucan(c, animal, { head, wings, beak }) {
    if (!head || !beak) return;
    birdFace(c, head);
    for (const side of SIDES) ball(c, head, 0x6fc3d6, [0.12 * side, 0.06, 0.17], 0.1, 0.1, 0.07);
    ball(c, animal, 0x354448, [0, 0.45, 0.16], 0.26, 0.33, 0.21);
    ball(c, animal, 0xffdf7e, [0, 0.76, 0.15], 0.2, 0.17, 0.15);
    // The two balls added below are children of the beak, so this stretches them too: the upper
    // one's length radius of 0.22 becomes 0.242.
    beak.scale.set(1.4, 1.35, 1.1);
    beak.rotation.x = 0.1;
    ball(c, beak, 0xf4cf62, [0, 0.055, 0.2], 0.06, 0.06, 0.22);
    ball(c, beak, 0xd9683f, [0, -0.055, 0.2], 0.07, 0.05, 0.2);
    feathers(c, wings, [0x46585d, 0x2a383b]);
  },
  butterfly(c, animal, { wings }) {
    SIDES.forEach((side, index) => {
      // Wings are found by index, so the rig must list them in the order of SIDES. Nothing here
      // checks that both exist.
      const wing = wings[index];
      ball(c, wing, 0xfff0cf, [0.5 * side, 0.32, 0.02], 0.11, 0.09, 0.025);
      const feeler = [
        [0.04, 0.9, 0],
        [0.12, 1.06, 0.02],
        [0.23, 1.12, 0.03],
      ].map(([x, y, z]): Point => [x * side, y, z]);
      tubeAlong(c, animal, 0x574650, feeler, 0.014, 6, 5);
      // The knob sits on the feeler's last point, so it follows if the curve is changed.
      ball(c, animal, 0xe58a5a, feeler[2], 0.035);
    });
    ball(c, animal, 0x6a5662, [0, 0.8, 0], 0.18, 0.165, 0.14);
    ball(c, animal, 0xffe2ba, [0, 0.775, 0.06], 0.14, 0.12, 0.1);
    bothSides(c, animal, 0xf0a293, [0.095, 0.735, 0.125], [0.03, 0.022, 0.02]);
    smile(c, animal, 0x8a5a4c, [0, 0.735, 0.165], 0.04);
    // Eyes are known by their material alone, compared as an object. They must be direct children
    // of the animal, not yet merged, and the kit must hand out the same material for the same
    // colour.
    for (const eye of animal.children)
      if ((eye as Mesh).material === c.material(EYE_COLOUR)) {
        // The sign keeps each eye on its own side. The new place lies at the surface of the face
        // ball added above, which would otherwise cover eyes set further back.
        eye.position.set(Math.sign(eye.position.x) * 0.058, 0.8, 0.145);
        eye.scale.setScalar(0.034);
      }
  },
};

function birdFace(c: MeshKit, head: Object3D): void {
  for (const side of SIDES) {
    ball(c, head, 0xffffff, [0.13 * side + 0.012, 0.082, 0.29], 0.013);
    ball(c, head, 0xf2a39a, [0.19 * side, -0.045, 0.175], 0.045, 0.032, 0.03).rotation.y = 0.7 * side;
  }
}

/** Three long feathers at the end of each wing. */
function feathers(c: MeshKit, wings: readonly Group[], colours: readonly number[]): void {
  SIDES.forEach((side, index) => {
    for (let k = 0; k < 3; k++) {
      // The cosine and sine only make the row uneven: x is 0.075, 0.066 and 0.047 times the side.
      // The feathers stand 0.09 apart in z, and the middle one takes the second colour.
      const at: Point = [0.055 * side + 0.02 * side * cos(k), -0.36 - 0.02 * sin(k), 0.09 * (k - 1)];
      ball(c, wings[index], colours[k % 2], at, 0.035, 0.16, 0.055, { far: true }).rotation.z = 0.15 * side;
    }
  });
}
