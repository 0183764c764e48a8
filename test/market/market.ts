import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import '#modules/VQ_RESOURCE_BUNDLE_JS';
import '#modules/VQ_TEMPLATE';
import '#modules/VQ_METADATA_PERSIST';
import '#metadata/moduleLoading/phoneModules';
import { expect, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { controllerAddress } from '#device/startUp/controllerAddress';
import { evaluateMetadata } from '#device/startUp/evaluateMetadata';
import { registerBuiltInTypes } from '#forms/checks/builtInTypes';
import { metadataCache } from '#metadata/cache/metadataCache';
import { writeBackWait } from '#metadata/cache/recordLoader';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { Match } from '#server/core/transport/matches';
import { watchRequests } from '../waiting';
import type { PlainOptions, PlainReply, SeenRequest } from './commands';

const baseAddress = `${location.origin}/fulfilment/`;

/** A test imports the modules that it needs, so a request for one only needs an answer. */
const importedModules: ModuleDownloads = {
  requestScripts: (_modules, callback, _type, scope) => queueMicrotask(() => callback?.call(scope)),
};

async function runStartUpScripts(serverAddress: string): Promise<void> {
  for (const module of ['PREFERENCES', 'INIT', 'JSRBL']) {
    const answer = await fetch(`${baseAddress}MetadataServlet?module=${module}`);
    evaluateMetadata((await answer.text()).replaceAll(serverAddress, location.origin));
  }
  downloadProvider.reInitConstantobj();
  vq.templateManager.reInitIsJsFile();
  // In the app these types load after the texts, since they copy their messages.
  registerBuiltInTypes();
  workspaceMetadata.setControllerUrl(controllerAddress());
  workspaceMetadata.setContextRoot(baseAddress);
}

const fits = (request: SeenRequest, match: Match) =>
  Object.entries(match).every(
    ([name, value]) =>
      value === (name === 'path' || name === 'method' ? request[name] : request.fields[name]),
  );

/**
 * Starts a sample marketplace for the running test and signs the page on. The page gets the preferences, holders and
 * texts of a start, and an empty device store. There is no sync.
 */
export async function openMarket(options: PlainOptions = {}, userName?: string) {
  const serverAddress = await commands.startMarket(options, userName);
  onTestFinished(() => commands.stopMarket());
  localStorage.setItem('appUrl', baseAddress);
  onTestFinished(() => localStorage.removeItem('appUrl'));
  globalThis.WUXDOWNLOADMGR = importedModules;
  // Records of the earlier test may still be waiting to be stored. Timers of the same length run in order, so this
  // one waits for them.
  const stored = new Promise((resolve) => setTimeout(resolve, writeBackWait));
  await runStartUpScripts(serverAddress);
  await stored;
  await new Promise((resolve) => metadataCache.removeAll(resolve));

  const requests = async (match: Match) =>
    (await commands.marketRequests()).filter((request) => fits(request, match));

  async function answer(match: Match, reply: PlainReply) {
    const number = await commands.addReply(match, reply);
    return () => commands.endReply(number);
  }

  return {
    /** Returns the matching requests so far, as in `{ INPUT_ACTION: 'BOOK' }` or `{ path: … }`. */
    requests,
    /** Waits until there are exactly this many matching requests, and returns them. */
    untilRequested: (match: Match, count = 1) =>
      vi.waitFor(async () => {
        const seen = await requests(match);
        expect(seen).toHaveLength(count);
        return seen;
      }),
    /** Waits until every request of the page has ended and its callbacks have run. */
    untilAnswered: watchRequests().untilAnswered,
    /** Answers matching requests as the test needs it. Returns a function that undoes this. */
    answer,
    /** Holds the answers to matching requests back. Returns a function that releases them. */
    hold: (match: Match, reply: PlainReply = {}) => answer(match, { ...reply, held: true }),
  };
}

export type Market = Awaited<ReturnType<typeof openMarket>>;
