// A thing that is let go must fly to its place, or home, in sight, by a short path and without changing its size.
// Nothing may swell and fill the picture for a moment, not even the ring that points at it.

import { type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import type { Hand } from '../../src/activities/hand/Hand';
import { gapTo, outlineOf } from '../../src/activities/hand/outline';
import type { ActivityId } from '../../src/core/activityIds';
import type { ScreenPoint } from '../../src/core/screenPoint';
import { settings } from '../../src/core/settings';
import { KITE_BRIDLE } from '../../src/islands/packs/makers/games/kite/pose';
import type { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import type { RoundScene } from '../../src/islands/rounds/RoundScene';
import { objectsNamed } from '../../src/world/kit/objectsNamed';
import { isMesh } from '../../src/world/kit/shapes';
import { ChildsHand } from './childsHand';
import { awaitMove, type Move, perform, playWhile } from './helpPlayer';
import type { OpenGame } from './openGame';
import { tryOut } from './tryingChild';

const SIZE = { width: 390, height: 844 };
const MIDDLE = { x: 195, y: 350 };
/** Shapes that stay smaller than this, in layout pixels, disturb nobody. */
const SMALL = 140;

/** Returns the first, largest and last width of each shape that was at least twice as wide in between. */
function watchSwelling({ scene }: OpenGame): () => number[][] {
  const { stage } = scene;
  const pictures: Map<Mesh, number>[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const widths = new Map<Mesh, number>();
    stage.root.traverseVisible(node => {
      if (isMesh(node)) widths.set(node, outlineOf(stage, node, new Set())?.width ?? 0);
    });
    pictures.push(widths);
  };
  return () => {
    const meshes = new Set(pictures.flatMap(widths => [...widths.keys()]));
    const ways = [...meshes].map(mesh => pictures.map(widths => Math.round(widths.get(mesh) ?? 0)));
    return ways
      .map(way => [way[0], Math.max(...way), way[way.length - 1]])
      .filter(([first, most, last]) => most > Math.max(SMALL, 2 * first, 2 * last));
  };
}

it.each<[ActivityId, string[], brought: string, place: string]>([
  ['icecream', ['flavor-berry', 'flavor-mint', 'bowl', 'bowl', 'bowl'], 'bowl', 'vessel-cone'],
  ['g-underwater-tides', [], 'debris-0', 'basket'],
  ['g-underwater-coral', [], 'debris-0', 'basket'],
])('%s: nothing swells on its way', async (id, first, brought, place) => {
  const child = await ChildsHand.open(id, SIZE);
  onTestFinished(() => child.game.close());
  child.tap(...first);
  const swelling = watchSwelling(child.game);
  child.carry(brought, MIDDLE);
  child.carry(brought, place);
  expect(swelling()).toEqual([]);
});

it.each<[ActivityId, string[], piece: string, place: string, takesBack: string]>([
  ['g-underwater-pearls', ['pattern-0', 'clam-0'], 'pearl-0-0', 'slot-0', 'undo'],
  ['g-underwater-tides', [], 'supply-straight', 'socket-4', 'undo'],
  ['g-orchard-market', [], 'fruit-0', 'load-0', 'loaded-0'],
])('%s: what is taken back flies home from its place', async (id, first, piece, place, takesBack) => {
  const child = await ChildsHand.open(id, SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  child.tap(...first);
  const there = child.at(place);
  child.carry(piece, place);
  game.tap(child.at(takesBack));
  const { stage, touchables } = game.scene;
  const { object } = touchables!.thing(`${id}-${piece}`)!;
  const { x, y } = stage.asDrawn(() => stage.project(object));
  expect(Math.hypot(x - there.x, y - there.y)).toBeLessThan(30);
});

it('the finger carries the next piece, and not the last one of its kind, which still flies', async () => {
  const child = await ChildsHand.open('g-underwater-tides', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const [seat, socket] = ['supply-straight', 'socket-4'].map(name => child.at(name));
  child.hold('supply-straight', socket);
  game.lift(1);
  game.press(1, seat);
  game.run(100);
  game.move(1, MIDDLE);
  game.run(100);
  const { stage, touchables } = game.scene;
  const next = touchables!.thing('g-underwater-tides-supply-straight')!.object;
  const { x, y } = stage.asDrawn(() => stage.project(next));
  expect(Math.hypot(x - MIDDLE.x, y - MIDDLE.y)).toBeLessThan(30);
});

it('what the finger loses at the edge of the screen flies home from there', async () => {
  const child = await ChildsHand.open('g-underwater-coral', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const beyond = { x: -10, y: 350 };
  child.hold('pot-0', beyond);
  game.lift(1);
  const { stage, touchables } = game.scene;
  const { object } = touchables!.thing('g-underwater-coral-pot-0')!;
  const { x, y } = stage.asDrawn(() => stage.project(object));
  expect(Math.hypot(x - beyond.x, y - beyond.y)).toBeLessThan(40);
});

it('litter is seen on its way into the basket with calm motion too', async () => {
  settings.reducedMotion = true;
  onTestFinished(() => {
    settings.reducedMotion = false;
  });
  const child = await ChildsHand.open('g-underwater-coral', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const { object } = game.scene.touchables!.thing('g-underwater-coral-debris-0')!;
  game.tap(child.at('debris-0'));
  game.tap(child.at('basket'));
  game.run(200);
  expect(object.visible).toBe(true);
  game.run(400);
  expect(object.visible).toBe(false);
});

const HATCHED = 'stone-0 socket-0 stone-1 socket-1 stone-2 socket-2 vent-0 vent-1 vent-2 egg egg egg';
const isGone = (name: string) => (child: ChildsHand, id: ActivityId) =>
  !child.game.scene.touchables!.thing(`${id}-${name}`);
const isFilled = ({ state }: ChildsHand) => (state as { cells: number[] }).cells[0] >= 0;
it.each<[ActivityId, string[], tool: string, place: string, isDone: ReturnType<typeof isGone>]>([
  ['g-dragon-spa', [], 'brush', 'mud-0', isGone('mud-0')],
  ['g-dragon-egg', HATCHED.split(' '), 'food', 'baby', isGone('food')],
  ['g-loom', [], 'tool-0', 'target-0', isFilled],
  ['g-print', [], 'tool-0', 'target-0', isFilled],
])(
  '%s: what two taps have sent has gone there before it does its work',
  async (id, first, tool, place, isDone) => {
    const child = await ChildsHand.open(id, SIZE);
    const { game } = child;
    onTestFinished(() => game.close());
    child.tap(...first, tool);
    const work = child.at(place);
    game.tap(work);
    const { stage, touchables } = game.scene;
    let away = Number.POSITIVE_INFINITY;
    for (; !isDone(child, id); game.run(30)) {
      const { x, y } = stage.asDrawn(() => stage.project(touchables!.thing(`${id}-${tool}`)!.object));
      away = Math.hypot(x - work.x, y - work.y);
    }
    expect(away).toBeLessThan(30);
  },
);

it.each<[ActivityId, first: string[], next: string[], seenAs: string]>([
  ['g-dragon-egg', ['stone-0', 'socket-0'], ['stone-2', 'socket-2'], 'stone-0'],
  ['g-cargo', ['tool-0', 'target-0'], ['tool-1', 'target-1'], 'lift-0'],
])(
  '%s: what was sent flies on while the child already sends the next one',
  async (id, first, next, seenAs) => {
    const child = await ChildsHand.open(id, SIZE);
    const { game } = child;
    onTestFinished(() => game.close());
    const [piece, itsPlace, nextPiece, nextPlace] = [...first, ...next].map(name => child.at(name));
    game.tap(piece);
    game.run(100);
    const { stage, touchables } = game.scene;
    const ys: number[] = [];
    game.everyFrame = () => {
      const thing = touchables!.thing(`${id}-${seenAs}`);
      if (thing) ys.push(stage.asDrawn(() => stage.project(thing.object).y));
    };
    game.tap(itsPlace);
    game.run(30);
    game.tap(nextPiece);
    game.run(30);
    game.tap(nextPlace);
    game.run(400);
    const there = ys[ys.length - 1];
    const steps = ys.slice(1).map((y, i) => Math.abs(y - ys[i]));
    expect(Math.max(...steps)).toBeLessThan(Math.abs(ys[0] - there) / 4);
    game.run(500);
    expect(Math.abs(ys[ys.length - 1] - there)).toBeLessThan(3);
  },
);

it.each<[ActivityId, phase: number, tool: number, part?: string]>([
  ['g-boat', 0, 1, 'boat-part-1'],
  ['g-gears', 0, 2, 'maker-gear-2'],
  ['g-boat', 1, 0],
  ['g-pottery', 1, 0],
  ['g-print', 0, 0],
  ['g-kite', 2, 0, 'kite-ribbon'],
])(
  '%s, phase %i: tool %i flies on while the child already presses the next one',
  async (id, phase, tool, part) => {
    const child = await ChildsHand.open(id, SIZE);
    const { game } = child;
    onTestFinished(() => game.close());
    playWhile(game, () => (child.state as { phase: number }).phase < phase);
    const name = `tool-${tool}`;
    const work = id === 'g-gears' ? 'target-0' : `target-${tool}`;
    const [start, end, next] = [name, work, 'tool-1'].map(thing => child.at(thing));
    game.tap(start);
    game.run(100);
    const scene = game.scene as MakerActivity;
    const { stage } = scene;
    const ys: number[] = [];
    game.everyFrame = () => {
      const object =
        scene.touchables!.thing(`${id}-${name}`)?.object ?? scene.work.hero.getObjectByName(part!)!;
      ys.push(stage.asDrawn(() => stage.project(object).y));
    };
    game.tap(end);
    game.run(30);
    game.tap(next);
    game.run(1200);
    const steps = ys.slice(1).map((y, i) => Math.abs(y - ys[i]));
    expect(Math.max(...steps)).toBeLessThan((Math.max(...ys) - Math.min(...ys)) / 4);
  },
);

/** No part of a thing that is squashed by a touch moves farther than this, in world units. */
const SQUASH = 0.2;
/** Where a thing is seen that flies. The game itself has posed it elsewhere. */
function seenFlying({ stage }: OpenGame['scene']): ScreenPoint | undefined {
  const places = () => {
    const all: { world: Vector3; seen: ScreenPoint }[] = [];
    stage.root.traverse(part =>
      all.push({ world: part.getWorldPosition(new Vector3()), seen: stage.project(part) }),
    );
    return all;
  };
  const posed = places();
  const drawn = stage.asDrawn(places);
  const away = drawn.map(({ world }, i) => world.distanceTo(posed[i].world));
  const most = Math.max(...away);
  return most > SQUASH ? drawn[away.indexOf(most)].seen : undefined;
}

it.each<[ActivityId, thing: string, place: string, ms: number, next?: string]>([
  ['g-orchard-harvest', 'fruit', 'basket', 350],
  ['g-orchard-pollinate', 'bee', 'flower', 350],
  // With its pollen the show begins.
  ['g-orchard-pollinate', 'bee', 'flower-2', 350],
  ['g-orchard-cider', 'apple', 'hopper', 700],
  ['g-orchard-nursery', 'seed', 'hole', 700],
  ['g-orchard-market', 'fruit', 'load', 350],
  // It has set off by the first tap.
  ['garden', 'pest', 'leaf', 300],
  // The next seed comes into the earth meanwhile.
  ['garden', 'bed', 'basket', 700, 'bed-1'],
])(
  '%s: the %s flies on to the %s while the child already presses again',
  async (id, thing, place, ms, next) => {
    const child = await ChildsHand.open(id, SIZE);
    const { game } = child;
    onTestFinished(() => game.close());
    const isNext = ({ from, to }: Move) =>
      from.startsWith(`${id}-${thing}`) && to.startsWith(`${id}-${place}`);
    let move = awaitMove(game);
    for (; !isNext(move); move = awaitMove(game)) {
      perform(game, move);
      game.run(1000);
    }
    const nextPress = next ? child.at(next) : { x: 10, y: 400 };
    game.tap(move.start);
    game.run(500);
    const way: ScreenPoint[] = [];
    game.everyFrame = () => way.push(...[seenFlying(game.scene) ?? []].flat());
    game.tap(move.end!);
    game.run(50);
    game.tap(nextPress);
    game.run(1000);
    const steps = way.slice(1).map((at, i) => Math.hypot(at.x - way[i].x, at.y - way[i].y));
    expect(way.length).toBeGreaterThan((0.5 * ms) / 33);
    expect(Math.max(...steps)).toBeLessThan(steps.reduce((sum, step) => sum + step) / 4);
  },
);

it('a bee that is taken from its flower before it has arrived there hangs under the finger', async () => {
  const child = await ChildsHand.open('g-orchard-pollinate', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const { start, end } = awaitMove(game);
  game.tap(start);
  game.run(500);
  game.tap(end!);
  game.run(50);
  // Not quite where the finger was, which would only be a pat.
  game.press(1, { x: end!.x, y: end!.y - 30 });
  game.slide(1, MIDDLE, 2);
  const { stage, touchables } = game.scene;
  const { x, y } = stage.asDrawn(() => stage.project(touchables!.thing('g-orchard-pollinate-bee')!.object));
  expect(Math.hypot(x - MIDDLE.x, y - MIDDLE.y)).toBeLessThan(40);
});

it('the tail turns round on its way to the glider, not before it sets off', async () => {
  const child = await ChildsHand.open('g-dragon-wings', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  child.tap('tail');
  const { stage, hand } = game.scene as unknown as RoundScene;
  const { object } = hand.thing('g-dragon-wings-tail')!;
  const turns: Quaternion[] = [object.getWorldQuaternion(new Quaternion())];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    turns.push(object.getWorldQuaternion(new Quaternion()));
  };
  game.tap(child.at('mount-tail'));
  game.run(1000);
  expect(turns[0].angleTo(turns[turns.length - 1])).toBeGreaterThan(1.5);
  const steps = turns.slice(1).map((turn, i) => turn.angleTo(turns[i]));
  expect(Math.max(...steps)).toBeLessThan(0.5);
});

it('weather that is let go over the house flies straight there, not by way of the bowl', async () => {
  const child = await ChildsHand.open('g-cloud-weather', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  let move = awaitMove(game);
  for (; !move.from.endsWith('weather'); move = awaitMove(game)) {
    perform(game, move);
    game.run(1000);
  }
  const { stage, hand } = game.scene as unknown as RoundScene;
  const xs: number[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    xs.push(stage.project(hand.thing(move.from)!.object).x);
  };
  const { start, end } = move;
  child.hold('weather', end!);
  xs.length = 0;
  game.lift(1);
  game.run(600);
  expect(Math.min(...xs)).toBeGreaterThan((start.x + end!.x) / 2);
});

it('a kite in the hand stays on its string, which is as thin as ever', async () => {
  const child = await ChildsHand.open('g-cloud-kites', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  let move = awaitMove(game);
  for (; !move.to.endsWith('ring'); move = awaitMove(game)) {
    perform(game, move);
    game.run(1000);
  }
  const { stage, hand } = game.scene as unknown as RoundScene;
  const pieces = (game.scene as unknown as { pieces: { get(name: string): { object: Object3D } } }).pieces;
  const drawn: { gap: number; width: number }[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const line = pieces.get('kite-string').object.children.find(isMesh)!;
    const kite = outlineOf(stage, hand.thing(move.from)!.object, new Set())!;
    const end = new Vector3(0, 0.5, 0).applyMatrix4(line.matrixWorld);
    const side = new Vector3(0.05, 0.5, 0).applyMatrix4(line.matrixWorld);
    const [at, beside] = [end, side].map(point => {
      const { x, y } = point.project(stage.camera);
      return { x: ((x + 1) * stage.W) / 2, y: ((1 - y) * stage.H) / 2 };
    });
    drawn.push({ gap: gapTo(kite, at), width: Math.hypot(at.x - beside.x, at.y - beside.y) });
  };
  game.run(100);
  const { width } = drawn[drawn.length - 1];
  child.hold('kite', MIDDLE);
  const held = drawn[drawn.length - 1];
  expect(held.gap).toBeLessThan(5);
  expect(held.width).toBeLessThan(1.5 * width);
});

it('a kite flies through its rings on its line, which it also gets back soon after the hand', async () => {
  const { game, hand, hears, tap, hold, awaits, becomes } = await tryOut('g-kite', SIZE);
  hears('Guide your kite through the glowing wind rings.');
  const { stage } = game.scene;
  const gaps: number[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const [kite, ...line] = objectsNamed(stage.root, 'tethered-kite', 'kite-tether');
    const end = line[line.length - 1];
    if (end.visible)
      gaps.push(end.localToWorld(new Vector3(0, 0.5, 0)).distanceTo(kite.localToWorld(KITE_BRIDLE.clone())));
  };
  tap('target-0');
  awaits({ listens: true });
  hold('kite', 'target-2');
  game.lift(1);
  // The child can carry it on at once.
  game.run(500);
  becomes({ step: 2, listens: true });
  expect(Math.max(...gaps)).toBeLessThan(0.05);
  const ring = hand.at('target-1');
  hold('kite', 'target-1');
  game.lift(1);
  game.run(100);
  const [kite, line] = objectsNamed(stage.root, 'tethered-kite', 'kite-tether');
  const isInRing = () => Math.abs(stage.asDrawn(() => stage.project(kite).x) - ring.x) < 10;
  expect([isInRing(), line.visible]).toEqual([true, false]);
  game.run(400);
  expect([isInRing(), line.visible]).toEqual([true, true]);
});

it('a marble flies up to the top before it rolls again', async () => {
  const { game } = await tryOut('g-marble', SIZE);
  const places: Vector3[] = [];
  game.everyFrame = () => {
    const [marble] = objectsNamed(game.scene.stage.root, 'rolling-marble');
    places.push(marble.position.clone());
  };
  while (!game.hasSticker) {
    perform(game, awaitMove(game));
    game.run(5000);
  }
  const steps = places.slice(1).map((place, i) => place.distanceTo(places[i]));
  expect(Math.max(...steps)).toBeLessThan(0.5);
});

it('a gem glides into its setting, where nobody can touch it any more', async () => {
  const child = await ChildsHand.open('g-dragon-forge', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const { from, end } = awaitMove(game);
  const { stage, hand } = game.scene as unknown as RoundScene;
  const { object } = hand.thing(from)!;
  const ys: number[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    ys.push(stage.project(object).y);
  };
  child.hold(from.slice('g-dragon-forge-'.length), { x: end!.x, y: end!.y + 20 });
  ys.length = 0;
  game.lift(1);
  game.run(600);
  const there = ys[ys.length - 1];
  const left = ys.map(y => Math.abs(y - there));
  expect(left[0]).toBeGreaterThan(10);
  expect(left.filter(gap => gap > 1).length).toBeGreaterThan(5);
});

it('a crate comes aboard from the finger, and does not jump up first', async () => {
  const child = await ChildsHand.open('g-cargo', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const { stage, hand } = game.scene as unknown as { stage: ActivityStage; hand: Hand<unknown> };
  const ys: number[] = [];
  const draw = stage.renderer.render;
  stage.renderer.render = (...picture) => {
    draw(...picture);
    const crate = hand.thing('g-cargo-lift-0')?.object;
    if (crate) ys.push(outlineOf(stage, crate, new Set())!.middle.y);
  };
  const hold = child.at('target-0');
  const finger = { x: hold.x, y: hold.y + 15 };
  child.hold('tool-0', finger);
  game.lift(1);
  game.run(1500);
  expect(ys.length).toBeGreaterThan(30);
  expect(Math.min(...ys)).toBeGreaterThan(Math.min(finger.y, ys[ys.length - 1]) - 8);
});

it('when the last paint is on, no stamp flies from the finger to its tray in place of the pot', async () => {
  const child = await ChildsHand.open('g-pottery', SIZE);
  const { game } = child;
  onTestFinished(() => game.close());
  const { stage, hand } = game.scene as unknown as { stage: ActivityStage; hand: Hand<unknown> };
  const xs: number[] = [];
  const draw = stage.renderer.render;
  const isPainted = () => (child.state as { phase: number }).phase === 2;
  let move = awaitMove(game);
  stage.renderer.render = (...picture) => {
    draw(...picture);
    if (isPainted()) xs.push(stage.project(hand.thing(move.from)!.object).x);
  };
  for (; !isPainted(); game.run(1000)) {
    move = awaitMove(game);
    perform(game, move);
  }
  expect(Math.max(...xs) - Math.min(...xs)).toBeLessThan(5);
});

it.each<[ActivityId, string[], thing: string, work: string]>([
  ['g-jungle-picnic', ['fruit-0'], 'divider', 'fruit-0'],
  ['g-underwater-coral', ['debris-0', 'basket'], 'pot-0', 'bed-0'],
  ['g-loom', [], 'tool-0', 'target-0'],
])('%s: what two taps have sent is seen going to its work', async (id, first, thing, work) => {
  const child = await ChildsHand.open(id);
  const { game } = child;
  onTestFinished(() => game.close());
  child.tap(...first, thing);
  const { stage, touchables } = game.scene;
  const there = child.at(work);
  const away = () => {
    const { x, y } = stage.asDrawn(() => stage.project(touchables!.thing(`${id}-${thing}`)!.object));
    return Math.hypot(x - there.x, y - there.y);
  };
  const before = away();
  game.tap(there);
  expect(away()).toBeGreaterThan(0.8 * before);
  game.run(600);
  expect(away()).toBeLessThan(0.5 * before);
});

it.each<[ActivityId, phase: number, tool: string, work: string]>([
  ['g-boat', 1, 'tool-0', 'target-0'],
  ['g-dragon-spa', 0, 'brush', 'mud-0'],
])(
  '%s: a tool that is taken again on its way home stays where it was taken, until it is sent on',
  async (id, phase, tool, work) => {
    const child = await ChildsHand.open(id, SIZE);
    const { game } = child;
    onTestFinished(() => game.close());
    playWhile(game, () => (child.state as { phase: number }).phase < phase);
    const [home, place] = [child.at(tool), child.at(work)];
    const { stage, touchables } = game.scene;
    const away = () => {
      const { x, y } = stage.asDrawn(() => stage.project(touchables!.thing(`${id}-${tool}`)!.object));
      return Math.hypot(x - home.x, y - home.y);
    };
    child.tap(tool);
    game.tap(place);
    game.run(450);
    expect(away()).toBeGreaterThan(50);
    game.tap(home);
    game.run(30);
    expect(away()).toBeLessThan(20);
  },
);
