import { plainText } from '#core/dialogs/plainText';
import { VABR } from '#core/registries/handlerRegistries';
import { bundleMarkup } from '#core/texts/bundleText';
import { clone } from '#core/values/copy';
import { encode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { uploadFirst } from '../containers/heldButtons';
import { closeContainer, stateOfForm } from '../containers/openContainers';
import type { ActionConfig, OpeningConfig } from '../contract/container';
import type { FormField, MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import { VFR } from '../definitions/definitionRegistry';
import { FormManager } from '../manager/formManager';
import type { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';
import { joinOuterForm } from '../values/numbers/linkedCurrency';
import { missingValues } from './missingValues';
import { tableSettings } from './tableSettings';

const containerId = 'MF_MRE_FRM';

/** The `additionalConfig` of the form in the window. */
type TableRow = {
  parentFm: FormModel;
  mfIndex: number;
  itemId?: string;
  /** The values with which the window has opened. */
  before: ModelData;
  afterSave(): void;
};

/** The form of the last window. All tables share one container. */
let lastForm: FormManager | undefined;

const rowOf = (form: FormManager) => form.additionalConfig as TableRow;

function copyOfRow({ model, formId }: ItemConfig, index: number): ModelData {
  const rows = model.getValue(formId) ?? [];
  if (isArray(rows)) return clone(rows[index] ?? {}) as ModelData;
  const lists = Object.entries(rows).filter(([, list]) => isArray(list));
  return clone(Object.fromEntries(lists.map(([itemId, list]) => [itemId, list[index] ?? ''])));
}

function save({ formObj: form, btnRef: { formContainerObj: container } }: ActionConfig): void {
  // A form in view mode has nothing to write back, and must not mark the other form as changed.
  if (form.mode === 'view') {
    closeContainer(container);
    return;
  }
  if (!form.isFormValid()) return;
  // Waiting files are not in the model, and would be lost with the window.
  uploadFirst(form, container, () => {
    const { parentFm, mfIndex, before, afterSave } = rowOf(form);
    for (const [itemId, value] of Object.entries(form.getModelData())) {
      // The row may have got its data only after the window had opened.
      if (encode(value ?? '') === encode(before[itemId] ?? '')) continue;
      parentFm.setValue(itemId, value, false, mfIndex, form.formId);
    }
    afterSave();
    closeContainer(container);
  });
}

/**
 * Shows the whole form of one table row in a window. It works on a copy until the user taps "SAVE".
 */
export class RowForm implements FormField {
  private form?: FormManager;
  /** The rows that the window has found valid. Business code may not need all mandatory fields. */
  private readonly accepted = new Set<string>();

  constructor(
    private readonly table: ItemConfig,
    private readonly drawn: Pick<MultiForm, 'isVisible' | 'items'>,
  ) {
    VABR.registerHandler('SAVE', containerId, save);
  }

  isVisible(): boolean {
    return this.drawn.isVisible?.() !== false;
  }

  /**
   * Checks that no row lacks a mandatory value which only the window shows. The first one that does
   * opens with its marks.
   */
  validate(): boolean {
    const { children = [], formId, givenMode } = this.table;
    if (givenMode === 'view') return true;
    const shown = tableSettings(this.table).columns.map(({ itemId }) => itemId);
    const jsonConf = VFR.getFormDef(formId)?.jsonConf;
    for (let index = 0; index < this.drawn.items.length; index++) {
      const row = copyOfRow(this.table, index);
      const missing = missingValues(children, row, jsonConf).filter((id) => !shown.includes(id));
      if (missing.length === 0 || this.accepted.has(encode(row))) continue;
      // The row of an earlier table may already be open.
      if (!lastForm || lastForm.hasEnded || lastForm === this.form) {
        this.open(index);
        for (const itemId of missing) this.form?.validateFields(itemId);
      }
      return false;
    }
    return true;
  }

  /** A second tap, before the window has opened, replaces the first. */
  open(index: number): void {
    const { table } = this;
    const { formId, itemId, model, givenMode, bundleKey, displayNmKey = '', plainLbl } = table;
    this.close();
    const afterSave = () => void this.accepted.add(encode(copyOfRow(table, row.mfIndex)));
    const before = copyOfRow(table, index);
    const row: TableRow = { parentFm: model, mfIndex: index, itemId, before, afterSave };
    const modelData = clone(before);
    joinOuterForm(modelData, model);
    const form = new FormManager({
      formId,
      mode: givenMode,
      modelData,
      readsTexts: false,
      additionalConfig: row,
    });
    this.form = form;
    lastForm = form;
    const show = () => {
      const containers = ownGlobal('WUXFORMCONTAINER');
      // The user has been told that the code has not come. A form without a window would block the next one.
      if (!containers) {
        form.destroy();
        return;
      }
      const title = bundleMarkup(bundleKey, displayNmKey) || plainLbl || '';
      containers.setCustomTitle(plainText(title));
      // The copy goes with the window, so the button that closes it has to ask.
      const config: OpeningConfig = { EXIT_ACTION: givenMode === 'view' ? null : 'CANCEL' };
      containers.getWindowByFormObj(form, containerId, config, () => form.destroy());
    };
    const modules = downloadProvider.getMergedArray(['FORM_CONTAINER']);
    WUXDOWNLOADMGR.requestScripts(modules, form.whileAlive(show));
  }

  /** Code may remove rows while the window is open, and "SAVE" must still change the same row. */
  followRemoval(indexes: number[]): void {
    if (!this.form || this.form.hasEnded) return;
    const row = rowOf(this.form);
    if (indexes.includes(row.mfIndex)) this.close();
    else row.mfIndex -= indexes.filter((index) => index < row.mfIndex).length;
  }

  close(): void {
    closeContainer(stateOfForm(this.form)?.container);
    this.form?.destroy();
    this.form = undefined;
  }
}
