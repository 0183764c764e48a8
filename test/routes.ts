import type { BrowserContext, Frame, Request, Route } from 'playwright';
import type { BrowserCommand } from 'vitest/node';

export interface Reply {
  status?: number;
  body?: string;
  contentType?: string;
  /** Holds the answer back until the test calls `releaseAnswers`. */
  held?: boolean;
  /** Breaks the connection without an answer. */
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
    /** Answers requests to addresses that end in `path` with these replies, one after the other. The last one stays. */
    answerRequests(path: string, ...replies: Reply[]): Promise<void>;
    /** Releases the held answers for `path`, also those for later requests. */
    releaseAnswers(path: string): Promise<void>;
    /** Returns the requests for `path` so far. */
    requestsSeen(path: string): Promise<SeenRequest[]>;
  }
}

interface Endpoint {
  replies: Reply[];
  requests: SeenRequest[];
  released: Promise<void>;
  release(): void;
}

/** The endpoints of each browser context by path, with the latest last. */
const endpointsByContext = new WeakMap<BrowserContext, Map<string, Endpoint>>();

const describe = (request: Request): SeenRequest => ({
  method: request.method(),
  url: request.url(),
  headers: request.headers(),
  body: request.postData() ?? '',
});

async function answer(route: Route, { replies, requests, released }: Endpoint): Promise<void> {
  requests.push(describe(route.request()));
  const reply = (replies.length > 1 ? replies.shift() : replies[0]) ?? {};
  if (reply.held) await released;
  if (reply.drop) return route.abort();
  const { status = 200, body = '', contentType = 'application/json' } = reply;
  return route.fulfill({ status, body, contentType });
}

/** The browser confirms a route before all pages apply it, so the test's page has to try it. */
export async function untilRouted(context: BrowserContext, frame: Frame): Promise<void> {
  await context.route('**/routing-probe', (route) => route.fulfill({ body: 'routed' }));
  const probe = () => frame.evaluate(async () => (await fetch('/routing-probe')).text());
  while ((await probe()) !== 'routed');
}

/** A context has one route for good, so that later endpoints apply at once. */
async function startRouting(context: BrowserContext, frame: Frame) {
  const endpoints = new Map<string, Endpoint>();
  endpointsByContext.set(context, endpoints);
  const endpointOf = ({ pathname }: URL) =>
    [...endpoints].findLast(([path]) => pathname.endsWith(path))?.[1];
  await context.route(
    (url) => endpointOf(url) !== undefined,
    (route) => {
      const endpoint = endpointOf(new URL(route.request().url()));
      return endpoint ? answer(route, endpoint) : route.fallback();
    },
  );
  await untilRouted(context, frame);
  return endpoints;
}

export const answerRequests: BrowserCommand<[string, ...Reply[]]> = async (
  { context, frame },
  path,
  ...replies
) => {
  const endpoints = endpointsByContext.get(context) ?? (await startRouting(context, await frame()));
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  endpoints.delete(path);
  endpoints.set(path, { replies, requests: [], released, release });
};

/** A context is used by many test files, and would keep the endpoints of the earlier ones. */
export const forgetEndpoints = (context: BrowserContext): void =>
  endpointsByContext.get(context)?.clear();

export const releaseAnswers: BrowserCommand<[string]> = ({ context }, path) =>
  endpointsByContext.get(context)?.get(path)?.release();

export const requestsSeen: BrowserCommand<[string]> = ({ context }, path) =>
  endpointsByContext.get(context)?.get(path)?.requests ?? [];
