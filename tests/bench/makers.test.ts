import type { Object3D } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import { outlineOf } from '../../src/activities/hand/outline';
import type { ActivityId } from '../../src/core/activityIds';
import type { ScreenPoint } from '../../src/core/screenPoint';
import { BIRD_FEATURES } from '../../src/islands/packs/makers/games/puzzle/workpiece';
import type { MakerKind } from '../../src/islands/packs/makers/kinds';
import type { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import { visibleInTree } from '../../src/world/kit/visibleInTree';
import { ChildsHand } from './childsHand';
import { flatPicture } from './flatPicture';
import { awaitMove, perform } from './helpPlayer';
import type { OpenGame } from './openGame';

it.each(['tool-0', 'creation'])(
  'who taps %s while the engine still drives round sees it hurry home, and the carriages grow',
  async tapped => {
    const { game } = await ChildsHand.open('g-train');
    onTestFinished(() => game.close());
    let move = awaitMove(game);
    for (; !move.end; move = awaitMove(game)) perform(game, move);
    game.run(800);
    const { hand } = game.scene as unknown as { hand: MakerActivity['hand'] };
    const seen = (name: string) => hand.seen([hand.thing(`g-train-${name}`)!])[0];
    const train = () => ({ engine: seen('creation').x, carriage: seen('target-0').width });
    game.tap(seen(tapped));
    game.run(100);
    const soon = train();
    game.run(400);
    const later = train();
    game.run(5000);
    const { engine, carriage } = train();
    expect(Math.abs(soon.engine - engine)).toBeGreaterThan(20);
    expect(soon.carriage).toBeLessThan(10);
    expect(later.engine).toBeCloseTo(engine, 0);
    expect(later.carriage).toBeCloseTo(carriage, 0);
  },
);

it.each<[MakerKind, place: string, piece?: string]>([
  ['puzzle', 'an empty place'],
  ['kite', 'an empty place'],
  ['musicbox', 'an empty place'],
  ['musicbox', 'a note', 'tool-1'],
  ['mosaic', 'a tile', 'tool-1'],
])('%s: %s looks as before until the piece for its place has landed there', async (kind, _, another) => {
  const child = await ChildsHand.open(`g-${kind}`, { width: 390, height: 844 });
  const { game } = child;
  onTestFinished(() => game.close());
  const { stage } = game.scene;
  const move = awaitMove(game);
  if (another) {
    perform(game, move);
    game.run(1500);
  }
  const { end } = move;
  const start = another ? child.at(another) : move.start;
  const [column, row] = [Math.floor(end!.x / 6), Math.floor(end!.y / 12)];
  const place = () =>
    stage
      .asDrawn(() => flatPicture(stage.scene, stage.camera, game.size))
      .slice(row - 1, row + 2)
      .map(letters => letters.slice(column - 2, column + 3));
  const before = place();
  game.tap(start);
  game.run(300);
  game.tap(end!);
  game.run(60);
  expect(place()).toEqual(before);
  game.run(1500);
  expect(place()).not.toEqual(before);
});

it.each<[string, (game: OpenGame) => void]>([
  ['waits', () => {}],
  ['turns the tablet', game => game.turn(640, 400)],
  ['gets a call', game => game.call(1000)],
  ['chooses the wing at once', game => perform(game, awaitMove(game))],
])('the bird has its face once its last piece lies still, for a child who %s', async (_, then) => {
  const { game } = await ChildsHand.open('g-puzzle', { width: 390, height: 844 });
  onTestFinished(() => game.close());
  const scene = game.scene as MakerActivity;
  const hasFace = () => visibleInTree(scene.work.hero.getObjectByName(BIRD_FEATURES)!);
  for (; scene.state.phase === 0; game.run(100)) perform(game, awaitMove(game));
  expect(hasFace()).toBe(false);
  then(game);
  game.run(1500);
  expect(hasFace()).toBe(true);
});

it('two taps load a carriage behind the engine or its steam, and the engine still sends the train round', async () => {
  const child = await ChildsHand.open('g-train', { width: 844, height: 390 });
  const { game } = child;
  onTestFinished(() => game.close());
  for (; (game.scene as MakerActivity).state.phase === 0; game.run(4000)) perform(game, awaitMove(game));
  child.tap('tool-1');
  game.tap(child.at('creation'));
  game.run(200);
  expect(child.state).toMatchObject({ playing: true, aux: [-1, -1, -1], mistakes: 0 });
  game.run(4000);
  child.tap('tool-0', 'creation', 'tool-1');
  const { x, y } = child.at('target-1');
  game.tap({ x: x - 16, y: y + 8 });
  expect(child.state).toMatchObject({ aux: [0, 1, -1] });
});

it.each<[id: ActivityId, button: string, words: RegExp, marked: number, after?: string]>([
  ['g-cargo', 'act-0', /^Put every crate aboard/, 1],
  ['g-lighthouse', 'act-0', /^Turn the mirrors/, 1],
  ['g-dye', 'act-0', /^Mix two colours/, 1],
  ['g-train', 'act-0', /^Turn each track/, 0],
  ['g-marble', 'act-0', /^Tilt the ramps/, 0],
  ['g-robot', 'creation', /^Make a path/, 0],
  ['g-robot', 'creation', /^Make a path/, 0, 'target-0'],
])(
  'who tries %s out too early hears what is missing, and sees it if that is a mistake',
  async (id, button, words, marked, after) => {
    const child = await ChildsHand.open(id);
    const { game } = child;
    onTestFinished(() => game.close());
    if (after) child.tap(after);
    game.tap(child.at(button));
    game.run(500);
    const caption = document.getElementById('game')?.querySelector('.action-caption');
    expect(caption?.lastElementChild?.textContent).toMatch(words);
    const { stage } = game.scene;
    const rings = stage.root.children.filter(({ type, visible }) => type === 'Mesh' && visible);
    expect(rings.filter(({ renderOrder }) => renderOrder === 100)).toHaveLength(marked);
  },
);

/**
 * The games in which pieces fly from a tray to the work. In all others its places are filled or changed where they are.
 */
const WITH_FLIGHTS: readonly MakerKind[] = [
  ...(['cargo', 'loom', 'mosaic', 'musicbox'] as const),
  ...(['train', 'puzzle', 'robot', 'kite'] as const),
];

it.each(WITH_FLIGHTS)('%s: a piece that two taps bring to the work comes from its tray', async kind => {
  const { game } = await ChildsHand.open(`g-${kind}`);
  onTestFinished(() => game.close());
  const scene = game.scene as MakerActivity;
  const { stage } = scene;
  const thing = (name: string) => scene.things().find(input => input.name === name)!;
  const seenAt = (object: Object3D) => outlineOf(stage, object, new Set())!.middle;
  let first: ScreenPoint | undefined;
  let last: Object3D | undefined;
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const { arrived } = scene.work.transition ?? {};
    if (arrived && arrived !== last) first ??= seenAt(arrived);
  };
  for (let moves = 0; moves < 20 && !game.hasSticker; moves++) {
    const move = awaitMove(game);
    if (!move.end) {
      perform(game, move);
      continue;
    }
    game.tap(move.start);
    game.run(300);
    const tray = seenAt(thing(move.from).object);
    const isGhost = thing(move.to).ghost;
    first = undefined;
    last = scene.work.transition?.arrived;
    game.tap(move.end);
    game.run(1000);
    if (!first || isGhost) continue;
    const { x, y } = first;
    expect(Math.hypot(x - tray.x, y - tray.y)).toBeLessThan(40);
  }
});

it('a crate on board slides aside for one that takes its place, and back again', async () => {
  const child = await ChildsHand.open('g-cargo', { width: 390, height: 844 });
  const { game } = child;
  onTestFinished(() => game.close());
  const scene = game.scene as MakerActivity;
  const path: number[] = [];
  child.carry('tool-5', 'target-0');
  game.everyFrame = () =>
    scene.stage.asDrawn(() => {
      const crate = scene.work.hero.getObjectByName('cargo-crate-5')!;
      crate.updateWorldMatrix(true, true);
      path.push(outlineOf(scene.stage, crate, new Set())!.middle.x);
    });
  child.carry('tool-0', 'target-0');
  child.tap('return-0');
  const steps = path.slice(1).map((x, i) => Math.abs(x - path[i]));
  expect(Math.max(...path) - Math.min(...path)).toBeGreaterThan(20);
  expect(Math.max(...steps)).toBeLessThan(10);
});

it('the robot sets off for a child who taps it while its last button still settles', async () => {
  const child = await ChildsHand.open('g-robot');
  const { game } = child;
  onTestFinished(() => game.close());
  while ((game.scene as MakerActivity).state.phase < 2) perform(game, awaitMove(game));
  game.run(400);
  game.tap(child.at('creation'));
  expect(child.state).toMatchObject({ playing: true });
});

it("the lock's pump is left after three half turns, with the knob of its wheel under the finger", async () => {
  const child = await ChildsHand.open('g-lock');
  const { game } = child;
  onTestFinished(() => game.close());
  for (let moves = 0; moves < 2; moves++) perform(game, awaitMove(game));
  game.run(500);
  expect(child.state).toMatchObject({ step: 4 });
  const wheel = (game.scene as MakerActivity).work.hero.getObjectByName('crank-wheel')!;
  expect(Math.cos(wheel.rotation.z)).toBeLessThan(-0.5);
});

it("a tap turns the lighthouse's mirror, which does not leap to its next place", async () => {
  const child = await ChildsHand.open('g-lighthouse');
  const { game } = child;
  onTestFinished(() => game.close());
  const angles: number[] = [];
  game.everyFrame = () => {
    const { hero } = (game.scene as MakerActivity).work;
    angles.push(hero.getObjectByName('mirror-cog')!.rotation.z);
  };
  child.tap('target-0');
  expect(angles.at(-1)).toBeCloseTo(-Math.PI / 2);
  expect(angles.filter(angle => angle < -0.2 && angle > -1.4).length).toBeGreaterThan(2);
});

/** Leads the robot to its goal, where it waits for its buttons. */
async function robotWithoutButtons() {
  const child = await ChildsHand.open('g-robot');
  const { game } = child;
  onTestFinished(() => game.close());
  const scene = game.scene as MakerActivity;
  for (; scene.state.phase === 0; game.run(600)) perform(game, awaitMove(game));
  game.run(3000);
  return { child, scene };
}

it('a button that a tap sends to the socket of another one goes into its own', async () => {
  const { child, scene } = await robotWithoutButtons();
  child.tap('tool-0');
  child.game.tap(child.sees('target-2'));
  child.game.run(3000);
  expect(scene.state).toMatchObject({ aux: [1, 0, 0], mistakes: 0 });
});

it.each([-0.4, 0.4])(
  'a button may be let go anywhere on the robot, %d of its height from its middle',
  async off => {
    const { child, scene } = await robotWithoutButtons();
    const robot = scene.things().find(({ name }) => name === 'g-robot-creation')!;
    const { middle, height } = outlineOf(scene.stage, robot.object, new Set())!;
    child.carry('tool-0', { x: middle.x, y: middle.y + off * height });
    expect(scene.state.aux).toEqual([1, 0, 0]);
  },
);

it.each(['lock', 'bridge'])(
  'a finished %s stands as its show has left it, also on a turned tablet',
  async kind => {
    const child = await ChildsHand.open(`g-${kind}`);
    const { game } = child;
    onTestFinished(() => game.close());
    child.playOn();
    game.run(4000);
    const places = () => (game.scene as MakerActivity).work.movers.map(({ position }) => position.toArray());
    const before = places();
    game.turn(768, 1024);
    game.run(500);
    expect(places()).toEqual(before);
  },
);
