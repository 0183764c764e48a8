import { VLCR } from '../../../src/core/registries/componentRegistry';
import { $ } from '../../../src/kit/document/jquery';

export class Viewport {
  binding = 'second';
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
$(document.body).attr('data-second', 'has run');
