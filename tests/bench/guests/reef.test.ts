import { visitPlace } from '../visitPlace';

visitPlace('reef');
