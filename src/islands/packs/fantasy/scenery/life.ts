// The small life of the dragons' valley: clouds that drift, trees that sway, birds, butterflies, smoke. It has no effect
// on the play.

import {
  Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import type { VisitorSpot } from '../../../../activities/visitors/VisitorController';
import type { Point } from '../../../../world/kit/drawn';
import { modulo } from '../../../../world/kit/modulo';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../world/kit/shapes';
import type { DragonGameKind } from '../dragonGames';
import type { DragonPlace } from '../dragonPlace';
import { placeOf } from '../places';
import { moleSpots } from './spots';

const LANE = { height: 10.5, depth: -31, halfWidth: 45 };

/** The time within its period: from 0 up to the period, also for a negative time. */
export function wrapTime(t: number, period: number, offset = 0): number {
  return modulo(t + offset, period);
}

export function valleyBirdPosition(t: number, k: number): Vector3 {
  const { height, depth, halfWidth } = LANE;
  const x = wrapTime(2 * t + 1.5 * k, 2 * halfWidth) - halfWidth;
  return new Vector3(x, height + 0.3 * Math.sin(0.7 * t + k) + 0.4 * k, depth - k);
}

type Animate = (t: number) => void;

export function dragonAmbientLife(
  environment: Object3D,
  kind: DragonGameKind,
  stage: ActivityStage,
  calm: () => boolean = () => false,
): { animate(seconds: number): void } {
  const life = new Group();
  life.name = 'valley-ambient-life';
  environment.add(life);
  const balls = new Balls(stage);
  const moves: Animate[] = [
    ...drifting(environment.getObjectByName('valley-clouds')),
    ...swaying(environment),
    ...paddling(environment),
    ...hopping(environment),
    ...[0, 1].map(k => bird(balls, life, k)),
    ...SIDES.flatMap((side, k) => {
      const clump = environment.getObjectByName(`near-garden-${side < 0 ? 'left' : 'right'}`);
      return clump ? [butterfly(balls, life, clump, k)] : [];
    }),
    ...smoking(balls, life, placeOf(kind).smoke ?? []),
  ];
  const pose = (t: number) => {
    for (const move of moves) move(t);
  };
  pose(0);
  return {
    animate(seconds) {
      if (!calm()) pose(seconds);
    },
  };
}

/** Makes balls that share one geometry. */
class Balls {
  private readonly shape = new SphereGeometry(1, 12, 8);

  constructor(readonly stage: ActivityStage) {}

  add(parent: Object3D, look: number | Material, [x, y, z]: Point, rx: number, ry = rx, rz = rx): Mesh {
    const ball = new Mesh(this.shape, typeof look === 'number' ? this.stage.material(look) : look);
    ball.position.set(x, y, z);
    ball.scale.set(rx, ry, rz);
    parent.add(ball);
    return ball;
  }
}

function group(parent: Object3D, name = '', [x, y, z]: Point = [0, 0, 0]): Group {
  const part = new Group();
  part.name = name;
  part.position.set(x, y, z);
  parent.add(part);
  return part;
}

function drifting(clouds?: Object3D): Animate[] {
  return (clouds?.children ?? []).map((cloud, m) => {
    const x = cloud.position.x;
    return t => {
      cloud.position.x = x + 4 * Math.sin(0.03 * t + 2 * m);
    };
  });
}

function swaying(environment: Object3D): Animate[] {
  return objectsNamed(environment, 'branched-valley-tree').map((tree, m) => t => {
    tree.rotation.z = 0.012 * Math.sin(0.6 * t + 1.3 * m);
    tree.rotation.x = 0.008 * Math.sin(0.45 * t + m);
  });
}

function paddling(environment: Object3D): Animate[] {
  return objectsNamed(environment, 'paddling-duck').map((duck, k) => {
    const { x, z } = duck.position;
    return t => {
      duck.position.x = x + 0.5 * Math.sin(0.25 * t - 0.4 * k);
      duck.position.z = z + 0.2 * Math.cos(0.25 * t - 0.4 * k);
      duck.rotation.z = 0.05 * Math.sin(1.9 * t + k);
    };
  });
}

/** The hatchlings hop one after another, and look about. */
function hopping(environment: Object3D): Animate[] {
  return objectsNamed(environment, 'hatchling').map((little, k) => {
    const { y } = little.position;
    const turn = little.rotation.y;
    return t => {
      const hop = wrapTime(t, 3.6, -0.35 * k);
      little.position.y = y + (hop < 0.9 ? 0.28 * Math.abs(Math.sin((hop * Math.PI) / 0.45)) : 0);
      little.rotation.y = turn + 0.25 * Math.sin(0.8 * t + 2 * k);
    };
  });
}

function bird(balls: Balls, life: Group, k: number): Animate {
  const bird = group(life, 'valley-bird');
  balls.add(bird, 0xfff3d8, [0, 0, 0], 0.32, 0.14, 0.14);
  balls.add(bird, 0xfff3d8, [0.3, 0.06, 0], 0.12);
  balls.add(bird, 0xe8733f, [0.45, 0.05, 0], 0.08, 0.035, 0.035);
  const wings = SIDES.map(side => {
    const wing = group(bird, 'wing', [0.02, 0.05, 0]);
    balls.add(wing, 0xffd27a, [0, 0, 0.32 * side], 0.16, 0.02, 0.32);
    return wing;
  });
  mergeAround(balls.stage, bird, wings);
  return t => {
    bird.position.copy(valleyBirdPosition(t, k));
    const beat = 0.6 * Math.sin(8.5 * t + 2 * k);
    wings[0].rotation.x = beat;
    wings[1].rotation.x = -beat;
  };
}

function butterfly(balls: Balls, life: Group, clump: Object3D, k: number): Animate {
  const butterfly = group(life, 'garden-butterfly');
  balls.add(butterfly, 0x5b4a55, [0, 0, 0], 0.03, 0.03, 0.12);
  const colour = k === 0 ? 0xdca0b2 : 0xe7c25c;
  const wings = SIDES.map(side => {
    const wing = group(butterfly, 'wing');
    balls.add(wing, colour, [0.11 * side, 0, -0.02], 0.12, 0.014, 0.13);
    balls.add(wing, colour, [0.08 * side, 0, 0.1], 0.08, 0.014, 0.07);
    return wing;
  });
  mergeAround(balls.stage, butterfly, wings);
  const { x, y, z } = clump.position;
  return t => {
    const p = 0.65 * t + 2.5 * k;
    butterfly.position.set(
      x + 0.6 * Math.sin(p),
      y + 0.95 + 0.15 * Math.sin(1.8 * t + k),
      z + 0.4 * Math.cos(0.8 * p),
    );
    butterfly.rotation.y = Math.PI / 2 - p;
    const beat = 0.3 + 0.55 * Math.sin(13 * t + k);
    wings[0].rotation.z = -beat;
    wings[1].rotation.z = beat;
  };
}

function smoking(balls: Balls, life: Group, sources: NonNullable<DragonPlace['smoke']>): Animate[] {
  if (sources.length === 0) return [];
  // The smoke writes no depth, so that it never cuts out a visitor behind it.
  const look = { color: 0xf1efe8, roughness: 1, transparent: true, opacity: 0.5, depthWrite: false };
  const haze = new MeshStandardMaterial(look);
  return sources.flatMap(([[x, y, z], { count, rise, size, period, drift }]) =>
    Array.from({ length: count }, (_, j): Animate => {
      const puff = balls.add(life, haze, [x, y, z], size);
      puff.name = 'rising-smoke';
      return t => {
        const f = wrapTime(t, period, (j * period) / count) / period;
        const sway = 0.08 * Math.sin(0.9 * t + j);
        puff.position.set(x + f * drift + sway, y + f * rise, z + 0.06 * Math.sin(0.6 * t + j));
        const shown = Math.max(0, Math.sin(Math.PI * Math.min(1, 1.15 * f)));
        puff.scale.setScalar(size * (0.5 + 1.6 * f) * shown + 0.001);
      };
    }),
  );
}

/** Where moles and crabs may look in. */
export function dragonVisitorSpots(kind: DragonGameKind): VisitorSpot[] {
  return [...moleSpots(), ...(placeOf(kind).crabs?.() ?? [])];
}
