// The grass on the valley's soil: greener where the game is, with soft light and dark places.

import { Color, Float32BufferAttribute, Mesh, PlaneGeometry } from 'three';
import { markGround } from '../../../../activities/kits/markGround';
import { vertexColorMaterial } from '../../../../world/kit/materials';
import { valleyBackZ } from './land';
import type { Site } from './site';

const FRESH = new Color(0x7eab6a);
const DEEP = new Color(0x6b9c5f);
const NEAR_Z = 16;
const HALF = 48;
/** The width of the edge in which the grass fades into the colour of the soil. */
const FADE = 12;
const STEP = 1.5;
/** The banks of a canal, which end where the harbour opens. */
const QUAY = { from: 3.1, top: 0.754, back: -13.5 };

export function turf(site: Site): void {
  if (!site.place.canal) sheet(site, -HALF, HALF, valleyBackZ(site), 0.004);
  else {
    sheet(site, -HALF, -QUAY.from, QUAY.back, QUAY.top);
    sheet(site, QUAY.from, HALF, QUAY.back, QUAY.top);
  }
}

function sheet({ group, colours }: Site, fromX: number, toX: number, back: number, y: number): void {
  const [across, deep] = [toX - fromX, NEAR_Z - back];
  const steps = [across, deep].map(size => Math.round(size / STEP)) as [number, number];
  const grass = new PlaneGeometry(across, deep, ...steps).rotateX(-Math.PI / 2);
  grass.translate((fromX + toX) / 2, y, (NEAR_Z + back) / 2);
  const soil = new Color(colours.soil);
  const colour = new Color();
  const places = grass.getAttribute('position');
  const painted: number[] = [];
  for (let i = 0; i < places.count; i++) {
    const [x, z] = [places.getX(i), places.getZ(i)];
    const cover = Math.min(1, (z - back) / FADE, (HALF - Math.abs(x)) / FADE);
    colour.copy(FRESH).lerp(DEEP, 0.5 + 0.5 * cloudy(x, z));
    colour.lerpColors(soil, colour, cover).toArray(painted, 3 * i);
  }
  grass.setAttribute('color', new Float32BufferAttribute(painted, 3));
  const turf = markGround(new Mesh(grass, vertexColorMaterial));
  turf.receiveShadow = true;
  group.add(turf);
}

/** From -1 to 1, without a pattern that one could see. */
function cloudy(x: number, z: number): number {
  const wide = Math.sin(0.31 * x + 0.9 * Math.sin(0.23 * z)) * Math.sin(0.42 * z + 0.7 * Math.sin(0.19 * x));
  return 0.65 * wide + 0.35 * Math.sin(1.3 * x + 2 * Math.sin(0.7 * z)) * Math.sin(1.1 * z - 0.6 * x);
}
