import { CommManager } from '#core/bus/commManager';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { isEmpty } from '#core/values/kinds';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import { hashOfText, textOfHash } from '#kit/layouts/addressCipher';
import { type AddressPairs, readPairs, saySame, writeAllPairs } from '#kit/layouts/addressPairs';
import { launchState } from '#kit/layouts/launchState';
import { leave } from '#kit/layouts/leaving';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { workspaceOnScreen } from '#workspace/utilities/workspaceOnScreen';
import { escapeUppermost } from '../page/popup/popup';
import { utility } from '../page/utility';
import {
  type AddressedPopup,
  addPopup,
  closeAbove,
  isUnnamedUppermost,
  noteName,
  removePopup,
  showNamed,
} from './addressedPopups';
import { enterEntry, replaceAddress } from './historyEntries';
import './navigation';
import { openedAddresses } from './openedAddresses';
import { isOnScreen } from './screen';

declare global {
  /** Marks the next change of the address as the app's own, although it may lead back. */
  var innerDocClick: boolean | undefined;
}

interface ScreenPairs {
  WORKSPACE_ID?: string;
  [key: string]: unknown;
}

/** The app opens an address, the user goes back to one, or a closed pop-up leaves the address. */
type Way = 'open' | 'back' | 'closing';

let way: Way = 'open';
let previousHash = '';
let currentHash = '';
let pairs: AddressPairs = readPairs('');
let isSetUp = false;

/** The hashes of the last two screens, without those of pop-ups. */
let screenHash = '';
let screenHashBefore = '';

/** The browser is going back to the entry before a pop-up's. */
let isClosing = false;
/** An address that the app opens in the meantime waits here. */
let heldHash: string | undefined;
/** The screen that the address already names is about to open again. */
let isOpeningAnew = false;
/** The next change only adds details to the workspace on screen. */
let isDetail = false;
const afterwards: (() => void)[] = [];

const isSettled = () => !isClosing && !isOpeningAnew && location.hash === currentHash;

/** Runs the callback once the screen matches the address, or at once if it does. */
export function onceFollowed(callback: () => void): void {
  if (isSettled()) callback();
  else afterwards.push(callback);
}

function tellSettled(): void {
  if (!isSettled()) return;
  for (const callback of afterwards.splice(0)) callback();
}

function write(hash: string): void {
  if (isClosing) {
    heldHash = hash;
    return;
  }
  const before = location.hash;
  location.hash = hash;
  if (location.hash === before) openAnew();
  else enterEntry();
}

/** Cards and launches change the screen without the address. So the address may name a screen that isn't there. */
function openAnew(): void {
  isOpeningAnew = true;
  setTimeout(() => {
    isOpeningAnew = false;
    const { WORKSPACE_ID, POPUP_ID } = pairs;
    const isAway = WORKSPACE_ID && !POPUP_ID && !isOnScreen(WORKSPACE_ID);
    if (isAway && location.hash === currentHash) {
      openScreen(false);
      globalThis.WUXFORMCONTAINER?.remove();
    }
    tellSettled();
  });
}

function open(params: ScreenPairs): void {
  // A call that adds to the address repeats what a link may have named there.
  if (params.POPUP_ID !== pairs.POPUP_ID) noteName(params.POPUP_ID);
  const hash = hashOfText(writeAllPairs(params));
  write(hash);
  const [workspaceId] = params.WORKSPACE_ID?.split('&') ?? [];
  if (workspaceId) workspaceMetadata.setCurrentWorkspaceId(workspaceId);
  openedAddresses.addNew(hash.slice(1));
}

/** The URL hash is the address of the screen on show. */
export const HashManager = Object.assign(openedAddresses, {
  setHash(params: ScreenPairs = {}): void {
    const staysHere = isDetail || params.POPUP_ID !== undefined;
    if (staysHere) open(params);
    else leave(() => open(params));
  },

  /** Adds pairs to the address, and returns whether that has changed it. */
  updateHash(params?: object): boolean {
    const before = location.hash;
    HashManager.setHash({ ...pairs, ...params });
    return location.hash !== before;
  },

  prepareData(): void {
    pairs = readPairs(textOfHash(currentHash));
  },

  getHashData: (): AddressPairs => pairs,
  getOpeningPairs: (): AddressPairs => pairs,
  getPreviousHash: (): string => previousHash,
  getcurrentHash: (): string => currentHash,
  getArgHashData: (hash: string): AddressPairs => readPairs(hash.slice(hash.indexOf('#') + 1)),
  isHashContainPopup: (hash: string): boolean => Boolean(HashManager.getArgHashData(hash).POPUP_ID),

  isWorkspaceChange(): boolean {
    const [before, now] = [previousHash, currentHash].map(
      (hash) => HashManager.getArgHashData(hash).WORKSPACE_ID,
    );
    return !before || !now || before !== now;
  },
});

/** Adds details to the address without opening the workspace again. */
export function addDetail(details: ScreenPairs): void {
  if (saySame(readPairs(writeAllPairs(details)), pairs)) return;
  isDetail = true;
  HashManager.setHash(details);
}

/** Names a pop-up in the address, so that the back key closes it. */
export function enterAddress(popup: AddressedPopup): void {
  addPopup(popup);
  const WORKSPACE_ID = workspaceOnScreen();
  HashManager.setHash({ ...(WORKSPACE_ID && { WORKSPACE_ID }), POPUP_ID: popup.id });
}

/**
 * Call this when a pop-up has closed. Its entry in the browser's history goes too, or the back key would return to
 * it.
 */
export function leaveAddress(id: string): void {
  if (!removePopup(id)) return;
  if (heldHash !== undefined && readPairs(textOfHash(heldHash)).POPUP_ID === id) {
    heldHash = undefined;
  } else if (readPairs(textOfHash(location.hash)).POPUP_ID === id) leaveEntry();
}

/** Two pop-ups may close at once, since the end of a form can end the one below it. */
function leaveEntry(): void {
  if (isClosing) return;
  isClosing = true;
  history.back();
}

function tell(thisWay: Way): void {
  way = thisWay;
  CommManager.raiseEvent('hashchange', location.hash);
  way = 'open';
}

function isOnlyPopupGone(before: AddressPairs): boolean {
  if (!before.POPUP_ID) return false;
  if (way !== 'open') return currentHash === screenHash;
  const { POPUP_ID: _, ...rest } = before;
  return saySame(rest, pairs) && isOnScreen(pairs.WORKSPACE_ID);
}

function openScreen(isOnShow: boolean): void {
  if (isOnShow) launchState.disableWSLaunch = true;
  CommManager.raiseEvent('hashupdated', pairs);
  if (isOnShow) launchState.disableWSLaunch = false;
}

function showPopup(id: string): void {
  if (!showNamed(id, () => leaveAddress(id))) leaveEntry();
}

function follow(hash: string): void {
  const before = pairs;
  previousHash = currentHash;
  currentHash = hash;
  if (hash !== previousHash) HashManager.prepareData();
  isSetUp = true;
  moduleReady();
  const { POPUP_ID } = pairs;
  // A pop-up that has closed by itself is gone already, and one that has opened since then stays.
  const hasClosedForm = way !== 'closing' && closeAbove(POPUP_ID);
  const isOnShow = isEmpty(pairs) || Boolean(POPUP_ID) || isDetail || isOnlyPopupGone(before);
  isDetail = false;
  if (POPUP_ID) showPopup(POPUP_ID);
  else if (!isEmpty(pairs)) openScreen(isOnShow);
  // One step back ends only one form.
  if (!isOnShow || hasClosedForm) globalThis.WUXFORMCONTAINER?.remove();
  if (POPUP_ID) utility.enableBackNavigation();
  else {
    utility.disableBackNavigation();
    if (hash !== screenHash) [screenHashBefore, screenHash] = [screenHash, hash];
  }
}

/** A step back from the first screen asks whether the user wants to log out. An open form stays open. */
function stayInApp(): void {
  const hasForm = !isEmpty(globalThis.WUXFORMCONTAINER?.formContList);
  const { WORKSPACE_ID } = readPairs(textOfHash(screenHashBefore));
  if (hasForm || !WORKSPACE_ID) write(currentHash);
  else {
    HashManager.setHash({ WORKSPACE_ID });
    tell('open');
  }
  if (!hasForm) utility.logoutUserWithPrompt();
}

const isStepBack = ({ navigationType, destination }: NavigateEvent): boolean =>
  navigationType === 'traverse' && destination.index < (navigation.currentEntry?.index ?? 0);

/** A step that only closes a menu or message keeps the forms below, so they don't ask whether to lose their entries. */
function hideStepFromForms(event: NavigateEvent): void {
  if (!isClosing && isStepBack(event) && isUnnamedUppermost()) event.stopImmediatePropagation();
}

function goBack(): void {
  LOGGER.info('Browser back button was clicked');
  if (isUnnamedUppermost()) {
    // The screen must not change below a question about it.
    write(currentHash);
    escapeUppermost();
  } else if (isEmpty(pairs) || pairs.POPUP_ID) tell('back');
  else stayInApp();
  CommManager.raiseEvent('backhashchange', location.hash);
}

function finishClosing(): void {
  isClosing = false;
  if (location.hash !== currentHash) tell('closing');
  if (isClosing || heldHash === undefined) return;
  const hash = heldHash;
  heldHash = undefined;
  write(hash);
}

function takeChange(): void {
  const isEarlier = enterEntry();
  const isBack = isEarlier && !globalThis.innerDocClick;
  globalThis.innerDocClick = false;
  // While a pop-up closes, the browser may still report its address.
  if (!isClosing && location.hash !== currentHash) {
    if (isBack) goBack();
    else {
      LOGGER.info('Your own in-page mechanism triggered the hash change');
      tell('open');
    }
  }
  tellSettled();
}

/** A pop-up of an earlier visit is gone, and a step back could leave the app. */
function start(): void {
  // A step back often keeps the screen, which the browser would scroll to where the one before has been.
  history.scrollRestoration = 'manual';
  enterEntry();
  const { POPUP_ID, ...rest } = readPairs(textOfHash(location.hash));
  if (POPUP_ID !== undefined) replaceAddress(hashOfText(writeAllPairs(rest)));
  tell('open');
}

vq.HashManager = HashManager;
participateInReady(() => isSetUp);
CommManager.registerHandler('hashchange', 'varnel.HashManager', HashManager, follow);
// On the landing page, the phone's back key would ask whether to log out.
letWindowsTakeBackKey(() => {
  const isOpen = isUnnamedUppermost();
  if (isOpen) escapeUppermost();
  return isOpen;
});
globalThis.navigation?.addEventListener('navigate', hideStepFromForms, { capture: true });
addEventListener('hashchange', ({ newURL }) => {
  // Of several changes at once only the last one counts.
  if (newURL === location.href) takeChange();
});
addEventListener('popstate', () => {
  if (!isClosing || !enterEntry()) return;
  // No "hashchange" follows if the address is the same as before, and a link may lead on before it comes.
  setTimeout(() => {
    finishClosing();
    tellSettled();
  });
});
start();
