import {
  Box3,
  BoxGeometry,
  type BufferAttribute,
  CatmullRomCurve3,
  Color,
  Group,
  Mesh,
  Raycaster,
  ShaderChunk,
  Vector3,
} from 'three';
import { describe, expect, test } from 'vitest';
import { ribbonAlong } from '../../src/world/kit/drawn';
import { glowMaterial, vertexColorMaterial } from '../../src/world/kit/materials';
import { createMeshKit } from '../../src/world/kit/meshKit';
import {
  ellipseOutline,
  harmonicOutline,
  seededOutline,
  superellipseOutline,
} from '../../src/world/kit/outlines';
import { seededRandom } from '../../src/world/kit/random';
import { roundedBoxGeometry } from '../../src/world/kit/roundedBox';
import { makeUnpickable, TAU } from '../../src/world/kit/shapes';
import '../../src/world/kit/softShade';
import { coastMesh } from '../../src/world/kit/coastline';
import { smokeWisps, sparkles } from '../../src/world/kit/mapDetails';

const size = (object: Mesh | Group) => new Box3().setFromObject(object).getSize(new Vector3());
const firstColour = (mesh: Mesh) =>
  new Color().fromBufferAttribute(mesh.geometry.getAttribute('color') as BufferAttribute, 0).getHex();

describe('outlines', () => {
  test.each([
    ['polygon corner', seededOutline(4, 4, 0), 0, 4],
    ['polygon edge', seededOutline(4, 4, 0), Math.PI / 4, 4 * Math.cos(Math.PI / 4)],
    ['circle', harmonicOutline(5), 1.3, 5],
    ['ripples on an outline', harmonicOutline(harmonicOutline(5), [1, 1, 0]), Math.PI / 2, 6],
    ['ellipse along x', ellipseOutline(3, 2), 0, 3],
    ['ellipse along z', ellipseOutline(3, 2), Math.PI / 2, 2],
    ['rounded square side', superellipseOutline(2), 0, 2],
    ['rounded square corner', superellipseOutline(2), Math.PI / 4, 2 * 2 ** 0.25],
  ])('%s', (_, outline, angle, radius) => expect(outline(angle)).toBeCloseTo(radius, 6));

  test('uneven polygons repeat by seed and close after a turn', () => {
    const outline = seededOutline(5, 9, 0.8, 3);
    for (const angle of [-2, 0.1, 3, 6.2]) {
      expect(seededOutline(5, 9, 0.8, 3)(angle)).toBe(outline(angle));
      expect(outline(angle + TAU)).toBeCloseTo(outline(angle), 9);
    }
    expect(outline(0)).not.toBe(seededOutline(5, 9, 0.8)(0));
  });
});

test('the seeded draws are exact in 32 bits', () => {
  const draw = seededRandom(4);
  let state = 4n;
  for (let i = 0; i < 50; i++) {
    state = (state * 1664525n + 1013904223n) % 2n ** 32n;
    expect(draw()).toBe(Number(state) / 2 ** 32);
  }
});

describe('the mesh kit', () => {
  test('a rounded box keeps its size and looks outwards everywhere', () => {
    for (const radius of [0.2, 5]) {
      const geometry = roundedBoxGeometry(2, 0.4, 1, radius);
      expect(geometry.getAttribute('position').count).toBe(152);
      const mesh = new Mesh(geometry);
      expect(
        size(mesh)
          .toArray()
          .map(side => +side.toFixed(5)),
      ).toEqual([2, 0.4, 1]);
      for (const from of [
        [9, 0, 0],
        [-9, 0, 0],
        [0, 9, 0],
        [0, -9, 0],
        [0, 0, 9],
        [0, 0, -9],
        [4, 4, 4],
      ]) {
        const start = new Vector3(...from);
        const ray = new Raycaster(start, start.clone().negate().normalize());
        const [hit] = ray.intersectObject(mesh);
        expect(hit?.face?.normal.dot(ray.ray.direction)).toBeLessThan(0);
      }
    }
  });

  test('in batch mode colours lie in the vertices, claimed ones keep their material', () => {
    const kit = createMeshKit({ batch: true });
    const shared = new BoxGeometry();
    const red = kit.mesh(new Group(), 0xff0000, shared, 0, 0, 0);
    const blue = kit.mesh(new Group(), 0x0000ff, shared, 0, 0, 0);
    expect([firstColour(red), firstColour(blue)]).toEqual([0xff0000, 0x0000ff]);
    expect([red.material, blue.material]).toEqual([vertexColorMaterial, vertexColorMaterial]);
    const glow = glowMaterial(kit, 0xff0000);
    expect(kit.sphere(new Group(), 0xff0000, 0, 0, 0, 1).material).toBe(glow);
    expect(red.material).toBe(vertexColorMaterial);
  });

  test('in plain mode a claim reaches the meshes built before', () => {
    const kit = createMeshKit();
    const early = kit.sphere(new Group(), 0xff0000, 0, 0, 0, 0.5);
    expect(kit.solid(0xff0000)).toBe(early.material);
    expect(size(early).x).toBeCloseTo(1);
  });

  test('the plinth returns its top, which lies at 0.55', () => {
    const parent = new Group();
    expect(new Box3().setFromObject(createMeshKit().base(parent)).max.y).toBeCloseTo(0.55);
    expect(size(parent).x).toBeCloseTo(12, 1);
  });
});

describe('the terrain kit', () => {
  const down = (object: Group) =>
    new Raycaster(new Vector3(0.1, 50, 0.1), new Vector3(0, -1, 0)).intersectObject(object);

  test('a coast is solid from above and its sides face outwards', () => {
    const parent = new Group();
    const coast = coastMesh(createMeshKit({ batch: true }), parent, 0xffffff, harmonicOutline(3), [
      [1.1, 0],
      [1, 1],
    ]);
    expect(coast.geometry.index?.count).toBe(96 * 3 * 3);
    expect(down(parent)[0].point.y).toBeCloseTo(1);
    const side = new Raycaster(new Vector3(9, 0.5, 0), new Vector3(-1, 0, 0)).intersectObject(parent);
    expect(side[0].point.x).toBeCloseTo(3.15, 1);
  });

  test('a ribbon on the ground looks up and is as wide as told', () => {
    const parent = new Group();
    const course = new CatmullRomCurve3([new Vector3(-3, 0, 0.1), new Vector3(3, 0, 0.1)]);
    ribbonAlong(createMeshKit({ batch: true }), parent, 0xffffff, course, 0.4, 0.6);
    parent.updateMatrixWorld(true);
    expect(down(parent)[0].point.y).toBeCloseTo(0.6);
    expect(new Box3().setFromObject(parent).getSize(new Vector3()).z).toBeCloseTo(0.8);
  });

  test('taps pass through smoke and sparkles, which move unless told to be still', () => {
    const parent = new Group();
    const updates: ((time: number) => void)[] = [];
    const animate = (_: unknown, update: (time: number) => void) => void updates.push(update);
    const kit = createMeshKit();
    const smoke = smokeWisps(kit, parent, 0, 0, 0, animate, { count: 1, still: () => true });
    const before = smoke.children[0].position.toArray();
    sparkles(kit, parent, [[0, 0, 0]], 0xffee00, animate, 5);
    for (const update of updates) update(3);
    expect(smoke.children[0].position.toArray()).toEqual(before);
    expect(down(parent)).toEqual([]);
    expect(down(makeUnpickable(parent))).toEqual([]);
  });
});

test("the renderer's shaders have taken in the map's tone mapping", () => {
  expect(ShaderChunk.tonemapping_pars_fragment).not.toContain(
    'CustomToneMapping( vec3 color ) { return color; }',
  );
  expect(ShaderChunk.tonemapping_pars_fragment).toContain('color *= toneMappingExposure;\n    float light');
});
