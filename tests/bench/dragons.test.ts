import { type Object3D, Vector3 } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import { settings } from '../../src/core/settings';
import type { DragonActivity } from '../../src/islands/packs/fantasy/DragonActivity';
import type { RoundScene } from '../../src/islands/rounds/RoundScene';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { ChildsHand } from './childsHand';
import { awaitMove, perform, playWhile, shownMove } from './helpPlayer';
import { openGame } from './openGame';
import { Seen } from './seen';
import { SHAPES } from './shapes';

it('points with one hand: the guide of the dragon games hides while the help is open', async () => {
  const game = await openGame('g-dragon-egg', { width: 640, height: 480 });
  const { scene } = game;
  const guides = () => {
    game.run(100);
    return scene.stage.root.getObjectByName('fantasy-guide')?.visible;
  };
  expect(guides()).toBe(true);
  scene.helpWobble(gatherHelpTargets(scene).map(({ name }) => name));
  expect(guides()).toBe(false);
  scene.helpWobble([]);
  expect(guides()).toBe(true);
  game.close();
});

it.each([
  ['g-dragon-wings', 'glider', 'wing-0'],
  ['g-dragon-forge', 'crown', 'gem-0'],
] as const)('%s: what rides on the %s is let go with it', async (id, carrier, rider) => {
  const game = await openGame(id, { width: 390, height: 844 });
  onTestFinished(() => game.close());
  const { stage, hand } = game.scene as unknown as RoundScene;
  const props = game.scene as unknown as { node(name: string): { object: Object3D } };
  let move = awaitMove(game);
  for (; !(move.from.endsWith(carrier) && move.to); move = awaitMove(game)) {
    perform(game, move);
    game.run(2500);
  }
  const places: Vector3[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const { matrixWorld } = hand.thing(move.from)!.object;
    const seat = props.node(rider).object.getWorldPosition(new Vector3());
    places.push(seat.applyMatrix4(matrixWorld.clone().invert()));
  };
  perform(game, move);
  game.run(1000);
  expect(Math.max(...places.map(place => place.distanceTo(places[0])))).toBeLessThan(0.01);
});

it.each(SHAPES)('no gate stands before the glider that has landed, on $width × $height', async shape => {
  const game = await openGame('g-dragon-wings', shape);
  onTestFinished(() => game.close());
  const props = game.scene as unknown as { node(name: string): { object: Object3D } };
  for (; !game.hasSticker; game.run(2500)) perform(game, awaitMove(game));
  const seen = () => new Seen(game).of('g-dragon-wings-glider').length;
  const withGates = seen();
  for (const gate of [0, 1, 2]) props.node(`gate-${gate}`).object.visible = false;
  expect(withGates).toBeGreaterThan(0.95 * seen());
});

it('the ferry waits at its locks until a tap sends it across', async () => {
  const child = await ChildsHand.open('g-dragon-ferry');
  onTestFinished(() => child.game.close());
  child.carry('cargo-0', 'well-0');
  child.carry('cargo-1', 'well-1');
  child.tap('sail');
  expect(child.state).toMatchObject({ phase: 1, guide: ['boat'] });
  child.game.tap(child.at('boat'));
  child.game.run(500);
  expect(child.state, 'the first lock opens').toMatchObject({ steps: 1 });
  child.game.run(10_000);
  expect(child.state).toMatchObject({ phase: 3, route: 3, mistakes: 0 });
  child.carry('cargo-0', 'dock');
  child.carry('cargo-1', 'dock');
  expect(child.state).toMatchObject({ done: true });
  expect(child.state, 'what undo remembers stays inside').not.toHaveProperty('before');
});

it.each(SHAPES)('the child comes along to the far end, on $width × $height', async shape => {
  const travellers = { 'g-dragon-wings': 'glider', 'g-dragon-ferry': 'boat' } as const;
  for (const id of ['g-dragon-wings', 'g-dragon-ferry'] as const) {
    const game = await openGame(id, shape);
    onTestFinished(() => game.close());
    /** The part of the picture that a thing fills. */
    const share = (thing: string) => new Seen(game).of(`${id}-${thing}`).length / new Seen(game).points;
    const isDone = () => (game.scene.getState() as { done: boolean }).done;
    const play = () => {
      perform(game, awaitMove(game));
      game.run(3000);
    };
    const atStart = share(travellers[id]);
    // Every other flight ends on the other side.
    for (const round of [0, 1]) {
      while (!isDone()) play();
      expect(share(travellers[id]), `round ${round}`).toBeGreaterThan(Math.max(0.025, 1.5 * atStart));
      expect(share('replay'), `round ${round}`).toBeGreaterThan(0.004);
      play();
      expect(share(travellers[id])).toBeCloseTo(atStart, 2);
    }
    game.close();
  }
});

it.each(SHAPES.flatMap(shape => [false, true].map(calm => ({ ...shape, calm }))))(
  'the child sees the ferry all the way, and the far quay stands still then, on $width × $height, calm: $calm',
  async ({ calm, ...shape }) => {
    settings.reducedMotion = calm;
    const child = await ChildsHand.open('g-dragon-ferry', shape);
    const { game } = child;
    onTestFinished(() => {
      settings.reducedMotion = false;
      game.close();
    });
    const anchor = (thing: string) =>
      (game.scene as unknown as { node(name: string): { anchor: Object3D } }).node(thing).anchor;
    const spot = (thing: string) => {
      const { x, y } = game.scene.stage.project(anchor(thing));
      return [Math.round(x), Math.round(y)];
    };
    const between = (...things: [string, string]) => {
      const [one, other] = things.map(thing => anchor(thing).getWorldPosition(new Vector3()));
      return one.distanceTo(other);
    };
    child.carry('cargo-0', 'well-0');
    child.carry('cargo-1', 'well-1');
    child.tap('sail');
    game.tap(child.at('boat'));
    for (; !shownMove(game); game.run(200)) {
      const seen = new Seen(game);
      // When the boat has landed, only its chests can be touched.
      const ferry = ['boat', 'cargo-0'].flatMap(thing => seen.of(`g-dragon-ferry-${thing}`));
      expect(ferry.length, `at ${game.now} ms`).toBeGreaterThan(10);
      expect(spot('boat')[1], `at ${game.now} ms`).toBeLessThan(shape.height);
      for (const button of ['undo', 'replay'])
        expect(between('boat', button), `${button} at ${game.now} ms`).toBeGreaterThan(1.5);
    }
    game.run(500);
    const before = spot('dock');
    game.run(2000);
    expect(spot('dock')).toEqual(before);
  },
);

it.each([
  ['g-dragon-wings', 'mole', 7],
  ['g-dragon-ferry', 'crab', 3],
] as const)('%s: the %s that the child leaves behind goes home', async (id, kind, moves) => {
  const game = await openGame(id, { width: 844, height: 390 });
  onTestFinished(() => game.close());
  const scene = game.scene as DragonActivity;
  playWhile(game, made => made < moves);
  scene.forceVisitor(kind);
  game.run(3000);
  expect(scene.visitorState()).toMatchObject({ kind, phase: 'stay' });
  perform(game, awaitMove(game));
  // By itself it would stay for ten seconds.
  game.run(8500);
  expect(scene.visitorState().phase).not.toBe('stay');
});

it.each(SHAPES)('the ferry can be called back from the far quay, on $width × $height', async shape => {
  const child = await ChildsHand.open('g-dragon-ferry', shape);
  onTestFinished(() => child.game.close());
  child.carry('cargo-0', 'well-0');
  child.carry('cargo-1', 'well-1');
  child.tap('sail', 'boat');
  child.game.run(10_000);
  child.game.tap(child.at('undo'));
  child.game.run(600);
  const spot = (thing: string) =>
    child.game.scene.touchables!.thing(`g-dragon-ferry-${thing}`)!.object.position;
  expect(spot('boat').distanceTo(spot('replay')), 'no button lies in its way').toBeGreaterThan(2);
  child.game.run(2000);
  child.tap('undo');
  expect(child.state).toMatchObject({ phase: 2, route: 1 });
  child.tap('boat');
  child.game.run(10_000);
  expect(child.state).toMatchObject({ phase: 3, route: 3 });
});

it.each([
  ['g-dragon-egg', 0, 'nest'],
  ['g-dragon-egg', 4, 'vent-0'],
  ['g-dragon-bakery', 3, 'recipe'],
  ['g-dragon-bakery', 5, 'dough'],
  ['g-dragon-spa', 0, 'water'],
  ['g-dragon-forge', 3, 'hammer'],
  ['g-dragon-ferry', 0, 'buoy-0'],
] as const)(
  '%s after %i moves: a tap on the %s, which can do nothing now, does nothing',
  async (id, moves, idle) => {
    for (const shape of SHAPES) {
      const game = await openGame(id, shape);
      onTestFinished(() => game.close());
      playWhile(game, made => made < moves);
      const state = () => {
        const { mistakes, phase, used, steps, selected } = game.scene.getState() as Record<string, unknown>;
        return { mistakes, phase, used, steps, selected };
      };
      const before = state();
      const seen = new Seen(game).inside(`${id}-${idle}`);
      expect(seen.length, `${idle} is seen`).toBeGreaterThan(0);
      for (const at of seen.filter((_, i) => i % Math.ceil(seen.length / 12) === 0)) {
        game.tap(at);
        game.run(1200);
        expect(state(), `${shape.width}: ${at.x}, ${at.y}`).toEqual(before);
      }
      game.close();
    }
  },
);

it.each([
  ['g-dragon-egg', 0, 'stone-0'],
  ['g-dragon-wings', 0, 'wing-0'],
  ['g-dragon-wings', 4, 'glider'],
  ['g-dragon-bakery', 4, 'dough'],
  ['g-dragon-spa', 3, 'water'],
] as const)(
  '%s after %i moves: undo calls the %s back from where the finger has just let it go',
  async (id, moves, thing) => {
    const child = await ChildsHand.open(id, { width: 768, height: 1024 });
    const { game } = child;
    onTestFinished(() => game.close());
    playWhile(game, made => made < moves);
    const { stage } = game.scene;
    const props = game.scene as unknown as { node(name: string): { object: Object3D } };
    const look = () =>
      stage.asDrawn(() => {
        const { object } = props.node(thing);
        const { x, y } = stage.project(object);
        const away = object.getWorldPosition(new Vector3()).distanceTo(stage.camera.position);
        return { x, y, size: object.getWorldScale(new Vector3()).y / away };
      });
    const undo = child.at('undo');
    const before = look();
    perform(game, awaitMove(game));
    const frames = [look()];
    game.everyFrame = () => frames.push(look());
    game.run(60);
    game.tap(undo);
    game.run(1500);
    const last = frames[frames.length - 1];
    expect(Math.hypot(last.x - before.x, last.y - before.y)).toBeLessThan(3);
    const largest = Math.max(...frames.map(({ size }) => size));
    expect(largest).toBeLessThan(1.2 * Math.max(frames[0].size, last.size));
    const steps = frames.slice(1).map(({ x, y }, i) => Math.hypot(x - frames[i].x, y - frames[i].y));
    expect(Math.max(...steps)).toBeLessThan(60);
  },
);

it.each([
  ['g-dragon-spa', 0, 'brush', 'mud-2'],
  ['g-dragon-bakery', 3, 'stamp-0', 'dough'],
  ['g-dragon-forge', 6, 'hammer', 'crown'],
] as const)(
  '%s after %i moves: the %s turns back in the air when the child already presses again',
  async (id, moves, tool, place) => {
    const child = await ChildsHand.open(id, { width: 768, height: 1024 });
    const { game } = child;
    onTestFinished(() => game.close());
    playWhile(game, made => made < moves);
    const [home, work, undo] = [tool, place, 'undo'].map(name => child.at(name));
    const { stage } = game.scene;
    const props = game.scene as unknown as { node(name: string): { object: Object3D } };
    const seen: { x: number; y: number }[] = [];
    game.everyFrame = () => seen.push(stage.asDrawn(() => stage.project(props.node(tool).object)));
    game.tap(home);
    game.run(400);
    game.tap(work);
    game.run(100);
    game.tap(undo);
    game.run(1000);
    const steps = seen.slice(1).map(({ x, y }, i) => Math.hypot(x - seen[i].x, y - seen[i].y));
    expect(Math.max(...steps)).toBeGreaterThan(5);
    expect(Math.max(...steps)).toBeLessThan(0.3 * Math.hypot(work.x - home.x, work.y - home.y));
  },
);

it.each([
  ['g-dragon-spa', 'brush', ['mud-0', 'mud-1', 'mud-2'], { phase: 1 }],
  ['g-cotton-groom', 'brush', ['tangle-0', 'tangle-1', 'tangle-2'], { tangles: [false, false, false] }],
] as const)('%s: the %s cleans all that it is rubbed over, wherever the finger lifts', async (...given) => {
  const [id, tool, spots, cleaned] = given;
  const child = await ChildsHand.open(id, { width: 390, height: 844 });
  const { game } = child;
  onTestFinished(() => game.close());
  const places = spots.map(spot => child.sees(spot));
  child.hold(tool, places[0]);
  for (const place of [...places, { x: 30, y: 420 }]) {
    game.move(1, place);
    game.run(250);
  }
  game.lift(1);
  game.run(1000);
  expect(child.state).toMatchObject({ ...cleaned, mistakes: 0 });
});

it.each([
  { width: 390, height: 844 },
  { width: 1024, height: 768 },
])('the brush cleans only the mud that it touches, on $width × $height', async size => {
  const child = await ChildsHand.open('g-dragon-spa', size);
  onTestFinished(() => child.game.close());
  child.carry('brush', 'mud-0');
  expect(child.state).toMatchObject({ used: [0], mistakes: 0 });
});

it.each([
  ['g-kite', 'kite', { phase: 4 }, { step: 1, mistakes: 0 }, ['target-0', 'target-2', 'target-1']],
  ['g-cloud-kites', 'kite', { flying: true }, { ring: 1, mistakes: 0 }, ['ring']],
  [
    'g-dragon-wings',
    'glider',
    { phase: 1 },
    { phase: 2, route: 1, mistakes: 0 },
    ['gate-0', 'gate-1', 'gate-2'],
  ],
] as const)('%s: the %s flies through its ring, wherever the finger lifts then', async (...given) => {
  const [id, flyer, ready, flown, rings] = given;
  const child = await ChildsHand.open(id, { width: 390, height: 844 });
  const { game } = child;
  onTestFinished(() => game.close());
  while (!expect.objectContaining(ready).asymmetricMatch(child.state)) {
    perform(game, awaitMove(game));
    game.run(2500);
  }
  awaitMove(game);
  const { stage, touchables } = game.scene;
  const way = rings.map(ring => stage.project(touchables!.thing(`${id}-${ring}`)!.object));
  game.press(1, child.at(flyer));
  for (const place of [...way, { x: 30, y: 420 }]) game.slide(1, place, 12);
  game.lift(1);
  game.run(3000);
  expect(child.state).toMatchObject(flown);
});
