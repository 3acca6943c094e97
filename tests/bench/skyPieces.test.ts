// A piece of a sky game must stay the same object wherever it goes, even if it has another name there.

import { type Object3D, Vector3 } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import { outlineOf } from '../../src/activities/hand/outline';
import type { ActivityId } from '../../src/core/activityIds';
import { SKY_GAMES } from '../../src/islands/packs/sky';
import type { Pieces } from '../../src/islands/packs/sky/Pieces';
import { ChildsHand } from './childsHand';
import { awaitMove, perform } from './helpPlayer';

const SIZE = { width: 390, height: 844 };
/** One of the slimmest phones. Narrower windows show as much at the sides. */
const SLIM = { width: 360, height: 800 };
/**
 * A piece that moves farther than this between two frames, in layout pixels, and stands still before and after, jumps.
 */
const JUMP = 20;

async function open(id: ActivityId, size = SIZE) {
  const child = await ChildsHand.open(id, size);
  onTestFinished(() => child.game.close());
  const { pieces } = child.game.scene as unknown as { pieces: Pieces };
  return { child, pieces };
}

it.each<[ActivityId, first: [string, string][], brought: string, place: string, becomes: string]>([
  ['g-cloud-balloon', [], 'parcel-0', 'balloon', 'cargo'],
  ['g-cotton-build', [['biscuit-1', 'site']], 'biscuit-1', 'site', 'layer-1'],
  ['g-cotton-carousel', [], 'note-0', 'seat-0', 'seat-0'],
  ['g-cotton-train', [['cargo-0', 'train']], 'cargo-0', 'train', 'loaded-1'],
])('%s: a piece stays the same object in its new place, and after undo', async (id, first, ...names) => {
  const { child, pieces } = await open(id);
  for (const [thing, to] of first) child.carry(thing, to);
  const [brought, place, becomes] = names;
  const { uuid } = pieces.get(brought)!.object;
  child.carry(brought, place);
  expect(pieces.get(becomes)!.object.uuid).toBe(uuid);
  child.tap('undo');
  expect(pieces.get(brought)!.object.uuid).toBe(uuid);
});

it.each<[ActivityId, tied: string, carrier: string, on: string, taps: string[], place?: string]>([
  ['g-cloud-kites', 'tail', 'kite', 'bow-0', ['tail', 'kite', 'spool', 'spool', 'kite'], 'ring'],
  ['g-cloud-balloon', 'parcel-0', 'balloon', 'cargo', ['pump', 'pump', 'pump'], 'roof-0'],
  ['g-cotton-train', 'cargo-0', 'train', 'loaded-0', ['cargo-0', 'train', 'go']],
])('%s: what hangs on a piece stays there on every way', async (id, tied, carrier, on, taps, place) => {
  const { child, pieces } = await open(id);
  const { game } = child;
  child.carry(tied, carrier);
  const { object, home } = pieces.get(on)!;
  const astray: number[] = [];
  const draw = game.scene.stage.renderer.render;
  game.scene.stage.renderer.render = (...picture) => {
    draw(...picture);
    astray.push(object.position.distanceTo(home));
  };
  child.tap(...taps);
  if (place) child.hold(carrier, child.at(place));
  game.lift(1);
  game.run(600);
  expect(Math.max(...astray)).toBeLessThan(0.01);
});

it('cream comes after its biscuit, and does not hover', async () => {
  const { child, pieces } = await open('g-cotton-build');
  const { game } = child;
  child.tap('biscuit-1');
  game.tap(child.at('site'));
  game.run(200);
  expect(pieces.get('icing-0')!.body.visible).toBe(false);
  game.run(600);
  expect(pieces.get('icing-0')!.body.visible).toBe(true);
});

it('nothing is left to see of an eaten treat', async () => {
  const { child, pieces } = await open('g-cotton-groom');
  child.tap('tangle-0', 'tangle-1', 'tangle-2', 'stain-0', 'stain-1', 'bow-0', 'food', 'friend');
  expect(pieces.get('food')!.object.scale.x).toBeCloseTo(0.1);
});

/** Without the grooming game, where a tap rightly puts the brush on its spot at once. */
const GAMES = SKY_GAMES.map(([id]) => id).filter(id => id !== 'g-cotton-groom');

it.each(GAMES)('%s: no piece jumps, brought by two taps or taken back', async id => {
  const { child, pieces } = await open(id);
  const { game } = child;
  const { stage } = game.scene;
  const ways = new Map<Object3D, { name: string; at: Vector3[] }>();
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    for (const { name, object, anchor } of pieces.all) {
      const way = ways.get(object) ?? { name, at: [] };
      const { x, y } = anchor.getWorldPosition(new Vector3()).project(stage.camera);
      way.at.push(new Vector3((x * SIZE.width) / 2, (y * SIZE.height) / 2, 0));
      ways.set(object, way);
    }
  };
  for (let moves = 0; moves < 14; moves++) {
    const { start, end } = awaitMove(game);
    game.tap(start);
    game.run(700);
    if (end) game.tap(end);
    game.run(1800);
    if (moves === 2) child.tap('undo');
  }
  const jumps = [...ways.values()].flatMap(({ name, at }) => {
    const steps = at.slice(1).map((place, i) => place.distanceTo(at[i]));
    const jumped = (step: number, i: number) =>
      step > JUMP && Math.max(steps[i - 1] ?? 0, steps[i + 1] ?? 0) < step / 4;
    return steps.some(jumped) ? [name] : [];
  });
  expect(jumps).toEqual([]);
});

it.each(SKY_GAMES.map(([id]) => id))('%s: the sides of a slim phone cut off no piece', async id => {
  const { child, pieces } = await open(id, SLIM);
  const { game } = child;
  const cutOff = new Set<string>();
  for (; !game.hasSticker; game.run(2500)) {
    for (const { name, object, enabled } of pieces.all) {
      const { middle, width } = outlineOf(game.scene.stage, object, new Set())!;
      if (enabled && Math.abs(middle.x - SLIM.width / 2) + width / 2 > SLIM.width / 2) cutOff.add(name);
    }
    perform(game, awaitMove(game));
  }
  expect([...cutOff]).toEqual([]);
});

it('a scene can add fields to its common state', async () => {
  const { child } = await open('g-cloud-balloon');
  const { scene } = child.game as unknown as { scene: { state(extra?: object): object } };
  const common = { id: 'g-cloud-balloon', round: 0, guide: ['parcel-0', 'balloon'], perspective: true };
  expect(scene.state({ round: 7 })).toMatchObject({ ...common, round: 7 });
  expect(scene.state()).toMatchObject(common);
});

it.each<[ActivityId, delivered: string, waiting: string]>([
  ['g-cloud-balloon', 'parcel-0', 'parcel-2'],
  ['g-cotton-train', 'cargo-0', 'cargo-2'],
])(
  '%s: in a new round nothing comes back from the house, and what was not needed stays',
  async (id, ...names) => {
    const { child, pieces } = await open(id);
    const { game } = child;
    while (game.tally.rounds === 0) {
      perform(game, awaitMove(game));
      game.run(2500);
    }
    game.tap(child.at('replay'));
    game.run(100);
    const [delivered, waiting] = names.map(name => pieces.get(name)!);
    expect(waiting.body.visible).toBe(true);
    const seen = game.scene.stage.asDrawn(() => delivered.object.position.clone());
    expect(seen.distanceTo(delivered.home)).toBeLessThan(0.01);
  },
);

it('sweet flowers open when the water falls, not while the can is still on its way', async () => {
  const { child, pieces } = await open('g-cotton-vines');
  const { game } = child;
  child.tap('seed-0', 'pot', 'hoop-0', 'hoop-2', 'hoop-1', 'water', 'pot', 'water');
  game.tap(child.at('pot'));
  game.run(200);
  expect(pieces.get('fruit-0')!.body.visible).toBe(false);
  game.run(600);
  expect(pieces.get('fruit-0')!.body.visible).toBe(true);
});
