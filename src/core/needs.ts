import { vq } from './root';
import type { Renewal } from './server/sessionRenewal';
import { ownGlobal } from './values/ownGlobal';

/**
 * The services of higher layers that the core needs. Each is read from the root object whenever it
 * is used. The defaults here apply until the real service has loaded.
 */

export interface WorkspaceMetadata {
  getController(): string | null;
  getContextRoot(): string | null;
  getWorkspaceComponent(): { el?: MaskedElement } | null | undefined;
  getCurrentWorkspaceId(): string | null;
  getWorkSpaceById(
    id: string | null,
  ): { CHILD_LAYOUTS?: { LAYOUT_ID: string }[] } | null | undefined;
}

export interface MaskedElement {
  isMasked?(): boolean;
  unmask?(): void;
}

export interface DateFormat {
  datePositionOne?: string;
  dateSeparatorOne?: string;
  datePositionTwo?: string;
  dateSeparatorTwo?: string;
  datePositionThree?: string;
}

export interface AmountFormat {
  groupSeparator?: string;
  decimalSeparator?: string;
  groupSize?: string;
  leadingGroupSize?: string;
}

export interface Preferences {
  getDateFormatJson(): DateFormat;
  getTimeFormat(): string;
  getAmountFormat(): string;
  getAmountFormatJson(): AmountFormat;
  getTemplatesPath(): string | null;
  getIMPL_TEMPLATE_PATH(): string | null;
  getLoginMode(): string | null;
}

export interface SystemPreferences {
  isHybrid(): string | boolean;
  isNeedEncryption(): boolean;
  setNeedEncryption?(isNeeded: boolean): void;
  getCSRFKeyName(): string;
  getCSRFUniqueId(): string | null;
  getChannel(): string | null;
  isRequestIdLogged(): string | boolean;
  getAjaxRequestTimeOutPeriod(): string | number | null;
  getFramework(): string | null;
  isBackwardCompatibilityEnabled(): boolean;
  getDefaultBankCCY(): string | null;
}

export interface CurrencyMetadata {
  /** Returns the number of decimals of each currency, as the server has sent them: a record or JSON text. */
  getCurrDecimalPlaceList(): Record<string, string> | string;
  getDefaultCurrency(): string | null;
}

/** The metadata cache returns the empty text for a missing record. */
export interface MetadataCache {
  getMetaData(type: string, id: string, callback: (value: string) => void, scope?: unknown): void;
  storeMetaData(
    type: string,
    record: { id: string; value: unknown; serverdatetime: string },
    callback: (status: boolean, value?: unknown) => void,
    scope?: unknown,
    syncTimeFlag?: string,
  ): void;
  removeValue(type: string, id: string): void;
  /** Also forgets up to which time the device has the server's metadata. */
  removeAll(callback: (isDone: boolean) => void): void;
}

export interface Position {
  latitude: string | number;
  longitude: string | number;
}

/** Sends requests with the phone's certificate check, instead of through the web view. */
export interface PinnedRequests {
  getHybridAjaxInd(): string;
  getHybridPublicKey(
    failure: (message: string) => void,
    callback: (publicKey: string) => void,
  ): void;
  hybridSetKey(
    key: string,
    checkValue: string,
    failure: (message: string) => void,
    callback: (payload: string) => void,
  ): void;
}

export interface DialogConfig {
  title: string;
  /** A text is markup from outside, and is cleaned. An element is shown as it is. */
  message: string | HTMLElement;
  dialogType: string;
  dialogStyle?: string;
  /** False if the user has to choose a button. */
  closeInd?: boolean;
  modalId?: string;
  modalClass?: string;
  okHandler?(): void;
  cancelHandler?(): void;
  yesHandler?(): void;
  noHandler?(): void;
}

/** An element of the page that is made from a configuration. */
export interface Layer {
  getLayer(): HTMLElement;
}

export interface Dialog {
  show(callback?: () => void): void;
  close(): void;
  isOpen?(): boolean;
}

declare global {
  interface VqRoot {
    workspace?: { metadata?: WorkspaceMetadata };
    preferences?: Preferences;
    systempreferences?: SystemPreferences;
    metadata?: MetadataCache & Partial<VqMetadata>;
    globalcurrency?: { metadata?: CurrencyMetadata };
    Dialog: new (config: DialogConfig) => Dialog;
    launch?: (config: object) => void;
    /**
     * One mask over the whole page, if the binding draws one. The core passes the object for which it
     * waits. If `hide` gets the result of `show`, it ends only that wait.
     */
    LoadMask?: { show(request?: object): unknown; hide(shown?: unknown): void };
  }
  /** The holders of metadata are members here too, as soon as they have loaded. */
  interface VqMetadata {}
  interface VqLib {
    layer?: new (config: object) => Layer;
  }
  interface VqUtil {
    /** The kit provides this, because only a removal through jQuery raises "destroyed". */
    removeElement?: (element: Element) => void;
  }
  interface VqEnv {
    network?: { getState(): string };
    location?: { getGeoLocation(): Position };
    loadToken?(): Promise<string | undefined>;
    renewSession?(): Promise<Renewal>;
  }
  var getDomainUrl: (() => string) | undefined;
  var varnelHybridUtil: PinnedRequests | undefined;
}

export const defaultWorkspace: WorkspaceMetadata = {
  getController: () => '',
  getContextRoot: () => '',
  getWorkspaceComponent: () => undefined,
  getCurrentWorkspaceId: () => null,
  getWorkSpaceById: () => undefined,
};

export const defaultPreferences: Preferences = {
  getDateFormatJson: () => ({}),
  getTimeFormat: () => 'h:i:s a',
  getAmountFormat: () => 'USA',
  getAmountFormatJson: () => ({}),
  getTemplatesPath: () => null,
  getIMPL_TEMPLATE_PATH: () => null,
  getLoginMode: () => null,
};

export const defaultSystemPreferences: SystemPreferences = {
  isHybrid: () => false,
  isNeedEncryption: () => false,
  getCSRFKeyName: () => '_asywnmb',
  getCSRFUniqueId: () => null,
  getChannel: () => null,
  isRequestIdLogged: () => false,
  getAjaxRequestTimeOutPeriod: () => null,
  getFramework: () => null,
  isBackwardCompatibilityEnabled: () => false,
  getDefaultBankCCY: () => null,
};

const noCurrencies: CurrencyMetadata = {
  getCurrDecimalPlaceList: () => ({}),
  getDefaultCurrency: () => null,
};

const emptyCache: MetadataCache = {
  getMetaData: (_type, _id, callback, scope) => {
    setTimeout(() => callback.call(scope, ''));
  },
  storeMetaData: () => {},
  removeValue: () => {},
  removeAll: () => {},
};

export const needs = {
  get workspace() {
    return vq.workspace?.metadata ?? defaultWorkspace;
  },
  get preferences() {
    return vq.preferences ?? defaultPreferences;
  },
  get systemPreferences() {
    return vq.systempreferences ?? defaultSystemPreferences;
  },
  get metadata() {
    return vq.metadata ?? emptyCache;
  },
  get currencies() {
    return vq.globalcurrency?.metadata ?? noCurrencies;
  },
  get networkState() {
    return vq.env.network?.getState() ?? 'ACTIVE';
  },
  /** Loads the session's token from the server, if its user still has one. Only a home page can. */
  get loadToken() {
    return vq.env.loadToken;
  },
  /** Finds out whether the user has signed on once more, and takes over that session. Only a home page can. */
  get renewSession() {
    return vq.env.renewSession;
  },
  get position(): Position {
    return vq.env.location?.getGeoLocation() ?? { latitude: '', longitude: '' };
  },
  get domainUrl() {
    return ownGlobal('getDomainUrl')?.() ?? globalThis.localStorage?.getItem('appUrl') ?? '';
  },
  /** Returns undefined if requests go through the web view. */
  get pinnedRequests() {
    const util = ownGlobal('varnelHybridUtil');
    return util?.getHybridAjaxInd() === 'true' ? util : undefined;
  },
  get pageMask() {
    return vq.LoadMask;
  },
  /** Returns whether a launch service has accepted the configuration. */
  launch(config: object): boolean {
    vq.launch?.(config);
    return Boolean(vq.launch);
  },
  removeElement(element: Element) {
    if (vq.util.removeElement) vq.util.removeElement(element);
    else element.remove();
  },
  get isHybrid() {
    return String(needs.systemPreferences.isHybrid()) === 'true';
  },
};
