// The row of stars over the deck: one for each round that the sticker takes. The earned ones glow.

import { type Group, MeshStandardMaterial, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import type { Point } from '../../../world/kit/drawn';
import { withoutShadows } from '../../../world/kit/shapes';
import { createSkyKit } from './kit';

const APART = 0.9;
const SIZE = 0.72;
const COLOURS = { won: 0xffd377, open: 0xc7c5c8, cloud: 0x8fbbdc };
const GLOW = { emissive: 0xffb52e, emissiveIntensity: 0.7 };

export class StarRow {
  readonly row: Group;
  private readonly won: Object3D;
  private readonly open: Object3D;

  constructor(
    private readonly stage: ActivityStage,
    place: Point,
    private readonly goal: number,
  ) {
    this.row = stage.worldGroup(...place);
    this.hangCloud(stage.worldGroup(...place));
    this.won = this.star(COLOURS.won, new MeshStandardMaterial({ vertexColors: true, ...GLOW }));
    this.open = this.star(COLOURS.open);
  }

  /** A cloud behind the stars, so that those still to be earned can be seen, too. */
  private hangCloud(cloud: Group): void {
    const kit = createSkyKit();
    kit.cloud(cloud, COLOURS.cloud);
    cloud.position.z -= 0.45;
    cloud.scale.set(0.75 + 0.42 * this.goal, 1.25, 0.5);
    mergeStaticMeshes(this.stage, withoutShadows(cloud));
  }

  private star(colour: number, material?: MeshStandardMaterial): Object3D {
    const star = createSkyKit().model('star', colour);
    mergeStaticMeshes(this.stage, star, [], material);
    star.scale.setScalar(SIZE);
    return withoutShadows(star);
  }

  paintProgress(earned: number): void {
    for (const star of [...this.row.children]) this.stage.remove(star);
    for (let i = 0; i < this.goal; i++) {
      const star = (i < earned ? this.won : this.open).clone();
      star.position.x = (i - (this.goal - 1) / 2) * APART;
      this.row.add(star);
    }
  }

  /** The star that was earned last. */
  newest(earned: number): Object3D {
    return this.row.children[Math.min(earned, this.goal) - 1] ?? this.row;
  }
}
