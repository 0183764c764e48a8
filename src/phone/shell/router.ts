import { CommManager } from '#core/bus/commManager';
import { options } from '#core/options';
import { vq } from '#core/root';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { hashOfText, textOfHash } from '#kit/layouts/addressCipher';
import {
  AddressHistory,
  type AddressPairs,
  readPairs,
  saySame,
  writePairs,
} from '#kit/layouts/addressPairs';
import { launchState } from '#kit/layouts/launchState';

const history = new AddressHistory();
let currentHash = '';
let opening: AddressPairs = {};
let isSetUp = false;

/**
 * Holds the change that the web view has not reported yet: a way to another place, or a detail of
 * this one.
 */
let pending: 'place' | 'detail' | undefined;

const hashOf = (params: object): string => hashOfText(writePairs(params));

/** Returns whether the address is now another one. */
function write(hash: string, isSameStep = false): boolean {
  const before = location.hash;
  if (isSameStep) location.replace(hash);
  else location.hash = hash;
  return location.hash !== before;
}

/** The URL hash is the address of the screen on show. Every way from screen to screen leads through here. */
export const HashManager = {
  getHashData: () => history.latest,
  getOpeningPairs: () => opening,

  /** Opens a place, also the one that is open already when screens have asked for that. */
  setHash(params: object = {}): void {
    const hash = hashOf(params);
    const isRepeated = hash !== '#' && hash === location.hash;
    // After a double tap the place is still on its way, and needs no second start.
    const isShown = isRepeated && pending !== 'place';
    const mustReload = isShown && options.workspace.forceReloadWorkspace;
    if (!write(mustReload ? `${hash}&reload` : hash)) return;
    if (pending === 'detail') launchState.disableWSLaunch = false;
    pending = 'place';
  },

  /**
   * Adds to the address and returns whether that has changed it. A place that is left adds nothing.
   * What belongs to the user's last step gets no step of its own on the way back.
   */
  updateHash(params?: object, isSameStep?: boolean): boolean {
    if (pending === 'place') return false;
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
  const isNew = hash !== currentHash;
  currentHash = hash;
  if (isNew && pending !== 'detail') opening = readPairs(textOfHash(hash));
  pending = undefined;
  if (isNew) HashManager.prepareData();
  isSetUp = true;
  moduleReady();
  CommManager.raiseEvent('hashupdated', HashManager.getHashData());
}

const tellHash = () => CommManager.raiseEvent('hashchange', location.hash);

vq.HashManager = HashManager;
participateInReady(() => isSetUp);
CommManager.registerHandler('hashchange', 'vq.HashManager', HashManager, follow);
addEventListener('hashchange', ({ newURL }) => {
  // Only the last of several changes at once counts.
  if (newURL === location.href) tellHash();
});
tellHash();
