import { expect, it } from 'vitest';
import type { HabitatRules, Kind } from '../../../src/islands/habitat/rules';
import { bridgeRules } from '../../../src/islands/packs/wildlife/jungle/MonkeyBridges/rules';
import { orchidRules } from '../../../src/islands/packs/wildlife/jungle/OrchidNursery/rules';
import { choirRules } from '../../../src/islands/packs/wildlife/jungle/ParrotChoir/rules';
import { ferryRules } from '../../../src/islands/packs/wildlife/jungle/RiverFerry/rules';
import { picnicRules } from '../../../src/islands/packs/wildlife/jungle/ToucanPicnic/rules';
import type { RoundState } from '../../../src/islands/rounds/rules';
import { orchestraRules } from '../../../src/islands/underwater/OctopusOrchestra/rules';
import { pearlRules } from '../../../src/islands/underwater/PearlWorkshop/rules';
import { tideRules } from '../../../src/islands/underwater/TurtleTideways/rules';
import { playByHelp } from '../playRounds';

/** All games of the reef and the jungle in which something is tapped. */
const GAMES = {
  ...{ bridgeRules, orchidRules, choirRules, ferryRules, picnicRules },
  ...{ orchestraRules, pearlRules, tideRules },
} as object as Record<string, HabitatRules<RoundState, Kind>>;

it.each(Object.entries(GAMES))('%s: a thing that is brought to a button does not press it', (_, rules) => {
  playByHelp(rules, rules.begin(), state => {
    const { bring, to } = rules.next(state) ?? {};
    if (to && !bring) expect(rules.step(state, { bring: ['nothing'], to })).toBe(state);
    // The octopus plays its tune with the scene's help.
    return rules.finished(state) || ('mode' in state && state.mode === 'listen');
  });
});
