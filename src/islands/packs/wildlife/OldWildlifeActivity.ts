// The scene of the six jungle games. Its controls are measured at their middle and show the help where they are
// through zones of their own; a wrong move is heard; each finished round is celebrated, and the sticker won once.

import type { GameObjects } from 'phaser';
import { Box3, Fog, type Material, Object3D, Vector3 } from 'three';
import type { Point3 } from '../../../activities/ActivityStage';
import { Bounces } from '../../../activities/kits/bounce';
import { worldPose } from '../../../activities/kits/carry';
import { nearView } from '../../../activities/kits/nearView';
import type { Press } from '../../../activities/kits/onePress';
import type { VisitorKind, VisitorSpot } from '../../../activities/visitors/controller';
import type { ActivityId } from '../../../core/activityIds';
import type { HelpMove } from '../../../core/gameHelp';
import { visibleInTree } from '../../../world/kit/visibleInTree';
import { type HabitatControl, HabitatScene } from '../../habitat/OldHabitatScene';
import {
  buildJungleScenery,
  framePicture,
  JUNGLE_VISITOR_KINDS,
  JungleKit,
  type JunglePlace,
  type JungleScenery,
  jungleCameraView,
  jungleVisitorSpots,
} from './environment';

const SKY = 0xaedbe2;
/** The part of a wide view that the game needs, and how much higher it lies. */
const NEAR: Record<JunglePlace, readonly [part: number, up: number]> = {
  picnic: [0.72, 0.7],
  spa: [0.72, 0],
  bridges: [0.61, 0],
  nursery: [0.83, 0],
  choir: [0.66, 0.75],
  ferry: [0.55, 0.7],
};
/** The sides of a tablet leave less room than those of a wide screen. */
const TABLET = { narrowest: 1.2, widest: 1.5, part: 1.4 };
/** Here haze lies over the water; elsewhere it would hide the clouds. */
const HAZY: readonly JunglePlace[] = ['spa', 'bridges', 'ferry'];
const HAZE = { from: 32, to: 68 };
const LEAST_SIZE = 44;
const OOPS = { frequency: 196, seconds: 0.18 };

function placeView(place: JunglePlace, W: number, H: number) {
  const view = jungleCameraView(place, W, H);
  const [part, up] = NEAR[place];
  const aspect = W / H;
  const tablet = aspect > TABLET.narrowest && aspect < TABLET.widest;
  return tablet
    ? nearView(view, TABLET.widest, Math.min(1, TABLET.part * part), up)
    : nearView(view, aspect, part, up);
}

export abstract class WildlifeActivity extends HabitatScene {
  private scenery?: JungleScenery;
  private frame?: (age: number) => void;
  private readonly bounces = new Bounces();
  private readonly zones = new Map<string, GameObjects.Zone>();
  /** The press whose control is dragged in its place. */
  private mounted: Press<HabitatControl> | null = null;

  constructor(id: ActivityId) {
    super(id, SKY);
  }

  override create(): void {
    this.zones.clear();
    super.create();
  }

  /** Grows the jungle around the game, looks at it and lets its visitors come. The game builds its props with the kit. */
  protected enter(place: JunglePlace): JungleKit {
    const { stage, W, H } = this;
    const view = placeView(place, W, H);
    const { position, target, fov, shadowSpan } = view;
    this.camera(position, target, fov, shadowSpan);
    if (HAZY.includes(place)) stage.scene.fog = new Fog(SKY, HAZE.from, HAZE.to);
    const kit = new JungleKit();
    this.scenery = buildJungleScenery(stage.root, place, kit);
    this.frame = framePicture(stage, place, kit);
    const spots = () => jungleVisitorSpots(stage.root, place, stage.camera.position);
    this.invite(JUNGLE_VISITOR_KINDS[place], kit.c.material, spots);
    return kit;
  }

  camera(position: Point3, target: Point3, fov = 48, shadowSpan = 24): void {
    this.stage.setPerspective({ position, target, fov, shadowSpan });
  }

  invite(
    kinds: readonly VisitorKind[],
    material: (colour: number) => Material,
    spots: () => readonly VisitorSpot[],
  ): void {
    this.makeVisitors(kinds, spots, material);
  }

  /** Add a control after its meshes: its middle is measured here. */
  override addControl(id: string, object: Object3D, enabled?: () => boolean, size?: number): Object3D {
    super.addControl(id, object, enabled, size);
    const control = this.controls[this.controls.length - 1];
    control.size = Math.max(LEAST_SIZE, control.size);
    object.updateWorldMatrix(true, true);
    const box = new Box3().setFromObject(object);
    control.focus = new Object3D();
    if (!box.isEmpty()) control.focus.position.copy(object.worldToLocal(box.getCenter(new Vector3())));
    object.add(control.focus);
    this.zones.set(id, this.add.zone(0, 0, control.size, control.size).setName(this.nameOf(id)));
    return object;
  }

  /** What is pressed gives way: its model does, for the thing itself is posed by others. Call it in `down`. */
  protected squash(): void {
    const [model] = this.hand.current?.target.object.children ?? [];
    if (model) this.bounces.start(model, this.age);
  }

  /** The pressed control is dragged in its place: its release counts wherever it happens. Call it in `down`. */
  mountedDrag(): void {
    this.mounted = this.hand.current;
  }

  protected override counts(press: Press<HabitatControl>): boolean {
    return this.mounted === press || super.counts(press);
  }

  protected mistakeCount(): number {
    return this.gameplaySample().mistakes;
  }

  protected override play(step: () => void): void {
    const before = this.mistakeCount();
    super.play(step);
    if (this.mistakeCount() <= before) return;
    const tone = () => this.sounds.sound(OOPS.frequency, OOPS.seconds, 'triangle');
    this.sounds.sample('growing-oops', tone);
  }

  protected releasePose(object: Object3D) {
    return worldPose(object);
  }

  protected override live(dt: number): void {
    this.scenery?.animate(this.age);
    this.frame?.(this.age);
    this.bounces.update(this.age, false);
    super.live(dt);
    this.layZones();
  }

  private layZones(): void {
    for (const control of this.controls) {
      const { x, y, visible } = this.stage.project(control.focus);
      const zone = this.zones.get(control.id);
      zone?.setPosition(x, y).setVisible(visible && visibleInTree(control.object));
      zone?.setActive(control.enabled());
    }
  }

  override helpMove(): HelpMove | null {
    return this.carrying ? null : super.helpMove();
  }
}
