// Where the stations of the shown view stand on the screen, for the labels that must not cover them.

import { type Box3, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import type { Landmark, MapView } from '../types';

export interface LandmarkFootprint {
  id: string;
  /** Top left corner and size of the station's screen box, in layout pixels. */
  x: number;
  y: number;
  w: number;
  h: number;
  /** The screen point of the station's foot. */
  gx: number;
  gy: number;
}

interface FootprintMap {
  readonly view: MapView;
  readonly landmarks: readonly Landmark[];
  readonly modelBounds: ReadonlyMap<string, Box3>;
  projectPoint(x: number, y: number, z: number): ScreenPoint;
}

export function landmarkFootprints(map: FootprintMap): LandmarkFootprint[] {
  const footprints: LandmarkFootprint[] = [];
  for (const { id, view } of map.landmarks) {
    const bounds = view === map.view ? map.modelBounds.get(id) : undefined;
    if (!bounds) continue;
    const { min, max } = bounds;
    const corners = [min.x, max.x].flatMap(x =>
      [min.y, max.y].flatMap(y => [min.z, max.z].map(z => map.projectPoint(x, y, z))),
    );
    const xs = corners.map(corner => corner.x);
    const ys = corners.map(corner => corner.y);
    const x = Math.min(...xs);
    const y = Math.min(...ys);
    const middle = bounds.getCenter(new Vector3());
    const foot = map.projectPoint(middle.x, min.y, middle.z);
    footprints.push({
      id,
      x,
      y,
      w: Math.max(...xs) - x,
      h: Math.max(...ys) - y,
      gx: foot.x,
      gy: foot.y,
    });
  }
  return footprints;
}
