/*
 * Registers the first binding's viewport and marks the body on running.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { mark } from '../mark';
import './viewport.css';

export class Viewport {
  binding = 'first';
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
mark('first');
