// Brings the sea to life: the serpent, the kingdom's fish, and around every place ripples, clouds, gulls, fish and
// here and there a whale.

import {
  BoxGeometry,
  DynamicDrawUsage,
  type Group,
  InstancedMesh,
  MeshStandardMaterial,
  Object3D,
} from 'three';
import { createMeshKit } from '../kit/meshKit';
import { type Random, seededRandom } from '../kit/random';
import { withoutShadows } from '../kit/shapes';
import { mapGroup, mapMaterial, mapSphere, withBatchKit } from '../scenery/mapMeshes';
import { avoidCoasts } from './coasts';
import { kingdomFish, seaFish } from './fish';
import type { OffShore } from './life';
import type { WildlifeMap } from './records';
import { seagull } from './seagull';
import { seaSerpent } from './serpent';
import { whale } from './whale';

const CLOUDS = 3;
const GULLS = 3;
const FISH = 6;
const KINGDOM_FISH = 10;
const RIPPLE_CANDIDATES = 20;
/** The animals of each place are so many seconds ahead of those of the place before, or all would move alike. */
const CLOCK_STEP = 6.13;
/** Every third place has a whale, unless it floats in the sky. */
const WHALE_EVERY = 3;
/** Clouds glow a little, or they would look dull from below. */
const CLOUD = new MeshStandardMaterial({
  vertexColors: true,
  roughness: 1,
  emissive: 0xa9cbe0,
  emissiveIntensity: 0.45,
});

/** Keep the order: the animals are numbered as they are made. */
export function buildOcean(map: WildlifeMap): void {
  withBatchKit(createMeshKit({ batch: true }), () => {
    seaSerpent(map);
    // The index sets each fish's angle in radians, height and colour. Fish 7 swims only 7 - 2π ≈
    // 0.72 ahead of fish 0, but at height 5.2 instead of 3.7.
    for (let i = 0; i < KINGDOM_FISH; i++) kingdomFish(map, i);
  });
  // Entries without an id drop out before numbering, so they shift no seed, clock offset or fish
  // path of the places after them.
  const places = map.future.flatMap(({ id, object, home }) => (id ? [{ id, object, home }] : []));
  places.forEach(({ id, object: island, home }, index) => {
    // The group stays at height 0 even for a raised home: fish keep to sea level, while clouds and
    // gulls add `home.y` themselves.
    const habitat = mapGroup(map.root, home.x, 0, home.z);
    map.animated.add(habitat);
    map.habitats.push({ id, object: habitat, island, clouds: CLOUDS });
    const clockOffset = CLOCK_STEP * index;
    // Animals move in the habitat's frame, but coasts are compared in the frame of its parent, so
    // the position is added before the test and taken off after. Position and coasts are read on
    // every call, because both can change when islands move.
    const offShore: OffShore = margin => place => {
      const { x, z } = habitat.position;
      const spot = avoidCoasts(place.x + x, place.z + z, map.coasts, margin);
      return { ...place, x: spot.x - x, z: spot.z - z };
    };

    // Ripples and then clouds draw from this one sequence, so an extra draw in either changes what
    // comes after it. The gulls have their own seed and stay as they are.
    const draw = seededRandom(26 + 173 * index);
    ripples(map, habitat, draw);
    withBatchKit(createMeshKit({ batch: true }), () => {
      for (let cloud = 0; cloud < CLOUDS; cloud++)
        driftingCloud(map, habitat, cloud, home.y, clockOffset, draw);
      const drawGull = seededRandom(77 + 131 * index);
      for (let gull = 0; gull < GULLS; gull++) seagull(map, habitat, home.y + 4.6 + 0.45 * gull, drawGull);
      // The index also counts floating places: one at index 3 gets no whale, and the turn doesn't
      // pass to index 4.
      if (home.y === 0 && index % WHALE_EVERY === 0) whale(map, habitat, clockOffset, offShore);
      // Path numbers run on across places, so fish 1 of place 2 takes path 13.
      for (let fish = 0; fish < FISH; fish++)
        seaFish(map, habitat, fish, fish + FISH * index, clockOffset, offShore);
    });
  });
}

function ripples(map: WildlifeMap, habitat: Group, draw: Random): void {
  const bars: { x: number; z: number; width: number; phase: number }[] = [];
  for (let phase = 0; phase < RIPPLE_CANDIDATES; phase++) {
    const x = (draw() - 0.5) * 32;
    const z = (draw() - 0.5) * 29;
    // Candidates within 7 of the centre are dropped, so the number of bars varies, and a dropped
    // one draws no width.
    if (Math.hypot(x, z) >= 7) bars.push({ x, z, width: 0.5 + 0.8 * draw(), phase });
  }
  const mesh = new InstancedMesh(new BoxGeometry(1, 0.015, 0.055), mapMaterial(0xb7e9e7), bars.length);
  mesh.name = 'habitat-ripples';
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  habitat.add(mesh);

  // One scratch object, never added to the scene, composes every bar's matrix, hence the explicit
  // `updateMatrix`.
  const bar = new Object3D();
  map.actor(mesh, time => {
    if (!habitat.visible) return;
    bars.forEach(({ x, z, width, phase }, i) => {
      bar.position.set(x, -0.13 + 0.035 * Math.sin(0.8 * time + phase), z);
      bar.scale.x = width;
      bar.updateMatrix();
      mesh.setMatrixAt(i, bar.matrix);
    });
    // Without this flag three.js would not upload the changed matrices.
    mesh.instanceMatrix.needsUpdate = true;
  });
}

function driftingCloud(
  map: WildlifeMap,
  habitat: Group,
  index: number,
  elevation: number,
  clockOffset: number,
  draw: Random,
): void {
  const x = -9 + 9 * index + (draw() - 0.5) * 3;
  const z = -9 - draw() * 6;
  const cloud = mapGroup(habitat, x, elevation + 7 + draw() * 2, z);
  cloud.name = 'habitat-cloud';
  for (const j of [0, 1, 2]) {
    const raised = j === 1 ? 0.2 : 0;
    const puff = mapSphere(cloud, 0xf0f9eb, (j - 1) * 0.85, raised, raised, 0.8 + 0.4 * draw(), 0.35, 0.5);
    puff.material = CLOUD;
  }
  withoutShadows(cloud);
  map.actor(cloud, time => {
    // The position is worked out from the time, not added up, so a cloud skipped while hidden has
    // no drift to catch up.
    if (habitat.visible) cloud.position.x = x + 1.8 * Math.sin(0.08 * time + clockOffset + index);
  });
}
