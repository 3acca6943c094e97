// The reef around an underwater game: mood, sand, framing banks, the place's set piece, and slow life.

import { Color, Fog } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround, paintedMaterial } from '../../../activities/kits/mergeScenery';
import { quieten } from '../../../activities/kits/quieten';
import { softGlow } from '../../../activities/kits/softGlow';
import { settings } from '../../../core/settings';
import { allNamed } from '../../../world/kit/objectsNamed';
import { SIDES } from '../../../world/kit/shapes';
import { lightShafts } from '../../habitat/lightShafts';
import type { ReefKind } from '../viewpoints';
import { cornerCorals, crabFamily } from './foreground';
import { sandTrifles } from './growths';
import { causticRings, distantSwimmers, risingBubbles, swayingFans } from './life';
import { continuousSeabed, wavesAbove } from './seabed';
import { nearReef, SET_PIECES } from './setPieces';

const WATERS: Readonly<Record<ReefKind, { water: number; sand: number }>> = {
  orchestra: { water: 0x164d70, sand: 0x758f9b },
  pearls: { water: 0x246c7d, sand: 0xb49c79 },
  tides: { water: 0x176d80, sand: 0x819b83 },
  coral: { water: 0x1d6975, sand: 0x729b90 },
};
/** Corals are not to be louder than what swims before them, least of all where turtles swim in a row. */
const QUIET = { colour: 0.74, light: 0.92 };
const QUIETER = { colour: 0.56, light: 0.9 };
const EXPOSURE = 0.96;
/** On a tall screen; on a wide one no sand shows in front. */
const CONCERT_FLOOR_ENDS = 8.2;
const WAVES_ON_ROCK = 0.3;
/** The sun is dim down here: so much more makes the colours what they are. */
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
  /** Once a frame, with the seconds played. */
  animate(age: number): void;
}

/** Set the camera before, and add the game's own props after. */
export function buildReefScenery(stage: ActivityStage, kind: ReefKind): ReefScenery {
  const { water, sand } = WATERS[kind];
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
  continuousSeabed(stage, `${kind}-continuous-seabed`, sand);
  for (const side of SIDES) nearReef(stage, kind, side);
  SET_PIECES[kind](stage, root);
  sandTrifles(stage, root, kind === 'orchestra' ? CONCERT_FLOOR_ENDS : undefined);
  // The concert's floor reaches to the child.
  const sandInFront = stage.W < stage.H && kind !== 'orchestra';
  if (sandInFront) cornerCorals(stage);
  const rock = wavesAbove(stage).shineOn(paintedMaterial(stage).clone(), WAVES_ON_ROCK);
  mergeAround(stage, root, allNamed(root), rock);
  quieten(root, kind === 'tides' ? QUIETER : QUIET);
  const motions = [
    causticRings(stage),
    distantSwimmers(stage, kind),
    lightShafts(root, SHAFTS),
    risingBubbles(stage, kind),
    swayingFans(root),
    ...(sandInFront ? [crabFamily(stage)] : []),
    (age: number) => wavesAbove(stage).wander(age),
  ];
  softGlow(root, SURFACE).scale.x = 1.7;
  for (const move of motions) move(0);
  return {
    animate(age) {
      if (!settings.reducedMotion) for (const move of motions) move(age);
    },
  };
}
