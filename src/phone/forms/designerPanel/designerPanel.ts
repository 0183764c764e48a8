import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { addBox } from '../cells';
import { ItemContainer } from '../itemContainer';

/** Lays out the items that the form designer has placed in a panel, as a sub-form does. */
export class DesignerPanel extends ItemContainer {
  protected draw(cell: HTMLElement): void {
    this.drawChildren(addBox(cell, 'lazzyFormPanel'));
  }
}

publish('vq.lib.designerpanel', DesignerPanel);
VFCR.registerFormCmp({ COMP_TYPE: 'designer-lazzyformpanel' }, DesignerPanel);
