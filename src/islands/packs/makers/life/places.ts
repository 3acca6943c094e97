// Where the visitors may come: on the water, on ledges and window sills, under the bench, at the trees.

import { Box3, type Object3D, Vector3 } from 'three';
import { headingVector } from '../../../../activities/ambient/motion';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { GROUND_Y } from '../layout';
import { type MakerSetting, type MakerVisitorKind, placeOf } from '../place';
import { perchFlightPath } from './paths';
import type { VisitSite } from './visitors';

const { atan2, PI, sign } = Math;

const CANAL_Y = -0.03;
/** Behind this lies the basin of a lock. */
const BASIN_Z = -4.2;

export interface VisitPlace {
  site: VisitSite;
  /** Where its feet are while it stays: all must be in view, and the first tells how near the place is. */
  checks: Vector3[];
}

/** Everything that the finder of places looks at. */
export interface Ground {
  kind: MakerKind;
  setting: MakerSetting;
  world: Object3D;
  solids: readonly Box3[];
}

const at = (x: number, y: number, z: number) => new Vector3(x, y, z);

/** What flying birds keep clear of. */
export const SOLIDS: Readonly<Record<MakerSetting, readonly string[]>> = {
  water: [
    'harbour-cottage',
    'harbour-tree',
    'harbour-lighthouse',
    'harbour-moored-boat',
    'harbour-side-dock',
    'harbour-dock-pile',
    'maker-workbench',
  ],
  studio: [
    'studio-wall',
    'studio-side-wall',
    'studio-window-frame',
    'studio-window-sill',
    'studio-side-shelf',
    'studio-yarn-rack',
    'studio-table',
    'studio-hanging-cloth',
    'studio-plant',
    'maker-workbench',
  ],
  yard: [
    'toy-yard-tree',
    'toy-yard-shelter',
    'toy-yard-bench',
    'toy-yard-fence',
    'toy-yard-fence-top',
    'toy-yard-pole',
    'toy-yard-crate',
    'maker-workbench',
  ],
  garden: ['maker-garden-tree', 'maker-shed', 'maker-side-shelf', 'maker-workbench'],
};

export function solidBoxes(world: Object3D, setting: MakerSetting): Box3[] {
  world.updateWorldMatrix(true, true);
  return SOLIDS[setting]
    .flatMap(name => objectsNamed(world, name))
    .map(thing => new Box3().setFromObject(thing))
    .filter(box => !box.isEmpty());
}

export const makerWaterLevel = (kind: MakerKind, z: number): number =>
  (z < BASIN_Z && placeOf(kind).basinY) || CANAL_Y;

/** The edge of the bench that is nearest to the child. */
function benchFront(world: Object3D): number {
  const [bench] = objectsNamed(world, 'maker-workbench');
  return bench ? new Box3().setFromObject(bench).max.z : 5;
}

export const visitPlaces = (visitor: MakerVisitorKind, ground: Ground): VisitPlace[] =>
  PLACES[visitor](ground);

const PONDS = [
  [-1, -10.8],
  [1.2, -10.2],
  [0.2, -11.6],
  [2, -13.6],
  [-0.6, -15],
  [-2.1, -8.6],
  [2.1, -9.1],
] as const;
/** Where large boats do not sail. */
const NEAR_PONDS = [
  [-1.2, -6.3],
  [1.2, -6.7],
  [0, -7.6],
] as const;

const QUAY_LEDGES = [
  [-4.55, -1.2, -3.4],
  [4.6, -0.8, -3.2],
  [-4.4, -8.4, -10.2],
  [4.45, -9, -11],
  [-4.35, -12.4, -14.4],
  [4.4, -13, -15],
] as const;
const WINDOWS = [-6, -2, 2, 6];

const PLACES: Readonly<Record<MakerVisitorKind, (ground: Ground) => VisitPlace[]>> = {
  duck({ kind, world }) {
    const front = benchFront(world);
    const afloat = (x: number, z: number) => at(x, makerWaterLevel(kind, z), z);
    const ends = placeOf(kind).sails ? PONDS : [...PONDS, ...NEAR_PONDS];
    const paths = [
      ...ends.map(([x, z]) => [afloat(0.3 * x - 0.2, z - 7), afloat(0.7 * x, z - 3.2), afloat(x, z)]),
      ...[-1.2, 1].map(x => [
        at(x, -0.03, front - 1.4),
        at(x + 0.15, -0.03, front + 0.8),
        at(x + 0.55 * sign(x), -0.03, front + 1.7),
      ]),
    ];
    return paths.map(path => ({ site: { kind: 'duck', path }, checks: [path[2]] }));
  },

  pigeon(ground) {
    const front = benchFront(ground.world);
    return ledges(ground, front).flatMap(([from, to]) => {
      const near = from.z > front;
      const approach = near
        ? at(from.x + 3.5 * sign(from.x), from.y + 2.6, from.z + 0.6)
        : at(0.55 * from.x, from.y + 3.4, from.z - 4.5);
      const arrive = perchFlightPath(approach, from, { boxes: ground.solids, radius: 0.3 });
      if (!arrive) return [];
      return [
        { site: { kind: 'pigeon', from, to, arrive, scale: near ? 1.15 : undefined }, checks: [from, to] },
      ];
    });
  },

  cat({ setting }) {
    if (setting === 'studio')
      return WINDOWS.flatMap(window =>
        SIDES.map(side => {
          const seat = at(window + 0.62 * side, 2.94, -6.42);
          const x = window + 0.64 * side;
          const enter = [
            at(x, 1.7, -8.3),
            at(x, 2.9, -7.7),
            at(x, 3.62, -7.05),
            at((x + seat.x) / 2, 3.35, -6.6),
            seat,
          ];
          return catPlace(enter, seat.x > 0 ? PI : 0);
        }),
      );
    if (setting !== 'garden') return [];
    return SIDES.map(side => {
      const seat = at(6.05 * side, 3.18, -3.3);
      const enter = [
        at(13 * side, GROUND_Y, -3.6),
        at(10.4 * side, GROUND_Y, -3.4),
        at(8.6 * side, 1.6, -3.3),
        at(7.4 * side, 3.45, -3.3),
        seat,
      ];
      return catPlace(enter, side > 0 ? PI : 0);
    });
  },

  mouse({ setting, world }) {
    const front = benchFront(world);
    const floor = setting === 'yard' ? GROUND_Y : 0;
    const underBench = [-1.7, 1.5].map((x): VisitPlace => {
      const hole = at(x, floor, front - 0.35);
      return { site: { kind: 'mouse', hole, heading: -PI / 2 }, checks: [at(x, 0, front + 0.3)] };
    });
    const holes = ['studio-mouse-hole', 'toy-yard-mouse-gap'].flatMap(name => objectsNamed(world, name));
    return [
      ...underBench,
      ...holes.map((thing): VisitPlace => {
        const hole = thing.getWorldPosition(new Vector3());
        const out = at(1, 0, 0).transformDirection(thing.matrixWorld);
        const heading = atan2(-out.z, out.x);
        const check = hole.clone().addScaledVector(headingVector(heading), 0.6);
        return { site: { kind: 'mouse', hole, heading }, checks: [check] };
      }),
    ];
  },

  squirrel: ({ world }) =>
    objectsNamed(world, 'toy-yard-tree').map(({ position, scale: { x: size } }) => {
      const base = position.clone();
      const sit = at(base.x + 0.55 * size, GROUND_Y, base.z + 0.45 * size + 0.35);
      const site = { trunk: 0.24 * size, taper: 0.1 / 2.1, top: base.y + 1.5 * size, scale: 1.85 };
      return { site: { kind: 'squirrel', base, sit, ...site }, checks: [sit] };
    }),
};

/** Its face must show, too. */
function catPlace(enter: Vector3[], heading: number): VisitPlace {
  const seat = enter[enter.length - 1];
  const face = seat.clone().addScaledVector(headingVector(heading), 0.45);
  return { site: { kind: 'cat', enter, heading }, checks: [seat, face] };
}

/** Each with its ends; a pigeon lands on the first. */
function ledges({ setting, world }: Ground, front: number): (readonly [from: Vector3, to: Vector3])[] {
  if (setting === 'water') return QUAY_LEDGES.map(([x, from, to]) => [at(x, 0.81, from), at(x, 0.81, to)]);
  if (setting === 'garden')
    return SIDES.flatMap(side => [
      [at(2.6 * side, GROUND_Y, -4.55), at(3.7 * side, GROUND_Y, -4.55)],
      [at(3.6 * side, GROUND_Y, -4.55), at(4.7 * side, GROUND_Y, -4.55)],
      [at(0.7 * side, GROUND_Y, front + 0.3), at(1.7 * side, GROUND_Y, front + 0.45)],
    ]);
  if (setting !== 'yard') return [];
  const along = (x: number, y: number, z: number, half: number) =>
    [at(x - half, y, z), at(x + half, y, z)] as const;
  return [
    ...objectsNamed(world, 'toy-yard-bench').map(({ position: { x, z } }) => along(x, 1.4, z - 0.25, 0.62)),
    ...objectsNamed(world, 'toy-yard-fence-top')
      .map(rail => new Box3().setFromObject(rail))
      .map(box => ({ top: box.max.y, middle: box.getCenter(new Vector3()) }))
      .filter(({ middle }) => Math.abs(middle.x) < 7)
      .map(({ top, middle: { x, z } }) => along(x, top, z, 0.55)),
  ];
}
