// What moves by itself on the decks of the sky games: lamps glow, clouds bob, flags and plants sway, eyes blink;
// birds fly over the cloud city, sparkles and candy clouds drift round the cotton-candy island. It has no effect on
// the play.

import { CatmullRomCurve3, type Mesh, MeshStandardMaterial, Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { buildBird, flapWings } from '../../../activities/ambient/flyers';
import { hide, type IdleMotion, IdleMotions, swinging } from '../../../activities/ambient/idleMotions';
import { ambientShapeKit, fuse, type ShapeKit } from '../../../activities/ambient/shapeKit';
import { objectsNamed } from '../../../world/kit/objectsNamed';
import { withoutShadows } from '../../../world/kit/shapes';
import type { Setting, SkyPlace } from './skyPlace';

const { sin, cos, abs, floor, min, max, atan2, hypot, PI } = Math;

const LAMP = { colour: 0xffedc4, glow: 0xffcf73, intensity: 0.55 };
const BLINK = { search: 1.2, every: 4.1, seconds: 0.13, closed: 0.15, spread: 4 };
/** The birds fly so far apart that none goes through another's wings. */
const BIRD = { speed: 2.6, apart: 2.1, aside: 0.9, scale: 1.7 };
const SPARKLES = { count: 16, cycle: 2.2, shown: 1.4, colours: [0xfff3c4, 0xffc6e2, 0xc8ecff] };
const CANDY_CLOUDS = [0xf8c8de, 0xcbe7f7, 0xe4d0f4, 0xfbe2c0];
/**
 * So far from the middle, candy clouds leave at one side and come back at the other. A wide screen shows that, so they
 * melt away there.
 */
const SKY_HALF = 26;
const MELTING = 3;
/** The size of the candy clouds at the back. */
const FAR_CLOUD = 1.6;

/** Behind all towers. */
const CITY_BIRD_PATH = [
  [16, 8.5, -24],
  [9, 6.4, -20.6],
  [1, 6.2, -20.8],
  [-6, 6.2, -19],
  [-12, 6.4, -15],
  [-17, 7, -18],
  [-12, 10, -26],
  [2, 10.5, -28],
].map(([x, y, z]) => new Vector3(x, y, z));

/**
 * Where on their path the city's birds are nearest to the child, and how far below the picture's upper edge they must
 * be there, as a part of its height.
 */
const NEAREST = { point: 4, below: 0.11 };
/** How far the birds may come down before the houses hide them, and how far up they fly instead, out of sight. */
const BIRDS = { lowest: -3, unseen: 4 };

const HIGH_BIRD_LOOP = Array.from({ length: 10 }, (_, k) => {
  const angle = (k * 2 * PI) / 10;
  return new Vector3(10 * cos(angle), 12 + 0.6 * sin(2 * angle), -16 + 7 * sin(angle));
});

/** The closed path that the birds fly. */
const BIRD_PATHS: Record<Exclude<Setting, 'cotton'>, Vector3[]> = {
  city: CITY_BIRD_PATH,
  meadow: HIGH_BIRD_LOOP,
  hall: HIGH_BIRD_LOOP,
};
/** The x and z of the pots at the sides. */
const CANDY_FLOWERS: readonly [number, number] = [4.4, -9.6];

/** A number from 0 to 1 that looks random, but is always the same for the same `u`. */
function skyHash(u: number): number {
  const value = sin(12.9898 * u) * 43758.5453;
  return value - floor(value);
}

export function skyAmbience(
  stage: ActivityStage,
  { setting, life: ownLife, candyFlowers: spot }: SkyPlace,
  root: Object3D,
  calm: () => boolean,
): { flowers: Vector3[] } {
  const named = (name: string) => objectsNamed(root, name);
  const kit = ambientShapeKit(stage);
  const motions: IdleMotion[] = [
    glowing(named('sky-lamp') as Mesh[]),
    bobbing(named('sky-edge-cloud')),
    swinging(named('skyline-pennant'), 'y', (t, m) => 0.35 * sin(1.6 * t + m) + 0.08 * sin(4.3 * t + 2 * m)),
    swinging(named('sky-plant'), 'z', (t, m) => 0.02 * sin(0.7 * t + 1.4 * m)),
    swinging(named('flower-patch'), 'z', (t, m) => 0.03 * sin(1.1 * t + m)),
    { update: swinging(named('sky-banner'), 'x', t => 0.08 * sin(1.3 * t)).update },
    blinking(stage.root),
  ];
  const life = kit.group(root);
  life.name = 'sky-ambient';
  const flowers: Vector3[] = [];
  if (setting === 'cotton') {
    flowers.push(...candyFlowers(kit, life, spot), ...candyFlowerPerches());
    motions.push(sparkling(kit, life), driftingCandy(kit, life));
  } else {
    const birds = kit.group(life);
    if (setting === 'city') bringIntoPicture(stage, birds);
    motions.push(circling(kit, birds, BIRD_PATHS[setting]));
  }
  if (ownLife) motions.push(ownLife(kit, life));

  const idle = new IdleMotions(motions);
  stage.animate((time, dt) => idle.update(time, dt, calm()));
  return { flowers };
}

// The scenery itself

function glowing(lamps: readonly Mesh[]): IdleMotion {
  const material = new MeshStandardMaterial({
    color: LAMP.colour,
    emissive: LAMP.glow,
    emissiveIntensity: LAMP.intensity,
    roughness: 0.5,
  });
  for (const lamp of lamps) lamp.material = material;
  return {
    update(t) {
      material.emissiveIntensity = 0.45 + 0.2 * sin(1.2 * t);
    },
    rest() {
      material.emissiveIntensity = LAMP.intensity;
    },
  };
}

function bobbing(clouds: readonly Object3D[]): IdleMotion {
  const heights = clouds.map(cloud => cloud.position.y);
  return {
    update(t) {
      clouds.forEach((cloud, m) => {
        cloud.position.y = heights[m] + 0.12 * sin(0.5 * t + 1.1 * m);
      });
    },
  };
}

/** The pieces come and go, so their eyes are looked for again and again. */
function blinking(root: Object3D): IdleMotion {
  let eyes: Object3D[] = [];
  let wait = 0;
  let known = 0;
  /** For each eye: its height when it is open, and how much earlier than the first eye it blinks. */
  const lids = new WeakMap<Object3D, { open: number; earlier: number }>();
  const look = () => {
    eyes = objectsNamed(root, 'sky-eye');
    for (const eye of eyes)
      if (!lids.has(eye)) lids.set(eye, { open: eye.scale.y, earlier: BLINK.spread * skyHash(known++) });
  };
  return {
    update(t, dt) {
      wait -= dt;
      if (wait <= 0) {
        wait = BLINK.search;
        look();
      }
      for (const eye of eyes) {
        const { open, earlier } = lids.get(eye)!;
        const isClosed = (t + earlier) % BLINK.every < BLINK.seconds;
        eye.scale.y = open * (isClosed ? BLINK.closed : 1);
      }
    },
    rest() {
      for (const eye of eyes) eye.scale.y = lids.get(eye)!.open;
      wait = 0;
    },
  };
}

// The cloud city

/**
 * Where the camera is near, the picture's upper edge would cut the birds off. So they fly lower, or wholly above the
 * picture.
 */
function bringIntoPicture(stage: ActivityStage, birds: Object3D): void {
  const nearest = new Object3D();
  nearest.position.copy(CITY_BIRD_PATH[NEAREST.point]);
  birds.add(nearest);
  while (stage.project(nearest).y < NEAREST.below * stage.H) birds.position.y -= 0.1;
  if (birds.position.y < BIRDS.lowest) birds.position.y = BIRDS.unseen;
  nearest.removeFromParent();
}

function circling(kit: ShapeKit, parent: Object3D, points: Vector3[]): IdleMotion {
  const path = new CatmullRomCurve3(points, true);
  const length = path.getLength();
  const birds = [0, 1, 2].map(k => buildBird(kit, parent, BIRD.scale, k === 1 ? 0xffb3a0 : undefined));
  const [at, along] = [new Vector3(), new Vector3()];
  return {
    update(t) {
      birds.forEach((bird, k) => {
        const { group } = bird;
        const phase = 1.9 * k;
        const part = ((BIRD.speed * t + BIRD.apart * k) / length) % 1;
        path.getPointAt(part, at);
        path.getTangentAt(part, along);
        const flat = hypot(along.x, along.z);
        const aside = (BIRD.aside * (k - 1)) / flat;
        group.visible = true;
        group.position.set(
          at.x - along.z * aside,
          at.y + 0.15 * sin(0.9 * t + phase),
          at.z + along.x * aside,
        );
        group.rotation.set(0.12 * sin(0.7 * t + phase), atan2(-along.z, along.x), atan2(along.y, flat));
        flapWings(bird, t, phase);
      });
    },
    rest: () => hide(birds.map(({ group }) => group)),
  };
}

// The cotton-candy island

/** Two pots of candy flowers; returns where their heads are. */
function candyFlowers(kit: ShapeKit, parent: Object3D, [spotX, spotZ] = CANDY_FLOWERS): Vector3[] {
  return [-1, 1].flatMap(side => {
    const flower = kit.group(parent, spotX * side, 0.15, spotZ);
    kit.cylinder(flower, 0xe8b6c9, 0, 0.25, 0, 0.32, 0.5);
    kit.cylinder(flower, 0x9c7a6c, 0, 0.5, 0, 0.28, 0.04);
    const heads = [0, 1].map(n => {
      const height = 1.4 + 0.55 * n;
      const lean = -side * (n === 0 ? 0.22 : -0.28);
      kit.rod(flower, 0x86c19a, new Vector3(0, 0.5, 0), new Vector3(lean, height, 0), 0.04);
      kit.sphere(flower, n === 0 ? 0xa9d8f2 : 0xf6a6c8, lean, height, 0.02, 0.28, 0.28, 0.12);
      kit.ring(flower, 0xfff3d6, lean, height, 0.12, 0.17);
      kit.sphere(flower, 0xffe08a, lean, height, 0.14, 0.08);
      return new Vector3(spotX * side + lean, 0.15 + height, spotZ + 0.1);
    });
    fuse(flower).name = 'sky-candy-flower';
    return heads;
  });
}

/** Places for visitors to perch on, between the leaves of the plants along both edges. */
function candyFlowerPerches(): Vector3[] {
  return Array.from({ length: 12 }, (_, k) => {
    const row = k % 6;
    const side = k < 6 ? -1 : 1;
    const [x, z] = [side * (8.1 + 0.3 * (row % 2)), -11 + 4 * row];
    return row % 3 === 0
      ? new Vector3(x - 0.9 * side, 3.5, z + 0.7)
      : new Vector3(x - 0.55 * side, 1.25, z + 0.45);
  });
}

function sparkling(kit: ShapeKit, parent: Object3D): IdleMotion {
  const materials = SPARKLES.colours.map(
    color => new MeshStandardMaterial({ color, emissive: color, emissiveIntensity: 0.9, roughness: 0.4 }),
  );
  const sparkles = Array.from({ length: SPARKLES.count }, (_, k) => {
    const sparkle = kit.group(parent);
    const material = materials[k % materials.length];
    kit.box(sparkle, material, 0, 0, 0, 0.5, 0.07, 0.03);
    kit.box(sparkle, material, 0, 0, 0, 0.07, 0.5, 0.03);
    sparkle.visible = false;
    return withoutShadows(sparkle);
  });
  const cycles = sparkles.map(() => -1);
  const place = (cycle: number, offset: number) => {
    const a = skyHash(7 * cycle + 13 * offset);
    const beside = skyHash(3 * cycle + 29 * offset) < 0.7;
    const height = 1.2 + 6 * skyHash(cycle + offset);
    if (!beside) return new Vector3((a - 0.5) * 24, height, -12 - 6 * skyHash(11 * cycle + offset));
    const x = (a < 0.5 ? -1 : 1) * (7.5 + 5 * a);
    return new Vector3(x, height, -12 + 16 * skyHash(5 * cycle + offset));
  };
  return {
    update(t) {
      sparkles.forEach((sparkle, k) => {
        const offset = 0.37 * k;
        const since = 0.8 * t + offset;
        const cycle = floor(since / SPARKLES.cycle);
        const m = since - cycle * SPARKLES.cycle;
        if (cycle !== cycles[k]) {
          cycles[k] = cycle;
          sparkle.position.copy(place(cycle, offset));
        }
        sparkle.visible = m < SPARKLES.shown;
        sparkle.scale.setScalar(0.9 * max(0.001, sin(min(1, m / SPARKLES.shown) * PI)));
        sparkle.rotation.z = 1.4 * m;
      });
    },
    rest: () => hide(sparkles),
  };
}

function driftingCandy(kit: ShapeKit, parent: Object3D): IdleMotion {
  const clouds = Array.from({ length: 6 }, (_, k) => {
    const back = k < 4;
    const start = back
      ? new Vector3(-SKY_HALF + 13 * k, 4.5 + 2.5 * (k % 2), -19 - 4 * (k % 2))
      : new Vector3(k === 4 ? -13 : 13, 2.4 + 1.2 * (k % 2), -3 + 5 * (k % 2));
    const cloud = kit.group(parent, ...start.toArray());
    cloud.scale.setScalar(back ? FAR_CLOUD : 1.1);
    for (const [x, y, z, r] of [
      [-0.5, 0, 0, 0.45],
      [0, 0.15, 0, 0.6],
      [0.5, 0, 0, 0.42],
      [0, -0.05, 0.3, 0.4],
    ])
      kit.sphere(cloud, CANDY_CLOUDS[k % 4], x, y, z, r, 0.8 * r, 0.85 * r);
    return { cloud: withoutShadows(fuse(cloud)), start, back };
  });
  return {
    update(t) {
      clouds.forEach(({ cloud, start, back }, k) => {
        const phase = 1.3 * k;
        const { position, rotation } = cloud;
        rotation.y = 0.3 * sin(0.3 * t + phase);
        if (back) {
          position.x = ((start.x + 0.45 * t + SKY_HALF) % (2 * SKY_HALF)) - SKY_HALF;
          cloud.scale.setScalar(FAR_CLOUD * min(1, 0.01 + (SKY_HALF - abs(position.x)) / MELTING));
          position.y = start.y + 0.4 * sin(0.4 * t + phase);
        } else {
          position.x = start.x + 1.2 * sin(0.2 * t + phase);
          position.y = start.y + 0.6 * sin(0.35 * t + phase);
        }
      });
    },
  };
}
