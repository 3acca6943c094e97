// A sheet keeps how the games of a place look, and by which moves the help wins them. It is a text file,
// `places/<place>.txt`, so that changes of two games merge by themselves. If a game looks different now, its test fails
// and leaves a picture in `shots/sheets/` that shows both looks. If the new look is right, keep it:
//
//   npm run sheets -- g-boat          one game, also where its lines are in conflict
//   npm run sheets -- isle-toys       a whole place
//   npm run sheets -- sea             the map
//   npm run sheets -- ""              all

import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect } from 'vitest';
import { colourOf } from './flatPicture';

export interface Look {
  /** The gestures that win the game, each with the sounds that answer it, such as "tap+ui-tap drag+makers-tick". */
  played: string;
  /** The game at the start, half-way and won, as `flatPicture` paints it. */
  pictures: readonly (readonly string[])[];
}

/** This many points of a picture may differ, since another machine may round numbers differently. */
const ROUNDED = 2;
/**
 * The lines that a failed merge adds. They are ignored, and the game between them then has too many lines: so it alone
 * is different.
 */
const CONFLICT = /^[<=>|]{7}/;
const OUT = 'shots/sheets';
/** The size of a point in the picture that shows both looks, in pixels. */
const POINT = { width: 3, height: 6 };

export class Sheet {
  private readonly file: string;

  constructor(
    place: string,
    private readonly games: readonly string[],
  ) {
    this.file = fileURLToPath(new URL(`places/${place}.txt`, import.meta.url));
  }

  /** Compares a game's look with the kept one. With the test runner's option `-u`, keeps the new look instead. */
  async check(game: string, look: Look): Promise<void> {
    const looks = this.read();
    const kept = looks.get(game);
    const different = kept && (await compare(game, kept, look));
    const { snapshotState, currentTestName = '' } = expect.getState();
    const { snapshotUpdateState: update } = snapshotState;
    if (update === 'all' || (!kept && update === 'new')) {
      // Written even if the look is the same, since that removes the lines of a failed merge.
      this.write(looks.set(game, kept && !different ? kept : look));
      if (!kept || different) console.info(different ?? `${game} is new.`);
    } else if (!kept || different)
      throw new Error(
        `${different ?? `${game} has no picture.`} If it is meant: npm run sheets -- ${currentTestName.split(' > ').at(-1)}`,
      );
  }

  private read(): Map<string, Look> {
    if (!existsSync(this.file)) return new Map();
    const lines = readFileSync(this.file, 'utf8').split('\n');
    const text = lines.filter(line => !CONFLICT.test(line)).join('\n');
    return new Map(
      text.split(/^# /m).map(section => {
        const [title, ...pictures] = section.trim().split('\n\n');
        const [game, played = ''] = title.split(': ');
        return [game, { played, pictures: pictures.map(picture => picture.split('\n')) }];
      }),
    );
  }

  /** In the order of the place's games. */
  private write(looks: ReadonlyMap<string, Look>): void {
    const sections = this.games.flatMap(game => {
      const { played, pictures } = looks.get(game) ?? {};
      return pictures
        ? [`# ${game}${played && `: ${played}`}`, ...pictures.map(lines => lines.join('\n'))]
        : [];
    });
    writeFileSync(this.file, `${sections.join('\n\n')}\n`);
  }
}

/** Tells what is different, and paints a picture with the old look, the new one and the changes. */
async function compare(game: string, before: Look, now: Look): Promise<string | undefined> {
  const points = now.pictures.map((picture, index) => countDifferent(before.pictures[index] ?? [], picture));
  const looks = points.some(count => count > ROUNDED);
  const played = changedMove(before.played.split(' '), now.played.split(' '));
  if (!looks) return played && `${game}: ${played}`;
  const path = `${OUT}/${game}.png`;
  await paint(path, before, now);
  return `${played ? `${played} ` : ''}${game} looks different in ${points.join(' and ')} points: ${path} shows before, now, and what has changed.`;
}

function changedMove(before: readonly string[], now: readonly string[]): string | undefined {
  const move = [...now, undefined].findIndex((one, index) => one !== before[index]);
  if (move >= 0) return `Move ${move + 1} is "${now[move] ?? ''}", no longer "${before[move] ?? ''}".`;
}

const countDifferent = (before: readonly string[], now: readonly string[]): number =>
  before.length === now.length
    ? now.reduce((sum, line, y) => sum + [...line].filter((letter, x) => letter !== before[y][x]).length, 0)
    : now.join('').length;

async function paint(path: string, before: Look, now: Look): Promise<void> {
  const { default: sharp } = await import('sharp');
  const columns = now.pictures[0][0].length;
  const rows = now.pictures.flatMap((picture, index) =>
    picture.map((line, y) => {
      const old = before.pictures[index]?.[y]?.padEnd(columns) ?? ' '.repeat(columns);
      const changed = [...line].map((letter, x) => (letter === old[x] ? ' ' : letter)).join('');
      return old.slice(0, columns) + line + changed;
    }),
  );
  mkdirSync(OUT, { recursive: true });
  const raw = { width: 3 * columns, height: rows.length, channels: 3 } as const;
  await sharp(Uint8Array.from(rows.flatMap(row => [...row].flatMap(colourOf))), { raw })
    .resize(raw.width * POINT.width, raw.height * POINT.height, { kernel: 'nearest', fit: 'fill' })
    .png()
    .toFile(path);
}
