// Everything of a dragon game that stands still: the ground, the valley behind, and the workplace in front.

import { BoxGeometry, Color, Fog, type Group, Mesh, Vector3 } from 'three';
import { type ActivityStage, WARM_SHADE } from '../../../../activities/ActivityStage';
import { groundScenery, groundThings } from '../../../../activities/kits/contactShadows';
import { markGround } from '../../../../activities/kits/markGround';
import { mergeAround, paintedMaterial } from '../../../../activities/kits/mergeScenery';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../world/kit/shapes';
import type { DragonGameKind } from '../dragonGames';
import { isWide } from '../views';
import { purify, skyDome } from './air';
import { hatchlings } from './animals';
import { castle } from './castle';
import { valleyBackZ } from './land';
import { newSite } from './newSite';
import { PATH_Z, slabs, steppingStones } from './paving';
import { fern, plantClump, roundTree, shrub } from './plants';
import { flatPatch, named, pathRibbon, type Site } from './site';
import { turf } from './turf';
import { buildDragonValley } from './valley';
import { farLand, wildMeadow } from './wild';

const FRONT_Z = 200;
/** The far mountains pale a little. */
const HAZE = { from: 55, to: 300 };
/** Things farther back than this throw no shadow, since nobody could see it. */
const FAR_Z = -13;
/** Things smaller than this, such as leaves, throw no shadow either. */
const SPECK = 0.26;
/** The names of the parts that the valley's life moves or looks up. They are not merged. */
const SOUGHT = [
  'valley-clouds',
  'valley-cloud',
  'branched-valley-tree',
  'near-garden-left',
  'near-garden-right',
  'paddling-duck',
  'hatchling',
];
const CLOUDS = [
  [-19, 8, -43, 1.4],
  [2, 10, -58, 1.7],
  [23, 7.8, -47, 1.2],
] as const;
/** Where a canal leads far into the valley, more of the sky is seen. */
const HIGH_CLOUDS = [
  [-10, 19.5, -50, 1.5],
  [9, 17, -54, 1.7],
] as const;
const PUFFS = [
  [-1.3, 0, 0, 1.1, 0.75],
  [0, 0.55, 0.1, 1.3, 1.1],
  [1.25, -0.1, 0.1, 1.15, 0.8],
  [0.1, -0.15, 0.25, 1.6, 0.65],
] as const;
/** Where the front flower beds lie, left and right, so that the picture shows them. */
const GARDENS = {
  wide: [
    [-6.9, -0.7],
    [7.6, -1.7],
  ],
  tall: [
    [-2.9, 8.3],
    [3.15, 9.2],
  ],
} as const;
const ROCKS_ASIDE = 6.8;

export function addDragonEnvironment(stage: ActivityStage, kind: DragonGameKind): Group {
  const environment = buildDragonEnvironment(kind, stage.W, stage.H);
  stage.root.add(environment);
  environment.updateWorldMatrix(true, true);
  const place = new Vector3();
  environment.traverse(part => {
    if (part instanceof Mesh) {
      const { color, vertexColors } = part.material;
      part.material = vertexColors ? paintedMaterial(stage) : stage.material(color.getHex());
      if (part.getWorldPosition(place).z < FAR_Z || extent(part) < SPECK) part.castShadow = false;
    }
  });
  groundScenery(stage, environment);
  mergeAround(stage, environment, objectsNamed(environment, ...SOUGHT));
  purify(environment);
  groundThings(stage, ...objectsNamed(environment, 'hatchling'));
  stage.skyLight.groundColor.set(WARM_SHADE);
  const air = stage.scene.background;
  if (air instanceof Color) {
    stage.scene.fog = new Fog(air, HAZE.from, HAZE.to);
    skyDome(stage, air);
  }
  return environment;
}

/** The mesh's radius in the world. */
function extent({ geometry, matrixWorld }: Mesh): number {
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  return geometry.boundingSphere!.radius * matrixWorld.getMaxScaleOnAxis();
}

/** Builds the environment but neither adds it to a stage nor merges it, so that its parts can be found by name. */
export function buildDragonEnvironment(kind: DragonGameKind, W = 390, H = 844): Group {
  const site = newSite(`dragon-environment-${kind}`, kind, W, H);
  const { group, place } = site;
  ground(site);
  group.add(buildDragonValley(kind, W, H));
  clouds(site);
  if (!place.canal) meadow(site);
  place.work(site);
  wildMeadow(site);
  farLand(site);
  castle(site);
  if (!place.canal || W > H) hatchlings(site);
  return group;
}

function ground(site: Site): void {
  const { kit, group, colours } = site;
  const back = valleyBackZ(site);
  const slab = new BoxGeometry(300, 0.8, FRONT_Z - back);
  const soil = markGround(kit.mesh(group, colours.soil, slab, 0, -0.4, (FRONT_Z + back) / 2));
  soil.name = 'ground';
  soil.castShadow = false;
  turf(site);
}

function clouds(site: Site): void {
  const { kit, place } = site;
  const all = named(site, 'valley-clouds');
  for (const [x, y, z, scale] of [...CLOUDS, ...(place.canal ? HIGH_CLOUDS : [])]) {
    const cloud = named(site, 'valley-cloud', x, y, z, all);
    cloud.scale.setScalar(scale);
    for (const [px, py, pz, rx, ry] of PUFFS) kit.sphere(cloud, 0xf0eee0, px, py, pz, rx, ry, 0.9);
  }
}

function meadow(site: Site): void {
  const { kit, group, place, colours, W, H } = site;
  const { yard, runway } = place;
  const approach = [
    [0, PATH_Z],
    [0, 12],
    [0.2, 8],
    [0, 5.8],
    [0, 5],
  ] as const;
  pathRibbon(site, 'approach-path', approach, [1.53, 2.6], colours.path);
  steppingStones(site, colours.path);
  if (yard) {
    const corners = [
      [-5, -7],
      [5, -7],
      [5, 5],
      [-5, 5],
    ] as const;
    flatPatch(site, 'workplace-courtyard', corners, yard);
    slabs(site, yard, [-5, 5], [-7, 5]);
  }
  for (const s of SIDES) {
    shrub(site, 5.3 * s, 7, 0, colours.shrubs);
    fern(site, 5.2 * s, 5.7);
    kit.sphere(group, 0x929b82, 6 * s, 0.6, 4.8, 1, 0.65, 0.8);
    shrub(site, 6.3 * s, -5.5);
    // Where the glider flies far on wide screens, nothing grows at the end of its flight.
    const free = runway && isWide(W, H);
    kit.sphere(group, 0x81997a, (free ? 15 : 11) * s, 1.2, free ? -22 : -18, 5, 2, 5);
    if (free) roundTree(site, 10.5 * s, -18, 1.6);
    else roundTree(site, 8 * s, -13, 1.6);

    const x = s * (place.rocks ?? ROCKS_ASIDE);
    const z = s < 0 ? -6.8 : -8.8;
    shrub(site, x, z, 0, 0x60815e);
    shrub(site, x + 0.75 * s, z + 0.65, 0, 0x799367);
    fern(site, x - 0.2 * s, z + 1.1);
    for (const n of [0, 1, 2]) {
      const stone = [x + s * (0.3 + 0.42 * n), 0.17 + 0.055 * n, z + 0.9 - 0.45 * n] as const;
      const size = [0.36 + 0.08 * n, 0.2 + 0.055 * n, 0.3 + 0.06 * n] as const;
      kit.sphere(group, n % 2 ? 0x9b9d87 : 0x8c9585, ...stone, ...size);
    }
  }
  const style = place.beds ?? 'flowers';
  const [left, right] = W > H ? GARDENS.wide : GARDENS.tall;
  plantClump(site, 'near-garden-left', left, 0, style, 1.2);
  plantClump(site, 'near-garden-right', right, 0, style, 1.5);
  plantClump(site, 'middle-garden-left', [-4.5, -7.5], 0, style, 1.4);
  plantClump(site, 'middle-garden-right', [4.6, -9.2], 0, style, 1.7);
  if (runway) {
    roundTree(site, -8, -18, 1.2);
    roundTree(site, 8, -19, 1.8);
  } else {
    roundTree(site, -5.1, -11, 1.2);
    roundTree(site, 5.7, -15, 1.8);
  }
  shrub(site, -3.8, -12);
  shrub(site, 4, -14);
}
