import { vq } from '../../core/root';
import { widgetTitle } from './widgetTitle';

interface BoxConfiguration {
  elem: HTMLElement;
  WIDGET_ID: string;
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
}

/** Shows where a widget stands on the screen, by its title. */
class WidgetBox {
  constructor(config: BoxConfiguration) {
    const box = document.createElement('div');
    box.className = 'vq-widget-box';
    box.textContent = widgetTitle(config) || config.WIDGET_ID;
    config.elem.append(box);
  }
}

vq.lib.app = WidgetBox as NonNullable<VqLib['app']>;
