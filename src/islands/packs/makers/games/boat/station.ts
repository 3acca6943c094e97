// The boat's station on the island, at a jetty.

import { jetty } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  afloat: true,
  furnish: jetty,
};
