import { playPlace } from '../playPlace';

playPlace('isle-orchard');
