// What outside tools may read of the map. Nothing in the game uses it.

import { flightBounds } from '../wildlife/skyline';
import { wildlifePositions } from '../wildlife/taps';
import { habitatPositions } from '../wildlife/wildlife';
import { zoomProgress } from './look';
import type { WorldMap } from './WorldMap';

/** What the last frame took. */
interface MapPerformanceStats {
  drawCalls: number;
  triangles: number;
  pixelRatio: number;
}

interface FutureIslandSnapshot {
  x: number;
  z: number;
  visible: boolean;
  /** How far the view has come from the whole sea to a single island, from 0 to 1. */
  progress: number;
}

export function inspectionOf(map: WorldMap): Record<string, unknown> {
  return {
    get stats() {
      return performanceStats(map);
    },
    get landmarks() {
      return map.landmarks.map(({ id, position: { x, y, z } }) => ({ id, x, y, z }));
    },
    get wildlife() {
      return wildlifePositions(map);
    },
    get skyline() {
      return flightBounds(map.skyline);
    },
    get futureIslands() {
      return futureIslands(map);
    },
    get navigation() {
      return map.navigationState;
    },
    get habitats() {
      return habitatPositions(map);
    },
    get tourCentres() {
      return map.future
        .filter(({ id }) => id)
        .map(({ id, object: { position } }) => ({
          id,
          ...map.projectPoint(position.x, position.y, position.z),
        }));
    },
    get footprints() {
      return map.landmarkFootprints;
    },
    project: (x: number, y: number, z: number) => map.projectPoint(x, y, z),
  };
}

function performanceStats({ renderer }: WorldMap): MapPerformanceStats {
  const { calls, triangles } = renderer.info.render;
  return { drawCalls: calls, triangles, pixelRatio: renderer.getPixelRatio() };
}

function futureIslands({ future, look, root }: WorldMap): FutureIslandSnapshot[] {
  const progress = zoomProgress(look.zoom);
  return future
    .filter(({ id }) => id !== 'main')
    .map(({ object: { position, visible } }) => ({
      x: position.x,
      z: position.z,
      visible: visible && root.visible,
      progress,
    }));
}
