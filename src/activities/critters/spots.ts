// Who visits each core activity and where, and the small life around its scenery. The places rest on features
// of the dioramas: who moves a sill or a path there moves them here too.

import { CatmullRomCurve3, Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { WATER_LEVEL } from '../pirateSailing';
import { AmbientSet } from './ambience';
import { BirdFlock } from './life/birds';
import { ButterflyGroup } from './life/butterflies';
import { FishSchool, LeapingFish } from './life/fish';
import { Jellyfish } from './life/jellyfish';
import { FloatingMotes } from './life/motes';
import { Sailboat } from './life/sailboat';
import { SmokePuffs } from './life/smoke';
import { StarrySky } from './life/stars';
import {
  type CritterSpot,
  type DolphinSpot,
  type FrogSpot,
  HEDGEHOG_PAUSE,
  type HedgehogSpot,
  type LadybirdSpot,
  type OwlSpot,
  type Point,
} from './spot';

const { PI, sin, cos, sqrt, sign } = Math;
/**
 * Factors for x that give each lane or crossing once in either direction.
 */
const WAYS = [1, -1] as const;

/**
 * An ellipse on the ground: its centre and its half axes along x and z.
 */
export interface Pond {
  x: number;
  z: number;
  rx: number;
  rz: number;
}

interface GardenLayout {
  landscape: boolean;
  /** Scales the garden's width. */
  spread: number;
  pond: Pond;
}

const at = (x: number, y: number, z: number): Point => ({ x, y, z });
/**
 * Gives a new point and leaves p as it was, so several places can be derived from one perch.
 */
const moved = (p: Point, x: number, y: number, z: number): Point => at(p.x + x, p.y + y, p.z + z);
const aspectOf = ({ W, H }: ActivityStage) => W / H;

/** The same walk in both directions, with the rest at the same place. */
export function bothWays(spot: HedgehogSpot): HedgehogSpot[] {
  const { path, pause = HEDGEHOG_PAUSE } = spot;
  // The path is copied first because reverse() works in place and would turn the original walk
  // too. A pause at 0.45 of the way out is 0.55 of the way back.
  return [spot, { ...spot, path: [...path].reverse(), pause: 1 - pause }];
}

/**
 * Stones lie at eleven equal angles around the pond, just outside its edge. Stone 3 has the angle
 * 6π/11 + 0.2, about 1.91 radians, which is slightly left of the centre and on the +z side. The
 * water offset is a fraction of the pond's x half axis, so it must stay between -1 and 1 to start
 * the jump within the pond's width.
 */
function pondStone(pond: Pond, stone: number, waterOffset: number, scale: number): FrogSpot {
  const angle = (2 * PI * stone) / 11 + 0.2;
  return {
    kind: 'frog',
    scale,
    edge: at(pond.x + cos(angle) * (pond.rx + 0.1), 0.115, pond.z + sin(angle) * (pond.rz + 0.09)),
    water: at(pond.x + waterOffset * pond.rx, 0.02, pond.z - 0.05),
  };
}

function ladybird(perch: Point, from: Point, away: Point, lift = 1, scale = 0.42): LadybirdSpot {
  return { kind: 'ladybird', perch, from, away, lift, scale };
}

function crossings(
  mode: DolphinSpot['mode'],
  lanes: [Point, Point][],
  more: Partial<DolphinSpot>,
): DolphinSpot[] {
  // The extra fields come last, so a scale given there replaces the 1.
  return lanes.map(([from, to]) => ({ kind: 'dolphin', mode, from, to, scale: 1, ...more }));
}

export function bubblesCritterSpots(
  _stage: ActivityStage,
  layout: { friends: readonly Point[] },
): CritterSpot[] {
  // Needs at least one friend: the maximum of an empty list is -Infinity, which would end up in
  // the lane heights.
  const top = Math.max(...layout.friends.map(friend => friend.y));
  // Only x changes sign with the direction, so both ways climb a little and drift back. The near
  // lane follows the highest friend (a top of 5 gives heights 7.2 to 7.6), while the far one has
  // fixed heights.
  return WAYS.flatMap(d => [
    ...crossings('swim', [[at(-18 * d, top + 2.2, -6), at(18 * d, top + 2.6, -7)]], { scale: 1.1, swim: 14 }),
    ...crossings('swim', [[at(-20 * d, 7.2, -12.5), at(20 * d, 7.6, -13.5)]], { scale: 1.2, swim: 15 }),
  ]);
}

export function bubblesAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new Jellyfish(stage, at(-9, 6, -14), 3.5, 1.1, 0xe9c8ef));
  set.add(new Jellyfish(stage, at(10, 8, -18), 3, 0.9, 0xc8e2f2));
  return set;
}

const EASEL_TOP = { height: 3.02, forward: 0.2, lean: 0.06, squareScale: 1.15 };

export function drawingCritterSpots(stage: ActivityStage): CritterSpot[] {
  const wide = aspectOf(stage) > 1.25;
  const tall = stage.H / stage.W > 1.7;
  const { height, forward, lean, squareScale } = EASEL_TOP;
  // Only stages between the two limits, with W / H from about 0.59 to 1.25, get the enlarged
  // easel. Height and forward offset must grow together or the perch leaves the board's top.
  const k = wide || tall ? 1 : squareScale;
  const [h, u] = [height * k, forward * k];
  const easel = wide ? at(-4.2, 5.5, 0) : at(0, 7, 0);
  // Turns the top edge back by the lean, in radians, around the easel's foot. At normal size it
  // lies 3.02 · 0.998 + 0.2 · 0.06 ≈ 3.03 up and 0.2 · 0.998 - 3.02 · 0.06 ≈ 0.02 forward.
  const easelTop = moved(easel, 0, h * cos(lean) + u * sin(lean), u * cos(lean) - h * sin(lean));
  // Each beam visitor comes from its own side and leaves across the middle: the one at -2.6 starts
  // at x = -7.6 and goes to 2.4.
  const beam = [-2.6, -0.55, 0.55, 2.6].map(x => {
    const side = x < 0 ? -1 : 1;
    return ladybird(at(x, 13.65, -4.42), at(x + 5 * side, 15.5, -3.6), at(x - 5 * side, 16, -3.8), 0.8);
  });
  const plant = at(wide ? -7.6 : -5.5, 3.35, -1.1);
  const sill = at(-3.3, 4.55, -4.25);
  const pad = wide ? at(2.2, 3.21, 2) : at(-4.7, 3.21, 7.4);
  // These perches exist only on a wide stage. They get the wall flag below, and their way out ends
  // at z = -4.34, still in front of the perch at -4.69.
  const wall = wide ? [at(0.45, 7.4, -4.69), at(0.6, 6.9, -4.69)] : [];
  return [
    ladybird(easelTop, moved(easelTop, 5, 4, 4), moved(easelTop, -5, 5, 5)),
    ...beam,
    ladybird(plant, at(plant.x - 3, 7.5, 2), at(plant.x - 4, 8.5, -2.5)),
    ladybird(sill, moved(sill, -3, 4, 4), moved(sill, 3, 5, 5)),
    ladybird(pad, moved(pad, -4, 4, 4), moved(pad, 4, 5, 5)),
    ...wall.map(perch => ({
      ...ladybird(perch, at(perch.x + 3, perch.y + 1.5, 1), at(perch.x - 4, perch.y + 1, -4.34), 0.4),
      wall: true,
    })),
  ];
}

export function drawingAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new FloatingMotes(stage, at(-1, 9, -1), at(4, 3, 2), 14, 0xfff5d8, 0.035, 0.75));
  set.add(
    new BirdFlock(stage, at(-26, 10.5, -19), at(18, 11.5, -19), {
      count: 2,
      scale: 0.7,
      duration: 12,
      first: 5,
    }),
  );
  set.add(new ButterflyGroup(stage, at(-4.5, 7.8, -6.6), at(1.4, 1.2, 0.75), [0xf3b6c9]));
  return set;
}

export function firefliesCritterSpots(
  stage: ActivityStage,
  layout: { pond: Pond; perches: readonly Point[] },
): CritterSpot[] {
  // Frogs come only on a narrow stage. The two use neighbouring stones and start on opposite sides
  // of the pond's centre.
  const frogs =
    aspectOf(stage) < 0.72 ? [pondStone(layout.pond, 2, 0.3, 0.7), pondStone(layout.pond, 3, -0.3, 0.7)] : [];
  // An owl comes from the outer side and leaves towards the middle and the front: a perch at x = 5
  // gives a start at 12 and an end at 1.5. A perch at x = 0 has sign 0, so that owl comes straight
  // from the front.
  const owls = layout.perches.map(
    (perch): OwlSpot => ({
      kind: 'owl',
      perch,
      from: moved(perch, 7 * sign(perch.x), 0.8, 5),
      away: at(0.3 * perch.x, perch.y + 1.2, perch.z + 6),
      scale: perch.z < -10 ? 1.5 : 0.9,
      lift: 0.5,
    }),
  );
  const path = [at(-7.1, 0, -7.73), at(8.6, 0, -7.73)];
  // Two resting places, each walked both ways, give four walks. On this path of 15.7 the rests lie
  // at about x = -0.04 and x = 1.54.
  const walks = [0.45, 0.55].flatMap(pause =>
    bothWays({ kind: 'hedgehog', path, pause, scale: 0.8, walk: 16 }),
  );
  return [...frogs, ...owls, ...walks];
}

export function firefliesAmbience(stage: ActivityStage): AmbientSet {
  // The remainders scatter the stars without chance, so they stand in the same places each time.
  // Star 5 gets x = 66.5 % 60 - 30 = -23.5, y = 20 + 28.5 % 14 = 20.5 and z = -62 - 10 = -72.
  const stars = Array.from({ length: 10 }, (_, o) =>
    at(((13.3 * o) % 60) - 30, 20 + ((5.7 * o) % 14), -62 - 5 * (o % 3)),
  );
  const set = new AmbientSet();
  set.add(new StarrySky(stage, stars, 0.12, { from: at(-28, 32, -70), to: at(-6, 26, -70) }));
  return set;
}

/** Centre, half axes and number of flowers of the garden's borders; x measures grow with its spread. */
const FLOWER_BORDERS: readonly [number, number, number, number, number][] = [
  [-1.9, 1.8, 1.15, 0.8, 9],
  [1.9, 1, 1.2, 0.85, 9],
  [-2.8, -7.8, 2, 0.8, 11],
  [2.25, -7.7, 1.7, 0.8, 9],
];

export function gardenCritterSpots(
  _stage: ActivityStage,
  { landscape, spread, pond }: GardenLayout,
): CritterSpot[] {
  const s = spread;
  // Here frogs come only in landscape, unlike in the fireflies scene, where they need a narrow
  // stage.
  const frogs = landscape ? [pondStone(pond, 3, -0.3, 0.75), pondStone(pond, 4, 0.1, 0.75)] : [];
  // Along the back, forward through the middle, then on along the front. Only the outer ends move
  // with the spread; the link stays at x = 0.1.
  const path = [at(6.8 * s, 0, -3.95), at(0.1, 0, -3.95), at(0.1, 0, -0.12), at(-6.8 * s, 0, -0.12)];
  // The lengths of the path's three stretches; they must change together with its points.
  const [first, middle, last] = [6.8 * s - 0.1, 3.83, 6.8 * s + 0.1];
  const walks = [0.35, 0.65].flatMap(part => {
    // Turns a part of the middle stretch into a fraction of the whole path, so the rest stays on
    // that stretch at any spread. With spread 1 and part 0.35 it is (6.7 + 1.34) / 17.43 ≈ 0.46,
    // which lies at z ≈ -2.61.
    const pause = (first + middle * part) / (first + middle + last);
    return bothWays({ kind: 'hedgehog', path, pause, scale: 0.45, walk: 19 });
  });
  // Takes the flowers numbered 1 and 3 of each border, so there are eight perches.
  const flowers = FLOWER_BORDERS.flatMap(([cx, cz, rx, rz, n], border) =>
    [1, 3].map(j => {
      const angle = 2.39996 * j;
      // The square root spaces the flowers evenly over the ellipse's area instead of crowding them
      // at its centre. In a border of nine, flower 1 lies at √(1.5 / 9) ≈ 0.41 of the reach and
      // flower 3 at about 0.62.
      const width = sqrt((j + 0.5) / n);
      // The spread widens x but not z, as in the borders' measures. The height is stem and blossom
      // times a size that varies with the number: flower 1 gives 0.01 + 1.14 · 0.66 ≈ 0.76.
      const perch = at(
        cx * s + cos(angle) * rx * s * width * 0.83,
        0.01 + (0.85 + 0.12 * (j % 4) + 0.17) * (0.6 + 0.06 * (j % 3)),
        cz + sin(angle) * rz * width * 0.78,
      );
      // The borders at odd places in the list are those with positive x, so each ladybird comes
      // from the outer side and leaves across the garden. A new border must keep this order.
      const side = border % 2 ? 1 : -1;
      return ladybird(perch, moved(perch, 2.6 * side, 2.6, 1.5), moved(perch, -3 * side, 3.2, 2.5), 0.8, 0.4);
    }),
  );
  return [...frogs, ...walks, ...flowers];
}

export function gardenAmbience(
  stage: ActivityStage,
  { spread: s }: Pick<GardenLayout, 'spread'>,
): AmbientSet {
  // The smoke and butterflies follow the spread in x, as the borders do; the birds cross far
  // behind at fixed points.
  const set = new AmbientSet();
  set.add(new SmokePuffs(stage, at(2.7 * s + 1.08, 4.45, -12.8), 2.2, 0.2));
  set.add(
    new ButterflyGroup(stage, at(-1.9 * s, 1.15, 1.8), at(1.1 * s, 0.5, 0.55), [0xf6c66a, 0xa9cdf2], 0.9),
  );
  set.add(new ButterflyGroup(stage, at(2.25 * s, 1.2, -7.7), at(1.2 * s, 0.45, 0.5), [0xf2a2bd], 0.9));
  set.add(new BirdFlock(stage, at(-34, 7.6, -22), at(34, 7.9, -22), { scale: 0.55, duration: 16, first: 6 }));
  return set;
}

export function iceCreamCritterSpots(stage: ActivityStage): CritterSpot[] {
  // Pairs of x and y: level ground, a step up of 0.08 just inside x = ±3.5, and down again.
  const rise = [
    [-9, 0.01],
    [-3.5, 0.01],
    [-3.3, 0.09],
    [3.3, 0.09],
    [3.5, 0.01],
    [9, 0.01],
  ];
  const path = rise.map(([x, y]) => at(x, y, -16.55));
  // The fractions keep all rests on the low outer stretches: 0.22 of about 18 is x ≈ -5, and 0.78
  // is x ≈ 5. Both ways make eight walks.
  const walks = [0.1, 0.22, 0.78, 0.93].flatMap(pause =>
    bothWays({ kind: 'hedgehog', path, pause, scale: 1.1, walk: 19 }),
  );
  const lane = (x1: number, z1: number, x2: number, z2: number): [Point, Point] => [
    at(x1, -0.07, z1),
    at(x2, -0.07, z2),
  ];
  const lanes = [lane(-6.5, -40, 1.5, -39.5), lane(1.5, -41.5, -6.5, -41)];
  // A wide stage adds two lanes that are longer and nearer. Lanes come in pairs of opposite
  // directions.
  if (aspectOf(stage) > 1.2) lanes.push(lane(-4.5, -37.5, 8.5, -37), lane(8.5, -38, -4.5, -38.5));
  return [...walks, ...crossings('leap', lanes, { scale: 1.5, leaps: 2 })];
}

export function iceCreamAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new Sailboat(stage, at(-40, -0.07, -58), at(40, -0.07, -58), 1.6, 110));
  set.add(
    new BirdFlock(stage, at(-40, 9.5, -34), at(40, 10.5, -34), {
      count: 2,
      scale: 0.9,
      color: 0xf3f1e8,
      wing: 0xdfe3e2,
      duration: 15,
      first: 9,
    }),
  );
  // The corners are the near and the far one, so z falls from min to max.
  set.add(new LeapingFish(stage, { min: at(-6, -0.07, -30), max: at(6, -0.07, -40) }, 0.9));
  set.add(new ButterflyGroup(stage, at(0, 1.6, -12), at(5.5, 0.6, 2), [0xf5bd58, 0xc7a7e8], 1.3));
  return set;
}

export function memoryCritterSpots(_stage: ActivityStage): CritterSpot[] {
  const lanes = WAYS.map((d): [Point, Point] => [at(-16 * d, 3.2, -3.6), at(16 * d, 3.6, -3.6)]);
  return crossings('swim', lanes, { scale: 1.05, swim: 13 });
}

export function memoryAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(
    new FishSchool(stage, at(0, 7.6, -6.4), { x: 6.5, z: 0.9 }, 6, [0xf6c36e, 0xf29a8f, 0x9fd0e2], 0.8, 0.05),
  );
  set.add(new Jellyfish(stage, at(-12, 4, -15), 4, 1.2));
  set.add(new Jellyfish(stage, at(13, 5, -19), 3, 1));
  return set;
}

/** The music scene's vine, in a group that stands at VINE_Z. */
const VINE_POINTS: readonly (readonly [number, number, number])[] = [
  [-9, 9, 0],
  [-5, 7, 1.3],
  [0, 7.6, 0],
  [5, 7, 1],
  [9, 9, 0],
];
const VINE_Z = -5.9;
const VINE_SAMPLES = 400;

/** The point of the vine whose x lies nearest. */
export function vinePoint(x: number): Vector3 {
  // The curve passes through all the vine's points. It is sampled afresh on each call, so the
  // caller may change the returned point. An x beyond ±9 gives the vine's end.
  const samples = new CatmullRomCurve3(VINE_POINTS.map(point => new Vector3(...point))).getPoints(
    VINE_SAMPLES,
  );
  const nearest = samples.reduce((best, point) =>
    Math.abs(point.x - x) < Math.abs(best.x - x) ? point : best,
  );
  // From the vine group's coordinates to those of the scene.
  return nearest.setZ(nearest.z + VINE_Z);
}

export function musicCritterSpots(_stage: ActivityStage): CritterSpot[] {
  const onVine = [-6.6, 4.4, 6.6].map((x): OwlSpot => {
    const perch = vinePoint(x);
    perch.y += 0.04;
    // Starts at x = ±17 on the perch's own side. The way out is derived from this point, so the
    // owl leaves to the side it came from.
    const from = at(17 * sign(x), perch.y + 1.5, perch.z + 7);
    return { kind: 'owl', perch, from, away: moved(from, 0, 1, 2), scale: 1.25, lift: 1.2 };
  });
  // These owls cross the scene instead: the one at x = 2 comes from 16 and leaves to -16.
  const onBench = [-2, 2].map(
    (x): OwlSpot => ({
      kind: 'owl',
      perch: at(x, 1.175, 11.35),
      from: at(8 * x, 6, 16),
      away: at(-8 * x, 7, 17),
      scale: 0.85,
      lift: 1.5,
    }),
  );
  const bench = [-2.3, -1.6, -0.4, 0.9, 2.3].map(x =>
    ladybird(at(x, 1.175, 11.3), at(x - 4, 4, 15), at(x + 4, 5, 15.5)),
  );
  const lid = [-5.2, 5.2].map(x => ladybird(at(x, 4.41, 5.3), at(2.4 * x, 8, 9), at(2.6 * x, 9, 10)));
  // Pairs of side and cap. Cap 1 would be the middle one at 7.6; caps 0 and 2 lie 0.65 to either
  // side, so [1, 2] gives x = 8.25 and [1, 0] gives 6.95.
  const caps = [
    [-1, 0],
    [1, 0],
    [1, 2],
  ].map(([side, cap]) =>
    ladybird(at(7.6 * side + 0.65 * (cap - 1), 1.77, 5.6), at(11 * side, 5, 9), at(4 * side, 6, 10)),
  );
  return [...onVine, ...onBench, ...bench, ...lid, ...caps];
}

export function musicAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new BirdFlock(stage, at(-40, 21, -26), at(40, 22, -26), { scale: 1.1, duration: 15, first: 7 }));
  set.add(new ButterflyGroup(stage, at(0, 2.2, 11.2), at(5, 0.6, 0.55), [0xf7a7b7, 0xffd77a], 1.4));
  set.add(new FloatingMotes(stage, at(0, 6.4, -2.2), at(5.5, 1.8, 1.2), 12, 0xfff1b8, 0.05, 0.7));
  return set;
}

export function pirateCritterSpots(stage: ActivityStage): CritterSpot[] {
  // On a narrow stage the crossing is half as long, with the same four leaps.
  const reach = aspectOf(stage) < 0.65 ? 6.5 : 13;
  const lanes = WAYS.map((d): [Point, Point] => [
    at(-reach * d, WATER_LEVEL, -9.2),
    at(reach * d, WATER_LEVEL, -9.8),
  ]);
  return crossings('leap', lanes, { scale: 0.85, leaps: 4 });
}

export function pirateAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  // The fish and the sailboat use the same water level as the dolphins, so a change of it moves
  // them all.
  set.add(
    new LeapingFish(stage, { min: at(-14, WATER_LEVEL, -40), max: at(14, WATER_LEVEL, -52) }, 0.8, 0xc6d2d4),
  );
  set.add(
    new Sailboat(stage, at(-50, WATER_LEVEL, -100), at(50, WATER_LEVEL, -100), 2.2, 140, 0xfff2dc, 0x8f6a52),
  );
  return set;
}
