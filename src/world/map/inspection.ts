// What outside tools may read of the map. Nothing in the game uses it.

import { flightBounds } from '../wildlife/skyline';
import { wildlifePositions } from '../wildlife/taps';
import { habitatPositions } from '../wildlife/wildlife';
import { zoomProgress } from './look';
import type { WorldMap } from './WorldMap';

export function inspectionOf(map: WorldMap): Record<string, unknown> {
  return {
    get stats() {
      const { calls, triangles } = map.renderer.info.render;
      return { drawCalls: calls, triangles, pixelRatio: map.renderer.getPixelRatio() };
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
      const progress = zoomProgress(map.look.zoom);
      return map.future
        .filter(({ id }) => id !== 'main')
        .map(({ object: { position, visible } }) => ({
          x: position.x,
          z: position.z,
          visible: visible && map.root.visible,
          progress,
        }));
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
