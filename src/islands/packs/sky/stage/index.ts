// The floating deck that a sky game is played on: the sky, the deck in its ring of clouds, what stands on it, and the
// life around it. The games add what the child plays with.

import { Color, Fog, type Group, type Object3D, SphereGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { groundScenery } from '../../../../activities/kits/contactShadows';
import { flower } from '../../../../activities/kits/flowers';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { settings } from '../../../../core/settings';
import { mixColours } from '../../../../world/kit/colours';
import { ball } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { allNamed } from '../../../../world/kit/objectsNamed';
import { seededRandom } from '../../../../world/kit/random';
import { roundedBoxGeometry } from '../../../../world/kit/roundedBox';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { skyAmbience } from '../ambience';
import { createSkyKit } from '../kit';
import type { SkyPlace } from '../skyPlace';
import { isCompactLandscape, isLandscape } from '../views';
import { cloudSea, deckMaterial, driftShade, farCloud, highSun, skyDome, softenClouds } from './air';
import { CLIFF, type Site, type SiteColours, skyPlant } from './furniture';
import { citySquare } from './square';
import { town } from './town';

const COTTON: SiteColours = {
  sky: 0x9dc9df,
  fog: 0xb6d5e3,
  clear: 0x8ed0f2,
  deck: 0xcc9bba,
  top: 0xe8c7b7,
  wood: 0xc987a5,
  counter: 0xe8b1b5,
  cloud: 0xecc7e0,
  glow: 0xd3b2dd,
};
const CITY: SiteColours = {
  sky: 0x81b8d4,
  fog: 0xa2c9dd,
  clear: 0x74c1ec,
  deck: 0xa9b5ce,
  top: 0xd9dfdb,
  wood: 0x8aaebd,
  counter: 0xa6c1ce,
  cloud: 0xc7d1e4,
  glow: 0x9cc0e4,
};
const MEADOW = 0xa9c89b;
const FOG = { near: 42, far: 115 };
/** x on a narrow phone, z, and which kind of flowers grows there. */
const FRONT_TUBS = [
  [-3.4, 10.3, 0],
  [0, 10.6, 2],
] as const;
const TILES = { rows: 13, columns: 8, light: 0xe8e8d6 };

/** Returns the scenery; its `flowers` are where a hummingbird may sip. */
export function buildSkyStage(stage: ActivityStage, place: SkyPlace): Group {
  const { setting, gap = false } = place;
  const cotton = setting === 'cotton';
  const colours = { ...(cotton ? COTTON : CITY), ...(setting === 'meadow' && { top: MEADOW }) };
  stage.scene.background = new Color(colours.sky);
  stage.scene.fog = new Fog(colours.fog, FOG.near, FOG.far);
  highSun(stage);

  const { W, H } = stage;
  const kit = createSkyKit();
  const root = stage.worldGroup();
  const site: Site = {
    stage,
    kit: { ...kit, box: softBox(kit) },
    far: createMeshKit({ far: true }),
    root,
    clouds: kit.group(root),
    colours,
    wide: isLandscape(W, H),
    compact: isCompactLandscape(W, H),
    lamps: [],
    moving: [],
  };
  buildDeck(site, gap);
  if (cotton || setting === 'hall') buildPromenade(site, cotton);
  buildClouds(site);
  cloudSea(site);
  buildSun(site);
  if (setting === 'city') {
    citySquare(site, z => gap && z > -7.8 && z < (site.compact ? 2.2 : 5.3));
    town(site);
  }
  if (!site.wide && !place.fullFront) frontGarden(site);
  place.furnish(site);
  buildLamps(site);

  const calm = () => settings.reducedMotion;
  const { material, time } = deckMaterial(cotton ? 0xf3dee8 : 0xf3eee4);
  softenClouds(site);
  groundScenery(stage, root);
  mergeAround(stage, root, [site.clouds, ...site.moving, ...allNamed(root)], material);
  driftShade(stage, time, calm);
  skyDome(site);
  const { flowers } = skyAmbience(stage, place, root, calm);
  root.userData.flowers = flowers;
  return root;
}

/** Rounded boxes with few triangles, since a whole deck is furnished with them. */
const softBox =
  (kit: MeshKit): MeshKit['box'] =>
  (parent, colour, x, y, z, w, h, d, radius = 0.12) =>
    kit.mesh(parent, colour, roundedBoxGeometry(w, h, d, radius, 'coarse'), x, y, z);

function buildDeck(site: Site, gap: boolean): void {
  const { kit, root, colours } = site;
  const top = (z: number, depth: number) => kit.box(root, colours.top, 0, -0.04, z, 19, 0.35, depth, 0.2);
  if (!gap) {
    kit.box(root, colours.deck, 0, -1.2, 0, 19, 2.5, 29, 0.8);
    top(0, 29);
    return;
  }
  // The islets of the rainbow bridges float in the gap between two decks.
  const front = site.compact ? [4.2, 5.6] : [9, 9];
  for (const [z, depth] of [[-10, 6], front]) {
    kit.box(root, CLIFF, 0, -1, z, 19, 2, depth, 0.6);
    top(z, depth);
  }
}

/** Tiles, and plants, lamps and railings along both long edges. */
function buildPromenade(site: Site, cotton: boolean): void {
  const { kit, far, root, colours, lamps } = site;
  const draw = seededRandom(3);
  const dark = cotton ? 0xeccfc1 : 0xcbd6d1;
  // Far away the joints are thinner than a pixel: in a strong colour they would turn into dotted lines.
  const { rows, columns, light } = TILES;
  const joints = kit.box(
    root,
    mixColours(light, dark, 0.5),
    0,
    0.145,
    0,
    2.35 * columns,
    0.06,
    2 * rows,
    0.02,
  );
  joints.castShadow = false;
  for (let row = 0; row < TILES.rows; row++)
    for (let column = 0; column < TILES.columns; column++) {
      const colour = new Color((row + column) % 2 ? TILES.light : dark).multiplyScalar(0.95 + 0.07 * draw());
      const [x, z] = [-8.2 + 2.35 * column, -12 + 2 * row];
      far.box(root, colour.getHex(), x, 0.15, z, 2.27, 0.06, 1.92).castShadow = false;
    }
  for (const side of SIDES) {
    for (let row = 0; row < 6; row++)
      skyPlant(site, side * (8.1 + 0.3 * (row % 2)), -11 + 4 * row, row % 3 === 0, cotton);
    for (let z = -12; z <= 12; z += 3) {
      kit.cylinder(root, colours.wood, 8.7 * side, 0.7, z, 0.1, 0.14, 1.4);
      lamps.push({ x: 8.7 * side, y: 1.45, z, radius: 0.2 });
    }
    kit.box(root, 0xffeed1, 8.7 * side, 1.15, 0, 0.15, 0.16, 27, 0.05);
  }
}

function buildClouds(site: Site): void {
  const { stage, colours } = site;
  for (let k = 0; k < 22; k++) {
    const angle = (k * 2 * Math.PI) / 22;
    const colour = k % 3 === 0 ? colours.cloud : 0xf8f4ec;
    const at = [9 * Math.cos(angle), -1.9, 14 * Math.sin(angle)] as const;
    farCloud(site, at, [2.7, 1.8, 2.7], colour).name = 'sky-edge-cloud';
  }
  const far = Array.from({ length: 10 }, (_, k) => {
    const at = [(k - 4.5) * 11, 6 + 3 * (k % 3), -30 - 13 * (k % 2)] as const;
    const cloud = farCloud(site, at, [4, 2, 2.7], k % 2 ? 0xecf1ed : 0xe0e6ee);
    return { cloud, x: at[0] };
  });
  site.moving.push(...far.map(({ cloud }) => cloud));
  stage.animate(time => {
    if (settings.reducedMotion) return;
    far.forEach(({ cloud, x }, k) => {
      cloud.position.x = x + 2 * Math.sin(0.12 * time + k);
    });
  });
}

/** Tubs of flowers at the deck's front, which only tall screens show. */
function frontGarden({ stage, kit, root, colours }: Site): void {
  // On wider screens the tubs stand farther apart, clear of the round buttons.
  const apart = Math.max(1, (1.7 * stage.W) / stage.H);
  for (const [place, z, kind] of FRONT_TUBS) {
    const x = place * apart;
    kit.cylinder(root, colours.wood, x, 0.42, z, 0.78, 0.62, 0.6);
    ball(kit, root, 0x7fc46f, [x, 0.7, z], 0.95, 0.3, 0.8);
    for (let k = 0; k < 5; k++) {
      const plant = kit.group(root, x + 0.6 * Math.sin(2.5 * k), 0.85, z + 0.4 * Math.cos(2.5 * k));
      flower(stage, plant, k % 2 ? 1 : kind, 0.3 + 0.12 * k, 0.95, { far: true });
      withoutShadows(plant);
    }
  }
}

function buildSun({ kit, root }: Site): void {
  const sun = kit.group(root, -20, 21, -48);
  kit.sphere(sun, 0xffe8a4, 0, 0, 0, 3.4);
  kit.sphere(sun, 0xffedb5, 0, 0, -0.2, 4.1, 4.1, 0.8);
  withoutShadows(sun);
}

function buildLamps({ kit, root, lamps }: Site): void {
  if (lamps.length === 0) return;
  const balls = lamps.map(({ x, y, z, radius }) => new SphereGeometry(radius, 10, 8).translate(x, y, z));
  const glass: Object3D = kit.mesh(root, 0xffedc4, mergeGeometries(balls), 0, 0, 0);
  glass.name = 'sky-lamp';
  glass.castShadow = false;
  for (const geometry of balls) geometry.dispose();
}
