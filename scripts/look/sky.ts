// Shows the models of the sky games, with their variants.
// sky&props=cloud,animal                       only these models
// sky&stage=g-cloud-weather&height=600&age=3   the place of a game without its things, in a wide and a tall picture

import { ActivityStage } from '../../src/activities/ActivityStage';
import type { ActivityId } from '../../src/core/activityIds';
import { createSkyKit, SKY_COLORS, SKY_MODELS, type SkyModel } from '../../src/islands/packs/sky/kit';
import { buildSkyStage } from '../../src/islands/packs/sky/stage';
import { screenOf, skyView } from '../../src/islands/packs/sky/views';
import { SKY_PLACES } from '../../tests/unit/sky/skyPlaces';
import { keepPicture } from './keepPicture';

const BACKGROUND = 0x9fc4d4;
const VARIANTS: Partial<Record<SkyModel, readonly number[]>> = {
  cloud: [0, 1, 2],
  wind: [0, 1],
  animal: [0, 1, 2, 30, 31, 32, 33],
  bridge: [0, 2],
  biscuit: [0, 2],
  seed: [0, 1, 2, 3, 4, 5],
  sugar: [0, 1, 2],
  leaf: [0, 1],
  star: [0, 1, 2],
  garden: [0, 3, 6],
  'organ-route': [1, 14],
};
const COLUMNS = 8;
const CELL = { across: 2.5, down: 2.9 };

const query = new URLSearchParams(location.search);
if (query.has('stage')) showStages(query.get('stage')!.split(','));
else showModels((query.get('props')?.split(',') as SkyModel[] | undefined) ?? SKY_MODELS);

function showModels(kinds: readonly SkyModel[]): void {
  const cells = kinds.flatMap(kind => (VARIANTS[kind] ?? [0]).map(variant => ({ kind, variant })));
  for (let start = 0; start < cells.length; start += 4 * COLUMNS) {
    const stage = new ActivityStage(1000, 640, document.body, BACKGROUND, () => false);
    const kit = createSkyKit();
    stage.setPerspective({
      position: [0, 9, 24],
      target: [0, 0, 0],
      fov: Number(query.get('fov') ?? 31),
      shadowSpan: 16,
    });
    cells.slice(start, start + 4 * COLUMNS).forEach(({ kind, variant }, index) => {
      const model = kit.model(kind, SKY_COLORS[index % SKY_COLORS.length], variant);
      const column = index % COLUMNS;
      const row = Math.floor(index / COLUMNS);
      model.position.set(CELL.across * (column - (COLUMNS - 1) / 2), CELL.down * (1.5 - row), 0);
      if (kind.startsWith('organ') || kind === 'garden') model.scale.setScalar(0.55);
      stage.root.add(model);
    });
    keepPicture(stage, 'models');
    stage.dispose();
  }
}

function showStages(games: readonly string[]): void {
  const height = Number(query.get('height') ?? 400);
  for (const game of games as ActivityId[])
    for (const shape of [16 / 9, 390 / 844]) {
      const width = Math.round(height * shape);
      const stage = new ActivityStage(width, height, document.body, BACKGROUND, () => false);
      const place = SKY_PLACES.get(game)!;
      stage.setPerspective(skyView(screenOf(width, height), place.views).camera);
      buildSkyStage(stage, place);
      for (let age = Number(query.get('age') ?? 0.1); age > 0; age -= 0.05) stage.render(50);
      keepPicture(stage, game);
      stage.dispose();
    }
}
