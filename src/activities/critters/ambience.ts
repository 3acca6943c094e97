// Small life that moves on its own and never takes a tap: flocks, butterflies, smoke, motes, fish, stars, boats.
// An activity's set drives its pieces from one clock.

import { Group, type Mesh, MeshBasicMaterial, MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { mergedShapePart, pivot, shapePart, type Triple } from './shapes';
import { lerpPoint, type Point } from './spot';

const { PI, sin, cos, min, max, abs, random } = Math;
const SIDES = [-1, 1] as const;
const fraction = (value: number) => value - Math.floor(value);
const between = (low: number, high: number) => low + (high - low) * random();

export interface AmbientPiece {
  update(time: number, dt: number, reduced: boolean): void;
}

export class AmbientSet {
  private readonly pieces: AmbientPiece[] = [];
  private time = 0;

  get parts(): readonly AmbientPiece[] {
    return this.pieces;
  }

  get clock(): number {
    return this.time;
  }

  add<T extends AmbientPiece>(piece: T): T {
    this.pieces.push(piece);
    return piece;
  }

  update(dt: number, reduced: boolean): void {
    if (!(dt >= 0)) return;
    this.time += dt;
    for (const piece of this.pieces) piece.update(this.time, dt, reduced);
  }
}

const flatMaterials = new WeakMap<ActivityStage, Map<number, MeshBasicMaterial>>();

/** The stage's one unlit material of a colour and opacity. */
export function flatMaterial(stage: ActivityStage, color: number, opacity = 1): MeshBasicMaterial {
  const materials = flatMaterials.get(stage) ?? new Map<number, MeshBasicMaterial>();
  flatMaterials.set(stage, materials);
  const key = color * 101 + Math.round(opacity * 100);
  let material = materials.get(key);
  if (!material) {
    material = new MeshBasicMaterial({ color, opacity, transparent: opacity < 1, depthWrite: opacity === 1 });
    materials.set(key, material);
  }
  return material;
}

export function clearShadows(group: Object3D): void {
  group.traverse(part => {
    part.castShadow = part.receiveShadow = false;
  });
}

function hiddenGroup(stage: ActivityStage): Group {
  const group = pivot(stage.root);
  group.visible = false;
  return group;
}

function ball(stage: ActivityStage, parent: Object3D, color: number, at: Triple, radii: Triple): Mesh {
  return shapePart(stage, parent, 'ball', color, ...at, ...radii, false);
}

/** A far bird; its nose points along +x. */
export function buildFlockBird(
  stage: ActivityStage,
  parent: Object3D,
  color: number,
  wingColor: number,
): { root: Group; wings: Group[] } {
  const root = pivot(parent);
  mergedShapePart(stage, root, 'ball', color, [
    { position: [0, 0, 0], scale: [0.5, 0.17, 0.17] },
    { position: [0.42, 0.08, 0], scale: [0.16, 0.14, 0.14] },
  ]);
  shapePart(stage, root, 'cone', 0xe0a85a, 0.6, 0.07, 0, 0.05, 0.14, 0.05).rotation.z = -PI / 2;
  ball(stage, root, wingColor, [-0.5, 0.02, 0], [0.2, 0.05, 0.12]);
  const wings = SIDES.map(side => {
    const wing = pivot(root, 0.02, 0.08, 0.1 * side);
    ball(stage, wing, wingColor, [-0.05, 0, 0.42 * side], [0.24, 0.04, 0.45]);
    return wing;
  });
  return { root, wings };
}

/** A small fish; its nose points along +x. */
export function buildFish(
  stage: ActivityStage,
  parent: Object3D,
  body: number,
  tailColor: number,
): { root: Group; tail: Group } {
  const root = pivot(parent);
  ball(stage, root, body, [0, 0, 0], [0.42, 0.2, 0.13]);
  const eyes = (color: number, [x, y, z]: Triple, scale: Triple) => {
    const placements = SIDES.map(side => ({ position: [x, y, z * side] as Triple, scale }));
    mergedShapePart(stage, root, 'ball', color, placements, false);
  };
  eyes(0xfff5e4, [0.24, 0.03, 0.09], [0.05, 0.05, 0.03]);
  eyes(0x283038, [0.26, 0.035, 0.11], [0.025, 0.025, 0.02]);
  const tail = pivot(root, -0.38, 0, 0);
  ball(stage, tail, tailColor, [-0.12, 0, 0], [0.16, 0.15, 0.03]);
  return { root, tail };
}

export interface FlockOptions {
  count?: number;
  scale?: number;
  /** Seconds of a pass, between passes, and before the first. */
  duration?: number;
  gap?: [number, number];
  first?: number;
  color?: number;
  wing?: number;
}

export class BirdFlock implements AmbientPiece {
  private readonly group: Group;
  private readonly birds: { root: Group; wings: Group[]; offset: Vector3; phase: number }[];
  private readonly scale: number;
  private readonly duration: number;
  private readonly gap: [number, number];
  private wait: number;
  private t = -1;
  private forward = true;

  constructor(
    stage: ActivityStage,
    private from: Point,
    private to: Point,
    options: FlockOptions = {},
  ) {
    const { count = 3, scale = 1, duration = 14, gap = [14, 30], first = between(4, 10) } = options;
    const { color = 0x56636d, wing = 0x46525c } = options;
    this.scale = scale;
    this.duration = duration;
    this.gap = gap;
    this.wait = first;
    this.group = hiddenGroup(stage);
    this.birds = Array.from({ length: count }, (_, n) => {
      const bird = buildFlockBird(stage, this.group, color, wing);
      bird.root.scale.setScalar(scale * (1 - 0.08 * n));
      const height = n === 0 ? 0 : n % 2 ? 0.35 : -0.2;
      const offset = new Vector3(-1.3 * n, height, n % 2 ? 0.9 * n : -0.9 * n).multiplyScalar(scale);
      return { ...bird, offset, phase: 1.7 * n };
    });
    clearShadows(this.group);
  }

  get flying(): boolean {
    return this.t >= 0;
  }

  lane(t: number, forward = true): Vector3 {
    return lerpPoint(forward ? this.from : this.to, forward ? this.to : this.from, t, new Vector3());
  }

  update(time: number, dt: number, reduced: boolean): void {
    if (reduced) return this.rest();
    if (!this.flying) {
      this.wait -= dt;
      if (this.wait > 0) return;
      this.t = 0;
      this.forward = !this.forward;
      this.group.visible = true;
    }
    this.t += dt;
    const passed = this.t / this.duration;
    if (passed >= 1) {
      this.wait = between(...this.gap);
      return this.rest();
    }
    const [start, end] = this.forward ? [this.from, this.to] : [this.to, this.from];
    const heading = Math.atan2(-(end.z - start.z), end.x - start.x);
    for (const { root, wings, offset, phase } of this.birds) {
      const glide = sin(0.7 * time + phase) > 0.55 ? 0.25 : 1;
      const flap = 0.75 * sin(9 * time + phase) * glide;
      lerpPoint(start, end, passed, root.position);
      root.position.x += offset.x * cos(heading) + offset.z * sin(heading);
      root.position.y += offset.y + 0.15 * this.scale * sin(1.3 * time + phase);
      root.position.z += -offset.x * sin(heading) + offset.z * cos(heading);
      root.rotation.set(0, heading, 0.08 * sin(1.1 * time + phase));
      wings[0].rotation.x = flap;
      wings[1].rotation.x = -flap;
    }
  }

  private rest(): void {
    this.t = -1;
    this.group.visible = false;
  }
}

export class ButterflyGroup implements AmbientPiece {
  private readonly flies: { root: Group; wings: Group[]; phase: number }[];

  constructor(
    stage: ActivityStage,
    private centre: Point,
    private extent: Point,
    colors: readonly number[],
    scale = 1,
  ) {
    this.flies = colors.map((color, k) => {
      const root = pivot(stage.root);
      root.scale.setScalar(scale);
      ball(stage, root, 0x4a3f3c, [0, 0, 0], [0.05, 0.05, 0.22]);
      const wings = SIDES.map(side => {
        const wing = pivot(root);
        const membrane = mergedShapePart(stage, wing, 'ball', color, [
          { position: [0.2 * side, 0, 0.05], scale: [0.2, 0.02, 0.17] },
          { position: [0.15 * side, 0, -0.15], scale: [0.13, 0.02, 0.11] },
        ]);
        // Light shines through wings: shaded, their raised undersides would make dark lumps of far butterflies.
        membrane.material = flatMaterial(stage, color);
        return wing;
      });
      clearShadows(root);
      return { root, wings, phase: 2.3 * k + 0.7 };
    });
  }

  get count(): number {
    return this.flies.length;
  }

  at(u: number, out: Vector3): Vector3 {
    const { centre: c, extent: e } = this;
    return out.set(
      c.x + e.x * sin(1.1 * u),
      c.y + (e.y * (1 + sin(2.3 * u))) / 2,
      c.z + e.z * sin(0.8 * u + 1),
    );
  }

  update(time: number, _dt: number, reduced: boolean): void {
    for (const { root, wings, phase } of this.flies) {
      root.visible = !reduced;
      if (reduced) continue;
      const u = 0.35 * time + phase;
      this.at(u, root.position);
      root.rotation.y = Math.atan2(
        1.1 * this.extent.x * cos(1.1 * u),
        0.8 * this.extent.z * cos(0.8 * u + 1),
      );
      const open = 0.15 + 1.1 * abs(sin(13 * time + phase));
      wings[0].rotation.z = -open;
      wings[1].rotation.z = open;
    }
  }
}

export class SmokePuffs implements AmbientPiece {
  private readonly puffs: Mesh[];

  constructor(
    stage: ActivityStage,
    private at: Point,
    private height: number,
    private size: number,
    count = 5,
    color = 0xf2efe8,
  ) {
    this.puffs = Array.from({ length: count }, () =>
      ball(stage, stage.root, color, [at.x, at.y, at.z], [size, size, size]),
    );
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { at, size } = this;
    this.puffs.forEach((puff, i) => {
      puff.visible = !reduced;
      if (reduced) return;
      const h = fraction(0.16 * time + i / this.puffs.length);
      puff.position.set(at.x + 0.25 * size * sin(3 * h + i) + 1.2 * size * h, at.y + h * this.height, at.z);
      puff.scale.setScalar(size * (0.45 + 1.1 * h) * min(1, 3.5 * (1 - h)));
    });
  }
}

export class FloatingMotes implements AmbientPiece {
  private readonly motes: Mesh[];
  private readonly bases: Vector3[];

  constructor(
    stage: ActivityStage,
    centre: Point,
    private extent: Point,
    count: number,
    color: number,
    size: number,
    opacity = 0.8,
  ) {
    const spread = (u: number, step: number, start = 0) => 2 * fraction(step * u + start) - 1;
    this.bases = Array.from({ length: count }, (_, u) =>
      new Vector3(
        spread(u, 0.618) * extent.x,
        spread(u, 0.383, 0.2) * extent.y,
        spread(u, 0.271, 0.5) * extent.z,
      ).add(centre),
    );
    this.motes = this.bases.map((base, u) => {
      const radius = size * (0.7 + 0.25 * (u % 3));
      const mote = ball(stage, stage.root, color, base.toArray(), [radius, radius, radius]);
      mote.material = flatMaterial(stage, color, opacity);
      return mote;
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    if (reduced) return;
    const { x, y, z } = this.extent;
    this.motes.forEach((mote, i) => {
      mote.position.copy(this.bases[i]);
      mote.position.x += 0.25 * x * sin(0.23 * time + 1.7 * i);
      mote.position.y += 0.3 * y * sin(0.17 * time + i);
      mote.position.z += 0.2 * z * cos(0.19 * time + 2.1 * i);
    });
  }
}

export class FishSchool implements AmbientPiece {
  private readonly fish: { root: Group; tail: Group; offset: Vector3; phase: number }[];

  constructor(
    stage: ActivityStage,
    private centre: Point,
    private radius: { x: number; z: number },
    count: number,
    colors: readonly number[],
    scale = 1,
    private speed = 0.12,
  ) {
    this.fish = Array.from({ length: count }, (_, h) => {
      const fish = buildFish(stage, stage.root, colors[h % colors.length], colors[(h + 1) % colors.length]);
      fish.root.scale.setScalar(scale * (0.8 + 0.12 * (h % 3)));
      const offset = new Vector3(
        ((h % 3) - 1) * 0.6,
        (h % 2 ? 0.4 : -0.3) + 0.15 * (h % 4),
        (((7 * h) % 5) - 2) * 0.35,
      ).multiplyScalar(scale);
      return { ...fish, offset, phase: 0.9 * h };
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { centre, radius } = this;
    const turns = time * this.speed * (reduced ? 0.25 : 1);
    for (const { root, tail, offset, phase } of this.fish) {
      const angle = 2 * PI * turns - 0.06 * phase;
      root.position.set(
        centre.x + radius.x * cos(angle) + offset.x,
        centre.y + offset.y + 0.1 * sin(0.8 * time + phase),
        centre.z + radius.z * sin(angle) + offset.z,
      );
      root.rotation.y = Math.atan2(-radius.z * cos(angle), -radius.x * sin(angle));
      tail.rotation.y = reduced ? 0 : 0.45 * sin(8 * time + phase);
    }
  }
}

export class Jellyfish implements AmbientPiece {
  private readonly root: Group;
  private readonly bell: Mesh;
  private readonly tentacles: Mesh[];

  constructor(
    stage: ActivityStage,
    private at: Point,
    private rise: number,
    scale = 1,
    color = 0xe8c2e6,
  ) {
    this.root = pivot(stage.root, at.x, at.y, at.z);
    this.root.scale.setScalar(scale);
    this.bell = ball(stage, this.root, color, [0, 0, 0], [0.6, 0.42, 0.6]);
    this.bell.material = new MeshStandardMaterial({
      color,
      transparent: true,
      opacity: 0.72,
      roughness: 0.35,
      emissive: color,
      emissiveIntensity: 0.15,
    });
    this.tentacles = Array.from({ length: 5 }, (_, k) => {
      const angle = (2 * PI * k) / 5;
      return shapePart(
        stage,
        this.root,
        'rod',
        0xf4dcf2,
        0.3 * cos(angle),
        -0.55,
        0.3 * sin(angle),
        0.025,
        0.8,
        0.025,
        false,
      );
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    if (reduced) return;
    const pulse = max(0, sin(1.6 * time));
    this.bell.scale.set(0.6 - 0.1 * pulse, 0.42 + 0.08 * pulse, 0.6 - 0.1 * pulse);
    this.root.position.y = this.at.y + this.rise * (0.5 + 0.5 * sin(0.12 * time));
    this.root.position.x = this.at.x + 0.6 * sin(0.09 * time);
    this.tentacles.forEach((tentacle, k) => {
      tentacle.rotation.z = 0.18 * sin(1.6 * time + k);
    });
  }
}

export class StarrySky implements AmbientPiece {
  private readonly stars: Mesh[];
  private readonly streak: Mesh;
  private shoot = -1;
  private wait = 9;

  constructor(
    stage: ActivityStage,
    points: readonly Point[],
    private size: number,
    private sky: { from: Point; to: Point },
  ) {
    const light = (color: number, opacity?: number) => {
      const star = ball(stage, stage.root, color, [0, 0, 0], [size, size, size]);
      star.material = flatMaterial(stage, color, opacity);
      return star;
    };
    this.stars = points.map(point => {
      const star = light(0xfff4cf);
      star.position.copy(point);
      return star;
    });
    this.streak = light(0xfffbe8, 0.85);
    this.streak.visible = false;
  }

  update(time: number, dt: number, reduced: boolean): void {
    this.stars.forEach((star, h) => {
      const twinkle = reduced ? 1 : 0.75 + 0.6 * max(0, sin(time * (1.3 + 0.4 * (h % 4)) + 2.1 * h));
      star.scale.setScalar(this.size * twinkle);
    });
    if (reduced) this.shoot = -1;
    else this.advanceShootingStar(dt);
    this.streak.visible = this.shoot >= 0;
  }

  private advanceShootingStar(dt: number): void {
    if (this.shoot < 0) {
      this.wait -= dt;
      if (this.wait > 0) return;
      this.shoot = 0;
      this.wait = between(14, 30);
    }
    this.shoot += dt;
    const part = this.shoot / 1.1;
    if (part >= 1) {
      this.shoot = -1;
      return;
    }
    const { from, to } = this.sky;
    lerpPoint(from, to, part, this.streak.position);
    this.streak.rotation.z = Math.atan2(to.y - from.y, to.x - from.x);
    this.streak.scale.set(10 * this.size * sin(PI * part), 0.9 * this.size, 0.9 * this.size);
  }
}

export class LeapingFish implements AmbientPiece {
  private readonly root: Group;
  private readonly tail: Group;
  private readonly ring: Mesh;
  private readonly at = new Vector3();
  private t = -1;
  private wait = between(5, 11);
  private heading = 0;

  constructor(
    stage: ActivityStage,
    /** Two opposite corners of the water where it leaps. */
    private area: { min: Point; max: Point },
    private scale = 1,
    color = 0xb7c9cf,
  ) {
    const fish = buildFish(stage, stage.root, color, 0x9fb6bf);
    this.root = fish.root;
    this.tail = fish.tail;
    this.root.scale.setScalar(scale);
    this.ring = shapePart(stage, stage.root, 'ring', 0xe6f6f2, 0, 0, 0, 1, 1, 1, false);
    this.ring.rotation.x = PI / 2;
    this.root.visible = this.ring.visible = false;
  }

  update(time: number, dt: number, reduced: boolean): void {
    if (reduced) {
      this.root.visible = this.ring.visible = false;
      return;
    }
    if (this.t < 0) {
      this.wait -= dt;
      if (this.wait > 0) return;
      const { min: low, max: high } = this.area;
      this.t = 0;
      this.at.set(between(low.x, high.x), low.y, between(low.z, high.z));
      this.heading = random() < 0.5 ? 0 : PI;
    }
    this.t += dt;
    const { at, scale, heading } = this;
    const way = cos(heading);
    const leap = this.t / 0.9;
    this.root.visible = leap < 1;
    this.root.position.set(
      at.x + way * (leap - 0.5) * 2.2 * scale,
      at.y + 1.1 * scale * sin(PI * leap),
      at.z,
    );
    this.root.rotation.set(0, heading, 0.9 * cos(PI * leap));
    this.tail.rotation.y = 0.4 * sin(20 * time);
    const spread = min(1, this.t / 1.6);
    this.ring.visible = spread < 1;
    this.ring.position.set(at.x + 1.1 * scale * way, at.y + 0.02, at.z);
    this.ring.scale.setScalar(scale * (0.3 + 1.2 * spread) * (1 - 0.4 * spread));
    if (this.t <= 1.6) return;
    this.t = -1;
    this.wait = between(6, 16);
  }
}

export class Sailboat implements AmbientPiece {
  private readonly root = new Group();

  constructor(
    stage: ActivityStage,
    private from: Point,
    private to: Point,
    scale: number,
    /** Seconds of a crossing. */
    private period = 90,
    sail = 0xfff4e0,
    hull = 0xc77d62,
  ) {
    const { root } = this;
    stage.root.add(root);
    root.scale.setScalar(scale);
    ball(stage, root, hull, [0, 0.15, 0], [1, 0.28, 0.32]);
    shapePart(stage, root, 'rod', 0x8a6a50, 0, 1, 0, 0.04, 1.6, 0.04);
    shapePart(stage, root, 'cone', sail, 0.2, 1.05, 0, 0.55, 1.5, 0.06).rotation.z = -0.08;
    shapePart(stage, root, 'cone', 0xf1b2a2, -0.3, 0.95, 0, 0.3, 1.1, 0.05);
    clearShadows(root);
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { root } = this;
    lerpPoint(this.from, this.to, reduced ? 0.35 : fraction(time / this.period), root.position);
    if (!reduced) root.position.y += 0.03 * sin(1.1 * time);
    root.rotation.z = reduced ? 0 : 0.04 * sin(0.9 * time);
  }
}
