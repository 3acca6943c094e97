import { visitPlace } from '../visitPlace';

visitPlace('isle-jungle');
