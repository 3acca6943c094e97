// In every sky game the glowing ring around the next thing must be visible, at each move of two rounds.

import { type Mesh, Vector3 } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import { SKY_GAMES } from '../../src/islands/packs/sky';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';
import { Seen } from './seen';

const SIZE = { width: 390, height: 844 };
const MOVES = 22;
/** Where the ring is brightest, as a part of its radius. */
const BRIGHT = 0.92;
const POINTS = Array.from({ length: 24 }, (_, i) => {
  const angle = (i * Math.PI) / 12;
  return new Vector3(BRIGHT * Math.cos(angle), BRIGHT * Math.sin(angle), 0);
});
/** The least part of the ring that must be visible. The thing that stands in the ring hides its back. */
const LEAST = 0.3;

it.each(SKY_GAMES.map(([id]) => id))('%s: the ring around the next thing is visible', async id => {
  const game = await openGame(id, SIZE);
  onTestFinished(() => game.close());
  const { halos } = game.scene as unknown as { halos: { rings: Mesh[] } };
  const hidden: string[] = [];
  const askew: string[] = [];
  for (let moves = 0; moves < MOVES; moves++) {
    const move = awaitMove(game);
    game.run(60);
    const seen = new Seen(game);
    const [ring] = halos.rings.filter(({ visible }) => visible);
    const open = POINTS.filter(point => ring && seen.isOpen(point.clone().applyMatrix4(ring.matrixWorld)));
    if (open.length < LEAST * POINTS.length) hidden.push(move.from);
    // The ring must lie flat under its thing, or face the child.
    const { y, z } = new Vector3(0, 0, 1).transformDirection(ring.matrixWorld);
    if (Math.max(y, z) < 0.7) askew.push(move.from);
    perform(game, move);
    game.run(1800);
  }
  expect(hidden).toEqual([]);
  expect(askew).toEqual([]);
});
