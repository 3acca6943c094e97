// The screens on which every game is played: a phone and a tablet, each upright and on its side, and a laptop.
export const SHAPES = [
  { width: 390, height: 844 },
  { width: 844, height: 390 },
  { width: 768, height: 1024 },
  { width: 1024, height: 768 },
  { width: 1280, height: 720 },
] as const;
