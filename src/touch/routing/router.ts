import { CommManager } from '#core/bus/commManager';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { isEmpty } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { letWindowsTakeBackKey, tellOpening } from '#device/lifeCycle/backKey';
import { entryOnShow, replaceAddress } from '#kit/document/history/historyEntries';
import {
  followReturns,
  hasAgreedToStep,
  holdSteps,
  stepBack,
} from '#kit/document/history/historySteps';
import { hashOfText, textOfHash } from '#kit/layouts/addressCipher';
import { type AddressPairs, readPairs, saySame, writeAllPairs } from '#kit/layouts/addressPairs';
import { launchState } from '#kit/layouts/launchState';
import { leave } from '#kit/leaving/leave';
import { closeWindowsByBrowser } from '#kit/responsive/browserBackKey';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { workspaceOnScreen } from '#workspace/utilities/workspaceOnScreen';
import { escapeUppermost, uppermostPopup } from '../page/popup/popup';
import { utility } from '../page/utility';
import { noteName, showNamed } from './addressedPopups';
import './navigation';
import { openedAddresses } from './openedAddresses';
import { type AddressedPopup, type PageActions, Route, type Steps } from './route';
import { isOnScreen } from './screen';

declare global {
  /** Marks the next change of the address as the app's own, although it may lead back. */
  var innerDocClick: boolean | undefined;
}

interface ScreenPairs {
  WORKSPACE_ID?: string;
  [key: string]: unknown;
}

/** For each pop-up that the address names, the uppermost one at that time, which may be the same. */
const uppermostAt = new WeakMap<AddressedPopup, HTMLElement>();

/** Returns whether a menu or message that no address names lies above everything else. */
function isUnnamedUppermost(): boolean {
  const { popups } = route;
  const element = uppermostPopup();
  const latest = popups.at(-1);
  if (!element || (latest && element === uppermostAt.get(latest))) return false;
  return popups.every(({ id }) => id !== element.id);
}

const route = new Route({
  isOnScreen,
  hasOpenForm: () => !isEmpty(ownGlobal('WUXFORMCONTAINER')?.formContList),
});

const actions: PageActions = {
  write(hash) {
    // On the way back, a question opens over the screen that is on show now.
    tellOpening();
    const before = location.hash;
    location.hash = hash;
    if (location.hash === before) take(route.stayed());
    else followedEntry = entryOnShow().number;
  },
  replace: replaceAddress,
  stepBack,
  log: (message) => LOGGER.info(message),
  tellSetUp: moduleReady,
  tellChange: () => CommManager.raiseEvent('hashchange', location.hash),
  tellStepBack: () => CommManager.raiseEvent('backhashchange', location.hash),
  wait: () =>
    void setTimeout(() => {
      take(route.openAnew(location.hash));
      tellSettled();
    }),
  closePopup: (popup) => popup.close(),
  showPopup(id) {
    const popup = showNamed(id, () => leaveAddress(id));
    if (popup) addPopup(popup);
    else take(route.missPopup());
  },
  openScreen(isOnShow) {
    if (isOnShow) launchState.disableWSLaunch = true;
    CommManager.raiseEvent('hashupdated', route.pairs);
    if (isOnShow) launchState.disableWSLaunch = false;
  },
  closeForm: () => ownGlobal('WUXFORMCONTAINER')?.remove(),
  askToLogOut() {
    // After "Yes" to the loss of a form, a second tap would hit the "Yes" of this question.
    if (!hasAgreedToStep()) utility.logoutUserWithPrompt();
  },
};

/** Does what the route says. */
function take(steps: Steps): void {
  for (const [name, ...given] of steps) {
    (actions[name] as (...values: unknown[]) => void)(...given);
  }
}

const afterwards: (() => void)[] = [];

/** Runs the callback once the screen matches the address, or at once if it does. */
export function onceFollowed(callback: () => void): void {
  if (route.isSettled(location.hash)) callback();
  else afterwards.push(callback);
}

function tellSettled(): void {
  if (!route.isSettled(location.hash)) return;
  for (const callback of afterwards.splice(0)) callback();
}

function open(params: ScreenPairs, isDetail = false): void {
  // A call that adds to the address repeats what a link may have named there.
  if (params.POPUP_ID !== route.pairs.POPUP_ID) noteName(params.POPUP_ID);
  const hash = hashOfText(writeAllPairs(params));
  take(route.open(hash, isDetail));
  const [workspaceId] = params.WORKSPACE_ID?.split('&') ?? [];
  if (workspaceId) workspaceMetadata.setCurrentWorkspaceId(workspaceId);
  openedAddresses.addNew(hash.slice(1));
}

/** The URL hash is the address of the screen on show. */
export const HashManager = Object.assign(openedAddresses, {
  setHash(params: ScreenPairs = {}): void {
    if (params.POPUP_ID !== undefined) open(params);
    else leave(() => open(params));
  },

  /** Adds pairs to the address, and returns whether that has changed it. */
  updateHash(params?: object): boolean {
    const before = location.hash;
    HashManager.setHash({ ...route.pairs, ...params });
    return location.hash !== before;
  },

  prepareData: () => route.readPairs(),

  getHashData: (): AddressPairs => route.pairs,
  getOpeningPairs: (): AddressPairs => route.pairs,
  getPreviousHash: (): string => route.previousHash,
  getcurrentHash: (): string => route.currentHash,
  getArgHashData: (hash: string): AddressPairs => readPairs(hash.slice(hash.indexOf('#') + 1)),
  isHashContainPopup: (hash: string): boolean => Boolean(HashManager.getArgHashData(hash).POPUP_ID),

  isWorkspaceChange(): boolean {
    const [before, now] = [route.previousHash, route.currentHash].map(
      (hash) => HashManager.getArgHashData(hash).WORKSPACE_ID,
    );
    return !before || !now || before !== now;
  },
});

/** Adds details to the address without opening the workspace again. */
export function addDetail(details: ScreenPairs): void {
  if (!saySame(readPairs(writeAllPairs(details)), route.pairs)) open(details, true);
}

function addPopup(popup: AddressedPopup): void {
  route.addPopup(popup);
  const uppermost = uppermostPopup();
  if (uppermost) uppermostAt.set(popup, uppermost);
}

/** Names a pop-up in the address, so that the back key closes it. */
export function enterAddress(popup: AddressedPopup): void {
  addPopup(popup);
  const WORKSPACE_ID = workspaceOnScreen();
  HashManager.setHash({ ...(WORKSPACE_ID && { WORKSPACE_ID }), POPUP_ID: popup.id });
}

/** Call this when a pop-up has closed. */
export const leaveAddress = (id: string): void => take(route.popupClosed(id, location.hash));

function follow(hash: string): void {
  take(route.follow(hash));
  if (route.pairs.POPUP_ID) utility.enableBackNavigation();
  else utility.disableBackNavigation();
}

/**
 * Returns whether a card or a strip has opened the workspace on show. That has no entry of its own, so a step back from
 * the first one would leave the app.
 */
const isWithoutEntry = (): boolean =>
  !workspaceMetadata.isCardMasterScreen() && !isOnScreen(route.pairs.WORKSPACE_ID);

/** The number of the entry that the route has been told of last. */
let followedEntry = entryOnShow().number;

/** Returns by how many entries the browser has gone back since it was last asked. */
function takeStepsBack(): number {
  const before = followedEntry;
  followedEntry = entryOnShow().number;
  return Math.max(before - followedEntry, 0);
}

function takeChange(): void {
  const steps = takeStepsBack();
  const stepsBack = ownGlobal('innerDocClick') ? 0 : steps;
  globalThis.innerDocClick = false;
  take(route.report(location.hash, stepsBack));
  tellSettled();
}

/** A pop-up of an earlier visit is gone, and a step back could leave the app. */
function start(): void {
  // A step back often keeps the screen, which the browser would scroll to where the one before has been.
  history.scrollRestoration = 'manual';
  const { POPUP_ID, ...rest } = readPairs(textOfHash(location.hash));
  if (POPUP_ID !== undefined) replaceAddress(hashOfText(writeAllPairs(rest)));
  actions.tellChange();
}

vq.HashManager = HashManager;
participateInReady(() => route.isSetUp);
CommManager.registerHandler('hashchange', 'varnel.HashManager', HashManager, follow);
// On the landing page, the phone's back key would ask whether to log out.
letWindowsTakeBackKey(() => {
  const isOpen = isUnnamedUppermost();
  if (isOpen) escapeUppermost();
  return isOpen;
});
holdSteps(({ isFromSpare, to, stepsBack }) => {
  const isUsers = stepsBack > 0 && !ownGlobal('innerDocClick');
  if (!isUsers) return false;
  const mustStay = (isFromSpare && isWithoutEntry()) || route.mustStay(new URL(to).hash);
  if (mustStay) take(route.stay());
  return mustStay;
});
followReturns(tellSettled);
closeWindowsByBrowser();
addEventListener('hashchange', ({ newURL }) => {
  // Of several changes at once only the last one counts.
  if (newURL === location.href) takeChange();
});
addEventListener('popstate', ({ state }) => {
  if (route.isClosing) {
    if (takeStepsBack() === 0) return;
    // No "hashchange" follows if the address is the same as before, and a link may lead on before it comes.
    setTimeout(() => {
      take(route.entryLeft(location.hash));
      tellSettled();
    });
  } else if (state && location.hash === route.currentHash) takeChange();
});
start();
