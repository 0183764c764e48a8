import type { Flag } from '#core/values/flags';
import type { FormManager } from '../manager/formManager';
import type { Count } from './definition';

export type ContainerLayout = 'APP' | 'WINDOW';

/** The steps before an action becomes effective. */
export interface PreProcessors {
  PRE_CONFIRM_IND?: Flag;
  /** With the empty text or "NA", there is no re-authentication. */
  REAUTH_TYPE?: string;
  /** The field with the response, for a form that does its own signing. */
  ITEM_ID?: string;
}

/** A button, as the server or a caller describes it. */
export interface ActionEntry {
  ACTION_ID?: string;
  ACTION_TYPE?: string;
  POSITION?: Count;
  CONTAINER_ID?: string;
  ENTL_FUNCTIONS?: unknown;
  /** An action with an event uses the default submit, unless it has a handler in `VABR`. */
  EVENT_ID?: string;
  EVENT_TYPE?: string;
  PRODUCT_CODE?: string;
  SUB_PROD_CODE?: string;
  FUNCTION_CODE?: string;
  ACTION_CODE?: string;
  PAGE_CODE?: string;
  HOST_CODE?: string;
  TXN_STATUS?: string;
  REQUEST_TYPE?: string;
  PREV_CONTAINER_ID?: string;
  PREV_FORM_ID?: string;
  EVENT_PRE_PROCESSORS?: PreProcessors | null;
  formConRenderType?: string;
}

/** In a map, the key is the action's id if the action itself has none. */
export type Actions = ActionEntry[] | Record<string, ActionEntry>;

export interface ContainerMetadata {
  CONTAINER_ID: string;
  /** The container shows this form if the caller names only the container. */
  FORM_ID?: string;
  BUNDLE_KEY?: string;
  HELP_IND?: Flag;
  EXPORT_IND?: Flag;
  PRINT_IND?: Flag;
  CLOSED_IND?: Flag;
  ACTIONS?: Actions;
  ENTL_FUNCTIONS?: unknown;
  /** "LEFT" or "RIGHT" for each action id. */
  BTN_POSN?: Record<string, string | undefined>;
  /**
   * "CANCEL" asks before it closes, "CUSTOM" lets business code decide, and anything else closes at
   * once.
   */
  EXIT_ACTION?: string | null;
}

/** Where a container is shown. */
export interface Placement {
  /** The widget whose content the container replaces. */
  appWidget?: string;
  formConRenderType?: string;
}

/** The configuration that a caller passes when it opens a container. */
export interface OpeningConfig extends Placement {
  /** With "Y", the form is shown inside the transaction header form. */
  isTxnHdrReqd?: string;
  EXIT_ACTION?: string | null;
  /** Replaces the actions of the metadata. */
  ACTIONS?: Actions;
  /** If this is set, only the actions with these ids have a button. */
  modelerActions?: string[];
  additionalConfig?: unknown;
  contextMenuConfig?: unknown;
  IS_MULTIPLE_FORM_CONTAINER?: unknown;
  fullScreenInd?: boolean | string;
  height?: Count;
  width?: Count;
}

export interface ContainerTool {
  id: 'help' | 'export' | 'email' | 'print' | 'close';
  qtip: string;
  scope?: unknown;
  handler(): void;
}

export interface ContainerButton extends Placement {
  buttonId: string;
  text: string;
  /** A negative button has "portal_neg_btn". */
  cls?: string;
  /**
   * "LEFT" or "RIGHT". By default, a positive button is on the right and a negative one on the
   * left.
   */
  btnPosition?: string;
  scope?: unknown;
  /** The container, once it has been built. */
  formContainerObj?: FormContainer;
  handler(button: ContainerButton): void;
}

/** Both a button and the configuration of its handler have these members. */
export interface ActionSettings extends Placement {
  buttonId: string;
  containerId: string;
  formObj: FormManager;
  eventId?: string;
  eventType?: string;
  productCode?: string;
  subProdCode?: string;
  functionCode?: string;
  actionCode?: string;
  pageCode?: string;
  hostCode?: string;
  txnStatus?: string;
  requestType?: string;
  prevContainerId?: string;
  prevFormId?: string;
  eventPreProcessors?: PreProcessors | null;
  contextMenuConfig?: unknown;
  IS_MULTIPLE_FORM_CONTAINER?: unknown;
}

export interface ActionButton extends ContainerButton, ActionSettings {
  preconfirmReqdInd?: boolean;
}

/** The argument of a handler in `VABR`, and of the default submit. Each tap creates a new one. */
export interface ActionConfig extends ActionSettings {
  btnRef: ActionButton;
}

/** The configuration with which a binding builds its container. */
export interface FormContainerConfig
  extends Placement,
    Pick<OpeningConfig, 'fullScreenInd' | 'height' | 'width' | 'additionalConfig'> {
  /** "wrapper-owner_" followed by the container id. */
  itemId: string;
  formObj: FormManager;
  /** Plain text, never markup. */
  title: string;
  tools: ContainerTool[];
  /** Entry 0 has the positive buttons, and entry 2 the negative ones. */
  actionBtns: [ContainerButton[], ContainerButton[], ContainerButton[]];
}

/** Shows a form in a window, or in place of a widget's content. */
export interface FormContainer {
  itemId: string;
  /** The container raises "destroy" however it is closed. */
  on(event: 'destroy', listener: () => void): void;
  /** Destroys the container at once, together with the wrapper of its form. */
  close(): void;
  setTitle(title: string): void;
  enableActionBtns(isEnabled: boolean): void;
  /** Opens the next screen after a transaction. Returns false if there is none. */
  loadDefaultApp?(): boolean;
}
