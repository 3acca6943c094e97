// A little game that stands in where an activity is still to be built: three taps open a sleepy gift box.

import { type Group, SphereGeometry, TorusGeometry } from 'three';
import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import type { HelpMove } from '../core/gameHelp';
import { settings } from '../core/settings';
import { playSound, playTone } from '../core/sound';
import { clamp01 } from '../world/kit/easing';
import type { ActivityStage } from './ActivityStage';
import { BaseActivity } from './BaseActivity';

const TAPS_TO_OPEN = 3;
const BOX = { width: 2.6, height: 2, lid: 0.5, corner: 0.22 };
/** Seconds after a tap when all is still again. */
const AT_REST = 9;
const FACE_COLOUR = 0x4a4a58;
const INSIDE_COLOUR = 0x6b5a63;
const CREAM = 0xfff6e2;
const BALLOON_COLOURS = [0xf2786d, 0xffd15c, 0x74b9e8, 0x8fce8a, 0xc79be0];
const CAMERA = { fov: 34, halfWidth: 3.7, halfHeight: 4.3, height: 0.34, target: [0, 2.1, 0] } as const;

/** Sky, ground, box and ribbon. */
const PALETTES = [
  [0xcfeef2, 0x9ed9b0, 0xf58f7c, 0xfff0b8],
  [0xffe7cf, 0xf3c99a, 0x68b7b0, 0xfff3d0],
  [0xe3e2fa, 0xb9c6f0, 0xf6bd55, 0xf4736b],
  [0xd5f0e0, 0x9bd0a8, 0xb58bd6, 0xffe08a],
  [0xffe0e4, 0xf2b6c2, 0x6aa9de, 0xfff3d0],
  [0xfff0c6, 0xcfdc92, 0xe9799c, 0xd7f3ea],
] as const;

export function placeholderScene(id: ActivityId) {
  return class extends Placeholder {
    constructor() {
      super(id);
    }
  };
}

class Placeholder extends BaseActivity {
  private taps = 0;
  private lastTap = Number.NEGATIVE_INFINITY;

  constructor(private readonly id: ActivityId) {
    super(id);
  }

  create(): void {
    const seed = [...this.id].reduce((sum, letter) => sum + letter.charCodeAt(0), 0);
    const [sky, ground, boxColour, ribbon] = PALETTES[seed % PALETTES.length];
    this.setup(sky);
    this.lastTap = Number.NEGATIVE_INFINITY;
    const { stage } = this;
    const slope = Math.tan(((CAMERA.fov / 2) * Math.PI) / 180);
    const distance = Math.max(CAMERA.halfHeight / slope, (CAMERA.halfWidth * this.H) / (slope * this.W));
    const [x, y, z] = CAMERA.target;
    stage.setPerspective({
      fov: CAMERA.fov,
      position: [x, y + distance * CAMERA.height, z + distance],
      target: CAMERA.target,
      shadowSpan: 9,
    });
    buildGround(stage, ground, ribbon);
    const gift = buildGift(stage, boxColour, ribbon);

    const zone = this.add.zone(0, 0, 10, 10).setName(this.zoneName).setInteractive({ useHandCursor: true });
    zone.on('pointerdown', () => this.tap());
    stage.animate(elapsed => {
      const since = settings.reducedMotion ? AT_REST : Math.min(AT_REST, elapsed - this.lastTap);
      poseGift(gift, this.taps, since, elapsed);
      const centre = stage.project(gift.middle);
      const size = Math.max(64, Math.abs(stage.project(gift.box).y - centre.y) * 2.6);
      zone.setPosition(centre.x, centre.y).setSize(size, size);
    });
  }

  override helpMove(): HelpMove | null {
    return this.isOpen ? null : { from: this.zoneName, gesture: 'tap' };
  }

  getState() {
    return { taps: this.taps, open: this.isOpen };
  }

  private get zoneName(): string {
    return `${this.id}-gift`;
  }

  private get isOpen(): boolean {
    return this.taps >= TAPS_TO_OPEN;
  }

  private tap(): void {
    this.lastTap = this.stage.elapsed;
    if (this.isOpen) {
      this.taps = 0;
      this.completed = false;
      counters.replay();
      playSound('ui-tap', () => playTone(330, 0.1));
      return;
    }
    this.taps++;
    counters.action();
    counters.progress();
    playSound(this.isOpen ? 'fantasy-sparkle' : 'bubble-pop', () => playTone(380 + 90 * this.taps, 0.12));
    if (this.isOpen) this.win(this.id);
  }
}

interface Gift {
  /** Stands on the ground and squashes as a whole. */
  box: Group;
  middle: Group;
  lid: Group;
  eyes: Group[];
  balloons: Group[];
}

function buildGround(stage: ActivityStage, ground: number, trim: number): void {
  const hill = new SphereGeometry(24, 96, 64);
  stage.mesh(stage.root, ground, hill, 0, -24.35, 0);
  stage.cylinder(stage.root, CREAM, 0, -0.28, 0, 2.9, 3, 0.3);
  stage.cylinder(stage.root, trim, 0, -0.07, 0, 2.45, 2.55, 0.14);
  for (let lamp = 0; lamp < 16; lamp++) {
    const angle = (lamp / 16) * 2 * Math.PI;
    const colour = BALLOON_COLOURS[lamp % BALLOON_COLOURS.length];
    stage.sphere(stage.root, colour, 2.97 * Math.cos(angle), -0.22, 2.97 * Math.sin(angle), 0.12);
  }
}

function buildGift(stage: ActivityStage, colour: number, ribbon: number): Gift {
  const { width, height, lid: lidHeight, corner } = BOX;
  const front = width / 2;
  const box = stage.worldGroup();
  const middle = stage.worldGroup(0, height * 0.62, 0);
  stage.box(box, colour, 0, height / 2, 0, width, height, width, corner);
  for (const side of [-1, 1])
    stage.box(box, ribbon, side * (front + 0.005), height / 2, 0, 0.05, height - 0.1, 0.5, 0.02);

  const inside = width - 0.5;
  stage.box(box, INSIDE_COLOUR, 0, height - 0.02, 0, inside, 0.06, inside, 0.03);

  const eyes = [-1, 1].map(side => {
    const eye = stage.worldGroup(side * 0.48, 1.08, front + 0.01);
    box.add(eye);
    stage.sphere(eye, FACE_COLOUR, 0, 0, 0, 0.14, 0.17, 0.05);
    stage.sphere(eye, 0xffffff, -0.04, 0.07, 0.045, 0.045, 0.05, 0.02);
    stage.sphere(box, 0xf9a9a0, side * 0.82, 0.84, front + 0.005, 0.16, 0.1, 0.02);
    return eye;
  });
  const smile = stage.mesh(
    box,
    FACE_COLOUR,
    new TorusGeometry(0.2, 0.04, 8, 20, Math.PI),
    0,
    0.9,
    front + 0.01,
  );
  smile.rotation.z = Math.PI;

  const lid = stage.worldGroup();
  stage.box(lid, colour, 0, lidHeight / 2, 0, width + 0.3, lidHeight, width + 0.3, corner);
  stage.box(lid, ribbon, 0, lidHeight / 2, 0, width + 0.34, lidHeight + 0.05, 0.5, 0.04);
  stage.box(lid, ribbon, 0, lidHeight / 2, 0, 0.5, lidHeight + 0.05, width + 0.34, 0.04);
  for (const side of [-1, 1]) {
    const loop = stage.torus(lid, ribbon, side * 0.42, lidHeight + 0.34, 0, 0.32, 0.12);
    loop.rotation.z = side * 0.5;
    loop.scale.set(1.15, 0.85, 1.4);
  }
  stage.sphere(lid, ribbon, 0, lidHeight + 0.16, 0, 0.2);

  const balloons = BALLOON_COLOURS.map(balloonColour => {
    const balloon = stage.worldGroup();
    stage.sphere(balloon, balloonColour, 0, 0, 0, 0.5, 0.58, 0.5);
    stage.cone(balloon, balloonColour, 0, -0.6, 0, 0.11, 0.14);
    stage.cylinder(balloon, CREAM, 0, -1.15, 0, 0.015, 0.015, 1);
    return balloon;
  });
  return { box, middle, lid, eyes, balloons };
}

const outBack = (part: number) => 1 + 2.7 * (part - 1) ** 3 + 1.7 * (part - 1) ** 2;

/** The whole pose follows from the taps and the time since the last one, so a restart shows the same picture. */
function poseGift({ box, lid, eyes, balloons }: Gift, taps: number, since: number, time: number): void {
  const open = taps >= TAPS_TO_OPEN;
  const spring = Math.exp(-4.5 * since) * Math.sin(17 * since);
  const breath = settings.reducedMotion ? 0 : 0.008 * Math.sin(2.1 * time);
  const squash = 1 - 0.2 * spring + breath;
  box.scale.set(1 / Math.sqrt(squash), squash, 1 / Math.sqrt(squash));

  const flight = open ? clamp01(since / 0.8) : 0;
  const leap = Math.sin(Math.PI * flight);
  lid.position.set(1.7 * flight, BOX.height * squash * (1 - flight) + 1.32 * flight + 2.6 * leap, 0);
  lid.rotation.set(0, 0, -1.15 * flight - 0.35 * spring * (open ? 0 : 1));

  const awake = taps > 0 ? 1 : 0.18;
  const blink = !settings.reducedMotion && time % 4.3 < 0.13 ? 0.12 : 1;
  for (const eye of eyes) {
    const [, glint] = eye.children;
    eye.scale.y = awake * blink;
    glint.visible = taps > 0;
  }

  balloons.forEach((balloon, index) => {
    const rise = open ? clamp01((since - 0.15 - 0.1 * index) / 1.1) : 0;
    balloon.visible = rise > 0;
    const place = index - (balloons.length - 1) / 2;
    const lift = outBack(rise);
    const bob = settings.reducedMotion ? 0 : 0.09 * Math.sin(1.4 * time + 1.7 * index);
    balloon.position.set(
      place * 1.15 * lift,
      1.2 + (3.5 - 0.28 * place * place) * lift + bob,
      -0.3 + 0.25 * (index % 2),
    );
    balloon.scale.setScalar(0.3 + 0.7 * rise);
    balloon.rotation.z = -0.07 * place + bob * 0.4;
  });
}
