// The models of a sky game's pieces.

import { Mesh, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ModelCopies, type ModelCopy } from '../../rounds/ModelCopies';
import { createSkyKit, type SkyModel } from './kit';

/** The names of the parts that move by themselves, besides the eyes. */
const MOVING = ['envelope', 'garden-pinwheel'];

export class PieceModels {
  private readonly kit = createSkyKit();
  private readonly copies: ModelCopies;

  constructor(stage: ActivityStage) {
    this.copies = new ModelCopies(stage, 'sky-eye', MOVING);
  }

  /** With several colours, the model's balls are painted in them in turn. */
  take(kind: SkyModel, colours: readonly number[], variant: number): ModelCopy {
    const last = colours[colours.length - 1];
    return this.copies.take([kind, variant, ...colours].join(), () => {
      const model = this.kit.model(kind, last, variant);
      if (colours.length > 1) this.blend(model, colours, last);
      return model;
    });
  }

  private blend(model: Object3D, colours: readonly number[], last: number): void {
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
