import { Group, Mesh, type Object3D, Vector3 } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import { ORCHARD_AMBIENCE, orchardAmbience, orchardVisitors } from '../../src/islands/packs/growing/ambience';
import { ORCHARD_KINDS, type OrchardKind } from '../../src/islands/packs/growing/kinds';
import { testStage } from './testStage';

let stage: ActivityStage;
let calm = false;

beforeEach(() => {
  calm = false;
  stage = testStage(1000, 700);
  stage.setPerspective({ fov: 48, position: [0, 5.4, 14.2], target: [0, 2, -1] });
});

function named(name: string, parent: Object3D = stage.root, x = 0): Group {
  const group = new Group();
  group.name = name;
  group.position.x = x;
  parent.add(group);
  return group;
}

const ambience = (kind: OrchardKind) =>
  orchardAmbience(stage, kind, stage.root, ['nursery', 'market', 'streams'].includes(kind), () => calm);
const shown = (name: string) => {
  const found: Object3D[] = [];
  stage.root.traverseVisible(object => void (object.name === name && found.push(object)));
  return found;
};

describe('the places of the orchard', () => {
  it.each<[OrchardKind, number, number, number]>([
    ['harvest', 4, 8, 18],
    ['pollinate', 2, 9, 19],
    ['cider', 5, 9, 18],
    ['streams', 3, 6, 0],
    ['nursery', 0, 8, 6],
    ['market', 5, 6, 6],
  ])('%s: %d for rabbits, %d for snails, %d for hummingbirds', (kind, rabbits, snails, hummingbirds) => {
    const nursery = named('orchard-nursery-place');
    for (const x of [-3, 0, 3]) named('orchard-place-bench', nursery, x);
    named('orchard-place-bench', named('something-else', nursery));
    const market = named('orchard-market-place');
    for (const x of [-4, -3, -2, 2, 3, 4]) named('orchard-place-produce-crate', market, x);
    named('orchard-place-produce-crate', named('orchard-place-bench', market));

    const { spots } = ambience(kind);
    expect([spots.rabbit, spots.snail, spots.hummingbird].map(list => list.length)).toEqual([
      rabbits,
      snails,
      hummingbirds,
    ]);
    expect(spots.rabbit.every(({ at }) => at.y === 0)).toBe(true);
  });

  it('lead snails inwards along the edge of a turned bench, from just below it', () => {
    const bench = named('orchard-place-bench', named('orchard-nursery-place'), 3);
    bench.rotation.y = Math.PI;
    const [{ at, to, from }] = ambience('nursery').spots.snail;
    expect(at.distanceTo(new Vector3(3.75, 1.26, -0.45))).toBeCloseTo(0);
    expect(to?.distanceTo(new Vector3(2.25, 1.26, -0.45))).toBeCloseTo(0);
    expect(from?.distanceTo(new Vector3(3.75, 0.96, -0.53))).toBeCloseTo(0);
  });

  it.each(ORCHARD_KINDS.filter(kind => kind !== 'nursery' && kind !== 'market'))(
    'of %s take both of its visitors',
    kind => {
      const options = { taken: () => [], paused: () => false, calm: () => false, play: () => undefined };
      const director = orchardVisitors(stage, ambience(kind), options);
      expect(director.visitors.map(visitor => visitor.kind)).toEqual(ORCHARD_AMBIENCE[kind].visitors);
      for (const visitor of director.visitors)
        expect(
          director.diagnose(visitor.kind).some(({ usable }) => usable),
          visitor.kind,
        ).toBe(true);
    },
  );
});

describe('the backdrop', () => {
  const moving = [
    'orchard-grass-tuft',
    'orchard-sky-cloud',
    'orchard-neighbour-head',
    'orchard-ambient-bush',
  ];
  const poses = () =>
    JSON.stringify(moving.map(name => shown(name).map(({ position, rotation }) => [position, rotation])));
  const visibleMeshes = () => {
    let count = 0;
    stage.root.traverseVisible(object => void (object instanceof Mesh && count++));
    return count;
  };

  it('moves, rests under calm motion from the first frame on, and goes on afterwards', () => {
    for (const name of moving.slice(0, 3)) named(name);
    named('orchard-cottage-chimney');
    ambience('cider');
    const all = visibleMeshes();
    calm = true;
    stage.render(50);
    const atRest = poses();
    const quiet = visibleMeshes();
    expect(quiet).toBeLessThan(all - 15);
    stage.render(50);
    expect(poses()).toBe(atRest);
    calm = false;
    stage.render(50);
    expect(poses()).not.toBe(atRest);
    expect(visibleMeshes()).toBeGreaterThan(quiet);
  });

  it('blinks eyes of any size, two at a time', () => {
    const eyes = [0, 1, 2, 3].map(() => named('orchard-neighbour-eye'));
    for (const eye of eyes) eye.scale.setScalar(0.05);
    ambience('harvest');
    stage.render(50);
    expect(eyes.map(eye => eye.scale.y)).toEqual([0.006, 0.006, 0.05, 0.05]);
  });

  it('buzzes the wings of a bee that the game made anew', () => {
    ambience('pollinate');
    const bee = () => {
      const made = named('orchard-bee');
      return { made, wing: named('orchard-bee-wing', made) };
    };
    const first = bee();
    stage.render(50);
    expect(first.wing.rotation.x).not.toBe(0);
    first.made.removeFromParent();
    const second = bee();
    stage.render(50);
    expect(second.wing.rotation.x).not.toBe(0);
  });
});
