import { describe, expect, it } from 'vitest';
import { kiteSpot, ringSpot } from '../../../src/islands/packs/sky/games/KiteMeadow/place';
import { kiteRules } from '../../../src/islands/packs/sky/games/KiteMeadow/rules';
import { isCompactLandscape, isLandscape, screenOf, skyView } from '../../../src/islands/packs/sky/views';
import { SKY_PLACES } from './skyPlaces';

type Shape = readonly [width: number, height: number];

const TABLET: Shape = [1000, 700];
const SIDEWAYS: Shape = [900, 500];
const PHONE: Shape = [390, 844];

describe('the sky games’ places', () => {
  it('know a phone held sideways from a tablet', () => {
    const shapes: Shape[] = [TABLET, SIDEWAYS, [700, 1000], [1200, 1000]];
    expect(shapes.map(shape => isLandscape(...shape))).toEqual([true, true, false, false]);
    expect(shapes.map(shape => isCompactLandscape(...shape))).toEqual([false, true, false, false]);
  });

  it('give the bridges their own camera and buttons on a phone held sideways', () => {
    const view = (shape: Shape) => skyView(screenOf(...shape), SKY_PLACES.get('g-cloud-bridges')!.views);
    expect(view(SIDEWAYS)).toMatchObject({ camera: { position: [0, 7.6, 9] }, again: [5, 0.33, 3] });
    expect(view(TABLET).camera.position).toEqual([0, 11.8, 16.5]);
    expect(view(PHONE).again).toEqual([2.3, 0.33, 8.3]);
  });

  it('float each ring well beside the kite, which waits at the last one', () => {
    const rings = [0, 1, 2, 3, 4, 5, 6].map(ring => ({
      ...kiteRules.begin(),
      flying: true,
      loops: ring,
      ring,
    }));
    for (const shape of [TABLET, SIDEWAYS, PHONE]) {
      const screen = screenOf(...shape);
      const gaps = rings.slice(1).map(state => {
        const [kite, ring] = [kiteSpot(state, screen), ringSpot(state, screen)].map(({ at }) => at!);
        return Math.hypot(kite[0] - ring[0], kite[1] - ring[1]);
      });
      expect(Math.min(...gaps)).toBeGreaterThan(2);
    }
  });
});
