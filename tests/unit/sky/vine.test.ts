import { CatmullRomCurve3, Group, Mesh, type MeshStandardMaterial, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { leafPairs, vineLeaves } from '../../../src/islands/packs/sky/games/CandyVines/leaves';
import { vineStemPath } from '../../../src/islands/packs/sky/games/CandyVines/Vine';
import { createSkyKit } from '../../../src/islands/packs/sky/kit';

const stem = (passed: number[]) =>
  new CatmullRomCurve3(vineStemPath(passed).map(point => new Vector3(...point)));

function colours(passed: number[], drinks: number): Set<number> {
  const group = new Group();
  vineLeaves(createSkyKit(), group, stem(passed), drinks);
  const found = new Set<number>();
  group.traverse(part => {
    if (part instanceof Mesh) found.add((part.material as MeshStandardMaterial).color.getHex());
  });
  return found;
}

it('puts more leaves on a longer vine, then buds, then blossoms', () => {
  const pairs = [[], [0], [0, 2], [0, 2, 1]].map(passed => leafPairs(stem(passed).getLength()));
  expect(pairs[0]).toBe(2);
  expect(pairs).toEqual([...new Set(pairs)].sort((a, b) => a - b));
  expect(pairs[3]).toBeLessThanOrEqual(14);
  const [bud, blossom] = [0xb5d481, 0xeaa1c4];
  const berries = (drinks: number) => [bud, blossom].map(colour => colours([0, 2, 1], drinks).has(colour));
  expect([0, 1, 2].map(berries)).toEqual([
    [false, false],
    [true, false],
    [false, true],
  ]);
});

it('leads its stem through the hoops', () => {
  expect(vineStemPath([])).toHaveLength(2);
  expect(vineStemPath([0, 2]).map(([x]) => x)).toEqual(
    [0, 0, -1.095, -3.1, -0.56, 3.1].map(x => expect.closeTo(x)),
  );
});
