import { playPlace } from '../playPlace';

playPlace('main');
