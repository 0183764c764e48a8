import { CommManager } from '#core/bus/commManager';
import { leaving } from '#core/leaving/leaving';
import { options } from '#core/options';
import { vq } from '#core/root';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { openInEntry } from '#kit/document/history/historyEntries';
import { hashOfText, textOfHash } from '#kit/layouts/addressCipher';
import {
  AddressHistory,
  type AddressPairs,
  readPairs,
  saySame,
  writePairs,
} from '#kit/layouts/addressPairs';
import { launchState } from '#kit/layouts/launchState';
import { closeWindowsByBrowser } from '#kit/responsive/browserBackKey';
import { modalManager } from '../windows/modalManager';

const history = new AddressHistory();
let currentHash = '';
let opening: AddressPairs = {};
let isSetUp = false;

/** The web view has not reported this change yet. It leads to another screen, or adds a detail of this one. */
let pending: 'screen' | 'detail' | undefined;
let pendingHash = '';

const hashOf = (params: object): string => hashOfText(writePairs(params));

/** Returns whether this has changed the address. */
function write(hash: string, isSameStep = false): boolean {
  const before = location.hash;
  if (isSameStep) openInEntry(hash);
  else location.hash = hash;
  pendingHash = location.hash;
  return pendingHash !== before;
}

/** A workspace that has just named its layout would otherwise keep the next one from opening. */
function dropPending(): void {
  if (pending === 'detail') launchState.disableWSLaunch = false;
  pending = undefined;
}

/** Changes the URL hash, which is the address of the current screen. Every change of the screen starts here. */
export const HashManager = {
  getHashData: () => history.latest,
  getOpeningPairs: () => opening,

  /** Returns whether the address names another screen already, which opens next. */
  isOpening: () => pending === 'screen',

  /**
   * Opens a screen. The current one opens again only if the options say so, and otherwise this returns false.
   */
  setHash(params: object = {}): boolean {
    const hash = hashOf(params);
    const isRepeated = hash !== '#' && hash === location.hash;
    // After a double tap the screen is already about to open.
    const isShown = isRepeated && pending !== 'screen';
    const mustReload = isShown && options.workspace.forceReloadWorkspace;
    const open = () => {
      if (write(mustReload ? `${hash}&reload` : hash)) {
        dropPending();
        pending = 'screen';
      }
      return pending === 'screen';
    };
    const isStaying = isRepeated && !mustReload;
    // A screen that waits for the user's consent counts as one that opens.
    return (!isStaying && leaving.isHeldBack(open)) || open();
  },

  /**
   * Adds to the address and returns whether that has changed it. A screen that the user is leaving adds
   * nothing. With `isSameStep`, the back key undoes the change together with the one before.
   */
  updateHash(params?: object, isSameStep?: boolean): boolean {
    if (pending === 'screen') return false;
    const merged = history.mergedWith(params);
    const isShown = saySame(merged, readPairs(textOfHash(location.hash)));
    if (isShown || !write(hashOf(merged), isSameStep)) return false;
    pending = 'detail';
    return true;
  },

  prepareData(): void {
    history.take(textOfHash(currentHash));
  },
};

function follow(hash: string): void {
  // A link or the back key may have led on before the web view has reported the app's own change.
  if (hash !== pendingHash) dropPending();
  const isNew = hash !== currentHash;
  const isUsersStep = isNew && !pending;
  currentHash = hash;
  if (isNew && pending !== 'detail') opening = readPairs(textOfHash(hash));
  pending = undefined;
  if (isNew) HashManager.prepareData();
  if (isUsersStep) modalManager.closeWithScreen();
  isSetUp = true;
  moduleReady();
  CommManager.raiseEvent('hashupdated', HashManager.getHashData());
}

const tellHash = () => CommManager.raiseEvent('hashchange', location.hash);

vq.HashManager = HashManager;
participateInReady(() => isSetUp);
CommManager.registerHandler('hashchange', 'vq.HashManager', HashManager, follow);
addEventListener('hashchange', ({ newURL }) => {
  // Of several changes at once, only the last one counts.
  if (newURL === location.href) tellHash();
});
tellHash();
closeWindowsByBrowser();
