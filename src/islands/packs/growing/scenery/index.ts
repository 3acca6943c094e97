// The village around an orchard game: the camera, sky and light, the meadow, and the place where the game stands.

import { Color, DirectionalLight, Fog, Group, HemisphereLight, Mesh, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { onePiece } from '../../../../activities/kits/mergeScenery';
import { nearView } from '../../../../activities/kits/nearView';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { vertexColorMaterial, withoutShadows } from '../../../../world/kit/shapes';
import { orchardAmbience } from '../ambience';
import { orchardTree } from '../props';
import type { OrchardKind } from '../rules';
import { orchardCottage } from './cottage';
import { orchardFields } from './fields';
import { flowerTroughs } from './flowerTrough';
import { orchardHills, type Plant } from './hills';
import { LANE_TREES, orchardLane } from './lane';
import { marketPlace } from './marketPlace';
import { orchardMeadow } from './meadow';
import { orchardNeighbour } from './neighbour';
import { nurseryPlace } from './nurseryPlace';
import { streamsPlace } from './streamsPlace';
import { orchardCameraView } from './view';

export { orchardAgainSign } from './againSign';
export { orchardCameraView } from './view';

/** The part of a wide view that the games need; on the widest screens the camera is close already. */
const NEAR = 0.8;
const CLOSE_BY = 1.8;
const SKY = 0xc5e3df;
const FOG = { from: 28, to: 90 };
/** Scenery is a little quieter than what can be touched. */
const QUIET = 0xe8e8e0;
/** Trees farther off than this throw no shadow that could be seen. */
const UNSEEN_SHADOWS = -20;
/** Clouds are lit from within, or the meadow would make them green. */
const CLOUD_GLOW = 0x5a5650;

/** Who watches where no place has a neighbour of its own. */
const FRIENDS: Partial<Record<OrchardKind, { at: readonly [x: number, z: number]; coat: number }>> = {
  harvest: { at: [2.75, -2.1], coat: 0x7fa0b4 },
  pollinate: { at: [2.3, 1.1], coat: 0x7fa79a },
  cider: { at: [1.72, -2.15], coat: 0xc9826a },
  streams: { at: [1.05, -1.3], coat: 0xcf9a5c },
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
  const view = orchardCameraView(aspect, kind);
  stage.setPerspective(aspect > CLOSE_BY ? view : nearView(view, aspect, NEAR));
  stage.scene.background = new Color(SKY);
  stage.scene.fog = new Fog(SKY, FOG.from, FOG.to);

  const place = PLACES[kind];
  orchardMeadow(kit, root, place ? PAVED[kind] : LANE_WIDTH);
  place?.(kit, root);
  if (!place) orchardLane(kit, root, kind);
  orchardFields(kit, root);
  const friend = FRIENDS[kind];
  if (friend) {
    // In the bee garden only the tree's flowers count.
    if (kind !== 'pollinate') flowerTroughs(kit, root);
    const [x, z] = friend.at;
    const neighbour = orchardNeighbour(kit, root, friend.coat);
    neighbour.position.set(x, 0, z);
    neighbour.rotation.y = -0.12 * x;
  }
  if (kind === 'market') {
    const cottage = orchardCottage(kit, root);
    cottage.position.set(0, 0, -20);
    cottage.rotation.y = 0.1;
  }
  onePiece(stage, root, SOUGHT);

  const tree = onePiece(stage, orchardTree(kit, new Group(), 1, !place));
  const plant: Plant = (x, y, z, size) => {
    const planted = tree.clone();
    planted.position.set(x, y, z);
    planted.rotation.y = 0.4 * Math.sin(5 * x);
    planted.scale.setScalar(size);
    if (z < UNSEEN_SHADOWS) withoutShadows(planted);
    root.add(planted);
  };
  if (place) orchardHills(root, plant);
  else for (const [x, z, size] of LANE_TREES) plant(x, 0, z, size);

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
  lightUp(stage);
  return root;
}

function lightUp({ scene }: ActivityStage): void {
  scene.traverse(light => {
    if (light instanceof HemisphereLight) light.intensity = 2.1;
    if (!(light instanceof DirectionalLight)) return;
    light.intensity = 3;
    light.position.set(-8, 16, 10);
    light.target.position.set(0, 1, -1);
  });
}
