// The turtle that waits behind the bench for its necklace. It responds to each pearl, and sits up to wear its present.

import { type Group, MathUtils } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { paddleFlippers, turnHead, turtleModel } from '../models/creatures';
import { reefGroup } from '../models/shapes';

const { abs, PI, sin } = Math;
const { lerp } = MathUtils;

const PEARL_FRIEND_COLORS = [0x86c1b0, 0xa2b8d1, 0xa2cb8c] as const;
const PLACE = { y: 2.7, z: -3.6, scale: 1.5, rise: 0.8 };
/** Waiting, it dives towards the child a little, which shows its shell; it wears its necklace upright and closer. */
const POSES = {
  waiting: { lean: 0.25, nod: -0.45, y: 0.35, z: 0 },
  wearing: { lean: -1.05, nod: 0.95, y: -0.42, z: 0.45 },
};
const MOOD_SECONDS = 0.8;

/** How it likes the last pearl. */
export interface Mood {
  glad: boolean;
  /** In seconds of play. */
  at: number;
}

export class PearlFriend {
  readonly root: Group;
  private readonly body: Group;
  /** A turtle of each colour, of which one is visible. */
  private readonly turtles: readonly Group[];

  constructor(stage: ActivityStage) {
    this.root = reefGroup(stage.root, 0, PLACE.y, PLACE.z);
    this.root.scale.setScalar(PLACE.scale);
    this.body = reefGroup(this.root);
    this.turtles = PEARL_FRIEND_COLORS.map(colour => turtleModel(stage, this.body, colour));
  }

  /** `adorned` goes from 0 to 1 while the necklace arrives; `bob` is how high the water lifts the turtle. */
  draw(who: number, adorned: number, bob: number, age: number, mood?: Mood): void {
    const pose = (part: keyof typeof POSES.waiting) =>
      lerp(POSES.waiting[part], POSES.wearing[part], adorned);
    const since = mood ? (age - mood.at) / MOOD_SECONDS : 1;
    const stir = since < 1 ? (1 - since) * sin(4 * PI * since) : 0;
    this.root.position.y = PLACE.y + PLACE.rise * adorned + bob;
    this.body.position.set(0, pose('y') + (mood?.glad ? 0.22 * abs(stir) : 0), pose('z'));
    this.body.rotation.x = pose('lean');
    this.turtles.forEach((turtle, index) => {
      turtle.visible = index === who;
      if (!turtle.visible) return;
      turnHead(turtle, pose('nod'), mood?.glad ? 0 : 0.55 * stir);
      paddleFlippers(turtle, age, 0, adorned > 0 ? 2 : 1);
    });
  }
}
