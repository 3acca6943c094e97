import { type Mesh, type MeshStandardMaterial, type Object3D, Raycaster, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { MAKER_COLORS } from '../../../src/islands/packs/makers/pieces';
import { applyMakerAction, type MakerState, newMakerState } from '../../../src/islands/packs/makers/rules';
import { buildMakerWork } from '../../../src/islands/packs/makers/workbench';
import { makerWorkpiece } from '../../../src/islands/packs/makers/workpiece';
import { createMeshKit } from '../../../src/world/kit/meshKit';
import { testStage } from '../testStage';

/** The colours of all that lies behind a point of the kite, seen from the front. */
function coloursAt(state: MakerState, { x, y }: Vector3): number[] {
  const { root } = makerWorkpiece(createMeshKit(), testStage().root, 'kite', state);
  root.updateWorldMatrix(true, true);
  const ray = new Raycaster(new Vector3(x, y, 5), new Vector3(0, 0, -1));
  const colourOf = (part: Object3D) => ((part as Mesh).material as MeshStandardMaterial).color.getHex();
  return ray.intersectObject(root).map(({ object }) => colourOf(object));
}

it('paints the panel of the kite on which the brush is put down', () => {
  let state: MakerState = { ...newMakerState('kite'), phase: 1, aux: [1, 1] };
  for (const paint of [2, 0, 1]) {
    const { hero, inputs } = buildMakerWork(testStage(), state);
    const place = inputs.find(({ means }) => means.type === 'place')!;
    const point = hero.worldToLocal(place.object.getWorldPosition(new Vector3()));
    expect(coloursAt(state, point)).not.toContain(MAKER_COLORS[paint]);
    state = applyMakerAction({ ...state, selected: paint }, place.means);
    expect(coloursAt(state, point)).toContain(MAKER_COLORS[paint]);
  }
  expect(state.phase).toBe(2);
});
