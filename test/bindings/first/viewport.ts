import { VLCR } from '#core/registries/componentRegistry';
import { $ } from '#kit/document/jquery';

export class Viewport {
  binding = 'first';
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
$(document.body).attr('data-first', 'has run');
