// Prints the measured games as a table: for each kind of slip, the share of right moves that counted.

import { complaintsAbout } from './complaints';
import { type Measured, type Outcome, SLIPS, type Slip } from './slips';

const HEADINGS: Record<Slip, string> = {
  off: '10 px off',
  seen: 'pressed where seen',
  shown: 'dropped where shown',
  goal: 'dropped on goal',
  push: 'pushed',
  thumb: 'beside a thumb',
  heel: 'with the heel',
  pat: 'patted',
  two: 'with two fingers',
  slide: 'heel slides along',
  hold: 'other hand holds',
};

export function printTable(results: Measured[], detailed: boolean): void {
  const games = new Map<string, Measured[]>();
  for (const result of results) games.set(result.id, [...(games.get(result.id) ?? []), result]);
  print('', ...SLIPS.map(slip => HEADINGS[slip]), 'mistakes');
  for (const [id, screens] of games) {
    screens.sort((a, b) => a.width / a.height - b.width / b.height);
    if (detailed) for (const screen of screens) printScreen(screen);
    const complaints = complaintsAbout(screens);
    const verdict = complaints.length ? '' : 'sound';
    print(id, ...SLIPS.map(slip => share(screens, slip)), mistakes(screens), verdict);
    for (const complaint of complaints.filter(isNews)) console.log(`      ${complaint}`);
  }
  print('ALL', ...SLIPS.map(slip => share(results, slip)), mistakes(results));
}

/** Not a single refused move: `printScreen` lists these. */
const isNews = (complaint: string) => !SLIPS.some(slip => complaint.startsWith(slip));

function printScreen(screen: Measured): void {
  print(`  ${shape(screen)}`, ...SLIPS.map(slip => share([screen], slip)), mistakes([screen]));
  for (const move of screen.refused) console.log(`      ${move}`);
}

function print(first: string, ...cells: string[]): void {
  console.log(first.padEnd(24) + cells.map(cell => cell.padEnd(21)).join(''));
}

const shape = ({ width, height }: Measured) => `${width}x${height}`;
const percent = ({ counted, tried }: Outcome) => (tried ? Math.round((100 * counted) / tried) : 100);

/** The share on all screens and, if it is lower, that on the worst one. */
function share(screens: Measured[], slip: Slip): string {
  const outcomes = screens.map(({ slips }) => slips[slip]);
  const sum = (field: keyof Outcome) => outcomes.reduce((total, outcome) => total + outcome[field], 0);
  const tried = sum('tried');
  if (!tried) return '-';
  const all = percent({ tried, counted: sum('counted'), mistakes: 0 });
  const worst = [...screens].sort((a, b) => percent(a.slips[slip]) - percent(b.slips[slip]))[0];
  return screens.length > 1 && percent(worst.slips[slip]) < all
    ? `${all}% (${percent(worst.slips[slip])} ${shape(worst)})`
    : `${all}% of ${tried}`;
}

function mistakes(screens: Measured[]): string {
  const count = screens.flatMap(({ slips }) => SLIPS.map(slip => slips[slip].mistakes));
  return String(count.reduce((total, one) => total + one, 0));
}
