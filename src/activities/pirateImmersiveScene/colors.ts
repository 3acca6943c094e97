/** What the ship and its things are made of. */
export const SHIP = {
  wood: 0xb98254,
  lightWood: 0xd9ad76,
  darkWood: 0x805d45,
  cream: 0xffebbd,
  brass: 0xe6bd66,
  iron: 0x477783,
  ironBand: 0x355b67,
  bore: 0x294651,
  ball: 0x42616d,
} as const;
