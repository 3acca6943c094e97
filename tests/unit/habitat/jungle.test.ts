import {
  type BufferGeometry,
  Group,
  type Mesh,
  type Object3D,
  Raycaster,
  type ShaderMaterial,
  Vector3,
} from 'three';
import { describe, expect, it } from 'vitest';
import { settings } from '../../../src/core/settings';
import {
  brookWay,
  buildJungleScenery,
  framePicture,
  JungleKit,
  type JunglePlace,
  jungleCameraView,
  jungleVisitorSpots,
  playView,
  polylinePose,
} from '../../../src/islands/packs/wildlife/environment';
import { birdPathPoint } from '../../../src/islands/packs/wildlife/environment/life/flyers';
import { peep } from '../../../src/islands/packs/wildlife/environment/life/swaying';
import { place as spa } from '../../../src/islands/packs/wildlife/jungle/ElephantBath/place';
import { place as bridges } from '../../../src/islands/packs/wildlife/jungle/MonkeyBridges/place';
import { place as nursery } from '../../../src/islands/packs/wildlife/jungle/OrchidNursery/place';
import { place as choir } from '../../../src/islands/packs/wildlife/jungle/ParrotChoir/place';
import { place as ferry } from '../../../src/islands/packs/wildlife/jungle/RiverFerry/place';
import { place as picnic } from '../../../src/islands/packs/wildlife/jungle/ToucanPicnic/place';
import type { AnimalRig } from '../../../src/islands/packs/wildlife/kit';
import { testStage } from '../testStage';

function jungle(place: JunglePlace) {
  const root = new Group();
  const scenery = buildJungleScenery(root, place, new JungleKit());
  root.updateMatrixWorld(true);
  return { root, scenery };
}

const named = (root: Object3D, name: string) => {
  const found: Object3D[] = [];
  root.traverse(node => {
    if (node.name === name) found.push(node);
  });
  return found;
};

const fromAbove = (x: number, z: number, things: Object3D[]) =>
  new Raycaster(new Vector3(x, 20, z), new Vector3(0, -1, 0)).intersectObjects(things, false)[0]?.point.y;

describe('the jungle', () => {
  it.each<[JunglePlace, Record<string, number>]>([
    [picnic, { 'rooted-fern': 10, 'swinging-lantern': 2, 'river-surface': 0 }],
    [spa, { 'rooted-fern': 10, 'bathing-cove': 1, 'river-surface': 1, 'waterfall-ripple': 6 }],
    [bridges, { 'rooted-fern': 8, 'far-rooted-bank': 1, 'side-rooted-bank': 2 }],
    [nursery, { 'rooted-place-plant': 8, 'nursery-stock-bench': 1 }],
    [choir, { 'woven-roost-chick': 2, 'glade-seat': 6 }],
    [ferry, { 'river-surface': 1, 'lily-pad-frog': 1, 'leaping-fish': 1 }],
  ])('keeps by name what moves and what is looked for in the $name place', (place, counts) => {
    const { root } = jungle(place);
    const common = { 'rooted-jungle-tree': 19, 'distant-cloud': 3, 'canopy-bird': 2, 'continuous-ground': 1 };
    const expected = { ...common, ...counts };
    const found = Object.keys(expected).map(name => [name, named(root, name).length]);
    expect(Object.fromEntries(found)).toEqual(expected);
  });

  it.each<JunglePlace>([spa, ferry])('has no tree in the water of the $name place', place => {
    const { root } = jungle(place);
    const waters = ['river-surface', 'bathing-cove'].flatMap(name => named(root, name));
    expect(fromAbove(0, -3, waters)).toBeCloseTo(0.02, 1);
    for (const { position } of named(root, 'rooted-jungle-tree'))
      expect(fromAbove(position.x, position.z, waters)).toBeUndefined();
  });

  it.each([
    [344, 882],
    [390, 844],
    [768, 1024],
  ])('lets nothing grow in the brook of a picture of %d×%d', (W, H) => {
    for (const place of [spa, bridges, nursery, choir]) {
      const stage = testStage(W, H);
      stage.setPerspective(playView(place, W, H));
      buildJungleScenery(stage.root, place, new JungleKit(), brookWay(stage, place));
      stage.root.updateMatrixWorld(true);
      const waters = named(stage.root, 'river-surface');
      const across = Array.from({ length: 20 }, (_, k) => fromAbove(0, 6 + k / 4, waters));
      expect(across.some(height => height !== undefined)).toBe(true);
      for (const { position } of named(stage.root, 'rooted-foreground-sprout'))
        expect(fromAbove(position.x, position.z, waters), place.name).toBeUndefined();
    }
  });

  it.each([
    [1280, 720],
    [1024, 768],
    [768, 1024],
    [690, 745],
    [390, 844],
  ])('frames a picture of %d×%d with flowers and animals that leave its middle to the play', (W, H) => {
    for (const place of [picnic, spa, nursery, ferry]) {
      const stage = testStage(W, H);
      stage.setPerspective(playView(place, W, H));
      framePicture(stage, place, new JungleKit());
      stage.root.updateMatrixWorld(true);
      const inTheWay: string[] = [];
      stage.root.traverse(part => {
        const corners = (part as Mesh).geometry?.attributes.position;
        for (let i = 0; i < (corners?.count ?? 0); i++) {
          const corner = new Vector3().fromBufferAttribute(corners, i).applyMatrix4(part.matrixWorld);
          const { x, y } = corner.project(stage.camera);
          const middle =
            W > H ? Math.abs(x) < 0.56 && Math.abs(y) < 1 : Math.abs(x) < 1 && y < 0.32 && y > -0.55;
          if (middle) inTheWay.push(`${place.name} ${x.toFixed(2)} ${y.toFixed(2)}`);
        }
      });
      expect(inTheWay.slice(0, 3)).toEqual([]);
    }
  });

  it('shows an upright tablet all that a phone sees at the sides, and little more', () => {
    const aside = (W: number, H: number) =>
      (Math.tan((playView(bridges, W, H).fov! * Math.PI) / 360) * W) / H;
    const phone = aside(390, 844);
    for (const [W, H] of [
      [768, 1024],
      [820, 1180],
      [744, 1133],
    ]) {
      expect(aside(W, H), `${W}×${H}`).toBeGreaterThan(phone);
      expect(aside(W, H), `${W}×${H}`).toBeLessThan(1.25 * phone);
    }
  });

  it('opens the ravine between its banks, and only there', () => {
    const { root } = jungle(bridges);
    const banks = ['far', 'front', 'side'].flatMap(name => named(root, `${name}-rooted-bank`));
    const height = (x: number, z: number) => fromAbove(x, z, banks);
    for (const [x, z] of [
      [0, 3.3],
      [3.3, -1],
      [-3.3, -5.9],
    ])
      expect(height(x, z)).toBeUndefined();
    for (const [x, z] of [
      [0, 3.5],
      [3.5, -1],
      [-3.5, -1],
      [2, -6.1],
    ])
      expect(height(x, z)).toBeCloseTo(-0.04, 6);
    expect(banks.every(bank => bank.userData.ground)).toBe(true);
  });

  it('seats climbing visitors on the bark that can be seen', () => {
    const { root } = jungle(choir);
    const [x, y, z] = jungleCameraView(choir, 1280, 720).position;
    const spots = jungleVisitorSpots(root, choir, { x, y, z });
    for (const { at, normal } of spots.slice(0, 57)) {
      const toBark = new Raycaster(at.clone().addScaledVector(normal!, 1), normal!.clone().negate());
      const found = toBark.intersectObjects(root.children).map(({ distance }) => Math.abs(distance - 1));
      expect(Math.min(...found)).toBeLessThan(0.1);
    }
    const sloths = spots.filter(({ kind }) => kind === 'sloth');
    expect(sloths).toHaveLength(6);
    // A sloth hangs along its x and looks along its z.
    for (const { along } of sloths)
      expect(along.clone().cross(new Vector3(0, 1, 0)).z, 'looks at the child').toBeGreaterThan(0);
    expect(jungleVisitorSpots(new Group(), nursery, { x, y, z })).toHaveLength(14);
  });

  it('moves its life by the age alone, and never lets it run off', () => {
    expect(birdPathPoint(0, 0)[0]).toBe(-45);
    expect(birdPathPoint(90 / 2.1 + 1, 0)[0]).toBeCloseTo(-42.9, 6);
    expect([0, 1, 2.9, 3.2, 9.25].map(age => Math.round(2 * peep(age, 0)) / 2)).toEqual([0, 1, 0.5, 0, 0.5]);
    expect(peep(4.7, -4.7)).toBe(0);
    expect(peep(5.7, -4.7)).toBe(1);
    const { root, scenery } = jungle(ferry);
    const [frog] = named(root, 'lily-pad-frog');
    const [fish] = named(root, 'leaping-fish');
    const shown = (age: number) => {
      scenery.animate(age);
      return [frog.visible, fish.visible];
    };
    expect([0, 8, 9.5, 14.7].map(shown)).toEqual([
      [true, false],
      [false, false],
      [false, true],
      [true, false],
    ]);
  });

  it('stands still with calm motion, down to the light', () => {
    const { root, scenery } = jungle(spa);
    const opacities = () => {
      const found: number[] = [];
      root.traverse(node => {
        const { material } = node as Mesh<BufferGeometry, ShaderMaterial>;
        if (material?.uniforms?.opacity) found.push(material.uniforms.opacity.value);
      });
      return found;
    };
    const before = opacities();
    settings.reducedMotion = true;
    scenery.animate(3);
    expect(opacities()).toEqual(before);
    settings.reducedMotion = false;
    scenery.animate(3);
    expect(opacities()).not.toEqual(before);
  });

  it('hands out animals whose parts can be moved and whose eyes can be closed', () => {
    const kit = new JungleKit();
    const rig = (species: Parameters<JungleKit['animal']>[0]) =>
      kit.animal(species).userData.rig as AnimalRig;
    const monkey = rig('monkey');
    const eyes = monkey.head!.children.filter(part => (part as Mesh).material === kit.c.material(0x3e505b));
    expect(eyes).toHaveLength(2);
    expect(monkey.tail).toBeDefined();
    expect(rig('butterfly').wings).toHaveLength(2);
    expect(rig('bear' as 'monkey').head).toBeDefined();
  });

  it('hangs a hose that is held near the camera as it looks beside its tap', () => {
    const root = new Group();
    const hang = new JungleKit().cord(root);
    const [eye, tap, nozzle] = [new Vector3(0, 7, 18), new Vector3(-2.7, 1.3, 2), new Vector3(1, 2, 1)];
    const sights = () => root.children.map(({ position }) => position.clone().sub(eye).normalize());
    hang(tap, nozzle);
    const beside = sights();
    hang(tap, eye.clone().lerp(nozzle, 0.2), 0.2, eye);
    sights().forEach((sight, k) => {
      expect(sight.angleTo(beside[k])).toBeLessThan(0.01);
    });
  });

  it('follows a line of points with the same time for each stretch', () => {
    const line = [new Vector3(), new Vector3(0, 0, 2), new Vector3(8, 0, 2)];
    expect(polylinePose(line, 0.75)).toEqual({ position: new Vector3(4, 0, 2), heading: Math.PI / 2 });
    expect(polylinePose(line, -1).position).toEqual(line[0]);
    expect(polylinePose(line, 7).position).toEqual(line[2]);
  });
});
