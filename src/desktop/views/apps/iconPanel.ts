/*
 * Lays out icons and ends its body with a paragraph that has a text only while there are no items.
 * The paragraph is made after rendering, and additions and removals refresh it.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import './iconPanel.css';

/** Shows icons in even rows, or a text if there are none. */
export class IconPanel extends Panel {
  declare private message: HTMLElement;

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), header: false, cls: 'vq-app-icons' };
  }

  override afterRender(): void {
    super.afterRender();
    this.message = document.createElement('p');
    this.message.className = 'app-container-display-msg';
    this.body.append(this.message);
    // Icons given in the settings are there already, so the first check can't wait for an event.
    this.showWhetherEmpty();
    this.on('add', this.showWhetherEmpty);
    this.on('remove', this.showWhetherEmpty);
  }

  private showWhetherEmpty(): void {
    const text = frameworkText('LBL_APP_NOT_FOUND', 'There are no apps to show.');
    this.message.textContent = this.items.length ? '' : text;
  }
}
