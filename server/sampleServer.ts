import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import type { Answer } from './answer';
import type { Certificate } from './certificate';
import { openRequest, sealAnswer } from './encryption/sealing';
import { listen } from './listen';
import { logLine } from './logLine';
import { type MarketplaceOptions, openMarketplace } from './marketplace';
import { replaceMarks } from './marks';
import type { Match } from './matches';
import { packageFile } from './packageFiles';
import { notFound } from './pages/page';
import { ownAnswer, Replies, type Reply } from './replies';
import { readRequest, type SampleRequest } from './request';
import { RequestRecords } from './requestRecords';
import { findRoute } from './routes';

export interface SampleServerOptions extends MarketplaceOptions {
  /** Any free one, unless it is given. */
  port?: number;
  /** Serves by HTTPS. */
  certificate?: Certificate;
  /** Gets one line for each request to the server. */
  log?: (line: string) => void;
}

const withoutSession = (request: SampleRequest): SampleRequest => ({
  ...request,
  headers: { ...request.headers, cookie: undefined },
});

export async function startSampleServer(options: SampleServerOptions = {}) {
  const { port = 0, certificate, log = () => {} } = options;
  const marketplace = openMarketplace(options);
  const { sessions, orders, now } = marketplace;
  const replies = new Replies();
  const records = new RequestRecords();

  /** The app asks for some addresses relative to its page, so the base address may be left out. */
  async function findAnswer(request: SampleRequest) {
    for (const path of [request.path, `/fulfilment${request.path}`]) {
      const file = await packageFile(path, request, marketplace);
      if (file) return { isPackageFile: true, usualAnswer: () => file };
      const route = findRoute(path);
      if (route) return { isPackageFile: false, usualAnswer: route };
    }
    return { isPackageFile: false, usualAnswer: notFound };
  }

  function send(answer: Answer, request: SampleRequest, response: ServerResponse) {
    const session = sessions.find(request);
    const source = { origin: request.origin, now: now(), csrfToken: session?.csrfToken ?? '' };
    const text = answer.hasMarks ? replaceMarks(String(answer.body), source) : answer.body;
    const sent = sealAnswer({ ...answer, body: text }, request, session);
    const { status = 200, type, headers, body } = sent;
    response.writeHead(status, { 'Content-Type': type, 'Cache-Control': 'no-store', ...headers });
    response.end(body);
  }

  function logWhenDone(request: SampleRequest, response: ServerResponse) {
    const start = performance.now();
    response.once('close', () => {
      const status = response.headersSent ? response.statusCode : 'unanswered';
      log(logLine(request, { now: now(), status, milliseconds: performance.now() - start }));
    });
  }

  async function serve(message: IncomingMessage, response: ServerResponse) {
    const received = await readRequest(message);
    const request = openRequest(received, sessions.find(received)?.sealingKey);
    const { isPackageFile, usualAnswer } = await findAnswer(request);
    if (!isPackageFile) logWhenDone(request, response);
    records.add(request, isPackageFile);
    const reply = replies.take(request, isPackageFile) ?? {};
    if (reply.delay) await wait(reply.delay);
    if (reply.drop) message.socket.destroy();
    if (reply.drop || reply.silent) return;
    const visitor = reply.expired ? withoutSession(request) : request;
    const answer = ownAnswer(reply, request) ?? (await usualAnswer(visitor, marketplace));
    send(answer, request, response);
  }

  const listener = (message: IncomingMessage, response: ServerResponse) => {
    serve(message, response).catch((error) => {
      // Who has left while asking gets no answer, and that is no fault of the server.
      if (response.destroyed) return;
      log(error.stack);
      response.writeHead(500).end();
    });
  };
  const listening = await listen(port, { listener, certificate });

  return {
    url: `${certificate ? 'https' : 'http'}://localhost:${listening.port}`,
    orders,
    /** All requests to the server so far. */
    requests: records.all,
    /** Answers fitting requests in a test's own way; gives a function that ends that. */
    answer: (match: Match, reply: Reply) => replies.add(match, reply),
    /** Waits for the next fitting request. */
    next: (match: Match) => records.next(match),
    /** Makes a session without the pages and gives its cookie. */
    signOn: () => sessions.start(),
    endSessions: () => sessions.endAll(),
    /** Ends open connections, too. */
    close: listening.close,
  };
}

export type SampleServer = Awaited<ReturnType<typeof startSampleServer>>;
