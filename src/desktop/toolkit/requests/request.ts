import { leaving } from '#core/leaving/leaving';
import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { isSessionExpired } from '#core/server/answerChecks';
import { beginChange } from '#core/server/openChanges';
import { hasSucceeded, postForm } from '#core/server/platformRequest';
import type { RequestConfig, RequestParams } from '#core/server/requestConfig';
import { addEncryptionLayerToAjax, decryptResponseText, sealingKey } from '#core/server/sealing';
import { sendWithToken } from '#core/server/sendWithToken';
import { noteSession, withPresentToken } from '#core/server/sessionRenewal';
import { encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { Emitter } from '../base/emitter';

export interface Answer {
  responseText: string;
  /** 0 when no answer came. */
  status: number;
  /** True if the caller has given up the request, so that the user needs no message. */
  isAborted?: boolean;
}

type Callback = (answer: Answer, options: PreparedOptions) => void;

export interface RequestOptions extends Pick<RequestConfig, 'mustHave' | 'sentForms'> {
  /** The address of the request. Without it, the controller answers. */
  url?: string;
  method?: string;
  /** A record, the text of an encoded form, or form data, which can hold files. */
  params?: RequestParams | FormData | string;
  /** In milliseconds. By default the installation's limit holds, but none for files. */
  timeout?: number;
  success?: Callback;
  failure?: Callback;
  /** Runs last, after a success and after a failure. */
  callback?: Callback;
  /** Runs while the request is sent, with the bytes sent and the bytes in all. */
  progress?(sent: number, total: number): void;
  /** With false, the caller itself tells the user of a failure. */
  failureMessage?: false;
  /** True if the server may book something, so that a lost answer isn't told as a failure. */
  isChange?: true;
  scope?: unknown;
  /** After its abort no callback runs. A component passes its own signal. */
  signal?: AbortSignal;
}

/** Listeners change these options before the request is sent, and replace callbacks after it. */
export interface PreparedOptions extends RequestOptions {
  url: string;
  method: string;
  params: RequestParams;
}

/**
 * Raises the events of every request: "beforerequest" (function, options), which can refuse it, and at its end
 * "requestcomplete" or "requestexception" (function, answer, options). In between, a listener of "beforecomplete"
 * (function, answer, options) can refuse a good answer that only says that the session has ended. The request then goes
 * out once more if the session can be renewed.
 */
export const requests = new Emitter();

const loading = new Set<number>();
let latest = 0;

/** A name that a form has several times gets a list of values. */
function readForm(form: URLSearchParams | FormData): RequestParams {
  return Object.fromEntries(
    [...new Set(form.keys())].map((name) => {
      const values = form.getAll(name);
      return [name, values.length > 1 ? values : values[0]];
    }),
  );
}

function seal(params: RequestParams): RequestParams {
  const sent = { data: params };
  addEncryptionLayerToAjax(sent);
  return sent.data;
}

/** Returns form data if there are files among the parameters. The servers don't read files from a sealed request. */
function writeFiles(params: RequestParams): FormData | undefined {
  const entries = Object.entries(params).flatMap(([name, value]) =>
    [value].flat().map((single) => [name, single] as const),
  );
  if (!entries.some(([, value]) => value instanceof File)) return undefined;
  const data = new FormData();
  for (const [name, value] of entries) {
    data.append(name, value instanceof File ? value : String(value ?? ''));
  }
  return data;
}

/** Copies the options, which listeners change, so that the caller can send the same ones again. */
function prepare(given: RequestOptions): PreparedOptions {
  const { url, method = 'POST', params = {} } = given;
  const form = isString(params) ? new URLSearchParams(params) : params;
  const isForm = form instanceof URLSearchParams || form instanceof FormData;
  return {
    ...given,
    url: url || needs.workspace.getController() || '',
    method,
    params: isForm ? readForm(form) : { ...form },
  };
}

function readAnswer(request: XMLHttpRequest, key?: string): [answer: Answer, isGood: boolean] {
  const { status, responseText: received } = request;
  const text = decryptResponseText(received, key);
  const isReadable = received === '' || text !== undefined;
  return [{ status, responseText: text ?? '' }, hasSucceeded(request) && isReadable];
}

/** Sends a request to the server. Returns its number, which `isLoading` needs. */
export function request(given: RequestOptions): number {
  const transaction = ++latest;
  const options = prepare(given);
  const { signal } = options;
  if (signal?.aborted) return transaction;
  const renew = noteSession();
  const connection = new XMLHttpRequest();
  const endChange = options.isChange && beginChange();
  const releaseForms = leaving.beginRequest(options);

  function end(answer: Answer, isGood = false): void {
    if (!loading.delete(transaction)) return;
    signal?.removeEventListener('abort', abort);
    releaseForms();
    requests.fireEvent(isGood ? 'requestcomplete' : 'requestexception', request, answer, options);
    for (const name of [isGood ? 'success' : 'failure', 'callback'] as const) {
      if (!signal?.aborted) runSafely(() => options[name]?.call(options.scope, answer, options));
    }
    endChange?.();
  }

  // An aborted request also raises its end event, since a listener of its start may show that the user has to wait.
  function abort(): void {
    end({ status: 0, responseText: '', isAborted: true });
    connection.abort();
  }

  function post(take: typeof end): void {
    if (!loading.has(transaction)) return;
    const { url, method, timeout, params, progress } = options;
    const data = writeFiles(params) ?? seal(params);
    const limit = timeout ?? (data instanceof FormData ? 0 : undefined);
    if (progress) {
      connection.upload.onprogress = ({ loaded, total }) => {
        if (!signal?.aborted) progress(loaded, total);
      };
    }
    const key = sealingKey();
    postForm(connection, { url, method, timeout: limit, data }, () =>
      take(...readAnswer(connection, key)),
    );
  }

  const send = (take: typeof end) =>
    sendWithToken(options.params, {
      send: () => post(take),
      fail: () => end({ status: 0, responseText: '' }),
      refuse: (answer) => take({ status: 200, responseText: encode(answer) }, true),
    });

  async function repeat(answer: Answer): Promise<void> {
    if (!(await renew())) return end(answer, true);
    // A page may also come from a server that has failed after it has booked the change.
    if (options.isChange && isSessionExpired(answer.responseText)) return end(answer);
    const { systemPreferences } = needs;
    options.params[systemPreferences.getCSRFKeyName()] = systemPreferences.getCSRFUniqueId();
    options.url = withPresentToken(options.url);
    send(end);
  }

  loading.add(transaction);
  signal?.addEventListener('abort', abort);
  if (!requests.fireEvent('beforerequest', request, options)) abort();
  else {
    send((answer, isGood) => {
      const isTaken = !isGood || requests.fireEvent('beforecomplete', request, answer, options);
      if (isTaken) end(answer, isGood);
      else repeat(answer);
    });
  }
  return transaction;
}

export const isLoading = (transaction: number): boolean => loading.has(transaction);
