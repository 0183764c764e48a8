export type RequestParams = Record<string, unknown>;

/** A request to the server. The server call adds members to it, and callbacks get it as `this`. */
export interface RequestConfig {
  params?: RequestParams;
  /** An alternative to `params`, which takes precedence if both are given. */
  data?: RequestParams;
  url?: string;
  method?: string;
  /** With "json" callers get an object, and with "html" the unchanged text. */
  type?: string;
  scope?: unknown;
  /** Shows the load mask while the request runs. */
  syncMode?: boolean;
  /** Shows the server's errors to the user. Otherwise they are passed to `success`. */
  failureMessage?: boolean;
  isGlobalMaskReq?: boolean;
  /** An answer without this counts as a failed request. */
  mustHave?: 'content' | 'response';
  /**
   * True if the server may book something. After a lost or empty answer, the user reads that this may
   * have gone through, and neither `error` nor `failure` runs.
   */
  isChange?: boolean;
  /**
   * The forms whose values are sent, which are locked meanwhile. Without this list, a change locks the
   * forms at which the user has pressed last.
   */
  sentForms?: object[];
  /**
   * True if the request is about the session in which this page has signed on. It never goes out with a later session's
   * token.
   */
  keepsToken?: boolean;
  /** Replaces the installation's time-out, in milliseconds. Uploads and downloads pass 0 for no limit. */
  timeout?: number;
  /** Cancels the request, which then counts as failed. */
  signal?: AbortSignal;

  beforeLoad?(config: RequestConfig): void;
  success?(answer: unknown): void;
  /** Runs when a request has failed. If it returns false, no error window is shown. */
  invokeFailure?(
    config: RequestConfig,
    params: RequestParams,
    status: number,
    readyState: number,
  ): unknown;
  error?(request: XMLHttpRequest): void;
  failure?(request: XMLHttpRequest): void;
  complete?(answer: unknown): void;

  /** Keeps the original `success` once the request has been sent for the first time. */
  postSuccess?(answer: unknown): void;
  /** Runs just before the request is sent. */
  before?(): void;
}

/** A configuration with all defaults filled in. */
export interface PreparedRequest extends RequestConfig {
  params: RequestParams;
  data: RequestParams;
  url: string;
  method: string;
  type: string;
}
