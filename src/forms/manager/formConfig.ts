import type { FormMode } from '../contract/definition';
import type { ModelData } from '../model/modelData';

/** The manager keeps these for bindings and business code, and does not read them itself. */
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
  /** Becomes the model's data itself, so the caller and the form share it. */
  modelData?: ModelData;
  listeners?: Record<string, unknown>;
  scope?: unknown;
  /** The requests for the definition carry these fields. */
  extraParams?: Record<string, unknown>;
  /** Holds whatever the form's listener needs to know. */
  additionalConfig?: Record<string, unknown>;
  /** Draws the form as a lazy panel, without a form panel around it. */
  ignoreFormPanel?: boolean;
  designerMode?: boolean;
  previewMode?: boolean;
  /** In designer mode this is the definition, as JSON text or as a record. */
  formMetaData?: string | Record<string, unknown> | null;
  /** With `false` the manager outlives its wrapper, and its creator destroys it. */
  autoDestroy?: boolean;
  /** With `false` the form shows the given data, and its PRE_MODEL_LOAD handler is not asked. */
  loadsModel?: boolean;
}
