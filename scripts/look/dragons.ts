// Shows the props of the dragon games, with their variants and signs.
// dragons&props=dragon,egg              only these props
// dragons&valley=egg&height=500&age=3   the place of a game without its props, on three screens, after three seconds

import { ActivityStage } from '../../src/activities/ActivityStage';
import type { DragonGameKind } from '../../src/islands/packs/fantasy/dragonGames';
import {
  createFantasyKit,
  FANTASY_COLORS,
  FANTASY_MODELS,
  type FantasyModel,
  type Mark,
} from '../../src/islands/packs/fantasy/kit';
import { placeOf } from '../../src/islands/packs/fantasy/places';
import { addDragonEnvironment } from '../../src/islands/packs/fantasy/scenery/environment';
import { dragonAmbientLife } from '../../src/islands/packs/fantasy/scenery/life';
import { dragonCameraPose } from '../../src/islands/packs/fantasy/views';
import { keepPicture } from './keepPicture';

const BACKGROUND = 0xb4d7d8;
const VARIANTS: Partial<Record<FantasyModel, readonly number[]>> = {
  egg: [0, 3],
  wet: [2],
  embers: [0, -1, 1, 3],
  dough: [-1, -3, 2, 5],
  stamp: [0, 2],
  oven: [0, 4],
  water: [1, 3, -1],
  wing: [0, 1],
  setting: [0, 2],
  chest: [0, 1],
};
const SIGNED: readonly FantasyModel[] = ['stone', 'socket', 'setting', 'scale', 'gem'];
const MARKS: readonly Mark[] = [0, 1, 2];
const SMALL: Partial<Record<FantasyModel, number>> = {
  dragon: 0.7,
  oven: 0.6,
  lock: 0.4,
  boat: 0.65,
  gate: 0.8,
};
const COLUMNS = 8;
const ROWS = 4;
const CELL = { across: 2.5, down: 2.9 };

const query = new URLSearchParams(location.search);
if (query.has('valley')) showValleys(query.get('valley')!.split(',') as DragonGameKind[]);
else showModels((query.get('props')?.split(',') as FantasyModel[] | undefined) ?? FANTASY_MODELS);

function showModels(kinds: readonly FantasyModel[]): void {
  const cells = kinds.flatMap(kind =>
    (VARIANTS[kind] ?? [0]).flatMap(variant =>
      (SIGNED.includes(kind) ? MARKS : [undefined]).map(mark => ({ kind, variant, mark })),
    ),
  );
  for (let start = 0; start < cells.length; start += ROWS * COLUMNS) {
    const stage = new ActivityStage(1000, 640, document.body, BACKGROUND, () => false);
    const kit = createFantasyKit();
    stage.setPerspective({ position: [0, 9, 24], target: [0, 0, 0], fov: 31, shadowSpan: 16 });
    cells.slice(start, start + ROWS * COLUMNS).forEach(({ kind, variant, mark }, index) => {
      const colour = FANTASY_COLORS[index % FANTASY_COLORS.length];
      const model = kit.model(kind, colour, variant, mark);
      const [column, row] = [index % COLUMNS, Math.floor(index / COLUMNS)];
      model.position.set(CELL.across * (column - (COLUMNS - 1) / 2), CELL.down * (1.3 - row), 0);
      model.scale.setScalar(SMALL[kind] ?? 1);
      stage.root.add(model);
    });
    keepPicture(stage, 'models');
    stage.dispose();
  }
}

function showValleys(kinds: readonly DragonGameKind[]): void {
  const age = Number(query.get('age') ?? 0.1);
  for (const kind of kinds)
    for (const [W, H] of [
      [1000, 562],
      [760, 351],
      [390, 844],
    ]) {
      const stage = new ActivityStage(W, H, document.body, BACKGROUND, () => false);
      stage.setPerspective(dragonCameraPose(W, H, placeOf(kind).views));
      const life = dragonAmbientLife(addDragonEnvironment(stage, kind), kind, stage);
      life.animate(age);
      keepPicture(stage, kind);
      stage.dispose();
    }
}
