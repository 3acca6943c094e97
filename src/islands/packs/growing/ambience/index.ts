// The orchard games' living backdrop, the places it offers to a rabbit, a snail and a hummingbird, and their visits.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { AmbientDirector, type AmbientOptions } from '../../../../activities/ambient/AmbientDirector';
import { flowerPerch, HummingbirdVisitor } from '../../../../activities/ambient/hummingbird';
import { RabbitVisitor } from '../../../../activities/ambient/rabbit';
import { ambientShapeKit, fuse } from '../../../../activities/ambient/shapeKit';
import { SnailVisitor } from '../../../../activities/ambient/snail';
import { VisitorVoice } from '../../../../activities/guests/VisitorVoice';
import { withoutShadows } from '../../../../world/kit/shapes';
import { ORCHARD_KINDS, type OrchardKind } from '../kinds';
import { type OrchardEntry, type OrchardVisitorKind, placeOf, type VisitorSpots } from '../place';
import { sunlit } from '../scenery/summer';
import { animateOrchard } from './life';
import { ambientBlossoms, ambientBush, ambientPlanter } from './plants';
import { onBothSides, point, rabbitSpot, snailSpot } from './spots';

/** The plants at each game's place, and its visitors. */
export const ORCHARD_AMBIENCE = Object.fromEntries(
  ORCHARD_KINDS.map(kind => [kind, placeOf(kind).entry]),
) as Record<OrchardKind, OrchardEntry>;

interface AmbientLife {
  spots: VisitorSpots;
  visitors: readonly OrchardVisitorKind[];
}

/**
 * Adds plants for the visitors, and brings the scenery to life. Call it when the scenery stands under `root`: things
 * that move are found there by name. `ownPlace` is false for the games that stand on the lane with its fence.
 */
export function orchardAmbience(
  stage: ActivityStage,
  kind: OrchardKind,
  root: Object3D,
  ownPlace: boolean,
  calm = () => false,
): AmbientLife {
  const kit = ambientShapeKit(stage);
  const ambient = kit.group(root);
  ambient.name = 'orchard-ambient';
  const place = placeOf(kind);
  const { bushes, flowers, planters, visitors } = ORCHARD_AMBIENCE[kind];
  const spots: VisitorSpots = { rabbit: [], snail: [], hummingbird: [] };

  for (const { at, sit, y } of bushes) {
    spots.rabbit.push(rabbitSpot(sunlit(ambientBush(kit, ambient, at, y), 'grass').position, sit));
  }
  const beds = kit.group(ambient);
  const heads = flowers.flatMap(({ at: [x, z], y = 0 }, w) =>
    ambientBlossoms(kit, beds, x, y, z, 3 * w, 3, 1.1),
  );
  planters.forEach((planter, w) => {
    const { heads: planted, rim } = ambientPlanter(kit, beds, planter, 5 * w + 1);
    heads.push(...planted);
    const [left, right] = rim;
    spots.snail.push(planter.at[0] < 0 ? snailSpot(left, right) : snailSpot(right, left));
  });
  if (beds.children.length > 0) withoutShadows(fuse(beds));
  spots.hummingbird.push(...heads.map(head => flowerPerch(head)));

  root.updateWorldMatrix(true, true);
  if (!ownPlace) spots.snail.push(...fenceSpots());
  for (const [visitor, more] of Object.entries(place.spots?.(root) ?? {}))
    spots[visitor as OrchardVisitorKind].push(...more);

  const gardens = [...planters, ...flowers].map(({ at }) => at);
  animateOrchard(stage, kit, place, root, ambient, gardens, calm);
  return { spots, visitors };
}

export function orchardVisitors(
  stage: ActivityStage,
  { spots, visitors }: AmbientLife,
  options: AmbientOptions,
): AmbientDirector {
  const kit = ambientShapeKit(stage);
  const voice = new VisitorVoice(options.play);
  const make = {
    rabbit: () => new RabbitVisitor(kit, spots.rabbit, voice, 1.2),
    snail: () => new SnailVisitor(kit, spots.snail, voice, 1.4),
    hummingbird: () => new HummingbirdVisitor(kit, spots.hummingbird, voice, 1.9),
  };
  return new AmbientDirector(
    stage,
    visitors.map(kind => make[kind]()),
    options,
    voice,
  );
}

const fenceSpots = () =>
  onBothSides(s =>
    [0, 1, 2].map(w => {
      const post = (k: number) => point(s * (5 + 0.65 * k), 0.995, 2 - 2 * k);
      const along = (part: number) => post(w).lerp(post(w + 1), part);
      return snailSpot(along(0.12), along(0.88), point(0, -0.24, 0.05));
    }),
  );
