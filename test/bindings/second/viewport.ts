/*
 * Registers the second binding's viewport and marks the body directly, without the shared helper.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { $ } from '#kit/document/jquery';
import './viewport.css';

export class Viewport {
  binding = 'second';
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
$(document.body).attr('data-second', 'has run');
