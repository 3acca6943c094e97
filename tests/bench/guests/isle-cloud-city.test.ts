import { visitPlace } from '../visitPlace';

visitPlace('isle-cloud-city');
