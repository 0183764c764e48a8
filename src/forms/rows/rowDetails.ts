import { plainText } from '#core/dialogs/plainText';
import { VABR } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { clone } from '#core/values/copy';
import { isArray } from '#core/values/kinds';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { uploadFirst } from '../containers/heldButtons';
import { closeContainer, stateOfForm } from '../containers/openContainers';
import type { ActionConfig } from '../contract/container';
import type { ItemConfig } from '../contract/itemConfig';
import { FormManager } from '../manager/formManager';
import type { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';

const containerId = 'MF_MRE_FRM';

/** The `additionalConfig` of the form in the window. */
type TableRow = { parentFm: FormModel; mfIndex: number; itemId?: string };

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
    const { parentFm, mfIndex } = rowOf(form);
    for (const [itemId, value] of Object.entries(form.getModelData())) {
      parentFm.setValue(itemId, value, false, mfIndex, form.formId);
    }
    closeContainer(container);
  });
}

/**
 * Shows the whole form of one table row in a window. It works on a copy until the user taps "SAVE".
 */
export class RowDetails {
  private form?: FormManager;

  constructor(private readonly table: ItemConfig) {
    VABR.registerHandler('SAVE', containerId, save);
  }

  /** A second tap, before the window has opened, replaces the first. */
  open(index: number): void {
    const { table } = this;
    const { formId, itemId, model, givenMode, bundleKey, displayNmKey = '', plainLbl } = table;
    this.close();
    const row: TableRow = { parentFm: model, mfIndex: index, itemId };
    const form = new FormManager({
      formId,
      mode: givenMode,
      modelData: copyOfRow(table, index),
      readsTexts: false,
      additionalConfig: row,
    });
    this.form = form;
    const show = () => {
      const title = VRB.getBundleValue(bundleKey, displayNmKey) || plainLbl || '';
      WUXFORMCONTAINER?.setCustomTitle(plainText(title));
      WUXFORMCONTAINER?.getWindowByFormObj(form, containerId, undefined, () => form.destroy());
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
