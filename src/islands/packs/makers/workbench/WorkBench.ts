// What every work is set out with: loose pieces in a row of trays, places on the workpiece, controls beside it, and
// cards that show what is wanted. Whatever can be touched becomes an input of the scene.

import { Box3, type Group, MeshBasicMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { CaptionIcon } from '../../../../activities/actionCaption';
import { stands } from '../../../../activities/kits/contactShadows';
import type { Point } from '../../../../world/kit/drawn';
import { createMeshKit } from '../../../../world/kit/meshKit';
import { isMesh, withoutShadows } from '../../../../world/kit/shapes';
import type { MakerWord } from '../content';
import { BENCH_Y, type MakerLayout, makerLayout } from '../layout';
import { MAKER_COLORS, makerPiece, placeBottomAt, shapeMark } from '../pieces';
import { placeOf } from '../place';
import { answersTo, applyMakerAction, type MakerAction, type MakerState } from '../rules';
import { type ControlKind, makerControl } from './controls';
import type { MakerInput } from './work';

/** Trays, pads, boards and cards. */
export const WORK_TRAY_COLOR = 0xbd956b;
/** Outlines, arrows and the insets of pads. */
export const WORK_CREAM = 0xf4e4bd;
/** What of a pattern is done already. */
export const WORK_DONE_GREY = 0xd4cfb8;
const CHOSEN_COLOR = 0xf1ce78;

const TOOL_RADIUS = 0.45;
const CONTROL_SCALE = 1.3;
const CONTROL_Z = 2.2;
const DOT = 0.6;

/** Small pieces are shown larger than they are on the work. */
const RACK_SCALES: Readonly<Record<string, number>> = {
  puzzlepart: 1.05,
  'robot-button': 2.7,
  'music-token': 2.5,
  'loom-tassel': 1.6,
  'kite-ribbon': 1.8,
  boatpart: 0.9,
};
const RACK_SCALE = 0.7;

const CONTROL_WORDS: Readonly<Record<ControlKind, readonly [words: MakerWord, gesture: CaptionIcon]>> = {
  crank: ['turn', 'turn'],
  lever: ['mix', 'pull'],
  play: ['check', 'tap'],
  frame: ['hang', 'tap'],
  replay: ['again', 'again'],
  undo: ['undo', 'undo'],
};

type InputOptions = Partial<Omit<MakerInput, 'name' | 'object' | 'means'>>;

interface TargetOptions extends InputOptions {
  /** Puts a piece or an answer there unless it is told otherwise. */
  means?: MakerAction;
  /** A board that marks an empty place. */
  pad?: boolean;
  /** In the frame of the workpiece. */
  room?: number;
}

interface RackOptions {
  /** Whether a piece is on the work already: its tray is empty. */
  used?(index: number): boolean;
  decorate?(piece: Group, index: number): void;
  /** For what lies in an empty tray's place. */
  empty?(tray: Object3D, index: number): void;
  scale?: number;
  /** Of a piece as it lies there, if it is a large one. */
  radius?(index: number): number;
  /** Where the pieces lie from left to right, where they are not evenly spaced. */
  x?(index: number): number;
}

interface ControlOptions extends InputOptions {
  index?: number;
  means?: MakerAction;
  x?: number;
  z?: number;
}

export class WorkBench {
  /** Makes everything of the work. */
  readonly kit = createMeshKit();
  readonly layout: MakerLayout;
  /** In front of the workpiece, unscaled. */
  readonly root: Group;
  readonly inputs: MakerInput[] = [];
  /** The workpiece: places on it are in its frame. */
  hero!: Object3D;
  movers: Object3D[] = [];
  /** What tells the child what is wanted, or shows what a move has done: no caption hides it. */
  readonly signs: Object3D[] = [];
  private inHand = 0;
  private readonly trays = new Map<number, Group>();
  private readonly mark: Object3D;
  private readonly ghostly = new MeshBasicMaterial({
    color: WORK_CREAM,
    transparent: true,
    opacity: 0.4,
    depthWrite: false,
  });

  constructor(
    stage: ActivityStage,
    readonly state: MakerState,
  ) {
    this.layout = makerLayout(stage.W / stage.H, state.kind);
    this.root = stage.worldGroup();
    this.mark = this.kit.torus(this.root, CHOSEN_COLOR, 0, 0.04, 0, 0.45, 0.025);
    this.mark.rotation.x = Math.PI / 2;
    this.mark.name = 'in-hand';
    this.mark.visible = false;
  }

  /** For a work that would be small where the others stand. It keeps its footing however its place is scaled later. */
  bringNearer(z: number, scale = this.layout.heroScale): void {
    const place = this.hero.parent!;
    place.position.set(0, this.layout.supportY, z);
    place.scale.setScalar(scale);
    placeBottomAt(this.hero, this.layout.supportY);
  }

  /** The suffix tells the inputs of a work apart: "tool-0", "target-2", "act-0". */
  addInput(suffix: string, object: Object3D, means: MakerAction, options: InputOptions = {}): MakerInput {
    const { state, inputs } = this;
    const isPiece = means.type === 'pick';
    const answers = means.type === 'place' ? answersTo(state, means) : [];
    const isWrong = applyMakerAction(state, means).mistakes > state.mistakes;
    const input: MakerInput = {
      name: `g-${state.kind}-${suffix}`,
      object,
      means,
      radius: 0.4,
      button: means.type === 'undo' || means.type === 'again',
      last: isWrong,
      loose: () => isPiece,
      // A place is pressed for the piece in hand, or is a button where there are no pieces.
      works: () =>
        !isPiece &&
        (means.type !== 'place' || answers[this.inHand] === 'right' || !inputs.some(isLoosePiece)),
      takes: ({ type, i = 0 }) => (type === 'pick' ? answers[i] : undefined),
      ...options,
    };
    inputs.push(input);
    return input;
  }

  /** A place on the workpiece, with some room around it. */
  addTarget(index: number, [x, y, z]: Point, options: TargetOptions = {}): Group {
    const { pad, means = { type: 'place', i: index }, radius = 0.4, room = radius, ...input } = options;
    const target = this.kit.group(this.hero, x, y, z);
    if (pad) {
      this.kit.box(target, WORK_TRAY_COLOR, 0, 0, 0, 0.56, 0.42, 0.08, 0.04);
      this.kit.box(target, WORK_CREAM, 0, 0, 0.045, 0.41, 0.28, 0.025, 0.01);
    }
    const { x: scale } = target.getWorldScale(new Vector3());
    this.addInput(`target-${index}`, target, means, { ...input, radius, room: room * scale });
    return target;
  }

  /** A place that is a part of the workpiece. */
  addPlace(index: number, part: Object3D, options: InputOptions = {}): MakerInput {
    return this.addInput(`target-${index}`, part, { type: 'place', i: index }, options);
  }

  /** The work itself, which can be tapped, too. */
  addCreation(work: Object3D, radius: number, words: MakerWord): MakerInput {
    return this.addInput('creation', work, { type: 'act' }, { creation: true, radius, words });
  }

  /** The loose pieces, each in a tray. */
  addToolRack(pieceKind: string, count: number, options: RackOptions = {}): void {
    const { kit, state, layout } = this;
    const { used, decorate, empty, scale = RACK_SCALES[pieceKind] ?? RACK_SCALE } = options;
    for (let i = 0; i < count; i++) {
      const slot = this.rackSlot(i, count, options.x);
      const tray = stands(kit.box(slot, WORK_TRAY_COLOR, 0, -0.04, 0, 0.95, 0.12, 0.72, 0.05));
      if (used?.(i)) {
        empty?.(tray, i);
        continue;
      }
      const piece = makerPiece(kit, slot, pieceKind, i);
      piece.scale.setScalar(scale);
      decorate?.(piece, i);
      placeBottomAt(piece, layout.toolY + 0.02);
      centre(piece, slot);
      const radius = options.radius?.(i) ?? TOOL_RADIUS;
      this.addInput(`tool-${i}`, piece, { type: 'pick', i }, { radius });
      this.trays.set(i, slot);
    }
    this.takeInHand(state.selected);
  }

  /** Its tray is marked. */
  takeInHand(piece: number): void {
    const { mark, trays } = this;
    this.inHand = piece;
    mark.visible = trays.has(piece);
    trays.get(piece)?.add(mark);
  }

  /** What is still missing on the workpiece, as a pale picture of itself in its place. */
  addGhost(place: number, pieceKind: string, index: number, [x, y, z]: Point): Group {
    const ghost = makerPiece(this.kit, this.hero, pieceKind, index);
    ghost.position.set(x, y, z);
    ghost.traverse(part => {
      if (isMesh(part)) part.material = this.ghostly;
    });
    this.addPlace(place, ghost, { ghost: true });
    return withoutShadows(ghost);
  }

  addPaintRack(): void {
    this.addToolRack('paint', 3);
  }

  private rackSlot(index: number, count: number, xOf?: (index: number) => number): Group {
    const { portrait, toolY, toolZ, toolRows } = this.layout;
    const perRow = portrait ? 3 : 6;
    const row = Math.floor(index / perRow);
    const rows = Math.ceil(count / perRow);
    const inRow = Math.min(perRow, count - row * perRow);
    const x = ((index % perRow) - (inRow - 1) / 2) * (portrait ? 1.25 : 1.35);
    return this.kit.group(this.root, xOf?.(index) ?? x, toolY, rows > 1 ? toolRows[row] : toolZ);
  }

  /** Stands beside the work, on its right unless it is told otherwise. */
  addActionControl(kind: ControlKind, options: ControlOptions = {}): MakerInput {
    const { root, state, layout } = this;
    const { index = 0, means = { type: 'act', i: index }, z = CONTROL_Z, ...input } = options;
    const side = layout.portrait ? 1.9 : placeOf(state.kind).fillsBench ? 2.9 : 4.6;
    const { x = kind === 'undo' ? -side : side } = options;
    const place = this.kit.group(root, x, BENCH_Y + 0.01, z);
    const colour = MAKER_COLORS[(index + 1) % MAKER_COLORS.length];
    const { object, ...control } = this.standControl(kind, place, colour, CONTROL_SCALE);
    return this.addInput(`act-${index}`, object, means, { ...control, ...input });
  }

  /** A control on a place of the work's own, and what its input has to know; without an input it is only seen. */
  standControl(kind: ControlKind, place: Object3D, colour: number, scale: number) {
    const control = makerControl(this.kit, place, kind, colour);
    control.object.scale.setScalar(scale);
    const [words, gesture] = CONTROL_WORDS[kind];
    return { ...control, words, gesture, radius: 0.5 * scale };
  }

  addUndoControl(options: ControlOptions = {}): MakerInput {
    return this.addActionControl('undo', { index: 1, means: { type: 'undo' }, words: 'undo', ...options });
  }

  /** Shows colours in a row; a mark goes with its colour's number, and -1 is none. */
  addPatternCard(
    colours: readonly number[],
    [x, y, z]: Point = [-1.1, 1.5, 0.6],
    marks: readonly number[] = [],
  ): Group {
    const { kit } = this;
    const card = kit.group(this.hero, x, y, z);
    card.name = 'pattern-card';
    this.signs.push(card);
    const middle = ((colours.length - 1) * DOT) / 2;
    kit.box(card, WORK_TRAY_COLOR, middle, 0, -0.12, DOT * colours.length, 0.45, 0.17, 0.06);
    colours.forEach((colour, i) => {
      kit.sphere(card, colour, DOT * i, 0, 0, 0.17, 0.17, 0.06);
      if ((marks[i] ?? -1) >= 0)
        shapeMark(kit, card, marks[i], undefined, 0.15).position.set(DOT * i, 0, 0.065);
    });
    return card;
  }
}

const isLoosePiece = ({ means }: MakerInput) => means.type === 'pick';

/** Puts a piece over the middle of its tray, whatever its origin is. */
function centre(piece: Object3D, tray: Object3D): void {
  const { x } = tray.worldToLocal(new Box3().setFromObject(piece).getCenter(new Vector3()));
  piece.position.x -= x;
}
