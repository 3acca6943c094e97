import { Box3, BoxGeometry, Group, Mesh, type Object3D, Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { buildHelpMarks, type HelpedMap, type HelpMark } from '../../src/world/map/helpMarks';
import type { Landmark, MapView } from '../../src/world/types';

async function marksOf(
  stations: { view: MapView; x: number; boxes: [w: number, h: number, bottom: number][] }[],
) {
  const root = new Group();
  const gameRoots = new Map<string, Object3D>();
  const landmarks: Landmark[] = [];
  const helpMarks: HelpMark[] = [];
  stations.forEach(({ view, x, boxes }, index) => {
    const station = new Group();
    station.position.x = x;
    for (const [width, height, bottom] of boxes) {
      const box = new Mesh(new BoxGeometry(width, height, width));
      box.position.y = bottom + height / 2;
      station.add(box);
    }
    root.add(station);
    gameRoots.set(`${index}`, station);
    landmarks.push({ id: `${index}`, position: new Vector3(), view });
  });
  const scene = new Scene().add(root);
  const map = {
    scene,
    root,
    under: root,
    gameRoots,
    landmarks,
    helpMarks,
    modelBounds: new Map(),
    actor() {},
  };
  await buildHelpMarks(map as unknown as HelpedMap);
  return helpMarks.map(({ object }) => ({
    y: object.position.y,
    radius: new Box3().setFromObject(object.children[1]).getSize(new Vector3()).x / 2,
  }));
}

test('a help ring lies on the ground, on the plate of its station, and apart from its neighbour', async () => {
  const [portal, onPlate, besideIt] = await marksOf([
    { view: 'island', x: 4.3, boxes: [[0.8, 1, 0.67]] },
    {
      view: 'underwater',
      x: 0,
      boxes: [
        [2.4, 0.24, 0.34],
        [0.3, 2, 0.58],
      ],
    },
    { view: 'underwater', x: 1.6, boxes: [[1, 1, 0]] },
  ]);
  // The main island's grass is at a height of 1.02.
  expect(portal.y).toBeCloseTo(1.09);
  expect(onPlate.y).toBeCloseTo(0.65);
  expect(besideIt.y).toBeCloseTo(0.25);
  expect([onPlate.radius, besideIt.radius]).toEqual([expect.closeTo(0.45 * 1.6), expect.closeTo(0.6)]);
});
