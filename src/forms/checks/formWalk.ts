import type { FormField, MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import { hasRows } from '../rows/rowItems';

/** Spells out its members, since the compiler infers the manager's own type from code that walks through forms. */
export interface WalkedForm {
  formData?: ItemConfig;
  findField(itemId: string, index?: number, multiFormId?: string): FormField | null;
}

/** Finds a component by its item id, either in the whole form or in one row. */
export type FindField = (itemId: string) => FormField | null | undefined;

export interface DrawnItem {
  item: ItemConfig;
  field: FormField;
  /** A binding may keep a component while its tab is closed. It is not checked then. */
  isShut?: true;
}

export const isTabPanel = (field?: FormField | null): field is TabPanel =>
  !!field && 'activeTabId' in field;

const isMultiForm = (field?: FormField | null): field is MultiForm =>
  !!field && 'findField' in field && 'items' in field;

export const isShown = (field: FormField): boolean => field.isVisible?.() !== false;

/** Returns these items for each row. */
export function* drawnInRows(rows: MultiForm, items: ItemConfig[]): Generator<DrawnItem> {
  for (let index = 0; index < rows.items.length; index++) {
    yield* drawnItems(items, (itemId) => rows.findField(index, itemId));
  }
}

export const isOpenTab = ({ activeTabId }: TabPanel, tab: ItemConfig): boolean =>
  tab.formId === activeTabId || tab.itemId === activeTabId;

/** The user cannot open a disabled tab, so its fields are not checked. */
const isShutTab = (panel: TabPanel, tab: ItemConfig): boolean =>
  panel.validateTab ? panel.disabledTabs.includes(tab.formId) : !isOpenTab(panel, tab);

function* drawnInTabs(panel: TabPanel, find: FindField): Generator<DrawnItem> {
  for (const tab of panel.childItems) {
    for (const drawn of drawnItems([tab], find)) {
      yield isShutTab(panel, tab) ? { ...drawn, isShut: true } : drawn;
    }
  }
}

/**
 * Returns the fields and the tab panels of the form, including those in containers, tabs and rows.
 * Items that are not drawn are left out.
 */
export function* drawnItems(items: ItemConfig[], find: FindField): Generator<DrawnItem> {
  for (const item of items) {
    const { children = [], itemId, formId } = item;
    const field = itemId ? find(itemId) : undefined;
    if (hasRows(item)) {
      const rows = field ?? find(formId);
      if (isMultiForm(rows)) {
        yield* drawnInRows(rows, children);
        if (rows.details) yield { item, field: rows.details };
      }
    } else if (isTabPanel(field)) {
      yield { item, field };
      yield* drawnInTabs(field, find);
    } else if (children.length > 0) {
      yield* drawnItems(children, find);
    } else if (field) {
      yield { item, field };
    }
  }
}

export const drawnInForm = (form: WalkedForm): Generator<DrawnItem> =>
  drawnItems(form.formData?.children ?? [], (itemId) => form.findField(itemId));
