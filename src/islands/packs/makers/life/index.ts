// The life around a workshop: things that sway and drift, birds on their perches, and one visitor at a time, which
// answers a tap. The game knows nothing of it.

import { Box3, type Object3D, Vector3 } from 'three';
import type { ActivityStage, ScreenPoint } from '../../../../activities/ActivityStage';
import { IdleMotions } from '../../../../activities/ambient/idleMotions';
import { ambientShapeKit, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import type { ControlRect } from '../../../../activities/BaseActivity';
import { type SolidSet, searchTrees, solidsUnder } from '../../../../activities/guests/solids';
import { type PlayTone, VisitorVoice } from '../../../../activities/guests/voice';
import type { Point } from '../../../../world/kit/drawn';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import type { MakerKind } from '../kinds';
import { GROUND_Y, makerIsland } from '../layout';
import { makerColor } from '../pieces';
import { type MakerSetting, type MakerVisitorKind, placeOf } from '../place';
import { buildBirdRig } from './birds';
import { butterflies, flock, jumpingFish, motes } from './flyers';
import { gulls } from './gulls';
import { movingScenery } from './movingScenery';
import { PerchedBird } from './PerchedBird';
import { type FlightRoom, takeOffPath } from './paths';
import { type Ground, solidBoxes, type VisitPlace, visitPlaces } from './places';
import { MAKER_VISITORS, MakerVisitSchedule } from './schedule';
import { ballOnScreen, placeInView } from './view';
import { createMakerVisitor, PigeonVisitor, type VisitSite } from './visitors';
import type { MakerVisitor } from './visitors/MakerVisitor';

const { ceil, floor, hypot, max, min, PI } = Math;

export interface MakerLifeOptions {
  voice: PlayTone;
  /** Whether motion is reduced. */
  calm(): boolean;
  /** Whether a result is being shown. */
  playing(): boolean;
  /** What the child can press, in layout pixels. */
  controls(): readonly ControlRect[];
  hero(): Object3D;
}

const SCALES: Readonly<Record<MakerVisitorKind, number>> = {
  mouse: 1.35,
  cat: 1.15,
  pigeon: 1.5,
  squirrel: 1.55,
  duck: 1.35,
};
const STUDIO_CEILING = 8.1;
const TAP_REACH = { least: 34, factor: 1.35 };
/** A visitor that comes so near to a perched bird startles it. */
const STARTLING = 1.6;

const PERCHES: Readonly<Record<MakerSetting, readonly Point[]>> = {
  water: [
    [-5, 0.81, -1.4],
    [4.5, 0.81, -4.3],
    [-4.2, 0.81, -4.6],
  ],
  studio: [
    [-6.05, 2.925, -3.05],
    [6.05, 2.925, -3.05],
  ],
  garden: [
    [-5.9, 3.18, -3.1],
    [5.9, 3.18, -3.1],
    [-2.6, 0.11, -5.5],
  ],
  yard: [
    [-4.4, GROUND_Y, -4.6],
    [3.7, GROUND_Y, -5.6],
    [-3.6, GROUND_Y, -7.1],
  ],
};

export class MakerLife {
  private readonly motions: IdleMotions;
  private readonly birds: readonly PerchedBird[];
  private readonly schedule: MakerVisitSchedule;
  private readonly visitors: ReadonlyMap<MakerVisitorKind, MakerVisitor<VisitSite>>;
  private readonly ground: Ground;
  private readonly scenery: SolidSet;
  private readonly trees = searchTrees(() => this.scenery);
  private current?: { kind: MakerVisitorKind; visitor: MakerVisitor<VisitSite> };
  private lastSite?: string;
  private time = 0;
  private wasPlaying = false;

  /** The world stands complete, and the stage has its camera. */
  constructor(
    private readonly stage: ActivityStage,
    world: Object3D,
    private readonly kind: MakerKind,
    private readonly options: MakerLifeOptions,
  ) {
    const kit = ambientShapeKit(stage);
    const setting = placeOf(kind).setting;
    this.ground = { kind, setting, world, solids: solidBoxes(world, setting) };
    this.scenery = solidsUnder(world);
    const alive = kit.group(world);
    this.motions = new IdleMotions([
      ...movingScenery(kit, world, alive),
      ...(setting === 'water' ? [jumpingFish(kit, alive, kind), gulls(kit, alive)] : []),
      ...(setting === 'garden' || setting === 'yard' ? [flock(kit, alive)] : []),
      ...butterflies(kit, alive, setting),
      ...(setting === 'studio' ? motes(kit, alive) : []),
    ]);
    this.birds = this.perchedBirds(kit, alive);
    const roster = MAKER_VISITORS[kind];
    const voice = new VisitorVoice(options.voice);
    this.visitors = new Map(roster.map(visitor => [visitor, createMakerVisitor(visitor, kit, alive, voice)]));
    const pigeon = this.visitors.get('pigeon');
    if (pigeon instanceof PigeonVisitor)
      pigeon.planExit = (from, heading) => takeOffPath(from, heading, this.flightRoom(0.32));
    this.schedule = new MakerVisitSchedule(roster);
  }

  /** One frame while the game is available. */
  update(dt: number): void {
    const { options, motions, schedule } = this;
    this.trees.next();
    const calm = options.calm();
    this.time += dt;
    motions.update(this.time, dt, calm);

    const playing = options.playing();
    if (placeOf(this.kind).startles && playing && !this.wasPlaying)
      for (const bird of this.birds) if (Math.abs(bird.perch.z + 2) < 2.5) bird.startle();
    this.wasPlaying = playing;
    for (const bird of this.birds) bird.update(dt, calm);

    const news = schedule.update(this.time);
    if (news === 'arrive' && !this.startVisit(schedule.kind!)) schedule.skip(this.time);
    if (news === 'leave') this.current?.visitor.leave();
    for (const visitor of this.visitors.values()) visitor.update(dt, calm);
    if (!this.current?.visitor.away) return;
    this.current = undefined;
    schedule.gone(this.time);
  }

  /** Whether a press, in layout pixels, reached the visitor. */
  tap(point: ScreenPoint): boolean {
    const visitor = this.current?.visitor;
    if (!visitor?.tappable) return false;
    const { x, y, r, inFront } = this.onScreen(visitor);
    const reach = max(TAP_REACH.least, TAP_REACH.factor * r);
    if (!inFront || hypot(x - point.x, y - point.y) > reach || !visitor.tap()) return false;
    this.schedule.tapped();
    return true;
  }

  /** For tests and pictures: a visit that begins at once. */
  summon(kind: MakerVisitorKind): boolean {
    if (this.current || !this.visitors.has(kind)) return false;
    this.schedule.begin(kind, this.time);
    if (this.startVisit(kind)) return true;
    this.schedule.skip(this.time);
    return false;
  }

  /** The present visitor and where it shows. */
  get visitor() {
    if (!this.current) return null;
    const { kind, visitor } = this.current;
    const { x, y } = this.onScreen(visitor);
    return { kind, state: visitor.state, x, y };
  }

  /** Where a visitor of this kind could be seen now. */
  placesInView(kind: MakerVisitorKind): VisitPlace[] {
    const { stage, options, visitors, ground, scenery } = this;
    const visitor = visitors.get(kind);
    if (!visitor) return [];
    const work = solidsUnder(options.hero());
    const occluders = {
      meshes: [...scenery.meshes, ...work.meshes],
      boxes: [...scenery.boxes, ...work.boxes],
    };
    const controls = options.controls();
    stage.camera.updateMatrixWorld();
    return visitPlaces(kind, ground).filter(({ site, checks }) =>
      placeInView(stage, checks, visitor.radius * (site.scale ?? SCALES[kind]), controls, occluders),
    );
  }

  private startVisit(kind: MakerVisitorKind): boolean {
    const { position } = this.stage.camera;
    const all = this.placesInView(kind);
    const fresh = all.filter(({ site }) => JSON.stringify(site) !== this.lastSite);
    const places = (fresh.length > 0 ? fresh : all).sort(
      (a, b) => position.distanceTo(a.checks[0]) - position.distanceTo(b.checks[0]),
    );
    const near = max(1, ceil(places.length / 2));
    const place = places.at(min(near - 1, floor(near * Math.random())));
    if (!place) return false;
    const visitor = this.visitors.get(kind)!;
    this.lastSite = JSON.stringify(place.site);
    visitor.start(place.site);
    this.current = { kind, visitor };
    for (const bird of this.birds) if (bird.perch.distanceTo(place.checks[0]) < STARTLING) bird.startle();
    return true;
  }

  private onScreen({ focus, radius, root }: MakerVisitor<VisitSite>) {
    return ballOnScreen(this.stage, focus.getWorldPosition(new Vector3()), radius * root.scale.x);
  }

  private flightRoom(radius: number): FlightRoom {
    const { setting, solids } = this.ground;
    const work = new Box3().setFromObject(this.options.hero());
    const boxes = work.isEmpty() ? solids : [...solids, work];
    return { boxes, radius, ceiling: setting === 'studio' ? STUDIO_CEILING : undefined };
  }

  private perchedBirds(kit: ShapeKit, alive: Object3D): PerchedBird[] {
    const { setting, world } = this.ground;
    const colour = makerColor(makerIsland(this.kind));
    const bird = (size: number, perches: readonly Vector3[], facing: number) => {
      const look = {
        body: colour,
        head: colour,
        belly: 0xfdf1dc,
        wing: makerColor(1),
        beak: 0xe6b04f,
        leg: 0xc98b5a,
      };
      const rig = buildBirdRig(kit, alive, look);
      rig.root.scale.setScalar(size);
      return new PerchedBird(rig, perches, () => this.flightRoom(0.22), facing);
    };
    const perches = PERCHES[setting].map(([x, y, z]) => new Vector3(x, y, z));
    const birds = [bird(0.95, perches, setting === 'water' ? -PI / 2 : 0)];
    const seats = objectsNamed(world, 'toy-yard-bench').map(
      ({ position: { x, z } }) => new Vector3(x + 0.3, 0.725, z + 0.05),
    );
    if (seats.length > 0) birds.push(bird(0.8, seats, -0.6));
    return birds;
  }
}
