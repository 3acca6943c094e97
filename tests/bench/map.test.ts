// Tests how the map answers a child's fingers, with the whole sea built.

import { Matrix4, Vector3 } from 'three';
import { afterEach, expect, test } from 'vitest';
import { seededRandom } from '../../src/world/kit/random';
import { layoutLabels, leaderOf } from '../../src/world/labels/layoutLabels';
import { segmentsCross } from '../../src/world/labels/screenShapes';
import { inspectionOf } from '../../src/world/map/inspection';
import { groundAt } from '../../src/world/map/look';
import { screenAnimal } from '../../src/world/wildlife/taps';
import { OpenMap } from './openMap';

const PHONE = { width: 390, height: 844, touch: true, calm: true };

let sea: OpenMap;
afterEach(() => sea.close());

test('a finger that misses a thin model by a little chooses it, or what lies nearer', async () => {
  sea = await OpenMap.open(PHONE);
  const missed = new Set<string>();
  for (const id of sea.places) {
    sea.visit(id);
    for (const { id: game, x, y, w, h } of sea.map.landmarkFootprints) {
      for (let spot = 0; spot < 100; spot++) {
        const at = { x: x + (w * (spot % 10)) / 9, y: y + (h * Math.floor(spot / 10)) / 9 };
        if (sea.under(at, 'mouse') !== game) continue;
        const beside = [-8, 8].flatMap(off => [
          { x: at.x + off, y: at.y },
          { x: at.x, y: at.y + off },
        ]);
        if (!beside.every(finger => sea.under(finger, 'touch'))) missed.add(game);
      }
    }
    sea.leave();
  }
  expect([...missed]).toEqual([]);
});

test("a tap on a tree that stands out over the main island's ground chooses the island", async () => {
  sea = await OpenMap.open(PHONE);
  const crowns = [
    [-4, 2.8, -1],
    [-3, 2.5, -3],
    [3.8, 2.4, -1],
    [1.5, 2.2, -3.5],
    [-4.5, 2.1, 0.7],
  ] as const;
  const chosen = crowns.map(([x, y, z]) => sea.under(sea.map.projectPoint(x, y, z), 'touch'));
  expect(chosen).toEqual(crowns.map(() => 'main'));
});

test('fingers, wheel and keys each move the map in their way', async () => {
  sea = await OpenMap.open(PHONE);
  const middle = { x: PHONE.width / 2, y: PHONE.height / 2 };
  sea.tap(sea.shown('main'));
  expect(sea.selected).toEqual(['main']);
  sea.drag({ x: 350, y: 700 }, { x: 150, y: 700 });
  sea.rest();
  expect([...sea.labelled]).toEqual(['reef']);
  sea.key('ArrowLeft');
  sea.rest();
  expect(sea.state).toMatchObject({ focused: 'main', touch: true });
  sea.wheel(0, 10);
  expect(sea.state).toMatchObject({ focused: 'main', touch: false });

  sea.visit('main');
  const before = sea.shown('main');
  // This is the browser's own Back.
  sea.key('ArrowLeft', { altKey: true });
  sea.key('ArrowRight');
  sea.run(20);
  expect(sea.shown('main').x).toBeCloseTo(before.x - 55);
  const held = sea.map.look.target;
  sea.press({ x: middle.x - 50, y: middle.y }, 1);
  sea.press({ x: middle.x + 50, y: middle.y }, 2);
  sea.move({ x: middle.x - 75, y: middle.y }, 1);
  sea.move({ x: middle.x + 75, y: middle.y }, 2);
  expect(sea.map.look).toMatchObject({
    detailZoom: 1.5,
    target: { x: expect.closeTo(held.x, 0), z: expect.closeTo(held.z, 0) },
  });
});

test('a palm on the glass makes no pinch jump', async () => {
  sea = await OpenMap.open(PHONE);
  sea.visit('main');
  sea.press({ x: 150, y: 400 }, 1);
  sea.press({ x: 250, y: 400 }, 2);
  sea.press({ x: 380, y: 800 }, 3);
  sea.move({ x: 380, y: 798 }, 3);
  sea.lift({ x: 150, y: 400 }, 1);
  sea.move({ x: 252, y: 400 }, 2);
  expect(sea.map.look.detailZoom).toBeCloseTo(1, 1);
});

test('a thumb that holds the tablet keeps no other finger from the map', async () => {
  sea = await OpenMap.open(PHONE);
  const thumb = { x: 6, y: 600 };
  const left = { x: 150, y: 700 };
  const right = { x: 350, y: 700 };
  sea.press(thumb);
  sea.drag(right, left, { finger: 2 });
  sea.rest();
  expect(sea.state.focused, 'swiped beside a thumb that has just come').toBe('reef');
  sea.move({ x: 60, y: 600 });
  sea.run(700);
  sea.drag(left, right, { finger: 2 });
  sea.rest();
  expect(sea.state.focused, 'swiped beside one that has slid and rests').toBe('main');
  sea.tap(sea.shown('main'), 2);
  sea.lift({ x: 60, y: 600 });
  expect(sea.selected).toEqual(['main']);

  sea.visit('main');
  const { x, y, w, h } = sea.map.landmarkFootprints.find(({ id }) => id === 'icecream')!;
  const cart = { x: x + w / 2, y: y + h / 2 };
  sea.press(thumb);
  sea.tap(cart, 2);
  expect(sea.selected).toEqual(['main', 'icecream']);
  sea.run(700);
  const before = sea.shown('main').x;
  sea.drag(right, left, { finger: 2 });
  expect(sea.map.look.detailZoom).toBe(1);
  expect(sea.shown('main').x).toBeLessThan(before - 50);
  sea.lift(thumb);
  expect(sea.selected).toEqual(['main', 'icecream']);
});

test('a clumsy tap chooses what it came down on, and a bare sea is swiped at once', async () => {
  sea = await OpenMap.open(PHONE);
  const tapSliding = (from: { x: number; y: number }) =>
    sea.drag(from, { x: from.x - 12, y: from.y + 4 }, { ms: 40 });
  tapSliding(sea.shown('main'));
  sea.rest();
  expect(sea.selected).toEqual(['main']);
  expect(sea.state.focused).toBe('main');
  tapSliding({ x: 200, y: 780 });
  sea.rest();
  expect(sea.state.focused).toBe('reef');
  // The rest of the hand comes down after the finger, and the finger lifts first.
  sea.press(sea.shown('reef'), 1);
  sea.press({ x: 300, y: 800 }, 2);
  sea.lift(sea.shown('reef'), 1);
  sea.lift({ x: 300, y: 800 }, 2);
  expect(sea.selected).toEqual(['main', 'reef']);
});

test('who pats an island means the way there, not the game that then lies under the finger', async () => {
  sea = await OpenMap.open(PHONE);
  sea.visit('main');
  const games = sea.map.landmarkFootprints.map(({ x, y, w, h }) => ({ x: x + w / 2, y: y + h / 2 }));
  const spot = games.find(at => sea.under(at, 'touch') === 'icecream')!;
  sea.leave();
  sea.tap(spot);
  sea.enter('main');
  const pats = 5;
  for (let pat = 0; pat < pats; pat++) {
    sea.run(200);
    sea.tap(spot);
  }
  expect(sea.state).toMatchObject({ view: 'island', busy: false });
  const before = sea.selected.length;
  sea.run(500);
  sea.tap(spot);
  expect(sea.selected.slice(before)).toEqual(['icecream']);
  expect(sea.selected.slice(0, before)).not.toContain('icecream');
});

test('two fingers that slide together take the island along', async () => {
  sea = await OpenMap.open(PHONE);
  sea.visit('main');
  const before = sea.shown('main');
  for (const finger of [1, 2]) sea.press({ x: 100 + 80 * finger, y: 700 }, finger);
  for (let step = 1; step <= 5; step++)
    for (const finger of [1, 2]) sea.move({ x: 100 + 80 * finger - 12 * step, y: 700 }, finger);
  sea.run(20);
  expect(sea.shown('main').x).toBeCloseTo(before.x - 60, 0);
  expect(sea.map.look.detailZoom).toBeCloseTo(1, 1);
});

test('a finger that is left after a zoom does nothing until it lifts', async () => {
  sea = await OpenMap.open(PHONE);
  sea.visit('main');
  for (const finger of [1, 2]) sea.press({ x: 100 * finger, y: 400 }, finger);
  sea.move({ x: 300, y: 400 }, 2);
  sea.lift({ x: 100, y: 400 }, 1);
  sea.run(20);
  const before = sea.shown('main');
  sea.move({ x: 200, y: 500 }, 2);
  sea.run(20);
  expect(sea.shown('main')).toEqual(before);
});

test('who turns the tablet on the way back to the sea, or to the next island, comes to rest before it', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.visit('isle-toys');
  sea.map.go('sea');
  sea.run(300);
  sea.turn(844, 390);
  // The first picture already follows the island.
  expect(Math.abs(sea.shown('isle-toys').x - 422)).toBeLessThan(30);
  sea.rest();
  expect(sea.shown('isle-toys').x).toBeCloseTo(422, 0);
  sea.map.stepIsland(1);
  sea.run(100);
  sea.turn(390, 844);
  sea.rest();
  expect(sea.shown('isle-cloud-city').x).toBeCloseTo(195, 0);
});

test('a finger that just misses a station chooses it, though a gull hovers beside', async () => {
  sea = await OpenMap.open(PHONE);
  sea.visit('main');
  const { map } = sea;
  const gull = map.wildlife.find(record => record.kind === 'bird' && screenAnimal(map, record, 390, 844))!;
  const hoverAt = (x: number, y: number) => {
    const there = new Vector3((2 * x) / PHONE.width - 1, 1 - (2 * y) / PHONE.height, -0.9).unproject(
      map.camera,
    );
    const { object, center } = gull;
    object.position.add(there.sub(center.clone().applyMatrix4(object.matrixWorld)));
    object.updateWorldMatrix(true, true);
  };
  const { body } = screenAnimal(map, gull, 390, 844)!;
  const chosen = new Map<string, string | null>();
  for (const { id, x, y, w, h } of map.landmarkFootprints) {
    const finger = { x: x + w / 2, y: y + h / 2 };
    hoverAt(-99, -99);
    if (sea.under(finger, 'mouse') !== id) continue;
    while (sea.under(finger, 'mouse') === id) finger.x++;
    finger.x += 3;
    if (sea.under(finger, 'touch') !== id) continue;
    hoverAt(finger.x + body + 15, finger.y);
    chosen.set(id, sea.under(finger, 'touch'));
    hoverAt(finger.x, finger.y);
    expect(sea.under(finger, 'touch')).toBe(gull.id);
  }
  expect(chosen.size).toBeGreaterThan(3);
  for (const [station, found] of chosen) expect(found).toBe(station);
});

test('who enters an island while the tour still glides to another comes back to the one that was entered', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.map.stepIsland(1);
  sea.run(50);
  sea.visit('main');
  sea.leave();
  expect(sea.state).toMatchObject({ x: 0, z: 0, focused: 'main' });
});

test('on the way to an island and back none passes through another', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  const { future, root } = sea.map;
  const closest = () => {
    const shown = future.filter(({ id, object }) => id && object.visible && root.visible);
    const gaps = shown.flatMap(({ object }, i) =>
      shown.slice(i + 1).map(other => object.position.distanceTo(other.object.position)),
    );
    return Math.min(...gaps);
  };
  const atRest = closest();
  for (const id of ['main', 'isle-orchard', 'isle-toys']) {
    for (const fly of [() => sea.enter(id), () => sea.map.go('sea')]) {
      fly();
      for (let step = 0; step < 25; step++) {
        sea.run(100);
        expect(closest(), id).toBeGreaterThan(0.7 * atRest);
      }
    }
  }
});

test('outside tools find reef and kingdom at their places, also on the way from one to the other', async () => {
  sea = await OpenMap.open({ width: 1280, height: 800 });
  const { map } = sea;
  const memory = map.gameRoots.get('memory')!;
  const places = () => ({
    reef: (inspectionOf(map).futureIslands as { x: number; z: number }[])[0],
    castle: memory.getWorldPosition(new Vector3()),
  });
  for (const fly of [() => sea.enter('reef'), () => map.go('sea')]) {
    fly();
    for (let step = 0; step < 20; step++) {
      sea.run(100);
      expect(places()).toMatchObject({
        reef: { x: expect.closeTo(-15, 0), z: expect.closeTo(8, 0) },
        castle: { x: 0, z: -1 },
      });
    }
  }
});

test('however wildly it is handled, the map comes to rest where the child can go on', async () => {
  const random = seededRandom(11);
  const one = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];
  sea = await OpenMap.open({ ...PHONE, calm: false });
  let { width, height } = PHONE;
  const spot = () => ({ x: width * random(), y: height * random() });
  const doings = {
    swipe: () => sea.drag(spot(), spot(), { ms: 300 * random() }),
    tap: () => sea.tap(spot()),
    'leave a finger lying': () => sea.press(spot(), one([1, 2])),
    pinch: () => {
      for (const finger of [1, 2]) sea.press(spot(), finger);
      for (const finger of [1, 2, 1, 2]) sea.move(spot(), finger);
      sea.lift(spot(), one([1, 2]));
    },
    'take a call': () => {
      sea.press(spot());
      sea.move(spot());
      sea.cancel();
    },
    turn: () => {
      [width, height] = [height, width];
      sea.turn(width, height);
    },
    step: () => sea.map.stepIsland(one([-1, 1])),
    enter: () => sea.enter(one(sea.places)),
    go: () => sea.map.busy || sea.map.go(one(['sea', 'island', 'underwater'])),
  };
  for (let round = 0; round < 100; round++) {
    const done = [one(Object.keys(doings)), one(Object.keys(doings))] as (keyof typeof doings)[];
    for (const doing of done) {
      doings[doing]();
      sea.run(1500 * random() ** 2);
    }
    sea.rest();
    const said = `round ${round}: ${done}`;
    if (sea.state.view !== 'sea') continue;
    // A finger that is still down may hold the tour between two islands.
    for (const finger of [1, 2]) sea.cancel(finger);
    sea.rest();
    expect(sea.shown(sea.state.focused).x, said).toBeCloseTo(width / 2, 0);
  }
});

test('a press that stops the tour before it has begun leaves the name on the island that shows', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.map.stepIsland(1);
  sea.tap({ x: 20, y: 800 });
  sea.rest();
  expect(sea.state).toMatchObject({ x: 0, z: 0, focused: 'main' });
});

test('a touch on the sea takes no step back, though a slow tablet has drawn nothing since', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.map.stepIsland(1);
  // A paused map draws nothing.
  sea.map.paused = true;
  sea.run(400);
  sea.map.paused = false;
  sea.tap({ x: 20, y: 800 });
  sea.rest();
  expect(sea.state.focused).toBe('reef');
});

test('quick swipes add up, also while the tour still glides', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  const [left, right] = [220, 300].map(x => ({ x, y: 780 }));
  const [on, back] = [
    [right, left],
    [left, right],
  ] as const;
  for (const [pause, late] of [
    [50, 0],
    [150, 0],
    [250, 0],
    [350, 0],
    [100, 250],
  ]) {
    sea.late = late;
    for (const [swipes, stop] of [
      [[on, on], 2],
      [[on, on, on, on], 4],
      [[on, back], 0],
      [[on, on, back], 1],
    ] as const) {
      for (const [from, to] of swipes) {
        sea.drag(from, to, { ms: 90 });
        sea.run(pause);
      }
      sea.rest();
      expect(sea.state.index, `${swipes.length} swipes, ${pause} ms apart, heard ${late} ms late`).toBe(stop);
      sea.map.stepIsland(-stop);
      sea.rest();
    }
  }
});

test('a swipe on which the tablet loses the finger for a moment leads on by one island', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  // It may go on meanwhile, or stop.
  for (const [lost, back] of [
    [230, 230],
    [230, 170],
    [200, 80],
  ]) {
    const [from, until, again, to] = [320, lost, back, back - 60].map(x => ({ x, y: 780 }));
    sea.drag(from, until, { ms: 100 });
    sea.run(60);
    sea.drag(again, to, { ms: 100 });
    sea.rest();
    expect(sea.state.index, `lost at ${lost}, back at ${back}`).toBe(1);
    sea.map.stepIsland(-1);
    sea.rest();
  }
});

test('an island that a finger has drawn to the middle from the gliding tour stays there', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.drag({ x: 300, y: 780 }, { x: 220, y: 780 }, { ms: 90 });
  sea.run(100);
  sea.press({ x: 300, y: 780 });
  for (let x = 300; x > 160; x -= 5) {
    sea.move({ x, y: 780 });
    sea.run(20);
  }
  sea.run(200);
  sea.lift({ x: 160, y: 780 });
  sea.rest();
  expect(sea.state.index).toBe(1);
});

// English names are about 150 pixels wide on a phone.
test.each([
  [390, 844],
  [844, 390],
])('on every island each line leads from a name to its own game (%i × %i)', async (width, height) => {
  sea = await OpenMap.open({ ...PHONE, width, height });
  const bounds = { left: 9, right: width - 9, top: 86, bottom: height - 76 };
  const tangled: string[] = [];
  for (const place of sea.places) {
    sea.visit(place);
    const stations = sea.map.landmarkFootprints;
    const names = stations.map(({ id, x, y, w }) => ({ id, x: x + w / 2, y, w: 150, h: 38 }));
    const placed = layoutLabels(names, bounds, stations);
    const lines = placed.map((name, i) => leaderOf(name, stations[i]));
    placed.forEach(({ id, x, y, w, h }, i) => {
      const diagonals = [
        [x, y, x + w, y + h],
        [x, y + h, x + w, y],
      ] as const;
      lines.forEach((line, other) => {
        if (other === i) return;
        if (segmentsCross(line, lines[i])) tangled.push(`the lines of ${placed[other].id} and ${id}`);
        if (diagonals.some(diagonal => segmentsCross(line, diagonal)))
          tangled.push(`${placed[other].id} behind ${id}`);
      });
    });
    sea.leave();
  }
  expect(tangled).toEqual([]);
});

test.each([
  [320, 1024],
  [690, 745],
  [1280, 800],
])('the sea is drawn up to every edge of the picture (%i × %i)', async (width, height) => {
  sea = await OpenMap.open({ ...PHONE, width, height });
  const bare: string[] = [];
  for (const place of ['sea', ...sea.places]) {
    if (place !== 'sea') sea.visit(place);
    for (const x of [1, width - 1])
      for (const y of [1, height - 1]) {
        const at = groundAt(sea.map.look, { x, y });
        if (!sea.map.projectPoint(at.x, at.y, at.z).visible) bare.push(`${place}: ${x}, ${y}`);
      }
    if (place !== 'sea') sea.leave();
  }
  expect(bare).toEqual([]);
});

test('whatever comes into the picture is drawn where it belongs at once, also when the tablet is turned', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  const { renderer } = sea.map;
  const draw = renderer.render;
  const misplaced = new Set<string>();
  let doing = '';
  let drawn = 0;
  renderer.render = (scene, camera) => {
    drawn++;
    scene.traverseVisible(({ parent, position, quaternion, scale, matrixWorld }) => {
      const there = new Matrix4().compose(position, quaternion, scale);
      if (parent) there.premultiply(parent.matrixWorld);
      const off = there.elements.some((value, i) => Math.abs(value - matrixWorld.elements[i]) > 1e-6);
      if (off) misplaced.add(doing);
    });
    draw.call(renderer, scene, camera);
  };
  const turn = (width: number, height: number) => {
    const before = drawn;
    sea.turn(width, height);
    expect(drawn).toBe(before + 1);
  };
  const doings = {
    step: () => sea.map.stepIsland(3),
    'turn on the way': () => turn(844, 390),
    'turn at rest': () => turn(390, 844),
    enter: () => sea.enter('isle-toys'),
    'turn on an island': () => turn(844, 390),
    dive: () => sea.map.go('underwater'),
    back: () => sea.map.go('sea'),
    'free sea': () => sea.wheel(0, 40),
  };
  for (const [name, act] of Object.entries(doings)) {
    doing = name;
    act();
    if (name === 'step') sea.run(100);
    else sea.rest();
  }
  expect([...misplaced]).toEqual([]);
});
