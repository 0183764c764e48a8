import { isEmpty } from '#core/values/kinds';
import { hashOfText, namesScreen, textOfHash } from '#kit/layouts/addressCipher';
import { type AddressPairs, readPairs, saySame, writeAllPairs } from '#kit/layouts/addressPairs';

/** The address names such a pop-up while it is open, so the back key closes it. */
export interface AddressedPopup {
  id: string;
  close(): void;
  /** Closing it also ends the open form container. */
  holdsForm?: boolean;
}

/** What the route asks about the page. */
export interface PageState {
  /** Returns whether all of the workspace shows. A launch may have left only one of its layouts or widgets. */
  isOnScreen(workspaceId?: string): boolean;
  hasOpenForm(): boolean;
}

/** What the page can do for the route. */
export interface PageActions {
  /** Opens an address, in a new entry of the history. Tells `stayed` if it is the present one. */
  write(hash: string): void;
  /** Changes the present address, and tells nobody. */
  replace(hash: string): void;
  stepBack(): void;
  log(message: string): void;
  tellSetUp(): void;
  /** Raises "hashchange" on the message bus, which leads to `follow`. */
  tellChange(): void;
  /** Raises "backhashchange" there. */
  tellStepBack(): void;
  /** Tells `openAnew` when all present code has run. */
  wait(): void;
  closePopup(popup: AddressedPopup): void;
  /** Shows an element of the page. Tells `missPopup` if there is none. */
  showPopup(id: string): void;
  /** Tells the pairs of the address to all who follow them. A workspace that is on show stays as it is. */
  openScreen(isOnShow: boolean): void;
  closeForm(): void;
  askToLogOut(): void;
}

/** The name of an action, and what it takes. */
export type Step = {
  [Name in keyof PageActions]: [Name, ...Parameters<PageActions[Name]>];
}[keyof PageActions];

/** The page takes each step before it asks for the next one, which may depend on what shows by then. */
export type Steps = Generator<Step, void>;

/** The app opens an address, the user goes back to one, or a closed pop-up leaves the address. */
type Way = 'open' | 'back' | 'closing';

interface Opening {
  hash: string;
  /** The address only adds details to the workspace on screen. */
  isDetail: boolean;
}

const pairsAt = (hash: string): AddressPairs => readPairs(textOfHash(hash));

/**
 * Decides what may follow what on the way through the screens and pop-ups. It is told what has happened, and returns
 * what the page has to do.
 */
export class Route {
  previousHash = '';
  currentHash = '';
  pairs = pairsAt('');
  /** True once the first address has been followed. */
  isSetUp = false;
  /** In the order in which they opened. */
  popups: AddressedPopup[] = [];
  /** The browser is going back to the entry before a pop-up's. */
  isClosing = false;

  private way: Way = 'open';
  /** The hash of the latest screen, without that of a pop-up. */
  private screenHash = '';
  /** An address that the app opens while a pop-up closes. */
  private held?: Opening;
  /** The screen that the address already names is about to open again. */
  private isOpeningAnew = false;
  private isDetail = false;

  constructor(private readonly page: PageState) {}

  /** Returns whether the screen matches the address. */
  isSettled(hash: string): boolean {
    return !this.isClosing && !this.isOpeningAnew && hash === this.currentHash;
  }

  readPairs(): void {
    this.pairs = pairsAt(this.currentHash);
  }

  /** The app opens an address. */
  *open(hash: string, isDetail = false): Steps {
    if (this.isClosing) this.held = { hash, isDetail };
    else {
      this.isDetail = isDetail;
      yield ['write', hash];
    }
  }

  /** The address that the app has opened is the present one. */
  *stayed(): Steps {
    this.isOpeningAnew = true;
    yield ['wait'];
  }

  /** Cards and launches change the screen without the address. So the address may name a screen that isn't there. */
  *openAnew(hash: string): Steps {
    this.isOpeningAnew = false;
    const { WORKSPACE_ID, POPUP_ID } = this.pairs;
    const isAway = WORKSPACE_ID && !POPUP_ID && !this.page.isOnScreen(WORKSPACE_ID);
    if (!isAway || hash !== this.currentHash) return;
    yield ['openScreen', false];
    yield ['closeForm'];
  }

  /** A pop-up opens whose id the address will name. */
  addPopup(popup: AddressedPopup): void {
    this.removePopup(popup.id);
    this.popups.push(popup);
  }

  /** A pop-up has closed. Its entry in the browser's history goes too, or the back key would return to it. */
  *popupClosed(id: string, hash: string): Steps {
    if (!this.removePopup(id)) return;
    if (this.held && pairsAt(this.held.hash).POPUP_ID === id) this.held = undefined;
    else if (pairsAt(hash).POPUP_ID === id) yield* this.leaveEntry();
  }

  /** The page has no pop-up with the id that the address names. */
  missPopup(): Steps {
    return this.leaveEntry();
  }

  /** The browser has gone back to the entry before a pop-up's. */
  *entryLeft(hash: string): Steps {
    this.isClosing = false;
    if (hash !== this.currentHash) yield* this.tell('closing');
    const { held } = this;
    if (!held) return;
    this.held = undefined;
    // It waits again if the browser has to go back once more.
    yield* this.open(held.hash, held.isDetail);
  }

  /** Returns whether a step back to this address would leave the first screen, or one with an open form. */
  mustStay(hash: string): boolean {
    const { pairs } = this;
    if (this.isClosing || isEmpty(pairs) || pairs.POPUP_ID) return false;
    return this.page.hasOpenForm() || !pairsAt(hash).WORKSPACE_ID;
  }

  /** The user has to stay after a step back. Only a form stays without a question. */
  *stay(): Steps {
    if (!this.page.hasOpenForm()) yield ['askToLogOut'];
    yield ['tellStepBack'];
  }

  /** The browser reports a step in its history, or an address that a link has opened. */
  *report(hash: string, stepsBack: number): Steps {
    // While a pop-up closes, the browser may still report its address.
    if (this.isClosing) return;
    if (hash === this.currentHash) {
      // An entry whose pop-up has closed shows the same screen as the one before.
      if (stepsBack === 1) yield ['stepBack'];
    } else if (stepsBack > 0) yield* this.goBack(hash);
    else if (namesScreen(hash)) {
      yield ['log', 'Your own in-page mechanism triggered the hash change'];
      yield* this.tell('open');
    }
    // The browser has scrolled to a place in a text.
    else yield* this.leaveEntry();
  }

  /** The message bus reports an address, which may also come from a script. */
  *follow(hash: string): Steps {
    const before = this.pairs;
    this.previousHash = this.currentHash;
    this.currentHash = hash;
    if (hash !== this.previousHash) this.readPairs();
    this.isSetUp = true;
    yield ['tellSetUp'];
    const { pairs } = this;
    const { POPUP_ID } = pairs;
    // A pop-up that has closed by itself is gone already, and one that has opened since then stays.
    const closed = this.way === 'closing' ? [] : this.removeAbove(POPUP_ID);
    for (const popup of closed) yield ['closePopup', popup];
    const isOnShow =
      isEmpty(pairs) || Boolean(POPUP_ID) || this.isDetail || this.isOnlyPopupGone(before);
    this.isDetail = false;
    if (!POPUP_ID) this.screenHash = hash;
    if (POPUP_ID) yield* this.show(POPUP_ID);
    else if (!isEmpty(pairs)) yield ['openScreen', isOnShow];
    // One step back ends only one form.
    if (!isOnShow || closed.some(({ holdsForm }) => holdsForm)) yield ['closeForm'];
  }

  private isOnlyPopupGone(before: AddressPairs): boolean {
    if (!before.POPUP_ID) return false;
    if (this.way !== 'open') return this.currentHash === this.screenHash;
    const { POPUP_ID: _, ...rest } = before;
    return saySame(rest, this.pairs) && this.page.isOnScreen(this.pairs.WORKSPACE_ID);
  }

  private *show(popupId: string): Steps {
    if (this.popups.every(({ id }) => id !== popupId)) yield ['showPopup', popupId];
  }

  /** Returns whether the pop-up was open. */
  private removePopup(id: string): boolean {
    const { length } = this.popups;
    this.popups = this.popups.filter((popup) => popup.id !== id);
    return this.popups.length < length;
  }

  /** Removes the pop-ups above the one that the address names, or all of them, and returns them from the top down. */
  private removeAbove(id?: string): AddressedPopup[] {
    const first = this.popups.findIndex((popup) => popup.id === id) + 1;
    return this.popups.splice(first).reverse();
  }

  /** Two pop-ups may close at once, since the end of a form can end the one below it. */
  private *leaveEntry(): Steps {
    if (this.isClosing) return;
    this.isClosing = true;
    yield ['stepBack'];
  }

  private *tell(way: Way): Steps {
    this.way = way;
    yield ['tellChange'];
    this.way = 'open';
  }

  private *goBack(hash: string): Steps {
    yield ['log', 'Browser back button was clicked'];
    if (isEmpty(this.pairs) || this.pairs.POPUP_ID) yield* this.tell('back');
    else yield* this.returnTo(hash);
    yield ['tellStepBack'];
  }

  /** Each step back to another screen asks whether the user wants to log out. */
  private *returnTo(hash: string): Steps {
    const { POPUP_ID, ...screen } = pairsAt(hash);
    // The pop-up that was open there has closed with its screen.
    if (POPUP_ID) yield ['replace', hashOfText(writeAllPairs(screen))];
    yield* this.tell('open');
    yield ['askToLogOut'];
  }
}
