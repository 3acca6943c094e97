// All that lives around a workshop: things that sway and drift, birds on their perches, and one visiting animal at a
// time, which answers a tap. It never changes the game.

import { Box3, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { IdleMotions } from '../../../../activities/ambient/idleMotions';
import { ambientShapeKit } from '../../../../activities/ambient/shapeKit';
import type { Room, Taken } from '../../../../activities/guests/Room';
import { type PlayTone, VisitorVoice } from '../../../../activities/guests/VisitorVoice';
import { type Habits, shuffled, Visits } from '../../../../activities/guests/Visits';
import { alive } from '../../../../activities/kits/solids';
import type { ScreenPoint } from '../../../../core/screenPoint';
import type { MakerKind } from '../kinds';
import { MAKER_KINDS } from '../kinds';
import { placeOf } from '../place';
import { butterflies, flock, jumpingFish, motes } from './flyers';
import { type Ground, solidBoxes, type VisitPlace } from './ground';
import { gulls } from './gulls';
import { movingScenery } from './movingScenery';
import type { PerchedBird } from './PerchedBird';
import { type FlightRoom, takeOffPath } from './paths';
import { perchedBirds } from './perchedBirds';
import {
  createMakerVisitor,
  type MakerVisitorKind,
  PigeonVisitor,
  type VisitSite,
  visitPlaces,
} from './visitors';
import type { MakerVisitor } from './visitors/MakerVisitor';

interface MakerLifeOptions {
  voice: PlayTone;
  /** Whether the child has chosen calm motion. */
  calm(): boolean;
  /** Whether a show is on. */
  playing(): boolean;
  /** What visitors keep clear of. */
  taken(): readonly Taken[];
  hero(): Object3D;
}

/** The animals that visit each game. */
export const MAKER_VISITORS = Object.fromEntries(
  MAKER_KINDS.map(kind => [kind, placeOf(kind).visitors]),
) as Record<MakerKind, readonly MakerVisitorKind[]>;

/** When visitors come and how long they stay, in seconds. `retry` is the wait after nobody has found a place. */
const MAKER_VISIT_TIMING = { first: [10, 22], gap: [20, 45], stay: [13, 19], retry: [3, 6] } as const;

const HABITS: Habits = { ...MAKER_VISIT_TIMING, reach: r => Math.max(34, 1.35 * r) };

const STUDIO_CEILING = 8.1;
/** A visitor that comes nearer than this to a perched bird startles it. */
const STARTLING = 1.6;

type Visitor = MakerVisitor<VisitSite>;

const isReached = ({ plan }: VisitPlace<VisitSite>) => plan?.() ?? true;

export class MakerLife {
  private readonly motions: IdleMotions;
  private readonly birds: readonly PerchedBird[];
  private readonly visits: Visits<VisitSite, Visitor>;
  private readonly ground: Ground;
  private lastPlace?: string;
  private time = 0;
  private wasPlaying = false;

  /** Needs the complete world, and a stage that has its camera. */
  constructor(
    private readonly stage: ActivityStage,
    world: Object3D,
    private readonly kind: MakerKind,
    private readonly options: MakerLifeOptions,
  ) {
    const kit = ambientShapeKit(stage);
    const { setting } = placeOf(kind);
    this.ground = { kind, setting, world, solids: solidBoxes(world, setting) };
    const life = kit.group(world);
    this.motions = new IdleMotions([
      ...movingScenery(kit, world, life),
      ...(setting === 'water' ? [jumpingFish(kit, life, kind), gulls(kit, life)] : []),
      ...(setting === 'garden' || setting === 'yard' ? [flock(kit, life)] : []),
      ...butterflies(kit, life, setting),
      ...(setting === 'studio' ? motes(kit, life) : []),
    ]);
    this.birds = perchedBirds(kit, life, this.ground, () => this.flightRoom(0.22));
    const voice = new VisitorVoice(options.voice);
    const visitors = MAKER_VISITORS[kind].map(visitor => createMakerVisitor(visitor, kit, life, voice));
    for (const visitor of visitors) {
      visitor.root.name = `visitor-${visitor.kind}`;
      if (visitor instanceof PigeonVisitor)
        visitor.planExit = (from, heading) => takeOffPath(from, heading, this.flightRoom(0.32));
    }
    life.children.forEach(alive);
    this.visits = new Visits({
      guests: visitors,
      habits: HABITS,
      voice,
      picture: stage,
      taken: () => options.taken(),
      find: (visitor, room) => this.find(visitor, room),
      calm: () => options.calm(),
    });
  }

  /** Called each frame while the child can play; `dt` is in seconds. */
  update(dt: number): void {
    const { options, motions } = this;
    const calm = options.calm();
    this.time += dt;
    motions.update(this.time, dt, calm);

    const playing = options.playing();
    if (placeOf(this.kind).startles && playing && !this.wasPlaying)
      for (const bird of this.birds) if (Math.abs(bird.perch.z + 2) < 2.5) bird.startle();
    this.wasPlaying = playing;
    for (const bird of this.birds) bird.update(dt, calm);
    this.visits.update(dt);
  }

  /** A press at a point, in layout pixels. Returns whether it reached the visitor. */
  tap({ x, y }: ScreenPoint): boolean {
    return this.visits.tap(x, y);
  }

  /** For tests, like `places`: begins a visit at once. */
  force(kind: MakerVisitorKind = MAKER_VISITORS[this.kind][0]): boolean {
    return this.visits.invite(kind);
  }

  /** Where a visitor of this kind could come now. */
  places(kind: MakerVisitorKind): VisitPlace<VisitSite>[] {
    const visitor = this.visits.guests.find(one => one.kind === kind);
    return visitor ? this.placesFor(visitor, this.visits.look()).filter(isReached) : [];
  }

  /** The present visitor and where it is on the screen. */
  get visitor() {
    const { current, disc } = this.visits;
    return current && disc ? { kind: current.kind, state: current.state, x: disc.x, y: disc.y } : null;
  }

  private placesFor(visitor: Visitor, room: Room): VisitPlace<VisitSite>[] {
    return visitPlaces(visitor.kind as MakerVisitorKind, this.ground).filter(({ site, checks }) =>
      checks.every(feet => room.canStay(visitor.ballAt(feet, site))),
    );
  }

  /** Chooses one of the nearer places, if possible not the same as last time. */
  private find(visitor: Visitor, room: Room): VisitSite | undefined {
    const { position } = this.stage.camera;
    const all = this.placesFor(visitor, room).sort(
      (a, b) => position.distanceTo(a.checks[0]) - position.distanceTo(b.checks[0]),
    );
    const fresh = all.filter(({ checks }) => JSON.stringify(checks) !== this.lastPlace);
    const half = Math.ceil(fresh.length / 2);
    const nearer = shuffled(fresh.slice(0, half), Math.random);
    const place = [...nearer, ...fresh.slice(half), ...all].find(isReached);
    if (!place) return;
    this.lastPlace = JSON.stringify(place.checks);
    for (const bird of this.birds) if (bird.perch.distanceTo(place.checks[0]) < STARTLING) bird.startle();
    return place.site;
  }

  private flightRoom(radius: number): FlightRoom {
    const { setting, solids } = this.ground;
    const work = new Box3().setFromObject(this.options.hero());
    const boxes = work.isEmpty() ? solids : [...solids, work];
    return { boxes, radius, ceiling: setting === 'studio' ? STUDIO_CEILING : undefined };
  }
}
