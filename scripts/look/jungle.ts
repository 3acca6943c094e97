// Shows the places of the jungle games without their things, each in a wide and a tall picture.
// jungle&place=spa,ferry&height=480&age=3   only these places, at this height, after three seconds
// jungle&props                              all things that the jungle's kit can make

import { Fog, type Object3D } from 'three';
import { ActivityStage } from '../../src/activities/ActivityStage';
import {
  buildJungleScenery,
  JungleKit,
  type JunglePlace,
  jungleCameraView,
} from '../../src/islands/packs/wildlife/environment';
import { keepPicture } from './keepPicture';

const SKY = 0xaedbe2;
const query = new URLSearchParams(location.search);
const height = Number(query.get('height') ?? 330);

if (query.has('props')) showProps();
else showPlaces();

function showProps(): void {
  const stage = new ActivityStage(1000, 640, document.body, 0xb9d3a4, () => false);
  stage.setPerspective({ position: [0, 5.5, 12], target: [0, 0.3, 0], fov: 28, shadowSpan: 12 });
  const kit = new JungleKit();
  const cells = stage.worldGroup();
  const floor = kit.c.box(cells, 0x8fb573, 0, -0.1, 0, 40, 0.2, 30, 0.02);
  floor.castShadow = false;
  const bench = stage.worldGroup();
  kit.bench(bench, 0, 0, 1.6, 0.8, 0.5);
  const basket = stage.worldGroup();
  kit.basket(basket, 0, 0, 0);
  const leaf = stage.worldGroup();
  kit.leaf(leaf, 0, 0.3, 0);
  const props: Object3D[] = [
    ...(['elephant', 'monkey', 'parrot', 'toucan', 'butterfly'] as const).map(kind => kit.animal(kind)),
    ...[0, 1, 2].map(kind => kit.fruit(kind)),
    ...[0, 1, 2].map(kind => kit.fruit(kind, true)),
    kit.knife(),
    kit.mallet(),
    ...[0, 1, 2].map(kind => kit.flower(kind).root),
    kit.bowl(0xa77754, 0.58, 1.7),
    ...(['soap', 'towel', 'water', 'note'] as const).map(kind => kit.token(kind, 1)),
    kit.replay(),
    bench,
    basket,
    leaf,
  ];
  props.forEach((prop, index) => {
    const [column, row] = [index % 7, Math.floor(index / 7)];
    prop.position.set(1.3 * (column - 3), 0, 1.6 * row - 2.6);
    stage.root.add(prop);
  });
  keepPicture(stage, 'props');
  stage.dispose();
}

function showPlaces(): void {
  const folders = import.meta.glob<{ place: JunglePlace }>(
    '../../src/islands/packs/wildlife/jungle/*/place.ts',
    { eager: true },
  );
  const wanted = query.get('place')?.split(',');
  const places = Object.values(folders).map(({ place }) => place);
  for (const place of places.filter(({ name }) => wanted?.includes(name) ?? true))
    for (const shape of [16 / 9, 390 / 844]) {
      const width = Math.round(height * shape);
      const stage = new ActivityStage(width, height, document.body, SKY, () => false);
      stage.setPerspective(jungleCameraView(place, width, height));
      if (place.hazy) stage.scene.fog = new Fog(SKY, 32, 68);
      const scenery = buildJungleScenery(stage.root, place, new JungleKit());
      scenery.animate(Number(query.get('age') ?? 1));
      keepPicture(stage, place.name);
      stage.dispose();
    }
}
