// The raft's way from the jetty down the river: straight on, then around the reeds on one side.

import { CubicBezierCurve3, Vector3 } from 'three';

const WATERLINE = -0.05;
const STRAIGHT = 128;
const BEND = 64;

const at = (x: number, z: number) => new Vector3(x, WATERLINE, z);

function waterway(side: number): readonly Vector3[] {
  const fork = at(0, -3);
  const beside = at(2 * side, -5.6);
  const bends = [
    new CubicBezierCurve3(fork, at(0, -4.2), at(2.6 * side, -4.2), beside),
    new CubicBezierCurve3(beside, at(1.7 * side, -6.3), at(0, -7.2), at(0, -8.6)),
  ];
  const straight = Array.from({ length: STRAIGHT + 1 }, (_, n) => at(0, 2 - (5 * n) / STRAIGHT));
  return [...straight, ...bends.flatMap(bend => bend.getPoints(BEND).slice(1))];
}

const RIVER_ROUTES = [waterway(-1), waterway(1)] as const;

export const riverRoute = (route: number) => RIVER_ROUTES[route === 0 ? 0 : 1];
