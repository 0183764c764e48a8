import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { VFEC } from '#forms/formEvents';
import { registerType } from '../../toolkit/base/component';
import { FieldSet as ToolkitFieldSet } from '../../toolkit/forms/fieldSet';
import type { FormComponent } from '../items/findItems';
import { formItem } from '../items/formItem';
import { gridSettings } from '../items/gridSettings';
import { groupTitle } from '../items/groupTitle';
import './fieldSet.css';

/** Shows items under a title, by which the user may fold them away. */
export class FieldSet extends formItem(ToolkitFieldSet) {
  declare requiredInd?: string;

  /** Unlike a field, it shows unless the item says otherwise. */
  override settingsOf(item: ItemConfig) {
    const { visibleInd, plainLbl, displayNmKey, toggleInd, collapsibelInd } = item;
    return {
      ...super.settingsOf(item),
      ...gridSettings(item),
      hidden: item.hidden === true || visibleInd === 'N',
      title: groupTitle(item),
      collapsible: toggleInd === 'Y' && Boolean(plainLbl || displayNmKey),
      collapsed: collapsibelInd === 'Y',
      items: childItems(item),
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.markTitle();
  }

  override setTitle(title: string): void {
    super.setTitle(title);
    this.markTitle();
  }

  setFieldLabel(label: string): void {
    this.setTitle(label);
  }

  /** The form's handler hears of it first, and its answer has no meaning. */
  override expand(): void {
    if (this.collapsed) this.raiseFormEvent(VFEC.EXPANDED);
    super.expand();
  }

  override collapse(): void {
    if (!this.collapsed) this.raiseFormEvent(VFEC.COLLAPSED);
    super.collapse();
  }

  /** Checks and marks the items that stand directly in it, as far as the user can see them. */
  validate(): boolean {
    const shown = (this.items as FormComponent[]).filter(({ hidden }) => !hidden);
    return !shown.map((item) => item.validate?.()).includes(false);
  }

  private markTitle(): void {
    if (this.requiredInd !== 'Y' || !this.title?.trim()) return;
    const marker = document.createElement('span');
    marker.className = 'wux-mandatory-label';
    marker.textContent = '*';
    this.heading?.title.append(marker);
  }
}

registerType('wux-fieldset', FieldSet);
publish('varnel.formElement.fieldset', FieldSet);
