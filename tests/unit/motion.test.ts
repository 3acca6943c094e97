import { afterEach, describe, expect, it, vi } from 'vitest';
import { DeviceMotionSource, type MotionSample } from '../../src/core/motion';

/** The parts of a window and a document that the motion source uses. */
function device(answers: Partial<Record<'DeviceOrientationEvent' | 'DeviceMotionEvent', unknown>> = {}) {
  const clock = { now: 5000 };
  const requests: string[] = [];
  const events = Object.fromEntries(
    Object.entries(answers).map(([name, answer]) => {
      const requestPermission = () => {
        requests.push(name);
        return answer instanceof Error ? Promise.reject(answer) : Promise.resolve(answer);
      };
      return [name, { requestPermission }];
    }),
  );
  const orientation = Object.assign(new EventTarget(), { angle: 0 });
  const host = Object.assign(new EventTarget(), {
    screen: { orientation },
    performance: { now: () => clock.now },
    ...events,
  });
  const page = Object.assign(new EventTarget(), { hidden: false });
  const source = new DeviceMotionSource(host as unknown as Window, page as unknown as Document);
  const samples: MotionSample[] = [];
  const send = (type: string, fields: object) => host.dispatchEvent(Object.assign(new Event(type), fields));
  return {
    source,
    samples,
    requests,
    clock,
    host,
    page,
    orientation,
    turn: (alpha: number | null) => send('deviceorientation', { alpha, beta: 2, gamma: 3 }),
    fall: (x: number | null) => send('devicemotion', { accelerationIncludingGravity: { x, y: 0, z: 9 } }),
    listen: () => source.subscribe(sample => samples.push(sample)),
  };
}

afterEach(() => vi.restoreAllMocks());

describe('the device motion source', () => {
  it('prefers orientation and falls back to gravity after a second of silence', () => {
    const { listen, samples, turn, fall, clock, orientation } = device();
    const stop = listen();
    turn(null);
    fall(null);
    turn(1);
    clock.now += 999;
    fall(4);
    expect(samples).toEqual([{ kind: 'orientation', alpha: 1, beta: 2, gamma: 3, screen: 0 }]);
    clock.now += 1;
    orientation.angle = 90;
    fall(4);
    expect(samples[1]).toEqual({ kind: 'gravity', x: 4, y: 0, z: 9, screen: 90 });
    stop();
    stop();
    turn(1);
    expect(samples).toHaveLength(2);
  });

  it('tells of each interruption and is silent meanwhile', () => {
    const { listen, samples, turn, host, page, orientation } = device();
    listen();
    page.hidden = true;
    page.dispatchEvent(new Event('visibilitychange'));
    turn(1);
    expect(new Set(samples)).toEqual(new Set([null]));
    page.hidden = false;
    page.dispatchEvent(new Event('visibilitychange'));
    turn(1);
    expect(samples.at(-1)).toMatchObject({ alpha: 1 });
    host.dispatchEvent(new Event('blur'));
    turn(2);
    expect(samples.at(-1)).toBeNull();
    host.dispatchEvent(new Event('focus'));
    turn(3);
    host.dispatchEvent(new Event('focus'));
    expect(samples.at(-1)).toMatchObject({ alpha: 3 });
    orientation.dispatchEvent(new Event('change'));
    expect(samples.at(-1)).toBeNull();
  });

  it('asks for permission once and obeys the answer', async () => {
    const refused = device({ DeviceOrientationEvent: 'denied', DeviceMotionEvent: new Error('no') });
    refused.listen();
    refused.source.requestAccess();
    refused.source.requestAccess();
    await new Promise(resolve => setTimeout(resolve));
    refused.turn(1);
    refused.fall(1);
    expect(refused.requests).toEqual(['DeviceOrientationEvent', 'DeviceMotionEvent']);
    expect(refused.samples).toEqual([]);

    const granted = device({ DeviceOrientationEvent: 'granted' });
    granted.listen();
    granted.turn(1);
    granted.source.requestAccess();
    await new Promise(resolve => setTimeout(resolve));
    granted.turn(2);
    expect(granted.samples).toEqual([{ kind: 'orientation', alpha: 2, beta: 2, gamma: 3, screen: 0 }]);
  });
});
