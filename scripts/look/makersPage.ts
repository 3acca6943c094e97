// The settings of the makers' games, each with the start of its work, in a wide and in a tall picture. The address may
// name some kinds and a height: makers.html?kind=boat,loom&height=480

import { ActivityStage } from '../../src/activities/ActivityStage';
import { MAKER_KINDS, type MakerKind, newMakerState } from '../../src/islands/packs/makers/rules';
import { buildMakerSetting } from '../../src/islands/packs/makers/setting';
import { buildMakerWork, workPlan } from '../../src/islands/packs/makers/workbench';

const query = new URLSearchParams(location.search);
const height = Number(query.get('height') ?? 330);
const kinds = (query.get('kind')?.split(',') ?? MAKER_KINDS) as MakerKind[];
const costs: string[] = [];

for (const kind of kinds)
  for (const shape of [16 / 9, 390 / 844]) {
    const stage = new ActivityStage(Math.round(height * shape), height, document.body, 0xffffff, () => false);
    buildMakerSetting(stage, kind);
    if (workPlan(kind)) buildMakerWork(stage, newMakerState(kind));
    stage.render(0);
    const { calls, triangles } = stage.renderer.info.render;
    costs.push(`${kind} ${calls} draw calls ${triangles}`);
    const picture = new Image(stage.W, stage.H);
    picture.src = stage.renderer.domElement.toDataURL();
    stage.dispose();
    document.body.append(picture);
  }
document.title = costs.join(', ');
