// The ice-cream parlour in 3D: the counter by the sea, redrawn from the game's state where the child has changed
// something. The scene moves the friend, the treat and the carried things.

import {
  Color,
  Group,
  type Material,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  Plane,
  Quaternion,
  Vector3,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import type { Point } from '../../world/kit/drawn';
import { type ActivityStage, WARM_SHADE } from '../ActivityStage';
import type { ObjectPose } from '../kits/carry';
import { groundScenery, groundThings } from '../kits/contactShadows';
import { mergeAround } from '../kits/mergeScenery';
import type { IceCreamFlavor } from '../playGameRules';
import { Customer } from './customer';
import { FLAVOR_COLORS, ingredient } from './ingredients';
import { type ParlourLayout, parlourLayout } from './layout';
import {
  FULL_STIRS,
  type IceCreamRecipe,
  type IceCreamState,
  type IceCreamTopping,
  type IceCreamVessel,
  orderFor,
} from './rules';
import { environment, worktop } from './scenery';
import { ParlourShapes } from './shapes';
import { marbleSize, Treats } from './treats';

const { PI, sin, cos } = Math;
export const VESSELS = ['cone', 'cup'] as const satisfies readonly IceCreamVessel[];
export const TOPPINGS = ['cherry', 'sprinkles'] as const satisfies readonly IceCreamTopping[];
const SCOOP_HEIGHT: Record<IceCreamVessel, number> = { cone: 1.65, cup: 0.9 };
const HAND: Record<IceCreamVessel, number> = { cone: 1.1, cup: 1.75 };
/** What lies on the scooper. */
const HELD_SCOOP = { height: 0.4, size: 0.55 };
const HELD_MIXTURE = { height: 0.37, size: 0.5 };
const ABOVE_BOWL = 0.35;
const ASIDE_SCALE = 0.92;
/** The height of a topping on a scoop, as a part of the scoop's size. */
const TOPPING_HEIGHT = 0.84;
/** How far a friend reaches to the side. */
const FRIEND = { alone: 1.4, withTreat: 2.2 };
const CHOICE = { waiting: 0xffeab0, chosen: 0xffcf52 };
const DIM = { painted: [0x8a8a86, 0.6], plain: [0xdedbd2, 0.62] } as const;

export class ParlourArt {
  readonly layout: ParlourLayout;
  readonly anchors: Map<string, Object3D>;
  customer: Group;
  /** Where friends come into the picture and leave it, along their way behind the counter. */
  readonly doors: { left: number; right: number };
  readonly spoon: Group;
  readonly held: Group;
  readonly dessert: Group;
  /** The board with the friend's order. */
  readonly recipe: Group;
  readonly cones: Record<IceCreamVessel, Group>;
  readonly hint: Mesh;
  readonly heart: Group;
  /** The scoop in its vessel. Redraws keep this group, since the scoop may still be flying there. */
  readonly dessertTop = new Group();
  private readonly shapes: ParlourShapes;
  private readonly treats: Treats;
  /** Set by the first `sync`. */
  private friend!: Customer;
  private leaving?: { root: Group; friend: Customer };
  private readonly bowlContents: Group;
  /** The scoop or the topping that was added last. */
  newest?: Object3D;
  private readonly choiceRings: Record<IceCreamVessel, Mesh>;
  private readonly dimmed = new Map<Material, MeshStandardMaterial>();
  private hintSize = 1;
  private lastRecipe = '';
  private lastCustomer = -1;
  private lastOrder = '';

  constructor(private readonly stage: ActivityStage) {
    const layout = parlourLayout(stage.W, stage.H);
    this.layout = layout;
    stage.setPerspective(layout.camera);
    const edge = (x: number) => {
      const way = new Plane(new Vector3(0, 0, 1), -layout.customerPosition[2]);
      return stage.screenToPlane(x, stage.H / 2, way)!.x;
    };
    this.doors = { left: edge(0) - FRIEND.withTreat, right: edge(stage.W) + FRIEND.alone };
    stage.skyLight.groundColor.set(WARM_SHADE);
    const shapes = new ParlourShapes(stage);
    this.shapes = shapes;
    this.anchors = shapes.anchors;
    this.treats = new Treats(shapes);

    const scenery = stage.worldGroup();
    environment(shapes, scenery, layout);
    shapes.bake(scenery);
    const counter = stage.worldGroup();
    worktop(shapes, counter, layout);
    groundScenery(stage, counter);
    // What the child can touch keeps meshes of its own.
    const touched = [...shapes.anchors.values()].map(({ parent }) => parent!);
    mergeAround(stage, counter, touched);

    const bowl = stage.worldGroup(...layout.bowlPosition);
    this.treats.bowl(bowl);
    shapes.bake(bowl);
    shapes.anchor('bowl', bowl, [0, 0.55, 0]);
    groundThings(stage, bowl);
    this.bowlContents = addGroup(bowl);
    this.spoon = stage.worldGroup(...layout.bowlPosition);
    this.treats.buildSpoon(this.spoon);
    shapes.bake(this.spoon);
    shapes.anchor('stir', this.spoon, [0, 1.05, 0]);

    this.cones = { cone: this.makeVessel('cone'), cup: this.makeVessel('cup') };
    this.makeConeStand();
    this.dessert = stage.worldGroup(...layout.vesselPositions.cone);
    shapes.anchor('dessert', this.dessert, [0, SCOOP_HEIGHT.cone, 0]);
    this.choiceRings = { cone: this.makeChoiceRing('cone'), cup: this.makeChoiceRing('cup') };

    this.customer = stage.worldGroup(...layout.customerPosition);
    shapes.anchor('customer', this.customer, [0, 3.3, 0]);
    this.recipe = stage.worldGroup(...layout.orderPosition);
    this.recipe.rotation.x = -0.2;
    shapes.anchor('order', this.recipe, [0, 0, 0.2]);
    this.held = stage.worldGroup();
    this.held.visible = false;
    this.held.scale.setScalar(this.heldScale);
    this.hint = shapes.ring(stage.root, 0xffcd69, 0, 0, 0, 1, 0.045);
    this.hint.visible = this.hint.castShadow = false;
    this.heart = stage.worldGroup(layout.customerPosition[0], 5.4, layout.customerPosition[2]);
    const overTheEars = new Group();
    overTheEars.position.y = 0.6;
    overTheEars.scale.setScalar(1.9);
    this.heart.add(overTheEars);
    this.makeHeart(overTheEars, 0xed8e9c);
    shapes.bake(this.heart);
    this.heart.visible = false;
  }

  private get heldScale(): number {
    return this.layout.landscape ? 1 : 0.72;
  }

  private makeVessel(vessel: IceCreamVessel): Group {
    const group = this.stage.worldGroup(...this.layout.vesselPositions[vessel]);
    group.name = `vessel-${vessel}`;
    // Not merged: each of its colours fades by itself when the other vessel is filled.
    this.treats.vessel(group, vessel);
    this.shapes.anchor(group.name, group, [0, 0.8, 0]);
    groundThings(this.stage, group);
    return group;
  }

  /** A ring on two posts holds the cone upright. */
  private makeConeStand(): void {
    const [x, y, z] = this.layout.vesselPositions.cone;
    const stand = this.stage.worldGroup(x, y, z);
    const teal = 0x4fafa9;
    this.shapes.ring(stand, teal, 0, 0.86, 0, 0.36, 0.06);
    for (const side of [-1, 1]) {
      const post: Point[] = [
        [side * 0.36, 0.86, 0],
        [side * 0.46, 0.45, 0],
        [side * 0.5, 0.03, 0],
      ];
      this.shapes.tube(stand, teal, post, 0.055);
      this.shapes.ball(stand, teal, [side * 0.5, 0.04, 0], 0.12, 0.045, 0.3);
    }
    // The cone's tip rests in a bar between them.
    this.shapes.ball(stand, teal, [0, 0.1, 0], 0.5, 0.1, 0.16);
    this.shapes.bake(stand);
    groundThings(this.stage, stand);
  }

  private makeChoiceRing(vessel: IceCreamVessel): Mesh {
    const [x, y, z] = this.layout.vesselPositions[vessel];
    const ring = this.shapes.ring(this.stage.root, CHOICE.chosen, x, y + 0.05, z, 0.82, 0.05);
    ring.visible = ring.castShadow = false;
    return ring;
  }

  makeHeart(parent: Object3D, color: number): void {
    for (const side of [-1, 1]) {
      this.shapes.ball(parent, color, [side * 0.14, 0.04, 0], 0.2, 0.34, 0.14).rotation.z = -side * 0.72;
    }
    this.shapes.ball(parent, color, [0, -0.08, 0], 0.16, 0.18, 0.13);
  }

  /** Takes everything out of a group but its anchors. */
  private clear(group: Object3D): void {
    const kept = new Set(this.anchors.values());
    for (const child of [...group.children]) {
      if (kept.has(child)) continue;
      child.removeFromParent();
      child.traverse(part => {
        const { geometry } = part as Partial<Mesh>;
        if (geometry && !this.shapes.sharedGeometry(geometry)) geometry.dispose();
      });
    }
  }

  /** Shows the state; only what changed is built anew. */
  sync(state: IceCreamState): void {
    const { recipe, round, free } = state;
    const recipeKey = JSON.stringify(recipe);
    if (recipeKey !== this.lastRecipe) {
      this.lastRecipe = recipeKey;
      this.redrawRecipe(state);
    }
    if (round !== this.lastCustomer) {
      this.lastCustomer = round;
      this.buildCustomer(round);
    }
    const orderKey = `${round}-${free}`;
    if (orderKey !== this.lastOrder) {
      this.lastOrder = orderKey;
      this.redrawOrder(round, free);
    }
  }

  private redrawRecipe({ recipe }: IceCreamState): void {
    const { flavors, stirred, vessel, transferred, topping } = recipe;
    this.clear(this.bowlContents);
    this.newest = undefined;
    this.clear(this.dessertTop);
    this.clear(this.dessert);
    this.restoreVessels(recipe);
    this.spoon.visible = !transferred;
    const anchorHeight = SCOOP_HEIGHT[vessel] + 0.12 * (flavors.length - 1);
    this.anchors.get('dessert')?.position.setY(anchorHeight);
    if (transferred) {
      const size = marbleSize(flavors.length);
      this.dessertTop.position.y = SCOOP_HEIGHT[vessel] + (size - marbleSize(1)) * 0.6;
      this.dessert.add(this.dessertTop);
      this.treats.marbleScoop(this.dessertTop, flavors, [0, 0, 0], size);
      if (topping) {
        this.newest = addGroup(this.dessertTop, 0, size * TOPPING_HEIGHT, 0);
        this.treats.decorate(this.newest, topping);
      }
    } else {
      if (stirred > 0) this.makeMixture(flavors, stirred / FULL_STIRS);
      if (stirred < FULL_STIRS) this.makeScoops(flavors, stirred / FULL_STIRS);
    }
    mergeAround(
      this.stage,
      transferred ? this.dessertTop : this.bowlContents,
      this.newest ? [this.newest] : [],
    );
  }

  /** Puts the treat and both vessels back in their places. */
  restoreVessels({ vessel, transferred }: IceCreamRecipe): void {
    for (const name of VESSELS) {
      this.cones[name].position.set(...this.layout.vesselPositions[name]);
      this.cones[name].scale.setScalar(name === vessel || !transferred ? 1 : ASIDE_SCALE);
    }
    this.dessert.position.set(...this.layout.vesselPositions[vessel]);
    this.dessert.scale.setScalar(1);
  }

  /** The scoops in the bowl. `stirred` tells how far they have melted, from 0 to 1. */
  private makeScoops(flavors: readonly IceCreamFlavor[], stirred: number): void {
    const size = 0.45 * (1 - 0.6 * stirred);
    flavors.forEach((flavor, index) => {
      const x = (index - (flavors.length - 1) / 2) * 0.45 * (1 + stirred);
      const place: Point = [x, 0.63 + 0.2 * stirred, index % 2 ? 0.13 : -0.12];
      this.newest = this.treats.scoop(this.bowlContents, flavor, place, size);
    });
  }

  /** The melted mixture winds round the spoon, closer with each stir. */
  private makeMixture(flavors: readonly IceCreamFlavor[], stirred: number): void {
    this.shapes.rod(this.bowlContents, FLAVOR_COLORS[flavors[0]], [0, 0.62, 0], 0.92, 0.14);
    flavors.forEach((flavor, index) => {
      const spiral = Array.from({ length: 22 }, (_, step): Point => {
        const part = step / 21;
        const radius = 0.13 + 0.65 * part;
        const angle = 3 * PI * stirred * part + 0.75 * PI * index;
        return [radius * cos(angle), 0.72 - radius ** 2 * 0.08, radius * sin(angle)];
      });
      this.shapes.tube(this.bowlContents, FLAVOR_COLORS[flavor], spiral, 0.13 - 0.065 * stirred);
    });
  }

  private redrawOrder(round: number, free: boolean): void {
    const { shapes, recipe, layout } = this;
    this.clear(recipe);
    const cream = 0xfff2d5;
    const side = layout.landscape ? 1 : -1;
    shapes.box(recipe, cream, [0, 0, 0], [2.8, 1.25, 0.17]);
    shapes.ball(recipe, cream, [side * 1.05, -0.78, 0], 0.14);
    shapes.ball(recipe, cream, [side * 1.28, -1.02, 0], 0.09);
    if (free) {
      const heart = new Group();
      heart.position.set(0, 0, 0.14);
      recipe.add(heart);
      this.makeHeart(heart, 0xe990a5);
    }
    const order = free ? [] : orderFor(round);
    order.forEach((flavor, index) => {
      const picture = new Group();
      picture.position.set((index - (order.length - 1) / 2) * 0.78, 0, 0.13);
      picture.scale.setScalar(0.88);
      recipe.add(picture);
      ingredient(shapes, picture, flavor);
    });
    shapes.bake(recipe);
  }

  private buildCustomer(round: number): void {
    this.clear(this.customer);
    this.friend = new Customer(this.shapes, this.customer, round);
  }

  /** The served friend walks out of the picture with the treat, while the next one comes. */
  sendOff(vessel: IceCreamVessel): void {
    const { customer: root, dessertTop, friend, stage } = this;
    if (this.leaving) stage.remove(this.leaving.root);
    const scoop = dessertTop.clone(false).add(...dessertTop.children);
    dessertTop.parent?.add(scoop);
    const cone = this.cones[vessel].clone();
    stage.root.add(cone);
    for (const part of [cone, scoop]) root.attach(part);
    this.leaving = { root, friend };
    this.customer = stage.worldGroup(...this.layout.customerPosition);
    this.customer.add(this.anchors.get('customer')!);
  }

  /** Moves the leaving friend to the left by `way`. */
  walkOff(time: number, way: number): void {
    if (!this.leaving) return;
    const { root, friend } = this.leaving;
    root.position.x -= way;
    friend.pose(time, true, false, true);
    if (root.position.x > this.doors.left) return;
    this.stage.remove(root);
    this.leaving = undefined;
  }

  poseCustomer(time: number, walking: boolean, reduced: boolean): void {
    this.friend.pose(time, walking, reduced, this.heart.visible);
  }

  refuseTreat(time: number): void {
    this.friend.refuse(time);
  }

  footContacts() {
    return this.friend.footContacts();
  }

  /** Shows a scoop of the flavour in the child's hand, or hides the scooper for null. */
  setHeld(flavor: IceCreamFlavor | null): void {
    this.clear(this.held);
    this.held.visible = flavor !== null;
    if (!flavor) return;
    this.makeScooper(0.5);
    this.treats.scoop(this.held, flavor, [0, HELD_SCOOP.height, 0], HELD_SCOOP.size);
    this.shapes.bake(this.held);
  }

  setHeldMixture(flavors: readonly IceCreamFlavor[]): void {
    this.clear(this.held);
    this.held.visible = true;
    this.makeScooper(0.58);
    this.treats.marbleScoop(this.held, flavors, [0, HELD_MIXTURE.height, 0], HELD_MIXTURE.size);
    this.shapes.bake(this.held);
  }

  /** Shows a topping in the child's hand. */
  setHeldTopping(topping: IceCreamTopping): void {
    this.clear(this.held);
    this.held.visible = true;
    this.held.rotation.set(0, 0, 0);
    this.held.scale.setScalar(this.heldScale);
    this.treats.decorate(this.held, topping);
    this.shapes.bake(this.held);
  }

  private makeScooper(radius: number): void {
    this.held.rotation.set(0, 0, 0);
    this.held.scale.setScalar(this.heldScale);
    this.shapes.rod(this.held, 0xe6e8d4, [0, 0, 0], radius, 0.09);
    this.shapes.ball(this.held, 0xe6e8d4, [radius + 0.08, 0, 0], 0.14, 0.07, 0.1);
    const handle = this.shapes.rod(this.held, 0xd3a774, [radius + 0.62, 0.02, 0], 0.08, 1);
    handle.rotation.z = PI / 2;
    this.shapes.ball(this.held, 0xd3a774, [radius + 1.13, 0.02, 0], 0.1);
  }

  /** From where a scoop flies off the scooper. */
  heldScoop(): ObjectPose {
    return this.onScooper(HELD_SCOOP.height, HELD_SCOOP.size);
  }

  /** The same for the mixture. The scale makes the finished scoop as large as the mixture is there. */
  heldMixture(flavors: number): ObjectPose {
    return this.onScooper(HELD_MIXTURE.height, HELD_MIXTURE.size / marbleSize(flavors));
  }

  private onScooper(height: number, size: number): ObjectPose {
    const { position, scale } = this.held;
    return {
      position: position.clone().setY(position.y + height * scale.y),
      quaternion: new Quaternion(),
      scale: scale.clone().multiplyScalar(size),
    };
  }

  /** From where the mixture flies if it leaves the bowl by itself. */
  mixtureInBowl(): ObjectPose {
    const position = this.anchors.get('bowl')!.getWorldPosition(new Vector3());
    position.y += ABOVE_BOWL;
    return { position, quaternion: new Quaternion(), scale: new Vector3(1, 1, 1) };
  }

  showChoice(
    chosen: IceCreamVessel,
    offered: boolean,
    picked: boolean,
    transferred: boolean,
    time: number,
    reduced: boolean,
  ): void {
    for (const vessel of VESSELS) {
      const ring = this.choiceRings[vessel];
      const current = vessel === chosen;
      ring.visible = offered || (picked && current);
      const pulse = offered && !reduced ? 0.08 * sin(4 * time + (vessel === 'cup' ? PI : 0)) : 0;
      ring.scale.setScalar(1 + pulse);
      ring.material = this.stage.material(offered && !current ? CHOICE.waiting : CHOICE.chosen);
      this.dim(this.cones[vessel], transferred && !current);
    }
  }

  private dim(object: Object3D, on: boolean): void {
    if (Boolean(object.userData.dimmed) === on) return;
    object.userData.dimmed = on;
    object.traverse(part => {
      if (!(part instanceof Mesh) || Array.isArray(part.material)) return;
      part.userData.ownMaterial ??= part.material;
      part.material = on ? this.dimmedCopy(part.userData.ownMaterial) : part.userData.ownMaterial;
    });
  }

  private dimmedCopy(material: MeshStandardMaterial): MeshStandardMaterial {
    let copy = this.dimmed.get(material);
    if (!copy) {
      copy = material.clone();
      const [color, part] = material.vertexColors ? DIM.painted : DIM.plain;
      copy.color.lerp(new Color(color), part);
      this.dimmed.set(material, copy);
    }
    return copy;
  }

  showHint(name: string): void {
    const anchor = this.anchors.get(name);
    if (!anchor) return;
    anchor.getWorldPosition(this.hint.position);
    this.hint.position.y += 0.06;
    this.hintSize = name === 'bowl' ? 1.2 : 0.75;
    this.poseHint(true, 0, true);
  }

  poseHint(shown: boolean, time: number, reduced: boolean): void {
    this.hint.visible = shown;
    this.hint.scale.setScalar(this.hintSize * (reduced ? 1 : 1 + 0.06 * sin(5 * time)));
  }

  /** Where the friend's hand holds the treat. */
  handoffPosition(vessel: IceCreamVessel): Vector3 {
    return new Vector3(this.customer.position.x + 1.45, HAND[vessel], this.layout.customerPosition[2] + 0.95);
  }

  dispose(): void {
    for (const copy of this.dimmed.values()) copy.dispose();
    this.treats.dispose();
    this.shapes.dispose();
  }
}
