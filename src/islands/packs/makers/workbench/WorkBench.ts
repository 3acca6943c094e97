// The tools to set out a work: loose pieces in trays, places on the workpiece, controls beside it, and cards that show
// a pattern. Everything that can be touched becomes an input of the scene.

import { type Group, MeshBasicMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { CaptionIcon } from '../../../../activities/actionCaption';
import { stands } from '../../../../activities/kits/contactShadows';
import type { Point } from '../../../../world/kit/drawn';
import { createMeshKit } from '../../../../world/kit/meshKit';
import { middleOf } from '../../../../world/kit/middleOf';
import { isMesh, withoutShadows } from '../../../../world/kit/shapes';
import type { MakerWord } from '../content';
import { BENCH_Y, type MakerLayout, makerLayout } from '../layout';
import { MAKER_COLORS, makerPiece, placeBottomAt, shapeMark } from '../pieces';
import { placeOf } from '../place';
import { answersTo, applyMakerAction, type MakerAction, type MakerState, makerHint } from '../rules';
import { type ControlKind, makerControl } from './controls';
import type { MakerInput } from './work';

/** The colour of trays, pads, boards and cards. */
export const WORK_TRAY_COLOR = 0xbd956b;
/** The colour of outlines, arrows and the insets of pads. */
export const WORK_CREAM = 0xf4e4bd;
/** The colour of the part of a pattern that is done already. */
export const WORK_DONE_GREY = 0xd4cfb8;
const CHOSEN_COLOR = 0xf1ce78;

const TOOL_RADIUS = 0.45;
const CONTROL_SCALE = 1.3;
const CONTROL_Z = 2.2;
const DOT = 0.6;

/** The size of pieces in their trays. Small ones are larger there than on the work. */
const RACK_SCALES: Readonly<Record<string, number>> = {
  'robot-button': 2.7,
  'music-token': 2.5,
  'loom-tassel': 1.6,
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
  /** The move of this place. By default it takes a piece or an answer ("place"). */
  means?: MakerAction;
  /** Whether a small board marks the empty place. */
  pad?: boolean;
  /** How much room around the place also counts, in the frame of the workpiece. */
  room?: number;
}

interface RackOptions {
  /** Whether a piece is on the work already, so that its tray is empty. */
  used?(index: number): boolean;
  decorate?(piece: Group, index: number): void;
  /** Called for each empty tray. */
  empty?(tray: Object3D, index: number): void;
  scale?: number;
  /** The radius of a piece in its tray, if it is a large one. */
  radius?(index: number): number;
  /** The x of each piece, if the pieces are not evenly spaced. */
  x?(index: number): number;
  /** Whether the pieces are tools, which come home from their work. */
  comesHome?: boolean;
}

interface ControlOptions extends InputOptions {
  index?: number;
  means?: MakerAction;
  x?: number;
  z?: number;
}

export class WorkBench {
  /** Builds all parts of the work. */
  readonly kit = createMeshKit();
  readonly layout: MakerLayout;
  /** Holds the whole work. Things beside the workpiece are placed in its frame. */
  readonly root: Group;
  readonly inputs: MakerInput[] = [];
  /** The workpiece. Places on it are in its frame. */
  hero!: Object3D;
  movers: Object3D[] = [];
  /** Things that show the child what is wanted, or what a move has done. Captions keep clear of them. */
  readonly signs: Object3D[] = [];
  private inHand = 0;
  /** Whether the next move brings something to the work. */
  private readonly isMissing: boolean;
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
    this.isMissing = makerHint(state).action.type === 'place';
    this.root = stage.worldGroup();
    this.mark = this.kit.torus(this.root, CHOSEN_COLOR, 0, 0.04, 0, 0.45, 0.025);
    this.mark.rotation.x = Math.PI / 2;
    this.mark.name = 'in-hand';
    this.mark.visible = false;
  }

  /** Moves the workpiece forward, where it is larger. It still stands on its support when its place is scaled later. */
  bringNearer(z: number, scale = this.layout.heroScale): void {
    const place = this.hero.parent!;
    place.position.set(0, this.layout.supportY, z);
    place.scale.setScalar(scale);
    placeBottomAt(this.hero, this.layout.supportY);
  }

  /** Adds a thing that can be touched. The suffix is the end of its name, such as "tool-0", "target-2" or "act-0". */
  addInput(suffix: string, object: Object3D, means: MakerAction, options: InputOptions = {}): MakerInput {
    const { state, inputs } = this;
    const isPiece = means.type === 'pick';
    const answers = means.type === 'place' ? answersTo(state, means) : [];
    const isWrong = applyMakerAction(state, means).mistakes > state.mistakes;
    const bench = this;
    const input: MakerInput = {
      name: `g-${state.kind}-${suffix}`,
      object,
      means,
      radius: 0.4,
      button: means.type === 'undo' || means.type === 'again',
      toy: means.type === 'undo',
      // The child may have taken another piece in hand by now.
      get last() {
        return means.type === 'place' ? answers[bench.inHand] === 'wrong' : isWrong;
      },
      loose: () => isPiece,
      // A tap on a place brings it the piece in hand from its tray, as long as pieces are missing: what is on the work is
      // only changed by a piece that is taken anew. Without any loose pieces a place is a button.
      works: () =>
        !isPiece &&
        (means.type !== 'place' ||
          (this.isMissing && this.trays.has(this.inHand) && answers[this.inHand] === 'right') ||
          !inputs.some(isLoosePiece)),
      takes: ({ type, i = 0 }) => (type === 'pick' ? answers[i] : undefined),
      ...options,
    };
    inputs.push(input);
    return input;
  }

  /** Adds a place on the workpiece, with some room around it. */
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

  /** Adds a part of the workpiece as a place. */
  addPlace(index: number, part: Object3D, options: InputOptions = {}): MakerInput {
    return this.addInput(`target-${index}`, part, { type: 'place', i: index }, options);
  }

  /** Adds the work itself, which can be tapped, too. */
  addCreation(work: Object3D, radius: number, words: MakerWord): MakerInput {
    return this.addInput('creation', work, { type: 'act' }, { creation: true, radius, words });
  }

  /** Adds the loose pieces, each in a tray. */
  addToolRack(pieceKind: string, count: number, options: RackOptions = {}): void {
    const { kit, state, layout } = this;
    const { used, decorate, empty, scale = RACK_SCALES[pieceKind] ?? RACK_SCALE, comesHome } = options;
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
      this.addInput(`tool-${i}`, piece, { type: 'pick', i }, { radius, comesHome });
      this.trays.set(i, slot);
    }
    this.takeInHand(state.selected);
  }

  /** Takes a piece in hand, and marks its tray. */
  takeInHand(piece: number): void {
    const { mark, trays } = this;
    this.inHand = piece;
    mark.visible = trays.has(piece);
    trays.get(piece)?.add(mark);
  }

  /** Adds a place that shows the missing piece as a pale picture of itself. */
  addGhost(place: number, pieceKind: string, index: number, [x, y, z]: Point, also?: Object3D[]): Group {
    const ghost = makerPiece(this.kit, this.hero, pieceKind, index);
    ghost.position.set(x, y, z);
    ghost.traverse(part => {
      if (isMesh(part)) part.material = this.ghostly;
    });
    this.addPlace(place, ghost, { ghost: true, also });
    return withoutShadows(ghost);
  }

  addPaintRack(scale?: number): void {
    this.addToolRack('paint', 3, { scale, comesHome: true });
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

  /**
   * Adds a control beside the work. Until all is done, it means the work, too. By default it stands on the right, "undo" on the
   * left.
   */
  addActionControl(kind: ControlKind, options: ControlOptions = {}): MakerInput {
    const { root, hero, state, layout } = this;
    const { index = 0, means = { type: 'act', i: index }, z = CONTROL_Z, ...input } = options;
    const { fillsBench, withoutTools } = placeOf(state.kind);
    // Where no tools lie, a garden's controls stand lower in the picture: farther out, the help button would cover them.
    const isNear = fillsBench || (layout.garden && withoutTools);
    const side = layout.portrait ? 1.9 : isNear ? 2.9 : 4.6;
    const { x = kind === 'undo' ? -side : side } = options;
    const place = this.kit.group(root, x, BENCH_Y + 0.01, z);
    const colour = MAKER_COLORS[(index + 1) % MAKER_COLORS.length];
    const { object, ...control } = this.standControl(kind, place, colour, CONTROL_SCALE);
    return this.addInput(`act-${index}`, object, means, {
      also: state.done ? [] : [hero],
      ...control,
      ...input,
    });
  }

  /** Builds a control at any place. Returns the options for `addInput`; without an input it is only decoration. */
  standControl(kind: ControlKind, place: Object3D, colour: number, scale: number) {
    const control = makerControl(this.kit, place, kind, colour);
    control.object.scale.setScalar(scale);
    const [words, gesture] = CONTROL_WORDS[kind];
    return { ...control, words, gesture, radius: 0.5 * scale };
  }

  addUndoControl(options: ControlOptions = {}): MakerInput {
    return this.addActionControl('undo', { index: 1, means: { type: 'undo' }, words: 'undo', ...options });
  }

  /** A card that shows colours in a row, each with the mark of this number; -1 is no mark. */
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
  const { x } = tray.worldToLocal(middleOf(piece));
  piece.position.x -= x;
}
