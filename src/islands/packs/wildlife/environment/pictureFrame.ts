// Frames the picture with large flowers, a parrot and a butterfly at its edges. They are placed by the screen, whatever
// its shape, so that they never hide the game.

import { Group, MathUtils, type Object3D, PerspectiveCamera, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { Point } from '../../../../world/kit/drawn';
import { isMesh, withoutShadows } from '../../../../world/kit/shapes';
import { calmly, type Motion } from '../../../habitat/motion';
import type { AnimalRig } from '../kit';
import type { JungleKit } from './JungleKit';
import { type JunglePlace, landLevel, type Placing } from './place';
import { heliconia, hibiscus } from './tropics';
import { SLOTH_BRANCH } from './viewpoints';

const { sin } = Math;

const PLANTS = {
  coral: (kit: JungleKit) => hibiscus(kit, 0xff6f61, 0xc2264b),
  sunny: (kit: JungleKit) => hibiscus(kit, 0xffc233, 0xe0552f),
  pink: (kit: JungleKit) => hibiscus(kit, 0xff7fb0, 0xb52a6b),
  flame: (kit: JungleKit) => heliconia(kit, 0xf2483a),
};
type Plant = keyof typeof PLANTS;

const WIDE: readonly (readonly [Plant, ...Placing])[] = [
  ['flame', 0.035, 0.7, 0.34],
  ['coral', 0.04, 1.03, 0.27],
  ['sunny', 0.97, 0.62, 0.25],
  ['pink', 0.965, 0.87, 0.27],
];
const TALL: readonly (readonly [Plant, ...Placing])[] = [['coral', 0.1, 1.01, 0.42]];

/** The butterfly over the flowers of wide pictures. */
const BUTTERFLY = { down: 0.36, size: 0.12, colour: 0x4f9df0 };
/** The longer side limits the sizes, too, or the frame would reach far into the picture of a tablet or an unfolded phone. */
const NARROW = 0.56;
const AWAY = 11;
const PARROT_HEIGHT = 1.35;

/** Set the camera first: the frame is placed by it. */
export function framePicture(stage: ActivityStage, place: JunglePlace, kit: JungleKit): Motion {
  const { W, H } = stage;
  const { parrot, slothBranch, butterfly: hovers } = place.frame;
  const tall = W < H;
  const ground = new Plane(new Vector3(0, 1, 0), -landLevel(place));
  const put = (thing: Object3D, at: Vector3, size: number) => {
    const { camera, root } = stage;
    const view = camera instanceof PerspectiveCamera ? camera.fov : 50;
    const perPixel = (2 * at.distanceTo(camera.position) * Math.tan(MathUtils.degToRad(view / 2))) / H;
    thing.position.copy(at);
    thing.scale.setScalar(size * Math.min(W, H, NARROW * Math.max(W, H)) * perPixel);
    root.add(withoutShadows(thing));
  };
  const plants = tall ? (place.river ? [] : TALL) : WIDE;
  for (const [plant, across, down, size] of plants) {
    const foot = stage.screenToPlane(across * W, down * H, ground);
    if (foot) put(quietened(PLANTS[plant](kit), kit), foot, size);
  }
  const inTheAir = (across: number, down: number) =>
    stage.screenRay(across * W, down * H).at(AWAY, new Vector3());
  const motions: Motion[] = [];
  const placing = parrot?.[tall ? 'tall' : 'wide'];
  if (placing) {
    const [across, down, size] = placing;
    const { root: perch, live } = parrotOnBranch(kit, across < 0.5 ? -1 : 1);
    put(perch, inTheAir(across, down), size / PARROT_HEIGHT);
    motions.push(live);
  }
  const branch = slothBranch?.[tall ? 'tall' : 'wide'];
  if (branch) {
    const [across, down, size] = branch;
    const hanging = leafyBranch(kit, across < 0.5 ? -1 : 1);
    hanging.name = SLOTH_BRANCH;
    put(kit.merge(hanging), inTheAir(across, down), size / PARROT_HEIGHT);
  }
  if (!tall && hovers) {
    const { root: butterfly, live } = flutteringButterfly(kit);
    put(butterfly, inTheAir(hovers, BUTTERFLY.down), BUTTERFLY.size);
    motions.push(live);
  }
  return calmly(motions);
}

function quietened(plant: Object3D, kit: JungleKit): Object3D {
  plant.traverse(part => {
    if (isMesh(part) && part.material === kit.paint) part.material = kit.quietPaint;
  });
  return plant;
}

function flutteringButterfly(kit: JungleKit) {
  const root = new Group();
  const butterfly = kit.animal('butterfly', BUTTERFLY.colour);
  const { wings } = butterfly.userData.rig as AnimalRig;
  root.add(butterfly);
  return {
    root,
    live(age: number) {
      butterfly.position.set(0.2 * sin(0.8 * age), 0.25 * sin(1.3 * age), 0);
      butterfly.rotation.z = 0.15 * sin(0.8 * age + 1);
      wings.forEach((wing, k) => {
        wing.rotation.y = (k ? -1 : 1) * (0.35 + 0.45 * sin(7 * age));
      });
    },
  };
}

/** A branch that comes in from one side of the picture. */
function leafyBranch(kit: JungleKit, side: -1 | 1): Group {
  const root = new Group();
  const along = (x: number, y: number, z = 0): Point => [side * x, y, z];
  kit.branch(root, [along(2.6, -0.35), along(0.9, -0.05), along(-0.75, 0.12)], 0.1, 0x8a5f3c);
  [1.35, 0.75, -0.45, -0.8].forEach((x, k) => {
    const leaf = kit.leaf(root, ...along(x, k % 2 ? 0.25 : -0.3, 0.08), k % 2 ? 0x78b550 : 0x4f9a48, 0.62);
    leaf.rotation.set(1.1, 0, side * (k % 2 ? 2.4 : 0.7));
  });
  return root;
}

function parrotOnBranch(kit: JungleKit, side: -1 | 1) {
  const root = leafyBranch(kit, side);
  const parrot = kit.animal('parrot', 0xe8463a);
  parrot.rotation.y = -0.45 * side;
  const { head } = parrot.userData.rig;
  root.add(parrot);
  parrot.name = '';
  kit.merge(root, [parrot]);
  return {
    root,
    live(age: number) {
      head.rotation.z = 0.22 * sin(0.7 * age) * Math.max(0, sin(0.31 * age));
      head.rotation.y = 0.15 * sin(0.45 * age);
    },
  };
}
