// Every game that the registry names, on every screen: played well, carelessly and wildly. `npm run bench -- <id>`
// tells more about a game that fails here.

import { availableParallelism } from 'node:os';
import { expect, test } from 'vitest';
import { measureAll } from './measureAll';
import { SHAPES } from './shapes';
import { type Measured, WAYS, type Way } from './ways';

/** So many of a hundred right moves must count. Dropping on the goal is measured only: a goal may be large. */
const LEAST: Partial<Record<Way, number>> = { off: 98, seen: 90, shown: 100 };

/** Games whose hand is still to be mended. This list only shrinks: a game on it that has become sound fails, too. */
const NOT_YET = new Set([
  'bubbles',
  'memory',
  'fireflies',
  'g-orchard-harvest',
  'g-orchard-market',
  'g-gears',
  'g-lock',
  'g-cargo',
  'g-lighthouse',
  'g-pottery',
  'g-print',
  'g-dye',
  'g-train',
  'g-kite',
  'g-cotton-groom',
  'g-jungle-spa',
  'g-jungle-ferry',
  'g-underwater-orchestra',
  'g-underwater-coral',
]);

const results = await measureAll({
  shapes: SHAPES,
  side: Math.ceil(availableParallelism() / 2),
  thorough: false,
});

test.each([...new Set(results.map(({ id }) => id))])('%s understands a child', id => {
  const screens = results.filter(result => result.id === id);
  const complaints = [...new Set(screens.flatMap(complaintsOn)), ...tooFewOf(screens)];
  if (NOT_YET.has(id)) expect(complaints, 'It is sound now: take it off the list').not.toEqual([]);
  else expect(complaints).toEqual([]);
});

function complaintsOn({ width, height, ways, outOfReach, faults }: Measured): string[] {
  const mistakes = WAYS.filter(way => ways[way].mistakes > 0).map(way => `right moves called wrong (${way})`);
  const far = outOfReach.map(name => `${name} is out of reach`);
  return [...mistakes, ...far, ...faults].map(complaint => `${width}x${height}: ${complaint}`);
}

function tooFewOf(screens: Measured[]): string[] {
  return WAYS.flatMap(way => {
    const sum = (field: 'tried' | 'counted') =>
      screens.reduce((total, { ways }) => total + ways[way][field], 0);
    const [tried, counted] = [sum('tried'), sum('counted')];
    if (100 * counted >= tried * (LEAST[way] ?? 0)) return [];
    const refused = screens.flatMap(screen => screen.refused).filter(move => move.startsWith(way));
    return [`only ${counted} of ${tried} moves counted (${way})`, ...refused];
  });
}
