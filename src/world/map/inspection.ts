// What outside tools may read of the map. Nothing in the game uses it.

import { Vector3 } from 'three';
import { visibleInTree } from '../kit/visibleInTree';
import type { WildlifeRecord } from '../wildlife/records';
import type { SkylineBox } from '../wildlife/skyline';
import { occluded, screenAnimal } from '../wildlife/taps';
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

interface WildlifeSnapshot extends Pick<WildlifeRecord, 'id' | 'kind' | 'state' | 'taps'> {
  x: number;
  y: number;
  z: number;
  screenX: number;
  screenY: number;
  visible: boolean;
  /** Whether the animal is fleeing from a tap. */
  active: boolean;
  /** How many seconds the animal still stays away. */
  away: number;
  /** The radius of its tap circle; 0 while it cannot be tapped. */
  radius: number;
  occluded: boolean;
  heading: number;
}

interface HabitatSnapshot {
  id: string;
  x: number;
  z: number;
  /** How high its place lies. */
  elevation: number;
  clouds: number;
  visible: boolean;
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
      return flightBounds(map);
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

function wildlifePositions(map: WorldMap): WildlifeSnapshot[] {
  return map.wildlife.map(record => {
    const { id, kind, object, state, taps, returnAt, hx, hz } = record;
    const { x, y, z } = object.getWorldPosition(new Vector3());
    const screen = map.projectPoint(x, y, z);
    const seen = screenAnimal(map, record, map.width, map.height);
    const hidden = seen !== undefined && occluded(map, record);
    return {
      id,
      kind,
      x,
      y,
      z,
      screenX: screen.x,
      screenY: screen.y,
      visible: visibleInTree(object),
      active: state === 'escape',
      state,
      away: state === 'away' ? Math.max(0, returnAt - map.now) : 0,
      radius: seen && !hidden ? seen.radius : 0,
      occluded: hidden,
      heading: Math.atan2(hx, hz),
      taps,
    };
  });
}

function habitatPositions({ habitats, root }: WorldMap): HabitatSnapshot[] {
  return habitats.map(({ id, object, island, clouds }) => ({
    id,
    x: object.position.x,
    z: object.position.z,
    elevation: island.position.y,
    clouds,
    visible: object.visible && root.visible,
  }));
}

function flightBounds({ skyline }: WorldMap): SkylineBox[] {
  return skyline.filter(({ box }) => box.visible).map(({ box }) => ({ ...box }));
}
