// A tool that cleans, such as a brush: what it is rubbed over comes off at once, and not only where the finger lifts.

import type { RoundScene } from './RoundScene';

/** How long the tool must be over a spot, in ms of play. */
const LEAST_MS = 150;

export class Rubbing {
  private spot?: { name: string; since: number };
  /** Whether the tool in the child's hand has cleaned something. Then nothing is wrong if it is let go beside all spots. */
  hasCleaned = false;

  constructor(
    private readonly scene: RoundScene,
    private readonly tools: readonly string[],
    private readonly clean: (tool: string, spot: string) => void,
  ) {}

  /** Call it in every frame. */
  advance(): void {
    const { scene, tools, spot } = this;
    const { carrying, held, over } = scene.hand;
    if (!carrying) this.hasCleaned = false;
    const tool = held && tools.includes(held.means) ? held.means : undefined;
    const name = tool && over?.takes?.(tool) === 'right' ? over.means : undefined;
    if (name !== spot?.name) this.spot = name ? { name, since: scene.now } : undefined;
    if (!tool || !name || name !== spot?.name || scene.now - spot.since < LEAST_MS) return;
    this.clean(tool, name);
    this.hasCleaned = true;
  }
}
