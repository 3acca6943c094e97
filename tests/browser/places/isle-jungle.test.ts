import { playPlace } from '../playPlace';

playPlace('isle-jungle');
