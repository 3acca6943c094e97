import { expect, it } from 'vitest';
import { uprightView } from '../../../src/activities/kits/nearView';

it.each([
  [390, 844],
  [360, 640],
  [600, 960],
  [768, 1024],
  [1000, 1010],
])('on %d × %d a game is seen at least as large as on a phone, and as much of its sides', (W, H) => {
  const seen = (width: number, height: number) => {
    const { fov } = uprightView({ fov: 48 }, width / height);
    const high = Math.tan((fov * Math.PI) / 360);
    return { high, wide: (high * width) / height };
  };
  const [here, phone] = [seen(W, H), seen(390, 844)];
  expect(here.high).toBeLessThanOrEqual(phone.high);
  expect(here.wide).toBeGreaterThanOrEqual(phone.wide);
});
