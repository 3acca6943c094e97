// The orchard games' living backdrop, the places it offers to a rabbit, a snail and a hummingbird, and their visits.

import { type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { AmbientSpot } from '../../../../activities/ambient/AmbientVisitor';
import { AmbientDirector, type AmbientOptions } from '../../../../activities/ambient/director';
import { flowerPerch, HummingbirdVisitor } from '../../../../activities/ambient/hummingbird';
import { groundHeading } from '../../../../activities/ambient/motion';
import { RabbitVisitor } from '../../../../activities/ambient/rabbit';
import { ambientShapeKit, fuse } from '../../../../activities/ambient/shapeKit';
import { SnailVisitor } from '../../../../activities/ambient/snail';
import { VisitorVoice } from '../../../../activities/ambient/voice';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { withoutShadows } from '../../../../world/kit/shapes';
import type { OrchardKind } from '../kinds';
import { sunlit } from '../scenery/summer';
import { animateOrchard } from './life';
import { ambientBlossoms, ambientBush, ambientPlanter, type GroundPlace } from './plants';

type OrchardVisitorKind = 'rabbit' | 'snail' | 'hummingbird';

export interface AmbientLife {
  spots: Record<OrchardVisitorKind, AmbientSpot[]>;
  visitors: readonly OrchardVisitorKind[];
}

interface OrchardEntry {
  /** `sit` is where the rabbit that hides behind the bush sits down. */
  bushes: readonly { at: GroundPlace; sit: GroundPlace; y?: number }[];
  flowers: readonly { at: GroundPlace; y?: number }[];
  planters: readonly { at: GroundPlace; turn: number }[];
  visitors: readonly [OrchardVisitorKind, OrchardVisitorKind];
}

const FAR_BUSHES: OrchardEntry['bushes'] = [
  { at: [-3.4, -6.6], sit: [-1.7, -5.4] },
  { at: [3.5, -7], sit: [1.2, -5.4] },
];
const LANE_PLANTS: Pick<OrchardEntry, 'flowers' | 'planters'> = {
  flowers: [{ at: [-4, -3.2] }, { at: [4, -2.6] }],
  planters: [
    { at: [-2.9, -4.5], turn: 0.12 },
    { at: [3, -4.2], turn: -0.12 },
  ],
};

export const ORCHARD_AMBIENCE: Record<OrchardKind, OrchardEntry> = {
  harvest: {
    ...LANE_PLANTS,
    bushes: [...FAR_BUSHES, { at: [-4.4, 0.6], sit: [-3.4, 1.3] }, { at: [4.5, 0], sit: [3.5, 0.7] }],
    visitors: ['rabbit', 'hummingbird'],
  },
  pollinate: { ...LANE_PLANTS, bushes: FAR_BUSHES, visitors: ['hummingbird', 'snail'] },
  cider: {
    bushes: [
      { at: [-3.4, -5.2], sit: [-3.4, -3.3] },
      { at: [3.4, -5.2], sit: [2.9, -3.3] },
      { at: [-4.25, 0.4], sit: [-3.2, 0.8] },
      { at: [4.4, 0.9], sit: [3.3, 1.3] },
    ],
    flowers: [{ at: [-4.1, -5.3] }, { at: [4.2, -5.7] }],
    planters: [
      { at: [-4, -1.9], turn: 0.1 },
      { at: [4, -2.3], turn: -0.1 },
    ],
    visitors: ['rabbit', 'snail'],
  },
  streams: {
    bushes: [
      { at: [-2.8, -8.2], sit: [-1.5, -7.3] },
      { at: [2.2, -8.2], sit: [0.7, -7.3] },
      { at: [4.5, 2.6], sit: [3, 3.25] },
    ],
    flowers: [],
    planters: [],
    visitors: ['rabbit', 'snail'],
  },
  nursery: {
    bushes: [],
    flowers: [
      { at: [-3.5, -4.1], y: 0.22 },
      { at: [3.5, -4.1], y: 0.22 },
    ],
    planters: [],
    visitors: ['snail', 'hummingbird'],
  },
  market: {
    bushes: [
      { at: [-2.8, -8.2], sit: [-2.4, -5.9] },
      { at: [2.8, -8.3], sit: [2.2, -5.7] },
    ],
    flowers: [{ at: [-4.3, -7.65] }, { at: [4.4, -7.55] }],
    planters: [],
    visitors: ['rabbit', 'hummingbird'],
  },
};

/** The orchard's camera stands here, seen from above. */
const VIEWER = new Vector3(0, 0, 13);
const BEHIND_BUSH = 0.62;
const SNAIL_HIDES = new Vector3(0, -0.3, 0.07);
const point = (x: number, y: number, z: number) => new Vector3(x, y, z);

/** On tall screens, where the shed fills the picture; it comes from beside it. */
const BEFORE_THE_TUB = [-0.65, 0.5].map(
  (x): AmbientSpot => ({ at: point(x, 0, 3.2), from: point(-4.2, 0, 3.2), heading: -1.2, side: -1 }),
);

/**
 * Call it when the kind's scenery stands under `root`: it moves what it finds there by name. `ownPlace` is false for
 * the kinds that stand on the lane with its fence.
 */
export function orchardAmbience(
  stage: ActivityStage,
  kind: OrchardKind,
  root: Object3D,
  ownPlace: boolean,
  calm = () => false,
): AmbientLife {
  const kit = ambientShapeKit(stage);
  const ambient = kit.group(root);
  ambient.name = 'orchard-ambient';
  const { bushes, flowers, planters, visitors } = ORCHARD_AMBIENCE[kind];
  const spots: AmbientLife['spots'] = { rabbit: [], snail: [], hummingbird: [] };

  for (const { at, sit, y } of bushes) {
    spots.rabbit.push(rabbitSpot(sunlit(ambientBush(kit, ambient, at, y), 'grass').position, sit));
  }
  const beds = kit.group(ambient);
  const heads = flowers.flatMap(({ at: [x, z], y = 0 }, w) =>
    ambientBlossoms(kit, beds, x, y, z, 3 * w, 3, 1.1),
  );
  planters.forEach((planter, w) => {
    const { heads: planted, rim } = ambientPlanter(kit, beds, planter, 5 * w + 1);
    heads.push(...planted);
    const [left, right] = rim;
    spots.snail.push(planter.at[0] < 0 ? snailSpot(left, right) : snailSpot(right, left));
  });
  if (beds.children.length > 0) withoutShadows(fuse(beds));
  spots.hummingbird.push(...heads.map(head => flowerPerch(head)));

  root.updateWorldMatrix(true, true);
  if (!ownPlace) spots.snail.push(...fenceSpots());
  if (kind === 'pollinate')
    spots.hummingbird.push(...[-1.1, 0, 1.1].map(x => flowerPerch(point(x, 0.38, 3))));
  if (kind === 'cider') spots.rabbit.push(...BEFORE_THE_TUB);
  if (kind === 'streams') spots.snail.push(...streamSpots());
  if (kind === 'nursery') spots.snail.push(...benchSpots(root), ...nurserySpots());
  if (kind === 'market') spots.snail.push(...crateSpots(root));

  const gardens = [...planters, ...flowers].map(({ at }) => at);
  animateOrchard(stage, kit, kind, root, ambient, gardens, calm);
  return { spots, visitors };
}

export function orchardVisitors(
  stage: ActivityStage,
  { spots, visitors }: AmbientLife,
  options: AmbientOptions,
): AmbientDirector {
  const kit = ambientShapeKit(stage);
  const voice = new VisitorVoice(options.play);
  const make = {
    rabbit: () => new RabbitVisitor(kit, spots.rabbit, voice, 1.2),
    snail: () => new SnailVisitor(kit, spots.snail, voice, 1.4),
    hummingbird: () => new HummingbirdVisitor(kit, spots.hummingbird, voice, 1.9),
  };
  return new AmbientDirector(
    stage,
    visitors.map(kind => make[kind]()),
    options,
    voice,
  );
}

/** The rabbit comes from where the bush hides it, and looks at the middle and the viewer. */
function rabbitSpot(bush: Vector3, [x, z]: GroundPlace): AmbientSpot {
  const at = point(x, 0, z);
  const away = bush.clone().sub(VIEWER).setY(0).normalize();
  return {
    at,
    from: bush.clone().addScaledVector(away, BEHIND_BUSH),
    heading: groundHeading(at, { x: 0, z: z + 4 }),
    side: x < 0 ? -1 : 1,
  };
}

/** A path that a snail creeps along after it rose from where it hides. */
export function snailSpot(at: Vector3, to: Vector3, hide = SNAIL_HIDES): AmbientSpot {
  return {
    at,
    to,
    from: at.clone().add(hide),
    heading: groundHeading(at, to),
    side: at.x < 0 ? -1 : 1,
  };
}

const onBothSides = (spot: (side: number) => AmbientSpot[]) => [-1, 1].flatMap(spot);

const fenceSpots = () =>
  onBothSides(s =>
    [0, 1, 2].map(w => {
      const post = (k: number) => point(s * (5 + 0.65 * k), 0.995, 2 - 2 * k);
      const along = (part: number) => post(w).lerp(post(w + 1), part);
      return snailSpot(along(0.12), along(0.88), point(0, -0.24, 0.05));
    }),
  );

const streamSpots = () =>
  onBothSides(s => [
    snailSpot(point(3.66 * s, 0.4, 0.9), point(3.66 * s, 0.4, -2), point(-0.08 * s, -0.3, 0)),
    snailSpot(point(0.9 * s, 0.21, -4.3), point(2.6 * s, 0.21, -4.3)),
    snailSpot(point(0.7 * s, 0.3, 3.06), point(2.5 * s, 0.3, 3.06)),
  ]);

const nurserySpots = () => [
  ...onBothSides(s => [snailSpot(point(2.75 * s, 0.4, -3.41), point(4.2 * s, 0.4, -3.41))]),
  ...onBothSides(s => [snailSpot(point(2.7 * s, 0.39, -9.82), point(1.1 * s, 0.39, -9.82))]),
];

/** Along the front edge of a bench's top; it hides just below and in front of it. */
const benchSpots = (root: Object3D) =>
  propsOf(root, 'orchard-place-bench', 'orchard-nursery-place').map(bench => {
    const edge = bench.localToWorld(point(0, 1.26, 0.45));
    const hide = bench.localToWorld(point(0, 0.96, 0.53)).sub(edge);
    return inwardSpot(bench, 0.75, 1.26, 0.45, hide);
  });

const crateSpots = (root: Object3D) =>
  propsOf(root, 'orchard-place-produce-crate', 'orchard-market-place').map(crate =>
    inwardSpot(crate, 0.45, 0.44, 0.42),
  );

/** Only what stands in the place itself, not what lies on other props. */
const propsOf = (root: Object3D, name: string, place: string) =>
  objectsNamed(root, name).filter(prop => prop.parent?.name === place);

/** A path along a prop's front, from its outer end to the one nearer to the middle. */
function inwardSpot(prop: Object3D, x: number, y: number, z: number, hide?: Vector3): AmbientSpot {
  const [outer, inner] = [-x, x]
    .map(end => prop.localToWorld(point(end, y, z)))
    .sort((a, b) => Math.abs(b.x) - Math.abs(a.x));
  return snailSpot(outer, inner, hide);
}
