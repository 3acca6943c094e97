import { watchPlace } from '../watchPlace';

watchPlace('main');
