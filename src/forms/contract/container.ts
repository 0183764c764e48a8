import type { Flag } from '#core/values/flags';
import type { FormManager } from '../manager/formManager';
import type { Count } from './definition';

export type ContainerLayout = 'APP' | 'WINDOW';

/** Says which steps an action takes before it counts. */
export interface PreProcessors {
  PRE_CONFIRM_IND?: Flag;
  /** The empty text and "NA" ask for no re-authentication. */
  REAUTH_TYPE?: string;
  /** Names the field that holds the response of a form that does its own signing. */
  ITEM_ID?: string;
}

/** The server, or a caller, describes a button so. */
export interface ActionEntry {
  ACTION_ID?: string;
  ACTION_TYPE?: string;
  POSITION?: Count;
  CONTAINER_ID?: string;
  ENTL_FUNCTIONS?: unknown;
  /** An action with an event goes to the default submit, unless it has a handler in `VABR`. */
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

/** In a map the key is the id of an action that names none. */
export type Actions = ActionEntry[] | Record<string, ActionEntry>;

export interface ContainerMetadata {
  CONTAINER_ID: string;
  /** The container shows this form when it is opened by its id alone. */
  FORM_ID?: string;
  BUNDLE_KEY?: string;
  HELP_IND?: Flag;
  EXPORT_IND?: Flag;
  PRINT_IND?: Flag;
  CLOSED_IND?: Flag;
  ACTIONS?: Actions;
  ENTL_FUNCTIONS?: unknown;
  /** Maps an action id to "LEFT" or "RIGHT". */
  BTN_POSN?: Record<string, string | undefined>;
  /** "CANCEL" asks before it closes, "CUSTOM" leaves it to business code, anything else closes. */
  EXIT_ACTION?: string | null;
}

/** Says where a container stands. */
export interface Placement {
  /** Names the widget whose content the container replaces. */
  appWidget?: string;
  formConRenderType?: string;
}

/** A caller passes this with an opening. */
export interface OpeningConfig extends Placement {
  /** "Y" shows the form inside the transaction header form. */
  isTxnHdrReqd?: string;
  EXIT_ACTION?: string | null;
  /** Replaces the actions of the metadata. */
  ACTIONS?: Actions;
  /** Only the actions with these ids get a button. */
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
  /** Is "LEFT" or "RIGHT". Without it a positive button stands right and a negative one left. */
  btnPosition?: string;
  scope?: unknown;
  /** Holds the container, from the time when that has been built. */
  formContainerObj?: FormContainer;
  handler(button: ContainerButton): void;
}

/** A button and the configuration of its handler both hold these. */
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

/** A handler in `VABR` gets this, and so does the default submit. Each tap makes a new one. */
export interface ActionConfig extends ActionSettings {
  btnRef: ActionButton;
}

/** A binding builds its container from this. */
export interface FormContainerConfig
  extends Placement,
    Pick<OpeningConfig, 'fullScreenInd' | 'height' | 'width' | 'additionalConfig'> {
  /** Is "wrapper-owner_" followed by the container id. */
  itemId: string;
  formObj: FormManager;
  /** Is plain text, never markup. */
  title: string;
  tools: ContainerTool[];
  /** Entry 0 holds the positive buttons, entry 2 the negative ones. */
  actionBtns: [ContainerButton[], ContainerButton[], ContainerButton[]];
}

/** Shows a form on its own, in a window or in place of a widget's content. */
export interface FormContainer {
  itemId: string;
  /** The container raises "destroy" however it goes. */
  on(event: 'destroy', listener: () => void): void;
  /** Destroys the container at once, and the wrapper of its form with it. */
  close(): void;
  setTitle(title: string): void;
  enableActionBtns(isEnabled: boolean): void;
  /** Leads the user on after a transaction. Returns false when there is nothing to open. */
  loadDefaultApp?(): boolean;
}
