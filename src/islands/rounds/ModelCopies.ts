// Makes each model of a game only once, merged into few meshes, and hands out copies. So a game can build its things
// anew after every move.

import { Box3, type Object3D } from 'three';
import type { ActivityStage } from '../../activities/ActivityStage';
import { mergeAround } from '../../activities/kits/mergeScenery';
import { objectsNamed } from '../../world/kit/objectsNamed';
import { withoutShadows } from '../../world/kit/shapes';

export interface ModelCopy {
  /** A copy that shares its geometry with all others. */
  model: Object3D;
  /** The model's bounds in its own space. */
  box: Box3;
}

export class ModelCopies {
  private readonly made = new Map<string, ModelCopy>();

  /** `eyes` and `moving` are the names of the parts that move by themselves, and are not merged. */
  constructor(
    private readonly stage: ActivityStage,
    private readonly eyes: string,
    private readonly moving: readonly string[] = [],
  ) {}

  /** `make` is only called for a look that is new. */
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
