import { playPlace } from '../playPlace';

playPlace('isle-toys');
