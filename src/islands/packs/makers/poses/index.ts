// How the works with more than a simple turn move while their result is shown, from 0 to 1. At 1 they stand in the pose
// in which a state is drawn. Everything here moves what the workpieces have built, in the order of their movers.

export * from './dye';
export * from './kite';
export * from './marble';
export * from './print';
