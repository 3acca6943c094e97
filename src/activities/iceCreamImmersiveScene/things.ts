// What the child can touch at the counter, and what works in the present state.

import type { Thing } from '../hand/Hand';
import { ICE_CREAM_FLAVORS } from '../playGameRules';
import { type ParlourArt, TOPPINGS, VESSELS } from './diorama';
import { type IceCreamState, MOST_FLAVORS, nextIceCreamStep, type ParlourThing } from './rules';

const BUTTONS: ReadonlySet<ParlourThing[0]> = new Set(['order', 'undo', 'wash']);

export function parlourThings({ anchors }: ParlourArt, model: IceCreamState): Thing<ParlourThing>[] {
  const { flavors, transferred, vessel } = model.recipe;
  const served = nextIceCreamStep(model) === null;
  const thing = (anchor: string, means: ParlourThing, works = true): Thing<ParlourThing> => ({
    name: `icecream-${anchor === 'dessert' ? 'cone' : anchor}`,
    object: anchors.get(anchor)!.parent!,
    means,
    button: BUTTONS.has(means[0]),
    toy: means[0] === 'undo',
    works: () => works,
  });
  return [
    ...ICE_CREAM_FLAVORS.map(flavor =>
      thing(`flavor-${flavor}`, ['flavor', flavor], !transferred && flavors.length < MOST_FLAVORS),
    ),
    thing('bowl', ['bowl'], !transferred),
    thing('stir', ['bowl'], !transferred),
    ...VESSELS.map(one =>
      thing(`vessel-${one}`, transferred && one === vessel ? ['treat'] : ['vessel', one]),
    ),
    ...(transferred ? [thing('dessert', ['treat'])] : []),
    ...TOPPINGS.map(topping => thing(`topping-${topping}`, ['topping', topping], transferred)),
    thing('customer', ['customer'], served),
    thing('serve', ['customer'], served),
    thing('order', ['order']),
    thing('undo', ['undo'], model.history.length > 0),
    // The bowl that was emptied into the wrong treat is washed by a tap on it, too.
    {
      ...thing('wash', ['wash'], flavors.length > 0),
      also: transferred ? [anchors.get('bowl')!.parent!] : [],
    },
  ];
}
