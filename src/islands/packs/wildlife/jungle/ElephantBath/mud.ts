// The mud on the elephant's skin, and how it looks at each stage of the washing.

import { BufferGeometry, Group, type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { ball, type Point, turned } from '../../../../../world/kit/drawn';
import { withQuickRays } from '../../../../../world/kit/firstHit';
import { isMesh, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import { CLEAN } from './rules';
import type { Facing } from './water';

const { cos, exp, sin, sqrt } = Math;

interface Place {
  at: Point;
  /** How far it is turned from the elephant's front, about the vertical. */
  turn: number;
}

/** Where the patches are, in the elephant's space. */
const PLACES: readonly Place[] = [
  { at: [-0.51, 0.77, 0.49], turn: 0 },
  { at: [0.63, 0.75, 0.15], turn: 0.45 },
  { at: [-0.43, 0.25, 0.61], turn: 0 },
];
const RADII = { x: 0.46, y: 0.24 };
/**
 * The look of each stage: wet mud, a dull smear, clean skin with drops of water. No foam stays there, or a child would
 * fetch the hose again to rinse it off.
 */
const STAGES = [
  { colour: 0x725439, size: 1, thick: 0.035, roughness: 0.6 },
  { colour: 0x9b8062, size: 0.84, thick: 0.03, roughness: 0.85 },
  { colour: 0xb3c5ca, size: 0.65, thick: 0.02, roughness: 0.5 },
] as const;
const RINGS = 9;
const CORNERS = 24;
/** The mud is pressed onto the skin from all around, towards a core this deep, which is so much less broad and high. */
const CORE = { deep: -0.25, breadth: 0.25, height: 0.8 };
/** Where the skin falls off more steeply, as between a leg and the belly, the mud fills the gap. */
const STEEPEST = 1;
/** Drops of water that run down the skin. They lie in a spiral: each is so many corners after the last. */
const DROPS = { count: 6, apart: 33 };
/** The outline of a drop: its radius at each height. */
const DROP = [
  [0, -1],
  [0.65, -0.8],
  [1, -0.2],
  [0.8, 0.4],
  [0.35, 1.1],
  [0, 2],
] as const;

export class MudPatch {
  readonly mesh: Mesh;
  private readonly shapes: readonly BufferGeometry[];
  private readonly drops: Group;

  /** The elephant must still stand at its own origin: it is moved and scaled later. */
  constructor(
    private readonly kit: JungleKit,
    elephant: Object3D,
    index: number,
  ) {
    const { at, turn } = PLACES[index];
    const patch = new Group();
    patch.position.set(...at);
    patch.rotation.y = turn;
    patch.updateMatrixWorld();
    const skin = elephant.children.filter(isMesh).map(withQuickRays);
    this.shapes = STAGES.map(({ size, thick }) => splash(patch, skin, index, size, thick));
    for (const { colour, roughness } of STAGES) kit.c.solid(colour).roughness = roughness;
    this.mesh = kit.c.mesh(elephant, STAGES[0].colour, this.shapes[0], ...at);
    this.mesh.rotation.y = turn;
    this.mesh.name = `same-patch-${index}`;
    this.mesh.castShadow = false;
    this.drops = this.makeDrops();
  }

  private makeDrops(): Group {
    const { c } = this.kit;
    const drops = c.group(this.mesh);
    const corners = this.shapes[2].getAttribute('position');
    for (let drop = 0; drop < DROPS.count; drop++) {
      const corner = 1 + drop * DROPS.apart;
      const [x, y, z] = [corners.getX(corner), corners.getY(corner), corners.getZ(corner) + 0.01];
      const size = 0.034 + 0.008 * (drop % 3);
      const water = turned(c, drops, 0x4fb3dc, DROP, 8);
      water.position.set(x, y, z);
      water.scale.set(size, size, 0.6 * size);
      ball(c, drops, 0xe8fbff, [x - 0.3 * size, y, z + 0.5 * size], 0.3 * size);
    }
    return withoutShadows(this.kit.merge(drops));
  }

  show(stage: number): void {
    this.mesh.visible = stage !== CLEAN;
    if (stage === CLEAN) return;
    this.mesh.geometry = this.shapes[stage];
    this.mesh.material = this.kit.c.material(STAGES[stage].colour);
    this.drops.visible = stage === 2;
  }

  /** Where the patch is in the world, and which way it faces. */
  facing(): Facing {
    this.mesh.updateWorldMatrix(true, false);
    const middle = this.mesh.getWorldPosition(new Vector3());
    return { middle, outwards: this.mesh.getWorldDirection(new Vector3()) };
  }
}

/** The radius at each angle: uneven, with two drips. */
function outline(angle: number, index: number): number {
  const drip = (at: number, long: number) => long * exp(-(((angle - at) / 0.16) ** 2));
  const wave = 0.12 * sin(3 * angle + 2 * index) + 0.13 * sin(6 * angle + index);
  return 1 + wave + drip(4.45 + 0.1 * index, 0.42) + drip(5.05 - 0.1 * index, 0.24);
}

function splash(patch: Object3D, skin: Object3D[], index: number, size: number, thick: number) {
  const points: { from: Vector3; way: Vector3; far: number; lift: number }[] = [];
  const triangles: number[] = [];
  const ray = new Raycaster();
  const point = (x: number, y: number, lift: number) => {
    const from = new Vector3(x, y, 0.5);
    const way = new Vector3(CORE.breadth * x, CORE.height * y, CORE.deep).sub(from);
    const farthest = way.length();
    way.normalize();
    ray.set(from.clone().applyMatrix4(patch.matrixWorld), way.clone().transformDirection(patch.matrixWorld));
    const [hit] = ray.intersectObjects(skin, false);
    points.push({ from, way, far: hit?.distance ?? farthest, lift });
  };
  point(0, 0, thick);
  for (let ring = 1; ring <= RINGS; ring++)
    for (let corner = 0; corner < CORNERS; corner++) {
      const angle = (corner * TAU) / CORNERS;
      const out = ring / RINGS;
      const reach = size * out * outline(angle, index);
      point(
        RADII.x * reach * cos(angle),
        RADII.y * reach * sin(angle),
        thick * sqrt(1 - out ** 4) - 0.005 * out,
      );
      const at = (row: number, k: number) => 1 + CORNERS * (row - 1) + (k % CORNERS);
      if (ring === 1) triangles.push(0, at(1, corner), at(1, corner + 1));
      else
        triangles.push(
          ...[at(ring - 1, corner), at(ring, corner), at(ring, corner + 1)],
          ...[at(ring - 1, corner), at(ring, corner + 1), at(ring - 1, corner + 1)],
        );
    }
  const positions = points.map(({ from, way, lift }) => {
    const far = Math.min(...points.map(near => near.far + STEEPEST * from.distanceTo(near.from)));
    return way.setLength(far - lift).add(from);
  });
  const geometry = new BufferGeometry().setFromPoints(positions);
  geometry.setIndex(triangles);
  geometry.computeVertexNormals();
  return geometry;
}
