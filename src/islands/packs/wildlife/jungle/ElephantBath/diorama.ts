// The bath: an elephant in a mud pool, and before it a bench with a hose, soap and a towel.

import { type Camera, Group, type Object3D, Vector3 } from 'three';
import { bounce, squash } from '../../../../../activities/kits/bounce';
import { ball, type Point, tubeAlong, turned } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import type { HoseShaper, JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { headShake, hover } from '../gestures';
import { MudPatch } from './mud';
import { BATH_TOOLS, type BathState, type BathTool, PATCHES, SHOWER_SECONDS } from './rules';
import { FlyingWater } from './water';

const { PI, cos, min, sin } = Math;

const ELEPHANT = { at: [0.3, 0.24, -0.9], scale: 1.7, turn: -0.3 } as const;
const TRUNK_TIP = new Vector3(0.22, -0.64, 0.31);
const BENCH = { z: 2.8, length: 5.7, depth: 1.2, height: 1.05, top: 1.19 };
const TAP = new Vector3(-2.7, 1.35, 2);
/** The water leaves it along -z. On the bench it lies slanted, or the child would see but its end. */
const NOZZLE = { length: 0.45, forwards: new Vector3(0, 0, -1), aside: 0.95, size: 1.25 };
const TOWEL_X = 1.85;
/** So far it makes room for the token of another round. */
const ASIDE = 0.85;

const BLINK = { every: 4.3, seconds: 0.14 };
/** With closed eyes. */
const SMILE_SECONDS = 0.9;
const SHAKE = { seconds: 0.7, turn: 0.22 };

/** What the child does at this moment. */
export interface Touch {
  /** The tool in the hand. */
  tool?: BathTool;
  /** The patch it touches, or -1. */
  patch: number;
  /** The tool that a tap has chosen. */
  selected?: BathTool;
  /** When the elephant was last pleased, and last wondered at a tool, in seconds of play. */
  pleased: number;
  puzzled: number;
}

export class BathDiorama {
  readonly tools: Readonly<Record<BathTool, Group>>;
  readonly mud: readonly MudPatch[];
  readonly again: Group;
  private readonly elephant: Group;
  private readonly rig: Required<Pick<AnimalRig, 'head' | 'trunk'>>;
  private readonly lids: Group;
  private readonly cord: HoseShaper;
  private readonly water: FlyingWater;

  constructor(
    root: Object3D,
    private readonly kit: JungleKit,
  ) {
    mudPool(root, kit);
    this.elephant = kit.animal('elephant');
    this.rig = this.elephant.userData.rig;
    this.lids = closedEyes(kit, this.rig.head);
    this.mud = PATCHES.map(index => new MudPatch(kit, this.elephant, index));
    this.elephant.position.set(...ELEPHANT.at);
    this.elephant.scale.setScalar(ELEPHANT.scale);
    this.elephant.rotation.y = ELEPHANT.turn;
    root.add(this.elephant);

    kit.bench(root, 0, BENCH.z, BENCH.length, BENCH.depth, BENCH.height);
    kit.cloth(root, [0, BENCH.top, BENCH.z], 5.3, 1);
    waterBarrel(root, kit);
    this.tools = {
      hose: this.tool(root, -1.85, 1.345, nozzle(kit)),
      sponge: this.tool(root, 0, 1.31, kit.token('soap')),
      towel: this.tool(root, TOWEL_X, 1.265, kit.token('towel')),
    };
    this.cord = kit.cord(root, 0x3e655d, 0.04);
    this.water = new FlyingWater(kit, root);
    this.again = kit.replay();
    this.again.position.set(2.3, BENCH.top, BENCH.z);
    root.add(this.again);
  }

  /** Its model is a group of its own, so that it can be squashed without touching the pose. */
  private tool(root: Object3D, x: number, y: number, model: Group): Group {
    const tool = this.kit.c.group(root, x, y, BENCH.z);
    tool.add(model);
    return tool;
  }

  draw(state: BathState, age: number, touch: Touch, camera: Camera): void {
    for (const patch of PATCHES) this.mud[patch].show(state.patches[patch]);
    this.poseElephant(state, age, touch);
    this.again.visible = state.done;
    this.poseTools(state, age, touch);
    this.poseHose(touch, camera);
    this.pour(state, age, touch);
  }

  /** The towel makes room for the sign beside it. */
  private poseTools({ celebrating, done, elapsed, patches }: BathState, age: number, touch: Touch): void {
    if (touch.tool !== 'towel') {
      const aside = celebrating || done ? ease(done ? 1 : elapsed / SHOWER_SECONDS) : 0;
      this.tools.towel.position.x = TOWEL_X - ASIDE * aside;
    }
    for (const [name, { children }] of Object.entries(this.tools)) {
      const chosen = name === touch.selected && !touch.tool;
      const toAndFro = name === touch.tool && rubs(touch, patches) ? 0.09 * sin(16 * age) : 0;
      children[0].position.set(toAndFro, chosen ? hover(age, 0.07) : 0, 0);
    }
  }

  private pour({ celebrating, done, patches }: BathState, age: number, touch: Touch): void {
    const { water, mud } = this;
    water.still();
    if (touch.tool === 'hose' && patches[touch.patch] === 0) {
      const { outlet, size } = this.nozzleEnds();
      water.spray(age, outlet, size, mud[touch.patch].facing());
    } else if (touch.tool === 'sponge' && rubs(touch, patches)) {
      water.lather(age, mud[touch.patch].facing());
    } else if (celebrating && !done) {
      const tip = this.rig.trunk.localToWorld(TRUNK_TIP.clone());
      water.shower(age, tip, this.elephant.getWorldDirection(new Vector3()));
    }
  }

  private poseElephant({ celebrating, elapsed, done }: BathState, age: number, touch: Touch): void {
    const { head, trunk } = this.rig;
    const [sincePleased, sincePuzzled] = [age - touch.pleased, age - touch.puzzled];
    head.rotation.z = 0.035 * sin(0.8 * age);
    head.rotation.y = headShake(sincePuzzled, SHAKE);
    const blinking = age % BLINK.every < BLINK.seconds;
    this.lids.visible = blinking || (celebrating && !done) || sincePleased < SMILE_SECONDS;
    trunk.rotation.x = celebrating
      ? -0.7 * sin(PI * min(1, elapsed / SHOWER_SECONDS))
      : 0.06 * sin(0.7 * age);
    trunk.rotation.z = celebrating ? 0 : 0.08 * sin(0.45 * age);
    squash(this.elephant, 0.35 * bounce(sincePleased), ELEPHANT.scale);
  }

  /** In the hand it points at what it washes, or away from the child. */
  private poseHose({ tool, patch }: Touch, camera: Camera): void {
    const { hose } = this.tools;
    if (tool === 'hose') {
      const aim =
        this.mud[patch]?.facing().middle.sub(hose.position) ?? camera.getWorldDirection(new Vector3());
      hose.quaternion.setFromUnitVectors(NOZZLE.forwards, aim.normalize());
    } else hose.quaternion.identity();
    hose.children[0].rotation.y = tool === 'hose' ? 0 : NOZZLE.aside;
    const { back, size } = this.nozzleEnds();
    this.cord(TAP, back, size);
  }

  nozzleEnds(): { outlet: Vector3; back: Vector3; size: number } {
    const { position, quaternion, scale, children } = this.tools.hose;
    const forwards = NOZZLE.forwards
      .clone()
      .applyQuaternion(children[0].quaternion)
      .applyQuaternion(quaternion);
    const half = (NOZZLE.length / 2) * NOZZLE.size * scale.x;
    return {
      outlet: position.clone().addScaledVector(forwards, 1.2 * half),
      back: position.clone().addScaledVector(forwards, -half),
      size: scale.x,
    };
  }
}

/** Lids over the open eyes, each with a happy line. */
function closedEyes(kit: JungleKit, head: Object3D): Group {
  const lids = kit.c.group(head);
  for (const side of SIDES) {
    const x = 0.185 * side;
    ball(kit.c, lids, 0x98a7b5, [x, 0.17, 0.385], 0.085, 0.1, 0.09);
    const lash: Point[] = [
      [x - 0.06, 0.15, 0.45],
      [x, 0.185, 0.478],
      [x + 0.06, 0.15, 0.45],
    ];
    tubeAlong(kit.c, lids, 0x2e404c, lash, 0.013, 8, 5);
  }
  return withoutShadows(kit.merge(lids));
}

function mudPool(root: Object3D, kit: JungleKit): void {
  const { c } = kit;
  const pool = c.group(root, 0, 0, -0.8);
  const mud = c.solid(0x7d5c40);
  mud.roughness = 0.4;
  withoutShadows(c.sphere(pool, 0x7d5c40, 0, 0.08, 0, 2.5, 0.2, 2));
  for (let k = 0; k < 15; k++) {
    const angle = (k * TAU) / 15;
    const size = 0.34 + 0.12 * sin(4 * k);
    ball(c, pool, 0x7d5c40, [2.32 * cos(angle), 0.07, 1.85 * sin(angle)], 1.4 * size, 0.13, size);
  }
  for (const [x, z, radius] of [
    [-1.7, 0.85, 0.16],
    [-1.45, 1.05, 0.1],
    [1.75, 0.7, 0.14],
    [1.5, 0.95, 0.09],
    [-0.7, 1.35, 0.11],
  ])
    ball(c, pool, 0x96734f, [x, 0.2, z], radius, 0.7 * radius, radius);
  withoutShadows(kit.merge(pool));
}

function waterBarrel(root: Object3D, kit: JungleKit): void {
  const { c } = kit;
  const barrel = c.group(root, -3, 0, 2);
  const staves = [
    [0, 0],
    [0.36, 0],
    [0.42, 0.35],
    [0.42, 0.75],
    [0.37, 1.1],
    [0.31, 1.1],
    [0.31, 1],
  ] as const;
  turned(c, barrel, 0x9c6f47, staves, 20);
  for (const y of [0.22, 0.86]) {
    const hoop = c.torus(barrel, 0x5a7a7c, 0, y, 0, 0.4, 0.03);
    hoop.rotation.x = PI / 2;
  }
  c.cylinder(barrel, 0x57b8cc, 0, 1.02, 0, 0.32, 0.32, 0.03);
  kit.limb(barrel, 0x5a7a7c, [0, 1, 0], [0.3, 1.35, 0], 0.05);
  ball(c, barrel, 0x5a7a7c, [0.3, 1.35, 0], 0.07);
  kit.merge(barrel);
}

function nozzle(kit: JungleKit): Group {
  const { c } = kit;
  const nozzle = new Group();
  const half = NOZZLE.length / 2;
  kit.limb(nozzle, 0xe8735a, [0, 0, half], [0, 0, -0.08], 0.09);
  const rose = c.cone(nozzle, 0xe8735a, 0, 0, -half + 0.06, 0.17, 0.24);
  rose.rotation.x = PI / 2;
  kit.limb(nozzle, 0xfff0cf, [0, 0, -half - 0.05], [0, 0, -half - 0.09], 0.15);
  c.torus(nozzle, 0xf2c14e, 0, 0, -half - 0.05, 0.155, 0.03);
  c.torus(nozzle, 0xf2c14e, 0, 0, half - 0.03, 0.09, 0.025);
  nozzle.scale.setScalar(NOZZLE.size);
  return kit.merge(nozzle);
}

/** The sponge or the towel is on a patch that wants it. */
const rubs = ({ tool, patch }: Touch, patches: BathState['patches']): boolean =>
  patch >= 0 && patches[patch] > 0 && tool === BATH_TOOLS[patches[patch]];
