// The surroundings of a makers' game: sky and ground, the harbour, studio, garden or toy yard behind, and the bench in
// front. Nothing here can be pressed. The animals find their places by the names of things.

import { Color, Fog, type Group, type Object3D } from 'three';
import { type ActivityStage, WARM_SHADE } from '../../../../activities/ActivityStage';
import { groundScenery } from '../../../../activities/kits/contactShadows';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { quieten } from '../../../../activities/kits/quieten';
import { createMeshKit } from '../../../../world/kit/meshKit';
import type { MakerKind } from '../kinds';
import { GROUND_Y, type MakerLayout, makerIsland, makerLayout } from '../layout';
import { placeOf } from '../place';
import { makerBench } from './bench';
import { benchView } from './benchView';
import { makerStudioFurniture } from './decor';
import { clearHills, farClouds, skyDome } from './farLand';
import { harbour } from './harbour';
import { BANK_Y } from './harbourTown';
import { mosaicGarden } from './mosaicGarden';
import { clouds, flowerClumps, frontLawn, hedge, lawn, leafyTrees } from './outdoors';
import { standIns } from './standIns';
import { lightMakerStudio, makerStudioRoom } from './studioRoom';
import { toyYardBackdrop } from './toyYard';

const SKIES = [0xabcfdc, 0xd7e6df, 0xb7dce7];
const GROUNDS = [0xb1c8b3, 0xddc9a6, 0xc3d5a5];
/** How much colour and light the town keeps: its roofs must not stand out more than the boats. */
const QUIET_TOWN = { colour: 0.64, light: 0.95 };
const FOG = [23, 65] as const;
/** Things behind this cast no shadows. */
const FAR_Z = -13;

export const makerSky = (kind: MakerKind): number => SKIES[makerIsland(kind)];

interface MakerScenery {
  layout: MakerLayout;
  world: Group;
}

export function buildMakerSetting(stage: ActivityStage, kind: MakerKind): MakerScenery {
  const island = makerIsland(kind);
  const kit = createMeshKit({ far: true });
  const world = stage.worldGroup();
  const layout = makerLayout(stage.W / stage.H, kind);
  stage.setPerspective(benchView(layout, kind, stage.W / stage.H));
  stage.scene.background = new Color(SKIES[island]);
  stage.scene.fog = new Fog(SKIES[island], ...FOG);
  const ground = kit.box(world, GROUNDS[island], 0, GROUND_Y - 0.3, -12, 140, 0.6, 140, 0.1);
  ground.castShadow = false;

  const town = kit.group(world);
  if (layout.water) harbour(kit, world, town, kind, layout.portrait);
  else if (!layout.outdoor) makerStudioRoom(kit, world, kind);
  else if (placeOf(kind).setting === 'yard') toyYardBackdrop(kit, world, kind);
  else mosaicGarden(kit, world);
  if (layout.garden) {
    clearHills(kit, world);
    farClouds(kit, world);
    lawn(kit, world);
    if (layout.portrait) frontLawn(kit, world);
    hedge(kit, world, -22, 1.45);
  }
  leafyTrees(kit, world);
  if (layout.outdoor) {
    skyDome(world, SKIES[island], !layout.garden);
    clouds(kit, world);
    flowerClumps(kit, world, layout.water ? BANK_Y : GROUND_Y);
  }
  makerStudioFurniture(kit, world, kind);
  makerBench(kit, world, kind, layout);
  light(stage);
  if (!layout.outdoor) lightMakerStudio(stage);
  leaveOutFarShadows(world);
  groundScenery(stage, world);
  const moving = standIns(world);
  mergeAround(stage, town, moving);
  quieten(town, QUIET_TOWN);
  mergeAround(stage, world, [town, ...moving]);
  return { layout, world };
}

/** Nobody would miss the far shadows, and drawing one costs as much as drawing the thing itself. */
function leaveOutFarShadows(world: Object3D): void {
  world.updateWorldMatrix(true, true);
  world.traverse(part => {
    if (part.matrixWorld.elements[14] < FAR_Z) part.castShadow = false;
  });
}

function light(stage: ActivityStage): void {
  stage.skyLight.intensity = 2;
  stage.skyLight.groundColor.set(WARM_SHADE);
  stage.sun.intensity = 3;
  stage.renderer.toneMappingExposure = 1;
}
