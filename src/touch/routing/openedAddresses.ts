/**
 * Keeps address records in a list with the index of the active one, much as a browser's history
 * does, so a new record first drops those after the active one.
 */
interface OpenedAddress {
  url: string;
  transition?: string;
  title?: string;
  pageUrl?: string;
  role?: string;
}

/** The addresses that the app has opened, for scripts that ask where the user has been. */
export const openedAddresses = {
  stack: [] as OpenedAddress[],
  activeIndex: 0,

  getActive: (): OpenedAddress | undefined => openedAddresses.stack[openedAddresses.activeIndex],
  getPrev: (): OpenedAddress | undefined => openedAddresses.stack[openedAddresses.activeIndex - 1],
  getNext: (): OpenedAddress | undefined => openedAddresses.stack[openedAddresses.activeIndex + 1],

  addNew(url: string, transition?: string, title?: string, pageUrl?: string, role?: string): void {
    // With three records and index 0, two are dropped, and the new one lands at 1 and becomes
    // active.
    if (openedAddresses.getNext()) openedAddresses.clearForward();
    openedAddresses.stack.push({ url, transition, title, pageUrl, role });
    openedAddresses.activeIndex = openedAddresses.stack.length - 1;
  },

  clearForward(): void {
    openedAddresses.stack.splice(openedAddresses.activeIndex + 1);
  },
};
