/**
 * Holds the opened places in one array with an index to the active place, and a new place takes
 * the position of whatever lay ahead.
 */
interface OpenedPlace {
  url: string;
  transition?: string;
  title?: string;
  pageUrl?: string;
  role?: string;
}

/** Lists the addresses that the app has opened, for scripts that ask where the user has been. */
export const openedPlaces = {
  stack: [] as OpenedPlace[],
  activeIndex: 0,

  getActive: (): OpenedPlace | undefined => openedPlaces.stack[openedPlaces.activeIndex],
  // At index 0 this reads position -1, which gives undefined. An empty list gives undefined in all
  // three getters.
  getPrev: (): OpenedPlace | undefined => openedPlaces.stack[openedPlaces.activeIndex - 1],
  getNext: (): OpenedPlace | undefined => openedPlaces.stack[openedPlaces.activeIndex + 1],

  addNew(url: string, transition?: string, title?: string, pageUrl?: string, role?: string): void {
    if (openedPlaces.getNext()) openedPlaces.clearForward();
    openedPlaces.stack.push({ url, transition, title, pageUrl, role });
    openedPlaces.activeIndex = openedPlaces.stack.length - 1;
  },

  clearForward(): void {
    openedPlaces.stack.splice(openedPlaces.activeIndex + 1);
  },
};
