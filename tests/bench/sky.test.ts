// What the help never does in the sky games, and what is seen of them.

import { Box3 } from 'three';
import { expect, it } from 'vitest';
import type { SkyActivity } from '../../src/islands/packs/sky/SkyActivity';
import { ChildsHand } from './childsHand';

const piece = ({ game }: ChildsHand, name: string) => (game.scene as SkyActivity).node(name)!;

it('asks for rainbow bridges by rings of their length, and the friend looks where they lead', async () => {
  const hand = await ChildsHand.open('g-cloud-bridges');
  const lengths = () =>
    [0, 1, 2].map(i => {
      const { min, max } = new Box3().setFromObject(piece(hand, `gap-${i}`).model);
      return max.x - min.x;
    });
  const [short, middle, long] = [1, 1.39, 1.78].map(length => expect.closeTo(length));
  expect(lengths()).toEqual([short, long, middle]);

  hand.carry('plank-0', 'gap-0');
  hand.tap('go');
  expect(hand.state).toMatchObject({ crossed: 1 });
  expect(piece(hand, 'walker').object.rotation.y).toBeCloseTo(Math.PI / 2);
  hand.tap('replay');
  expect(lengths()).toEqual([long, short, middle]);
  hand.game.close();
});
