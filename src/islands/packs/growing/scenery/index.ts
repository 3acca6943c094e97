// The village around an orchard game: the camera, sky and light, the meadow, and the place where the game stands.

import { Group, Mesh } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { groundScenery, groundThings, stands } from '../../../../activities/kits/contactShadows';
import { mergeAround, mergeStaticMeshes } from '../../../../activities/kits/mergeScenery';
import { vertexColorMaterial } from '../../../../world/kit/materials';
import { createMeshKit } from '../../../../world/kit/meshKit';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { withoutShadows } from '../../../../world/kit/shapes';
import { orchardAmbience } from '../ambience';
import type { OrchardKind } from '../kinds';
import { placeOf } from '../place';
import { orchardTree } from '../props';
import { orchardCottage } from './cottage';
import { orchardFields } from './fields';
import { flowerTroughs } from './flowerTrough';
import { orchardHills, type Plant } from './hills';
import { LANE_TREES, orchardLane } from './lane';
import { orchardMeadow } from './meadow';
import { orchardNeighbour } from './neighbour';
import { summerDay } from './summer';
import { nearestGround, playView } from './view';

export { orchardAgainSign } from './againSign';
export { orchardCameraView } from './view';

/** The scenery's colours are a little duller than those of things that can be touched. */
const QUIET = 0xf2f3ee;
/** Trees behind this z throw no shadows, since nobody would see them. */
const UNSEEN_SHADOWS = -20;
/** The clouds' own glow. Without it, light from the meadow would make them green. */
const CLOUD_GLOW = 0x70767c;

/** No daisies grow nearer than this to the lane's middle. */
const LANE_WIDTH = 2.7;
const AT_THE_LANES_END = { x: 8, turn: -0.12 };

/** The objects that the ambience finds by name, which must not be merged with the rest. */
const SOUGHT = [
  'orchard-branched-tree',
  'orchard-cottage-chimney',
  'orchard-grass-tuft',
  'orchard-market-place',
  'orchard-neighbour',
  'orchard-neighbour-eye',
  'orchard-neighbour-head',
  'orchard-nursery-place',
  'orchard-place-bench',
  'orchard-place-produce-crate',
  'orchard-sky-cloud',
];

/** Builds the scenery. Its `userData.life` is for `orchardVisitors`. */
export function orchardScenery(stage: ActivityStage, kind: OrchardKind, calm = () => false): Group {
  const kit = createMeshKit({ batch: true });
  const root = stage.worldGroup();
  const aspect = stage.W / stage.H;
  const tall = aspect < 1;
  const view = playView(aspect, kind);
  const { fov } = stage.setPerspective(view);

  const { ground, neighbour, berries, cottage = ground ? undefined : AT_THE_LANES_END } = placeOf(kind);
  orchardMeadow(kit, root, ground?.paved ?? LANE_WIDTH);
  if (ground) ground.build(kit, root);
  else orchardLane(kit, root);
  orchardFields(kit, root);
  flowerTroughs(kit, root, nearestGround({ ...view, fov }), tall, berries);
  if (neighbour) {
    const [x, z, size] = neighbour[tall ? 'tall' : 'wide'];
    const friend = orchardNeighbour(kit, root, neighbour.coat, neighbour.look);
    friend.position.set(x, 0, z);
    friend.scale.setScalar(size);
    friend.rotation.y = -0.08 * x;
  }
  if (cottage) {
    const house = orchardCottage(kit, root);
    house.position.set(cottage.x, 0, -20);
    house.rotation.y = cottage.turn;
  }
  groundScenery(stage, root);
  mergeAround(stage, root, objectsNamed(root, ...SOUGHT));

  const tree = orchardTree(kit, new Group(), 1, !ground);
  mergeStaticMeshes(stage, tree);
  const grove = new Group();
  root.add(grove);
  const plant: Plant = (x, y, z, size) => {
    const planted = stands(tree.clone());
    planted.position.set(x, y, z);
    planted.rotation.y = 0.4 * Math.sin(5 * x);
    planted.scale.setScalar(size);
    if (z < UNSEEN_SHADOWS) withoutShadows(planted);
    grove.add(planted);
  };
  if (ground) orchardHills(root, plant);
  else for (const [x, z, size] of LANE_TREES) plant(x, 0, z, size);
  groundScenery(stage, grove);

  const quiet = vertexColorMaterial.clone();
  quiet.color.set(QUIET);
  const bright = vertexColorMaterial.clone();
  bright.emissive.set(CLOUD_GLOW);
  bright.fog = false;
  root.traverse(part => {
    if (!(part instanceof Mesh) || part.material !== vertexColorMaterial) return;
    part.material = part.parent?.name === 'orchard-sky-cloud' ? bright : quiet;
  });
  root.userData.life = orchardAmbience(stage, kind, root, ground !== undefined, calm);
  summerDay(stage);
  groundThings(stage, ...objectsNamed(root, 'orchard-neighbour', 'orchard-fowl'));
  return root;
}
