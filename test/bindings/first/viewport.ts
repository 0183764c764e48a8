import { VLCR } from '../../../src/core/registries/componentRegistry';
import { $ } from '../../../src/kit/document/jquery';

export class Viewport {
  binding = 'first';
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
$(document.body).attr('data-first', 'has run');
