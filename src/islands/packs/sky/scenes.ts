// Finds the scene of each sky game in its folder, which has the name of the scene's class.

import type { SceneClass } from '../../types';

const FOLDERS = import.meta.glob<Record<string, SceneClass>>('./games/*/index.ts', { eager: true });

export const skyScene = (name: string): SceneClass => FOLDERS[`./games/${name}/index.ts`][name];
