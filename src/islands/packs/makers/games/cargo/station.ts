// The barge at its jetty.

import { jetty } from '../../map/stationProps';
import type { MakerStation } from '../../map/stations';

export const station: MakerStation = {
  afloat: true,
  furnish: jetty,
};
