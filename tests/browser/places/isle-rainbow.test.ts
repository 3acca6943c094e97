import { playPlace } from '../playPlace';

playPlace('isle-rainbow');
