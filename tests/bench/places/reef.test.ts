import { watchPlace } from '../watchPlace';

watchPlace('reef');
