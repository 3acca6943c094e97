// A whale that passes an island on one of four routes, spouts, and dives when tapped.

import { type Group, Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import { settings } from '../../core/settings';
import { withoutShadows } from '../kit/shapes';
import { mapGroup, mapRing, mapSphere } from '../scenery/mapMeshes';
import { bringToLife, dives, type OffShore } from './life';
import { WHALE_CYCLE_SECONDS, WHALE_ROUTE_COUNT, WHALE_ROUTE_SECONDS, whaleRoute } from './motion';
import type { WildlifeMap } from './records';

const SKIN = 0x7babbf;
const DROPLETS = 14;
const SHORE_MARGIN = 2.05;
const WAKE_HEIGHT = -0.19;
/** Where on its route a whale rests with reduced motion. */
const CALM_PHASE = 6;

export function whale(map: WildlifeMap, habitat: Group, clockOffset: number, offShore: OffShore): void {
  const body = mapGroup(habitat);
  mapSphere(body, SKIN, 0, 0, 0, 1.7, 0.58, 0.78);
  mapSphere(body, 0xb8d5d6, -0.2, -0.13, 0.4, 1.2, 0.3, 0.4);
  for (const side of [-0.6, 0.6]) mapSphere(body, 0x3b5a6c, -1, 0.1, side, 0.075);
  for (const side of [-1, 1])
    mapSphere(body, SKIN, -0.35, 0.14, 0.98 * side, 0.26, 0.06, 0.52).rotation.y = 0.6 * side;
  const tail = mapGroup(body, 1.6, 0.15, 0);
  // The flukes are swept back, or they would look like ears.
  for (const side of [-1, 1])
    mapSphere(tail, SKIN, 0.32, 0, 0.52 * side, 0.24, 0.07, 0.62).rotation.y = 0.55 * side;
  withoutShadows(body);
  const wake = mapRing(habitat, 0xc1eeeb, 0, WAKE_HEIGHT, 0, 1.2, 0.025);
  wake.castShadow = false;
  wake.receiveShadow = false;
  const spout = createSpout(body);

  let route = 0;
  /** Moves the clock to the start of another route after each return. */
  let shift = 0;

  const record = bringToLife(map, {
    kind: 'whale',
    model: body,
    parts: [tail, wake, ...spout.droplets],
    clock: time =>
      settings.reducedMotion ? CALM_PHASE + route * WHALE_ROUTE_SECONDS : time + clockOffset + shift,
    way(clock) {
      const place = whaleRoute(clock);
      return { ...place, pitch: place.pitch + 0.025 * Math.sin(clock) };
    },
    ahead: 0.04,
    clear: offShore(SHORE_MARGIN),
    comeBack(time) {
      const swimming = time + clockOffset;
      route = (route + 1 + Math.floor(Math.random() * (WHALE_ROUTE_COUNT - 1))) % WHALE_ROUTE_COUNT;
      const cycles = Math.ceil(swimming / WHALE_CYCLE_SECONDS) + 1;
      shift = cycles * WHALE_CYCLE_SECONDS + route * WHALE_ROUTE_SECONDS - swimming;
    },
    ...dives('whale'),
    follow({ clock, tapped, flees }) {
      const { x, y, z } = body.position;
      wake.position.set(x, WAKE_HEIGHT, z);
      if (flees) {
        tail.rotation.set(0.2 * Math.sin(3 * clock), 0, 1.2 * body.rotation.z);
        wake.visible = y > -0.9;
      } else {
        const now = whaleRoute(clock);
        if (record.state === 'roam') route = now.route;
        tail.rotation.set(0.16 * Math.sin(2 * clock), 0, 0);
        // The ring lies flat, so its own y runs along the sea's z.
        wake.scale.set(1 + now.ripple, 0.62 + 0.5 * now.ripple, 1);
        wake.visible = now.surface && record.state === 'roam';
      }
      const blown = tapped < 1.8 ? tapped : (clock % WHALE_ROUTE_SECONDS) - 7;
      spout.pose(blown, y > -0.5, settings.reducedMotion ? 0.35 : 1);
    },
  });
}

function createSpout(body: Group) {
  const group = mapGroup(body, -0.7, 0.55, 0);
  const shape = new SphereGeometry(0.045, 8, 6);
  const droplets = Array.from({ length: DROPLETS }, () => {
    const water = new MeshBasicMaterial({
      color: 0xe8fff7,
      transparent: true,
      opacity: 0,
      depthWrite: false,
    });
    const droplet = new Mesh(shape, water);
    droplet.scale.y = 1.45;
    group.add(droplet);
    return droplet;
  });

  const pose = (seconds: number, above: boolean, reach: number) => {
    droplets.forEach((droplet, i) => {
      const age = seconds - 0.035 * i;
      const life = 1.05 + 0.12 * (i % 3);
      droplet.visible = above && age >= 0 && age < life;
      if (!droplet.visible) return;
      const spread = (0.35 + 0.13 * (i % 4)) * age;
      const height = (2.1 + 0.25 * (i % 3)) * age - 2.4 * age * age;
      droplet.position
        .set(Math.cos(2.4 * i) * spread, height, Math.sin(2.4 * i) * spread)
        .multiplyScalar(reach);
      droplet.material.opacity = Math.min(1, 12 * age) * Math.max(0, 1 - age / life);
    });
  };
  return { droplets, pose };
}
