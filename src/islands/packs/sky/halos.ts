// The glow around the piece that the child may use next: a bright ring with soft light in it. It lies on the ground,
// stands behind a floating piece, or faces the child around one that lies on another piece, such as a knot in the
// fur. It is a little nearer to the camera than it looks, so that no fur, rug or rim hides it.

import { BufferAttribute, DoubleSide, Matrix4, Mesh, MeshBasicMaterial, RingGeometry, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { makeUnpickable } from '../../../world/kit/shapes';
import type { SkyNode } from './Pieces';

const COLOUR = 0xffd36c;
const SIZE = { least: 0.62, part: 1.25 };
/** How high the ring lies above the ground that the piece stands on. */
const LIFT = 0.1;
/**
 * How much nearer to the camera the ring is, in the world: around a piece on a mat, and around one that lies on
 * another piece.
 */
const NEARER = { mat: 0.4, part: 1 };
/** Distances from the ring's middle, and how strong the light is there. */
const LIGHT = [
  [0, 0.1],
  [0.8, 0.3],
  [0.86, 1],
  [0.98, 1],
  [1.15, 0],
] as const;
const SIDES = 44;
const FLAT = new Matrix4().makeRotationX(-Math.PI / 2);

export class Halos {
  private readonly shape = glowingRing();
  private readonly material = new MeshBasicMaterial({
    color: COLOUR,
    vertexColors: true,
    transparent: true,
    toneMapped: false,
    depthWrite: false,
    side: DoubleSide,
  });
  private readonly rings: Mesh[] = [];

  constructor(private readonly stage: ActivityStage) {}

  /**
   * Call it once a frame: rings glow around these pieces only. `beat` is a ring's size, as a multiple of the usual
   * one.
   */
  show(pieces: readonly (readonly [piece: SkyNode, beat: number])[]): void {
    while (this.rings.length < pieces.length) this.rings.push(this.make());
    for (const [i, ring] of this.rings.entries()) {
      ring.visible = i < pieces.length;
      if (ring.visible) this.layAround(ring.matrix, ...pieces[i]);
    }
  }

  private layAround(pose: Matrix4, { object, anchor, box, options }: SkyNode, beat: number): void {
    const { root, camera } = this.stage;
    const isPart = object.parent !== root;
    anchor.updateWorldMatrix(true, false);
    const size = beat * Math.max(SIZE.least, SIZE.part * box.max.x);
    pose.copy(object.matrixWorld);
    if (options.floats && isPart) {
      const [at, scale] = [anchor.getWorldPosition(new Vector3()), object.getWorldScale(new Vector3())];
      pose.compose(at, camera.quaternion, scale);
    } else if (options.floats) pose.multiply(new Matrix4().makeTranslation(0, 0, box.min.z));
    else pose.multiply(new Matrix4().makeTranslation(0, box.min.y + LIFT / object.scale.x, 0)).multiply(FLAT);
    pose.multiply(new Matrix4().makeScale(size, size, size));
    comeNearer(pose, camera.position, isPart ? NEARER.part : NEARER.mat);
  }

  private make(): Mesh {
    const ring = makeUnpickable(new Mesh(this.shape, this.material));
    ring.matrixAutoUpdate = false;
    this.stage.root.add(ring);
    return ring;
  }
}

/** Moves a pose towards the eye and shrinks it, so that it looks the same from there. */
function comeNearer(pose: Matrix4, eye: Vector3, way: number): void {
  const part = 1 - way / eye.distanceTo(new Vector3().setFromMatrixPosition(pose));
  pose
    .premultiply(new Matrix4().makeTranslation(-eye.x, -eye.y, -eye.z))
    .premultiply(new Matrix4().makeScale(part, part, part))
    .premultiply(new Matrix4().makeTranslation(eye));
}

function glowingRing(): RingGeometry {
  const ring = new RingGeometry(0, 1, SIDES, LIGHT.length - 1);
  const places = ring.getAttribute('position');
  const colours = new Float32Array(places.count * 4).fill(1);
  for (let i = 0; i < places.count; i++) {
    const [distance, strength] = LIGHT[Math.floor(i / (SIDES + 1))];
    const angle = ((i % (SIDES + 1)) / SIDES) * 2 * Math.PI;
    places.setXY(i, distance * Math.cos(angle), distance * Math.sin(angle));
    colours[4 * i + 3] = strength;
  }
  ring.setAttribute('color', new BufferAttribute(colours, 4));
  return ring;
}
