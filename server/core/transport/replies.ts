import { type Answer, htmlType, json } from './answer';
import { type Match, matches } from './matches';
import { typeOf } from './packageFiles';
import type { SampleRequest } from './request';

/** A reply with which a test overrides the server. Without `json`, `text` and `status` the usual answer is sent. */
export interface Reply {
  json?: object | ((request: SampleRequest) => unknown);
  text?: string | ((request: SampleRequest) => string);
  status?: number;
  /** The answer is sent after this promise. */
  after?: Promise<void>;
  /** True answers as if the session had ended. */
  expired?: boolean;
  /** True never answers. */
  silent?: boolean;
  /** True breaks the connection. */
  drop?: boolean;
  /** True does what was asked for, but the answer gets lost behind a gateway, which says so with the status 504. */
  lost?: boolean;
  /** How many times the reply is used. The default is always. */
  times?: number;
}

export function ownAnswer(reply: Reply, request: SampleRequest): Answer | undefined {
  const { status } = reply;
  if (reply.text !== undefined) {
    const body = typeof reply.text === 'function' ? reply.text(request) : reply.text;
    const type = typeOf(request.path, body.startsWith('<') ? htmlType : 'text/plain');
    return { status, type, body };
  }
  if (reply.json !== undefined) {
    const value = typeof reply.json === 'function' ? reply.json(request) : reply.json;
    return { ...json(value), status };
  }
  // A failed request must not have any effect, so this doesn't call the usual route.
  return status === undefined ? undefined : { status, type: 'text/plain', body: '' };
}

/** The replies with which a test overrides the server. The newest one that matches is used. */
export class Replies {
  #rules: { match: Match; reply: Reply; left: number }[] = [];

  /** Returns a function that removes the reply. */
  add(match: Match, reply: Reply): () => void {
    const rule = { match, reply, left: reply.times ?? Number.POSITIVE_INFINITY };
    this.#rules.unshift(rule);
    return () => {
      rule.left = 0;
    };
  }

  take(request: SampleRequest, isPackageFile: boolean): Reply | undefined {
    const rule = this.#rules.find(
      ({ match, left }) => left > 0 && matches(match, request, isPackageFile),
    );
    if (rule) rule.left -= 1;
    return rule?.reply;
  }
}
