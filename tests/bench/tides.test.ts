import { afterEach, expect, it } from 'vitest';
import { ChildsHand } from './childsHand';

let child: ChildsHand;
afterEach(() => child.game.close());

it('the turtles come home past a call, a wrong piece, an early start and a turned tablet', async () => {
  child = await ChildsHand.open('g-underwater-tides', { width: 844, height: 390 });
  const { game } = child;
  const becomes = (state: object) => expect(child.state).toMatchObject(state);
  child.hold('debris-0', child.at('basket'));
  game.call(500);
  game.lift(1);
  becomes({ debris: [0, 1], cue: 'debris-0' });
  child.tap('debris-0');
  becomes({ cue: 'basket' });
  child.tap('basket');
  child.carry('debris-1', 'basket');
  becomes({ debris: [], mistakes: 0 });

  child.carry('supply-bend', 'socket-7');
  child.tap('release');
  becomes({ phase: 'stopped', stopAt: 0, mistakes: 1, cue: 'undo' });
  child.tap('undo', 'supply-straight');
  becomes({ cue: 'socket-7' });
  child.tap('socket-7', 'socket-7');
  becomes({ pieces: [{ cell: 7, kind: 'straight', rotation: 1 }] });
  child.tap('socket-7');
  // A new piece finds no room there, and the one that lies there stays as it is.
  child.tap('supply-bend', 'socket-7');
  becomes({ pieces: [{ cell: 7, kind: 'straight', rotation: 2 }], selected: null });
  child.carry('supply-straight', 'socket-4');
  child.carry('supply-straight', 'socket-1');

  child.tap('release');
  game.turn(390, 844);
  game.run(6000);
  becomes({ phase: 'arrived' });
  expect(game.hasSticker).toBe(true);
  game.run(3000);
  child.tap('again');
  becomes({ round: 1, phase: 'build', debris: [0, 1], pieces: [] });
});

it('a log that was chosen can be thrown away while the turtles swim towards it, and only that one', async () => {
  child = await ChildsHand.open('g-underwater-tides', { width: 1024, height: 768 });
  const { game } = child;
  child.tap('debris-0');
  game.tap(child.at('release'));
  game.run(300);
  expect(child.state).toMatchObject({ phase: 'swim', debris: [0, 1] });
  expect(() => child.at('debris-1')).toThrow();
  game.tap(child.at('basket'));
  game.run(300);
  expect(child.state).toMatchObject({ phase: 'build', debris: [1] });

  // If no log is chosen, the turtles swim on.
  game.tap(child.at('release'));
  game.run(300);
  game.tap({ x: child.game.size.width / 2, y: 300 });
  expect(child.state).toMatchObject({ phase: 'swim', debris: [1], selected: null });
});

it('a piece that is taken back before it has arrived turns round where it is', async () => {
  child = await ChildsHand.open('g-underwater-tides', { width: 390, height: 844 });
  const { game } = child;
  const { stage, touchables } = game.scene;
  child.tap('supply-straight');
  const [home, socket] = ['supply-straight', 'socket-4'].map(name => child.at(name));
  game.tap(socket);
  game.run(200);
  game.tap(child.at('undo'));
  const { object } = touchables!.thing('g-underwater-tides-supply-straight')!;
  const { x, y } = stage.asDrawn(() => stage.project(object));
  for (const end of [home, socket]) expect(Math.hypot(x - end.x, y - end.y)).toBeGreaterThan(20);
});
