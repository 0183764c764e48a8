/*
 * Publishes drawList, which reads the --second-list style from the body.
 */
import { drawnStyle } from '../lower/drawnStyle';
import './list.css';

Object.assign(globalThis, { drawList: () => drawnStyle('--second-list') });
