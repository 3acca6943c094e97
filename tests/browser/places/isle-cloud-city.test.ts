import { playPlace } from '../playPlace';

playPlace('isle-cloud-city');
