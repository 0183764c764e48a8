/*
 * Runs on the Node side of the browser tests and gives each browser context a sample server of its
 * own. `startMarket` stores the server under the context, and the other commands find it there, so
 * they fail before a start and after `stopMarket`. Requests of the page keep its own origin; a
 * route on the context passes them on to the server that is current at that moment.
 */
import type { BrowserContext } from 'playwright';
import type { BrowserCommand } from 'vitest/node';
import type { Match } from '#server/core/transport/matches';
import type { Reply } from '#server/core/transport/replies';
import type { Fields } from '#server/core/transport/request';
import type { SampleServer, SampleServerOptions } from '#server/sampleServer';
import { forgetEndpoints, untilRouted } from '../routes.ts';
import { startSession } from '../startSession.ts';

/** A test's page can only send plain data to its server. */
export type PlainOptions = Omit<SampleServerOptions, 'actions' | 'routes' | 'log'>;
/**
 * `held` stays on this side: `addReply` reads it to choose between `hold` and `answer`.
 */
export type PlainReply = Omit<Reply, 'after'> & { held?: boolean };

export interface SeenRequest {
  method: string;
  path: string;
  fields: Fields;
  /** The names of the uploaded files. */
  files: string[];
}

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** Returns the server's own address, as its answers contain it. */
    startMarket(options: PlainOptions, userName?: string): Promise<string>;
    /** Returns the number with which `endReply` identifies the reply. */
    addReply(match: Match, reply: PlainReply): Promise<number>;
    endReply(reply: number): Promise<void>;
    marketRequests(): Promise<SeenRequest[]>;
    stopMarket(): Promise<void>;
  }
}

interface Market {
  server: SampleServer;
  /** Each function releases a held reply, or removes another one. */
  replyEnds: (() => void)[];
}

const markets = new WeakMap<BrowserContext, Market>();
/**
 * Contexts stay in this set after `stopMarket`, because their route stays too and serves the next
 * market.
 */
const routedContexts = new WeakSet<BrowserContext>();

function marketOf(context: BrowserContext): Market {
  const market = markets.get(context);
  if (!market) throw new Error('The test has no marketplace.');
  return market;
}

/** The page sends its requests to its own origin, since the browser blocks answers from another one. */
const routeToMarket = (context: BrowserContext) =>
  context.route(
    ({ pathname }) => markets.has(context) && pathname.startsWith('/fulfilment/'),
    (route) => {
      // The server is looked up for each request. One that was matched just before `stopMarket`
      // finds none here and is aborted.
      const { pathname, search } = new URL(route.request().url());
      const server = markets.get(context)?.server;
      return server ? route.continue({ url: server.url + pathname + search }) : route.abort();
    },
  );

const startMarket: BrowserCommand<[PlainOptions, string?]> = async (
  { context, frame, project },
  options,
  userName,
) => {
  const { startSampleServer } =
    await project.import<typeof import('#server/sampleServer')>('/server/sampleServer.ts');
  // `servesOtherPages` comes after the spread, so the options of a test can't switch it off.
  const server = await startSampleServer({ ...options, servesOtherPages: true });
  forgetEndpoints(context);
  // The list starts empty, so the reply numbers of each market count from 0.
  markets.set(context, { server, replyEnds: [] });
  await startSession(context, server, userName ?? undefined);
  // A second route on the same context would be redundant, since the first one reads `markets`
  // anew for each request.
  if (!routedContexts.has(context)) {
    routedContexts.add(context);
    await routeToMarket(context);
    await untilRouted(context, await frame());
  }
  return server.url;
};

const addReply: BrowserCommand<[Match, PlainReply]> = ({ context }, match, reply) => {
  const { server, replyEnds } = marketOf(context);
  // `push` returns the new length, so the first reply gets 1 - 1 = 0. Entries are never removed,
  // which keeps the earlier numbers valid.
  return replyEnds.push(reply.held ? server.hold(match, reply) : server.answer(match, reply)) - 1;
};

/**
 * A number without an entry does nothing.
 */
const endReply: BrowserCommand<[number]> = ({ context }, reply) =>
  marketOf(context).replyEnds[reply]?.();

/**
 * Only the names of the files are returned, flattened from the lists of all upload fields into
 * one.
 */
const marketRequests: BrowserCommand<[]> = ({ context }): SeenRequest[] =>
  marketOf(context).server.requests.map(({ method, path, fields, files }) => ({
    method,
    path,
    fields,
    files: Object.values(files)
      .flat()
      .map(({ name }) => name),
  }));

const stopMarket: BrowserCommand<[]> = async ({ context }) => {
  const { server } = marketOf(context);
  // The entry goes before the server closes, so that the route stops sending requests to a server
  // that is shutting down.
  markets.delete(context);
  await server.close();
};

export const marketCommands = { startMarket, addReply, endReply, marketRequests, stopMarket };
