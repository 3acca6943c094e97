// The reef around an underwater game: mood, sand, framing banks, the place's set piece, and slow life.

import { Color, Fog, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround, paintedMaterial } from '../../../activities/kits/mergeScenery';
import { quieten } from '../../../activities/kits/quieten';
import { softGlow } from '../../../activities/kits/softGlow';
import { allNamed } from '../../../world/kit/objectsNamed';
import { SIDES } from '../../../world/kit/shapes';
import { lightShafts } from '../../habitat/lightShafts';
import { calmly, type Motion } from '../../habitat/motion';
import { reefGroup } from '../models/shapes';
import { clearCrabWay, cornerCorals, crabFamily } from './foreground';
import { sandTrifles } from './growths';
import { causticRings, distantSwimmers, risingBubbles, swayingFans } from './life';
import type { ReefPlace } from './place';
import { continuousSeabed, wavesAbove } from './seabed';

/** Only windows narrower than this, in parts of their height, show sand in front of the game. */
const SAND_IN_FRONT = 0.78;
const EXPOSURE = 0.96;
const WAVES_ON_ROCK = 0.3;
/** The sun is dim under water: this brightens the colours to what they are elsewhere. */
const BRIGHTER = 1.3;
/** The daylight that comes down from the surface. */
const SURFACE = { colour: 0x7fe0e0, strength: 0.55, radius: 26, at: [0, 20, -45] } as const;

const SHAFTS = {
  colour: 0xb5e7de,
  opacity: 0.065,
  width: 6,
  height: 22,
  leans: [-0.2, 0.2],
  at: [
    [-5, 8, -13],
    [6, 8, -13],
  ],
} as const;

export interface ReefScenery {
  /** Call it each frame, with the seconds played. */
  animate: Motion;
}

/**
 * Set the camera first, since it decides where the banks stand. Add the game's own things afterwards: what is there by
 * now is merged.
 */
export function buildReefScenery(stage: ActivityStage, place: ReefPlace): ReefScenery {
  const { name, water, sand, floorEnds } = place;
  const { scene, root, renderer, skyLight, sun } = stage;
  stage.brightness = BRIGHTER;
  scene.background = new Color(water);
  scene.fog = new Fog(water, 24, 75);
  renderer.toneMappingExposure = EXPOSURE;
  skyLight.color.set(0xc0e9ef);
  skyLight.groundColor.set(0x496d73);
  skyLight.intensity = 1.55;
  sun.color.set(0xffedcf);
  sun.intensity = 2.15;
  continuousSeabed(stage, `${name}-continuous-seabed`, sand);
  for (const side of SIDES) nearReef(stage, place, side);
  place.build(stage);
  sandTrifles(stage, root, floorEnds);
  const sandInFront = stage.W / stage.H < SAND_IN_FRONT && !floorEnds;
  if (sandInFront) {
    cornerCorals(stage);
    clearCrabWay(stage);
  }
  const rock = wavesAbove(stage).shineOn(paintedMaterial(stage).clone(), WAVES_ON_ROCK);
  mergeAround(stage, root, allNamed(root), rock);
  quieten(root, place.corals);
  const motions = [
    causticRings(stage),
    distantSwimmers(stage, place.swimmers),
    lightShafts(root, SHAFTS),
    risingBubbles(stage, place.vents),
    swayingFans(root),
    ...(sandInFront ? [crabFamily(stage)] : []),
    (age: number) => wavesAbove(stage).wander(age),
  ];
  softGlow(root, SURFACE).scale.x = 1.7;
  return { animate: calmly(motions) };
}

const BANK_Z = 3.6;
const LOST_EDGE = 5;

/** A bank just outside the edge of the picture, so that its inner part frames the view. */
function nearReef(stage: ActivityStage, { name, banks }: ReefPlace, side: -1 | 1): void {
  const plane = new Plane(new Vector3(0, 0, 1), -BANK_Z);
  const edge = stage.screenToPlane((0.5 + 0.475 * side) * stage.W, stage.H / 2, plane);
  const out = Math.max(banks.least, Math.abs(edge?.x ?? LOST_EDGE) + 0.35);
  const bank = reefGroup(stage.root, side * out, -0.08, BANK_Z);
  bank.name = `${name}-near-reef`;
  banks.build(stage, bank, side);
}
