import { watchPlace } from '../watchPlace';

watchPlace('isle-rainbow');
