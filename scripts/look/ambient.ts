// Shows the orchard's visitors, from an activity's camera.
// &show=rabbit, snail or hummingbird: one visit, with a row for each phase and a column for each moment
// &show=harvest or another orchard game: its backdrop, with every visitor at one of its places
// More: &time=3 &calm &near=2

import { Vector3 } from 'three';
import { ActivityStage } from '../../src/activities/ActivityStage';
import type { AmbientSpot, AmbientVisitor, VisitorPhase } from '../../src/activities/ambient/AmbientVisitor';
import { buildBird, buildButterfly } from '../../src/activities/ambient/flyers';
import { HummingbirdVisitor } from '../../src/activities/ambient/hummingbird';
import { RabbitVisitor } from '../../src/activities/ambient/rabbit';
import { ambientShapeKit, type ShapeKit } from '../../src/activities/ambient/shapeKit';
import { SnailVisitor } from '../../src/activities/ambient/snail';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { ORCHARD_AMBIENCE, orchardAmbience, orchardVisitors } from '../../src/islands/packs/growing/ambience';
import { snailSpot } from '../../src/islands/packs/growing/ambience/spots';
import { keepPicture } from './keepPicture';

const FRAME = 1 / 60;
const query = new URLSearchParams(location.search);
const show = query.get('show') ?? 'rabbit';
const calm = query.has('calm');
const near = Number(query.get('near') ?? 1);

const stage = new ActivityStage(innerWidth, innerHeight, document.body, 0xc5e3df, () => false);
const voice = new VisitorVoice(() => undefined);
stage.setPerspective({
  fov: 48 / near,
  position: [0, 5.4, 14.2],
  target: [Number(query.get('x') ?? 0), Number(query.get('y') ?? 2), -1],
  shadowSpan: 18,
});
stage.box(stage.root, 0xa9c48a, 0, -0.25, -10, 160, 0.5, 160, 0);

/** The moments to show of each phase, in seconds from its start. */
const MOMENTS: Record<string, Partial<Record<VisitorPhase, number[]>>> = {
  rabbit: {
    arrive: [0.1, 0.2, 0.5, 0.7],
    stay: [0.5, 2.5, 4, 8],
    react: [0.5, 1, 1.8, 2.9],
    leave: [0.1, 0.2, 0.5, 0.7],
  },
  snail: {
    arrive: [0.3, 0.6, 1, 1.4],
    stay: [1, 6, 10, 14],
    react: [0.15, 1, 2.2, 5],
    leave: [1, 5, 6.5, 7.2],
  },
  hummingbird: {
    arrive: [0.3, 0.6, 0.85, 1.05],
    stay: [0.1, 0.7, 1.5, 3],
    react: [0.2, 0.4, 0.6, 1.1],
    leave: [0.1, 0.25, 0.4, 0.5],
  },
};

function visitorAt(kit: ShapeKit, x: number, y: number, z: number): AmbientVisitor {
  const at = new Vector3(x, y, z);
  if (show === 'snail') return new SnailVisitor(kit, [snailSpot(at, new Vector3(x + 1.2, y, z))], voice, 1.4);
  const from = new Vector3(x - 1, y, z - 1);
  const spot: AmbientSpot = { at, from, side: 1, heading: -0.9 };
  if (show === 'rabbit') return new RabbitVisitor(kit, [spot], voice, 1.2);
  return new HummingbirdVisitor(
    kit,
    [{ ...spot, from: new Vector3(x - 2, y + 1, z), heading: 0.4 }],
    voice,
    1.9,
  );
}

function run(visitor: AmbientVisitor, seconds: number): void {
  for (let time = 0; time < seconds; time += FRAME) visitor.step(FRAME, calm);
}

function playTo(visitor: AmbientVisitor, phase: string, seconds: number): void {
  visitor.begin(visitor.spots[0], calm);
  if (phase !== 'arrive') run(visitor, 2);
  if (phase === 'react') visitor.tap(calm);
  if (phase === 'leave') visitor.leave(calm);
  run(visitor, phase === 'stay' ? Math.max(0, seconds - 1) : seconds);
}

if (show in ORCHARD_AMBIENCE) {
  const kind = show as keyof typeof ORCHARD_AMBIENCE;
  const life = orchardAmbience(
    stage,
    kind,
    stage.root,
    !['harvest', 'pollinate', 'cider'].includes(kind),
    () => calm,
  );
  const director = orchardVisitors(stage, life, {
    taken: () => [],
    paused: () => true,
    calm: () => calm,
    play: () => undefined,
  });
  for (const visitor of director.visitors) {
    const usable = director.diagnose(visitor.kind).map(place => place.usable);
    const spot = visitor.spots[usable.indexOf(true)];
    if (spot) visitor.begin(spot, calm);
    run(visitor, 4);
    console.log(visitor.kind, usable.filter(Boolean).length, 'free places');
  }
} else {
  const kit = ambientShapeKit(stage);
  Object.entries(MOMENTS[show] ?? {}).forEach(([phase, moments], row) => {
    moments.forEach((seconds, column) => {
      const flying = show === 'hummingbird' ? 1 : 0;
      const visitor = visitorAt(kit, -6 + 3.6 * column, flying, 4 - 3.2 * row);
      stage.root.add(visitor.object);
      playTo(visitor, phase, seconds);
    });
  });
  if (show === 'flyers') {
    buildBird(kit, stage.root, 3).group.position.set(-2, 2, 4);
    buildButterfly(kit, stage.root, 0xb9d6f2, 6).group.position.set(2, 2, 4);
  }
}

stage.elapsed = Number(query.get('time') ?? 3);
stage.render(50);
keepPicture(stage, show);
stage.dispose();
