// The things that a child can press: each is a 3D thing with an invisible zone that follows it on the screen. The
// help finds them by their names.

import type Phaser from 'phaser';
import { type Object3D, Vector3 } from 'three';
import type { ActivityStage, ProjectedPoint, ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';

/** How much of the screen answers a press: what shows of the thing, and on a small screen what a finger needs. */
export interface Reach {
  /** In world units. */
  width: number;
  height: number;
  /** In layout pixels. */
  least: readonly [width: number, height: number];
  /** So that large things close together leave each other room. */
  most?: readonly [width: number, height: number];
}

export interface ControlOptions {
  /** A control behind others takes only the presses that they leave. */
  behind?: boolean;
  /** What must lie on the screen for a press: all of its zone, or its middle, clear of the edges. */
  within?: 'whole' | 'middle';
  /** Asked every frame: a control that is not there takes no press. */
  there?(): boolean;
}

/** In layout pixels: nearer to the edge no middle takes a press. The header lies at the top. */
const EDGE = { side: 22, top: 56, bottom: 22 };
/** How near to a place's middle a thing must be let go, as a part of the size of its zone. */
const DROP_REACH = 0.6;

export interface Control extends ControlOptions {
  name: string;
  thing: Object3D;
  reach: Reach;
  zone: Phaser.GameObjects.Zone;
}

export class ControlZones {
  private readonly controls = new Map<string, Control>();

  constructor(private readonly scene: BaseActivity) {}

  /** The zone's middle follows the thing's origin. */
  add(name: string, thing: Object3D, reach: Reach, options: ControlOptions = {}): Control {
    const zone = this.scene.add.zone(0, 0, ...reach.least).setName(name);
    zone.setInteractive({ useHandCursor: true });
    const control = { ...options, name, thing, reach, zone };
    this.controls.set(name, control);
    this.place(control);
    return control;
  }

  remove(name: string): void {
    this.controls.get(name)?.zone.destroy();
    this.controls.delete(name);
  }

  get(name: string): Control | undefined {
    return this.controls.get(name);
  }

  /** Once a frame: lays every zone over its thing. What cannot be seen takes no press. */
  follow(): void {
    for (const control of this.controls.values()) this.place(control);
  }

  /** The one that a press means: the nearest of those whose zone lies under the finger, those in front first. */
  at({ x, y }: ScreenPoint, takes: (control: Control) => boolean = () => true): Control | undefined {
    const distance = ({ zone }: Control) => Math.hypot(zone.x - x, zone.y - y);
    const covers = (control: Control) => {
      const { zone } = control;
      const under = Math.abs(zone.x - x) <= zone.width / 2 && Math.abs(zone.y - y) <= zone.height / 2;
      return under && zone.input!.enabled && takes(control);
    };
    const order = (a: Control, b: Control) =>
      Number(a.behind ?? false) - Number(b.behind ?? false) || distance(a) - distance(b);
    return [...this.controls.values()].filter(covers).sort(order)[0];
  }

  /** Where a thing belongs that is let go here: the nearest of these places, if it is near enough. */
  placeAt({ x, y }: ScreenPoint, names: readonly string[]): string | undefined {
    const places = names.flatMap(name => {
      const zone = this.controls.get(name)?.zone;
      if (!zone?.input?.enabled) return [];
      const [dx, dy] = [Math.abs(zone.x - x), Math.abs(zone.y - y)];
      const inReach = Math.max(dx, dy) <= DROP_REACH * zone.width;
      return [{ name, distance: Math.hypot(dx, dy), inReach }];
    });
    const [nearest] = places.sort((a, b) => a.distance - b.distance);
    return nearest?.inReach ? nearest.name : undefined;
  }

  /** Whether a point lies this near to the middle of a control that can be seen. */
  near(name: string, point: ScreenPoint, radius: number): boolean {
    const { x, y, visible } = this.onScreen(name);
    return visible && Math.hypot(x - point.x, y - point.y) <= radius;
  }

  onScreen(name: string): ProjectedPoint {
    const control = this.controls.get(name);
    return control ? this.scene.stage.project(control.thing) : { x: 0, y: 0, visible: false };
  }

  /** For outside inspection. */
  state() {
    return [...this.controls.values()].map(({ name, zone: { x, y, width, height, input } }) => ({
      name,
      x,
      y,
      width,
      height,
      enabled: input!.enabled,
    }));
  }

  private place({ zone, thing, reach, within, there }: Control): void {
    const { stage, W, H } = this.scene;
    const { x, y, visible } = stage.project(thing);
    const { width, height } = reachOnScreen(stage, thing, reach);
    zone.setPosition(x, y).setSize(width, height);
    const whole = { side: width / 2, top: height / 2, bottom: height / 2 };
    const margin = within === 'whole' ? whole : EDGE;
    const clear = x >= margin.side && x <= W - margin.side && y >= margin.top && y <= H - margin.bottom;
    zone.input!.enabled = visible && (!within || clear) && (there?.() ?? true);
  }
}

/** The size of a thing's reach in layout pixels. */
export function reachOnScreen(stage: ActivityStage, thing: Object3D, reach: Reach) {
  const { width, height, least, most = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY] } = reach;
  const { camera, H } = stage;
  const depth = -thing.getWorldPosition(new Vector3()).applyMatrix4(camera.matrixWorldInverse).z;
  const unit = (camera.projectionMatrix.elements[5] * H) / 2 / depth;
  return {
    width: Math.max(least[0], Math.min(most[0], width * unit)),
    height: Math.max(least[1], Math.min(most[1], height * unit)),
  };
}
