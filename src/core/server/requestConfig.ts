export type RequestParams = Record<string, unknown>;

/** Describes a request to the server. The call writes into it, and callbacks get it as `this`. */
export interface RequestConfig {
  params?: RequestParams;
  /** Another name of `params`; it goes first when both are given. */
  data?: RequestParams;
  url?: string;
  method?: string;
  /** "json" gives callers an object, "html" the text as it came. */
  type?: string;
  scope?: unknown;
  /** Shows the load mask while the request runs. */
  syncMode?: boolean;
  /** Shows the server's errors to the user; else they reach `success`. */
  failureMessage?: boolean;
  isGlobalMaskReq?: boolean;
  /** An answer without a body is a failed request, too. */
  needsBody?: boolean;
  /** Replaces the installation's time-out, in milliseconds. Uploads and downloads pass 0 for no limit. */
  timeout?: number;
  /** Stops the request, which then counts as failed. */
  signal?: AbortSignal;

  beforeLoad?(config: RequestConfig): void;
  success?(answer: unknown): void;
  /** Decides on the error window of a failed request: false keeps it away. */
  invokeFailure?(
    config: RequestConfig,
    params: RequestParams,
    status: number,
    readyState: number,
  ): unknown;
  error?(request: XMLHttpRequest): void;
  failure?(request: XMLHttpRequest): void;
  complete?(answer: unknown): void;

  /** Holds `success` from the first sending on. */
  postSuccess?(answer: unknown): void;
  /** Runs just before the request is sent. */
  before?(): void;
}

/** Describes a configuration with all defaults filled in. */
export interface PreparedRequest extends RequestConfig {
  params: RequestParams;
  data: RequestParams;
  url: string;
  method: string;
  type: string;
}
