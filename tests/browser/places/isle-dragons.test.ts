import { playPlace } from '../playPlace';

playPlace('isle-dragons');
