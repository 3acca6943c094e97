import { Box3, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { createSkyKit, SKY_MODELS } from '../../../src/islands/packs/sky/kit';
import { organMouths } from '../../../src/islands/packs/sky/kit/organ';

const kit = createSkyKit();

it('models every kind, each time anew', () => {
  for (const kind of SKY_MODELS) {
    const size = new Box3().setFromObject(kit.model(kind)).getSize(new Vector3());
    expect(Math.max(...size), kind).toBeGreaterThan(0.3);
    expect(kit.model(kind).children[0], kind).not.toBe(kit.model(kind).children[0]);
  }
});

it('gives an empty group for a kind that it does not know', () => {
  for (const kind of ['dragon', 'toString']) expect(kit.model(kind as never).children).toEqual([]);
});

it('shows in the garden which weathers have come', () => {
  const shown = (variant: number) =>
    ['garden-sun', 'garden-rain', 'garden-wind'].map(name =>
      Boolean(kit.model('garden', 0, variant).getObjectByName(name)),
    );
  expect(shown(0)).toEqual([false, false, false]);
  expect(shown(5)).toEqual([true, false, true]);
  expect(shown(6)).toEqual([false, true, true]);
});

it('joins the organ’s pipes only when the bent one is turned as wanted', () => {
  for (const pattern of [0, 1, 2, 3]) {
    const route = kit.model('organ-route', 0x42b7cf, pattern);
    route.updateMatrixWorld(true);
    const end = (pipe: string, mouth: string) =>
      route.getObjectByName(pipe)!.getObjectByName(mouth)!.getWorldPosition(new Vector3());
    const ends = [end('feed-route', 'mouth-end'), end('voice-route', 'mouth-start')];
    for (const turn of [0, 1, 2, 3]) {
      const gap = organMouths(turn).reduce((sum, { position }, i) => sum + position.distanceTo(ends[i]), 0);
      expect(gap < 0.001, `${turn} turns for ${pattern}`).toBe(turn === pattern);
    }
  }
});
