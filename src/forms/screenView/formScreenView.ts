import { publish } from '#core/registries/publish';
import { isEmpty, isObject } from '#core/values/kinds';
import type { ItemConfig, PushedForm } from '../contract/itemConfig';
import { isInRow } from '../model/modelData';

export interface ScreenEntry {
  VISIBLE_IND?: string;
  /** Holds the component type. */
  itemType?: string;
  bundleKey?: string;
  /** A container lists the keys of its children. */
  childItem?: string[];
  screenViewData?: unknown;
  /** The rows of a repeated item share this entry. An export joins what they show. */
  shownInRows?: unknown[];
  /** Says of rows by their index whether they show the item. Any other row goes by `VISIBLE_IND`. */
  visibleInRows?: boolean[];
}

export interface EmbeddedWidget {
  widgetID?: string;
  /** The first element holds the fields of the widget's own export request. */
  exportParams?: Record<string, unknown>[];
  exportFileName?: string;
}

/** The server renders an export from this record. */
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

/** Returns how many rows the form of an item has, as far as any of its items has told. */
export function rowCountOf({ SVC }: ScreenRecord, key: string): number {
  const ownForm = itemKey(key.split('|||')[0], '');
  const lengths = Object.entries(SVC).flatMap(([other, entry]) =>
    other.startsWith(ownForm)
      ? [entry?.shownInRows?.length ?? 0, entry?.visibleInRows?.length ?? 0]
      : [],
  );
  return Math.max(0, ...lengths);
}

/** Records a form's items in screen order with what they show, since an export prints that. */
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
   * A field in a repeated row names its row too. A widget panel reports its `widgetID` and
   * `exportParams` in place of a value.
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

  /** Forgets what a removed row has shown. The later rows move up. */
  removeRow(multiFormId: string, index: number): void {
    for (const [key, entry] of Object.entries(this.record.SVC)) {
      if (!key.startsWith(itemKey(multiFormId, ''))) continue;
      entry?.shownInRows?.splice(index, 1);
      entry?.visibleInRows?.splice(index, 1);
    }
  }

  /** A container may not know its form, and is then found by its item id alone. */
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

  /** Places a form that was added to the live one. */
  updateParentForm({ formId, direction }: PushedForm, parentKey: string): void {
    if (direction !== 'TOP' && direction !== 'BOTTOM') return;
    const formIds = this.record.formIds.filter((id) => id !== formId);
    const siblings = this.record.SVC[parentKey]?.childItem ?? [];
    formIds.splice(direction === 'TOP' ? 1 : formIds.length, 0, formId);
    siblings.splice(direction === 'TOP' ? 0 : siblings.length, 0, formId);
    this.record.formIds = formIds;
  }

  /** Places a tab that code has added behind the one that was last. */
  addTab(formId: string, lastFormId?: string): void {
    for (const entry of Object.values(this.record.SVC)) {
      if (lastFormId && entry?.childItem?.includes(lastFormId)) entry.childItem.push(formId);
    }
  }

  /** Takes a sub-form or a tab out of the export. */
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
