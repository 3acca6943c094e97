// The reef with its shelters, its wand and its friends. The scene moves the friends and shows what can be used.

import type { Group } from 'three';
import { settings } from '../../core/settings';
import { WaveLight } from '../../world/kit/WaveLight';
import type { ActivityStage } from '../ActivityStage';
import { type FriendArt, makeFriend } from './friends';
import type { ReefLayout } from './layout';
import { makeReef } from './scenery';
import { makeShelter, type ShelterArt } from './shelters';
import { makeReplayShell, makeWand, type WandArt, wandStand } from './wand';
import { Drifters, lightShafts, lightWater, Shoal } from './water';

const { sin } = Math;
/** How long a shelter shows that a friend lives elsewhere. */
const REFUSAL_MS = 900;
const GLOW = { refusing: 0.9, possible: 0.35 };

export class ReefArt {
  readonly homes: ShelterArt[];
  readonly wand: WandArt;
  readonly replay: Group;
  private readonly kelp: Group[];
  private readonly light = new WaveLight();
  private readonly drifters: Drifters;
  private readonly shoal: Shoal;

  constructor(
    private readonly stage: ActivityStage,
    layout: ReefLayout,
  ) {
    lightWater(stage);
    this.kelp = makeReef(stage, layout, this.light);
    lightShafts(stage);
    this.drifters = new Drifters(stage);
    this.shoal = new Shoal(stage);
    this.homes = layout.homes.map((spot, kind) => makeShelter(stage, spot, kind));
    this.wand = makeWand(stage, layout.wand);
    wandStand(stage, stage.root, layout.wand);
    this.replay = makeReplayShell(stage, layout.wand);
    stage.animate(time => settings.reducedMotion || this.animate(time));
  }

  creature(kind: number): FriendArt {
    return makeFriend(this.stage, kind);
  }

  /** A shelter that has just refused a friend rocks its sign; all glow while a friend looks for its home. */
  showShelter(kind: number, refusedForMs: number, possible: boolean): void {
    const { sign, glow } = this.homes[kind];
    const refusing = refusedForMs < REFUSAL_MS;
    sign.rotation.z = refusing && !settings.reducedMotion ? 0.12 * sin(refusedForMs / 65) : 0;
    glow.visible = refusing || possible;
    glow.material.opacity = refusing ? GLOW.refusing : GLOW.possible;
  }

  /** Shows the wand or, on a won reef, the shell in its place. */
  showWand(won: boolean, wanted: boolean, armed: boolean): void {
    const { root, glow } = this.wand;
    root.visible = !won;
    this.replay.visible = won;
    glow.visible = wanted;
    const pulse = armed && !settings.reducedMotion ? 0.055 * sin(3 * this.stage.elapsed) : 0;
    glow.scale.setScalar(1 + pulse);
  }

  private animate(time: number): void {
    this.kelp.forEach((plant, index) => {
      plant.rotation.z = 0.035 * sin(0.6 * time + index);
    });
    this.light.wander(time);
    this.drifters.rise(time);
    this.shoal.swim(time);
  }
}
