// The two arrow buttons that lead from island to island in the touch tour.

import { mainText } from '../../i18n';
import type { WorldMap } from '../map/WorldMap';

export class IslandArrows {
  private readonly steps: { button: HTMLButtonElement; text: string; delta: number }[];

  constructor(
    private readonly navigation: HTMLElement,
    private readonly map: WorldMap,
  ) {
    const arrow = (id: string) => navigation.querySelector<HTMLButtonElement>(`#${id}`)!;
    this.steps = [
      { button: arrow('island-previous'), text: 'previousIsland', delta: -1 },
      { button: arrow('island-next'), text: 'nextIsland', delta: 1 },
    ];
    for (const { button, delta } of this.steps) {
      button.addEventListener('click', () => {
        map.stepIsland(delta);
        this.refresh();
      });
    }
  }

  refresh(): void {
    const { touch, view, busy, index, count } = this.map.navigationState;
    this.navigation.hidden = !touch || view !== 'sea';
    this.navigation.ariaLabel = mainText('ocean');
    for (const { button, text, delta } of this.steps) {
      const next = index + delta;
      button.ariaLabel = mainText(text);
      button.disabled = busy || next < 0 || next >= count;
    }
  }
}
