// What answers a press: the friends, their shelters, the wand, and the shell that starts a new wave. A thing that
// the reef hides, or that lies under the edge of the screen, does not.

import { type Object3D, Vector3 } from 'three';
import type { BaseActivity } from '../BaseActivity';
import { ControlZones, type Reach } from '../kits/controlZones';
import type { ReefArt } from './diorama';
import { ZoneVisibility } from './ZoneVisibility';

const { max } = Math;
/** In layout pixels. */
const FRAME = { side: 22, top: 66, bottom: 24 };
/** For a friend of full size, in world units. */
const FRIEND = { bubbled: 2.1, bare: 1.7, least: [48, 48] } as const;
const SHELTER = { width: 2.486, height: 2.113, least: [62, 60] } as const;

export const FRIEND_NAMES = [0, 1, 2, 3, 4, 5].map(index => `bubble-${index}`);
/** By the kind that lives there. */
export const SHELTER_NAMES = [0, 1, 2].map(kind => `bubble-home-${kind}`);
export const WAND_NAME = 'bubble-wand';
export const REPLAY_NAME = 'bubbles-replay';

export interface Usable {
  friend(index: number): boolean;
  shelters(): boolean;
  wand(): boolean;
  replay(): boolean;
}

export function reefControls(
  scene: BaseActivity,
  art: ReefArt,
  friends: readonly Object3D[],
  usable: Usable,
): ControlZones {
  const { stage, W, H } = scene;
  const zones = new ControlZones(scene);
  stage.scene.updateMatrixWorld(true);
  const reef = new ZoneVisibility(art.occluders);
  const inSight = (thing: Object3D) => {
    const { x, y } = stage.project(thing);
    const framed = x >= FRAME.side && x <= W - FRAME.side && y >= FRAME.top && y <= H - FRAME.bottom;
    return framed && !reef.occluded(stage.camera, thing.getWorldPosition(new Vector3()));
  };
  const add = (name: string, thing: Object3D, reach: Reach, there: () => boolean) => {
    zones.add(name, thing, reach, { there: () => there() && inSight(thing) });
  };
  const onScreen = (width: number, height: number): Reach => ({
    width: 0,
    height: 0,
    least: [width, height],
  });
  friends.forEach((root, index) => {
    add(FRIEND_NAMES[index], root, friendReach(1, false), () => usable.friend(index));
  });
  art.homes.forEach(({ anchor }, kind) => {
    add(SHELTER_NAMES[kind], anchor, SHELTER, usable.shelters);
  });
  add(WAND_NAME, art.wand.anchor, onScreen(max(56, 0.075 * H), max(74, 0.11 * H)), usable.wand);
  const shell = max(70, 0.09 * H);
  add(REPLAY_NAME, art.replay, onScreen(shell, shell), usable.replay);
  return zones;
}

export function friendReach(scale: number, bubbled: boolean): Reach {
  const size = scale * (bubbled ? FRIEND.bubbled : FRIEND.bare);
  return { width: size, height: size, least: FRIEND.least };
}
