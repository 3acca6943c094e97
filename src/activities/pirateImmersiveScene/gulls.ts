// Three seagulls that fly by. A ball that comes too near frightens one away for the rest of its pass.

import type { Group } from 'three';
import { ball } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround, paintedGlow } from '../kits/mergeScenery';
import { type GullPass, gullPass } from '../pirateSailing';
import type { Traffic } from './aim';
import { SHIP } from './colors';
import { type Blocker, rayBlocked } from './sight';

const { PI, sin } = Math;
const WING = 0xe2e7dd;
const WING_TIP = 0x9fbdc4;
/** The child sees the wings from below, where it would be dark. */
const GLOW = 0x83888a;
const FLAP = {
  lively: { speed: 5, swing: 0.55 },
  calm: { speed: 2, swing: 0.2 },
  startled: 10,
  middle: 0.2,
};
/** How fast a startled gull climbs and flees. */
const FLEE = { up: 1.2, away: 1.4 };
const STARTLED_SECONDS = 3;
const GULLS = 3;
const NEVER_STARTLED = { startledAt: Number.NEGATIVE_INFINITY, startledPass: -1 };
/** How far from the screen's edges a gull must be to be aimed at, in layout pixels. */
const FRAME = { side: 20, top: 58, bottom: 70 };

interface GullArt {
  root: Group;
  wings: Group[];
}

interface GullTarget extends GullArt {
  pass: GullPass;
  /** When a ball frightened it, and on which pass. */
  startledAt: number;
  startledPass: number;
  /** The gull is not frightened now. */
  calm: boolean;
  /** The gull can be aimed at. */
  inSight: boolean;
}

/** Makes a gull that faces +x. */
function makeGull(stage: ActivityStage): GullArt {
  const root = stage.worldGroup();
  ball(stage, root, SHIP.cream, [0, 0, 0], 0.48, 0.25, 0.26);
  ball(stage, root, SHIP.cream, [0.37, 0.18, 0], 0.22);
  const beak = stage.cone(root, SHIP.brass, 0.66, 0.15, 0, 0.075, 0.24);
  beak.rotation.z = -PI / 2;
  const tail = stage.cone(root, 0xe4e4d4, -0.55, 0.03, 0, 0.17, 0.36);
  tail.rotation.z = -PI / 2;
  tail.scale.z = 1.3;
  const wings = SIDES.map(side => {
    ball(stage, root, 0x314955, [0.49, 0.24, side * 0.15], 0.045);
    const wing = stage.worldGroup(-0.05, 0.07, side * 0.12);
    root.add(wing);
    ball(stage, wing, WING, [0, 0, side * 0.52], 0.32, 0.065, 0.58);
    ball(stage, wing, WING_TIP, [-0.09, 0, side * 0.94], 0.15, 0.045, 0.36);
    return wing;
  });
  mergeAround(stage, root, wings, paintedGlow(stage, GLOW));
  withoutShadows(root);
  return { root, wings };
}

export class Flock {
  readonly gulls: GullTarget[];

  constructor(private readonly stage: ActivityStage) {
    this.gulls = Array.from({ length: GULLS }, (_, index) => ({
      ...makeGull(stage),
      pass: gullPass(0, index, 1),
      ...NEVER_STARTLED,
      calm: true,
      inSight: false,
    }));
  }

  fly({ time, aspect, calm }: Traffic): void {
    this.gulls.forEach((gull, index) => {
      const startled = time - gull.startledAt;
      gull.pass = gullPass(time, index, aspect, calm);
      gull.calm = startled >= STARTLED_SECONDS;
      gull.root.visible = gull.pass.visible && (!gull.calm || gull.pass.pass !== gull.startledPass);
      pose(gull, time, index, gull.calm ? 0 : startled, calm);
    });
  }

  look(occluders: readonly Blocker[]): void {
    const { W, H } = this.stage;
    for (const gull of this.gulls) {
      const { x, y, visible } = this.stage.project(gull.root);
      const inFrame = x > FRAME.side && x < W - FRAME.side && y > FRAME.top && y < H - FRAME.bottom;
      const ray = this.stage.screenRay(x, y);
      const distance = gull.root.position.distanceTo(ray.origin);
      const hidden = () => occluders.some(blocker => rayBlocked(ray, distance, blocker));
      gull.inSight = gull.calm && visible && inFrame && !hidden();
    }
  }

  startle(index: number, time: number): void {
    const gull = this.gulls[index];
    gull.startledAt = time;
    gull.startledPass = gull.pass.pass;
  }

  /** A new voyage begins, and with it the time. */
  startOver(): void {
    for (const gull of this.gulls) Object.assign(gull, NEVER_STARTLED);
  }
}

function pose(
  { root, wings, pass: { point, heading }, calm }: GullTarget,
  time: number,
  index: number,
  fleeing: number,
  reduced: boolean,
): void {
  root.position.set(point.x, point.y + FLEE.up * fleeing, point.z - FLEE.away * fleeing);
  root.rotation.set(0.06 * sin(0.8 * time + index), heading < 0 ? PI : 0, 0);
  const { speed, swing } = reduced ? FLAP.calm : FLAP.lively;
  const flap = FLAP.middle + swing * sin((calm ? speed : FLAP.startled) * time + index);
  wings.forEach((wing, side) => {
    wing.rotation.x = -SIDES[side] * flap;
  });
}
