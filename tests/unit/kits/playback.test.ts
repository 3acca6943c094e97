import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { PlaybackTracker } from '../../../src/activities/kits/PlaybackTracker';

const sound = vi.hoisted(() => ({ playTone: vi.fn(), playSound: vi.fn() }));
vi.mock('../../../src/core/sound', () => sound);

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
