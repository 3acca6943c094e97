// A whale that passes an island on one of four routes, spouts, and dives when tapped.

import { type Group, Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import { settings } from '../../core/settings';
import { withoutShadows } from '../kit/shapes';
import { mapGroup, mapRing, mapSphere } from '../scenery/mapMeshes';
import { WHALE_CYCLE_SECONDS, WHALE_ROUTE_COUNT, WHALE_ROUTE_SECONDS, whaleRoute } from './motion';
import {
  addWildlife,
  arrived,
  diveAway,
  fadeAway,
  fadeIn,
  mayReturn,
  roamed,
  type WildlifeMap,
} from './wildlife';

const SKIN = 0x7babbf;
const DROPLETS = 14;
const SHORE_MARGIN = 2.05;
const WAKE_HEIGHT = -0.19;
/** Where on its route a whale rests with reduced motion. */
const CALM_PHASE = 6;

export type KeepOffShore = (x: number, z: number, margin: number) => { x: number; z: number };

export function whale(map: WildlifeMap, habitat: Group, clockOffset: number, keepOff: KeepOffShore): void {
  const body = mapGroup(habitat);
  mapSphere(body, SKIN, 0, 0, 0, 1.7, 0.58, 0.78);
  mapSphere(body, 0xb8d5d6, -0.2, -0.13, 0.4, 1.2, 0.3, 0.4);
  for (const side of [-0.6, 0.6]) mapSphere(body, 0x3b5a6c, -1, 0.1, side, 0.075);
  const tail = mapGroup(body, 1.6, 0.15, 0);
  // Swept back, or they look like ears.
  for (const side of [-1, 1]) mapSphere(tail, SKIN, 0.2, 0, 0.45 * side, 0.6, 0.12, 0.45).rotation.y = -side;
  withoutShadows(body);
  const wake = mapRing(habitat, 0xc1eeeb, 0, WAKE_HEIGHT, 0, 1.2, 0.025);
  wake.castShadow = false;
  wake.receiveShadow = false;
  const record = addWildlife(map, body, 'whale');
  const spout = createSpout(body);

  let route = 0;
  /** Moves the clock to the start of another route after each return. */
  let shift = 0;

  const update = (time: number) => {
    if (!habitat.visible) return;
    const calm = settings.reducedMotion;
    const swimming = time + clockOffset;
    if (mayReturn(record, time)) {
      route = (route + 1 + Math.floor(Math.random() * (WHALE_ROUTE_COUNT - 1))) % WHALE_ROUTE_COUNT;
      const cycles = Math.ceil(swimming / WHALE_CYCLE_SECONDS) + 1;
      shift = cycles * WHALE_CYCLE_SECONDS + route * WHALE_ROUTE_SECONDS - swimming;
      arrived(record, time);
    }
    if (record.state === 'away') {
      wake.visible = false;
      return;
    }

    const clock = calm ? CALM_PHASE + route * WHALE_ROUTE_SECONDS : swimming + shift;
    if (record.state === 'escape') {
      if (calm) {
        body.scale.setScalar(fadeAway(record, time));
        wake.visible = false;
      } else {
        const dive = diveAway(record, time, 'whale');
        const { x, z } = keepOff(dive.x, dive.z, SHORE_MARGIN);
        body.position.set(x, record.y - dive.depth, z);
        body.rotation.set(0, Math.atan2(record.hz, -record.hx), dive.pitch);
        tail.rotation.set(0.2 * Math.sin(3 * clock), 0, 1.2 * dive.pitch);
        wake.position.set(x, WAKE_HEIGHT, z);
        wake.visible = body.position.y > -0.9;
      }
    } else {
      const now = whaleRoute(clock);
      const soon = whaleRoute(clock + 0.04);
      const here = keepOff(now.x, now.z, SHORE_MARGIN);
      const next = keepOff(soon.x, soon.z, SHORE_MARGIN);
      const vx = next.x - here.x;
      const vz = next.z - here.z;
      const length = Math.hypot(vx, vz);
      const moving = length > 1e-4;
      const yaw = moving ? Math.atan2(vz, -vx) : now.heading;
      route = now.route;
      body.position.set(here.x, now.y, here.z);
      body.rotation.set(0, yaw, now.pitch + 0.025 * Math.sin(clock));
      body.scale.setScalar(calm ? fadeIn(record, time) : 1);
      tail.rotation.set(0.16 * Math.sin(2 * clock), 0, 0);
      wake.position.set(here.x, WAKE_HEIGHT, here.z);
      // The ring lies on its back: its own y is the sea's z.
      wake.scale.set(1 + now.ripple, 0.62 + 0.5 * now.ripple, 1);
      wake.visible = now.surface;
      const heading = moving ? { x: vx / length, z: vz / length } : { x: -Math.cos(yaw), z: Math.sin(yaw) };
      roamed(record, body.position, heading, length / 0.04);
    }

    const sinceTap = time - record.at;
    const blown = sinceTap < 1.8 ? sinceTap : (clock % WHALE_ROUTE_SECONDS) - 7;
    spout.pose(blown, body.position.y > -0.5, calm ? 0.35 : 1);
  };
  map.wildlifeActor(body, update, tail, wake, ...spout.droplets);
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
