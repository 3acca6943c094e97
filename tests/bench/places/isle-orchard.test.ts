import { watchPlace } from '../watchPlace';

watchPlace('isle-orchard');
