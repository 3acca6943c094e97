// The bath: an elephant in a mud pool, and before it a bench with a hose, soap and a towel.

import { type Camera, Group, type Object3D, Vector3 } from 'three';
import { bounce, squash } from '../../../../../activities/kits/bounce';
import { worldPoseSnapshot } from '../../../../../activities/kits/carry';
import { ball, type Point, tubeAlong, turned, wreath } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import type { HoseShaper, JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { headShake, hover } from '../movements';
import { MudPatch } from './mud';
import { BATH_TOOLS, type BathState, type BathTool, PATCHES, SHOWER_SECONDS } from './rules';
import { FlyingWater } from './water';

const { PI, cos, min, sin } = Math;

const ELEPHANT = { at: [0.3, 0.24, -0.9], scale: 1.7, turn: -0.3 } as const;
const TRUNK_TIP = new Vector3(0.22, -0.64, 0.31);
const BENCH = { z: 2.8, length: 5.7, depth: 1.2, height: 1.05, top: 1.19 };
const TAP = new Vector3(-2.7, 1.35, 2);
/** The water leaves the nozzle along -z. On the bench it lies slanted, and shows the child its front. */
const NOZZLE = {
  length: 0.45,
  size: 1.25,
  forwards: new Vector3(0, 0, -1),
  lying: new Vector3(0.8, 0.15, 0.58).normalize(),
};
const TOWEL_X = 1.85;
const TOOL_Y: Readonly<Record<BathTool, number>> = { hose: 1.39, sponge: 1.31, towel: 1.265 };
/** How far the towel moves aside for the "again" token. */
const ASIDE = 0.85;

const BLINK = { every: 4.3, seconds: 0.14 };
/** How long the elephant smiles with closed eyes when it is pleased. */
const SMILE_SECONDS = 0.9;
const SHAKE = { seconds: 0.7, turn: 0.22 };

/** How far from a patch each tool does its work. */
const WORKPLACE: Readonly<Record<BathTool, number>> = { hose: 1, sponge: 0.25, towel: 0.25 };

/** What happens at this moment, besides the state of the rules. */
export interface Moment {
  age: number;
  /** The tool in the hand. */
  held?: BathTool;
  /** The tool that is at work, and the patch that it washes. */
  work?: { tool: BathTool; patch: number };
  /** The tool that a tap has chosen. */
  chosen?: Object3D;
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
  readonly water: FlyingWater;

  constructor(root: Object3D, kit: JungleKit) {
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
    const lay = (x: number, y: number, model: Group) => kit.c.group(root, x, y, BENCH.z).add(model);
    this.tools = {
      hose: lay(-1.85, TOOL_Y.hose, nozzle(kit)),
      sponge: lay(0, TOOL_Y.sponge, kit.token('soap')),
      towel: lay(TOWEL_X, TOOL_Y.towel, kit.token('towel')),
    };
    this.cord = kit.cord(root, 0x3e655d, 0.04);
    this.water = new FlyingWater(kit, root);
    this.again = kit.replay();
    this.again.position.set(2.3, BENCH.top, BENCH.z);
    root.add(this.again);
  }

  /** Where a tool does its work that a tap sends to a patch. */
  workplace(tool: BathTool, patch: number): Vector3 {
    const { middle, outwards } = this.mud[patch].facing();
    return middle.addScaledVector(outwards, WORKPLACE[tool]);
  }

  draw(state: BathState, moment: Moment): void {
    for (const patch of PATCHES) this.mud[patch].show(state.patches[patch]);
    this.poseElephant(state, moment);
    this.again.visible = state.done;
    this.poseTools(state, moment);
  }

  /** At the end the towel moves aside for the "again" token. */
  private poseTools({ celebrating, done, elapsed }: BathState, { age, chosen, work }: Moment): void {
    const aside = celebrating || done ? ease(done ? 1 : elapsed / SHOWER_SECONDS) : 0;
    this.tools.towel.position.x = TOWEL_X - ASIDE * aside;
    for (const name of BATH_TOOLS) {
      const tool = this.tools[name];
      tool.position.y = TOOL_Y[name] + (tool === chosen ? hover(age, 0.07) : 0);
      const rubs = name !== 'hose' && name === work?.tool;
      tool.children[0].position.x = rubs ? 0.09 * sin(16 * age) : 0;
    }
  }

  private poseElephant({ celebrating, elapsed, done }: BathState, { age, pleased, puzzled }: Moment): void {
    const { head, trunk } = this.rig;
    head.rotation.z = 0.035 * sin(0.8 * age);
    head.rotation.y = headShake(age - puzzled, SHAKE);
    const blinking = age % BLINK.every < BLINK.seconds;
    this.lids.visible = blinking || (celebrating && !done) || age - pleased < SMILE_SECONDS;
    trunk.rotation.x = celebrating
      ? -0.7 * sin(PI * min(1, elapsed / SHOWER_SECONDS))
      : 0.06 * sin(0.7 * age);
    trunk.rotation.z = celebrating ? 0 : 0.08 * sin(0.45 * age);
    squash(this.elephant, 0.35 * bounce(age - pleased), ELEPHANT.scale);
  }

  /** Shows water, foam and the hose. Call it after the hand has posed the tools, since they begin there. */
  pour({ celebrating, done }: BathState, { age, held, work }: Moment, camera: Camera): void {
    const { water } = this;
    const facing = work && this.mud[work.patch].facing();
    this.aimHose(held === 'hose' || work?.tool === 'hose', facing?.middle, camera);
    const { outlet, back, size } = this.nozzleEnds();
    this.cord(TAP, back, size, camera.position);
    water.still();
    if (facing && work?.tool === 'hose') water.spray(age, outlet, size, facing);
    else if (facing && work?.tool === 'sponge') water.lather(age, facing);
    else if (celebrating && !done) {
      const tip = this.rig.trunk.localToWorld(TRUNK_TIP.clone());
      water.shower(age, tip, this.elephant.getWorldDirection(new Vector3()));
    }
  }

  /** In use the hose points at the patch that it washes, or else away from the child. */
  private aimHose(used: boolean, goal: Vector3 | undefined, camera: Camera): void {
    const { hose } = this.tools;
    const [model] = hose.children;
    if (!used) return void model.quaternion.setFromUnitVectors(NOZZLE.forwards, NOZZLE.lying);
    const aim = goal ? goal.clone().sub(hose.position) : camera.getWorldDirection(new Vector3());
    model.quaternion
      .setFromUnitVectors(NOZZLE.forwards, aim.normalize())
      .premultiply(hose.quaternion.clone().invert());
  }

  nozzleEnds() {
    const { position, quaternion, scale } = worldPoseSnapshot(this.tools.hose.children[0]);
    const forwards = NOZZLE.forwards.clone().applyQuaternion(quaternion);
    const half = (NOZZLE.length / 2) * scale.x;
    return {
      outlet: position.clone().addScaledVector(forwards, 1.2 * half),
      back: position.clone().addScaledVector(forwards, -half),
      forwards,
      size: scale.x / NOZZLE.size,
    };
  }
}

/** Lids that cover the eyes, each with a happy line. */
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
  // Drops tell the child that this is the water.
  const drop = (x: number, y: number) => c.sphere(nozzle, 0x4fb3dc, x, y, -half - 0.1, 0.035);
  drop(0, 0);
  wreath(5, 0.095, drop);
  c.torus(nozzle, 0xf2c14e, 0, 0, half - 0.03, 0.09, 0.025);
  nozzle.scale.setScalar(NOZZLE.size);
  return kit.merge(nozzle);
}
