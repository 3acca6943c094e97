import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { BaseActivity } from '../../../src/activities/BaseActivity';
import { OnePress, type PressHooks } from '../../../src/activities/hand/OnePress';
import { Pats } from '../../../src/core/Pats';

type Listener = (pointer: object) => void;

/**
 * A scene of 400 pixels' width with two things to press, "left" and "right" of its middle, and a row of buttons below
 * them. Below 200 there is nothing.
 */
function playground(more: Partial<PressHooks> = {}) {
  const listeners = new Map<string, Listener>();
  const ends: (() => void)[] = [];
  const pats = new Pats();
  const scene = {
    W: 400,
    pats,
    H: 300,
    input: {
      on: (type: string, listener: Listener, owner: object) => listeners.set(type, listener.bind(owner)),
    },
    scenePoint: ({ x, y }: { x: number; y: number }) => ({ x, y }),
    onCleanup: (end: () => void) => ends.push(end),
  } as unknown as BaseActivity;
  const told: string[] = [];
  const hand = new OnePress(scene, {
    find: ({ x, y }) => (y > 200 ? undefined : `${x < 200 ? 'left' : 'right'}${y > 150 ? ' button' : ''}`),
    kindOf: ({ target }) => (target.endsWith('button') ? 'tap' : 'drag'),
    isButton: target => target.endsWith('button'),
    isLoose: target => !target.endsWith('button'),
    down: ({ target }) => told.push(`down ${target}`),
    up: ({ target, moved }) => told.push(`${moved ? 'drop' : 'tap'} ${target}`),
    cancel: ({ target }) => told.push(`cancel ${target}`),
    listens: () => true,
    catchUp: () => true,
    carries: () => undefined,
    isNext: () => false,
    hurry() {},
    findAnyway: () => undefined,
    patCounts: () => true,
    ...more,
  });
  const send = (type: string, id: number, x: number, y = 100, rest = {}) => {
    if (type === 'pointerdown') pats.down(id, { x, y }, performance.now());
    if (type === 'pointermove') pats.move(id, { x, y }, performance.now());
    if (type === 'pointerup') pats.up(id, { x, y }, performance.now());
    const [downTime, upTime] = [performance.now(), performance.now()];
    listeners.get(type)?.({ id, x, y, isDown: true, wasTouch: true, downTime, upTime, ...rest });
  };
  return {
    told,
    hand,
    end: () => {
      for (const end of ends) end();
    },
    down: (id: number, x: number, y?: number) => send('pointerdown', id, x, y),
    move: (id: number, x: number, y?: number) => send('pointermove', id, x, y),
    up: (id: number, x: number, y?: number, rest = {}) => send('pointerup', id, x, y, rest),
  };
}

describe('the one press', () => {
  let now = 0;
  beforeEach(() => {
    now = 0;
    vi.spyOn(performance, 'now').mockImplementation(() => now);
  });

  it('is a tap if it ends near its start, else a drop, and ignores the rest of the hand', () => {
    const { told, down, move, up } = playground();
    down(1, 100);
    move(1, 110);
    up(1, 112);
    down(1, 100);
    move(1, 250);
    down(2, 300);
    up(2, 300);
    move(1, 105);
    up(1, 100);
    expect(told).toEqual(['down left', 'tap left', 'down left', 'drop left']);
  });

  it('goes from a resting finger to the one that plays; a quick tap before it still counts', () => {
    const { told, down, up } = playground();
    down(1, 100);
    now = 900;
    down(2, 300);
    up(2, 300);
    up(1, 100);
    expect(told).toEqual(['down left', 'cancel left', 'down right', 'tap right']);
    told.length = 0;
    now = 2000;
    down(1, 100);
    now = 2100;
    down(2, 300);
    up(1, 100);
    up(2, 300);
    expect(told).toEqual(['down left', 'tap left', 'down right', 'tap right']);
  });

  it('goes to the finger that moves, if two lie on the same thing', () => {
    const { told, hand, down, move, up } = playground();
    down(1, 100);
    down(2, 120);
    move(2, 125);
    move(1, 105);
    expect(hand.current).toMatchObject({ id: 1 });
    move(2, 150);
    expect(hand.current).toMatchObject({ id: 2, start: { x: 120 }, last: { x: 150 }, moved: true });
    move(1, 180);
    up(1, 180);
    up(2, 160);
    expect(told).toEqual(['down left', 'cancel left', 'down left', 'drop left']);
  });

  it('is carried on by the second of two fingers on the same thing if the first slips off', () => {
    const { told, down, move, up } = playground();
    down(1, 100);
    down(2, 140);
    now = 60;
    up(1, 100);
    move(2, 250);
    up(2, 300);
    expect(told.at(-1)).toBe('drop left');
  });

  it('stays with the first of two fingers on the same thing, and with one that holds a thing down', () => {
    const { told, down, up } = playground({
      kindOf: ({ target }) => (target === 'right' ? 'hold' : 'drag'),
    });
    down(1, 100);
    down(2, 120);
    up(2, 120);
    up(1, 100);
    now = 1000;
    down(1, 300);
    now = 2000;
    down(2, 100);
    up(1, 300);
    expect(told).toEqual(['down left', 'tap left', 'down right', 'tap right']);
  });

  it("isn't held up by a thumb that slides on a button, and the thumb does nothing later", () => {
    const { told, down, move, up } = playground();
    down(1, 100, 180);
    move(1, 130, 180);
    down(2, 300);
    move(2, 350);
    up(2, 350);
    up(1, 130, 180);
    expect(told).toEqual(['down left button', 'cancel left button', 'down right', 'drop right']);
  });

  it("isn't disturbed by the heel of the hand, on a button or elsewhere; a quick tap there counts", () => {
    const { told, hand, down, move, up } = playground();
    for (const heel of [180, 100]) {
      down(1, 100);
      move(1, 110);
      down(2, 300, heel);
      // The heel moves along with the finger.
      move(2, 316, heel);
      move(1, 130);
      up(1, 150);
      up(2, 340, heel);
    }
    expect(told).toEqual(['down left', 'drop left', 'down left', 'drop left']);
    told.length = 0;
    down(1, 100);
    down(2, 300, 180);
    now = 1300;
    hand.passOn();
    up(2, 300, 180);
    expect(told).toEqual(['down left']);
    now = 2000;
    down(2, 300, 180);
    up(2, 300, 180);
    expect(told).toEqual(['down left', 'cancel left', 'down right button', 'tap right button']);
  });

  it('goes to the finger if the heel of its hand was there first, and both slide along', () => {
    const { told, down, move, up } = playground();
    down(1, 250, 140);
    move(1, 268, 140);
    down(2, 50, 20);
    for (let way = 5; way <= 50; way += 5) {
      move(1, 268 + way, 140);
      move(2, 50 + way, 20);
    }
    up(2, 100, 20);
    expect(told).toEqual(['down right', 'cancel right', 'down left', 'drop left']);
  });

  it('is left to the finger by the heel of its hand, which slides over the glass to the next thing', () => {
    for (const way of [0, 30]) {
      now = 0;
      const { told, hand, down, move, up } = playground();
      down(1, 100);
      down(2, 300);
      move(1, 100 + way);
      up(1, 100 + way);
      for (const x of [320, 340, 360]) move(2, x);
      now = 1000;
      hand.passOn();
      down(1, 100);
      up(1, 100);
      expect(told).toEqual(['down left', `${way ? 'drop' : 'tap'} left`, 'down left', 'tap left']);
    }
  });

  it('is left to the finger by a hand that lay on a thing before, and slides along', () => {
    const { told, hand, down, move, up } = playground();
    down(2, 300);
    now = 1300;
    down(1, 100);
    hand.passOn();
    for (const way of [20, 50]) {
      move(1, 100 + way);
      move(2, 300 + way);
    }
    up(1, 150);
    hand.passOn();
    expect(told).toEqual(['down right', 'cancel right', 'down left', 'drop left']);
  });

  it.each([
    ['two things', 100, 100, [2, 1], ['tap right', 'tap left']],
    ['a thing, and before on a button', 180, 100, [2, 1], ['tap right']],
    ['a thing, and then on a button', 100, 180, [1, 2], ['tap left']],
  ])('hears quick taps that overlap on %s', (_, first, second, lifted, taps) => {
    const { told, down, up } = playground();
    down(1, 100, first);
    now = 50;
    down(2, 300, second);
    for (const id of lifted) {
      now += 50;
      up(id, 200 * id - 100, id === 1 ? first : second);
    }
    expect(told.filter(word => word.startsWith('tap'))).toEqual(taps);
  });

  it('goes to a second finger that lies still once the first has been down for longer than a slow tap', () => {
    const { told, hand, down, move, up } = playground();
    down(1, 100);
    now = 300;
    down(2, 300);
    hand.passOn();
    expect(told).toEqual(['down left']);
    now = 1300;
    hand.passOn();
    expect(told).toEqual(['down left', 'cancel left', 'down right']);
    // The first finger was only slow: it still makes its move.
    for (const x of [130, 150, 170]) move(1, x);
    up(1, 170);
    up(2, 300);
    expect(told.slice(3)).toEqual(['cancel right', 'down left', 'drop left']);
  });

  it.each([
    ['taps a button', 180, 300],
    ['taps another thing', 100, 300],
    ['carries another thing', 100, 390],
  ])('leaves a thing to the finger that holds it, while another one %s', (_, y, x) => {
    for (const since of [200, 1000, 5000]) {
      now = 0;
      const { told, hand, down, move, up } = playground();
      down(1, 100);
      for (; now < since; now += 50) hand.passOn();
      down(2, 300, y);
      move(2, x, y);
      up(2, x, y);
      now += 700;
      hand.passOn();
      move(1, 130);
      up(1, 150);
      expect(told.filter(word => /^(tap|drop) left/.test(word))).toEqual(['drop left']);
    }
  });

  it('leaves a thing to a finger that has taken it while another one still carried something', () => {
    let flies = false;
    const { told, hand, down, move, up } = playground({
      listens: () => !flies,
      hurry: () => {
        flies = false;
      },
    });
    down(1, 300);
    move(1, 340);
    now = 200;
    down(2, 100);
    hand.passOn();
    up(1, 390);
    flies = true;
    now = 900;
    hand.passOn();
    for (const x of [130, 150, 170]) move(2, x);
    up(2, 170);
    expect(told).toEqual(['down right', 'drop right', 'down left', 'drop left']);
  });

  it('hears who drums on a button that was first touched beside another finger', () => {
    const { told, down, up } = playground({ patCounts: () => false });
    down(1, 100);
    now = 100;
    down(2, 300, 180);
    now = 170;
    up(1, 100);
    now = 200;
    up(2, 300, 180);
    for (let taps = 0; taps < 3; taps++) {
      now += 130;
      down(2, 300, 180);
      now += 60;
      up(2, 300, 180);
    }
    expect(told.filter(word => word.startsWith('tap'))).toEqual(['tap left', 'tap right button']);
  });

  it('waits with a thing that is still held until the game has time', () => {
    for (const since of [200, 1000]) {
      now = 0;
      let listens = true;
      const { told, hand, down, move, up } = playground({
        find: ({ x }) => (listens ? (x < 200 ? 'left' : 'right') : undefined),
        listens: () => listens,
        // The tap starts a show.
        up: () => {
          listens = false;
        },
      });
      down(1, 100);
      now = since;
      down(2, 300);
      up(2, 300);
      now += 700;
      hand.passOn();
      move(1, 160);
      listens = true;
      hand.passOn();
      expect(told).toEqual(['down left', 'cancel left', 'down right', 'down left']);
    }
  });

  it('hears a slow tap and one that slips, though the heel of the hand touches something else', () => {
    for (const [slip, heel, lasts] of [
      [30, 100, 250],
      [0, 100, 800],
      [0, 500, 1100],
    ]) {
      now = 0;
      const { told, hand, down, move, up } = playground({ kindOf: () => 'tap' });
      down(1, 100);
      now = heel;
      down(2, 300);
      move(1, 100 + slip);
      for (; now < lasts; now += 50) hand.passOn();
      up(1, 100 + slip);
      now += 700;
      up(2, 300);
      expect(told).toEqual(['down left', `${slip ? 'drop' : 'tap'} left`]);
    }
  });

  it('hears taps on the very button that a thumb rests on, and on nothing else if the thumb trembles', () => {
    for (const [thumb, y] of [
      [100, 180],
      [100, 100],
    ]) {
      now = 0;
      const { told, hand, down, move, up } = playground();
      down(1, thumb, y);
      for (; now < 3000; now += 300) {
        move(1, thumb + (now % 2 ? 0 : 6), y);
        hand.passOn();
      }
      for (let taps = 0; taps < 2; taps++) {
        down(2, 120, 180);
        now += 100;
        up(2, 120, 180);
        now += 600;
      }
      up(1, thumb, y);
      expect(told.filter(word => word.startsWith('tap'))).toEqual(['tap left button', 'tap left button']);
    }
  });

  it("isn't held up by a thumb that has rolled on a thing", () => {
    const { told, hand, down, move, up } = playground();
    down(1, 100);
    move(1, 120);
    now = 1000;
    down(2, 300);
    up(2, 300);
    move(1, 130);
    hand.passOn();
    up(1, 130);
    expect(told).toEqual(['down left', 'cancel left', 'down right', 'tap right']);
  });

  it('is left to others by fingers that only rest, even if they slide later', () => {
    const { told, hand, down, move, up } = playground();
    down(1, 100);
    now = 300;
    down(2, 300);
    for (; now < 5000; now += 100) hand.passOn();
    expect(told).toEqual(['down left', 'cancel left', 'down right']);
    up(2, 300);
    move(1, 130);
    up(1, 130);
    expect(told.slice(3)).toEqual(['tap right']);
  });

  it('goes on with a finger that the tablet loses for a moment, and takes nothing back that has arrived', () => {
    for (const [lostAt, away, backAt, expected] of [
      [180, 60, 220, ['drop left']],
      [300, 60, 310, ['drop left']],
      [180, 60, 350, ['drop left', 'down right', 'drop right']],
      [180, 200, 190, ['drop left', 'down left', 'drop left']],
      [180, 60, 110, ['drop left', 'down left', 'drop left']],
    ] as const) {
      now = 0;
      const { told, hand, down, move, up } = playground({
        carries: ({ last }) => (last.x < 250 ? 'on its way' : 'home'),
      });
      down(1, 100);
      move(1, lostAt);
      up(1, lostAt);
      for (const end = now + away; now < end; now += 20) hand.passOn();
      down(2, backAt);
      // A press on the same place at once is a pat, until it stays.
      for (const end = now + 400; now < end; now += 20) hand.passOn();
      move(2, 320);
      up(2, 320);
      expect([told, hand.current]).toEqual([['down left', ...expected], null]);
    }
  });

  it.each([
    ['is carried on by the other of two fingers that hold the thing', 1, ['down left']],
    ['is over beside a thumb that only rests there', 0, ['down left', 'drop left']],
  ])('%s', (_, slides, expected) => {
    const { told, hand, down, move, up } = playground({ carries: () => 'on its way' });
    down(1, 100);
    down(2, 140);
    move(1, 180);
    move(2, 140 + 80 * slides);
    up(1, 180);
    now = 200;
    hand.passOn();
    expect(told).toEqual(expected);
  });

  it('does not take up again what a finger has let go once another one plays', () => {
    const { told, hand, down, move, up } = playground({
      carries: () => 'on its way',
      kindOf: ({ target }) => (target === 'left' ? 'drag' : 'tap'),
    });
    down(1, 100, 145);
    move(1, 138, 145);
    // So far above that the first finger may be the heel of this hand.
    down(2, 300, 40);
    up(1, 138, 145);
    move(2, 316, 40);
    for (; now < 300; now += 20) hand.passOn();
    up(2, 316, 40);
    for (; now < 1000; now += 20) hand.passOn();
    expect([told, hand.current]).toEqual([['down left', 'cancel left', 'down right', 'drop right'], null]);
  });

  it.each([
    ['a call', { wasCanceled: true }, 100],
    ['a lift beside the game', {}, -20],
  ])('is cancelled by %s', (_, rest, x) => {
    const { told, down, up, hand } = playground();
    down(1, 100);
    up(1, x, 100, rest);
    expect([told, hand.current]).toEqual([['down left', 'cancel left'], null]);
  });

  describe('by a hand that pats', () => {
    const pat = ({ down, up }: ReturnType<typeof playground>, x: number, y?: number) => {
      down(1, x, y);
      now += 60;
      up(1, x, y);
      now += 200;
    };

    it('counts only the first tap, whatever lies there by now, until the hand has paused', () => {
      let there: string | undefined = 'ball';
      const game = playground({
        find: () => there,
        patCounts: target => target === 'drum',
      });
      for (let pats = 0; pats < 3; pats++) pat(game, 100 + 8 * pats);
      there = 'button';
      pat(game, 100);
      there = 'drum';
      for (let pats = 0; pats < 3; pats++) pat(game, 100);
      expect(game.told).toEqual([
        'down ball',
        'tap ball',
        ...Array(3).fill(['down drum', 'tap drum']).flat(),
      ]);
    });

    it('counts a tap in another place or after a miss, and one that came while the game was busy as soon as it has time', () => {
      const game = playground({ patCounts: () => false });
      pat(game, 100);
      pat(game, 300);
      pat(game, 300, 210);
      pat(game, 300, 190);
      expect(game.told.filter(word => word.startsWith('tap'))).toEqual([
        'tap left',
        'tap right',
        'tap right button',
      ]);
      now += 1000;
      game.told.length = 0;
      for (const lies of ['shell', undefined]) {
        let shows = true;
        const busy = playground({
          find: () => (shows ? undefined : 'shell'),
          listens: () => !shows,
          findAnyway: () => lies,
          patCounts: () => false,
        });
        for (let pats = 0; pats < 2; pats++) pat(busy, 100);
        shows = false;
        for (let pats = 0; pats < 3; pats++) pat(busy, 100);
        expect(busy.told).toEqual(lies ? ['down shell', 'tap shell'] : []);
        now += 1000;
      }
    });

    it('counts the first pat that it feels, if the finger was already patting before', () => {
      const game = playground({ patCounts: () => false });
      game.up(1, 100);
      for (let pats = 0; pats < 3; pats++) pat(game, 100);
      expect(game.told).toEqual(['down left', 'tap left']);
    });

    it('counts no pat after a tap of two fingers, whichever of them lifts last', () => {
      const game = playground({ patCounts: () => false });
      game.down(1, 100);
      game.down(2, 150);
      game.up(1, 100);
      game.up(2, 150);
      pat(game, 100);
      expect(game.told.filter(word => word.startsWith('tap'))).toEqual(['tap left']);
    });

    it('counts a pat as a press of its own if the finger moves or stays', () => {
      const game = playground({ patCounts: () => false });
      pat(game, 100);
      game.told.length = 0;
      game.down(1, 100);
      game.move(1, 105);
      expect(game.told).toEqual([]);
      game.move(1, 150);
      game.up(1, 180);
      expect(game.told).toEqual(['down left', 'drop left']);
      game.down(1, 180);
      now += 400;
      game.hand.passOn();
      game.up(1, 180);
      expect(game.told.slice(2)).toEqual(['down left', 'tap left']);
    });
  });

  it('ends with the scene, or when a hook returns false', () => {
    const { told, down, move, up, end } = playground({ down: () => false });
    down(1, 100);
    up(1, 100);
    expect(told).toEqual([]);
    const leaving = playground({ move: ({ last }) => last.x < 300 });
    leaving.down(1, 100);
    leaving.move(1, 350);
    leaving.move(1, 100);
    leaving.up(1, 100);
    expect(leaving.told).toEqual(['down left', 'drop left']);
    leaving.down(1, 100);
    leaving.end();
    expect(leaving.told.at(-1)).toBe('cancel left');
    move(1, 100);
    end();
    // A tap on "again" may end the scene while the second finger waits.
    const again = playground({ up: () => again.end() });
    again.down(1, 100);
    again.down(2, 300);
    again.up(1, 100);
    again.up(2, 300);
    expect(again.told).toEqual(['down left']);
  });
});
