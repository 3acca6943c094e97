// The raft: three cushions, a tiller behind them, and rings on the water while it sails.

import { type Group, type Mesh, type Object3D, Vector3 } from 'three';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { WILDLIFE_CONFIGS } from '../../config';
import { type JungleKit, polylinePose } from '../../environment';
import { riverRoute } from './route';
import { clearRoute, type FerryState, SEATS } from './rules';

const { cos, sin } = Math;

const SCALE = 1.4;
const SEAT = { apart: 0.45, y: 0.46 };
const CUSHIONS = [0xe8735a, 0xf2c14e, 0x5aa7c4];
const TILLER = { at: [0, 0.35, -0.7], turn: 0.6 } as const;
const WAKE = { rings: 6, behind: 0.7, length: 1.4, perSecond: 0.7 };

export class Raft {
  readonly group: Group;
  readonly seats: readonly Group[];
  readonly tiller: Group;
  private readonly wake: readonly Mesh[];

  constructor(root: Object3D, kit: JungleKit) {
    const config = WILDLIFE_CONFIGS.find(({ id }) => id === 'g-jungle-ferry')!;
    this.group = kit.motif(config);
    this.group.scale.setScalar(SCALE);
    root.add(this.group);
    pennant(kit, this.group);
    this.seats = SEATS.map(seat => {
      const cushion = kit.c.group(this.group, (seat - 1) * SEAT.apart, SEAT.y, 0);
      ball(kit.c, cushion, CUSHIONS[seat], [0, 0.01, 0], 0.19, 0.05, 0.2);
      kit.ring(cushion, 0xfff1d0, [0, 0.015, 0], 0.18, 0.022);
      return withoutShadows(kit.merge(cushion));
    });
    this.tiller = kit.c.group(this.group, ...TILLER.at);
    const arm: Point[] = [
      [0, -0.1, 0.12],
      [0, 0.08, -0.1],
      [0, 0.42, -0.62],
    ];
    tubeAlong(kit.c, this.tiller, 0x8a5a35, arm, 0.06, 8, 8);
    ball(kit.c, this.tiller, 0xe8735a, [0, 0.46, -0.68], 0.14);
    kit.limb(this.tiller, 0x6f4a2d, [0, -0.3, 0.02], [0, 0.12, 0.02], 0.05);
    kit.merge(this.tiller);
    kit.merge(this.group, [...this.seats, this.tiller]);
    this.wake = Array.from({ length: WAKE.rings }, () =>
      withoutShadows(kit.ring(root, 0xd9f2ee, [0, 0.05, 0], 0.4, 0.022)),
    );
  }

  /** `slide` is how far the finger pushes the tiller aside, from -1 to 1. */
  draw({ route, round, distance, phase }: FerryState, age: number, slide?: number): void {
    const { position, heading } = polylinePose(riverRoute(route ?? clearRoute(round)), distance);
    this.group.position.copy(position);
    this.group.position.y += 0.015 * sin(1.7 * age);
    this.group.rotation.set(0.012 * sin(1.3 * age), heading, 0.015 * sin(1.1 * age));
    this.group.updateMatrixWorld(true);
    // The tiller stays on the side of the chosen branch.
    const rest = route === null ? 0 : 2 * route - 1;
    this.tiller.rotation.set(0, TILLER.turn * (slide ?? rest), 0);
    this.wake.forEach((ring, n) => {
      const phaseOfRing = (age * WAKE.perSecond + n / WAKE.rings) % 1;
      const away = WAKE.behind + WAKE.length * phaseOfRing;
      ring.visible = phase === 'travel';
      ring.position.set(position.x - away * sin(heading), 0.05, position.z - away * cos(heading));
      ring.scale.setScalar(0.5 + phaseOfRing);
    });
  }

  /** Where a friend sits, in the world. */
  seatPlace(seat: number): Vector3 {
    return this.group.localToWorld(new Vector3((seat - 1) * SEAT.apart, SEAT.y, 0));
  }
}

/** A little flag at the bow, and ropes that hold the logs together. */
function pennant(kit: JungleKit, raft: Group): void {
  kit.limb(raft, 0x8a5a35, [0.95, 0.28, 0.5], [0.95, 1.15, 0.5], 0.025);
  const flag = kit.c.cone(raft, 0xf2c14e, 0.78, 1.02, 0.5, 0.12, 0.34);
  flag.rotation.z = Math.PI / 2;
  flag.scale.z = 0.2;
  for (const side of SIDES) {
    const rope: Point[] = [-0.66, 0, 0.66].map((z): Point => [0.66 * side, 0.3, z]);
    tubeAlong(kit.c, raft, 0xe6cb94, rope, 0.03, 4, 5);
  }
}
