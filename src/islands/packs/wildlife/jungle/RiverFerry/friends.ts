// The four monkeys. Three wear a leaf; the fourth wears a full moon, sleeps, and dreams in letters.

import { Group, type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import type { ObjectPose } from '../../../../../activities/kits/carry';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { isMesh, makeUnpickable, SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';

const { PI, min, sin } = Math;

const FURS = [0xbd8b58, 0xad7950, 0xc19d6b, 0xa88060];
const EYE_COLOUR = 0x3e505b;
const UP = new Vector3(0, 1, 0);

/** The pose of a friend that stands upright at a place. */
export const standing = (position: Vector3, scale: number, yaw = 0): ObjectPose => ({
  position,
  quaternion: new Quaternion().setFromAxisAngle(UP, yaw),
  scale: new Vector3().setScalar(scale),
});

export class Friend {
  readonly monkey: Group;
  private readonly rig: AnimalRig;
  private readonly eyes: readonly Object3D[];
  private readonly lashes: Group;
  private readonly leaf: Group;
  private readonly moon: Group;
  private readonly dreams: Group;

  constructor(
    root: Object3D,
    kit: JungleKit,
    private readonly index: number,
  ) {
    this.monkey = kit.animal('monkey', FURS[index]);
    this.rig = this.monkey.userData.rig;
    root.add(this.monkey);
    for (const part of this.monkey.children) if (!isMesh(part)) withoutShadows(part);
    const head = this.rig.head!;
    this.eyes = head.children.filter(part => (part as Mesh).material === kit.c.material(EYE_COLOUR));
    this.lashes = kit.c.group(head, 0, 0.08, 0.3);
    for (const side of SIDES) closedEye(kit, this.lashes, 0.11 * side, 0.05);
    withoutShadows(kit.merge(this.lashes));
    this.leaf = badge(kit, this.monkey, 0xfff4d8, disc => {
      const leaf = kit.leaf(disc, 0, -0.015, 0.035, 0x54885a, 0.3);
      leaf.rotation.set(PI / 2, 0, 0.5, 'ZXY');
    });
    this.moon = badge(kit, this.monkey, 0x7e97ba, disc => {
      ball(kit.c, disc, 0xffe9a6, [0, 0, 0.02], 0.145, 0.145, 0.03);
      const face = kit.c.group(disc, 0, 0.02, 0.05);
      for (const side of SIDES) closedEye(kit, face, 0.055 * side, 0.032);
      closedEye(kit, face, 0, 0.04).position.y = -0.07;
    });
    this.dreams = kit.c.group(this.monkey, 0.2, 1.4, 0.1);
    this.dreams.name = 'sleep-zs';
    this.dreams.visible = false;
    for (const _ of [0, 1]) this.dreams.add(letterZ(kit));
  }

  /** Lets the friend look about or, while it is `asleep`, dream. The sleepy friend wakes while it is carried. */
  live(sleepy: boolean, asleep: boolean, age: number): void {
    const { index, rig } = this;
    this.leaf.visible = !sleepy;
    this.moon.visible = sleepy;
    this.dreams.visible = asleep;
    for (const eye of this.eyes) eye.visible = !asleep;
    this.lashes.visible = asleep;
    if (asleep) {
      rig.head?.rotation.set(0.5 + 0.05 * sin(1.1 * age + index), 0, 0.12);
      if (rig.tail) rig.tail.rotation.y = 0.14 * sin(0.5 * age + index);
      this.dream(age);
    } else {
      rig.head?.rotation.set(0, 0.3 * sin(0.6 * age + 1.7 * index), 0);
      if (rig.tail) rig.tail.rotation.y = 0.14 * sin(1.3 * age + index);
    }
  }

  private dream(age: number): void {
    this.dreams.children.forEach((letter, d) => {
      const part = (0.45 * age + 0.5 * d) % 1;
      letter.position.set(0.08 * sin(5 * part + d) + 0.22 * d, 0.75 * part, 0);
      letter.scale.setScalar(2.2 * (0.5 + 0.6 * part) * min(1, (1 - part) / 0.15));
    });
  }
}

/** A lid that is shut, a line that sags in its middle. */
function closedEye(kit: JungleKit, parent: Object3D, x: number, width: number): Mesh {
  const line: Point[] = [
    [x - width, 0.4 * width, -0.2 * width],
    [x, -0.4 * width, 0],
    [x + width, 0.4 * width, -0.2 * width],
  ];
  return tubeAlong(kit.c, parent, 0x4a3a36, line, 0.28 * width, 6, 5);
}

/** A round badge on the chest, large enough to be seen from afar. */
function badge(kit: JungleKit, monkey: Group, colour: number, draw: (disc: Group) => void): Group {
  const disc = kit.c.group(monkey, 0, 0.5, 0.35);
  disc.rotation.x = -0.12;
  kit.limb(disc, colour, [0, 0, -0.03], [0, 0, 0.02], 0.2);
  draw(disc);
  return withoutShadows(kit.merge(disc));
}

function letterZ(kit: JungleKit): Group {
  const letter = new Group();
  for (const y of [-0.05, 0.05]) kit.plank(letter, 0xffffff, [0, y, 0], [0.12, 0.03, 0.03], 0.01);
  kit.limb(letter, 0xffffff, [-0.045, -0.045, 0], [0.045, 0.045, 0], 0.015);
  // The letters rise in front of the friends behind, who must still hear the child's touch.
  return makeUnpickable(withoutShadows(kit.merge(letter)));
}
