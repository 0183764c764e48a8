import { isArray, isObject } from '#core/values/kinds';
import type { FormField, MultiForm } from '../contract/field';
import type { FieldValue, FocusedField } from '../contract/wrapper';
import { isInRow } from '../model/modelData';
import type { Row } from './liveForm';

/** The operations of components to which the wrapper passes requests. */
interface Offers {
  activateTab(tabPanelId: string, formId: string): void;
  enableTab(tabPanelId: string, formId: string, isEnabled: boolean): void;
  addTabItem(tab: { formId: string }): void;
  removeTabItem(formId: string): void;
  expandFieldSet(): void;
  collapseFieldSet(): void;
  createSliderThumbs(count: number): unknown;
}

export type Found = FormField & Partial<Offers>;

interface Finder {
  lastFocussedField?: FocusedField;
  /** Without a row, components in repeated rows are also found. */
  find(itemId: string, row?: Row): Found | undefined;
  findOutsideRows(itemId: string): Found | undefined;
}

/** A field in a row also has `multiFormInd`. */
export const holdsRows = (item: FormField): item is MultiForm =>
  'findField' in item && (item as Partial<MultiForm>).multiFormInd === true;

/** The operations of every wrapper that finds the components of its form by their ids. */
export const wrapperRequests = {
  /** A value without a row never belongs to a field in a row, even if both have the same id. */
  setValues(values: FieldValue[], updatesModel: boolean): void {
    for (const { id, value, index, multiFormId } of values) {
      const field = isInRow({ index, multiFormId })
        ? this.find(id, [index, multiFormId])
        : this.findOutsideRows(id);
      if (field && (!isObject(value) || id === 'SLIDER' || holdsRows(field))) {
        field.setValue?.(value ?? '', updatesModel);
      }
    }
  },

  setActiveTab(tabPanelId: string | null, formId: string, ...row: Row): void {
    if (tabPanelId) this.find(tabPanelId, row)?.activateTab?.(tabPanelId, formId);
  },
  setEnabledTabs(tabPanelId: string, formIds: string[], isEnabled: boolean, ...row: Row): void {
    const tabs = this.find(tabPanelId, row);
    for (const formId of isArray(formIds) ? formIds : []) {
      tabs?.enableTab?.(tabPanelId, formId, isEnabled);
    }
  },
  addTab(tabPanelId: string, tab: { formId: string }, ...row: Row): void {
    this.find(tabPanelId, row)?.addTabItem?.(tab);
  },
  removeTab(tabPanelId: string, formId: string, ...row: Row): void {
    this.find(tabPanelId, row)?.removeTabItem?.(formId);
  },

  /** Searches the whole form for each field set, even if the caller names a row. */
  setAreaExpanded(itemIds: string[], isExpanded: boolean): void {
    for (const itemId of itemIds) {
      this.find(itemId)?.[isExpanded === true ? 'expandFieldSet' : 'collapseFieldSet']?.();
    }
  },

  createSliderThumbs(slider: Found, count: number): unknown {
    return slider.createSliderThumbs?.(count);
  },

  setLastFocussedField(field: FocusedField): void {
    this.lastFocussedField = field;
  },
  getLastFocussedField(): FocusedField | undefined {
    return this.lastFocussedField;
  },
} satisfies Record<string, unknown> & ThisType<Finder>;

export type WrapperRequests = typeof wrapperRequests;
