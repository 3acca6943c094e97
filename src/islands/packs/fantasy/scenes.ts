// The six dragon games, in one file to load.

export { DragonActivity } from './DragonActivity';
export { EggHearth } from './games/EggHearth';
export { EmberBakery } from './games/EmberBakery';
export { GemForge } from './games/GemForge';
export { ScaleSpa } from './games/ScaleSpa';
export { TreasureFerry } from './games/TreasureFerry';
export { WingSchool } from './games/WingSchool';
