// The sky's 45 models, in the order of the kit, those with variants more than once. The address may name some of
// them: sky.html?props=cloud,animal

import { ActivityStage } from '../../src/activities/ActivityStage';
import { createSkyKit, SKY_COLORS, SKY_MODELS, type SkyModel } from '../../src/islands/packs/sky/kit';

const BACKGROUND = 0x9fc4d4;
const VARIANTS: Partial<Record<SkyModel, readonly number[]>> = {
  cloud: [0, 1, 2],
  wind: [0, 1],
  animal: [0, 1, 2],
  bridge: [0, 2],
  biscuit: [0, 2],
  garden: [0, 3, 6],
  'organ-route': [1, 14],
};
const COLUMNS = 8;
const CELL = { across: 2.5, down: 2.9 };

const query = new URLSearchParams(location.search);
const costs: string[] = [];
const wanted = query.get('props')?.split(',') as SkyModel[] | undefined;
showModels(wanted ?? SKY_MODELS);
document.title = costs.join(', ');

function keepPicture(stage: ActivityStage, name: string): void {
  stage.render(0);
  const { calls, triangles } = stage.renderer.info.render;
  costs.push(`${name} ${calls} draw calls ${triangles}`);
  const picture = new Image(stage.W, stage.H);
  picture.src = stage.renderer.domElement.toDataURL();
  stage.dispose();
  document.body.append(picture);
}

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
  }
}
