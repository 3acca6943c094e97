// Runs before every unit test file. It replaces the renderer, so that tests can build and measure dioramas without a
// graphics card.

import { vi } from 'vitest';

vi.mock('../../src/world/kit/renderer', () => ({
  createRenderer: () => ({
    domElement: { setAttribute() {}, remove() {} },
    setPixelRatio() {},
    setSize() {},
    render() {},
  }),
}));
