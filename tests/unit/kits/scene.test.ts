import {
  BoxGeometry,
  type BufferGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  Object3D,
  Raycaster,
  SphereGeometry,
  Vector3,
} from 'three';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { HelpJiggle } from '../../../src/activities/kits/helpJiggle';
import { PlaybackTracker } from '../../../src/activities/kits/playback';
import { mergeStaticMeshes } from '../../../src/activities/kits/scene';

const sound = vi.hoisted(() => ({ playTone: vi.fn(), playSound: vi.fn() }));
vi.mock('../../../src/core/sound', () => sound);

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

describe('tracked sounds', () => {
  beforeEach(() => {
    vi.useFakeTimers();
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  it('stop all at once, with the calls that were to come', () => {
    const stops = [vi.fn(), vi.fn(), vi.fn()];
    for (const stop of stops.slice(0, 2)) sound.playTone.mockReturnValueOnce(stop);
    sound.playSound.mockReturnValueOnce(stops[2]);
    const playback = new PlaybackTracker();
    const call = vi.fn();
    for (const ms of [10, 20, 30]) playback.after(ms, call);
    playback.after(5, call)();
    playback.sound(440, 1);
    playback.sound(550, 1);
    playback.sample('ui-tap');
    playback.sound(660, 1);
    expect([playback.pendingCount, playback.activeVoiceCount]).toEqual([3, 3]);
    playback.stop();
    vi.advanceTimersByTime(9000);
    expect(call).not.toHaveBeenCalled();
    for (const stop of stops) expect(stop).toHaveBeenCalledTimes(1);
    expect([playback.pendingCount, playback.activeVoiceCount]).toEqual([0, 0]);
  });

  it('are let go when they have ended', () => {
    sound.playTone.mockReturnValueOnce(() => {});
    const playback = new PlaybackTracker();
    playback.sound(440, 1);
    vi.advanceTimersByTime(1049);
    expect(playback.activeVoiceCount).toBe(1);
    vi.advanceTimersByTime(1);
    expect(playback.activeVoiceCount).toBe(0);
  });
});

describe('merging', () => {
  const paint = new MeshBasicMaterial();
  const add = (
    group: Object3D,
    x: number,
    geometry: BufferGeometry = new BoxGeometry(),
    material = paint,
  ) => {
    const mesh = new Mesh(geometry, material);
    mesh.position.x = x;
    group.add(mesh);
    return mesh;
  };

  it('makes one mesh a material and keeps what somebody will look for', () => {
    const group = new Group();
    for (const x of [0, 2, 4]) add(group, x);
    const kept = [
      add(group, 6, undefined, new MeshBasicMaterial()),
      add(group, 8),
      add(group, 10),
      add(group, 12),
    ];
    kept[1].visible = false;
    kept[2].name = 'door';
    kept[3].add(new Object3D());
    const excluded = add(group, 14);
    const inner = new Group();
    add(inner, 0);
    add(inner, 1);
    group.add(inner);
    mergeStaticMeshes(group, [excluded]);
    expect(group.children).toHaveLength(7);
    expect(group.children).toEqual(expect.arrayContaining([...kept, excluded, inner]));
    expect(inner.children).toHaveLength(2);
  });

  it.each([true, false])('keeps the outside of a mirrored part outside (indexed: %s)', indexed => {
    const group = new Group();
    for (const x of [0, 3]) {
      const sphere = new SphereGeometry(1);
      add(group, x, indexed ? sphere : sphere.toNonIndexed());
    }
    group.children[1].scale.x = -1;
    mergeStaticMeshes(group);
    expect(group.children).toHaveLength(1);
    const hits = new Raycaster(new Vector3(3.2, 0.1, 5), new Vector3(0, 0, -1)).intersectObject(group);
    expect(hits).toHaveLength(1);
    expect(hits[0].point.z).toBeGreaterThan(0.9);
  });

  it('leaves unlike geometries alone without a word', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const group = new Group();
    add(group, 0);
    add(group, 2, new BoxGeometry().deleteAttribute('uv'));
    mergeStaticMeshes(group);
    expect(group.children).toHaveLength(2);
    expect(error).not.toHaveBeenCalled();
    error.mockRestore();
  });
});
