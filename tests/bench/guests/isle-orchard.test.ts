import { visitPlace } from '../visitPlace';

visitPlace('isle-orchard');
