import { playPlace } from '../playPlace';

playPlace('isle-cotton-sky');
