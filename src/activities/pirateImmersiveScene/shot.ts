// What a shot shows: the ball with its trail of smoke, the splash where it falls, the coin that it wins.

import type { Group, Mesh } from 'three';
import { ball } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeScenery } from '../kits/mergeScenery';
import { ballisticPoint, type Point, WATER_LEVEL } from '../pirateSailing';
import { makeCoin } from './chest';
import { SHIP } from './colors';
import { BALL_RADIUS } from './rules';

const { PI, cos, sin } = Math;
const PUFFS = 6;
const SPLASH = { seconds: 0.85, drops: 8, radius: 0.42 };
const COIN_SPIN = 7;

export interface Flight {
  from: Point;
  to: Point;
  arc: number;
}

/** The flight is told by its parts, from 0 to 1. */
export class Cannonball {
  private readonly ball: Mesh;
  private readonly smoke: Mesh[];

  constructor(stage: ActivityStage) {
    this.ball = stage.sphere(stage.root, SHIP.ball, 0, 0, 0, BALL_RADIUS);
    this.smoke = Array.from({ length: PUFFS }, () =>
      withoutShadows(ball(stage, stage.root, 0xe7dbc3, [0, 0, 0], 0.12)),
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

  hide(): void {
    for (const part of [this.ball, ...this.smoke]) part.visible = false;
  }
}

export class Splash {
  private readonly root: Group;
  private age = SPLASH.seconds;

  constructor(stage: ActivityStage) {
    this.root = stage.worldGroup();
    stage.torus(this.root, 0xe1f6ed, 0, 0, 0, 0.45, 0.045).rotation.x = PI / 2;
    for (let drop = 0; drop < SPLASH.drops; drop++) {
      const angle = (2 * PI * drop) / SPLASH.drops;
      const size = 0.07 + 0.03 * (drop % 2);
      const at = [SPLASH.radius * cos(angle), 0.16 + 0.12 * (drop % 3), SPLASH.radius * sin(angle)] as const;
      ball(stage, this.root, 0xc4ece9, at, size, 1.5 * size, size);
    }
    mergeScenery(stage, this.root);
    withoutShadows(this.root).visible = false;
  }

  start({ x, z }: Point): void {
    this.root.position.set(x, 0, z);
    this.age = 0;
  }

  advance(step: number): void {
    this.age += step;
    const part = this.age / SPLASH.seconds;
    this.root.visible = part < 1;
    this.root.position.y = WATER_LEVEL + 0.03 + 0.3 * sin(PI * Math.min(1, part));
    this.root.scale.setScalar(1 + 2 * part);
  }
}

export class FlyingCoin {
  private readonly root: Group;

  constructor(stage: ActivityStage) {
    this.root = stage.worldGroup();
    makeCoin(stage, this.root, 0.3);
    mergeScenery(stage, this.root);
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
