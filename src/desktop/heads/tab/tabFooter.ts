/*
 * Makes a footer of one full-width column. The notice goes in as a text node, so tags in it are
 * not parsed.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { Panel } from '../../toolkit/panel/panel';
import './tabFooter.css';

/** Shows a notice in one line. */
export class TabFooter extends Panel {
  constructor() {
    super({
      cls: 'vq-tab-footer',
      layout: 'column',
      height: 75,
      items: { columnWidth: 1, html: document.createTextNode(frameworkText('LBL_FOOTER_NOTICE')) },
    });
  }
}
