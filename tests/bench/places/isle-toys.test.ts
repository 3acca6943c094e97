import { watchPlace } from '../watchPlace';

watchPlace('isle-toys');
