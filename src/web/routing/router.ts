import { CommManager } from '#core/bus/commManager';
import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { replaceAddress } from '#kit/document/history/historyEntries';
import { hashOfText, textOfHash } from '#kit/layouts/addressCipher';
import {
  AddressHistory,
  type AddressPairs,
  readPairs,
  writeAllPairs,
} from '#kit/layouts/addressPairs';
import { leave } from '#kit/leaving/leave';
import { closeWindowsByBrowser } from '#kit/responsive/browserBackKey';
import type { LaunchData } from '#workspace/contract/containers';
import { keyInUse } from './cipher';
import { decodePercents } from './percentCodes';

const history = new AddressHistory({ empty: true });
let currentHash = '';
let isSetUp = false;

/** Returns the URL hash for these pairs, as a link needs it. */
export const hashOf = (pairs: object): string => hashOfText(writeAllPairs(pairs));

/** The URL hash is the address of the screen on show. */
export const HashManager = {
  getHashData: (): AddressPairs => history.latest,

  /** The browser encodes some characters of a plain address, but none of an enciphered one. */
  getOpeningPairs(): AddressPairs {
    const pairs = readPairs(textOfHash(currentHash));
    return keyInUse() ? pairs : decodePercents(pairs);
  },

  setHash(params: object = {}): void {
    const text = writeAllPairs(params);
    // The same pairs give a new cipher text each time, which must not open the screen anew.
    if (text === textOfHash(location.hash)) return;
    leave(() => {
      location.hash = hashOfText(text);
    });
  },

  /** Adds pairs to the address, and returns whether that has changed it. */
  updateHash(params?: object): boolean {
    const before = location.hash;
    HashManager.setHash(history.mergedWith(params));
    return location.hash !== before;
  },

  /** Tells the address what is on show, and opens nothing. A reload and the way back then show the same. */
  noteInHash(pairs: object): void {
    const text = writeAllPairs({ ...readPairs(textOfHash(location.hash)), ...pairs });
    replaceAddress(hashOfText(text));
    currentHash = location.hash;
    HashManager.prepareData();
  },

  prepareData(): void {
    history.take(textOfHash(currentHash));
  },
};

/** Returns the pairs of this address alone if the data come from the router. */
export const withoutEarlierPairs = (data: LaunchData): LaunchData =>
  data === HashManager.getHashData() ? HashManager.getOpeningPairs() : data;

function follow(hash: string): void {
  currentHash = hash;
  HashManager.prepareData();
  isSetUp = true;
  moduleReady();
  CommManager.raiseEvent('hashupdated', HashManager.getHashData());
}

const tellHash = () => CommManager.raiseEvent('hashchange', location.hash);

const scriptsHaveRun = 'vq.hybrid.lazyChanges';
const namespace = 'vq.HashManager';

/** The start-up scripts bring the key, so the address can't be read before. */
function start(): void {
  MessageBus.unsubscribe(scriptsHaveRun, namespace, HashManager);
  tellHash();
  addEventListener('hashchange', ({ newURL }) => {
    // Of several changes at once only the last one counts. A link may have the same pairs in another cipher text.
    const isLast = newURL === location.href;
    if (isLast && textOfHash(location.hash) !== textOfHash(currentHash)) tellHash();
  });
}

vq.HashManager = HashManager;
participateInReady(() => isSetUp);
CommManager.registerHandler('hashchange', namespace, HashManager, follow);
MessageBus.subscribe(scriptsHaveRun, namespace, HashManager, start);
closeWindowsByBrowser();
