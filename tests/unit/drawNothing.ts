// Runs before every unit test: no graphics card is needed to build a diorama and to look at it.

import { vi } from 'vitest';

vi.mock('../../src/world/kit/renderer', () => ({
  createRenderer: () => ({
    domElement: { setAttribute() {}, remove() {} },
    setPixelRatio() {},
    setSize() {},
    render() {},
  }),
}));
