// A firefly: it looks at the child, and its wings have the shape of its flower's petals.

import { type Group, type Mesh, MeshBasicMaterial, MeshStandardMaterial, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring, tubeAlong } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';
import { glow } from './glow';
import { bakePetals, FIREFLY_COLORS, petal, petalMaterial } from './kinds';

const BODY = 0xc08b52;
const HEAD = 0xe3a95f;
const EYE = 0xffefca;
const PUPIL = 0x263648;
const ANTENNA = 0x8b7951;
const CHEEK = 0xd98d78;
/** How bright a firefly's glow is. A small one needs less, since it sits in front of a lit lantern. */
const GLOW = { large: 0.75, small: 0.3 };

export interface FireflyArt {
  root: Group;
  /** One for each side. */
  wings: readonly Group[];
  /** Its place at rest. */
  base: Vector3;
  /** Its size at rest. */
  size: number;
  kind: number;
  /** Visible while the firefly is chosen. */
  ring: Mesh;
}

export function fly(stage: ActivityStage, kind: number, size: number, base: Point): FireflyArt {
  const root = stage.faceCamera(stage.worldGroup(...base));
  root.scale.setScalar(size);
  const colour = FIREFLY_COLORS[kind];
  const wings = SIDES.map(side => wing(stage, root, kind, side));

  const body = addGroup(root);
  ball(stage, body, BODY, [0, 0.1, -0.04], 0.15, 0.2, 0.15);
  const tail = ball(stage, body, colour, [0, -0.13, 0.03], 0.27, 0.3, 0.25);
  tail.material = new MeshStandardMaterial({ color: colour, emissive: colour, emissiveIntensity: 0.45 });
  face(stage, addGroup(body, 0, 0.13, 0), size < 1);
  for (const side of SIDES) {
    const tip: Point = [0.25 * side, 0.84, 0.16];
    tubeAlong(stage, body, ANTENNA, [[0.1 * side, 0.63, 0.12], [0.13 * side, 0.77, 0.15], tip], 0.022, 6, 5);
    ball(stage, body, colour, tip, 0.065);
  }
  // The body glows a little, as if its own tail lit it.
  mergeStaticMeshes(stage, body, [], paintedGlow(stage, 0x35291f));
  withoutShadows(root);

  const chosen = ring(stage, root, 0xffe8af, [0, 0, 0], 0.88, 0.035);
  chosen.rotation.x = 0;
  chosen.material = new MeshBasicMaterial({ color: 0xffe8af, transparent: true, opacity: 0.8 });
  chosen.castShadow = chosen.visible = false;
  glow(root, colour, 1.8, size < 1 ? GLOW.small : GLOW.large, size < 1 ? undefined : 1.2).position.set(
    0,
    -0.2,
    -0.25,
  );
  return { root, wings, base: new Vector3(...base), size, kind, ring: chosen };
}

function wing(stage: ActivityStage, root: Group, kind: number, side: number): Group {
  const wing = addGroup(root, 0.06 * side, 0.13, -0.08);
  petal(stage, wing, kind, -0.95 * side, 0.63);
  if (kind === 2) petal(stage, wing, kind, -1.65 * side, 0.37).position.y = -0.1;
  bakePetals(stage, wing, petalMaterial(stage, kind, 0.16));
  return wing;
}

/** The face of a small firefly, `far` away, has fewer parts. */
function face(stage: ActivityStage, body: Group, far: boolean): void {
  ball(stage, body, HEAD, [0, 0.27, 0.1], 0.34, 0.3, 0.29, { far });
  for (const side of SIDES) {
    ball(stage, body, EYE, [0.14 * side, 0.28, 0.33], 0.115, 0.13, 0.07, { far });
    ball(stage, body, PUPIL, [0.13 * side, 0.27, 0.385], 0.07, 0.085, 0.03, { far });
    if (far) continue;
    ball(stage, body, 0xffffff, [0.13 * side + 0.025, 0.305, 0.41], 0.022);
    ball(stage, body, CHEEK, [0.235 * side, 0.16, 0.31], 0.05, 0.035, 0.03);
  }
  if (far) return;
  const smile: Point[] = [
    [-0.06, 0.135, 0.365],
    [0, 0.105, 0.37],
    [0.06, 0.135, 0.365],
  ];
  tubeAlong(stage, body, PUPIL, smile, 0.016, 5, 5);
}
