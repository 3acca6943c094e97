import { EventEmitter } from 'node:events';
import { describe, expect, it } from 'vitest';
import { cleanupRegistry } from '../../src/activities/cleanupRegistry';

describe('the cleanup registry', () => {
  it('runs its entries once, the last first, whichever end of the scene comes', () => {
    for (const end of ['shutdown', 'destroy']) {
      const events = new EventEmitter();
      const ran: number[] = [];
      const cleanup = cleanupRegistry(events);
      for (const entry of [1, 2, 3]) cleanup.add(() => ran.push(entry));
      events.emit(end);
      events.emit('shutdown');
      events.emit('destroy');
      cleanup.dispose();
      expect(ran).toEqual([3, 2, 1]);
      cleanup.add(() => ran.push(4));
      expect(ran).toEqual([3, 2, 1, 4]);
    }
  });

  it('runs every entry although some throw, then passes on the first error', () => {
    const ran: string[] = [];
    const cleanup = cleanupRegistry(new EventEmitter());
    const failing = (name: string) => () => {
      ran.push(name);
      throw new Error(name);
    };
    cleanup.add(() => ran.push('first'));
    cleanup.add(failing('early'));
    cleanup.add(failing('late'));
    expect(() => cleanup.dispose()).toThrow('late');
    expect(ran).toEqual(['late', 'early', 'first']);
  });
});
