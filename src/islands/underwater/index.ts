// The four activities that stand beside the two core ones in the underwater kingdom.

import { translations } from '../../i18n';
import type { ActivityEntry } from '../types';
import { station as corals } from './CoralCare/station';
import { station as orchestra } from './OctopusOrchestra/station';
import { station as pearls } from './PearlWorkshop/station';
import type { ReefStation } from './station';
import { station as tideways } from './TurtleTideways/station';

interface ReefActivity extends ActivityEntry {
  /** Its model on the map. */
  station: ReefStation;
}

export const UNDERWATER_ACTIVITIES: readonly ReefActivity[] = [
  {
    id: 'g-underwater-orchestra',
    name: translations('islands.underwater.index.5ce0524754c2'),
    icon: 'octopus',
    station: orchestra,
    load: async () => (await import('./OctopusOrchestra')).OctopusOrchestra,
  },
  {
    id: 'g-underwater-pearls',
    name: translations('islands.underwater.index.fd4fabf5c91c'),
    icon: 'pearls',
    station: pearls,
    load: async () => (await import('./PearlWorkshop')).PearlWorkshop,
  },
  {
    id: 'g-underwater-tides',
    name: translations('islands.underwater.index.e2ccf9c9450a'),
    icon: 'turtle',
    station: tideways,
    load: async () => (await import('./TurtleTideways')).TurtleTideways,
  },
  {
    id: 'g-underwater-coral',
    name: translations('islands.underwater.index.6fc84c23ae5e'),
    icon: 'coral',
    station: corals,
    load: async () => (await import('./CoralCare')).CoralCare,
  },
];
