import { visitPlace } from '../visitPlace';

visitPlace('isle-rainbow');
