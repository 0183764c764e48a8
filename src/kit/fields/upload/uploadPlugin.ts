import { Component } from '#core/components/component';
import { runSafely } from '#core/log/runSafely';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { FileUpload } from '#forms/uploads/fileProcessor';
import type { PanelRecord } from '#forms/uploads/fileRecords';
import { type FileRefusal, type UploadOptions, uploadOptions } from '#forms/uploads/uploadOptions';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { endWith } from '../../document/elements/endWith';
import { PageIds } from '../../document/elements/pageIds';
import { $ } from '../../document/jquery';
import { type PanelField, UploadPanel } from './uploadPanel';
import './upload.css';

type Callback = (...given: never[]) => unknown;

/** Those that return something may prevent the step with false. */
interface Callbacks {
  beforeFileAdd: Callback;
  fileAdd: Callback;
  fileAddError: Callback;
  onCancel: Callback;
  afterCancel: Callback;
  removeAll: Callback;
  afterRemoveAll: Callback;
  onUpload: Callback;
  onError: Callback;
}

export interface PluginOptions extends Partial<UploadOptions>, Partial<Callbacks> {
  /** The address that takes the files. Without one, that of the server's uploads does. */
  url?: string;
  /** The name of the request's field with a file, with or without "[]" at its end. */
  filesInputName?: string;
  /** The records of the sent files are stored here, under the item's id. */
  model?: Pick<FormManager['model'], 'updateValue'>;
  filesInputId?: string;
  formIndex?: number;
  multiFormId?: string;
}

declare global {
  interface JQuery {
    uploadPanel(options?: PluginOptions): UploadPanel | undefined;
  }
}

/** Stands for the field of an upload panel that a script has built outside a form. */
class PluginField extends Component implements PanelField {
  declare itemId: string;
  declare pageIds: PageIds;
  declare panel: UploadPanel;
  declare private options: PluginOptions;

  constructor(host: HTMLElement, options: PluginOptions) {
    super();
    this.options = options;
    this.itemId = (options.filesInputName ?? 'files').replace('[]', '');
    this.pageIds = new PageIds(this);
    this.panel = new UploadPanel(this, uploadOptions(options));
    host.append(...this.panel.parts);
    endWith(this, host);
  }

  get uploadSource(): UploadSource {
    const { itemId } = this;
    const manager = { getModelData: () => ({}) } as FormManager;
    const { url } = this.options;
    return { itemId, formId: '', manager, lacksFormData: true, url, fieldName: itemId };
  }

  isDisabled(): boolean {
    return false;
  }

  /** The callbacks get the values in another order than the handlers of a form. */
  ask(event: string, ...values: unknown[]): unknown {
    const [first, second, third, fourth, fifth] = values;
    switch (event) {
      case VFEC.BEFORE_FILE_ADD:
        return this.tell('beforeFileAdd', first, second, fourth, fifth, third);
      case VFEC.BEFORE_FILE_REMOVE:
        return this.tell('onCancel', first, third, second);
      case VFEC.FILE_REMOVE:
        return this.tell('afterCancel', first, second, this.panel.inputName);
      case VFEC.BEFORE_QUEUE_CLEAR:
        return this.tell('removeAll', ...values);
      case VFEC.QUEUE_CLEAR:
        return this.tell('afterRemoveAll', ...values);
      case VFEC.BEFORE_UPLOAD:
        return this.tell('onUpload', ...values);
      default:
        return undefined;
    }
  }

  tellAdded(...given: unknown[]): void {
    this.tell('fileAdd', ...given);
  }

  tellRefusal({ code, value }: FileRefusal, fileName: string): void {
    this.tell('fileAddError', code, value, fileName);
  }

  tellFailure({ name }: FileUpload, row: HTMLElement): void {
    this.tell('onError', [name], 'error', undefined, row);
  }

  storeRecords(records: PanelRecord[]): void {
    if (this.hasEnded) return;
    const { model, filesInputId, formIndex, multiFormId } = this.options;
    if (filesInputId) model?.updateValue(filesInputId, records, true, formIndex, multiFormId);
  }

  /** Only a form has handlers that judge the files. */
  syncModelData(): void {}

  validate(): boolean {
    return true;
  }

  private tell(name: keyof Callbacks, ...given: unknown[]): unknown {
    if (this.hasEnded) return undefined;
    return runSafely(() => this.options[name]?.apply(this.panel, given as never[]));
  }
}

/** Builds an upload panel in an element, and returns it. */
$.fn.uploadPanel = function uploadPanel(this: JQuery, options: PluginOptions = {}) {
  const [host] = this.get();
  return host && new PluginField(host, options).panel;
};
