// The piano: its body, and the thirteen keys on their hinges. It faces +z, where the child is.

import { CylinderGeometry, type Group, type Mesh, type Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, plank, ring, taperedRod } from '../../world/kit/drawn';
import { roundedBoxGeometry } from '../../world/kit/roundedBox';
import { SIDES, TAU } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { glowing } from './glow';
import { WORKSHOP_PALETTE } from './palette';
import { BLACK_KEYS, fairyOfNote, WHITE_KEYS } from './rules';

const WOOD = {
  body: 0x9c6c56,
  lid: 0xa97862,
  bed: 0x694d44,
  panel: 0xc4917a,
  felt: 0xb5525a,
  brass: 0xe9c06a,
};
const PITCH = 1.2;
const FIRST = -4.8;
const WHITE = { hinge: [2.66, 0.63], size: [1.145, 0.19, 2.54], rest: 0xfff4dc, active: 0xffcf67 } as const;
const BLACK = { hinge: [2.91, 0.6], size: [0.684, 0.28, 1.52], rest: 0x443a42, active: 0xad8b9f } as const;
/** For each black key, the number of the white key to its right. */
const BLACK_PLACES = [1, 2, 4, 5, 6];
const PRESSED = { angle: 0.075, rate: 25 };

/** Ladybirds land on the lid: its top must be 4.41 high. */
export function pianoBody(stage: ActivityStage, piano: Object3D): void {
  const { body, lid, bed, panel, felt, brass } = WOOD;
  plank(stage, piano, body, [0, 2.35, -0.3], [11.2, 3.6, 1.7], 0.12);
  plank(stage, piano, lid, [0, 4.25, 0.2], [11.6, 0.32, 2.55], 0.1);
  plank(stage, piano, bed, [0, 2.16, 1.95], [10.9, 0.4, 2.8], 0.08);
  plank(stage, piano, body, [0, 2.27, 3.36], [11.2, 0.62, 0.3], 0.1);
  plank(stage, piano, felt, [0, 2.82, 0.55], [9.65, 0.16, 0.1], 0.03);
  for (const side of SIDES) {
    plank(stage, piano, body, [5.22 * side, 2.55, 1.95], [0.76, 1, 2.9], 0.16);
    taperedRod(stage, piano, body, [5.05 * side, 2, 3.05], [5.05 * side, 0.42, 3.05], 0.26, 0.17);
    ball(stage, piano, brass, [5.05 * side, 0.32, 3.05], 0.24);
    taperedRod(stage, piano, body, [5.05 * side, 0.8, -0.5], [5.05 * side, 0.1, -0.5], 0.2);
  }
  for (const x of [-3.4, 0, 3.4]) {
    plank(stage, piano, panel, [x, 3.42, 0.56], [3, 0.86, 0.12], 0.05);
    ring(stage, piano, brass, [x, 3.36, 0.64], 0.2, 0.035).rotation.x = 0;
  }
  plank(stage, piano, bed, [0, 0.5, 0.75], [2.6, 0.3, 0.5], 0.08);
  for (const x of [-0.6, 0, 0.6]) plank(stage, piano, brass, [x, 0.36, 1.25], [0.3, 0.09, 0.75], 0.04);
}

export class PianoKeys {
  readonly meshes: Mesh[] = [];
  readonly pivots: Group[] = [];
  readonly held = new Set<number>();
  hintedNote: number | null = null;

  constructor(
    private readonly stage: ActivityStage,
    piano: Object3D,
  ) {
    for (const { active } of [WHITE, BLACK]) glowing(stage, active, 0.25);
    WHITE_KEYS.forEach((note, index) => {
      this.add(piano, note, FIRST + (index + 0.5) * PITCH, WHITE);
      const fairy = fairyOfNote(note);
      if (fairy >= 0) dots(stage, this.pivots[note], WORKSHOP_PALETTE[fairy]);
    });
    BLACK_KEYS.forEach((note, index) => {
      this.add(piano, note, FIRST + BLACK_PLACES[index] * PITCH, BLACK);
      const [w, h, d] = BLACK.size;
      const top = plank(
        stage,
        this.pivots[note],
        0x5c5059,
        [0, h / 2, d / 2],
        [w - 0.2, 0.05, d - 0.24],
        0.02,
      );
      top.castShadow = false;
    });
  }

  press(note: number, down: boolean): void {
    if (down) this.held.add(note);
    else this.held.delete(note);
    this.paintKey(note);
  }

  /** Marks the key that the child should play, or none. */
  hint(note: number | null): void {
    this.hintedNote = note;
    for (const each of this.meshes.keys()) this.paintKey(each);
  }

  /** The keys sink and rise softly. */
  animate(step: number, calm: boolean): void {
    const part = calm ? 1 : 1 - Math.exp(-PRESSED.rate * step);
    this.pivots.forEach(({ rotation }, note) => {
      rotation.x += ((this.held.has(note) ? PRESSED.angle : 0) - rotation.x) * part;
    });
  }

  private add(piano: Object3D, note: number, x: number, { hinge, size, rest }: typeof WHITE | typeof BLACK) {
    const [w, h, d] = size;
    const pivot = addGroup(piano, x, ...hinge);
    this.pivots[note] = pivot;
    const shape = roundedBoxGeometry(w, h, d, 0.06, 'coarse');
    this.meshes[note] = this.stage.mesh(pivot, rest, shape, 0, 0, d / 2);
  }

  private paintKey(note: number): void {
    const { rest, active } = (WHITE_KEYS as readonly number[]).includes(note) ? WHITE : BLACK;
    const lit = this.held.has(note) || note === this.hintedNote;
    this.meshes[note].material = this.stage.material(lit ? active : rest);
  }
}

/** The mark of a fairy's key: a little flower in her colour. */
function dots(stage: ActivityStage, pivot: Group, colour: number): void {
  const mark = addGroup(pivot, 0, WHITE.size[1] / 2, 2);
  const dot = (tint: number, x: number, z: number, radius: number) =>
    stage.mesh(mark, tint, new CylinderGeometry(radius, radius, 0.03, 14), x, 0.005, z);
  for (let petal = 0; petal < 4; petal++) {
    const angle = (petal * TAU) / 4 + TAU / 8;
    dot(colour, 0.19 * Math.cos(angle), 0.19 * Math.sin(angle), 0.15);
  }
  dot(WOOD.brass, 0, 0, 0.1).position.y = 0.02;
  mergeStaticMeshes(stage, mark);
  mark.traverse(part => {
    part.castShadow = false;
  });
}
