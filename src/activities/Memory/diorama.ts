// The palace with its board: the shells, the friends in them and on the balconies, and the controls. The scene poses
// them from the state of the game.

import { Box3, Fog, type Group, Vector3 } from 'three';
import { allNamed } from '../../world/kit/objectsNamed';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround } from '../kits/mergeScenery';
import { type PalaceControl, replayShell, sizeChoices } from './controls';
import { courtyard } from './courtyard';
import { seaFriend } from './friends';
import type { BoardLayout } from './layout';
import { BALCONIES, balconies, palace } from './palace';
import { FRIEND_SIZE, OPEN_LID, palaceShell, SEAT, SEAT_TILT, type ShellModel } from './shell';

const FOG = { colour: 0x397e92, near: 28, far: 84 };
const EXPOSURE = 0.98;
/** Daylight that has come down through the water. A yellow sun would turn sand and tiles to olive. */
const LIGHT = { sky: 0xe0f0ff, ground: 0xe8b8cc, strength: 1.75, sun: 0xfff0ea, sunStrength: 2.5 };
const HOME = { size: 1.05, tilt: 0.15, x: [-4.65, -3.55, -2.45, 2.45, 3.55, 4.65] };
const SWIM = { lift: 1.65, lean: 0.4 };
const FISH = 0;

export class PalaceArt {
  shells: readonly ShellModel[] = [];
  readonly controls: PalaceControl[];
  readonly replay: PalaceControl;
  /** A copy of each card's friend, for its balcony. */
  homeFriends: readonly Group[] = [];
  readonly homePositions = HOME.x.map(x => new Vector3(x, BALCONIES[0].floor, BALCONIES[0].z));
  /** How far each balcony friend is raised, so that its feet stand on the floor. */
  homeFootOffsets: readonly number[] = [];
  readonly balconies: Group[];
  readonly architecture: Group;

  constructor(
    readonly stage: ActivityStage,
    bottomInset = 0,
  ) {
    lightSea(stage);
    courtyard(stage);
    this.architecture = palace(stage);
    this.balconies = balconies(stage);
    for (const building of [this.architecture, ...this.balconies])
      mergeAround(stage, building, allNamed(building));
    this.controls = sizeChoices(stage, bottomInset);
    this.replay = replayShell(stage, bottomInset);
  }

  /** Lays out new shells with their friends, in place of the last ones. */
  deal({ positions, size }: BoardLayout, deck: readonly number[]): void {
    const { stage } = this;
    const last = [...this.shells.map(({ root }) => root), ...this.homeFriends];
    this.shells = deck.map((kind, index) => {
      const shell = palaceShell(stage, stage.root, kind, size);
      shell.root.position.set(...positions[index]);
      shell.root.userData.card = index;
      return shell;
    });
    this.homeFriends = deck.map(kind => {
      // So small and far away that nobody sees a shadow. Those of twelve friends were too much for one frame.
      const friend = withoutShadows(seaFriend(stage, stage.root, kind, HOME.size));
      friend.rotation.x = -HOME.tilt;
      friend.visible = false;
      return friend;
    });
    this.homeFootOffsets = this.homeFriends.map(friend => -new Box3().setFromObject(friend, true).min.y);
    for (const { selection, count } of this.controls) selection.visible = 2 * count === deck.length;
    // Last, so that what the new ones share with them stays in the graphics memory.
    for (const thing of last) stage.remove(thing);
  }

  /** Pairs take the places in the order they are found; the second friend stands on the balcony above. */
  homePosition(card: number, matched: readonly number[]): Vector3 {
    const order = matched.indexOf(card);
    const [lower, upper] = BALCONIES;
    const position = this.homePositions[Math.floor(order / 2)].clone();
    position.y += this.homeFootOffsets[card];
    if (order % 2 === 1) position.add(new Vector3(0, upper.floor - lower.floor, upper.z - lower.z));
    return position;
  }

  /**
   * Opens a shell by `openness`, from 0 to 1, and seats its friend in it. `peek` lifts the lid by so many radians more.
   */
  poseShell(card: number, openness: number, peek: number, visible: boolean): void {
    const { lid, friend } = this.shells[card];
    lid.rotation.x = -OPEN_LID * openness - peek;
    friend.visible = visible;
    friend.position.copy(SEAT);
    friend.rotation.set(-SEAT_TILT, 0, 0);
    friend.scale.setScalar(1);
  }

  /** Poses a friend on its way from its shell to its balcony; `part` tells how far it has come, from 0 to 1. */
  swimFriend(card: number, balcony: Vector3, part: number, kind: number): void {
    const { root, friend, scale } = this.shells[card];
    const start = root.localToWorld(SEAT.clone());
    const way = balcony.clone().sub(start);
    const arc = Math.sin(Math.PI * part);
    const position = start.addScaledVector(way, part);
    position.y += SWIM.lift * arc;
    friend.position.copy(root.worldToLocal(position));
    friend.scale.setScalar(1 + part * (HOME.size / (FRIEND_SIZE * scale) - 1));
    const turn = kind === FISH ? Math.atan2(-way.z, way.x) : SWIM.lean * Math.sign(way.x);
    friend.rotation.set(-SEAT_TILT + part * (SEAT_TILT - HOME.tilt), arc * turn, 0);
  }
}

function lightSea({ scene, renderer, skyLight, sun }: ActivityStage): void {
  scene.fog = new Fog(FOG.colour, FOG.near, FOG.far);
  renderer.toneMappingExposure = EXPOSURE;
  skyLight.color.set(LIGHT.sky);
  skyLight.groundColor.set(LIGHT.ground);
  skyLight.intensity = LIGHT.strength;
  sun.color.set(LIGHT.sun);
  sun.intensity = LIGHT.sunStrength;
}
