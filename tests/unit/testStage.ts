import { vi } from 'vitest';
import { ActivityStage } from '../../src/activities/ActivityStage';

/** An activity's 3D stage without a page. */
export function testStage(W = 800, H = 600): ActivityStage {
  vi.stubGlobal('window', { devicePixelRatio: 1 });
  const parent = { prepend() {} } as unknown as HTMLElement;
  return new ActivityStage(W, H, parent, 0xffffff, () => false);
}
