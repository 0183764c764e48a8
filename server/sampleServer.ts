import type { IncomingMessage, ServerResponse } from 'node:http';
import { core } from './core';
import { type MarketplaceOptions, openMarketplace } from './core/marketplace';
import { openRequest, sealAnswer } from './core/sealing/sealing';
import type { Answer } from './core/transport/answer';
import type { Certificate } from './core/transport/certificate';
import { lateAnswers } from './core/transport/lateness';
import { listen } from './core/transport/listen';
import { logLine } from './core/transport/logLine';
import { replaceMarks } from './core/transport/marks';
import type { Match } from './core/transport/matches';
import { packageFile } from './core/transport/packageFiles';
import { notFound } from './core/transport/page';
import { ownAnswer, Replies, type Reply } from './core/transport/replies';
import { isFromOtherSite, readRequest, type SampleRequest } from './core/transport/request';
import { RequestRecords } from './core/transport/requestRecords';
import { findRoute } from './core/transport/routes';
import { features } from './features';
import { incidentsOf } from './features/incidents/state';
import { ordersOf } from './features/orders/state';
import { users } from './users';

export interface SampleServerOptions extends MarketplaceOptions {
  /** Without a port the server uses a free one. */
  port?: number;
  /** With a certificate the server speaks HTTPS. */
  certificate?: Certificate;
  /** Called with one line for each request to the server. */
  log?: (line: string) => void;
  /** With this seed, answers come late and not in the order of their requests. */
  lateness?: number;
  /** Lets a test change the text of any answer before it is sealed, except for the app's own files. */
  editAnswer?: (text: string, request: SampleRequest) => string;
  /** The pages of browser tests come from another server, whose requests then count as those of the app. */
  servesOtherPages?: boolean;
}

const withoutSession = (request: SampleRequest): SampleRequest => ({
  ...request,
  headers: { ...request.headers, cookie: undefined },
});

/**
 * In a frame of another site, the user's clicks on that site would be clicks in the app. With a hold on its window, that
 * site could change the app's address while the user fills in a form.
 */
const ownPagesOnly = {
  'Content-Security-Policy': "frame-ancestors 'self'",
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
};

/**
 * The app holds the window in which the user signs on, and reads the code from it. With the usual header, the browser
 * would take that window from an app in a frame, since the page around the frame may lack the header.
 */
const forAppToo = { ...ownPagesOnly, 'Cross-Origin-Opener-Policy': 'unsafe-none' };

function guardFor({ path, headers }: SampleRequest) {
  const isInSignOnWindow = /^\/(VAVIZU\/oauth|fulfilment\/sdauth)\b/.test(path);
  const isOwn = ['same-origin', 'none'].includes(String(headers['sec-fetch-site']));
  return isInSignOnWindow && isOwn ? forAppToo : ownPagesOnly;
}

export async function startSampleServer(options: SampleServerOptions = {}) {
  const { port = 0, certificate, log = () => {}, lateness, editAnswer } = options;
  const marketplace = openMarketplace({ core, ...features }, users, options);
  const { sessions, accounts, routes, now } = marketplace;
  const replies = new Replies();
  const records = new RequestRecords();
  const waitForTurn = lateAnswers(lateness);

  /** Some addresses of the app are relative to its page, so the base address may be missing. */
  async function findAnswer(request: SampleRequest) {
    for (const path of [request.path, `/fulfilment${request.path}`]) {
      const file = await packageFile(path, request, marketplace);
      if (file) return { isPackageFile: true, usualAnswer: () => file };
      if (!options.servesOtherPages && isFromOtherSite(request)) break;
      const route = findRoute(routes, path, request.fields);
      if (route) return { isPackageFile: false, usualAnswer: route };
    }
    return { isPackageFile: false, usualAnswer: notFound };
  }

  function send(answer: Answer, request: SampleRequest, response: ServerResponse) {
    const session = sessions.find(request);
    const source = { origin: request.origin, now: now() };
    const text = typeof answer.body === 'string' ? replaceMarks(answer.body, source) : answer.body;
    const sent = sealAnswer({ ...answer, body: text }, request, session);
    const { status = 200, type, headers, body } = sent;
    const usual = {
      'Content-Type': type,
      ...(!headers?.['Last-Modified'] && { 'Cache-Control': 'no-store' }),
    };
    const guard = options.servesOtherPages ? {} : guardFor(request);
    response.writeHead(status, { ...usual, ...guard, ...headers });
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
    const request = openRequest(received, sessions.find(received));
    const { isPackageFile, usualAnswer } = await findAnswer(request);
    if (!isPackageFile) logWhenDone(request, response);
    records.add(request, isPackageFile);
    const reply = replies.take(request, isPackageFile) ?? {};
    await reply.after;
    if (!isPackageFile) await waitForTurn();
    if (reply.drop) message.socket.destroy();
    if (reply.drop || reply.silent) return;
    const visitor = reply.expired ? withoutSession(request) : request;
    const answer = ownAnswer(reply, request) ?? (await usualAnswer(visitor, marketplace));
    const { body } = answer;
    const isEdited = editAnswer && !isPackageFile && typeof body === 'string';
    const sent = isEdited ? { ...answer, body: editAnswer(body, request) } : answer;
    if (reply.lost) response.writeHead(504).end();
    else send(sent, request, response);
  }

  function hold(match: Match, reply: Reply = {}): () => void {
    let release = () => {};
    const after = new Promise<void>((resolve) => {
      release = resolve;
    });
    replies.add(match, { ...reply, after });
    return release;
  }

  function signOn(userName = users[0].name): string {
    const account = accounts.get(userName);
    if (!account) throw new Error(`There is no user "${userName}".`);
    return sessions.start(account);
  }

  const listener = (message: IncomingMessage, response: ServerResponse) => {
    serve(message, response).catch((error) => {
      // A client that has disconnected gets no answer, which is no fault of the server.
      if (response.destroyed) return;
      log(error.stack);
      response.writeHead(500).end();
    });
  };
  const listening = await listen(port, { listener, certificate });

  return {
    url: `${certificate ? 'https' : 'http'}://localhost:${listening.port}`,
    /** Tests read a feature's state from this, as in `ordersOf(server.marketplace)`. */
    marketplace,
    orders: ordersOf(marketplace),
    incidents: incidentsOf(marketplace),
    /** All requests to the server so far. */
    requests: records.all,
    /** Answers matching requests as a test needs it. Returns a function that undoes this. */
    answer: (match: Match, reply: Reply) => replies.add(match, reply),
    /** Holds the answers to matching requests back. Returns a function that releases them. */
    hold,
    /** Waits for the next matching request. */
    next: (match: Match) => records.next(match),
    /** Starts a session without the sign-on pages and returns its cookie. */
    signOn,
    /** Moves the clock ahead by some seconds. */
    skip: marketplace.skip,
    endSessions: () => sessions.endAll(),
    /** Ends open connections, too. */
    close: listening.close,
  };
}

export type SampleServer = Awaited<ReturnType<typeof startSampleServer>>;
