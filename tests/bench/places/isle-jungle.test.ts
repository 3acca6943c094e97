import { watchPlace } from '../watchPlace';

watchPlace('isle-jungle');
