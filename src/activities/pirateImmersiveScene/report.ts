// What `getState` tells of a voyage, and the totals that are counted only for it.

import { type Object3D, Vector3, type Vector3Like } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import type { BaseActivity } from '../BaseActivity';
import type { Touchables } from '../hand/Touchables';
import { boatAimPoint } from '../pirateSailing';
import type { PirateAim, Traffic } from './aim';
import { BOW, STERN } from './boat';
import type { PirateDeckArt } from './diorama';
import type { Fleet } from './fleet';
import type { Flock } from './gulls';
import { AMMO_TOTAL, ammoLeft, ammoPyramid, boatName, gullName, treasureCount, type Voyage } from './rules';

interface LastShot {
  from: Vector3Like;
  to: Vector3Like;
  arc: number;
  ammoId: number;
}

/** The totals of all voyages since the game was opened. */
export class ShipLog {
  shots = 0;
  misses = 0;
  blockedShots = 0;
  /** For each gull, how often it was frightened. */
  readonly quacks = [0, 0, 0];
  private generation = 0;
  private lastShot: LastShot | null = null;
  private readonly timing = { lastRebuildMs: 0, frameMs: 0, maxFrameMs: 0, lastFlightMs: 0 };
  private tornDownAt?: number;

  get totals() {
    const { generation, shots, misses, blockedShots, lastShot, timing, quacks } = this;
    const gullQuacks = quacks.reduce((sum, count) => sum + count);
    return { generation, shots, misses, blockedShots, lastShot, timing, gullQuacks };
  }

  tornDown(): void {
    this.tornDownAt = performance.now();
  }

  built(): void {
    this.generation++;
    const now = performance.now();
    this.timing.lastRebuildMs = now - (this.tornDownAt ?? now);
  }

  frame(ms: number): void {
    this.timing.frameMs = ms;
    this.timing.maxFrameMs = Math.max(this.timing.maxFrameMs, ms);
  }

  fired({ x, y, z }: Vector3Like, { point: to, arc }: PirateAim, ammoId: number): void {
    this.shots++;
    this.lastShot = { from: { x, y, z }, to, arc, ammoId };
  }

  landed(flightMs: number): void {
    this.timing.lastFlightMs = flightMs;
  }
}

/** What the report is made of. */
interface Watch {
  scene: BaseActivity;
  log: ShipLog;
  art: PirateDeckArt;
  fleet: Fleet;
  flock: Flock;
  traffic: Traffic;
  voyage: Voyage;
  /** How far the flying coin is, from 0 to 1. */
  coinProgress: number | null;
  controls: ReturnType<Touchables<unknown>['state']>;
}

export function reportVoyage(watch: Watch) {
  const { scene, log, art, traffic, voyage, coinProgress, controls } = watch;
  const { stage } = scene;
  const { camera } = stage;
  const treasures = treasureCount(voyage);
  const replay = scene.children.list.find(({ name }) => name === 'pirate-replay') as ScreenPoint | undefined;
  return {
    key: 'pirate',
    ready: true,
    ...log.totals,
    voyage: voyage.number,
    roundOver: voyage.over,
    elapsed: traffic.time,
    beaconHeading: art.beacon.root.rotation.y,
    occluders: art.occluders.map(({ bounds: { min, max } }) => ({ min: min.toArray(), max: max.toArray() })),
    // Always empty: a turned tablet moves all boats to their new routes at once.
    pendingRoutes: [] as number[],
    roundHits: voyage.hits,
    hitCount: treasures,
    coinProgress,
    treasure: { settled: treasures - Number(coinProgress !== null), airborne: coinProgress !== null },
    ammo: {
      remaining: ammoLeft(voyage.fired),
      fired: voyage.fired,
      total: AMMO_TOTAL,
      balls: ammoPyramid().map(({ id, layer, radius }) => {
        const ball = art.ammo[id];
        return {
          id,
          layer,
          visible: ball.visible,
          radius,
          world: worldOf(ball),
          screen: stage.project(ball),
        };
      }),
    },
    camera: { type: camera.type, position: camera.position.toArray(), rotation: camera.quaternion.toArray() },
    cannon: controls.find(({ name }) => name === 'pirate-cannon'),
    muzzle: worldOf(art.cannon.muzzle),
    targets: boatsOf(watch),
    gulls: gullsOf(watch),
    replay: replay ? { x: replay.x, y: replay.y } : null,
    controls,
  };
}

function boatsOf({ fleet, traffic, voyage, controls }: Watch) {
  return fleet.boats.map(({ art: { root }, at, down, inSight }, id) => {
    const end = (x: number) => root.localToWorld(new Vector3(x, 0, 0)).toArray();
    const aim = boatAimPoint(traffic.lanes[id], traffic.time, traffic.calm);
    const zone = controls.find(({ name }) => name === boatName(id))!;
    return {
      id,
      plan: { ...traffic.lanes[id] },
      ...zone,
      interactive: zone.interactive && inSight && !down,
      hit: voyage.treasures[id],
      down,
      downPass: voyage.downPasses[id],
      inSight,
      pose: { ...at },
      bow: end(BOW),
      stern: end(STERN),
      modelVisible: root.visible,
      world: [aim.x, aim.y, aim.z],
    };
  });
}

function gullsOf({ flock, log, controls }: Watch) {
  return flock.gulls.map(({ root, pass: { pass, heading }, calm, inSight, startledPass }, id) => ({
    id,
    ...controls.find(({ name }) => name === gullName(id)),
    modelVisible: root.visible,
    inSight,
    pass,
    heading,
    reacting: !calm,
    reactPass: startledPass,
    quacks: log.quacks[id],
  }));
}

const worldOf = (thing: Object3D) => thing.getWorldPosition(new Vector3()).toArray();
