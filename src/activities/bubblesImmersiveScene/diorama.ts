// The reef with its shelters, its wand and its friends. The scene moves the friends and shows what can be used.

import type { Group } from 'three';
import { settings } from '../../core/settings';
import type { ActivityStage } from '../ActivityStage';
import { type FriendArt, makeFriend } from './friends';
import type { ReefLayout } from './layout';
import { makeReef } from './scenery';
import { makeSeabed } from './seabed';
import { makeShelter, type ShelterArt } from './shelters';
import { makeReplayShell, makeWand, type WandArt, wandStand } from './wand';
import { Drifters, lightShafts, lightWater, Shoal } from './water';

const { sin } = Math;

export class ReefArt {
  /** What can hide a thing from the child. */
  readonly occluders: Group[];
  readonly homes: ShelterArt[];
  readonly wand: WandArt;
  readonly replay: Group;
  private readonly kelp: Group[];
  private readonly moveLight: (time: number) => void;
  private readonly drifters: Drifters;
  private readonly shoal: Shoal;

  constructor(
    private readonly stage: ActivityStage,
    layout: ReefLayout,
  ) {
    lightWater(stage);
    this.moveLight = makeSeabed(stage);
    const { occluders, kelp } = makeReef(stage, layout);
    this.kelp = kelp;
    lightShafts(stage);
    this.drifters = new Drifters(stage);
    this.shoal = new Shoal(stage);
    this.homes = layout.homes.map((spot, kind) => makeShelter(stage, spot, kind));
    this.occluders = [...occluders, ...this.homes.map(({ root }) => root)];
    this.wand = makeWand(stage, layout.wand);
    wandStand(stage, stage.root, layout.wand);
    this.replay = makeReplayShell(stage, layout.wand);
    stage.animate(time => settings.reducedMotion || this.animate(time));
  }

  creature(kind: number): FriendArt {
    return makeFriend(this.stage, kind);
  }

  private animate(time: number): void {
    this.kelp.forEach((plant, index) => {
      plant.rotation.z = 0.035 * sin(0.6 * time + index);
    });
    this.moveLight(time);
    this.drifters.rise(time);
    this.shoal.swim(time);
  }
}
