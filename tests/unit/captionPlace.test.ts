import { describe, expect, it } from 'vitest';
import { captionPlace } from '../../src/activities/captionPlace';

const room = { width: 844, height: 390 };
const usual = { x: 422, y: 86, width: 300, height: 44 };
const buttons = [
  { x: 37, y: 37, width: 50, height: 50 },
  { x: 747, y: 37, width: 50, height: 50 },
  { x: 807, y: 37, width: 50, height: 50 },
];

describe('the place of a caption', () => {
  it('is the usual one while nothing is hidden there', () => {
    const { x, y } = captionPlace(usual, room, [...buttons, { x: 422, y: 300, width: 200, height: 200 }]);
    expect([x, y]).toEqual([422, 86]);
  });

  it.each([
    ['a sign right under it', { x: 422, y: 100, width: 120, height: 60 }],
    ['a tall thing that reaches to the top', { x: 422, y: 100, width: 60, height: 200 }],
    ['one at the side', { x: 300, y: 70, width: 60, height: 60 }],
  ])('is beside %s, and clear of the buttons', (_, thing) => {
    const { x, y } = captionPlace(usual, room, [...buttons, thing]);
    for (const one of [...buttons, thing]) {
      const aside = Math.abs(one.x - x) - (one.width + usual.width) / 2;
      const above = Math.abs(one.y - y) - (one.height + usual.height) / 2;
      expect(Math.max(aside, above)).toBeGreaterThanOrEqual(0);
    }
  });

  it('is farther down only where it may go there, and the upper part has no room', () => {
    const lowest = (seen: typeof buttons) => captionPlace(usual, room, seen, usual, 1).y;
    const upper = { x: 422, y: 130, width: 844, height: 260 };
    expect(lowest([upper])).toBeGreaterThan(260);
    expect(captionPlace(usual, room, [upper]).y).toBeLessThan(0.6 * room.height);
    expect(lowest([{ ...upper, width: 500, x: 250 }])).toBeLessThan(0.6 * room.height);
  });

  it('hides as little as can be where everything must be seen', () => {
    const whole = { x: 422, y: 230, width: 844, height: 320 };
    expect(captionPlace(usual, room, [whole]).y).toBeLessThan(40);
  });
});
