// The things that make the parrots sing: a bowl with the sign of a loudspeaker plays the tune, and a drum with a note
// lets the choir perform.

import { Group, type Object3D } from 'three';
import { ball, type Point, rodBetween, tubeAlong, turned } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const { PI } = Math;

export function listeningBowl(kit: JungleKit): Group {
  const { c } = kit;
  const bowl = new Group();
  bowl.add(kit.bowl(0x5fa79c, 0.38));
  const sign = roundSign(kit, bowl, [0, 0.52, 0.02], 0.47);
  sign.name = 'listen-sign';
  c.box(sign, 0x2f7f86, -0.21, 0, 0.06, 0.13, 0.16, 0.06, 0.02);
  const horn = c.cone(sign, 0x2f7f86, -0.1, 0, 0.06, 0.17, 0.24);
  horn.rotation.z = PI / 2;
  horn.scale.z = 0.3;
  for (const radius of [0.13, 0.23]) soundArc(kit, sign, radius);
  withoutShadows(kit.merge(sign));
  return bowl;
}

/** A round sign that leans back, since the child looks from above. */
function roundSign({ c }: JungleKit, parent: Object3D, [x, y, z]: Point, radius: number): Group {
  const sign = c.group(parent, x, y, z);
  sign.rotation.x = -0.35;
  c.cylinder(sign, 0xe0a65a, 0, 0, -0.03, radius, radius, 0.08).rotation.x = PI / 2;
  c.cylinder(sign, 0xfff3d9, 0, 0, 0, 0.87 * radius, 0.87 * radius, 0.08).rotation.x = PI / 2;
  return sign;
}

/** A sound wave, as an arc that opens away from the loudspeaker. */
function soundArc({ c }: JungleKit, sign: Object3D, radius: number): void {
  const points = [-0.8, -0.4, 0, 0.4, 0.8].map(
    (angle): Point => [0.03 + radius * Math.cos(angle), radius * Math.sin(angle), 0.06],
  );
  for (let k = 1; k < points.length; k++) rodBetween(c, sign, 0xe2734f, points[k - 1], points[k], 0.026);
  for (const point of points) ball(c, sign, 0xe2734f, point, 0.026);
}

/** The drum's sign hangs in front of it. On top it would hide the parrot behind. */
export function noteDrum(kit: JungleKit): Group {
  const drum = new Group();
  drum.add(kit.token('note', 1));
  const sign = roundSign(kit, drum, [0, 0.06, 0.42], 0.4);
  const note = musicalNote(kit, 0x6b5aa8);
  note.position.set(-0.02, -0.14, 0.08);
  note.scale.setScalar(1.25);
  sign.add(note);
  return kit.merge(drum);
}

/** A turned post with a leafy vine around it. Its top is at this point, and carries these things. */
export function pedestal(kit: JungleKit, root: Object3D, [x, top, z]: Point, ...things: Group[]): Group {
  const { c } = kit;
  const pedestal = c.group(root, x, 0, z);
  const outline = [
    [0.38, 0],
    [0.36, 0.1],
    [0.17, 0.22],
    [0.13, 0.5 * top],
    [0.17, top - 0.24],
    [0.42, top - 0.1],
    [0.42, top],
    [0, top],
  ] as const;
  turned(c, pedestal, 0xa97c52, outline);
  c.cylinder(pedestal, 0xe0bd86, 0, top, 0, 0.36, 0.36, 0.015);
  const vine = Array.from({ length: 13 }, (_, k): Point => {
    const [angle, height] = [0.9 * k, 0.2 + ((top - 0.45) * k) / 12];
    return [0.18 * Math.cos(angle), height, 0.18 * Math.sin(angle)];
  });
  tubeAlong(c, pedestal, 0x5d9450, vine, 0.022, 30, 5);
  vine.forEach(([vineX, height, vineZ], k) => {
    const leaf = ball(
      c,
      pedestal,
      k % 2 ? 0x6fae4f : 0x86c154,
      [1.35 * vineX, height, 1.35 * vineZ],
      0.09,
      0.05,
      0.07,
      { far: true },
    );
    leaf.rotation.z = k % 2 ? 0.5 : -0.5;
  });
  kit.merge(pedestal);
  for (const thing of things) thing.position.y = top;
  return pedestal.add(...things);
}

/** Two notes under one beam, 0.36 high. */
function musicalNote(kit: JungleKit, colour: number): Group {
  const { c } = kit;
  const note = new Group();
  for (const x of [-0.13, 0.1]) {
    ball(c, note, colour, [x, 0, 0], 0.075, 0.055, 0.045).rotation.z = 0.35;
    rodBetween(c, note, colour, [x + 0.06, 0.02, 0], [x + 0.06, 0.3 + 0.12 * x, 0], 0.018);
  }
  rodBetween(c, note, colour, [-0.08, 0.28, 0], [0.17, 0.315, 0], 0.035);
  return withoutShadows(kit.merge(note));
}
