// Shows the animals that visit the core activities, and the small life around them, from an activity's camera.
// &show=frog or another animal: one visit, with a row for each phase and a column for each moment
// &show=ambience: all small life, such as butterflies
// More: &calm &time=3 &near=2 &x=0 &y=1 &z=2 &swim &wall

import { ActivityStage } from '../../src/activities/ActivityStage';
import { type AmbientPiece, AmbientSet } from '../../src/activities/critters/ambience';
import { CRITTERS, type CritterKind, type CritterSpot } from '../../src/activities/critters/kinds';
import { BirdFlock } from '../../src/activities/critters/life/birds';
import { ButterflyGroup } from '../../src/activities/critters/life/butterflies';
import { FishSchool, LeapingFish } from '../../src/activities/critters/life/fish';
import { Jellyfish } from '../../src/activities/critters/life/jellyfish';
import { FloatingMotes } from '../../src/activities/critters/life/motes';
import { Sailboat } from '../../src/activities/critters/life/sailboat';
import { SmokePuffs } from '../../src/activities/critters/life/smoke';
import { StarrySky } from '../../src/activities/critters/life/stars';
import { SplashRing } from '../../src/activities/critters/SplashRing';
import type { Phase } from '../../src/activities/guests/Guest';
import { TimedGuest } from '../../src/activities/guests/TimedGuest';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { settings } from '../../src/core/settings';
import { keepPicture } from './keepPicture';

const FRAME = 1 / 60;
const CELL = { width: 3.4, depth: 4.2 };

const query = new URLSearchParams(location.search);
const show = query.get('show') ?? 'frog';
const calm = query.has('calm');
const number = (name: string, usual: number) => Number(query.get(name) ?? usual);
const at = (x: number, y: number, z: number) => ({ x, y, z });

settings.volume = 0;
const stage = new ActivityStage(innerWidth, innerHeight, document.body, 0xc5e3df, () => false);
stage.setPerspective({
  fov: 38 / number('near', 1),
  position: [0, 16, 24],
  target: [number('x', 0), number('y', 0), number('z', 1.5)],
  shadowSpan: 14,
});

/** The moments to show of each phase, in seconds from its start. */
const MOMENTS: Record<CritterKind, Partial<Record<Phase, number[]>>> = {
  frog: {
    arrive: [0.1, 0.4, 0.8, 1, 1.2],
    stay: [0.5, 1.4, 3, 5, 7],
    react: [0.1, 0.2, 0.9, 1.15, 1.4],
    leave: [0.1, 0.3, 0.4, 0.5, 0.7],
  },
  hedgehog: { stay: [1, 3, 7, 8, 13], react: [0.1, 0.3, 0.6, 1.2, 2.2] },
  ladybird: {
    arrive: [0.3, 0.8, 1.2, 1.5, 1.75],
    stay: [0.5, 2, 4, 6, 8],
    react: [0.2, 0.5, 0.85, 1.2, 2],
    leave: [0.1, 0.3, 0.6, 0.9, 1.3],
  },
  dolphin: { stay: [0.2, 0.5, 0.75, 1, 1.4], react: [0.2, 0.5, 0.8, 1.2, 1.6] },
  owl: {
    arrive: [0.3, 0.8, 1.4, 2, 2.1],
    stay: [0.5, 2, 4, 6, 8],
    react: [0.3, 0.6, 1, 1.4, 2.2],
    leave: [0.1, 0.4, 0.8, 1.2, 1.7],
  },
};

/** A place for one visit, on ground or water at height 0. */
function spotAt(kind: CritterKind, x: number, z: number): CritterSpot {
  const here = at(x, 0, z);
  const flight = { perch: here, from: at(x - 1.6, 1.2, z), away: at(x + 1.6, 1.2, z), lift: 0.4 };
  switch (kind) {
    case 'frog':
      stage.sphere(stage.root, 0x9aa59f, x + 0.6, 0, z, 0.6, 0.2, 0.5);
      return { kind, scale: 1, water: at(x - 0.8, 0, z), edge: at(x + 0.6, 0.2, z) };
    case 'hedgehog':
      return { kind, scale: 1, path: [at(x - 1.3, 0, z), at(x + 1.3, 0, z)] };
    case 'dolphin':
      return {
        kind,
        scale: 0.9,
        mode: query.has('swim') ? 'swim' : 'leap',
        swim: 3,
        leaps: 1,
        from: at(x - 1.2, 0, z),
        to: at(x + 1.2, 0, z),
      };
    default:
      return { kind, scale: 1, wall: query.has('wall'), ...flight };
  }
}

function playTo(spot: CritterSpot, phase: Phase, seconds: number): void {
  const { build, seconds: lasts } = CRITTERS[spot.kind];
  const ring = new SplashRing(stage, () => calm);
  const animal = build({ stage, say() {}, splash: (at, size) => ring.begin(at, size) });
  stage.root.add(animal.root);
  const guest = new TimedGuest(spot.kind, animal, lasts, new VisitorVoice(() => undefined));
  const run = (length: number) => {
    for (let time = 0; time < length - FRAME / 2; time += FRAME) {
      guest.step(FRAME, calm);
      ring.update(FRAME);
    }
  };
  guest.begin(spot, calm);
  if (phase === 'react') {
    while (guest.phase === 'arrive') run(FRAME);
    run(0.5);
    if (!guest.tap(calm)) console.log('No answer from', spot.kind);
  } else while (!guest.away && guest.phase !== phase) run(FRAME);
  run(seconds);
}

/** Shows every kind of small life near the camera, after some seconds. */
function showAmbience(): void {
  const set = new AmbientSet();
  const pieces: AmbientPiece[] = [
    new BirdFlock(stage, at(-7, 4.5, 0), at(7, 4.5, 0), { first: 0, scale: 0.8 }),
    new ButterflyGroup(stage, at(-4.5, 1, 5), at(1, 0.6, 0.6), [0xf5bd58, 0xc7a7e8, 0xf3b6c9], 1.3),
    new SmokePuffs(stage, at(5.5, 1, 0), 2.2, 0.2),
    new FloatingMotes(stage, at(0, 1.5, 5), at(1, 1, 1), 14, 0xfff5d8, 0.04, 0.75),
    new FishSchool(stage, at(-4, 2.2, 0), { x: 2, z: 0.9 }, 6, [0xf6c36e, 0xf29a8f, 0x9fd0e2], 0.8, 0.05),
    new Jellyfish(stage, at(3.2, 1, 2), 1, 1),
    new StarrySky(stage, [at(-1, 4, 0), at(0, 3.4, 0), at(1, 4, 0)], 0.1, {
      from: at(0, 5, 0),
      to: at(3, 4, 0),
    }),
    new LeapingFish(stage, { min: at(3.5, 0, 6), max: at(3.5, 0, 6) }),
    new Sailboat(stage, at(0, 0, 0), at(0.1, 0, 0), 1),
  ];
  for (const piece of pieces) set.add(piece);
  for (let time = 0; time < number('time', 5); time += FRAME) set.update(FRAME, calm);
  if (calm) set.update(0, true);
}

const onWater = ['frog', 'dolphin', 'ambience'].includes(show) && !query.has('swim');
stage.box(stage.root, onWater ? 0x86c5d0 : 0xa9c48a, 0, -0.25, -10, 160, 0.5, 160, 0);
if (show === 'ambience') {
  showAmbience();
} else {
  const kind = show as CritterKind;
  const phases = Object.entries(MOMENTS[kind]) as [Phase, number[]][];
  phases.forEach(([phase, moments], row) => {
    moments.forEach((seconds, column) => {
      const x = (column - (moments.length - 1) / 2) * CELL.width;
      playTo(spotAt(kind, x, ((phases.length - 1) / 2 - row) * -CELL.depth), phase, seconds);
    });
  });
}

keepPicture(stage, show);
stage.dispose();
