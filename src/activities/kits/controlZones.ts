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
  /** Takes no press unless all of its zone lies on the screen. */
  whole?: boolean;
  /** Asked every frame: a control that is not there takes no press. */
  there?(): boolean;
}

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

  private place({ zone, thing, reach, whole, there }: Control): void {
    const { stage, W, H } = this.scene;
    const { x, y, visible } = stage.project(thing);
    const { width, height } = reachOnScreen(stage, thing, reach);
    zone.setPosition(x, y).setSize(width, height);
    const [left, top] = [x - width / 2, y - height / 2];
    const onScreen = !whole || (left >= 0 && left + width <= W && top >= 0 && top + height <= H);
    zone.input!.enabled = visible && onScreen && (there?.() ?? true);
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
