// What a shot shows: the blast, the ball with its trail of smoke, the splash where it falls, the coin that it wins.

import type { Group, Mesh, Object3D, Vector3Like } from 'three';
import { ball, ring } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { ballisticPoint, WATER_LEVEL } from '../pirateSailing';
import { makeCoin } from './chest';
import { SHIP } from './colors';
import { BALL_RADIUS } from './rules';

const { PI, cos, sin } = Math;
const PUFFS = 6;
/** Farther out than `near`, the splash grows with the distance, so that the child sees it. */
const SPLASH = { seconds: 0.85, drops: 8, radius: 0.42, near: 18 };
const COIN_SPIN = 7;
const SMOKE = 0xe7dbc3;
const BLAST = { puffs: 7, seconds: 0.6, reach: 0.75, size: 0.3 };

export interface Flight {
  from: Vector3Like;
  to: Vector3Like;
  arc: number;
}

/** The flying ball. `part` tells how much of the flight is done, from 0 to 1. */
export class Cannonball {
  private readonly ball: Mesh;
  private readonly smoke: Mesh[];

  constructor(stage: ActivityStage) {
    this.ball = stage.sphere(stage.root, SHIP.ball, 0, 0, 0, BALL_RADIUS);
    this.smoke = Array.from({ length: PUFFS }, () =>
      withoutShadows(ball(stage, stage.root, SMOKE, [0, 0, 0], 0.12)),
    );
    this.hide();
  }

  pose({ from, to, arc }: Flight, part: number, seconds: number): void {
    const place = (object: Mesh, at: number) => {
      const { x, y, z } = ballisticPoint(from, to, at, arc);
      object.position.set(x, y, z);
    };
    place(this.ball, part);
    this.ball.visible = true;
    this.ball.rotation.set(5 * seconds, 0, 2 * seconds);
    this.smoke.forEach((puff, index) => {
      place(puff, Math.max(0, part - 0.025 * index));
      puff.scale.setScalar(0.066 + 0.0168 * index);
      puff.visible = part > 0.03 && part < 0.9;
    });
  }

  /** Where the ball is in the world, or null if none flies. */
  get place(): number[] | null {
    return this.ball.visible ? this.ball.position.toArray() : null;
  }

  hide(): void {
    for (const part of [this.ball, ...this.smoke]) part.visible = false;
  }
}

/** Smoke that bursts from the muzzle, swells and is gone. */
export class Blast {
  private readonly root: Group;
  private age = BLAST.seconds;

  constructor(stage: ActivityStage) {
    this.root = stage.worldGroup();
    for (let puff = 0; puff < BLAST.puffs; puff++) {
      const angle = (2 * PI * puff) / (BLAST.puffs - 1);
      const out = puff === 0 ? 0 : 0.8;
      const size = 0.75 - 0.12 * (puff % 3);
      ball(stage, this.root, SMOKE, [out * cos(angle), out * sin(angle), -0.5 * (puff % 2)], size);
    }
    mergeStaticMeshes(stage, this.root);
    withoutShadows(this.root).visible = false;
  }

  start(muzzle: Object3D): void {
    muzzle.getWorldPosition(this.root.position);
    muzzle.getWorldQuaternion(this.root.quaternion);
    this.root.translateZ(-BLAST.size);
    this.age = 0;
  }

  advance(step: number): void {
    this.age += step;
    const part = this.age / BLAST.seconds;
    this.root.visible = part < 1;
    if (!this.root.visible) return;
    this.root.translateZ((-BLAST.reach * step) / BLAST.seconds);
    this.root.scale.setScalar(BLAST.size * sin(PI * part ** 0.5));
  }
}

export class Splash {
  private readonly root: Group;
  private size = 1;
  private age = SPLASH.seconds;

  constructor(stage: ActivityStage) {
    this.root = stage.worldGroup();
    ring(stage, this.root, 0xe1f6ed, [0, 0, 0], 0.45, 0.045);
    for (let drop = 0; drop < SPLASH.drops; drop++) {
      const angle = (2 * PI * drop) / SPLASH.drops;
      const size = 0.07 + 0.03 * (drop % 2);
      const at = [SPLASH.radius * cos(angle), 0.16 + 0.12 * (drop % 3), SPLASH.radius * sin(angle)] as const;
      ball(stage, this.root, 0xc4ece9, at, size, 1.5 * size, size);
    }
    mergeStaticMeshes(stage, this.root);
    withoutShadows(this.root).visible = false;
  }

  start({ x, z }: Vector3Like): void {
    this.root.position.set(x, 0, z);
    this.size = Math.max(1, -z / SPLASH.near);
    this.age = 0;
  }

  advance(step: number): void {
    this.age += step;
    const part = this.age / SPLASH.seconds;
    this.root.visible = part < 1;
    this.root.position.y = WATER_LEVEL + 0.03 + 0.3 * sin(PI * Math.min(1, part));
    const wide = this.size * (1 + 2 * part);
    this.root.scale.set(wide, this.size * (0.3 + 3 * sin(PI * Math.min(1, part))), wide);
  }
}

export class FlyingCoin {
  private readonly root: Group;

  constructor(stage: ActivityStage) {
    this.root = stage.worldGroup();
    makeCoin(stage, this.root, 0.3);
    mergeStaticMeshes(stage, this.root);
    this.hide();
  }

  pose({ from, to, arc }: Flight, part: number, seconds: number): void {
    const { x, y, z } = ballisticPoint(from, to, part, arc);
    this.root.position.set(x, y, z);
    this.root.rotation.y = COIN_SPIN * seconds;
    this.root.visible = true;
  }

  hide(): void {
    this.root.visible = false;
  }
}
