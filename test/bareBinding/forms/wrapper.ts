/*
 * Holds the panels of a form in one element and finds its fields there. The lookups go through the
 * cells in the document, so sub-forms that are added later are found without being registered
 * here. Values and resets are passed on to the components, and validation goes to the form
 * manager's own check.
 */
import { VLCR } from '#core/registries/componentRegistry';
import '#kit/leaving/answers';
import { validateForm } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ProcessedForm } from '#forms/contract/itemConfig';
import type { FieldValue, FormWrapper, WrapperConfig } from '#forms/contract/wrapper';
import { allItems, findItem } from './components';
import { Panel } from './panel';

class Wrapper implements FormWrapper {
  private readonly element = document.createElement('div');
  private readonly config: WrapperConfig['config'];

  constructor({ config }: WrapperConfig) {
    this.config = config;
    this.element.dataset.form = config.cls;
  }

  getItem(): HTMLElement {
    return this.element;
  }

  hasChildren(): boolean {
    return this.element.hasChildNodes();
  }

  appendFormPanel(panel: unknown): void {
    this.element.append(panel as Element);
    // Called only after the panel is in place, so that the fields can be found from then on.
    this.config.fm.finishRender();
  }

  handleSubForm(form: ProcessedForm): void {
    // A sub-form with the direction 'TOP' goes before everything that is already there, others go
    // to the end.
    const method = form.formConfig?.direction === 'TOP' ? 'prepend' : 'append';
    this.element[method](new Panel(form).getItem());
  }

  findField(_by: 'name', itemId: string, index?: number, multiFormId?: string): FormField[] | null {
    const field =
      index === undefined || !multiFormId
        ? findItem(this.element, itemId)
        : (findItem(this.element, multiFormId) as MultiForm | undefined)?.findField(index, itemId);
    // The contract asks for a list, but it has at most one field here.
    return field ? [field] : null;
  }

  findSubForms(): MultiForm[] {
    return allItems(this.element).filter((item): item is MultiForm => 'multiFormInd' in item);
  }

  setValues(values: FieldValue[], updatesModel: boolean): void {
    for (const { id, value, index, multiFormId } of values) {
      // Values without a matching field, or for a component that can't take one, are skipped.
      this.findField('name', id, index, multiFormId)?.[0]?.setValue?.(value, updatesModel);
    }
  }

  doFormValidation(): boolean {
    return validateForm(this.config.fm);
  }

  reset(): void {
    // The list includes nested items as well. Groups have no reset and are passed over, but their
    // children get their own call.
    for (const item of allItems(this.element)) item.reset?.();
  }

  destroy(): void {
    this.element.remove();
    this.config.listeners.destroy();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Wrapper);
