// The models of the pieces: each is made once, as few meshes, and copied. So a game can build all its pieces anew after
// every move.

import { Box3, Mesh, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { onePiece } from '../../../activities/kits/mergeScenery';
import { withoutShadows } from '../../../world/kit/shapes';
import { createSkyKit, type SkyModel } from './kit';

/** What moves on a model by itself. */
const MOVING = ['sky-eye', 'envelope', 'garden-pinwheel'];

export interface PieceModel {
  /** A copy of its own; its points are shared. */
  model: Object3D;
  /** In the model's own measure. */
  box: Box3;
}

export class PieceModels {
  private readonly kit = createSkyKit();
  private readonly made = new Map<string, PieceModel>();

  constructor(private readonly stage: ActivityStage) {}

  /** With several colours the model's balls wear them in turn. */
  take(kind: SkyModel, colours: readonly number[], variant: number): PieceModel {
    const key = [kind, variant, ...colours].join();
    let made = this.made.get(key);
    if (!made) {
      made = this.make(kind, colours, variant);
      this.made.set(key, made);
    }
    return { model: made.model.clone(), box: made.box };
  }

  private make(kind: SkyModel, colours: readonly number[], variant: number): PieceModel {
    const last = colours[colours.length - 1];
    const model = this.kit.model(kind, last, variant);
    if (colours.length > 1) this.stripe(model, colours, last);
    const box = new Box3().setFromObject(model);
    onePiece(this.stage, model, MOVING);
    model.traverse(part => {
      if (part.name === 'sky-eye') withoutShadows(part);
    });
    return { model, box };
  }

  private stripe(model: Object3D, colours: readonly number[], last: number): void {
    const plain = this.kit.material(last);
    let next = 0;
    model.traverse(part => {
      if (!(part instanceof Mesh) || part.material !== plain) return;
      if (part.geometry.type !== 'SphereGeometry') return;
      part.material = this.kit.material(colours[next % colours.length]);
      next++;
    });
  }
}
