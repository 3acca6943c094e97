// The village around an orchard game: the camera, sky and light, the meadow, and the place where the game stands.

import { Group, Mesh, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { groundScenery, groundThings, stands } from '../../../../activities/kits/contactShadows';
import { mergeAround, mergeScenery } from '../../../../activities/kits/mergeScenery';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { vertexColorMaterial, withoutShadows } from '../../../../world/kit/shapes';
import { orchardAmbience } from '../ambience';
import { marketPlace } from '../games/market/square';
import { nurseryPlace } from '../games/nursery/garden';
import { streamsPlace } from '../games/streams/meadow';
import type { OrchardKind } from '../kinds';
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

/** Scenery is a little quieter than what can be touched. */
const QUIET = 0xf2f3ee;
/** Trees farther off than this throw no shadow that could be seen. */
const UNSEEN_SHADOWS = -20;
/** Clouds are lit from within, or the meadow would make them green. */
const CLOUD_GLOW = 0x70767c;

/** Who watches from near by: the place and size on a wide screen and on a tall one, the coat and the animal. */
type Place = readonly [x: number, z: number, size: number];
const FRIENDS: Partial<Record<OrchardKind, { wide: Place; tall: Place; coat: number; look: number }>> = {
  harvest: { wide: [3.35, -0.9, 1.45], tall: [1.9, 0.2, 0.92], coat: 0x4d8fc4, look: 0 },
  pollinate: { wide: [3.2, 0.7, 1.35], tall: [1.85, 1.1, 0.92], coat: 0x8f78cf, look: 2 },
  cider: { wide: [3.4, -0.3, 1.4], tall: [1.72, -2.15, 1.05], coat: 0x4fa39a, look: 1 },
  streams: { wide: [3.65, 1.8, 1.3], tall: [1.05, -1.3, 1], coat: 0xf0a83e, look: 1 },
  nursery: { wide: [3.3, 1.3, 1.35], tall: [1.9, -2.1, 1.1], coat: 0xe0708a, look: 1 },
};

/** The games that have a place of their own; the others stand on the lane. */
const PLACES: Partial<Record<OrchardKind, (kit: MeshKit, parent: Object3D) => Group>> = {
  nursery: nurseryPlace,
  market: marketPlace,
  streams: streamsPlace,
};

/** How far to either side no daisies grow. */
const LANE_WIDTH = 2.7;
const PAVED: Partial<Record<OrchardKind, number>> = { nursery: 4.6, market: 6.6, streams: 3.2 };

/** What the ambience looks for. */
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

/** Its user data hold the life in it, for the visitors. */
export function orchardScenery(stage: ActivityStage, kind: OrchardKind, calm = () => false): Group {
  const kit = createMeshKit({ batch: true });
  const root = stage.worldGroup();
  const aspect = stage.W / stage.H;
  const tall = aspect < 1;
  const view = playView(aspect, kind);
  stage.setPerspective(view);

  const place = PLACES[kind];
  orchardMeadow(kit, root, place ? PAVED[kind] : LANE_WIDTH);
  place?.(kit, root);
  if (!place) orchardLane(kit, root, kind);
  orchardFields(kit, root);
  // In the bee garden only the tree's flowers count: berries grow in the troughs.
  flowerTroughs(kit, root, nearestGround(view), tall, kind === 'pollinate');
  const friend = FRIENDS[kind];
  if (friend) {
    const [x, z, size] = friend[tall ? 'tall' : 'wide'];
    const neighbour = orchardNeighbour(kit, root, friend.coat, friend.look);
    neighbour.position.set(x, 0, z);
    neighbour.scale.setScalar(size);
    neighbour.rotation.y = -0.08 * x;
  }
  if (kind === 'market') {
    const cottage = orchardCottage(kit, root);
    cottage.position.set(0, 0, -20);
    cottage.rotation.y = 0.1;
  }
  groundScenery(stage, root);
  mergeAround(stage, root, objectsNamed(root, ...SOUGHT));

  const tree = orchardTree(kit, new Group(), 1, !place);
  mergeScenery(stage, tree);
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
  if (place) orchardHills(root, plant);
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
  root.userData.life = orchardAmbience(stage, kind, root, place !== undefined, calm);
  summerDay(stage);
  groundThings(stage, ...objectsNamed(root, 'orchard-neighbour', 'orchard-fowl'));
  return root;
}
