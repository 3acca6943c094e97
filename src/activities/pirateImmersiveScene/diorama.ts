// The deck of a pirate ship before a calm sea: all that stands there, and the pieces that the scene moves.

import { Box3, Fog, type Group, Mesh, type Object3D, type Vector3Like } from 'three';
import { type ActivityStage, WARM_SHADE } from '../ActivityStage';
import { mergeAround, mergeStaticMeshes } from '../kits/mergeScenery';
import { makeAmmoRack } from './ammoRack';
import { aimCannon, type Cannon, makeCannon } from './cannon';
import { type Chest, LID_OPEN, makeChest } from './chest';
import { type ObstacleBounds, sweepObstacleBounds } from './clearance';
import { makeDeck } from './deck';
import { type Beacon, makeBeacon, makeHorizon, makeSea } from './sea';
import { type Blocker, boatBlocker } from './sight';

const FOG = { colour: 0xb2dfe2, near: 82, far: 180 };
const LID_SPEED = 9;
/**
 * Where the things on deck stand on phones, which see the ship from farther away, and on other screens. On tablets slimmer
 * than `whole` they move in with the edges of the picture.
 */
const PHONE = { slimmerThan: 0.65, rack: -1.57, chest: 1.7 };
const OTHERS = { rack: -2.25, chest: 2.4, whole: 0.75, moveIn: 4 };

function placesOnDeck(aspect: number): Record<'rack' | 'chest', number> {
  if (aspect < PHONE.slimmerThan) return PHONE;
  const inwards = OTHERS.moveIn * Math.max(0, OTHERS.whole - aspect);
  return { rack: OTHERS.rack + inwards, chest: OTHERS.chest - inwards };
}

export class PirateDeckArt {
  readonly ship: Group;
  readonly waves: Group;
  readonly beacon: Beacon;
  readonly cannon: Cannon;
  readonly chest: Chest;
  readonly ammoRack: Group;
  /** The balls in the rack, in the order in which they are fired. */
  readonly ammo: Mesh[];
  /** What a flying ball could touch. */
  readonly obstacles: ObstacleBounds[];
  /** What hides boats and gulls; the cannon comes first. */
  readonly occluders: Blocker[];
  private lidGoal = 0;

  constructor(stage: ActivityStage) {
    stage.scene.fog = new Fog(FOG.colour, FOG.near, FOG.far);
    stage.skyLight.groundColor.set(WARM_SHADE);
    this.waves = makeSea(stage);
    makeHorizon(stage);
    this.beacon = makeBeacon(stage);
    const places = placesOnDeck(stage.W / stage.H);
    this.ship = stage.worldGroup();
    const bow = makeDeck(stage, this.ship);
    const { root: rack, balls } = makeAmmoRack(stage, this.ship, places.rack);
    this.ammoRack = rack;
    this.ammo = balls;
    this.chest = makeChest(stage, this.ship, places.chest);
    // What could be in a ball's way is measured where it stands.
    this.ship.updateWorldMatrix(true, true);
    this.obstacles = sweepObstacleBounds(this.partsOnDeck(), this.chest.lid);
    this.cannon = makeCannon(stage, this.ship);
    this.occluders = [
      boatBlocker(this.cannon.root),
      { bounds: new Box3().setFromObject(this.chest.root) },
      ...bow.map(bounds => ({ bounds })),
    ];
    const { root, lid, coins } = this.chest;
    mergeAround(stage, root, [lid, ...coins]);
    mergeAround(stage, rack, balls);
    mergeStaticMeshes(stage, this.ship, [root, rack, this.cannon.root]);
  }

  /** Every mesh, but each coin as a whole, since it comes and goes. */
  private partsOnDeck(): Object3D[] {
    const parts: Object3D[] = [];
    const collect = (parent: Object3D): void => {
      for (const part of parent.children) {
        if (part instanceof Mesh || this.chest.coins.includes(part as Group)) parts.push(part);
        else collect(part);
      }
    };
    collect(this.ship);
    return parts;
  }

  orientCannon(point: Vector3Like, arc: number): void {
    aimCannon(this.cannon, point, arc);
    this.occluders[0] = boatBlocker(this.cannon.root);
  }

  syncAmmo(fired: number): void {
    this.ammo.forEach((ball, id) => {
      ball.visible = id >= fired;
    });
  }

  /** The lid is also `open` while the first coin is still on its way. */
  syncTreasure(coins: number, open: boolean): void {
    this.chest.coins.forEach((coin, index) => {
      coin.visible = index < coins;
    });
    this.lidGoal = open ? LID_OPEN : 0;
  }

  /** Moves the lid towards its goal. */
  advance(step: number): void {
    const { rotation } = this.chest.lid;
    rotation.x += (this.lidGoal - rotation.x) * Math.min(1, LID_SPEED * step);
  }
}
