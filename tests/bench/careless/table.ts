// The measured games as a table: for each way of being careless, the share of right moves that counted.

import { complaintsAbout } from './complaints';
import { type Measured, type Outcome, WAYS, type Way } from './ways';

const HEADINGS: Record<Way, string> = {
  off: '10 px off',
  seen: 'pressed where seen',
  shown: 'dropped where shown',
  goal: 'dropped on goal',
  push: 'pushed',
  thumb: 'beside a thumb',
  heel: 'with the heel',
  pat: 'patted',
};

export function printTable(results: Measured[], detailed: boolean): void {
  const games = new Map<string, Measured[]>();
  for (const result of results) games.set(result.id, [...(games.get(result.id) ?? []), result]);
  print('', ...WAYS.map(way => HEADINGS[way]), 'mistakes');
  for (const [id, screens] of games) {
    screens.sort((a, b) => a.width / a.height - b.width / b.height);
    if (detailed) for (const screen of screens) printScreen(screen);
    const complaints = complaintsAbout(screens);
    const verdict = complaints.length ? '' : 'sound';
    print(id, ...WAYS.map(way => share(screens, way)), mistakes(screens), verdict);
    for (const complaint of complaints.filter(isNews)) console.log(`      ${complaint}`);
  }
  print('ALL', ...WAYS.map(way => share(results, way)), mistakes(results));
}

/** Single moves are listed with their screens, where they are asked for. */
const isNews = (complaint: string) => !WAYS.some(way => complaint.startsWith(way));

function printScreen(screen: Measured): void {
  print(`  ${shape(screen)}`, ...WAYS.map(way => share([screen], way)), mistakes([screen]));
  for (const move of screen.refused) console.log(`      ${move}`);
}

function print(first: string, ...cells: string[]): void {
  console.log(first.padEnd(24) + cells.map(cell => cell.padEnd(21)).join(''));
}

const shape = ({ width, height }: Measured) => `${width}x${height}`;
const percent = ({ counted, tried }: Outcome) => (tried ? Math.round((100 * counted) / tried) : 100);

/** Of all screens, and of the worst. */
function share(screens: Measured[], way: Way): string {
  const outcomes = screens.map(({ ways }) => ways[way]);
  const sum = (field: keyof Outcome) => outcomes.reduce((total, outcome) => total + outcome[field], 0);
  const tried = sum('tried');
  if (!tried) return '-';
  const all = percent({ tried, counted: sum('counted'), mistakes: 0 });
  const worst = [...screens].sort((a, b) => percent(a.ways[way]) - percent(b.ways[way]))[0];
  return screens.length > 1 && percent(worst.ways[way]) < all
    ? `${all}% (${percent(worst.ways[way])} ${shape(worst)})`
    : `${all}% of ${tried}`;
}

function mistakes(screens: Measured[]): string {
  const count = screens.flatMap(({ ways }) => WAYS.map(way => ways[way].mistakes));
  return String(count.reduce((total, one) => total + one, 0));
}
