// The jungle around a game: ground, trees, undergrowth, the place's own set, and the life in it.

import { type CatmullRomCurve3, Mesh, type Object3D } from 'three';
import { allNamed } from '../../../../world/kit/objectsNamed';
import { lightShafts } from '../../../habitat/lightShafts';
import { calmly, type Motion } from '../../../habitat/motion';
import { brook, duckFamily } from './brook';
import { bushes, farCanopy, groundcover } from './distance';
import { clearWater, forest, settleForest } from './forest';
import { jungleGround } from './ground';
import type { JungleKit } from './JungleKit';
import { jungleAmbientLife } from './life';
import { type Glade, type JunglePlace, landLevel } from './place';
import { clouds, nearGroundDetail, sidePlants, undergrowth } from './plants';
import { sparkle } from './water';

export interface JungleScenery {
  /** Call it each frame, with the seconds played. */
  animate: Motion;
}

const WATERS = ['river-surface', 'bathing-cove'];
/** Sunlight between the trees behind the stage. */
const SHAFTS = {
  colour: 0xfff3b8,
  opacity: 0.3,
  width: 2.6,
  height: 17,
  leans: [0.42, 0.36, 0.46],
  at: [
    [-7.5, 6, -9],
    [0.5, 7, -12],
    [6.5, 6, -10],
  ],
} as const;

/** Farther behind or beside than this nobody sees a shadow, though each costs time. */
const LAST_SHADOW = { behind: -11, beside: 12 };

function leaveFarShadowsOut(root: Object3D): void {
  root.updateWorldMatrix(true, true);
  root.traverse(part => {
    const [x, , z] = part.matrixWorld.elements.slice(12);
    if (z < LAST_SHADOW.behind || Math.abs(x) > LAST_SHADOW.beside) part.castShadow = false;
  });
}

/**
 * Add the game's own things and its visitors afterwards: what is there by now is merged. `way` is where a brook runs in
 * front, or where the ducks swim in the place's river.
 */
export function buildJungleScenery(
  root: Object3D,
  place: JunglePlace,
  kit: JungleKit,
  way?: CatmullRomCurve3,
): JungleScenery {
  const motions: Motion[] = [];
  const apart: Object3D[] = [];
  const glade: Glade = { root, place, kit, level: landLevel(place), brook: way, motions, apart };
  jungleGround(root, place);
  farCanopy(glade);
  const { trees, crowns } = forest(glade);
  undergrowth(glade);
  place.build(glade);
  const waters = WATERS.map(name => root.getObjectByName(name)).filter(water => water instanceof Mesh);
  clearWater(trees, waters);
  motions.push(sparkle(waters), lightShafts(root, SHAFTS));
  bushes(glade);
  groundcover(glade);
  nearGroundDetail(glade);
  sidePlants(glade);
  clouds(glade);
  leaveFarShadowsOut(root);
  settleForest(glade, trees, crowns);
  kit.mergeAround(root, [...apart, ...allNamed(root)], kit.quietPaint);
  motions.push(jungleAmbientLife(root, place, kit));
  if (way) motions.push((place.river ? duckFamily : brook)(kit, root, way));
  return { animate: calmly(motions) };
}
