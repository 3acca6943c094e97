// What a child can press in a diorama, by the names of its controls. A thing stands where it belongs, and there a press
// finds it; its model, which hangs in it, may still be on its way there, or be squashed by a touch.

import { Group, type Object3D } from 'three';
import { Bounces } from '../../activities/kits/bounce';
import { type CarryPose, worldPose } from '../../activities/kits/carry';
import { Landings } from '../../activities/kits/landings';
import type { Point } from '../../world/kit/drawn';

const LANDING_SECONDS = 0.42;

export class Playthings {
  private readonly things = new Map<string, Group>();
  private readonly landings = new Landings(LANDING_SECONDS);
  private readonly bounces = new Bounces();

  constructor(private readonly root: Object3D) {}

  /** Wraps the content into a model, and that into a thing. */
  make(id: string, at: Point, content: Object3D): Group {
    const thing = new Group();
    thing.position.set(...at);
    thing.add(new Group().add(content));
    this.root.add(thing);
    return this.add(id, thing);
  }

  /** Its first child is its model, without a pose of its own. */
  add(id: string, thing: Group): Group {
    this.things.set(id, thing);
    return thing;
  }

  [Symbol.iterator]() {
    return this.things.entries();
  }

  get(id: string): Group {
    const thing = this.things.get(id);
    if (!thing) throw new Error(`There is no ${id} to play with`);
    return thing;
  }

  model(id: string): Object3D {
    return this.get(id).children[0];
  }

  touch(id: string, age: number): void {
    this.bounces.start(this.model(id), age);
  }

  /** The model flies to its thing from where it was, perhaps with an errand on the way. */
  fly(id: string, from: CarryPose, age: number, ...errand: readonly CarryPose[]): void {
    this.landings.start(this.model(id), from, age, ...errand);
  }

  /** The part of its way on which the model is, from 1, or 0 when it has arrived. */
  leg(id: string, age: number): number {
    return this.landings.leg(this.model(id), age);
  }

  /** Poses all models, once a frame. Whatever else moves them does so afterwards. */
  update(age: number): void {
    for (const thing of this.things.values()) this.landings.settle(thing.children[0], worldPose(thing), age);
    this.bounces.update(age, false);
  }
}
