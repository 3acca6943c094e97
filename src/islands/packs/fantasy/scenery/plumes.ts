// Smoke from chimneys and steam from warm water.

export interface Plume {
  count: number;
  rise: number;
  size: number;
  period: number;
  drift: number;
}

export const SMOKE: Plume = { count: 6, rise: 2.6, size: 0.28, period: 6, drift: 0.9 };
export const STEAM: Plume = { count: 3, rise: 1.1, size: 0.18, period: 4.5, drift: 0.15 };
