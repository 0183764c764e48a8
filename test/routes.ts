import type { Request, Route } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

export interface Reply {
  status?: number;
  body?: string;
  contentType?: string;
  delay?: number;
  /** Breaks the connection instead of answering. */
  drop?: boolean;
}

export interface SeenRequest {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: string;
}

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** Answers requests to addresses that end in `path` with these replies in turn; the last one stays. */
    answerRequests(path: string, ...replies: Reply[]): Promise<void>;
    /** The requests answered so far for `path`. */
    requestsSeen(path: string): Promise<SeenRequest[]>;
  }
}

const seen = new WeakMap<object, Map<string, SeenRequest[]>>();

const describe = (request: Request): SeenRequest => ({
  method: request.method(),
  url: request.url(),
  headers: request.headers(),
  body: request.postData() ?? '',
});

export const answerRequests: BrowserCommand<[string, ...Reply[]]> = async (
  { context },
  path,
  ...replies
) => {
  const requests: SeenRequest[] = [];
  const left = [...replies];
  if (!seen.has(context)) seen.set(context, new Map());
  seen.get(context)?.set(path, requests);
  const matches = (url: URL) => url.pathname.endsWith(path);
  await context.route(matches, async (route: Route) => {
    requests.push(describe(route.request()));
    const reply = (left.length > 1 ? left.shift() : left[0]) ?? {};
    if (reply.delay) await new Promise((resolve) => setTimeout(resolve, reply.delay));
    if (reply.drop) return route.abort();
    const { status = 200, body = '', contentType = 'application/json' } = reply;
    return route.fulfill({ status, body, contentType });
  });
};

export const requestsSeen: BrowserCommand<[string]> = ({ context }, path) =>
  seen.get(context)?.get(path) ?? [];
