import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { VFEC } from '#forms/formEvents';
import { registerType } from '../../toolkit/base/component';
import { FieldSet } from '../../toolkit/forms/fieldSet';
import type { FormComponent } from '../items/findItems';
import { formItem } from '../items/formItem';
import { groupTitle } from '../items/groupTitle';
import { itemColumns } from '../items/itemColumns';
import './formFieldSet.css';

/** Shows items under a title, by which the user may be able to collapse them. */
export class FormFieldSet extends formItem(FieldSet) {
  requiredInd?: string;

  /** Unlike a field, it is visible unless the item says otherwise. */
  override settingsOf(item: ItemConfig) {
    const { visibleInd, plainLbl, displayNmKey, toggleInd, collapsibelInd } = item;
    return {
      ...super.settingsOf(item),
      ...itemColumns(item),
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
    this.setTitle(htmlDecode(label));
  }

  /** Calls the form's handler first, and ignores its answer. */
  override expand(): void {
    if (this.collapsed) this.raiseFormEvent(VFEC.EXPANDED);
    super.expand();
  }

  override collapse(): void {
    if (!this.collapsed) this.raiseFormEvent(VFEC.COLLAPSED);
    super.collapse();
  }

  /** Checks and marks the direct children that the user can see. */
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

registerType('wux-fieldset', FormFieldSet);
publish('varnel.formElement.fieldset', FormFieldSet);
