import { watchPlace } from '../watchPlace';

watchPlace('isle-cloud-city');
