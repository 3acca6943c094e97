import { Mesh, type Object3D } from 'three';
import { describe, expect, it } from 'vitest';
import { place as coral } from '../../../src/islands/underwater/CoralCare/place';
import { place as orchestra } from '../../../src/islands/underwater/OctopusOrchestra/place';
import { place as pearls } from '../../../src/islands/underwater/PearlWorkshop/place';
import type { ReefPlace } from '../../../src/islands/underwater/reef/place';
import { buildReefScenery } from '../../../src/islands/underwater/reef/scenery';
import { clearSeabedAround } from '../../../src/islands/underwater/reef/seabed';
import { place as tides } from '../../../src/islands/underwater/TurtleTideways/place';
import { underwaterCameraView } from '../../../src/islands/underwater/viewpoints';
import { testStage } from '../testStage';

function reef(place: ReefPlace, W = 800, H = 600): Object3D {
  const stage = testStage(W, H);
  stage.setPerspective(underwaterCameraView(place, W, H));
  buildReefScenery(stage, place);
  return stage.root;
}

const named = (root: Object3D, name: string) => {
  const found: Object3D[] = [];
  root.traverse(node => {
    if (node.name === name) found.push(node);
  });
  return found;
};

describe('the reef', () => {
  it.each<[ReefPlace, number, string]>([
    [orchestra, 2, 'scalloped-performance-grotto'],
    [pearls, 0, 'shell-shop-arch'],
    [tides, 6, 'tides-layered-reef'],
    [coral, 8, 'nursery-sand-berms'],
  ])('of the $name game has its swaying fans and its set piece', (place, fans, setPiece) => {
    const root = reef(place);
    const { name } = place;
    expect(named(root, 'swaying-sea-fan')).toHaveLength(fans);
    expect(named(root, setPiece)).toHaveLength(1);
    expect(named(root, `${name}-near-reef`)).toHaveLength(2);
    const grounds = [`${name}-continuous-seabed`, 'seabed-caustic'].flatMap(name => named(root, name));
    expect(grounds).toHaveLength(10);
    expect(grounds.every(ground => ground.userData.ground)).toBe(true);
  });

  it('frames a narrow picture closer', () => {
    const out = (W: number, H: number) => Math.abs(named(reef(coral, W, H), 'coral-near-reef')[0].position.x);
    expect(out(1280, 720)).toBeGreaterThan(6);
    expect(out(390, 844)).toBeLessThan(6);
  });

  it('levels its dunes under what stands there, and only them', () => {
    const root = reef(coral);
    const seabed = named(root, 'nursery-sand-berms')[0] as Mesh;
    const highest = () => {
      seabed.geometry.computeBoundingBox();
      return seabed.geometry.boundingBox!.max.y;
    };
    const before = highest();
    const everything = new Mesh(seabed.geometry.clone());
    clearSeabedAround(seabed, [everything]);
    expect(highest()).toBeLessThan(0);
    clearSeabedAround(seabed, []);
    expect(highest()).toBeCloseTo(before, 6);
    expect(() => clearSeabedAround(everything, [])).toThrow('Expected an underwater seabed');
  });
});
