import { visitPlace } from '../visitPlace';

visitPlace('isle-clockwork');
