// Clockwork Harbour on the map: canals, a clock tower, cogs along the quay, and the stations of its six games.

import { ConeGeometry, type Object3D, Vector3 } from 'three';
import { coastMesh, surfRing } from '../../../../world/kit/coastline';
import { glowMaterial, metalMaterial } from '../../../../world/kit/materials';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { ellipseOutline, harmonicOutline } from '../../../../world/kit/outlines';
import { faceted, makeUnpickable, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate, IslandMapContext } from '../../../../world/types';
import type { MakerKind } from '../kinds';
import { cogWheel, MAKER_COLORS, makerBird } from '../pieces';
import type { MakerWorkpiece } from '../workpiece';
import { flatPath, harbourTree, MAKER_STATION_SPOTS, patch, type Spot, STATION } from './grounds';
import { harbourStation, stationOf } from './stations';

const BRASS = 0xd6a849;
const WATER = 0x4b9caf;
const IRON = 0x4d5a63;
const LAMP = 0xfff0b8;
const outline = harmonicOutline(ellipseOutline(5.95, 5.6), [0.14, 6, 0.3], [0.1, 3, 2]);

const CANALS: readonly { width: number; points: readonly Spot[] }[] = [
  {
    width: 0.72,
    points: [
      [-5.1, -2.8],
      [-2.8, -2.5],
      [-1.6, -0.8],
      [0.2, 0.2],
      [3, 1.5],
      [4.9, 3.2],
    ],
  },
  {
    width: 0.65,
    points: [
      [-1.6, -0.8],
      [-2.6, 0.4],
      [-3.1, 1.4],
      [-4.7, 2.7],
    ],
  },
];
const LAWNS: readonly { at: Spot; size: Spot }[] = [
  { at: [-4, -0.8], size: [0.9, 1] },
  { at: [1, -1.7], size: [1.4, 0.7] },
  { at: [1.3, 3], size: [1, 0.6] },
  { at: [-1, 4.5], size: [1, 0.45] },
];
const TREES = [
  [-1.6, -4.5, 0.55],
  [2.4, -4.5, 0.5],
  [4.4, -0.15, 0.5],
  [4, 3.5, 0.4],
  [-3.2, 3.8, 0.45],
];

export function clockworkMap({ root, game, animate }: IslandMapContext, kinds: readonly MakerKind[]): void {
  const kit = createMeshKit({ batch: true });
  metalMaterial(kit, BRASS);
  quay(kit, root, animate);
  for (const { width, points } of CANALS) flatPath(kit, root, points, WATER, width, 0.6, outline);
  stoneRing(kit, root);
  for (const { at, size } of LAWNS) patch(kit, root, 0x9bb982, at, size, 0.59, 0.1);

  kinds.forEach((kind, i) => {
    const work = placeStation(kit, root, kind, i, animate);
    const [x, z] = MAKER_STATION_SPOTS[i];
    game(`g-${kind}`, work, new Vector3(x, STATION.label, z), STATION.ring);
  });

  const grove = kit.group(root, 0, -0.23);
  for (const [x, z, scale] of TREES) harbourTree(kit, grove, x, z, scale);
  glowMaterial(kit, LAMP, 0xffd77a, 0.7);
  for (let j = 0; j < 26; j++) quayside(kit, root, j);
  clockTower(kit, root, animate);
  for (const m of [0, 1, 2]) quayCog(kit, root, m, animate);
  jetty(kit, root);
  buoy(kit, root, animate);
  for (const [x, z] of [
    [-1.1, 1.9],
    [1.2, -0.6],
  ])
    quayBench(kit, root, x, z);
  const lighthouse = MAKER_STATION_SPOTS[Math.max(0, kinds.indexOf('lighthouse'))];
  for (const f of [0, 1, 2]) circlingGull(kit, root, f, lighthouse, animate);
}

function quay(kit: MeshKit, root: Object3D, animate: Animate): void {
  const wall = [
    [0.88, -0.6],
    [0.99, -0.2],
    [1.01, 0.3],
    [1, 0.4],
  ] as const;
  const band = [
    [1, 0.38],
    [1.028, 0.43],
    [1.022, 0.5],
    // The band reaches under the paving, or the sea would show through the gap.
    [0.98, 0.52],
  ] as const;
  const paving = [
    [0.99, 0.42],
    [0.99, 0.5],
    [0.97, 0.55],
  ] as const;
  coastMesh(kit, root, 0x8a969d, outline, wall, false);
  coastMesh(kit, root, BRASS, outline, band, false);
  coastMesh(kit, root, 0xcdbf9f, outline, paving);
  surfRing(kit, root, outline, animate, 1.01, 1.09, 0xe8f7f6, 0.8);
}

function stoneRing(kit: MeshKit, root: Object3D): void {
  for (let j = 0; j < 20; j++) {
    const angle = (j / 20) * TAU;
    const stone = kit.cylinder(
      root,
      0xcbb995,
      4.4 * Math.sin(angle),
      0.59,
      4.4 * Math.cos(angle),
      0.5,
      0.55,
      0.08,
    );
    stone.scale.z = 0.6;
    stone.castShadow = false;
  }
}

function placeStation(
  kit: MeshKit,
  root: Object3D,
  kind: MakerKind,
  index: number,
  animate: Animate,
): Object3D {
  const [x, z] = MAKER_STATION_SPOTS[index];
  const work = harbourStation(kit, root, kind);
  work.root.position.set(x, 0.62, z);
  work.root.rotation.y = -0.18 * ((index % 3) - 1);
  const { afloat, idle, ground } = stationOf(kind);
  idle?.(work.movers, animate);
  if (afloat) {
    bob(work, index, animate);
    mooring(kit, root, x, z);
  }
  ground?.(kit, root);
  return work.root;
}

function bob({ movers }: MakerWorkpiece, station: number, animate: Animate): void {
  for (const mover of movers) {
    const built = mover.position.y;
    animate(mover, time => {
      mover.position.y = built + 0.025 * Math.sin(time + station);
    });
  }
}

function mooring(kit: MeshKit, root: Object3D, x: number, z: number): void {
  patch(kit, root, WATER, [x, z], [1.4, 1.05], 0.61, 0.07);
  const post = kit.group(root, x + 1.3, 0.65, z + 0.6);
  kit.cylinder(post, 0x9a7951, 0, 0.1, 0, 0.08, 0.11, 0.4);
  kit.torus(post, 0xf1d3a2, 0, 0.2, 0, 0.1, 0.035).rotation.x = Math.PI / 2;
}

/** A lamp, a flower box or a bollard at the edge of the quay. Places near a station stay free. */
function quayside(kit: MeshKit, root: Object3D, slot: number): void {
  const angle = (slot / 26) * TAU + 0.05;
  const distance = 0.93 * outline(angle);
  const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
  if (MAKER_STATION_SPOTS.some(([spotX, spotZ]) => Math.hypot(x - spotX, z - spotZ) < 1.55)) return;
  const place = kit.group(root, x, 0.55, z);
  if (slot % 4 === 0) {
    kit.cylinder(place, BRASS, 0, 0.55, 0, 0.03, 0.045, 1.1);
    kit.box(place, IRON, 0, 1.08, 0, 0.16, 0.06, 0.16, 0.02);
    kit.sphere(place, LAMP, 0, 1.2, 0, 0.11);
    kit.cone(place, IRON, 0, 1.35, 0, 0.13, 0.1);
  } else if (slot % 4 === 2) {
    place.rotation.y = -angle;
    kit.box(place, 0x9a7a58, 0, 0.08, 0, 0.5, 0.18, 0.24, 0.04);
    [0, 2, 0].forEach((colour, i) => {
      kit.sphere(place, 0x7da06a, 0.16 * (i - 1), 0.2, 0, 0.08, 0.06, 0.08);
      kit.sphere(place, MAKER_COLORS[colour], 0.16 * (i - 1), 0.28, 0, 0.075, 0.055, 0.075);
    });
  } else {
    kit.cylinder(place, IRON, 0, 0.12, 0, 0.07, 0.09, 0.24);
    kit.sphere(place, IRON, 0, 0.25, 0, 0.1, 0.06, 0.1);
  }
}

function quayBench(kit: MeshKit, root: Object3D, x: number, z: number): void {
  const bench = kit.group(root, x, 0.61, z);
  kit.box(bench, 0xbe9867, 0, 0.34, 0, 0.8, 0.12, 0.35, 0.04);
  for (const side of [-0.28, 0.28]) kit.box(bench, 0x8d7554, side, 0.13, 0, 0.09, 0.34, 0.28, 0.02);
}

function clockTower(kit: MeshKit, root: Object3D, animate: Animate): void {
  const tower = kit.group(root, -4.7, 0.55, -0.85);
  kit.box(tower, 0x9a7a58, 0, 0.12, 0, 1.2, 0.24, 1.2, 0.06);
  kit.box(tower, 0xb7a58b, 0, 1.35, 0, 0.95, 2.7, 0.95, 0.08);
  kit.mesh(tower, 0x5f8f8c, faceted(new ConeGeometry(0.85, 0.95, 4)), 0, 3.16, 0).rotation.y = TAU / 8;
  kit.sphere(tower, BRASS, 0, 3.68, 0, 0.1);

  const face = kit.group(tower, 0, 2.15);
  face.rotation.y = 0.56;
  // The dial does not look the same way as the tower's walls, so it stands out far enough to clear their corner.
  const dial = kit.group(face, 0, 0, 0.6);
  kit.cylinder(dial, 0xfff3d6, 0, 0, 0, 0.36, 0.36, 0.08).rotation.x = Math.PI / 2;
  kit.torus(dial, BRASS, 0, 0, 0.02, 0.36, 0.05);
  for (let i = 0; i < 4; i++) {
    const angle = (i * TAU) / 4;
    kit.sphere(dial, IRON, 0.27 * Math.cos(angle), 0.27 * Math.sin(angle), 0.05, 0.028);
  }
  kit.sphere(dial, BRASS, 0, 0, 0.09, 0.04);
  const hands = [
    { length: 0.2, speed: 0.05, z: 0.055 },
    { length: 0.29, speed: 0.6, z: 0.07 },
  ].map(({ length, speed, z }) => {
    const hand = kit.group(dial, 0, 0, z);
    kit.box(hand, 0x3f4c55, 0, length / 2, 0, 0.035, length, 0.02, 0.008);
    return { hand, speed };
  });
  withoutShadows(face);
  for (const { hand, speed } of hands)
    animate(hand, time => {
      hand.rotation.z = -speed * time;
    });
}

/** One of three cogwheels that turn one another along the quay. The middle one turns the other way, half a tooth on. */
function quayCog(kit: MeshKit, root: Object3D, m: number, animate: Animate): void {
  const angle = 0.72 + 0.22 * m;
  const distance = outline(angle) + 0.08;
  const stand = kit.group(root, Math.cos(angle) * distance, 0.05, Math.sin(angle) * distance);
  stand.rotation.y = Math.PI / 2 - angle;
  const cog = withoutShadows(cogWheel(kit, stand, 0.64, BRASS));
  animate(cog, time => {
    cog.rotation.z = m === 1 ? Math.PI / 10 - 0.4 * time : 0.4 * time;
  });
}

function jetty(kit: MeshKit, root: Object3D): void {
  const deck = kit.group(root);
  deck.rotation.y = 0.2;
  for (let i = 0; i < 5; i++) kit.box(deck, 0xb08a62, 5.55 + 0.24 * i, 0.46, 0, 0.22, 0.07, 0.75, 0.02);
  for (const distance of [5.7, 6.5])
    for (const side of [-0.065, 0.065])
      kit.cylinder(
        deck,
        0x85674a,
        distance * Math.cos(side),
        0.1,
        distance * Math.sin(side),
        0.05,
        0.06,
        0.85,
      );
}

function buoy(kit: MeshKit, root: Object3D, animate: Animate): void {
  const coral = 0xe9887d;
  const float = kit.group(root, 6.25 * Math.cos(-0.32), -0.2, 6.25 * Math.sin(-0.32));
  kit.cylinder(float, coral, 0, 0.05, 0, 0.2, 0.16, 0.2);
  kit.cone(float, coral, 0, 0.35, 0, 0.17, 0.42);
  kit.cylinder(float, 0xfff3e0, 0, 0.27, 0, 0.1, 0.13, 0.08);
  kit.sphere(float, BRASS, 0, 0.58, 0, 0.05);
  withoutShadows(float);
  animate(float, time => {
    float.position.y = -0.2 + 0.04 * Math.sin(1.3 * time);
    float.rotation.set(0.08 * Math.sin(0.7 * time), 0, 0.12 * Math.sin(0.9 * time));
  });
}

function circlingGull(kit: MeshKit, root: Object3D, f: number, [x, z]: Spot, animate: Animate): void {
  const { root: gull, wings } = makerBird(kit, root, 0xfdf8ee);
  gull.scale.setScalar(0.52);
  makeUnpickable(withoutShadows(gull));
  const radius = 1.6 + 0.35 * f;
  const update = (time: number) => {
    const w = time * (0.32 + 0.04 * f) + 2.1 * f;
    const height = 4.2 + 0.35 * f + 0.12 * Math.sin(0.8 * time + f);
    gull.position.set(x + radius * Math.cos(w), height, z + 0.8 * radius * Math.sin(w));
    gull.rotation.set(0.12 * Math.sin(w), Math.atan2(-0.8 * Math.cos(w), -Math.sin(w)), -0.18);
    wings.forEach((wing, side) => {
      wing.rotation.x = (side ? -0.35 : 0.35) * Math.sin(5 * time + f);
    });
  };
  animate(gull, update, ...wings);
}
