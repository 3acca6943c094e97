// Lists what is wrong with how a game understands a careless child.

import { type Measured, SLIPS, type Slip } from './slips';

/** How many of a hundred right moves must count with each slip. "goal" is only measured, since a goal may be large. */
const LEAST: Partial<Record<Slip, number>> = {
  off: 98,
  seen: 90,
  shown: 100,
  push: 100,
  thumb: 100,
  heel: 100,
  pat: 100,
  two: 100,
  slide: 100,
  hold: 100,
};
/** At least this part of a thing's visible surface must answer. */
const LEAST_SURFACE = 0.9;

/** So many touches may be missed on one screen, since one friend may stand before another. */
const MOST_MISSED = 3;

/** Takes one game's measurements on all screens. */
export function complaintsAbout(screens: readonly Measured[]): string[] {
  return [...screens.flatMap(complaintsOn), ...SLIPS.flatMap(slip => tooFew(screens, slip))];
}

function complaintsOn({
  width,
  height,
  slips,
  answering,
  outOfReach,
  strays,
  missed,
  faults,
}: Measured): string[] {
  const mistakes = SLIPS.filter(slip => slips[slip].mistakes > 0);
  return [
    ...mistakes.map(slip => `right moves are called wrong (${slip})`),
    ...Object.entries(answering)
      .filter(([, { part }]) => part < LEAST_SURFACE)
      .map(([name, { part, others }]) => {
        const percent = Math.round(100 * part);
        return `${name} answers on ${percent} % of what is seen of it; else a press means ${others.slice(0, 3).join(', ')}`;
      }),
    ...outOfReach.map(name => `${name} is out of reach`),
    ...strays,
    ...(missed.length > MOST_MISSED ? missed : []),
    // The first lines of an error tell its place.
    ...faults.map(fault => fault.split('\n').slice(0, 4).join('\n')),
  ].map(complaint => `${width}x${height}: ${complaint}`);
}

function tooFew(screens: readonly Measured[], slip: Slip): string[] {
  const sum = (field: 'tried' | 'counted') =>
    screens.reduce((total, { slips }) => total + slips[slip][field], 0);
  const [tried, counted] = [sum('tried'), sum('counted')];
  if (100 * counted >= tried * (LEAST[slip] ?? 0)) return [];
  const refused = screens.flatMap(screen => screen.refused).filter(move => move.startsWith(slip));
  return [`only ${counted} of ${tried} moves count (${slip})`, ...refused];
}
