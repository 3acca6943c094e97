// Models that a game needs again and again: each is made once, as few meshes, and copied. So a game can build its
// things anew after every move.

import { Box3, type Object3D } from 'three';
import type { ActivityStage } from '../../activities/ActivityStage';
import { mergeAround } from '../../activities/kits/mergeScenery';
import { objectsNamed } from '../../world/kit/objectsNamed';
import { withoutShadows } from '../../world/kit/shapes';

export interface ModelCopy {
  /** Its points are shared. */
  model: Object3D;
  /** In the model's own measure. */
  box: Box3;
}

export class ModelCopies {
  private readonly made = new Map<string, ModelCopy>();

  /** `eyes` move on a model by themselves, and perhaps other parts, by their names. */
  constructor(
    private readonly stage: ActivityStage,
    private readonly eyes: string,
    private readonly moving: readonly string[] = [],
  ) {}

  /** Models of the same look are made but once. */
  take(look: string, make: () => Object3D): ModelCopy {
    const { model, box } = this.made.get(look) ?? this.keep(look, make());
    return { model: model.clone(), box };
  }

  private keep(look: string, model: Object3D): ModelCopy {
    const made = { model, box: new Box3().setFromObject(model) };
    mergeAround(this.stage, model, objectsNamed(model, this.eyes, ...this.moving));
    model.traverse(part => {
      if (part.name === this.eyes) withoutShadows(part);
    });
    this.made.set(look, made);
    return made;
  }
}
