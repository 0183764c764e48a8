import { publish } from '#core/registries/publish';
import { isString } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFCR } from '#forms/formComponentRegistry';
import { VFEC } from '#forms/formEvents';
import { $ } from '#kit/document/jquery';
import { cleanMarkup, contentMarkup } from '#kit/document/markup/cleanMarkup';
import { addBox } from '../cells';
import { ItemContainer } from '../itemContainer';
import './plainPanel.css';

/** Shows items in a frame, or the content that the form's handler returns instead. */
export class LazzyPanel extends ItemContainer {
  protected draw(cell: HTMLElement): void {
    // The panel is built like a field, so it has not received the configuration of a form.
    this.formData ??= this as unknown as ItemConfig;
    const panel = addBox(this.parentObj ?? cell, 'panel panel-default vq-form__panel');
    this.addItem(panel);
    if (this.plainLbl) {
      const heading = addBox(panel, 'panel-heading');
      addBox(heading, 'panel-title', 'h3').innerHTML = cleanMarkup(this.plainLbl);
    }
    const body = addBox(panel, 'panel-body');
    body.dataset.itemId = 'lazzyPanel';
    addBox(panel, 'panel-footer');

    const content = this.formManager.handlerEvent(VFEC.EXTERNAL_PLUGIN, this.itemId);
    if (!content) this.drawChildren(body);
    else $(body).append(isString(content) ? contentMarkup(content) : (content as HTMLElement));
  }
}

publish('vq.lib.LazzyPanel', LazzyPanel);
VFCR.registerFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME: 'wux-lazzypanel' }, LazzyPanel);
