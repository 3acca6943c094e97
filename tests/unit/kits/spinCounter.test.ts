import { describe, expect, it } from 'vitest';
import { SpinCounter } from '../../../src/activities/kits/SpinCounter';

describe('turns of a finger', () => {
  /** Follows a circle from one angle to another, in parts of a half turn, and returns each sample's count. */
  const circle = (spin: SpinCounter, from: number, to: number, samples = 20) =>
    Array.from({ length: samples + 1 }, (_, i) => {
      const angle = (from + ((to - from) * i) / samples) * Math.PI;
      return spin.sample(100 + 40 * Math.cos(angle), 100 + 40 * Math.sin(angle));
    });

  it('count each half turn as it is completed, either way', () => {
    const spin = new SpinCounter(100, 100);
    expect(circle(spin, 0, 1.05, 21).indexOf(1)).toBe(20);
    expect(spin.fired).toBe(1);
    expect(spin.residual).toBeCloseTo(0.05 * Math.PI);
    const back = circle(spin, 1.05, -2);
    expect(back.reduce((sum, count) => sum + count, 0)).toBe(-3);
    expect([spin.fired, spin.finish()]).toEqual([4, 0]);
  });

  it('count once when short but clear', () => {
    const quarter = new SpinCounter(100, 100);
    circle(quarter, 0, 0.5);
    expect([quarter.fired, quarter.turning, quarter.finish()]).toEqual([0, true, 1]);
    circle(quarter, 0.5, 0);
    expect(quarter.finish()).toBe(0);
  });

  it('ignore what happens on the centre, and take the short way round', () => {
    const spin = new SpinCounter(100, 100);
    spin.sample(140, 100);
    spin.sample(105, 100);
    spin.sample(60, 100);
    expect(spin.angle).toBe(0);
    spin.sample(100, 140);
    spin.sample(140, 100);
    spin.sample(100, 60);
    expect(spin.angle).toBeCloseTo(-1.5 * Math.PI);
  });
});
