// Shows every surprise visitor in every phase of its visit, in an activity's light, with a row for each animal and a
// column for each moment. &kind=mole shows one animal large, &phase=react only one phase, &reduced the visits with calm
// motion.

import { Group, Vector3 } from 'three';
import { ActivityStage } from '../../src/activities/ActivityStage';
import { VISITOR_RIGS, type VisitorKind } from '../../src/activities/visitors/kinds';
import { VisitorRigKit } from '../../src/activities/visitors/rigKit';
import { keepPicture } from './keepPicture';

const MOMENTS = [
  ['arrive', 0.15],
  ['arrive', 0.7],
  ['stay', 0.1],
  ['stay', 0.47],
  ['react', 0.15],
  ['react', 0.35],
  ['react', 0.53],
  ['react', 0.75],
  ['leave', 0.3],
  ['leave', 0.7],
] as const;
const STAY_SECONDS = 12;

const query = new URLSearchParams(location.search);
const kinds = Object.keys(VISITOR_RIGS) as VisitorKind[];
const wanted = kinds.filter(kind => !query.has('kind') || query.get('kind') === kind);
const phase = query.get('phase');
const moments = phase
  ? Array.from({ length: 10 }, (_, i) => [phase as 'react', (i + 0.5) / 10] as const)
  : MOMENTS;
const alone = wanted.length === 1;
const columns = alone ? 5 : moments.length;
const rows = alone ? Math.ceil(moments.length / columns) : wanted.length;
const CELL = alone ? { width: 1.5, height: 1.9 } : { width: 2, height: 1.9 };

const stage = new ActivityStage(innerWidth, innerHeight, document.body, 0xbfe3e0);
const width = columns * CELL.width;
const height = rows * CELL.height;
const distance = Math.max(height, (width * innerHeight) / innerWidth) / 2 / Math.tan((14 * Math.PI) / 180);
stage.setPerspective({
  fov: 28,
  position: [0, 0.34 * distance, distance],
  target: [0, 0, 0],
  shadowSpan: width / 1.8,
});

wanted.forEach((kind, row) => {
  moments.forEach(([moment, part], index) => {
    const line = alone ? Math.floor(index / columns) : row;
    const cell = new Group();
    cell.position.set(
      ((index % columns) - (columns - 1) / 2) * CELL.width,
      ((rows - 1) / 2 - line) * CELL.height - 0.3,
      0,
    );
    stage.root.add(cell);
    const hangs = kind === 'sloth';
    if (hangs) stage.cylinder(cell, 0x8a6a4c, 0, 1, 0, 0.07, 0.07, CELL.width - 0.2).rotation.z = Math.PI / 2;
    else if (kind !== 'puffer') stage.box(cell, 0xe6d3a8, 0, -0.1, 0, CELL.width - 0.1, 0.2, 1.1, 0.05);
    const rig = VISITOR_RIGS[kind].build(new VisitorRigKit(colour => stage.material(colour)));
    cell.add(rig.root);
    const along = new Vector3(1, 0, 0);
    const at = new Vector3(0, hangs ? 1 : kind === 'puffer' ? 0.4 : 0, 0);
    const swims = kind === 'puffer' && { from: at.clone().setX(-1.1), to: at.clone().setX(1.1) };
    const spot = { kind, at, along, ...swims };
    rig.place(spot);
    const d = moment === 'stay' ? STAY_SECONDS : VISITOR_RIGS[kind].seconds[moment];
    const request = { d, reduced: query.has('reduced'), startled: false, age: 1.3 * index + part * d };
    rig.pose({ ...request, phase: 'stay', t: 0 }, spot);
    const now = { ...request, phase: moment, t: part * d };
    rig.begin?.(spot, now);
    rig.pose(now, spot);
  });
});

keepPicture(stage, wanted.join(' '));
stage.dispose();
