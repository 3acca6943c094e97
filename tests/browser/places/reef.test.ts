import { playPlace } from '../playPlace';

playPlace('reef');
