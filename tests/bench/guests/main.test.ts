import { visitPlace } from '../visitPlace';

visitPlace('main');
