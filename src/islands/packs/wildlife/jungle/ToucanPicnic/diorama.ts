// The picnic: wrapped fruit on its boards, three bowls and a knife on the cloth, and the toucans behind. What the
// child carries stands in the world itself, and glides home when it is let go.

import { type Camera, type Group, type Object3D, Vector3 } from 'three';
import { bounce, squash } from '../../../../../activities/kits/bounce';
import { type CarryPose, localPose } from '../../../../../activities/kits/carry';
import { Landings } from '../../../../../activities/kits/landings';
import type { PoseTransfer } from '../../../../../activities/kits/poseTransfer';
import type { Point } from '../../../../../world/kit/drawn';
import type { JungleKit } from '../../environment';
import { hover } from '../gestures';
import { FruitBoard, onBoard } from './board';
import { Bowl } from './bowl';
import { Changes } from './changes';
import { Guest } from './guest';
import { GUESTS, MEAL_SECONDS, PIECES, type PicnicState, picnicRequests, pieceId } from './rules';
import { KNIFE, layTheTable, SERVING_BENCH } from './table';

const BOWLS = { y: 1.68, z: 2.8, apart: 1.7 };
export const FLIGHT_SECONDS = 0.32;
/** From then on in a meal the food grows less. */
const FIRST_BITE = 0.35;
const LONG = 99;

interface PicnicView {
  state: PicnicState;
  /** In seconds of play. */
  age: number;
  carried?: Object3D;
  /** The control that a tap has chosen. */
  selected: string;
  /** The bowl on its way to the toucan that eats. */
  serving?: PoseTransfer;
  /** The last toucan that was offered another's bowl. */
  declined?: { bird: number; at: number };
}

/** What can be carried. Its pose is left to the hand; its only child is its shape. */
interface Movable {
  root: Group;
  home: CarryPose;
}

export class PicnicDiorama {
  readonly boards: readonly FruitBoard[];
  readonly guests: readonly Guest[];
  readonly again: Group;
  /** By the ids of their controls. */
  private readonly movables = new Map<string, Movable>();
  private readonly bowls: readonly Bowl[];
  private readonly landings = new Landings(FLIGHT_SECONDS);
  private readonly changes = new Changes();
  private readonly touched = new Map<string, number>();

  constructor(
    private readonly root: Object3D,
    private readonly kit: JungleKit,
    private readonly camera: Camera,
  ) {
    layTheTable(root, kit);
    this.boards = GUESTS.map(fruit => new FruitBoard(root, kit, fruit));
    for (const fruit of GUESTS)
      for (const piece of PIECES)
        this.addMovable(pieceId(fruit, piece), onBoard(fruit, piece), kit.fruit(fruit, true));
    this.bowls = GUESTS.map(guest => new Bowl(kit, guest));
    this.bowls.forEach(({ shape }, bowl) => {
      this.addMovable(`bowl-${bowl}`, [(bowl - 1) * BOWLS.apart, BOWLS.y, BOWLS.z], shape);
    });
    this.addMovable('divider', KNIFE.at, kit.knife(), KNIFE.lean);
    this.guests = GUESTS.map(guest => new Guest(root, kit, guest));
    this.again = kit.replay();
    this.again.position.set(2.3, SERVING_BENCH.top, BOWLS.z);
    root.add(this.again);
  }

  private addMovable(id: string, at: Point, shape: Object3D, lean = 0): void {
    const thing = this.kit.c.group(this.root, ...at);
    thing.rotation.x = lean;
    thing.add(shape);
    this.movables.set(id, { root: thing, home: localPose(thing) });
  }

  movable(id: string): Group | undefined {
    return this.movables.get(id)?.root;
  }

  /** The two pieces of a fruit that was just cut slide apart. */
  part(fruit: number, age: number): void {
    for (const piece of PIECES) {
      const { root, home } = this.movables.get(pieceId(fruit, piece))!;
      this.landings.start(root, { ...home, position: new Vector3(...onBoard(fruit)) }, age);
    }
  }

  flyHome(id: string, from: CarryPose, age: number): void {
    this.landings.start(this.movables.get(id)!.root, from, age);
  }

  /** It gives way under the finger. */
  touch(id: string, age: number): void {
    this.touched.set(id, age);
  }

  private sinceTouched(id: string, age: number): number {
    return age - (this.touched.get(id) ?? -LONG);
  }

  draw(view: PicnicView): void {
    const { state, age, declined } = view;
    const { opened, cut, available, bowls, eating, elapsed, served, round, done } = state;
    const since = (thing: string, value: unknown) => this.changes.since(thing, value, age);
    const requests = picnicRequests(round);
    this.boards.forEach((board, fruit) => {
      const open = since(`open-${fruit}`, opened[fruit]);
      board.draw(opened[fruit] ? open : undefined, cut[fruit]);
      squash(board.fruit.children[0], bounce(this.sinceTouched(`fruit-${fruit}`, age)));
      for (const piece of PIECES) this.movable(pieceId(fruit, piece))!.visible = available[fruit][piece];
    });
    this.bowls.forEach((bowl, index) => {
      const fruits = bowls[index];
      const bites = eating === index ? (elapsed - FIRST_BITE) / (MEAL_SECONDS - FIRST_BITE) : 0;
      bowl.draw(fruits, place => since(`helping-${index}-${place}`, fruits[place]), 1 - Math.max(0, bites));
    });
    for (const [id, movable] of this.movables) this.place(id, movable, view);
    this.guests.forEach((guest, bird) => {
      const eats = eating === bird;
      const happy = since(`served-${bird}`, served[bird]);
      guest.draw({
        age,
        eating: eats ? elapsed : undefined,
        wishes: eats || served[bird] ? undefined : requests[bird],
        sinceServed: served[bird] ? happy : LONG,
        sinceRefusal: declined?.bird === bird ? age - declined.at : LONG,
        sinceTouched: this.sinceTouched(`bird-${bird}`, age),
      });
    });
    this.again.visible = done;
  }

  private place(id: string, movable: Movable, { state, age, carried, selected, serving }: PicnicView): void {
    const { root, home } = movable;
    const [shape] = root.children;
    squash(shape, bounce(this.sinceTouched(id, age)));
    shape.position.y = id === selected && root !== carried ? hover(age, 0.1) : 0;
    if (root === carried) return;
    const [kind, owner] = id.split('-');
    const bird = Number(owner);
    let pose = home;
    if (kind === 'bowl' && (state.served[bird] || state.eating === bird)) {
      pose = { ...home, position: this.guests[bird].bowlPlace };
      if (state.eating === bird && serving) pose = serving.sample(pose, state.elapsed, this.camera);
    }
    this.landings.settle(root, pose, age);
  }
}
