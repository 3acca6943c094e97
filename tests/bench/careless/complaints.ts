// What a game must still learn before it understands a child.

import { type Measured, WAYS, type Way } from './ways';

/** So many of a hundred right moves must count. Dropping on the goal is measured only: a goal may be large. */
const LEAST: Partial<Record<Way, number>> = {
  off: 98,
  seen: 90,
  shown: 100,
  push: 100,
  thumb: 100,
  heel: 100,
  pat: 100,
};
/** So much of what is seen of a thing must answer. */
const LEAST_SURFACE = 0.9;

/** On one screen: a friend may stand before another. */
const MOST_MISSED = 3;

/** Of one game, on all its screens. */
export function complaintsAbout(screens: readonly Measured[]): string[] {
  return [...screens.flatMap(complaintsOn), ...WAYS.flatMap(way => tooFew(screens, way))];
}

function complaintsOn({
  width,
  height,
  ways,
  answering,
  outOfReach,
  strays,
  missed,
  faults,
}: Measured): string[] {
  const mistakes = WAYS.filter(way => ways[way].mistakes > 0);
  return [
    ...mistakes.map(way => `right moves are called wrong (${way})`),
    ...Object.entries(answering)
      .filter(([, { part }]) => part < LEAST_SURFACE)
      .map(([name, { part, others }]) => {
        const percent = Math.round(100 * part);
        return `${name} answers on ${percent} % of what is seen of it; else a press means ${others.slice(0, 3).join(', ')}`;
      }),
    ...outOfReach.map(name => `${name} is out of reach`),
    ...strays,
    ...(missed.length > MOST_MISSED ? missed : []),
    // Of an error its place tells enough.
    ...faults.map(fault => fault.split('\n').slice(0, 4).join('\n')),
  ].map(complaint => `${width}x${height}: ${complaint}`);
}

function tooFew(screens: readonly Measured[], way: Way): string[] {
  const sum = (field: 'tried' | 'counted') =>
    screens.reduce((total, { ways }) => total + ways[way][field], 0);
  const [tried, counted] = [sum('tried'), sum('counted')];
  if (100 * counted >= tried * (LEAST[way] ?? 0)) return [];
  const refused = screens.flatMap(screen => screen.refused).filter(move => move.startsWith(way));
  return [`only ${counted} of ${tried} moves count (${way})`, ...refused];
}
