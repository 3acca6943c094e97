// Shows the makers' games. The address names what to show, and of which games:
// makers&kind=boat,loom&height=480       the games at their start, in a wide and a tall picture
// makers&kind=boat&phases                the same in every phase, and finished; &perform=0.5 halfway through the show
// makers&kind=boat&visitor=duck          the same with a visitor
// makers&show=workpieces&kind=boat       the workpiece alone in every phase, finished, and as its island shows it
// makers&show=visitors                   the five animals in moments of their visits
// makers&show=pieces                     all loose pieces in their variants, marks, a bird and a cog wheel

import { Box3, type Object3D, Vector3 } from 'three';
import { ActivityStage } from '../../src/activities/ActivityStage';
import { ambientShapeKit } from '../../src/activities/ambient/shapeKit';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { makerHelpMove } from '../../src/islands/packs/makers/help';
import { MAKER_KINDS, type MakerKind } from '../../src/islands/packs/makers/kinds';
import { MakerLife } from '../../src/islands/packs/makers/life';
import {
  createMakerVisitor,
  type MakerVisitorKind,
  type VisitSite,
} from '../../src/islands/packs/makers/life/visitors';
import {
  cogWheel,
  makerBird,
  makerPiece,
  PIECE_KINDS,
  shapeMark,
} from '../../src/islands/packs/makers/pieces';
import {
  applyMakerAction,
  type MakerState,
  makerHint,
  newMakerState,
} from '../../src/islands/packs/makers/rules';
import { buildMakerSetting } from '../../src/islands/packs/makers/setting';
import { buildMakerWork, type MakerWork } from '../../src/islands/packs/makers/workbench';
import { makerWorkpiece } from '../../src/islands/packs/makers/workpiece';
import { createMeshKit } from '../../src/world/kit/meshKit';
import { keepPicture } from './keepPicture';

const FRAME = 1 / 60;
const at = (x: number, y: number, z: number) => new Vector3(x, y, z);
const materials = createMeshKit();
const shapes = ambientShapeKit({ material: materials.material } as Parameters<typeof ambientShapeKit>[0]);
const query = new URLSearchParams(location.search);
const height = Number(query.get('height') ?? 330);
const round = Number(query.get('round') ?? 0);
const kinds = (query.get('kind')?.split(',') ?? MAKER_KINDS) as MakerKind[];

/** The last state of every phase, in which all its work shows. */
function phasesOf(kind: MakerKind): MakerState[] {
  const states = [newMakerState(kind, round)];
  for (let state = states[0]; !state.done; ) {
    const { pick, action } = makerHint(state);
    const after = applyMakerAction(
      pick === undefined ? state : applyMakerAction(state, { type: 'pick', i: pick }),
      action,
    );
    if (after.done || after.phase > state.phase) states.push(state, after);
    state = after;
  }
  return states.filter((state, i) => states.indexOf(state) === i);
}

const newStage = (width: number, sky: number) =>
  new ActivityStage(Math.round(width), height, document.body, sky, () => false);

function showGame(kind: MakerKind): void {
  for (const shape of [16 / 9, 844 / 390, 390 / 844]) {
    const stage = newStage(height * shape, 0xffffff);
    const { world } = buildMakerSetting(stage, kind);
    const visitor = query.get('visitor');
    const states = query.has('phases') ? phasesOf(kind) : [newMakerState(kind, round)];
    for (const state of states) {
      const work = buildMakerWork(stage, state);
      if (query.has('perform')) work.perform?.(Number(query.get('perform')));
      if (visitor) invite(stage, world, kind, work, visitor as MakerVisitorKind);
      if (!makerHelpMove(work.inputs, state)) console.log(`No help in phase ${state.phase}`);
      keepPicture(stage, kind);
      stage.remove(work.root);
    }
    stage.dispose();
  }
}

function invite(
  stage: ActivityStage,
  world: Object3D,
  kind: MakerKind,
  work: MakerWork,
  visitor: MakerVisitorKind,
): void {
  const life = new MakerLife(stage, world, kind, {
    voice: () => undefined,
    calm: () => false,
    playing: () => false,
    taken: () => work.inputs.map(({ object }) => ({ corners: [stage.project(object)], r: 35 })),
    hero: () => work.hero,
  });
  if (!life.force(visitor)) console.log(`No place for the ${visitor}`);
  for (let time = 0; time < 9; time += FRAME) life.update(FRAME);
}

type Model = (parent: Object3D) => void;

/** Shows models side by side, each as large as its place allows. */
function showModels(models: readonly Model[], across: number): void {
  for (let from = 0; from < models.length; from += across) {
    const stage = newStage((height * across) / 1.3, 0xdfe9dc);
    stage.setPerspective({ position: [0, 3.4, 8.5], target: [0, 0, 0], fov: 8, shadowSpan: across });
    models.slice(from, from + across).forEach((build, i) => {
      const place = stage.worldGroup();
      build(place);
      const room = new Box3().setFromObject(place);
      const scale = 0.95 / Math.max(...room.getSize(new Vector3()).toArray());
      place.scale.setScalar(scale);
      place.position.copy(room.getCenter(new Vector3()).multiplyScalar(-scale));
      place.position.x += i - (across - 1) / 2;
    });
    keepPicture(stage, 'models');
    stage.dispose();
  }
}

/** For each animal its place, when it is tapped, and the moments to show, in seconds. */
const VISITS: Readonly<Record<string, { site: VisitSite; tap: number; moments: readonly number[] }>> = {
  cat: {
    site: { kind: 'cat', enter: [at(-1.5, 0, 0), at(0, 0, 0)], heading: -0.6 },
    tap: 6,
    moments: [2, 4.5, 6.4, 9],
  },
  mouse: { site: { kind: 'mouse', hole: at(-0.5, 0, 0), heading: -0.5 }, tap: 3, moments: [0.5, 2, 3.3, 5] },
  pigeon: {
    site: { kind: 'pigeon', from: at(-0.2, 0, 0), to: at(0.5, 0, 0), arrive: [at(-1, 1, 0), at(-0.2, 0, 0)] },
    tap: 9,
    moments: [0.8, 2, 5, 5.4],
  },
  squirrel: {
    site: { kind: 'squirrel', base: at(-0.3, 0, -0.6), trunk: 0.24, taper: 0.05, top: 1.5, sit: at(0, 0, 0) },
    tap: 4,
    moments: [1, 3, 4.5, 5.3],
  },
  duck: { site: { kind: 'duck', path: [at(-2, 0, 0.5), at(0, 0, 0)] }, tap: 5, moments: [2.5, 4, 5.4, 6.8] },
};

const visits: Model[] = Object.entries(VISITS).flatMap(([kind, { site, tap, moments }]) =>
  moments.map(moment => parent => {
    const visitor = createMakerVisitor(
      kind as MakerVisitorKind,
      shapes,
      parent,
      new VisitorVoice(() => undefined),
    );
    visitor.begin(site);
    for (let time = 0; time < moment; time += FRAME) {
      if (time >= tap) visitor.tap();
      visitor.step(FRAME, false);
    }
  }),
);

const kit = createMeshKit();
if (query.get('show') === 'pieces')
  showModels(
    [
      ...PIECE_KINDS.flatMap(kind =>
        [0, 1, 2].map(i => (parent: Object3D) => makerPiece(kit, parent, kind, i)),
      ),
      ...[0, 1, 2].map(i => (parent: Object3D) => shapeMark(kit, parent, i, 0x4d6771, 0.8)),
      parent => makerBird(kit, parent),
      parent => cogWheel(kit, parent),
      parent => makerPiece(kit, parent, 'unknown'),
    ],
    6,
  );
else if (query.get('show') === 'visitors') showModels(visits, 4);
else if (query.get('show') === 'workpieces')
  for (const kind of kinds)
    showModels(
      [...phasesOf(kind), undefined].map(state => parent => makerWorkpiece(kit, parent, kind, state)),
      4,
    );
else kinds.forEach(showGame);
