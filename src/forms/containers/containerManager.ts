import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { OpeningConfig } from '../contract/container';
import type { FormManager } from '../manager/formManager';
import type { ModelData } from '../model/modelData';
import { getFormObj, getTxnHdrForm } from './containerForms';
import { formContainerMetadataObj } from './containerMetadata';
import {
  closeContainer,
  containerOf,
  formContList,
  getActiveFormContainer,
  setActiveFormContainer,
  stateOf,
} from './openContainers';
import { type Opening, openContainer } from './opening';

export type FormContainerManager = typeof formContainerManager;

declare global {
  /** Defined once the modules of "FORM_CONTAINER" have loaded. */
  var WUXFORMCONTAINER: FormContainerManager | undefined;
}

type Config = OpeningConfig | null;

let customTitle: string | undefined;

/**
 * The title is read now, because another container may open while the metadata of this one is
 * loading.
 */
function open(opening: Opening): void {
  const title = customTitle;
  customTitle = undefined;
  openContainer({ ...opening, title });
}

function openWithForm(opening: Opening): void {
  const { config } = opening;
  const hasHeader = config?.isTxnHdrReqd === 'Y';
  if (!isEmpty(config) && !hasHeader) config.isTxnHdrReqd = '';
  open({ ...opening, hasHeader });
}

const openAsGiven = (containerId: string, form?: FormManager | null, config?: Config): void =>
  open({ containerId, form, config });

/** Opens and closes the containers of forms. The bindings draw them. */
export const formContainerManager = {
  formContainerMetadataObj,
  formContList,
  getFormObj,
  getTxnHdrForm,
  getActiveFormContainer,
  setActiveFormContainer,
  getFormContainerMetadata: openAsGiven,
  renderWindow: openAsGiven,

  /** The title of the active container. */
  get winTitle(): string {
    return stateOf(getActiveFormContainer())?.title ?? '';
  },

  /** Sets the title of the container that opens next. */
  setCustomTitle(title?: string): void {
    customTitle = title && htmlDecode(title);
  },

  getWindow: (containerId: string, config?: Config): void => open({ containerId, config }),

  getWindowByFormId(
    formId: string,
    containerId: string,
    data?: ModelData | null,
    config?: Config,
  ): void {
    const form = getFormObj(formId, isEmpty(data) ? {} : data);
    openWithForm({ containerId, form, config, onFail: () => form.destroy() });
  },

  /** The caller owns the form until the container opens. `onFail` runs if none opens. */
  getWindowByFormObj(
    form: FormManager,
    containerId: string,
    config?: Config,
    onFail?: Opening['onFail'],
    onOpen?: Opening['onOpen'],
  ): void {
    openWithForm({ containerId, form, config, onFail, onOpen });
  },

  /** Closes the newest container, but only if it is the active one. */
  remove(): void {
    const active = getActiveFormContainer();
    if (active === formContList.at(-1)) closeContainer(active);
  },

  /**
   * Closes the container that the caller passes, or names by a button or form. Any other object, such as this manager,
   * stands for the active container.
   */
  exit: (caller?: object | null): void => closeContainer(containerOf(caller)),
};

publish('vq.formcontainer.manager', formContainerManager);
globalThis.WUXFORMCONTAINER = formContainerManager;
