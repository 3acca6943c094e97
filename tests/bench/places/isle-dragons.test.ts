import { watchPlace } from '../watchPlace';

watchPlace('isle-dragons');
