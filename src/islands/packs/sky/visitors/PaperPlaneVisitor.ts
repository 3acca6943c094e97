// A paper plane that glides along a line across the sky and always flies it to the end; tapped, it loops the loop.

import {
  BufferGeometry,
  CatmullRomCurve3,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshStandardMaterial,
  Vector3,
} from 'three';
import { type AmbientSpot, AmbientVisitor } from '../../../../activities/ambient/AmbientVisitor';
import {
  clampedSmoothstep,
  HEADING_ORDER,
  headingVector,
  turnToward,
} from '../../../../activities/ambient/motion';
import type { VisitorTone, VisitorVoice } from '../../../../activities/guests/VisitorVoice';
import type { Point } from '../../../../world/kit/drawn';

const { sin, cos, atan2, hypot, min, PI } = Math;

const SIZE = 1.3;
/** Speeds, in world units a second. */
const SPEED = { glide: 2.3, calm: 1.2, afterLoop: 3.3 };
const LOOP_SECONDS = 1.3;
const TURN = 0.25;
const SAMPLES = 11;

const TONES: VisitorTone[] = [
  [0, 520, 0.07, 'triangle'],
  [0.09, 700, 0.07, 'triangle'],
  [0.18, 880, 0.08, 'triangle'],
  [1.05, 660, 0.1],
];
const CALM_TONES: VisitorTone[] = [[0, 700, 0.08, 'triangle']];

type Triangle = readonly [Point, Point, Point];

const NOSE: Point = [0.9, 0, 0];
const TAIL: Point = [-0.6, 0, 0];
const WINGS: readonly Triangle[] = [
  [NOSE, [-0.6, 0.07, -0.55], TAIL],
  [NOSE, TAIL, [-0.6, 0.07, 0.55]],
];
const KEEL: readonly Triangle[] = [[NOSE, TAIL, [-0.6, -0.2, 0]]];
const STRIPES: readonly Triangle[] = [
  [
    [-0.3, 0.046, -0.4],
    [-0.6, 0.071, -0.56],
    [-0.45, 0.062, -0.42],
  ],
  [
    [-0.3, 0.046, 0.4],
    [-0.45, 0.062, 0.42],
    [-0.6, 0.071, 0.56],
  ],
];

export interface PlaneSpot extends AmbientSpot {
  readonly route: readonly Vector3[];
}

export class PaperPlaneVisitor extends AmbientVisitor<PlaneSpot> {
  private readonly plane = new Group();
  private curve = new CatmullRomCurve3([new Vector3(), new Vector3(1, 0, 0)]);
  private length = 1;
  /** How much of the line has been flown, from 0 to 1. */
  private along = 0;
  private readonly loopFrom = new Vector3();
  private loopHeading = 0;
  private readonly tangent = new Vector3();

  constructor(spots: readonly PlaneSpot[], voice: VisitorVoice) {
    super('plane', 0.8 * SIZE, spots, voice);
    this.plane.rotation.order = HEADING_ORDER;
    this.plane.scale.setScalar(SIZE);
    this.object.add(this.plane);
    this.fold(0xfbf8ef, WINGS);
    this.fold(0xbfe0ef, KEEL);
    this.fold(0xf2a7c3, STRIPES).castShadow = false;
  }

  private fold(color: number, triangles: readonly Triangle[]): Mesh {
    const geometry = new BufferGeometry();
    geometry.setAttribute('position', new Float32BufferAttribute(triangles.flat(2), 3));
    geometry.computeVertexNormals();
    const paper = new Mesh(geometry, new MeshStandardMaterial({ color, roughness: 0.75, side: DoubleSide }));
    paper.castShadow = true;
    this.plane.add(paper);
    return paper;
  }

  override samples({ route }: PlaneSpot): Vector3[] {
    return new CatmullRomCurve3([...route]).getSpacedPoints(SAMPLES - 1);
  }

  protected override enter(): void {
    this.curve = new CatmullRomCurve3([...this.spot!.route]);
    this.length = this.curve.getLength();
    this.along = 0;
  }

  protected override cheer(calm: boolean): void {
    this.voice.say(calm ? CALM_TONES : TONES);
    this.loopFrom.copy(this.plane.position);
    this.loopHeading = this.plane.rotation.y;
  }

  /** A plane that is asked to leave still flies its line to the end. */
  override leave(): void {}

  protected animate(dt: number, calm: boolean): void {
    const { plane, phase, t } = this;
    this.focus.copy(plane.position);
    if (phase === 'arrive') {
      const { x, z } = this.curve.getTangentAt(0);
      plane.rotation.y = atan2(-z, x);
      this.go('stay');
      this.glide(dt, SPEED.glide, 0);
    } else if (phase === 'react' && t < LOOP_SECONDS) this.loop(t);
    else if (this.glide(dt, phase === 'react' ? SPEED.afterLoop : calm ? SPEED.calm : SPEED.glide, t))
      this.go('away');
  }

  private loop(t: number): void {
    const { plane, loopFrom, loopHeading } = this;
    const angle = 2 * PI * clampedSmoothstep(t / LOOP_SECONDS);
    const radius = 1.15 * SIZE;
    plane.position.copy(loopFrom).addScaledVector(headingVector(loopHeading), radius * sin(angle));
    plane.position.y += radius * (1 - cos(angle));
    plane.rotation.set(0, loopHeading, angle);
  }

  /** Moves the plane along its line. Returns true at the end. */
  private glide(dt: number, speed: number, t: number): boolean {
    const { plane, curve, tangent } = this;
    this.along = min(1, this.along + (dt * speed) / this.length);
    curve.getPointAt(this.along, plane.position);
    curve.getTangentAt(this.along, tangent);
    plane.position.y += 0.12 * sin(1.7 * t);
    const heading = turnToward(plane.rotation.y, atan2(-tangent.z, tangent.x), TURN);
    const pitch = atan2(tangent.y, hypot(tangent.x, tangent.z)) + 0.05 * sin(1.7 * t + 0.6);
    plane.rotation.set(0.14 * sin(0.9 * t), heading, pitch);
    return this.along === 1;
  }
}
