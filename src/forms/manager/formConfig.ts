import type { FormMode } from '../contract/definition';
import type { ModelData } from '../model/modelData';

/** The manager only stores these, for bindings and business code. */
export interface KeptSettings {
  height?: unknown;
  containerScope?: unknown;
  wrapperEl?: unknown;
  uData?: unknown;
  FORM_ADDITION_PARAMS?: Record<string, unknown>;
}

export interface FormConfig extends KeptSettings {
  formId?: string;
  mode?: FormMode;
  /** The model uses this object itself, so the caller and the form share it. */
  modelData?: ModelData;
  listeners?: Record<string, unknown>;
  scope?: unknown;
  /** Additional fields for the requests that load the definition. */
  extraParams?: Record<string, unknown>;
  /** Data for the form's listener. */
  additionalConfig?: Record<string, unknown>;
  /** With this, the form is drawn as a lazy panel, without a form panel around it. */
  ignoreFormPanel?: boolean;
  designerMode?: boolean;
  previewMode?: boolean;
  /** The definition in designer mode, as JSON text or as a record. */
  formMetaData?: string | Record<string, unknown> | null;
  /** With `false`, the manager is not destroyed with its wrapper, but by its creator. */
  autoDestroy?: boolean;
  /** With `false`, the form shows the given data, and its PRE_MODEL_LOAD handler does not run. */
  loadsModel?: boolean;
  /** With `false`, the given data comes from another form, and has no character references of a server. */
  readsTexts?: boolean;
  /** The form only filters a widget or looks something up, so nobody is asked before it closes. */
  isFilter?: boolean;
}
