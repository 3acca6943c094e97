import { visitPlace } from '../visitPlace';

visitPlace('isle-dragons');
