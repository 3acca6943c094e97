import { CatmullRomCurve3, Vector3 } from 'three';

/** One of three ways that start straight ahead and end at the left, in the middle or at the right. */
export function laneRoute(lane: number): CatmullRomCurve3 {
  const end = (lane - 1) * 4;
  return new CatmullRomCurve3([
    new Vector3(0, 0, 2),
    new Vector3(0, 0, 0),
    new Vector3(0.6 * end, 0, -2.5),
    new Vector3(end, 0, -5.5),
  ]);
}

/** The heading turns an object's +x axis along the route. */
export function laneRoutePose(lane: number, t: number): { position: Vector3; heading: number } {
  const route = laneRoute(lane);
  const { x, z } = route.getTangent(t);
  return { position: route.getPoint(t), heading: Math.atan2(-z, x) };
}
