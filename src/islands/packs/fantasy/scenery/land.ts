// The lie of the land: flat where the game is, and hills that rise behind it.

import { PlaneGeometry } from 'three';
import { markGround } from '../../../../activities/kits/markGround';
import { clamp01, ease } from '../../../../world/kit/easing';
import type { Site } from './site';

/** How far behind the flat ground the hills reach their full height. */
const RISE = 13;
const LAND = { across: 300, deep: 220, steps: 64 };

/** How high the land lies beside a canal. */
export const BANK = 0.75;

export const landHeight = ({ place }: Site): number => (place.canal ? BANK : 0);

/** Where the flat ground ends and the hills begin. */
export const valleyBackZ = ({ place }: Site): number => (place.canal ? -65 : -26);

export function valleyHeight(site: Site, x: number, z: number): number {
  const back = valleyBackZ(site);
  if (z > back) return landHeight(site);
  const waves =
    2.3 +
    1.1 * Math.sin(0.12 * x + 0.045 * z) +
    0.7 * Math.cos(0.25 * x - 0.08 * z) +
    1.5 * Math.sin(0.065 * x + 1) ** 2;
  const steep = site.place.canal ? 0.9 : 1;
  return landHeight(site) + Math.max(0, waves) * steep * ease(clamp01((back - z) / RISE));
}

export function hills(site: Site, parent: Site['group']): void {
  const { kit, colours } = site;
  const back = valleyBackZ(site);
  const land = new PlaneGeometry(LAND.across, LAND.deep, LAND.steps, LAND.steps).rotateX(-Math.PI / 2);
  land.translate(0, 0, back - LAND.deep / 2);
  const places = land.getAttribute('position');
  for (let i = 0; i < places.count; i++)
    places.setY(i, valleyHeight(site, places.getX(i), Math.min(back, places.getZ(i))));
  land.computeVertexNormals();
  const normals = land.getAttribute('normal');
  // The seam with the flat ground must not show.
  for (let i = 0; i < places.count; i++)
    if (Math.abs(back - places.getZ(i)) < 0.001) normals.setXYZ(i, 0, 1, 0);
  const soil = markGround(kit.mesh(parent, colours.soil, land, 0, 0, 0));
  soil.name = 'valley-soil';
  soil.castShadow = false;
}
