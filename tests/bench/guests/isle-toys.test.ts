import { visitPlace } from '../visitPlace';

visitPlace('isle-toys');
