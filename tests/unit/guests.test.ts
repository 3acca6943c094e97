import { BoxGeometry, Group, Mesh, MeshBasicMaterial, PerspectiveCamera, Vector3 } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { Ball, Guest } from '../../src/activities/guests/Guest';
import { type Picture, Room, type Taken } from '../../src/activities/guests/Room';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { type Habits, type Host, Visits } from '../../src/activities/guests/Visits';
import { alive } from '../../src/activities/kits/solids';

const HABITS: Habits = { first: [10, 20], gap: [30, 40], retry: [4, 6], stay: [8, 12], reach: r => r + 10 };

let picture: Picture;
beforeEach(() => {
  const camera = new PerspectiveCamera(50, 800 / 600, 0.1, 100);
  camera.position.set(0, 0, 10);
  picture = { camera, W: 800, H: 600, root: new Group() };
});

/** A guest that stands in the middle, and leaves two seconds after it was tapped or asked to go. */
class Post implements Guest<true> {
  away = true;
  readonly ball: Ball = { middle: new Vector3(), radius: 0.5 };
  private left = Number.POSITIVE_INFINITY;

  constructor(readonly kind: string) {}

  begin(): void {
    this.away = false;
  }
  step(dt: number): void {
    this.left -= dt;
    if (this.left > 0) return;
    this.away = true;
    this.left = Number.POSITIVE_INFINITY;
  }
  tap(): boolean {
    this.leave();
    return true;
  }
  leave(): void {
    this.left = Math.min(this.left, 2);
  }
}

describe('visits', () => {
  let taken: Taken[] = [];
  const host = (more: Partial<Host<true, Post>> = {}) =>
    new Visits<true, Post>({
      guests: [new Post('cat'), new Post('dog')],
      habits: HABITS,
      voice: new VisitorVoice(() => undefined),
      picture,
      taken: () => taken,
      find: () => true,
      calm: () => false,
      random: () => 0.5,
      ...more,
    });
  /** Lets time pass until the condition holds. Returns how many seconds that took. */
  const run = (visits: Visits<true, Post>, until: () => boolean) => {
    let time = 0;
    for (; time < 100 && !until(); time += 0.1) visits.update(0.1);
    return time;
  };
  beforeEach(() => {
    taken = [];
  });

  it('begin after a while, end after a while, and let the guests take turns', () => {
    const visits = host();
    for (const [kind, wait] of [
      ['dog', 15],
      ['cat', 35],
      ['dog', 35],
    ] as const) {
      expect(run(visits, () => visits.current !== undefined)).toBeCloseTo(wait, 0);
      expect(visits.current?.kind).toBe(kind);
      expect(run(visits, () => visits.current === undefined)).toBeCloseTo(10 + 2, 0);
    }
  });

  it('are tried again soon if there was no room, by the next one', () => {
    const visits = host({ find: guest => (guest.kind === 'cat' ? true : undefined) });
    expect(run(visits, () => visits.current !== undefined)).toBeCloseTo(15 + 5, 0);
    expect(visits.current?.kind).toBe('cat');
    const openHouse = host({
      habits: { ...HABITS, anybody: true },
      find: guest => (guest.kind === 'cat' ? true : undefined),
    });
    expect(run(openHouse, () => openHouse.current !== undefined)).toBeCloseTo(15, 0);
  });

  it('are changed by no unknown guest', () => {
    const visits = host();
    const { wait, next } = visits;
    expect([visits.invite('cow'), visits.hurry('cow'), visits.wait, visits.next]).toEqual([
      false,
      false,
      wait,
      next,
    ]);
  });

  it("don't come sooner by one long frame, nor while the child is busy", () => {
    let busy = true;
    const visits = host({ busy: () => busy });
    for (let i = 0; i < 30; i++) visits.update(10);
    expect(visits.wait).toBe(15);
    busy = false;
    visits.update(10);
    expect(visits.wait).toBeGreaterThan(14);
  });

  it('go on, whatever of the child’s comes near', () => {
    const visits = host();
    visits.invite();
    taken = [{ corners: [visits.disc!], r: 30 }];
    expect(run(visits, () => !visits.current)).toBeCloseTo(10 + 2, 0);
  });

  it('hear a tap within reach', () => {
    const visits = host();
    expect(visits.tap(400, 300)).toBe(false);
    visits.invite();
    const { x, y, r } = visits.disc!;
    expect(visits.tap(x + r + 11, y)).toBe(false);
    expect(visits.tap(x + r + 9, y)).toBe(true);
  });
});

describe('a room', () => {
  const ball = (x: number, y = 0, z = 0): Ball => ({ middle: new Vector3(x, y, z), radius: 0.5 });
  const wall = (x: number, z: number, width: number) => {
    const mesh = new Mesh(new BoxGeometry(width, 4, 0.1), new MeshBasicMaterial());
    mesh.position.set(x, 0, z);
    picture.root.add(mesh);
    return mesh;
  };

  it('holds whoever shows wholly, and whoever is not too small', () => {
    const room = new Room(picture);
    expect([0, 5.4, 5.8, 9].map(x => room.canStay(ball(x)))).toEqual([true, true, false, false]);
    expect([0, 4, 4.4].map(y => room.canStay(ball(0, y)))).toEqual([true, true, false]);
    expect(room.canStay(ball(0, 0, 12))).toBe(false);
    expect([0, -15, -60].map(z => room.growth(ball(0, 0, z)).toFixed(1))).toEqual(['1.0', '1.3', '3.7']);
  });

  it('has none on buttons and things, but lets guests pass behind things', () => {
    const { x, y, r } = new Room(picture).disc(ball(2));
    const button: Taken = { corners: [{ x, y }], r: 28 };
    const corners = [
      { x: x - 9, y: y - 9 },
      { x: x + 9, y: y - 9 },
      { x: x + 9, y: y + 9 },
    ];
    expect(r).toBeGreaterThan(30);
    for (const thing of [button, { corners, depth: 10 }]) {
      const room = new Room(picture, [thing]);
      expect([-2, 2].map(side => room.canStay(ball(side)))).toEqual([true, false]);
      expect(room.canPass(ball(2, 0, 1))).toBe(false);
      expect(room.canPass(ball(3, 0, -5))).toBe(thing !== button);
    }
  });

  it('has none where a finger would mean a thing', () => {
    const { x, y, r } = new Room(picture).disc(ball(0));
    const thing = { corners: [{ x: x + r + 10, y }] };
    const holds = (reach?: number) => new Room(picture, [{ ...thing, reach }]).canStay(ball(0));
    expect([holds(), holds(r + 9), holds(r + 11)]).toEqual([true, true, false]);
  });

  it('hides whoever stands even partly behind scenery, though not behind other guests', () => {
    const half = wall(0.4, 3, 0.5);
    expect(new Room(picture).hides(ball(0))).toBe(true);
    expect(new Room(picture).hides(ball(-1))).toBe(false);
    alive(half);
    expect(new Room(picture).hides(ball(0))).toBe(false);
  });
});
