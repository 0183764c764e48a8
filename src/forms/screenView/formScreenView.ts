import { publish } from '#core/registries/publish';
import { isEmpty, isObject } from '#core/values/kinds';
import type { ItemConfig, PushedForm } from '../contract/itemConfig';
import { isInRow } from '../model/modelData';

export interface ScreenEntry {
  VISIBLE_IND?: string;
  /** The component type. */
  itemType?: string;
  bundleKey?: string;
  /** The keys of a container's children. */
  childItem?: string[];
  screenViewData?: unknown;
  /** All rows of a repeated item share this entry. An export joins their texts. */
  shownInRows?: unknown[];
  /**
   * Whether each row shows the item, by the row's index. For all other rows, `VISIBLE_IND` counts.
   */
  visibleInRows?: boolean[];
}

export interface EmbeddedWidget {
  widgetID?: string;
  /** The first element has the fields of the widget's own export request. */
  exportParams?: Record<string, unknown>[];
  exportFileName?: string;
}

/** The record with which the server creates an export. */
export interface ScreenRecord {
  windowTitle: string;
  parentFormId?: string;
  formIds: (string | undefined)[];
  widgetIds: EmbeddedWidget[];
  SVC: Record<string, ScreenEntry | undefined>;
  formLogo?: string;
  isEmail?: 'Y';
  SEND_TO?: string;
}

export type ScreenItem = Partial<
  Pick<
    ItemConfig,
    'formId' | 'itemId' | 'xtype' | 'itemType' | 'formInd' | 'visibleInd' | 'bundleKey' | 'widgetId'
  >
> & { children?: ScreenItem[] };

const subFormType = 'wux-lazzyformpanel';
const widgetType = 'wux-widgetpanel';

const itemKey = (formId?: string, itemId?: string) => `${formId}|||${itemId}`;

const childKey = ({ formId = '', itemId, xtype, formInd }: ScreenItem) =>
  xtype === subFormType || formInd === 'Y' ? formId : itemKey(formId, itemId);

/** Returns the number of rows in the form of an item, as far as its items have reported it. */
export function rowCountOf({ SVC }: ScreenRecord, key: string): number {
  const ownForm = itemKey(key.split('|||')[0], '');
  const lengths = Object.entries(SVC).flatMap(([other, entry]) =>
    other.startsWith(ownForm)
      ? [entry?.shownInRows?.length ?? 0, entry?.visibleInRows?.length ?? 0]
      : [],
  );
  return Math.max(0, ...lengths);
}

/** Records a form's items in the order on the screen, and what they show, for exports. */
export class FormScreenView {
  private record: ScreenRecord;

  constructor(formId?: string) {
    this.record = FormScreenView.emptyRecord(formId);
  }

  private static emptyRecord(formId?: string): ScreenRecord {
    return { windowTitle: '', parentFormId: formId, formIds: [formId], widgetIds: [], SVC: {} };
  }

  updateItemInfo(item: ScreenItem): void {
    const { formId, itemId, xtype, children, widgetId } = item;
    if (!formId) return;
    const { SVC, widgetIds } = this.record;
    const bundleKey = item.bundleKey || SVC[formId]?.bundleKey;
    const entry = { VISIBLE_IND: item.visibleInd, itemType: xtype, bundleKey };
    if (children?.length) {
      const [first] = children;
      const listed = first?.itemType === 'TABPANEL' ? (first.children ?? []) : children;
      const isSubForm = xtype === subFormType;
      if (isSubForm) this.updateFormIds(formId);
      SVC[isSubForm ? formId : itemKey(formId, itemId)] = {
        ...entry,
        childItem: listed.map(childKey),
      };
    } else if (itemId) {
      const isWidget = xtype === widgetType;
      if (isWidget) widgetIds.push({ widgetID: widgetId });
      SVC[itemKey(formId, itemId)] = { ...entry, screenViewData: isWidget ? widgetId : '--' };
    }
  }

  /**
   * A field in a repeated row also passes its row. A widget panel passes its `widgetID` and
   * `exportParams` instead of a value.
   */
  updateScreenViewData(
    formId: string | undefined,
    itemId: string | undefined,
    value: unknown,
    index?: number,
    multiFormId?: string,
  ): void {
    const entry = this.record.SVC[itemKey(formId, itemId)];
    if (!itemId || !entry) return;
    if (entry.itemType !== widgetType || isEmpty(value)) {
      const row = { index, multiFormId };
      entry.screenViewData = value;
      if (isInRow(row)) {
        entry.shownInRows ??= [];
        entry.shownInRows[row.index] = value;
      }
    } else if (isObject(value)) {
      const { widgetID, exportParams } = value as EmbeddedWidget;
      for (const widget of this.record.widgetIds) {
        if (widget.widgetID === widgetID) widget.exportParams = exportParams;
      }
    }
  }

  /** Removes what a deleted row has shown. The later rows get its index and those after it. */
  removeRow(multiFormId: string, index: number): void {
    for (const [key, entry] of Object.entries(this.record.SVC)) {
      if (!key.startsWith(itemKey(multiFormId, ''))) continue;
      entry?.shownInRows?.splice(index, 1);
      entry?.visibleInRows?.splice(index, 1);
    }
  }

  /** If a container does not know its form, it is found by its item id alone. */
  updateVisibility(
    formId: string | undefined,
    itemId: string,
    isShown: boolean,
    index?: number,
    multiFormId?: string,
  ): void {
    const { SVC } = this.record;
    const byItemId = () => Object.keys(SVC).find((key) => key.endsWith(itemKey('', itemId)));
    const entry = SVC[itemKey(formId, itemId)] ?? SVC[itemId] ?? SVC[byItemId() ?? ''];
    const row = { index, multiFormId };
    if (!entry) return;
    if (isInRow(row)) {
      entry.visibleInRows ??= [];
      entry.visibleInRows[row.index] = isShown;
    } else entry.VISIBLE_IND = isShown ? 'Y' : 'N';
  }

  /** Adds a form to its parent, after it has been added to the live form. */
  updateParentForm({ formId, direction }: PushedForm, parentKey: string): void {
    if (direction !== 'TOP' && direction !== 'BOTTOM') return;
    const formIds = this.record.formIds.filter((id) => id !== formId);
    const siblings = this.record.SVC[parentKey]?.childItem ?? [];
    formIds.splice(direction === 'TOP' ? 1 : formIds.length, 0, formId);
    siblings.splice(direction === 'TOP' ? 0 : siblings.length, 0, formId);
    this.record.formIds = formIds;
  }

  /** Adds a new tab after the previously last one. */
  addTab(formId: string, lastFormId?: string): void {
    for (const entry of Object.values(this.record.SVC)) {
      if (lastFormId && entry?.childItem?.includes(lastFormId)) entry.childItem.push(formId);
    }
  }

  /** Removes a sub-form or a tab from the export. */
  removeForm(formId: string): void {
    const others = (ids: string[]) => ids.filter((id) => id !== formId);
    for (const entry of Object.values(this.record.SVC)) {
      if (entry?.childItem) entry.childItem = others(entry.childItem);
    }
    this.record.formIds = this.record.formIds.filter((id) => id !== formId);
  }

  updateFormIds(formId: string): void {
    if (!this.record.formIds.includes(formId)) this.record.formIds.push(formId);
  }

  updateWindowTitle(title: string): void {
    this.record.windowTitle = title;
  }

  updateFormLogo(logo?: string): void {
    this.record.formLogo = logo;
  }

  getFormScreenView(): ScreenRecord {
    return this.record;
  }

  destroy(): void {
    this.record = FormScreenView.emptyRecord();
  }
}

publish('vq.form.FormScreenView', FormScreenView);
