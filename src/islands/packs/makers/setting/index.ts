// Where a makers' game is played: sky and ground of its island, the harbour, studio, garden or toy yard behind, and
// the bench in front. Nothing of it can be pressed. What the small life sits on or hides in is found by its name.

import { Color, Fog, type Group, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { mergeScenery } from '../../../../activities/kits/mergeScenery';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { harbourDockFrame } from '../backdrops/harbour';
import { toyYardBackdrop } from '../backdrops/toyYard';
import { GROUND_Y, type MakerLayout, makerIsland, makerLayout } from '../layout';
import type { MakerKind } from '../rules';
import { makerStudioFurniture } from './furniture';
import { BANK_Y, harbour } from './harbour';
import { clouds, flowerClumps, lawn, mosaicGarden } from './outdoors';
import { standIns } from './standIns';
import { lightMakerStudio, makerStudioRoom } from './studioRoom';

const SKIES = [0xabcfdc, 0xd7e6df, 0xb7dce7];
const GROUNDS = [0xb1c8b3, 0xddc9a6, 0xc3d5a5];
const BENCH_COLOURS = { water: 0xcda773, toys: 0xe2c79e, other: 0xcba879 };
const TOYS = 2;
const FOG = [23, 65] as const;
const PLANK = 0.5;
/** Behind this lies the far end of the picture. */
const FAR_Z = -13;

export const makerSky = (kind: MakerKind): number => SKIES[makerIsland(kind)];

export interface MakerScenery {
  layout: MakerLayout;
  world: Group;
}

export function buildMakerSetting(stage: ActivityStage, kind: MakerKind): MakerScenery {
  const island = makerIsland(kind);
  const kit = createMeshKit({ far: true });
  const world = stage.worldGroup();
  const layout = makerLayout(stage.W / stage.H, kind);
  stage.setPerspective(layout.camera);
  stage.scene.background = new Color(SKIES[island]);
  stage.scene.fog = new Fog(SKIES[island], ...FOG);
  const ground = kit.box(world, GROUNDS[island], 0, GROUND_Y - 0.3, -12, 140, 0.6, 140, 0.1);
  ground.castShadow = false;

  if (layout.water) harbour(kit, world, kind);
  else if (!layout.outdoor) makerStudioRoom(kit, world, kind);
  else if (island === TOYS) toyYardBackdrop(kit, world, kind);
  else mosaicGarden(kit, world);
  if (layout.garden) lawn(kit, world);
  if (layout.outdoor) {
    clouds(kit, world);
    flowerClumps(kit, world, layout.water ? BANK_Y : GROUND_Y);
  }
  makerStudioFurniture(kit, world, kind);
  bench(kit, world, kind, layout);
  light(stage);
  if (!layout.outdoor) lightMakerStudio(stage);
  leaveOutFarShadows(world);
  standIns(world);
  mergeScenery(stage, world);
  return { layout, world };
}

function bench(kit: MeshKit, world: Object3D, kind: MakerKind, layout: MakerLayout): void {
  const { outdoor, water, span, portrait } = layout;
  const z = outdoor ? 3.5 : kind === 'print' && !portrait ? 0.5 : 1.5;
  const depth = outdoor ? 4 : 7.3;
  const table = kit.group(world, 0, 0, z);
  const top = kit.group(table);
  top.name = 'maker-workbench';
  const wood = new Color(BENCH_COLOURS[water ? 'water' : makerIsland(kind) === TOYS ? 'toys' : 'other']);
  const planks = Math.round(depth / PLANK);
  for (let k = 0; k < planks; k++) {
    const width = depth / planks;
    const shade = wood
      .clone()
      .multiplyScalar([0.97, 0.89, 1.03, 0.93][(3 * k) % 4])
      .getHex();
    kit.box(top, shade, 0, 0.85, width * (k + 0.5) - depth / 2, 2 * span + 1, 0.24, width - 0.015, 0.05);
  }
  for (const x of SIDES)
    for (const end of SIDES)
      kit.box(table, wood.getHex(), span * x, 0.34, end * (depth / 2 - 0.3), 0.35, 0.8, 0.35, 0.05);
  if (water) harbourDockFrame(kit, table, span);
}

/** Nobody would miss them, and each costs as much as the thing itself. */
function leaveOutFarShadows(world: Object3D): void {
  world.updateWorldMatrix(true, true);
  world.traverse(part => {
    if (part.matrixWorld.elements[14] < FAR_Z) part.castShadow = false;
  });
}

function light(stage: ActivityStage): void {
  stage.skyLight.intensity = 2;
  stage.sun.intensity = 3;
  stage.renderer.toneMappingExposure = 1;
}
