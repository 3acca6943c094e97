import { watchPlace } from '../watchPlace';

watchPlace('isle-cotton-sky');
