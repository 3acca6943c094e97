import { Object3D } from 'three';
import { describe, expect, it } from 'vitest';
import { HelpJiggle } from '../../../src/activities/kits/helpJiggle';

describe('the help wobble', () => {
  const setting = () => {
    const [a, b] = [new Object3D(), new Object3D()];
    const targets = [
      { name: 'a', object: a },
      { name: 'b', object: b },
      { name: 'b-too', object: b },
    ];
    return { a, b, jiggle: new HelpJiggle(), targets: () => targets };
  };
  /** The time at which an object of this phase is squashed the most. */
  const fullest = (phase: number) => (Math.PI / 2 - phase) / 7 + (2 * Math.PI) / 7;

  it('moves the next control most, once for all its names, and puts everything back', () => {
    const { a, b, jiggle, targets } = setting();
    jiggle.want(['a', 'b-too'], ['b']);
    jiggle.update(targets, fullest(1.7), false);
    expect(a.scale.x).toBeCloseTo(1 + 0.07 * 0.45, 6);
    jiggle.update(targets, fullest(3.4), false);
    expect(b.scale.toArray().map(value => Math.round(value * 1000))).toEqual([1070, 930, 1070]);
    jiggle.want([]);
    jiggle.update(targets, 1, false);
    for (const object of [a, b]) {
      expect([...object.scale, ...object.quaternion]).toEqual([1, 1, 1, 0, 0, 0, 1]);
    }
  });

  it('leaves a pose alone that somebody else has set', () => {
    const { a, jiggle, targets } = setting();
    jiggle.want(['a']);
    jiggle.update(targets, 0.1, false);
    a.rotation.y = 1;
    jiggle.update(targets, 0.2, false);
    jiggle.update(targets, 0.3, true);
    expect(a.rotation.y).toBeCloseTo(1, 9);
    expect(a.scale.x).toBe(1);
  });

  it('can be settled before a pose is read as home, however often', () => {
    const { b, jiggle, targets } = setting();
    jiggle.want([], ['b']);
    for (let pickUp = 0; pickUp < 20; pickUp++) {
      jiggle.update(targets, pickUp * 0.37, false);
      jiggle.settle(b);
      const home = b.scale.clone();
      expect(home.toArray()).toEqual([1, 1, 1]);
      jiggle.update(targets, pickUp * 0.37 + 0.1, false);
      b.scale.copy(home);
    }
  });
});
