// Marks on the work: up to six rings around the things to touch next, a brighter ring around the right thing after a
// mistake, and sparkles where a move was right.

import type { Scene } from 'phaser';
import { MeshBasicMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { PointingRing } from '../../workshop/PointingRing';
import type { MakerInput } from './workbench';

const MOST_RINGS = 6;
const UNDER_THE_BRIGHTER = 20;
const BEAT = { size: 0.08, speed: 5.5, calmOpacity: 0.85, opacity: 0.72, glow: 0.23 };
const MEANT_BEAT = { size: 0.12, ms: 120 };
const PUFF = { dots: 8, reach: 34, ms: 380, colours: [0xfff6d8, 0xffe7a1] };

export class MakerRings {
  private readonly glow = ringMaterial(0xffcc4d);
  private readonly cueRings: readonly PointingRing[];
  private readonly pulse: PointingRing;

  constructor(stage: ActivityStage) {
    this.cueRings = Array.from({ length: MOST_RINGS }, () =>
      new PointingRing(stage, 0.065, this.glow, UNDER_THE_BRIGHTER).named('maker-next-step-cue'),
    );
    this.pulse = new PointingRing(stage, 0.06, ringMaterial(0xffd56b));
  }

  /** The time is in seconds. */
  updateCue(inputs: readonly MakerInput[], time: number, calm: boolean): void {
    const beat = Math.sin(BEAT.speed * time);
    this.glow.opacity = calm ? BEAT.calmOpacity : BEAT.opacity + BEAT.glow * beat;
    const size = 1.15 * (calm ? 1 : 1 + BEAT.size * beat);
    this.cueRings.forEach((ring, i) => {
      const input = inputs[i];
      ring.show(input && focusOf(input), input && size * input.radius);
    });
  }

  /** The time is in ms. */
  updatePulse(input: MakerInput | undefined, now: number, calm: boolean): void {
    const beat = calm ? 1 : 1 + MEANT_BEAT.size * Math.sin(now / MEANT_BEAT.ms);
    // The radius of a loose piece is that in its tray. Any other radius grows with the thing.
    const isPiece = input?.means.type === 'pick';
    const scale = input && !isPiece ? input.object.getWorldScale(new Vector3()).x : 1;
    this.pulse.show(input && focusOf(input), input && 1.25 * beat * scale * input.radius);
  }
}

/** The part of a thing that a ring surrounds: of a wheel, only the part that turns. */
const focusOf = ({ feel, object }: MakerInput): Object3D => (feel?.way === 'turn' ? feel.hub : object);

const ringMaterial = (color: number) =>
  new MeshBasicMaterial({ color, transparent: true, opacity: 0.9, depthTest: false, depthWrite: false });

/** A puff of sparkles at a point, in layout pixels. */
export function poof({ add, tweens }: Scene, x: number, y: number): void {
  for (let i = 0; i < PUFF.dots; i++) {
    const angle = (2 * Math.PI * i) / PUFF.dots + 0.3;
    const dot = add.circle(x, y, 3 + (i % 3), PUFF.colours[i % 2]).setDepth(5);
    tweens.add({
      targets: dot,
      x: x + PUFF.reach * Math.cos(angle),
      y: y + PUFF.reach * Math.sin(angle),
      alpha: 0,
      scale: 0.3,
      duration: PUFF.ms,
      ease: 'Quad.easeOut',
      onComplete: () => dot.destroy(),
    });
  }
}
