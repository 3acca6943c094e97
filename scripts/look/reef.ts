// Shows the models of the reef games side by side, from an activity's camera.
// &show=pearls or another reef game: its scenery instead
// More: &near=2 &x=0 &y=1 &z=2 &time=3

import { ActivityStage } from '../../src/activities/ActivityStage';
import { againClam, clamShell, undoClam } from '../../src/islands/underwater/models/clams';
import {
  fishModel,
  octopusModel,
  paddleFlippers,
  seaCreature,
  turtleModel,
} from '../../src/islands/underwater/models/creatures';
import { BEAD_COLORS, beadModel, coralSprig } from '../../src/islands/underwater/models/props';
import { reefGroup } from '../../src/islands/underwater/models/shapes';
import type { ReefPlace } from '../../src/islands/underwater/reef/place';
import { buildReefScenery } from '../../src/islands/underwater/reef/scenery';
import { underwaterCameraView } from '../../src/islands/underwater/viewpoints';
import { keepPicture } from './keepPicture';

const query = new URLSearchParams(location.search);
const number = (name: string, usual: number) => Number(query.get(name) ?? usual);
const folders = import.meta.glob<{ place: ReefPlace }>('../../src/islands/underwater/*/place.ts', {
  eager: true,
});
const places = Object.values(folders).map(({ place }) => place);
const show = query.get('show');
const place = places.find(({ name }) => name === (show ?? 'pearls'))!;

const stage = new ActivityStage(innerWidth, innerHeight, document.body, 0x3a8a99, () => false);
const view = underwaterCameraView(place, innerWidth, innerHeight);
const [x, y, z] = view.target;
const target = [number('x', x), number('y', y), number('z', z)] as const;
stage.setPerspective({ ...view, target, fov: 48 / number('near', 1) });

if (show) buildReefScenery(stage, place).animate(number('time', 3));
else layOut();

function layOut(): void {
  stage.box(stage.root, 0xb49c79, 0, -0.2, 0, 14, 0.4, 12, 0.1);
  const opened = (lid: number, colour?: number) => (parent: ReturnType<typeof reefGroup>) => {
    clamShell(stage, parent, colour).lid.rotation.x = lid;
  };
  const swimming = (colour?: number) => (parent: ReturnType<typeof reefGroup>) => {
    const turtle = turtleModel(stage, parent, colour);
    paddleFlippers(turtle, 1);
  };
  const rows: ((parent: ReturnType<typeof reefGroup>) => unknown)[][] = [
    [
      parent => octopusModel(stage, parent),
      ...[0, 1, 2].map(kind => (parent: ReturnType<typeof reefGroup>) => coralSprig(stage, parent, kind)),
    ],
    [
      parent => fishModel(stage, parent),
      ...[1, 2].map(kind => (parent: ReturnType<typeof reefGroup>) => seaCreature(stage, parent, kind)),
      swimming(),
      parent => {
        swimming(0xa2b8d1)(parent);
        parent.rotation.set(-0.6, 0, 0);
      },
      parent => {
        swimming()(parent);
        parent.rotation.y = 1.2;
      },
    ],
    [opened(0), opened(-0.8, BEAD_COLORS[0]), opened(-3, BEAD_COLORS[2]), undoClamAt, againClamAt],
    [0, 1, 2].flatMap(color =>
      [0, 1].map(
        shape => (parent: ReturnType<typeof reefGroup>) =>
          beadModel(stage, parent, BEAD_COLORS[color], shape),
      ),
    ),
  ];
  rows.forEach((row, line) => {
    row.forEach((make, place) => {
      make(reefGroup(stage.root, (place - (row.length - 1) / 2) * 1.9, 0.3, -3 + 2 * line));
    });
  });
}

function undoClamAt(parent: ReturnType<typeof reefGroup>) {
  undoClam(stage, parent);
}
function againClamAt(parent: ReturnType<typeof reefGroup>) {
  againClam(stage, parent);
}

keepPicture(stage, show ?? 'models');
stage.dispose();
