import { playPlace } from '../playPlace';

playPlace('isle-clockwork');
