import { watchPlace } from '../watchPlace';

watchPlace('isle-clockwork');
