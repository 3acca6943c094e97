import { visitPlace } from '../visitPlace';

visitPlace('isle-cotton-sky');
