import { describe, expect, it } from 'vitest';
import { nearView, wideView } from '../../../src/activities/kits/nearView';

const VIEW = { fov: 48, position: [0, 5, 12], target: [0, 1, 0] } as const;
/** Half the width of what a screen shows, for each unit of distance. */
const aside = (fov: number, aspect: number) => aspect * Math.tan((fov * Math.PI) / 360);

describe('how near a game is seen', () => {
  it('comes nearer on every screen held sideways, and hides nothing at the sides of a narrower one', () => {
    const near = (aspect: number) => nearView(VIEW, aspect, 0.6, 0.5);
    const widest = aside(near(1.5).fov, 1.5);
    for (const aspect of [1, 1.2, 4 / 3, 1.44, 1.499]) {
      expect(near(aspect).fov, String(aspect)).toBeLessThan(VIEW.fov);
      expect(aside(near(aspect).fov, aspect), String(aspect)).toBeGreaterThanOrEqual(widest);
    }
  });

  it('comes nearer on upright tablets, which still see as much at the sides as a phone', () => {
    const near = (aspect: number) => nearView(VIEW, aspect, 0.6).fov;
    expect(near(0.46)).toBe(VIEW.fov);
    for (const aspect of [0.625, 0.75, 0.99]) {
      expect(near(aspect), String(aspect)).toBeLessThan(VIEW.fov);
      expect(aside(near(aspect), aspect), String(aspect)).toBeCloseTo(aside(VIEW.fov, 0.5625), 2);
    }
  });

  it('widens on narrow screens alone', () => {
    expect(wideView(VIEW, 2, 0.6).fov).toBe(VIEW.fov);
    expect(aside(wideView(VIEW, 1, 0.6).fov, 1)).toBeCloseTo(0.6);
  });
});
