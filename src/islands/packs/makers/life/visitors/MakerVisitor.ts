// The base of the workshops' visitors: an animal comes to a place, stays a while, answers a tap, and leaves. Each kind
// adds its body and its states. With calm motion each state is a still pose, or the visitor is gone.

import { type Group, type Object3D, Vector3 } from 'three';
import { groundHeading } from '../../../../../activities/ambient/motion';
import type { ShapeKit } from '../../../../../activities/ambient/shapeKit';
import type { Ball, Guest } from '../../../../../activities/guests/Guest';
import type { VisitorTone, VisitorVoice } from '../../../../../activities/guests/VisitorVoice';
import { clamp01 } from '../../../../../world/kit/easing';
import { type Path, splinePoint } from '../paths';

const { hypot } = Math;

/** Poses the visitor `t` seconds after its state began. */
type Act = (t: number, dt: number) => void;

interface AnySite {
  scale?: number;
}

export abstract class MakerVisitor<Site extends AnySite, State extends string = string>
  implements Guest<Site>
{
  state: State | 'idle' | 'away' = 'away';
  abstract readonly kind: string;
  readonly root: Group;
  /** The middle of the body, at which taps aim. */
  abstract readonly focus: Object3D;
  /** The radius of the body before it is scaled. */
  abstract readonly radius: number;
  /** The scale of the body, unless the site has one. */
  protected abstract readonly size: number;
  protected abstract readonly tones: readonly VisitorTone[];
  protected abstract readonly acts: Readonly<Record<State | 'idle', Act>>;
  /** The poses for calm motion. In a state without one the visitor disappears. */
  protected abstract readonly calmActs: Partial<Readonly<Record<State, Act>>>;
  /** How long the present state has lasted, in seconds. */
  protected t = 0;
  protected site!: Site;

  constructor(
    protected readonly kit: ShapeKit,
    protected readonly world: Object3D,
    private readonly voice: VisitorVoice,
  ) {
    this.root = kit.group(world);
    this.root.rotation.order = 'YZX';
    this.root.visible = false;
  }

  /** Begins the visit at a site. */
  protected abstract arrive(site: Site): void;
  protected abstract answer(): void;
  protected abstract depart(): void;

  get away(): boolean {
    return this.state === 'away';
  }

  get ball(): Ball {
    this.root.updateWorldMatrix(true, true);
    return { middle: this.focus.getWorldPosition(new Vector3()), radius: this.radius * this.root.scale.x };
  }

  /** The ball around the body of a visitor whose feet are here. */
  ballAt({ x, y, z }: Vector3, { scale = this.size }: Site): Ball {
    const radius = this.radius * scale;
    return { middle: new Vector3(x, y + radius, z), radius };
  }

  begin(site: Site): void {
    this.site = site;
    this.root.rotation.set(0, 0, 0);
    this.root.scale.setScalar(site.scale ?? this.size);
    this.arrive(site);
  }

  tap(): boolean {
    if (this.state !== 'idle') return false;
    this.voice.say(this.tones);
    this.answer();
    return true;
  }

  leave(): void {
    if (this.state === 'idle') this.depart();
  }

  step(dt: number, calm: boolean): void {
    const { state } = this;
    if (state === 'away') return;
    // A visitor shows only from its first step on: before, it would flash up where its last visit ended.
    this.root.visible = true;
    this.t += dt;
    if (!calm) this.acts[state](this.t, dt);
    else if (state !== 'idle') {
      const act = this.calmActs[state];
      if (act) act(this.t, dt);
      else this.hide();
    }
  }

  protected go(state: State | 'idle'): void {
    this.state = state;
    this.t = 0;
  }

  protected hide(): void {
    this.state = 'away';
    this.root.visible = false;
    this.voice.hush();
  }

  /** Sets the visitor to a part of a path, facing the way it goes. With a negative `ahead` it goes backwards. */
  protected follow(path: Path, part: number, ahead: number, least = 0.002): void {
    const { position, rotation } = this.root;
    splinePoint(path, part, position);
    const next = splinePoint(path, clamp01(part + ahead));
    if (hypot(next.x - position.x, next.z - position.z) > least)
      rotation.set(0, groundHeading(position, next), 0);
  }

  protected put({ x, y, z }: Vector3, heading: number): void {
    this.root.position.set(x, y, z);
    this.root.rotation.set(0, heading, 0);
  }
}
